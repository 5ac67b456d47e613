// The whole client in Node against the stand-in: real requests, real sockets, no page.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { inspect } from 'node:util';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { player } from '#stand/player';
import { startStand } from '#stand/server';
import { settings } from '#stand/settings';
import { clock } from '../src/engine/clock.ts';
import { Files } from '../src/engine/device/Files.ts';
import { read } from '../src/engine/device/read.ts';
import { request } from '../src/engine/device/request.ts';
import { device } from '../src/engine/device.ts';
import { GlobalRef } from '../src/frame/GlobalRef.ts';
import { hub, listen, notify, raise } from '../src/frame/hub.ts';
import { forgetAll } from '../src/frame/once.ts';
import { GlobalData } from '../src/logic/GlobalData.ts';
import { LoginDefine } from '../src/logic/logon/LoginDefine.ts';
import { LogonMsgHandler } from '../src/logic/logon/LogonMsgHandler.ts';
import { querySrvList } from '../src/logic/logon/webCalls.ts';
import { PlatformInterface } from '../src/logic/plat/PlatformInterface.ts';
import { launch } from '../src/logic/startor/AppLauncher.ts';
import { MODULES } from '../src/modules.ts';
import { net, send } from '../src/net/net.ts';
import '../src/features/arenas/ladder/index.ts'; // its counters bring its points
import '../src/features/system/relink/index.ts';
import { logger } from '../src/utils/log/Logger.ts';
import { TestDevice } from './device.ts';
import { fake } from './play.ts';
import { held, owned } from './record.ts';

/**
 * Kept from before the launch, so that afterAll can give both back as they were.
 */
const before = { ...net, line: logger.write };
let stand: Awaited<ReturnType<typeof startStand>>;
const web = createServer((ask, answer) => stand.web(ask, answer));
/** What the servers send until the link breaks. */
let frames = Number.POSITIVE_INFINITY;
/** What breaks the latest link without the client being told. */
let sleep = () => {};
/** … and until the player taps a second time, in the very frame in which they answer. */
let taps = 0;

beforeAll(async () => {
  stand = await startStand();
  // Port 0 lets the system choose a free one; the test reads it from `web.address()`.
  await new Promise<void>((ready) => web.listen(0, '127.0.0.1', ready));
  forgetAll();
  hub.reset();
  clock.reset();
  const soon = (run: () => void) => queueMicrotask(run);
  // Later sources win, so real requests, files and sockets take the place of what TestDevice
  // brings.
  Object.assign(device, new TestDevice(), { request, loader: new Files(read, soon), connect });
});
afterAll(async () => {
  Object.assign(net, before);
  logger.write = before.line;
  web.close();
  await stand.close();
});
function connect(address: string) {
  const socket = new WebSocket(address);
  // Both counters run over the messages of all sockets, not of one. This listener is there before
  // the client gets the socket, so it runs ahead of the client's own.
  socket.on('message', () => {
    // At rest `taps` starts from 0 and goes on below it, so it does not come to 0 again until it
    // is set. Set to 3, it fires on the third message from then on.
    if (!--taps) notify('Spe_ReConn');
    // Infinity less one is still Infinity, so the link holds until a number is set.
    if (--frames) return;
    // Only later messages are kept from the client: Node emits to a copy of the list, so the one
    // at hand still arrives. The listeners for closing stay, and the client learns of the break.
    socket.removeAllListeners('message');
    socket.terminate();
  });
  // Replaced with each new socket, so it acts on the latest. Nothing comes in or goes out any
  // more, and no closing is reported.
  sleep = () => {
    socket.removeAllListeners('message');
    socket.send = () => {};
  };
  return socket;
}
let inGame = false;
/** Asks for the way back, and waits until it led somewhere. */
async function back() {
  inGame = false;
  notify('Spe_ReConn');
  // Waits for the new attempt to begin first; otherwise a road still 'lost' from the last one
  // would end the next wait at once.
  await until(() => LoginDefine.road === 'choosing');
  await until(() => LoginDefine.road === 'lost' || (inGame && net.isUp()));
}
/** Lets frames pass until it is so. */
async function until(so: () => unknown) {
  while (!so()) {
    // Gives the sockets their turn; the clock then moves the client's own timers. Without either
    // of them the condition might not come about, and only the time limit of the test ends the
    // loop.
    await new Promise((go) => setImmediate(go));
    clock.step(16);
  }
}

