/*
 * Plays whole logins against a scripted host and game server. `beforeEach` answers the host's
 * requests from `lists` and turns `net.connect` and `net.write` into recorders, so `links` holds
 * the addresses called and `sent` the decoded commands. `begin` starts a login and waits for its
 * server choice, so whatever influences that choice has to be set before it. After that, `says`
 * plays in the game server's answers one by one, and the tests compare links, commands, alerts and
 * reloads.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type CmdIn, commands, type stSelectPlayerInfo } from '#gen/net';
import { scripted } from '#stand/feature';
import { TestDevice } from '#test/device';
import { fake } from '#test/play';
import { device } from '../../engine/device.ts';
import { type GameArgs, GameArguments } from '../../frame/GameArguments.ts';
import { deliver, hub, notify } from '../../frame/hub.ts';
import { forgetAll } from '../../frame/once.ts';
import { type Draft, net } from '../../net/net.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { CreateRoleErr2Str, GetLoginErr2Str } from './errors.ts';
import { LoginDefine } from './LoginDefine.ts';
import { makeLoginToken } from './LoginTokenObj.ts';
import { LogonMsgHandler } from './LogonMsgHandler.ts';
import { type SrvRecord, SrvState } from './server.ts';
import { queryNotices } from './webCalls.ts';

/**
 * Host and ports follow from the id: server 3 is `s3.example` with login port 13 and game port 23.
 * An address in `links` thus tells both the server and which of its two services was called.
 */
const server = (id: number, state = 0): SrvRecord => ({
  id,
  state,
  name: '',
  mpf: '1',
  pf: 'S',
  subID: 1,
  server: `s${id}.example`,
  loginPort: 10 + id,
  gamePort2: 20 + id,
});
let machine: TestDevice;
let links: string[];
let sent: [string, unknown][];
/**
 * Host answers by the `type` asked for. A missing key gives a page that is no list, hence a failed
 * query; `null` is an answer that arrives and holds no servers.
 */
let lists: Partial<Record<string, SrvRecord[] | Record<string, SrvRecord> | null>>;
beforeEach(() => {
  // The channel is kept by `once`, so without this the `autoNewUser` set in one case would reach
  // the next.
  forgetAll();
  hub.reset();
  Object.assign(device, (machine = new TestDevice()));
  // The properties of `machine` were copied to `device` one line above, so a new `request` has to
  // be set on both.
  machine.request = device.request = async (_, how) => {
    const data = lists[new URLSearchParams(how?.data as Record<string, string>).get('type') ?? ''];
    return data === undefined ? '<html>' : scripted({ data, pagenum: 10, total: 9 });
  };
  // The box confirms at once. What waits for its button, such as the reload after `tellEnd`, has
  // therefore happened by the time a test looks.
  fake('TipBox', {
    STip(words, confirm) {
      machine.alert(String(words));
      confirm?.();
    },
  });
  GameArguments.args = { cver: 'GOOGLE', skipIS: 'true' };
  LoginDefine.ProcessParseData('?username=me');
  [links, sent, lists] = [[], [], { his: [], rec: [server(3), server(4)], test: [server(9)] }];
  net.connect = ({ ip, port }) => links.push(`${ip}:${port}`);
  net.write = (cmd, bytes) => sent.push([cmd, net.codec.decode(commands.out[cmd] ?? '', bytes)]);
});
/** The player signs in, and the first notices go their way. */
async function begin() {
  const login = LogonMsgHandler.getMe();
  login.on.GoResetLogin?.(makeLoginToken('check'));
  // The query for `his` and the one for `rec` that may follow are settled promises chained
  // together; the timer turn lets the whole chain finish before notices are delivered.
  await new Promise(setImmediate);
  deliver();
  return login;
}
const says = <C extends keyof CmdIn>(cmd: C, body: Draft<CmdIn[C]>) => {
  net.receive(cmd, net.codec.encode(commands.in[cmd] ?? '', body));
  deliver();
};

const agreed = () => device.storage.set('login.checkAgree.me', '1');
/**
 * Returns an empty list so that a case can set the flag and empty `lists.test` in one expression;
 * the case that ignores the result keeps server 9.
 */
