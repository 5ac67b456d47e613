// Gameplays that are open at set times, announced beside the city.
import { TplLimitFunc } from '#gen/tables';
import { wanfaListUI, wanfayugaoUI } from '#gen/ui';
import { GlobalData, GlobalRef, isUnlocked, LT, MgrCmn, once, rows, type TextName, TipsCmn } from '#kit';

export interface Announced {
  tpl: TplLimitFunc;
  /** Server second at which it opens; 0 or past: it runs. */
  time: number;
  /** What stands there while it runs, where that is not the usual word. */
  text: TextName | undefined;
}
/** Milliseconds until it opens. */
export const untilOpen = ({ time }: Announced) => Math.max(0, (time - GlobalData.SvrSecs) * 1000);
const SIGN_UP = 138;
export const running = ({ tpl, text }: Announced) => LT(text ?? (tpl.action === SIGN_UP ? '报名中#100680' : '进行中'));

const ROWS = 4;
const GAP = 4;
/** Where its button stands. */
const FOOT = 16;
/** Where it stands when the main quest takes the place of the lines. */
const ABOVE_QUEST = -80;

/** A few lines on the home screen; each leads to what it speaks of. */
export class LayACPreview extends MgrCmn<wanfayugaoUI> {
  static getMe = once(() => new LayACPreview(wanfayugaoUI));
  /** By who announces them. */
  m_FuncTime = new Map<object, { fun: number; time: number; text: TextName | undefined }>();
  override on = this.msgs({
    UIE_ConInited: () => this.HideEnter(),
    UIE_PLevChanged: () => this.HideEnter(),
    '28.29': () => this.HideEnter(),
  });
  override tap = this.taps({ btnyugao: () => LayFunListTip.getMe().open(this.m_ListFunArr) });

  /** A feature announces its gameplay, or no longer does. */
  SetVis(show: boolean, sender: object, fun: number, time = 0, ext?: { strID: TextName }) {
    if (show) this.m_FuncTime.set(sender, { fun, time, text: ext?.strID });
    else this.m_FuncTime.delete(sender);
    this.HideEnter();
  }
  /** What is announced and open to the player. */
  get m_ListFunArr(): Announced[] {
    const all = [...this.m_FuncTime.values()];
    return rows(TplLimitFunc).flatMap((tpl) => {
      const own = all.find(({ fun }) => fun === tpl.id);
      return own && isUnlocked(tpl.id) ? { tpl, time: own.time, text: own.text } : [];
    });
  }
  speOpen() {
    this.HideEnter();
  }
  /** Seen while there is anything to announce. */
  HideEnter() {
    const home = GlobalRef.s_HDEntry.view;
    if (!home) return;
    this.cfg = { uiStage: home.ui.boxLimit, fixUI: true };
    if (!this.m_ListFunArr.length) this.TurnOff();
    else if (this.isOpen) this.Redraw();
    else this.TurnOn();
  }
  override Opened() {
    this.untilClosed.loop(1000, () => this.Redraw(), 'tick');
  }
  override DrawUI() {
    const { listFun, btnyugao } = this.ui;
    const seen = this.m_ListFunArr.slice(0, ROWS);
    const quest = GlobalRef.s_MainTask.isOpen;
    btnyugao.y = quest ? ABOVE_QUEST : FOOT;
    listFun.visible = !quest;
    listFun.array = seen;
    listFun.y = (ROWS - seen.length) * listFun.pitch; // they stand on the foot of their place
  }
  get funlHeight() {
    return this.view ? this.ui.listFun.pitch * Math.min(ROWS, this.m_ListFunArr.length) - GAP : 0;
  }
}
/** The same list, with all there is. */
export class LayFunListTip extends TipsCmn<wanfaListUI, readonly Announced[]> {
  static getMe = once(() => new LayFunListTip(wanfaListUI));
  override Draw(entries: readonly Announced[]) {
    this.ui.listYugao.array = entries;
    this.ui.listYugao.scrollTo(0);
  }
  override Opened() {
    this.untilClosed.loop(1000, () => this.ui.listYugao.refresh(), 'tick');
  }
}
