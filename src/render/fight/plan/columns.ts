// The text columns of skills and statuses: lists joined by "|", numbers joined by "_", and "0" for none.

export const given = (text: string | undefined) => (text && text !== '0' ? text : '');
export const parts = (text: string | undefined) => given(text).split('|').filter(Boolean);
/** At least one number. */
export const numbers = (text: string) => text.split('|').map((n) => Number(n) || 0);
/** The numbers of each entry. */
export const entries = (text: string | undefined) => parts(text).map((part) => part.split('_').map(Number));
