// The ladder of all servers.
import type { CmdIn, pbSimpleRankInfo, pbSimpleRankInfoEx } from '#gen/net';
import { TplLadderRwd, TplLadderTitle } from '#gen/tables';
import { kuafujingjiUI } from '#gen/ui';
import {
  ActionID,
  Attempts,
  askOnce,
  by,
  CommonColor as C,
  ChatDefine,
  Cmd,
  countStanding,
  cStr,
  DuelEnding,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  html,
  InsMapType,
  type LeftRule,
  LT,
  ladderRobot,
  linkStr,
  MgrCmn,
  momentIn,
  once,
  PlatformInterface,
  playerFlag,
  RankEm,
  RankWindow,
  raise,
  richText,
  robotHead,
  row,
  rows,
  ShortStr,
  ShowCoinStr,
  ShowPower,
  sendOnce,
  set,
  stageMgr,
  tiersOf,
  WealthDefine,
  weekdayOf,
} from '#kit';
import { Podium } from '../Podium.ts';
import { LayKFJJRecs } from './LayKFJJRecs.ts';
import { LayKFJJTar } from './LayKFJJTar.ts';

/**
 * Values of querytype. All requests of the ladder go out as the same Cmd.ladder and differ in this
 * number and in what parm1 to parm3 carry.
 */
const Ask = { Screen: 0, Fight: 1, Targets: 2, Buy: 3, Vote: 4, Auto: 5 } as const;
/**
 * A thecode that is no failure: the automatic fights are done and prizeitem holds what they
 * brought.
 */
const AUTO_DONE = 11;
/** Others have fought meanwhile: whoever was challenged stands elsewhere. */
const CHANGED = 2;
/** The global value of the last place in the arena that lets a player take part. */
const WORST = 178;
/**
 * Milliseconds that btnRefresh stays barred after a new set of rivals was asked for.
 */
const REFRESH = 5000;
const LINE_UP = 2;
const PLAYS = 4;
/** Where a shared fight is told: to the guild, to one player, to the server or to all. */
const CHANNELS: Readonly<Record<number, number>> = {
  0: ChatDefine.ChatDefine_Guild,
  1: ChatDefine.ChatDefine_SiLiao,
  2: ChatDefine.ChatDefine_GameSvr,
  3: ChatDefine.ChatDefine_KuaFu,
};
const LEFT: LeftRule = {
  steps: [
    [86400_000 - 1, '[day]天[hh]小时#100931'],
    [0, '[hh]:[mm]:[ss]#101881'],
  ],
  end: '已结束',
};
/**
 * Holds the number of the day on which the hall was last opened; ChkRD compares it with today's.
 */
const kfttmobai = playerFlag('kfttmobai');
/** The place as players count it. */
const placeText = (rank: number) => (rank < 0 ? LT('未上榜#100430') : String(rank + 1));

/**
 * Holds the state of the ladder and its main screen. Answers and news arrive through the handlers
 * in on, change the fields and redraw. A challenge runs from #meet over challenge to
 * OnFightResult, and tellResult shows the outcome once the fight has been played.
 */
export class MgrKFJJ extends MgrCmn<kuafujingjiUI> {
  static getMe = once(() => new MgrKFJJ(kuafujingjiUI));
  override fun = FunctionID.FID_KuafuLadder;
  /** From 0; -1 for none. */
  m_Rank = -1;
  /** The best place that the player has had in the arena of his server. */
  m_MaxRaceRank = -1;
  /** When this period ends, by the server's clock. */
  #ends = 0;
  m_Tars: readonly pbSimpleRankInfoEx[] = [];
  m_RankData: readonly pbSimpleRankInfo[] = [];
  m_HeroPalce: CmdIn['31.36']['heros'] = [];
  readonly #votes = { used: 0, most: 0 };
  /**
   * The limit told by the server goes before global value 181, which serves until the first counts
   * have come.
   */
  readonly tries = new Attempts(() => ({
    free: GlobalID.getVal(180),
    extra: GlobalRef.p_Baozi.getGamePlayTime(PLAYS),
    forSale: this.#forSale ?? GlobalID.getVal(181),
    price: GlobalID.getVal(182),
    dearer: GlobalID.getVal(183),
    dearest: GlobalID.getVal(184),
  }));
  #forSale: number | undefined;
  /** The player is on his way in: the next answer opens the screen. */
  #enters: (() => unknown) | undefined;
  /** A challenge that waits for its purchase. */
  #bought: (() => void) | undefined;
  /**
   * Kept from OnFightResult until the fight has been played, because tellResult needs the old and
   * new places from it.
   */
  fightResult: CmdIn['31.23'] | undefined;
  m_Timer = this.clock('labTime2Over', LEFT);
  m_RefreshTimer = this.clock('btnRefresh', { ...ShortStr, end: '换一批' });

