// While this event runs, the server counts how often the player summons: there are rewards for it.
import { huodongzi3UI, huodongzi4UI } from '#gen/ui';
import { cell, claimedLast, type Goal, LT, MgrActBase, MgrCmn, once, Parse2Itm, provide, showGoal } from '#kit';

/** What the shared counter of such events calls the summons. */
const SUMMONS = 18;

export class MgrSummonHD extends MgrActBase<huodongzi3UI> {
  static getMe = once(() => new MgrSummonHD(huodongzi3UI));
  smNum = 0;
  override on = this.msgs({
    '13.50': ({ info }) => {
      const told = info.find(({ type }) => type === SUMMONS);
      if (!told) return;
      this.smNum = told.num;
      this.Redraw();
      if (this.isOpen) this.RedDot();
    },
  });
  override tap = this.taps({ btnRwdList: () => PanelFestSmRwd.getMe().showRwds(() => this.goals()) });
  /** The counter tells what is reached: it may come before the event tells it. */
  override goals() {
    return this.act.goals(this.smNum).map((goal) => ({ ...goal, can: !goal.got && this.smNum >= goal.tpl.param1 }));
  }
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    const next = goals.find(({ can, got }) => can || !got) ?? goals.at(-1);
    ui.htmlDesc.html = this.act.tpl.desc;
    ui.imgTipRwd.visible = goals.some(({ can }) => can);
    if (!next) return;
    const goal = next.tpl.param1;
    ui.listPrevRwd.array = Parse2Itm(next.tpl.plain, '|', ':');
    ui.labCurNum.text = `${this.smNum}/${goal}`;
    ui.progRwd.value = Math.min(1, this.smNum / goal);
  }
}
/** All goals of an event that counts. */
export class PanelFestSmRwd extends MgrCmn<huodongzi4UI> {
  static getMe = once(() => new PanelFestSmRwd(huodongzi4UI));
  #goals: () => readonly Goal[] = () => [];
  override onOpen = this.whileOpen({ '28.22': () => this.Redraw(), '13.50': () => this.Redraw() });
  showRwds(goals: () => readonly Goal[]) {
    this.#goals = goals;
    return this.TurnOn();
  }
  override DrawUI() {
    this.ui.lisgRwd.array = claimedLast(this.#goals(), (goal) => goal);
  }
}
provide('PanelFestSmRwd', PanelFestSmRwd.getMe);

declare module '#gen/ui' {
  interface CellRecords {
    FestSummonCell: Goal;
  }
}
cell('FestSummonCell', (k, goal) => {
  const { funcDesc, title, param1 } = goal.tpl;
  showGoal({ desc: k.labReqTitle, rewards: k.listItem, button: k.btnGet, dot: k.imgTip }, goal);
  k.labReqTitle.html = funcDesc || title;
  k.labReqNum.text = `${goal.count}/${param1}`;
  if (!goal.got && !goal.can) k.btnGet.label = LT('未达成');
});
