// Every channel against a double of its SDK and the platform host of the stand-in.
import { beforeEach, expect, test, vi } from 'vitest';
import { TplReCharge } from '#gen/tables';
import { answerCall, webCalls } from '#stand/feature';
import { amend } from '#stand/pack';
import { openPlatform } from '#stand/platform';
import { player } from '#stand/player';
import '#stand/rows/index';
import { World } from '#stand/world';
import { TestDevice } from '#test/device';
import { fake } from '#test/play';
import { WealthDefine } from '../../define/WealthDefine.ts';
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { set } from '../../engine/set.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { hub } from '../../frame/hub.ts';
import { forgetAll } from '../../frame/once.ts';
import { net } from '../../net/net.ts';
import { FlowTextUtils } from '../FlowText.ts';
import { ResSeri } from '../loader/ResSeri.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import type { SrvRecord } from '../logon/server.ts';
import type { PlatformInter } from './PlatformInter.ts';
import { PlatformInterface, TextKind } from './PlatformInterface.ts';
import { WebUrl } from './WebUrl.ts';

/**
 * The method's name comes first, then its arguments as they were passed.
 */
type Calls = [name: string, ...rest: unknown[]][];
let calls: Calls;
let machine: TestDevice;
/**
 * The first segment of the path and the parsed JSON body of each request that was sent as text.
 */
let posted: [string, unknown][];
let world: World;
/** Notes every call down; the methods given answer. */
const double = (methods: object = {}) =>
  new Proxy(methods, {
    // Methods passed in run as they are and are not noted in `calls`. 'then' is let through as
    // undefined, because a double that seemed to have one would be taken for a promise when it is
    // awaited or returned from an async function.
    get: (own, name: string) =>
      name in own || name === 'then'
        ? Reflect.get(own, name)
        : (...rest: unknown[]) => {
            calls.push([name, ...rest]);
            // Adapters chain catch or then onto some SDK calls, so even a noted call has to return
            // a promise.
            return Promise.resolve();
          },
  });
/** Who signs in; nobody real when it is empty. */
let who = 'me';
/**
 * The callbacks run at once. For checkUic, '?' is an answer with an error code, 'bad' is a count
 * of one hit, and anything else is a count of none.
 */
const webSdk = () =>
  double({
    ready: (then: () => void) => then(),
    getPlatform: (then: (its: object) => void) => then({ platform: 'p', serverGroup: 'g', subPlatform: 's' }),
    login: (then: (its: object) => void) => then({ ticket: who, nonce: 'n', signature: 'sig', timestamp: 1, login_type: 2 }),
    queryExtraStatus: (_: object, then: (its: object) => void) => then({ bindPhone: { status: '1' }, realNameAuth: { status: '0' } }),
    checkUic: ({ content }: { content: string }, then: (its: unknown) => void) =>
      then(content === '?' ? { code: '5' } : { code: '0', data: { count: content === 'bad' ? '1' : '0' } }),
  });
/**
 * Gives undefined for every text but '?', so that `??` goes on to the ordinary answer.
 */
const fails = (content: string) => (content === '?' ? Promise.reject(new Error('no answer')) : undefined);
const shell = () =>
  double({
    getSystemInfoSync: () => ({ safeArea: { top: 44 } }),
    // 2^60 + 1 is beyond what a number holds exactly. If the id went through one on its way, the
    // last 1 would be lost and the comparison with the bigint further down would fail.
    getLaunchOptionsSync: () => ({ query: { query: `masterId:${2n ** 60n + 1n}_newPlayer:1` }, scene: 1089 }),
  });
/**
 * What the channels find as globals. The getters are run anew by beforeEach, so no double is
 * carried from one test to the next.
 */
