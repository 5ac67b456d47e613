/*
 * Plays the servers on the local machine and talks to the client in bytes over a real socket. What
 * the client sends is read as hex through sent(), what the server says goes out through serve(),
 * and what listeners are told gathers in heard until notices() delivers and takes it. Two times
 * run side by side: the socket's is real and has to be awaited, while timeouts come when a test
 * steps the clock. A test that needs an open link therefore awaits link() first.
 */
import type { AddressInfo } from 'node:net';
import { afterAll, afterEach, beforeEach, expect, test } from 'vitest';
import { type WebSocket, WebSocketServer } from 'ws';
import { TestDevice } from '../../test/device.ts';
import { fake } from '../../test/play.ts';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { set } from '../engine/set.ts';
import { GameArguments } from '../frame/GameArguments.ts';

import { deliver, hub, listen } from '../frame/hub.ts';
import { forgetAll } from '../frame/once.ts';
import { LoginDefine } from '../logic/logon/LoginDefine.ts';
import { logger } from '../utils/log/Logger.ts';
import { NetConnectHandler } from './NetConnectHandler.ts';
import { net, send, whenServed } from './net.ts';

// the other end knows nothing but bytes
const server = new WebSocketServer({ port: 0, host: '127.0.0.1' });
const frames: string[] = [];
let peer: WebSocket;
let wake = () => {};
server.on('connection', (socket) => {
  peer = socket;
  socket.on('message', (data: Buffer) => {
    frames.push(data.toString('hex'));
    wake();
  });
});
/** The next frames that the client sends, less the zeros at their ends. */
async function sent(count: number) {
  // Frames that came before the call count too, and all that are there are given, which may be
  // more than were asked for. There is one wake, so two calls must not wait at once.
  while (frames.length < count) await new Promise<void>((go) => (wake = go));
  return frames.splice(0).map((frame) => frame.replace(/(00)+$/, ''));
}
/**
 * The first number counts what follows byte 5: two bytes, the command's two, four for the body's
 * length, and the body. guides(1) has a body of 3, so it says 11, takes 17 bytes and is filled up
 * with zeros to 24.
 */
const command = (main: number, sub: number, ...body: number[]) => {
  const frame = [8 + body.length, 0, 0, 0, 0, 0, 7, 7, main, sub, body.length, 0, 0, 0, ...body];
  return [...frame, ...Array(Math.ceil(frame.length / 8) * 8 - frame.length).fill(0)];
};
const CHECK = [2, 0, 0, 0, 0, 0, 255, 254];
const CHECKED = '020000000000fffe';
/**
 * Command 2.49, as hex 31 is 49. Its body is empty, so sent() has cut the length and the filling.
 */
const PONG = '080000000000fe000231';
/** Sends all in one go, and gives what the client says to it before it answers the link check at the end. */
async function serve(...commands: number[][]) {
  // All travels as one message that the client has to split. It handles payloads in order and
  // returns the check even while it holds commands back, so the echo proves that all before it was
  // handled.
  peer.send(Uint8Array.from([...commands, CHECK].flat()));
  const answers = await sent(1);
  while (answers.at(-1) !== CHECKED) answers.push(...(await sent(1)));
  return answers.slice(0, -1);
}
const PING = command(2, 48);
const WAITING = command(2, 47);
const guides = (id: number) => command(2, 146, 10, 1, id);
/**
 * The length inside the body says 99 where one byte follows, so decoding throws.
 */
const BROKEN = command(2, 146, 10, 99, 1);
/**
 * Byte 10 begins the body's length: it claims 200 where 3 follow. The frame's own length stays
 * right, so the next frame is still found.
 */
const LYING = guides(7).with(10, 200);

