// What festivals have of their own: days that are claimed one by one, packs that are cheaper together, and a pass.
import { TplActivityMain } from '#gen/tables';
import { jieritehuiUI, jrhdmrqdUI } from '#gen/ui';
import {
  buy,
  claim,
  FlowTextUtils,
  GlobalData,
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
  set,
  soldLast,
  take,
} from '#kit';

const DAY = 86400;
const PASS = 142;
/** A reward for each day that the player came; the last one is for all of them. */
export class ManagerFestival extends MgrActBase<jrhdmrqdUI> {
  static getMe = once(() => new ManagerFestival(jrhdmrqdUI));
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    const prize = goals.at(-1);
    const days = goals.slice(0, -1);
    const share = days.filter(({ got, can }) => got || can).length / Math.max(1, days.length);
    for (const [n, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].entries()) {
      const goal = days[n];
      box.visible = goal !== undefined;
      if (!goal) continue;
      const { tpl, got, can } = goal;
      box.dataSource = {
        got,
        can,
        day: tpl.param1,
        item: tpl.rwd0[0],
        chosen: can && !got,
        ...(can && !got && { tap: () => take(tpl, tpl.limitCnt) }),
      };
    }
    ui.imgFill.height = ui.imgBed.height * share;
    ui.imgFill.y = ui.imgBed.height - ui.imgFill.height; // it fills from the ground
    ui.boxPrize.visible = prize !== undefined;
    if (!prize) return;
    ui.listPrize.array = prize.tpl.rwd0;
    claim(ui.btnGet, prize, () => take(prize.tpl, prize.tpl.limitCnt), ui.imgTipPrize);
    if (prize.got || prize.can) return;
    set(ui.btnGet, { disabled: false, tap: () => FlowTextUtils.messageLocal('累计签到7天后可领取') });
  }
}
/** Packs for money; the last of them holds all, for who has bought none. */
export class ManagerSignDay extends MgrActBase<jieritehuiUI> {
  static getMe = once(() => new ManagerSignDay(jieritehuiUI));
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    const { listItem, btnAll, labAll } = this.ui;
    const packs = moneyPacks((this.act.lines[0]?.plain ?? '').split('|').map(Number));
    const all = packs.at(-1);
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
        pass: () => pass,
        help: '1、每天自动达成一级奖励，达成后即可领取。2、激活战令后可额…',
        dots: [],
        caption: (day) => `第${day}天`,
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
