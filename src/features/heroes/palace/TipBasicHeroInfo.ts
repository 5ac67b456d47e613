// A hero in short: what he is worth, and his skills.
import { yingxiongshendian3UI } from '#gen/ui';
import { AttrKind, type EntityCard, LT, once, QualityDefine, TipsCmn, ToGrade } from '#kit';

/**
 * Draws from the EntityCard alone, so the hero need not belong to the player: MgrPalaceGradeStar
 * opens it with what a hero would become.
 */
export class TipBasicHeroInfo extends TipsCmn<yingxiongshendian3UI, EntityCard> {
  static getMe = once(() => new TipBasicHeroInfo(yingxiongshendian3UI));
  override Draw(hero: EntityCard) {
    const { ui } = this;
    ui.boxCard.dataSource = hero;
    // The card is there to be looked at and takes no taps of its own.
    ui.boxCard.mouseEnabled = false;
    ui.labName.text = hero.Name;
    ui.labName.color = QualityDefine.GetColorBigIn(hero.Quality);
    ui.labGrade.text = `(${ToGrade(hero.GLev)})`;
    ui.labType.text = hero.Tpl?.jobName ?? '';
    ui.labCP.text = LT('战力：#200208') + hero.Cp;
    ui.listAttr.array = AttrKind.GetRoundAttr(hero.Attrs);
    ui.listSkill.array = hero.skillsInShort;
  }
}
