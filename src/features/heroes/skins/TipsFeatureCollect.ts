// What a large collection of skins brings to all heroes.
import { TplFeatureCollect } from '#gen/tables';
import { fashion1UI } from '#gen/ui';
import { AttrKind, CommonColor, cell, inOneColor, LT, once, rows, TipsCmn } from '#kit';

/**
 * One row of the list, with the verdict for the count that the window was opened with.
 */
interface Stage {
  tpl: TplFeatureCollect;
  reached: boolean;
}
export class TipsFeatureCollect extends TipsCmn<fashion1UI, { count: number }> {
  static getMe = once(() => new TipsFeatureCollect(fashion1UI));
  override Draw({ count }: { count: number }) {
    this.ui.labLev.text = LT('时装收集度：&0&', count);
    // Rows without attributes are left out. With a count of 7, stages at 1, 3 and 6 are reached
    // and one at 10 is not; bonus grants just the highest reached, not their sum.
    this.ui.listRank.array = rows(TplFeatureCollect)
      .filter(({ attr }) => attr.length)
      .map((tpl): Stage => ({ tpl, reached: tpl.lev <= count }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTDisColBox: Stage;
  }
}
cell('RTDisColBox', (k, { tpl, reached }) => {
  const ink = reached ? CommonColor.CC_Brown_L : CommonColor.PENDING;
  k.shut.visible = !reached;
  // A stage not reached loses the colours in its text, so that the whole row looks pending.
  k.desc.html = reached ? tpl.desc : inOneColor(tpl.desc, ink);
  k.attrs.color = ink;
  k.attrs.text = tpl.attr2.map(({ type, value }) => AttrKind.GetAttrShowDesc(type, value, '+')).join('  ');
});
