// What a single thing adds to a hero: his beast, his deputies, gems or fate stones.
import { shuxing3UI } from '#gen/ui';
import { AttrKind, type AttrPair, type EntityCard, once, TipsCmn } from '#kit';

/** These only say how others count. */
const HIDDEN = [55, 64];

export class LayDetails extends TipsCmn<shuxing3UI, EntityCard> {
  static getMe = once(() => new LayDetails(shuxing3UI));
  #rows: readonly AttrPair[] = [];
  ShowMe(hero: EntityCard, rows: readonly AttrPair[] = []) {
    this.#rows = rows;
    return this.open(hero);
  }
  /** Of a hero who is only shown, all that he is. */
  override Draw({ OnlyID, AttrFull }: EntityCard) {
    const own = AttrKind.AddAttrsByArray([], AttrFull).filter(({ type }) => !HIDDEN.includes(type));
    const rows = OnlyID ? this.#rows : own;
    this.ui.listAttr.array = rows;
    this.ui.title.visible = !rows.length;
  }
}
