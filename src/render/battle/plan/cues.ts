// What a fight shows, as a plain list: each cue has its time, and the view does what it says.
import type { pbStatusChangeDetail } from '#gen/net';
import type { TblSkill, TplStory } from '#gen/tables';

/** One of the ten slots of a side. */
export interface Place {
  readonly left: boolean;
  readonly index: number;
}
/** How effects lie on whom they are for; those of the screen lie over everything. */
export type EffectPlace = 'cast' | 'hit' | 'screen';

/** `who` and `to` are ids of units; lords have one as well. */
export interface CueKinds {
  /** The figure does something, once. */
  act: { who: number; motion: string };
  /** Runs to somebody, for a skill or to stand in for him. */
  run: { who: number; spot: Place; skill: TblSkill | undefined };
  home: { who: number };
  dodge: { who: number };
  /** Thrown into the air, by a script. */
  float: { who: number; script: string };
  effect: { who: number; place: EffectPlace; list: string };
  /** An explosion, whoever stands there. */
  burst: { spot: Place; list: string };
  fly: { who: number; to: number; skill: TblSkill };
  /** Name of a skill, large. */
  banner: { who: number; word: string };
  /** A number of a kind of hit. */
  number: { who: number; kind: number; change: number; risen: boolean };
  /** A picture of a word, such as an immunity. */
  word: { who: number; image: string };
  /** What is left; a value that is not named stays. */
  values: { who: number; hp?: number; shield?: number; energy?: number };
  /** Somebody on the right lost so much. */
  damage: { amount: number };
  /** Adds to what the running skill did. */
  total: { who: number; amount: number };
  status: { who: number; change: pbStatusChangeDetail };
  shake: { x: number; y: number; ms: number };
  sound: { name: string };
  puppet: { who: number; to: number };
  breakPuppet: { who: number };
  lord: { who: number; skill: TblSkill };
  /** Strength of both lords' sides. */
  tili: { left: number; right: number };
  round: { round: number };
  /** An action begins: who takes part stands out. */
  light: { who: number; targets: readonly number[]; dark: boolean };
  /** An action is over: all who took part stand where they belong, with what the record says that is left. */
  settle: { who: number; all: readonly CueKinds['values'][] };
  /** A line of a story that is told. */
  story: { line: TplStory };
  /** A hero who waited takes somebody's place. */
  replace: { who: number; instead: number };
}
export type CueName = keyof CueKinds;
export type Cue = { [K in CueName]: { readonly at: number; readonly do: K } & Readonly<CueKinds[K]> }[CueName];

/** Collects cues in any order. */
export class Cues {
  readonly list: Cue[] = [];
  add<K extends CueName>(at: number, name: K, more: CueKinds[K]) {
    this.list.push({ at, do: name, ...more } as unknown as Cue);
  }
  /** By their time; those of one moment as they came. */
  sorted() {
    return this.list.sort((a, b) => a.at - b.at);
  }
}
