// How hard an expedition is to be.
import { TplFuncOpen } from '#gen/tables';
import { yuanzheng9UI } from '#gen/ui';
import { FunctionID, GlobalData, GlobalRef, LT, lacksLevel, MgrCmn, once, row, set } from '#kit';

/** From these levels on. */
const LEVELS = [0, 65, 90];
const GROWS = 200;

export class LayYZChooseLv extends MgrCmn<yuanzheng9UI> {
  static getMe = once(() => new LayYZChooseLv(yuanzheng9UI));
  m_lv = 0;
  override tap = this.taps({
    img0: () => this.#choose(0),
    img1: () => this.#choose(1),
    img2: () => this.#choose(2),
    box1: () => this.#leave(),
    box2: () => this.#leave(),
    box3: () => this.#leave(),
    box4: () => this.#leave(),
    btnConfirm: () => {
      this.TurnOff();
      // Modes count from 1, since an nModel of 0 is how MgrYZ knows a run whose difficulty is
      // still open: the third card has m_lv 2 and sends 3. The call also turns the map on.
      GlobalRef.s_YuanZhengMgr.begin(this.m_lv + 1);
    },
  });
  override detour = () => GlobalRef.s_YuanZhengFieldMgr.OpenByFighting();
  override CanOpen() {
    return GlobalRef.s_YuanZhengMgr.CanOpen();
  }
  #leave() {
    GlobalRef.m_InsMgr.leave(this);
  }
  get #cards() {
    return [this.ui.img0, this.ui.img1, this.ui.img2];
  }
  #levelOf(n: number) {
    // The 0 of the first card is falsy, so its level comes from the table row, or is 0 where that
    // row is missing. Cards 1 and 2 take 65 and 90 straight from LEVELS.
    return LEVELS[n] || (row(TplFuncOpen, FunctionID.FID_YuanZheng)?.dwOpenLevel ?? 0);
  }
  #choose(n: number) {
    if (lacksLevel(this.#levelOf(n))) return;
    const card = this.#cards[n];
    this.m_lv = n;
    // Drawing puts all cards back to scale 1, which shrinks the one chosen before. It comes ahead
    // of the tween so that the new one grows from there.
    this.DrawUI();
    if (card) this.untilClosed.tween(card, { scaleX: 1.06, scaleY: 1.06 }, GROWS, { ease: 'backOut' });
  }
  override DrawUI() {
    const { ui } = this;
    const parts = [
      [ui.lev1, ui.hard1],
      [ui.lev2, ui.hard2],
      [ui.lev3, ui.hard3],
    ] as const;
    for (const [n, card] of this.#cards.entries()) {
      const level = this.#levelOf(n);
      const open = GlobalData.MyLev() >= level;
      const [label, lock] = parts[n]!;
      set(card, { gray: !open, alpha: n === this.m_lv ? 1 : 0.6, scaleX: 1, scaleY: 1 });
      label.text = level + LT('级开启');
      lock.visible = !open;
    }
  }
}
