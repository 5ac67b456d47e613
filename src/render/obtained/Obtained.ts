// What both popups of won things have in common.
import type { gongxihuode3UI } from '#gen/ui';
import { type Cost, cell, clock, GetWithDots, GlobalRef, type IconInfo, type IconRecord, infoOf, showIcon, TipsCmn } from '#kit';

/** A thing that was won. It pops up once. */
export interface Won {
  info: IconInfo;
  pops: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTGetItm: Won;
  }
}
export interface Winning {
  desc?: string;
  /** A button that does it again, with its words and price. */
  again?: { label: string; run: () => void; cost?: Cost };
  /** Runs when the popup has closed. */
  closed?: () => void;
}
const SOUND = 'vqty_huode.mp3',
  POP = 100,
  /** Whoever locks a popup and forgets it gives it back after this. */
  LOCK = 5000;

/** Shows the newest list alone: a later one takes the place of an earlier one. */
export abstract class Obtained<U extends object> extends TipsCmn<U, readonly Won[]> {
  protected how: Winning = {};
  #locked = false;

  OpenLay(items: readonly IconRecord[], how: Winning = {}) {
    this.how = how;
    this.m_Data = items.map((item) => ({ info: infoOf(item), pops: true })).filter(this.shows);
    if (!this.#locked) this.#show();
  }
  /** While a scene plays, what was won waits. */
  asyncWait(lock = true) {
    if (lock === this.#locked) return;
    this.#locked = lock;
    clock.clear(this, this.#release);
    if (lock) clock.once(LOCK, this, this.#release);
    else this.#show();
  }
  #release = () => {
    this.#locked = false;
  };
  setCloseFunc(closed: () => void) {
    this.how = { ...this.how, closed };
  }
  protected shows = (_: Won) => true;
  #show() {
    if (this.m_Data?.length) this.TurnOn();
  }
  override Opened() {
    GlobalRef.s_Sound?.PlayEffVoice(SOUND);
  }
  override Closed() {
    const { closed } = this.how;
    this.how = {};
    this.m_Data = undefined;
    closed?.();
  }
  /** A single line stands in the middle. */
  protected center(list: gongxihuode3UI['listLay'], count: number) {
    const across = Math.min(count, list.across);
    list.width = across * (list.cellWidth + list.spaceX) - list.spaceX;
    list.x = ((this.view?.width ?? 0) - list.width) / 2;
  }
}

export const RTGetItm = cell('RTGetItm', (k, won, self) => {
  showIcon(k.imgIcon, won.info);
  k.labName.text = GetWithDots(won.info.baseInfo?.name ?? '');
  if (!won.pops) return;
  won.pops = false;
  Object.assign(self, { scaleX: 1.2, scaleY: 1.2 });
  clock.tween(self, { scaleX: 1, scaleY: 1 }, POP, 'backIn');
});
