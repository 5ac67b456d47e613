// The hall of mini games. Each has a page there, by its number.
import { TblGGGame } from '#gen/tables';
import { youxidatingUI } from '#gen/ui';
import { cell, FlowTextUtils, LT, lockText, MgrCmn, once, rows, set, sorted } from '#kit';

export class MgrGameCenter extends MgrCmn<youxidatingUI> {
  static getMe = once(() => new MgrGameCenter(youxidatingUI));
  /**
   * Filled by the games themselves through RegGame; a second page under the same number replaces
   * the first.
   */
  readonly #games = new Map<number, Pick<MgrCmn, 'TurnOn' | 'fun'>>();
  override on = this.msgs({ LoadingStage1Comp: () => this.homeBtn(91, true) });

  RegGame(game: number, page: Pick<MgrCmn, 'TurnOn' | 'fun'>) {
    this.#games.set(game, page);
  }
  OpGame(game: number) {
    const page = this.#games.get(game);
    if (!page) return FlowTextUtils.message(LT('无#100398'));
    // The page is turned on before its lock is looked at, so a locked game is shown together with
    // the reason. An empty reason hides the label.
    page.TurnOn();
    const why = lockText(page.fun);
    set(this.ui.labWhy, { text: why, visible: why !== '' });
  }
  override InitLay() {
    const { listTab } = this.ui;
    // Closed sets the index to -1, where no item is selected, so the handler has to check for one.
    listTab.selectHandler = () => listTab.selectedItem && this.OpGame(listTab.selectedItem.id);
    listTab.array = sorted(rows(TblGGGame), ({ sort }) => -sort);
  }
  override Opened() {
    this.ui.listTab.selectedIndex = 0;
  }
  override Closed() {
    // Setting 0 in Opened is then a change of selection again.
    this.ui.listTab.selectedIndex = -1;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    GGGameTab: TblGGGame;
  }
}
cell('GGGameTab', (k, { btnRes, name }) => {
  k.icon.skin = btnRes;
  k.name.text = name;
  k.dot.visible = false;
});
