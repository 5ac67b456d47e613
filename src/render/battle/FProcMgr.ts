// The base of all battlefields: shows a fight that the server has decided, and asks for its result.
import type { pbCardObjOnMap, pbFightResult, pbSingleRound } from '#gen/net';
import { type TblIns, type TblSkill, TplCardFeature, type TplStory } from '#gen/tables';
import { zhandouUI } from '#gen/ui';
import { type CmdIn, combatTimer, GlobalRef, MapSwitchUtils, MgrCmn, type Panel, row, send } from '#kit';
import { BattleTextSpeakBubble } from '../runtime/fight/BattleTextSpeakBubble.ts';
import { BattleShow } from './BattleShow.ts';
import { FieldHead } from './FieldHead.ts';
import { effectsOf, modelsOf } from './FightRes.ts';
import { LoadingScreen } from './LoadingScreen.ts';
import { Replay } from './plan/Replay.ts';
import { stepsOf } from './plan/rounds.ts';
import { Troops } from './plan/troops.ts';

export type FightRecord = pbFightResult;
export type FightResult = CmdIn['7.13'];
export interface Replaying {
  /** Seen again: nobody asks for its result. */
  replay?: boolean;
  /** Names of players get the form that their platform shows. */
  platNames?: boolean;
  /** What the hall of records does when it is over; 0 for nothing. */
  video?: number;
}
/** These bring their results by messages of their own. */
const NO_QUERY = [19, 47, 48, 49, 50],
  ENDLESS = 9;
const STARTS = 1400,
  ENDS = 1000,
  FIRST_TALK = 500,
  NEXT_TALK = 1000;

interface Talk {
  who: number;
  words: string;
  voice: string;
}
/** What heroes who help say before the first round. */
function helpersTalk({ robotInfo, speakWords, speakPos }: TblIns, troops: Troops): Talk[] {
  const [words, voices] = [speakWords, speakPos].map((text) => text.split('|')) as [string[], string[]];
  return robotInfo.split('|').flatMap((pair, n) => {
    const id = Number(pair.split('_')[0]),
      troop = [...troops.all.values()].find((t) => t.left && t.card.cardid === id),
      line = words[n];
    return id && troop && line && line !== '0' ? [{ who: troop.id, words: line, voice: voices[n] === '0' ? '' : (voices[n] ?? '') }] : [];
  });
}