  override on = this.msgs({
    '31.21': (b) => this.UpdateLay(b),
    '31.22': (b) => this.SyncCnt(b),
    '31.23': (b) => this.OnFightResult(b),
    '31.25': ({ records, rmbrecords }) => LayKFJJRecs.getMe().update(records, rmbrecords),
    '31.26': ({ targets }) => this.#setTargets(targets),
    '31.29': ({ newrank }) => {
      // This news carries the new place alone, so an open screen asks for the whole state again,
      // and the dot on the reports is lit.
      this.m_Rank = newrank;
      this.dot(true, 'RedEm_Laddre3');
      if (this.isOpen) this.#ask(Ask.Screen);
    },
    '31.30': ({ thecode }) => {
      // An empty thecode means that the purchase worked, and the waiting challenge is sent now. It
      // is forgotten after a refusal too; otherwise a later purchase would start an old challenge.
      if (!thecode) this.#bought?.();
      this.#bought = undefined;
    },
    '31.31': (b) => {
      // votetime is the hero's new total and not the number of votes the player has used. That
      // number arrives through SyncCnt.
      const hero = this.m_HeroPalce.find(({ display }) => display?.onlyId === b.targetonlyid);
      if (!b.thecode && hero) hero.votes = Number(b.votetime);
      Podium.getMe().Redraw();
    },
    '31.32': ({ racerank }) => {
      this.m_MaxRaceRank = racerank;
    },
    '31.35': (b) => this.OnShared(b),
    '31.36': ({ heros }) => {
      this.m_HeroPalce = heros;
      Podium.getMe().Redraw();
    },
    '2.47': () => this.#renew(),
    '28.29': () => this.#renew(),
    '28.153': () => this.later(() => this.ChkRD()), // whoever counts the meals hears it first
    UIE_MainPLev: () => this.ChkRD(),
    UIE_TTPoint: () => this.Redraw(),
  });
  override tap = this.taps({
    btnRank: () => this.#openRanks(),
    btnAuto: () => {
      if (!this.#mayJoin()) return;
      // The key 'fight' is shared with challenge() and with greyWhileAsked on both windows, so
      // automatic and single fights count as one pending request.
      if (!this.tries.left) FlowTextUtils.messageLocal('挑战次数不足');
      else sendOnce(Cmd.ladder, { querytype: Ask.Auto }, 'fight');
    },
    btnBuyTime: () => this.#mayJoin() && this.BuyFightCnt(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 6),
    btnDazen: () => this.#openHall(),
    btnRefresh: () => {
      // The clock serves as the lock: while it has time left the tap gives a message and nothing
      // is asked.
      if (this.m_RefreshTimer.left > 0) return FlowTextUtils.messageLocal('刷新过于频繁，请稍后再试');
      this.#ask(Ask.Targets);
      this.m_RefreshTimer.run(REFRESH);
    },
    btnReport: () => {
      this.dot(false, 'RedEm_Laddre3');
      LayKFJJRecs.getMe().TurnOn();
    },
    btnEmbattle: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
  });

  GetLBDetail = ladderRobot;
  get myScore() {
    return GlobalData.CoinRes.GetValue(WealthDefine.WT_LSCORE);
  }
  /**
   * m_MaxRaceRank counts from 1 here, so -1 and 0 mean no place. With a limit of 5000, place 5000
   * may join and 5001 may not.
   */
  get CanJoin() {
    return this.m_MaxRaceRank > 0 && this.m_MaxRaceRank <= GlobalID.getVal(WORST);
  }
  /** Who was never placed well enough in the arena is told which place it takes. */
  #mayJoin() {
    if (!this.CanJoin) FlowTextUtils.messageLocal('本服竞技场进入前&0&名后可参与', GlobalID.getVal(WORST));
    return this.CanJoin;
  }
  get CanVote() {
    return this.#votes.used < this.#votes.most;
  }
  override detour = () => GlobalRef.s_KF_RaceField.OpenByFighting();
  /** The player comes from the list of modes: the screen opens with what the server tells. */
  enter() {
    // When detour() answers truthy, or the screen may not open, nothing is asked and #enters stays
    // as it was.
    if (this.detour() || !this.CanOpen()) return;
    // The opening is noted before the request goes out; UpdateLay picks it up when 31.21 arrives.
    this.#enters = stageMgr.uponAnswer(() => this.TurnOn());
    this.#ask(Ask.Screen);
  }
  /** Another day, or a link that came back: the open screen opened with an answer, and so asks for it again itself. */
  #renew() {
    // The dots are worked out again even when the screen is closed, since they show outside it.
    this.ChkRD();
    if (this.isOpen) this.#ask(Ask.Screen);
  }
  #ask(querytype: number) {
    askOnce(Cmd.ladder, { querytype });
  }

  override MgrInit() {
    countStanding(() => `${this.#votes.used}`);
  }
  override InitLay() {
    greyWhileAsked('fight', this.ui.btnAuto);
  }
  override Opened() {
    this.m_RefreshTimer.run(this.m_RefreshTimer.left); // it went on unseen
  }
  UpdateLay(b: CmdIn['31.21']) {
    // Taken out and cleared before the code is checked. A refused answer thus drops the opening as
    // well, and a later 31.21 that nobody entered for updates the data without opening the screen.
    const enters = this.#enters;
    this.#enters = undefined;
    if (b.thecode) return FlowTextUtils.StrErr('31.21', b.thecode);
    // leftsecs is a span, so it is turned at once into a moment, which stays right however late
    // the screen is drawn.
    [this.m_Rank, this.m_MaxRaceRank, this.#ends] = [b.myrank, b.topracerank, momentIn(b.leftsecs)];
    this.m_HeroPalce = b.heros;
    this.m_RankData = b.simpleranks.map(complete);
    this.SyncCnt(b.timeupdate);
    this.#setTargets(b.targets);
    // This needs the new m_Rank, so it comes after the assignment above.
    LayKFJJTar.getMe().follow(this.m_Rank);
    // The opening comes last, when ranks, counts and rivals are all in place.
    enters?.();
  }
  SyncCnt(b: CmdIn['31.22'] | null) {
    // 31.21 may come without timeupdate; the counts known so far then stay.
    if (!b) return;
    [this.tries.used, this.tries.bought, this.#forSale] = [b.fighttime, b.fightbuytime, b.fightbuymaxtime];
    [this.#votes.used, this.#votes.most] = [b.votetime, b.votemaxtime];
    GlobalData.CoinRes.sv(WealthDefine.WT_LSCORE, b.point); // told at a login by nobody else
    this.Redraw();
    Podium.getMe().Redraw();
    this.ChkRD();
  }
  #setTargets(targets: CmdIn['31.26']['targets']) {
    // Each target is copied, with robots filled in by complete(), and the list is ordered by
    // place. A target without basemsg sorts as place 0.
    this.m_Tars = targets
      .map((target) => ({ ...target, basemsg: target.basemsg && complete(target.basemsg) }))
      .sort(by(({ basemsg }) => basemsg?.rank ?? 0));
    this.Redraw();
  }
  override DrawUI() {
    const { ui, tries } = this;
    // How many of the five boxes are in use; those beyond it get undefined.
    const shown = GlobalID.getVal(187);
    for (const [n, box] of [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4].entries()) {
      box.dataSource = n < shown ? this.m_Tars[n] : undefined;
      // The rival is looked up at the tap and not at the draw, and #meet ignores a place without
      // one.
      box.tap = () => this.#meet(this.m_Tars[n]);
    }
    ui.labMyScore.text = String(this.myScore);
    ui.labMyRank.text = placeText(this.m_Rank);
    ui.labFightTime.text = String(tries.left);
    ui.labBuyTime.text = String(tries.salesLeft);
    this.m_Timer.runTo(this.#ends);
  }

  // challenges

  /** He is looked at first. */
  #meet(target: pbSimpleRankInfoEx | undefined) {
    if (target) LayKFJJTar.getMe().OpenLay(target, () => this.challenge(target));
  }
  challenge({ basemsg }: pbSimpleRankInfoEx) {
    if (!basemsg) return;
    // The place goes out together with the ids of its holder, so that the server can tell when
    // somebody else stands there by now and answer with CHANGED.
    const { rank: parm1, botid: parm2, onlyid: parm3 } = basemsg;
    const go = () => sendOnce(Cmd.ladder, { querytype: Ask.Fight, parm1, parm2, parm3 }, 'fight');
    // A free or bought attempt is used first. Without one the purchase is offered with go as its
    // sequel, and a message remains when nothing is for sale.
    if (this.tries.left) go();
    else if (this.tries.canBuy) this.BuyFightCnt(go);
    else FlowTextUtils.messageLocal('挑战次数和购买次数均已用完');
  }
  BuyFightCnt(then?: () => void) {
    const buy = () => {
      // Attempts may have come in while the question stood open. The challenge then goes out at
      // once and nothing is paid.
      if (then && this.tries.left) return then();
      // A purchase from btnBuyTime has no sequel and so overwrites a waiting challenge with
      // undefined; 31.30 then starts nothing.
      this.#bought = then;
      sendOnce(Cmd.ladder, { querytype: Ask.Buy });
    };
    this.tries.offer(buy, { before: richText('是否花费#100853'), what: richText('购买一次挑战次数？'), none: '今日购买次数已用完#101509' });
  }
  OnFightResult(b: CmdIn['31.23']) {
    const { fightresult: record, targetbotid, thecode } = b;
    const bot = targetbotid ? ladderRobot(targetbotid) : undefined;
    if (thecode === AUTO_DONE) GlobalRef.LayGotEasy.OpenLay(b.prizeitem);
    // The shown rival is out of date, so his window closes and an open screen fetches the state
    // anew.
    if (thecode === CHANGED) {
      LayKFJJTar.getMe().TurnOff();
      this.#renew();
    }
    // AUTO_DONE and CHANGED end here too, as any code other than 0 means that there is no single
    // fight to play.
    if (thecode || !record) return;
    // Name, head, id and zhenfatype of a robot are written into the record from its row before the
    // fight is played from it.
    if (bot) set(record, { targetname: bot.name, rHeadId: robotHead(bot), tiantibotid: bot.id, zhenfatype: bot.zhenfatype });
    // Stored before ParseFightMsg starts the fight, at whose end tellResult reads it.
    this.fightResult = b;
    this.m_Rank = b.mynewrank;
    LayKFJJTar.getMe().TurnOff();
    GlobalRef.s_HandleFight.ParseFightMsg(record);
  }
  /** The fight is over: who stands where now. */
  tellResult() {
    const b = this.fightResult;
    if (!b?.fightresult) return;
    const { rightside, win } = b.fightresult;
    const bot = ladderRobot(b.targetbotid);
    // A climb is positive: from 7 to 4 gives '5' as the place and 3 as the change. From -1 to 40
    // it reads '新上榜', and whoever has no place now gets a change of 0.
    const place = (old: number, now: number) => ({ now: placeText(now), change: old < 0 && now >= 0 ? '新上榜' : now < 0 ? 0 : old - now });
    DuelEnding.getMe().open(InsMapType.IMT_TianTi, {
      win,
      title: '跨服天梯',
      caption: '名次',
      mine: place(b.myoldrank, b.mynewrank),
      rival: {
        ...place(b.targetoldrank, b.targetnewrank),
        name: PlatformInterface.getMe().fakeSrvName(bot?.name ?? rightside?.playername ?? ''),
        lev: bot?.lev ?? b.targetLevel,
        head: bot ? robotHead(bot) : (rightside?.headid ?? 0),
        frame: rightside?.headframeid ?? 0,
      },
      items: b.prizeitem,
    });
  }
  /** Somebody shows a fight to others: a line in the chat leads to it. */
  OnShared({ rec, sharetype, ...b }: CmdIn['31.35']) {
    const btChatType = CHANNELS[sharetype];
    // A record without both fighters, or a sharetype that CHANNELS doesn't know, leaves no line.
    if (!rec?.attacker || !rec.target || btChatType === undefined) return;
    if (btChatType === ChatDefine.ChatDefine_Guild && !GlobalData.MyClanName)
      return FlowTextUtils.messageLocal('您还没有加入公会，无法分享');
    const { attacker, target } = rec;
    const rival = ladderRobot(target.botid)?.name ?? target.name;
    // Whoever shares the fight is named first: as attacker he precedes the rival, and as the one
    // attacked his name, which is then rival, still comes first.
    const [first, second] = attacker.onlyid === b.srcplayeronlyid ? [attacker.name, rival] : [rival, attacker.name];
    // The link holds the action id and the record id, such as 90?77. The LadderFight action in
    // index.ts reads the part after the question mark.
    const szChatMsg = linkStr(
      html`${[cStr(LT('分享战斗：'), C.CC_Brown_L), cStr(`[${first}]`, C.CC_P_LLv), cStr('vs', C.CC_P_LLan), cStr(`[${second}]`, C.CC_P_LLv)]}${cStr(LT('【点击查看】#101224'), C.CC_Brown_L)}`,
      `${ActionID.LadderFight}?${rec.recordid}`,
    );
    const about = { dwSrcOnlyId: b.srcplayeronlyid, szName: b.srcname, headId: b.headid, headframeid: b.srcheadframeid };
    raise('putNInChat', { notice: { btChatType, szChatMsg, ...about, nLev: b.srclev } });
  }

  // the best

  #openRanks() {
    RankWindow.getMe().open({
      title: '天梯排行',
      entries: this.m_RankData.map((entry) => {
        // Places are kept from 0 and shown from 1. The player's own -1 becomes 0 below and gets a
        // text of its own.
        return { ...entry, type: RankEm.RankEm_KF_Tianti, rank: entry.rank + 1, text: ShowPower(entry.fightscore) };
      }),
      own: { rank: this.m_Rank + 1, val: ShowCoinStr(GlobalData.GetFScore()), ...(this.m_Rank < 0 && { text: LT('未上榜#100430') }) },
      caption: LT('战力'),
      tiers: tiersOf(
        rows(TplLadderRwd).map(({ rank, weekRwd: rwds }) => ({ rank, rwds })),
        0,
      ),
    });
  }
  #openHall() {
    // Today's number is saved before ChkRD, so that the dot for an unvisited hall goes out at
    // once.
    kfttmobai.val = GlobalData.dayNumber;
    this.ChkRD();
    // tops is passed as a function over m_HeroPalce, which 31.31 and 31.36 change while the hall
    // may be open; both then call Redraw.
    Podium.getMe().open({
      tops: () =>
        [0, 1, 2].map((place) => {
          const hero = this.m_HeroPalce.find(({ therank }) => therank === place);
          const titleId = row(TplLadderTitle, { rank: place })?.id ?? 0;
          // A place without a hero still shows its title. hasWorShip is set for all three as soon
          // as the votes are used up.
          return hero?.display ? { ...hero.display, titleId, worship: hero.votes, hasWorShip: !this.CanVote } : { titleId };
        }),
      worship: ({ onlyId = 0 }) => sendOnce(Cmd.ladder, { querytype: Ask.Vote, parm3: onlyId }),
    });
  }
  /** On the first days of a week the ladder rests, and calls nobody. */
  override ChkRD() {
    const weekday = weekdayOf(GlobalData.SvrSecs);
    // With 164 set to 3, weekdays 3 to 6 and 0 run while 1 and 2 rest. Weekday 0 needs its own
    // test, as it would fail the comparison though it ends the week.
    const runs = weekday === 0 || weekday >= GlobalID.getVal(164);
    const unvisited = runs && kfttmobai.val !== GlobalData.dayNumber;
    // The outer dot shows for an unvisited hall or for attempts left, and both count on running
    // days alone.
    const due = unvisited || (runs && this.tries.left > 0);
    this.dot(unvisited, 'RedEm_Laddre4');
    this.dot(due, 'CS_LADDER');
  }
}
/** Robots look as their rows say. */
function complete(entry: pbSimpleRankInfo): pbSimpleRankInfo {
  // A robot's entry is copied and filled from its row, while rank stays as the server told it.
  // Players, and robots without a row, pass through unchanged.
  const bot = entry.onlyid ? undefined : ladderRobot(entry.botid);
  return bot ? { ...entry, name: bot.name, fightscore: bot.cp, lev: bot.lev, sex: bot.sex, bodyid: bot.body } : entry;
}
