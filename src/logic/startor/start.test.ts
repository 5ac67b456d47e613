/*
 * Runs the client's whole start on a device made for the test and checks what the player reads and
 * what the platform is asked. Ahead of every test the singletons, hub, clock and stage are reset,
 * and a new `TestDevice` is copied over the shared `device`. A test therefore breaks files or
 * swaps `device.request` first and calls `start` afterwards. `start` listens, launches and turns
 * the clock by hand, while `heard` gathers the notices and `asked` the requests. `tapLink` then
 * presses the reload link, which `machine.reloads` counts.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { writePack } from '#stand/pack';
import { packedText } from '#stand/tree';
import { TestDevice } from '#test/device';
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { Finger } from '../../engine/finger.ts';
import type { GameArgs } from '../../frame/GameArguments.ts';
import { hub, listenAll } from '../../frame/hub.ts';
import { forgetAll } from '../../frame/once.ts';
import { MODULES } from '../../modules.ts';
import { net } from '../../net/net.ts';
import { layers, setState, stage } from '../../render/windows/MgrStage.ts';
import { stageMgr } from '../../render/windows/UIStage.ts';
import { logger } from '../../utils/log/Logger.ts';
import { ResSeri } from '../loader/ResSeri.ts';
import { MESSAGES } from '../loader/steps.ts';
import { PreLogonMsg } from '../logon/adaptors.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { ErrHandler, launch } from './AppLauncher.ts';
import type { StartorView } from './StartorView.ts';

const { codec } = net;
afterAll(() => {
  net.codec = codec;
  stageMgr.reset();
  setState('normal');
  // `start` passes `log: 'OFF'`, which the launch sets on the shared logger.
  logger.level = 'ALL';
});
let machine: TestDevice;
let heard: string[];
let asked: string[];
beforeEach(() => {
  // A kept `StartorView` that once showed a fault would ignore all progress in the next test.
  forgetAll();
  hub.reset();
  clock.reset();
  stageMgr.reset();
  heard = [];
  machine = new TestDevice({
    'resCfg/resCfg': packedText('resCfg', '<list></list>'),
    'font/tessary.ttf': '',
    'template/nameTable': writePack([]),
    'template/bannedWords': packedText('bannedWords', 'gm\r\nadmin'),
    'template/tables': writePack([]),
    'ui.json': {},
    ...Object.fromEntries(MESSAGES.map((file) => [`protobuf/${file}`, 'syntax = "proto3";'])),
  });
  asked = [];
  machine.request = async (address, { data, post } = {}) => {
    asked.push(`${address} ${JSON.stringify(data)}${post ? ' in the body' : ''}`);
    if (address.endsWith('serverlist.php')) return '{"data":[{"id":"1","server":"s","loginPort":"1"}]}'; // the login screen is due
    // The blanks around 25 have to be gone by the time `isCurrent` compares, for it compares
    // strictly with the number.
    return address.endsWith('getVer.php') ? ' 25\n' : '';
  };
  // This copies the fields as they are now, so `machine.request` must be replaced above. A later
  // change of `device.request` leaves the machine's own in place to fall back on.
  Object.assign(device, machine);
});
/** Starts the client and lets it go as far as it can. */
async function start(gameArgs: GameArgs = {}, code: () => Promise<unknown> = async () => undefined) {
  listenAll({
    Spe_CanDoLogin: () => heard.push('protocols'),
    Spe_MainLoaded: () => heard.push('managers'),
    LoadingStage1Comp: () => heard.push('loaded'),
    GoResetLogin: (token) => heard.push(`login ${token?.szAccount}`),
  });
  // `program` outlives a test, so the default `code` also takes the place of a failing one from an
  // earlier test.
  await launch({ gameArgs: { log: 'OFF', cver: 'GOOGLE', urlVal: '?username=a', ...gameArgs } }, MODULES, { code });
  // Loading waits on timers and on promises in turn, so each pass steps the clock and then lets
  // settled promises run. The fixed count also ends a start that is stuck.
  for (let n = 0; n < 60; n++) {
    clock.step();
    await new Promise(setImmediate);
  }
  return layers.preloader.children[0] as StartorView | undefined;
}

