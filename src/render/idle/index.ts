// The campaign: its idle stage, its fights and bosses, and the controls over every battle.
import { type IdCount, provide } from '#kit';
import { MgrLiLianBoss } from './bosses.ts';
import { FightLay } from './FightLay.ts';
import { Hunt } from './Hunt.ts';
import { LayFZZOverride } from './LayFZZOverride.ts';
import { ManagerAutoHunting } from './ManagerAutoHunting.ts';
import { MgrGuaJi } from './MgrGuaJi.ts';
import { MgrGuaJiAbove } from './MgrGuaJiAbove.ts';
import { MgrQFight } from './MgrQFight.ts';
import { MgrZZReward } from './MgrZZReward.ts';

declare module '#refs' {
  interface Slots {
    s_FightFieldMgr: FightLay;
    s_QHunt: Panel;
    s_Lord: s_Lord;
    s_LimitLoopQuick: s_LimitLoopQuick;
    LayFZZOverride: LayFZZOverride;
    MgrLiLianBoss: Panel;
    Hunt: Hunt;
  }
  interface s_Combat {
    /** The player gave the running fight up. */
    disContinue: boolean;
    /** Its controls hide while a fight loads. */
    set hideWLoading(hide: boolean);
    /** Up to this level the loading screen stays for a while. */
    readonly fakeLoadingLev: number;
    /** Rounds of a series, each won or lost. */
    set played(played: { bit: number; round: number; max?: number } | undefined);
    readonly GoldEff: number;
    UpdateTarHP(now: number, total: number): void;
    UpdateClanBossHP(percent: number): void;
    DrawTotDmg(): void;
    DrawLord(): void;
    /** Claims what the heroes brought in; 1 has them fight two hours at once. */
    ChkEng(type?: number): void;
    ReqZhengZhan(): void;
  }
  interface LayFZZOverride {
    showInfo(items: readonly IdCount[], ins?: number): void;
  }
  // needed of others
  interface s_Lord extends Panel {}
  interface s_SpeRightShop extends Panel {
    GetValueBySPType(kind: number): number;
    GetTimesBySPType(kind: number): number;
  }
  interface s_LimitLoopQuick {
    GetExPayCnt(): number;
  }
}
provide('Hunt', Hunt.getMe); // the first to hear how far the player is
provide('s_FightFieldMgr', FightLay.getMe);
provide('s_Guaji', ManagerAutoHunting.getMe);
provide('s_Combat', MgrGuaJi.getMe);
provide('s_QHunt', MgrQFight.getMe);
provide('s_WCStepRwd', MgrZZReward.getMe);
provide('s_Fight5', MgrGuaJiAbove.getMe);
provide('LayFZZOverride', LayFZZOverride.getMe);
provide('MgrLiLianBoss', MgrLiLianBoss.getMe);
