import { expect, test } from 'vitest';
import { TplFeatureUp } from '#gen/tables';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { EntityCardMgr, GlobalData, row, sendOnce, stageMgr, TipItm } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { skinServer } from './skins.stand.ts';
import { TipHeroFashion } from './TipHeroFashion.ts';
import { TipsFeatureCollect } from './TipsFeatureCollect.ts';
import { TipsFeatureUp } from './TipsFeatureUp.ts';

const DRAGON = 2003001;
const FOR_A_WEEK = 2003002;
/** Of another hero. */
const ELSEWHERE = 2001001;
/**
 * Skin 2003001 has the item 435003001.
 */
const itemOf = (skin: number) => 433_000_000 + skin;
function dressing() {
  const p = play(TipHeroFashion.getMe, skinServer);
  p.player.recruit(heroId(2003, 5), { lev: 30 });
  p.settle();
  const hero = EntityCardMgr.getMe().Cards[0]!;
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
    p.step(1000);
  };
  const look = (n: number) => p.mgr.ui.listSkins.cell(n);
  // The dialog is looked up at the moment of the call, so this must follow the step that opens it.
  const agree = () => tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  p.mgr.open({ card: hero });
  p.step(1000);
  // An asterisk marks the worn row; the row without a skin, the hero's own look, reads '本来'.
  return { p, hero, tap, look, agree, seen: () => p.ui.listSkins.array.map(({ tpl, worn }) => `${tpl?.name ?? '本来'}${worn ? '*' : ''}`) };
}

test('a skin is activated by its item, worn and raised; it dresses all heroes of its kind and makes them stronger', () => {
  const { p, hero, tap, look, agree, seen } = dressing();
  const plain = hero.Cp;
  const model = hero.ModelUI;
  expect(seen()).toEqual(['本来*', '银枪白龙']);
  tap(look(1));
  tap(p.ui.btnGet);
  expect(p.lines.at(-1)).toBe('该时装暂无获取途径');
  p.player.give({ id: itemOf(DRAGON), cnt: 1 }, { id: 433000, cnt: 10 });
  tap(p.ui.btnGet);
  agree();
  expect(hero.Cp).toBeGreaterThan(plain);
  tap(p.ui.btnDone);
  expect([seen(), hero.ModelUI === model]).toEqual([['本来', '银枪白龙*'], false]);

  // Taken with the skin already on, so that the later comparison measures the raise alone.
  const worn = hero.Cp;
  const up = TipsFeatureUp.getMe();
  expect(p.mgr.ChkCardRD(hero)).toBe(true);
  tap(p.ui.btnUP);
  // Before the first raise nothing is gained yet: each value is 0 and the next one comes from the
  // row of level 1.
  expect(up.ui.listAttrs.array).toMatchObject(
    row(TplFeatureUp, { fID: DRAGON, lev: 1 })!.attr.map((a) => ({ value: 0, nextValue: a.value })),
  );
  tap(up.ui.btnIntens);
  expect([up.ui.labLev.text, hero.Cp > worn, p.mgr.ChkCardRD(hero)]).toEqual(['1级 → 2级', true, false]);
  tap(up.ui.btnCollect);
  expect(TipsFeatureCollect.getMe().ui.listRank.array.map(({ reached }) => reached)).toEqual([true, false, false, false, false, false]);
  TipsFeatureCollect.getMe().TurnOff();
  up.TurnOff();
  tap(p.ui.btnOff);
  expect([seen(), hero.ModelUI === model]).toEqual([['本来*', '银枪白龙'], true]);

  p.player.give({ id: itemOf(DRAGON), cnt: 1 }); // another one is not used up for nothing
  p.settle();
  // Sent without going through the window, so that the refusal comes from the server's side.
  sendOnce('2.63', { itemid: GlobalData.GetBag.getItemByBaseId(itemOf(DRAGON))!.i64Id });
  p.settle();
  expect([p.player.count(itemOf(DRAGON)), p.lines.at(-1)]).toEqual([1, '已永久拥有该时装']);
});

