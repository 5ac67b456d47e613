// The window that tells what a skill does now, what it does at its next level, and what that costs.
import { tianfujinengUI } from '#gen/ui';
import { type Cost, EntitySkill, greyWhileAsked, LT, lacks, once, QualityDefine, showSkill, TipsCmn } from '#kit';

export interface Step {
  skill: EntitySkill;
  /** Nothing where it cannot rise. */
  price: readonly Cost[] | undefined;
  /** Why it cannot, unless it is at its highest level. */
  closed?: string | undefined;
  /** As it stands now, if he still has it. */
  now(): Step | undefined;
  /** Asks for the next level. */
  rise(): void;
  /** The other thing that can be done: the words of its button. */
  other: string;
  else(): void;
  /** What its requests name: neither button does anything while one of them is out. */
  about?: string;
  /** Only looked at. */
  lent?: boolean;
}
export class SkillStep extends TipsCmn<tianfujinengUI, Step> {
  static getMe = once(() => new SkillStep(tianfujinengUI));
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    btnUp: this.action(({ price, rise }) => price && !lacks(...price) && rise()),
    btnReset: this.action((step) => step.else()),
  });
  protected override now(step: Step) {
    return step.now();
  }
  override Draw({ skill, price, closed, other, about = '', lent = false }: Step) {
    const { ui } = this;
    for (const [{ baseInfo }, icon, name, effect] of [
      [skill, ui.imgIcon1, ui.labName1, ui.htmlDesc1],
      [new EntitySkill(skill.dwBaseId, skill.dwLevel + (price ? 1 : 0)), ui.imgIcon2, ui.labName2, ui.htmlDesc2],
    ] as const) {
      showSkill(icon, baseInfo);
      name.text = baseInfo?.name ?? '';
      name.color = QualityDefine.GetColorBigIn(baseInfo?.quality ?? 0);
      effect.html = baseInfo?.effSum ?? '';
    }
    ui.boxCost.dataSource = price;
    ui.box2.visible = price !== undefined;
    ui.labMax.visible = !price;
    ui.labMax.text = closed ?? LT('已达最高等级');
    ui.btnReset.label = other;
    ui.btnReset.disabled = lent;
    ui.btnUp.disabled = lent || !price;
    greyWhileAsked(about, ui.btnUp, ui.btnReset);
  }
}
