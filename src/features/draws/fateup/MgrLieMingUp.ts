// While this event runs, what is spent on divining fate stones counts for less: it tells how much that is, and leads there.
import type { TplActivityMain } from '#gen/tables';
import { yunshiupUI } from '#gen/ui';
import {
  ActivityDefine,
  ButtonIdDefine,
  GlobalID,
  GlobalRef,
  idsOf,
  LT,
  leadTo,
  ManagerActivity,
  MgrSingleActBase,
  once,
  Parse2Itm,
} from '#kit';

/** Global value: what is left of it, in ten-thousandths. */
const PART = 344;
const WHOLE = 10_000;

export class MgrLieMingUp extends MgrSingleActBase<yunshiupUI> {
  static getMe = once(
    () =>
      new MgrLieMingUp(yunshiupUI, {
        big: [ActivityDefine.AD_MINGGEUP],
        dot: 'RedEm_yunshiup',
        icon: ButtonIdDefine.BID_LieMingUp,
        fresh: 'alone',
      }),
  );
  /** The player comes back from divining to this window. */
  override onOpen = this.whileOpen({ '3.66': () => this.Redraw() });
  override tap = this.taps({
    gotoFate: () => leadTo(() => GlobalRef.s_LieMing.TurnOn()),
    btnGift: () => ManagerActivity.getMe().OpenRmbGift(idsOf(this.act?.lines[0]?.bgRes), LT('命格礼包')),
  });
  protected override choose(open: readonly TplActivityMain[]) {
    return open.find(({ subType }) => subType === 1);
  }
  override DrawUI() {
    const { act, ui } = this;
    const spent = GlobalRef.s_LieMing.getOACost(act?.tpl.mainID ?? 0);
    ui.info.html = act?.tpl.desc ?? '';
    ui.labCost.text = String(spent);
    ui.afterCoin.text = String((spent * GlobalID.getVal(PART)) / WHOLE);
    ui.listRwd.array = Parse2Itm(act?.lines[0]?.plain ?? '', '|', ':');
    ui.btnGift.visible = idsOf(act?.lines[0]?.bgRes).length > 0;
  }
}
