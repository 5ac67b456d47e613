// Equipment that sells by itself.
import { zhuangbeichushouUI } from '#gen/ui';
import { type Button, clock, type EntityItem, FlowTextUtils, GlobalData, GlobalRef, ItemEm, MgrCmn, once } from '#kit';
import { ManagerItemSell } from './ManagerItemSell.ts';

const EVERY = 5 * 60_000;
const SETTING = 'autosellconfig';
/** Bits of the setting: qualities from 0 on, then stars from 1 on, then whose equipment it is. */
const [QUALITY, STAR, KIND] = [0, 4, 8];
const HEROES = 1 << KIND;
const KINDS: readonly (number | undefined)[] = [ItemEm.ItemEm_Sub_Wuqi, ItemEm.ItemEm_Sub_LordEquip];
const bits = (boxes: readonly Button[]) => boxes.reduce((mask, box, bit) => mask | (box.selected ? 1 << bit : 0), 0);

/** The player says which kinds, qualities and stars he has no use for: they sell now, and from then on every five minutes. */
export class MgrEquipAutoSell extends MgrCmn<zhuangbeichushouUI> {
  static getMe = once(() => new MgrEquipAutoSell(zhuangbeichushouUI));
  override cfg = { free: true };
  override tap = this.taps({
    cAll: () => this.#all(),
    btnSave: () => {
      const mask = this.#chosen >> KIND ? this.#chosen : 0; // of no kind: nothing sells
      if (!GlobalRef.s_RoleCfgMgr.changeSetting(SETTING, mask)) return;
      this.#draft = undefined;
      FlowTextUtils.messageLocal('保存成功');
    },
    btnSell: () => this.GetSellItms(true),
  });
  /** What he has ticked since the window opened, and not saved yet. */
  #draft: number | undefined;
  /** Nothing is sold behind the back of a player who has not opened this window since he came in. */
  override InitLay() {
    clock.loop(EVERY, this, () => this.GetSellItms());
    for (const box of this.#boxes) box.on('change', () => this.#keep());
  }
  override BeforeTurnOn() {
    this.#draft = undefined;
  }
  override DrawUI() {
    const chosen = this.#draft ?? this.#saved;
    for (const [bit, box] of this.#boxes.entries()) box.selected = Boolean(chosen & (1 << bit));
    this.ui.cAll.selected = this.#boxes.every((box) => box.selected);
  }

  GetSellItms(byBoxes = false) {
    const mask = byBoxes ? this.#chosen : this.#saved;
    const items = [...GlobalData.GetBag.items.values()].filter((i) => isUseless(i, mask));
    if (byBoxes && items.length) ManagerItemSell.getMe().open4Sell(items);
    else if (items.length) ManagerItemSell.getMe().sellStacks(items);
    else if (byBoxes) FlowTextUtils.messageLocal('没有符合条件的装备');
  }
  /** A choice that tells no kind is one of heroes' equipment. */
  get #saved() {
    const mask = GlobalRef.s_RoleCfgMgr.getSetting(SETTING);
    return mask >> KIND ? mask : mask | HEROES;
  }
  get #boxes() {
    const { cGreen, cBlue, cPurple, cOrange, cStar1, cStar2, cStar3, cStar4, checkHeroEquip, checkLeadroleEquip } = this.ui;
    return [cGreen, cBlue, cPurple, cOrange, cStar1, cStar2, cStar3, cStar4, checkHeroEquip, checkLeadroleEquip];
  }
  get #chosen() {
    return bits(this.#boxes);
  }
  /** Something stays chosen: the first quality and the first star. */
  #all() {
    const { cAll, cGreen, cStar1 } = this.ui;
    for (const box of this.#boxes) box.selected = cAll.selected;
    cGreen.selected = cStar1.selected = true;
    this.#keep();
  }
  #keep() {
    this.#draft = this.#chosen;
  }
}
/** Plain equipment that nobody has put anything into. */
function isUseless({ baseInfo, equipInfo, gemTpl, szTpl }: EntityItem, mask: number) {
  const { type, subType, sellPrice, quality = -1 } = baseInfo ?? {};
  const has = (first: number, nth: number, count = 4) => nth >= 0 && nth < count && Boolean(mask & (1 << (first + nth)));
  return (
    type === ItemEm.ItemEm_Wuqi &&
    sellPrice !== undefined &&
    !gemTpl &&
    !szTpl?.lev &&
    has(KIND, KINDS.indexOf(subType), KINDS.length) &&
    has(QUALITY, quality) &&
    has(STAR, (equipInfo?.star ?? 0) - 1)
  );
}
