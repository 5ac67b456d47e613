// The screen of a tournament: its stages, what goes on now and until when, and what players say about it.
import type { guanjunsaiUI } from '#gen/ui';
import { FlowTextUtils, GlobalData, type LeftRule, once, TabPage } from '#kit';
import { CommentedField } from './CommentedField.ts';
import { ManagerCsChpionBarrage } from './ManagerCsChpionBarrage.ts';
import type { MgrBarrage } from './MgrBarrage.ts';

export interface Now {
  /** The tab of its stage. */
  readonly stage: number;
  /** Stage and round. */
  readonly title: string;
  readonly phase: string;
  /** In seconds of server time. */
  readonly ends: number;
  /** How far the player has come. */
  readonly own?: string;
  /** What the stage is about. */
  readonly tip: string;
}
export const TIME_LEFT: LeftRule = { steps: [[0, '[hour]:[mm]:[ss]#101882']] };
type Parts = Pick<guanjunsaiUI, 'tabPeriod' | 'RoundGrade' | 'Labrank' | 'labTime' | 'labRise' | 'labTip'> &
  Partial<Pick<guanjunsaiUI, 'btnNoBarr' | 'btnMyRace' | 'btnQuiz'>>;

export abstract class Championship<U extends Parts> extends TabPage<U> {
  /** Its fights are seen again only, with what players say about them. */
  protected readonly field = once(() => new CommentedField(this.battle, this));
  /** The clock on `labTime`. */
  protected abstract readonly time: { runTo(secs: number): void };
  /** The time that runs out had begun: only its end is news. */
  #counts = false;
  #hidden = false;
  /** The kind of its battles. */
  protected abstract readonly battle: number;
  /** What players say about it, and on which channel of the chat. */
  readonly comments: MgrBarrage | undefined;
  protected readonly channel: number = 0;
  abstract get now(): Now;
  /** It runs: the player can bet, and say something. */
  abstract get running(): boolean;
  /** Bets are taken. */
  get guessing() {
    return false;
  }
  protected readonly ticks = (left: number) => {
    if (left > 0 || !this.#counts) return;
    this.#counts = false;
    this.Over();
  };
  /** What goes on has come to its end. */
  protected Over() {}

  protected readonly commenting = {
    btnBarrage: () => {
      if (this.running) ManagerCsChpionBarrage.getMe().showType(this.channel);
      else FlowTextUtils.messageLocal('活动未开启');
    },
    btnNoBarr: () => {
      this.hideBarrage = !this.#hidden;
      FlowTextUtils.messageLocal(this.#hidden ? '已屏蔽弹幕' : '已显示弹幕');
    },
  };
  get hideBarrage() {
    return this.#hidden;
  }
  set hideBarrage(hidden: boolean) {
    this.#hidden = hidden;
    this.comments?.ShowByOrder(this, !hidden && this.isOpen);
    this.Redraw();
  }
  override MgrInit() {
    this.field(); // it is there before the first record
  }
  override InitLay() {
    this.ui.tabPeriod.mouseEnabled = false;
  }
  override Opened() {
    this.comments?.ShowByOrder(this, !this.#hidden);
  }
  override Closed() {
    this.comments?.ShowByOrder(this, false);
  }
  override DrawUI() {
    const { ui, now, guessing } = this;
    ui.tabPeriod.selectedIndex = now.stage;
    ui.RoundGrade.text = now.title;
    ui.Labrank.text = now.phase;
    ui.labRise.text = now.own ?? '';
    ui.labTip.text = now.tip;
    if (ui.btnNoBarr) ui.btnNoBarr.gray = this.#hidden;
    if (ui.btnQuiz) ui.btnQuiz.look = guessing ? 'main' : 'plain';
    if (ui.btnMyRace) ui.btnMyRace.look = guessing ? 'plain' : 'main';
    this.#counts = now.ends > GlobalData.SvrSecs;
    this.time.runTo(now.ends);
  }
}
/** "正在参加海选赛", or "已被淘汰": whoever is out may have lost in this stage or before it. */
export function standing(texts: string, takesPart: boolean, stage: string) {
  const [fights = '', out = ''] = texts.split('|');
  return takesPart ? fights + stage : out;
}
