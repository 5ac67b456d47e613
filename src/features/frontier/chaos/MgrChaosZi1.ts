// The first map of the chaos invasion, over which the player can walk.
import { ChaosZi1UI } from '#gen/ui';
import { MgrCmn, once, type Walker } from '#kit';
import { land } from '../land.ts';

const MAP = '99_2';

export class MgrChaosZi1 extends MgrCmn<ChaosZi1UI> {
  static getMe = once(() => new MgrChaosZi1(ChaosZi1UI));
  override cfg = { free: true, noTween: true };
  #me: Walker | undefined;
  override InitLay() {
    const { ui } = this;
    ui.boxMap.needClear = true;
    ui.boxMap.dataSource = {
      res: MAP,
      comp: () => {
        this.#me = land(ui);
      },
    };
  }
  /** He stays where he is until he comes back. */
  override Closed() {
    this.#me?.stopPath();
  }
}
