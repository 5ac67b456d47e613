// The list of limited-time races: those that run, and those that begin next.
import { TplActivityMain } from '#gen/tables';
import { xianshipaihangUI } from '#gen/ui';
import {
  ActivityDefine,
  ActWindow,
  appear,
  ButtonIdDefine,
  cell,
  DAY_MS,
  FlowTextUtils,
  fitSnugly,
  GlobalData,
  ManagerActivity,
  once,
  rows,
  ShowLeftStrBySec,
  sorted,
} from '#kit';
import { boardOf } from './races.ts';

/**
 * The list is cut to this many after sorting, so races that run push out those to come.
 */
const MOST = 5;

interface Race {
  tpl: TplActivityMain;
  /** Milliseconds since it began, less than 0 before that, and until it ends. */
  gone: number;
  left: number;
  dot: boolean;
  open: () => void;
}
const runs = ({ gone, left }: Race) => gone > 0 && left > 0;

export class ManagerReceRank extends ActWindow<xianshipaihangUI> {
  static getMe = once(
    () =>
      new ManagerReceRank(xianshipaihangUI, {
        big: [ActivityDefine.AD_JJCRANK],
        dot: 'RedEM_RACERANK',
        icon: ButtonIdDefine.BID_XianShiBang,
      }),
  );
  override cfg = { free: true };
  #wanted: ((race: TplActivityMain) => boolean) | undefined;

  /**
   * Knows only the events in this window's list, not those that just stand in the table.
   */
  checkActOpen(entry: number) {
    return this.events.some(({ tpl }) => tpl.mainID === entry);
  }
  /** Whether there is something to be had in an event of a race. */
  setActTip(entry: number, on: boolean) {
    const event = this.events.find(({ tpl }) => tpl.mainID === entry);
    // The window of a race calls this at each redraw, so an unchanged dot must not set off
    // changed() and with it another redraw.
    if (!event || event.dot === on) return;
    event.dot = on;
    this.changed();
  }
  /** Leads on to the first race of that kind. */
  OpenType(big: number, kind: number) {
    // Only notes the wish. changed() carries it out, once the window is open and the list
    // complete.
    this.#wanted = ({ type, subType }) => type === big && subType === kind;
    return this.TurnOn();
  }
  override Opened() {
    super.Opened();
    // Keeps the times up to date, and moves a race among those that run when its time comes.
    this.untilClosed.loop(500, () => this.Redraw());
    appear(this.ui.limitTimeRankList);
  }
  override Closed() {
    this.#wanted = undefined;
  }
  protected override changed() {
    // Counts dots of events that hang on a race and whose level the player has reached.
    this.light(this.called || this.events.some(({ tpl, dot }) => dot && tpl.hook > 0 && tpl.openLev <= GlobalData.MyLev()));
    if (!this.events.length) return this.over(!this.#wanted);
    this.Redraw();
    // A wish waits here until the list is complete; answering earlier could deny a race that is
    // yet to be told.
    if (!this.isOpen || !this.#wanted || !this.complete) return;
    const race = this.#races().find(({ tpl }) => this.#wanted?.(tpl));
    // Cleared before the race opens, so that a later change does not lead there again. The race
    // has been looked up already.
    this.#wanted = undefined;
    if (race) race.open();
    else FlowTextUtils.messageLocal('活动未开启');
  }
  override DrawUI() {
    this.ui.limitTimeRankList.array = this.#races();
    fitSnugly(this);
  }
  /** Races that begin so many days after the server opened come before those of a date. */
  #races() {
    const { events } = this;
    const activity = ManagerActivity.getMe();
    const all = rows(TplActivityMain)
      .filter((tpl) => boardOf(tpl) && (this.hub.big.includes(tpl.type) || tpl.kuafuRankType))
      .filter(({ mainID, stayTime }) => stayTime && !activity.isBlock(mainID))
      .map((tpl): Race => {
        // With a stayTime of 7, a race that began a day ago has 6 days left; one that begins in 2
        // days has gone at minus 2 and left at 9.
        const gone = activity.getOATime(tpl.mainID);
        return {
          tpl,
          gone,
          left: tpl.stayTime * DAY_MS - gone,
          dot: events.some((event) => event.dot && event.tpl.hook === tpl.mainID),
          open: () => activity.OpenAct(tpl, this),
        };
      });
    // Races without a startT have the list to themselves while at least one of them runs.
    // Otherwise the dated ones are shown.
    const young = all.filter(({ tpl }) => tpl.startT === undefined);
    const races = young.some(runs) ? young : all.filter(({ tpl }) => tpl.startT !== undefined);
    // Running races come first, the one with the most time left on top: 6 days before 5. Then come
    // those ahead, the soonest first.
    return [
      ...sorted(races.filter(runs), ({ left }) => -left),
      ...sorted(
        races.filter(({ gone }) => gone < 0),
        ({ gone }) => -gone,
      ),
    ].slice(0, MOST);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RankListBox: Race;
  }
}
cell('RankListBox', (k, { tpl, gone, left, dot, open }, self) => {
  k.imgIcon.skin = tpl.picRes;
  k.labName.text = tpl.name;
  k.labTime.text = gone < 0 ? `${ShowLeftStrBySec(-gone)}后开始` : `剩余 ${ShowLeftStrBySec(left)}`;
  k.dot.visible = dot;
  self.tap = open;
});
