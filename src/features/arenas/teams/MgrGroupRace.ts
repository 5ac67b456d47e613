// The team arena: two players, or one and a robot, against another team.
import type { CmdIn, TeamRaceMemberInfo } from '#gen/net';
import { TplTeamArenaCnt, TplTeamArenaRank } from '#gen/tables';
import { zuduiUI } from '#gen/ui';
import {
  ClockStr,
  cell,
  countStanding,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  mayEnter,
  momentIn,
  once,
  RankWindow,
  richText,
  rows,
  ShowPower,
  showFigure,
  stepShare,
  TipBox,
  ToLev,
  tierAt,
  tiersOf,
} from '#kit';
import { Podium } from '../Podium.ts';
import { scored } from '../scores.ts';
import { LayGroupRaceDetail } from './LayGroupRaceDetail.ts';
import { LayGroupRaceInfo } from './LayGroupRaceInfo.ts';
import { LayGroupRaceMatch } from './LayGroupRaceMatch.ts';
import { LayGroupRaceOrder } from './LayGroupRaceOrder.ts';
import { LayGroupRaceRec } from './LayGroupRaceRec.ts';
import { LayGroupRaceRwd } from './LayGroupRaceRwd.ts';
import { ask, memberOf, robotAmong, showFace, showTeamTier, TeamMatchQT, teamTier } from './team.ts';

/**
 * One half of the team as it is drawn. Without an `option` the card has no button.
 */
interface Card {
  readonly member: TeamRaceMemberInfo;
  /** What the player can do about the team. */
  readonly option: 'leave' | 'appoint' | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaMemberBox: Card;
  }
}
const Stage = { rest: 0, teams: 1, matches: 2 } as const;
/**
 * Indexed by `Stage`, so both must keep the same order. The first text is the heading of the
 * stage, the second tells the player what to do; an unknown stage is shown as the first.
 */
const STAGES = [
  ['休赛期#100861', '当前赛季尚未开始'],
  ['组队阶段', '请尽快组建队伍'],
  ['对战阶段', '匹配对手开始对战'],
] as const;
/** The server already has a match for the team. */
const PENDING = 7;
/** Of pushed lists: invitations, or else players who were looked for. */
const INVITATIONS: readonly number[] = [1, 3];

/**
 * Holds the state of the team as the server last told it and passes other messages to the windows
 * they belong to. `31.141` replaces the whole state; what changed is found by comparing it with
 * the old one. A match goes from an offer to an order of line-ups to its fights, which are
 * collected here, played by `s_TeamJJCField` and followed by the result window.
 */
