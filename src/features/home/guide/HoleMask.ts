// What darkens the screen around the things that a guide shows.
import { clock, Drawing, Finger, Image, layers, Node, once, set, stage, type Touch, tapHint } from '#kit';
import { pastMarks } from './targets.ts';

const NIGHT = '#17110f';
const DARK = 0.66;
/** Where the player may as well tap elsewhere, he sees what is there. */
const DIM = 0.3;
/** Width of the frame around each thing. */
const EDGE = 7;

/** Where taps go: to whatever lies below, to the one thing that is shown, or to whoever shows it. */
export type Taps = 'free' | 'forced' | (() => void);

/** Leaves some things bright, wherever they move, until it is removed. */
export class HoleMask extends Node {
  static getMe = once(() => new HoleMask());
  readonly m_Shield = this.add(set(new Drawing(), { left: 0, right: 0, top: 0, bottom: 0 }));
  readonly hint = this.add(tapHint('点击任意处继续'));
  readonly #finger = new Finger(stage);
  #shown: readonly Node[] = [];
  /** One around each thing; they tell where the holes are. */
  m_MaskC: readonly Image[] = [];
  #forced = false;

  constructor() {
    super();
    set<HoleMask>(this, { name: 'guideMask', left: 0, right: 0, bottom: 0 });
    this.on('press', (touch) => this.onMaskDown(touch));
    this.on('release', () => this.onMaskUp());
    this.on('resize', () => {
      this.m_Shield.strokes = [{ rect: [0, 0, this.width, this.height], fill: NIGHT }];
    });
  }
  show(shown: readonly Node[], taps: Taps, unseen = false) {
    this.RemoveMask();
    this.#shown = shown;
    this.m_MaskC = shown.map(() => this.add(set(new Image(), { look: 'ring' })));
    this.#forced = taps === 'forced';
    this.mouseEnabled = taps !== 'free';
    this.tap = typeof taps === 'function' ? taps : (touch) => touch.stop(); // the press that it hands on is told instead
    this.hint.visible = typeof taps === 'function';
    this.alpha = unseen ? 0 : 1;
    this.m_Shield.alpha = taps === 'free' ? DIM : DARK;
    this.top = -stage.safeTop;
    layers.tips.add(this);
    clock.loopFrames(1, this, this.Move2TarPos);
    this.Move2TarPos();
  }
  RemoveMask() {
    clock.clear(this);
    for (const frame of this.m_MaskC) frame.destroy();
    this.m_MaskC = [];
    this.remove();
  }
  Move2TarPos = () => {
    let moved = false;
    for (const [n, frame] of this.m_MaskC.entries()) {
      const thing = this.#shown[n]!;
      const [x, y] = this.fromStage(...thing.toStage());
      const [right, bottom] = this.fromStage(...thing.toStage(thing.width, thing.height));
      const [left, top] = [Math.floor(x) - EDGE, Math.floor(y) - EDGE];
      if (frame.width && frame.x === left && frame.y === top) continue;
      moved = true;
      set(frame, { x: left, y: top, width: Math.round(right - x) + 2 * EDGE, height: Math.round(bottom - y) + 2 * EDGE });
    }
    if (moved)
      this.m_Shield.mask = { inverse: true, shapes: this.m_MaskC.map(({ x, y, width, height }) => ({ rect: hole(x, y, width, height) })) };
  };
  /** What is pressed through the hole is the thing itself, even where something small lies over it. */
  onMaskDown({ x, y }: Touch) {
    const [thing] = this.#shown;
    if (!this.#forced || !thing || !this.m_MaskC[0]?.covers(...this.m_MaskC[0].fromStage(x, y))) return;
    this.#pressThrough(thing);
  }
  onMaskUp() {
    this.#finger.up();
  }
  /** A tap that the guide makes itself. */
  tapThrough(thing: Node) {
    this.#pressThrough(thing);
    this.onMaskUp();
  }
  #pressThrough(thing: Node) {
    pastMarks(thing, () => this.#finger.down(...thing.toStage(thing.width / 2, thing.height / 2)));
  }
}
const hole = (x: number, y: number, width: number, height: number) => [x + EDGE, y + EDGE, width - 2 * EDGE, height - 2 * EDGE] as const;
