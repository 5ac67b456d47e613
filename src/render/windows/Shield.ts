// What darkens everything below the top panel, and closes it with a tap.
import { CommonColor } from '../../define/CommonColor.ts';
import { Image, Label } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { Drawing } from '../../engine/shape.ts';

const FONT = { size: 22, style: 'body', align: 'center', lines: 1 } as const;

const SIZE = { width: 270, height: 72 };

/** Tells at the foot of the screen what a tap does, on a ground that covers the words of a button there. */
export function tapHint(text: string) {
  const hint = set(new Image(), { look: 'notice', ...SIZE, centerX: 0, bottom: 54 });
  hint.add(set(new Label(), { text, color: CommonColor.CC_Liangbai, font: FONT, ...SIZE }));
  return hint;
}

const NIGHT = '#17110f';
/** How much of what lies below is dimmed; the hint is not. */
const DIM = 'a8';

export class Shield extends Drawing {
  #fill = NIGHT + DIM;
  readonly hint = this.add(tapHint('点击空白处关闭'));
  constructor() {
    super();
    set<Shield>(this, { name: 'shield', left: 0, right: 0, top: 0, bottom: 0, solid: true });
    this.on('resize', () => this.#paint());
  }
  /** Hides what lies below altogether, as stories want it. */
  set black(on: boolean) {
    this.#fill = on ? NIGHT : NIGHT + DIM;
    this.#paint();
  }
  #paint() {
    this.strokes = [{ rect: [0, 0, this.width, this.height], fill: this.#fill }];
  }
}
