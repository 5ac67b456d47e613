// Spirit treasures: what each gives at each of its levels, to whom it belongs, and how far feeding takes it.
import type { Id } from '#gen/net';
import { TblCard, TblJewel, TblJewelInten } from '#gen/tables';
import { AttrKind, type AttrPair, EntityItem, GlobalData, GlobalRef, type IdCount, ItemEm, raise, row, rows, set } from '#kit';

type Kind = Pick<EntityItem, 'dwBaseId'>;
/** One with its level, and what lies in the bar of that. */
type Raised = Kind & Pick<EntityItem, 'param1'>;
type Treasure = Raised & Pick<EntityItem, 'nparm'>;

/** Kind of those that belong to a camp: heroes of another one have less of them. */
const HALVED = 1;
const HALF = 0.5;
/** No treasure is fed beyond, whatever its rows say. */
const HIGHEST = 35;
/** These stop earlier. */
const LOWER: Record<number, number> = { 10300100: 19 };

export const baseOf = ({ dwBaseId }: Kind) => row(TblJewel, dwBaseId);
/** From 0 on; none for those that cannot be raised. */
export const levelsOf = ({ dwBaseId: id }: Kind) => rows(TblJewelInten, { id });
export const levelOf = ({ dwBaseId: id, param1: level }: Raised) => row(TblJewelInten, { id, level });
export const nextOf = ({ dwBaseId: id, param1 }: Raised) => row(TblJewelInten, { id, level: param1 + 1 });
export const isRaisable = (item: Kind) => levelsOf(item).length > 1;
/** The hero to whom a treasure belongs. */
export const heroOf = (item: Kind) => row(TblCard, { sign: baseOf(item)?.card || -1 });
/** The treasure that belongs to a hero. */
export const ownTreasure = (sign: number) => row(TblJewel, { card: sign });

export const isTreasure = (item: EntityItem) => item.baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao;
/** All in the bag. */
export const treasures = () => GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(isTreasure);
export const at = (id: number, param1 = 0) => set(new EntityItem(id), { param1 });

export const isHalved = (item: Kind, camp: number | undefined) => {
  const base = baseOf(item);
  return base?.type === HALVED && camp !== undefined && base.camp !== camp;
};
/** What it gives by itself and by its level, to a hero of this camp. */
export function attrsOf(item: EntityItem, camp?: number): AttrPair[] {
  const sum = AttrKind.AddAttrsByArray([...(item.equipInfo?.attrs ?? [])], levelOf(item)?.attrs ?? []);
  return isHalved(item, camp) ? sum.map(({ type, value }) => ({ type, value: HALF * value })) : sum;
}
/** What its levels add to what the piece itself gives: less than nothing, where a hero of another camp wears it. */
export const gainOf = (item: EntityItem, camp: number | undefined) =>
  AttrKind.AddAttrsByArray(
    attrsOf(item, camp),
    (item.equipInfo?.attrs ?? []).map(({ type, value }) => ({ type, value: -value })),
  );
export const scoreOf = (item: Raised) => (baseOf(item)?.rank ?? 0) + AttrKind.GetFightScoreByAttrArray(levelOf(item)?.attrs ?? []);

/** What it takes to leave a level that feeding does not lead beyond. */
export function gateOf(item: Raised): { itemID: number; cost: number } | undefined {
  const { gradeitem = 0, cost = '0' } = levelOf(item) ?? {};
  return +cost ? { itemID: gradeitem, cost: +cost } : undefined;
}
/** The levels from its own to the one where feeding ends: a gate, the highest, or the last that there is. */
function wayOf(item: Treasure) {
  const last = LOWER[item.dwBaseId] ?? HIGHEST;
  const steps = levelsOf(item).filter(({ level }) => level >= item.param1 && level <= Math.max(last, item.param1));
  const gate = steps.findIndex(({ cost }) => +cost);
  return gate < 0 ? steps : steps.slice(0, gate + 1);
}
/** The experience that fills the bar of its level. */
export const barOf = (item: Raised) => Number(levelOf(item)?.needExp ?? 0);
/** How much more it can be fed. */
export const roomOf = (item: Treasure) => Math.max(0, wayOf(item).reduce((sum, { needExp }) => sum + +needExp, 0) - item.nparm);
/** What so much experience makes of it. */
export function fed(item: Treasure, exp: number): Pick<Treasure, 'param1' | 'nparm'> {
  const way = wayOf(item).map(({ needExp }) => +needExp);
  let nparm = item.nparm + Math.min(exp, roomOf(item));
  let { param1 } = item;
  for (const bar of way.slice(0, -1)) {
    if (nparm < bar) break;
    nparm -= bar;
    param1++;
  }
  return { param1, nparm };
}
/** What was put into it, as far as it comes back. */
export function refundOf(item: Treasure): IdCount[] {
  const [first, ...more] = levelOf(item)?.backItem ?? [];
  return first ? [{ ...first, cnt: first.cnt + item.nparm }, ...more] : [];
}

/** What the server tells of one, be it worn or in the bag. */
export function follow(id: Id, param1: number, nparm: number) {
  const lying = GlobalData.GetBag.items.get(id);
  const gear = GlobalRef.s_CEquipMgr;
  if (lying) set(lying, { param1, nparm });
  gear.UpdateOneEquip(id, 'nparm', nparm);
  gear.UpdateOneEquip(id, 'param1', param1);
  raise('itemCmdUpdateBagItem', { type: 'ItmSubInit' });
}
/** As requests name who wears it: not at all when nobody does. */
export function wearer(id: Id): { cardonlyid?: number } {
  const owner = GlobalRef.s_CEquipMgr.GetOidByEquip(id);
  return owner === -1 ? {} : { cardonlyid: Number(owner) };
}
