// The wheel that a page of six lit stars lets the player turn once.
import { BeliefZPUI } from '#gen/ui';
import { Cmd, GlobalRef, type IdCount, MgrCmn, once, sendOnce, showIcon } from '#kit';
import { Ask, Faiths } from './faith.ts';

const SLOT = 60;
const TURN = 800;
const REST = 600;

export interface Draw {
  type: number;
  name: string;
  prizes: readonly IdCount[];
}
export class MgrBeliefZhuanPan extends MgrCmn<BeliefZPUI> {
  static getMe = once(() => new MgrBeliefZhuanPan(BeliefZPUI));
  override cfg = { free: true };
  #draw: Draw | undefined;
  #turning = false;
  override tap = this.taps({
    btnChlg: () => this.#turning || sendOnce(Cmd.faith, { optype: Ask.Draw, selidx: this.#draw?.type ?? 0 }),
  });
  override on = this.msgs({
    '2.6:2.151': ({ dwRet, nParam3: id, nParam4: cnt }) => dwRet || (cnt && this.#won({ id, cnt })),
  });
  /** The answer to his turn may be lost: the page waits for none any more. */
  override onOpen = this.whileOpen({
    '2.47': () => this.#turning || Faiths.getMe().all[this.#draw?.type ?? 0]?.gotrand || this.TurnOff(),
  });

  OpenByMe(draw: Draw) {
    if (this.#turning) return;
    this.#draw = draw;
    this.TurnOn();
  }
  override Opened() {
    this.ui.imgArr.rotation = 0;
  }
  override DrawUI() {
    const { icon0, icon1, icon2, icon3, icon4, icon5 } = this.ui;
    for (const [n, box] of [icon0, icon1, icon2, icon3, icon4, icon5].entries()) showIcon(box, this.#draw?.prizes[n]);
    this.ui.labName.text = this.#draw?.name ?? '';
  }
  /** The pointer goes round to the prize; who closes the wheel before has it at once. */
  #won(prize: IdCount) {
    const slot = this.#draw?.prizes.findLastIndex(({ id, cnt }) => id === prize.id && cnt === prize.cnt) ?? 0;
    const told = () => {
      if (!this.#turning) return;
      this.#turning = false;
      GlobalRef.LayGotEasy.OpenLay([prize], { closed: () => this.TurnOff() });
    };
    this.#turning = true;
    this.ending(told);
    if (!this.isOpen) return told();
    this.untilClosed.tween(this.ui.imgArr, { rotation: 360 + Math.max(0, slot) * SLOT }, TURN, {
      ease: 'quadOut',
      done: () => this.untilClosed.once(REST, told),
    });
  }
}
