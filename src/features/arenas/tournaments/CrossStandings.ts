// The ranking of the tournament of all servers, and its podium.
import type { CmdIn, stCrsChampionRank } from '#gen/net';
import { TplCsChapion } from '#gen/tables';
import { BitUtils, Cmd, FlowTextUtils, FunctionID, GlobalData, GlobalRef, once, rows, sendOnce } from '#kit';
import { Podium } from '../Podium.ts';
import { Ask, ask, wants } from './crossMatch.ts';
import { robotOfAll } from './Match.ts';
import { type Placed, Standings } from './Standings.ts';

/**
 * Shows two separate answers: '31.104' fills the ranking, '31.96' the podium. `visit` asks for the
 * best, and #show then opens the podium, redraws it if it was already showing champions, or says
 * that the places are empty. A bow that succeeds changes nothing here; it asks for the best again,
 * and that answer brings the new counts. Each answer about the best also renews the red dot.
 */
const BOWED = 1;
/** Milliseconds between two bows. */
const AGAIN = 1000;

export class CrossStandings extends Standings {
  static getMe = once(() => new CrossStandings('跨服冠军赛排行', FunctionID.FID_Kuafuguanjun, () => rows(TplCsChapion), 'kfgjmobai'));
  #best: CmdIn['31.96'] | undefined;
  /** There have been no champions yet, as the player has learnt. */
  #none = false;
  /**
   * Minus infinity lets the first bow pass at any server time.
   */
  #bowedAt = Number.NEGATIVE_INFINITY;

  override on = this.msgs({
    '31.104': ({ rankInfos }) => this.tell(rankInfos.map(entryOf)),
    '31.96': (best) => this.#show(best),
    '31.97': ({ nRetcode }) => {
      if (nRetcode === BOWED) ask(Ask.best);
    },
    '28.29': () => this.#renew(), // one may bow again
    '2.47': () => this.#renew(),
  });
  #renew() {
    if (this.#best && Podium.getMe().isOpen) ask(Ask.best);
    this.ChkRD();
  }
  protected override ask() {
    wants(Ask.rank);
  }
  visit() {
    wants(Ask.best);
  }
  #show(best: CmdIn['31.96']) {
    // Must be read before #best is replaced: it tells an update of an open podium from a first
    // answer.
    const changes = this.#best !== undefined && Podium.getMe().isOpen;
    // An answer whose first place is empty counts as no champions at all.
    this.#best = best.infos[0]?.onlyId ? best : undefined;
    this.#none = !this.#best;
    if (this.#none) FlowTextUtils.messageLocal('虚位以待#101854');
    else if (changes) Podium.getMe().Redraw();
    else if (GlobalRef.s_KF_Chapion.isOpen) this.openPodium();
    this.ChkRD();
  }
  protected override get tops() {
    const { infos = [], dailyVal = 0 } = this.#best ?? {};
    // Empty places stay as undefined, so the others keep their positions. The first place looks up
    // index 1 of `dailyVal`, the second index 2.
    return infos.map((who, n) =>
      who.onlyId ? { ...who, worship: who.nVal, hasWorShip: BitUtils.isIndexSet(dailyVal, n + 1) } : undefined,
    );
  }
  protected override bow(tarIndex: number) {
    const now = GlobalData.SvrRunedTime;
    if (now - this.#bowedAt < AGAIN) return FlowTextUtils.messageLocal('操作过于频繁，请稍后再试#101331');
    // A refused bow does not move this time: after one at 5000, a try at 5999 fails and 6000
    // passes.
    this.#bowedAt = now;
    return sendOnce(Cmd.worshipCrossChampion, { tarIndex });
  }
  override ChkRD() {
    const due = this.due && GlobalRef.s_KF_Chapion.funcOpen && !this.#none;
    this.dot(due, 'RedEm_KFGJSWorp');
  }
}
/**
 * A robot's name, head and power come from the tables, only its points from the server. It gets no
 * `guid`, unlike a player.
 */
const entryOf = ({ ullOnlyId, robot, szName, headId, headframeid, scoreVal, nVal: points }: stCrsChampionRank): Placed => {
  const bot = robot ? robotOfAll(ullOnlyId) : undefined;
  return bot
    ? { name: bot.name, headId: bot.head ?? '', power: bot.power ?? 0, points }
    : { guid: ullOnlyId, name: szName, headId, headframeid, power: scoreVal, points }; // with his server
};
