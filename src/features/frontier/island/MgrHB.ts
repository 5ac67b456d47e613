// Tokens for whoever idles on the island: there for the taking, again and again after some time.
import { huangBangSceneUI } from '#gen/ui';
import { Cmd, GlobalData, GlobalID, GlobalRef, MgrCmn, once, sendOnce, showIcon } from '#kit';
import { Ask, INTERVAL, TOKEN, TOKENS } from './rules.ts';

/**
 * Shows a token and keeps its claim button disabled until the countdown, which each draw sets from
 * the island's last prize time, has run out.
 */
export class MgrHB extends MgrCmn<huangBangSceneUI> {
  static getMe = once(() => new MgrHB(huangBangSceneUI));
  override cfg = { free: true };
  readonly #next = this.clock('labtime', { steps: [[0, '[hh]:[mm]:[ss]#101881']] }, (left) => this.#ready(left <= 0));
  override tap = this.taps({ btnSure: () => sendOnce(Cmd.island, { querytype: Ask.claim }) });
  override DrawUI() {
    const { ui } = this;
    const last = GlobalRef.s_XiongShouDao.getAwd();
    showIcon(ui.ctn, { id: GlobalID.getVal(TOKEN), cnt: 1 });
    ui.labcount.text = String(GlobalID.getVal(TOKENS));
    // A last time of 0 passes through as 0. Otherwise the end never lies in the past: with last
    // 1000, interval 600 and now 1700, it is 1700.
    this.#next.runTo(last && Math.max(GlobalData.SvrSecs, last + GlobalID.getVal(INTERVAL)));
  }
  #ready(now: boolean) {
    this.ui.timebox.visible = !now;
    this.ui.btnSure.disabled = !now;
  }
}
