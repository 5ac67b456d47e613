/*
 * Sets up the page of resources on top of Answers and forgets the open entry before the page turns
 * on.
 */
import { bianqiang2UI } from '#gen/ui';
import { once } from '#kit';
import { Answers } from './Answers.ts';

const RESOURCES = 1;
export class MgrResHelper extends Answers<bianqiang2UI> {
  static getMe = once(() => new MgrResHelper(bianqiang2UI, { father: 's_helper', box: 'boxSub', index: 1 }));
  protected override readonly type = RESOURCES;
  override BeforeTurnOn() {
    this.open = undefined;
  }
}
