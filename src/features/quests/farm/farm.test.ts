import { beforeEach, expect, test, vi } from 'vitest';
import { CRedDot, GlobalData, LT, TipBox, WealthDefine } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { farmServer } from './farm.stand.ts';
import { CaiYuanOpDef, Farm, levelsOf } from './farm.ts';
import { LayLandGrade } from './LayLandGrade.ts';
import { LayOneKeyPlant, planFor } from './LayOneKeyPlant.ts';
import { LaySetSeed } from './LaySetSeed.ts';
import { MgrCaiYuan } from './MgrCaiYuan.ts';

/**
 * The id of the purchase, not of the card itself, which is 29.
 */
const CARD = 9290;
const WATER = 207180;
const GRAIN = 1;
const GOLD = 7;
let p: ReturnType<typeof play<MgrCaiYuan, ReturnType<typeof farmServer>['state']>>;
beforeEach(() => {
  p = play(MgrCaiYuan.getMe, farmServer);
  // The last plot opens at level 40, so at 60 all six can be used.
  p.player.set(WealthDefine.WT_DENGJI, 60);
  p.sync();
  p.open();
});
/**
 * Read anew at each call, so a test sees the boxes as they are at that moment.
 */
const fields = () => [p.ui.box0, p.ui.box1, p.ui.box2, p.ui.box3, p.ui.box4, p.ui.box5];
const states = () => fields().map(({ ui }) => ui.cd.text);
/** What shines on a field. */
const marks = ({ ui }: ReturnType<typeof fields>[number]) =>
  [ui.eff, ui.harvest].flatMap((box) => (box.visible ? box.children.map((effect) => Reflect.get(effect, 'motion')) : []));
/** Takes the nth seed of the bubble at a field. */
function choose(field: number, nth: number) {
  p.tap(fields()[field]);
  p.tap(p.ui.listSeed.cell(nth));
  p.step(500);
}
const later = (hours: number) => {
  // The clock stands still; the ends of the rests are moved back instead, in seconds. The sync
  // then tells the screen.
  for (const field of p.state.fields) field.ends -= hours * 3600;
  p.sync();
};

test('a seed is raised, sown and harvested; then the land rests until it can be sown again', () => {
  expect(states()).toEqual(Array(6).fill('可种植'));
  choose(0, 0);
  const { ui } = LaySetSeed.getMe();
  // One water is just the price of the step from quality 1 to 2.
  p.player.give({ id: WATER, cnt: 1 });
  p.tap(ui.btnRefresh);
  p.step(500);
  // Grain of quality 2 on land 1: 20000 * 2 * 2 / 2 = 40000.
  expect([ui.labGetName.text, ui.labYield.text]).toEqual(['铜钱*40000', expect.stringContaining('40000')]);
  p.tap(ui.listSeed.cell(3)); // only tells what that would bring
  expect([ui.labYield.text.slice(0, 2), ui.listSeed.selectedIndex]).toEqual(['珍品', -1]);
  p.tap(ui.btnSow);
  p.step(500);
  expect([LaySetSeed.getMe().isOpen, states()[0]]).toEqual([false, '可收获']);
  expect([marks(p.ui.box0), marks(p.ui.box1)]).toEqual([['texiao2', 'texiao'], []]);
  const before = p.player.amount(WealthDefine.WT_JINBI);
  p.tap(fields()[0]);
  expect([p.player.amount(WealthDefine.WT_JINBI) - before, states()[0]]).toEqual([40000, '07:59:59']);
  // Land of grade 1 rests for eight hours, so this brings it right to the end.
  later(8);
  expect(states()[0]).toBe('可种植');
});

test('whoever has sown as his link broke does not do it again', () => {
  choose(0, 0);
  // The tap falls into a break of the link, yet the sowing is done on the server once the link is
  // back.
  p.cut(() => p.tap(LaySetSeed.getMe().ui.btnSow));
  p.step(2000);
  expect([LaySetSeed.getMe().isOpen, states()[0], p.lines.at(-1)]).toEqual([false, '可收获', '断线前的操作已经完成']);
});

