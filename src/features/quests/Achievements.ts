// What the player has achieved, as the server tells it: windows, books, insights, toasts and dots all read it here.
import type { AchievementRecord, LearnedXinde } from '#gen/net';
import { TblAch } from '#gen/tables';
import { EntityCardMgr, EntityLeadroleMgr, FlowTextUtils, GlobalRef, LT, MgrCmn, once, raise, rows } from '#kit';

/** An achievement with how far the player is. */
export interface Achieved {
  tpl: TblAch;
  val: number;
  got: boolean;
  /** Its target is reached, whether its prize was taken or not. */
  can: boolean;
}
/** Some volumes open with the player's points: what it takes, '' for nothing. */
export const lockOf = ({ tpl: { pointlock } }: Pick<Achieved, 'tpl'>) =>
  Achievements.getMe().points < pointlock ? `${LT('达到#200309')}${pointlock}${LT('成就点')}` : '';
export const due = ({ can, got }: { can: boolean; got: boolean }) => can && !got;

const gemLevels = () => [
  ...GlobalRef.s_GemMgr.GetGemBag().flatMap(({ tpl }) => tpl ?? []),
  ...[...GlobalRef.s_CEquipMgr.equipBag.values()].flatMap(({ gemTpl }) => gemTpl ?? []),
];
const getGem = (least: number) => gemLevels().filter(({ lev }) => lev >= least).length;
const getWeaponGem = (least: number) => gemLevels().filter(({ lev, pos }) => lev >= least && !pos).length;
const deputies = () => GlobalRef.s_FormationMgr.GetHerosInType(0).reduce((sum, { sisCards }) => sum + sisCards.length, 0);
const bound = () =>
  EntityCardMgr.getMe().Cards.filter(({ OnlyID }) => EntityLeadroleMgr.getMe().findLeadroleHeroByCardonlyid(OnlyID)).length;

/** Kinds of achievements that the client counts: the number is the least level, where there is one. */
const GEMS: Readonly<Record<number, (least: number) => number>> = { 160: getWeaponGem, 161: getGem };
/** In the manual it counts these, too. */
export const COUNTED: typeof GEMS = {
  ...GEMS,
  185: () => GlobalRef.m_TowerLianYu.Lordint(),
  189: () => GlobalRef.s_CrystalMain.addSjLv,
  190: () => Achievements.getMe().insights.length,
  192: deputies,
  193: bound,
  197: () => GlobalRef.l_yinzhang.UseInfo()?.items.filter(({ baseid }) => baseid).length ?? 0,
};

/** Tells that anything here has changed, by the event `UChengJiuInfo`. */
export class Achievements extends MgrCmn {
  static getMe = once(() => new Achievements());
  readonly #records = new Map<number, AchievementRecord>();
  /** Nothing is shown before all has been told. */
  told = false;
  points = 0;
  /** By their rows, the newest first. */
  recent: readonly number[] = [];
  /** Steps of points whose prize was taken, as far as that is known. */
  awards: readonly number[] = [];
  awardsTold = false;
  insights: readonly LearnedXinde[] = [];

  override on = this.msgs({
    '9.45': ({ infos, recentdone, pointVal }) => {
      for (const one of infos) this.#records.set(one.nIndex, one); // the others stay as they are
      this.recent = [...recentdone].reverse();
      this.points = pointVal;
      this.told = true;
      raise('UChengJiuInfo');
    },
    '9.42': ({ gotawards, xindeinfos }) => {
      this.awards = gotawards;
      this.awardsTold = true;
      this.insights = xindeinfos;
      raise('UChengJiuInfo');
    },
    '2.6:9.43': ({ dwRet, nParam1 }) => {
      if (dwRet) return;
      this.awards = [...this.awards, nParam1];
      FlowTextUtils.messageLocal('奖励领取成功');
      raise('UChengJiuInfo');
    },
    '2.6:9.40': ({ dwRet, nParam1: skillid }) => {
      if (dwRet) return;
      this.insights = [...this.insights.filter((one) => one.skillid !== skillid), { skillid, cardonlyid: 0 }];
      raise('UChengJiuInfo');
    },
  });
  /** What was told of an achievement; nothing done when it never was. */
  GetCJInfo(nIndex: number): Pick<AchievementRecord, 'nIndex' | 'nVal' | 'nLog'> {
    return this.#records.get(nIndex) ?? { nIndex, nVal: 0, nLog: 0 };
  }
  of(tpl: TblAch): Achieved {
    const { nVal, nLog } = this.GetCJInfo(tpl.index);
    const val = Math.max(nVal, GEMS[tpl.type]?.(tpl.moreval) ?? 0); // gems that he has merged since still count
    return { tpl, val, got: nLog !== 0, can: val >= tpl.cnt4Cpl };
  }
  /** Those that the books have, in the order of their numbers. */
  get books() {
    return this.told ? rows(TblAch, { tasktype: 1 }).map((tpl) => this.of(tpl)) : [];
  }
}
declare module '#refs' {
  interface UiEvents {
    /** How far the player is with his achievements. */
    UChengJiuInfo: undefined;
  }
}
