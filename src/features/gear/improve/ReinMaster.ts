// What a hero gains when all four pieces are strong.
import { TplReinMaster } from '#gen/tables';
import { qianghuadashiUI } from '#gen/ui';
import {
  AttrKind,
  cell,
  type EntityCard,
  type EntityItem,
  FlowTextUtils,
  GlobalRef,
  LT,
  masterTier,
  once,
  richText,
  rows,
  showIcon,
  TipsCmn,
  ToLev,
} from '#kit';

/**
 * The places asked for one by one; the cells follow the same order.
 */
const PLACES = [0, 1, 2, 3];
declare module '#gen/ui' {
  interface CellRecords {
    MasterPiece: { item: EntityItem; goal: number };
  }
}
cell('MasterPiece', (k, { item, goal }) => {
  const icon = showIcon(k.ctn, item);
  if (icon) icon.mouseEnabled = false;
  // Progress is the highest level reached against the goal, such as 4/6; an item without a
  // template counts as 0.
  k.prog.text = `${item.szTpl ? item.swhislev : 0}/${goal}`;
});

export class ReinMaster extends TipsCmn<qianghuadashiUI, EntityCard> {
  static getMe = once(() => new ReinMaster(qianghuadashiUI));
  override tap = this.taps({
    btnIntro: () => {
      // Read before closing, so the forge opens for this hero whatever closing does to m_Data.
      const hero = this.m_Data?.OnlyID ?? 0;
      this.TurnOff();
      GlobalRef.s_EquipMake.openFor(hero);
    },
  });
  get #worn() {
    const hero = this.m_Data?.OnlyID ?? 0;
    // Empty places drop out, so the length tells how many pieces are worn. CanOpen relies on that
    // and keeps the screen shut with three.
    return PLACES.flatMap((place) => GlobalRef.s_CEquipMgr.getEquip(hero, place) ?? []);
  }
  override CanOpen() {
    const all = this.#worn.length === PLACES.length;
    if (!all) FlowTextUtils.messageLocal('穿戴4件装备后开启强化大师');
    return all;
  }
  override Draw() {
    const { ui } = this;
    const worn = this.#worn;
    const tiers = rows(TplReinMaster);
    const now = masterTier(worn);
    // No tier yet means that the first one is next; after the last tier the index runs past the
    // end and next is undefined. With a weakest piece of 4 the present tier is the first, and the
    // next one needs 6.
    const next = tiers[now ? tiers.indexOf(now) + 1 : 0];
    // At the top the goal stays that of the present tier, so the cells read 15/15 and not 15/0.
    const goal = (next ?? now)?.needLev ?? 0;
    // By type, because the rows below follow the next tier: an attribute that the present one
    // lacks shows 0.
    const has = AttrKind.AttrArrayToDic(now?.attr ?? []);
    ui.listItem.array = worn.map((item) => ({ item, goal }));
    ui.labGives.text = next ? '全部强化到下一级可得' : '当前大师属性';
    ui.listAttrs.array = [
      { type: LT('等级#101924'), value: ToLev(now?.lev ?? 0), to: { visible: next !== undefined }, nextValue: next ? ToLev(next.lev) : '' },
      ...(next ?? now ?? { attr: [] }).attr.map(({ type, value }) => ({
        type: `${AttrKind.GetAttrName(type)}:`,
        value: AttrKind.GetAttrShowStr(type, has[type]?.value ?? 0),
        to: { visible: next !== undefined },
        nextValue: next ? AttrKind.GetAttrShowStr(type, value) : '',
      })),
    ];
    ui.htmlDesc.html = next ? richText('全部装备强化至&0&级，可激活下一级大师属性', next.needLev) : richText('已达到最高大师等级');
  }
}
