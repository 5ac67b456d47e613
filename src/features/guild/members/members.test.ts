import { expect, test, vi } from 'vitest';
import { CRedDot, net, PlatformInterface, TipBox } from '#kit';
import { guilds, Post } from '#stand/guilds';
import { mails } from '#stand/mails';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import '../home/home.stand.ts';
import '../home/index.ts';
import { LayClanGongGao } from '../home/LayClanGongGao.ts';
import { PanelClanRecruit } from '../joining/PanelClanJoinReq.ts';
import { awayFor } from '../members.ts';
import './index.ts';
import { leading } from './members.stand.ts';
import { PanelClanApplyList } from './PanelClanApplyList.ts';
import { MemberTip, PanelClanMember } from './PanelClanMember.ts';

/** The player has a post in the largest guild, and some others would like to be in it. */
function member(post: number) {
  const p = play(PanelClanMember.getMe, leading);
  const all = p.state.me.of(guilds);
  const [guild] = p.state.me.of(people).guilds;
  // Only watched, not replaced: the real box opens, and `agree` finds it among the results of the
  // calls.
  const ask = vi.spyOn(TipBox, 'STip');
  p.player.set(6, 60);
  all.join(guild!, post);
  p.state.draw();
  p.sync();
  p.open();
  return {
    ...p,
    all,
    guild: guild!,
    names: () => p.ui.listMass.array.map(({ cretName }) => cretName),
    /** Says yes to what was asked last, as soon as that is allowed. */
    agree() {
      // The question about leaving holds its button back for 5 seconds, so 5.5 seconds have to
      // pass before the tap.
      p.step(5500);
      p.tap((ask.mock.results.at(-1)!.value as TipBox).ui.btnConfirm);
    },
  };
}
/**
 * Counts the rows that offer to do something about a member.
 */
const operable = ({ ui }: ReturnType<typeof member>) => ui.listMass.cells.filter(({ ui: k }) => k.btnOper.visible).length;

test.each([
  [Post.member, false],
  [Post.deputy, true],
  [Post.leader, true],
])('what a member of post %s may do', (post, leads) => {
  const p = member(post);
  const { ui } = p;
  expect([ui.btnApp.visible, ui.btnRecruit.visible, operable(p) > 0]).toEqual([leads, leads, leads]);
  // Four applicants wait in each case, so whether the dot shows depends on the post alone.
  expect(CRedDot.tipType('RedEm_Clan5')).toBe(leads);
  expect(ui.btnLeave.label).toBe(post === Post.leader ? '解散公会' : '退出公会');
});

test('the leaders take one, even by a double tap, refuse the others, and their dot goes out', () => {
  const { ui, tap, doubleTap, open, state, all, guild, step, sync } = member(Post.deputy);
  const before = all.members(guild).length;
  const panel = PanelClanApplyList.getMe();
  tap(ui.btnApp);
  expect(panel.ui.labAppNum.text).toBe('申请人数：4/100');
  const [, second] = state.asking;
  // Row 1 is the second applicant. Both taps fall on the same button and must take in one person
  // only, leaving three.
  doubleTap(panel.ui.listApply.cell(1)?.ui.btnYes);
  expect([all.members(guild).includes(second!), panel.ui.listApply.array.length]).toEqual([true, 3]);
  // Decided on the server without the panel's doing; the open list has to shrink from three to two
  // through the message it gets.
  state.decide(state.asking[0]!.onlyId, false); // by another leader
  step(300);
  expect(panel.ui.labAppNum.text).toBe('申请人数：2/100');
  tap(panel.ui.btnRefuse);
  expect([all.members(guild).length, state.asking.length, CRedDot.tipType('RedEm_Clan5')]).toEqual([before + 1, 0, false]);
  expect(ui.listMass.array.length).toBe(before + 1);
  open(() => panel.TurnOn());
  expect([panel.ui.labNoApply, panel.ui.btnAgree].map((node) => node.shown())).toEqual([true, false]);
  // Two more ask, and with the one taken in before, the guild ends at `before + 3`.
  state.draw(2);
  sync();
  tap(panel.ui.btnAgree);
  expect([all.members(guild).length, panel.isOpen]).toEqual([before + 3, false]);
});

test('the leader names a deputy, has somebody go, and hands the guild over', () => {
  const { ui, tap, all, guild, names, agree, mgr, step } = member(Post.leader);
  const tip = MemberTip.getMe();
  // The first plain member in the order shown. It is looked up anew for each choice, because the
  // list is sorted again after every change.
  const last = () => ui.listMass.array.findIndex(({ power }) => power === Post.member);
  const choose = () => {
    const at = last();
    const who = ui.listMass.array[at]!;
    step(300);
    tap(ui.listMass.cell(at)?.ui.btnOper);
    step(300);
    return who;
  };
  const [deputy] = guild ? all.members(guild).filter(({ onlyId }) => all.post(guild, onlyId) === Post.deputy) : [];
  const gone = choose();
  tap(tip.ui.btnfire);
  agree();
  expect(names()).not.toContain(gone.cretName);
  // Frees a deputy's place directly on the server, since `appoint` refuses once their number has
  // reached the limit.
  all.charter(guild).posts.delete(deputy!.onlyId);
  const named = choose();
  tap(tip.ui.btnjob2);
  expect(all.post(guild, named.onlyId)).toBe(Post.deputy);
  const heir = choose();
  tap(tip.ui.btnjob1);
  agree();
  // Handing over changes three things: the heir leads, the player is a plain member and the panel
  // is closed.
  expect([all.post(guild, heir.onlyId), mgr.guild.ClanPower, mgr.isOpen]).toEqual([Post.leader, Post.member, false]);
});

