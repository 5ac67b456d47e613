// A line or a field that the player types into.
import { Stale, shows } from '../node.ts';
import { type } from '../text.ts';
import type { Touch } from '../touch.ts';
import { Control } from './box.ts';

/** Where the player types: an element of the page over the control. Elsewhere nothing opens. */
export const keyboard: { open(input: Input): void; close(input: Input): void } = { open() {}, close() {} };

export class Input extends Control {
  declare text: string;
  declare prompt: string;
  declare promptColor: string;
  declare size: number;
  declare color: string;
  /** The page shows its text while the player types. */
  declare focused: boolean;
  /** Several lines. */
  declare multiline: boolean;
  declare password: boolean;
  editable = true;
  /** 0 takes any number of characters. */
  maxChars = 0;
  /** The characters that it takes, as in `a-zA-Z0-9`; any, if empty. */
  restrict = '';
  /** Takes digits alone. */
  number = false;
  /** Told of what the player has typed. */
  changeHandler: ((text: string) => void) | undefined;
  override solid = true;
  set main(v: unknown) {
    this.text = String(v);
  }

  /** Room beside its text, and above it where it has several lines. */
  get padding() {
    return [16, this.multiline ? 10 : 0] as const;
  }
  get textWidth() {
    return type.measure(this.text, this.size, { size: this.size, style: 'caption', align: 'left', lines: 1 });
  }
  focus() {
    if (this.focused || !this.editable || !this.stage) return;
    this.focused = true;
    this.emit('focus');
    keyboard.open(this);
  }
  blur() {
    if (!this.focused) return;
    this.focused = false;
    keyboard.close(this);
    this.emit('blur');
  }
  /** The player typed; what may not stand in it is left out. */
  type(text: string) {
    const taken = this.accept(text);
    if (taken === this.text) return;
    this.text = taken;
    this.changeHandler?.(taken);
    this.emit('input');
  }
  accept(text: string) {
    const letters = this.number ? '0-9' : this.restrict.replace(/^\[|\]$/g, '');
    const known = letters ? text.replace(new RegExp(`[^${letters}]`, 'gu'), '') : text;
    return this.maxChars ? [...known].slice(0, this.maxChars).join('') : known;
  }
  override answer(touch: Touch) {
    this.focus();
    super.answer(touch);
    return true;
  }
  protected override exited() {
    this.blur();
  }
}
shows(Input, Stale.Look, {
  text: '',
  prompt: '',
  promptColor: '',
  size: 22,
  color: '#3a2c27',
  focused: false,
  multiline: false,
  password: false,
});
