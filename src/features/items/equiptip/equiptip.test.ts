import { expect, test } from 'vitest';
import { TblEquip, TblItem } from '#gen/tables';
import { EntityItem, GlobalData, gearRows, ItemEm, itemTips, set, suitCount } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../gear/worn/index.ts';
import { LayEquipChange } from '../../gear/worn/LayEquipChange.ts';
import './index.ts';
import { EquipTipTuPo, TipEquips } from './TipEquips.ts';

const SWORD = 110051;
const LORDS = 150021;
const DIVINE = 160001;
const ARTIFACT = 1;
const TREASURE = 2;
// Both rows have index 5, so subType alone tells the treasure from the artifact.
sample(TblItem, { id: ARTIFACT, type: 1, subType: 4 }, { id: TREASURE, type: 1, subType: 2 });
sample(TblEquip, { id: ARTIFACT, index: 5 }, { id: TREASURE, index: 5 });
/**
 * settle() lets the gift arrive before the bag is searched; the caller gets the running play with
 * the piece added to it.
 */
function owning(id: number) {
  const p = play(TipEquips.getMe, player);
  p.player.give({ id, cnt: 1 });
  p.settle();
  return Object.assign(p, { piece: GlobalData.GetBag.getItemByBaseId(id)! });
}

/** Grades of what is worn; those of divine weapons are negative. */
test.each([
  [
    [5, 5, 3, 3],
    [2, 2, 0, 0],
  ],
  [
    [5, 5, 5, 3],
    [3, 3, 3, 0],
  ],
  [
    [5, 5, -7, -8],
    [4, 4, 1, 1],
  ],
  [
    [-7, -8, -8, -9],
    [4, 0, 0, 0],
  ],
  [
    [2, 3, 4, 5],
    [1, 1, 1, 1],
  ],
])('a hero who wears %j has suits of %j', (grades, counts) => {
  // A grade serves as the suitID too, sign included, so equal numbers share a suit. -7 becomes
  // grade 7 in suit -7 with the subtype of divine weapons, and the place in the array is the slot.
  const worn = grades.map(
    (grade) =>
      ({
        baseInfo: { subType: grade < 0 ? ItemEm.ItemEm_Sub_Shenbing : 1 },
        equipInfo: { grade: Math.abs(grade), suitID: grade },
      }) as EntityItem,
  );
  expect(worn.map((piece) => suitCount(piece, (slot) => worn[slot]))).toEqual(counts);
});
test.each([
  ['in the bag', SWORD, TipEquips, true, 'btnSell btnTrans'],
  ['worn', SWORD, TipEquips, false, 'btnOff btnChange btnTrans'],
  ["a lord's, in the bag", LORDS, TipEquips, true, 'btnLordSold btnLordSoldAll'],
  ["a lord's, worn", LORDS, TipEquips, false, ''],
  ['being worked on', SWORD, EquipTipTuPo, true, ''],
])('a piece %s offers what can be done with it there', (_, id, Tip, fromBag, offered) => {
  const { piece, settle } = owning(id);
  const tip = Tip.getMe();
  tip.Open(piece, true, fromBag);
  settle();
  // btnInlay is left out of the comparison. Names are joined in the order of the box's children,
  // so the expected strings depend on that order.
  const buttons = tip.ui.boxBtn.children.filter((button) => button.shown() && button !== tip.ui.btnInlay);
  expect(buttons.map(({ name }) => name).join(' ')).toBe(offered);
});
test("the suit of somebody else's hero counts what he wears", () => {
  owning(SWORD);
  // Slots 0 and 1 hold a sword, so he wears two: enough for the first line of the suit to be
  // active, not for the second.
  const FindEquip = (slot: number) => (slot < 2 ? new EntityItem(SWORD) : undefined);
  fake('MgrCardInfo', { isOpen: true, FindEquip });
  const tip = TipEquips.getMe();
  tip.Open(set(new EntityItem(SWORD), { i64Id: 99 }), false, false, true, 7);
  expect(tip.ui.listSuitAttr.array.map(({ active }) => active)).toEqual([true, false]);
  expect(tip.ui.boxItem.ui.num.text).toBe(''); // what the player has of it is not what he looks at
});
test('artifacts and spirit treasures have tips of their own', () => {
  const opened: string[] = [];
  const tip = (name: string) => ({ Open: () => void opened.push(name) });
  owning(SWORD);
  fake('LayGodWeapon', tip('artifact'));
  fake('TipLingBao', tip('treasure'));
  for (const told of [SWORD, ARTIFACT, TREASURE].map((id) => new EntityItem(id)))
    itemTips.of(ItemEm.ItemEm_Wuqi)?.(told, { told, canOper: false, hide: true });
  expect([TipEquips.getMe().isOpen, opened]).toEqual([true, ['artifact', 'treasure']]);
});
test('a piece is taken off once, from the hero who is shown', () => {
  const p = owning(SWORD);
  fake('MgrHeroLay', { currID: 7 });
  p.mgr.Open(p.piece, true, false);
  p.step(1000);
  p.tap(p.ui.btnChange);
  expect(LayEquipChange.getMe()).toMatchObject({ isOpen: true, m_Data: { index: p.piece.equipInfo!.index, equip: p.piece } });
  LayEquipChange.getMe().TurnOff();
  p.mgr.Open(p.piece, true, false);
  p.step(1000);
  // The spot is worked out before the first tap, because that tap closes the tip; the second lands
  // on the same spot and must send nothing.
  const at = p.ui.btnOff.toStage(20, 20);
  for (let taps = 0; taps < 2; taps++) {
    p.finger.down(...at);
    p.finger.up();
  }
  expect([p.sent(), p.mgr.isOpen]).toMatchObject([[['3.7', { itemid: p.piece.i64Id, cardonlyid: 7 }]], false]);
});
test('the soul of a divine weapon adds in step with its casting', () => {
  const { piece } = owning(DIVINE);
  // nparm is set as a share of topLimit, and a missing row counts as 0. The half is rounded down:
  // a full soul of 101 would give 50.
  const soul = (part: number) => gearRows(set(piece, { nparm: part * piece.equipInfo!.topLimit }))[0]?.soulvalue ?? 0;
  expect([soul(0), soul(1) > 0, soul(0.5)]).toEqual([0, true, Math.floor(soul(1) / 2)]);
});
