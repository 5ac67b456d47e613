// The shops as the player sees them: one by itself, heroes by their camps, or all with their departments.
import { TblShop, TplRandShop } from '#gen/tables';
import { shop3UI, shop4UI, shopUI } from '#gen/ui';
import {
  CardCampType,
  cell,
  FeatureUtils,
  FunctionID,
  GlobalRef,
  isUnlocked,
  LeftStr,
  LT,
  MgrCmn,
  mayEnter,
  once,
  rows,
  showFigure,
  typeOut,
} from '#kit';
import { type Counter, drawCounter, RARE, secondsTo } from './counter.ts';
import { campShop, fixedShop, GEMS } from './fixed.ts';
import { RandomShops } from './random.ts';

/** Departments that are only reached from elsewhere, or have a page of their own. */
const APART = [0, 7, 10, 13];
/** Shops by the tabs of the window. */
const TABS = [0, 1, 2, 3, 4, RARE];
const KEEPER = 500021;
const GREETING = '欢迎光临，看看今天需要些什么？';

/** Any shop: it draws again whenever the player has bought something, or has more or less to pay with. */
abstract class Shop<U extends Omit<shop4UI, 'title'>> extends MgrCmn<U> {
  /**
   * The label is looked up through Partial<U>, as a page's type need not guarantee it; the clock
   * then gets undefined in the list.
   */
  #resets = this.clock(({ labTime }: Partial<U>) => [labTime], LeftStr);
  #free = this.clock(({ labTimeFree }: Partial<U>) => [labTimeFree], LeftStr);
  /**
   * What can be bought depends on goods, means, level and VIP level, so a change of any of them
   * while the window is open draws the whole page again.
   */
  override onOpen = this.whileOpen({
    shopChanged: () => this.Redraw(),
    UIE_URes: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
    UIE_VipLevChange: () => this.Redraw(),
  });
  /**
   * Read anew at each draw, so a subclass derives it from its current selection and has no copy to
   * keep in step.
   */
  protected abstract get counter(): Counter;
  /**
   * Both clocks are started again at each draw, even when their box is hidden, so that none goes
   * on counting for the shop shown before.
   */
  override DrawUI() {
    const { counter, ui } = this;
    const { resets, refresh } = counter;
    drawCounter(ui, counter);
    ui.boxResets.visible = Boolean(resets);
    ui.boxFree.visible = Boolean(refresh?.nextFree);
    this.#resets.run(secondsTo(resets));
    this.#free.run(secondsTo(refresh?.nextFree));
  }
}
export class TipShop extends Shop<shop4UI> {
  static getMe = once(() => new TipShop(shop4UI));
  override cfg = { free: true, hideSheildTip: true };
  #shop: () => Counter = () => fixedShop(0);
  /**
   * Takes a function instead of a finished counter, because each redraw asks again and must get
   * the state after a purchase. The view goes back to its start before the shop is replaced; on
   * the first opening there may be no view yet.
   */
  openShop(shop: () => Counter) {
    this.view?.rewind();
    this.#shop = shop;
    return this.TurnOn();
  }
  protected override get counter() {
    return this.#shop();
  }
  override DrawUI() {
    super.DrawUI();
    this.ui.title.text = this.counter.name + LT('商店');
  }
}
export class CampShop extends Shop<shop3UI> {
  static getMe = once(() => new CampShop(shop3UI));
  override cfg = { free: true };
  override InitLay() {
    this.ui.tabShop.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabShop.selectedIndex = 0;
  }
  protected override get counter() {
    // The order of the tabs must match CAMPARRAY; an index outside it, such as -1 for no
    // selection, falls back to camp 0.
    return campShop(CardCampType.CardCampType_CAMPARRAY[this.ui.tabShop.selectedIndex] ?? 0);
  }
}
interface Department {
  sub: number;
  name: string;
}
declare module '#gen/ui' {
  interface CellRecords {
    ShopTab: Department;
  }
}
cell('ShopTab', (k, { name }) => {
  k.name.text = k.chosen.text = name;
});
export class ShopWindow extends Shop<shopUI> {
  static getMe = once(() => new ShopWindow(shopUI));
  /**
   * Same order as the rows of listPoint, whose selected index is looked up here. Both must be
   * replaced together.
   */
  #departments: readonly Department[] = [];
  /** The tab that is shown; another one may refuse to open. */
  #open = 0;
  get #type() {
    return TABS[this.ui.tabShop.selectedIndex] ?? 0;
  }
  override tap = this.taps({
    btnFashion: () => GlobalRef.s_FashionShop?.TurnOn(),
    btnDaily: () => GlobalRef.LayTequanFuli?.TurnOn(),
  });
  override InitLay() {
    const { tabShop, boxPoint, listPoint, boxModel } = this.ui;
    showFigure(boxModel, FeatureUtils.getUIModel(KEEPER));
    // A locked gem tab puts the selection back to the last accepted one and leaves departments and
    // goods alone. That is why #open is set only after the check.
    tabShop.selectHandler = () => {
      if (this.#type === GEMS && !mayEnter(FunctionID.FID_SysGem)) {
        tabShop.selectedIndex = this.#open;
        return;
      }
      this.#open = tabShop.selectedIndex;
      this.#departments = this.#find();
      // With nothing selected, no old index can point into the new departments while the list is
      // swapped; then the first one is chosen.
      listPoint.selectedIndex = -1;
      listPoint.array = this.#departments;
      boxPoint.visible = this.#departments.length > 1;
      listPoint.selectedIndex = 0;
      this.Redraw();
    };
    listPoint.selectHandler = () => this.Redraw();
  }
  /**
   * Department 0 and shops that RandomShops does not have are dropped from the random rows. The
   * map keeps one entry for each number, and fixed rows come last, so their name wins: random 2
   * "A" and fixed 2 "B" give one department 2 "B".
   */
  #find() {
    const type = this.#type;
    const fixed = rows(TblShop, { type }).flatMap(({ ptTab: sub, ptTabName: name, wxBlock, func }) =>
      wxBlock || APART.includes(sub) || !isUnlocked(func) ? [] : { sub, name },
    );
    const random = rows(TplRandShop, { type2: type }).flatMap(({ ptTab: sub, tabName: name }) =>
      sub && RandomShops.getMe().shop(type, sub) ? { sub, name } : [],
    );
    return [...new Map([...random, ...fixed].map((one) => [one.sub, one])).values()].sort((a, b) => a.sub - b.sub);
  }
  override Opened() {
    this.ui.tabShop.selectedIndex = 0;
    typeOut(this.ui.labWords, GREETING);
  }
  protected override get counter() {
    // A random shop goes before a fixed one with the same number. Without a selected department
    // the number is -1.
    const sub = this.#departments[this.ui.listPoint.selectedIndex]?.sub ?? -1;
    return RandomShops.getMe().shop(this.#type, sub) ?? fixedShop(this.#type, sub);
  }
  override DrawUI() {
    super.DrawUI();
    this.ui.btnFashion.visible = this.#type === 3;
    this.ui.btnDaily.visible = this.#type === RARE;
  }
}
