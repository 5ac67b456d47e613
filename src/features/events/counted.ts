/** How much counts for a race: messages tell it in either field. */
export const counted = ({ thevalue, value }: { thevalue: number; value: number }) => thevalue || value;
