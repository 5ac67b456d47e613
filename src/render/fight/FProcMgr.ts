// The base of all battlefields: shows a fight that the server has decided, and asks for its result.
import type { CmdIn, pbFightResult } from '#gen/net';
import { TblIns } from '#gen/tables';
import { zhandouUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { InsMapType } from '../../define/BattleDefine.ts';
import { combatTimer } from '../../engine/clock.ts';
import { ResHolder } from '../../logic/loader/ResHolder.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import type { RecordCret } from '../../logic/role/RecordCret.ts';
import { row } from '../../tables/rows.ts';
import { logger } from '../../utils/log/Logger.ts';
import { LT, unSrvName } from '../../utils/StrUtils.ts';
import { askedAt } from '../deals/deeds.ts';
import { MapSwitchUtils } from '../windows/MapSwitchUtils.ts';
import { MgrCmn, windowOf } from '../windows/MgrCmn.ts';
import { stageMgr } from '../windows/UIStage.ts';
import { Field } from './Field.ts';
import { ALWAYS, effectsOf, FightRes, lastingOf } from './FightRes.ts';
import { LoadingScreen } from './LoadingScreen.ts';
import { NextFight } from './NextFight.ts';
import { type Cue, type Performer, perform } from './plan/cues.ts';
import { Replay } from './plan/Replay.ts';
import { stepsOf } from './plan/rounds.ts';
import { Troops } from './plan/troops.ts';
import type { RTFightStage } from './RTFightStage.ts';
import { dress, NeedBotTalk, type Talk } from './roster.ts';
import { Series } from './Series.ts';

export type FightRecord = pbFightResult;
export type FightResult = CmdIn['7.13'];
/** How a fight has ended; of a series, its last one. */
interface FightEnd {
  readonly win: boolean;
  readonly ins: TblIns;
  readonly record: FightRecord;
  /** The player has watched it to its end. */
  readonly here: boolean;
}
/** What the player asked for by a button of the result: the mode's next fight, or the mode itself. All else asks for nothing. */
export type Asked = 'next' | 'mode' | undefined;
/** What sets the battlefield of one mode apart. All of it is read anew for each fight, so that getters can change it. */
export interface Mode {
  /** What opens again after a fight: the mode's screen, or anything else with a `TurnOn`. `asked` where the player chose to go there. */
  readonly back?: (asked: boolean) => Way | undefined;
  /** The fight that a victory leads to, where there is one; `auto` where it comes without being asked for. */
  readonly next?: () => { readonly auto: boolean; ask(): void } | undefined;
  /** Shows the server's word on a fight, in place of the usual screens; does nothing where a message of the mode's own tells it. */
  readonly ownResult?: (result: FightResult, ins: TblIns) => void;
  /** The mode has the result before the fight is seen, so nobody asks for it: shows it, when the player has left the field. */
  readonly over?: (end: FightEnd) => void;
  /** Has the player arrange the line-up that fights here, where that is not his main one. */
  readonly arrange?: () => unknown;
  /** The right side has no bars: the health of a boss stands above the field. */
  readonly hideFoeHud?: boolean;
  /** What there is of a boss before the fight, in percent, where many players fight him. */
  readonly bossLeft?: number;
  /** Shows the sum of all damage to the right side. */
  readonly bossDmg?: boolean;
}
interface Way {
  TurnOn(): unknown;
  readonly isOpen?: boolean;
}
interface Replaying {
  /** Seen again: nobody asks for its result, and all windows come back as they were. */
  replay?: boolean;
  /** Names of players get the form that their platform shows. */
  platNames?: boolean;
}
/** Milliseconds until the first round. */
const STARTS = 1400;
/** Milliseconds after the last. */
const ENDS = 1000;
/** Milliseconds before the first of those who help speaks. */
const FIRST_TALK = 500;
/** Milliseconds between two of them. */
const NEXT_TALK = 1000;
/** After the loading screen the field is seen empty for a moment. */
const EMPTY = 300;
/** How far units walk to their places, and for how long. */
const WALK = [300, 1000] as const;

/**
 * `fight` is all that a mode calls: what ran here ends, and the new fight is played, in the battle view or unseen. When it is over, the
 * server is asked for the result, and the field is cleaned as that comes. `FightRet` shows it, and `CloseRelativeLay` decides where the
 * player goes as its screen closes. A mode that has the result leaves at once and shows it then. At last the record is forgotten.
 *
 * Where `Mode` is not enough, a subclass may change a step. It calls its base in `fight`, `SetFight` (a record is in), `RebureObj` (somebody
 * comes), `DoClean` and `CloseRelativeLay`. `FightRet`, `GoNextRound` and the other hooks it may replace; and `EndFightPlay`, if the server
 * knows nothing of its fights.
 */
export class FProcMgr extends MgrCmn<zhandouUI> implements Performer {
  override cfg = { fixUI: true };
  m_Info: FightRecord | undefined;
  /** Stays after the fight, for its statistics. */
  m_LastFight: FightRecord | undefined;
  m_InsLB: TblIns | undefined;
  /** The player only looks on. */
  watched = false;
  m_ClientFeature = false;
  m_Fighting = false;
  m_Ready2Play = false;
  m_Round = 0;
  /** Damage done to the right side. */
  totalDmg = 0;
  /** The next record is not played. */
  SkipFight = false;
  /** The next record opens the battle view. Of fights that follow each other by themselves, only those are seen at which the player looks. */
  OpenWhenGetMsg = true;
  /** As the round that plays will leave them. */
  troops = new Troops([]);
  protected field: Field | undefined;
  protected readonly replay = new Replay(
    (cue) => this.#perform(cue),
    () => this.GoNextRound(),
  );
  #res = new FightRes();
  #loading: LoadingScreen | undefined;
  #back: Way | undefined;
  #series = new Series();
  #how: Replaying = {};
  readonly #next = new NextFight(() => this.refused());

  /** `type` is the kind of battle that it shows. */
  constructor(
    readonly type: number,
    readonly mode: Mode = {},
  ) {
    super(zhandouUI);
  }
  override MgrInit() {
    GlobalRef.s_HandleFight?.RegFRLay(this.type, this);
    GlobalRef.s_HandleFight?.RegHandler(this.type, this, (result, ins) => {
      this.#stopWaiting(); // the fight that he waited for went with the link: he reads its result
      if (!this.m_Fighting) this.#clearField();
      if (!result.thecode && !this.m_LastFight) this.#missed();
      this.FightRet(result, ins);
    });
  }

  // what others ask

  get Lay2OpenOnEnd(): Way | undefined {
    return this.#wayBack();
  }
  set Lay2OpenOnEnd(way) {
    this.#back = way;
  }
  #wayBack(asked = false) {
    return this.#back ?? this.mode.back?.(asked);
  }
  get FInfo() {
    return this.m_Info;
  }
  /** Slots by the ids of their units. */
  get Dic() {
    return this.field?.show.slots;
  }
  GetStage(who: number) {
    return this.Dic?.get(who);
  }
  get NowRound() {
    return this.m_Round;
  }
  get maxRound() {
    return this.m_InsLB?.maxRound ?? 0;
  }
  get GAttName() {
    return this.#named(this.m_Info?.leftside?.playername);
  }
  GTarName(record = this.m_Info) {
    if (!record) return '';
    if (record.tiantibotid) return record.targetname;
    return this.#named(record.rightside?.playername) || (this.m_InsLB?.name ?? '');
  }
  /** While it fights, that comes to the front in place of the screen that asks. */
  OpenByFighting() {
    if (this.m_Fighting) GlobalRef.BattleSwitch?.Turn2Combat(this);
    return this.m_Fighting;
  }
  #named(name = '') {
    return this.m_ClientFeature ? unSrvName(GlobalRef.s_SomeMgr?.ToPlatName(name) ?? name) : PlatformInterface.getMe().nearName(name);
  }

  // the course of a fight

  /** Shows a fight, or several that follow each other. `skip` goes on to the end of them all. */
  fight(fights: FightRecord | readonly FightRecord[], { skip = this.SkipFight, ...how }: Replaying & { skip?: boolean } = {}) {
    const since = how.replay ? undefined : askedAt('fight'); // a replay is no answer to that
    const { wentHome = 0 } = GlobalRef.BattleSwitch ?? {};
    const left = since !== undefined && (wentHome > since || stageMgr.hasTurnedSince(since)); // he sees it when he comes back
    const opens = !left && (this.OpenWhenGetMsg || !this.view);
    this.#series = new Series(); // a series ends with the fight that runs
    this.CheckPlayEnd();
    this.#stopWaiting();
    this.#series = new Series([fights].flat(), skip);
    this.#how = how;
    if (!this.#setNext()) return;
    const unseen = !this.m_Info?.rounds?.length;
    if (unseen) logger.error(`${LT('战斗数据异常，无法播放')} ${this.m_Info?.insid}`);
    if (skip || unseen || GlobalRef.s_Combat?.disContinue) return this.CheckPlayEnd(true);
    if (opens) GlobalRef.BattleSwitch?.Turn2Combat(this);
    if (!this.m_Fighting) this.Play(); // opening starts it, but it may have been open already
  }
  /** Sets the next fight of the series. Above the field stands who has won those before. */
  #setNext() {
    const record = this.#series.next();
    const ins = record && row(TblIns, record.insid);
    this.#drawAbove();
    if (!ins) return false;
    this.SetFight(record, ins, this.#how);
    return true;
  }
  protected SetFight(record: FightRecord, ins: TblIns, { replay = false, platNames = false }: Replaying = {}) {
    this.m_Info = this.m_LastFight = record;
    [this.m_InsLB, this.watched, this.m_ClientFeature] = [ins, replay, platNames];
    for (const card of [...record.carobjs, ...record.backobjs]) dress(card, ins);
  }
  /** A fight that nobody looks at goes on all the same, to be seen whenever the player comes. */
  Play() {
    const { m_Info: record, m_InsLB: ins } = this;
    if (!record || !ins) return;
    this.loadView();
    this.DoClean();
    this.m_Fighting = true;
    this.troops = new Troops(record.carobjs, record.backobjs);
    this.ui.imgField.skin = `map/${ins.mapRes}/${ins.mapRes}.jpg`;
    this.ui.boxBossDmg.visible = this.mode.bossDmg ?? false;
    this.#drawAbove();
    this.#drawDmg();
    this.DrawName();
    combatTimer.loopFrames(1, this, () => this.replay.advance(combatTimer.delta));
    if (!this.isOpen) return this.Ready2Fight();
    this.#loading?.load(
      ins,
      (came) => this.CheckLoadFightRes(came),
      () => this.EndLoading(),
    );
  }
  /** Asks for all that the fight needs up to the end of its next round; returns the number of files. */
  CheckLoadFightRes(came?: () => void) {
    return this.m_Info ? this.#res.hold(ALWAYS, lastingOf(this.m_Info), came) + this.preloadRoundRes(came) : 0;
  }
  preloadRoundRes(came?: () => void) {
    const next = this.m_Info?.rounds?.[this.m_Round];
    return next ? this.#res.hold(this.m_Round + 1, effectsOf(next, this.troops), came) : 0;
  }
  EndLoading() {
    this.Ready2Fight();
  }
  /** Everybody takes his place; a little later the first round begins, or when the helpers have spoken. */
  Ready2Fight() {
    const { m_Info: record, m_InsLB: ins } = this;
    if (this.m_Ready2Play || !record || !ins) return;
    this.m_Ready2Play = true;
    const talks = NeedBotTalk(ins, record.carobjs);
    const place = () => {
      this.field?.DrawObjs();
      if (talks.length) this.NextTalk(talks, FIRST_TALK);
      else combatTimer.once(STARTS, this, () => this.GoNextRound());
    };
    this.field?.unveil(Boolean(ins.showLoad));
    if (ins.showLoad) combatTimer.once(EMPTY, this, place);
    else place();
  }
  NextTalk([talk, ...rest]: readonly Talk[], delay = NEXT_TALK) {
    if (!talk) return this.GoNextRound();
    combatTimer.once(delay, this, () => {
      if (talk.voice && this.isOpen) GlobalRef.s_Sound?.PlayEffVoice(talk.voice);
      this.field?.show.DoTalk(talk.who, talk.words, () => this.NextTalk(rest));
    });
  }
  get round() {
    return this.m_Round;
  }
  /** Plays that round, from 1. */
  set round(n: number) {
    const round = this.m_Info?.rounds?.[n - 1];
    this.m_Round = n;
    if (this.isOpen) this.preloadRoundRes();
    if (n > 1) this.#res.releaseRes(n - 1);
    if (round) this.replay.play(stepsOf(round, n, this.troops));
    else this.GoNextRound();
  }
  /** Everybody stands at his place, or the last step of a round is over. */
  GoNextRound() {
    if (this.m_Round < (this.m_Info?.rounds?.length ?? 0)) this.round++;
    else combatTimer.once(ENDS, this, () => this.EndFightPlay());
  }
  /** Ends it at once; `noFight` when it was never played. */
  CheckPlayEnd(noFight = false) {
    if (this.m_Info) this.EndFightPlay(noFight);
  }
  EndFightPlay(noFight = false) {
    const { isOpen: here, m_Info: record, m_InsLB: ins, watched, mode } = this;
    const { s_Combat, s_HandleFight } = GlobalRef;
    if (!record || !ins) return;
    if (here && !noFight) this.#sumUp(record);
    if (!noFight) this.#halt();
    if (this.#setNext()) return this.Play();
    if (watched || mode.over) this.CloseRelativeLay();
    else {
      s_HandleFight?.askResult(this.type, { ...(s_Combat?.disContinue && { Giveup: 1 }), fighttype: ins.combatType });
      if (s_Combat) s_Combat.disContinue = false;
    }
    if (!watched) {
      mode.over?.({ win: record.win, ins, record, here });
      this.OnPlayFightEnd();
    }
    if (this.m_Info === record) this.m_Info = this.m_InsLB = undefined; // unless one of these steps has begun another fight
    if (!this.m_Fighting && (!here || stageMgr.openResult)) this.#clearField(); // else the result does so as it comes
  }
  /** Above the field stands how the fight has ended, also where the player did not watch it so far. */
  #sumUp(record: FightRecord) {
    const later = record.rounds?.slice(this.m_Round).flatMap((round, n) => stepsOf(round, this.m_Round + n + 1, this.troops)) ?? [];
    for (const cue of [...this.replay.rest, ...later.flatMap(({ cues }) => cues)])
      if (cue.do === 'UpdateHP') this.field?.play(cue);
      else if (cue.do === 'AddTotDmg') this.totalDmg += cue.amount;
    this.#drawDmg();
  }
  DoClean() {
    this.#halt();
    this.#clearField();
  }
  /** Nothing more happens. Whoever looks on sees them all until the result is there. */
  #halt() {
    combatTimer.clear(this);
    this.replay.stop();
    this.field?.show.rest();
    this.#loading?.stop();
    this.m_Round = this.totalDmg = 0;
    this.m_Fighting = this.m_Ready2Play = false;
  }
  #clearField() {
    this.field?.clear();
    this.#res.ReleaseFightResRef();
    ResHolder.clearCheckingRes();
  }
  /** The server's word on a fight: what was won, or how to do better. */
  FightRet(result: FightResult, ins: TblIns) {
    if (result.thecode) return;
    if (this.mode.ownResult) return this.mode.ownResult(result, ins);
    if (!result.win) return GlobalRef.LayFightFail?.OpenLay(this.type, ins.id);
    if (this.view) this.ui.boxBossDmg.visible = false; // that screen tells it
    GlobalRef.LayJieSuan2?.OpenLay({ rwds: result.items }, this.type, false, ins.id);
  }
  /** The player turns away. What he only watches is over; a fight of his own goes on, and his mode leads back to it. */
  Leave(closes = false) {
    if (!this.watched) return GlobalRef.BattleSwitch?.GoHome(closes);
    this.#series = new Series();
    this.CheckPlayEnd();
  }
  /**
   * A fight is over and its result was read: the one place that knows where that leads. Whoever is on the field comes back to the mode, or
   * waits here for the next fight if he asked for it. Whoever is elsewhere stays there, unless he asks for the mode or the next fight, and so
   * does he who is just turning to something else. What he only watched leads back to the windows from which he came.
   */
  CloseRelativeLay(asked?: Asked) {
    const here = this.#isHere;
    if (asked === 'next') return this.#next.wait();
    if (stageMgr.isTurning || !(here || asked)) return;
    if (here) GlobalRef.BattleSwitch?.Change2Home();
    if (this.watched) return;
    const way = this.#wayBack(asked === 'mode');
    const { s_ChatMgr: chat } = GlobalRef;
    const talks = chat?.isOpen && chat.view?.stage; // he may have left it for what has led here
    if (asked || !talks) way?.TurnOn();
    else chat.ending(() => stageMgr.isTurning || way?.TurnOn()); // whoever talks ends that first
  }
  /** It is over, though its record went with the link: nothing stays open from which it was begun. */
  #missed() {
    const way = this.Lay2OpenOnEnd;
    GlobalRef.s_SetFormationMgr?.TurnOff();
    if (way instanceof MgrCmn) stageMgr.closeAbove(windowOf(way));
  }
  /** Whether the player is where this fight belongs: on its field, or at the screen to which that leads. */
  get attended() {
    return this.#isHere || this.#wayBack()?.isOpen === true;
  }
  get #isHere() {
    return GlobalRef.s_HandleFight?.CurFightLay === this;
  }
  #stopWaiting() {
    this.OpenWhenGetMsg = true;
    return this.#next.end();
  }
  /** The next fight does not come: nobody is left on an empty field. */
  refused = () => {
    if (this.#stopWaiting() && this.#isHere && !this.m_Fighting) this.CloseRelativeLay();
  };

  // hooks

  OnPlayFightEnd() {}
  DrawName() {
    if (this.m_Info) this.field?.head.DrawName(this.m_Info, [this.GAttName, this.GTarName()]);
  }
  /** Puts a unit into its slot; a `backup` is one who comes while the fight is on. */
  RebureObj(unit: RecordCret, backup = false) {
    const slot = this.field?.show.attach(unit, this.mode.hideFoeHud && !unit.insData?.isplayerteam);
    if (slot) this.CretIn(slot, backup);
  }
  CretIn(slot: RTFightStage, backup: boolean) {
    if (backup) this.field?.reserves.CretIn(slot);
    else slot.walkIn(...WALK);
  }
  /** A leading action is over. */
  EndStep(_cue: Cue<'EndStep'>) {}
  /** A line of a story; records of the server have none. */
  RunDetail(_cue: Cue<'RunDetail'>) {}

  // the view

  override InitLay() {
    const { ui, type } = this;
    this.field = new Field(ui, this, type === InsMapType.IMT_ZouQuan);
    this.#loading = new LoadingScreen(ui, () => this.Leave(true));
    for (const head of [ui.boxChlgInfo, ui.imgRound]) MapSwitchUtils.bindHideInAct(head, 2);
    MapSwitchUtils.bindHideInAct(ui.imgVS, 5);
    ui.btnSkip.visible = false;
    this.view?.on('tap', () => this.field?.show.bubble?.checkFinishWordType());
  }
  override Opened() {
    const { view } = this;
    MapSwitchUtils.handleMapChange({ mapActType: this.type });
    GlobalRef.s_LevUpMgr?.TurnOff();
    view?.parent?.add(view, 0);
    this.#drawAbove();
    this.#drawDmg();
    if (!this.m_Fighting) this.Play();
    else if (this.m_Ready2Play) this.CheckLoadFightRes();
    else if (this.m_InsLB) this.#loading?.show(this.m_InsLB);
  }
  override Closed() {
    if (MapSwitchUtils.isInAct(this.type)) MapSwitchUtils.handleMapChange();
    this.#loading?.hide();
    if (!this.m_Fighting) return this.#clearField();
    if (!this.watched) return;
    this.DoClean(); // nobody looks on any more
    this.m_Info = this.m_InsLB = undefined;
  }
  #perform(cue: Cue) {
    this.field?.play(cue);
    perform(this, cue);
  }
  AddTotDmg({ amount }: Cue<'AddTotDmg'>) {
    this.totalDmg += amount;
    this.#drawDmg();
  }
  /** Above the field stands what belongs to the fight that the player looks at, whatever else goes on. */
  #drawAbove() {
    const { s_Combat } = GlobalRef;
    if (!s_Combat || !this.isOpen) return;
    s_Combat.played = this.#series.marks;
    s_Combat.UpdateClanBossHP(this.mode.bossLeft);
    this.field?.drawBoss();
  }
  #drawDmg() {
    this.ui.labBossDmg.text = String(this.totalDmg);
    if (this.isOpen) GlobalRef.s_Combat?.DrawTotDmg();
  }
}
