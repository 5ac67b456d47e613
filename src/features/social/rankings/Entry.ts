// The door to all rankings, and what their achievements have waiting.
import { TblRank, TblRankAch } from '#gen/tables';
import { paihang1UI } from '#gen/ui';
import { Cmd, FunctionID, MgrCmn, mayEnter, once, RankEm, rows, send } from '#kit';
import { CrossServer } from './CrossServer.ts';
import { MgrRankShow } from './MgrRankShow.ts';

/** Boards whose achievements light the first two doors, and the kind of those of the trial tower, which its own ranking shows. */
const OF_PLAYERS = [RankEm.RankEm_ZhanLi, RankEm.RankEm_Lev];
const OF_HEROES = [RankEm.RankEm_Wei, RankEm.RankEm_Shu, RankEm.RankEm_Wu, RankEm.RankEm_QunXiong, RankEm.RankEm_Shen, RankEm.RankEm_Mo];
const OF_TOWER = 2;

export class RankEntranManager extends MgrCmn<paihang1UI> {
  static getMe = once(() => new RankEntranManager(paihang1UI));
  override on = this.msgs({
    '2.47': () => this.sendRankRedHotMsg(),
    '28.8': ({ chartachtypes }) => this.#mark(chartachtypes),
    UIE_CJCanGet: () => this.sendRankRedHotMsg(),
  });
  override tap = this.taps({
    btnRank1: () => MgrRankShow.getMe().OnByMain(1),
    btnRank2: () => MgrRankShow.getMe().OnByMain(2),
    btnRank3: () => CrossServer.getMe().openWithIndex(0),
  });
  /** Asks which kinds of achievements have something to claim. The question names boards, the answer those kinds. */
  sendRankRedHotMsg() {
    const boards = rows(TblRank).flatMap(({ type, index }) => (index === 1 || index === 2 ? type : []));
    if (boards.length) send(Cmd.rankingDots, { chartachtypes: boards });
  }
  #mark(kinds: readonly number[]) {
    const boards = new Set(rows(TblRankAch).flatMap(({ type, rankType }) => (kinds.includes(type) ? rankType : [])));
    const isMarked = (board: number) => boards.has(board);
    this.dot([...OF_PLAYERS, ...OF_HEROES].some(isMarked), 'RedEm_PH_1');
    this.dot(OF_PLAYERS.some(isMarked), 'RedEm_PH_2');
    this.dot(OF_HEROES.some(isMarked), 'RedEm_Rank6');
    this.dot(kinds.includes(OF_TOWER), 'RedEm_TowerRank');
    MgrRankShow.getMe().ProcRDByType(boards);
  }
  override CanOpen() {
    this.sendRankRedHotMsg();
    return mayEnter(FunctionID.FID_Rank);
  }
}
