import { expect, test, vi } from 'vitest';
import { CRedDot, GlobalID, send, TipBox } from '#kit';
import { chat } from '#stand/chat';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import { friends } from './friends.stand.ts';
import './index.ts';
import { LayAddFriend } from './LayAddFriend.ts';
import { MgrRelation, Relation } from './MgrRelation.ts';

/** The player has so many friends, each with a gift for him, and two who would like to be one. */
function among(count: number) {
  const p = play(MgrRelation.getMe, friends);
  // The two beyond count become the applicants, so near[count] and near[count + 1] are theirs.
  const near = p.state.me.of(people).near(count + 2);
  for (const who of near.slice(0, count)) for (const kind of [Relation.friend, Relation.gift]) p.state.add(kind, who);
  for (const who of near.slice(count)) p.state.add(Relation.applicant, who);
  p.sync();
  p.open();
  p.sent();
  return { ...p, near };
}
const asked = (sent: readonly [string, unknown][], cmd: string) => sent.filter(([name]) => name === cmd).map(([, body]) => body);

test('no more gifts go out and are taken in a day than the day allows, and nobody gets two', () => {
  const { ui, tap, sent, state, lines, player, near, nextDay, cut, step } = among(12);
  tap(ui.listFriends.cell(0)?.ui.btnSendGift);
  expect(ui.listFriends.cell(0)?.ui.btnSendGift.visible).toBe(false);
  // One gift went out before, so the day leaves 9 for the 11 friends still without. The cut link
  // must neither lose nor double them: 1 + 9 = 10 names in two messages.
  cut(() => tap(ui.btnSendAllGift));
  step(2000);
  expect([new Set(state.names).size, asked(sent(), '10.4').length, lines.at(-1)]).toEqual([10, 2, '断线前的操作已经完成']);
  tap(ui.btnSendAllGift);
  expect([lines.at(-1), sent()]).toEqual(['今日赠送次数已达上限', []]);
  tap(ui.tabFriendFunc.items[2]);
  expect([ui.labAppNum1.text, ui.labGiftNum1.text]).toEqual(['2', '12']);
  // 10 of the 12 gifts may be taken, at 10 each: 100. The two left over must no longer light the
  // red dot.
  tap(ui.btnGetAllGift);
  expect([state.Recieve, player.amount(9), CRedDot.tipType('RedEm_Haoyou2'), ui.labGiftNum1.text]).toEqual([10, 100, false, '']);
  nextDay();
  expect(MgrRelation.getMe().SendGifts(near[0]!.name)).toBe(false);
});

test('who asks is accepted or refused, a friend can be let go, and the red dot follows', () => {
  const { ui, tap, mgr, near, step } = among(1);
  const asks = vi.spyOn(TipBox, 'STip');
  tap(ui.tabFriendFunc.items[1]);
  // Once the first is refused the second moves up to cell 0, so the same cell is tapped for both
  // answers.
  tap(ui.listApp.cell(0)?.ui.btnReject);
  tap(ui.listApp.cell(0)?.ui.btnAgree);
  expect([mgr.list(Relation.friend).length, CRedDot.tipType('RedEm_Haoyou1')]).toEqual([2, false]);
  expect(mgr.IsRelationType(near[0]!.name)).toBe(true);
  tap(ui.tabFriendFunc.items[0]);
  tap(ui.btnDelFriend);
  const gone = ui.listFriends.array[1]!.who;
  // While friends are being deleted this button asks first; the dialog is fetched from what STip
  // returned.
  tap(ui.listFriends.cell(1)?.ui.btnPM);
  step(500);
  tap(asks.mock.results[0]?.value.ui.btnConfirm);
  expect([mgr.list(Relation.friend).length, mgr.IsRelationType(gone.szName), ui.btnDelFriend.label]).toEqual([1, false, '完成']);
  mgr.TurnOff();
  step(500);
  mgr.TurnOn();
  expect(ui.btnDelFriend.label).toBe('删除好友');
});

test('of those who ask as many are taken as there is room for; with a full list nobody is asked', () => {
  // Taken before the spies are set, or the mocks would call themselves for every other id.
  const { given, getVal } = GlobalID;
  // Three friends and a limit of 4 leave one place for two applicants, so near[4] keeps waiting.
  vi.spyOn(GlobalID, 'given').mockImplementation((id) => (id === 22 ? 4 : given(id)));
  vi.spyOn(GlobalID, 'getVal').mockImplementation((id) => (id === 22 ? 4 : getVal(id)));
  const { ui, tap, step, mgr, state, near, lines, sent } = among(3);
  tap(ui.tabFriendFunc.items[1]);
  tap(ui.btnAgree);
  expect([mgr.friendCount, state.of(Relation.applicant)]).toEqual(['4/4', [near[4]]]);
  sent();
  step(500);
  tap(ui.btnAgree);
  mgr.AddFromRecomm('吕布');
  expect([lines.slice(-2), sent()]).toEqual([Array(2).fill('好友数量已达上限'), []]);
});