export abstract class FProcMgr extends MgrCmn<zhandouUI> {
  override cfg = { fixUI: true };
  override single = false;
  m_Info: FightRecord | undefined;
  /** Stays after the fight, for its statistics. */
  m_LastFight: FightRecord | undefined;
  m_InsLB: TblIns | undefined;
  m_IsRep = false;
  m_Video = 0;
  m_PlatNames = false;
  m_Fighting = false;
  m_Ready2Play = false;
  m_Round = 0;
  /** Damage done to the right side. */
  totalDmg = 0;
  /** The next record is not played. */
  SkipFight = false;
  /** The next record opens the battle view. */
  OpenWhenGetMsg = true;
  /** What opens again when the player leaves. */
  Lay2OpenOnEnd: Panel | undefined;
  /** Asks the server for the result. */
  m_OpQueryRet = true;
  protected show: BattleShow | undefined;
  protected troops = new Troops([]);
  #head: FieldHead | undefined;
  #loading: LoadingScreen | undefined;
  #replay = new Replay(
    (cue) => {
      if (cue.do === 'replace') this.show?.replace(cue, this.troops);
      else if (this.show) this.show.play(cue);
      else if (cue.do === 'damage') this.#told.damage(cue);
    },
    () => this.GoNextRound(),
  );

  /** The kind of battle that it shows. */
  constructor(readonly type: number) {
    super(zhandouUI);
  }
  override MgrInit() {
    GlobalRef.s_HandleFight?.RegFRLay(this.type, this);
    GlobalRef.s_HandleFight?.RegHandler(this.type, this, this.FightRet);
  }

  // what others ask

  get FInfo() {
    return this.m_Info;
  }
  get InsLB() {
    return this.m_InsLB;
  }
  /** Units on the field, by their ids. */
  get Dic() {
    return this.show?.slots;
  }
  get isVideo() {
    return this.m_Video !== 0;
  }
  get NowRound() {
    return this.m_Round;
  }
  get maxRound() {
    return this.m_InsLB?.maxRound ?? 0;
  }
  get GAttName() {
    return this.#named(this.m_Info?.leftside?.playername ?? '');
  }
  GTarName(record = this.m_Info) {
    if (!record) return '';
    if (record.tiantibotid) return record.targetname;
    return this.#named(record.rightside?.playername ?? '') || (this.m_InsLB?.name ?? '');
  }
  /** Whether its fight is on the screen. */
  OpenByFighting() {
    return this.isOpen && this.m_Fighting;
  }
  #named(name: string) {
    return name && this.m_PlatNames ? (GlobalRef.s_SomeMgr?.ToPlatName(name) ?? name) : name;
  }

  // the course of a fight

  SetFight(record: FightRecord, ins: TblIns, { replay = false, platNames = false, video = 0 }: Replaying = {}) {
    this.m_Info = this.m_LastFight = record;
    Object.assign(this, { m_InsLB: ins, m_IsRep: replay, m_PlatNames: platNames, m_Video: video });
    for (const card of [...record.carobjs, ...record.backobjs]) dress(card);
  }
  Play() {
    const { m_Info: record } = this;
    if (!record) return;
    this.DoClean();
    this.m_Fighting = true;
    this.troops = new Troops(record.carobjs);
    this.OnPlayFightStart();
    combatTimer.loopFrames(1, this, this.#frame);
    const [first] = this.#rounds,
      { troops } = this;
    if (this.isOpen && this.m_InsLB)
      this.#loading?.load(this.m_InsLB, [...modelsOf(troops), ...(first ? effectsOf(first, troops) : [])], () => this.EndLoading());
    else this.Ready2Fight();
    if (this.view) this.DrawName();
  }
  EndLoading() {
    this.Ready2Fight();
  }
  /** Everybody takes his place; a little later the first round begins, or when the helpers have spoken. */
  Ready2Fight() {
    if (this.m_Ready2Play || !this.m_Info) return;
    this.m_Ready2Play = true;
    this.show?.place(this.troops, true);
    const begin = () => (this.round = 1),
      talks = this.view && this.m_InsLB ? helpersTalk(this.m_InsLB, this.troops) : [];
    if (talks.length) this.#talk(talks, FIRST_TALK, begin);
    else combatTimer.once(STARTS, this, begin, { key: 'start' });
  }
  get round() {
    return this.m_Round;
  }
  set round(n: number) {
    const round = this.#rounds[n - 1],
      next = this.#rounds[n];
    this.m_Round = n;
    if (!round) return;
    if (this.isOpen && next) this.#loading?.res.hold(n + 1, effectsOf(next, this.troops));
    this.#loading?.res.release(n - 1);
    this.#replay.play(stepsOf(round, n, this.troops));
  }
  /** The last step of a round is over. */
  GoNextRound() {
    if (this.m_Round < this.#rounds.length) this.round++;
    else combatTimer.once(ENDS, this, () => this.EndFightPlay(), { key: 'end' });
  }
  /** Ends it at once; `noFight` when it was never played. */
  CheckPlayEnd(noFight = false) {
    if (this.m_Info) this.EndFightPlay(noFight);
  }
  EndFightPlay(noFight = false) {
    const { isOpen, m_InsLB: ins, m_IsRep, m_Video, type } = this,
      combat = GlobalRef.s_Combat,
      fighttype = ins?.combatType ?? 0;
    if (!noFight) this.DoClean();
    if (m_IsRep || m_Video || NO_QUERY.includes(type)) this.CloseRelativeLay();
    else if (combat?.disContinue) {
      combat.disContinue = false;
      send('7.12', { Giveup: 1, fighttype });
    } else if (type === ENDLESS) send('7.12', { Giveup: 0, fighttype });
    else if (this.m_OpQueryRet) send('7.12', { fighttype });
    if (m_Video) GlobalRef.s_Video?.ExecVideo(m_Video);
    else this.OnPlayFightEnd(isOpen);
    this.m_Info = this.m_InsLB = undefined;
  }
  DoClean() {
    combatTimer.clear(this);
    this.#replay.stop();
    this.#bubble?.terminate();
    this.#bubble = undefined;
    this.#loading?.hide();
    this.#loading?.res.clear();
    this.show?.clear();
    this.#head?.clear();
    this.m_Round = this.totalDmg = 0;
    this.m_Fighting = this.m_Ready2Play = false;
  }
  /** Towers: the floor that follows; `auto` has the player go on by himself. */
  nextFight(): { auto: boolean; go(): void } | undefined {
    return undefined;
  }
  /** The player has read what he won. */
  AfterVictory() {}
  OnPlayFightStart() {}
  OnPlayFightEnd(_wasOpen: boolean) {}
  /** The server's word on a fight: what was won, or how to do better. */
  FightRet(result: FightResult, ins: TblIns) {
    if (result.thecode) return;
    if (!result.win) return GlobalRef.LayFightFail?.OpenLay(this.type, ins.id);
    const rwds = result.items.map(({ itemid: id, itemcount: cnt }) => ({ id, cnt }));
    GlobalRef.LayJieSuan2?.OpenLay({ rwds }, this.type, ins.id);
  }
  /** Leaves the field, for where the player came from. */
  CloseRelativeLay(reopen = true) {
    const back = this.Lay2OpenOnEnd;
    if (GlobalRef.s_HandleFight?.CurFightLay === this) {
      GlobalRef.s_FunEntry?.Change2Home(false);
      if (!this.isVideo) back?.TurnOn();
    } else if (reopen) back?.TurnOn();
  }
  get #rounds(): readonly pbSingleRound[] {
    return this.m_Info?.rounds ?? [];
  }
  #frame = () => this.#replay.advance(combatTimer.delta);

  // the view

  override InitLay() {
    const { ui } = this;
    this.show = new BattleShow(ui, this.#told);
    this.#head = new FieldHead(ui);
    this.#loading = new LoadingScreen(ui);
    this.#head.clear();
    MapSwitchUtils.bindHideInAct(ui.boxChlgInfo, 2);
    MapSwitchUtils.bindHideInAct(ui.imgVS, 5);
    for (const hidden of [ui.btnSkip, ui.boxBossDmg, ui.boxMyRelic, ui.boxFoeRelic]) hidden.visible = false;
  }
  override Opened() {
    const { view } = this;
    MapSwitchUtils.handleMapChange({ mapActType: this.type });
    if (view?.parent) view.parent.add(view, 0);
    this.drawGround();
    if (!this.m_Info) return;
    if (!this.m_Fighting) this.Play();
    else if (!this.show?.slots.size) this.show?.place(this.troops, false); // it went on unseen
  }
  override Closed() {
    if (MapSwitchUtils.isInAct(this.type)) MapSwitchUtils.handleMapChange();
    this.#loading?.hide();
  }
  protected drawGround() {
    const ins = this.m_InsLB;
    this.ui.imgField.skin = ins ? `map/${ins.mapRes}/${ins.mapRes}.jpg` : '';
  }
  /** A line of a story; server records have none. */
  protected tell(_line: TplStory) {}
  /** The fight waits, or goes on. */
  protected hold(on: boolean) {
    this.#replay.held = on;
  }
  /** Somebody comes in while the fight is on. */
  protected join(card: pbCardObjOnMap) {
    const troop = this.troops.join(card);
    this.show?.attach(troop, true);
  }
  /** Somebody says something above his head. */
  DoTalk(who: number, words: string, done?: () => void) {
    const slot = this.show?.slots.get(who),
      layer = this.ui.boxWordLayer;
    this.#bubble?.terminate();
    this.#bubble = undefined;
    if (!slot) return done?.();
    const [x, y] = layer.fromStage(...slot.toStage(slot.width / 2, 0));
    this.#bubble = new BattleTextSpeakBubble().showBubble(words, layer, x, y, done);
  }
  #bubble: BattleTextSpeakBubble | undefined;
  /** One after the other; then `done` follows. */
  #talk([next, ...rest]: readonly Talk[], delay: number, done: () => void) {
    if (!next) return done();
    const speak = () => {
      if (next.voice) GlobalRef.s_Sound?.PlayEffVoice(next.voice);
      this.DoTalk(next.who, next.words, () => this.#talk(rest, NEXT_TALK, done));
    };
    combatTimer.once(delay, this, speak, { key: 'talk' });
  }
  DrawName() {
    if (this.m_Info) this.#head?.draw(this.m_Info, [this.GAttName, this.GTarName()]);
  }
  #told = {
    round: ({ round }: { round: number }) => this.#head?.round(round, this.maxRound),
    tili: ({ left, right }: { left: number; right: number }) => this.#head?.tili(left, right),
    lord: ({ who, skill }: { who: number; skill: TblSkill }) => this.#head?.cast(who, skill),
    damage: ({ amount }: { amount: number }) => {
      this.totalDmg += amount;
      if (this.view) this.ui.labBossDmg.text = String(this.totalDmg);
      GlobalRef.s_Combat?.DrawTotDmg();
    },
    story: ({ line }: { line: TplStory }) => this.tell(line),
  };
}
/** Skins stand among the models of a record: the unit wears them. */
function dress(card: pbCardObjOnMap) {
  const [, , , skin = 0, vice = 0] = card.feature;
  if (card.cardpos === -1) Object.assign(card, { fashion: skin, viceFashion: vice });
  else if (skin) {
    const tpl = row(TplCardFeature, skin);
    Object.assign(card, { fashion: skin, fashionTpl: tpl });
    card.feature[0] = Number(tpl?.modelScene ?? 0);
  }
  card.feature[3] = 0;
  if (card.cardpos === -1) card.feature[4] = 0;
}
