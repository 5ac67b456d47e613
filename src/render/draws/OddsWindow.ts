// The window that tells what a pool holds, and how likely each of it is.
import { drawOddsUI } from '#gen/ui';
import { html, type Words } from '../../engine/markup.ts';
import { once } from '../../frame/once.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { showReward } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';

/** So many of an item, drawn in `chance` of a hundred draws. */
export interface Chance {
  readonly id: number;
  readonly cnt?: number;
  readonly chance: number;
}
/** What belongs together, under one title. */
export interface Shelf {
  readonly title?: Words;
  readonly prizes: readonly Chance[];
}
/** What one tab shows. */
export interface OddsPage {
  readonly name: string;
  readonly shelves: readonly Shelf[];
}
declare module '#gen/ui' {
  interface CellRecords {
    OddsShelf: Shelf;
    ChanceGrid: Chance;
  }
}

export class OddsWindow extends MgrCmn<drawOddsUI> {
  static getMe = once(() => new OddsWindow(drawOddsUI));
  override cfg = { free: true };
  #pages: readonly OddsPage[] = [];

  /** One page needs no tabs. */
  open(pages: readonly OddsPage[], at = 0) {
    this.#pages = pages;
    if (!this.TurnOn()) return;
    const { tabPools } = this.ui;
    tabPools.labels = pages.map(({ name }) => name);
    tabPools.visible = pages.length > 1;
    tabPools.selectedIndex = -1;
    tabPools.selectedIndex = at;
  }
  override InitLay() {
    this.ui.listShelves.uneven = true;
    this.ui.tabPools.selectHandler = (at) => {
      const shelves = this.#pages[at]?.shelves.filter(({ prizes }) => prizes.length) ?? [];
      this.ui.listShelves.array = shelves;
      this.ui.listShelves.scrollTo(0);
      this.ui.imgNull.visible = !shelves.length;
      fitSnugly(this);
    };
  }
}
/** As high as its prizes need. */
cell('OddsShelf', (k, { title, prizes }, self) => {
  const { listPrizes: list, htmlTitle } = k;
  const lines = Math.ceil(prizes.length / list.across);
  htmlTitle.html = html`${title ?? ''}`;
  htmlTitle.visible = title !== undefined;
  list.y = title === undefined ? 0 : htmlTitle.height;
  list.height = lines * list.pitch;
  list.array = prizes;
  self.height = list.y + list.height;
});
const inPercent = (chance: number) => `${+chance.toFixed(3)}%`;
cell('ChanceGrid', (k, { id, cnt = 1, chance }, self) => {
  showReward({ ctn: k.ctn, name: k.name }, { id, cnt }, self);
  k.oppo.text = inPercent(chance);
});
