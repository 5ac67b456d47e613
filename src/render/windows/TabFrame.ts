// Windows with a tab bar, and their pages. A window does not list its pages: each page names its window.
import type { Tab } from '../../engine/controls.ts';
import type { Scene } from '../../engine/scene.ts';
import { listen } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { notYet } from './entries.ts';
import { MgrCmn, type Named, type Place, windowOf } from './MgrCmn.ts';
import { type Page, RTNav } from './RTNav.ts';
import { stageMgr } from './UIStage.ts';

/** Where a page stands, and which tab of its window opens it: the one at a place, or the one with a tag. */
export type TabPlace = Place & ({ index: number } | { tag: string });
const allPages = once(() => new Set<Page & Pick<MgrCmn, 'master'>>());

/** Opens when its tab is chosen and `CanOpen` agrees. Opened directly, it opens its window on that tab. */
export abstract class TabPage<U extends object = object> extends MgrCmn<U> implements Page {
  readonly tab: number | string | undefined;
  constructor(scene: Scene<U>, place?: TabPlace) {
    super(scene, place);
    this.tab = place && ('tag' in place ? place.tag : place.index);
  }
  override boot() {
    allPages().add(this);
    super.boot();
  }
  /** Whether its tab is there at all; a tab that is only locked stays, and `CanOpen` says why. */
  get offered() {
    return true;
  }
  /** Where its tab has gone, what it has led to closes with it. */
  override replaced() {
    if (!this.offered) stageMgr.closeAbove(windowOf(this));
    super.replaced();
  }
  protected override cameOnStage() {
    const { master } = this;
    if (master instanceof TabFrame) master.nav?.checkTabIndex(this);
  }
}

/** Shows one page at a time; opened by itself, the first that lets the player in. It may be a page of another window. */
export abstract class TabFrame<U extends object = object> extends TabPage<U> {
  #nav: RTNav | undefined;
  readonly #bar: () => Tab;
  constructor(scene: Scene<U>, bar: Named<U, Tab>, place?: TabPlace) {
    super(scene, place);
    this.#bar = () => this.ui[bar] as Tab;
  }
  /** There as soon as the view is. */
  get nav() {
    const pages = () => [...allPages()].filter((page) => page.master === this);
    const openTab = (index: number) => this.#openTab(index);
    return this.view && (this.#nav ??= new RTNav(this.#bar(), pages, openTab, () => this.isOpen));
  }
  #openTab(index: number) {
    let opens = false;
    this.asks(this.#bar(), () => {
      opens = this.OpenTab(index);
    });
    return opens;
  }
  /** A tab without a page was chosen. A window that draws it by itself does so here, and answers true. */
  OpenTab(index: number): boolean {
    return notYet(this.#bar().items[index]?.label);
  }
  protected override cameOnStage() {
    super.cameOnStage();
    const { nav } = this;
    this.ending(() => nav?.end());
    this.ending(listen('UIE_MainPLev', () => nav?.refresh()));
  }
  protected override cameToSight() {
    this.nav?.refresh();
  }
}
