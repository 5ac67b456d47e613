// Where things come from, and what players often ask. One entry at a time tells more.
import { HelperTbl } from '#gen/tables';
import type { bianqiang2UI, bianqiang3UI } from '#gen/ui';
import { rows, TabPage } from '#kit';

export abstract class Answers<U extends bianqiang2UI | bianqiang3UI> extends TabPage<U> {
  protected abstract readonly type: number;
  protected open: HelperTbl | undefined;
  override DrawUI() {
    const entries = rows(HelperTbl, { type: this.type });
    this.ui.listIns.array = entries.map((tpl, n) => ({ tpl, open: tpl === this.open, toggle: () => this.#toggle(tpl, n) }));
  }
  #toggle(tpl: HelperTbl, n: number) {
    this.open = tpl === this.open ? undefined : tpl;
    this.DrawUI();
    if (this.open) this.ui.listIns.tweenTo(n);
  }
}
