// How far the player is on the campaign's road, and what his heroes bring in meanwhile.
import { TblAutoHunting, TblHuntRwd, TplStageBoss } from '#gen/tables';
import { type CmdIn, GlobalData, GlobalID, MgrCmn, once, row } from '#kit';
import { type Yield, yieldOf } from './rules.ts';

export type Adventure = CmdIn['7.16'];
const INTERVAL = 3;
const MOST = 6;
const DOUBLES = 467;

/** All screens of the campaign read this. */
export class Hunt extends MgrCmn {
  static getMe = once(() => new Hunt());
  info: Adventure | undefined;
  /** The stage that the player has last lost. */
  lost = 0;
  /** Claims that an advertisement has doubled today. */
  usedCnt = 0;
  override on = this.msgs({
    '7.16': (info) => {
      this.info = info;
      this.usedCnt = info.ggtimeused;
    },
    '28.29': () => {
      this.usedCnt = 0;
    },
  });

  get totalCnt() {
    return GlobalID.getVal(DOUBLES);
  }
  /** The stage on which the heroes fight. */
  get stage() {
    return this.info?.curroundindex ?? 0;
  }
  get stageTpl() {
    return this.stage ? row(TblAutoHunting, this.stage) : undefined;
  }
  get passed() {
    return this.info?.finishedroundindex ?? 0;
  }
  /** There is no further stage to fight for. */
  get finished() {
    return this.stage === this.passed;
  }
  /** Whether the player may fight for the next stage by now. */
  get ready() {
    return !this.finished && GlobalData.CoinRes.Lev >= (this.stageTpl?.bossChlgLev ?? 0);
  }
  /** The level for which the next stage waits; 0 once the player has it, or has passed them all. */
  get lacksLevel() {
    return this.finished || this.ready ? 0 : (this.stageTpl?.bossChlgLev ?? 0);
  }
  /** The last boss that was beaten. */
  get boss() {
    return this.info?.lilianbossindex ?? 0;
  }
  /** Seconds between two settlements. */
  get interval() {
    return GlobalID.getVal(INTERVAL) || 1;
  }
  /** Milliseconds for which the heroes bring something in, at most. */
  get maxHuntT() {
    return (GlobalID.getVal(MOST) + (GlobalData.GetVipLB?.bonusHuntT ?? 0)) * 1000;
  }
  /** Milliseconds since the last claim. */
  get elapsed() {
    return this.info ? Math.max(0, GlobalData.SvrSecs - this.info.starttick) * 1000 : 0;
  }
  yieldOf(kind: Yield) {
    return yieldOf(kind, this.stageTpl, this.boss ? row(TplStageBoss, this.boss) : undefined, GlobalData.GetVipLB);
  }
  /** What the stage may bring. */
  get preview() {
    const tpl = this.stageTpl;
    return (tpl && row(TblHuntRwd, tpl.prevPrize)?.prevPrize) ?? [];
  }
}
