// What both popups of won things have in common.
import type { gongxihuode3UI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { clock } from '../../engine/clock.ts';
import type { Words } from '../../engine/markup.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import type { IdCount } from '../../tables/rows.ts';
import type { Cost } from '../deals/CostHtml.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { showIcon } from '../icons/cells.ts';
import { type IconInfo, type IconRecord, infoOf } from '../icons/icon.ts';
import { cell } from '../windows/cell.ts';
import { ActionTip } from './ActionTip.ts';

/** A thing that was won, in any of the forms that the server tells it in. */
export type Entry = IconRecord | { itemid: number; itemcount?: number } | { first: number; second: number };
/** The same as its cell shows it; it pops up once. */
export interface Won {
  info: IconInfo;
  aniPlay: boolean;
  /** Where it is a mere number of some item. */
  stack?: IdCount;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTGetItm: Won;
  }
}
export interface Winning {
  desc?: Words;
  /** A button that does it again, with its words and price. */
  again?: { label: string; run: () => void; cost?: Cost };
  /** Runs when the popup has closed. */
  closed?: () => void;
}
const SOUND = 'vqty_huode.mp3';
const POP = 100;
/** Whoever locks a popup and forgets it gives it back after this. */
const LOCK = 5000;

function recordOf(entry: Entry): IconRecord {
  if ('itemid' in entry) return { id: entry.itemid, cnt: entry.itemcount || 1 };
  return 'second' in entry ? { id: entry.first, cnt: entry.second } : entry;
}
function wonOf(entry: Entry): Won {
  const record = recordOf(entry);
  return { info: infoOf(record), aniPlay: true, ...('id' in record && { stack: record }) };
}
/** A gift that comes meanwhile does not take the button away. */
const repeats = ({ again }: Winning = {}) => again && { again };
/** What comes by one message after the other is told once, such as the gold of many mails. */
function joined(before: readonly Won[], more: readonly Won[]) {
  const all = [...before];
  for (const won of more) {
    const { stack } = won;
    const at = stack ? before.findIndex((one) => one.stack?.id === stack.id) : -1;
    if (stack && at >= 0) all[at] = wonOf({ id: stack.id, cnt: stack.cnt + (all[at]?.stack?.cnt ?? 0) });
    else all.push(won);
  }
  return all;
}

/** What is won while it is in sight, or held back, is shown together with what is there. */
export abstract class Obtained<U extends object> extends ActionTip<U, readonly Won[]> {
  protected how: Winning = {};
  m_asyncLock = false;
  /** What the lock holds back. */
  #waiting: { won: readonly Won[]; how: Winning } | undefined;
  /** Whoever waits for the end of a list that a newer one has replaced. */
  #before: (() => void)[] = [];

  OpenLay(entries: readonly Entry[], how: Winning = {}) {
    const won = entries.map(wonOf);
    this.#replace(this.#waiting?.how);
    this.#waiting = { won: joined(this.#waiting?.won ?? [], won), how: { ...repeats(this.#waiting?.how), ...how } };
    if (!this.m_asyncLock) this.#release();
  }
  /** While a scene plays, what was won waits. Its end shows that, also when the lock has lapsed. */
  asyncWait(lock = true) {
    this.m_asyncLock = lock;
    clock.clear(this, this.#lapse);
    if (lock) clock.once(LOCK, this, this.#lapse);
    else this.#release();
  }
  #lapse = () => {
    this.m_asyncLock = false;
  };
  #release() {
    const waiting = this.#waiting;
    this.#waiting = undefined;
    if (waiting) this.show(waiting.won, waiting.how);
  }
  protected show(won: readonly Won[], how: Winning) {
    this.beginAnew();
    this.#replace(this.how);
    this.how = { ...repeats(this.how), ...how };
    this.open(this.isOpen ? joined(this.m_Data ?? [], won) : won);
  }
  #replace({ closed }: Winning = {}) {
    if (closed) this.#before.push(closed);
  }
  setCloseFunc(closed: () => void) {
    if (this.#waiting) this.#waiting.how = { ...this.#waiting.how, closed };
    else this.how = { ...this.how, closed };
  }
  override Opened() {
    super.Opened();
    GlobalRef.s_Sound?.PlayEffVoice(SOUND);
  }
  override Closed() {
    super.Closed();
    const ends = [...this.#before, this.how.closed];
    this.#before = [];
    this.how = {};
    for (const end of ends) end?.();
  }
  /** For the button that does it again. */
  protected repeat = this.action(() => {
    this.how.again?.run();
    this.TurnOff();
  });
  protected offerAgain({ btnAgain, boxCost }: Pick<gongxihuode3UI, 'btnAgain' | 'boxCost'>) {
    const { again } = this.how;
    btnAgain.visible = again !== undefined;
    btnAgain.label = again?.label ?? '';
    boxCost.dataSource = again?.cost;
  }
  /** An effect that comes with one motion and stays with another, until the popup closes. */
  protected PlayEffect(box: Node, id: string, comes: string, stays: string) {
    const clear = () => {
      box.destroyAll();
    };
    clear();
    ResUtils.playSkEffect(box, id, comes)?.on('MComp', () => ResUtils.playSkEffect(box, id, stays, true));
    this.ending(clear);
  }
  /** A line that is not full stands in the middle. */
  protected center(list: gongxihuode3UI['listLay'], across: number) {
    list.width = Math.max(1, across) * (list.cellWidth + list.spaceX) - list.spaceX;
    list.x = ((this.view?.width ?? 0) - list.width) / 2;
  }
}

cell('RTGetItm', (k, won, self) => {
  showIcon(k.imgIcon, won.info);
  k.labName.text = won.info.baseInfo?.name ?? '';
  if (!won.aniPlay) return;
  won.aniPlay = false;
  set(self, { scaleX: 1.2, scaleY: 1.2 });
  clock.tween(self, { scaleX: 1, scaleY: 1 }, POP, 'backIn');
});
