// Shows a line-up of up to ten.
import { wushenzhengbaUI } from '#gen/ui';
import { type EntityCard, once, TipsCmn } from '#kit';

export class TipsWuShenFmt extends TipsCmn<wushenzhengbaUI, { cards: readonly (EntityCard | undefined)[] }> {
  static getMe = once(() => new TipsWuShenFmt(wushenzhengbaUI));
  override Draw({ cards: heroes }: { cards: readonly (EntityCard | undefined)[] }) {
    // Handed over under the key `heroes`, gaps included, so an undefined entry still takes up its
    // place in the line-up.
    this.ui.ListBox.dataSource = { heroes };
  }
}
