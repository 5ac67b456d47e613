// What the next grade brings to a hero's beast, and what it takes.
import { TplAttrtype } from '#gen/tables';
import { shenshoujinjieUI } from '#gen/ui';
import { BagUpgradeDefine, type EntityCard, EntityCardMgr, LT, lacks, once, row, TipsCmn, upgradeStep } from '#kit';
import { gradeOf, skillsOf } from './bonus.ts';
import { ask, Deed } from './deeds.ts';

/**
 * Holds the hero's id instead of the hero, because heroes are made anew after a lost link.
 */
interface Next {
  hero: number;
  beast: number;
  /** From which it rises. */
  grade: number;
}
export class MgrBeastGrade extends TipsCmn<shenshoujinjieUI, Next> {
  static getMe = once(() => new MgrBeastGrade(shenshoujinjieUI));
  override onOpen = this.whileOpen({
    '2.6:2.166': () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnUp: () => this.#rise() });
  get #hero() {
    return EntityCardMgr.getMe().FindByOnlyID(this.m_Data?.hero ?? 0);
  }
  Open(hero: EntityCard, beast: number) {
    return this.open({ hero: hero.OnlyID, beast, grade: hero.gmgradelev });
  }
  /** Once it has risen there is no more to tell. */
  protected override now(next: Next) {
    // The grade noted on opening is compared with the present one. If it differs, or the hero is
    // gone, there is nothing left to show.
    return this.#hero?.gmgradelev === next.grade ? next : undefined;
  }
  get #price() {
    return upgradeStep(BagUpgradeDefine.BeastOrder, this.m_Data?.grade ?? 0)?.price ?? [];
  }
  #rise() {
    // The price is that of the noted grade; the beast is the one on view when the window opened.
    if (this.#hero && !lacks(...this.#price)) ask(this.#hero, Deed.Grade, this.m_Data?.beast);
  }
  override Draw({ beast, grade }: Next) {
    const { ui } = this;
    const hero = this.#hero;
    const before = gradeOf(beast, grade);
    const after = gradeOf(beast, grade + 1);
    // At the last grade there is no next row, and the window closes.
    if (!hero || !after) return this.TurnOff();
    // Picks a skill that opens at exactly the next grade; those opened earlier are left out.
    const unlocked = skillsOf(beast, grade + 1).find(({ needed }) => needed === grade + 1);
    const attrs = after.attr.flatMap((next) => {
      const { type } = next;
      const value = before?.attr.find((a) => a.type === type)?.value ?? 0;
      return row(TplAttrtype, type)?.display && (value || next.value) ? [{ now: { type, value }, next }] : [];
    });
    // The button that leads here shows only at the cap, so his level serves as the old limit: 10
    // becomes 20 from grade 1.
    ui.listAttrs.array = [{ now: `${LT('等级上限')} ${hero.gmlv}`, next: `${LT('等级上限')} ${after.maxlev}` }, ...attrs];
    ui.boxSkill.visible = unlocked !== undefined;
    if (unlocked) ui.boxGrid.dataSource = { ...unlocked, on: true };
    ui.htmlSkill.html = unlocked?.skill.baseInfo?.effSum ?? '';
    ui.boxCost.dataSource = this.#price;
  }
}
