// Battles: the records of fights, the fields on which they are seen, and what follows.
import type { TblIns } from '#gen/tables';
import { type IdCount, provide } from '#kit';
import './cells.ts';
import { MgrLiLianBoss } from './bosses.ts';
import { FightLay } from './FightLay.ts';
import type { FightRecord, FightResult, FProcMgr } from './FProcMgr.ts';
import { Hunt } from './Hunt.ts';
import { ManagerAutoHunting } from './ManagerAutoHunting.ts';
import { MgrFightRec } from './MgrFightRec.ts';
import { MgrFightStatic } from './MgrFightStatic.ts';
import { MgrGuaJi } from './MgrGuaJi.ts';
import { MgrGuaJiAbove } from './MgrGuaJiAbove.ts';
import { MgrQFight } from './MgrQFight.ts';
import { MgrZZReward } from './MgrZZReward.ts';
import { LayFightFail, LayFZZOverride, LayJieSuan2 } from './results.ts';

declare module '#refs' {
  interface Slots {
    s_FightFieldMgr: FightLay;
    s_QHunt: Panel;
    s_Video: s_Video;
    s_Lord: s_Lord;
    LayCampAbi: LayCampAbi;
    s_LimitLoopQuick: s_LimitLoopQuick;
    LayFightFail: LayFightFail;
    LayJieSuan2: LayJieSuan2;
    LayFZZOverride: LayFZZOverride;
    MgrFightStatic: MgrFightStatic;
    MgrLiLianBoss: Panel;
    Hunt: Hunt;
  }
  interface s_HandleFight {
    RegFRLay(type: number, field: FProcMgr): void;
    /** `then` hears the result of each fight of that kind. */
    RegHandler(type: number, owner: object, then: (result: FightResult, ins: TblIns) => void): void;
    getFieldByType(type: number): FProcMgr | undefined;
    ParseFightMsg(record: FightRecord, replay?: boolean, operation?: number): void;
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
  interface LayFightFail {
    OpenLay(type: number, ins?: number): void;
    WujingCrossDay(): void;
  }
  interface LayJieSuan2 {
    OpenLay(info: { rwds: readonly IdCount[] }, type: number, ins?: number): void;
  }
  interface LayFZZOverride {
    showInfo(items: readonly IdCount[], ins?: number): void;
  }
  interface MgrFightStatic {
    OpenStatic(record: FightRecord): void;
  }
  // needed of others
  interface s_Video {
    ExecVideo(operation: number): void;
  }
  interface s_Lord extends Panel {}
  interface LayCampAbi {
    /** What the camps of a line-up give it. */
    OpenLay(camps: readonly number[]): void;
  }
  interface s_SpeRightShop extends Panel {
    GetValueBySPType(kind: number): number;
    GetTimesBySPType(kind: number): number;
  }
  interface s_LimitLoopQuick {
    GetExPayCnt(): number;
  }
}
provide('Hunt', Hunt.getMe); // the first to hear how far the player is
provide('s_HandleFight', MgrFightRec.getMe);
provide('s_FightFieldMgr', FightLay.getMe);
provide('s_Guaji', ManagerAutoHunting.getMe);
provide('s_Combat', MgrGuaJi.getMe);
provide('s_QHunt', MgrQFight.getMe);
provide('s_WCStepRwd', MgrZZReward.getMe);
provide('s_Fight5', MgrGuaJiAbove.getMe);
provide('LayFightFail', LayFightFail.getMe);
provide('LayJieSuan2', LayJieSuan2.getMe);
provide('LayFZZOverride', LayFZZOverride.getMe);
provide('MgrFightStatic', MgrFightStatic.getMe);
provide('MgrLiLianBoss', MgrLiLianBoss.getMe);
