// All shops, with their departments.
import { TblShop, TplRandShop } from '#gen/tables';
import { shopUI } from '#gen/ui';
import { cell, FunctionID, GlobalRef, isUnlocked, mayEnter, once, rows } from '#kit';
import { RARE } from './counter.ts';
import { fixedShop, GEMS, goodsOf } from './fixed.ts';
import { RandomShops } from './random.ts';
import { Shop } from './Shop.ts';

/** Departments that are only reached from elsewhere, or have a page of their own. */
const APART = [0, 7, 10, 13];
/** Goods of these belong to no department. */
const WHOLE = [0, 10];
/** Shops by the tabs of the window. */
const TABS = [0, 1, 2, 3, 4, RARE];
interface Department {
  sub: number;
  name: string;
}
export class ShopWindow extends Shop<shopUI> {
  static getMe = once(() => new ShopWindow(shopUI));
  /**
   * In the same order as the rows of listPoint, because the selected index is used to look up the
   * department here.
   */
  #departments: readonly Department[] = [];
  /** The tab that is shown; another one may refuse to open. */
  #open = 0;
  /**
   * Falls back to the first shop while no tab is selected.
   */
  get #type() {
    return TABS[this.ui.tabShop.selectedIndex] ?? 0;
  }
  override tap = this.taps({
    btnFashion: () => GlobalRef.s_FashionShop.TurnOn(),
    btnDaily: () => GlobalRef.LayTequanFuli.TurnOn(),
  });
  /** At the shelf where this is sold, if it is. */
  openFor(item = 0) {
    // Opening comes first, since Opened decides which tabs are visible and resets the selection
    // that is changed below.
    if (!this.TurnOn()) return false;
    const { tabShop, listPoint, listItem } = this.ui;
    const sells =
      (type: number) =>
      ({ sub }: { sub: number }) =>
        goodsOf(type, sub).some(({ dwBaseId }) => dwBaseId === item);
    // Department 0 is added by hand because #find leaves it out, though its goods can be on the
    // shelf as well. A result of 0 or -1 keeps the first tab.
    const tab = TABS.findIndex((type, n) => tabShop.items[n]?.visible && [{ sub: 0 }, ...this.#find(type)].some(sells(type)));
    if (tab > 0) tabShop.selectedIndex = tab;
    // Relies on #turn having stored the departments of the tab chosen just above.
    const department = this.#departments.findIndex(sells(this.#type));
    if (department > 0) listPoint.selectedIndex = department;
    // Searches only the shelf now selected. An item that is not found still leaves the shop open,
    // and the result stays true.
    const ware = this.counter.wares.findIndex((one) => one.item.id === item);
    if (ware >= 0) listItem.reveal(ware);
    return true;
  }
  override InitLay() {
    super.InitLay();
    const { tabShop, listPoint } = this.ui;
    tabShop.selectHandler = () => {
      // A refused tab jumps back to the last one shown; #open still holds it because only #turn
      // updates it.
      if (this.#type === GEMS && !mayEnter(FunctionID.FID_SysGem)) {
        tabShop.selectedIndex = this.#open;
        return;
      }
      this.#turn();
    };
    listPoint.selectHandler = () => this.Redraw();
  }
  #turn() {
    const { tabShop, boxPoint, listPoint } = this.ui;
    this.#open = tabShop.selectedIndex;
    this.#departments = this.#find(this.#type);
    // Cleared first, so that choosing 0 below counts as a change even if the first department was
    // selected before.
    listPoint.selectedIndex = -1;
    listPoint.array = this.#departments;
    boxPoint.visible = this.#departments.length > 1;
    listPoint.selectedIndex = 0;
    this.Redraw();
  }
  #find(type: number) {
    const fixed = rows(TblShop, { type }).flatMap(({ ptTab: sub, ptTabName: name, wxBlock, func }) =>
      wxBlock || APART.includes(sub) || !isUnlocked(func) ? [] : { sub, name },
    );
    const random = rows(TplRandShop, { type2: type }).flatMap(({ ptTab: sub, tabName: name }) =>
      sub && RandomShops.getMe().shop(type, sub) ? { sub, name } : [],
    );
    // The table has a row for each of the goods, so departments repeat; the map keeps one per
    // number. Fixed ones come last and win: if both kinds have a department 2, the fixed name is
    // shown.
    return [...new Map([...random, ...fixed].map((one) => [one.sub, one])).values()].sort((a, b) => a.sub - b.sub);
  }
  /** Whether a shop with departments has an open one. */
  #sells(type: number) {
    // The second test also holds for a type with no rows in TblShop at all, so its tab is shown.
    return this.#find(type).length > 0 || rows(TblShop, { type }).every(({ ptTab }) => WHOLE.includes(ptTab));
  }
  /** Departments may have opened since the last time. */
  override Opened() {
    const { tabShop } = this.ui;
    super.Opened();
    for (const [n, tab] of tabShop.items.entries()) tab.visible = this.#sells(TABS[n] ?? 0);
    tabShop.selectedIndex = 0;
    // Called directly because the tab may already have been at 0, while the departments still have
    // to be looked up again.
    this.#turn();
  }
  protected override get counter() {
    // With no department the number is -1, which asks for the shop as a whole. A random shop takes
    // precedence over a fixed one.
    const sub = this.#departments[this.ui.listPoint.selectedIndex]?.sub ?? -1;
    return RandomShops.getMe().shop(this.#type, sub) ?? fixedShop(this.#type, sub);
  }
  override DrawUI() {
    super.DrawUI();
    this.ui.btnFashion.visible = this.#type === 3;
    this.ui.btnDaily.visible = this.#type === RARE;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    ShopTab: Department;
  }
}
cell('ShopTab', (k, { name }) => {
  k.selectBox.label = name;
});
