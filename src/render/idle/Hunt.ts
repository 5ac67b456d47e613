// How far the player is on the campaign's road, and what his heroes bring in meanwhile.
import { TblAutoHunting, TblHuntRwd, TblVIP, TplStageBoss } from '#gen/tables';
import { type CmdIn, GlobalData, GlobalID, MgrCmn, once, Parse2Itm, row } from '#kit';

export type Adventure = CmdIn['7.16'];
/** What the heroes bring in, each settlement. */
const YIELDS = { exp: 'expEff', gold: 'goldEff', heroExp: 'cardExpEff', energy: 'energyEff', prestige: 'prestEff' } as const;
const SHARE = 10_000;

/** All screens of the campaign read this. */
export class Hunt extends MgrCmn {
  static getMe = once(() => new Hunt());
  info: Adventure | undefined;
  /** Doubled by an advertisement today. */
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

  get stage() {
    return this.info?.curroundindex ?? 0;
  }
  get stageTpl() {
    return this.stage ? row(TblAutoHunting, { id: this.stage }) : undefined;
  }
  get boss() {
    return this.info?.lilianbossindex ?? 0;
  }
  /** There is no further stage to fight for. */
  get finished() {
    return this.stage === this.info?.finishedroundindex;
  }
  get totalCnt() {
    return GlobalID.getVal(467);
  }
  get vip() {
    return row(TblVIP, { level: GlobalData.VipLev });
  }
  /** Seconds between two settlements. */
  get interval() {
    return GlobalID.getVal(3) || 60;
  }
  /** Milliseconds for which the heroes bring something in, at most. */
  get maxHuntT() {
    return (GlobalID.getVal(6) + (this.vip?.bonusHuntT ?? 0)) * 1000;
  }
  get huntT() {
    return this.info ? Math.min(this.maxHuntT, Math.max(0, GlobalData.SvrSecs - this.info.starttick) * 1000) : 0;
  }
  /** The stage and the last boss that was beaten both count, and the player's rank adds its share. */
  yieldOf(kind: keyof typeof YIELDS) {
    const { stageTpl, boss, vip } = this,
      field = YIELDS[kind],
      bossTpl = boss ? row(TplStageBoss, { id: boss }) : undefined,
      bonus = { exp: vip?.huntExpRate, gold: vip?.huntGoldRate, heroExp: vip?.huntHeroexpRate, energy: 0, prestige: 0 }[kind] ?? 0;
    return Math.floor(((stageTpl?.[field] ?? 0) + (bossTpl?.[field] ?? 0)) * (1 + bonus / SHARE));
  }
  /** What the stage may bring. */
  get preview() {
    const tpl = this.stageTpl;
    return Parse2Itm((tpl && row(TblHuntRwd, tpl.prevPrize)?.prevPrize) ?? '');
  }
}
