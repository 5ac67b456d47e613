// Raises the land of a field.
import { farm2UI } from '#gen/ui';
import { askAnew, askCost, GetLeftTimeStr, LT, lacks, once, TipsCmn } from '#kit';
import { CaiYuanOpDef, Farm, isMax, landAt, operate } from './farm.ts';

/**
 * m_Data holds the field's number, counted from one. Land and cost are worked out from it at each
 * read, so a redraw after '2.77' shows the field as Farm has it by then.
 */
export class LayLandGrade extends TipsCmn<farm2UI, number> {
  static getMe = once(() => new LayLandGrade(farm2UI));
  override onOpen = this.whileOpen({ '2.77': () => this.DrawUI() });
  override tap = this.taps({ btnDone: () => this.#raise() });

  /**
   * Field 3 reads plots[2]. Without a number or a plot it falls back to land 1, for which landAt
   * must have a row.
   */
  get #land() {
    return landAt(Farm.getMe().plots[(this.m_Data ?? 1) - 1]?.fieldlandindex ?? 1)!;
  }
  get #cost() {
    const [{ type, value } = { type: 2, value: 0 }] = this.#land.cost;
    return { coinType: type, cost: value };
  }
  override Draw() {
    const { ui } = this;
    const now = this.#land;
    const top = isMax(now.index);
    const next = landAt(now.index + 1) ?? now;
    for (const [land, name, time, gain] of [
      [now, ui.labQuaCur, ui.labCdCur, ui.labGetCur],
      [next, ui.labQuaNext, ui.labCdNext, ui.labGetNext],
    ] as const) {
      name.text = land.name;
      time.text = GetLeftTimeStr(land.cd);
      gain.text = `${land.rate}%`;
    }
    ui.boxCost.dataSource = this.#cost;
    ui.boxCost.visible = !top;
    ui.imgLvMax.visible = ui.btnDone.disabled = top;
    ui.imgTo.visible = ui.boxNext.visible = !top;
    // With the next grade hidden, the present one moves to the middle: widths of 600 and 200 give
    // x = 200.
    ui.boxCur.x = top ? (ui.boxGrades.width - ui.boxCur.width) / 2 : 0;
  }
  #raise() {
    const parm1 = this.m_Data ?? 0;
    // The land is kept from before the question. If the field has another land by the time he
    // agrees, the price he saw no longer holds, and he is asked anew.
    const land = this.#land;
    const cost = this.#cost;
    if (!lacks(cost))
      askCost({ deed: LT('升级#100488'), cost }, () =>
        land === this.#land ? operate(CaiYuanOpDef.COP_GradeLands, { parm1 }) : askAnew(() => this.#raise()),
      );
  }
}
