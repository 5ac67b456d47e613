// Things of the bag are chosen to be used up: one window for all that devours, merges or takes apart.
import type { Id } from '#gen/net';
import { shenbing3UI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { sorted } from '../../utils/by.ts';
import { FlowTextUtils } from '../../utils/FlowText.ts';
import { cell } from '../logic/cell.ts';
import { TipsCmn } from '../logic/TipsCmn.ts';
import { showIcon } from './cells.ts';
import { growthOf, spare } from './raised.ts';

export interface Picking {
  readonly title?: string;
  /** What is on offer now; whatever leaves it also leaves the choice. */
  readonly offer: () => readonly EntityItem[];
  readonly chosen: readonly EntityItem[];
  readonly most: number;
  /** Why a piece cannot join those that are chosen: the text, or nothing. */
  readonly refuse?: (item: EntityItem, chosen: readonly EntityItem[]) => string | undefined;
  /** What they come to, beside their count. */
  readonly sum?: (chosen: readonly EntityItem[]) => string;
  readonly done: (chosen: readonly EntityItem[]) => void;
}
interface Choosable {
  item: EntityItem;
  chosen: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTCostShenBSel: Choosable;
  }
}
/** A tile that is tapped to choose the thing, or not. */
cell('RTCostShenBSel', (k, { item, chosen }) => {
  const icon = showIcon(k.ctn, item);
  if (icon) icon.mouseEnabled = false;
  k.name.text = item.baseInfo?.name ?? '';
  k.select.visible = chosen;
});
/** From orange on, a thing is not given away without a question. */
const PRECIOUS = 4;
const worth = [
  (item: EntityItem) => growthOf(item) !== '',
  (item: EntityItem) => item.baseInfo?.quality ?? 0,
  (item: EntityItem) => item.equipInfo?.star ?? 0,
  (item: EntityItem) => item.equipInfo?.index ?? 0,
  ({ swlev, param1 }: EntityItem) => swlev || param1,
] as const;
/** The least valuable first, whatever he has raised last. */
const byWorth = (items: readonly EntityItem[]) => sorted(items, ...worth);
export const isPrecious = (item: EntityItem) => growthOf(item) !== '' || (item.baseInfo?.quality ?? 0) >= PRECIOUS;

export class ItemPicker extends TipsCmn<shenbing3UI, Picking> {
  static getMe = once(() => new ItemPicker(shenbing3UI));
  /** A copy: the former choice holds until this one is confirmed. */
  readonly #chosen = new Set<Id>();
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw(), UIE_RUNEUPDATE: () => this.Redraw() });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnAuto: () => this.#fill(),
    btnSure: () => {
      const { m_Data: picking, chosen } = this;
      this.TurnOff();
      picking?.done(chosen);
    },
  });

  override open(picking: Picking) {
    this.#chosen.clear();
    for (const { i64Id } of picking.chosen) this.#chosen.add(i64Id);
    return super.open(picking);
  }
  get chosen() {
    return this.m_Data?.offer().filter(({ i64Id }) => this.#chosen.has(i64Id)) ?? [];
  }
  override InitLay() {
    const { listCost } = this.ui;
    listCost.selectHandler = (index) => {
      const item = listCost.array[index]?.item;
      if (item) this.#toggle(item);
      listCost.selectedIndex = -1;
    };
  }
  #toggle(item: EntityItem) {
    const { most = 0, refuse } = this.m_Data ?? {};
    if (this.#chosen.delete(item.i64Id)) return this.Redraw();
    if (most === 1) this.#chosen.clear(); // of one alone, the next takes the place
    const { chosen } = this;
    const why = refuse?.(item, chosen);
    if (why) FlowTextUtils.message(why);
    else if (chosen.length >= most) FlowTextUtils.messageLocal('选择数量已达上限');
    else this.#chosen.add(item.i64Id);
    this.Redraw();
  }
  /** As many as can go, from the least valuable on. */
  #fill() {
    const { offer, most = 0, refuse } = this.m_Data ?? {};
    for (const item of byWorth(spare(offer?.() ?? [], (one) => one)))
      if (this.chosen.length < most && !this.#chosen.has(item.i64Id) && !refuse?.(item, this.chosen)) this.#chosen.add(item.i64Id);
    this.Redraw();
  }
  override Draw({ title = '选择材料', offer, most, sum, chosen: before }: Picking) {
    const { ui, chosen } = this;
    const items = offer();
    ui.labTitle.text = title;
    ui.listCost.array = items.map((item) => ({ item, chosen: this.#chosen.has(item.i64Id) }));
    ui.labNone.visible = !items.length;
    ui.btnSure.gray = !chosen.length && !before.length;
    ui.labCnt.text = `${chosen.length}/${most}${sum ? `  ${sum(chosen)}` : ''}`;
  }
}
