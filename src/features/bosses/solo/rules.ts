// What the client asks of the bosses whom each player fights alone, and how their health is told.
export const Ask = { fight: 0, sweep: 1, kill: 2 } as const;
export const WHOLE = 10_000;
export const PERSONAL = 1;
export const VIP = 2;
