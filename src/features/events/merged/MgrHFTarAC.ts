/*
 * Takes the player's points from the sync message and measures each goal's param1 against them.
 * The drawing puts one goal in front and lists them all, claimed ones last. A message of newly won
 * points only shows them and, if the window is open, asks for the state again.
 */
import { hefuzi1UI } from '#gen/ui';
import { type CmdIn, claimedLast, FlowTextUtils, type Goal, LT, MgrActBase, once, Parse2Itm } from '#kit';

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
  /** Only a line tells them. */
  smNum = 0;
  /**
   * A message without lines leaves the points as they were instead of setting them to 0.
   */
  override SyncMsg(b: CmdIn['28.22']) {
    if (b.subid === this.act.tpl.mainID) this.smNum = b.infos[0]?.oavalue ?? this.smNum;
    super.SyncMsg(b);
  }
  override goals() {
    const points = this.smNum;
    return this.act.goals(points).map((goal) => ({ ...goal, can: !goal.got && points >= goal.tpl.param1 }));
  }
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    // The first goal not yet claimed, or the last one when all are: with 35 points and the goal of
    // 30 claimed, it shows 35/100.
    const goal = goals.find(({ got }) => !got) ?? goals.at(-1);
    ui.htmlActivity.html = this.act.tpl.desc;
    ui.lisgRwd.array = claimedLast(goals, (one) => one);
    if (!goal) return;
    const { param1, plain } = goal.tpl;
    ui.listPrevRwd.array = Parse2Itm(plain, '|', ':');
    ui.labJifen.text = `${this.smNum}/${param1}`;
    ui.progBar.value = Math.min(1, this.smNum / param1);
  }
}
