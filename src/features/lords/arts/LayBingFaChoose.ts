// Which art the lord of a line-up is to use.
import { TplRelicCircle } from '#gen/tables';
import { zhenfaxuanzeUI } from '#gen/ui';
import { type EntityLeadrole, once, rows, TipsCmn } from '#kit';
import './cells.ts';

export class LayBingFaChoose extends TipsCmn<zhenfaxuanzeUI, { relic: EntityLeadrole }> {
  static getMe = once(() => new LayBingFaChoose(zhenfaxuanzeUI));
  override cfg = { free: true, hideSheildTip: true };

  override Draw({ relic }: { relic: EntityLeadrole }) {
    // Each entry carries the lord and a way to close the window, so its cell can send the request
    // by itself.
    const arts = rows(TplRelicCircle).map((tpl) => ({ tpl, relic, done: () => this.TurnOff() }));
    // If no art has the id in m_ZhenFa, the box is hidden and the list holds all arts.
    const worn = arts.find(({ tpl }) => tpl.id === relic.m_ZhenFa);
    this.ui.boxEquip.visible = worn !== undefined;
    this.ui.boxEquip.dataSource = worn;
    this.ui.listRelic.array = arts.filter((art) => art !== worn);
  }
}
