// The base of all battlefields: shows a fight that the server has decided, and asks for its result.
import type { pbCardObjOnMap, pbFightResult, pbSingleRound } from '#gen/net';
import { type TblIns, TplCardFeature } from '#gen/tables';
import { zhandouUI } from '#gen/ui';
import {
  type CmdIn,
  CretKind,
  clock,
  combatTimer,
  FeatureUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  type Image,
  LT,
  layers,
  MapSwitchUtils,
  MgrCmn,
  type Panel,
  row,
  send,
} from '#kit';
import { BattleShow } from './BattleShow.ts';
import { effectsOf, FightRes, modelsOf } from './FightRes.ts';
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
  /** A player who is new sees the loading screen for at least so long. */
  FAKE = 20,
  FAKE_MS = 2000,
  MODELS = -1,
  PICTURES = 12;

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
  #res = new FightRes();
  #replay = new Replay(
    (cue) => {
      if (cue.do === 'replace') this.show?.replace(cue, this.troops);
      else if (this.show) this.show.play(cue);
      else if (cue.do === 'round') this.#told.round(cue);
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
    if (this.isOpen) this.#load();
    else this.Ready2Fight();
    if (this.view) this.DrawName();
  }
  /** Everybody takes his place; a little later the first round begins. */
  Ready2Fight() {
    if (this.m_Ready2Play || !this.m_Info) return;
    this.m_Ready2Play = true;
    this.show?.place(this.troops, true);
    combatTimer.once(STARTS, this, () => (this.round = 1), { key: 'start' });
  }
  get round() {
    return this.m_Round;
  }
  set round(n: number) {
    const round = this.#rounds[n - 1],
      next = this.#rounds[n];
    this.m_Round = n;
    if (!round) return;
    if (this.isOpen && next) this.#res.hold(n + 1, effectsOf(next, this.troops));
    this.#res.release(n - 1);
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
    this.#res.clear();
    this.show?.clear();
    this.m_Round = this.totalDmg = 0;
    this.m_Fighting = this.m_Ready2Play = false;
    if (this.view) this.ui.imgRound.visible = this.ui.boxRs1.visible = this.ui.boxRs2.visible = this.ui.imgLoadingBg.visible = false;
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
    const { ui } = this,
      { boxChlgInfo, imgRound, imgVS, imgLoadingBg, btnCancel, btnSkip } = ui;
    this.show = new BattleShow(ui, this.#told);
    MapSwitchUtils.bindHideInAct(boxChlgInfo, 2);
    MapSwitchUtils.bindHideInAct(imgVS, 5);
    imgRound.visible = btnSkip.visible = ui.boxBossDmg.visible = ui.imgTipArena.visible = false;
    for (const hidden of [ui.boxRs1, ui.boxRs2, ui.imgMyAlters, ui.imgFoeAlters, ui.boxMyRelic, ui.boxFoeRelic]) hidden.visible = false;
    Object.assign(imgLoadingBg, { visible: false, solid: true });
    layers.tips.add(imgLoadingBg);
    btnCancel.tap = () => {
      imgLoadingBg.visible = false;
      GlobalRef.s_FunEntry?.Change2Home(true);
    };
  }
  override Opened() {
    const { m_InsLB: ins, view } = this;
    MapSwitchUtils.handleMapChange({ mapActType: this.type });
    if (view?.parent) view.parent.add(view, 0);
    this.ui.imgField.skin = ins ? `map/${ins.mapRes}/${ins.mapRes}.jpg` : '';
    if (!this.m_Info) return;
    if (!this.m_Fighting) this.Play();
    else if (!this.show?.slots.size) this.show?.place(this.troops, false); // it went on unseen
  }
  override Closed() {
    if (MapSwitchUtils.isInAct(this.type)) MapSwitchUtils.handleMapChange();
    this.ui.imgLoadingBg.visible = false;
  }
  DrawName() {
    const { ui, m_Info: record } = this,
      foe = record?.carobjs.find((card) => !card.isplayerteam && card.cardpos >= 0);
    ui.labMyName.text = this.GAttName;
    ui.labTargetName.text = this.GTarName();
    this.#head(ui.imgMyPort, record?.leftside?.headid ?? 0, undefined);
    this.#head(ui.imgTargetPort, record?.rightside?.headid ?? 0, foe);
    ui.labLeftTroop.text = ui.labRightTroop.text = '';
  }
  /** Of a player, or of the first whom he sends. */
  #head(image: Image, head: number, card: pbCardObjOnMap | undefined) {
    const icon = !head && card ? (CretKind.GetCardOrMonLoaderBase(card.cardid)?.icon ?? '') : '';
    FeatureUtils.setHeadIcon(image, icon || head);
  }
  #told = {
    round: ({ round }: { round: number }) => {
      if (!this.view) return;
      this.ui.imgRound.visible = true;
      this.ui.labRound.text = `${LT(100297)}${round}/${this.maxRound}${LT(100549)}`;
      this.ui.imgTipArena.visible = round > GlobalID.getVal(273) && GlobalID.getVal(273) > 0;
    },
    damage: ({ amount }: { amount: number }) => {
      this.totalDmg += amount;
      if (this.view) this.ui.labBossDmg.text = String(this.totalDmg);
      GlobalRef.s_Combat?.DrawTotDmg();
    },
    tili: ({ left, right }: { left: number; right: number }) => {
      Object.assign(this.ui.labEnergy1, { text: String(left) });
      Object.assign(this.ui.labEnergy2, { text: String(right) });
    },
    lord: () => {},
  };

  // loading

  #loading: object | undefined;

  #load() {
    const { ui, m_InsLB: ins, troops } = this,
      first = this.#rounds[0],
      fakes = GlobalData.CoinRes.Lev <= (GlobalRef.s_Combat?.fakeLoadingLev ?? 0) ? FAKE : 0,
      paths = [...modelsOf(troops), ...(first ? effectsOf(first, troops) : [])],
      state = { loaded: 0, fake: 0 },
      all = paths.length + fakes || 1,
      draw = () => {
        if (this.#loading !== state) return; // another fight has begun
        ui.progLoading.value = ui.progSimLoading.value = (state.loaded * paths.length + state.fake) / all;
        if (state.loaded === 1 && state.fake === fakes) this.EndLoading();
      };
    this.#loading = state;
    ui.imgLoadingBg.visible = Boolean(ins?.showLoad);
    ui.imgLoadingFg.skin = `newloading${1 + Math.floor(Math.random() * PICTURES)}.jpg`;
    const tips = LT(100166).split('|');
    ui.labGameTips.text = tips[Math.floor(Math.random() * tips.length)] ?? '';
    ui.boxPVP.visible = ins?.balanceMode === 1;
    ui.btnCancel.visible = GlobalData.CoinRes.Lev >= GlobalID.getVal(755);
    const combat = GlobalRef.s_Combat;
    if (combat) combat.hideWLoading = true;
    if (fakes) clock.tween(state, { fake: fakes }, FAKE_MS, { ease: 'circIn', update: draw });
    const came = (part: number) => {
      state.loaded = part;
      draw();
    };
    this.#res.load(
      MODELS,
      paths,
      (part) => came(Math.min(part, 0.99)),
      () => came(1),
    );
  }
  EndLoading() {
    const combat = GlobalRef.s_Combat;
    if (this.m_Ready2Play) return;
    this.ui.imgLoadingBg.visible = false;
    if (combat) combat.hideWLoading = false;
    this.Ready2Fight();
  }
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
