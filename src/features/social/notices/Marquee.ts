// A band across the top of the screen, on which texts pass one after another.
import {
  Backlog,
  CommonColor,
  clock,
  cStr1,
  GlobalRef,
  Html,
  html,
  Image,
  LoginDefine,
  layers,
  type Markup,
  Node,
  set,
  stage,
  View,
} from '#kit';

const WIDTH = 750;
const HEIGHT = 28;
/** Right below titles; what a window begins with can be read below it. */
const TOP = 91;
/** Below the invitations, above the roofs. */
const SKY = { y: 336, width: 656 };
/** The open drawer of the events hides the invitations, and begins below this. */
const ABOVE_DRAWER = 238;
/** A few events stand there without a drawer. */
function inSky() {
  const { drawerOpen, skyTaken } = GlobalRef.s_HDEntry;
  return { x: skyTaken, y: drawerOpen ? ABOVE_DRAWER : SKY.y, width: SKY.width - skyTaken };
}
/** Between the count of rounds and the health of a boss, and between those who wait to help on either side. */
const BETWEEN = { x: 78, y: 184, width: 594 };
/** The endless trial has its wave and its buff there. */
const onField = () => (GlobalRef.LayRewardsBuf.isOpen ? { x: 0, y: 290, width: WIDTH } : BETWEEN);
/** Where nothing is to be read on the screens behind all windows: in the city's sky, and on battlefields. */
const FREE: Partial<Record<string, () => { x: number; y: number; width: number }>> = {
  zhujiemian1: inSky,
  zhandou: onField,
  zhandou1: () => ({ x: 0, y: 462, width: WIDTH }),
};
const belowTitle = () => ({ x: 0, y: TOP, width: WIDTH });
/** So far above the edge of a popup, whose title begins there. */
const ABOVE = HEIGHT + 6;
/** How often it looks what lies below it, in milliseconds. */
const LOOKS = 300;
const OPENS = 500;
/** Between two texts. */
const GAP = 40;
/** Pixels in a millisecond. */
const SPEED = 0.18;
/** What waits longer is no news any more. */
const MOST = 5;

/** What stands in the middle of the stage at that height. */
function windowAt(y: number) {
  let found: View | undefined;
  for (let node: Node | undefined = stage.hit(WIDTH / 2, y); node; node = node.parent) if (node instanceof View) found = node;
  return found;
}
const isScreen = ({ ui }: View) => 'imgAdptBg' in ui;
/** What lies over the screen, in the middle of the stage. */
function popups() {
  const middle = stage.height / 2;
  const windows = layers.float.children.filter((node) => node instanceof View);
  const over = windows
    .slice(windows.findLastIndex(isScreen) + 1)
    .filter((one) => one.mouseEnabled && one.y < middle && one.y + one.height > middle);
  const front = windowAt(middle);
  return front && !isScreen(front) ? [...over, front] : over;
}
export class Marquee extends Node {
  readonly #waiting = new Backlog<Markup>(MOST);
  #open = false;
  #free = inSky;
  override get clips() {
    return true;
  }
  constructor() {
    super();
    set<Marquee>(this, { name: 'marquee', height: HEIGHT, scaleX: 0 });
    set<Marquee>(this, { mouseEnabled: false, zOrder: -999 });
    this.add(set(new Image(), { look: 'notice', left: 0, right: 0, top: 0, bottom: 0 }));
  }
  show(words: Markup, urgent = false) {
    this.#waiting.add(words, urgent);
    if (LoginDefine.road !== 'entering') this.begin();
  }
  /** What a player is told on his way into the game passes once he is there. */
  begin() {
    if (this.#open || !this.#waiting.first) return;
    this.#open = true;
    layers.tips.add(this);
    this.#keepClear();
    clock.loop(LOOKS, this, this.#keepClear);
    clock.tween<Node>(this, { scaleX: 1 }, OPENS, { done: this.#next });
  }
  /** Passes where it covers nothing on the screen that is seen now, and above all popups that lie over that. */
  #keepClear = () => {
    const { tips } = layers;
    const { mouseEnabled } = tips;
    tips.mouseEnabled = false; // what a lesson darkens is still the screen below
    const seen = windowAt(TOP);
    tips.mouseEnabled = mouseEnabled;
    if (seen && isScreen(seen)) this.#free = FREE[seen.layout.name] ?? belowTitle;
    const free = this.#free();
    const top = Math.min(free.y, ...popups().map(({ y }) => y - ABOVE));
    set<Node>(this, { ...free, y: Math.max(0, top) });
  };
  /** The next text follows when there is room behind the last one. */
  #next = () => {
    const words = this.#waiting.next();
    if (!words) return;
    const line = this.add(set(new Html(), { x: WIDTH, y: 2, font: { size: 20, style: 'body', align: 'left', lines: 1 } }));
    line.html = html`${cStr1(words, CommonColor.CC_Bai, CommonColor.STROKE_HEI, 20, 4)}`;
    clock.tween<Node>(line, { x: -line.textWidth }, (WIDTH + line.textWidth) / SPEED, { done: () => this.#passed(line) });
    clock.once((line.textWidth + GAP) / SPEED, this, this.#next);
  };
  #passed(line: Node) {
    line.destroy();
    if (this.children.length > 1) return; // others are on their way
    if (this.#waiting.first) return this.#next();
    this.#open = false;
    clock.clear(this, this.#keepClear);
    clock.tween<Node>(this, { scaleX: 0 }, OPENS, { done: () => this.remove() });
  }
}
