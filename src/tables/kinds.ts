// Kinds of columns: what a cell's text becomes.

/** Reads one field: from the text of its column, or from any column of the row. */
export interface Kind<T> {
  readonly column: string;
  readonly read: (text: string, cell: (column: string) => string) => T;
}
export interface IdCount {
  id: number;
  cnt: number;
}
const kind =
  <T>(read: Kind<T>['read']) =>
  (column: string): Kind<T> => ({ column, read });
const split = (s: string, by: string) => (s === '' || s === '0' || s === '0_0' ? [] : s.split(by));

export const int = kind((s) => Number.parseInt(s, 10));
export const real = kind(Number.parseFloat);
export const text = kind((s) => s);
export const picture = kind((s) => (s === '' || s === '0' ? '' : `${s}.png`));
export const ints = (column: string, by = '_') => kind((s) => split(s, by).map(Number))(column);

export const Parse2Itm = (s: string, list = '|', part = '_'): IdCount[] =>
  split(s, list)
    .map((e) => e.split(part))
    .map(([id, cnt]) => ({ id: Number(id), cnt: Number(cnt) }));
export const items = (column: string, list = '|', part = '_') => kind((s) => Parse2Itm(s, list, part))(column);
