// The endless trial: wave after wave, until nobody stands any more.
import type { CmdIn } from '#gen/net';
import { TblIns, TplEndless } from '#gen/tables';
import { fubenshilianUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cell,
  clock,
  type EntityCard,
  FeatureUtils,
  FullFormationDef,
  FunctionID,
  GlobalData,
  GlobalRef,
  InsMapType,
  isUnlocked,
  LT,
  levelAndPower,
  MapSwitchUtils,
  MgrCmn,
  once,
  RankEm,
  RankWindow,
  richText,
  row,
  rows,
  send,
  sendOnce,
  showFigure,
  showRank,
  TipBox,
  unSrvName,
} from '#kit';
import { LayChooseBuf, TIME_MS } from './LayChooseBuf.ts';
import { LayRewards, type Milestone, rankTiers } from './LayRewards.ts';

/** Mode of the heroes who take part. */
const MODE = 1;
/** Kind of the shop that sells to who has come far. */
const SHOP = 8;
const ALL_GOODS = -1;
const STEP = 5;
/** Code of a buff that was taken. */
const TAKEN = 11;
/** Who waits for the next wave longer than this is led back. */
const PATIENCE = 10_000;
const { CC_Lv: FOUGHT, CC_Hong: FRESH } = CommonColor;
interface Top {
  rank: number;
  name: string;
  body: number;
  wave: number;
}
const nothing = {
  rankName: [],
  rankBodyId: [],
  rankIndex: [],
  TopIndex: 0,
  firstdoneprize: [],
  dailyBeginIndex: 1,
  dailyTopIndex: 0,
  dailyprizeindex: 0,
  myrank: 0,
};

type Podium = Pick<CmdIn['13.4'], 'rankName' | 'rankBodyId' | 'rankIndex'>;
/** A place that a message does not reach keeps who stands there. */
function topOf(told: Podium, before: Podium): Podium {
  const all = <T>(now: readonly T[], old: readonly T[]) => [...now, ...old.slice(now.length)];
  return {
    rankName: all(told.rankName, before.rankName),
    rankBodyId: all(told.rankBodyId, before.rankBodyId),
    rankIndex: all(told.rankIndex, before.rankIndex),
  };
}

