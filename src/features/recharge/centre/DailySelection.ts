// Packs that are picked anew each day.
import { TplChoiceness } from '#gen/tables';
import { chongzhizi1UI } from '#gen/ui';
import { buy, GlobalData, once, rows } from '#kit';
import { order, PRIVILEGES, priceOf } from './choiceness.ts';
import { Holdings } from './Holdings.ts';
import { RechargePage } from './MgrRechargeMain.ts';

/** Packs that are picked anew each day; one of them holds the others. */
export class DailySelection extends RechargePage<chongzhizi1UI> {
  static getMe = once(() => new DailySelection(chongzhizi1UI, 'btnDaily'));
  /**
   * Holdings raises this after it has replaced its packs, so the redraw reads the new counts.
   */
  override on = this.msgs({ mrjxchange: () => this.Redraw() });
  /** How often each was bought, by its row. */
  get jxInfo(): Readonly<Record<number, { index: number; count: number }>> {
    return Object.fromEntries([...Holdings.getMe().packs].map(([index, { totalbuytimes: count = 0 }]) => [index, { index, count }]));
  }
  get #goods() {
    // A pack without a day has no end; one with day 7 is still offered on the server's seventh day
    // and gone on the eighth.
    return rows(TplChoiceness).filter(({ type, day }) => type !== PRIVILEGES && (!day || day >= GlobalData.SvrOpenDay));
  }
  get #bundle() {
    return this.#goods.find(({ contain }) => contain.length > 1);
  }
  override DrawUI() {
    const bundle = this.#bundle;
    const { jxInfo } = this;
    // A limit of 0 counts as one purchase, and the result does not fall below 0.
    const left = ({ index, limit }: TplChoiceness) => Math.max(0, (limit || 1) - (jxInfo[index]?.count ?? 0));
    // Told apart by identity, so rows must hand out the same objects on every call.
    const listed = this.#goods.filter((tpl) => tpl !== bundle);
    this.ui.listItem.array = listed.map((tpl) => ({ tpl, left: left(tpl) }));
    this.ui.boxAll.visible = bundle !== undefined;
    if (!bundle) return;
    // One pack bought singly closes the bundle, whatever its own limit leaves.
    const single = listed.some(({ index }) => jxInfo[index]?.count);
    this.ui.listAll.array = bundle.rwd;
    buy(this.ui.btnAll, { price: `${bundle.name} ${priceOf(bundle)}`, left: single ? 0 : left(bundle) }, () => order(bundle));
    // Must follow buy, which draws the button, and only replaces the label when the bundle itself
    // could still have been bought.
    if (single && left(bundle)) this.ui.btnAll.label = '今日已单独购买';
  }
}
