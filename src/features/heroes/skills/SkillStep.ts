// The window that tells what a skill does now, what it does at its next level, and what that costs.
import { tianfujinengUI } from '#gen/ui';
import { ActionTip, type Cost, EntitySkill, greyWhileAsked, LT, lacks, once, QualityDefine, showSkill } from '#kit';

export interface Step {
  now: EntitySkill;
  /** Nothing where it cannot rise. */
  price: readonly Cost[] | undefined;
  /** Why it cannot, unless it is at its highest level. */
  closed?: string | undefined;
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
/** What it tells may change while it is open; it closes once there is nothing to tell. */
export class SkillStep extends ActionTip<tianfujinengUI, () => Step | undefined> {
  static getMe = once(() => new SkillStep(tianfujinengUI));
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    btnUp: this.action((find) => {
      const { price, rise } = find() ?? {};
      if (price && !lacks(...price)) rise?.();
    }),
    btnReset: this.action((find) => find()?.else()),
  });
  override Draw(find: () => Step | undefined) {
    const { ui } = this;
    const step = find();
    if (!step) return this.TurnOff();
    const { now, price, closed, other, about = '', lent = false } = step;
    for (const [{ baseInfo }, icon, name, effect] of [
      [now, ui.imgIcon1, ui.labName1, ui.htmlDesc1],
      [new EntitySkill(now.dwBaseId, now.dwLevel + (price ? 1 : 0)), ui.imgIcon2, ui.labName2, ui.htmlDesc2],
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
