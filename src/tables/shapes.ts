// How the rows of one key are kept: most keys have a single row, skills one a level.

/** What a key leads to, made of its rows, and its rows again. */
export interface Shape<R, E> {
  of(rows: R[]): E | undefined;
  rows(entry: E): R[];
}
/** Places that no row fills stay empty. */
export type Levels<R> = (R | undefined)[];
export type Named<R> = Record<string | number, R>;

/** The last row counts. */
export const single = <R>(): Shape<R, R> => ({ of: (rows) => rows.at(-1), rows: (row) => [row] });
export const first = <R>(): Shape<R, R> => ({ of: (rows) => rows[0], rows: (row) => [row] });
/** All rows, as they came. */
export const steps = <R>(): Shape<R, R[]> => ({ of: (rows) => rows, rows: (all) => all });
export const levels = <R>(level: (row: R) => number): Shape<R, Levels<R>> => ({
  of: (rows) => {
    const list: Levels<R> = [];
    for (const r of rows) list[level(r)] = r;
    return list;
  },
  rows: (list) => list.filter((r) => r !== undefined),
});
export const named = <R>(name: (row: R) => string | number): Shape<R, Named<R>> => ({
  of: (rows) => Object.fromEntries(rows.map((r) => [name(r), r])),
  rows: Object.values,
});
export const named2 = <R>(name: (row: R) => number, inner: (row: R) => number): Shape<R, Named<Named<R>>> => ({
  of: (rows) => {
    const all: Named<Named<R>> = {};
    for (const r of rows) (all[name(r)] ??= {})[inner(r)] = r;
    return all;
  },
  rows: (all) => Object.values(all).flatMap((of) => Object.values(of)),
});
