// A tab bar whose tabs open pages of its window, one at a time.
import type { Tab } from '../../engine/controls.ts';

export interface Page {
  readonly tabIndex: number | undefined;
  readonly isOpen: boolean;
  /** Whether its tab is there at all. */
  readonly offered: boolean;
  TurnOn(): boolean;
  TurnOff(): void;
}

export class RTNav {
  #shown: Page | undefined;
  /** The tab that is in force; the bar shows another one while that is being asked. */
  #index = -1;
  /** `bare` is asked for tabs that have no page, and may refuse them. */
  constructor(
    readonly bar: Tab,
    readonly pages: () => readonly Page[],
    readonly bare: (index: number) => boolean,
  ) {
    bar.on('change', () => this.#select(bar.selectedIndex));
  }
  get page() {
    return this.#shown;
  }
  /** A page has opened: its tab is the chosen one, and the page before it closes. */
  checkTabIndex(page: Page) {
    this.#settle(page.tabIndex ?? -1, page);
  }
  /** Hides the tabs of pages that are not on offer; while none is chosen, chooses the first that lets the player in. */
  refresh() {
    const { items } = this.bar;
    for (const { tabIndex = -1, offered } of this.pages()) if (items[tabIndex]) items[tabIndex].visible = offered;
    if (this.#shown?.offered === false) this.end();
    const withPage = this.pages().flatMap(({ tabIndex }) => tabIndex ?? []),
      candidates = [...items.keys()].filter((n) => items[n]?.visible && (n === 0 || withPage.includes(n)));
    for (const index of candidates) if (this.#index < 0) this.bar.selectedIndex = index;
  }
  end() {
    this.#settle(-1, undefined);
  }

  #select(index: number) {
    if (index === this.#index) return;
    const page = this.pages().find((p) => p.tabIndex === index);
    if (index < 0 || (page ? page.TurnOn() : this.bare(index))) this.#settle(index, page);
    else this.bar.selectedIndex = this.#index;
  }
  #settle(index: number, page: Page | undefined) {
    const before = this.#shown;
    [this.#index, this.#shown] = [index, page];
    this.bar.selectedIndex = index;
    if (before !== page) before?.TurnOff();
  }
}
