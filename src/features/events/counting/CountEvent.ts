// Events that count how often the player does something: goals for it, and a board.
import { dianshichengjinUI } from '#gen/ui';
import { type ActEntry, claimedLast, GlobalID, LT, MgrActBase, MgrCmn, once, Ranking, type TextName } from '#kit';

/** What the server counts for the events that take turns; a counter is there while its event runs. */
export class LoopCounts extends MgrCmn {
  static getMe = once(() => new LoopCounts());
  readonly #counts = new Map<number, number>();
  #running: readonly number[] = [];
  override on = this.msgs({
    '13.50': ({ info }) => {
      this.#running = info.map(({ type }) => type);
      for (const { type, num } of info) this.#counts.set(type, num);
    },
  });
  count(type: number) {
    return this.#counts.get(type) ?? 0;
  }
  bonus(type: number, value: number, none: number) {
    return this.#running.includes(type) ? GlobalID.getVal(value) : none;
  }
}
/** What such an event adds elsewhere, by a global value; `none` while it does not run. */
export const bonus = (type: number, value: number, none: number) => LoopCounts.getMe().bonus(type, value, none);
export interface Counting {
  /** The counter of the server; without one, the event itself tells how far the player is. */
  type?: number;
  /** The board of those who did it most, and what that is. */
  board?: number;
  caption?: TextName;
}
export class CountEvent extends MgrActBase<dianshichengjinUI> {
  readonly #ranking: Ranking | undefined;
  #prizes: ActEntry | undefined;
  constructor(readonly counting: Counting) {
    super(dianshichengjinUI);
    this.#ranking = counting.board === undefined ? undefined : new Ranking(counting.board);
  }
  override onOpen = this.whileOpen({
    '13.50': () => this.Redraw(),
    '16.2': (b) => this.#ranking?.take(b) && this.#ranking.update(this.#shown),
  });
  override tap = this.taps({
    btnRank: () => this.#rank(false),
    btnRwd: () => this.#rank(true),
  });
  override MgrInit() {
    LoopCounts.getMe(); // it listens from the start
  }
  /** The event that belongs to it has the prizes of the board, and the player's place. */
  protected override beside(act: ActEntry) {
    this.#prizes = act.owned[0];
    return this.#prizes ? [this.#prizes] : [];
  }
  get #count() {
    const { type } = this.counting;
    return type === undefined ? (this.act.detail?.dbindexvalue ?? 0) : LoopCounts.getMe().count(type);
  }
  get #shown() {
    const { lines = [], detail } = this.#prizes ?? {};
    const { caption } = this.counting;
    return {
      ...(detail && { place: detail.rank }),
      val: this.#count,
      title: this.act.tpl.name,
      tiers: lines.map((l) => ({ first: l.param1, last: l.param2, rwds: l.rwd0 })),
      ...(caption && { caption: LT(caption) }),
    };
  }
  #rank(prizes: boolean) {
    this.#ranking?.ask();
    this.#ranking?.show(this.#shown, prizes);
  }
  override goals() {
    return this.act.goals(this.#count);
  }
  override DrawUI() {
    const { listRwd, btnRank, btnRwd } = this.ui;
    listRwd.array = claimedLast(this.goals(), (goal) => goal);
    btnRank.visible = btnRwd.visible = this.#ranking !== undefined;
  }
}
