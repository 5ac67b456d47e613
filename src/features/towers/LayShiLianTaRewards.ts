// What a tower gives to those who have come so high. Targets are claimed one after the other.
import { shilianzhita4UI } from '#gen/ui';
import { cell, claimedLast, type IdCount, LT, MgrCmn, once, set } from '#kit';

export interface Target {
  /**
   * Sent to the server when the target is claimed. Progress is counted by the place in the list
   * instead, so `targets` must stand in the order of claiming.
   */
  readonly index: number;
  readonly desc: string;
  readonly recommandFloor: number;
  readonly rwd: readonly IdCount[];
}
/**
 * The part of a tower that this screen needs. Tower.ts imports this module, so naming the shape
 * here avoids an import back.
 */
interface Climbed {
  readonly targets: readonly Target[];
  readonly myInfo: { readonly topfloor: number; readonly targetindex: number };
  claim(target: Target): void;
}
interface Reward {
  tpl: Target;
  floor: number;
  got: boolean;
  can: boolean;
  /** The ones before it are claimed. */
  next: boolean;
  go(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTSLTRewardsItm: Reward;
  }
}

export class LayShiLianTaRewards extends MgrCmn<shilianzhita4UI> {
  static getMe = once(() => new LayShiLianTaRewards(shilianzhita4UI));
  override cfg = { free: true, hideSheildTip: true };
  #tower: Climbed | undefined;

  OpenLay(tower: Climbed) {
    this.#tower = tower;
    return this.TurnOn();
  }
  /**
   * Every tower calls this after news from the server; only the one on show may redraw the list.
   */
  UpdateLay(tower: Climbed) {
    if (tower === this.#tower) this.Redraw();
  }
  override Opened() {
    this.ui.listRwd.scrollTo(0);
  }
  override DrawUI() {
    const tower = this.#tower;
    if (!tower) return;
    const { topfloor: floor, targetindex } = tower.myInfo;
    const rewards = tower.targets.map((tpl, n): Reward => {
      const can = floor >= tpl.recommandFloor;
      // With targetindex 2, places 0 and 1 are claimed and place 2 is next. A target out of reach
      // closes the window instead of claiming.
      return { tpl, floor, can, next: n === targetindex, got: n < targetindex, go: () => (can ? tower.claim(tpl) : this.TurnOff()) };
    });
    this.ui.listRwd.array = claimedLast(rewards, (reward) => reward);
  }
}
cell('RTSLTRewardsItm', (k, { tpl, floor, got, can, next, go }) => {
  k.labDesc.text = tpl.desc;
  k.labPro.text = `${floor}/${tpl.recommandFloor}`;
  // A target of floor 0 counts as reached, so the division never meets a zero. Floor 12 of 30
  // gives 0.4.
  k.proLev.value = got || can ? 1 : floor / tpl.recommandFloor;
  k.listRwd.array = tpl.rwd;
  k.imgTip.visible = can && next;
  set(k.btnGo, {
    label: LT(got ? '已领取#100254' : can ? '领取#100308' : '前往#100770'),
    look: can && next ? 'main' : 'plain',
    disabled: got || (can && !next),
  });
  k.btnGo.tap = go;
});