test('land that rests bears nothing, and can be sown as soon as its time is up', () => {
  // Only plot 1 is told here, so the client treats the other five as locked. No crop is named, and
  // the five steps of one second below outlast the three seconds of rest.
  p.push('2.77', { fields: [{ fieldindex: 1, fieldlandindex: 1, timeend: Math.ceil(GlobalData.SvrSecs) + 3 }] });
  p.settle();
  const { ui } = p.ui.box0;
  const seen = () => [ui.seed.skin, ui.sow.visible, ui.pro.visible];
  const rests = seen();
  for (let n = 0; n < 5; n++) p.step(1000);
  expect([rests, seen(), states()[0]]).toEqual([['', false, true], ['', true, false], '可种植']);
  // 1790 seconds are three begun spans of ten minutes at 5 each, so 15 of the 100 are spent and 85
  // remain.
  p.state.fields[1]!.ends = Math.ceil(GlobalData.SvrSecs) + 1790;
  p.player.set(WealthDefine.WT_YB, 100);
  p.sync();
  p.tap(fields()[1]); // each ten minutes have their price
  p.step(500);
  const question = LayTipCost.getMe().ui;
  expect(String(question.htmlDesc.html)).toContain('15元宝');
  p.tap(question.btnConfirm);
  p.step(500);
  expect([p.player.amount(WealthDefine.WT_YB), states()[1]]).toEqual([85, '可种植']);
});

test('who raises a seed tap by tap is asked before premium currency takes the place of water', () => {
  const left = () => [p.player.count(WATER), p.player.amount(WealthDefine.WT_YB)];
  p.player.set(WealthDefine.WT_YB, 500);
  p.player.give({ id: WATER, cnt: 1 });
  p.sync();
  choose(0, 0);
  const { btnRefresh } = LaySetSeed.getMe().ui;
  p.tap(btnRefresh);
  // The step from quality 2 needs 2 water and none is left, so this tap may only ask: nothing is
  // spent until the question is confirmed.
  p.tap(btnRefresh);
  expect(left()).toEqual([0, 500]);
  p.step(500);
  p.tap(LayTipCost.getMe().ui.btnConfirm);
  p.step(500);
  p.tap(btnRefresh);
  // The confirmed step from quality 2 cost 20. The one from 3 to 4 cost 30 and went through
  // without another question.
  expect(left()).toEqual([0, 500 - 20 - 30]);
});

test('on a slow link nothing is sown at the quality before the one that is paid for, and none is paid for twice', () => {
  const asked = () => p.sent().flatMap(([cmd, body]) => (cmd === '2.78' ? [(body as { querytype: number }).querytype] : []));
  p.player.give({ id: WATER, cnt: 9 });
  // All fields carry ripe grain except the second, so one tap harvests while the other opens the
  // seeds.
  for (const field of p.state.fields) Object.assign(field, { seed: GRAIN, quality: 1 });
  p.state.fields[1]!.seed = 0;
  p.sync();
  p.sent();
  p.slowly(() => {
    p.tap(fields()[0]);
    choose(1, 0);
    const { ui } = LaySetSeed.getMe();
    p.tap(ui.btnRefresh);
    // The old state and the answer to another request arrive while the raise is still under way.
    // Neither may free the buttons, or the raise would be sent twice or the seed sown at quality
    // 1.
    p.push('2.77', { ...Farm.getMe().told });
    p.push('2.79', { querytype: CaiYuanOpDef.COP_ReqRwd, parm1: 1 });
    p.step(500);
    for (const button of [ui.btnRefresh, ui.btnSow]) {
      p.finger.down(...button.toStage(20, 20));
      p.finger.up();
      p.step(500);
    }
  });
  expect(asked()).toEqual([CaiYuanOpDef.COP_ReqRwd, CaiYuanOpDef.COP_UpSeeds]);
});

test('land is raised in its own mode, and the price is that of its present grade', () => {
  // Exactly the price from grade 1 to 2, so nothing is left at the end.
  p.player.set(WealthDefine.WT_YB, 200);
  p.tap(p.ui.btnUp);
  p.tap(fields()[1]);
  p.step(500);
  p.tap(LayLandGrade.getMe().ui.btnDone);
  p.step(500);
  p.tap(LayTipCost.getMe().ui.btnConfirm);
  p.step(500);
  expect([fields()[1]?.ui.labLand.text, p.player.amount(WealthDefine.WT_YB), LayLandGrade.getMe().isOpen]).toEqual(['绿色土地', 0, false]);
});

