// The box that asks, or tells, before something goes on.
import { tongyongquerenkuang1UI } from '#gen/ui';
import { provide } from '#refs';
import { html, type Words } from '../../engine/markup.ts';
import { LT } from '../../utils/StrUtils.ts';
import { ShortStr } from '../windows/Countdown.ts';
import { layers } from '../windows/MgrStage.ts';
import { AskBox } from './AskBox.ts';

/** One that has begun still counts. */
const SECOND = 1000;
interface Asking {
  cancel?: (() => void) | undefined;
  title?: string | undefined;
  /** Words of the buttons. */
  ok?: string | undefined;
  no?: string | undefined;
  /** A second text below the first. */
  note?: Words;
  /** Seconds until the player may confirm. */
  wait?: number;
  /** There is nothing to choose. Such a box stands above everything, and only its button closes it. */
  only?: boolean | undefined;
}
interface Question extends Asking {
  words: Words;
  confirm: (() => void) | undefined;
}

export class TipBox extends AskBox<tongyongquerenkuang1UI, Question> {
  m_Timer = this.clock('btnConfirm', ShortStr, (left) => this.#ready(left < SECOND));
  override tap = this.taps({ btnConfirm: this.lastAction((q) => q.confirm?.()), btnCancel: this.lastAction((q) => q.cancel?.()) });

  /** Opens a box of its own with each call. A tap beside it closes it without an answer. */
  static STip(words: Words, confirm?: () => void, how: Asking = {}): TipBox {
    const box = new TipBox(tongyongquerenkuang1UI);
    box.endsWithDay = !how.only;
    box.cfg = { free: true, passing: true, ...(how.only && { uiStage: layers.alert, strict4Close: true }) };
    box.open({ ...how, words, confirm });
    return box;
  }
  override Draw({ words, title, no, note, only, wait }: Question) {
    const { ui } = this;
    ui.labTitle.text = title || LT('提示#100261') || LT('提示#100750') || ui.labTitle.text; // before the tables are there the scene's own words stay
    ui.labDesc.html = html`${words}`;
    ui.htmlDesc.html = html`${note ?? ''}`;
    ui.htmlDesc.visible = Boolean(note);
    ui.btnCancel.label = no || LT('取消#100376') || LT('取消#100262') || ui.btnCancel.label;
    ui.btnCancel.visible = ui.btnClose.visible = !only;
    if (wait) this.m_Timer.run(wait * SECOND + SECOND - 1);
    else this.#ready(true);
  }
  #ready(now: boolean) {
    const { btnConfirm } = this.ui;
    btnConfirm.disabled = !now;
    if (now) this.m_Timer.stop();
    if (now) btnConfirm.label = this.m_Data?.ok || LT('确定#100287') || LT('确定#100366') || btnConfirm.label;
  }
}
provide('TipBox', () => TipBox);
