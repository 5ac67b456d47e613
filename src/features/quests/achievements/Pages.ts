// A page of the achievements' window: lists behind tabs of their own, which wear red dots.
import { type Image, type List, type RedType, type Tab, TabPage } from '#kit';

export abstract class Pages<U extends object, R> extends TabPage<U> {
  override on = this.msgs({ UChengJiuInfo: () => this.#changed() });
  /** Lit on the tab of the page. */
  protected abstract readonly type: RedType;
  /** Its tabs, their dots, and the list below them. */
  protected abstract get parts(): { bar: Tab; dots: readonly (Image | undefined)[]; list: Pick<List<R>, 'array' | 'scrollTo'> };
  /** What stands behind each tab. */
  abstract pages(): readonly (readonly R[])[];
  /** Whether something is to be done with a record. */
  protected abstract waits(record: R): boolean;

  /** Whether the page itself wears a red dot. */
  protected lit() {
    return this.pages().some((page) => page.some((record) => this.waits(record)));
  }

  #changed() {
    this.dot(this.lit(), this.type);
    this.Redraw();
  }
  override InitLay() {
    const { bar, list } = this.parts;
    bar.selectHandler = () => {
      this.DrawUI();
      list.scrollTo(0);
    };
  }
  override BeforeTurnOn() {
    const pages = this.pages();
    const due = pages.findIndex((page) => page.some((record) => this.waits(record)));
    this.parts.bar.selectedIndex = Math.max(0, due < 0 ? pages.findIndex((page) => page.length) : due);
  }
  override DrawUI() {
    const { bar, dots, list } = this.parts;
    const pages = this.pages();
    list.array = pages[bar.selectedIndex] ?? [];
    for (const [i, dot] of dots.entries()) if (dot) dot.visible = pages[i]?.some((record) => this.waits(record)) ?? false;
  }
}
