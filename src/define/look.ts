// Display data by number.

/** A lookup in a list or a record of display data; `other` stands for every number that it lacks. */
export const look = <V, O = V>(data: { readonly [key: number]: V }, other: O) => (key: number): V | O => data[key] ?? other;
