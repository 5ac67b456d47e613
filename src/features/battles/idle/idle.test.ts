/*
 * Plays the campaign through its screens and compares what they show with what the server is asked
 * and what it then holds. Each test gets its own setup from campaign(): b carries the screens, the
 * finger, the player and b.state, the server's record of his progress. Progress written straight
 * into b.state reaches the client through b.sync(). b.sent() hands over the commands since its
 * last call, so a bare call empties the list before the step that matters. Time moves by b.run,
 * and fake replaces a manager whose answers a test wants to choose.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { TblAutoHunting, TblExp, TblMonster, TplStageNoobRwd } from '#gen/tables';
import {
  ActionID,
  CRedDot,
  clock,
  GameAction,
  GlobalData,
  LT,
  PlatformInterface,
  provide,
  ResTypeEm,
  raise,
  row,
  rows,
  set,
  TipBox,
  WealthDefine as W,
} from '#kit';
import { Deed } from '#stand/deeds';
import { fights } from '#stand/fights';
import { campaign } from '#test/campaign';
import { fake } from '#test/play';
import '../../quests/main/index.ts';
import { LayLvChange } from '../../home/levelup/LayLvChange.ts';
import { centre } from '../../recharge/centre/centre.stand.ts';
import { MgrPrivilegeShop } from '../../recharge/centre/MgrPrivilegeShop.ts';
import '../../welfare/films/index.ts';
import { MgrLayADPrize } from '../../welfare/films/MgrLayADPrize.ts';
import { MgrLiLianBoss, TipsStageBoss } from './bosses.ts';
import { Hunt } from './Hunt.ts';
import { LayADTip } from './LayADTip.ts';
import { LayFZZOverride } from './LayFZZOverride.ts';
import { expSteps, LayJieSuan } from './LayJieSuan.ts';
import { placesOf } from './LayPveBox1.ts';
import { ManagerAutoHunting } from './ManagerAutoHunting.ts';
import { MgrGuaJiAbove } from './MgrGuaJiAbove.ts';
import { MgrQFight } from './MgrQFight.ts';
import { MgrZZReward } from './MgrZZReward.ts';
import { Ask, QUICK_CARD } from './rules.ts';

/** A channel that has them, and a player who watches them to their end. */
const FILMS = { CanShowAD: true, ShowPlatAD: (_: number, __: string, earned: () => void) => earned() };