let heard: unknown[];
let lines: unknown[];
let relinks: number;
const { write } = logger;
const before = { ...net };
beforeEach(() => {
  [heard, lines, relinks] = [[], [], 0];
  frames.length = 0;
  forgetAll();
  hub.reset();
  Object.assign(device, new TestDevice());
  set(GameArguments.args, { dwCheckCode: 7, fclientver: 25 });
  logger.write = (...line) => lines.push(line.at(-1));
  fake('TipReLink', { DoReLink: () => relinks++ });
  NetConnectHandler.getMe();
  listen('2.146', ({ guideids }: { guideids: number[] }) => heard.push(...guideids));
  for (const name of ['2.48', '2.47', '99.1', 'SpeSOffLine']) listen(name, () => heard.push(name));
});
afterEach(() => {
  NetConnectHandler.getMe().DelEvtListen();
  LoginDefine.road = 'outside';
  logger.write = write;
});
afterAll(() => {
  Object.assign(net, before);
  server.close();
});
/** Until the client has noticed. */
const link = async (up: boolean) => {
  // Real turns of the event loop let the socket work. A link to the login server never counts as
  // up, so after connect(true) this would wait for ever.
  while (net.isUp() !== up) await new Promise((go) => setImmediate(go));
};
const connect = (btNeedPreLogin: boolean) => {
  net.connect({ ip: '127.0.0.1', port: (server.address() as AddressInfo).port, btNeedPreLogin });
};
const notices = () => {
  deliver();
  return heard.splice(0);
};

test('the login server hears who comes; pings are answered, commands heard in order, faults cost themselves', async () => {
  connect(true);
  // Hex 0c is 12: two bytes, command 1.1, four for the length 4, and the body, in which 07 and 19
  // are the 7 and 25 set in beforeEach.
  expect(await sent(1)).toEqual(['0c0000000000fe0001010400000008071019']);
  expect(await serve(guides(5), PING, BROKEN, LYING, command(99, 1), guides(6))).toEqual([PONG]);
  expect(notices()).toEqual([5, '2.48', '99.1', 6]);
  // The first line is the socket's own, about where it connects.
  expect(lines.slice(1)).toEqual([
    expect.objectContaining({ message: 'CSMsg解析错误 上个Msg:2.48 目前 :2.146' }),
    expect.objectContaining({ message: '2.146 is shorter than it claims' }),
    'CSMsg is not registered, cmd:99.1',
  ]);
});

test('what comes after "2.47" waits until the client is ready; what a link has told goes with it', async () => {
  connect(false);
  await link(true);
  // The ping is held back as well, so no 2.49 goes out. When "2.5" frees it, its listeners hear of
  // it, but it still gets no answer.
  expect(await serve(guides(1), WAITING, guides(2), PING)).toEqual([]);
  expect(notices()).toEqual([1, '2.47']);
  send('2.5');
  expect(await sent(1)).toEqual(['080000000000fe000205']);
  expect(await serve(guides(3), WAITING, guides(4))).toEqual([]);
  expect(notices()).toEqual([2, '2.48', 3, '2.47']);
  send('2.5');
  await sent(1);
  // By now 4 is freed and the loss is posted, both in the name of this link. The next connect
  // marks it as gone before anything is delivered, so neither is heard.
  peer.close();
  await link(false); // it is told in the next frame, unless there is a new one by then
  connect(false);
  await link(true);
  expect(await serve(guides(5))).toEqual([]);
  expect(notices()).toEqual([5]);
});

test('the ticket waits for the game server that it is for', async () => {
  connect(false);
  // Nothing is open yet, so the socket keeps this one, and the second connect throws it away with
  // the old link. Commands outside the login's are not kept: they ask for a new link.
  send('1.4', { btReloginType: 1 });
  connect(false);
  send('1.4', { btReloginType: 2 });
  send('2.21', {}); // a screen that does not know
  expect([await sent(1), relinks]).toEqual([['0a0000000000fe000104020000000802'], 1]);
});

