import { expect, test, vi } from 'vitest';
import type { tishi5UI } from '#gen/ui';
import { EntityCardMgr, GlobalRef, send, stageMgr } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { wearing } from '../../heroes/heroes/wear.ts';
import '../../items/bag/index.ts';
import '../worn/index.ts';
import './index.ts';
import { LayLingShiChange } from './LayLingShiChange.ts';
import { MgrLingShiOp } from './MgrLingShiOp.ts';
import { ornaments } from './ornaments.stand.ts';
import { IDENTIFY } from './works.ts';

const DUST = 400109;
const WASH = 400105;
const [JADE, VIOLET] = [280001, 280002];

/** A hero of ten stars, and a jade and a violet hairpin in the bag. */
function dressed(...wear: number[]) {
  const p = play(MgrLingShiOp.getMe, ornaments);
  p.player.recruit(heroId(1001, 10), { lev: 200 });
  p.player.give({ id: JADE, cnt: 1 }, { id: VIOLET, cnt: 1 }, { id: DUST, cnt: 500 }, { id: WASH, cnt: 99 }, { id: 400108, cnt: 99 });
  p.settle();
  const hero = () => EntityCardMgr.getMe().Cards.at(-1)!;
  const list = LayLingShiChange.getMe();
  const worn = () => hero().lsitms.map(({ baseid, intenlv }) => [baseid, intenlv]);
  fake('MgrHeroLay', { currID: hero().OnlyID, card: hero(), refresh: () => {} });
  // Works on a copy of the items, as using one changes the bag that is being walked through.
  for (const { i64ItemID, dwBaseID } of [...p.player.bag.items().values()])
    if (dwBaseID === JADE || dwBaseID === VIOLET) send('2.21', { i64id: i64ItemID });
  for (const id of wear) {
    p.open(() => list.open({ index: 0 }));
    // Looks the stone up by its kind, because its row depends on how the list is sorted.
    p.tap(list.ui.listEquip.cells.find((cell) => cell.dataSource?.info.baseid === id)?.ui.use);
    p.step(500);
  }
  return Object.assign(p, { hero, list, worn });
}

