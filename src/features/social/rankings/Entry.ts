// The door to all rankings, and what their achievements have waiting.
import { TblRank, TblRankAch } from '#gen/tables';
import { paihang1UI } from '#gen/ui';
import { FunctionID, MgrCmn, mayEnter, once, RankEm, rows, send } from '#kit';
import { CrossServer } from './CrossServer.ts';
import { MgrRankShow } from './MgrRankShow.ts';

const { RankEm_ZhanLi, RankEm_Lev, RankEm_Wei, RankEm_Mo } = RankEm;

export class RankEntranManager extends MgrCmn<paihang1UI> {
  static getMe = once(() => new RankEntranManager(paihang1UI));
  /** Boards with something to claim. */
  #waiting: ReadonlySet<number> = new Set();
  override on = this.msgs({
    '2.47': () => this.sendRankRedHotMsg(),
    /** Boards are asked about, kinds of achievements are the answer. */
    '28.8': ({ chartachtypes: kinds }) => {
      this.#waiting = new Set(rows(TblRankAch).flatMap(({ type, rankType }) => (kinds.includes(type) ? rankType : [])));
      const among = (from: number, to: number) => [...this.#waiting].some((board) => board >= from && board <= to);
      this.dot(kinds.length > 0, 'RedEm_PH_1');
      this.dot(among(RankEm_ZhanLi, RankEm_Lev), 'RedEm_PH_2');
      this.dot(among(RankEm_Wei, RankEm_Mo), 'RedEm_Rank6');
      MgrRankShow.getMe().ProcRDByType(this.#waiting);
    },
    UIE_CJCanGet: () => this.sendRankRedHotMsg(),
  });
  override tap = this.taps({
    btnRank1: () => MgrRankShow.getMe().OnByMain(1),
    btnRank2: () => MgrRankShow.getMe().OnByMain(2),
    btnRank3: () => CrossServer.getMe().openWithIndex(0),
  });
  sendRankRedHotMsg() {
    const chartachtypes = rows(TblRank).flatMap(({ type, index }) => (index === 1 || index === 2 ? type : []));
    if (chartachtypes.length) send('28.8', { chartachtypes });
  }
  getRankTypeArr(): Record<number, number> {
    return Object.fromEntries([...this.#waiting].map((board) => [board, 1]));
  }
  override CanOpen() {
    this.sendRankRedHotMsg();
    return mayEnter(FunctionID.FID_Rank);
  }
}