test('wave follows wave without a word to the server, and the stage leaves nothing behind', () => {
  const b = campaign();
  const idle = ManagerAutoHunting.getMe();
  const beaten = vi.spyOn(idle, 'cretBeaten');
  // Taken before the first wave, so that the same number at the end shows that no figure or effect
  // stayed on the stage.
  const nodes = b.hud.view!.children.length;
  const since = clock.now;
  const above = MgrGuaJiAbove.getMe();
  // The online time starts at 0 here and the reward is due after 20 seconds, so it has to appear
  // within the 30 that run below, with no further call to draw it.
  fake('p_OnlineRwd', { nextReward: { index: 1, time: 20, rwd: [] }, OnlineTimeMS: () => clock.now - since });
  above.DrawOnlineRwd();
  const due = above.ui.TipOnline.visible;
  b.run(30_000);
  expect([due, above.ui.TipOnline.visible]).toEqual([false, true]); // the reward for his time online is there by itself
  expect([beaten.mock.calls.length > 8, b.sent().filter(([cmd]) => cmd.startsWith('7.'))]).toEqual([true, []]);
  idle.TurnOff();
  // Forgets the waves so far; the count of 0 below then speaks only of the time after closing.
  beaten.mockClear();
  b.run(30_000);
  expect([beaten.mock.calls.length, b.hud.view!.children.length]).toEqual([0, nodes]);
});
test('a beginner empties the chest with a tap, and sees what was in it', () => {
  const b = campaign({ level: 5 });
  const STONE = 400101;
  const result = LayJieSuan.getMe();
  b.tap(b.hud.ui.boxHuntTreasure);
  // At level 5 the server starts him with floor(0.75 * 4) = 3 stages won and four hours in the
  // chest, hence the time expected here.
  expect([result.isOpen, result.m_Time, Hunt.getMe().elapsed < 1000]).toEqual([true, 4 * 3600, true]);
  // The count shown is compared with all that he holds, which works because he had none of them
  // before.
  expect(result.m_ItemArr).toContainEqual(expect.objectContaining({ id: STONE, cnt: b.player.count(STONE) }));
  set(PlatformInterface.getMe(), FILMS);
  b.sent();
  for (const way of ['btnFree', 'btnAD'] as const) {
    result.TurnOff();
    // The claim before has emptied the chest; without this minute the server could refuse the next
    // one as too early.
    b.step(60_000);
    b.tap(b.hud.ui.boxHuntTreasure);
    b.tap(LayADTip.getMe().ui[way]);
    expect([b.sent()[0]?.[1], result.isOpen]).toMatchObject([{ useggtime: way === 'btnAD' }, true]);
  }
});
// The rows pass getMe itself, not its result, so each screen is first fetched inside the test,
// after campaign() has set things up.
test.each([
  ['a chest held', LayJieSuan.getMe, (b: ReturnType<typeof campaign>) => b.push('7.15', {})],
  ['a victory brought before the link was lost', LayFZZOverride.getMe, () => LayFZZOverride.getMe().showInfo([])],
])('what %s is told after the new level that it has made', (_, result, wins) => {
  const b = campaign({ level: 5 });
  const risen = LayLvChange.getMe();
  fake('s_LevUpMgr', risen);
  // The level screen is open before the result comes in, so the result has to wait for it to
  // close.
  risen.TurnOn();
  wins(b);
  b.settle();
  const before = result().isOpen;
  risen.TurnOff();
  b.settle();
  expect({ before, after: result().isOpen }).toEqual({ before: false, after: true });
  result().TurnOff();
  // The second half turns the rule round: while LayADTip is open over the level screen, the result
  // no longer waits, and both are open together.
  risen.TurnOn();
  LayADTip.getMe().TurnOn(); // to which that has led him
  wins(b);
  b.settle();
  expect([result().isOpen, risen.isOpen]).toEqual([true, true]);
});
test('whoever is too low for the next stage is told at each such level how he rises, also by a quest that leads there', () => {
  const b = campaign({ level: 1 });
  // Keeps the stages that ask for a higher level than the one before; the first is compared with
  // 1. Demands of 1, 1, 5, 5, 8 would leave the third and the fifth.
  const waits = rows(TblAutoHunting).filter(({ id, bossChlgLev }) => bossChlgLev > (row(TblAutoHunting, { id: id - 1 })?.bossChlgLev ?? 1));
  for (const { id, bossChlgLev } of waits) {
    // One level short of the demand, with every earlier stage won, so the level is all that holds
    // him back.
    b.player.set(W.WT_DENGJI, bossChlgLev - 1);
    b.state.passed = id - 1;
    b.sync();
    b.settle();
    b.lines.length = 0;
    b.tap(b.hud.ui.btnChlg);
    expect(b.lines.join()).toMatch(new RegExp(`${bossChlgLev}级.*经验`));
  }
  // The count makes sure that the loop has tested something; the other half shows that the client
  // refuses by itself and asks the server nothing.
  expect([waits.length > 5, b.sent().some(([cmd]) => cmd === '7.14')]).toEqual([true, false]);
  b.battle.Change2Home(true);
  b.settle();
  b.lines.length = 0;
  // He is still one level short here. A quest for the free hero just opens the campaign, while a
  // quest for the level also has to tell him how to rise.
  GameAction.doAction(ActionID.Campaign, { quest: Deed.FreeHero });
  expect([b.hud.isOpen, b.lines.length]).toEqual([true, 0]);
  GameAction.doAction(ActionID.Campaign, { quest: Deed.Level });
  expect(b.lines.length).toBe(1);
});
test('a double tap starts one fight', () => {
  const b = campaign();
  const { btnChlg } = b.hud.ui;
  // No time runs between the presses. The match below also fixes the length of the list, so a
  // second request would fail it.
  for (const _ of [1, 2, 3]) {
    b.finger.down(...btnChlg.toStage(20, 20));
    b.finger.up();
  }
  expect(b.sent()).toMatchObject([['7.14', { opttype: Ask.AOT_ELITEFIGHT }]]);
});
test('energy is not wasted unasked', () => {
  const b = campaign({ level: 5 });
  const ask = vi.spyOn(TipBox, 'STip');
  // With a maximum of 10 the energy in the chest no longer fits, which brings up the question.
  fake('s_SomeMgr', { MaxEnergy: 10, GetVCnt: () => 0 });
  b.tap(b.hud.ui.boxHuntTreasure);
  expect([ask.mock.calls.length, b.sent()]).toEqual([1, []]);
  // The second argument of STip is what runs on a yes; calling it stands for the tap on the
  // button.
  ask.mock.calls[0]![1]!();
  expect(b.sent()).toMatchObject([['7.14', { opttype: Ask.AOT_GETPRIZENOMAL }]]);
  for (const ntype of [Ask.AOT_GETPRIZENOMAL, Ask.AOT_GETPRIZEQUICK]) {
    b.run(1500);
    // 9999 of the energy resource is more than fits for either kind of claim, so each must ask
    // again and then send its own opttype.
    b.push('7.19', { ntype, prizes: [{ itemid: ResTypeEm.GetResItemID(17), itemcount: 9999 }] });
    b.settle();
    ask.mock.lastCall![1]!();
    expect(b.sent()).toMatchObject([['7.14', { opttype: ntype }]]);
  }
});
test('what was asked about a free quick battle pays for none once that is fought', () => {
  const b = campaign({ level: 80 });
  const quick = MgrQFight.getMe();
  fake('s_SomeMgr', { MaxEnergy: 10, GetVCnt: () => 0 });
  const ask = vi.spyOn(TipBox, 'STip');
  const { free, forSale } = quick.times;
  // Leaves exactly one free battle, so the first yes uses it up and the second question outlives
  // what it was asked about.
  b.state.today.quick = free - 1;
  b.player.give({ wealth: W.WT_YB, cnt: 1000 });
  b.sync();
  b.tap(b.hud.ui.btnQuickHunt);
  b.run(500);
  const { btnFreeCombat } = quick.ui.boxDeeds.ui;
  // STip returns its box, so this confirms the question asked last.
  const yes = () => b.tap((ask.mock.results.at(-1)!.value as TipBox).ui.btnConfirm);
  b.slowly(() => {
    b.tap(btnFreeCombat);
    b.run(3000);
    yes();
    b.run(300);
    b.tap(btnFreeCombat);
  });
  b.settle();
  LayJieSuan.getMe().TurnOff();
  b.run(500);
  yes();
  // One request went out, only the battles for sale are left, and the 1000 are untouched: the
  // second yes bought nothing.
  expect([b.sent().filter(([cmd]) => cmd === '7.14').length, quick.times.left, GlobalData.CoinRes.YB]).toEqual([1, forSale, 1000]);
});
test('quick battles take cards first, then what is free, then money, until none is left', () => {
  const b = campaign({ level: 80 }); // from here on a player rises by hand, and gets no gifts in between
  const quick = MgrQFight.getMe();
  const paid: string[] = [];
  // The client's side of the privilege: kind 0, which quickBattles adds to the free ones, gives 1
  // and the others 0. It has to agree with what the server is given below, or the two would count
  // differently.
  fake('s_SpeRightShop', { GetValueBySPType: (kind: number) => Number(kind === 0), GetTimesBySPType: () => -1 });
  b.state.me.of(centre).privileges.set(1, { end: 0, times: 2 }); // it brings one more that is free
  // At 50 more each time, 1000 pays for five purchases (750) but not for six (1050).
  b.player.give({ id: QUICK_CARD, cnt: 1 }, { wealth: W.WT_YB, cnt: 1000 });
  b.tap(b.hud.ui.btnQuickHunt);
  b.run(500);
  const { btnFreeCombat } = quick.ui.boxDeeds.ui;
  const { free, forSale: bought } = quick.times;
  // The bound of 20 ends the loop if left should ever stop falling.
  while (quick.times.left && paid.length < 20) {
    // One card and the free battles are behind him, so the next is the first that costs money.
    // With one coin too few he must be told so and nothing may be sent; then his money is put
    // back.
    if (paid.length === 1 + free) {
      const { YB } = GlobalData.CoinRes;
      b.player.set(W.WT_YB, quick.times.price - 1);
      b.run(100);
      b.tap(btnFreeCombat);
      expect([b.lines.at(-1), b.sent().some(([cmd]) => cmd === '7.14')]).toEqual(['元宝不足', false]);
      b.player.set(W.WT_YB, YB);
      b.run(100);
    }
    const before = GlobalData.CoinRes.YB;
    b.tap(btnFreeCombat);
    // Notes the command and what it cost, as in "7.14 50"; 2.21 is the use of a card.
    paid.push(`${b.sent().find(([cmd]) => /^(7\.14|2\.21)$/.test(cmd))?.[0]} ${before - GlobalData.CoinRes.YB}`);
    expect([btnFreeCombat.disabled, LayJieSuan.getMe().isOpen]).toEqual([true, true]);
    LayJieSuan.getMe().TurnOff();
    // The button is disabled after a battle, and has to work again before the next tap.
    b.run(3200);
  }
  expect(paid).toEqual(['2.21 0', ...Array(free).fill('7.14 0'), ...Array.from({ length: bought }, (_, n) => `7.14 ${50 * (n + 1)}`)]);
  expect([bought > 0, CRedDot.tipType('RedEm_R35')]).toEqual([true, false]);
});
test('the privilege of quick battles is not offered again to whoever has just bought it', () => {
  // provide runs at once and returns its undoing, which is kept for the end of the test.
  onTestFinished(provide('s_SpeRightShop', MgrPrivilegeShop.getMe));
  const b = campaign({ level: 80 });
  const quick = MgrQFight.getMe();
  b.state.me.of(centre);
  b.tap(b.hud.ui.btnQuickHunt);
  b.run(500);
  // Read now, because the purchase hides the box and clears _rmbTpl.
  const offered = quick.ui.boxPriv.visible;
  b.buy(quick._rmbTpl!.id);
  b.settle();
  expect([offered, quick.ui.boxPriv.visible, quick.ui.btnAct.visible, quick._rmbTpl]).toEqual([true, false, false, undefined]);
});
test('rewards for stages: what is due comes first, what is taken last, and each shows its one button', () => {
  const b = campaign({ level: 35 });
  const steps = MgrZZReward.getMe();
  // Puts the progress and the names of all visible controls of the first two cells into a line, so
  // a cell that shows two of them at once would be caught.
  const shown = () =>
    [0, 1].map((n) => {
      const { btnGet, btnGoto, labGotTip, labProg } = steps.ui.listRwds.cell(n)!.ui;
      return [labProg.text, ...[btnGet, btnGoto, labGotTip].flatMap((k) => (k.visible ? k.name : []))].join(' ');
    });
  b.tap(MgrGuaJiAbove.getMe().ui.btnStageRwd);
  b.run(500);
  // Level 35 means 25 stages won. The server has marked every step reached as taken except the
  // last, so the one for 20 is open and step 1 stands at the end.
  expect([shown(), steps.m_Data.at(-1)?.tpl.id, CRedDot.tipType('RedEm_CJ2')]).toEqual([['25/20 btnGet', '25/30 btnGoto'], 1, true]);
  // Once taken, that step leaves the top: 30 and 40 move up, neither is reached, and the red dot
  // goes out.
  b.tap(steps.ui.listRwds.cell(0)?.ui.btnGet);
  expect([shown(), CRedDot.tipType('RedEm_CJ2')]).toEqual([['25/30 btnGoto', '25/40 btnGoto'], false]);
  steps.TurnOff();
  set(PlatformInterface.getMe(), FILMS);
  const films = MgrLayADPrize.getMe();
  films.TurnOn();
  films.ui.tabType.selectedIndex = 1;
  b.run(500);
  b.sent();
  b.tap(films.ui.listRwds.cell(0)?.ui.btnAD);
  expect([b.sent()[0], steps.GotedReward(1)]).toEqual([['2.120', { index: 1 }], true]);
});
test('the task map calls from home as soon as it has taken the place of the prizes', () => {
  const b = campaign({ level: 5 });
  const calls = (taken: number) => {
    // The prizes are all zeros, so it is their number that tells the client whether any is left.
    b.push('7.16', { newplayerprize: Array(taken).fill(0), finishedroundindex: 0 });
    raise('UChengJiuInfo');
    b.run(100);
    return CRedDot.tipType('RedEm_CJ3');
  };
  // The dot of the task map is lit throughout; it may show through RedEm_CJ3 only when every prize
  // is taken.
  CRedDot.STip(b, 'RedEm_TaskMapMain', true);
  expect([calls(0), calls(rows(TplStageNoobRwd).length)]).toEqual([false, true]);
});
test('bosses are fought in their order, and a locked one says why', () => {
  const b = campaign({ level: 1 });
  const list = MgrLiLianBoss.getMe();
  b.state.passed = 11;
  b.sync();
  b.settle();
  list.TurnOn();
  b.run(500);
  for (const n of [1, 2]) b.tap(list.ui.listBoss.cell(n)?.ui.btnLocked);
  // The third boss also has an unbeaten one before him, yet the stage is named: that reason goes
  // first. For the second, 11 stages are enough and only the first boss stands in the way.
  expect(b.lines).toEqual([LT('请先击败前面的首领'), LT('请先通关所需关卡')]);
  b.tap(list.ui.listBoss.cell(0)?.ui.btnDone);
  b.run(500);
  b.tap(TipsStageBoss.getMe().ui.btnDone);
  expect([b.sent()[0], b.field.m_Fighting, list.TurnOn()]).toMatchObject([['7.14', { opttype: Ask.AOT_LILIANBOSS }], true, false]);
});
test('a boss who was beaten as the link broke cannot be challenged again', () => {
  const b = campaign({ level: 1 });
  const tip = TipsStageBoss.getMe();
  // Set beforehand, so that the fight counts as won on the server although the link breaks as it
  // begins.
  b.state.me.of(fights).won = true;
  b.state.passed = 11;
  b.sync();
  b.tap(b.hud.ui.boxBoss1);
  b.run(500);
  b.cut(() => {
    b.tap(tip.ui.btnDone);
    b.settle();
  });
  b.settle();
  // The server has the win, and the box that offered the fight must have closed once the link is
  // back.
  expect([b.state.boss, tip.isOpen]).toEqual([1, false]);
});
test('experience fills level after level; exactly enough fills the bar and stays', () => {
  campaign();
  const [one, two] = [1, 2].map((level) => row(TblExp, level)!.lvlUpExp) as [number, number];
  const steps = (added: number) => expSteps(1, 10, added).map(({ level, from, to }) => [level, from, to]);
  // Exactly what level 1 lacks: the bar ends full, with no empty step for level 2 after it.
  expect(steps(one - 10)).toEqual([[1, 10, one]]);
  // one - 10 fills level 1 and two fills level 2, which leaves 5 for level 3.
  expect(steps(one + two - 5)).toEqual([
    [1, 10, one],
    [2, 0, two],
    [3, 0, 5],
  ]);
});
test('a line-up stands in a row unless its units tell their places; units of the server take the place of all else', () => {
  campaign();
  const card = [7, 2].map((fightpos) => ({ tpl: rows(TblMonster)[0], fightpos }));
  const places = (lineUp: Parameters<typeof placesOf>[0]) => placesOf(lineUp).map(({ place }) => place);
  // The places 7 and 2 count only when the line-up says so with fightpos; otherwise the order in
  // the list gives 0 and 1.
  expect([places({ card }), places({ card, fightpos: true })]).toEqual([
    [0, 1],
    [7, 2],
  ]);
  // Two units come from the server but one place results: cardid 0 is passed over, and the cards'
  // own places are not used.
  expect(places({ card, fightobjs: [0, card[0]!.tpl!.id].map((cardid) => ({ cardid, fightpos: 4 })) })).toEqual([4]);
});
