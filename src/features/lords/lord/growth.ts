// How a lord grows: his levels, his ranks, and what he wears.
import { TplRelicExp } from '#gen/tables';
import {
  affords,
  BagUpgradeDefine,
  type EntityItem,
  type EntityLeadrole,
  GetEquipScore,
  GlobalData,
  GlobalRef,
  ItemEm,
  row,
  sorted,
  upgradeStep,
} from '#kit';
import { isActive } from '../lords.ts';

/** As many levels as one press can bring. */
const MAX_UPLEV = 5;
export const SLOTS = [0, 1, 2, 3];

export const isFull = ({ lev, tblChar }: EntityLeadrole) => lev >= (tblChar?.maxLev ?? 0);
/** How many levels his experience is worth, and what they take; the first one's price where it is worth none. */
export function nextLevels({ index, lev, exp, tblChar }: EntityLeadrole) {
  const cap = tblChar?.maxLev ?? 0;
  const priceAt = (level: number) => (level < cap ? row(TplRelicExp, index)?.[level]?.cost[1] : undefined);
  let [count, need] = [0, 0];
  for (let price = priceAt(lev); price !== undefined && count < MAX_UPLEV && exp >= need + price; price = priceAt(lev + count)) {
    need += price;
    count++;
  }
  return { count, need: count ? need : (priceAt(lev) ?? 0) };
}

const rankStep = ({ index }: EntityLeadrole, rank: number) => upgradeStep(BagUpgradeDefine.CHAR, rank, index);
export const rankPrice = (lord: EntityLeadrole) => rankStep(lord, lord.gradelev)?.price ?? [];
export const hasNextRank = (lord: EntityLeadrole) => rankStep(lord, lord.gradelev + 1) !== undefined;
export const canRise = (lord: EntityLeadrole) => isFull(lord) && hasNextRank(lord) && affords(...rankPrice(lord));

export const wornIn = ({ onlyid }: EntityLeadrole, slot: number) => GlobalRef.s_CEquipMgr.getEquip(onlyid, slot);
const isForLords = ({ baseInfo, expired }: EntityItem) => baseInfo?.subType === ItemEm.ItemEm_Sub_LordEquip && !expired;
/** What lies in the bag for lords. */
const lordGear = () => GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(isForLords);
const fits = ({ index }: EntityLeadrole, { equipInfo }: EntityItem, slot: number) =>
  equipInfo?.index === slot && (!equipInfo.leadroleId || equipInfo.leadroleId === index);
/** The best piece in the bag that he may wear in a slot, if it beats the one that is there. */
export function betterPiece(lord: EntityLeadrole, slot: number, worn = wornIn(lord, slot), gear = lordGear()) {
  const [best] = sorted(
    gear.filter((item) => fits(lord, item, slot)),
    (item) => -GetEquipScore(item),
  );
  return best && GetEquipScore(best) > (worn ? GetEquipScore(worn) : 0) ? best : undefined;
}
export function betterPieces(lord: EntityLeadrole) {
  const gear = lordGear();
  return SLOTS.flatMap((slot) => betterPiece(lord, slot, undefined, gear) ?? []);
}

/** Whether there is anything to do for a lord who acts. */
export const canGrow = (lord: EntityLeadrole) =>
  isActive(lord) && (canRise(lord) || betterPieces(lord).length > 0 || nextLevels(lord).count > 0);
