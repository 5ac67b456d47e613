// Equipment that sells by itself.
import { zhuangbeichushouUI } from '#gen/ui';
import { type Button, clock, type EntityItem, FlowTextUtils, GlobalData, GlobalRef, ItemEm, MgrCmn, once } from '#kit';
import { ManagerItemSell } from './ManagerItemSell.ts';

const EVERY = 5 * 60_000,
  SETTING = 'autosellconfig',
  /** Bits of the setting: four qualities from 0 on, then stars from 1 on. */
  QUALITIES = 4,
  bits = (boxes: readonly Button[]) => boxes.reduce((mask, box, bit) => mask | (box.selected ? 1 << bit : 0), 0);

/** The player says which qualities and stars he has no use for: they sell now, and from then on every five minutes. */
export class MgrEquipAutoSell extends MgrCmn<zhuangbeichushouUI> {
  static getMe = once(() => new MgrEquipAutoSell(zhuangbeichushouUI));
  override cfg = { free: true };
  /** Until there is somebody who keeps the player's settings. */
  #setting = 0;

  override tap = this.taps({
    cAll: () => this.#all(),
    btnSave: () => {
      this.#setting = this.#chosen;
      GlobalRef.s_RoleCfgMgr?.changeSetting(SETTING, this.#setting);
      FlowTextUtils.messageLocal(101109);
    },
    btnSell: () => this.GetSellItms(true),
  });
  override DrawUI() {
    for (const [bit, box] of this.#boxes.entries()) box.selected = Boolean(this.#saved & (1 << bit));
    clock.loop(EVERY, this, this.#sell);
  }
  #sell = () => this.GetSellItms();

  GetSellItms(byBoxes = false) {
    const mask = byBoxes ? this.#chosen : this.#saved,
      items = [...GlobalData.GetBag.items.values()].filter((i) => isUseless(i, mask));
    if (items.length)
      ManagerItemSell.sellItems(
        items.map((i) => i.i64Id),
        items.map((i) => i.dwCount),
      );
    else if (byBoxes) FlowTextUtils.messageLocal(101110);
  }
  get #saved() {
    return GlobalRef.s_RoleCfgMgr?.getSetting(SETTING) ?? this.#setting;
  }
  get #boxes() {
    const { cGreen, cBlue, cPurple, cOrange, cStar1, cStar2, cStar3, cStar4 } = this.ui;
    return [cGreen, cBlue, cPurple, cOrange, cStar1, cStar2, cStar3, cStar4];
  }
  get #chosen() {
    return bits(this.#boxes);
  }
  /** Something stays chosen: the first quality and the first star. */
  #all() {
    const { cAll, cGreen, cStar1, checkHeroEquip, checkLeadroleEquip } = this.ui;
    for (const box of [...this.#boxes, checkHeroEquip, checkLeadroleEquip]) box.selected = cAll.selected;
    cGreen.selected = cStar1.selected = true;
  }
}
/** Plain equipment that nobody has put anything into. */
function isUseless({ baseInfo, equipInfo, gemTpl, szTpl }: EntityItem, mask: number) {
  const { type, subType, sellPrice = '0', quality = -1 } = baseInfo ?? {},
    star = equipInfo?.star ?? 0;
  return (
    type === ItemEm.ItemEm_Wuqi &&
    subType === ItemEm.ItemEm_Sub_Wuqi &&
    sellPrice !== '0' &&
    !gemTpl &&
    !szTpl?.lev &&
    has(mask, quality, QUALITIES) &&
    has(mask >> QUALITIES, star - 1, 4)
  );
}
const has = (mask: number, bit: number, count: number) => bit >= 0 && bit < count && Boolean(mask & (1 << bit));
