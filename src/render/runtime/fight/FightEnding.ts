// The base of the screens that end a battle.
import { TblIns } from '#gen/tables';
import type { Button, Image } from '../../../engine/controls.ts';
import { GlobalRef } from '../../../frame/GlobalRef.ts';
import { row } from '../../../tables/rows.ts';
import { ResUtils } from '../../effects/ResUtils.ts';
import { MgrCmn } from '../../logic/MgrCmn.ts';
import { stageMgr } from '../../logic/UIStage.ts';

type Ending = { imgEff: Image; btnStatistics: Button };
export const WON = { effect: '11009', sound: 'vqty_shengli.mp3' },
  LOST = { effect: '11010', sound: 'vqty_shibai.mp3' };
const NO_STATISTICS = 16;

/** What all endings have in common: one of them is open at a time, and it closes by itself. */
export abstract class FightEnding<U extends Ending> extends MgrCmn<U> {
  override cfg = { free: true, noShield: true };
  protected abstract readonly how: typeof WON;
  /** The battlefield that is left when it closes; 0 while it is closed. */
  type = 0;
  protected ins: TblIns | undefined;
  /** The player wants to go back to the mode's own screen. */
  protected back = false;

  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  protected show(type: number, ins = -1) {
    [this.type, this.ins] = [type, ins > 0 ? row(TblIns, ins) : undefined];
    this.TurnOn();
  }
  protected get field() {
    return GlobalRef.s_HandleFight?.getFieldByType(this.type);
  }
  override Opened() {
    const { imgEff, btnStatistics } = this.ui,
      { effect, sound } = this.how;
    stageMgr.OffOtherFLay(this);
    GlobalRef.s_Sound?.PlayEffVoice(sound);
    btnStatistics.visible = this.ins?.mapActType !== NO_STATISTICS;
    btnStatistics.tap = () => {
      const record = this.field?.m_LastFight;
      if (record) GlobalRef.MgrFightStatic?.OpenStatic(record);
    };
    for (const old of [...imgEff.children]) old.destroy();
    const opening = ResUtils.playSkEffect(imgEff, effect, 'tanchu');
    opening?.on('MComp', () => ResUtils.playSkEffect(imgEff, effect, 'xunhuan', true));
  }
  protected close(back: boolean) {
    this.back = back;
    this.TurnOff();
  }
  override Closed() {
    const { field } = this;
    this.type = 0;
    field?.CloseRelativeLay(this.back);
  }
}
