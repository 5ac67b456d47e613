// What a hero is: his level, attributes and skills.
import { yingxiongjichuUI } from '#gen/ui';
import { AttrKind, type EntityCard, HeroPage, HeroTab, once, ToLev } from '#kit';

export class HeroBase extends HeroPage<yingxiongjichuUI> {
  static getMe = once(() => new HeroBase(yingxiongjichuUI, HeroTab.Base));
  override Draw(hero: EntityCard) {
    this.ui.labMaxLev.text = ToLev(hero.Lev);
    this.ui.listAttrs.array = AttrKind.GetRoundAttr(hero.Attrs);
    this.ui.listSkill.array = hero.showSkills;
  }
}
