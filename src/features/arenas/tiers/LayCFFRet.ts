// What a fight on the tier ladder has changed.
import type { CmdIn } from '#gen/net';
import { chaofanduanwei6UI } from '#gen/ui';
import { CommonColor, FightEnding, fitSnugly, GlobalRef, InsMapType, LOST, LT, once, showSpoils, WON } from '#kit';
import { lightTier, progressIn, showProgress, showTier, tierOf } from './levels.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';

const PER_ROW = 5;

/**
 * The result comes in through showRet and is drawn by DrawUI. The season's figures arrive
 * separately with 31.72, which redraws the open window, so the first drawing may still show older
 * ones.
 */
export class LayCFFRet extends FightEnding<chaofanduanwei6UI> {
  static getMe = once(() => new LayCFFRet(chaofanduanwei6UI));
  #result: CmdIn['31.74'] | undefined;
  readonly #season = Season.getMe();
  override onOpen = this.whileOpen({ '31.72': () => this.Redraw() });
  override tap = this.taps({ btnBack2Sys: () => this.leave('mode'), btnConfirm: () => this.TurnOff() });
  protected override get how() {
    return this.#result?.fightresult?.win ? WON : LOST;
  }

  /**
   * The result is stored in the callback handed to show, and DrawUI draws nothing as long as there
   * is none. A result without an instance id passes -1.
   */
  showRet(result: CmdIn['31.74']) {
    ask(KFChaoFanOp.KFChaoFanOp_SInfo); // how the fights for the next tier stand
    this.show(InsMapType.IMT_WuDaoHui, result.fightresult?.insid ?? -1, () => {
      this.#result = result;
    });
  }
  override DrawUI() {
    const { ui } = this;
    const b = this.#result;
    if (!b) return;
    const change = b.newVal - b.oldVal;
    // Decides between two panels: one tier with its progress, or the old and the new tier side by
    // side.
    const moved = b.oldId !== b.newId;
    const [old, now] = [tierOf(b.oldId), tierOf(b.newId)];
    ui.labRes.text = b.fightresult?.win ? '胜利' : '失败';
    ui.labFuben.text = this.ins?.typeName ?? '';
    ui.boxLev.visible = !moved;
    ui.boxUpLev.visible = moved;
    ui.labLev.text = now?.name ?? '';
    showTier(ui.imgLev, now);
    lightTier(ui.boxLevEff, now?.bgEff, now?.fgEff);
    const above = b.newVal - (now?.totalPoints ?? 0);
    // Being at the top takes both: no tier with the next id, and points beyond what the last tier
    // asks for. Exactly on that threshold above is 0, and the ordinary aim is still shown.
    const atTop = !tierOf(b.newId + 1) && above > 0;
    const { series } = this.#season;
    ui.boxAim.visible = !atTop;
    ui.boxTop.visible = atTop;
    ui.labTopPoints.text = String(above);
    ui.labSeries.visible = series !== undefined;
    ui.labSeries.html = series ?? '';
    showProgress(
      { up: ui.prgUpLev, upText: ui.labPoints, down: ui.prgDownLev, downText: ui.labBuffer },
      progressIn(b.newId, b.newVal, b.newTmpVal),
    );
    ui.labLastLev.text = old?.name ?? '';
    ui.labNewLev.text = now?.name ?? '';
    showTier(ui.imgLastLev, old);
    lightTier(ui.boxLastLevEff, old?.bgEff, old?.fgEff);
    showTier(ui.imgNewLev, now);
    lightTier(ui.boxNewLevEff, now?.bgEff, now?.fgEff);
    ui.labTotalPoints.text = String(b.newVal);
    // A loss brings its own minus sign, so only a gain gets one added: 20 gives "+20", -15 gives
    // "-15". With no change the label stays blank if the season has a series text to show, and
    // otherwise says so.
    ui.labAddPoints.text = change ? `${change > 0 ? '+' : ''}${change}` : series ? '' : LT('无变化');
    ui.labAddPoints.color = change < 0 ? CommonColor.CC_Lianghong : change ? CommonColor.CC_Lianglv : CommonColor.CC_Brown_L;
    showSpoils(ui.listItems, b.prizes, PER_ROW);
    ui.labWon.visible = b.prizes.length > 0;
    ui.btnBack2Sys.visible = GlobalRef.s_KingRoad.isOpen !== true; // it stands behind this one already
    fitSnugly(this);
  }
}
