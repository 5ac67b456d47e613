// Where the player is at home: the chat of his city follows it.
import { TblCityChat } from '#gen/tables';
import { suozaidiUI } from '#gen/ui';
import { cell, once, rows, TipsCmn } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    CityBox: { name: string };
  }
}
cell('CityBox', (k, { name }) => {
  k.name.text = name;
});

/**
 * The window's data is the callback itself, which gets the id of the chosen city's row before the
 * window closes.
 */
export class AreaTip extends TipsCmn<suozaidiUI, (area: number) => void> {
  static getMe = once(() => new AreaTip(suozaidiUI));
  choose(then: (area: number) => void) {
    this.open(then);
  }
  override InitLay() {
    const { listProvince, listCity } = this.ui;
    // The Set keeps each province once, in the order of the table, so an index in the list is also
    // an index here.
    const provinces = [...new Set(rows(TblCityChat).map(({ province }) => province))];
    const cities = () => rows(TblCityChat, { province: provinces[listProvince.selectedIndex] ?? '' });
    listProvince.array = provinces.map((name) => ({ name }));
    listProvince.selectHandler = () => {
      // Cleared before the new cities come in, so that no choice is carried over from the former
      // province. Index -1 finds no city, and the handler below then does nothing.
      listCity.selectedIndex = -1;
      listCity.array = cities().map(({ city }) => ({ name: city }));
    };
    listCity.selectHandler = (n) => {
      const area = cities()[n];
      if (!area) return;
      this.m_Data?.(area.id);
      this.TurnOff();
    };
    // Comes last, when the handlers that fill the cities are in place.
    listProvince.selectedIndex = 0;
  }
  override Draw() {
    this.ui.listCity.selectedIndex = -1;
  }
}
