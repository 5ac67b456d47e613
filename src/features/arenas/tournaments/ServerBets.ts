// Bets on the tournament of the player's own server: each round one match is open for them, and brings some coins.
import type { CmdIn, pbClBetRecord, pbClVersusInfo } from '#gen/net';
import { Cmd, FlowTextUtils, GlobalRef, once, ResTypeEm, send, sendOnce, sorted } from '#kit';
import { type Bet, Bets } from './Bets.ts';
import { type Betting, LayGuanJunRec, type Live, type Past } from './LayGuanJunRec.ts';
import { LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { type Match, type Side, winnerOf } from './Match.ts';
import { matchOf } from './serverMatch.ts';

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
      const before = this.#match?.fightid;
      const match = infos.find(({ index }) => index === OPEN)?.versusInfo ?? undefined;
      this.#match = match;
      if (match?.fightid !== before) this.end(); // what is sent names a side only
      if (!match || match.fightid === before) return;
      if (this.#bets.get(NOW)?.fightinfo?.fightid !== match.fightid) this.#bets.delete(NOW);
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
      if (!code) this.held = Number(parm1);
    },
    '16.45': (told) => {
      this.#popularity = told;
      LayGuanJunRec.getMe().Redraw();
    },
    '16.56': ({ curbetcoin }) => {
      this.held = curbetcoin;
    },
    '16.57': ({ curbetcoin, betinfos }) => {
      const latest = sorted(betinfos, ({ fightinfo }) => -Number(fightinfo?.fightid ?? 0));
      const bets = latest.flatMap((bet) => betOf(bet) ?? []);
      this.held = curbetcoin;
      if (bets.length || this.#shown) this.show('竞猜记录', bets);
      else FlowTextUtils.messageLocal('当前没有可竞猜的比赛#101181');
    },
    '16.58': ({ updatetype, betinfo, curbetcoin }) => {
      LayGuanJunTouZhu.getMe().TurnOff();
      if (betinfo) this.#bets.set(updatetype, betinfo);
      this.held = curbetcoin;
      LayGuanJunRec.getMe().Redraw();
    },
    '16.60': ({ curbetcoin }) => {
      this.held = curbetcoin;
    },
  });
  /** The match that is open, or the last one that the player has bet on; when there is neither, all his bets. */
  open() {
    if (!LayGuanJunRec.getMe().Show(() => this.#shown)) this.#list();
  }
  #list = () => sendOnce(Cmd.championBets, {});
  get #shown(): Live | Past | undefined {
    const { live: phase, stage } = GlobalRef.s_GJSMgr;
    const last = this.#bets.get(NOW) ?? this.#bets.get(LAST);
    const match = this.#match ? matchOf(this.#match, stage) : last && betOf(last)?.match;
    return match && { match, bets: this.#on(match), asks: Cmd.championLineUps, ...(this.#match && phase && { phase }) };
  }
  #on(match: Match): Betting {
    const told = this.#popularity;
    const { betinfo, fightinfo } = this.#bets.get(NOW) ?? {};
    const side = betinfo?.betnum && fightinfo?.fightid === match.id ? winnerOf(betinfo.betonside) : undefined;
    return {
      ...(told?.fightid === match.id && { popularity: [told.attackersideval, told.enemysideval] as const }),
      side,
      closed: side !== undefined,
      open: GlobalRef.s_GJSMgr.guessing,
      bet: (on) => this.#bet(match, on),
      list: this.#list,
    };
  }
  #bet({ sides }: Match, betside: Side) {
    this.ask(sides[betside]?.name ?? '', GlobalRef.s_GJSMgr.guessing, (betnum) => sendOnce(Cmd.betOnChampion, { betnum, betside }));
  }
}
