// A day of war: turn by turn the members of two guilds meet, the player's always on the left.
import type { CmdIn, pbFightBriefing, pbFightBriefingPlayer } from '#gen/net';
import { TblClanRankAward } from '#gen/tables';
import { guildbattleUI } from '#gen/ui';
import {
  askOnce,
  type Board,
  ClockStr,
  Cmd,
  CommonColor,
  cell,
  EntityCard,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  momentIn,
  once,
  PlatformInterface,
  RankWindow,
  rows,
  ShowPower,
  send,
  set,
  showPicture,
  sorted,
  ToLev,
  tiersOf,
} from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { Ask, membersOf } from './season.ts';

interface Fight {
  /** As the server tells it. */
  log: pbFightBriefing;
  left: pbFightBriefingPlayer;
  right: pbFightBriefingPlayer;
  /**
   * Whether the left one won, thus the player's guild; logs with the sides swapped are turned
   * round first.
   */
  won: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    ClanBattleInfoRelicItem: Fight;
    ClanBattleFighter: { who: pbFightBriefingPlayer; won: boolean };
  }
}
const DECIDED = 4;
const LAST_TURN = 696;
const USUAL_LAST = 1000;
/** A little after its time the next turn is sure to be there. */
const MARGIN = 0.1;
const RESULTS = ['', '胜利', '平局', '失败'];
const { CC_Lianglv: STREAK, CC_Lianghong: BROKEN } = CommonColor;

/**
 * An answer to the battle question is merged into `#turns`, sets `#due` and redraws. When the
 * countdown to `#due` ends, the open panel asks again, and so follows the battle turn by turn.
 */
export class ClanBattleDetail extends GuildPanel<guildbattleUI> {
  static getMe = once(() => new ClanBattleDetail(guildbattleUI));
  override cfg = { free: true };
  /**
   * The latest accepted answer; a refusal or one without fights leaves it as it was.
   */
  #told: CmdIn['31.167'] | undefined;
  /** By their numbers, and in each the fights by their records. */
  readonly #turns = new Map<number, Map<unknown, Fight>>();
  /** They are of the day before: the next ones take their place. */
  #old = false;
  #shown = 0;
  /** The player has asked to see it. */
  #wanted = false;
  /** When the next turn is due, by the server's clock. */
  #due = 0;
  readonly #next = this.clock('labNextTime', { ...ClockStr, before: '距离下一回合 ' }, (left) => left > 0 || this.#follow());

