// All that there is to tell of a gem, and what can be done with it.
import { baoshitipsUI } from '#gen/ui';
import { ActionTip, GlobalRef, once } from '#kit';
import { TipGemDiaoKe, TipGemTuPo } from './better.ts';
import { carvedOf, type Gem, MgrGemOp, skillsOf } from './MgrGemOp.ts';
import { RecastPanel } from './RecastPanel.ts';

/**
 * Shows one gem and passes it on to the window that does the chosen work; only taking it out is
 * requested from here. The gem may be the player's own or a mere preview, and `hide` tells the two
 * apart.
 */
export class LayGemTip extends ActionTip<baoshitipsUI, Gem> {
  static getMe = once(() => new LayGemTip(baoshitipsUI));
  override onOpen = this.whileOpen({ gemsChanged: () => this.Redraw(), '3.28': () => this.Redraw() });
  override tap = this.taps({
    btnOff: this.lastAction((gem) => MgrGemOp.getMe().takeOut(gem)),
    btnChange: this.lastAction((gem) => {
      // Looked up at the tap, since the gem may have moved since the tip was opened. A gem that no
      // piece holds opens nothing.
      const piece = MgrGemOp.getMe().holder(gem.gemonlyid);
      if (piece) GlobalRef.MgrGemChange.Open(piece);
    }),
    btnMark: this.lastAction((gem) => TipGemDiaoKe.getMe().open(gem)),
    btnUp: this.lastAction((gem) => TipGemTuPo.getMe().open(gem)),
    btnBreak: this.lastAction((gem) => RecastPanel.getMe().OpenLay(gem)),
  });
  /** Takes the arguments of other tips; `hide` alone decides on the buttons. */
  override open(gem: Gem, _attach?: unknown, _operate?: boolean, _takeOff?: boolean, hide = false) {
    return super.open(gem, true, hide);
  }
  /**
   * With buttons the present record replaces the one that was passed in; if none is found, the
   * passed one is still drawn.
   */
  protected override now(gem: Gem) {
    return (!this.m_Hide && MgrGemOp.getMe().now(gem)) || gem; // without buttons it may be one that this would become
  }
  override Draw(gem: Gem) {
    const { ui } = this;
    const { tpl } = gem;
    const carved = carvedOf(gem);
    // True for a gem in any piece of equipment, even one that lies unworn in the bag.
    const worn = MgrGemOp.getMe().GetAttachGem(gem) !== undefined;
    ui.boxItem.dataSource = gem.data;
    ui.labType.text = tpl?.typeName ?? '';
    ui.labCP.text = String(tpl?.score ?? 0);
    ui.listBaseAttr.array = tpl?.attr ?? [];
    ui.boxBaseAttr.visible = Boolean(tpl?.attr.length);
    ui.listSpecialAttr.array = carved ? [carved] : [];
    ui.boxSpecialAttr.visible = carved !== undefined;
    ui.listSkill.array = skillsOf(gem).map((skill) => ({ ...skill, bindTip: this }));
    ui.boxSkill.visible = Boolean(tpl?.skill.length);
    // The buttons need a gem that exists, so an id of 0 has none, and they stay away while the
    // hero shown is only being tried out.
    ui.boxBtn.visible = !this.m_Hide && gem.gemonlyid !== 0 && !GlobalRef.MgrHeroLay.card?.isTryUse;
    ui.btnOff.visible = ui.btnChange.visible = worn;
    ui.btnBreak.visible = !worn;
    ui.btnMark.visible = Boolean(tpl?.canMark);
    ui.btnUp.visible = Boolean(tpl?.canUp);
    // Comes last, when it is settled which buttons are visible.
    ui.Btns.renderBtns();
  }
}
