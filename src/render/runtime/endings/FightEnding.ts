import { TblIns } from '#gen/tables';
import { GlobalRef } from '#refs';
import type { Button, Node } from '../../../engine/controls.ts';
import { row } from '../../../tables/rows.ts';
import { MgrCmn } from '../../logic/MgrCmn.ts';
import type { LayCfg } from '../../logic/StageMgr.ts';
import { stageMgr } from '../../logic/UIStage.ts';
import { shine } from './spoils.ts';

export const WON = { effect: '11009', sound: 'vqty_shengli.mp3' };
export const LOST = { effect: '11010', sound: 'vqty_shibai.mp3' };
const NO_STATISTICS = 16;
export const EFFECT_DELAY = 150;

/** What all endings share: only one is open at a time, it leads to the statistics, and its battlefield takes over when it closes. */
export abstract class FightEnding<U extends { imgEff: Node; btnStatistics: Button }> extends MgrCmn<U> {
  override cfg: LayCfg = { free: true, noShield: true };
  /** Modes extend these screens and relabel their buttons, so none shares its view. */
  override single = false;
  protected abstract readonly how: typeof WON;
  /** The kind of battle that has ended; 0 while the screen is closed. */
  m_MapAcType = 0;
  /** The instance that was fought; -1 for none. */
  m_InsID = -1;

  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  protected get ins() {
    return this.m_InsID > 0 ? row(TblIns, this.m_InsID) : undefined;
  }
  protected get field() {
    return GlobalRef.s_HandleFight?.getFieldByType(this.m_MapAcType);
  }
  protected show(type: number, ins: number) {
    stageMgr.OffOtherFLay(this);
    [this.m_MapAcType, this.m_InsID] = [type, ins];
    this.TurnOn();
  }
  override Opened() {
    const { imgEff, btnStatistics } = this.ui;
    GlobalRef.s_Sound?.PlayEffVoice(this.how.sound);
    this.ending(shine(imgEff, this.how.effect, EFFECT_DELAY));
    btnStatistics.visible = this.ins?.mapActType !== NO_STATISTICS;
    btnStatistics.tap = () => {
      const record = this.field?.m_LastFight;
      if (record) GlobalRef.MgrFightStatic?.OpenStatic(record);
    };
  }
}
