// What comes back of all that was spent in a race: a share of the player's count, paid in one item.
import type { TplActivityMain } from '#gen/tables';
import { xianshipaihang2UI } from '#gen/ui';
import { type Box, CommonColor, type LeftRule, MgrActBase, type MgrCmn, once, PanelIntro, ShowCoinStr } from '#kit';
import { rateOf, rebateOf } from './prizes.ts';

/** The kind of such events. */
export const REBATE = 126;
const HOUR = 3600_000;
const HALF_HOUR = HOUR / 2;
/** It is settled before the event ends. */
const SettledIn: LeftRule = {
  steps: [
    [24 * HOUR - 1, '[day]天[hh]小时', CommonColor.CC_Lianglv],
    [HOUR - 1, '[hh]小时[mm]分', CommonColor.CC_Lianglv],
    [0, '[mm]分钟[ss]秒', CommonColor.CC_Lianghong],
  ],
  before: '剩余 ',
  end: '已结算',
};

export class RepayRwdAct extends MgrActBase<xianshipaihang2UI> {
  static getMe = once(() => new RepayRwdAct(xianshipaihang2UI));
  readonly #left = this.clock('labTickAct', SettledIn);
  #board = 0;
  #count = 0;
  override tap = this.taps({ btnInfro2: () => PanelIntro.getMe().showDescStr(this.act.tpl.desc) });

  openAct(tpl: TplActivityMain, father: MgrCmn, box: Box, board: number, count: number) {
    [this.#board, this.#count] = [board, count];
    return this.open(tpl, father, box);
  }
  override DrawTime() {
    this.#left.run(this.act.left - HALF_HOUR);
  }
  override DrawUI() {
    const { htmlDesc, listRwds4, labCount, labRate } = this.ui;
    const [line] = this.act.lines;
    const back = rebateOf(this.#board, this.#count, line);
    htmlDesc.html = line?.desc ?? '';
    labCount.text = ShowCoinStr(this.#count);
    const rate = rateOf(this.#board);
    labRate.text = rate ? `每${Math.ceil(100 / rate) / 100}积分返还1个` : '';
    listRwds4.array = back.id ? [{ ...back, ...(!back.cnt && { setGray: true }) }] : []; // none looks like one
  }
}
