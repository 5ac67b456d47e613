// The page's own field over the control that a player types into, and the keys of a keyboard.
import { type Input, keyboard } from '../controls/input.ts';
import { overlay } from '../device/overlay.ts';
import type { Stage } from '../node.ts';
import { set } from '../set.ts';
import { type } from '../text.ts';

type Field = HTMLInputElement | HTMLTextAreaElement;

/** Code of any key by which a word is spelled, also of the Enter that ends it: some browsers tell that by nothing else. */
const SPELLED = 229;

export class Keyboard {
  #fields = new Map<Input, Field>();
  /** Tells when a field has closed. */
  constructor(
    stage: Stage,
    private readonly closed: () => void,
  ) {
    keyboard.open = (input) => this.#open(input);
    keyboard.close = (input) => this.#close(input);
    window.addEventListener('keydown', (e) => {
      if (e.target instanceof HTMLInputElement || e.target instanceof HTMLTextAreaElement) return;
      stage.emit('key', { code: e.keyCode, ctrl: e.ctrlKey });
    });
  }
  #open(input: Input) {
    const field: Field = document.createElement(input.multiline ? 'textarea' : 'input');
    const [x, y] = input.toStage();
    const { size, width, height, padding } = input;
    set(field, { value: input.text, placeholder: input.prompt, inputMode: input.number ? 'numeric' : 'text' });
    if (field instanceof HTMLInputElement) field.type = input.password ? 'password' : 'text';
    set(field.style, {
      all: 'unset',
      position: 'absolute',
      boxSizing: 'border-box',
      left: `${x}px`,
      top: `${y}px`,
      width: `${width}px`,
      height: `${height}px`,
      padding: `${padding[1]}px ${padding[0]}px`,
      font: `${size}px ${type.face}`,
      color: input.color,
      pointerEvents: 'auto',
    });
    field.addEventListener('input', (e) => {
      if (!(e as InputEvent).isComposing) take();
    });
    field.addEventListener('compositionend', () => take());
    field.onkeydown = (e: KeyboardEvent) => {
      const isSpelling = e.isComposing || e.keyCode === SPELLED;
      if (e.key === 'Enter' && !isSpelling && !input.multiline) input.emit('enter');
    };
    field.addEventListener('blur', () => input.blur());
    /** Characters of Chinese are counted once they are chosen, not while they are spelled. */
    const take = () => {
      input.type(field.value);
      if (field.value !== input.text) field.value = input.text;
    };
    this.#fields.set(input, field);
    overlay.append(field);
    field.focus();
  }
  #close(input: Input) {
    const field = this.#fields.get(input);
    this.#fields.delete(input);
    field?.remove();
    this.closed();
  }
}
