// What the places of a season's end win, in both lists of a group of players.
import { TplWargodBattle } from '#gen/tables';
import { wushentanzi3UI } from '#gen/ui';
import { MgrCmn, once, rows } from '#kit';

/** Rows count places backwards: the champion has this one. */
const FIRST = 6;
/** Places from the third on have words. */
const WORDS = 4;

export class TipCyBattleRewards extends MgrCmn<wushentanzi3UI> {
  static getMe = once(() => new TipCyBattleRewards(wushentanzi3UI));
  override cfg = { free: true, hideSheildTip: true };
  #group = 0;
  open(group: number) {
    this.#group = group;
    return this.TurnOn();
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
  }
  override DrawUI() {
    const { tabType, listRank } = this.ui;
    listRank.array = rows(TplWargodBattle, { bType: this.#group, gType: tabType.selectedIndex === 1 ? 1 : 0 }).map(
      ({ rank, desc, rwd: rwds }) => {
        const place = FIRST + 1 - rank;
        return place > 0 && place < 3 ? { rank: place, rwds } : { rank: WORDS, rankDesc: desc, rwds };
      },
    );
  }
}
