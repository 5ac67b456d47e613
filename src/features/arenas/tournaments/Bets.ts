// What the player stakes on the matches of a tournament, and what became of it.
import { FlowTextUtils, GlobalID, LT, MgrCmn } from '#kit';
import { LayGuanJunTouZhu, payout } from './LayGuanJunTouZhu.ts';
import type { Match } from './Match.ts';
import { type Note, PanelChapionReport } from './PanelChapionReport.ts';

export interface Bet {
  readonly match: Match;
  readonly side: number;
  readonly stake: number;
}
/** The global value of the most coins on one match. */
const MOST = 347;
/** The slider of a stake has so many positions. */
const STEPS = 10;

export abstract class Bets extends MgrCmn {
  /** What is staked, a resource, and how much of it the player has. */
  protected abstract readonly coin: number;
  protected abstract readonly held: number;
  /** The global value of what a won bet pays, in ten-thousandths of the stake. */
  protected abstract readonly rate: number;
  /** The dialog stays until the server has agreed. */
  protected readonly stays: boolean = true;
  /** None where each coin has its own position. */
  protected readonly steps: number | undefined = STEPS;
  protected get most() {
    return GlobalID.getVal(MOST);
  }
  protected get purse() {
    return { coin: this.coin, held: this.held };
  }
  /** Asks how many coins the player stakes on somebody. `open`: bets are taken now. */
  protected ask(name: string, open: boolean, done: (coins: number) => void) {
    const { coin, held, most, steps, stays } = this;
    if (!open) return FlowTextUtils.messageLocal('当前不是竞猜阶段');
    if (!held) return FlowTextUtils.messageLocal('投注的竞猜币不能为0');
    if (most <= 0) return FlowTextUtils.messageLocal('已达到投注上限');
    LayGuanJunTouZhu.getMe().OpenLay({ name, coin, held, most, rate: GlobalID.getVal(this.rate), steps, stays }, done);
  }
  /** Who is still asked is too late. */
  end() {
    LayGuanJunTouZhu.getMe().end(this.coin);
  }
  /** The latest come first. */
  protected show(title: string, bets: readonly Bet[]) {
    PanelChapionReport.getMe().OpenLay(
      title,
      bets.map((bet) => ({ match: bet.match, notes: this.#notes(bet) })),
    );
  }
  /** Beside him who was to win. */
  #notes({ match: { winner }, side, stake }: Bet) {
    const note: Note =
      winner === undefined
        ? [`${LT('已投注：')}${stake}`]
        : winner === side
          ? [`${LT('赢得：')}+${payout(stake, GlobalID.getVal(this.rate))}`, true]
          : [`${LT('损失：')}-${stake}`, false];
    return side ? [undefined, note] : [note];
  }
}
