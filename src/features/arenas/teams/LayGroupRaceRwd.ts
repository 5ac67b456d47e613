// How a match of two teams has ended, and what that does to the points.
import type { CmdIn } from '#gen/net';
import { zudui8UI } from '#gen/ui';
import { CommonColor, FightEnding, type FightRecord, fitSnugly, GlobalRef, InsMapType, LOST, once, WON } from '#kit';
import { showTeamTier, teamTier } from './team.ts';

/**
 * Shows the outcome of one match and works out the change of points itself, from the points before
 * it and the tier they reach. `OpenLay` must have handed over the match before `DrawUI` has
 * anything to draw.
 */
export class LayGroupRaceRwd extends FightEnding<zudui8UI> {
  static getMe = once(() => new LayGroupRaceRwd(zudui8UI));
  #match: CmdIn['31.150'] | undefined;
  #fights: readonly FightRecord[] = [];
  override tap = this.taps({
    btnConfirm: () => this.TurnOff(),
    btnBack2Sys: () => this.leave('mode'),
  });
  protected override get how() {
    return this.#match?.bWin ? WON : LOST;
  }

  /** A match is told by its last fight. */
  OpenLay(match: CmdIn['31.150'], fights: readonly FightRecord[]) {
    // The fields are filled in the callback and not before it. A last fight without a result gives
    // -1 as its id.
    this.show(InsMapType.IMT_GroupJingJi, match.result?.insid ?? -1, () => {
      [this.#match, this.#fights] = [match, fights];
    });
  }
  override Opened() {
    super.Opened();
    const all = this.#fights.map((fightresult) => ({ fresult: { fightresult } }));
    this.ui.btnStatistics.tap = () => GlobalRef.MgrFightStatic.showStatisticses(all);
  }
  override DrawUI() {
    const { ui } = this;
    if (!this.#match) return;
    const { val, bWin } = this.#match;
    const old = teamTier(val);
    // Gain and loss both depend on the tier before the match. A loss never takes more than there
    // is: with 10 points and a `failPoint` of 15 the change is -10, which leaves 0.
    const change = bWin ? (old?.winPoint ?? 0) : -Math.min(val, old?.failPoint ?? 0);
    const now = teamTier(val + change);
    // Going down counts as a move too, so the box with the old and the new tier is shown for a
    // fall as well as for a rise.
    const moved = old !== now;
    ui.labRes.text = bWin ? '胜利' : '失败';
    ui.labFuben.text = this.ins?.typeName ?? '';
    ui.boxLev.visible = !moved;
    ui.boxUpLev.visible = moved;
    // The present tier is drawn into both boxes, of which only one is visible.
    for (const [image, label, tier] of [
      [ui.imgLev, ui.labLev, now],
      [ui.imgLastLev, ui.labLastLev, old],
      [ui.imgNewLev, ui.labNewLev, now],
    ] as const) {
      showTeamTier(image, tier);
      label.text = tier?.name ?? '';
    }
    ui.labCurPoitns.text = String(val + change);
    ui.labAddPoints1.text = `${bWin ? '+' : ''}${change}`;
    ui.labAddPoints1.color = bWin ? CommonColor.CC_Lianglv : CommonColor.CC_Lianghong;
    ui.btnBack2Sys.visible = GlobalRef.s_TeamJJC.isOpen !== true; // it stands behind this one already
    fitSnugly(this);
  }
}