export class MgrGroupRace extends MgrCmn<zuduiUI> {
  static getMe = once(() => new MgrGroupRace(zuduiUI));
  m_Data: CmdIn['31.141'] | undefined;
  /** When that was told, by the server's clock. */
  #at = 0;
  /** The fights of each match that have come, until its last. */
  readonly #fights = new Map<unknown, CmdIn['31.150'][]>();
  /**
   * Kept from the last fight of a match until the fights have been played, when `tellResult` takes
   * it.
   */
  #match: Parameters<LayGroupRaceRwd['OpenLay']> | undefined;
  /** The player himself has asked to be out of his team. */
  #leaves = false;
  /**
   * Both clocks ask the server for the state once they have run out, since the next stage or the
   * recovered fight is known only there.
   */
  m_TimerOpen = this.clock('labTime', ClockStr, (left) => left > 0 || this.#askAgain());
  m_TimerRec = this.clock('labRecoCnt', ClockStr, (left) => left > 0 || this.#askAgain());

  override endsWithDay = true;
  /**
   * Answer 7 to `31.140` brings back the offer that still waits, and does nothing if there is
   * none. `2.47` drops the fights of matches whose last has not come.
   */
  override on = this.msgs({
    '31.141': (b) => {
      // The old mate is read before the state is replaced; otherwise nobody could tell that he has
      // left. `#parted` and `#complete` then already work with the new state.
      const mate = this.m_Data?.otherInfo;
      this.m_Data = b;
      this.#at = momentIn(0);
      if (mate && !b.otherInfo) this.#parted(mate);
      if (b.otherInfo) this.#complete();
      this.Redraw();
      this.ChkRD();
    },
    '31.147': (b) => LayGroupRaceMatch.getMe().OpenLay(b),
    '31.148': (b) => LayGroupRaceOrder.getMe().OpenLay(b, this.isOpen),
    '31.150': (b) => this.SyncFightResult(b),
    '31.156': ({ inv, invites }) => this.#called(INVITATIONS.includes(inv), invites),
    '2.6:31.140': ({ dwRet }) => dwRet === PENDING && LayGroupRaceMatch.getMe().waits && LayGroupRaceMatch.getMe().OpenLay(),
    '2.47': () => this.#fights.clear(),
  });
  override onOpen = this.whileOpen({
    '31.142': (b) => this.#openPodium(b),
    '31.143': (b) => this.#openRanks(b),
    '31.144': (b) => LayGroupRaceRec.getMe().OpenLay(b),
    '31.145': (b) => LayGroupRaceDetail.getMe().OpenLay(b),
    '31.146': (b) => LayGroupRaceInfo.getMe().OpenLay(b),
  });
  override tap = this.taps({
    btnMyRace: () => ask(TeamMatchQT.TeamMatchQT_Zudui),
    boxAlone: () => ask(TeamMatchQT.TeamMatchQT_Zudui),
    btnMatch: () => {
      // The furthest step goes first: a fight about to begin, then an offer not yet taken, and
      // only then a new search. Reopening the order without a new one leaves its countdown as it
      // is.
      if (LayGroupRaceOrder.getMe().waits) LayGroupRaceOrder.getMe().OpenLay(undefined, true);
      else if (LayGroupRaceMatch.getMe().waits) LayGroupRaceMatch.getMe().OpenLay();
      else ask(TeamMatchQT.TeamMatchQT_Pipei);
    },
    btnRecord: () => ask(TeamMatchQT.TeamMatchQT_Luxiang),
    btnRank: () => ask(TeamMatchQT.TeamMatchQT_Paihang),
    btnDazen: () => ask(TeamMatchQT.TeamMatchQT_Dashen),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 5),
  });

  override MgrInit() {
    countStanding(() => `${this.m_Data?.playTimes} ${this.m_Data?.otherInfo?.onlyId} ${this.m_Data?.myInfo?.power}`);
  }
  /** The best of the player's server may come. */
  get #ranked() {
    // The last rank allowed is included, and a missing rank counts as 0, which lets the player in.
    return (GlobalRef.s_RaceMgr.RaceInfo?.rankindex ?? 0) <= GlobalID.getVal(568);
  }
  override detour = () => GlobalRef.s_TeamJJCField.OpenByFighting();
  override CanOpen() {
    if (!mayEnter(FunctionID.FID_Zudui)) return false;
    if (!this.#ranked) FlowTextUtils.message(LT('本服竞技场排名前') + GlobalID.getVal(568) + LT('名可参与'));
    return this.#ranked;
  }
  override Opened() {
    ask(TeamMatchQT.TeamMatchQT_UI);
    GlobalRef.s_FunEntry.OpenTeamRaceFromTip(false);
  }
  override InitLay() {
    showFigure(this.ui.Model, FeatureUtils.getMyUIModel(true, true));
  }
  /**
   * The clocks may run out while the window is closed. Nothing is asked then, because `Opened`
   * asks for the state anyway.
   */
  #askAgain() {
    if (this.isOpen && this.m_Data) ask(TeamMatchQT.TeamMatchQT_UI);
  }

