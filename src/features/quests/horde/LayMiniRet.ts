// How a mini game has ended.
import { pk8UI } from '#gen/ui';
import { fitSnugly, GlobalRef, MgrCmn, once, stageMgr } from '#kit';

const WON = 'vqty_shengli.mp3';
const LOST = 'vqty_shibai.mp3';

export class LayMiniRet extends MgrCmn<pk8UI> {
  static getMe = once(() => new LayMiniRet(pk8UI));
  override cfg = { free: true, noShield: true };
  /** Friendly fights show theirs with the same scene. */
  override single = false;
  #won = false;
  #again: (() => unknown) | undefined;
  override tap = this.taps({
    btnRe: () => {
      // This page closes first, as the callback may open another.
      this.TurnOff();
      this.#again?.();
    },
  });
  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  /**
   * Both arguments are stored before TurnOn, because Opened picks the sound and DrawUI the boxes
   * by them. A call without again clears the callback of the last one.
   */
  open(won: boolean, again?: () => unknown) {
    this.#won = won;
    this.#again = again;
    stageMgr.OffOtherFLay(this);
    this.TurnOn();
  }
  override Opened() {
    GlobalRef.s_Sound?.PlayEffVoice(this.#won ? WON : LOST);
  }
  override DrawUI() {
    const { ui } = this;
    ui.boxSides.visible = ui.btnStatus.visible = false;
    ui.boxSuccDesc.visible = this.#won;
    // Only a defeat offers another try.
    ui.boxFailDesc.visible = ui.btnRe.visible = !this.#won;
    fitSnugly(this);
  }
}
