import type { TplActivitySub } from '#gen/tables';
import { jinlizi2UI } from '#gen/ui';
import { cell, LT, MgrCmn, once } from '#kit';

export class ManagerKoiWatchRewards extends MgrCmn<jinlizi2UI> {
  static getMe = once(() => new ManagerKoiWatchRewards(jinlizi2UI));
  #rounds: readonly TplActivitySub[] = [];
  open(rounds: readonly TplActivitySub[]) {
    this.#rounds = rounds;
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listRounds.array = this.#rounds;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJLRound: TplActivitySub;
  }
}
cell('RTJLRound', (k, { subID, rwd0 }) => {
  k.txtRound.text = LT('第#100297') + subID + LT('轮奖励');
  k.listRewards.array = rwd0;
});
