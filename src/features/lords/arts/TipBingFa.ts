// What an art gives at its highest level.
import { TplCircleLev, type TplRelicCircle } from '#gen/tables';
import { zhenfatipsUI } from '#gen/ui';
import { once, rows, TipsCmn } from '#kit';
import { small } from './cells.ts';

export class TipBingFa extends TipsCmn<zhenfatipsUI, { tpl: TplRelicCircle }> {
  static getMe = once(() => new TipBingFa(zhenfatipsUI));
  override Draw({ tpl }: { tpl: TplRelicCircle }) {
    const { ui } = this;
    // Takes the last row for the highest level, so the rows of an art must be in rising order. An
    // art without rows shows an empty list and no text.
    const best = rows(TplCircleLev, { id: tpl.id }).at(-1);
    ui.imgCtn.skin = small(tpl);
    ui.labName.text = tpl.name;
    ui.listAttr.array = best?.attr ?? [];
    ui.htmlDesc.html = best?.desc2 ?? '';
  }
}
