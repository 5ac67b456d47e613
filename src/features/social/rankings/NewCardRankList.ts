// Who stands where.
import type { CmdIn } from '#gen/net';
import {
  Cmd,
  cell,
  EntityCard,
  GlobalData,
  LT,
  levelAndPower,
  MgrCmn,
  once,
  RankEm,
  RankWindow,
  send,
  showHero,
  showRankRow,
  stageMgr,
} from '#kit';
import type { HeroEntry } from './MgrRankShow.ts';

/** Who has come farthest with the heroes on trial. */
export class NewCardRankList extends MgrCmn {
  static getMe = once(() => new NewCardRankList());
  /** Shows it to whoever has asked, and not gone elsewhere since. */
  #show: ((...board: Parameters<RankWindow['open']>) => void) | undefined;
  /**
   * The player's own floor as last pushed. It is shown even when he is not among the entries.
   */
  #cleared = 0;
  override on = this.msgs({
    '16.2': (ranking) => this.SyncRank(ranking),
    '28.107': ({ nIndex }) => {
      this.#cleared = nIndex;
    },
  });
  /**
   * Opens nothing yet: it keeps a callback for the answer and asks for the board, and RankWindow
   * opens when SyncRank gets it.
   */
  override TurnOn() {
    this.#show = stageMgr.uponAnswer((board) => void RankWindow.getMe().open(board));
    send(Cmd.ranking, { _type: RankEm.RankEm_HD_CardShiLian });
    return true;
  }
  SyncRank({ _type: type, retmsgValid, info }: CmdIn['16.2']) {
    const show = this.#show;
    // Answers for other boards, invalid ones, and those nobody waits for are dropped; a wrong one
    // leaves the callback waiting.
    if (!show || type !== RankEm.RankEm_HD_CardShiLian || !retmsgValid) return;
    // Forgotten before use, so a second answer does not open the window again.
    this.#show = undefined;
    const told = (floor: number) => `${floor}层`;
    const entries = info.map((entry, n) => {
      return { ...entry, type, rank: n + 1, text: told(entry.dwValue), more: levelAndPower(entry.dwLevel, entry.dwValue2) };
    });
    const rank = entries.find(({ guid }) => guid === GlobalData.Only64ID)?.rank ?? 0;
    // For a player without a rank, the last spread adds the "not ranked" text; with one, it
    // spreads false, which adds nothing.
    show({
      title: '英雄试炼排行',
      caption: LT('层数'),
      entries,
      own: {
        rank,
        val: told(this.#cleared),
        more: levelAndPower(GlobalData.MyLev(), GlobalData.GetFScore()),
        ...(!rank && { text: LT('未上榜#100430') }),
      },
    });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RankCardCell: HeroEntry;
    CardRankGrid: EntityCard;
  }
}
cell('CardRankGrid', (k, hero, self) => showHero(k, hero, self));
cell('RankCardCell', (k, entry, self) => {
  const { cardInfo: hero, guid: userOnlyId = 0, type: nType } = entry;
  showRankRow(k, entry, self);
  k.card.dataSource = hero && new EntityCard({ cardid: hero.itemid, lev: hero.itemcount });
  // The answer, 16.13, is handled by MgrRankShow, which shows the hero while its window is open.
  k.card.ui.icon.tap = () => send(Cmd.campRanking, { nType, userOnlyId });
});
