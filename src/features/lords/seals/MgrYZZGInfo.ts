// What all worn seals together give to the lords.
import { addzginfoUI } from '#gen/ui';
import { once, TipsCmn } from '#kit';
import { inherited, lordBonus, type Seal } from './seals.ts';

/**
 * Draws from the list handed to open. inherited counts in hundredths of a percent, so 1250 reads
 * 12.50%; with no seals the list gives way to labNone.
 */
export class MgrYZZGInfo extends TipsCmn<addzginfoUI, readonly Seal[]> {
  static getMe = once(() => new MgrYZZGInfo(addzginfoUI));
  override Draw(worn: readonly Seal[]) {
    const { ui } = this;
    ui.listAttr.array = lordBonus(worn);
    ui.listAttr.visible = worn.length > 0;
    ui.labNone.visible = !worn.length;
    ui.labRatio.text = `继承比例 ${(inherited(worn) / 100).toFixed(2)}%`;
  }
}
