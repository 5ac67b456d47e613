// What all windows of events have in common: they follow which events are open, and keep their icon and red dot.

import { Cmd, type CmdIn } from '#gen/net';
import { TplActivityMain } from '#gen/tables';
import { GlobalRef } from '#refs';
import type { Scene } from '../../engine/scene.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import type { RedType } from '../../logic/RedDot.ts';
import { send } from '../../net/net.ts';
import { row } from '../../tables/rows.ts';
import { ShowLeftStrBySec, TimerMode, TimerOfSvr } from '../../utils/TimerOfSvr.ts';
import { MgrCmn, windowOf } from '../windows/MgrCmn.ts';
import { stageMgr } from '../windows/UIStage.ts';
import { ManagerActivity } from './ManagerActivity.ts';

/** What sets one event window apart from the next. */
export interface Hub {
  /** The big types that it serves; where the first is withheld, the window is. */
  big: readonly number[];
  dot: RedType;
  /** Its icon on the home screen. */
  icon?: number;
  /** The label on the home screen that tells how long its events stay. */
  time?: number;
  /** The icon has its dot until the window was opened once; `alone`: and for nothing else. */
  fresh?: boolean | 'alone';
  /** Whatever the server lists is there, also what it says is not open: where events are known by their places. */
  listed?: boolean;
  /** Events whose tab has a dot the first time that the window is open, until it was chosen. */
  news?: (event: TplActivityMain) => boolean;
}
/** An event that is open now. */
interface OpenEvent {
  tpl: TplActivityMain;
  dot: boolean;
}
/** These never want attention. */
const QUIET = [511, 512, 513, 514, 515, 516];

export abstract class ActWindow<U extends object = object> extends MgrCmn<U> {
  /** The events that are open, by big type. */
  protected readonly shown = new Map<number, readonly OpenEvent[]>();
  /** Whether there is something to be had. */
  #lit = false;
  /** The server calls for something that none of the events had when it listed them. */
  protected called = false;
  #states: CmdIn['28.4']['infos'] = [];
  /** Big types that this opening still waits for. */
  #awaited = new Set<number>();
  readonly #ends = new TimerOfSvr(TimerMode.Down);
  constructor(
    scene: Scene<U> | undefined,
    readonly hub: Hub,
  ) {
    super(scene);
  }
  override endsWithDay = true;
  override on = this.msgs({
    '28.4': ({ infos }) => {
      const before = this.#ending;
      this.#states = infos.filter(({ mainid }) => this.hub.big.includes(mainid));
      const isOver = (big: number) => this.#states.length > 0 && !this.#states.some(({ mainid }) => mainid === big);
      for (const big of this.shown.keys()) if (isOver(big)) this.shown.delete(big); // another of its types has taken its place
      this.#heed(this.#states.some((state) => state.reddot));
      if (this.#ending !== before) this.announced();
      this.#runTime();
    },
    '28.10': ({ dottype, values }) => dottype === 1 && this.#heed(values.some((big) => this.hub.big.includes(big))),
    '28.20': ({ mainid, infos }) => {
      if (!this.hub.big.includes(mainid)) return;
      const open = infos.flatMap(({ subid, isopen, hasdot }) => {
        const tpl = row(TplActivityMain, { mainID: subid });
        return tpl && (this.hub.listed || isopen) ? [{ tpl, dot: hasdot && !QUIET.includes(subid) }] : [];
      });
      this.#awaited.delete(mainid);
      this.shown.set(mainid, open);
      this.called = false;
      this.changed();
      this.listed();
    },
    '28.122': () => {
      this.TurnOff();
      if (this.events.length < this.#listed.length) this.called = false; // it may have been for what is withheld now
      if (this.shown.size) this.changed();
    },
    UIE_ConInited: () => this.ChkRD(),
    UIE_MainPLev: () => this.shown.size && this.changed(),
  });
  override MgrInit() {
    ManagerActivity.getMe(); // it hears what is withheld before the windows do
  }
  /** Whether there are events for it. */
  get opened() {
    return this.#states.length > 0 && FlowTextUtils.silently(() => this.CanOpen());
  }
  override CanOpen() {
    return !ManagerActivity.getMe().blockOAType.some((big) => big === this.hub.big[0]) && super.CanOpen();
  }
  override ChkRD() {
    const { dot, icon, fresh } = this.hub;
    this.dot((this.#lit && fresh !== 'alone') || (Boolean(fresh) && !this.view && this.opened), dot);
    if (icon) this.homeBtn(icon, this.opened);
  }
  override Opened() {
    const told = this.hub.big.filter((big) => this.#states.some(({ mainid }) => mainid === big));
    this.#awaited = new Set(told.length ? told : this.hub.big);
    this.ask(this.#awaited);
    this.ChkRD(); // it has been looked at
  }
  /** He may have done there what its events ask for. */
  override uncovered() {
    this.ask();
  }
  /** Asks which events are open, and which have a dot. */
  ask(types: Iterable<number> = this.shown.keys()) {
    for (const mainid of types) send(Cmd.openEvents, { mainid });
  }
  /** Whether the server has told all since the window was opened. */
  protected get complete() {
    return this.#awaited.size === 0;
  }
  get #listed() {
    return [...this.shown.values()].flat();
  }
  /** But for those that are withheld just now. */
  protected get events() {
    const isBlock = (id: number) => !this.hub.listed && ManagerActivity.getMe().isBlock(id);
    return this.#listed.filter(({ tpl }) => !isBlock(tpl.mainID) && !isBlock(tpl.hook));
  }
  /** When its events end. */
  get #ending() {
    return this.#states.map(({ endtime }) => endtime).join();
  }
  /** There are events for it now, or none any more, or they end at another time. */
  protected announced() {}
  /** The server has told anew which dots there are, as far as it knows. */
  protected listed() {}
  /** Nothing is open for it: it says so, and closes with all that it has opened. `had`: there was something before. */
  protected over(had: boolean) {
    if (!this.isOpen || !this.complete) return;
    FlowTextUtils.messageLocal(had ? '已结束' : '活动未开启');
    stageMgr.closeAbove(windowOf(this));
    this.TurnOff();
  }
  /** Other events are open now, or have other dots. */
  protected abstract changed(): void;
  protected light(on: boolean) {
    this.#lit = on;
    this.ChkRD();
  }
  #heed(on: boolean) {
    this.called = on && !this.events.some(({ dot }) => dot);
    this.light(on);
  }
  #runTime() {
    const { time } = this.hub;
    const end = this.#states.at(-1)?.endtime;
    if (time === undefined || !end) return;
    this.#ends.ListenFun = (left) => GlobalRef.s_HDEntry?.SetTimeEnd(time, ShowLeftStrBySec(left));
    this.#ends.runTo(end);
  }
}
