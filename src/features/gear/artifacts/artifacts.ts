// Artifacts: each has a row for each of its levels.
import type { Id } from '#gen/net';
import { TblFairy, TblFairyInten } from '#gen/tables';
import { EntityItem, EquipDefine, GlobalData, GlobalRef, ItemEm, rows, set, sorted } from '#kit';

export const SLOT = EquipDefine.EquipPos_Xianqi;
export const FindLbGodWeapon = (id: number) => rows(TblFairy, { id })[0];
export const FindLBGodWeaponIntel = (id: number, lev: number) => rows(TblFairyInten, { id, lev })[0];
type Artifact = Pick<EntityItem, 'dwBaseId' | 'param1'>;
export const levelOf = ({ dwBaseId, param1 }: Artifact) => FindLBGodWeaponIntel(dwBaseId, param1);
export const nextOf = ({ dwBaseId, param1 }: Artifact) => FindLBGodWeaponIntel(dwBaseId, param1 + 1);

/** All in the bag that can still be worn, the best first. */
export const idle = () =>
  sorted(
    GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(({ equipInfo, expired }) => equipInfo?.index === SLOT && !expired),
    (item) => -(levelOf(item)?.cp ?? 0),
  );
export const wornBy = (hero: Id) => GlobalRef.s_CEquipMgr.getEquip(hero, SLOT);
/** The hero in his window, as requests name him. */
export const shownHero = () => GlobalRef.MgrHeroLay.currID || 0;

/** What the player has of a price; of the artifact's own kind, only copies that nothing was put into. */
export function have(id: number, artifact: EntityItem) {
  if (id !== artifact.dwBaseId) return GlobalData.GetBag.GetItemCnt(id);
  return GlobalData.GetBag.getItemsByBaseId(id).filter((item) => !item.expired && !item.param1 && item.i64Id !== artifact.i64Id).length;
}
export const become = (id: number, { param1, i64Id }: EntityItem) => set(new EntityItem(id, 1, i64Id), { param1 });
