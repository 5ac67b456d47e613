// How a player opens boxes whose gifts he may choose.
import { ActionTip, Cmd, type EntityItem, FlowTextUtils, GlobalRef, LT, sendOnce } from '#kit';

/** Spreads as many picks over the gifts as there are boxes. Cells only show the picks, and closing forgets them. */
export abstract class Chooser<U extends object> extends ActionTip<U, EntityItem> {
  #picks = new Map<number, number>();
  /** How many different gifts can be chosen at once. */
  protected kinds = Number.POSITIVE_INFINITY;

  protected abstract showPicks(): void;
  /** Picks in all, those that are spread, and those that are left. */
  get m_Max() {
    return this.m_Data?.dwCount ?? 0;
  }
  get Used() {
    return [...this.#picks.values()].reduce((sum, n) => sum + n, 0);
  }
  get Max() {
    return this.m_Max - this.Used;
  }
  override Opened() {
    super.Opened();
    this.#picks.clear();
  }
  picked(index: number) {
    return this.#picks.get(index) ?? 0;
  }
  /** A count that the picks do not reach for leaves all as it is. */
  pick(index: number, count: number) {
    const before = this.picked(index);
    if (count === before || count < 0 || count > before + this.Max) return;
    if (!before && this.#picks.size >= this.kinds) return FlowTextUtils.message(LT('最多可选择') + this.kinds + LT('种奖励'));
    this.#set(index, count);
    this.showPicks();
  }
  #set(index: number, count: number) {
    if (count > 0) this.#picks.set(index, count);
    else this.#picks.delete(index);
  }
  /** There may be fewer boxes by now: then the last picks go. */
  override Draw(_box: EntityItem) {
    for (const [index, count] of [...this.#picks].reverse()) this.#set(index, count + Math.min(0, this.Max));
    this.showPicks();
  }
  protected QueryUse({ dwBaseId: dwBaseID, i64Id }: EntityItem) {
    const items = [...this.#picks].sort(([a], [b]) => a - b).map(([itemid, itemcount]) => ({ itemid, itemcount }));
    if (!items.length) return FlowTextUtils.messageLocal('请先选择奖励');
    if (!sendOnce(Cmd.chooseGifts, { dwBaseID, items }, `item ${i64Id}`)) return;
    for (const tip of [this, GlobalRef.SelectTips1, GlobalRef.SelectTips]) tip?.TurnOff();
  }
}
