// Things of luck: the faces of a die, and eggs that are whole or broken.
import type { Brush } from '../src/engine/picture.ts';
import { C, fade, paint, within } from './brush.ts';
import type { Recipe } from './recipe.ts';

/** Which of nine places, row by row, have a pip. */
const PIPS = ['5', '19', '159', '1379', '13579', '134679'];
const place = (n: number) => 26 + 24 * n;
const square = (g: Brush, w: number, h: number, size: number, draw: () => void) => {
  const side = Math.min(w, h);
  within(g, (w - side) / 2, (h - side) / 2, side, side, size, draw);
};
/** Ones and fours are red. */
export const die =
  (points: number): Recipe =>
  (g, w, h) =>
    square(g, w, h, 100, () => {
      const red = points === 1 || points === 4;
      const size = points === 1 ? 13 : 8.5;
      paint(g, 'M20 8 L80 8 Q92 8 92 20 L92 80 Q92 92 80 92 L20 92 Q8 92 8 80 L8 20 Q8 8 20 8Z', '#fff8ea', C.edge, 4);
      for (const at of PIPS[points - 1] ?? '')
        paint(g, `O${place((Number(at) - 1) % 3)} ${place(Math.floor((Number(at) - 1) / 3))} ${size}`, red ? C.accent : C.ink);
    });

const SHELL = 'M50 6 Q76 12 84 54 Q86 94 50 96 Q14 94 16 54 Q24 12 50 6Z';
const HALF = 'M15 58 L27 48 L38 60 L50 47 L62 60 L73 48 L85 58 Q86 94 50 96 Q14 94 15 58Z';
const BROKEN = 3;
/** The third of its pictures is the one that was opened. */
export const egg =
  (light: string, dark: string, band: string) =>
  (state: number): Recipe =>
  (g, w, h) =>
    square(g, w, h, 100, () => {
      const broken = state === BROKEN;
      const shade = g.createRadialGradient(38, 36, 4, 50, 54, 52);
      shade.addColorStop(0, light);
      shade.addColorStop(1, dark);
      if (broken) paint(g, 'M18 56 Q50 40 82 56 Q50 70 18 56Z', fade(C.night, 0.55));
      paint(g, broken ? HALF : SHELL, shade, C.ink, 2.5);
      paint(g, broken ? 'M17 76 Q50 90 83 76' : 'M17 50 Q34 62 50 50 Q66 38 83 50 M17 64 Q34 76 50 64 Q66 52 83 64', null, band, 4);
    });
