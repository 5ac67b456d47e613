import { TblIns } from '#gen/tables';
import { GlobalRef } from '#refs';
import type { Button, Label, Node } from '../../../engine/controls.ts';
import { row } from '../../../tables/rows.ts';
import { LT, type PlainText } from '../../../utils/StrUtils.ts';
import { FmtDateMs } from '../../../utils/TimerOfSvr.ts';
import { MgrCmn } from '../../logic/MgrCmn.ts';
import type { LayCfg } from '../../logic/StageMgr.ts';
import { stageMgr } from '../../logic/UIStage.ts';
import type { Asked } from '../fight/FProcMgr.ts';
import { shine } from './spoils.ts';

export const WON = { effect: '11009', sound: 'vqty_shengli.mp3' };
export const LOST = { effect: '11010', sound: 'vqty_shibai.mp3' };
const NO_STATISTICS = 16;
export const EFFECT_DELAY = 150;
/** How long a result stays by itself, in milliseconds. */
export const STAYS = 10_000;

/**
 * What all endings share: only one is open at a time, it leads to the statistics, and closes by itself after a while. Then its battlefield
 * decides where the player goes, by what he has asked for.
 */
export abstract class FightEnding<U extends { imgEff: Node; btnStatistics: Button }> extends MgrCmn<U> {
  override cfg: LayCfg = { free: true, noShield: true };
  /** Modes extend these screens and relabel their buttons, so none shares its view. */
  override single = false;
  protected abstract readonly how: typeof WON;
  /** The kind of battle that has ended; 0 while the screen is closed. */
  m_MapAcType = 0;
  /** The instance that was fought; -1 for none. */
  m_InsID = -1;
  #asked: Asked;
  readonly m_Timer = this.clock([], { steps: [], rests: true }, (left) => this.#tell(left));

  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  protected get ins() {
    return this.m_InsID > 0 ? row(TblIns, this.m_InsID) : undefined;
  }
  protected get field() {
    return GlobalRef.s_HandleFight?.getFieldByType(this.m_MapAcType);
  }
  /**
   * Where the time is told that is left. A screen without it waits for the player, unless it comes over something else than the mode; so does
   * one that stays for 0.
   */
  protected get labTime(): Label | undefined {
    return undefined;
  }
  protected get stays(): number {
    return STAYS;
  }
  /** What happens when the time is up. */
  protected get afterwards(): { words: PlainText; run(): void } {
    return { words: '[s]秒后自动关闭#101287', run: () => this.TurnOff() };
  }
  #tell(left: number) {
    const { afterwards, labTime } = this;
    if (labTime) labTime.text = FmtDateMs(LT(afterwards.words), left, true);
    if (!left) afterwards.run();
  }
  /** Fights that the player has left end while he reads of another one: their results wait for that. */
  protected show(type: number, ins: number) {
    const { openResult: read } = stageMgr;
    if (read instanceof FightEnding && read !== this) return read.ending(() => this.later(() => this.show(type, ins)));
    stageMgr.OffOtherFLay(this);
    if (type !== this.m_MapAcType) this.TurnOff(); // a fight of another mode has its own way out
    [this.m_MapAcType, this.m_InsID] = [type, ins];
    this.TurnOn();
  }
  override Opened() {
    const { labTime, stays } = this;
    const { imgEff, btnStatistics } = this.ui;
    GlobalRef.s_Sound?.PlayEffVoice(this.how.sound);
    this.ending(shine(imgEff, this.how.effect, EFFECT_DELAY));
    btnStatistics.visible = this.ins?.mapActType !== NO_STATISTICS;
    btnStatistics.tap = () => {
      const record = this.field?.m_LastFight;
      if (record) GlobalRef.MgrFightStatic?.OpenStatic(record);
    };
    if (labTime) labTime.text = '';
    this.m_Timer.stop(); // it may have shown the fight before
    if (labTime ? stays : this.field?.attended === false) this.m_Timer.run(stays);
  }
  /** Closes it by a button that leads somewhere. */
  protected leave(asked: Asked) {
    this.#asked = asked;
    this.TurnOff();
  }
  override Closed() {
    const { field } = this;
    const asked = this.#asked;
    this.m_MapAcType = 0;
    this.#asked = undefined;
    field?.CloseRelativeLay(asked);
  }
}
