// Small presents for whoever binds the game closer to its platform: as a favourite, on the desktop, as a follower.
import { TblPFAct } from '#gen/tables';
import { tjzmUI, wechat2UI, wechat3UI } from '#gen/ui';
import { FmtHtm, fitSnugly, GameArguments, LT, MgrCmn, once, PlatformInterface, row } from '#kit';
import { MgrHDVipService } from './MgrHDVipService.ts';

/** Rewards by their rows; the desktop shares that of the favourites. */
const Reward = { Bound: 1, Followed: 2 };
/** The platform says by this that the game was started from the player's favourites. */
const FROM_FAVOURITES = 1089;
/** What to do, a page each; the host's pictures show it. */
const STEPS = ['点开右上角的菜单', '选择收藏本游戏', '回到平台，打开收藏列表', '从收藏进入游戏，领取奖励'];
type Flag = 'm_Favor' | 'm_Desk' | 'm_Guanzhu';

/** Its icon is there while there is something to claim, unless it `stays`. */
abstract class Perk<U extends object> extends MgrCmn<U> {
  protected abstract readonly reward: number;
  protected abstract readonly flag: Flag;
  protected abstract readonly icon: number;
  protected readonly stays: boolean = false;
  /** Once the message is stored. */
  override on = this.msgs({ '28.96': () => this.later(this.#check) });
  override onOpen = this.whileOpen({ sceneChange: () => this.Redraw() });
  get tpl() {
    return row(TblPFAct, this.reward);
  }
  get offered() {
    return GameArguments.IsDebug || PlatformInterface.getMe()[this.flag];
  }
  protected get got() {
    return MgrHDVipService.getMe().GotedReward(this.reward);
  }
  #check = () => {
    this.homeBtn(this.icon, this.offered && (this.stays || !this.got));
    if (this.stays && this.offered) this.dot(!this.got, 'RedEm_Huoban');
  };
  protected take() {
    if (this.tpl) MgrHDVipService.getMe().Op_Query(this.tpl);
    this.TurnOff();
  }
}
export class MgrHDAddFav extends Perk<wechat2UI> {
  static getMe = once(() => new MgrHDAddFav(wechat2UI));
  protected readonly reward = Reward.Bound;
  protected readonly flag = 'm_Favor';
  protected readonly icon = 50;
  override tap = this.taps({ btnGetRwd: () => this.take() });
  override InitLay() {
    this.ui.tabPage.selectHandler = () => this.Redraw();
    this.ui.tabPage.selectedIndex = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const { cusFav } = GameArguments.args;
    const page = ui.tabPage.selectedIndex;
    ui.labStep.text = STEPS[page] ?? '';
    ui.imgInro.skin = `img_bz${page + 1}${cusFav && page % 2 ? `_${cusFav}` : ''}.png`;
    ui.listRwd.array = this.tpl?.rwd ?? [];
    ui.btnGetRwd.disabled = PlatformInterface.getMe().scene !== FROM_FAVOURITES;
  }
}
export class MgrHDAddToDesk extends Perk<tjzmUI> {
  static getMe = once(() => new MgrHDAddToDesk(tjzmUI));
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
export class MgrHDFellow extends Perk<wechat3UI> {
  static getMe = once(() => new MgrHDFellow(wechat3UI));
  protected readonly reward = Reward.Followed;
  protected readonly flag = 'm_Guanzhu';
  protected readonly icon = 49;
  protected override readonly stays = true;
  override tap = this.taps({ btnGetRwd: () => this.take() });
  override DrawUI() {
    const { ui } = this;
    ui.labDesc.html = FmtHtm('关注官方账号，第一时间获取活动与礼包消息');
    ui.listRwd.array = this.tpl?.rwd ?? [];
    ui.btnGetRwd.disabled = this.got;
    ui.btnGetRwd.label = LT(this.got ? '已领取#100254' : '领取#100255');
    fitSnugly(this);
  }
}
