// What a fight shows, as a plain list: each cue has its time, and the view does what it says.
import type { pbSingleCardAction, pbStatusChangeDetail } from '#gen/net';
import type { TblSkill, TplStory } from '#gen/tables';

/** One of the ten slots of a side. */
export interface Place {
  readonly left: boolean;
  readonly index: number;
}
/** What a unit has left. */
export interface Bars {
  hp: number;
  shield: number;
  energy: number;
}

/** `who`, `to` and `from` are unit ids; lords have one as well. A `list` is an effect column of a table. */
interface CueKinds {
  DrawRound: { round: number };
  /** Both sides' strength for the skills of their lords. */
  DrawVitality: { left: number; right: number };
  /** A skill action begins: those who take part stand out, with `dark` above a dark mask. */
  Step1: { who: number; targets: readonly number[]; dark: boolean };
  /** A leading action is over: all who took part stand at home, with the record's final values. */
  EndStep: { action: pbSingleCardAction; next: pbSingleCardAction | undefined; all: readonly ({ who: number } & Bars)[] };
  /** A step of a scripted story. */
  RunDetail: { line: TplStory };
  /** An assist hero or a backup takes a place. */
  changeRole: { who: number; index: number };
  /** He has arrived, and the fight goes on. */
  backOK: { who: number };

  /** The figure plays a motion once. */
  MoveAPlay: { who: number; motion: string };
  /** Runs to a place for a skill, or without one to guard whoever stands there. */
  move2Target: { who: number; spot: Place; skill: TblSkill | undefined };
  MoveBefore: { who: number };
  checkDodge: { who: number };
  toFloat: { who: number; script: string };
  genPuppet: { who: number; to: number };
  breakPuppet: { who: number };

  castEff: { who: number; list: string };
  fullScreenEff: { who: number; list: string };
  /** An explosion, whoever stands there. */
  CCastBaoZhaEff: { spot: Place; list: string };
  DoCastFlySkill: { who: number; to: number; skill: TblSkill };
  RBeatenEffect: { who: number; list: string };
  Shake: { x: number; y: number; ms: number };
  PlaySound: { name: string };
  /** A lord's skill begins its cooldown. */
  castRSSkillRount: { who: number; skill: TblSkill };

  /** The banner with a skill's name. */
  DrawFlyWStr: { who: number; word: string };
  /** A flying number, for one kind of hit. */
  ShowDmg: { who: number; kind: number; change: number; from: number | undefined };
  /** A flying status word, such as an immunity. */
  DrawFlyStr: { who: number; image: string };
  /** Adds to the damage of the running skill; `who` was hit. */
  DrawAccumDamage: { who: number; amount: number };
  /** Adds to what the right side has lost in this fight. */
  AddTotDmg: { amount: number };

  UpdateHP: { who: number; hp: number };
  UpdateShield: { who: number; shield: number };
  UpdateEng: { who: number; energy: number };
  attachStatus: { who: number; change: pbStatusChangeDetail };
  deleteStatus: { who: number; status: number };
  changeStateRound: { who: number; status: number; rounds: number };
}
export type CueName = keyof CueKinds;
export type Cue<K extends CueName = CueName> = { [N in K]: { readonly at: number; readonly do: N } & Readonly<CueKinds[N]> }[K];

/** Shows the cues that it has a method for. */
export type Performer = { [K in CueName]?: (cue: Cue<K>) => void };
export const perform = <K extends CueName>(by: Performer, cue: Cue<K>) => by[cue.do]?.(cue);

/** An action, or the status changes of one unit when a round begins. */
export interface Step {
  /** In the order of their times. */
  readonly cues: readonly Cue[];
  /** Milliseconds until the next step. */
  readonly length: number;
}
