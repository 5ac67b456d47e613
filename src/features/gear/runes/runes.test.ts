/*
 * Plays the rune windows as a player would: opens them, taps their buttons and compares the bag,
 * the worn runes, what items are left and the lines told with what should have come of it. The
 * helper carrying lays the ground with a recruited hero and runes in the bag; a test then gives
 * what the action costs, settles, and only then opens the window. Between taps the clock is
 * stepped by hand, and some actions run with slow or lost answers to see that nothing is done
 * twice or forgotten. Where an outcome hangs on chance, Math.random is pinned.
 */
import { expect, test, vi } from 'vitest';
import { TblRuneAttr, TplRuneSkill } from '#gen/tables';
import { ActivityDefine, EntityCardMgr, ItemPicker, LayReturns, madeRune, Parse2Itm, row, SkyBook, stageMgr, WealthDefine } from '#kit';
import { hold } from '#stand/events';
import { sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../items/skilltip/index.ts';
import '../forging/index.ts';
import './index.ts';
import { LayBookBreak, MgrBookChangeList } from './LayBookBreak.ts';
import { LayBookChange } from './LayBookChange.ts';
import { AttrOptions, LayBookChongZhu } from './LayBookChongZhu.ts';
import { LayBookMerage } from './LayBookMerage.ts';
import { ManagerRuneSkill } from './ManagerRuneSkill.ts';
import { MgrBook, wear } from './MgrBook.ts';
import { RuneFeeding } from './RuneFeeding.ts';
import { RuneFreePanel, wishPrice } from './RuneFreePanel.ts';
import { RuneIntensPanel } from './RuneIntensPanel.ts';
import { RuneSkillPanel } from './RuneSkillPanel.ts';
import { RuneTips } from './RuneTips.ts';
import { addRune, runes } from './runes.stand.ts';

/**
 * TRUE is what SUN becomes when it breaks through. In the bag SUN comes before SIX and SIX before
 * SIMA, and the expectations below lean on that order.
 */
const [SUN, TRUE, SIX, SIMA, BLANK] = [800001, 800006, 800021, 800024, 800033];
const [WASH, SUPER, CHOSEN_ATTRS, CHOSEN_SKILLS] = [400105, 400131, 400132, 400133];
/**
 * Given as a resource, under res, whereas the item ids above are given under id.
 */
const GOLD = 1;

/** A hero with both places open, and some runes in the bag, the best first. */
function carrying(...books: number[]) {
  const p = play(MgrBook.getMe, runes);
  p.player.recruit(heroId(1001, 7), { lev: 100 });
  for (const id of books) addRune(p.player.me, id);
  p.settle();
  // A function and not a value, so that what the hero wears and his strength are read anew after
  // each action. It takes the last card, so a test that recruits a further hero would end up
  // looking at that one.
  const hero = () => EntityCardMgr.getMe().Cards.at(-1)!;
  fake('MgrHeroLay', {
    // A getter, so that windows asking for the card later get the present one; currID is read just
    // once, when the fake is made.
    get card() {
      return hero();
    },
    currID: hero().OnlyID,
    refresh: () => {},
  });
  return Object.assign(p, {
    hero,
    // Base ids in the order of allRune, so an expectation on it checks the sorting as well as the
    // contents. Equal runes show up as repeated ids.
    bag: () => p.mgr.allRune.map(({ baseid }) => baseid),
    worn: () => hero().rune.map(({ baseid, pos }) => [baseid, pos]),
    /** From the tip of a rune, as a player does it. */
    press(rune: SkyBook, button: 'btnCom' | 'btnCuiLian' | 'btnInten' | 'btnRoll' | 'btnResolve') {
      // The steps of 500 before and after opening let what went before run out and the tip be
      // ready for the tap; the last one gives the window behind the button time to open.
      const tip = RuneTips.getMe();
      p.step(500);
      p.open(() => tip.open(rune));
      p.step(500);
      p.tap(tip.ui[button]);
      p.step(500);
    },
  });
}

test('a hero wears two runes, is stronger by them, and gives back what another one replaces', () => {
  const p = carrying(SIMA, SIX, SUN);
  const list = LayBookChange.getMe();
  const tip = RuneTips.getMe();
  const before = p.hero().Cp;
  // Hides the imported wear inside this test: here a rune is put on by tapping a row of the list,
  // not by its onlyid. Rows count from 0 and shift once a rune has left the bag.
  const wear = (row: number) => {
    p.tap(list.ui.listBag.cell(row)?.ui.btnOper);
    p.step(500);
  };
  // Row 1 is therefore SIX now. Once it is worn the bag is SUN, SIMA, and row 1 means SIMA for the
  // second place.
  expect(p.bag()).toEqual([SUN, SIX, SIMA]);
  p.open(() => list.Open(0));
  wear(1);
  expect([p.worn(), p.bag(), list.isOpen, p.hero().Cp > before]).toEqual([[[SIX, 0]], [SUN, SIMA], false, true]);
  p.open(() => list.Open(1));
  wear(1);
  p.open(() => tip.open({ index: 0, info: p.hero().rune[0]! }));
  p.step(500);
  p.tap(tip.ui.btnAct);
  p.step(500);
  // Only SUN is left in the bag, so row 0 puts it in the place of SIX, which goes back to the bag.
  wear(0);
  // The worn pairs are sorted because their order on the hero is of no interest; what counts is
  // the place in the second number.
  expect([p.worn().sort(), p.bag()]).toEqual([
    [
      [SUN, 0],
      [SIMA, 1],
    ],
    [SIX],
  ]);
  p.open(() => tip.open({ index: 0, info: p.hero().rune.find(({ pos }) => pos === 0)! }));
  p.step(500);
  p.tap(tip.ui.btnMelt);
  expect([p.worn(), p.bag()]).toEqual([[[SIMA, 1]], [SUN, SIX]]);
});

/** Whatever lots are drawn now come out like this. */
const luck = (value: number) => vi.spyOn(Math, 'random').mockReturnValue(value);

test('a recast waits beside what the rune has until it is kept, also over a new login and with the window closed', () => {
  const p = carrying(SUN);
  const window = LayBookChongZhu.getMe();
  const attack = () => p.mgr.allRune[0]?.attrs.map(({ value }) => value);
  // The values are mapped into a new array, so a change to the rune later on cannot change what is
  // compared with.
  const before = attack();
  p.player.give({ id: WASH, cnt: 99 }, { res: GOLD, cnt: 1e6 });
  p.settle();
  p.open(() => window.Open(p.mgr.allRune[0]!));
  expect(window.ui.btnSave.disabled).toBe(true);
  luck(0.99);
  for (let n = 0; n < 3; n++) {
    p.slowly(() => {
      p.tap(window.ui.btnRoll);
      p.step(1100);
    });
    p.settle();
    expect(window.ui.btnRoll.disabled).toBe(true); // a tap that comes late would lose what nobody has seen
    // The button is held back for a while after the answer, so the next round has to wait this out
    // before it taps again.
    p.step(1100);
  }
  // Three recasts have moved the counter to 3, yet the rune still has its old values; the two new
  // ones lie in tmpattrs, which is what makes saving possible.
  expect([attack(), p.mgr.allRune[0]?.tmpattrs.length, window.ui.labPro.text, window.ui.btnSave.disabled]).toEqual([
    before,
    2,
    '3/20',
    false,
  ]);
  window.TurnOff();
  p.enter();
  p.step(3000);
  p.open(() => window.Open(p.mgr.allRune[0]!));
  // Read before saving, because saving moves these values into attrs and empties tmpattrs.
  const waiting = p.mgr.allRune[0]?.tmpattrs.map(({ value }) => value);
  // The answer to the save is lost with the connection. The player must still end up with the new
  // values, and the line he gets says that the action before the break was completed.
  p.cut(() => p.tap(window.ui.btnSave));
  p.step(2000);
  expect([attack(), p.mgr.allRune[0]?.tmpattrs, p.lines.at(-1)]).toEqual([waiting, [], '断线前的操作已经完成']);
});
test('a rune that has broken through becomes what the player says, once each place has something', () => {
  const p = carrying(TRUE);
  const window = LayBookChongZhu.getMe();
  const rune = () => p.mgr.allRune[0]!;
  p.player.give({ id: CHOSEN_ATTRS, cnt: 1 }, { id: CHOSEN_SKILLS, cnt: 1 });
  p.settle();
  p.open(() => window.Open(rune()));
  const choice = ManagerRuneSkill.getMe();
  p.tap(window.ui.checkItem1);
  p.tap(window.ui.btnPick);
  p.step(500);
  // Tapped out of order on purpose: the rune's skills must come in the order of the taps, not in
  // that of the list.
  for (const n of [2, 0]) p.tap(choice.ui.listSkill.cell(n));
  const wanted = [2, 0].map((n) => choice.ui.listSkill.array[n]?.skill.id);
  p.tap(choice.ui.btnComp);
  p.step(500);
  p.tap(window.ui.btnSave);
  p.step(500);
  expect([rune().skills.map(({ dwBaseId }) => dwBaseId), p.player.count(CHOSEN_SKILLS)]).toEqual([wanted, 0]);
  p.tap(window.ui.tabChange.items[1]);
  p.tap(window.ui.checkItem1);
  // With nothing chosen for the two places yet, neither button may be used.
  expect([window.ui.btnRoll.disabled, window.ui.btnSave.disabled]).toEqual([true, true]);
  for (const n of [0, 1]) {
    p.tap(window.ui.listSelAttr.cell(n)?.ui.btnChoose);
    p.step(500);
    // Cell 0 for the first place and cell 3 for the second, which are the attribute types 1 and 4
    // expected below.
    p.tap(AttrOptions.getMe().ui.listSelAttr1.cell(3 * n));
    p.step(500);
  }
  p.cut(() => p.tap(window.ui.btnSave));
  p.step(500);
  expect([rune().attrs.map(({ type }) => type), p.player.count(CHOSEN_ATTRS)]).toEqual([[1, 4], 0]);
  expect(window.ui.btnSave.disabled).toBe(true); // there is nothing more to save
});

test('refining shows what it has brought, also while the player says what it is to be', () => {
  const p = carrying(SIMA, BLANK);
  const window = LayBookChongZhu.getMe();
  p.player.give({ id: CHOSEN_ATTRS, cnt: 1 }, { id: WASH, cnt: 99 }, { res: GOLD, cnt: 1e6 });
  p.settle();
  // Looked up by its id, since the bag holds SIMA too.
  p.open(() => window.Open(p.mgr.allRune.find(({ baseid }) => baseid === BLANK)!));
  p.tap(window.ui.tabChange.items[2]);
  p.tap(window.ui.labCostName);
  for (const n of [0, 1]) {
    p.tap(window.ui.listSelAttr.cell(n)?.ui.btnChoose);
    p.step(500);
    p.tap(AttrOptions.getMe().ui.listSelAttr1.cell(1));
    p.step(500);
  }
  // The word looked for means "random". After both places have been chosen, no row may still
  // promise a random result.
  expect(window.ui.listAttrs.array.map(({ next }) => String(next).includes('随机'))).toEqual([false, false]);
  p.tap(window.ui.btnRoll);
  p.step(1100);
  // If the list is hidden, the left side is false and the match fails, so this checks that the
  // result is on show as well as its contents. The array must have exactly two rows.
  expect(window.ui.listAttrs.shown() && window.ui.listAttrs.array).toMatchObject([{ next: { value: expect.any(Number) } }, {}]);
});
test('wish points become a rune as often as they reach, one right after the other', () => {
  const p = carrying();
  const panel = RuneFreePanel.getMe();
  // Enough for two wishes with one point over, which is the 1 expected as the score at the end.
  p.player.set(WealthDefine.WT_TIANSHUSCORE, 2 * wishPrice() + 1);
  p.settle();
  const wish = () => {
    p.open(() => panel.TurnOn());
    p.tap(panel.ui.btnChange);
  };
  // Stands in for the window that shows what was won, so that its calls can be counted and read.
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  p.cut(wish);
  p.step(500);
  expect(OpenLay.mock.calls).toMatchObject([[[{ id: BLANK, cnt: 1 }], {}]]); // whose answer is lost learns what it has brought
  wish();
  p.step(500);
  expect([p.bag().length, p.mgr.score]).toEqual([2, 1]);
  // what a rune with chosen skills costs is the server's affair
  p.open(() => panel.TurnOn());
  p.tap(panel.ui.btnChoose);
  const { ui } = ManagerRuneSkill.getMe();
  for (const n of [0, 1]) p.tap(ui.listSkill.cell(n));
  p.tap(ui.btnComp);
  // The line says that there are not enough wish points: a single one is left by now.
  expect(p.lines.at(-1)).toBe('许愿值不足');
});

test('a wish waits for runes that are being merged: a new rune is the answer to both', () => {
  const p = carrying(SIMA, SIMA, SIMA);
  const page = LayBookMerage.getMe();
  fake('s_Bag', {});
  p.player.give({ res: GOLD, cnt: 1e6 });
  p.player.set(WealthDefine.WT_DENGJI, 60);
  // Just enough for one wish, so that a refusal below cannot come from a lack of points.
  p.player.set(WealthDefine.WT_TIANSHUSCORE, wishPrice());
  p.settle();
  p.open(() => page.TurnOn());
  for (const n of [0, 1, 2]) p.tap(page.ui.listBag.cell(n));
  p.sent();
  // The answer to the merge is still on its way when the wish is tapped, 400 after it was sent.
  p.slowly(() => {
    p.tap(page.ui.btnFruitCom);
    p.step(200);
    p.tap(page.ui.btnWish);
    p.step(200);
    p.tap(RuneFreePanel.getMe().ui.btnChange);
  });
  // Command 3.85 must not have gone out, and the one line told asks the player to wait.
  expect([p.sent().some(([cmd]) => cmd === '3.85'), p.lines]).toEqual([false, ['网络不稳定，请稍候']]);
});

test('runes of one quality are merged, or lost for something else; what has gone leaves the choice', () => {
  const p = carrying(SIMA, SIMA, SIMA, SIMA, SIMA, SIMA, SIX);
  const page = LayBookMerage.getMe();
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  fake('s_Bag', {});
  p.player.give({ res: GOLD, cnt: 1e6 });
  p.player.set(WealthDefine.WT_DENGJI, 60);
  p.settle();
  p.open(() => page.TurnOn());
  const chosen = () => page.ui.listBag.array.filter((one) => one.chosen).length;
  for (const n of [0, 1, 2, 3, 4, 5]) p.tap(page.ui.listBag.cell(n));
  // Six cells were tapped, but the sixth is refused with the line that at most 5 runes can be put
  // in.
  expect({ most: chosen(), told: p.lines.at(-1) }).toEqual({ most: 5, told: '最多放入5个符文' });
  p.tap(page.ui.btnDecrease);
  p.tap(page.ui.btnDecrease);
  p.tap(page.ui.btnAuto);
  // After two taps on btnDecrease, btnAuto fills in 3 runes instead of 5, at a chance of 54%.
  expect([page.ui.labSucRate.text, chosen()]).toEqual(['54%', 3]);
  // 0.99 lies above the 54%, so this merge fails: three of the six SIMA are gone, and the window
  // for gains opens with a description.
  luck(0.99);
  p.tap(page.ui.btnFruitCom);
  expect([p.bag(), page.ui.btnFruitCom.disabled, OpenLay.mock.lastCall?.[1]]).toMatchObject([
    [SIX, SIMA, SIMA, SIMA],
    true,
    { desc: expect.any(String) },
  ]);
  // 0 lies below any chance above zero, so this merge succeeds. One more decrease leaves 2 runes
  // to put in: of three SIMA one remains, and 800022 is new.
  luck(0);
  p.tap(page.ui.btnDecrease);
  p.tap(page.ui.btnAuto);
  p.tap(page.ui.btnFruitCom);
  p.step(600);
  expect([p.bag(), OpenLay.mock.calls.length, p.mgr.score]).toEqual([[SIX, 800022, SIMA], 2, 25]);

  const skills = RuneSkillPanel.getMe();
  sample(TplRuneSkill, { index: 90, id: 85013, lev: 2, quality: 2, type: 0 }, { index: 91, id: 85013, lev: 3, quality: 5, type: 0 });
  p.tap(page.ui.btnSkill);
  p.step(500);
  p.tap(skills.ui.tabSkill.items[1]);
  // The better quality goes first although its id is the highest; among equals the ids ascend.
  expect(skills.ui.listSkill.array.map(({ skill, badge }) => `${badge?.[1]} ${skill.dwBaseId}`)).toEqual([
    '极 85013',
    '良 85011',
    '良 85012',
    '良 85013',
  ]);
  p.tap(skills.ui.tabSkill.items[4]);
  expect([skills.ui.tabSkill.items[4]?.label, skills.ui.listSkill.array.length]).toEqual(['5级', 1]);
});

test('a worn rune breaks through by two others, rises by a star, devours the rest, and keeps its place', () => {
  const p = carrying(SUN, SUN, SUN, SIX, SIMA, SIMA);
  const panel = LayBookBreak.getMe();
  const list = MgrBookChangeList.getMe();
  const [first] = p.mgr.allRune;
  // Asked for anew each time, as the worn rune may be another object after an action.
  const rune = () => p.hero().rune[0]!;
  p.player.give({ res: GOLD, cnt: 1e6 }, { id: WASH, cnt: 999 }, { id: SUPER, cnt: 9 });
  p.settle();
  wear(first!.onlyid, 0);
  p.settle();
  p.press(rune(), 'btnCom');
  p.tap(panel.ui.btnBreak);
  // Without materials the tap must only bring the line that asks for 2 of them.
  expect(p.lines.at(-1)).toBe('请放入2个突破材料');
  p.tap(panel.ui.imgItem1);
  for (const n of [0, 1]) p.tap(list.ui.listBag.cell(n)?.ui.state);
  p.tap(list.ui.btnSure);
  p.step(500);
  p.tap(panel.ui.btnBreak);
  // The two other SUN were used up, and the worn one has become TRUE without leaving the hero.
  expect([rune().baseid, p.bag()]).toEqual([TRUE, [SIX, SIMA, SIMA]]);

  const stars = RuneIntensPanel.getMe();
  const attrs = rune().attrs.length;
  p.press(rune(), 'btnCuiLian');
  p.tap(stars.ui.btnUpgrade);
  // The first star adds an attribute; the loop below therefore compares attrs + 1 values.
  expect([rune().tpl?.star, rune().attrs.length]).toEqual([1, attrs + 1]);
  const values = () => rune().attrs.map(({ value }) => value);
  for (const star of [2, 3]) {
    // A row without next falls back on now, so an attribute that stays as it is counts as promised
    // at its present value. Rows beyond the rune's own attributes are cut off.
    const promised = stars.ui.listAttrs.array.map(({ now, next = now }) => typeof next === 'object' && next.value).slice(0, attrs + 1);
    const before = values();
    p.step(1100);
    p.tap(stars.ui.btnUpgrade);
    // The second star raises at least one value and the third raises none, but both must bring
    // exactly what the window had promised.
    expect([rune().tpl?.star, values(), values().some((value, n) => value > before[n]!)]).toEqual([star, promised, star === 2]);
  }
  stars.TurnOff();

  const feeding = RuneFeeding.getMe();
  const recast = LayBookChongZhu.getMe();
  p.press(rune(), 'btnRoll');
  // The same object, not an equal one: the window must work on the worn rune itself.
  expect(recast.rune).toBe(rune());
  recast.TurnOff();
  p.press(rune(), 'btnInten');
  // The reverse of the bag's order, with the least rune first, so that what is cheapest to lose is
  // at hand.
  expect(feeding.ui.listBag.array.map(({ rune: { baseid } }) => baseid)).toEqual([SIMA, SIMA, SIX]);
  p.tap(feeding.ui.btnAuto);
  p.tap(feeding.ui.btnInten);
  // btnAuto took both SIMA and spared SIX; their experience made level 1, and the rune is still in
  // place 0.
  expect([rune().lev, rune().pos, p.bag()]).toEqual([1, 0, [SIX]]);
  addRune(p.player.me, SUN);
  p.step(500);
  p.tap(feeding.ui.listBag.cell(1));
  p.tap(feeding.ui.btnInten);
  // Feeding the SUN just added opens a box to confirm first, and until that is answered the bag
  // stays whole.
  expect([stageMgr.GetOpenedLay('tongyongquerenkuang1') !== undefined, p.bag()]).toEqual([true, [SUN, SIX]]);
});

test('runes are taken apart for what was announced, each chosen by the player, with a word of those that have risen or are rare', () => {
  const p = carrying(SIX, SIMA, TRUE);
  const picker = ItemPicker.getMe();
  // For a skill cnt is its level, so this is SUN's first skill one level higher than the table
  // gives it, enough to count as rare.
  const skills = Parse2Itm(row(TblRuneAttr, SUN)?.skills[0] ?? '').map(({ id, cnt }) => ({ id, cnt: cnt + 1 }));
  addRune(p.player.me, SUN, 1, madeRune(SUN, 0, [], skills.slice(0, 1)).dattrs[0]);
  p.press(p.mgr.allRune[0]!, 'btnResolve');
  // Together with the rune whose tip was pressed these make three, so one of the four runes is
  // left.
  for (const nth of [0, 1]) p.tap(picker.ui.listCost.cell(nth));
  // No automatic choice is offered here, so nothing goes but what the player tapped himself.
  expect(picker.ui.btnAuto.visible).toBe(false);
  p.tap(picker.ui.btnSure);
  p.step(500);
  const { ui } = LayReturns.getMe();
  expect(ui.labDesc.source).toMatch(/孙子兵法（极品技能）.*孙子兵法·真（突破）/);
  p.tap(ui.btnDone);
  expect([p.bag(), p.player.count(WASH)]).toEqual([[SIMA], 120]);
});

test('while their event is on, a recast is cheaper', () => {
  // The event has to be running before the player comes in.
  hold({ mainID: 1, type: ActivityDefine.AD_ZHUBAORANK });
  const p = carrying(SUN);
  const window = LayBookChongZhu.getMe();
  fake('s_ZhuBaoMgr', { opened: true });
  p.player.give({ id: WASH, cnt: 99 }, { res: GOLD, cnt: 1e6 });
  p.settle();
  p.open(() => window.Open(p.mgr.allRune[0]!));
  // The source may be a single entry or a list; flat makes both a list, of which the first is the
  // item.
  const price = [window.ui.boxCost.dataSource].flat()[0];
  p.tap(window.ui.btnRoll);
  // The rebate rounds down: 8 times 0.9 is 7.2, so 7 are taken, and 99 less 7 leaves 92.
  expect([price, p.player.count(WASH)]).toMatchObject([{ cost: 7 }, 92]);
});

test("a tip tells of somebody else's rune, too; of the player's own only as long as he has it", () => {
  const p = carrying(SUN);
  const tip = RuneTips.getMe();
  const own = p.mgr.allRune[0]!;
  // Made with an onlyid that is not in the player's bag, as a rune of another player would be.
  const his = new SkyBook({ ...p.mgr.RndData(SIMA, 0)!, onlyid: 987654 });
  const after = [own, his].map((rune) => {
    p.open(() => tip.open({ index: 0, info: rune }, rune === own));
    // The server now lists no runes at all, so the player's own one has gone and its tip must
    // close, while the other tip is not concerned.
    p.push('3.33', { amulets: [] });
    return tip.isOpen;
  });
  expect(after).toEqual([false, true]);
});

test('a skill that unfolds in a tip moves the next one down; folded, it ends in dots', () => {
  const p = carrying();
  const [long, other] = [85032, 85033];
  const [rune] = addRune(
    p.player.me,
    BLANK,
    1,
    madeRune(
      0,
      0,
      [],
      [long, other].map((id) => ({ id, cnt: 1 })),
    ).dattrs[0],
  );
  const tip = RuneTips.getMe();
  // Found by onlyid, which tells this rune from others with the same base id.
  p.open(() => tip.open({ index: 0, info: p.mgr.allRune.find(({ onlyid }) => onlyid === rune?.onlyid)! }));
  const { listSkill } = tip.ui;
  const [first, next] = [listSkill.cell(0)!, listSkill.cell(1)!];
  // The text is split into runs by its formatting, so they are joined before looking at its end.
  const told = () => first.ui.htmlDesc.content.runs.map(({ text }) => text).join('');
  // Taken before the arrow is tapped, to compare with the unfolded tip.
  const height = tip.view?.height ?? 0;
  expect([told().endsWith('…'), first.ui.htmlDesc.content.runs[0]?.ink.size]).toEqual([true, first.ui.htmlDesc.font.size]);
  p.tap(first.ui.arrow);
  expect([told().endsWith('…'), next.y >= first.y + first.height, (tip.view?.height ?? 0) > height]).toEqual([false, true, true]);
  // The list must grow to the lower edge of its last cell, or what lies beneath would overlap it.
  expect(listSkill.height).toBe(next.y + next.height);
});
