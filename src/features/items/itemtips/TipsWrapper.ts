// Which tip tells of which thing.
import { TblRuneAttr } from '#gen/tables';
import { EntityItem, GlobalRef, type IconInfo, ItemEm, itemTips, once, row, TipItm, type Told } from '#kit';

export interface Seal {
  yzwupinInfo: IconInfo['baseInfo'];
  yzinfo: { intenlev: number };
}
const { ItemEm_Tianshu, ItemEm_Baoshi } = ItemEm;
/** As `gameActionId`: nothing but the general tip, whatever the kind. */
const PLAIN = -1;

const entityOf = (told: Told): EntityItem =>
  told instanceof EntityItem ? told : (told.data ?? told.infos ?? new EntityItem(told.dwBaseId ?? told.baseInfo?.id, told.dwCount));
/** Runes and gems have tips of their own once a bag tells what they are; as plain items they are used up from the general one. */
function kindOf(told: Told, { dwBaseId, baseInfo }: EntityItem) {
  const { type, gameActionId, gemID } = baseInfo ?? {};
  if (gameActionId === PLAIN) return undefined;
  if (told.isRune && !row(TblRuneAttr, dwBaseId)?.isExp) return ItemEm_Tianshu;
  if (type === ItemEm_Baoshi && told.dwCount) return undefined;
  if (told.isGem || (type === ItemEm_Baoshi && gemID)) return ItemEm_Baoshi;
  return type === ItemEm_Tianshu || type === ItemEm_Baoshi ? undefined : type;
}

/** Opens the one tip that fits a thing. */
export class TipsWrapper {
  static getMe = once(() => new TipsWrapper());

  /** `canOper`: the player may do something with it; `hide`: a gem or a spirit stone offers no buttons of its own. */
  OpenTip(told: Told | undefined, canOper = false, hide = true) {
    if (!told) return;
    const item = entityOf(told);
    const tip = itemTips.of(kindOf(told, item));
    if (tip) tip(item, { told, canOper, hide });
    else TipItm.getIns().Open(item, canOper);
  }
  OpenYZTip(seal: Seal) {
    const tip = GlobalRef.s_YinZhangTips;
    if (tip) tip.open(seal);
    else TipItm.getIns().openId(seal.yzwupinInfo?.id ?? 0);
  }
}

/** Every icon of the game opens its tip here. */
export const SItemTips = {
  showTips: (told: Told | undefined, canOper = false, hide = true) => TipsWrapper.getMe().OpenTip(told, canOper, hide),
  showID: (id: number) => SItemTips.showTips(new EntityItem(id)),
  showYZTips: (seal: Seal) => TipsWrapper.getMe().OpenYZTip(seal),
  /** The piece that somebody wears where this one would go. */
  getCounterItem: (item: EntityItem, { equipment }: { equipment: { indexItems: ReadonlyMap<number, EntityItem> } }) =>
    item.equipInfo ? equipment.indexItems.get(item.equipInfo.index) : undefined,
};
