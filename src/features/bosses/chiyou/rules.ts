// The states in which Chiyou can be: who may fight him then, and how often.
import type { pbCYSelfInfo } from '#gen/net';
import type { PlainId } from '#kit';

export const Ask = { records: 0 } as const;
export const State = { free: 0, challenge: 1, chase: 2, none: 3 } as const;
interface Rules {
  /** What the client asks for, where the server counts it, and the global value that says how many there are. */
  ask: number;
  used: keyof pbCYSelfInfo;
  most: number;
  /** Words of the button, of the number left, of the time left, and of a refusal when none is. */
  words: { deed: PlainId; left: PlainId; time?: PlainId; spent: PlainId };
}
export const FIGHTS: Readonly<Record<number, Rules>> = {
  [State.free]: { ask: 1, used: 'slfighttime', most: 462, words: { deed: 100896, left: 100897, spent: 101733 } },
  [State.challenge]: { ask: 2, used: 'fighttimeused', most: 445, words: { deed: 100469, left: 100381, time: 100898, spent: 101734 } },
  [State.chase]: { ask: 3, used: 'cfighttimeused', most: 446, words: { deed: 100899, left: 100900, time: 100901, spent: 101736 } },
};
/** The kind of his records. */
export const RECORDS = 29;
