// A hero has been promoted: what that has made of him.
import { TblCard, type TplCardStar } from '#gen/tables';
import { shengxingchenggongUI } from '#gen/ui';
import { AttrKind, EntityCard, EntitySkill, getMaxIns, getMaxLev, LT, once, ResUtils, row, TipsCmn } from '#kit';

interface Promoted {
  tpl: Pick<TplCardStar, 'id' | 'newID'>;
  /** As the palace shows him. */
  card: EntityCard;
}
/**
 * A card without a row counts as star 0, so the line for the level limit can still be drawn.
 */
const capOf = (star = 0) => getMaxLev(getMaxIns(star), star);

export class LayGradeStarSucc extends TipsCmn<shengxingchenggongUI, Promoted> {
  static getMe = once(() => new LayGradeStarSucc(shengxingchenggongUI));
  override Opened() {
    ResUtils.playBtnEff(this.ui.yanwuEff, '11012', 'texiao', true);
  }
  override Draw({ tpl: { id, newID }, card }: Promoted) {
    const { ui } = this;
    const before = row(TblCard, id);
    const after = row(TblCard, newID);
    // Both forms get the same level and insight from the promoted hero, so the difference shown
    // comes from the card alone.
    const attrs = (cardid: number) => AttrKind.GetRoundAttr(new EntityCard({ cardid, lev: card.Lev, insqua: card.GLev }).Attrs);
    const old = attrs(id);
    const had = new Map(before?.showSkills.map((skill) => [skill.id, skill.cnt]));
    // Only skills that he already had and that now have a higher count are listed: 1 to 2 is
    // shown. A skill that is new is compared with its own count and drops out.
    const risen = after?.showSkills.filter((skill) => skill.cnt > (had.get(skill.id) ?? skill.cnt)) ?? [];
    if (before) ui.boxOld.dataSource = before;
    if (after) ui.boxNew.dataSource = after;
    // The level limit comes first as text. The attributes follow the new form's list, and one that
    // the old form lacked starts from 0.
    ui.listAttr.array = [
      { now: `${LT('等级上限')} ${capOf(before?.star)}`, next: `${LT('等级上限')} ${capOf(after?.star)}` },
      ...attrs(newID).map((next) => ({ now: { type: next.type, value: old.find(({ type }) => type === next.type)?.value ?? 0 }, next })),
    ];
    ui.labSkill.visible = ui.listSkill.visible = risen.length > 0;
    ui.listSkill.array = risen.flatMap((skill) => {
      const { baseInfo } = new EntitySkill(skill.id, skill.cnt);
      return baseInfo ? { baseInfo, act: true } : [];
    });
  }
}
