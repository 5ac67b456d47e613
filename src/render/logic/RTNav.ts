// A tab bar whose tabs open pages of its window, one at a time.
import type { Tab } from '../../engine/controls.ts';
import type { Slots } from '../../frame/GlobalRef.ts';

/** Where a page stands: a box of its father's window, and its tab there. */
export interface Place {
  father: keyof Slots;
  box: string;
  bar?: string;
  index?: number;
}
export interface Page {
  readonly place?: Place | undefined;
  readonly isOpen: boolean;
  TurnOn(): boolean;
  TurnOff(): void;
}

export class RTNav {
  #shown: Page | undefined;
  constructor(
    readonly bar: Tab,
    readonly pages: readonly Page[],
  ) {
    bar.selectHandler = (index) => this.#select(index);
  }
  /** Shows the tab of a page that was opened by itself. */
  checkTabIndex({ place }: Page) {
    this.bar.selectedIndex = place?.index ?? -1;
  }
  /** The window was opened by itself: shows the first page that opens. */
  start() {
    for (const page of this.pages) {
      if (this.#shown) return;
      this.checkTabIndex(page);
    }
  }
  end() {
    this.bar.selectedIndex = -1;
  }
  #select(index: number) {
    const before = this.#shown,
      page = this.pages.find((p) => p.place?.index === index);
    if (page === before) return;
    if (page && !page.isOpen && !page.TurnOn()) this.bar.selectedIndex = before?.place?.index ?? -1;
    else {
      this.#shown = page;
      before?.TurnOff();
    }
  }
}
