/*
 * Checks the screen for guild skills, its tips and the rules of the tree against a simulated
 * server. learner() makes a member with equally long chains in the four jobs; tests then change
 * orders, levels or resets on the server's side and call sync() before they look at the client.
 * Prices and gains come from the sample tables, so the expected numbers change with them.
 */
import { expect, test } from 'vitest';
import { TplClanSkill } from '#gen/tables';
import { AttrUtils, CRedDot, GlobalData, row } from '#kit';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../home/home.stand.ts';
import '../home/index.ts';
import { clanSkills } from './clanskills.stand.ts';
import './index.ts';
import { MgrClanSkill } from './MgrClanSkill.ts';
import { SkillKind } from './SkillTree.ts';
import { TipsSkillReset, TipsSkillUp } from './tips.ts';

const WARRIOR = 1;
/** A member with so many nodes lit in every job. */
function learner(lit: number) {
  const p = play(MgrClanSkill.getMe, clanSkills);
  const { me } = p.state;
  p.player.set(6, 60);
  me.of(guilds).join(me.of(people).guilds[0]!);
  p.state.orders.fill(lit);
  p.sync();
  p.open();
  // One sign for each box of the layer in view: > for the next node, * for a lit one, . for a dark
  // one. The mark of the next node goes first, as that node is dark as well.
  const nodes = () =>
    [p.ui.box0, p.ui.box1, p.ui.box2, p.ui.box3, p.ui.box4, p.ui.box5]
      .map(({ ui: k }) => (k.selectBox.visible ? '>' : k.icon.gray ? '.' : '*'))
      .join('');
  return { ...p, nodes };
}

// At 6 the view has moved on to an empty second layer; at 60 it stays on the tenth, as no node
// follows.
test.each([
  [0, '>.....', 1, '0/60'],
  [3, '***>..', 1, '3/60'],
  [6, '>.....', 2, '6/60'],
  [60, '******', 10, '60/60'],
])('a chain with %s nodes lit', (lit, shown, layer, progress) => {
  const { ui, nodes } = learner(lit);
  expect([nodes(), ui.box0.ui.num.text, ui.labProgress.text]).toEqual([shown, `${layer}级`, progress]);
  expect([ui.btnUP.visible, ui.btnReset.visible, ui.imgFull.visible]).toEqual([lit < 60, lit > 0, lit === 60]);
});

test('a node is lit by whoever has exactly what it takes; his heroes of that job are stronger, until he gives it up', () => {
  const { ui, tap, player, nodes, step, settle } = learner(0);
  const health = () => AttrUtils.getExtAttr('hero', player.heroes[0]!.cardonlyid).find(({ type }) => type === 1)?.value ?? 0;
  player.recruit(heroId(1003, 5), { lev: 10 });
  // Node 1 takes 5000 and 5 + 2 * 1 = 7, so one is missing until the next gift.
  player.give({ res: 1, cnt: 5000 }, { res: 6, cnt: 6 });
  settle();
  expect(CRedDot.tipType('RedEm_Clan3')).toBe(false);
  player.give({ res: 6, cnt: 1 });
  settle();
  expect([CRedDot.tipType('RedEm_Clan3'), ui.imgTip.visible]).toEqual([true, true]);
  tap(ui.btnUP);
  expect([nodes(), health(), GlobalData.CoinRes.GetValue(37), CRedDot.tipType('RedEm_Clan3')]).toEqual(['*>....', 300, 0, false]);
  player.give({ res: 2, cnt: 100 });
  tap(ui.btnReset);
  const tip = TipsSkillReset.getMe();
  expect(tip.ui.btnDone.disabled).toBe(true);
  // The button of the tip is disabled at first and opens only after a wait.
  step(5500);
  tap(tip.ui.btnDone);
  expect([nodes(), health(), player.amount(5)]).toEqual(['>.....', 0, 0]);
});

test('skills for fights open behind the chain of their job, and ask for the other jobs', () => {
  const { ui, tap, lines, state, sync, mgr, player } = learner(11);
  const { tree } = mgr;
  tap(ui.tabType.items[1]);
  expect([lines.at(-1), ui.tabType.selectedIndex]).toEqual(['基础技能需达到3级', 0]);
  // The twelfth node opens fights for this job alone; the others stay at 11.
  state.orders[WARRIOR] = 12;
  player.give({ res: 1, cnt: 100_000 }, { res: 6, cnt: 500 }, { id: 400101, cnt: 10 });
  sync();
  tap(ui.tabType.items[1]);
  tap(ui.radio2);
  tap(ui.btnUP);
  expect([state.levels.get('1 2'), ui.labProgress.text]).toEqual([1, '技能总等级：1/40']);
  // A copy with its own demands, so the shared row of the table stays unchanged.
  const wants = { ...row(TplClanSkill, { id: 2101 })!, needJob: 3, needAll: 2 };
  const levels = (own: number, ...others: number[]) => {
    state.levels.clear();
    for (const [n, job] of [WARRIOR, 0, 2, 3].entries()) state.levels.set(`${job} 1`, [own, ...others][n]!);
    sync();
    return tree.allows(wants);
  };
  // The job itself needs 3 and two others need 2 each. First only one other gets there, then two
  // do, and last the job itself falls short.
  expect([levels(3, 2, 1, 0), levels(3, 2, 2, 0), levels(2, 2, 2, 2)]).toEqual([false, true, false]);
  // This job has 11 nodes, so the switch leads back to the chain.
  tap(ui.tabClanSkill.items[1]);
  expect([ui.tabType.selectedIndex, ui.boxBase.visible]).toEqual([0, true]);
});

test('what is given up comes back, but for half of the gold; the first time has its own price', () => {
  const { state, sync, mgr } = learner(12);
  state.levels.set('1 1', 2).set('1 5', 1);
  sync();
  // Gold was 50,000 + 100,000, of which half returns; contribution was 40 + 80 + 100 = 220.
  expect(mgr.tree.resetFights(WARRIOR)).toMatchObject({
    kind: SkillKind.fight,
    price: 100,
    back: [
      { id: 701001, cnt: 75_000 },
      { id: 701005, cnt: 220 },
      { id: 400101, cnt: 10 },
    ],
  });
  state.resets.fights[WARRIOR] = 1;
  sync();
  // The levels add up to 10 + 20 + 30 = 60, below the least price of 200, which therefore applies.
  expect(mgr.tree.resetFights(WARRIOR).price).toBe(200);
});

test('a skill for fights tells its next level, and at the top that there is none', () => {
  const { ui, tap, state, sync, player } = learner(12);
  const tip = TipsSkillUp.getMe();
  player.give({ res: 6, cnt: 100 }, { id: 400101, cnt: 10 });
  // Level 1 of the used skill asks 2 of its own job and 1 of two others; only learned skills
  // count, so one skill in each job is enough.
  for (const job of [0, 1, 2, 3]) state.levels.set(`${job} 1`, 2);
  sync();
  tap(ui.tabType.items[1]);
  tap(ui.boxSkill1);
  const shown = () => [tip.ui.labAttrNil.visible, tip.ui.labMaxLev.visible, tip.ui.btnUp.disabled];
  expect(shown()).toEqual([true, false, false]);
  tap(tip.ui.btnUp);
  expect(state.levels.get('1 5')).toBe(1);
  // Five is the highest level in the sample table, so no next step is found.
  state.levels.set('1 5', 5);
  sync();
  expect(shown()).toEqual([false, true, true]);
});