test('a player gets from the host page into the game, and back into it wherever the link breaks', async () => {
  const host = `http://127.0.0.1:${(web.address() as AddressInfo).port}`;
  const { dwCheckCode, fclientver } = settings;
  const refused = vi.fn();
  listen('2.47', () => void (inGame = true));
  listen('2.6:2.21', refused);
  const log: unknown[] = [];
  logger.write = (...line) => log.push(line.at(-1));
  listen('debugInfo', (line) => log.push(line));
  // Stands for the player's choice: the first server offered is taken at once. The window below
  // likewise creates the role as soon as it is opened.
  fake('ViewLogonToken', { open: ({ data: [first] }) => first && raise('login_click', first), dispose() {} });
  fake('LayCreatePlayer', {
    TurnOn: () => {
      LogonMsgHandler.getMe().CreateMainRole({ sex: 1, roleName: '关平' });
      return true;
    },
    TurnOff() {},
  });
  await launch(
    {
      gameArgs: {
        res: host + settings.tree,
        cp_pfAPIHost: host + settings.web.slice(0, -1),
        urlVal: '?username=tester&sign=SECRET&pfSign=SECRET',
        cver: 'GOOGLE',
        skipIS: 'true',
        debug: 'true',
        cmdDebug: 'true',
        dwCheckCode,
        fclientver,
      },
    },
    MODULES,
    { layouts: 'data:application/json,{}' },
  );
  await until(() => inGame);
  const name = LoginDefine.s_LoginRoleStr;
  expect([name, GlobalData.Only64ID]).toEqual(['s8.关平', LoginDefine.s_LoginOnlyID]);
  const mine = stand.world.rolesOf('tester')[0]!.of(player);
  expect(mine.heroes.length).toBeGreaterThan(20);
  expect(held(mine)).toEqual(owned(mine));

  expect((await querySrvList('his')).data).toMatchObject([{ id: LoginDefine.sid, rolename: name, lv: GlobalData.MyLev() }]);

  send('2.21', { i64id: 5 });
  await until(() => refused.mock.calls.length);

  const boxes = vi.spyOn(GlobalRef.TipReLink!, 'TurnOn');
  inGame = false;
  sleep();
  PlatformInterface.getMe().onGameFocus();
  await until(() => inGame);
  // A link that died silently has to be replaced on return without a box asking the player.
  expect(boxes).not.toHaveBeenCalled();

  // The second tap falls into the first answer, then the second, up to the fifth.
  for (const tap of [1, 2, 3, 4, 5]) {
    taps = tap;
    await back();
  }
  let n = 0;
  while (frames > 0) {
    // Breaks the link at the first message, then at the second, and so on. If a login takes 14
    // messages, `n` = 15 leaves `frames` at 1, which ends the loop.
    frames = ++n;
    await back();
    if (frames > 0) break; // all of the login went through
    frames = Number.POSITIVE_INFINITY;
    if (inGame && net.isUp()) continue; // the login server had nothing more to say
    expect([n, GlobalRef.TipReLink?.isOpen]).toEqual([n, true]);
    // With the link whole again, one more attempt must lead into the game, close the box and find
    // the same role.
    await back();
    await until(() => !GlobalRef.TipReLink?.isOpen);
    expect([n, LoginDefine.s_LoginRoleStr]).toEqual([n, name]);
  }
  // Guards against a loop that ended early and tried hardly any breaks.
  expect(n).toBeGreaterThan(10);
  const { token, tokencheck } = LogonMsgHandler.getMe().m_MainRole.avatarLogon;
  const written = log.map((line) => (typeof line === 'string' ? line : inspect(line))).join('\n');
  // Shows first that sending was logged at all; in an empty log the absence of secrets would prove
  // nothing.
  expect(written).toContain('Spe_Send2Svr:1.14');
  for (const secret of ['SECRET', token, tokencheck, dwCheckCode]) expect(written).not.toContain(String(secret));
  // The same comparison as after the first login, now that the record has come over many times.
  expect(held(mine)).toEqual(owned(mine));
}, 300_000); // it signs in some dozen times, in half a minute on a machine that has little else to do
