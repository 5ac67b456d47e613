// The yes of a question that was opened while its own deed was under way does not do that once more.
import { clock } from '../../engine/clock.ts';
import { isTapping } from '../../engine/finger.ts';
import type { Node } from '../../engine/node.ts';
import { type Deed, greyedFor, sent } from './deeds.ts';

/** What was out, or not known to be done, when the player was asked something at that time. */
export interface Doubt {
  readonly deed: Deed;
  readonly asked: number;
}
/** Of the question that he has just said yes to. */
let unsure: readonly Doubt[] = [];
export const doubtsOf = (request: string) => unsure.filter(({ deed }) => deed.request === request);
/** What a question does not know that a finger opens now: by the time of its yes this may be done. */
export function unknownYet(): readonly Doubt[] {
  return isTapping() ? [...unsure, ...[...sent().values()].flatMap((deed) => (deed.waits ? { deed, asked: clock.now } : []))] : [];
}
/** Does what he has said yes to. What one of these buttons was grey for is known: it is live since that was answered. */
export function agreed(unknown: readonly Doubt[], buttons: readonly Node[], run: () => void) {
  const before = unsure;
  const known = buttons.map(greyedFor);
  unsure = unknown.filter(({ deed }) => !known.includes(deed.about));
  try {
    run();
  } finally {
    unsure = before;
  }
}
/** Asks a question once more by what is so now: its yes counts, whatever was out at the one before. */
export const askAnew = (ask: () => void) => agreed([], [], ask);