const PAGE = {
  // It has to be an ordinary function, as an arrow function cannot be called with `new`; the
  // object it returns then takes the place of the instance.
  ChannelSdk: function ChannelSdk() {
    return webSdk();
  },
  get pageSdk() {
    return double();
  },
  get wx() {
    return shell();
  },
  get Sdk() {
    // With an empty `who` the account is still 'x', and only the session or openid is empty.
    // SdkLogin's own test for an empty account therefore passes, and the refusal has to come from
    // the platform host.
    return double({
      Login: async () => ({ player_uid: who || 'x', session: who, ext: '' }),
      syLogin: async () => ({ openid: who, uid: who || 'x' }),
      MsgSecCheck: async ({ content }: { content: string }) => fails(content) ?? (content === 'bad' ? 'no' : 'success'),
      syMsgSecCheck: async ({ content }: { content: string }) => fails(content) ?? { status: content === 'bad' ? '1' : '1001' },
    });
  },
  get QuickSDK() {
    return double();
  },
  get appShell() {
    // Answers before the call returns, and as JSON text, which takes loginOf through its parsing.
    // Being one of the given methods, it leaves no entry in `calls`.
    const callWithBack = (then: (its: string) => void) => then(JSON.stringify({ uid: who, sign: 'sig', ext: 'e', channel: 3 }));
    return { 'demo.JSBridge': double({ callWithBack }) };
  },
  wxUserDataPath: '/kept',
};
beforeEach(() => {
  forgetAll();
  hub.reset();
  [calls, posted, who] = [[], [], 'me'];
  // The descriptors are read instead of the values, because Object.entries on PAGE itself would
  // not tell a getter from a plain value.
  for (const [name, of] of Object.entries(Object.getOwnPropertyDescriptors(PAGE))) vi.stubGlobal(name, of.get ? of.get() : of.value);
  Object.assign(device, (machine = new TestDevice()));
  world = new World(net.codec);
  world.create('me', world.zones[0]!, '关平', 1);
  openPlatform(world);
  device.request = async (address, { data } = {}) => {
    const path = address.replace('api/', '');
    // Text bodies are JSON and are kept, cut to the first segment: 'testCharge/payCallBack_5.php'
    // is noted as 'testCharge'. Other data is passed on as form parameters and is not noted.
    if (typeof data === 'string') posted.push([path.replace(/\/.*/, ''), JSON.parse(data)]);
    const answer = answerCall(path, new URLSearchParams(data as Record<string, string>), String(data));
    // An address that nobody serves rejects like a failed request, so a wrong address cannot pass
    // unnoticed as an empty answer.
    if (answer === undefined) throw new Error(`no ${path}`);
    return answer;
  };
  amend(TplReCharge, { id: 1, name: '礼包', needMoney: 30, yb: 300 }, { id: 2, name: '大礼包', needMoney: 648 });
  LoginDefine.ProcessParseData('?gameid=5');
  set(LoginDefine, { srvCfg: { id: world.zones[0]!.id, name: '桃园', subID: 1 } as SrvRecord, s_Nonce: '' });
});
/**
 * The arguments are replaced as a whole, so nothing set for an earlier channel remains. Entries in
 * `more` win over the defaults.
 */
function channel(cver: string, more = {}) {
  GameArguments.args = { cver, cp_pfAPIHost: 'api', recharge: 'true', gameKey: 'key', ...more };
  return PlatformInterface.getMe();
}
/**
 * setImmediate fires after the queue of promise callbacks has run empty, so a chain of answers
 * that are already there is finished by then.
 */
const settle = () => new Promise(setImmediate);

/**
 * The order of the names counts, as they are compared with Object.keys of the posted order. Extra
 * fields stand before 'exts'.
 */
const keys = (...more: string[]) => ['goodsid', 'accountid', 'zoneid', 'zonename', 'rolenameinfo', 'mpf', 'imei', 'payIP', ...more, 'exts'];
const OF_SDK = 'cpOrderNo subject desc goodsid amount extrasParams userRoleId userRoleName serverId serverName userLevel'.split(' ');
/** Code; what the order says; what takes the payment; whether the channel keeps credit. */
const CHANNELS = [
  ['MORROW', keys('nonce'), 'pay', false],
  ['TAMSINH5', OF_SDK, 'pay', false],
  ['ZAVRELH5', keys(), 'pay', true],
  ['ZAVRELWX21', keys('party', 'vip'), 'Pay', true],
  ['ZAVRELDY3', keys('party', 'vip'), 'Pay', true],
  ['VZWX12', keys('party', 'vip'), 'syPay', true],
  ['ZAVRELAndroid5', keys('party', 'vip'), 'call', true],
] as const;

