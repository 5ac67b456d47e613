/*
 * Shows the picture to scan if the host has set one, and lets the player claim the reward for
 * following, without checking here that he does follow.
 */
import { wechat3UI } from '#gen/ui';
import { FmtHtm, fitSnugly, GameArguments, GResPath, LT, once } from '#kit';
import { Reward } from './MgrHDAddFav.ts';
import { Perk } from './Perk.ts';

export class MgrHDFellow extends Perk<wechat3UI> {
  static getMe = once(() => new MgrHDFellow(wechat3UI));
  protected readonly reward = Reward.Followed;
  protected readonly flag = 'm_Guanzhu';
  protected readonly icon = 49;
  /**
   * The icon outlives the claim, so the account can still be found; only its dot goes out.
   */
  protected override readonly stays = true;
  override tap = this.taps({ btnGetRwd: () => this.take() });
  override DrawUI() {
    const { ui } = this;
    const { followCode } = GameArguments.args;
    ui.labDesc.html = FmtHtm('关注官方账号，第一时间获取活动与礼包消息');
    ui.boxCode.visible = Boolean(followCode);
    if (followCode) ui.imgBg.skin = GResPath('uiCommon', followCode); // the account, to be scanned
    ui.listRwd.array = this.tpl?.rwd ?? [];
    ui.btnGetRwd.disabled = this.got;
    ui.btnGetRwd.label = LT(this.got ? '已领取#100254' : '领取#100255');
    fitSnugly(this);
  }
}
