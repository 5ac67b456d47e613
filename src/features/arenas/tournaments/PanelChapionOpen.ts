// Tells that a tournament has something new, and leads there; who does not care sees it go by itself.
import { chapionship8UI } from '#gen/ui';
import { type IdCount, MgrCmn, once } from '#kit';

interface Announcement {
  title: string;
  words: string;
  /** What there is to win. */
  rewards: readonly IdCount[];
  /** Whether the player still has to be told. */
  isNews(): boolean;
  go(): void;
}
const STAYS = 10_000;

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
  /** Whoever is there already need not be told. Over a fight or another window it does not open: it waits until the player is done there. */
  Open(news: Announcement) {
    this.#news = this.#news.filter(({ title }) => title !== news.title);
    if (!news.isNews()) return;
    this.#news.push(news);
    this.whenFree(this.#appear);
  }
  #appear = () => {
    if (this.isOpen) return; // the next one follows
    this.#news = this.#news.filter((one) => one.isNews());
    this.#shown = this.#news.shift();
    if (this.#shown) this.TurnOn();
  };
  override Closed() {
    if (this.#news.length) this.later(() => this.whenFree(this.#appear)); // once he has been led where he wants to go
  }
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
