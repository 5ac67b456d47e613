// Bets on the tournament of the player's own server: each round one match is open for them, and brings some coins.
import type { CmdIn, pbClBetRecord, pbClVersusInfo } from '#gen/net';
import { askOnce, Cmd, countStanding, FlowTextUtils, GlobalRef, once, ResTypeEm, send, sendOnce, sorted } from '#kit';
import { type Bet, Bets } from './Bets.ts';
import { type Betting, LayGuanJunRec, type Live, type Past } from './LayGuanJunRec.ts';
import { LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { type Match, type Side, winnerOf } from './Match.ts';
import { isSame, matchOf } from './serverMatch.ts';

/** Of the pairings that are told the one that everybody may bet on. */
const OPEN = 1;
const NOW = 1;
const LAST = 0;
const betOf = ({ betinfo, fightinfo }: pbClBetRecord): Bet | undefined =>
  betinfo?.betnum && fightinfo
    ? { match: matchOf(fightinfo, betinfo.period, betinfo.round), side: betinfo.betonside, stake: betinfo.betnum }
    : undefined;

export class ServerBets extends Bets {
  static getMe = once(() => new ServerBets());
  protected override readonly coin = ResTypeEm.RTE_JINGJI;
  protected override readonly rate = 89;
  protected override held = 0;
  #match: pbClVersusInfo | undefined;
  #popularity: CmdIn['16.45'] | undefined;
  /** The present one, and the last one. */
  readonly #bets = new Map<number, pbClBetRecord>();

  override on = this.msgs({
    '16.53': ({ infos }) => {
      const before = this.#match;
      const match = infos.find(({ index }) => index === OPEN)?.versusInfo ?? undefined;
      this.#match = match;
      if (before && match && isSame(before, match)) return;
      this.end(); // what is sent names a side only
      if (before) this.#popularity = undefined;
      if (!match) return;
      if (!this.#betOn(match)) this.#bets.delete(NOW);
      send(Cmd.claimBetCoins);
    },
    '16.59': ({ results }) => {
      for (const match of [this.#match, ...[...this.#bets.values()].map(({ fightinfo }) => fightinfo)])
        if (match)
          Object.assign(
            match,
            results.find(({ fightid }) => fightid === match.fightid),
          );
    },
    '2.6:16.55': ({ code, parm1 }) => {
      if (!code) this.#hold(Number(parm1));
    },
    '16.45': (told) => {
      this.#popularity = told;
      LayGuanJunRec.getMe().Redraw();
    },
    '16.56': ({ curbetcoin }) => this.#hold(curbetcoin),
    '16.57': ({ curbetcoin, betinfos }) => {
      const latest = sorted(
        betinfos,
        ({ betinfo }) => -(betinfo?.period ?? 0),
        ({ betinfo }) => -(betinfo?.round ?? 0),
      );
      const bets = latest.flatMap((bet) => betOf(bet) ?? []);
      this.#hold(curbetcoin);
      if (!GlobalRef.s_GJSMgr.isOpen) return; // he has left
      if (bets.length || this.#shown) this.show('竞猜记录', bets);
      else FlowTextUtils.messageLocal('当前没有可竞猜的比赛#101181');
    },
    '16.58': ({ updatetype, betinfo, curbetcoin }) => {
      LayGuanJunTouZhu.getMe().TurnOff();
      if (betinfo) this.#bets.set(updatetype, betinfo);
      this.#hold(curbetcoin);
    },
    '16.60': ({ curbetcoin }) => this.#hold(curbetcoin),
  });
  override MgrInit() {
    countStanding(() => String(this.held));
  }
  #hold(coins: number) {
    this.held = coins;
    LayGuanJunRec.getMe().Redraw();
  }
  /** What the player has bet on the present match. */
  #betOn(match: pbClVersusInfo) {
    const bet = this.#bets.get(NOW);
    return bet?.betinfo && bet.fightinfo && isSame(match, { ...bet.fightinfo, round: bet.betinfo.round }) ? bet : undefined;
  }
  /** The match that is open, or the last one that the player has bet on; when there is neither, all his bets. */
  open() {
    if (!LayGuanJunRec.getMe().Show(() => this.#shown)) this.#list();
  }
  #list = () => askOnce(Cmd.championBets, {});
  get #shown(): Live | Past | undefined {
    const { live: phase, stage } = GlobalRef.s_GJSMgr;
    const last = this.#bets.get(NOW) ?? this.#bets.get(LAST);
    const match = this.#match ? matchOf(this.#match, stage) : last && betOf(last)?.match;
    const bet = this.#match ? this.#betOn(this.#match) : last;
    return match && { match, bets: this.#on(match, bet), asks: Cmd.championLineUps, ...(this.#match && phase && { phase }) };
  }
  #on(match: Match, { betinfo }: Partial<pbClBetRecord> = {}): Betting {
    const told = this.#popularity;
    const isTold = told && (!match.id || !told.fightid || told.fightid === match.id); // a match may have no number before it is fought
    const side = betinfo?.betnum ? winnerOf(betinfo.betonside) : undefined;
    return {
      ...(isTold && { popularity: [told.attackersideval, told.enemysideval] as const }),
      side,
      purse: this.purse,
      closed: side !== undefined, // ~ "16.56" takes one bet of each player on a match
      open: GlobalRef.s_GJSMgr.guessing,
      bet: (on) => this.#bet(match, on),
      list: this.#list,
    };
  }
  #bet({ sides }: Match, betside: Side) {
    this.ask(sides[betside]?.name ?? '', GlobalRef.s_GJSMgr.guessing, (betnum) => sendOnce(Cmd.betOnChampion, { betnum, betside }, 'bet'));
  }
}