// In play, #wait itself sets the time for the question. On the way in it does not, so #resume does
// it when "2.5" goes out with requests still open.
test.each(['entering', 'playing'] as const)('a request that the server does not answer is asked after: made while %s', async (road) => {
  LoginDefine.road = road;
  connect(false);
  await link(true);
  send('31.140', { eType: 5 });
  LoginDefine.road = 'playing';
  send('2.5');
  await sent(2);
  clock.once(1000, net, () => whenServed(() => heard.push('served'))); // a deed that went out at the same time: one question is enough
  clock.step(1000);
  expect(await sent(1)).toEqual(['080000000000fe000801']);
  expect([await serve(command(8, 2)), notices()]).toEqual([[], ['served']]);
  for (let seconds = 0; seconds < 60; seconds++) clock.step(1000);
  expect([notices(), net.isUp()]).toEqual([[], true]);
});
test('a server that falls silent is given up; in the game any sign of life will do', async () => {
  const quiet = (seconds: number) => {
    for (let n = 0; n < seconds; n++) clock.step(1000);
    return notices();
  };
  connect(false);
  await link(true);
  await serve(guides(1));
  expect(quiet(60)).toEqual([1]); // nobody has asked anything
  send('1.4', {});
  await sent(1);
  // The ping after 15 seconds is answered but does not restart the wait, as the player is not in
  // the game yet: 6 more end the link.
  quiet(15);
  expect(await serve(PING)).toEqual([PONG]);
  expect([quiet(6), net.isUp()]).toEqual([['2.48', 'SpeSOffLine'], false]);

  LoginDefine.road = 'entering';
  connect(false);
  await link(true);
  await serve(guides(2));
  quiet(15);
  await serve(guides(3));
  expect([quiet(15), net.isUp()]).toEqual([[3], true]); // each answer has the next one awaited
  expect([quiet(6), net.isUp()]).toEqual([['SpeSOffLine'], false]);

  LoginDefine.road = 'playing';
  // Here the same ping clears all that is awaited, so a minute of silence does no harm until
  // something is asked again.
  connect(false);
  await link(true);
  await serve(PING);
  send('2.5');
  await sent(1);
  expect(quiet(15)).toEqual(['2.48']);
  await serve(PING);
  expect([quiet(60), net.isUp()]).toEqual([['2.48'], true]);
  send('2.116', {}); // which nobody answers
  expect([quiet(60), net.isUp()]).toEqual([[], true]);
  send('8.1');
  expect([quiet(21), net.isUp()]).toEqual([['SpeSOffLine'], false]);
});
test('only who is in the game gives up a link that does not answer a check', async () => {
  for (const road of ['entering', 'playing'] as const) {
    connect(false);
    await link(true);
    // The road counts when the time is up, not when the check is made.
    LoginDefine.road = road;
    net.check();
    for (let seconds = 0; seconds < 4; seconds++) clock.step(1000);
    expect(net.isUp()).toBe(road === 'entering');
  }
  expect(notices()).toEqual(['SpeSOffLine']);
});

test('who comes back to a link that seems to be there has it answer soon, or it is gone', async () => {
  LoginDefine.road = 'playing';
  connect(false);
  await link(true);
  const check = async (...answer: number[][]) => {
    net.check();
    clock.step(16);
    await serve(...answer);
    for (let seconds = 0; seconds < 4; seconds++) clock.step(1000);
    return net.isUp();
  };
  expect([await check(command(8, 2)), await check(command(28, 20))]).toEqual([true, true]);
  // Any command ends the wait for answers, but the check has its own timer, which 8.2 or 28.20
  // must stop.
  expect([await check(guides(1)), notices()]).toEqual([false, [1, 'SpeSOffLine']]); // that may have been on its way for long
});

test('what was asked is not asked again while the server is silent: the first may still arrive', async () => {
  const buy = (nCount: number) => send('4.19', { dwGoodsID: 1, nCount });
  connect(false);
  await link(true);
  for (let taps = 0; taps < 2; taps++) buy(1);
  expect(await sent(2)).toHaveLength(2); // quick taps are meant
  // From here the same request is refused, while another count is another request. buy(1) has to
  // come before buy(2), which starts the time anew outside the game and would let it through.
  clock.step(2001);
  buy(1);
  buy(2);
  expect(await serve(guides(1))).toHaveLength(1);
  buy(1);
  expect(await serve()).toHaveLength(1);
});

test('a lost link is told, and who sends without one asks for a new one', async () => {
  connect(false);
  await link(true);
  connect(false); // the old link goes in silence
  await link(true);
  peer.terminate();
  await link(false);
  expect(notices()).toEqual(['SpeSOffLine']);
  send('2.49');
  expect([relinks, net.isUp()]).toEqual([1, false]);
});