// ZAVRELH5 is left out: PlatformZVH5 does not override SdkLogin.
test.each(CHANNELS.filter(([code]) => code !== 'ZAVRELH5'))('%s signs in whom the platform host confirms', async (code) => {
  const done = vi.fn();
  channel(code).SdkLogin('', done);
  await settle();
  expect([done.mock.calls.length, LoginDefine.s_Qid, machine.alerts]).toEqual([1, 'me', []]);
});
test.each(CHANNELS.filter(([code]) => code !== 'ZAVRELH5'))('%s tells who is refused', async (code) => {
  const done = vi.fn();
  const told = vi.fn();
  fake('TipBox', { STip: told });
  // The doubles read `who` when they are called, not when they are made, so changing it between
  // two sign-ins is enough to change the player.
  who = '';
  channel(code).SdkLogin('', done);
  await settle();
  // The account must stay empty as well: a refused player's name may not reach s_Qid.
  expect([done.mock.calls, LoginDefine.s_Qid, told.mock.calls.map(([words]) => words)]).toEqual([[], '', ['登录验证失败，请重新登录']]);
});
test('who is refused by the app shell tries again from the login screen', async () => {
  const it = channel('ZAVRELAndroid');
  const done = vi.fn();
  const told = vi.fn();
  fake('TipBox', { STip: told });
  who = '';
  it.SdkLogin('', done);
  it.checkLogin(); // while the platform host is judging him
  await settle();
  expect(told).toHaveBeenCalledTimes(1);
  clock.step();
  who = 'me';
  // This call returns false although it starts a new sign-in, since the host's verdict comes
  // later. No reload is needed for it.
  expect([it.checkLogin(), machine.reloads]).toEqual([false, 0]);
  it.checkLogin(); // a tap while the first one is still unanswered
  await settle();
  // `done` ran once in all, so neither the refusal nor the second tap led to it. Its text ends in
  // the account.
  expect([it.checkLogin(), done.mock.calls]).toEqual([true, [[expect.stringMatching(/me$/)]]]);
});
test.each([
  ['MORROW', ['gameReport', 'enterGame', { role: '7', nickname: '关平' }, { isNew: 1 }]],
  ['ZAVRELH5', ['createRole', { role_id: '7', role_name: '关平', role_ctime: 99 }]],
  ['ZAVRELWX', ['CreateRole', { role_id: '7', role_name: '关平' }]],
  ['VZWX11', ['setGameRole', { role_id: '7', report_type: 'createrole' }]],
  ['ZAVRELAndroid', ['call', 'report', { role_id: '7', roleCTime: 99, scene: 'createRoleInfo' }]],
])('%s hears of a new role', (code, call) => {
  // The numeric id 7 must arrive as the text '7', and 99, the time of creation, as role_ctime or
  // roleCTime where the channel reports it.
  channel(code).PlatEvt_CreatePlayer('关平', 7, 99);
  // VZWX11 reports to two SDKs; the last entry is the one to the counting SDK. Objects are
  // compared by the listed fields only.
  expect(calls.at(-1)).toMatchObject(call);
});
test.each(CHANNELS)('%s sells', async (code, says, pays, hasCredit) => {
  const open = vi.fn();
  const it = channel(code);
  // The app shell is called through 'call' for everything, so there the method name behind it must
  // be 'pay' too.
  const sold = () => calls.filter(([name, method]) => name === pays && (name !== 'call' || method === 'pay'));
  fake('LayRechargeZV', { open });
  LoginDefine.s_Qid = 'me';
  it.RunRecharge({ id: 2 } as TplReCharge, 'x');
  await settle();
  const order = posted[0]?.[1] as { goodsid: number; exts?: string; extrasParams?: string };
  // The caller's 'x' must be the third part of the text divided by '|', whether the channel names
  // that field exts or extrasParams.
  expect([Object.keys(order), order.goodsid, (order.exts ?? order.extrasParams)?.split('|')[2]]).toEqual([says, 2, 'x']);
  expect([sold().length, open.mock.calls.length]).toEqual([1, 0]);
  it.RunRecharge({ id: 1 } as TplReCharge);
  await settle();
  // For goods 1 a channel with credit opens LayRechargeZV, and the SDK's count stays at 1; the
  // others sell through the SDK again and reach 2. Goods 2 went to the SDK everywhere.
  expect([sold().length, open.mock.calls.length]).toEqual(hasCredit ? [1, 1] : [2, 0]);
});
// Texts that are no JSON, JSON that holds no order, and two shapes of error object. All of them
// lead to the same fixed words; the errMsg or msg inside is not shown.
test.each(['<html>', '系统繁忙', '', 'null', '[]', '{"errCode":"500","errMsg":"x"}', '{"code":-1,"msg":"x"}'])(
  'who gets "%s" in place of an order reads that',
  async (answer) => {
    const request = vi.spyOn(device, 'request').mockResolvedValue(answer);
    for (const [code] of CHANNELS) {
      machine.alerts = [];
      channel(code).RunRecharge({ id: 1 } as TplReCharge);
      await settle();
      // Small programs show an alert as a toast of their shell, so both places are read and
      // joined. The whole must be exactly one message.
      const told = calls.flatMap(([name, what]) => (name === 'showToast' ? (what as { title: string }).title : []));
      expect([code, ...machine.alerts, ...told]).toEqual([code, '非常抱歉 充值请求失败']);
      // Emptied for each channel, or the toast of one would be counted again for the next.
      calls = [];
    }
    request.mockRestore();
  },
);
test('nothing else is ordered while an order is unanswered, unless the answer is long overdue', () => {
  const it = channel('MORROW');
  const request = vi.spyOn(device, 'request').mockReturnValue(new Promise(() => {}));
  const now = vi.spyOn(device, 'now');
  // Returns the number of requests sent so far, not whether this order went out.
  const orders = (at: number, id: number) => {
    now.mockReturnValue(at);
    it.RunRecharge({ id } as TplReCharge);
    return request.mock.calls.length;
  };
  // The first order goes out at 0 ms. At 2000 the same goods and other goods are both held back,
  // and at 19,000 the first order still blocks; at 30,000 a new one is let through, which makes 2.
  expect([orders(0, 1), orders(2000, 1), orders(2000, 2), orders(19_000, 1), orders(30_000, 1)]).toEqual([1, 1, 1, 1, 2]);
  for (const spy of [request, now]) spy.mockRestore();
});
test('the link by which goods come is looked after before anybody pays for them', () => {
  const asked: string[] = [];
  const check = vi.spyOn(net, 'check').mockImplementation(() => void asked.push('link'));
  // push returns the new length, so the answer is the text '2', which is no order. Only the
  // sequence of the two entries matters, and both are made before RunRecharge returns.
  const request = vi.spyOn(device, 'request').mockImplementation(async () => String(asked.push('order')));
  channel('MORROW').RunRecharge({ id: 1 } as TplReCharge);
  expect(asked).toEqual(['link', 'order']);
  for (const spy of [check, request]) spy.mockRestore();
});
test.each(['ZAVRELWX', 'VZWX12'])('%s has a share count once the SDK has it', (code) => {
  const shared = vi.fn();
  channel(code).shareGame('', '', shared);
  // The pattern fits ShareAppMessage as well as goShareData. The callback has run by the time
  // shareGame returns, without waiting for the SDK.
  expect([calls.at(-1)?.[0], shared.mock.calls]).toEqual([expect.stringMatching(/share/i), [[{ retCode: 0 }]]]);
});
test('where a channel does not judge texts, listed words are refused in names alone', () => {
  const said = vi.fn();
  ResSeri.BWords = ['充值'];
  for (const kind of [TextKind.chat, TextKind.guildNotice, TextKind.roleName])
    channel('ZAVRELAndroid').CheckForbidStr('充值双倍', said, kind);
  // The text contains the listed word each time, yet chat and guild notice pass, and only the role
  // name is refused. The verdicts are there without any waiting.
  expect(said.mock.calls.map(([banned]) => banned)).toEqual([false, false, true]);
});
// Of the codes that end in H5 only TAMSINH5 stays, and the Android one is dropped; that leaves
// five channels that ask their SDK.
test.each(CHANNELS.filter(([code]) => !/H5$|Android/.test(code) || code === 'TAMSINH5'))('%s judges each text once', async (code) => {
  const said = vi.fn();
  for (const text of ['good', 'bad', '?']) channel(code).CheckForbidStr(text, said);
  await settle();
  // Keyed by text, so the answers may come in any order. '?' gets no usable answer and has to be
  // refused like 'bad'.
  expect(new Map(said.mock.calls.map(([banned, text]) => [text, banned]))).toEqual(
    new Map([
      ['good', false],
      ['bad', true],
      ['?', true],
    ]),
  );
  // The map would hide a second verdict for the same text; this count does not.
  expect(said).toHaveBeenCalledTimes(3);
});

