// All skills that runes can have, and all that the equipment of lords can have, on shelves.
import { TblLordSkill, TplRuneSkill } from '#gen/tables';
import { fuwenjinengUI } from '#gen/ui';
import { cell, EntitySkill, GlobalRef, MgrCmn, once, rows, set, sorted } from '#kit';

interface Listed {
  skill: EntitySkill;
  /** From 1. */
  shelf: number;
  order: number;
  /** Its mark, and the word on it. */
  badge?: readonly [string, string] | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    ListedSkill: Listed;
  }
}
cell('ListedSkill', (k, { skill: { baseInfo }, badge }) => {
  set(k.imgSkill, { skin: baseInfo?.resID ?? '', about: { quality: baseInfo?.quality } });
  k.imgSkill.tap = baseInfo && (() => GlobalRef.SkillTips.open({ baseInfo, act: true }));
  k.imgType.visible = badge !== undefined;
  [k.imgType.skin = '', k.imgType.text = ''] = badge ?? [];
  k.name.text = baseInfo?.name ?? '';
});
/** The better the skill, the higher its mark. */
const BADGES = [
  ['img_pinzhi4.png', '极'],
  ['img_pinzhi3.png', '优'],
  ['img_pinzhi2.png', '良'],
  ['img_pinzhi1.png', '初'],
] as const;
const EXCLUSIVE = ['img_zhuanshu.png', '专'] as const;

/** What the shelves are called; further ones are counted. */
const SHELVES = ['初级', '中级', '高级', '顶级'];

/** Of runes: a shelf for each quality. */
export class RuneSkillPanel extends MgrCmn<fuwenjinengUI> {
  static getMe = once(() => new RuneSkillPanel(fuwenjinengUI));
  override cfg = { free: true };
  override tap = this.taps({ btnSure: () => this.TurnOff() });
  override InitLay() {
    const shelves = Math.max(0, ...this.all().map(({ shelf }) => shelf));
    this.ui.tabSkill.labels = Array.from({ length: shelves }, (_, n) => SHELVES[n] ?? `${n + 1}级`);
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
      skill: new EntitySkill(id, lev),
      shelf,
      order,
      badge: BADGES[order],
    }));
  }
  override DrawUI() {
    const { tabSkill, listSkill } = this.ui;
    listSkill.array = sorted(
      this.all().filter(({ shelf }) => shelf === tabSkill.selectedIndex + 1),
      ({ order }) => order,
      ({ skill }) => skill.dwBaseId,
    );
  }
}
/** Of the equipment of lords: a shelf for each level. */
export class RuneSkillPanelLeadrole extends RuneSkillPanel {
  static override getMe = once(() => new RuneSkillPanelLeadrole(fuwenjinengUI));
  protected override all(): Listed[] {
    return rows(TblLordSkill).map(({ skillId, skillLev: shelf, order, isBelongLeadrole }) => ({
      skill: new EntitySkill(skillId, shelf),
      shelf,
      order,
      badge: isBelongLeadrole ? EXCLUSIVE : undefined,
    }));
  }
}
