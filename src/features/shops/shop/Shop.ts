// Any shop, as the player sees it.
import type { shop4UI } from '#gen/ui';
import { FeatureUtils, LeftStr, MgrCmn, showFigure, typeOut } from '#kit';
import { type Counter, drawCounter, secondsTo } from './counter.ts';

const KEEPER = 500021;
const GREETING = '欢迎光临，看看今天需要些什么？';
/** Any shop: it draws again whenever the player has bought something, or has more or less to pay with. */
export abstract class Shop<U extends Omit<shop4UI, 'title'>> extends MgrCmn<U> {
  #resets = this.clock(({ labTime }: Partial<U>) => [labTime], LeftStr);
  #free = this.clock(
    ({ labTimeFree }: Partial<U>) => [labTimeFree],
    LeftStr,
    (left) => left > 0 || (this.counter.refresh?.nextFree && this.Redraw()), // one more is there
  );
  override onOpen = this.whileOpen({
    shopChanged: () => this.Redraw(),
    ownedChanged: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
    UIE_VipLevChange: () => this.Redraw(),
  });
  protected abstract get counter(): Counter;
  override InitLay() {
    showFigure(this.ui.boxModel, FeatureUtils.getUIModel(KEEPER));
  }
  override Opened() {
    typeOut(this.ui.labWords, GREETING);
  }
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
