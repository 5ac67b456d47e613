/*
 * Fills the tip that opens for a hero, as from a card that has been turned over. All of it is
 * derived from the hero passed to `Draw`, and a hero without a template leaves job and aptitude
 * empty.
 */
import { zhaohuan5UI } from '#gen/ui';
import { AttrKind, type EntityCard, LT, once, QualityDefine, TipsCmn } from '#kit';
import { nameOf } from './LayHeroSummon.ts';

/** The attributes that every hero has, in the order in which they are told. */
const BASE = [1, 2, 3, 4];

export class MgrcardTips extends TipsCmn<zhaohuan5UI, EntityCard> {
  static getMe = once(() => new MgrcardTips(zhaohuan5UI));
  override Draw(hero: EntityCard) {
    const { ui } = this;
    // Follows the order of `BASE`, not that of the hero, and drops kinds that he lacks.
    const attrs = BASE.flatMap((type) => hero.Attrs.find((attr) => attr.type === type) ?? []);
    ui.card.dataSource = hero;
    ui.labName.text = nameOf(hero);
    ui.labName.color = QualityDefine.GetColorBigIn(hero.Quality);
    ui.labType.text = hero.Tpl?.jobName ?? '';
    ui.labwujiangzizhi.text = String(hero.Tpl?.zizhi ?? '');
    ui.labCP.text = LT('战力：#101091') + AttrKind.GetFightScoreByAttrArray(attrs);
    ui.listAttr.array = AttrKind.GetRoundAttr(attrs);
    ui.listSkill.array = hero.skillsInShort;
  }
}
