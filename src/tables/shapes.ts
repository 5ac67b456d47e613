// What a key of a table leads to: most have one row, a skill has one for each level.

/** Made of the rows of a key, and taken apart again. */
export interface Shape<R, E> {
  of(rows: R[]): E | undefined;
  rows(entry: E): R[];
}
/** Rows at their level or rank; places that none fills stay empty. */
export type Levels<R> = (R | undefined)[];
export type Named<R> = Record<string, R>;

const LAST: Shape<unknown, unknown> = { of: (rows) => rows.at(-1), rows: (row) => [row] };
export const last = <R>() => LAST as Shape<R, R>;
export const first = <R>(): Shape<R, R> => ({ of: (rows) => rows[0], rows: (row) => [row] });
/** All rows as they came. */
export const steps = <R>(): Shape<R, R[]> => ({ of: (rows) => rows, rows: (all) => all });
export const levels = <R>(level: (row: R) => number): Shape<R, Levels<R>> => ({
  of(rows) {
    const list: Levels<R> = [];
    for (const r of rows) list[level(r)] = r;
    return list;
  },
  rows: (list) => list.filter((r) => r !== undefined),
});
export const map = <R>(name: (row: R) => string | number): Shape<R, Named<R>> => ({
  of: (rows) => Object.fromEntries(rows.map((r) => [name(r), r])),
  rows: (all) => Object.values(all),
});
export const map2 = <R>(outer: (row: R) => number, inner: (row: R) => number): Shape<R, Named<Named<R>>> => ({
  of(rows) {
    const all: Named<Named<R>> = {};
    for (const r of rows) (all[outer(r)] ??= {})[inner(r)] = r;
    return all;
  },
  rows: (all) => Object.values(all).flatMap((group) => Object.values(group)),
});