test('whoever is blocked is no friend any more, and is not heard until he is let go', () => {
  const { ui, tap, mgr, near, state } = among(2);
  const talk = state.me.of(chat);
  // A line from somebody blocked is dropped, not kept back: after the release the count is 1, not
  // 2.
  const says = () => {
    talk.say(near[0]!, 3, '在吗？');
    return talk.lines.length;
  };
  send('10.3', { btType: Relation.blocked, dwOnlyId: near[0]!.onlyId });
  tap(ui.tabFriendFunc.items[3]);
  expect([mgr.list(Relation.friend).length, ui.listBlocked.array.length, says()]).toEqual([1, 1, 0]);
  tap(ui.listBlocked.cell(0)?.ui.btnDel);
  expect([ui.listBlocked.array.length, says()]).toEqual([0, 1]);
});

test('whoever was proposed and is a friend now cannot be asked again', () => {
  const { ui, tap, state } = among(1);
  tap(ui.btnAddFriend);
  // Looked up anew at each use, so that the label is read from the cell as it is after the tap.
  const button = () => LayAddFriend.getMe().ui.listRecFriends.cell(1)?.ui.btnAdd;
  tap(button());
  expect([state.of(Relation.friend).length, button()?.label, button()?.disabled]).toEqual([2, '已添加', true]);
});

test('whoever is asked answers when he likes; whether he plays and what he is called shows at once', () => {
  const { ui, tap, mgr, meet, settle } = among(0);
  const other = meet('关兴');
  const panel = LayAddFriend.getMe();
  tap(ui.btnAddFriend);
  const row = () => panel.ui.listRecFriends.cell(0)?.ui;
  tap(row()?.btnAdd);
  expect([row()?.labName.text, row()?.btnAdd.label, row()?.btnAdd.disabled, mgr.list(Relation.friend)]).toEqual([
    '关兴',
    '已申请',
    true,
    [],
  ]);
  other.send('10.32', { nType: 1 });
  settle();
  panel.TurnOff();
  const shown = () => {
    settle();
    return [ui.listFriends.array.length, ui.listFriends.cell(0)?.ui.labName.text, ui.listFriends.cell(0)?.ui.labOffT.text];
  };
  expect(shown()).toEqual([1, '关兴', '在线']);
  // Kept before he leaves and put back before he enters, as it is the same player who returns.
  const { write } = other.me;
  other.me.leave();
  expect(shown()).toEqual([1, '关兴', '0分钟前']);
  Object.assign(other.me, { write });
  other.me.who.name = '关平';
  other.me.enter();
  other.me.sync();
  expect(shown()).toEqual([1, '关平', '在线']);
});

test.each([
  ['288230376151711744', [{ onlyid: 288230376151711744n, szName: '' }]],
  ['关平2', [{ szName: '关平2' }]],
  ['s1.关平', []],
  ['', []],
])('a search for "%s"', (text, sends) => {
  const { tap, sent, ui } = among(0);
  const panel = LayAddFriend.getMe();
  tap(ui.btnAddFriend);
  panel.ui.inputName.text = text;
  sent();
  tap(panel.ui.btnAdd);
  // The first search is for an id above Number.MAX_SAFE_INTEGER, so it has to go out as a bigint;
  // a name with a dot or an empty text sends nothing.
  expect(asked(sent(), '10.12')).toMatchObject(sends);
  expect(panel.ui.listRecFriends.array.length > 1).toBe(!sends.length); // those who were proposed are not meant any more
  expect(panel.ui.labNoRecTip.visible && panel.ui.labNoRecTip.text).toBe(text === '关平2' && '没有找到这位玩家');
});

test('a friend is asked into the team, and the list makes way for it', () => {
  const { ui, tap, sent, lines, step } = among(4);
  const friends = MgrRelation.getMe();
  friends.TurnOff();
  step(500);
  friends.OpenTab(0, true);
  step(500);
  // Whoever is here comes first, even at level 6; those away follow from the highest level down.
  expect(ui.listFriends.array.map(({ who }) => `${who.btState ? 'here' : 'away'} ${who.dwLevel}`)).toEqual([
    'here 6',
    'away 14',
    'away 12',
    'away 11',
  ]);
  // Taken before the tap, which closes the list.
  const { who } = ui.listFriends.array[2]!;
  tap(ui.listFriends.cell(2)?.ui.btnSendInvite);
  expect([asked(sent(), '31.140'), friends.isOpen, lines.at(-1)]).toMatchObject([
    [{ parm1: who.dwOnlyId }, { eType: 0 }],
    false,
    '邀请已发出',
  ]);
});