const tester = () => {
  LoginDefine.s_TheTestStr = true;
  return [];
};
// Each row has a title, the outcome, page arguments and a last preparation. The outcome is a list
// of ids when the login screen opens, an address when a server is entered, and a text when the
// player is told something.
test.each<[string, unknown, GameArgs?, (() => unknown)?]>([
  ['a new player enters the first recommended server', 's3.example:13'],
  ['who has played before chooses', [7], {}, () => (lists.his = [server(7)])],
  ['for a host that finds nothing, everybody is new', 's3.example:13', {}, () => (lists.his = null)],
  ['a list from which servers were taken', [4], {}, () => (lists.his = { 2: server(4) })],
  ['a closed server is not entered', [3], {}, () => (lists.rec = [server(3, SrvState.OFF | SrvState.REC)])],
  ['developers choose', [3, 4], { debug: 'true' }],
  ['one channel always shows its agreements', [3, 4], { cver: 'FELDSPAR' }],
  ['the agreements are shown first', [3, 4], { showAgree: 1 }],
  ['who has agreed goes on', 's3.example:13', { showAgree: 1 }, agreed],
  ['who was not let in chooses', [3, 4], {}, () => device.storage.set('login.refused', 'me')],
  ['a channel can leave it to the player', [3, 4], {}, () => (PlatformInterface.getMe().autoNewUser = true)],
  ['testers choose', [9], {}, tester],
  ['no server to test', '未找到平台标识：GOOGLE', {}, () => (lists.test = tester())],
  ['no list', '获取服务器列表出错', {}, () => (lists = {})],
])('%s', async (_, outcome, args = {}, set = () => {}) => {
  let shown: number[] | undefined;
  fake('ViewLogonToken', { open: ({ data }) => void (shown = data.map((s) => s.id)) });
  Object.assign(GameArguments.args, args);
  set();
  await begin();
  // An opened screen counts first, even with an empty list, since `??` passes over `undefined`
  // alone.
  expect(shown ?? links[0] ?? machine.alerts[0]).toEqual(outcome);
  expect(machine.reloads).toBe(machine.alerts.length);
});

test.each(['a list', 'none'])('who is on his way before his servers are known goes on: %s comes', async (what) => {
  const open = vi.fn();
  fake('ViewLogonToken', { open });
  lists = what === 'none' ? {} : { his: [server(7)] };
  LogonMsgHandler.getMe().on.GoResetLogin?.(makeLoginToken('check'));
  // Set while the query is still unanswered, which is why `begin` is not used here. When the
  // answer or the error comes, `isChoosing` is false and neither screen nor box may appear.
  LoginDefine.road = 'playing';
  await new Promise(setImmediate);
  expect([open.mock.calls, machine.alerts]).toEqual([[], []]);
});

const role = (szName: string, oldzoneid: number): Partial<stSelectPlayerInfo> => ({ szName, oldzoneid });
test('the newest role of this server plays; what comes later only renews the ticket', async () => {
  await begin();
  // Two roles belong to server 3 and the later one is taken; the role of server 4 does not count.
  says('1.3', { players: [role('old', 3), role('new', 3), role('other', 4)] });
  says('1.8', { logintoken: 'a' });
  expect(sent.splice(0)).toMatchObject([['1.6', { szName: 'new', ignoreforzen: false }]]);
  // 2n ** 60n is beyond the integers a number holds exactly, so the id must stay a bigint all the
  // way into 1.4.
  says('1.7', { szName: 'new', dwUserOnlyId: 2n ** 60n });
  expect([links, sent.splice(0)]).toMatchObject([
    ['s3.example:13', 's3.example:23'],
    [['1.4', { szAccount: 'me', szPlayerName: 'new', token: 'a', dwUserOnlyId: 2n ** 60n, ip_type: 255 }]],
  ]);
  says('1.8', { logintoken: 'b' });
  says('1.13', { players: [role('new', 3)] });
  expect([sent, LogonMsgHandler.getMe().m_MainRole.avatarLogon.token, LoginDefine.s_LoginRoleStr]).toEqual([[], 'b', 'new']);
});

