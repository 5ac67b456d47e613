// Boxes with a third way out, and with a count that may run short.
import { tishi11UI, tishi12UI } from '#gen/ui';
import type { Html } from '../../engine/controls.ts';
import { html, type Words } from '../../engine/markup.ts';
import type { Scene } from '../../engine/scene.ts';
import { MgrCmn, type Taps } from './MgrCmn.ts';
import { layers } from './MgrStage.ts';
import { roomFor } from './roomFor.ts';
import { Shield } from './Shield.ts';

/**
 * A button may be given undefined, so callers can pass optional callbacks straight on; such a
 * button still closes the box.
 */
type Answers<U> = { [N in keyof Taps<U>]?: (() => void) | undefined };

/** Stands on the tips layer, above all panels; a tap beside it closes it without an answer. */
class MessageBox<U extends { htmlDesc: Html }> extends MgrCmn<U> {
  override single = false;
  override cfg = { uiStage: layers.tips, free: true, passing: true };
  constructor(
    scene: Scene<U>,
    readonly words: Words,
    answers: Answers<U>,
  ) {
    super(scene);
    for (const [button, run] of Object.entries(answers) as [keyof Taps<U>, (() => void) | undefined][])
      this.tap[button] = () => {
        // Once the box is closed, a further tap does nothing, so an answer runs at most once.
        if (!this.isOpen) return;
        // The box closes before the answer runs, so the answer may open another box without this
        // one in the way.
        this.TurnOff();
        run?.();
      };
  }
  override InitLay() {
    const { htmlDesc } = this.ui;
    htmlDesc.font = { ...htmlDesc.font, size: 24, lineHeight: 34, lines: 99 };
    htmlDesc.html = html`${this.words}`;
    // The text gets the height it needs, but at least 80: one of 50 still takes 80, one of 200
    // takes 200.
    if (this.view) roomFor(htmlDesc, Math.max(80, htmlDesc.textHeight), this.view);
  }
  override Opened() {
    const { view } = this;
    if (!view) return;
    const shade = Object.assign(new Shield(), { tap: () => this.TurnOff() });
    // Put in at the place of the view, the shade lies directly below it and above everything older
    // on the layer.
    layers.tips.add(shade, layers.tips.children.indexOf(view));
    this.ending(() => shade.destroy());
  }
}
function show<U extends { htmlDesc: Html }>(...what: ConstructorParameters<typeof MessageBox<U>>) {
  const box = new MessageBox(...what);
  box.boot();
  box.TurnOn();
  return box;
}
export const MessageBoxNext = {
  showMsg: (words: Words, btnCancel?: () => void, btnConfirm?: () => void, btnNext?: () => void) =>
    show(tishi11UI, words, { btnCancel, btnConfirm, btnNext }),
};
export const MessageBoxTime = {
  /** `count` is what is left; none of it is said in red. */
  showMsg(words: Words, count: string, btnCancel?: () => void, btnConfirm?: () => void) {
    // The box is already open when the count is filled in, since the constructor and InitLay
    // handle only the words.
    const box = show(tishi12UI, words, { btnCancel, btnConfirm });
    Object.assign(box.ui.labDesc, { text: count, color: count ? '#5c3b38' : '#c45050' });
    return box;
  },
};
