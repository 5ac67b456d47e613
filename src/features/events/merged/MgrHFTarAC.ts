import { hefuzi1UI, hefuzi3UI } from '#gen/ui';
import { claimedLast, FlowTextUtils, type Goal, LT, MgrActBase, MgrCmn, once, Parse2Itm } from '#kit';

export const waits = ({ can, got }: Goal) => can && !got;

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
