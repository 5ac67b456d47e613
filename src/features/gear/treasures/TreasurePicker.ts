// The player chooses a spirit treasure: one that he has, or a kind that he would like to have.
import { lingbaozhihuan1UI } from '#gen/ui';
import { CardCampType, campTabs, cell, type EntityItem, once, showIcon, TipsCmn } from '#kit';
import { baseOf, heroOf } from './treasures.ts';

interface Choice {
  title: string;
  /**
   * A function, so that each redraw offers what is there at that time.
   */
  offer(): readonly EntityItem[];
  /** Whether a hero wears it. */
  worn?(item: EntityItem): boolean;
  choose(item: EntityItem): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    TreasureChoice: { item: EntityItem; worn: boolean; tap(): void };
  }
}
cell('TreasureChoice', (k, { item, worn, tap }, self) => {
  showIcon(k.ctn, item);
  k.name.text = (item.baseInfo?.name ?? '') + (item.param1 ? `+${item.param1}` : '');
  // A worn treasure is marked and its icon turns gray, but it can still be tapped.
  k.team.visible = k.ctn.gray = worn;
  self.tap = tap;
});

export class TreasurePicker extends TipsCmn<lingbaozhihuan1UI, Choice> {
  static getMe = once(() => new TreasurePicker(lingbaozhihuan1UI));
  /**
   * Stands for all camps until InitLay replaces it with the reader of the tabs.
   */
  #camp = () => CardCampType.CardCampType_ALL as number;
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override InitLay() {
    this.#camp = campTabs(this.ui.tabType, () => this.Redraw());
  }
  override BeforeTurnOn() {
    this.ui.tabType.selectedIndex = 0;
  }
  override Draw({ title, offer, worn, choose }: Choice) {
    const { ui } = this;
    const camp = this.#camp();
    // A treasure with a hero of its own is filed under the camp of that hero, another under the
    // camp in its own row.
    const shown = offer().filter((item) => camp === CardCampType.CardCampType_ALL || (heroOf(item) ?? baseOf(item))?.camp === camp);
    ui.labTitle.text = title;
    ui.imgNil.visible = !shown.length;
    ui.listBag.array = shown.map((item) => ({
      item,
      worn: worn?.(item) ?? false,
      tap: () => {
        // The picker is closed before the choice is passed on, so choose can open something else.
        this.TurnOff();
        choose(item);
      },
    }));
  }
}
