import { GlobalRef } from '#refs';
import { GlobalData } from '../logic/GlobalData.ts';
import { GResPath } from '../logic/loader/ResKind.ts';
import { LT, ShowCoinStr, ToLev } from '../utils/StrUtils.ts';
import { words } from '../utils/words.ts';
import { look } from './look.ts';

/** As much of an entry as its board ranks by. */
interface Entry {
  readonly type: number;
  readonly dwValue?: number;
  /** Of the arena, the endless trial, and the boards of several servers. */
  readonly racepoint?: number;
  readonly record?: number;
  readonly val1?: number;
}
const Kinds = {
  RankEm_ZhanLi: 1,
  RankEm_Lev: 2,
  RankEm_ChongZhi: 3,
  RankEm_WuJing: 4,
  RankEm_AchPoint: 5,
  RankEm_ZhengZhan: 6,
  RankEm_Wei: 7,
  RankEm_Shu: 8,
  RankEm_Wu: 9,
  RankEm_QunXiong: 10,
  RankEm_Shen: 11,
  RankEm_Mo: 12,
  RankEm_DianJin: 13,
  RankEm_LoopYuanZheng: 14,
  RankEm_LoopSuZhan: 15,
  RankEm_XuanShang: 16,
  RankEm_LoopYZNew: 17,
  RankEm_LoopRXuanShang: 18,
  RankEm_LoopRace: 19,
  RankEm_Sweep: 20,
  RankEm_OADiv: 21,
  RankEm_XianHua: 23,
  RankEm_Meili: 24,
  RankEm_KF_ZhanBu: 25,
  RankEm_KF_ZhuBao: 26,
  RankEm_KF_XuYuan: 27,
  RankEm_KF_RengQian: 28,
  RankEm_KF_MoJin: 30,
  RankEm_KF_Qiankun: 31,
  RankEm_HD_DrawCard: 32,
  RankEm_HD_LieMingCost: 33,
  RankEm_HD_WxjhCost: 34,
  RankEm_HD_XuYuan: 35,
  RankEm_HD_LordCost: 36,
  RankEm_HD_EquipCost: 37,
  RankEm_HD_BingfaCost: 38,
  RankEm_HD_CardShiLian: 46,
  RankEm_KF_Zhanli: 124,
  RankEm_KF_Clan: 125,
  RankEm_KF_Tianti: 126,
  RankEm_Tower: 999,
  RankEm_Client_Jingji: 1000,
} as const;
/** Boards of limited-time races between servers. */
// ~ boards of the races between servers: 51 divination, 52 spirit ornaments, 53 wishes, 54 divine weapons, 55 recasting
export const RankType = { Kf_lieming: 51, Kf_lingshi: 52, Kf_xuyuan: 53, Kf_shenbing: 54, Kf_chongzhu: 55 } as const;
const medal = (place: number) => {
  const picture = ['', '1st.png', '2nd.png', '3rd.png'][place];
  return picture ? GResPath('uiACBase', picture) : '';
};

export const RankEm = {
  ...Kinds,
  /** Medals of the first three. */
  GetRankIconStr: medal,
  GetRankBigIconStr: medal,
  GetRankValDesc({ type, dwValue = 0, racepoint = 0, record = 0, val1 = 0 }: Entry): string {
    if (type === Kinds.RankEm_ZhanLi) return ShowCoinStr(dwValue);
    if (type === Kinds.RankEm_KF_Zhanli) return ShowCoinStr(val1);
    if (type === Kinds.RankEm_Lev) return ToLev(dwValue);
    if (type === Kinds.RankEm_ZhengZhan) return dwValue + LT('关#100330');
    if (type === Kinds.RankEm_WuJing) return record + LT('层#100709');
    return type === Kinds.RankEm_Client_Jingji ? racepoint + LT('积分#100782') : String(dwValue);
  },
  /** The player's own value, where he has one without being asked for. */
  GetRankInsValueByType(type: number): string {
    const own = {
      [Kinds.RankEm_ZhanLi]: GlobalData.GetFScore(),
      [Kinds.RankEm_Lev]: GlobalData.MyLev(),
      [Kinds.RankEm_ZhengZhan]: GlobalRef.s_WCStepRwd?.insInfo?.finishedroundindex ?? 0,
    }[type];
    return own === undefined ? '' : RankEm.GetRankValDesc({ type, dwValue: own });
  },
  /** The group of achievements beside a board, -1 for none. */
  GetCJTypeByRank: look({ 6: 0, 1000: 1, 999: 2, 2: 3, 1: 4, 8: 5, 7: 6, 9: 7, 10: 8, 11: 9, 12: 10 }, -1),
  /** What its values are. */
  getRankImgDescByType: words({ 1: '战力', 2: '等级#100457', 6: '关卡', 5: '成就点', 1000: '积分#100782', 4: '层数' }),
};
export const GroupDefine = {
  ...({ NULL: 0, GROUP_A: 1, GROUP_B: 2, GROUP_C: 3, GROUP_D: 4 } as const),
  getGroupName: words({ 1: 'A组', 2: 'B组', 3: 'C组', 4: 'D组' }),
};
