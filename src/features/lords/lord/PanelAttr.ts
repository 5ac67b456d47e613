// All attributes of a lord, or of anybody, also those that he has nothing of.
import { TplAttrtype } from '#gen/tables';
import { fengshen2UI } from '#gen/ui';
import { AttrKind, type AttrPair, once, rows, TipsCmn } from '#kit';

/**
 * Lists the attribute kinds of the table in two groups, base and other, filtered by `leadShow` for
 * a lord and by `display` otherwise. Kinds missing from the given attributes show 0; `attr` is
 * preferred, and `attr2` stands in when it is absent.
 */
interface Told {
  attr?: readonly AttrPair[];
  attr2?: readonly AttrPair[];
  isLeader?: boolean;
}
export class PanelAttr extends TipsCmn<fengshen2UI, Told> {
  static getMe = once(() => new PanelAttr(fengshen2UI));
  override Draw({ attr2 = [], attr = attr2, isLeader = false }: Told) {
    const values = new Map(attr.map(({ type, value }) => [type, Math.round(value)]));
    const kinds = rows(TplAttrtype).filter(({ display, leadShow }) => (isLeader ? leadShow : display));
    // Numbering starts anew in each list after filtering, so the flags run 1, 0, 1 from its first
    // row.
    const shown = (base: boolean) =>
      kinds
        .filter((kind) => AttrKind.s_BaseAttrKinds.includes(kind.enum) === base)
        .map((kind, n) => ({ type: kind.enum, value: values.get(kind.enum) ?? 0, flag: Number(n % 2 === 0) }));
    this.ui.listUplevAttr.array = shown(true);
    this.ui.listAttr2.array = shown(false);
  }
}
