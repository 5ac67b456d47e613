// What all windows of the scratch cards know of a ticket.

/** A ticket is scratched, or a list is asked for. */
export const Ask = { scratch: 0, prizes: 1, mine: 2 };
/** Of the event: its winners of today are still to be drawn, or known. */
export const State = { open: 2, drawn: 3 };
/** Numbers of tickets have eight digits. */
export const NumTo8 = (value: number) => String(value).padStart(8, '0');
export const bracketed = (value: number) => `【${NumTo8(value)}】`;
