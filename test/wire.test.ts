// A peer written from the wire's rules alone: what the stand-in says must be right, not only what our own client takes.
import { fileURLToPath } from 'node:url';
import { inflateSync } from 'node:zlib';
import protobuf from 'protobufjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { startStand } from '#stand/server';
import { settings } from '#stand/settings';

/**
 * `keepCase` leaves field names as the proto file writes them; protobufjs would otherwise turn
 * those with underscores, as `loginsvr_id_type`, into camel case.
 */
const messages = new protobuf.Root().loadSync(fileURLToPath(new URL('../sample/messages/about_login.proto', import.meta.url)), {
  keepCase: true,
});
const type = (name: string) => messages.lookupType(`netData.${name}`);

/**
 * One stand serves all tests of this file, so what one of them leaves behind is there for the
 * next.
 */
let stand: Awaited<ReturnType<typeof startStand>>;
beforeAll(async () => void (stand = await startStand()));
afterAll(() => stand.close());

/**
 * Four bytes of length, two that stay zero, then the payload: 254, 0, main, sub, four bytes of
 * body length, and the body. The first length counts the payload without the padding. A body of 3
 * bytes gives 11 there and 24 bytes in all, as 17 is rounded up to a multiple of 8.
 */
function frame(main: number, sub: number, body: Uint8Array) {
  const bytes = Buffer.alloc(Math.ceil((14 + body.length) / 8) * 8);
  bytes.writeInt32LE(8 + body.length, 0);
  bytes.set([254, 0, main, sub], 6);
  bytes.writeInt32LE(body.length, 10);
  bytes.set(body, 14);
  return bytes;
}
async function connect(port: number, silent = false) {
  const socket = new WebSocket(`ws://127.0.0.1:${port}`);
  const heard: { cmd: string; body: Buffer }[] = [];
  // Does nothing until `next` waits and puts its own resolver here. There is room for one waiter,
  // so two calls of `next` on the same link must not overlap.
  let wake = () => {};
  socket.on('message', (data: Buffer) => {
    // A packed message has four more bytes before its payload, and its first length is that of the
    // deflated bytes.
    const packed = data[5] !== 0;
    const start = packed ? 10 : 6;
    const raw = data.subarray(start, start + data.readUInt32LE(0));
    const payload = packed ? inflateSync(raw) : raw;
    expect(data.length % 8).toBe(0);
    // A payload that begins with 255 asks for a sign of life. It is answered at once, or left
    // alone by a silent peer, and is not queued, so `next` doesn't see it.
    if (payload[0] === 255) return void (silent || socket.send(Buffer.from([2, 0, 0, 0, 0, 0, 255, 254])));
    heard.push({ cmd: `${payload[2]}.${payload[3]}`, body: payload.subarray(8, 8 + payload.readInt32LE(4)) });
    wake();
  });
  await new Promise((open) => socket.on('open', open));
  return {
    socket,
    send: (main: number, sub: number, name = '', body = {}) =>
      socket.send(frame(main, sub, name ? type(name).encode(type(name).create(body)).finish() : new Uint8Array())),
    /** Waits for this command, whatever comes before it. */
    async next(cmd: string, name = '') {
      // Commands that come before the wanted one are thrown away, so a test has to ask in the
      // order of arrival. Asking later for one that was dropped waits until the test times out.
      for (;;) {
        while (!heard.length) await new Promise<void>((come) => (wake = come));
        const first = heard.shift()!;
        if (first.cmd === cmd) return name ? type(name).decode(first.body).toJSON() : {};
      }
    },
  };
}

// Follows one ticket through both servers: the login server hands out token and role, and the game
// server is entered with them. The role comes back as `s8.关平`, with the zone before the name, and
// has to be chosen by that full name.
test('a stranger signs in, makes a role and enters the game', async () => {
  const login = await connect(stand.ports.login);
  login.send(1, 1, 'stUserPreLogin', { dwCheckCode: settings.dwCheckCode, fclientver: settings.fclientver });
  await login.next('1.2');
  login.send(1, 14, 'stPhoneLogin', { szAccount: 'stranger', zoneidphp: 8 });
  expect(await login.next('1.3', 'stUserLoginRet')).toEqual({ loginsvr_id_type: 1, Zoneid: 8 });
  const ticket = await login.next('1.8', 'stUserUpdateToken');
  login.send(1, 9, 'stCreatePlayerCmd', { szName: '关平', sex: 1 });
  await login.next('1.10');
  const { players } = await login.next('1.13', 'stUpdateUserList');
  expect(players).toMatchObject([{ szName: 's8.关平', oldzoneid: 8 }]);
  login.send(1, 6, 'stUserSelPlayer', { szName: 's8.关平' });
  const role = await login.next('1.7', 'stUserSelPlayerRet');

  const game = await connect(stand.ports.game);
  const enter = { token: ticket.logintoken, tokencheck: ticket.tokencheck, dwUserOnlyId: role.dwUserOnlyId };
  // The later key wins over the spread, so this differs from the good request in its token alone.
  // The same link is used again below: a refusal must not close it.
  game.send(1, 4, 'stUserReLoginGameSvr', { ...enter, token: 'forged' });
  expect(await game.next('1.5', 'stUserReLoginRet')).toEqual({ nErrorCode: -26 });
  game.send(1, 4, 'stUserReLoginGameSvr', enter);
  // `toJSON` shows just the fields that were sent, so an empty object means that no error code
  // came.
  expect(await game.next('1.5', 'stUserReLoginRet')).toEqual({});
  await game.next('2.47');

  // The same ticket enters a second time while the first link is open, and the first link is then
  // told so with 1.16.
  const second = await connect(stand.ports.game);
  second.send(1, 4, 'stUserReLoginGameSvr', enter);
  await second.next('2.47');
  await game.next('1.16');
  login.socket.close();
  second.socket.close();
});

test('nonsense is survived', async () => {
  const game = await connect(stand.ports.game);
  // First a payload of 3 bytes, too short for a command's head; then a sound frame whose body
  // breaks off within a number; then command 200.1 with three zero bytes.
  for (const bytes of [
    [3, 0, 0, 0, 0, 0, 1, 2, 3, 0, 0, 0, 0, 0, 0, 0],
    frame(1, 4, Uint8Array.of(255, 255)),
    frame(200, 1, new Uint8Array(3)),
  ])
    game.socket.send(Buffer.from(bytes));
  game.send(1, 4, 'stUserReLoginGameSvr', {});
  await game.next('1.5'); // the link still stands
  // Listens before the bytes go out, so that the close can't be missed.
  const closed = new Promise((close) => game.socket.on('close', close));
  game.socket.send(Buffer.alloc(8, 255)); // claims 4 GB
  await closed;
  // A new link gets its answer, so the server has outlived the one it closed.
  const next = await connect(stand.ports.game);
  next.send(1, 4, 'stUserReLoginGameSvr', {});
  await next.next('1.5');
  next.socket.close();
});

test('who answers stays, who is silent is let go', async () => {
  const here = await connect(stand.ports.game);
  const gone = await connect(stand.ports.game, true);
  const closed = new Promise((close) => gone.socket.on('close', close));
  stand.beat();
  await here.next('2.48');
  here.send(1, 4, 'stUserReLoginGameSvr', {}); // answered after all that came before it
  await here.next('1.5');
  // The answer 1.5 has shown that the stand had read this peer's sign of life, as one link keeps
  // its order. The second beat may therefore let go only the peer that left the first unanswered.
  stand.beat();
  await closed;
  await here.next('2.48');
  here.socket.close();
});