export class MgrShiLian extends MgrCmn<fubenshilianUI> {
  static getMe = once(() => new MgrShiLian(fubenshilianUI));
  override fun = FunctionID.FID_WuJing;
  #data: Omit<CmdIn['13.4'], 'rankSex' | 'rankHeadId' | 'dailySupport'> = nothing;
  #told = false;
  #asked = false;
  /** A run that was left unfinished. */
  #left: CmdIn['13.49'] | undefined;
  /** The player has asked for a run, and arranges his heroes for it. */
  #starts = false;
  /** The fight after the next offer opens the battle view: the first one of a run does, or of one that is taken up again. */
  #first = false;
  /** The next wave is asked for, and has not come. */
  #awaits = false;
  #heroes: readonly EntityCard[] = [];
  override on = this.msgs({
    '13.4': (data) => {
      this.#data = { ...data, ...topOf(data, this.#data) };
      this.#told = true;
      this.ChkRD();
      LayRewards.getMe().Redraw();
    },
    '2.33': ({ funcType }) => funcType === MODE && this.#arrange(),
    '13.5': (offer) => this.#offered(offer),
    '2.6:13.3': ({ dwRet }) => this.OnBufRet(dwRet),
    '13.7': () => {
      LayChooseBuf.getMe().drop();
      send(Cmd.endlessTrial, {});
    },
    '13.49': (left) => {
      this.#left = left;
    },
    SpeSOffLine: () => {
      this.#left = undefined; // whoever comes back is told anew, unless the run is over
    },
    '2.47': () => this.later(this.#back), // once it is asked how the fights before have ended
    '16.2': (ranking) => this.isOpen && this.#showRanks(ranking),
    // a fight under way ends the run by its result
    '28.29': () => LayChooseBuf.getMe().waits && this.#lost(),
    // after a lost link the run goes on by itself
    '7.13': ({ insid }) => {
      if (insid && row(TblIns, insid)?.mapActType === InsMapType.IMT_WuJing) this.#left = undefined;
    },
    '7.11': () => this.#came(),
    '2.6:13.10': ({ dwRet }) => dwRet && this.#lost(),
    '2.6:13.5': ({ dwRet }) => dwRet && this.#lost(),
    '10.35': () => this.ChkRD(),
    UIE_ConInited: () => {
      if (this.#asked || !isUnlocked(FunctionID.FID_WuJing)) return; // the functions are computed anew now and then
      this.#asked = true;
      send(Cmd.endlessTrial, {});
    },
  });
  override tap = this.taps({
    btnCha: () => this.#challenge(),
    btnRank: () => send(Cmd.ranking, { _type: RankEm.RankEm_WuJing }),
    btnRwd: () => this.ShowReward(),
    btnSupport: () => GlobalRef.LayFriendSupport.OpenByIdx(),
    btnXGShop: () => {
      this.dot(false, 'RedEm_XGSHOP_WJSL');
      GlobalRef.s_XGShop.openType(SHOP, ALL_GOODS, { topfloor: this.topFloor });
    },
  });

  override MgrInit() {
    GlobalRef.m_InsMgr.registerSysMan(FunctionID.FID_WuJing, this, 'RedEm_WJ1');
  }
  get topFloor() {
    return this.#data.TopIndex;
  }
  get StartIdx() {
    return this.#data.dailyBeginIndex || 1;
  }
  get DayTopIdx() {
    return this.#data.dailyTopIndex;
  }
  /** Daily rewards count after this wave. */
  get rwdIndex() {
    return this.#data.dailyprizeindex || this.StartIdx - 1;
  }
  /** Who stands on the podium sees his place there. */
  get rankIndex() {
    const { rankName, myrank } = this.#data;
    return rankName.indexOf(GlobalData.name) + 1 || myrank;
  }
  /** Who fights, by place, with the health that he has left. */
  get FightFormation() {
    return GlobalRef.s_SetFormationMgr.GetHerosInType(FullFormationDef.FF_UnEnd);
  }
  get milestones(): Milestone[] {
    const { firstdoneprize } = this.#data;
    return rows(TplEndless)
      .filter(({ wave }) => wave % STEP === 0)
      .map((tpl) => ({ tpl, best: this.topFloor, got: firstdoneprize.includes(tpl.wave), can: this.topFloor >= tpl.wave }));
  }
  ShowReward() {
    LayRewards.getMe().Open(this);
  }

  // a run

  /** Who has left a run, or has an offer waiting, goes on with that. */
  override detour = () => {
    const left = this.#left;
    const offer = LayChooseBuf.getMe();
    this.#left = undefined;
    if (left) this.#resume(left);
    else if (GlobalRef.s_WuJingFieldMgr.OpenByFighting()) return true;
    else if (offer.waits) offer.TurnOn();
    else return false;
    return true;
  };
  /** Who asks for it wants to see it. */
  #resume({ curchallengeindex, nextRandomBuffIndex }: CmdIn['13.49']) {
    this.#first = curchallengeindex === nextRandomBuffIndex;
    this.next(this.#first);
  }
  /** The link is back. Where the server has his choice, only its answer was lost: the wave is next, unless that went with it. */
  #back = () => {
    const offer = LayChooseBuf.getMe();
    const left = this.#left;
    if (this.#awaits || !left || !offer.CanOpen() || left.curchallengeindex === left.nextRandomBuffIndex) return;
    this.#left = undefined;
    offer.drop();
    this.OnBufRet(TAKEN);
  };
  #challenge() {
    const ask = () => {
      this.#starts = true;
      sendOnce(Cmd.startEndlessTrial, {});
    };
    if (this.DayTopIdx) TipBox.STip(richText('今日已挑战过，再次挑战将从起始关重新开始，是否继续？'), ask);
    else ask();
  }
  #arrange() {
    const editor = GlobalRef.s_SetFormationMgr;
    if (!editor) return;
    this.#heroes = editor.hired(MODE).filter(({ playerOnlyID, ext }) => playerOnlyID || ext.hpnow);
    editor.SetDic(FullFormationDef.FF_UnEnd, this.#heroes);
    if (!this.#starts) return;
    this.#starts = false;
    if (!this.isOpen) return;
    editor.OpenByFmt(FullFormationDef.FF_UnEnd, this.#heroes, () => {
      this.#first = true;
      this.next(true);
    });
  }
  /** Asks for the next wave, or for the offer before it. */
  next(offer: boolean) {
    this.#awaits = !offer;
    if (offer) send(Cmd.endlessBuffs);
    else send(Cmd.nextEndlessWave);
    clock.once(PATIENCE, this, this.#lost);
  }
  #came() {
    this.#awaits = false;
    clock.clear(this, this.#lost);
  }
  /** Nothing follows: nobody stays behind on an empty field, or before an offer that has ended. */
  #lost = () => {
    this.#came();
    LayChooseBuf.getMe().drop();
    GlobalRef.s_FunEntry.TipWuJing(false);
    const field = GlobalRef.s_WuJingFieldMgr;
    if (field.isOpen && !field.m_Fighting) field.CloseRelativeLay();
  };
  #offered(offer: CmdIn['13.5']) {
    if (!offer.buff.length) return;
    clock.once(TIME_MS + PATIENCE, this, this.#lost);
    if (this.#first || MapSwitchUtils.isInAct(InsMapType.IMT_WuJing)) LayChooseBuf.getMe().OpenLay(offer);
    else GlobalRef.s_FunEntry.TipWuJing(true, offer);
  }
  OnBufRet(code: number) {
    if (code !== TAKEN) return void (LayChooseBuf.getMe().refused() || this.#lost());
    GlobalRef.s_FunEntry.TipWuJing(false);
    GlobalRef.s_WuJingFieldMgr.OpenWhenGetMsg = this.#first;
    this.#first = false;
    this.next(false);
  }

  // the screen

  override Opened() {
    send(Cmd.endlessTrial, {});
  }
  override ChkRD() {
    const open = this.#told;
    const fight = open && !this.DayTopIdx;
    const reward = open && this.milestones.some(({ got, can }) => can && !got);
    const support = GlobalRef.LayFriendSupport;
    this.dot(reward, 'RedEm_WJ3');
    this.dot(fight, 'RedEm_WJ5');
    this.dot(open && support.MySupport.length === 0, 'RedEm_WJ4');
    this.dot(open && GlobalRef.s_XGShop.chkGoods(SHOP, this.topFloor), 'RedEm_XGSHOP_WJSL');
    this.Redraw();
  }
  override DrawUI() {
    const { ui, topFloor, StartIdx, DayTopIdx, rankIndex } = this;
    const { rankName, rankBodyId, rankIndex: waves } = this.#data;
    const rowOf = (wave: number) => row(TplEndless, { wave });
    for (const [n, box] of [ui.box0, ui.box1, ui.box2].entries()) {
      const top = { rank: n + 1, name: rankName[n] ?? '', body: rankBodyId[n] ?? 0, wave: waves[n] ?? 0 };
      const { name, wave } = box.dataSource ?? {};
      if (name !== top.name || wave !== top.wave) box.dataSource = top; // the figures stay while nothing changes
    }
    ui.labRank.text = rankIndex ? String(rankIndex) : LT('未上榜#100430');
    ui.labTodayTopFloor.text = String(DayTopIdx);
    ui.labTodayTopFloor.color = DayTopIdx ? FOUGHT : FRESH;
    ui.labTopFloor.text = String(topFloor);
    ui.labTodayFloor.text = DayTopIdx && DayTopIdx !== StartIdx ? LT('今日通过') + (DayTopIdx - StartIdx + 1) + LT('关#100330') : '';
    ui.labStartFloor.text = LT('从第') + StartIdx + LT('关开始');
    ui.labStartFloor.visible = StartIdx !== 1;
    const milestone = (Math.floor(topFloor / STEP) + 1) * STEP;
    const [first, daily] = [rowOf(milestone)?.firstRwd, rowOf(DayTopIdx || 1)?.rwd];
    ui.labRwds.text = first?.length
      ? `今日奖励，首通第${milestone}关另得奖励`
      : DayTopIdx && !rowOf(DayTopIdx + 1)
        ? '已通过最后一关，获得奖励'
        : '今日奖励';
    ui.listTodayRwd.array = [
      ...(first ?? []).map((reward) => ({ ...reward, deed: '首通' })),
      ...(daily ?? []).map((reward) => ({ ...reward, deed: '每日' })),
    ];
  }
  #showRanks({ _type, retmsgValid, info, tops }: CmdIn['16.2']) {
    if (_type !== RankEm.RankEm_WuJing || !retmsgValid) return;
    const told = (wave: number) => wave + LT('关#100330');
    const entries = info.map((entry, n) => ({
      ...entry,
      type: 0,
      rank: n + 1,
      text: told(entry.dwValue),
      more: levelAndPower(entry.dwLevel, entry.dwValue2),
    }));
    const rank = entries.find(({ guid }) => guid === GlobalData.Only64ID)?.rank ?? this.rankIndex;
    RankWindow.getMe().open({
      title: '无尽试炼排行',
      caption: '最高关数',
      entries,
      tops: tops.map((one, n) => ({ ...one, rank: n + 1, szName: one.myname, guid: one.onlyId, disInfo: one })),
      own: {
        rank,
        val: told(this.topFloor),
        more: levelAndPower(GlobalData.MyLev(), GlobalData.GetFScore()),
        ...(!rank && { text: LT('未上榜#100430') }),
      },
      tiers: rankTiers(),
    });
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTWJTop3: Top;
  }
}
cell('RTWJTop3', (k, { rank, name, body, wave }) => {
  showRank(k.imgRank, undefined, rank);
  k.name.text = name ? unSrvName(name) : LT('虚位以待#100318');
  k.floor.text = name ? wave + LT('关#100330') : '--';
  showFigure(k.model, name ? FeatureUtils.getCosUIModel(body, true) : undefined);
});
