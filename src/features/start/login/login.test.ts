/*
 * Plays the login screen with its server lists, notices and agreements, and the making of a role,
 * on a simulated device. Before each test a fresh screen is set up and device.request is led to
 * the answers map, where a test writes what the host shall say. open hands over the servers and
 * waits until requests and slides have settled; taps then do the rest. entered collects the ids
 * raised with login_click, which shows whether a login got through.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TblName } from '#gen/tables';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { agreeID, device, GameArguments, GlobalRef, LoginDefine, LogonMsgHandler, type SrvRecord, SrvState } from '#kit';
import { stand } from '#stand/feature';
import { amend, sample } from '#stand/pack';
import { TestDevice } from '#test/device';
import { fake, play } from '#test/play';
import type { View } from '../../../engine/scene.ts';
import { listen } from '../../../frame/hub.ts';
import { ResSeri } from '../../../logic/loader/ResSeri.ts';
import { querySrvList } from '../../../logic/logon/webCalls.ts';
import { setState } from '../../../render/windows/MgrStage.ts';
import { stageMgr } from '../../../render/windows/UIStage.ts';
import { tables } from '../../../tables/TableParser.ts';
import { getSrvStateRes } from './cells.ts';
import { LayCreatePlayer } from './LayCreatePlayer.ts';
import { pagesOf } from './ServerSelector.ts';
import { ViewLogonToken } from './ViewLogonToken.ts';

/**
 * more is spread last, so a test names only the fields that matter to it.
 */
const server = (id: number, more: Partial<SrvRecord> = {}): SrvRecord => ({
  id,
  state: 0,
  name: `${id}`,
  mpf: '1',
  pf: 'S',
  subID: 1,
  server: '',
  loginPort: 1,
  gamePort2: 2,
  ...more,
});
const nothing = stand(() => ({ state: {} }));
let p = play(ViewLogonToken.getMe, nothing);
let machine: TestDevice;
let entered: number[];
let answers: Record<string, unknown>;
beforeEach(() => {
  p = play(ViewLogonToken.getMe, nothing);
  // Copied into the shared object rather than replacing it, because the code under test holds the
  // same import. The request function below has to be set after this, or it would be overwritten.
  Object.assign(device, (machine = new TestDevice()));
  device.request = async (address, how) => {
    const { type = '' } = { ...(how?.data as Record<string, string>) };
    // Server lists are looked up by their type, everything else by its whole address. What has no
    // entry fails like a request that cannot be served.
    const answer = answers[address.includes('serverlist') ? type : address];
    if (answer === undefined) throw new Error('not there');
    return typeof answer === 'string' ? answer : JSON.stringify(answer);
  };
  // res and noticeName make up the address res/notice/n.txt, under which the tests put their
  // notices.
  GameArguments.args = { showAgree: 1, res: 'res/', noticeName: 'n.txt' };
  LoginDefine.s_Qid = 'me';
  setState('login');
  [entered, answers] = [[], {}];
  listen('login_click', ({ id }: SrvRecord) => entered.push(id));
});
afterEach(() => setState('normal'));
/** Until answers are in, and what slides has come to rest. */
async function rest() {
  // Each turn lets waiting promise callbacks run; the answers here need no timer. Only then is the
  // clock moved on for the slides.
  for (let n = 0; n < 5; n++) await null;
  p.step(500);
  p.step();
}
async function open(...data: SrvRecord[]) {
  p.mgr.open({ data, pagenum: 10, total: 25 });
  await rest();
}

test('who has not agreed does not get in; who has, is not asked again', async () => {
  await open(server(3));
  p.tap(p.ui.btnEnterGame);
  // The refused tap tells one line, raises nothing and stores no agreement.
  expect([p.lines.length, entered, device.storage.get(agreeID())]).toEqual([1, [], undefined]);
  p.tap(p.ui.cAgree);
  p.tap(p.ui.btnEnterGame);
  expect([entered, device.storage.get(agreeID()), p.ui.btnEnterGame.disabled]).toEqual([[3], '1', true]);
  // The agreement is stored per player, so after a change of s_Qid the refreshed box is empty
  // again.
  LoginDefine.s_Qid = 'somebody else';
  p.mgr.refreshSrv();
  expect(p.ui.cAgree.selected).toBe(false);
});

