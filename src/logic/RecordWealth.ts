// The player's currencies and counters.
import { WealthDefine as W } from '../define/WealthDefine.ts';

/** Amounts by kind (`WealthDefine`), the most used ones by name. */
export class RecordWealth {
  /** A bar that shows experience must not divide by nothing before the server has spoken. */
  #amounts = new Map<number, number>([[W.WT_EXP2, 1]]);

  GetValue(type: number) {
    return this.#amounts.get(type) ?? 0;
  }
  sv(type: number, amount: number) {
    this.#amounts.set(type, amount);
  }
  get NowExp() {
    return this.GetValue(W.WT_EXP1);
  }
  get MaxExp() {
    return this.GetValue(W.WT_EXP2);
  }
  get Gold() {
    return this.GetValue(W.WT_JINBI);
  }
  get YB() {
    return this.GetValue(W.WT_YB);
  }
  get Lev() {
    return this.GetValue(W.WT_DENGJI);
  }
  get OrderEnergy() {
    return this.GetValue(W.WT_OJINGLI);
  }
}
