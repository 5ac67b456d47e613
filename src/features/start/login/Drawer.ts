// A box that slides in over the login screen.
import { clock, type Node, Shield, set } from '#kit';

const HIDDEN = 0;
const MIDDLE = 375;

/** Darkens the screen behind it; a tap there sends it away. */
export class Drawer {
  constructor(
    readonly box: Node,
    readonly beside: Node,
    readonly ms: { in: number; out: number },
    readonly closed = () => {},
  ) {
    set(beside, { left: 0, right: 0, top: 0, bottom: 0 });
    beside.add(new Shield()).hint.visible = false;
    box.parent?.add(beside);
    box.parent?.add(box);
    beside.tap = () => this.close();
    box.solid = true; // a tap on it is none beside it
    box.visible = beside.visible = false;
  }
  get isOpen() {
    return this.beside.visible;
  }
  open() {
    const { box, beside, ms } = this;
    if (!box.visible) box.x = HIDDEN;
    box.visible = beside.visible = true;
    clock.tween(box, { x: MIDDLE }, ms.in, { ease: 'backOut' });
  }
  close() {
    const { box, beside, ms } = this;
    beside.visible = false;
    this.closed();
    clock.tween(box, { x: HIDDEN }, ms.out, {
      ease: 'backIn',
      done: () => {
        box.visible = false;
      },
    });
  }
}
