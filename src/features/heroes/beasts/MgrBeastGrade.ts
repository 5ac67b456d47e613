// What the next grade brings to a hero's beast, and what it takes.
import { TplAttrtype } from '#gen/tables';
import { shenshoujinjieUI } from '#gen/ui';
import { AttrKind, BagUpgradeDefine, cell, type EntityCard, EntityCardMgr, FmtHtm, LT, lacks, once, row, TipsCmn, upgradeStep } from '#kit';
import { gradeOf, skillsOf } from './bonus.ts';
import { ask, Deed } from './deeds.ts';

interface Next {
  hero: number;
  beast: number;
}
interface Change {
  name: string;
  now: number;
  next: number;
}
export class MgrBeastGrade extends TipsCmn<shenshoujinjieUI, Next> {
  static getMe = once(() => new MgrBeastGrade(shenshoujinjieUI));
  override onOpen = this.whileOpen({
    '2.6:2.166': ({ dwRet }) => dwRet || this.TurnOff(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnUp: () => this.#rise() });
  get #hero() {
    return EntityCardMgr.getMe().FindByOnlyID(this.m_Data?.hero ?? 0);
  }
  Open(hero: EntityCard, beast: number) {
    return this.open({ hero: hero.OnlyID, beast });
  }
  get #price() {
    return upgradeStep(BagUpgradeDefine.BeastOrder, this.#hero?.gmgradelev ?? 0)?.price ?? [];
  }
  #rise() {
    if (this.#hero && !lacks(...this.#price)) ask(this.#hero, Deed.Grade, this.m_Data?.beast);
  }
  override Draw({ beast }: Next) {
    const { ui } = this,
      hero = this.#hero,
      grade = hero?.gmgradelev ?? 0,
      before = gradeOf(beast, grade),
      after = gradeOf(beast, grade + 1);
    if (!hero || !after) return this.TurnOff();
    const unlocked = skillsOf(beast, grade + 1).find(({ needed }) => needed === grade + 1),
      worth = (list = before?.attr, kind = 0) => Math.round(list?.find(({ type }) => type === kind)?.value ?? 0),
      attrs = after.attr.flatMap(({ type, value }): Change[] => {
        const change = { name: AttrKind.GetAttrName(type), now: worth(before?.attr, type), next: Math.round(value) };
        return row(TplAttrtype, type)?.display && (change.now || change.next) ? [change] : [];
      }),
      [first = { cost: 0 }, second = { cost: 0 }] = this.#price;
    ui.listAttrs.array = [{ name: LT(101787), now: hero.gmlv, next: after.maxlev }, ...attrs];
    ui.boxSkill.visible = unlocked !== undefined;
    if (unlocked) ui.boxGrid.dataSource = { ...unlocked, on: true };
    ui.htmlSkill.html = FmtHtm(unlocked?.skill.baseInfo?.effSum ?? '');
    ui.boxCost.dataSource = [first, second];
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    BeastUpRow: Change;
  }
}
export const BeastUpRow = cell('BeastUpRow', (k, { name, now, next }) => {
  k.labName.text = name;
  k.now.text = String(now);
  k.next.text = String(next);
});
