// Bets on the tournament of all servers: the server offers one match of each round, with some coins.
import type { CmdIn } from '#gen/net';
import { Cmd, countStanding, FlowTextUtils, GlobalRef, once, ResTypeEm, sendOnce, sorted, stageMgr } from '#kit';
import { Bets } from './Bets.ts';
import { Ask, ask, loggedOf, pairingOf, shortId, wants } from './crossMatch.ts';
import { LayGuanJunRec, type Live, type Past } from './LayGuanJunRec.ts';
import { type Side, winnerOf } from './Match.ts';

/**
 * Keeps the server's last offer in #told and shows it in the match window. '31.100' stores an
 * offer and opens or redraws the window, which calls #shown at each draw to build the match from
 * #told. '31.102' therefore only has to swap the two counts and redraw. A bet goes the other way:
 * the window calls `bet`, #bet asks for an amount, and the answer is sent with the id of the
 * match.
 */
const GUESSING = 2;

export class CrossBets extends Bets {
  static getMe = once(() => new CrossBets());
  protected override readonly coin = ResTypeEm.RTE_RANKPOINT;
  protected override readonly rate = 503;
  protected override readonly stays = false;
  #told: CmdIn['31.100'] | undefined;

  override on = this.msgs({
    '2.47': () => this.inSight && ask(Ask.guess),
    '31.100': (told) => {
      if (told.nNewResVal) FlowTextUtils.messageLocal('获得新的竞猜币');
      // Stored before the checks below, so `held` follows the server even when the tournament
      // window is closed.
      this.#told = told;
      if (!GlobalRef.s_KF_Chapion.isOpen) return undefined; // he has left
      if (!told.briefinginfo?.battleTmpId) return FlowTextUtils.messageLocal('当前没有可竞猜的比赛#101328');
      // asked again after a return, it stays below what he has opened over it
      if (this.inSight && !stageMgr.isTop(GlobalRef.s_KF_Chapion)) LayGuanJunRec.getMe().Redraw();
      else LayGuanJunRec.getMe().Show(this.#shown);
      return GlobalRef.s_KF_Chapion.play(told.briefinginfo);
    },
    '31.101': ({ logs }) =>
      GlobalRef.s_KF_Chapion.isOpen &&
      this.show(
        '竞猜记录',
        sorted(logs, ({ stLog }) => -Number(stLog?.battleTmpId ?? 0)).flatMap(({ stLog, side, nVal: stake }) =>
          stLog && stake ? [{ match: loggedOf(stLog), side, stake }] : [],
        ),
      ),
    '31.102': ({ leftval, rightval, ntmpid }) => {
      // Counts for another match are dropped; an `ntmpid` of 0 is taken to mean the offered one.
      if (!this.#told || (ntmpid && ntmpid !== shortId(this.#told.briefinginfo?.battleTmpId))) return;
      this.#told = { ...this.#told, leftval, rightval };
      LayGuanJunRec.getMe().Redraw();
    },
  });
  override MgrInit() {
    countStanding(() => String(this.held));
  }
  protected override get held() {
    return this.#told?.nResVal ?? 0;
  }
  open() {
    wants(Ask.guess);
  }
  /** The player looks at the match that is offered. */
  get inSight() {
    return LayGuanJunRec.getMe().shows(this.#shown);
  }
  /**
   * A field and not a method, because `inSight` compares functions by identity: a new closure at
   * each call would never match.
   */
  readonly #shown = (): Live | Past | undefined => {
    // The defaults of 2 mean nobody: winnerOf(2) is undefined, so no side is marked and betting is
    // not closed.
    const { briefinginfo: pairing, myside = 2, leftval = 0, rightval = 0, winside = 2 } = this.#told ?? {};
    const phase = GlobalRef.s_KF_Chapion.live;
    const side = winnerOf(myside);
    if (!pairing) return undefined;
    const bets = {
      popularity: [leftval, rightval] as const,
      side,
      purse: this.purse,
      closed: side !== undefined,
      open: pairing.roundstage === GUESSING,
      bet: (on: Side) => this.#bet(on),
      list: () => wants(Ask.bets),
    };
    // `phase` is left out when there is none, since the window takes a match with this key for a
    // live one, whatever its value.
    return { match: pairingOf(pairing, winside), bets, asks: Cmd.crossChampionLineUps, ...(phase && { phase }) };
  };
  #bet(side: Side) {
    // Read before the question, so the bet goes to this match even if another offer arrives while
    // the player chooses an amount.
    const { briefinginfo: pairing } = this.#told ?? {};
    const name = this.#shown()?.match.sides[side]?.name ?? '';
    this.ask(name, pairing?.roundstage === GUESSING, (nval) =>
      sendOnce(Cmd.betOnCrossChampion, { side, nval, battleTmpId: shortId(pairing?.battleTmpId) }, 'bet'),
    );
  }
}