  override on = this.msgs({
    '31.167': (told) => this.#sync(told),
    '28.29': () => {
      // The old turns stay readable until the next answer, but `decided` is false from here on.
      this.#old = true;
    },
  });
  override tap = this.taps({
    turnPrev: () => this.#turn(-1),
    turnNext: () => this.#turn(1),
    btnRank: () => Contributions.getMe().show(),
  });
  /** Whether the battle of this day and of the player's guild is. */
  get decided() {
    return !this.#old && this.#told?.thecode === DECIDED && this.#told.myclanid === this.guild.CalnId;
  }
  /**
   * The answer reads and clears `#wanted`. With it set the panel opens on the latest turn; an
   * answer nobody waited for just updates what is there.
   */
  ask() {
    this.#wanted = true;
    this.#query();
  }
  #query() {
    askOnce(Cmd.guildWar, { querytype: Ask.battle });
  }
  get #numbers() {
    return sorted([...this.#turns.keys()], (turn) => turn);
  }
  /**
   * A table value of 0 counts as missing too, hence `||`.
   */
  get #lastTurn() {
    return GlobalID.getVal(LAST_TURN) || USUAL_LAST;
  }
  #sync(told: CmdIn['31.167']) {
    const wanted = this.#wanted;
    // 0 means that there is a battle to show. Code 4 is a refusal only without `canenter`;
    // together with it, it marks a finished battle and becomes 0 here.
    const code = told.thecode && told.thecode !== DECIDED ? told.thecode : told.canenter ? 0 : DECIDED;
    this.#wanted = false;
    // The manager also asks for the battle by itself, so a player who neither asked nor looks is
    // not bothered with an error.
    if (code) return (wanted || this.isOpen) && FlowTextUtils.StrErr('31.167', code);
    if (!told.logs?.logs.length) return wanted && FlowTextUtils.messageLocal('暂无战斗记录');
    // New fights are merged into the known ones, so those of yesterday or of another guild have to
    // go first.
    if (this.#old || told.myclanid !== this.#told?.myclanid) this.#turns.clear();
    this.#old = false;
    for (const log of told.logs.logs) this.#add(log, told.myclanid);
    this.#told = told;
    this.#due = momentIn(told.nextdelta + MARGIN);
    // Whoever has paged back keeps his turn when news arrives; asking anew, or a turn that is
    // gone, leads to the latest.
    if (wanted || !this.#turns.has(this.#shown)) this.#shown = this.#numbers.at(-1) ?? 0;
    if (wanted) this.TurnOn();
    else this.Redraw();
  }
  /**
   * The log may have the player's guild on the right. Then the sides change places and `winside`
   * is read the other way: 1 with the sides swapped is a victory.
   */
  #add(log: pbFightBriefing, guild: CmdIn['31.167']['myclanid']) {
    const { newclanbattlesubindex: number, leftPlayer, rightPlayer, winside } = log;
    const turn = this.#turns.get(number) ?? new Map<unknown, Fight>();
    const swapped = rightPlayer?.clanid === guild;
    this.#turns.set(number, turn);
    // A fight already known is skipped, so the same logs may arrive again and again.
    if (!leftPlayer || !rightPlayer || turn.has(log.fightindex)) return;
    const [left, right] = swapped ? [rightPlayer, leftPlayer] : [leftPlayer, rightPlayer];
    turn.set(log.fightindex, { log, left, right, won: swapped ? winside !== 0 : winside === 0 });
  }
  /** A turn should be over: who still looks hears of the next one. */
  #follow() {
    const { nextdelta = 0, thecode } = this.#told ?? {};
    // Each condition can end the asking: a closed panel, no further turn announced, a decided
    // battle, or the last turn reached.
    if (this.isOpen && nextdelta > 0 && thecode !== DECIDED && (this.#numbers.at(-1) ?? 0) < this.#lastTurn) this.#query();
  }
  /** What was decided meanwhile shows behind it. */
  override Closed() {
    send(Cmd.guildWar, { querytype: Ask.summary });
  }
  #turn(by: number) {
    const numbers = this.#numbers;
    // Past either end the index finds nothing and the turn stays: with turns 1 to 3 and 3 on view,
    // the next would be index 3.
    this.#shown = numbers[numbers.indexOf(this.#shown) + by] ?? this.#shown;
    this.DrawUI();
  }

  override DrawUI() {
    const { ui } = this;
    const told = this.#told;
    const numbers = this.#numbers;
    const fights = [...(this.#turns.get(this.#shown)?.values() ?? [])];
    const { unSrvName } = PlatformInterface.getMe();
    const decided = told?.thecode === DECIDED;
    if (!told) return;
    ui.labClanNameLhs.text = unSrvName(told.myclanname);
    ui.labClanNameRhs.text = unSrvName(told.targetclanname);
    ui.labScoreVS.text = told.myclanwinpoint || told.targetclanwinpoint ? `${told.myclanwinpoint}：${told.targetclanwinpoint}` : '';
    ui.resultState.text = decided ? (RESULTS[told.daywintype] ?? '') : '';
    // The first entry of `RESULTS` is empty and an unknown type gives no text either; both lead to
    // the versus box.
    (ui.resultState.text ? ui.resultState : ui.boxVS).turnTo();
    ui.labTurn.text = LT('第&0&轮#100003', this.#shown);
    ui.turnPrev.disabled = this.#shown === numbers[0];
    ui.turnNext.disabled = this.#shown === numbers.at(-1);
    // The player's own fight comes first, as false sorts as 0 and true as 1; then the strongest of
    // his guild.
    ui.listBattleInfo.array = sorted(
      fights,
      ({ left }) => Number(left.onlyid !== GlobalData.Only64ID),
      ({ left }) => -left.fightscore,
    );
    const goesOn = !decided && (numbers.at(-1) ?? 0) < this.#lastTurn;
    ui.labNextTime.visible = goesOn;
    // `#due` is a moment and not a length, so paging through the turns does not start the
    // countdown afresh.
    if (goesOn) this.#next.runTo(this.#due);
    else this.#next.stop();
  }
}

/** What the members have won for their guild today, and what their places bring. */
class Contributions extends MgrCmn {
  static getMe = once(() => new Contributions());
  #board: Board = { entries: [], own: { rank: 0, val: 0 } };
  override on = this.msgs({
    '31.165': ({ ranks }) => {
      const before = this.#board;
      // Filtering before ranking makes the places count only members who won something today; a
      // player without a win gets rank 0.
      const entries = membersOf(ranks.filter(({ daypoint }) => daypoint > 0));
      const mine = entries.find(({ guid }) => guid === GlobalData.Only64ID);
      // Spreading `before` keeps the title, tiers and `ask` that `show` has put there.
      this.#board = { ...before, entries, own: { rank: mine?.rank ?? 0, val: mine?.text ?? 0 } };
      RankWindow.getMe().update(before, this.#board);
    },
  });
  show() {
    const places = rows(TblClanRankAward).map(({ rank, awards: rwds }) => ({ rank, rwds }));
    const ask = () => void askOnce(Cmd.guildWar, { querytype: Ask.battleMembers });
    this.#board = { ...this.#board, title: '贡献排行', caption: '贡献', tiers: tiersOf(places), ask };
    RankWindow.getMe().open(this.#board);
  }
}

function show({ log, left, right, won }: Fight) {
  const { resulttype, fightindex: record, newclanbattlesubindex: turn, rounds, roundsmax } = log;
  // The index of the winner in `sides` below, so left must stay first there.
  const winner = won ? 0 : 1;
  const match = {
    ...({ id: record, title: LT('第&0&轮#100003', turn), winner, rounds: `${rounds}/${roundsmax}`, games: [{ record, winner }] } as const),
    sides: [sideOf(left), sideOf(right)] as const,
    watch: (_: unknown, statistics: boolean) =>
      statistics ? GlobalRef.s_Video.statistics(resulttype, record, true) : GlobalRef.s_Video.replay(resulttype, record),
  };
  GlobalRef.s_GJS_RaceLay.Show(() => ({ match }));
}
function sideOf({ name, fightscore: power, fightobjs }: pbFightBriefingPlayer) {
  const heroes: EntityCard[] = [];
  // Heroes are stored at their positions, so the array may have gaps; a negative position is left
  // out.
  for (const { cardid, cardlev, fightpos } of fightobjs) if (fightpos >= 0) heroes[fightpos] = new EntityCard({ cardid, cardlev });
  return { name: PlatformInterface.getMe().unSrvName(name), power, heroes };
}

cell('ClanBattleInfoRelicItem', (k, fight) => {
  // Both halves use the same cell, so the right one gets the opposite outcome.
  k.boxLhs.dataSource = { who: fight.left, won: fight.won };
  k.boxRhs.dataSource = { who: fight.right, won: !fight.won };
  k.btnVedio.tap = () => show(fight);
});
cell('ClanBattleFighter', (k, { who, won }) => {
  const { cwincount: streak, cutcwin } = who;
  FeatureUtils.setHeadIcon(k.head, who.headid);
  FeatureUtils.setCosPortBorder(k.border, who.headframeid);
  showPicture(k.win_los, won ? 'img_sheng.png' : 'img_bai.png');
  k.name.text = PlatformInterface.getMe().unSrvName(who.name);
  k.lev.text = ToLev(who.level);
  k.cp.text = LT('战力：&0&', ShowPower(who.fightscore));
  // A streak shows from two wins on; below that the end of one is told, if there was any.
  set(k.winCnt, streak > 1 ? { text: LT('&0&连胜', streak), color: STREAK } : { text: cutcwin ? LT('连胜被终结') : '', color: BROKEN });
});
