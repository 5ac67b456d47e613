// Plain events of these windows: a ladder for what was paid, rewards for stars, packs for training.
import { chaozhileichongUI, peiyanglibaoUI, shengxingyouliUI } from '#gen/ui';
import { coinPacks, GoalList, MgrActBase, once, owned, RegAct, ShowCoinStr, soldLast } from '#kit';

const COIN = 48;

/** Rewards for stars: each as often as its line allows, once a hero has that many. */
export class ManagerUpStarReturn extends GoalList<shengxingyouliUI> {
  static getMe = once(() => new ManagerUpStarReturn(shengxingyouliUI));
  #stars: readonly number[] = [];
  override on = this.msgs({
    '13.47': ({ starlev }) => {
      this.#stars = starlev;
      this.Redraw();
    },
  });
  override goals() {
    return this.act.goals().map((goal) => {
      const { param1, param2, limitCnt } = goal.tpl;
      const taken = this.act.counts(goal.tpl)?.nAwardedTime ?? 0;
      const got = limitCnt === 1 ? goal.got : taken >= limitCnt;
      const count = limitCnt === 1 ? Number(got || goal.can) : taken;
      return { ...goal, count, got, can: !got && this.#stars.some((star) => star >= param1 && star <= param2) };
    });
  }
}
/** Packs for training, each for less than before. */
export class CultivateGift extends MgrActBase<peiyanglibaoUI> {
  static getMe = once(() => new CultivateGift(peiyanglibaoUI));
  override RedDot() {}
  override onOpen = this.whileOpen({ UIE_URes: () => this.Redraw() });
  override DrawUI() {
    const { act } = this;
    const packs = coinPacks(act, act.lines, true).map((pack, n) => ({ ...pack, was: act.lines[n]?.param3 ?? 0 }));
    this.ui.listRwd.array = soldLast(packs);
    this.ui.costnum.coinType = COIN;
    this.ui.num.text = ShowCoinStr(owned({ coinType: COIN, cost: 0 }));
  }
}
RegAct(
  4,
  once(() => new GoalList(chaozhileichongUI)),
);
RegAct(18, ManagerUpStarReturn.getMe);
RegAct(120, CultivateGift.getMe);
