// What every part of the plan writes to, and the texts of the tables that it reads.
import { BattleDmgDefine, BattleResolveEffDefine as Resolve } from '#kit';
import type { Cues } from './cues.ts';
import type { Troop, Troops } from './troops.ts';

export interface Scene {
  readonly troops: Troops;
  readonly cues: Cues;
}
/** What a hit or a status leaves somebody with. */
export interface Left {
  finalhp: number;
  shield: number;
  xsenergy: number;
  effecttype?: number;
  /** The one who did it is in an immortal state. */
  fromRising?: boolean;
}
export const given = (text: string | undefined) => (text && text !== '0' ? text : '');
/** What tables join by "|"; "0" is nothing. */
export const parts = (text: string | undefined) => given(text).split('|').filter(Boolean);
export const numbers = (text: string | undefined) =>
  String(text ?? '')
    .split('|')
    .map((n) => Number(n) || 0);

/** Sets what is left of somebody, for the record and for the eye. */
export function leave({ troops, cues }: Scene, at: number, troop: Troop, values: { hp?: number; shield?: number; energy?: number }) {
  Object.assign(troop, values);
  troops.touched.add(troop);
  cues.add(at, 'values', { who: troop.id, ...values });
}
/** A number over somebody's head; whatever it takes or gives is taken and given at that moment. */
export function ShowDmg(scene: Scene, at: number, troop: Troop, kind: number, change: number, hp: number, result?: Left) {
  if (change) {
    if (change < 0 && !troop.left) scene.cues.add(at, 'damage', { amount: -change });
    const all =
      result && result.effecttype !== Resolve.BattleResolveEffDefine_OnlyBuf && result.effecttype !== Resolve.BattleResolveEffDefine_XI;
    leave(scene, at, troop, { hp, ...(all && { shield: result.shield, energy: result.xsenergy }) });
  }
  scene.cues.add(at, 'number', { who: troop.id, kind, change, risen: result?.fromRising === true });
}
export const has = BattleDmgDefine.HaveDamageType;