/** Follows the link in the line below the bar. */
function tapLink({ ui: { labDesc } }: StartorView) {
  const link = labDesc.content.runs.find((run) => run.ink.link);
  const finger = new Finger(stage);
  if (!link) throw new Error(`no link in ${labDesc.source}`);
  // Five units in from the corner of the run, so that the finger lands on the link and not on its
  // edge.
  finger.down(...labDesc.toStage(link.x + 5, link.y + 5));
  finger.up();
}

test('the client loads step by step and signs in by itself', async () => {
  const view = await start();
  expect(heard.slice(0, 2)).toEqual(['protocols', 'managers']);
  expect(heard.slice(2).sort()).toEqual(['loaded', 'login a']); // side by side
  // The bar shows `(progress + curDoor - 1) / maxDoor`: with 4 doors, the last one finished gives
  // (1 + 4 - 1) / 4 = 1.
  expect(view?.ui.imgProg.value).toBe(1);
  expect(ResSeri.BWords).toEqual(['GM', 'ADMIN']);
});

test('the platform hears of milestones, and of each error once', async () => {
  await start({ statisticsURL: 'stat', cp_pfAPIHost: 'api', errorLogPath: 'err.php', urlVal: '?username=a&sign=secret&inviter=关 %26羽' });
  const told = (address: string) => asked.filter((line) => line.startsWith(address));
  // The cut is at a question mark or a blank, so the inviter's own blank must arrive encoded or
  // his name would end there.
  const reports = told('stat').map((line) => Object.fromEntries(new URLSearchParams(line.split(/[? ]/)[1])));
  expect(reports).toMatchObject([{ event: '2', sid: '1', qid: 'a', inviter: '关 &羽', param1: '' }, { event: '13' }]);
  // Both errors arise at the same place and have the same stack, so their texts are equal and the
  // second is held back.
  for (let n = 0; n < 2; n++) ErrHandler('oh', new Error('x'));
  expect(told('api/err.php')).toEqual([expect.stringMatching(/GOOGLE==>a.*==>oh.*Error: x.* in the body$/)]);
  expect(told('api/err.php')[0]).not.toContain('secret');
});

test.each([
  ['https://shell/args', '{"cver":"OTHER","cp_pfAPIHost":"there"}', 'there/getVer.php {"cver":"OTHER"}'],
  ['https://shell/args', '{"cver":"OTHER","cp_pfAPIHost":"there","urlVal":null}', 'there/getVer.php {"cver":"OTHER"}'],
  ['https://shell/args', '<html>', undefined],
  ['https://shell/args', 'null', undefined],
  ['https://shell/args', '{"cver":{}}', undefined],
  ['http://shell/args', '{"cver":"OTHER"}', undefined],
])('settings from %s that read %s', async (gameArgsUrl, answer, next) => {
  // The answer for the settings bypasses `asked`, so its first entry is the version query, or
  // undefined when the settings were refused.
  device.request = async (address, how) => (address === gameArgsUrl ? answer : machine.request(address, how));
  await launch({ gameArgs: { log: 'OFF', dwCheckCode: 7, fclientver: 25 }, gameArgsUrl }, MODULES);
  expect([asked[0], PreLogonMsg()]).toEqual([next, { dwCheckCode: 7, fclientver: 25 }]); // what proves the client is the build's own
});

test('a channel may have the player tap first', async () => {
  // With this set, `Spe_CanDoLogin` sends no `goStart`; no login is heard, and `loaded` comes
  // last.
  PlatformInterface.getMe().m_ShowLogin = true;
  const view = await start();
  expect([heard.at(-1), view?.ui.btnLogin.shown(stage)]).toEqual(['loaded', true]);
});