test('a server that cannot be reached is told once, and the player may start again', async () => {
  await open(server(3));
  p.tap(p.ui.cAgree);
  p.tap(p.ui.btnEnterGame);
  // Only the first call finds the button disabled, so only one box opens. The second login at the
  // end proves that the button works again.
  for (let n = 0; n < 2; n++) p.mgr.linkLost(); // a link fails, then closes
  await rest();
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1') as View<tongyongquerenkuang1UI>).ui.btnConfirm);
  await rest();
  p.tap(p.ui.btnEnterGame);
  expect(entered).toEqual([3, 3]);
});

test('a closed server says so, and the player begins anew', async () => {
  // The closed flag has to win although the recommended flag is set with it.
  await open(server(3, { state: SrvState.OFF | SrvState.REC }));
  p.tap(p.ui.cAgree);
  p.tap(p.ui.btnEnterGame);
  const box = stageMgr.GetOpenedLay('tongyongquerenkuang1') as View<tongyongquerenkuang1UI> | undefined;
  // The page reloads when the box is confirmed, not when it opens.
  expect([String(box?.ui.labDesc.html), machine.reloads]).toEqual(['服务器已关闭，请关注游戏公告或官网通知', 0]);
  p.tap(box?.ui.btnConfirm);
  expect([entered, machine.reloads]).toEqual([[], 1]);
});

test('a server shows the role there before it is taken; other pages are asked for', async () => {
  // Page 1 is asked for with type 1, hence this key.
  answers['1'] = { data: [server(4), server(5)], pagenum: 10, total: 25 };
  await open(server(25, { rolename: '关平', lv: 9 }), server(3));
  const { listSrvs, listSrvSecs, labSelectOthers, labName, boxSelector } = p.ui;
  const tap = async (cell: (typeof listSrvs.cells)[number] | undefined) => {
    p.tap(cell);
    await rest();
  };
  p.tap(labSelectOthers);
  await rest();
  // Server 3 has no role, so one tap takes it and closes the box.
  await tap(listSrvs.cell(1));
  expect([labName.text, boxSelector.visible]).toEqual(['3', false]);
  p.tap(labSelectOthers);
  await rest();
  // Server 25 has a role: the first tap only puts the role's row beneath it, and the chosen server
  // is still 3. The tap on that row takes 25.
  await tap(listSrvs.cell(0));
  expect([labName.text, listSrvs.cell(1)?.ui.labRoleName.text]).toEqual(['3', '关平  lv.9']);
  await tap(listSrvs.cell(1));
  expect([labName.text, boxSelector.visible]).toEqual(['25', false]);
  p.tap(labSelectOthers);
  await rest();
  p.tap(listSrvSecs.cell(1));
  await rest();
  // The host sent 4 before 5; the list shows the higher id first.
  expect(listSrvs.cells.map((c) => c.ui.btnName.label)).toEqual(['5', '4']);
  expect(listSrvSecs.cells.map((c) => c.ui.btnSrvSec.selected)).toEqual([false, true]);
  p.tap(p.ui.btnRec);
  await rest();
  // There is no answer for this request, so the error is told and the two rows shown before
  // remain.
  expect([p.lines, listSrvs.array.length]).toEqual([['获取服务器列表出错'], 2]);
});

test('of many roles the last one can be taken, too', async () => {
  // The ids run from 20 down to 6, so index 14 is server 6. Its role appears at index 15, one past
  // the former end, and must still be reachable.
  await open(...Array.from({ length: 15 }, (_, n) => server(20 - n, { rolename: '关平', lv: 9 })));
  const { listSrvs, labSelectOthers } = p.ui;
  p.tap(labSelectOthers);
  await rest();
  listSrvs.scrollTo(14);
  await rest();
  p.tap(listSrvs.cell(14));
  await rest();
  p.tap(listSrvs.cell(15));
  expect(p.ui.labName.text).toBe('6');
});

