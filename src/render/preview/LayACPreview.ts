// Gameplays that are open at set times, announced beside the city.
import { TplLimitFunc } from '#gen/tables';
import { wanfaListUI, wanfayugaoUI } from '#gen/ui';
import { clock, GlobalData, GlobalRef, LT, MgrCmn, once, type PlainId, rows } from '#kit';

export interface Announced {
  tpl: TplLimitFunc;
  /** Server second at which it opens; 0 or past: it runs. */
  time: number;
  /** What stands there while it runs, where that is not the usual word. */
  text: PlainId | undefined;
}
/** Milliseconds until it opens. */
export const untilOpen = ({ time }: Announced) => Math.max(0, (time - GlobalData.SvrSecs) * 1000);
const SIGN_UP = 138;
export const running = ({ tpl, text }: Announced) => LT(text ?? (tpl.action === SIGN_UP ? 100680 : 101983));

const ROWS = 4;

/** A few lines on the home screen; each leads to what it speaks of. */
export class LayACPreview extends MgrCmn<wanfayugaoUI> {
  static getMe = once(() => new LayACPreview(wanfayugaoUI));
  #senders = new Map<object, { fun: number; time: number; text: PlainId | undefined }>();
  override on = this.msgs({
    HomeReady: () => this.#update(),
    UIE_ConInited: () => this.#update(),
    UIE_PLevChanged: () => this.#update(),
    '28.29': () => this.#update(),
  });
  override tap = this.taps({ btnyugao: () => LayFunListTip.getMe().TurnOn() });

  /** A feature announces its gameplay, or no longer does. */
  SetVis(show: boolean, sender: object, fun: number, time = 0, ext?: { strID: PlainId }) {
    if (show) this.#senders.set(sender, { fun, time, text: ext?.strID });
    else this.#senders.delete(sender);
    this.#update();
  }
  /** What is announced and open to the player. */
  get announced(): Announced[] {
    const all = [...this.#senders.values()];
    return rows(TplLimitFunc).flatMap((tpl) => {
      const own = all.find(({ fun }) => fun === tpl.id);
      return own && GlobalRef.s_FOpen?.FunOK(tpl.id) ? { tpl, time: own.time, text: own.text } : [];
    });
  }
  #update() {
    const home = GlobalRef.s_HDEntry?.view;
    if (!home) return;
    this.cfg = { uiStage: home.ui.boxLimit, noShield: true, strict4Close: true };
    if (!this.announced.length) this.TurnOff();
    else if (this.isOpen) this.Redraw();
    else this.TurnOn();
  }
  override Opened() {
    clock.loop(1000, this, this.#tick);
    this.ending(() => clock.clear(this));
  }
  #tick = () => this.Redraw();
  override DrawUI() {
    const { listFun } = this.ui,
      seen = this.announced.slice(0, ROWS);
    listFun.array = seen;
    listFun.y = (ROWS - seen.length) * listFun.pitch; // they stand on the foot of their place
  }
  get funlHeight() {
    return this.isOpen ? this.ui.listFun.pitch * Math.min(ROWS, this.announced.length) : 0;
  }
}
/** The same list, with all there is. */
export class LayFunListTip extends MgrCmn<wanfaListUI> {
  static getMe = once(() => new LayFunListTip(wanfaListUI));
  override cfg = { free: true };
  override DrawUI() {
    this.ui.listYugao.array = LayACPreview.getMe().announced;
    this.ui.listYugao.scrollTo(0);
  }
}