test('a notice keeps its signs however often it is edited', () => {
  const { open, all, guild, tap, lines, settle } = member(Post.deputy);
  const panel = LayClanGongGao.getMe();
  // The second round starts from a notice that is already stored escaped. Were it escaped again,
  // `&lt;` would turn into `&amp;lt;` and show up in the field.
  for (const words of ['<b>&"好" ', '<b>&"好" &&']) {
    open(() => panel.TurnOn());
    panel.ui.inputMsg.text = words;
    tap(panel.ui.btnEnter);
    expect(panel.isOpen).toBe(false);
  }
  open(() => panel.TurnOn());
  expect([panel.ui.inputMsg.text, all.charter(guild).notice]).toEqual(['<b>&"好" &&', '&lt;b&gt;&amp;&quot;好&quot; &amp;&amp;']);
  tap(panel.ui.btnEnter);
  expect(lines.at(-1)).toBe('公告内容没有修改');
  let judge = () => {};
  // Keeps the check of the words open: its answer is stored in `judge` and given only after the
  // player has cancelled and opened the panel again.
  vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr').mockImplementationOnce((text, then) => void (judge = () => then(false, text)));
  panel.ui.inputMsg.text = '作罢';
  tap(panel.ui.btnEnter);
  tap(panel.ui.btnCancel);
  open(() => panel.TurnOn());
  judge(); // long after he has thought better of it
  settle();
  expect(all.charter(guild).notice).not.toBe('作罢');
});

test('whoever has changed the notice as his link broke learns that it was done', () => {
  const { open, cut, tap, lines, step } = member(Post.deputy);
  const panel = LayClanGongGao.getMe();
  open(() => panel.TurnOn());
  panel.ui.inputMsg.text = '集合';
  // The notice reaches the server although the link breaks, so after the link is back the player
  // must hear that it was done.
  cut(() => tap(panel.ui.btnEnter));
  step(2000);
  expect(lines.at(-1)).toBe('断线前的操作已经完成');
});

test('a call for members that was opened again before the answer to the first one is not paid for by mistake', () => {
  const { player, open, slowly, settle, step, tap } = member(Post.leader);
  player.give({ res: 2, cnt: 1000 });
  const call = PanelClanRecruit.getMe();
  open(() => call.TurnOn());
  // Answers are held up here. The panel is turned on again half a second after the payment was
  // confirmed, before the server's answer is in.
  slowly(() => {
    tap(call.ui.btnConfirm);
    step(500);
    call.TurnOn();
  });
  const before = call.isOpen;
  settle();
  // Still open while the answer is under way, closed once it has come.
  expect([before, call.isOpen]).toEqual([true, false]);
});

test('who leaves is out of it, though the server only refuses nothing', () => {
  const { ui, tap, agree, mgr, state, lines, step, settle } = member(Post.member);
  state.me.of(mails);
  const { write } = net;
  // Swallows '6.28' alone and lets the rest through, so the client has to find out by other means
  // that the guild is gone.
  vi.spyOn(net, 'write').mockImplementation((cmd, body) => void (cmd === '6.28' || write(cmd, body))); // nor says that he has none
  tap(ui.btnLeave);
  agree();
  // Confirming alone changes nothing yet: the name stays until the client has learned more.
  expect(mgr.guild.ClanName).toBe('s1.桃园义社');
  step(1000);
  settle();
  expect([mgr.isOpen, mgr.guild.ClanName, state.post, lines.at(-1)]).toEqual([false, '', -1, '您已离开公会']);
});

test('who is still in his guild after all, is told so', () => {
  const { ui, tap, agree, mgr, all, state, step, settle } = member(Post.member);
  state.me.of(mails);
  // The server takes the message but keeps the player in, so the guild's name must still be there
  // afterwards, though the panel has closed.
  vi.spyOn(all, 'leave').mockReturnValue(undefined);
  tap(ui.btnLeave);
  agree();
  step(1000);
  settle();
  expect([mgr.isOpen, mgr.guild.ClanName]).toEqual([false, 's1.桃园义社']);
});

// Picked at the edges: 60 seconds is the last moment of just now, 3599 the last of minutes, and
// 3600 and 86400 the first of hours and days.
test.each([
  [60, '刚刚'],
  [3599, '59分钟前'],
  [3600, '01小时00分前'],
  [86400, '1天前'],
])('somebody away for %s seconds', (secs, told) => expect(awayFor(secs)).toBe(told));
