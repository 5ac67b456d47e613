// The screen of a tower, and what the player may do there: both towers count floors, attempts and targets alike.
import type { CmdIn } from '#gen/net';
import {
  type Attempts,
  CommonColor,
  type FProcMgr,
  GlobalData,
  GlobalRef,
  type Label,
  type List,
  type RedType,
  ShowCoinStr,
  stage,
  TabPage,
} from '#kit';
import type { Doors, Floor } from './floors.ts';
import { LayShiLianTaRewards, type Target } from './LayShiLianTaRewards.ts';

/** What a tower is asked for. */
export enum Ask {
  State = 0,
  Fight = 1,
  Buy = 3,
  Sweep = 4,
  Target = 5,
}
type State = Pick<CmdIn['16.64'], 'topfloor' | 'targetindex' | 'donetime' | 'buyedtime'>;
type FloorList = Pick<List, 'array' | 'scrollBar' | 'pitch' | 'height'>;
/** A phone that is taller than this shows a floor more. */
const USUAL = 1334;
const AHEAD = 3;

export abstract class Tower<U extends { listTower: FloorList; labRecCP: Label }> extends TabPage<U> {
  /** As the server told it last. */
  myInfo: State = { topfloor: 0, targetindex: 0, donetime: 0, buyedtime: 0 };
  readonly doors: Doors = new Map();
  protected abstract readonly field: FProcMgr;
  protected abstract readonly attempts: Attempts;
  protected abstract readonly dots: { readonly tries: RedType; readonly target: RedType };
  protected abstract readonly lineUp: number;
  /** From the lowest. */
  protected abstract readonly floors: readonly Omit<Floor, 'passed'>[];
  abstract readonly targets: readonly Target[];
  abstract ask(what: Ask, parm1?: number): void;
  /** Where it shows how many attempts are left. */
  protected abstract get labLeft(): Label;
  #afterwards: (() => void) | undefined;
  #asked = false;
  /** Since the server told the state last. */
  #refused = false;
  override on = this.msgs({
    UIE_ConInited: () => {
      if (!this.#asked) this.ask(Ask.State); // the functions are computed anew now and then
      this.#asked = true;
    },
    '28.29': () => this.isOpen || this.ask(Ask.State), // an open one asks by itself
  });

  /** The player stands on its top. */
  get maxFloor() {
    return this.myInfo.topfloor >= this.floors.length;
  }
  override detour = () => this.field.OpenByFighting();
  override BeforeTurnOn() {
    this.doors.clear();
  }
  override Opened() {
    this.ask(Ask.State);
    this.DrawUI();
    this.#lookUp();
  }

  /** The server told of some of it. */
  protected sync(news: Partial<State>) {
    const { topfloor } = this.myInfo;
    this.myInfo = { ...this.myInfo, ...news };
    this.#refused = false;
    [this.attempts.used, this.attempts.bought] = [this.myInfo.donetime, this.myInfo.buyedtime];
    this.ChkRD();
    this.Redraw();
    if (this.isOpen && topfloor !== this.myInfo.topfloor) this.#lookUp();
    LayShiLianTaRewards.getMe().UpdateLay(this);
  }
  get hasTarget() {
    const { targetindex, topfloor } = this.myInfo;
    return this.targets.some(({ recommandFloor }, n) => n >= targetindex && recommandFloor <= topfloor);
  }
  /** Attempts that were bought light no dot, nor do those that never end. */
  override ChkRD() {
    const { free, extra = 0 } = this.attempts.rule();
    this.dot(Number.isFinite(free) && free + extra > this.attempts.used, this.dots.tries);
    this.dot(this.hasTarget, this.dots.target);
  }

  /** Offers one more attempt; what the player wanted it for follows by itself, and at once where he has one by the time that he agrees. */
  buy(then?: () => void) {
    const unlessThere = (go: () => void) => () => (then && this.attempts.left ? then() : go());
    const ask = () => {
      this.#afterwards = then;
      this.ask(Ask.Buy);
    };
    this.attempts.offer(unlessThere(ask), { anew: unlessThere(() => this.buy(then)) });
  }
  /** Purchases are answered like this, and whatever the server refuses. */
  protected answered({ dwRet, nParam1 }: CmdIn['2.6']) {
    const then = this.#afterwards;
    this.#afterwards = undefined;
    if (dwRet) {
      this.field.refused();
      if (!this.#refused) this.ask(Ask.State); // the server knows the player to be elsewhere than his screen does
      this.#refused = true;
      return;
    }
    this.sync({ buyedtime: nParam1 });
    then?.();
  }
  claim({ index }: Target) {
    this.ask(Ask.Target, index);
  }
  /** Whether the tower goes on by itself to the floor that follows a victory. */
  protected abstract readonly auto: boolean;
  get next() {
    return this.maxFloor ? undefined : { auto: this.auto, ask: () => this.askNext(this.myInfo.topfloor + 1) };
  }
  protected askNext(floor: number) {
    this.ask(Ask.Fight, floor);
  }

  /** All floors that are passed, and some more behind their doors. Above the last one the tower is closed. */
  override DrawUI() {
    const { floors, attempts, labLeft } = this;
    const passed = this.myInfo.topfloor;
    const shown = floors.slice(0, Math.max(passed, 1) + AHEAD + Number(stage.height > USUAL));
    const top = passed + 1 < floors.length ? [] : [{ floor: floors.length + 1, ins: 0, power: 0 }];
    this.ui.listTower.array = [...shown, ...top].map((floor) => ({ ...floor, passed })).reverse();
    this.ui.labRecCP.text = ShowCoinStr(GlobalRef.s_FormationMgr.GetScore(this.lineUp) || GlobalData.GetFScore());
    labLeft.text = String(attempts);
    labLeft.color = attempts.left ? '' : CommonColor.CC_CNum_NOK;
  }
  /** The last floor that was passed stands at the foot of the screen. */
  #lookUp() {
    const { array, scrollBar, pitch, height } = this.ui.listTower;
    const lowest = (array as Floor[]).findIndex(({ floor }) => floor === Math.max(this.myInfo.topfloor, 1));
    scrollBar.stopScroll();
    scrollBar.value = Math.max(0, (lowest + 1) * pitch - height);
  }
}
