// What the client and the stand-in both know of the island.

/** What the player asks for. */
export const Ask = { enter: 0, fight: 1, leave: 2, idle: 3, claim: 4, box: 5 } as const;
/** Kinds of monsters. */
export const BOSS = 0;
export const ELITE = 1;
export const MAP = '99_1';
/** Global value: hours at which bosses return, joined by "_". */
export const HOURS = 816;
/** Global value: spirit that fills the daily box. */
export const SPIRIT = 818;
/** Global value: what lies in it. */
export const IN_BOX = 819;
/** Global value: the token that an elite costs. */
export const TOKEN = 854;
/** Global value: seconds from one gift of tokens to the next. */
export const INTERVAL = 855;
/** Global value: how many there are. */
export const TOKENS = 856;
