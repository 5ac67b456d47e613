// Lines for developers on the stage itself, where a phone has no other console.
import { clock } from '../../engine/clock.ts';
import { Label, Panel } from '../../engine/controls.ts';
import { Drag } from '../../engine/drag.ts';
import type { Picture } from '../../engine/picture.ts';
import { set } from '../../engine/set.ts';
import { BootStartorDefine } from '../../logic/startor/BootStartorDefine.ts';
import { layers } from './MgrStage.ts';

const LINES = 100;
const WIDTH = 600;
const LOW = 40;
const HIGH = 600;

/** One line high, or tall after a double tap; a finger moves it about, the wheel scrolls it. */
export class DebugConsole extends Panel {
  readonly #text = this.add(new Label());
  #lines: string[] = [];
  constructor() {
    super();
    this.drags = new Drag(layers.debug);
    set(this.#text, { width: WIDTH, color: '#ff0000', font: { size: 22, style: 'body', align: 'left', lines: LINES * 10 } });
    this.#size(LOW);
    this.on('wheel', ({ by }) => {
      this.scrollBar.value += by;
    });
    this.on('doubleTap', () => {
      this.#size(this.height === LOW ? HIGH : LOW);
      if (this.height === LOW) set(layers.debug, { x: 0, y: 0 });
    });
  }
  override grip() {
    return this.drags;
  }
  toggle() {
    if (this.parent) this.remove();
    else layers.debug.add(this);
  }
  /** Heard only while it is shown. */
  debugInfo(text: string) {
    if (!this.parent) return;
    this.#lines = [...this.#lines, `${text} ClientVersion:${BootStartorDefine.s_CVer}`].slice(-LINES);
    this.#text.text = this.#lines.join('\n');
    this.scrollBar.value = this.contentHeight;
  }
  #size(height: number) {
    set<DebugConsole>(this, { width: WIDTH, height });
  }
  override drawn(): Picture {
    const { width, height } = this;
    return {
      key: `debug console ${height}`,
      width,
      height,
      margin: 0,
      draw(g) {
        g.fillStyle = '#00ff00';
        g.fillRect(0, 0, width, height);
      },
    };
  }
}

/** Shows how many frames there were in the last second, or no longer does. */
export function toggleFrames() {
  const shown = layers.debug.child('frames');
  if (shown) return shown.destroy();
  const label = layers.debug.add(set(new Label(), { name: 'frames', color: '#ff0000', left: 10, bottom: 10 }));
  let last = clock.frame;
  clock.loop(1000, label, () => {
    label.text = `${clock.frame - last} fps`;
    last = clock.frame;
  });
}
