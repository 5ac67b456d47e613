// Which tip tells of which thing.
import { TblRuneAttr } from '#gen/tables';
import { EntityItem, GlobalRef, type IconInfo, ItemEm, once, row, TipItm } from '#kit';
import type { StoneRecord } from '#refs';

/** Whatever an icon shows. Bags of their own hand over what they keep as `data`, or as `infos` beside the server's record. */
export interface Told extends IconInfo {
  readonly data?: EntityItem | undefined;
  readonly infos?: EntityItem | undefined;
  readonly isRune?: boolean | undefined;
  readonly isGem?: boolean | undefined;
}
export interface Seal {
  yzwupinInfo: IconInfo['baseInfo'];
  yzinfo: { intenlev: number };
}
/** As `gameActionId`: nothing but the general tip, whatever the kind. */
const PLAIN = -1;
/** The slot of artifacts. */
const ARTIFACT = 5;

const entityOf = (told: Told): EntityItem =>
  told instanceof EntityItem ? told : (told.data ?? told.infos ?? new EntityItem(told.dwBaseId ?? told.baseInfo?.id, told.dwCount));
/** A spirit stone that brings the server's record of it. */
const isStone = (told: Told): told is Told & StoneRecord => Boolean(told.info && told.infos);

/** Opens the one tip that fits a thing. The general tip stands in for those of features that are not there. */
export class TipsWrapper {
  static getMe = once(() => new TipsWrapper());
  m_Obj: Told | undefined;
  m_CanOper = false;

  /** `canOper`: the player may do something with it; `hide`: a gem or a spirit stone offers no buttons of its own. */
  OpenTip(told: Told | undefined, canOper = false, hide = true) {
    this.m_Obj = told;
    this.m_CanOper = canOper;
    if (!told) return;
    const item = entityOf(told),
      { type, gameActionId, gemID } = item.baseInfo ?? {},
      isGem = type === ItemEm.ItemEm_Baoshi;
    if (gameActionId === PLAIN) this.#general(item);
    else if (told.isRune && !row(TblRuneAttr, item.dwBaseId)?.isExp) this.#by(GlobalRef.RuneTips, (tip) => tip.open(told));
    else if (isGem && told.dwCount) this.#general(item);
    else if (type === ItemEm.ItemEm_KapaiSuipian) this.#by(GlobalRef.TipSuiPian, (tip) => tip.Open(item, canOper));
    else if (type === ItemEm.ItemEm_ChooseBox) this.#by(GlobalRef.SelectTips, (tip) => tip.open(item, true));
    else if ((isGem && gemID) || told.isGem) this.#by(GlobalRef.LayGemTip, (tip) => tip.open(told, null, undefined, undefined, hide));
    else if (type === ItemEm.ItemEm_Wuqi) this.TipEquip(canOper);
    else if (type !== ItemEm.ItemEm_Sub_Lingshi) this.#general(item);
    else if (isStone(told)) this.#by(GlobalRef.LingshiTips, (tip) => tip.Open(told, false, true, 0, true));
    else this.#by(GlobalRef.Lingshitip, (tip) => tip.openlay(item, hide));
  }
  /** The tip of the last record, which is equipment of some kind. */
  TipEquip(fromBag: boolean) {
    if (!this.m_Obj) return;
    const item = entityOf(this.m_Obj);
    if (item.baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao)
      this.#by(GlobalRef.TipLingBao, (tip) => tip.Open(item, true, fromBag, 0, !fromBag));
    else if (item.equipInfo?.index === ARTIFACT) this.#by(GlobalRef.LayGodWeapon, (tip) => tip.Open(item, true, fromBag));
    else this.#by(GlobalRef.TipEquips, (tip) => tip.Open(item, true, fromBag));
  }
  OpenYZTip(seal: Seal) {
    const tip = GlobalRef.s_YinZhangTips;
    if (tip) tip.open(seal);
    else TipItm.getIns().openId(seal.yzwupinInfo?.id ?? 0);
  }

  #by<T>(tip: T | undefined, open: (tip: T) => unknown) {
    if (tip) open(tip);
    else if (this.m_Obj) this.#general(entityOf(this.m_Obj));
  }
  #general(item: EntityItem) {
    TipItm.getIns().Open(item, this.m_CanOper);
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
