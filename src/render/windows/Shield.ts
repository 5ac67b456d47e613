// What darkens everything below the top panel, and closes it with a tap.
import { CommonColor } from '../../define/CommonColor.ts';
import { Image, Label } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { Drawing } from '../../engine/shape.ts';

const FONT = { size: 22, style: 'body', align: 'center', lines: 1 } as const;

/** Tells at the foot of the screen what a tap does, on a ground of its own: the home screen's buttons show through what is dark. */
export function tapHint(text: string) {
  const hint = set(new Image(), { look: 'notice', width: 270, height: 40, centerX: 0, bottom: 80 });
  hint.add(set(new Label(), { text, color: CommonColor.CC_Liangbai, font: FONT, width: 270, height: 40 }));
  return hint;
}

export class Shield extends Drawing {
  readonly hint = this.add(tapHint('点击空白处关闭'));
  constructor() {
    super();
    set<Shield>(this, { name: 'shield', left: 0, right: 0, top: 0, bottom: 0, solid: true });
    this.black = false;
    this.on('resize', () => this.#paint());
  }
  /** Hides what lies below altogether, as stories want it. */
  set black(on: boolean) {
    this.alpha = on ? 1 : 0.66;
  }
  #paint() {
    this.strokes = [{ rect: [0, 0, this.width, this.height], fill: '#17110f' }];
  }
}
