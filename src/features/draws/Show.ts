// From the answer to a draw to its prizes. What is played in between may be skipped, cut short or fail: the prizes come all the same.
import type { CmdOut } from '#gen/net';
import { clock, type Draft, type Entry, FlowTextUtils, GlobalRef, LT, type MgrCmn, type Node, sendOnce, type Winning } from '#kit';

/** Plays something, and tells when it is over. */
export type Scene = (over: () => void) => void;
type Again = NonNullable<Winning['again']>;
/** No scene takes longer; one whose effect never ends is over then. */
const LONGEST = 20_000;

export class Show {
  #won: Entry[] = [];
  #again: Again | undefined;
  #closed: (() => void) | undefined;
  #runs = false;
  /** A draw is out, whose prizes nobody has told yet. */
  #asked = false;
  constructor(readonly window: MgrCmn) {}

  get runs() {
    return this.#runs;
  }
  /** The player waits for a prize. */
  get due() {
    return this.#asked && !this.#runs;
  }
  /** Sends a draw, unless another one is out or being shown. */
  ask<C extends keyof CmdOut>(cmd: C, body: Draft<CmdOut[C]>) {
    if (this.#runs) return FlowTextUtils.messageLocal('正在抽奖中，请稍候');
    this.#asked = true;
    sendOnce(cmd, body, 'draw', (won) => this.#asked && this.play(won)); // what was told at the return may have shown them
  }
  /**
   * Plays the scene, unless there is none or nobody looks; then the window is drawn anew, and shows what was won.
   * What is won meanwhile is shown along. `closed` runs when the player has seen that.
   */
  play(won: readonly Entry[], scene?: Scene, again?: Again, closed?: () => void) {
    this.#asked = false;
    this.#won.push(...won);
    this.#again = again;
    this.#closed = closed;
    if (this.#runs) return;
    this.#runs = true;
    const over = () => this.#end();
    if (!scene || !this.window.isOpen) return over();
    clock.once(LONGEST, this, over);
    this.window.ending(over);
    scene(over);
  }
  #end() {
    if (!this.#runs) return;
    const won = this.#won;
    const how = { ...(this.#again && { again: this.#again }), ...(this.#closed && { closed: this.#closed }) };
    clock.clear(this);
    this.#runs = false;
    this.#won = [];
    this.window.Redraw();
    if (won.length) GlobalRef.LayGotEasy.OpenLay(won, how);
  }
}
/** The button that draws as often once more. */
export const again = (ten: boolean, run: () => void, cost?: Again['cost']): Again => ({
  label: LT(ten ? '再来10次' : '再来一次'),
  run,
  ...(cost && { cost }),
});

interface Run {
  /** How many cells it runs over, in their order, and on which it stops. */
  cells: number;
  goal: number;
  /** It may stop on this cell that it reaches, or later; on the second lap, unless told. */
  least?: number;
  /** Milliseconds before the nth cell is reached. */
  pace: (nth: number) => number;
  light: (cell: number, nth: number) => void;
}
/** A light that runs over cells in a ring and stops on a given one. */
export function runLight(window: MgrCmn, { cells, goal, least = cells + 2, pace, light }: Run, stopped: () => void) {
  let nth = 0;
  const step = () => {
    const cell = nth++ % cells;
    light(cell, nth);
    if (cell === goal && nth >= least) stopped();
    else next();
  };
  const next = () => window.untilClosed.once(pace(nth + 1), step, 'light');
  if (goal >= 0 && goal < cells) next();
  else stopped();
}
/** A scene that is one effect. */
export const effectIn =
  (window: MgrCmn, box: Node, id: number, motion = 'texiao'): Scene =>
  (over) => {
    const effect = window.untilClosed.effect(box, id, motion);
    if (effect) effect.on('MComp', over);
    else over();
  };