test('the farm card plans seeds, which follow a harvest by themselves', () => {
  p.tap(p.ui.btnPre);
  expect(p.lines).toEqual([LT('激活农场卡后可使用预种植')]);
  p.buy(CARD);
  const dots = [CRedDot.tipType('RedEm_NCPrize')];
  p.tap(p.ui.ctn);
  dots.push(CRedDot.tipType('RedEm_NCPrize'));
  expect(dots).toEqual([true, false]); // its present of the day is taken
  p.tap(p.ui.btnPre);
  expect(states()[0]).toBe('可预种');
  p.tap(p.ui.btnAllPre);
  p.step(500);
  p.tap(LayOneKeyPlant.getMe().ui.btnSow);
  // Planning on empty land also sows at once, so each field holds the same seed as its plan.
  expect(p.state.fields.every(({ planned, seed }) => planned === seed && seed > 0)).toBe(true);
  p.step(500);
  choose(0, 0);
  // The card lasts 30 days. On day 31 it has run out, which must end the planning mode and close
  // the dialog.
  p.nextDay(31);
  p.settle();
  expect([states()[0], p.ui.btnPre.selected, LaySetSeed.getMe().isOpen]).toEqual(['可收获', false, false]);
});

test('the answer to a refresh alone tells the new quality, and what has been raised once is planned again at no cost', () => {
  const ask = vi.spyOn(TipBox, 'STip');
  p.buy(CARD);
  p.tap(p.ui.btnPre);
  choose(0, 0);
  // No sync follows these answers, so the quality has to be taken from them alone. The second is
  // about plot 2 and must leave the 3 of plot 1 as it is.
  for (const [parm1, parm3] of [
    [1, 3],
    [2, 2], // another field
  ] as const)
    p.push('2.79', { querytype: 5, parm1, parm2: GRAIN, parm3 });
  p.settle();
  p.sent();
  p.tap(LaySetSeed.getMe().ui.btnSow);
  p.step(500);
  ask.mock.lastCall?.[1]?.();
  expect(p.sent()).toContainEqual(['2.78', expect.objectContaining({ parm1: 1, parm2: GRAIN, parm3: 3 })]);
  const [, second] = levelsOf(6); // it may be sown three times, on better land
  // Each plot already has quality 2 for this seed, so raising costs nothing. Land of grade 1 is
  // still below the grade 2 it requires, hence able is 0.
  for (let plot = 1; plot <= 6; plot++) p.state.plans.set(`${plot}/6`, 2);
  p.sync();
  expect(planFor(second!, true)).toMatchObject({ able: 0, need: 0, plots: { length: 6 } });
});

test('one seed is sown on all land at once; whoever cannot have one is told what he lacks for it', () => {
  p.tap(p.ui.btnAllSow);
  p.step(500);
  const { ui } = LayOneKeyPlant.getMe();
  // In turn: a seed that needs land of grade 2, one that needs the farm card, and one that can be
  // sown everywhere, giving 4 on each of six fields, so 24.
  const told = [3, 6, 1].map((nth) => {
    ui.listSeed.selectedIndex = nth;
    return [ui.labTip.text + ui.canShowLand.text, ui.labGetName.text];
  });
  expect(told).toEqual([
    ['绿土地解锁', '回春丹'],
    ['激活农场卡后才能种植该种子', '元宝'],
    ['可种植的土地数量：6', '仙草*24'],
  ]);
  p.doubleTap(ui.btnSow);
  expect(states()).toEqual(Array(6).fill('可收获'));
  p.step(1000);
  p.tap(p.ui.btnAll);
  expect(p.state.fields.map(({ seed }) => seed)).toEqual(Array(6).fill(0));
});

test('the best land comes first, until a seed runs out', () => {
  // The seed needs land of grade 2, so only fields 1 and 3 qualify, the better one first.
  for (const [n, land] of [3, 1, 2, 1, 1, 1].entries()) p.state.fields[n]!.land = land;
  p.sync();
  const [first] = levelsOf(6);
  expect(planFor(first!, false)).toMatchObject({ able: 2, plots: [{ fieldindex: 1 }, { fieldindex: 3 }] });
  p.player.give({ id: WATER, cnt: 2 });
  // Quality 3 takes 1 + 2 = 3 water on each of six fields, so 18. With 2 held, 16 are missing at
  // 10 each, which makes 160.
  expect(planFor(levelsOf(GRAIN)[2]!, false)).toMatchObject({ able: 6, need: 18, held: 2, rest: { cost: 160 } });
  expect(planFor(levelsOf(GOLD)[0]!, false).plots).toEqual([]);
  p.player.set(WealthDefine.WT_YB, 160);
  p.sync();
  p.tap(p.ui.btnAllSow);
  p.step(500);
  const tip = LayOneKeyPlant.getMe().ui;
  tip.listSeed.selectedIndex = 0;
  tip.listQua.selectedIndex = 2;
  p.tap(tip.btnSow);
  // The server reckons the same price as planFor, so both water and currency come out at exactly
  // 0.
  expect([p.player.count(WATER), p.player.amount(WealthDefine.WT_YB)]).toEqual([0, 0]);
});
