// Bets on the war gods: on several matches of each round, with tokens that the player owns.
import type { pbWGFBetFightInfo, pbWGFBetInfo, pbWGFFightInfo } from '#gen/net';
import { Cmd, FlowTextUtils, GlobalID, GlobalRef, once, ResTypeEm, sendOnce, TypeOfFight } from '#kit';
import { type Bet, Bets } from './Bets.ts';
import { stageName, watch } from './godMatch.ts';
import { type Betting, LayGuanJunRec } from './LayGuanJunRec.ts';
import { LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { nameOf, type Side, titleOf, winnerOf } from './Match.ts';

/** Global values: the most on a match, and on a stage; matches in a round. */
const EACH = 438;
const TOTAL = 439;
const MATCHES = 461;
/**
 * A stake with the short account of its match. Without `simple`, betOf still lists the bet, with
 * empty names and no games.
 */
interface Told {
  readonly info: pbWGFBetInfo;
  readonly simple: pbWGFBetFightInfo | undefined;
}

/**
 * Holds all bets the player has made, as '31.110' lists them and '31.108' adds to them. The match
 * window gets its state from `betting`, which looks a bet up by fight id at each call, so both
 * messages only update #bets and redraw. #period and #asked remember what the last question was
 * about.
 */
export class GodBets extends Bets {
  static getMe = once(() => new GodBets());
  protected override readonly coin = ResTypeEm.RTE_LINGPAI;
  protected override readonly rate = 440;
  protected override readonly steps = undefined;
  #bets: readonly Told[] = [];
  /** The stage that can be bet on. */
  #period = 0;
  /** The match about which he is asked. */
  #asked = 0;

  override on = this.msgs({
    '31.108': ({ errcode, newbetinfo: info }) => {
      // On an error the amount window and the list are left as they are.
      if (errcode) return;
      LayGuanJunTouZhu.getMe().TurnOff();
      // A fight already in the list is not added twice, or its stake would count double in `most`.
      if (info && !this.#of(info.fightid)) this.#bets = [...this.#bets, { info, simple: this.#briefOf(info.fightid) }];
      LayGuanJunRec.getMe().Redraw();
    },
    '31.110': ({ betinfos, simpleinfos }) => {
      // The two lists belong together by index: the bet at n has its match at n.
      this.#bets = betinfos.map((info, n) => ({ info, simple: simpleinfos[n] }));
      if (this.#of(this.#asked)) this.end(); // the answer itself went with the link
      LayGuanJunRec.getMe().Redraw();
    },
  });
  protected override get held() {
    return ResTypeEm.GetOwnResNum(this.coin);
  }
  protected override get most() {
    // Only bets on the stage in #period use up its total. With 100 allowed on a match, 250 on the
    // stage and 200 staked there, min(100, 250 - 200) leaves 50.
    const staked = this.#bets.reduce((sum, { info: { period, betnum } }) => sum + (period === this.#period ? betnum : 0), 0);
    return Math.min(GlobalID.getVal(EACH), GlobalID.getVal(TOTAL) - staked);
  }
  #of(fight: number) {
    return this.#bets.find(({ info }) => info.fightid === fight)?.info;
  }
  /** A new bet comes without its match, which the board has told. */
  #briefOf(fightid: number): pbWGFBetFightInfo | undefined {
    // Without both players no account can be made up, and the bet is kept without one. The 2 in
    // `winside` means undecided, and the empty `recordid` gives no games.
    const [one, two] = GlobalRef.s_KF_GodFight.told(fightid)?.playerinfos ?? [];
    return (
      one &&
      two && {
        fightid,
        winside: 2,
        recordid: [],
        attackername: one.playername,
        attackerheadid: one.headid,
        attackerheadframeid: one.headframeid,
        enemyname: two.playername,
        enemyheadid: two.headid,
        enemyheadframeid: two.headframeid,
      }
    );
  }
  /** `open`: its round takes bets now. */
  betting(match: pbWGFFightInfo, open: boolean): Betting {
    const bet = this.#of(match.fightid);
    return {
      side: bet && winnerOf(bet.betside),
      purse: this.purse,
      closed: bet !== undefined,
      open,
      bet: (side) => this.#bet(match, side, open),
      list: () => this.show('我的竞猜', this.#bets.toReversed().map(betOf)),
    };
  }
  #bet({ fightid, period, roundindex, playerinfos }: pbWGFFightInfo, side: Side, open: boolean) {
    // Counts the bets already made in the same round of the same stage, to hold them against the
    // limit of matches.
    const others = this.#bets.filter(({ info }) => info.period === period && info.round === roundindex).length;
    // Set before `ask`, because `most` depends on #period, and '31.110' compares #asked to see
    // whether this bet has arrived.
    [this.#period, this.#asked] = [period, fightid];
    if (open && others >= GlobalID.getVal(MATCHES)) return FlowTextUtils.messageLocal('已达到投注上限');
    return this.ask(nameOf(playerinfos[side]?.playername ?? ''), open, (betnum) =>
      sendOnce(Cmd.betOnWarGod, { fightid, betnum, winside: side }, 'bet'),
    );
  }
}
/**
 * The winner is given only once `formula` is not zero; until then the match stays undecided,
 * whatever `winside` says. Record ids of 0 are dropped, so they never become games to watch.
 */
function betOf({ info: { fightid: id, period, round, betside: side, betnum: stake, formula: settled }, simple }: Told): Bet {
  const match = {
    id,
    title: titleOf(stageName(period), round),
    winner: settled ? winnerOf(simple?.winside ?? 2) : undefined,
    watch,
    kind: TypeOfFight.TF_WARGOD,
    sides: [
      { name: nameOf(simple?.attackername ?? ''), head: simple?.attackerheadid ?? 0, frame: simple?.attackerheadframeid ?? 0 },
      { name: nameOf(simple?.enemyname ?? ''), head: simple?.enemyheadid ?? 0, frame: simple?.enemyheadframeid ?? 0 },
    ] as const,
    games: simple?.recordid.flatMap((record) => (record ? [{ record }] : [])) ?? [],
  };
  return { match, side, stake };
}
