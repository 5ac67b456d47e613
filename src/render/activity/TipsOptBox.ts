// Packs of which the buyer chooses a part: one item from each of up to three pools.
import type { TplRmb } from '#gen/tables';
import { zixuanlibao1UI } from '#gen/ui';
import { raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import type { IdCount } from '../../tables/rows.ts';
import { onPaper } from '../../utils/HttpTagUtils.ts';
import { playerFlag } from '../../utils/LHelp.ts';
import { LT } from '../../utils/StrUtils.ts';
import { TipsCmn } from '../dialogs/TipsCmn.ts';
import { showIcon } from '../icons/cells.ts';
import { infoOf } from '../icons/icon.ts';
import { cell } from '../windows/cell.ts';

/** What was chosen from one of the pools of a pack. */
export interface Slot {
  pool: readonly IdCount[];
  /** Which of the three pools it is. */
  column: number;
  /** From 1; 0 for nothing yet. */
  pick: number;
  /** It shows that it can still be changed. */
  showChange?: boolean;
}
/** Two digits for each choice, the first one last. */
const BASE = 100;
/** An event that sells a pack to choose from may keep choices of its own for it. */
const kept = ({ id }: TplRmb, event = 0) => playerFlag(event ? `optBox${event}id${id}` : `optBox${id}`);
/** By the numbers of their pools. */
const packed = (slots: readonly Slot[]) => slots.reduce((sum, { pick, column }) => sum + pick * BASE ** column, 0);

/** A slot for each pool of a pack. Where there is no choice, it is made. */
export function slotsOf(pack: TplRmb, event?: number): Slot[] {
  const { val } = kept(pack, event);
  return [pack.items1, pack.items2, pack.items3].flatMap((pool, column) => {
    const pick = Math.floor(val / BASE ** column) % BASE;
    return pool.length ? [{ pool, column, pick: pool.length === 1 ? 1 : pick > pool.length ? 0 : pick }] : [];
  });
}
/** What was chosen for a pack, as its purchase tells it. For packs of an event that keeps its choices only the pools count that there are. */
export const chosenValue = (pack: TplRmb, event?: number) =>
  packed(slotsOf(pack, event).map((slot, n) => (event ? { ...slot, column: n } : slot)));
/** Chooses from one of the pools of a pack, without the popup. */
export function chooseFrom(pack: TplRmb, column: number, pick: number) {
  kept(pack).val = packed(slotsOf(pack).map((slot) => (slot.column === column ? { ...slot, pick } : slot)));
  raise('lecgiftchange');
}
/** What was chosen has been bought: the next time it is chosen anew. */
export const forgetChoice = (pack: TplRmb, event?: number) => {
  kept(pack, event).val = 0;
};
/** The first slot of a pack that is still empty; -1 when it can be bought. */
export const unchosen = (pack: TplRmb, event?: number) => slotsOf(pack, event).findIndex(({ pick }) => !pick);

/** Leads from slot to slot. What was chosen is kept, however it closes. */
export class TipsOptBox extends TipsCmn<zixuanlibao1UI, TplRmb> {
  static getMe = once(() => new TipsOptBox(zixuanlibao1UI));
  #slots: Slot[] = [];
  #at = 0;
  #event: number | undefined;
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnGet: () => {
      if (this.#last) this.TurnOff();
      else this.#turnTo(this.#at + 1);
    },
  });
  get #last() {
    return this.#at >= this.#slots.length - 1;
  }
  /** Begins with one of its slots. */
  OpenIdx(pack: TplRmb, slot: number, event?: number) {
    this.#slots = slotsOf(pack, event);
    this.#event = event;
    this.#at = slot;
    return super.open(pack);
  }
  override open(pack: TplRmb) {
    return this.OpenIdx(pack, 0);
  }
  override InitLay() {
    const { listItem1, listItem2 } = this.ui;
    listItem1.selectHandler = (n) => n >= 0 && n !== this.#at && this.#turnTo(n);
    listItem2.selectHandler = (n) => {
      const slot = this.#slots[this.#at];
      if (!slot || n < 0 || slot.pick === n + 1) return;
      slot.pick = n + 1;
      this.Redraw();
    };
  }
  #turnTo(slot: number) {
    this.#at = slot;
    this.Redraw();
  }
  override Draw() {
    const { listItem1, listItem2, labName, htmlDesc, btnGet } = this.ui;
    const { pool = [], pick = 0 } = this.#slots[this.#at] ?? {};
    const chosen = pool[pick - 1];
    const item = chosen && infoOf(chosen).baseInfo;
    listItem1.array = [...this.#slots];
    listItem1.selectedIndex = this.#at;
    listItem2.selectedIndex = -1; // a shorter list would choose for him
    listItem2.array = pool.map(({ id, cnt }) => ({ id, cnt, clan: true }));
    listItem2.selectedIndex = pick - 1;
    labName.text = item?.name ?? LT('请选择道具');
    htmlDesc.html = onPaper(item?.descLight ?? '');
    btnGet.label = LT(this.#last ? '确定#100287' : '下一个');
  }
  override Closed() {
    const pack = this.m_Data;
    if (!pack) return;
    kept(pack, this.#event).val = packed(this.#slots);
    raise('lecgiftchange');
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTChooseItmBox: Slot;
  }
}
cell('RTChooseItmBox', (k, { pool, pick, showChange }) => {
  const chosen = pool[pick - 1];
  const icon = showIcon(k.ctn, chosen);
  if (icon) icon.clickEnable = false;
  k.name.text = icon?.info?.baseInfo?.name ?? '任选一件';
  k.add.visible = !chosen;
  k.change.visible = Boolean(chosen && showChange);
});
