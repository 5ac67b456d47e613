// A tab bar whose tabs open pages of its window, one at a time.
import type { Button, Tab } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';

/** So faint is a tab that is still closed to the player. */
const LOCKED = 0.5;

export interface Page {
  /** Its tab, by place or by tag. */
  readonly tab: number | string | undefined;
  readonly isOpen: boolean;
  /** Whether its tab is there at all. */
  readonly offered: boolean;
  CanOpen(): boolean;
  TurnOn(asTab?: boolean): boolean;
  TurnOff(): void;
}

export class RTNav {
  /** The tag of each tab, in bars whose tabs come and go or change places. */
  tags: readonly string[] = [];
  #shown: Page | undefined;
  #strip: readonly { tag: string; button: Button }[] = [];
  /** The tab that is in force; the bar shows another one while that is being asked. */
  #index = -1;
  /** `bare` is asked for tabs that have no page, and may refuse them. */
  constructor(
    readonly bar: Tab,
    readonly pages: () => readonly Page[],
    readonly bare: (index: number) => boolean,
    readonly isOpen: () => boolean,
  ) {
    bar.on('change', () => this.#select(bar.selectedIndex));
  }
  get page() {
    return this.#shown;
  }
  selectByTag(tag: string) {
    if (this.tags.includes(tag)) this.bar.selectedIndex = this.tags.indexOf(tag);
  }
  /**
   * Makes these buttons of the scene the tabs: those that are not named hide, with their dots; so do those whose pages are not on offer.
   * The page that is shown stays, if its tab does.
   */
  showTabs(tabs: readonly { tag: string; button: Button }[]) {
    this.#strip = tabs;
    this.#showStrip();
  }
  #showStrip() {
    const tabs = this.#strip.filter(({ tag }) => {
      const own = this.pages().filter((page) => page.tab === tag);
      return !own.length || own.some((page) => page.offered);
    });
    if (tabs.map(({ tag }) => tag).join() === this.tags.join()) return;
    const chosen = this.tags[this.#index];
    this.tags = tabs.map(({ tag }) => tag);
    this.bar.show(tabs.map(({ button }) => button));
    const index = chosen === undefined ? -1 : this.tags.indexOf(chosen);
    this.#settle(index, index < 0 ? undefined : this.#shown);
  }
  /** A page has opened: its tab is the chosen one, and the page before it closes. */
  checkTabIndex(page: Page) {
    this.#settle(this.#indexOf(page), page);
  }
  /** Hides the tabs of pages that are not on offer, and greys those that are still locked: a tap tells why. While none is chosen, an open window chooses the first that lets the player in. */
  refresh() {
    if (this.#strip.length) this.#showStrip();
    const { items } = this.bar;
    for (const [n, item] of items.entries()) {
      const own = this.pages().filter((page) => this.#indexOf(page) === n);
      if (!own.length) continue;
      item.visible = own.some((page) => page.offered);
      const open = own.some((page) => page.offered && FlowTextUtils.silently(() => page.CanOpen()));
      set(item, { gray: !open, alpha: open ? 1 : LOCKED });
    }
    if (this.#shown?.offered === false) {
      const index = this.#index;
      this.end();
      if (items[index]?.visible) this.bar.selectedIndex = index; // another page takes its place
    }
    if (!this.isOpen()) return;
    const withPage = this.pages().map((page) => this.#indexOf(page));
    const candidates = [...items.keys()].filter((n) => items[n]?.visible && (n === 0 || withPage.includes(n)));
    candidates.find((index) => this.#index >= 0 || this.#offer(index));
  }
  end() {
    this.#settle(-1, undefined);
  }

  #indexOf({ tab = -1 }: Page) {
    return typeof tab === 'number' && !this.tags.length ? tab : this.tags.indexOf(String(tab));
  }
  #pageAt(index: number) {
    return this.pages().find((page) => page.offered && this.#indexOf(page) === index);
  }
  /** Chooses a tab that nobody has asked for: where it refuses, it does not say why. False when another one is to be tried. */
  #offer(index: number) {
    const page = this.#pageAt(index);
    const choose = () => {
      this.bar.selectedIndex = index;
    };
    if (!page) FlowTextUtils.silently(choose);
    else if (!FlowTextUtils.silently(() => page.CanOpen())) return false;
    else choose(); // it may lead to a fight that is still on
    return Boolean(page);
  }
  #select(index: number) {
    if (index === this.#index) return;
    const page = index < 0 ? undefined : this.#pageAt(index);
    if (index < 0 || (page ? page.TurnOn(true) : this.bare(index))) this.#settle(index, page);
    else this.bar.selectedIndex = this.#index;
  }
  #settle(index: number, page: Page | undefined) {
    const before = this.#shown;
    [this.#index, this.#shown] = [index, page];
    this.bar.selectedIndex = index;
    if (before !== page) before?.TurnOff();
  }
}
