// What nodes tell of themselves, and what a finger does on them.
import type { Node } from './node.ts';

/** A finger on the stage; told from the innermost node outwards. */
export class Touch {
  stopped = false;
  /** `target` is the innermost control under the finger, `x` and `y` its place on the stage. */
  constructor(
    readonly target: Node,
    readonly x: number,
    readonly y: number,
  ) {}
  /** The nodes further out do not hear of it. */
  stop() {
    this.stopped = true;
  }
}

/** What a finger moves while it is drawn over the stage, by pixels of the stage. */
export interface Grip {
  /** The finger took hold of it; tells whether it was moving. */
  hold?(): boolean | undefined;
  pull(x: number, y: number): void;
  /** Speeds in pixels a millisecond. */
  letGo?(x: number, y: number): void;
}

export interface NodeEvents {
  press: Touch;
  move: Touch;
  /** The finger was lifted, wherever it was by then. */
  release: Touch;
  /** The finger left the node that it pressed. */
  out: Touch;
  /** A tap somewhere inside, whoever answered it. */
  tap: Touch;
  /** Two taps in a row: neither of them counts as one. */
  doubleTap: Touch;
  /** Pressed for a second, and ten times a second from then on; no tap follows. */
  hold: Touch;
  wheel: Touch & { by: number };
  /** Moved by a finger, and let go by it. */
  drag: undefined;
  dragEnd: undefined;
  /** Of the stage: a key, by its code, and whether Ctrl was down. */
  key: { code: number; ctrl: boolean };

  /** It came on the stage, or left it, seen or not. */
  display: undefined;
  undisplay: undefined;
  visible: boolean;
  resize: undefined;

  /** A picture is there, with its size. */
  loaded: undefined;
  /** Another of several is about to be chosen: what depends on that has not changed yet. */
  choose: undefined;
  /** The player changed the value of a control. */
  change: undefined;
  /** A link in a text was tapped. */
  link: string;
  input: undefined;
  focus: undefined;
  blur: undefined;
  enter: undefined;
  /** A round of a motion or timeline is over; the last one is. */
  complete: undefined;
  stopped: undefined;
  /** A motion came to a place that has a name. */
  label: string;
}
/** Those that a node must take the finger for. */
export const TOUCHES = ['press', 'move', 'release', 'out', 'tap', 'doubleTap', 'hold'] as const satisfies readonly (keyof NodeEvents)[];
