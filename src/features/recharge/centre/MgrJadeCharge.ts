// Jade for money.
import { TplReCharge } from '#gen/tables';
import { xianyuchongzhiUI } from '#gen/ui';
import { isUnlocked, once, rows } from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';
import { Kinds, showTopUps } from './TopUp.ts';

/**
 * Offers the jade rows of the top-up table and marks those already bought. Message 28.19 fills a
 * set of ids and redraws; DrawUI joins that set to the rows for showTopUps.
 */
const JADE = 92;
export class MgrJadeCharge extends RechargePage<xianyuchongzhiUI> {
  static getMe = once(() => new MgrJadeCharge(xianyuchongzhiUI, 'btnJade'));
  #bought = new Set<number>();
  override on = this.msgs({
    '28.19': ({ infos }) => {
      // Ids are added and not removed, so a shorter list later leaves the earlier ones marked.
      for (const { rechargeindex } of infos) this.#bought.add(rechargeindex);
      this.Redraw();
    },
  });
  override get offered() {
    return super.offered && isUnlocked(JADE);
  }
  override DrawUI() {
    showTopUps(
      this.ui,
      rows(TplReCharge, { chargeType: Kinds.jade }).map((tpl) => ({ tpl, got: this.#bought.has(tpl.id) })),
    );
  }
}
