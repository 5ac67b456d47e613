// The campaign: its idle stage, its fights and bosses, and the controls over every battle.
import type { zhandou3UI, zhandou5UI } from '#gen/ui';
import { provide, type RedType, type View } from '#kit';
import { MgrLiLianBoss } from './bosses.ts';
import { FightLay } from './FightLay.ts';
import { type Adventure, Hunt } from './Hunt.ts';
import { ManagerAutoHunting } from './ManagerAutoHunting.ts';
import { MgrGuaJi } from './MgrGuaJi.ts';
import { MgrGuaJiAbove } from './MgrGuaJiAbove.ts';
import { MgrQFight } from './MgrQFight.ts';
import { MgrZZReward, type StageStep } from './MgrZZReward.ts';
import type { Played } from './Tally.ts';

declare module '#refs' {
  interface Slots {
    Hunt: Hunt;
    s_FightFieldMgr: FightLay;
    s_Guaji: s_Guaji;
    s_QHunt: s_QHunt;
    MgrLiLianBoss: Panel;
  }
  interface s_Combat {
    readonly view: View<zhandou3UI> | undefined;
    /** The player gave the running fight up. */
    disContinue: boolean;
    /** Its controls hide while a fight loads. */
    hideWLoading: boolean;
    /** Up to this level the loading screen stays for a while. */
    readonly fakeLoadingLev: number;
    set played(played: Played | undefined);
    /** Gold for one settlement of the idle stage. */
    readonly GoldEff: number;
    UpdateTarHP(now: number, total: number): void;
    UpdateClanBossHP(percent: number): void;
    DrawTotDmg(): void;
    DrawLord(): void;
    ReqZhengZhan(): void;
    /** Before a replay of the challenge book, and before a fight there. */
    change(): void;
    change1(): void;
  }
  interface s_Guaji extends Panel {
    readonly stageID: number;
    /** The last boss that was beaten. */
    readonly bossIndex: number;
    readonly huntInfo: Adventure | undefined;
    checkRefreshAutoHunting(): void;
    SFreeSummonVis(entry: { show: boolean }): void;
  }
  interface s_Fight5 {
    readonly Lay: zhandou5UI | undefined;
    set OrderEnergy(part: number);
    SetFunVis(type: RedType, on: boolean): void;
  }
  interface s_QHunt extends Panel {
    DrawHuntData(): void;
  }
  interface s_WCStepRwd extends Panel {
    stageData(id: number): StageStep | undefined;
    /** Whether the reward of a step was taken through an advertisement. */
    GotedReward(id: number): boolean;
  }

  // needed of others
  interface Slots {
    s_Lord: s_Lord;
    s_Garden: s_Garden;
    s_RandYuanZheng: s_RandYuanZheng;
    s_DayTask: s_DayTask;
    f_Belief: f_Belief;
    s_XGShop: s_XGShop;
    s_FreeSummon: s_FreeSummon;
    s_LimitLoopQuick: s_LimitLoopQuick;
    LayRewardsBuf: LayRewardsBuf;
    LayRwdArmyFlag: LayRwdArmyFlag;
  }
  interface s_Lord extends Panel {}
  interface s_Garden extends Panel {}
  interface s_RandYuanZheng extends Panel {}
  interface s_DayTask extends Panel {}
  interface s_taskMap extends Panel {}
  interface f_Belief extends Panel {}
  interface s_FreeSummon extends Panel {}
  interface LayRwdArmyFlag extends Panel {}
  interface s_XGShop {
    openType(type: number, sub?: number, progress?: object): void;
    /** Whether something of that shop is to be had by whoever has come so far. */
    chkGoods(type: number, progress: number): boolean;
  }
  interface s_FormationMgr {
    Open(type: number): void;
  }
  interface s_SpeRightShop {
    GetValueBySPType(kind: number): number;
    /** When that privilege ends, in seconds; -1 for never. */
    GetTimesBySPType(kind: number): number;
    readonly chkQFightRes: boolean;
  }
  interface s_LimitLoopQuick {
    GetExPayCnt(): number;
  }
  interface LayRewardsBuf {
    /** Puts the panel of the endless trial beside the battle. */
    SetStage(): void;
  }
  interface MgrLayADPrize {
    /** The first reward that no advertisement has brought yet; 0 for none. */
    readonly AdIdx: number;
  }
  interface UiEvents {
    formatrefresh: undefined;
  }
}
provide('Hunt', Hunt.getMe); // the first to hear how far the player is
provide('s_FightFieldMgr', FightLay.getMe);
provide('s_Guaji', ManagerAutoHunting.getMe);
provide('s_Combat', MgrGuaJi.getMe);
provide('s_QHunt', MgrQFight.getMe);
provide('s_WCStepRwd', MgrZZReward.getMe);
provide('s_Fight5', MgrGuaJiAbove.getMe);
provide('MgrLiLianBoss', MgrLiLianBoss.getMe);
