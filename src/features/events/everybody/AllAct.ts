// An event for everybody: what all players reach together opens chests, and each has goals of his own.
import { quanmin1UI } from '#gen/ui';
import { alongBar, cell, claim, claimedLast, type Goal, MgrActBase, once, ShowCoinStr, ShowOf, stepShare, take } from '#kit';

/**
 * Lines with a subType above 0 are the common chests, those without one are the player's own
 * goals. Both come from one list of goals and are drawn apart.
 */
export class AllAct extends MgrActBase<quanmin1UI> {
  static getMe = once(() => new AllAct(quanmin1UI));
  override DrawUI() {
    const { ui, act } = this;
    const goals = this.goals();
    const chests = goals.filter(({ tpl }) => tpl.subType > 0);
    const steps = chests.map(({ tpl }) => tpl.param1);
    // Reads 0 until the details of the event have come.
    const all = act.detail?.infos[0]?.oavalue ?? 0;
    const last = steps.at(-1);
    ui.listRwd.array = claimedLast(
      goals.filter(({ tpl }) => !tpl.subType),
      (goal) => goal,
    );
    ui.listGift.array = chests;
    alongBar(ui.listGift, ui.proRwd);
    ui.proRwd.value = stepShare(all, steps);
    // Held at the last step, so the count never runs past its goal; without chests the bare amount
    // is shown.
    ui.labCount.text = last ? ShowOf(Math.min(all, last), last) : ShowCoinStr(all);
    ui.labCharge.text = ShowCoinStr(act.detail?.dbindexvalue ?? 0);
    ui.labDesc.text = String(act.lines[0]?.desc ?? '');
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    AllActBox: Goal;
  }
}
cell('AllActBox', (k, goal) => {
  const { tpl, got, count } = goal;
  k.name.text = `【${tpl.bgRes}】`;
  k.desc.html = tpl.desc;
  k.rwd.array = tpl.rwd0.map((item) => ({ ...item, got, setGray: got }));
  // Held at the goal too: 100 paid towards 60 shows 60/60.
  k.time.text = `${Math.min(count, tpl.param2)}/${tpl.param2}`;
  claim(k.get, goal, () => take(tpl));
});