// An unlisted number, lower case, or a name that every object inherits, such as toString, must
// fall back to the general adapter.
test.each([
  ['ZAVRELWX13', 'PlatformInterface'],
  ['zavrelwx', 'PlatformInterface'],
  ['toString', 'PlatformInterface'],
  ['ZAVRELWX91', 'PlatformWX'],
  ['MORROWWX2', 'PlatformWXMW'],
  ['BoostOption_Debug', 'PlatformInter'],
])('%s is served by %s', (code, adapter) => expect(channel(code).constructor.name).toBe(adapter));

test('what a small program does with the machine goes through its shell', () => {
  const setSafeAreaTop = vi.fn();
  fake('display', { setSafeAreaTop });
  const it = channel('ZAVRELWX', { shareTitle: 'come' });
  expect([LoginDefine.s_UseHttps, setSafeAreaTop.mock.calls]).toEqual([true, [[44]]]);
  it.ReloadGame();
  device.alert('words');
  it.ClipCopy('text');
  // The first three come from the constructor, the others from the three calls above. The shell's
  // getters are given methods of the double and therefore do not appear.
  expect(calls.map(([name]) => name)).toEqual([
    'onShow',
    'onGameLiveStateChange',
    'onShareAppMessage',
    'restartMiniProgram',
    'showToast',
    'setClipboardData',
  ]);
  expect([it.scene, PlatformInterface.m_MasterID, LoginDefine.s_NewPlayer]).toEqual([1089, 2n ** 60n + 1n, true]);
  // The first entry is onShow with the handler it was given. Calling it acts out a return to the
  // program, and the new scene and query must replace those of the launch.
  const [, comeBack] = calls[0] as [string, (launch: object) => void];
  comeBack({ scene: 1001, query: { act: 'coupons' } });
  expect([it.scene, it.query]).toEqual([1001, { act: 'coupons' }]);
});

