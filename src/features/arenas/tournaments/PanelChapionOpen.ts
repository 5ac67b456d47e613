// Tells that a tournament has something new, and leads there; who does not care sees it go by itself.
import { chapionship8UI } from '#gen/ui';
import { clock, GlobalRef, type IdCount, MgrCmn, once, stageMgr } from '#kit';

export interface Announcement {
  title: string;
  words: string;
  /** What there is to win. */
  rewards: readonly IdCount[];
  /** Whether the player still has to be told. */
  isNews(): boolean;
  go(): void;
}
const STAYS = 10_000;
const LOOK = 1000;

export class PanelChapionOpen extends MgrCmn<chapionship8UI> {
  static getMe = once(() => new PanelChapionOpen(chapionship8UI));
  override cfg = { free: true };
  #shown: Announcement | undefined;
  /** What waits to be told, the newest of each tournament. */
  #news: Announcement[] = [];
  readonly #stays = this.clock(
    'btnCancel',
    { steps: [[0, '取消([ss]秒)']], end: '取消#100262', rests: true },
    (left) => left > 0 || this.TurnOff(),
  );
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnGo: () => {
      this.TurnOff();
      this.#shown?.go();
    },
  });
  /** Over a fight or another window it does not open: it waits until the player is done there. */
  Open(news: Announcement) {
    this.#news = [...this.#news.filter(({ title }) => title !== news.title), news];
    this.#appear();
  }
  #appear = () => {
    this.#news = this.#news.filter((one) => one.isNews());
    if (this.#news.length && !stageMgr.isCovered && !GlobalRef.s_HandleFight.CurFightLay) {
      this.#shown = this.#news.shift();
      this.TurnOn();
    }
    if (this.#news.length) clock.once(LOOK, this, this.#appear);
  };
  override Opened() {
    this.#stays.run(STAYS);
  }
  override DrawUI() {
    const { labTitle, labTip, listItems } = this.ui;
    labTitle.text = this.#shown?.title ?? '';
    labTip.text = this.#shown?.words ?? '';
    listItems.array = this.#shown?.rewards ?? [];
  }
}