test('without a role on this server the player makes one, and sees the game once he is in it', async () => {
  let open = false;
  fake('LayCreatePlayer', { TurnOn: () => (open = true), TurnOff: () => void (open = false) });
  const login = await begin();
  says('1.3', { players: [role('other', 4)] });
  says('1.8', {});
  // The second tap comes before any answer and must not send 1.9 again.
  for (let taps = 0; taps < 2; taps++) login.CreateMainRole({ sex: 0, roleName: '关平' });
  expect([open, sent.splice(0)]).toEqual([true, [['1.9', { szName: '关平', sex: 0 }]]]);
  // 245 - 256 = -11, a name already taken: the screen stays open, nothing reloads, and the next
  // attempt is sent.
  says('1.10', { errorcode: 245 });
  expect([open, machine.alerts, machine.reloads]).toEqual([true, ['角色名已被使用，请换一个'], 0]);
  login.CreateMainRole({ sex: 0, roleName: '关平' });
  expect(sent.splice(0)).toHaveLength(1);
  says('1.10', { szPlayerName: '关平' });
  says('1.13', { players: [role('other', 4), role('关平', 3)] });
  expect([open, sent]).toMatchObject([true, [['1.6', { szName: '关平' }]]]);
  says('2.47', {}); // the game is there to be seen
  expect(open).toBe(false);
});

test('who cannot have a role on this server comes back to the login screen, and chooses another', async () => {
  await begin();
  says('1.3', {});
  says('1.8', {});
  // 223 - 256 = -33, one of the codes that no other name helps against, so the game reloads.
  says('1.10', { errorcode: 223 });
  expect([machine.alerts, machine.reloads]).toEqual([['服务器已满，请选择其他服务器'], 1]);
  const open = vi.fn();
  fake('ViewLogonToken', { open });
  // Stands for the login after the reload. Storage is still the same, so the remembered refusal
  // opens the screen instead of entering server 3 again; `links` keeps its single entry.
  await begin();
  expect([open.mock.calls.length, links]).toEqual([1, ['s3.example:13']]);
});

test.each<[string, Draft<CmdIn['1.7']>, boolean, string]>([
  ['across servers', { bCSAffair: true, ip: 0x7f000001, port: 9 }, false, '127.0.0.1:9'],
  ['across servers, over TLS', { bCSAffair: true, szCSHost: 'cs.example', dwCSPort: 8 }, true, 'cs.example:8'],
])('the game server %s', async (_, answer, secure, address) => {
  await begin();
  LoginDefine.s_UseHttps = secure;
  says('1.7', answer);
  expect(links[1]).toBe(address);
});

test('refusals are told', async () => {
  expect([-1, -51, -55, 7].map(GetLoginErr2Str)).toEqual(['已登录', '已登录', '服务器正在维护中', '意外错误']);
  // 246 and 242 stand for -10 and -14, which share one text.
  expect(CreateRoleErr2Str(246)).toBe(CreateRoleErr2Str(242));
  await begin();
  says('1.3', { nErrorCode: -15 });
  LoginDefine.ProcessParseData('?username=me&sign=old');
  says('1.3', { nErrorCode: -26 });
  // In seconds: 2023-11-14 22:13 UTC, which the player reads eight hours ahead, as 06:13 on the
  // 15th.
  says('1.15', { blcokingtime: 1_700_000_000 });
  says('1.15', { blocktype: 1 });
  expect(machine.alerts).toEqual([
    '该帐号目前被封禁中',
    '登录验证失败，请从平台重新进入游戏',
    '您的账号已被封禁（2023-11-15 06:13解封），如有疑问请联系客服。',
    '您的账号已被封禁（永久封禁），如有疑问请联系客服。',
  ]);
  expect(machine.reloads).toBe(4);
});