test('a skin and its variant make nobody stronger than one of them', () => {
  const { p, hero } = dressing();
  // Each push replaces the whole list: an end time of 0 means the skin lasts, any other is a
  // second on the server's clock.
  const power = (...skins: number[]) => {
    p.push('2.62', {
      cardselects: skins.map((itemid) => ({ itemid, itemcount: itemid === FOR_A_WEEK ? Math.ceil(GlobalData.SvrSecs) + 7200 : 0 })),
    });
    p.step();
    return hero.Cp;
  };
  expect(power(DRAGON, FOR_A_WEEK)).toBe(power(FOR_A_WEEK, ELSEWHERE)); // the collection is as large
});

test('a skin for some days takes the place of the one that lasts, and is lost when they are over', () => {
  const { p, hero, tap, look, agree, seen } = dressing();
  const plain = hero.Cp;
  p.player.give({ id: itemOf(FOR_A_WEEK), cnt: 1 });
  p.push('2.62', { cardselects: [{ itemid: FOR_A_WEEK, itemcount: Math.ceil(GlobalData.SvrSecs) + 7200 }] });
  p.step();
  expect(seen()).toEqual(['本来*', '银枪白龙·七日']);
  tap(look(1));
  const dressed = hero.Cp;
  // Of the 7200 seconds about two have gone by in the steps around the tap, which leaves 1 hour,
  // 59 minutes and some seconds.
  expect([p.ui.btnDone.visible, p.ui.labTime.text, dressed > plain]).toEqual([true, '01小时59分', true]);
  // Past the end without any message: the buttons must change by the clock alone.
  p.step(7202_000);
  p.step(1000);
  expect([p.ui.btnDone.visible, p.ui.btnGet.visible]).toEqual([false, true]);
  p.push('2.62', { cardselects: [{ itemid: FOR_A_WEEK, itemcount: Math.floor(GlobalData.SvrSecs) - 1 }] });
  p.step();
  expect([p.ui.btnDone.visible, p.ui.btnGet.visible, p.ui.labTime.text, hero.Cp < dressed]).toEqual([false, true, '7天00小时', true]);
  tap(p.ui.btnGet);
  agree();
  // Taken after activation but before wearing, so it is the plain model that must return after
  // seven days.
  const model = hero.ModelUI;
  tap(p.ui.btnDone);
  const worn = hero.ModelUI;
  p.nextDay(7);
  p.step(1000);
  expect([worn === model, hero.ModelUI === model, seen()]).toEqual([false, true, ['本来*', '银枪白龙·七日']]);
});
test('whoever has a skin for good, worn or in his bag, is asked before one that ends is used up', () => {
  const { p, agree } = dressing();
  // Asked for both skins, as owning one for good counts for its variant too.
  const owned = () => [DRAGON, FOR_A_WEEK].map((skin) => p.mgr.isForGood(skin));
  const use = (skin: number) => {
    p.player.give({ id: itemOf(skin), cnt: 1 });
    p.settle();
    TipItm.getIns().Open(GlobalData.GetBag.getItemByBaseId(itemOf(skin))!, true);
    p.step(1000);
    p.tap(TipItm.getIns().ui.btnUse);
    p.settle();
    return p.player.count(itemOf(skin));
  };
  expect([use(FOR_A_WEEK), owned()]).toEqual([0, [false, false]]);
  expect([use(DRAGON), owned()]).toEqual([0, [true, true]]);
  // Still 1, because the question is open and nothing is spent until `agree`.
  expect(use(FOR_A_WEEK)).toBe(1);
  agree();
  expect(p.player.count(itemOf(FOR_A_WEEK))).toBe(0);
  // The empty list takes all skins away, so the answer below rests on the item in the bag.
  p.push('2.62', {});
  p.player.give({ id: itemOf(DRAGON), cnt: 1 });
  p.settle();
  expect(owned()).toEqual([true, true]);
});
