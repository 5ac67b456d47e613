import { wechat2UI } from '#gen/ui';
import { GameArguments, GResPath, once, PlatformInterface } from '#kit';
import { Perk } from './Perk.ts';

/** Rewards by their rows; the desktop shares that of the favourites. */
export const Reward = { Bound: 1, Followed: 2 };
/** The platform says by this that the game was started from the player's favourites. */
const FROM_FAVOURITES = 1089;
/** What to do, a page each; the host's pictures show it. */
const STEPS = ['点开右上角的菜单', '选择收藏本游戏', '回到平台，打开收藏列表', '从收藏进入游戏，领取奖励'];
export class MgrHDAddFav extends Perk<wechat2UI> {
  static getMe = once(() => new MgrHDAddFav(wechat2UI));
  protected readonly reward = Reward.Bound;
  protected readonly flag = 'm_Favor';
  protected readonly icon = 50;
  override tap = this.taps({ btnGetRwd: () => this.take() });
  override InitLay() {
    this.ui.tabPage.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabPage.selectedIndex = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const { cusFav } = GameArguments.args;
    const page = ui.tabPage.selectedIndex;
    ui.labStep.text = STEPS[page] ?? '';
    ui.imgInro.skin = GResPath('uiCommon', `img_bz${page + 1}${cusFav && page % 2 ? `_${cusFav}` : ''}.png`);
    ui.listRwd.array = this.tpl?.rwd ?? [];
    ui.btnGetRwd.disabled = PlatformInterface.getMe().scene !== FROM_FAVOURITES;
  }
}
