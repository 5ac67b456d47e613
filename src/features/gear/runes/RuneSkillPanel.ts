// All skills that runes can have, and all that the equipment of lords can have, on shelves.
import { TblLordSkill, TplRuneSkill } from '#gen/tables';
import { fuwenjinengUI } from '#gen/ui';
import { EntitySkill, GlobalRef, MgrCmn, once, png, rows, sorted } from '#kit';

interface Listed {
  skill: EntitySkill;
  /** From 1. */
  shelf: number;
  order: number;
  badge: string;
}
/** The better the skill, the higher its mark. */
const BADGES = ['img_pinzhi4.png', 'img_pinzhi3.png', 'img_pinzhi2.png', 'img_pinzhi1.png'],
  EXCLUSIVE = 'img_zhuanshu.png';

/** Of runes: a shelf for each quality. */
export class RuneSkillPanel extends MgrCmn<fuwenjinengUI> {
  static getMe = once(() => new RuneSkillPanel(fuwenjinengUI));
  override cfg = { free: true };
  override single = false;
  override tap = this.taps({ btnSure: () => this.TurnOff() });
  override InitLay() {
    this.ui.tabSkill.selectHandler = () => {
      this.Redraw();
      this.ui.listSkill.scrollTo(0);
    };
  }
  override BeforeTurnOn() {
    this.ui.tabSkill.selectedIndex = 0;
  }
  protected all(): Listed[] {
    return rows(TplRuneSkill).map(({ id, lev, quality: shelf, type: order }) => ({
      ...{ skill: new EntitySkill(id, lev), shelf, order, badge: BADGES[order] ?? '' },
    }));
  }
  override DrawUI() {
    const { tabSkill, listSkill } = this.ui,
      shown = sorted(
        this.all().filter(({ shelf }) => shelf === tabSkill.selectedIndex + 1),
        ({ order }) => order,
        ({ skill }) => skill.dwBaseId,
      );
    listSkill.array = shown.flatMap(({ skill: { baseInfo }, badge }) => {
      if (!baseInfo) return [];
      const { resID, quality, name: text } = baseInfo,
        tap = () => GlobalRef.SkillTips?.open({ baseInfo, act: true });
      return { imgSkill: { skin: png(resID), about: { quality }, tap }, imgType: { visible: badge !== '', skin: badge }, name: { text } };
    });
  }
}
/** Of the equipment of lords: a shelf for each level. */
export class RuneSkillPanelLeadrole extends RuneSkillPanel {
  static override getMe = once(() => new RuneSkillPanelLeadrole(fuwenjinengUI));
  protected override all(): Listed[] {
    return rows(TblLordSkill).map(({ skillId, skillLev: shelf, order, isBelongLeadrole }) => ({
      ...{ skill: new EntitySkill(skillId, shelf), shelf, order, badge: isBelongLeadrole ? EXCLUSIVE : '' },
    }));
  }
}
