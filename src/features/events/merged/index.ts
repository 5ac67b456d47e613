// Events of servers that were merged: goals for points, tasks, packs, a present, and something back for each day's top-up.
import { hefuzi1UI, hefuzi3UI, hefuzi4UI, hefuzi5UI, hefuzi6UI, huodongzi1UI } from '#gen/ui';
import {
  claim,
  claimedLast,
  FlowTextUtils,
  GlobalRef,
  type Goal,
  LT,
  MgrActBase,
  MgrCmn,
  moneyPacks,
  once,
  Parse2Itm,
  RegAct,
  set,
  soldLast,
  take,
} from '#kit';

const waits = ({ can, got }: Goal) => can && !got;

/** Points are gathered for one goal after the other. */
export class MgrHFTarAC extends MgrActBase<hefuzi1UI> {
  static getMe = once(() => new MgrHFTarAC(hefuzi1UI));
  override on = this.msgs({
    '28.101': ({ points }) => {
      if (points) FlowTextUtils.message(LT('获得#100543') + points + LT('积分#100311'));
      if (this.isOpen) this.act.ask();
    },
  });
  override tap = this.taps({ btnLibao: () => ManagerHefuActGift.getMe().TurnOn() });
  get smNum() {
    return this.act.detail?.infos[0]?.oavalue ?? 0;
  }
  override goals() {
    const points = this.smNum;
    return this.act.goals(points).map((goal) => ({ ...goal, can: !goal.got && points >= goal.tpl.param1 }));
  }
  override Redraw() {
    super.Redraw();
    ManagerHefuActGift.getMe().Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    const goal = goals.find(({ got }) => !got) ?? goals.at(-1);
    ui.htmlActivity.html = this.act.tpl.desc;
    if (!goal) return;
    const { param1, plain } = goal.tpl;
    ui.listPrevRwd.array = Parse2Itm(plain, '|', ':');
    ui.labJifen.text = `${this.smNum}/${param1}`;
    ui.progBar.value = Math.min(1, this.smNum / param1);
    ui.imgTipRwd.visible = goals.some(waits);
  }
}
/** All goals, each with its reward. */
export class ManagerHefuActGift extends MgrCmn<hefuzi3UI> {
  static getMe = once(() => new ManagerHefuActGift(hefuzi3UI));
  override DrawUI() {
    this.ui.lisgRwd.array = claimedLast(MgrHFTarAC.getMe().goals(), (goal) => goal);
  }
}
/** Tasks; the server tells how far the player is with each kind. */
export class ManagerHefuTask extends MgrActBase<hefuzi6UI> {
  static getMe = once(() => new ManagerHefuTask(hefuzi6UI));
  readonly #values = new Map<number, number>();
  override on = this.msgs({
    '28.105': ({ infos }) => {
      for (const { type, value } of infos) this.#values.set(type, value);
      if (this.isOpen) this.act.ask();
    },
  });
  override goals() {
    return this.act.goals().map((goal) => ({ ...goal, count: this.#values.get(goal.tpl.param1) ?? 0 }));
  }
  override DrawUI() {
    this.ui.listRwd.array = claimedLast(this.goals(), (goal) => goal);
  }
}
/** A present for everybody. */
export class ManagerHefuReward extends MgrActBase<hefuzi4UI> {
  static getMe = once(() => new ManagerHefuReward(hefuzi4UI));
  override DrawUI() {
    const { ui } = this;
    const [present] = this.goals();
    ui.htmlLab.html = this.act.tpl.desc;
    if (!present) return;
    ui.Listitem.array = present.tpl.rwd0;
    claim(ui.btnGet, { got: present.got, can: true }, () => take(present.tpl));
    ui.imgTip.visible = waits(present);
  }
}
/** Packs for money. */
export class MgrMerageSvrSHop extends MgrActBase<huodongzi1UI> {
  static getMe = once(() => new MgrMerageSvrSHop(huodongzi1UI));
  override single = false;
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override RedDot() {}
  override DrawUI() {
    this.ui.listRwds.array = soldLast(moneyPacks((this.act.lines[0]?.bgRes ?? '').split('|').map(Number)));
  }
}
/** A reward for each day on which the player tops up. */
export class MgrMerageSvrHuikui extends MgrActBase<hefuzi5UI> {
  static getMe = once(() => new MgrMerageSvrHuikui(hefuzi5UI));
  #day = 0;
  #paid = 0;
  override on = this.msgs({
    '28.104': ({ day, rmbnum }) => {
      [this.#day, this.#paid] = [day, rmbnum];
      if (this.isOpen) this.act.ask();
    },
  });
  /** Only that of today counts. */
  override goals() {
    return super.goals().filter(({ tpl }) => tpl.subID === this.#day);
  }
  override DrawUI() {
    const { ui } = this;
    const [today] = this.goals();
    ui.Listitem.array = today?.tpl.rwd0 ?? [];
    ui.labRmb.text = `${LT('已累计充值')}：${Math.min(DUE, this.#paid)}/${DUE}`;
    ui.btnGet.visible = today !== undefined;
    ui.imgTip.visible = today !== undefined && waits(today);
    if (!today) return;
    claim(ui.btnGet, today, () => take(today.tpl));
    if (today.got || today.can) return;
    set(ui.btnGet, { label: LT('前往充值'), disabled: false, tap: () => GlobalRef.s_DayJingXuan?.TurnOn() });
  }
}
/** What a day's top-up has to come to. */
const DUE = 10;

RegAct(50, MgrHFTarAC.getMe);
RegAct(53, MgrMerageSvrSHop.getMe);
RegAct(54, ManagerHefuTask.getMe);
RegAct(55, ManagerHefuReward.getMe);
RegAct(56, MgrMerageSvrHuikui.getMe);
