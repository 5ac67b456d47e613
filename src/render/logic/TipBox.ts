// The box that asks, or tells, before something goes on.

import { tongyongquerenkuang1UI } from '#gen/ui';
import { provide } from '#refs';
import { html, type Words } from '../../engine/markup.ts';
import { LT } from '../../utils/StrUtils.ts';
import type { LeftRule } from './Countdown.ts';
import { MgrCmn } from './MgrCmn.ts';
import { layers } from './MgrStage.ts';
import { hug, roomFor } from './roomFor.ts';
import { Shield } from './Shield.ts';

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

export class TipBox extends MgrCmn<tongyongquerenkuang1UI> {
  override single = false;
  #timer = this.clock('btnConfirm', { steps: [[0, 101532]] } satisfies LeftRule, (left) => this.#ready(left <= 0));

  /** Opens a box of its own with each call. The answer comes once, before the box is gone. */
  static STip(words: Words, confirm?: () => void, how: Asking = {}): TipBox {
    const box = new TipBox(words, confirm, how);
    box.boot();
    box.TurnOn();
    return box;
  }
  private constructor(
    readonly words: Words,
    readonly confirm: (() => void) | undefined,
    readonly how: Asking,
  ) {
    super(tongyongquerenkuang1UI);
    this.cfg = { free: true, passing: true, ...(how.only && { uiStage: layers.alert }) };
  }
  override tap = this.taps({ btnConfirm: () => this.#answer(this.confirm), btnCancel: () => this.#answer(this.how.cancel) });

  override InitLay() {
    const { ui, view, how } = this;
    ui.labTitle.text = how.title || LT(100261);
    ui.btnCancel.label = how.no || LT(100376);
    ui.btnCancel.visible = ui.btnClose.visible = !how.only;
    ui.labDesc.font = { ...ui.labDesc.font, size: 26, lineHeight: 34, lines: 99 };
    ui.labDesc.html = html`${this.words}`;
    ui.htmlDesc.html = html`${how.note ?? ''}`;
    ui.htmlDesc.visible = Boolean(how.note);
    if (!view) return;
    roomFor(ui.labDesc, Math.max(80, ui.labDesc.textHeight), view);
    hug(ui.boxComp, view);
  }
  override Opened() {
    const { wait = 0, only } = this.how;
    this.#ready(!wait);
    if (wait) this.#timer.run(wait * 1000);
    if (!only || !this.view) return;
    const shade = new Shield();
    shade.hint.visible = false;
    layers.alert.add(shade, layers.alert.children.indexOf(this.view));
    this.ending(() => shade.destroy());
  }
  #ready(now: boolean) {
    const { btnConfirm } = this.ui;
    btnConfirm.disabled = !now;
    if (now) btnConfirm.label = this.how.ok || LT(100287);
  }
  #answer(run: (() => void) | undefined) {
    if (!this.isOpen) return;
    this.TurnOff();
    run?.();
  }
}
provide('TipBox', () => TipBox);
