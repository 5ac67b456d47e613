// The home screen and its bar. What their entries open, the features say: `homeEntries({ btnMail: … })`.
import { type Node, provide } from '#kit';
import { MgrActEntry } from './MgrActEntry.ts';
import { MgrDiLan } from './MgrDiLan.ts';

declare module '#refs' {
  interface Slots {
    s_FunEntry: s_FunEntry;
    s_Guaji: Panel;
    s_Combat: s_Combat;
    s_KF_City: Panel;
    s_QiYu: s_QiYu;
    s_LevUpMgr: s_LevUpMgr;
    l_tongyu1: l_tongyu1;
    TipsCPChange: TipsCPChange;
  }
  interface s_HDEntry {
    HideByOrder(caller: object, hide: boolean, open?: boolean): void;
    ChkTween2(target: Node): void;
    SetTimeEnd(index: number, text: string): void;
    SetLogonIcon(day: { icon: string; index: number }): void;
    UpdateTipMail(count: number, show: boolean): void;
    readonly ADCntOK: boolean;
    Flag(): boolean;
    checkFlag(on: boolean): void;
    checkFg(on: boolean): void;
    getimg(): string;
    /** What the challenge book gives next. */
    readonly reminder: { readonly rewards: string };
  }
  interface s_FunEntry {
    Turn2Combat(field?: Panel): void;
    tween2Hide(): void;
    tween2Show(): void;
    readonly BufData: object | undefined;
    TipWuJing(show: boolean, offer?: object): void;
    OpenTeamRaceFromTip(show: boolean): void;
  }
  // needed of others
  interface s_Combat extends Panel {}
  interface s_CardBagMgr {
    readonly isOpen: boolean;
  }
  interface s_QiYu {
    /** Offers what is due at a place of the game. */
    AutoChk(place: number): void;
  }
  interface s_LevUpMgr {
    /** Shows a rise that happened during a battle. */
    checkOpen(): void;
  }
  interface l_tongyu1 {
    FuncOp(): boolean;
  }
  interface TipsCPChange {
    showCPChange(before: number, now: number): void;
  }
  interface UiEvents {
    /** The home screen stands: panels that belong on it can come. */
    HomeReady: undefined;
  }
}
provide('s_HDEntry', MgrActEntry.getMe);
provide('s_FunEntry', MgrDiLan.getMe);
