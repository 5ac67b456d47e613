/*
 * Uses one button for two steps: until the platform reports the shortcut as added, a tap asks for
 * it, and after that a tap claims the reward.
 */
import { tjzmUI } from '#gen/ui';
import { fitSnugly, LT, once, PlatformInterface } from '#kit';
import { Reward } from './MgrHDAddFav.ts';
import { Perk } from './Perk.ts';

export class MgrHDAddToDesk extends Perk<tjzmUI> {
  static getMe = once(() => new MgrHDAddToDesk(tjzmUI));
  /**
   * The same row as for the favourites, so claiming it in either window uses up both.
   */
  protected readonly reward = Reward.Bound;
  protected readonly flag = 'm_Desk';
  protected readonly icon = 51;
  override tap = this.taps({ btnOper: () => (PlatformInterface.getMe().Added2Desk ? this.take() : PlatformInterface.getMe().AddDest()) });
  override DrawUI() {
    this.ui.listRwd.array = this.tpl?.rwd ?? [];
    this.ui.btnOper.label = LT(PlatformInterface.getMe().Added2Desk ? '领取#100255' : '添加到桌面');
    fitSnugly(this);
  }
}
