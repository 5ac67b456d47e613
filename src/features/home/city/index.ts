// The home screen and its bar. What their entries open, the features say: `homeEntries({ btnMail: … })`.
import type { zhujiemian1UI, zhujiemianxiaUI } from '#gen/ui';
import { type Image, type Node, provide, type View } from '#kit';
import type { LoginDay } from './HomeHints.ts';
import { MgrActEntry } from './MgrActEntry.ts';
import { MgrDiLan } from './MgrDiLan.ts';

declare module '#refs' {
  interface Slots {
    s_FunEntry: s_FunEntry;
    s_Combat: s_Combat;
    s_KF_City: Panel;
    s_QiYu: s_QiYu;
    s_LevUpMgr: s_LevUpMgr;
    l_tongyu1: l_tongyu1;
    TipsCPChange: TipsCPChange;
    s_KaoShang: Panel;
    s_MainTask: s_MainTask;
    LayChooseBuf: LayChooseBuf;
    MgrLayADPrize: MgrLayADPrize;
  }
  interface s_HDEntry {
    readonly view: View<zhujiemian1UI> | undefined;
    UpdateBox(): void;
    BindFightImg(dot: Image): void;
    readonly TotalRmb: number;
    HideByOrder(caller: object, hide: boolean, open?: boolean): void;
    ChkTween2(target: Node): void;
    SetTimeEnd(index: number, text: string): void;
    SetLogonIcon(day: LoginDay): void;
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
    readonly view: View<zhujiemianxiaUI> | undefined;
    HideByOrder(caller: object, hide: boolean, open?: boolean): void;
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
  interface s_MainTask extends Panel {
    /** The whole main quest is done. */
    readonly TaskDone: boolean;
  }
  interface LayChooseBuf {
    /** Chooses for the player when his time is up. */
    AutoSel(offer: object): void;
  }
  interface MgrLayADPrize {
    readonly isOpen: boolean;
    UpdateLay(): void;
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
    /** Payments have become possible, or no longer are. */
    canPayChange: undefined;
  }
}
provide('s_HDEntry', MgrActEntry.getMe);
provide('s_FunEntry', MgrDiLan.getMe);
