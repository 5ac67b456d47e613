import { TblIns } from '#gen/tables';
import { GlobalRef } from '#refs';
import { clock } from '../../engine/clock.ts';
import type { Button, Label, Node } from '../../engine/controls.ts';
import { row } from '../../tables/rows.ts';
import { LT, type TextName } from '../../utils/StrUtils.ts';
import { lengthText } from '../../utils/TimerOfSvr.ts';
import type { Asked, FightRecord } from '../fight/FProcMgr.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import type { LayCfg } from '../windows/StageMgr.ts';
import { stageMgr } from '../windows/UIStage.ts';
import { shine } from './spoils.ts';

export const WON = { effect: '11009', sound: 'vqty_shengli.mp3' };
export const LOST = { effect: '11010', sound: 'vqty_shibai.mp3' };
const NO_STATISTICS = 16;
export const EFFECT_DELAY = 150;
/** How long a result stays by itself, in milliseconds. */
export const STAYS = 10_000;
/** Before that a tap beside a result was meant for something else. */
const SEEN = 1000;
const fieldOf = (type: number) => GlobalRef.s_HandleFight?.getFieldByType(type);

/**
 * What all endings share: only one is open at a time, it leads to the statistics, and closes by itself after a while. Then its battlefield
 * decides where the player goes, by what he has asked for.
 */
export abstract class FightEnding<U extends { imgEff: Node; btnStatistics: Button }> extends MgrCmn<U> {
  override cfg: LayCfg = { free: true, noShield: true, tells: true };
  protected abstract readonly how: typeof WON;
  /** The kind of battle that has ended; 0 while the screen is closed. */
  m_MapAcType = 0;
  /** The instance that was fought; -1 for none. */
  m_InsID = -1;
  /** The fight itself, for its statistics; none where the link was lost before it came. */
  protected record: FightRecord | undefined;
  #asked: Asked;
  #came = 0;
  readonly m_Timer = this.clock([], { steps: [], rests: true }, (left) => this.#tell(left));

  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  protected get ins() {
    return this.m_InsID > 0 ? row(TblIns, this.m_InsID) : undefined;
  }
  protected get field() {
    return fieldOf(this.m_MapAcType);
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
  protected get afterwards(): { words: TextName; run(): void } {
    return { words: '[s]秒后自动关闭#101287', run: () => this.TurnOff() };
  }
  #tell(left: number) {
    const { afterwards, labTime } = this;
    if (labTime) labTime.text = lengthText(LT(afterwards.words), left);
    if (!left) afterwards.run();
  }
  /**
   * Fights that the player has left end while he reads of another one, or of a new level: their results wait for that. `tell` has the screen
   * know what this one is about, once it is its turn.
   */
  protected show(type: number, ins: number, tell = () => {}, record = fieldOf(type)?.m_LastFight) {
    const { openResult } = stageMgr;
    const { s_LevUpMgr } = GlobalRef;
    const read = s_LevUpMgr && stageMgr.isTop(s_LevUpMgr) ? s_LevUpMgr : openResult instanceof FightEnding && openResult;
    if (read) return read.ending(() => this.later(() => this.show(type, ins, tell, record)));
    stageMgr.OffOtherFLay(this);
    this.TurnOff(); // he has left it open behind something else
    [this.m_MapAcType, this.m_InsID, this.record] = [type, ins, record];
    tell();
    this.cfg = { ...this.cfg, noShield: !GlobalRef.BattleSwitch?.HomeMode }; // a skipped fight ends over a screen, which would outshine the rays
    this.TurnOn();
  }
  /** Whoever was about to tap something else as it came has not read it. */
  override click2Close() {
    if (clock.now - this.#came >= SEEN) super.click2Close();
  }
  override Opened() {
    this.#came = clock.now;
    const { labTime, stays } = this;
    const { imgEff, btnStatistics } = this.ui;
    GlobalRef.s_Sound?.PlayEffVoice(this.how.sound);
    this.ending(shine(imgEff, this.how.effect, EFFECT_DELAY));
    const { record } = this;
    btnStatistics.visible = record !== undefined && this.ins?.mapActType !== NO_STATISTICS;
    btnStatistics.tap = () => record && GlobalRef.MgrFightStatic?.OpenStatic(record);
    if (labTime) labTime.text = '';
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