test.each([
  ['resCfg/resCfg', '加载资源版本号错误'],
  ['protobuf/about_mail.proto', '网络协议加载失败'],
  ['template/bannedWords', '屏蔽字库加载失败，请刷新重试'],
  ['ui.json', 'UI资源加载失败 请重试'],
  ['template/tables', '数据表加载失败，请刷新重试'],
])('without %s the player reads why, and can begin anew', async (path, text) => {
  machine.broken.add(path);
  const view = await start();
  expect(view?.ui.labDesc.source).toContain(text);
  if (view) tapLink(view);
  expect([heard.includes('loaded'), machine.reloads]).toEqual([false, 1]);
});

test('a page in the place of a message file is as good as none', async () => {
  Object.assign(machine.files, { 'protobuf/about_mail.proto': '<!DOCTYPE html>\n<html><body>Welcome</body></html>' });
  expect((await start())?.ui.labDesc.source).toContain('网络协议加载失败');
});

// The two take different ways: INTERNAL sends `GoResetLogin` at once without a token, GOOGLE goes
// through `pfLogin`.
test.each(['GOOGLE', 'INTERNAL'])('a page of %s without an account says so', async (cver) => {
  expect((await start({ cver, urlVal: '?gameid=1' }))?.ui.labDesc.source).toContain('没有帐号信息');
});

test('a program that arrives in part is told; meanwhile the player signs in', async () => {
  expect((await start({}, () => Promise.reject(new Error('cut'))))?.ui.labDesc.source).toContain('程序加载错误');
  // Neither `managers` nor `loaded` may appear, as both need the program that failed to arrive.
  expect(heard).toEqual(['protocols', 'login a']);
});

test.each([
  [[''], 0],
  [{ netData: {} }, MESSAGES.length], // classes, not texts
  [undefined, MESSAGES.length],
])('a shell whose package brings the messages %j reads %i files', async (protos, files) => {
  PlatformInterface.getMe().m_loadProto = true;
  vi.stubGlobal('protos', protos);
  await start();
  expect([heard.includes('loaded'), machine.loaded.filter((path) => path.includes('.proto')).length]).toEqual([true, files]);
});

test.each(['font/tessary.ttf', 'template/nameTable', 'ui/common/bg_bag.jpg'])('%s is not worth stopping for', async (path) => {
  machine.broken.add(path);
  await start();
  expect(heard).toContain('loaded');
});

// The first two answers make `isCurrent` false and end in `ForceUpdate`; the third throws and ends
// in the `catch` of `launch`.
test.each([
  ['26', '游戏已更新，请刷新后进入'],
  ['x25', '游戏已更新，请刷新后进入'],
  [new Error('no answer'), '无法连接服务器，请检查网络'],
])('a platform that answers %s lets nobody in', async (answer, text) => {
  device.request = async () => {
    if (typeof answer === 'string') return answer;
    throw answer;
  };
  const view = await start({ cp_pfAPIHost: 'https://platform.example.com/games/live' });
  expect(view?.ui.labDesc.source).toContain(text);
  if (view) tapLink(view);
  // The modules start only after the version check, so not one notice is heard.
  expect([heard, machine.reloads]).toEqual([[], 1]);
});

test('while the platform keeps the player waiting he can begin anew', () => {
  device.request = () => new Promise(() => {});
  // Not awaited, because the launch never ends here. The view exists already, since `launch`
  // creates it before its first `await`.
  void start();
  tapLink(layers.preloader.children[0] as StartorView);
  expect(machine.reloads).toBe(1);
});

test.each([
  ['written as the publisher is told', '<resSha>47DEQpj8+/TImW+5JCeuQeRkm5NMpJWZG3hSuFU=</resSha>', ['js/channel.js']],
  ['without a checksum', '', []],
])("a channel's script runs if the list of versions vouches for it: %s", async (_, sha, run) => {
  const entry = `<list><res><resPath>js/channel.js</resPath><resVer>3</resVer>${sha}</res></list>`;
  Object.assign(machine.files, { 'resCfg/resCfg': packedText('resCfg', entry) });
  await start({ pfApi: 'channel.js', subPack: 'true' });
  // `loaded` is expected in both rows: a script that is left out does not stop the start.
  expect([machine.scripts, heard.includes('loaded')]).toEqual([run, true]);
});
