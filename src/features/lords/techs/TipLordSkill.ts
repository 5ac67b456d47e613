// What a tech is, and for the player's own lord what can be done with it: activate it, or use it in its place.
import type { TplRelicSkill } from '#gen/tables';
import { kejitipsUI } from '#gen/ui';
import { ActionTip, AttrKind, Cmd, CommonColor, type EntityLeadrole, LT, once, sendOnce, set, showStatuses } from '#kit';
import { freePoints, isChosen, isLearnt, skillIn } from '../techs.ts';

/**
 * Cells that pass the lord as well, such as RSCell, get the buttons; RSOrderCell passes only tpl,
 * so from there the window merely describes the tech.
 */
interface Told {
  tpl: TplRelicSkill;
  /** Without him it only tells. */
  relicIns?: EntityLeadrole;
}
const BUFFS_HEIGHT = 200;

export class TipLordSkill extends ActionTip<kejitipsUI, Told> {
  static getMe = once(() => new TipLordSkill(kejitipsUI));
  override onOpen = this.whileOpen({ '3.27': () => this.Redraw() });
  override tap = this.taps({
    btnAct: this.action(({ tpl, relicIns }) => {
      const { charGrade: grade, pos: subtecindex } = tpl;
      if (relicIns) sendOnce(Cmd.activateLordSkill, { godindex: relicIns.index, grade, subtecindex });
    }),
    btnChange: this.action(({ tpl, relicIns }) => {
      const { charGrade: grade, pos: subindex } = tpl;
      if (relicIns) sendOnce(Cmd.chooseLordSkill, { godindex: relicIns.index, grade, subindex });
    }),
  });
  /**
   * skillIn() gives undefined for a tech that only brings attributes: both kind labels and the
   * description are then hidden and the cost is empty, while the attributes are still listed.
   */
  override Draw({ tpl, relicIns }: Told) {
    const { ui } = this;
    const skill = skillIn(tpl);
    ui.labName.text = tpl.name;
    ui.imgIcon.skin = tpl.icon;
    ui.labActive.visible = Boolean(skill && tpl.isActive);
    ui.labPassive.visible = Boolean(skill && !tpl.isActive);
    ui.labCostPh.text = skill?.costPH ? `消耗体力 ${skill.costPH}` : '';
    // Fixed values come first, then percentages kept in thousandths: an actScale value of 2500 is
    // shown as 2.50%.
    ui.listBaseAttr.array = [
      ...tpl.actAttr.map(({ type, value }) => ({ name: `${AttrKind.GetAttrName(type)}：`, text: AttrKind.GetAttrShowStr(type, value) })),
      ...tpl.actScale.map(({ type, value }) => ({
        name: `${AttrKind.GetAttrName(type)}${LT('加成')}：`,
        text: `${(value / 1000).toFixed(2)}%`,
      })),
    ].map(({ name: labName, text: labAttr }) => ({ labName, labAttr }));
    ui.boxDesc.visible = skill !== undefined;
    ui.htmlDesc.html = skill?.effDesc ?? '';
    showStatuses(ui, skill, BUFFS_HEIGHT);
    this.#drawDeeds(tpl, relicIns);
  }
  #drawDeeds(tpl: TplRelicSkill, lord: EntityLeadrole | undefined) {
    const { ui } = this;
    const learnt = lord && isLearnt(lord, tpl);
    const chosen = lord && isChosen(lord, tpl);
    const skill = skillIn(tpl) !== undefined;
    // Without a lord learnt is undefined, so the strict comparison with false is what keeps the
    // button and its cost hidden when the window only tells.
    ui.btnAct.visible = ui.labCost.visible = learnt === false;
    // Once learnt, a skill shows either the change button or the sign that it is in use; a tech
    // without a skill shows neither.
    ui.btnChange.visible = Boolean(learnt && skill && !chosen);
    ui.btnEquiped.visible = Boolean(learnt && skill && chosen);
    if (lord)
      set(ui.labCost, {
        text: `科技点 ${freePoints(lord)}/1`,
        color: freePoints(lord) ? CommonColor.CC_CNum2_OK : CommonColor.CC_CNum4_NOK,
      });
  }
}
