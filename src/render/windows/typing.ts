// Texts that write themselves letter by letter.
import { clock } from '../../engine/clock.ts';
import { Html, Label } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { sourceOf, type Words } from '../../engine/markup.ts';
import { Script } from '../../engine/script.ts';

declare module '#gen/ui' {
  interface Classes {
    TickLab: TickLab;
  }
}
/** Milliseconds between two letters of a marked text. */
const LETTER = 30;
/** Frames between two of a plain one. */
const FRAMES = 3;

/** Writes a text on any label; the function returned shows the rest at once. Either way `done` follows, once. */
export function typeOut(control: Label | Html, words: Words, done?: () => void): () => void {
  const rich = control instanceof Html;
  const text = rich ? '' : String(words);
  if (rich) control.source = sourceOf(words);
  const all = rich ? String(control.html).length : text.length;
  let shown = 0;
  const show = (letters: number) => {
    shown = letters;
    if (rich) control.letters = shown < all ? shown : Number.POSITIVE_INFINITY;
    else control.text = text.slice(0, shown);
  };
  const end = () => {
    if (typing.get(control) !== end) return; // it is over, or another text has taken its place
    typing.delete(control);
    clock.clear(control, 'typing');
    show(all);
    done?.();
  };
  typing.set(control, end);
  if (rich) {
    const step = () => (shown + 1 >= all ? end() : show(shown + 1));
    clock.loop(LETTER, control, step, { key: 'typing' });
    step();
  } else {
    clock.loopFrames(FRAMES, control, () => (shown >= all ? end() : show(shown + 1)), { key: 'typing' });
    show(0);
  }
  return end;
}
const typing = new WeakMap<Label | Html, () => void>();

export class TickLab extends Label {
  tickText(text: string, done?: () => void) {
    typeOut(this, text, done);
  }
  /** Shows the rest at once. */
  endTick() {
    typing.get(this)?.();
  }
}
/** Hangs on a marked text. */
export class TickHtml extends Script {
  /** The one that a scene has hung on a text, or else a new one. */
  static of = (text: Html) => text.scripts.find((script) => script instanceof TickHtml) ?? new TickHtml().attach(text);
  /** Gives back the height that the whole text will take. */
  tickHtml(words: Words, done?: () => void) {
    const { owner } = this;
    if (!(owner instanceof Html)) throw new Error('TickHtml hangs on no marked text');
    typeOut(owner, words, done);
    return owner.textHeight;
  }
}
kinds.control('TickLab', TickLab);
kinds.script('TickHtml', TickHtml);
