// Short notices: each pops up at the lower middle of the screen, pushes the older ones up, and fades.

import { clock } from '../../engine/clock.ts';
import { Html, Image, Node } from '../../engine/controls.ts';
import { html, type Markup } from '../../engine/markup.ts';
import { Pool } from '../../engine/pool.ts';
import { onForget } from '../../frame/once.ts';
import { FlowTextUtils } from '../../utils/FlowText.ts';
import { cStr1 } from '../../utils/HttpTagUtils.ts';
import { layers } from './MgrStage.ts';

const STEP = 73,
  STAYS = 1050,
  FADES = 350,
  LIGHT = '#ffe59e',
  DARK = '#1d1921';

class Line extends Node {
  readonly words = Object.assign(new Html(), { left: 50, top: 4, font: { size: 22, style: 'body', align: 'left', lines: 1 } as const });
  constructor() {
    super();
    const ground = Object.assign(new Image(), { look: 'notice', left: 0, right: 0, top: 0, bottom: 0 });
    Object.assign(this, { anchorX: 0.5, anchorY: 0.5, mouseEnabled: false, height: 40 });
    this.add(ground);
    this.add(this.words);
  }
  write(text: Markup | string, color: string) {
    this.words.html = html`${cStr1(text, color, DARK, 22, 4)}`;
    // The words start 50 from the left, so the extra 100 leaves the same margin on both sides.
    this.width = this.words.textWidth + 100;
  }
}
/**
 * Lines are used again, so showLine must reset whatever the tweens changed: a returned line has
 * faded to alpha 0.
 */
const pool = new Pool(() => new Line()),
  box = Object.assign(new Node(), { name: 'boxMsgText', width: 100, height: 1, centerX: 0, bottom: 555, mouseEnabled: false });
let shown: readonly Line[] = [];

export function showLine(text: Markup | string, color = LIGHT) {
  const line = pool.take();
  line.write(text, color);
  Object.assign(line, { x: 50, alpha: 1, scaleX: 1, scaleY: 1 });
  shown = [line, ...shown];
  // The newest line stands at 0, the one before it at -73, the next at -146.
  for (const [n, other] of shown.entries()) other.y = -STEP * n;
  if (!box.parent) layers.alert.add(box);
  box.add(line);
  clock.tween<Line>(line, { scaleX: 1.2, scaleY: 1.2 }, 50, {
    done: () => clock.tween<Line>(line, { scaleX: 1, scaleY: 1 }, 100, { beside: true }),
  });
  // The fade starts after 1050 ms and takes 350, so a line is given back about 1.4 s after it
  // appeared.
  clock.tween<Line>(line, { alpha: 0 }, FADES, { delay: STAYS, beside: true, done: () => end(line) });
}
function end(line: Line) {
  // Tweens must end before the line goes back to the pool, or an old one could still act on its
  // next use.
  clock.stop(line);
  line.remove();
  shown = shown.filter((other) => other !== line);
  pool.give(line);
}
FlowTextUtils.show = showLine;
// Each end puts a new array into shown, so this loop walks the old one undisturbed.
onForget(() => shown.forEach(end));
