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
  #news: Announcement = { title: '', words: '', rewards: [], isNews: () => false, go() {} };
  readonly #stays = this.clock(
    'btnCancel',
    { steps: [[0, '取消([ss]秒)']], end: '取消#100262', rests: true },
    (left) => left > 0 || this.TurnOff(),
  );
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnGo: () => {
      this.TurnOff();
      this.#news.go();
    },
  });
  /** Over a fight or another window it does not open: it waits until the player is done there. */
  Open(news: Announcement) {
    this.#news = news;
    this.#appear();
  }
  #appear = () => {
    if (!this.#news.isNews()) return;
    if (stageMgr.isCovered || GlobalRef.s_HandleFight?.CurFightLay) clock.once(LOOK, this, this.#appear);
    else this.TurnOn();
  };
  override Opened() {
    this.#stays.run(STAYS);
  }
  override DrawUI() {
    const { labTitle, labTip, listItems } = this.ui;
    labTitle.text = this.#news.title;
    labTip.text = this.#news.words;
    listItems.array = this.#news.rewards;
  }
}
