// What a scene has moving: values of its controls along a row of frames.
import { clock } from '../clock.ts';
import { type Curve, curveOf, type Ease } from '../ease.ts';
import { Node } from '../node.ts';

interface Track {
  name: string;
  property: string;
  keys: readonly { frame: number; value: number; curve: Curve }[];
}
/** How it plays. */
type Rounds = 'once' | 'loop' | undefined;
/** These are told as distances from where the scene has the control; all others as they are. */
const RELATIVE = new Set(['x', 'y']);

/** `imgLight.alpha 0:0 12:1; boxTop.y 0:-60 20:0:backOut; auto`: frame, value, and the curve that leads there. */
function read(source: string) {
  const parts = source.split(';').map((part) => part.trim());
  const tracks = parts.flatMap((part): Track[] => {
    const [, name = '', property = '', keys = ''] = /^(\w+)\.(\w+)\s+(.+)$/.exec(part) ?? [];
    const read = keys.split(/\s+/).map((key) => {
      const [frame, value, ease = 'linear'] = key.split(':');
      return { frame: Number(frame), value: Number(value), curve: curveOf(ease as Ease) };
    });
    return name ? [{ name, property, keys: read }] : [];
  });
  return { tracks, auto: parts.includes('loop') ? 'loop' : parts.includes('auto') ? 'once' : undefined } as const;
}

export class Anim extends Node {
  /** Milliseconds of a frame. */
  interval = 1000 / 24;
  /** Frames from its beginning to its end. */
  length = 24;
  /** The controls that it moves, by name. */
  controls: Readonly<Record<string, Node>> = {};
  #tracks: readonly Track[] = [];
  /** What each track has added to its control so far. */
  #given: number[] = [];
  #auto: Rounds;
  #frame = 0;
  #playing: Rounds;

  /** As a scene writes it. `auto` plays it whenever it comes on the stage, `loop` on and on. */
  set source(source: string) {
    const { tracks, auto } = read(source);
    this.#tracks = tracks;
    this.#given = tracks.map(() => 0);
    this.#auto = auto;
    if (tracks.length) this.length = Math.max(...tracks.flatMap((t) => t.keys.map((k) => k.frame)));
  }
  get isPlaying() {
    return this.#playing !== undefined;
  }
  /** Plays from a frame on, round after round unless told otherwise; each tells of `complete`. */
  play(from = 0, loop = true) {
    this.#playing = loop ? 'loop' : 'once';
    this.jump(from);
    clock.loopFrames(1, this, this.#run);
  }
  stop() {
    this.#playing = undefined;
    clock.clear(this, this.#run);
  }
  /** Shows a frame; -1 is the last one. */
  jump(frame: number) {
    this.#frame = frame < 0 ? this.length : frame;
    this.#show();
  }
  protected override entered() {
    if (this.#auto) this.play(0, this.#auto === 'loop');
  }
  protected override exited() {
    this.stop();
  }

  #run = () => {
    this.#frame += clock.delta / this.interval;
    const over = this.#frame >= this.length;
    if (over && this.#playing === 'once') {
      this.jump(-1);
      this.stop();
    } else {
      if (over) this.#frame %= this.length;
      this.#show();
    }
    if (over) this.emit('complete');
  };
  #show() {
    for (const [n, { name, property, keys }] of this.#tracks.entries()) {
      const control = this.controls[name];
      const value = at(keys, this.#frame);
      if (!control) continue;
      const present = RELATIVE.has(property) ? Number(Reflect.get(control, property)) - this.#given[n]! : 0;
      Reflect.set(control, property, present + value);
      this.#given[n] = value;
    }
  }
}
function at(keys: Track['keys'], frame: number) {
  const next = keys.findIndex((key) => key.frame > frame);
  const to = keys[next];
  const from = keys[next - 1];
  if (!to) return keys.at(-1)?.value ?? 0;
  if (!from) return to.value;
  return from.value + (to.value - from.value) * to.curve((frame - from.frame) / (to.frame - from.frame));
}
