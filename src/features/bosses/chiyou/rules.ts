// The states in which Chiyou can be: who may fight him then, and how often.
import type { pbCYSelfInfo } from '#gen/net';
import type { TextName } from '#kit';

export const Ask = { records: 0 } as const;
export const State = { free: 0, challenge: 1, chase: 2, none: 3 } as const;
interface Rules {
  /** What the client asks for, where the server counts it, and the global value that says how many there are. */
  ask: number;
  used: keyof pbCYSelfInfo;
  most: number;
  /** Words of the button, of the number left, of the time left, and of a refusal when none is. */
  words: { deed: TextName; left: TextName; time?: TextName; spent: TextName };
}
export const FIGHTS: Readonly<Record<number, Rules>> = {
  [State.free]: { ask: 1, used: 'slfighttime', most: 462, words: { deed: '试炼', left: '剩余试炼次数：', spent: '试炼次数已用完' } },
  [State.challenge]: {
    ask: 2,
    used: 'fighttimeused',
    most: 445,
    words: { deed: '挑战#100469', left: '剩余挑战次数：', time: '挑战剩余时间：', spent: '挑战次数已用完' },
  },
  [State.chase]: {
    ask: 3,
    used: 'cfighttimeused',
    most: 446,
    words: { deed: '追击', left: '剩余追击次数：', time: '追击剩余时间：', spent: '追击次数已用完' },
  },
};
/** The kind of his records. */
export const RECORDS = 29;
