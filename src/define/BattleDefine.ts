// Codes of fight records.
import { look } from './look.ts';

/** Flags of `damagemask`. Masks come signed or unsigned; the answers are the same. */
const flags = {
  BattleDmgDefine_Normal: 1, BattleDmgDefine_SHANBI: 2, BattleDmgDefine_BAOJI: 4, BAOJIZHILIAO: 8, BattleDmgDefine_ZUDANG: 16,
  BattleDmgDefine_XI: 32, BattleDmgDefine_FANSHE: 64, BattleDmgDefine_GREEN: 128, BattleDmgDefine_RED: 128, BattleDmgDefine_NOD_DEF: 256,
  BattleDmgDefine_NOD_PIGU: 512, BattleDmgDefine_NOD_WUDI: 1024, BattleDmgDefine_NOD_WSZS: 2048, BattleDmgDefine_NOD_LBCY: 4096,
  BattleDmgDefine_NOD_MYSH: 8192, BattleDmgDefine_NOD_SSWJ: 16384, BattleDmgDefine_Invaild_Ctrl: 32768, BattleDmgDefine_NOD_YZMS: 65536,
  BattleDmgDefine_NOD_ZZMY: 131072, BattleDmgDefine_ZHUANGTAI: 1048576, BattleDmgDefine_YUANSU: 2097152, BattleDmgDefine_SIWANG: 4194304,
  BattleDmgDefine_FUHUO: 1073741824, BattleDmgDefine_HUANYANG: 2147483648,
} as const;
const DRAINED_REFLECTED_OR_BY_STATUS = flags.BattleDmgDefine_XI | flags.BattleDmgDefine_FANSHE | flags.BattleDmgDefine_ZHUANGTAI;

export const BattleDmgDefine = {
  ...flags,
  HaveDamageType: (mask: number, flag: number) => (mask & flag) !== 0,
  IsDirectInjury: (mask: number) => (mask & DRAINED_REFLECTED_OR_BY_STATUS) === 0,
  /** The flag for `relive` of a status: 1 revived, 2 came back to life. */
  GetReliveDamageType: look({ 1: flags.BattleDmgDefine_FUHUO, 2: flags.BattleDmgDefine_HUANYANG }, 0),
  /** The lowest bit that tells why there was no damage, from `NOD_DEF` to `NOD_MYSH`; -1 for none. */
  isNodameType: (mask: number) => [8, 9, 10, 11, 12, 13].find((bit) => mask & (1 << bit)) ?? -1,
} as const;

/** `effecttype` of an effect. */
export const BattleResolveEffDefine = {
  BattleResolveEffDefine_Normal: 0, BattleResolveEffDefine_SP: 1, BattleResolveEffDefine_ReflectDmg: 2, BattleResolveEffDefine_OnlyBuf: 3,
  BattleResolveEffDefine_XI: 4, BattleResolveEffDefine_RELIVE: 6, BattleResolveEffDefine_Muou: 7, BattleResolveEffDefine_FenLie: 8,
} as const;

/** `actiontype` of an action; the pre-round ones come before the round. */
export const BattleSkillActDefine = {
  BattleSkillActDefine_Normal: 0, BattleSkillActDefine_NPreRound: 1, BattleSkillActDefine_SPreRound: 3, BattleSkillActDefine_Replace: 4,
} as const;

/** `changetype` of a status. */
export const ActionBuffUpdateKind = {
  ActionBuffUpdateKind_Update: 0, ActionBuffUpdateKind_Add: 1, ActionBuffUpdateKind_Expire: 2, ActionBuffUpdateKind_Delete: 3,
  ActionBuffUpdateKind_Merage: 4, ActionBuffUpdateKind_RoundChange: 5,
} as const;

/** Where the player is: the home screen, the idle stage, or the battle field of a mode. */
export const InsMapType = {
  IMT_ZhuCheng: -1, IMT_GuaJi: 0, IMT_ZhengZhan: 1, IMT_DayFuben: 2, IMT_Jingji: 3, IMT_Ta: 4, IMT_YuanZheng: 7, IMT_WuJing: 9,
  IMT_ClanBoss: 11, IMT_ClanBattle: 12, IMT_GuanJunSai: 13, IMT_TiaoZhanShu: 15, IMT_GemLiWu: 16, IMT_Gem: 17, IMT_TianTi: 19,
  IMT_QieCuo: 23, IMT_WuDaoHui: 24, IMT_JuQing: 25, IMT_WordBoss: 26, IMT_Baozi: 28, IMT_JieShu: 29, IMT_ZouQuan: 31, IMT_WuShen: 33,
  IMT_ChiYou: 34, IMT_HDCardPrac: 35, IMT_KF_Guanjunsai: 36, IMT_KF_Boss: 37, IMT_JunXuHuSong: 38, IMT_GroupJingJi: 40, IMT_GuShi: 41,
  IMT_BossGeren: 42, IMT_BossVip: 43, IMT_ShiJieBoss: 44, IMT_DuoRenBoss: 45, IMT_XuanShangBoss: 46, IMT_DuoBao: 47, IMT_BossInvade: 48,
  IMT_2CityBattle: 49, IMT_2CityBattle2: 50, IMT_ISLAND: 51,
} as const;

/** What a stored fight was, `resulttype` of its record. */
export const TypeOfFight = {
  TF_ONLYHOT: -1, TF_JJC: 2, TF_GUANJUN: 9, TF_LAD: 16, TF_FIGHT: 18, TF_XUNXIAN: 19, TF_TIAOZHANSHU: 20, TF_KUAFUJINGJI: 27,
  TF_WARGOD: 28, TF_GROUPJJ: 34,
} as const;
