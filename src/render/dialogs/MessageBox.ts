// Boxes with a third way out, and with a count that may run short. They stand above all panels, one of each kind at a time.

import { tishi11UI, tishi12UI } from '#gen/ui';
import { CommonColor } from '../../define/CommonColor.ts';
import { html, type Words } from '../../engine/markup.ts';
import { set } from '../../engine/set.ts';
import { once } from '../../frame/once.ts';
import { layers } from '../windows/MgrStage.ts';
import { AskBox } from './AskBox.ts';

/**
 * A button may have no answer; the taps call through `?.`, so undefined is simply skipped.
 */
type Answer = (() => void) | undefined;
interface Message {
  msg: Words;
  cancel: Answer;
  confirm: Answer;
}
const ABOVE = { uiStage: layers.tips, free: true };

/**
 * The answers travel in the message given to `open`, and `lastAction` hands that message to the
 * tapped button's handler.
 */
export class MessageBoxNext extends AskBox<tishi11UI, Message & { next: Answer }> {
  static getMe = once(() => new MessageBoxNext(tishi11UI));
  override cfg = ABOVE;
  override tap = this.taps({
    btnCancel: this.lastAction((m) => m.cancel?.()),
    btnConfirm: this.lastAction((m) => m.confirm?.()),
    btnNext: this.lastAction((m) => m.next?.()),
  });
  /**
   * Every call goes to the one shared box, with a message of its own. The box is returned so that
   * the caller can reach its controls.
   */
  static showMsg(msg: Words, cancel?: Answer, confirm?: Answer, next?: Answer) {
    const box = MessageBoxNext.getMe();
    box.open({ msg, cancel, confirm, next });
    return box;
  }
  override Draw({ msg }: Message) {
    this.ui.htmlDesc.html = html`${msg}`;
  }
}

/**
 * Works as the box above, but has two answers and a second text for the count.
 */
export class MessageBoxTime extends AskBox<tishi12UI, Message & { time: string }> {
  static getMe = once(() => new MessageBoxTime(tishi12UI));
  override cfg = ABOVE;
  override tap = this.taps({ btnCancel: this.lastAction((m) => m.cancel?.()), btnConfirm: this.lastAction((m) => m.confirm?.()) });
  /** `time` tells how often it can still be done. */
  static showMsg(msg: Words, time: string, cancel?: Answer, confirm?: Answer) {
    const box = MessageBoxTime.getMe();
    box.open({ msg, time, cancel, confirm });
    return box;
  }
  override Draw({ msg, time }: Message & { time: string }) {
    this.ui.htmlDesc.html = html`${msg}`;
    // Only an empty string turns the text to `CC_Hong`. A `time` of "0" is not empty and keeps
    // `CC_Brown_L`, so callers pass '' when nothing is left.
    set(this.ui.labDesc, { text: time, color: time ? CommonColor.CC_Brown_L : CommonColor.CC_Hong });
  }
}