  override DrawUI() {
    const { ui, m_Data: d } = this;
    // Until the first state has come, these parts stay hidden. Once it is there, the lines below
    // decide again for each of them by stage and mate.
    ui.boxTeam.visible = ui.boxFightCnt.visible = ui.btnMyRace.visible = ui.btnMatch.visible = ui.labRace.visible = d !== undefined;
    if (!d) return;
    const { myInfo, otherInfo, limitVal, playTimes } = d;
    const most = GlobalID.getVal(557);
    const runs = d.rType !== Stage.rest;
    const fights = d.rType === Stage.matches;
    const [stage, words] = STAGES[d.rType] ?? STAGES[0];
    const chests = this.chests;
    const goals = chests.map(({ goal }) => goal);
    // The seconds count from the moment the state was told, not from this drawing. Told at 1000
    // with 60 seconds left, the clock ends at 1060, even if the window is drawn again at 1030.
    if (d.lSec > 0) this.m_TimerOpen.runTo(this.#at + d.lSec);
    // A fight comes back only while the player has fewer than the most, so a full stock stops the
    // clock and hides it.
    if (d.downSec > 0 && limitVal < most) this.m_TimerRec.runTo(this.#at + d.downSec);
    else this.m_TimerRec.stop();
    ui.labReco.visible = ui.labRecoCnt.visible = d.downSec > 0 && limitVal < most;
    ui.labRType.text = LT(stage);
    // Without a mate nobody can be matched, so the words of the stage before are shown again.
    ui.labTeam.text = LT(fights && !otherInfo ? '请尽快组建队伍' : words);
    ui.boxTeam.visible = runs;
    ui.labRace.visible = !runs;
    // One can leave only a team that has a mate in it.
    ui.boxMy.dataSource = runs && myInfo ? { member: myInfo, option: otherInfo ? 'leave' : undefined } : undefined;
    // Captaincy is offered to the mate only while he does not have it.
    ui.boxOther.dataSource = runs && otherInfo ? { member: otherInfo, option: otherInfo.power ? undefined : 'appoint' } : undefined;
    ui.btnMyRace.visible = ui.boxAlone.visible = runs && myInfo !== null && !otherInfo;
    ui.boxFightCnt.visible = ui.btnMatch.visible = fights;
    ui.btnMatch.disabled = !otherInfo;
    ui.labFifhtCnt.text = `${limitVal}/${most}`;
    ui.listRwd.array = chests;
    ui.proRwd.value = stepShare(playTimes, goals);
    ui.labBoxCnt.text = `${playTimes}/${goals.at(-1) ?? 0}`;
  }
  /** For so many fights of the week. */
  get chests() {
    const { playTimes = 0, playLog = 0 } = this.m_Data ?? {};
    return rows(TplTeamArenaCnt).map(({ id, cnt: goal, rwd: rwds }) => {
      // `playLog` holds one bit for each chest, at the place of its `id`: 6 is binary 110, so
      // chests 1 and 2 are taken and chest 0 is not. `can` stays true after that, so `got` has to
      // be looked at as well. The request names no chest and is the same for all of them.
      return { goal, rwds, got: (playLog & (1 << id)) !== 0, can: playTimes >= goal, take: () => ask(TeamMatchQT.TeamMatchQT_Lingjiang) };
    });
  }

  /** What one can do about the team, once the player is sure. */
  decide(request: number) {
    // Remembered so that `#parted` does not tell the player of a parting he asked for himself. Any
    // other request sets it back.
    this.#leaves = request === TeamMatchQT.TeamMatchQT_Tuichu;
    ask(request);
  }
  /** Whoever is alone again has no match to come. */
  #parted(mate: TeamRaceMemberInfo) {
    // A season that ends may part the team as well, and then nobody has left it; so the message is
    // kept for the other stages.
    if (!this.#leaves && this.m_Data?.rType !== Stage.rest) FlowTextUtils.message(`${memberOf(mate).name}已离开队伍`);
    this.#leaves = false;
    this.#settled();
  }
  /** Neither an offer nor a fight waits for him any more. */
  #settled() {
    LayGroupRaceMatch.getMe().end();
    LayGroupRaceOrder.getMe().end();
  }
  /** Nobody needs to be found any more, and whoever has invited him is too late. */
  #complete() {
    LayGroupRaceInfo.getMe().TurnOff();
    this.#invited([]);
  }
  /** Somebody invites the player, or was found by his name. */
  #called(invited: boolean, who: readonly TeamRaceMemberInfo[]) {
    // Invitations are of no use to a player who has a mate, so an empty list replaces them. Search
    // results are dropped when the window is closed.
    if (invited) this.#invited(this.m_Data?.otherInfo ? [] : who);
    else if (this.isOpen) LayGroupRaceInfo.getMe().find(who);
  }
  /** Between two seasons the hall is closed, and nobody can answer. */
  #invited(who: readonly TeamRaceMemberInfo[]) {
    const asked = this.m_Data?.rType === Stage.rest ? [] : who;
    LayGroupRaceInfo.getMe().invited(asked);
    this.dot(asked.length > 0, 'RedEm_GroupRace2');
    // The tip outside is for a player who does not have this window open; inside, the dot is
    // enough. An empty list takes both away.
    GlobalRef.s_FunEntry.OpenTeamRaceFromTip(asked.length > 0 && !this.isOpen);
  }
  /** All fights of a match are shown when its last is in. The mate may have begun it. */
  SyncFightResult(fight: CmdIn['31.150']) {
    // The first fight already ends offer and order, so that their timers ask for nothing more.
    // Fights are gathered by `teamId`: of three, the first two are only stored, and the third,
    // with `bEnd`, hands over all three and empties the entry.
    this.#settled();
    const all = [...(this.#fights.get(fight.teamId) ?? []), fight];
    this.#fights.set(fight.teamId, all);
    if (!fight.bEnd) return;
    this.#fights.delete(fight.teamId);
    const records = all.flatMap(({ result }) => result ?? []);
    // Set before the fights are played, since `tellResult` reads it when they are over. Fights
    // without a result are not among the records, but the last message still tells how the match
    // ended.
    this.#match = [fight, records];
    GlobalRef.s_TeamJJCField.fight(records);
  }
  /**
   * Called when the fights have been played. The match is forgotten at once, so a second call
   * shows nothing.
   */
  tellResult() {
    if (this.#match) LayGroupRaceRwd.getMe().OpenLay(...this.#match);
    this.#match = undefined;
  }

  #openPodium({ rankInfo, bodyid }: CmdIn['31.142']) {
    Podium.getMe().open({
      title: '组队三甲',
      counted: '积分',
      tops: () =>
        rankInfo.map((member, n) => {
          const who = memberOf(member);
          const bot = robotAmong(member);
          // A place without an id stays in the list as undefined, so that the others keep their
          // rank and their index into `bodyid`.
          if (!member.onlyId) return undefined;
          return {
            onlyId: member.onlyId,
            szName: who.name,
            lev: who.lev,
            headId: who.head,
            headframeid: who.frame,
            ...(bot ? { model: bot.body } : { bodyId: bodyid[n] ?? 0 }),
            worship: who.points,
            counted: `${teamTier(who.points)?.name ?? ''}积分`,
          };
        }),
    });
  }
  #openRanks({ rankInfo, myInfo, myRankPer }: CmdIn['31.143']) {
    const tiers = tiersOf(rows(TplTeamArenaRank).map(({ rank, rwd: rwds, rankDec: name }) => ({ rank, rwds, name })));
    // A player without an entry has 0 points and his present power.
    const { playVal: points = 0, scoreVal: power = GlobalData.GetFScore() } = myInfo ?? {};
    // The index from 0 becomes a rank from 1: index 4 gives 5. Whoever is not in the list gets -1
    // + 1, thus 0.
    const own = rankInfo.findLastIndex(({ onlyId }) => onlyId === GlobalData.Only64ID) + 1;
    RankWindow.getMe().open({
      title: '组队排行',
      entries: rankInfo.map((member, n) => {
        const who = memberOf(member);
        return {
          type: 0,
          guid: member.onlyId,
          rank: n + 1,
          name: who.name,
          headId: who.head,
          headframeid: who.frame,
          ...scored(who.points, who.cp, teamTier(who.points)?.name),
        };
      }),
      own: { rank: own, val: points, more: scored(points, power, teamTier(points)?.name).more },
      caption: LT('积分#100782'),
      tiers,
      ownTier: tierAt(tiers, myRankPer),
    });
  }
  override ChkRD() {
    const d = this.m_Data;
    const due = d?.rType === Stage.matches && d.limitVal > 0;
    if (!d) return;
    // Three cases: between seasons all invitations go, and with a mate the dot goes out. Without a
    // mate, waiting invitations light it; if `invs` is 0 the dot is left as it was.
    if (d.rType === Stage.rest) this.#invited([]);
    else if (d.invs > 0 || d.otherInfo) this.dot(!d.otherInfo, 'RedEm_GroupRace2');
    this.dot(due, 'CS_TEAMS');
  }
}
/**
 * For each option the label of the button, the question asked first, and the request that `decide`
 * sends after a yes.
 */
const OPTIONS = {
  leave: ['退出队伍', '是否退出当前队伍？', TeamMatchQT.TeamMatchQT_Tuichu],
  appoint: ['转让队长', '是否将队长转让给该队友？', TeamMatchQT.TeamMatchQT_Weiren],
} as const;
cell('TeamArenaMemberBox', (k, { member, option }) => {
  const who = memberOf(member);
  const tier = teamTier(who.points);
  // A card without an option borrows the texts of `leave`; its button is hidden further down, so
  // they are not seen.
  const [label, question, request] = OPTIONS[option ?? 'leave'];
  showFace(k.imgMyIcon, k.imgMyBorder, who);
  k.labLev.text = ToLev(who.lev);
  k.imgPower.visible = member.power;
  k.labMyName.text = who.name;
  k.labPoint.text = who.points + LT('分');
  k.labCp.text = LT('战力：#100303') + ShowPower(who.cp);
  showTeamTier(k.imgPointIcon, tier);
  k.labRank.text = tier?.name ?? '';
  k.btnOption.visible = option !== undefined;
  k.btnOption.label = LT(label);
  k.btnOption.tap = () => TipBox.STip(richText(question), () => MgrGroupRace.getMe().decide(request));
});
