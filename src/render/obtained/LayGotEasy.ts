// The light popup of won things.
import { gongxihuode3UI } from '#gen/ui';
import { ItemEm, once } from '#kit';
import { Obtained, type Won } from './Obtained.ts';

/** Shows all that was won at once; a tap beside it goes on. */
export class LayGotEasy extends Obtained<gongxihuode3UI> {
  static getMe = once(() => new LayGotEasy(gongxihuode3UI));
  /** Things that a task collects are told of by the task. */
  protected override shows = ({ info }: Won) => info.baseInfo?.type !== ItemEm.ItemEm_Task_Collect;

  override Draw(won: readonly Won[]) {
    const { listLay } = this.ui;
    listLay.array = won;
    this.center(listLay, won.length);
  }
}