test.each([
  ['to a friend', 1, { chat_type: 1, to_role_id: '9', to_role_name: '张飞' }],
  ['in the guild', 5, { chat_type: 6 }],
  ['to everybody', 3, { chat_type: 0 }],
])('one firm watches over what is said %s', async (_, btChatType, more) => {
  webCalls.set('watch', () => '');
  const line = { btChatType, szChatMsg: '你好', dwDestOnlyId: 9, szTargetName: '张飞' };
  channel('ZAVRELH5').submitChat(line);
  // Without an address the line is dropped. The second channel differs only in chatReportURL, so
  // the one posted entry is due to that.
  expect(posted).toEqual([]);
  channel('ZAVRELH5', { chatReportURL: 'watch' }).submitChat(line);
  expect(posted).toEqual([['watch', { list: [expect.objectContaining({ platform: 'ZAVRELH5', chat_content: '你好', ...more })] }]]);
});
// Only a server prefix with its dot is cut off; digits inside a name stay.
test.each([
  ['s3.关平', '关平'],
  ['关平', '关平'],
  ['Tom9Lee', 'Tom9Lee'],
  ['a12b', 'a12b'],
])('%s is called %s on every channel', (name, shown) => {
  for (const code of ['MORROW', 'ZAVRELH5']) expect(channel(code).unSrvName(name)).toBe(shown);
});