// Plain text keeps even its angle brackets. From a page the title and style vanish, a line break
// inside a paragraph becomes a space, and entities turn into their characters. An error object and
// an empty answer both give the same excuse.
test.each([
  ['一、请文明游戏。\n二、<不得>出借 & 转让。', '一、请文明游戏。\n二、<不得>出借 & 转让。'],
  [
    '<!DOCTYPE html>\n<html><head><title>协议</title><style>p { color: red }</style></head>\n<body>\n<h1>用户协议</h1>\n<p>一、请<b>文明</b>\n游戏。</p><br>二、&lt;不得&gt;出借 &amp; 转让。</body></html>',
    '用户协议\n一、请文明 游戏。\n\n二、<不得>出借 & 转让。',
  ],
  ['{"errCode":1}', '暂时无法显示，请稍后再试'],
  ['', '暂时无法显示，请稍后再试'],
])('an agreement is read without the marks of its page', async (page, words) => {
  await open(server(3));
  // Setting this after open is early enough, since the agreement is requested only when its link
  // is followed.
  answers['/getInfo/Agreement.php'] = page;
  p.ui.labAgreement.emit('link', '用户协议');
  await rest();
  expect(String(p.ui.labAgeTip.html)).toBe(words);
});

test('a box goes by a tap beside it, not by one on what it does not offer', async () => {
  await open(server(3));
  const { labSelectOthers, btnCurrent, boxSelector, imgCloseSelector } = p.ui;
  p.tap(labSelectOthers);
  await rest();
  // The finger goes down at a point of the stage, on the disabled button. The press must not fall
  // through to the layer behind it, which would close the box.
  const [x, y] = btnCurrent.toStage(9, 9);
  p.finger.down(x, y);
  p.finger.up();
  await rest();
  expect([btnCurrent.disabled, boxSelector.visible]).toEqual([true, true]);
  p.tap(imgCloseSelector);
  await rest();
  expect(boxSelector.visible).toBe(false);
});

test('pages go from the newest servers down, and name their servers', () => {
  const list = { data: [server(3), server(25)], pagenum: 10, total: 25 };
  // With ten servers a page, 25 lies on page 3 and 3 on page 1; page 2, which holds neither, is
  // not expected. A tab name belongs to the page by number, so the first one labels page 1.
  expect(pagesOf(list).map(({ page }) => page)).toEqual([3, 1]);
  expect(pagesOf({ ...list, tabName: ['first'] }).map(({ descTxt }) => descTxt)).toEqual([undefined, 'first']);
});
// Where two flags are set, the earlier entry of the state table decides. HOT alone matches none of
// the flags there and ends at the entry with 0, which fits any state.
test.each([
  [SrvState.REC | SrvState.OFF, 'art_fu4'],
  [SrvState.HOT | SrvState.MAINTAIN, 'art_fu3'],
  [SrvState.REC, 'art_fu1'],
  [SrvState.HOT, 'art_fu2'],
])('state %i shows %s', (state, picture) => expect(getSrvStateRes(server(1, { state })).skin).toContain(picture));

// Each row expects whether the box shows, whether the tabs show, and the text. Tabs need more than
// one notice; a missing or unreadable file counts as no notices.
test.each([
  ['a list of notices', [1, 2, 3], [true, true, '1']],
  ['a single one', [1], [true, false, '1']],
  ['none', [], [false, false, '暂无公告']],
  ['no file', undefined, [false, false, '暂无公告']],
  ['a file that is none', '<html>', [false, false, '暂无公告']],
])('%s', async (_, notices, seen) => {
  answers['res/notice/n.txt'] = Array.isArray(notices) ? notices.map((n) => ({ type: `t${n}`, content: `<span>${n}</span>` })) : notices;
  await open(server(1));
  expect([p.ui.boxNotice.visible, p.ui.tabNotice.visible, String(p.ui.labNotice.html)]).toEqual(seen);
  p.tap(p.ui.cAgree);
  p.tap(p.ui.btnEnterGame);
  expect(entered).toEqual([1]); // no notice is in the way
});

test('notices open by themselves only when there is a new one, and at that', async () => {
  const visit = async (...contents: string[]) => {
    answers['res/notice/n.txt'] = contents.map((content) => ({ type: 't', content }));
    // The storage is carried over to the new screen, so that each visit knows what was seen on the
    // one before.
    const { storage } = device;
    p = play(ViewLogonToken.getMe, nothing);
    Object.assign(device, { storage });
    await open(server(1));
    return [p.ui.boxNotice.visible, String(p.ui.labNotice.html)];
  };
  expect(await visit('1', '2')).toEqual([true, '1']);
  expect(await visit('1', '2')).toEqual([false, '1']);
  // The first notice is known and the second is new, so the box opens at the second. A visit that
  // brings nothing new stays shut at the first.
  expect(await visit('1', '3')).toEqual([true, '3']);
  expect(await visit('3')).toEqual([false, '3']);
  // What has been seen is remembered per player: the same notice is new to somebody else.
  LoginDefine.s_Qid = 'somebody else';
  expect(await visit('3')).toEqual([true, '3']);
});

