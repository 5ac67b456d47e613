// Packs of which the buyer chooses a part: one item from each of up to three pools.
import type { TplRmb } from '#gen/tables';
import { zixuanlibao1UI } from '#gen/ui';
import { raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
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
/** By the numbers of their pools. */
const packed = (slots: readonly Slot[]) => slots.reduce((sum, { pick, column }) => sum + pick * BASE ** column, 0);

/** What the player has chosen of a pack, until he has bought it. An event that sells it may keep choices of its own. */
export class PackChoice {
  constructor(
    readonly pack: TplRmb,
    readonly event = 0,
  ) {}
  get #kept() {
    const { id } = this.pack;
    return playerFlag(this.event ? `optBox${this.event}id${id}` : `optBox${id}`);
  }
  /** One for each of its pools. Where there is no choice, it is made. */
  get slots(): readonly Slot[] {
    const { val } = this.#kept;
    const { items1, items2, items3 } = this.pack;
    return [items1, items2, items3].flatMap((pool, column) => {
      const pick = Math.floor(val / BASE ** column) % BASE;
      return pool.length ? [{ pool, column, pick: pool.length === 1 ? 1 : pick > pool.length ? 0 : pick }] : [];
    });
  }
  set slots(slots) {
    const chosen = packed(slots);
    if (chosen !== this.#kept.val && PlatformInterface.getMe().isOrdering()) return; // it may be this pack, as it was chosen before
    this.#kept.val = chosen;
    raise('lecgiftchange');
  }
  /** As its purchase tells it. For packs of an event that keeps its choices only the pools count that there are. */
  get value() {
    return packed(this.slots.map((slot, n) => (this.event ? { ...slot, column: n } : slot)));
  }
  get chosen(): readonly IdCount[] {
    return this.slots.flatMap(({ pool, pick }) => pool[pick - 1] ?? []);
  }
  /** The first slot that is still empty; -1 when it can be bought. */
  get missing() {
    return this.slots.findIndex(({ pick }) => !pick);
  }
  /** Has him choose, beginning with one of the slots. */
  ask(slot = 0) {
    return TipsOptBox.getMe().OpenIdx(this, slot);
  }
  /** The next time it is chosen anew. */
  forget() {
    this.#kept.val = 0;
  }
}

/** Leads from slot to slot. What was chosen is kept, however it closes. */
export class TipsOptBox extends TipsCmn<zixuanlibao1UI, PackChoice> {
  static getMe = once(() => new TipsOptBox(zixuanlibao1UI));
  #slots: Slot[] = [];
  #at = 0;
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
  OpenIdx(choice: PackChoice, slot: number) {
    this.#slots = [...choice.slots];
    this.#at = slot;
    return this.open(choice);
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
    listItem1.selectedIndex = listItem2.selectedIndex = -1; // shorter lists would choose for him
    listItem1.array = [...this.#slots];
    listItem1.selectedIndex = this.#at;
    listItem2.array = pool.map(({ id, cnt }) => ({ id, cnt, clan: true }));
    listItem2.selectedIndex = pick - 1;
    labName.text = item?.name ?? LT('请选择道具');
    htmlDesc.html = onPaper(item?.descLight ?? '');
    btnGet.label = LT(this.#last ? '确定#100287' : '下一个');
  }
  override Closed() {
    if (this.m_Data) this.m_Data.slots = this.#slots;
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