test('an order that was paid from credit is served once, at the price of the host', async () => {
  const open = vi.fn();
  const purse = world.rolesOf('me')[0]!.of(player);
  const before = purse.amount(WealthDefine.WT_YB);
  fake('LayRechargeZV', { open });
  LoginDefine.s_Qid = 'me';
  channel('ZAVRELH5').RunRecharge({ id: 1 } as TplReCharge);
  await settle();
  // Sends the order that the credit window was opened with, but with the amount set to 0. The
  // purse still gains 300, the yb of goods 1, so the host goes by its own table. The second
  // attempt with the same order fails and adds nothing.
  const pay = () => device.request(WebUrl.testPayUrl, { data: JSON.stringify({ ...open.mock.calls[0]?.[0][1], amount: 0 }) });
  expect([await pay(), await pay()]).toEqual(['{"body":"支付成功"}', '{"body":"支付失败"}']);
  expect(purse.amount(WealthDefine.WT_YB) - before).toBe(300);
});

test('where no channel asks for money, the goods arrive at once', async () => {
  const purse = world.rolesOf('me')[0]!.of(player);
  const before = purse.amount(WealthDefine.WT_YB);
  LoginDefine.s_Qid = 'me';
  channel('').RunRecharge({ id: 1 } as TplReCharge);
  await settle();
  // An empty code leads to the general adapter: the 300 of goods 1 are in the purse without an SDK
  // payment, and no alert appears.
  expect([purse.amount(WealthDefine.WT_YB) - before, machine.alerts]).toEqual([300, []]);
});

test('a tester becomes a guest, then somebody with a name; his password is not kept', async () => {
  const it = channel('BoostOption_Debug', { debug: 'true', testRechargeHost: 'api' }) as PlatformInter;
  const done = vi.fn();
  const answers = vi.fn();
  const showLogin = vi.fn();
  fake('ManagerLogin', { showLogin });
  it.SdkLogin('', done);
  await it.GuestLoginAndReg();
  it.ShowLogin(); // where a guest can register
  expect([done.mock.calls.length, showLogin.mock.lastCall?.[0].guest]).toEqual([1, true]);
  // The first round binds the name, the second meets it as taken and gets errCode 1.
  for (let n = 0; n < 2; n++) await it.BindGuest('somebody', 'password', answers);
  expect(answers.mock.calls).toEqual([[{ errCode: 0, errMsg: expect.any(String) }], [{ errCode: 1, errMsg: '该账号已被注册' }]]);
  // toEqual compares the whole object, so a stored password would make this fail. The openid still
  // has the form of a guest's, though guest is now 'false'.
  expect(device.storage.get('login.cur')).toEqual({ account: 'somebody', openid: expect.stringMatching(/^g\d+$/), guest: 'false' });
});

test.each(['GOOGLE', 'VOLTERN'])('%s, which sells to testers alone, says so to everybody else', (code) => {
  const said = vi.spyOn(FlowTextUtils, 'show').mockImplementation(() => {});
  const recharge = vi.fn(() => true);
  channel(code).RunRecharge({ id: 1 } as TplReCharge);
  fake('TestRechargeManager', { recharge });
  channel(code).RunRecharge({ id: 1 } as TplReCharge);
  // One notice and one test recharge from two purchases: the first, without the manager, gave the
  // notice, and the second went to the manager, whose `true` kept the notice from appearing again.
  expect([said.mock.calls, recharge.mock.calls.length]).toEqual([[['此渠道尚未开通充值', undefined]], 1]);
  said.mockRestore();
});
