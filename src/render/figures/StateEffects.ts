// The effects that statuses put on a figure.
import type { TblStatus } from '#gen/tables';
import type { Node } from '../../engine/node.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { MotionConfig } from './MotionConfig.ts';

interface Shown {
  /**
   * The count that the effects were made for; add compares it, so a status reported again with the
   * same count keeps its running effects.
   */
  plies: number;
  /** Not seen on the dead. */
  hides: boolean;
  effects: Node[];
}
interface Wanted {
  id: string;
  motion: string;
  behind: boolean;
}
/** A frame effect has a start only. */
const START = 'start';
/**
 * Tables write "nothing" either as an empty text or as '0'; both become ''.
 */
const given = (text: string) => (text && text !== '0' ? text : '');
/**
 * '8_0|9_1' gives [['8','0'],['9','1']]. An empty text still gives one pair, with '' as its id.
 */
const pairs = (text: string) =>
  given(text)
    .split('|')
    .map((pair) => pair.split('_'));

/** What a status shows where it lies so many times upon each other. */
function wantedOf(status: TblStatus, plies: number): Wanted[] {
  const behind = !status.coverRole;
  // Commas part the plies and the first entry is for one: '8_texiao,8_texiao|9_texiao' at two
  // plies gives 8 and 9. Here the second part of a pair is a motion, while in effID it is a layer.
  if (given(status.stackableEff))
    return pairs(status.stackableEff.split(',')[plies - 1] ?? '').map(([id = '', motion = MotionConfig.EFF]) => ({ id, motion, behind }));
  const motion = status.isFrameEff ? START : MotionConfig.EFF;
  // A layer other than 0 puts the effect behind even where the status covers the figure.
  return pairs(status.effID).map(([id = '', layer]) => ({ id, motion, behind: behind || Boolean(Number(layer ?? 0)) }));
}
export class StateEffects {
  #shown = new Map<number, Shown>();
  #dead = false;
  constructor(readonly figure: Node) {}

  add(status: TblStatus, plies: number) {
    if (this.#shown.get(status.id)?.plies === plies) return;
    this.delete(status.id);
    const play = status.isFrameEff ? ResUtils.playEffect : ResUtils.playSkEffect;
    const hides = Boolean(status.hideByDeath);
    const effects = wantedOf(status, plies).flatMap(({ id, motion, behind }) => {
      const effect = play(this.figure, id, motion, true);
      if (!effect) return [];
      // Index 0 puts it behind the body and all that is there already.
      if (behind) this.figure.add(effect, 0);
      effect.visible = !(hides && this.#dead);
      return [effect];
    });
    if (effects.length) this.#shown.set(status.id, { plies, hides, effects });
  }
  delete(status: number) {
    for (const effect of this.#shown.get(status)?.effects ?? []) effect.destroy();
    this.#shown.delete(status);
  }
  clear() {
    // The keys are copied first, since delete takes entries out of the map during the walk.
    for (const status of [...this.#shown.keys()]) this.delete(status);
  }
  set dead(dead: boolean) {
    // Kept for effects that are added after death, which add then hides at once.
    this.#dead = dead;
    for (const { hides, effects } of this.#shown.values()) if (hides) for (const effect of effects) effect.visible = !dead;
  }
}
