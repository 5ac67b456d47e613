// What the loading brings for the whole client beside tables and layouts.
export const ResSeri = {
  /** Words that no player may write, in capitals. */
  BWords: [] as readonly string[],
};
