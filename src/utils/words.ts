// Texts by number, for whatever goes by one.
import { LT, type TextName } from './StrUtils.ts';

/** A lookup of texts; what has none is empty. */
export const words =
  <I extends TextName>(ids: { readonly [key: number]: I }) =>
  (key: number): string => {
    const id = ids[key];
    return id === undefined ? '' : LT(id);
  };
