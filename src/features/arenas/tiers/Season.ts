// The player's season on the tier ladder, as the server has told it.
import type { CmdIn, Id } from '#gen/net';
import { TplKRBuyChlg } from '#gen/tables';
import {
  Attempts,
  Cmd,
  CommonColor,
  cStr,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  LT,
  once,
  richText,
  row,
  rows,
  sendNext,
  sendOnce,
} from '#kit';
import { progressIn, tierOf } from './levels.ts';

/** What can be asked. */
export const KFChaoFanOp = {
  KFChaoFanOp_SInfo: 0,
  KFChaoFanOp_Find: 1,
  KFChaoFanOp_FTar: 2,
  KFChaoFanOp_BuyCnt: 3,
  KFChaoFanOp_LVRwd: 4,
  KFChaoFanOp_ReqRst: 5,
  KFChaoFanOp_MyRec: 6,
  KFChaoFanOp_MasterFightRec: 7,
  KFChaoFanOp_FSumInfo: 8,
  KFChaoFanOp_Tops: 9,
  KFChaoFanOp_ShareRst: 10,
  KFChaoFanOp_ShareSeasonRst: 12,
} as const;
const PLAYS = 11;
/** They only ask how things stand. */
const LOOKS: readonly number[] = [
  KFChaoFanOp.KFChaoFanOp_SInfo,
  KFChaoFanOp.KFChaoFanOp_ReqRst,
  KFChaoFanOp.KFChaoFanOp_MyRec,
  KFChaoFanOp.KFChaoFanOp_MasterFightRec,
  KFChaoFanOp.KFChaoFanOp_FSumInfo,
  KFChaoFanOp.KFChaoFanOp_Tops,
  KFChaoFanOp.KFChaoFanOp_ShareRst,
];
export function ask(eType: number, parm: Id = 0, tarUllonlyId: Id = 0) {
  const query = { eType, parm, tarUllonlyId };
  if (!LOOKS.includes(eType)) sendOnce(Cmd.tiers, query);
  else sendNext(Cmd.tiers, query); // he may turn to another season, and back: the last answer counts
}

export class Season {
  static getMe = once(() => new Season());
  info: CmdIn['31.72'] | undefined;
  readonly matches = new Attempts(() => ({
    free: GlobalID.getVal(238),
    extra: GlobalRef.p_Baozi.getGamePlayTime(PLAYS),
    /** His VIP level may let him buy more. */
    forSale: rows(TplKRBuyChlg).findLast(({ reqVIPLev }) => reqVIPLev <= GlobalData.VipLev)?.id ?? 0,
    price: row(TplKRBuyChlg, { id: this.matches.bought + 1 })?.cost[1] ?? 0,
  }));

  get number() {
    return this.info?.seasonIndex ?? 1;
  }
  get tier() {
    return tierOf(this.info?.dwIndex ?? 0);
  }
  /** What is left of the fights that decide about the next tier, while they last. */
  get series() {
    const { info: d, tier } = this;
    if (!d || !tier || !tierOf(tier.id + 1)) return undefined;
    const { now, need } = progressIn(tier.id, d.dwVal, d.dwTmpVal);
    const [wins = 0, games = 0] = tier.upLevReq;
    const gold = (count: number) => cStr(count, CommonColor.CC_Lianghuang);
    return now < need
      ? undefined
      : html`${[LT('升段赛还有'), gold(games - d.nGradePlayNum), LT('场'), '，', gold(wins - d.nGradeWins), LT('胜'), LT('即可升段')]}`;
  }
  offerMatch() {
    this.matches.offer(() => ask(KFChaoFanOp.KFChaoFanOp_BuyCnt), {
      before: richText('是否花费#100853'),
      what: richText('购买一次匹配次数？'),
      none: '今日购买次数已用完#101321',
    });
  }
}
