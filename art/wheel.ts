// The wheel of fortune, and its pointer.
import { C, down, fade, fill, line, paint, within } from './brush.ts';
import type { Recipes } from './recipe.ts';

/**
 * Keep it even: the two colours alternate, and with an odd number the last field would match the
 * first.
 */
const FIELDS = 8;
/**
 * Three to a field: one stud falls on the middle of each field, and the borders lie halfway
 * between two.
 */
const STUDS = 24;

export const wheel: Recipes = {
  /** A lacquered rim with golden studs; the first field lies at the top. */
  wheel: (g, w, h) =>
    within(g, 0, 0, w, h, 200, () => {
      paint(g, 'O100 100 98', down(g, 200, C.accent, C.deep), C.earth, 1.4);
      for (let n = 0; n < FIELDS; n++) {
        // Takes off a quarter turn, because angles start at the right. Field 0 goes from -112.5 to
        // -67.5 degrees, so its middle is at the top.
        const angle = (part: number) => ((n + part) / FIELDS - 0.25) * 2 * Math.PI;
        g.beginPath();
        g.moveTo(100, 100);
        g.arc(100, 100, 90, angle(-0.5), angle(0.5));
        g.closePath();
        fill(g, n % 2 ? C.sheet : '#f3dfb4');
        line(g, C.edge, 0.6);
      }
      // Rim line and hub come after the fields, to cover their outer edges and the point where
      // they meet.
      paint(g, 'O100 100 90', null, C.gold, 1.4);
      paint(g, 'O100 100 36', fade(C.earth, 0.16), C.edge, 0.6);
      for (let n = 0; n < STUDS; n++) {
        const angle = (n / STUDS) * 2 * Math.PI;
        paint(g, `O${(100 + 94.3 * Math.cos(angle)).toFixed(2)} ${(100 + 94.3 * Math.sin(angle)).toFixed(2)} 1.6`, C.gold);
      }
    }),
  /** Points up, and turns about the middle. */
  pointer: (g, w, h) =>
    within(g, 0, 0, w, h, 100, () => {
      paint(g, 'M50 1 L60 34 L40 34Z', C.accent, C.gold, 1.4);
      // Covers the foot of the point, which ends at 34, below the hub's upper edge at 29.
      paint(g, 'O50 50 21', down(g, 100, '#f0cb78', C.earth), '#7a4e2c', 1);
      paint(g, 'O50 50 16', C.accent, C.deep, 0.8);
      paint(g, 'M50 39 L61 50 L50 61 L39 50Z M50 45 L55 50 L50 55 L45 50Z', null, C.gold, 1.4);
    }),
};
