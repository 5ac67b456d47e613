// The hubs of events for a limited time and of new servers, and their plain goal lists.
import { chaozhileichongUI, kaifuzhuUI, peiyanglibaoUI, shengxingyouliUI, xianshizhuUI } from '#gen/ui';
import {
  ActivityDefine,
  ButtonIdDefine,
  buy,
  cell,
  type Goal,
  GoalList,
  LT,
  ManagerActFrame,
  once,
  owned,
  provide,
  RegAct,
  ResTypeEm,
  ShowCoinStr,
  take,
} from '#kit';

const COIN = 48;

export class ManagerLimit extends ManagerActFrame<xianshizhuUI> {
  static getMe = once(
    () => new ManagerLimit(xianshizhuUI, { big: [ActivityDefine.AD_LIMIT], dot: 'RedEm_Limit', icon: ButtonIdDefine.BID_XianShiHuoDong }),
  );
}
export class ManagerNewSer extends ManagerActFrame<kaifuzhuUI> {
  static getMe = once(
    () => new ManagerNewSer(kaifuzhuUI, { big: [ActivityDefine.AD_KAIFU], dot: 'RedEm_Kaifuhuodong', icon: ButtonIdDefine.BID_XinFu }),
  );
}
/** Rewards for stars: each as often as its line allows, once a hero has that many. */
export class ManagerUpStarReturn extends GoalList<shengxingyouliUI> {
  static getMe = once(() => new ManagerUpStarReturn(shengxingyouliUI));
  #stars: readonly number[] = [];
  /**
   * goals() reads the stars kept here. Until the first such message the list is empty, so no goal
   * can be claimed.
   */
  override on = this.msgs({
    '13.47': ({ starlev }) => {
      this.#stars = starlev;
      this.Redraw();
    },
  });
  override goals() {
    return this.act.goals().map((goal) => {
      // A line with a limit of 1 counts 0 or 1 from its own got; other lines use the times
      // awarded, or 0 when there is no record. With a limit of 3 and two awards, count is 2 and
      // got stays false; the third award makes it true.
      const { param1, param2, limitCnt } = goal.tpl,
        count = limitCnt === 1 ? Number(goal.got) : (this.act.counts(goal.tpl)?.nAwardedTime ?? 0),
        got = count >= limitCnt;
      // Replaces the can that came with the goal. Both ends of the range belong to it: with param1
      // and param2 at 6, a hero of 7 stars does not help.
      return { ...goal, count, got, can: !got && this.#stars.some((star) => star >= param1 && star <= param2) };
    });
  }
}
/** Packs for training, each for less than before. */
export class CultivateGift extends GoalList<peiyanglibaoUI> {
  static getMe = once(() => new CultivateGift(peiyanglibaoUI));
  /**
   * Empty on purpose of the override: the inherited handling of dots does not run for packs.
   */
  override RedDot() {}
  /**
   * The window shows what the player owns of COIN, so the amount must be drawn again when UIE_URes
   * is raised.
   */
  override onOpen = this.whileOpen({ UIE_URes: () => this.Redraw() });
  override DrawUI() {
    super.DrawUI();
    this.ui.costnum.coinType = COIN;
    this.ui.num.text = ShowCoinStr(owned({ coinType: COIN, cost: 0 }));
  }
}
cell('RTPeiYangCell', (k, goal) => {
  const { tpl, got } = goal;
  k.desc.html = tpl.desc;
  // Shows the whole limit or nothing: a pack with a limit of 3 reads 3/3 until it is got, then
  // 0/3.
  k.count.text = `${LT(100245)} ${got ? 0 : tpl.limitCnt}/${tpl.limitCnt}`;
  k.rwd.array = tpl.rwd0;
  // param1 names the resource and param2 the amount. left is 1 or 0, whatever the limit is.
  buy(k.needcost, { price: ResTypeEm.GetResItemName(tpl.param1) + tpl.param2, left: Number(!got) }, () => take(tpl, tpl.limitCnt));
});
/**
 * Merges into the generated interface, which gives the record of this cell its type.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTPeiYangCell: Goal;
  }
}
provide('s_HD_Limit', ManagerLimit.getMe);
provide('s_HD_NewSvr', ManagerNewSer.getMe);
// once makes a single panel for kind 4, so windows that have such a tab share it.
RegAct(
  4,
  once(() => new GoalList(chaozhileichongUI)),
);
RegAct(18, ManagerUpStarReturn.getMe);
RegAct(120, CultivateGift.getMe);
