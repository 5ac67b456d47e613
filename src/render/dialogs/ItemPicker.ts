// Things of the bag are chosen to be used up: one window for all that devours, merges or takes apart.
import { shenbing3UI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { sorted } from '../../utils/by.ts';
import { growthOf, spare } from '../heroes/raised.ts';
import { showIcon } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';
import { TipsCmn } from './TipsCmn.ts';

interface Picking {
  readonly title?: string;
  /** What is on offer now; whatever leaves it also leaves the choice. */
  readonly offer: () => readonly EntityItem[];
  /** Of a stack, each piece is chosen by itself, and told as often as it is. */
  readonly apiece?: boolean;
  readonly chosen: readonly EntityItem[];
  readonly most: number;
  /** No button chooses for him. */
  readonly byHand?: boolean;
  /** Why a piece cannot join those that are chosen: the text, or nothing. */
  readonly refuse?: (item: EntityItem, chosen: readonly EntityItem[]) => string | undefined;
  /** What they come to, beside their count. */
  readonly sum?: (chosen: readonly EntityItem[]) => string;
  /** Stays open after `done`, until its owner closes it. */
  readonly stays?: boolean;
  readonly done: (chosen: readonly EntityItem[]) => void;
}
interface Choosable {
  item: EntityItem;
  /** It is one piece of a stack. */
  apiece?: boolean;
  chosen: boolean;
}
/** Tells the pieces of a stack apart. */
const keyOf = ({ i64Id }: EntityItem, nth: number) => `${i64Id}/${nth}`;
declare module '#gen/ui' {
  interface CellRecords {
    RTCostShenBSel: Choosable;
  }
}
/** A tile that is tapped to choose the thing, or not. */
cell('RTCostShenBSel', (k, { item, apiece, chosen }) => {
  const icon = showIcon(k.ctn, item, { spe: apiece === true });
  if (icon) icon.mouseEnabled = false;
  k.name.text = item.baseInfo?.name ?? '';
  k.select.visible = chosen;
});
/** From orange on, a thing is not given away without a question. */
const PRECIOUS = 4;
type Offered = Pick<Choosable, 'item'>;
const worth = [
  ({ item }: Offered) => item.baseInfo?.quality ?? 0,
  ({ item }: Offered) => item.equipInfo?.star ?? 0,
  ({ item }: Offered) => item.equipInfo?.index ?? 0,
  ({ item: { swhislev, param1 } }: Offered) => swhislev || param1,
] as const;
export const isPrecious = (item: EntityItem) => growthOf(item) !== '' || (item.baseInfo?.quality ?? 0) >= PRECIOUS;

export class ItemPicker extends TipsCmn<shenbing3UI, Picking> {
  static getMe = once(() => new ItemPicker(shenbing3UI));
  /** A copy: the former choice holds until this one is confirmed. */
  readonly #chosen = new Set<string>();
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw(), UIE_RUNEUPDATE: () => this.Redraw() });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnAuto: () => this.#fill(),
    btnSure: () => {
      const { m_Data: picking, chosen } = this;
      if (!picking?.stays) this.TurnOff();
      picking?.done(chosen);
    },
  });

  override open(picking: Picking) {
    this.#chosen.clear();
    for (const [n, item] of picking.chosen.entries())
      this.#chosen.add(keyOf(item, picking.chosen.slice(0, n).filter((one) => one === item).length));
    return super.open(picking);
  }
  get #offered() {
    const { offer, most = 0, apiece = false } = this.m_Data ?? {};
    const pieces = ({ dwCount }: EntityItem) => (apiece ? Math.min(dwCount, most) : 1);
    return (offer?.() ?? []).flatMap((item) => Array.from({ length: pieces(item) }, (_, nth) => ({ item, key: keyOf(item, nth) })));
  }
  get chosen() {
    return this.#offered.flatMap(({ item, key }) => (this.#chosen.has(key) ? item : []));
  }
  override InitLay() {
    const { listCost } = this.ui;
    listCost.selectHandler = (index) => {
      const one = this.#offered[index];
      if (one) this.#toggle(one.item, one.key);
      listCost.selectedIndex = -1;
    };
  }
  #toggle(item: EntityItem, key: string) {
    const { most = 0, refuse } = this.m_Data ?? {};
    if (this.#chosen.delete(key)) return this.Redraw();
    if (most === 1) this.#chosen.clear(); // of one alone, the next takes the place
    const { chosen } = this;
    const why = refuse?.(item, chosen);
    if (why) FlowTextUtils.message(why);
    else if (chosen.length >= most) FlowTextUtils.messageLocal('选择数量已达上限');
    else this.#chosen.add(key);
    this.Redraw();
  }
  /** As many as can go, the least valuable first; what he has raised only where there is nothing else. */
  #fill() {
    const { most = 0, refuse } = this.m_Data ?? {};
    const { chosen } = this;
    for (const { item, key } of sorted(
      spare(this.#offered, (one) => one.item),
      ...worth,
    )) {
      if (chosen.length >= most) break;
      if (this.#chosen.has(key) || refuse?.(item, chosen)) continue;
      this.#chosen.add(key);
      chosen.push(item);
    }
    this.Redraw();
  }
  override Draw({ title = '选择材料', most, sum, apiece = false, byHand = false, chosen: before }: Picking) {
    const { ui, chosen } = this;
    const items = this.#offered;
    ui.labTitle.text = title;
    ui.listCost.array = items.map(({ item, key }) => ({ item, apiece, chosen: this.#chosen.has(key) }));
    ui.labNone.visible = !items.length;
    ui.btnAuto.visible = !byHand;
    ui.btnSure.gray = !chosen.length && !before.length;
    ui.labCnt.text = `${chosen.length}/${most}${sum ? `  ${sum(chosen)}` : ''}`;
  }
}
