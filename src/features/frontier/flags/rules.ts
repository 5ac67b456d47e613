// What the client and the stand-in both know of the battles for the flag.

/** What a player asks about his team. */
export const Ask = {
  invite: 0,
  join: 1,
  quit: 2,
  refuse: 3,
  hall: 4,
  strategy: 5,
  deploy: 6,
  match: 7,
  cancel: 8,
  ready: 10,
  team: 12,
  ranks: 13,
  hero: 14,
} as const;
/** What he asks on the field. */
export const Order = { move: 0, auto: 1, tell: 2, back: 3, log: 4 } as const;
/** What his own state is told for. */
export const News = { update: 0, invited: 1, matches: 2, stops: 3, login: 4, left: 5, failed: 6, over: 7 } as const;
/** Where he is on the way into a battle. */
export const Period = { none: 0, matches: 1, deploys: 2, fights: 3 } as const;
/** What is told of the battle: three things that have happened, and two orders. */
export const Notice = { flag: 0, mine: 1, destroyed: 2, move: 3, attack: 4 } as const;
/** Seconds that a team has to get ready. */
export const DEPLOYS = 60;
/** Number of the global value that tells when teams are matched. */
export const HOURS = 850;
export const VEHICLES = 6;
/** In columns and rows. */
export const BOARD = { width: 21, height: 11 } as const;
/** Where the flag stands until somebody takes it. */
// ~ columns and rows count from 0 in the flag battle: the flag stands at 10, 5, and ore lies at 10, 1 and 10, 9
export const FLAG = { x: 10, y: 5 } as const;
/** Where ore is found. */
export const ORES = [
  { x: 10, y: 1 },
  { x: 10, y: 9 },
] as const;
/** By its number. */
// ~ `strategyid` of vehicles, from 0: the flag first, ore first, attack first, stay and defend
export const STRATEGIES = ['优先夺旗', '优先采矿', '优先进攻', '原地防守'] as const;
