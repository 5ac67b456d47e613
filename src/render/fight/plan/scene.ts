// What every part of the plan writes to, and how it changes a unit's bars.
import type { Cue } from './cues.ts';
import type { Troop, Troops } from './troops.ts';

export interface Scene {
  readonly troops: Troops;
  /** In any order. */
  readonly cues: Cue[];
}

export function UpdateHP({ troops, cues }: Scene, at: number, troop: Troop, hp: number) {
  troop.hp = hp;
  troops.touched.add(troop);
  cues.push({ at, do: 'UpdateHP', who: troop.id, hp });
}
export function UpdateShield({ troops, cues }: Scene, at: number, troop: Troop, shield: number) {
  troop.shield = shield;
  troops.touched.add(troop);
  cues.push({ at, do: 'UpdateShield', who: troop.id, shield });
}
export function UpdateEng({ troops, cues }: Scene, at: number, troop: Troop, energy: number) {
  troop.energy = energy;
  troops.touched.add(troop);
  cues.push({ at, do: 'UpdateEng', who: troop.id, energy });
}

interface Hit {
  /** One flag of `BattleDmgDefine`. */
  kind: number;
  change: number;
  /** Health afterwards. */
  hp: number;
  /** Who caused it. */
  from?: number;
}
/** A number over somebody's head; his health changes at that moment. */
export function ShowDmg(scene: Scene, at: number, troop: Troop, { kind, change, hp, from }: Hit) {
  if (change < 0 && !troop.left) scene.cues.push({ at, do: 'AddTotDmg', amount: -change });
  if (change) UpdateHP(scene, at, troop, hp);
  scene.cues.push({ at, do: 'ShowDmg', who: troop.id, kind, change, from });
}
