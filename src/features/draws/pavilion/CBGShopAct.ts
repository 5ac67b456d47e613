import { cangbaogezi6UI } from '#gen/ui';
import { coinPacks, idsOf, MgrActBase, moneyPacks, once, type Pack, soldLast } from '#kit';
import { ruled } from './PavilionGoals.ts';

export class CBGShopAct extends MgrActBase<cangbaogezi6UI> {
  static getMe = once(() => new CBGShopAct(cangbaogezi6UI));
  override tap = this.taps({ btnIntro: ruled(this) });
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  /** What gives something itself may be taken as often as its line allows; here the server counts that as its value. */
  get #packs(): Pack[] {
    return this.act.lines.flatMap((line) => {
      const ids = idsOf(line.plain);
      const taken = Math.max(this.act.taken(line), this.act.counts(line)?.value ?? 0);
      return ids.length ? moneyPacks(ids) : coinPacks(this.act, [line]).map((pack) => ({ ...pack, bought: taken }));
    });
  }
  override DrawUI() {
    this.ui.listTBYL.array = soldLast(this.#packs);
  }
}