test.each<[keyof CmdIn, object, boolean]>([
  ['1.3', { nErrorCode: 0 }, true],
  ['1.3', { nErrorCode: -27 }, false],
  ['1.7', { nErrorCode: -100 }, false],
  ['1.5', { nErrorCode: -26 }, false],
  ['1.15', {}, false],
  ['1.16', {}, false],
])('after %s with %o, a lost link is mended: %s', async (cmd, answer, mended) => {
  const TurnOff = vi.fn();
  fake('TipReLink', { TurnOff, TurnOn: () => true });
  await begin();
  says(cmd, answer);
  notify('SpeSOffLine');
  notify('Spe_ReConn');
  deliver();
  // Either a second link is opened and the box stays, or no link follows and the box is closed.
  expect([links.length, TurnOff.mock.calls.length]).toEqual(mended ? [2, 0] : [1, 1]);
});

test.each([
  ['the login screen', true, 'choosing', 'outside', 1],
  ['the login screen, while the game comes up below it', true, 'playing', 'lost', 2],
  ['elsewhere, where the way back begins', false, 'choosing', 'lost', 2],
] as const)('a lost link is told once, at %s', async (_, isOpen, before, road, tries) => {
  // One mock serves every way of telling, so a single call proves that two notices of the same
  // loss led to one message, wherever it was shown.
  const told = vi.fn();
  fake('ViewLogonToken', { isOpen, linkLost: told });
  fake('TipReLink', { TurnOn: told, DoReLink: told });
  await begin();
  LoginDefine.road = before;
  for (const _ of ['an error', 'the end']) notify('SpeSOffLine');
  deliver();
  expect([told.mock.calls.length, LoginDefine.road]).toEqual([1, road]);
  for (const _ of ['a tap', 'another']) notify('Spe_ReConn');
  deliver();
  expect(links).toHaveLength(tries);
});

test.each([
  ['26', ['游戏已更新，请重新进入'], 1],
  ['25', [], 2],
  ['<html>', [], 2],
])('who is not let in again, while the platform lets version %s play', async (version, alerts, tries) => {
  await begin();
  // Replaced only after `begin`, which still needs the server lists. `<html>` parses to `NaN`, and
  // the link is then mended as with 25.
  device.request = async () => version;
  notify('SpeSOffLine');
  deliver();
  // The version must have arrived before the player asks for the link again.
  await new Promise(setImmediate);
  notify('Spe_ReConn');
  deliver();
  expect([machine.alerts, links.length]).toEqual([alerts, tries]);
});

test('the page says who plays', () => {
  LoginDefine.ProcessParseData('?username=me&test=1&focus=yes&giftID=&channel=');
  const { s_Qid, s_TheTestStr, s_Followed, s_GiftID, s_TheAppID, s_TheChannel, s_Login_Time } = LoginDefine;
  expect([s_Qid, s_TheTestStr, s_Followed, s_GiftID, s_TheAppID, s_TheChannel, s_Login_Time]).toEqual([
    'me',
    true,
    false,
    0,
    '0',
    '',
    'undefined',
  ]);
  LoginDefine.srvCfg = server(5);
  // Clearing the record does not clear what was derived from it: `sid` and the name still speak of
  // server 5.
  LoginDefine.srvCfg = undefined;
  expect([LoginDefine.sid, LoginDefine.s_TheSvrName]).toEqual([5, '安卓5服']);
  LoginDefine.s_DebugSvrID = 6;
  expect(LoginDefine.sid).toBe(6);
  // `beforeEach` does not set this field itself, and while it is not 0 it overrides `sid`.
  LoginDefine.s_DebugSvrID = 0;
});

test('whatever the page was opened with, notices come from their own folder', async () => {
  GameArguments.args = { res: 'https://host/tree/' };
  // Decoded, these values hold `../`, `?` and `#`. Put into the address as they are, they would
  // leave the folder or cut the path short.
  LoginDefine.ProcessParseData('?gameid=..%2F..%2Fapi%2FANY%3Fx%3D&channel=../y%23');
  const ask = vi.spyOn(device, 'request').mockResolvedValue('[]');
  await queryNotices();
  const { pathname, search, hash } = new URL(ask.mock.calls[0]?.[0] ?? '');
  // Four parts are the empty one before the first slash, `tree`, `notice` and a single file name.
  expect([pathname.split('/').slice(0, 3), pathname.split('/').length, search + hash]).toEqual([['', 'tree', 'notice'], 4, '']);
});
