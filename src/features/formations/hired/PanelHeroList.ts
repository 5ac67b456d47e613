// Everybody who can fight in a mode, with what he has left of his health.
import { yuanzheng1UI } from '#gen/ui';
import { type EntityCard, once, TipsCmn } from '#kit';

export class PanelHeroList extends TipsCmn<yuanzheng1UI, readonly EntityCard[]> {
  static getMe = once(() => new PanelHeroList(yuanzheng1UI));
  showHeros(heroes: readonly EntityCard[]) {
    return this.open(heroes);
  }
  override Draw(heroes: readonly EntityCard[]) {
    this.ui.listHeros.array = heroes;
  }
}
