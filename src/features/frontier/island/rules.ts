// What the client and the stand-in both know of the island.

/** What the player asks for. */
export const Ask = { enter: 0, fight: 1, leave: 2, idle: 3, claim: 4, box: 5 } as const;
/** Kinds of monsters. */
export const BOSS = 0;
export const ELITE = 1;
export const MAP = '99_1';
/** Numbers of global values: hours at which bosses return, joined by "_"; spirit that fills the daily box, and what lies in it. */
export const HOURS = 816;
export const SPIRIT = 818;
export const IN_BOX = 819;
/** The token that an elite costs; seconds from one gift of tokens to the next, and how many there are. */
export const TOKEN = 854;
export const INTERVAL = 855;
export const TOKENS = 856;
