// The other tabs of the pavilion: goals for draws, tasks, packs, and a selection that is sold at once for less.
import { TplChoiceness, TplReCharge } from '#gen/tables';
import { cangbaogezi4UI, cangbaogezi6UI, cangbaogezi7UI } from '#gen/ui';
import {
  buy,
  cell,
  claimedLast,
  cStr,
  EconomySrv,
  GameAction,
  GlobalRef,
  type Goal,
  html,
  LT,
  MgrActBase,
  once,
  PanelIntro,
  PlatformInterface,
  row,
  rows,
  showGoal,
  soldLast,
  type Words,
} from '#kit';
import { idsOf, packsOf } from '../Lottery.ts';
import { Hunt } from './hunt.ts';

interface PavilionGoal extends Goal {
  words: Words;
  target: number;
  /** Where it is worked on. */
  go?: () => void;
}
declare module '#gen/ui' {
  interface CellRecords {
    CBGdbjlBox: PavilionGoal;
  }
}
const INK = '#5c3b38';
const MARK = '#b93434';
/**
 * Returns a handler instead of reading tab.act at once. The call stands in a field initialiser, so
 * the act is looked up only when the button is tapped.
 */
const ruled = (tab: MgrActBase) => () => PanelIntro.getMe().showDescStr(tab.act.tpl.desc);

abstract class PavilionGoals extends MgrActBase<cangbaogezi4UI> {
  override tap = this.taps({ btnIntro: ruled(this) });
  /**
   * Counts come from Hunt and not from the goals themselves, so an open tab has to be drawn again
   * when they change.
   */
  override onOpen = this.whileOpen({ hunted: () => this.Redraw() });
  protected abstract shown(goal: Goal): PavilionGoal;
  override DrawUI() {
    // The second argument hands back the goal itself: the spread in shown() keeps the goal's own
    // fields, so the sorting can read them there.
    this.ui.listDBJL.array = claimedLast(
      this.goals().map((goal) => this.shown(goal)),
      (goal) => goal,
    );
  }
}
export class CBGGoalAct extends PavilionGoals {
  static getMe = once(() => new CBGGoalAct(cangbaogezi4UI));
  protected override shown(goal: Goal) {
    // Goals for draws keep their target in param1, the tasks below in param2.
    const target = goal.tpl.param1;
    const words = html`${cStr(LT('累计抽取'), INK, 20)}${cStr(target + LT('次#100354'), MARK, 20)}${cStr(LT('可领取以下奖励'), INK, 20)}`;
    // Every goal here is measured by the same total of draws. No go is set, so the cell passes
    // undefined on to showGoal.
    return { ...goal, count: Hunt.getMe().totalTime, words, target };
  }
}
export class CBGTaskAct extends PavilionGoals {
  static getMe = once(() => new CBGTaskAct(cangbaogezi4UI));
  protected override shown(goal: Goal) {
    // The words come from the table as they are; the cell wraps them in html. A subID without an
    // entry in taskInfo counts as 0.
    const { subID, param2: target, desc: words, bgRes } = goal.tpl;
    return {
      ...goal,
      count: Hunt.getMe().taskInfo.get(subID) ?? 0,
      words,
      target,
      // bgRes holds the number of the action as text. The action runs first, then the pavilion is
      // turned off if it is there.
      go: () => {
        GameAction.doAction(Number.parseInt(bgRes, 10));
        GlobalRef.s_CangBaoge?.TurnOff();
      },
    };
  }
}
cell('CBGdbjlBox', (k, goal) => {
  showGoal({ desc: k.htmlDesc, rewards: k.listRwd, button: k.btnGet, dot: k.dot }, goal, goal.go);
  k.htmlDesc.html = html`${goal.words}`;
  // The count is capped for display only: 37 draws towards 30 read 30/30.
  k.labCount.text = `${LT('进度：#102062')}${Math.min(goal.count, goal.target)}/${goal.target}`;
});

export class CBGShopAct extends MgrActBase<cangbaogezi6UI> {
  static getMe = once(() => new CBGShopAct(cangbaogezi6UI));
  override tap = this.taps({ btnIntro: ruled(this) });
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  /**
   * Left empty on purpose of the override: nothing of the base's RedDot runs for this tab.
   */
  override RedDot() {}
  override DrawUI() {
    this.ui.listTBYL.array = soldLast(packsOf(this.act));
  }
}

export class CBGSaleAct extends MgrActBase<cangbaogezi7UI> {
  static getMe = once(() => new CBGSaleAct(cangbaogezi7UI));
  override tap = this.taps({ btnIntro: ruled(this) });
  override onOpen = this.whileOpen({ mrjxchange: () => this.Redraw() });
  override RedDot() {}
  /** The one that holds others is the bundle. */
  get #packs() {
    // Ids without a row fall out, and of several rows with one rechargeid the first counts.
    return idsOf(this.act.lines[0]?.plain).flatMap((rechargeid) => rows(TplChoiceness, { rechargeid })[0] ?? []);
  }
  override DrawUI() {
    const { ui } = this;
    const packs = this.#packs;
    const bundle = packs.find(({ contain }) => contain.length > 0);
    const singles = packs.filter((tpl) => tpl !== bundle);
    // A pack without an entry in jxInfo counts as not bought.
    const sold = ({ index }: TplChoiceness) => (GlobalRef.s_DayJingXuan?.jxInfo[index]?.count ?? 0) > 0;
    const price = (money: number) => PlatformInterface.getMe().RmbDesc(money);
    const goods = bundle && row(TplReCharge, bundle.rechargeid);
    ui.listSale.array = singles.map((tpl) => ({ tpl, held: undefined, sold: sold(tpl) }));
    // Without a bundle the button and the old price go, but the single packs, set just above,
    // still show.
    ui.btnGetAll.visible = ui.labOrig.visible = bundle !== undefined;
    if (!bundle) return;
    // The bundle is open only while neither it nor a pack inside it is bought. If it contains 1
    // and 2, buying 1 closes it; buying a pack 3 outside it does not.
    const free = !sold(bundle) && !singles.some((tpl) => bundle.contain.includes(tpl.index) && sold(tpl));
    ui.labOrig.text = LT('原价：') + price(singles.reduce((sum, { nowPrice }) => sum + nowPrice, 0));
    ui.buyAll.visible = free;
    // left becomes 1 or 0 from the flag. If the bundle has no recharge row, goods is undefined and
    // the tap starts no payment.
    buy(ui.btnGetAll, { price: LT('一键购买') + price(bundle.nowPrice), left: Number(free) }, () => goods && EconomySrv.gotoPrepay(goods));
  }
}
