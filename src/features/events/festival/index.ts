// What festivals have of their own: days that are claimed one by one, packs that are cheaper together, and a pass.
import { TplActivityMain } from '#gen/tables';
import { jieritehuiUI, jrhdmrqdUI } from '#gen/ui';
import {
  buy,
  claim,
  claimedLast,
  FlowTextUtils,
  GlobalData,
  type Goal,
  ManagerActFrame,
  ManagerActivity,
  MgrActBase,
  type MgrCmn,
  moneyPacks,
  once,
  Pass,
  PassPage,
  provide,
  RegAct,
  row,
  soldLast,
  take,
} from '#kit';

const DAY = 86400,
  PASS = 142;
/** A reward for each day that the player came; the last one is for all of them. */
export class ManagerFestival extends MgrActBase<jrhdmrqdUI> {
  static getMe = once(() => new ManagerFestival(jrhdmrqdUI));
  override DrawUI() {
    const { ui } = this,
      goals = this.goals(),
      prize = goals.at(-1),
      day = (goal: Goal) => ({ ...goal, day: goal.tpl.param1, rwds: goal.tpl.rwd0, take: () => take(goal.tpl, goal.tpl.limitCnt) });
    ui.listitems.array = claimedLast(goals.slice(0, -1), (goal) => goal).map(day);
    ui.boxPrize.visible = prize !== undefined;
    if (!prize) return;
    ui.listPrize.array = prize.tpl.rwd0;
    claim(ui.btnGet, prize, () => take(prize.tpl, prize.tpl.limitCnt), ui.imgTipPrize);
    if (prize.got || prize.can) return;
    Object.assign(ui.btnGet, { disabled: false, tap: () => FlowTextUtils.messageLocal(101764) });
  }
}
/** Packs for money; the last of them holds all, for who has bought none. */
export class ManagerSignDay extends MgrActBase<jieritehuiUI> {
  static getMe = once(() => new ManagerSignDay(jieritehuiUI));
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    const { listItem, btnAll, labAll } = this.ui,
      packs = moneyPacks((this.act.lines[0]?.plain ?? '').split('|').map(Number)),
      all = packs.at(-1);
    listItem.array = soldLast(packs.slice(0, -1));
    btnAll.visible = labAll.visible = all !== undefined;
    if (all) buy(btnAll, { price: String(all.price), left: Number(packs.every(({ bought }) => !bought)) }, () => all.buy());
  }
}
/** A pass of which a level opens each day that the event lasts. */
export class ManagerFestZhanLing extends PassPage {
  static getMe = once(() => new ManagerFestZhanLing());
  #event: TplActivityMain | undefined;
  constructor() {
    const pass: Pass = new Pass(11, () => Math.ceil(this.#gone / DAY), false);
    super(
      { father: 's_HD_Fest', box: 'boxContent', tag: 'pass' },
      {
        ...{ pass: () => pass, help: 200523, dots: [], caption: (day) => `第${day}天` },
        offered: () => pass.state !== undefined,
        ends: () => GlobalData.SvrSecs + (this.event?.stayTime ?? 0) * DAY - this.#gone,
      },
    );
  }
  /** The one that was opened last, or else the first that there is. */
  get event() {
    return this.#event ?? row(TplActivityMain, { subType: PASS });
  }
  /** Seconds since it began. */
  get #gone() {
    return this.event ? ManagerActivity.getMe().getOATime(this.event.mainID) / 1000 : 0;
  }
  override on = this.msgs({ '28.20': () => this.follow() });
  open(entry: TplActivityMain, father: MgrCmn) {
    this.#event = entry;
    return this.openIn(father, (father.ui as { boxContent: Parameters<MgrCmn['openIn']>[1] }).boxContent);
  }
  override ChkRD() {
    const { master, event } = this;
    if (master instanceof ManagerActFrame && event) master.setActTip(event.mainID, this.offered && this.pass?.waits === true);
  }
}
provide('s_festival', ManagerFestival.getMe);
provide('jr_Mjzl', ManagerFestZhanLing.getMe);
RegAct(143, ManagerFestival.getMe);
RegAct(140, ManagerSignDay.getMe);
RegAct(PASS, ManagerFestZhanLing.getMe);
