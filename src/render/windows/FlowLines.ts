// Short notices: each pops up at the lower middle of the screen, pushes the older ones up, and fades.

import { CommonColor } from '../../define/CommonColor.ts';
import { clock } from '../../engine/clock.ts';
import { Html, Image, Node } from '../../engine/controls.ts';
import { html, type Markup } from '../../engine/markup.ts';
import { Pool } from '../../engine/pool.ts';
import { set } from '../../engine/set.ts';
import { onForget } from '../../frame/once.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { cStr1 } from '../../utils/HttpTagUtils.ts';
import { layers } from './MgrStage.ts';

const HEIGHT = 40;
const GAP = 33;
/** Room around the words. */
const SIDE = 50;
/** So many have room above each other on every stage: the oldest goes when another one comes. */
const MOST = 10;
const STAYS = 1050;
const FADES = 350;
const { CC_Huang: LIGHT, CC_Hei: DARK } = CommonColor;

class Line extends Node {
  readonly words = set(new Html(), { left: SIDE, top: 4, font: { size: 22, style: 'body', align: 'left', lines: 1 } });
  constructor() {
    super();
    const ground = set(new Image(), { look: 'notice', left: 0, right: 0, top: 0, bottom: 0 });
    set<Line>(this, { anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
    this.add(ground);
    this.add(this.words);
  }
  /** As wide as its words, up to the width of the stage; the rest goes to further lines. */
  write(text: Markup | string, color: string) {
    const { words } = this;
    words.width = layers.alert.width - 2 * SIDE;
    words.html = html`${cStr1(text, color, DARK, 22, 4)}`;
    words.width = Math.min(words.width, words.textWidth);
    this.width = words.width + 2 * SIDE;
    this.height = Math.max(HEIGHT, words.textHeight + 9);
  }
}
const pool = new Pool(() => new Line());
const box = set(new Node(), { name: 'boxMsgText', width: 100, height: 1, centerX: 0, bottom: 555, mouseEnabled: false });
let shown: readonly Line[] = [];

export function showLine(text: Markup | string, color: string = LIGHT) {
  const oldest = shown[MOST - 1];
  if (oldest) end(oldest);
  const line = pool.take();
  line.write(text, color);
  set(line, { x: 50, alpha: 1, scaleX: 1, scaleY: 1 });
  shown = [line, ...shown];
  let foot = HEIGHT / 2;
  for (const other of shown) {
    other.y = foot - other.height / 2;
    foot -= other.height + GAP;
  }
  if (!box.parent) layers.alert.add(box);
  box.add(line);
  clock.tween<Line>(line, { scaleX: 1.2, scaleY: 1.2 }, 50, {
    done: () => clock.tween<Line>(line, { scaleX: 1, scaleY: 1 }, 100, { beside: true }),
  });
  clock.tween<Line>(line, { alpha: 0 }, FADES, { delay: STAYS, beside: true, done: () => end(line) });
}
function end(line: Line) {
  clock.stop(line);
  line.remove();
  shown = shown.filter((other) => other !== line);
  pool.give(line);
}
FlowTextUtils.show = showLine;
onForget(() => shown.forEach(end));
