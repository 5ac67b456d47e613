// How a picture is described and drawn.
import type { Brush } from '../src/engine/picture.ts';

/** What a picture is to show. */
export interface Subject {
  id?: string;
  text?: string;
  size?: number;
  /** Middle of the text, where that is not the picture's. */
  at?: number;
  state?: 'on' | 'grey';
  mark?: string;
  value?: number;
  quality?: number | undefined;
  camp?: number;
  count?: number;
  rank?: number;
  stars?: number;
  /** The resource host's own picture of it. */
  file?: ImageBitmap;
}
/** What a file shows, by its name alone: so it looks alike before and after it has come. */
export const nameOf = (path: string) => path.replace(/.*\/|\.\w+$/g, '');
export const isFile = (id: string) => /\.\w+$/.test(id);
/** Draws into a space of that size, from its upper left corner. */
export type Recipe = (g: Brush, width: number, height: number, about: Subject) => void;
export type Recipes = Record<string, Recipe>;
