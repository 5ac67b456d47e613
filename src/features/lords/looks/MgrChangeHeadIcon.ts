// The page with the heads.
import type { TplFeature } from '#gen/tables';
import { changeappearance1UI } from '#gen/ui';
import { FeatureUtils, FlowTextUtils, GetShopVip, LT, lookOf, once } from '#kit';
import { LookPage } from './LookPage.ts';
import { headIsOpen, heads, heroOf, inOrder, Looks } from './looks.ts';

export class MgrChangeHeadIcon extends LookPage<changeappearance1UI, TplFeature> {
  static getMe = once(() => new MgrChangeHeadIcon(changeappearance1UI, { father: 's_FeatureMgr', box: 'boxContent', index: 0 }));
  protected override readonly setting = 'headId';
  /**
   * The setting is turned into the look that it stands for, so that it can be compared with the
   * ids of the list; 0 if there is none.
   */
  override get current() {
    return lookOf(super.current)?.id ?? 0;
  }

  override on = this.msgs({
    '2.27': ({ appearanceids }) => {
      Looks.getMe().unlocked = appearanceids;
      this.Redraw();
    },
    '2.62': ({ acedfashions }) => {
      Looks.getMe().skins = acedfashions;
      this.Redraw();
    },
    // What is open depends on more than the two messages above, so the list is drawn again here
    // too.
    UIE_Feature: () => this.Redraw(),
  });
  override tap = this.taps({
    btnChange: () => {
      // A locked head can be chosen and looked at, but not worn.
      const { chosen } = this;
      if (!chosen) FlowTextUtils.messageLocal('请选择头像');
      else if (headIsOpen(chosen)) this.wear(chosen);
      else FlowTextUtils.messageLocal('该头像尚未解锁');
    },
  });
  protected override get all() {
    return inOrder(heads(), this.current, headIsOpen);
  }
  override isOpen4Me(tpl: TplFeature) {
    return headIsOpen(tpl);
  }
  protected override choose(tpl: TplFeature) {
    // The choice is drawn first; then a locked head also tells what it takes.
    super.choose(tpl);
    if (!headIsOpen(tpl)) FlowTextUtils.message(this.#condition(tpl));
  }
  /**
   * The first condition that applies is told: VIP, then fashion, then the hero. Only a look with
   * none of them falls back on the text of its row.
   */
  #condition(tpl: TplFeature) {
    const hero = heroOf(tpl);
    if (tpl.reqVIP) return LT('达到#100793') + GetShopVip(tpl.reqVIP) + LT('后解锁');
    if (tpl.reqFashion.length > 1) return LT('激活对应时装后解锁');
    return hero ? LT('获得#100543') + hero.name + LT('后解锁') : tpl.LockDesc;
  }
  override DrawUI() {
    const { ui, chosen } = this;
    FeatureUtils.setHeadIcon(ui.imgIcon, chosen?.id);
    FeatureUtils.setMyPortBorder(ui.imgBorder);
    ui.labelName.text = chosen?.ShowName ?? '';
    ui.labDesc.text = chosen && !headIsOpen(chosen) ? chosen.LockDesc : '';
    // The mark makes the shared cell draw the head by the id of its look and not by a hero's
    // picture.
    ui.listHead.array = this.listed.map((look) => ({ ...look, head: true }));
    // With nothing chosen the button stays usable, and its tap asks him to choose.
    ui.btnChange.disabled = chosen?.id === this.current;
    ui.btnChange.label = LT(chosen?.id === this.current ? '使用中' : '更换');
  }
}
