// The victory on a stage of the campaign.
import { TblAutoHunting } from '#gen/tables';
import { GlobalRef, LayFightZhengZhan, LT, once, row } from '#kit';
import { Hunt } from './Hunt.ts';

/** A stage is won: the next one waits, or the heroes fight on by themselves. */
export class LayFZZOverride extends LayFightZhengZhan {
  static getMe = once(() => new LayFZZOverride());
  override m_BackHome = false;
  /** The next stage was asked for. */
  m_Next = false;
  override on = this.msgs({ '7.16': () => this.Redraw() });
  override tap = this.taps({
    btnBack: () => this.TurnOff(),
    btnClose: () => this.TurnOff(),
    btnConfirm: () => {
      this.m_Next = true;
      GlobalRef.s_Combat?.ReqZhengZhan();
      this.TurnOff();
    },
  });

  override InitLay() {
    this.ui.btnClose.label = LT('确定#100287');
  }
  override Opened() {
    this.m_Next = false;
    super.Opened();
  }
  /** After some stages it waits for the player. */
  override setTimer() {
    const { stage } = Hunt.getMe();
    this.ui.labCloseCD.text = '';
    if (row(TblAutoHunting, { id: stage - 1 })?.jump) super.setTimer();
  }
  override DrawUI() {
    const { finished, ready, stageTpl } = Hunt.getMe();
    const { btnBack, boxHuntInfo, btnConfirm } = this.ui;
    (finished ? btnBack : boxHuntInfo).turnTo();
    btnConfirm.disabled = !ready;
    btnConfirm.label = ready ? '下一关' : (stageTpl?.bossChlgLev ?? 0) + LT('级开启');
    super.DrawUI();
  }
  override Closed() {
    const { field, m_Next } = this;
    const watched = field?.isOpen === true;
    if (field && m_Next) {
      field.OpenWhenGetMsg = watched; // the next fight plays where the player is
      this.m_MapAcType = 0;
      return;
    }
    super.Closed();
    if (watched && !GlobalRef.BattleSwitch?.leaving) GlobalRef.BattleSwitch?.Turn2Combat();
  }
}