test('one key puts ornaments only on heroes who have places for them', () => {
  const p = dressed(VIOLET);
  for (const star of [5, 7]) p.player.recruit(heroId(1001, star), { lev: 200 });
  p.settle();
  // The jade is what remains in the bag. It does not beat the violet on the first hero, asks for
  // more stars than the second has, and fits the third.
  expect(EntityCardMgr.getMe().Cards.map((hero) => [hero.Star, wearing(hero).better])).toEqual([
    [10, false],
    [5, false],
    [7, true],
  ]);
});
test('a hero wears the ornaments of the bag, one at a place, and is stronger by them', () => {
  const p = dressed(JADE);
  // Taken with the jade already on, so the later comparison is between the two stones, not between
  // one and none.
  const before = p.hero().Cp;
  expect([p.worn(), p.list.isOpen, GlobalRef.s_Bag?.GetLingshiBag().length]).toEqual([[[JADE, 0]], false, 1]);
  p.open(() => p.list.open({ index: 0, equip: p.hero().lsitms[0] }));
  expect(p.list.ui.listEquip.cell(0)?.ui.tip.visible).toBe(true);
  p.tap(p.list.ui.listEquip.cell(0)?.ui.use);
  // Both stones belong to the same place, so the violet takes the jade's instead of joining it.
  expect([p.worn(), p.hero().Cp > before]).toEqual([[[VIOLET, 0]], true]);
  p.step(500);
  p.open(() => p.list.open({ index: 0, equip: p.hero().lsitms[0] }));
  p.tap(p.list.ui.boxEquip.ui.drop);
  // The jade came back at the exchange and the violet now, which makes two.
  expect([p.worn(), GlobalRef.s_Bag?.GetLingshiBag().length]).toEqual([[], 2]);
});
test('what refining brings waits until it is kept, also over a new login; another try asks first', () => {
  const p = dressed(JADE);
  const values = () => p.hero().lsitms[0]?.attr?.exattrs.map(({ attrvalue }) => attrvalue);
  p.open(() => p.mgr.open({ info: p.hero().lsitms[0]! }));
  p.tap(p.ui.btnUpgrade);
  p.step(500);
  expect(p.worn()).toEqual([[JADE, 1]]);
  p.tap(p.ui.tabStrong.items[1]);
  const before = values();
  p.tap(p.ui.listAttrs.cell(1)?.ui.lock);
  // Each throw now gives its highest result: floor(0.99 * 4) = 3 picks the last attribute, with
  // step 2, and floor(0.99 * 5) = 4 its fifth roll. At two stars that is 5 * 2 * 2 = 20, the value
  // expected at the end.
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  p.tap(p.ui.btnUpgrade);
  p.step(500);
  const resting = () => [p.ui.btnUpgrade.disabled, p.ui.BtnSave.disabled];
  expect([values(), p.ui.BtnSave.visible, resting()]).toEqual([before, true, [true, true]]); // nobody has seen it yet
  p.step(1500);
  expect(resting()).toEqual([false, false]);
  // The result waits on the server's stone, so the new login has to bring it back.
  p.enter();
  p.step(3000);
  p.tap(p.ui.btnUpgrade);
  p.step(500);
  // Trying again would overwrite the waiting result, hence the question. The same dialog is used
  // again below for the refusal.
  const question = stageMgr.GetOpenedLay('tishi5')?.ui as tishi5UI | undefined;
  p.slowly(() => p.tap(question?.btnConfirm));
  expect(p.ui.BtnSave.disabled).toBe(true); // what stands there is the last result
  p.settle();
  p.step(3000);
  p.tap(p.ui.btnUpgrade);
  p.step(500);
  p.tap(question?.btnCancel);
  p.step(500);
  // The connection breaks while the result is being kept; the line checked next tells that the
  // work was done all the same.
  p.cut(() => p.tap(p.ui.BtnSave));
  p.step(2000);
  expect(p.lines.at(-1)).toBe('断线前的操作已经完成');
  expect({ rolled: values()?.[0], spared: values()?.[1], waits: p.ui.BtnSave.visible }).toEqual({
    rolled: 20,
    spared: before?.[1],
    waits: false,
  });
});
test('an ornament of a higher kind keeps its level; what refining is to spare is no matter of other works', () => {
  const p = dressed(JADE);
  p.open(() => p.mgr.open({ info: p.hero().lsitms[0]! }));
  p.tap(p.ui.btnUpgrade);
  p.step(500);
  p.tap(p.ui.tabStrong.items[1]);
  p.tap(p.ui.listAttrs.cell(1)?.ui.lock);
  p.tap(p.ui.tabStrong.items[3]);
  // Empties the record of requests, so that the next look holds only the upgrade.
  p.sent();
  p.tap(p.ui.btnUpgrade);
  // The lock chosen on the refining tab must not travel along: -1 means that nothing is locked.
  expect(p.sent()).toMatchObject([['3.168', { optype: 0, parm: -1 }]]);
  p.step(1500);
  // The violet is the jade's next kind, and the level gained before is still there.
  expect(p.worn()).toEqual([[VIOLET, 1]]);
});
test('only what has risen can have risen by far', () => {
  const p = dressed(JADE);
  const stone = p.hero().lsitms[0]!;
  const change = (attrvalue: number) => ({ ...stone.attr!.baseattr!, attrvalue });
  p.open(() => p.mgr.open({ info: stone }));
  p.tap(p.ui.tabStrong.items[2]);
  p.push('3.159', { ls: { ...stone, unsavejd: { baseattr: change(-50), exattrs: [change(7), change(0)] } } });
  // Marks all three rows as struck, though one falls and one stays the same; only the row that
  // rises by 7 may show the mark of a great rise.
  const bighited = [{ bigrandtype: 0 }, { bigrandtype: 1, idx: 0 }, { bigrandtype: 1, idx: 1 }];
  p.push('3.169', { query: { optype: IDENTIFY.optype, lsoid: stone.onlyid }, bighited });
  p.step();
  expect(p.ui.listAttrs.array.map(({ mark }) => mark)).toEqual(['img_downjt2.png', 'jt_up2.png', undefined]);
  // A million lies above the limits, so isPerfect holds and identifying has no price.
  p.push('3.159', { ls: { ...stone, attr: { baseattr: change(1e6), exattrs: [change(1e6)] } } });
  p.push('3.169', { query: { optype: IDENTIFY.keep!, lsoid: stone.onlyid } });
  p.step();
  expect([p.ui.btnUpgrade.disabled, p.ui.labFull.text]).toEqual([true, '属性已满']); // it could only fall
  p.tap(p.ui.tabStrong.items[0]);
  // The arrow for a fall belongs to identifying and must not linger in cells that another tab uses
  // again.
  expect(p.ui.listAttrs.cells.map(({ ui }) => ui.to.skin)).not.toContain('img_downjt2.png');
});