// Ten Chinese characters pass. Thirty W take no more bytes in UTF-8 than those ten, yet are
// refused for their width. A name that is too long is told twice, the second time with a request
// for another.
test.each<[string, string, (string | undefined)[], number]>([
  ['ten characters of Chinese', '一二三四五六七八九十', [], 1],
  ['eleven', '一二三四五六七八九十一', ['名字过长', '名字过长，请重新输入'], 0],
  ['too wide, though of few bytes', 'W'.repeat(30), ['名字过长', '名字过长，请重新输入'], 0],
  ['a banned word', 'ADMIN1', ['内容含有敏感词，请重新输入'], 0],
  ['signs that no name has', '<>', ['请输入名字'], 0],
])('a role with a name of %s', (_, name, lines, made) => {
  const role = LayCreatePlayer.getMe();
  // Replaced so that no role is really asked for; its calls show what would be sent, with sex 0
  // for the female choice.
  const create = vi.spyOn(LogonMsgHandler.getMe(), 'CreateMainRole').mockImplementation(() => {});
  ResSeri.BWords = ['ADMIN'];
  setState('normal');
  role.TurnOn();
  p.settle();
  p.step(500);
  role.ui.inputName.focus();
  role.ui.inputName.type('x');
  role.ui.inputName.type(name);
  p.tap(role.ui.btnFemale);
  p.tap(role.ui.btnConfirm);
  expect(p.lines).toEqual(lines);
  expect(create.mock.calls).toEqual(made ? [[{ sex: 0, roleName: name }]] : []);
});
test('the bottom bar that the story has put away comes back with the role', () => {
  const HideByOrder = vi.fn();
  const role = LayCreatePlayer.getMe();
  fake('s_FunEntry', { HideByOrder });
  fake('s_FightFieldMgr', {});
  role.TurnOn();
  role.TurnOff();
  // The bar is called back exactly once, with the object that stands for the fight field at that
  // moment.
  expect(HideByOrder.mock.calls).toEqual([[GlobalRef.s_FightFieldMgr, false]]);
});
test('a drawn name suits the sex and gives way when it is taken, until the player writes his own', () => {
  tables.delete(TblName.table); // others bring more names
  // One entry for each tag leaves nothing to chance: tag 1 begins the name, tag 2 ends a man's and
  // tag 3 a woman's.
  sample(TblName, { id: 1, tag: 1, char: '赵' }, { id: 2, tag: 2, char: '云' }, { id: 3, tag: 3, char: '襄' });
  const role = LayCreatePlayer.getMe();
  setState('normal');
  role.TurnOn();
  p.settle();
  p.step(500);
  const { inputName, imgFemale, btnMale } = role.ui;
  const names = [inputName.text];
  // With the old ending replaced, the refusal pushed next must lead to a new draw, 赵虎.
  amend(TblName, { id: 2, tag: 2, char: '虎' });
  p.push('1.10', { errorcode: 242 });
  names.push(inputName.text);
  p.tap(imgFemale);
  names.push(inputName.text);
  // Focusing empties a drawn name, and leaving the field without typing brings it back.
  inputName.focus();
  names.push(inputName.text);
  inputName.blur();
  names.push(inputName.text);
  // From here on the name is the player's own, so neither the change of sex nor another refusal
  // may replace it.
  inputName.type('我');
  p.tap(btnMale);
  p.push('1.10', { errorcode: 242 });
  expect([...names, inputName.text]).toEqual(['赵云', '赵虎', '赵襄', '', '赵襄', '我']);
});

test('a server whose address the host left out is not listed, and hides no other', async () => {
  // The host sends an object with ids as text. Entry 3 lacks its address and drops out, while
  // entry 1 comes back with a numeric id.
  answers.rec = { data: { 1: { id: '1', server: 'one', loginPort: '1' }, 3: { id: '3' } } };
  expect((await querySrvList('rec')).data.map(({ id }) => id)).toEqual([1]);
});
