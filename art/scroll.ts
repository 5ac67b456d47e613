// Paintings on silk between two rods.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, fade, fill, line, round, show } from './brush.ts';
import { scenery } from './land.ts';
import { figure } from './limbs.ts';
import type { Recipe, Subject } from './recipe.ts';

/** Where a high picture of a place has more than sky. */
const LAND = 0.9;
/** A place with somebody who belongs there. */
function painting(g: Brush, x: number, y: number, w: number, h: number, { id = 'land', file }: Subject) {
  g.save();
  g.beginPath();
  g.rect(x, y, w, h);
  g.clip();
  g.translate(x, y);
  if (file) show(g, file, 0, 0, w, h, true, LAND);
  else scenery(g, w, h, { id });
  const r = chance(`guest ${id}`);
  const high = Math.min(h * 0.66, 400);
  const wide = high * 0.7;
  const left = r() < 0.5;
  // A guest comes only where no file shows the place and the painting is higher than about 197 px,
  // as 0.66 of that is 130. At 300 px the figure gets 198 by about 139.
  if (high > 130 && !file) {
    g.translate(left ? w * 0.06 : w * 0.94 - wide, h * 0.98 - high);
    figure(g, wide, high, { id: `guest ${id}` });
  }
  g.restore();
}
/** Silk around a painting. */
function silk(g: Brush, w: number, h: number, edge: number) {
  g.fillStyle = '#b9a374';
  g.fillRect(0, 0, w, h);
  g.fillStyle = '#dccca2';
  g.fillRect(3, 3, w - 6, h - 6);
  g.strokeStyle = fade(C.earth, 0.35);
  g.lineWidth = 1.5;
  g.strokeRect(edge - 5, edge - 5, w - 2 * edge + 10, h - 2 * edge + 10);
}
/** A painting that hangs between two rods. */
function hanging(g: Brush, w: number, h: number, a: Subject) {
  g.save();
  g.translate(14, 14);
  silk(g, w - 28, h - 28, 18);
  // Counted from the silk's corner after the shift by 14: 18 px of silk stay free at each side, 22
  // above and below. The rods come afterwards, to cover the silk's upper and lower ends.
  painting(g, 18, 22, w - 64, h - 72, a);
  g.restore();
  for (const y of [0, h - 20]) rod(g, 0, y, w, 20);
}
/** A painting that lies between two rods. */
function lying(g: Brush, w: number, h: number, a: Subject) {
  g.save();
  g.translate(10, 5);
  silk(g, w - 20, h - 10, 12);
  painting(g, 16, 11, w - 52, h - 32, a);
  g.restore();
  g.save();
  g.translate(w / 2, h / 2);
  // A quarter turn about the middle lets rod() draw upright rods too: its x now runs along the
  // height, from -h / 2 for a length of h.
  g.rotate(Math.PI / 2);
  for (const y of [-w / 2, w / 2 - 16]) rod(g, -h / 2, y, h, 16);
  g.restore();
}
function rod(g: Brush, x: number, y: number, w: number, h: number) {
  round(g, x + 8, y + 2, w - 16, h - 4, 5);
  const s = g.createLinearGradient(0, y, 0, y + h);
  s.addColorStop(0, '#7a4a34');
  s.addColorStop(1, '#4a2c20');
  fill(g, s);
  for (const end of [x, x + w - 14]) {
    round(g, end, y, 14, h, 5);
    fill(g, C.gold);
    line(g, '#7a4a18', 1.5);
  }
}

/**
 * Squares and high pictures hang, wide ones lie: at a width of 400 the limit is 248, so a height
 * of 250 hangs and one of 240 lies.
 */
export const scroll: Recipe = (g, w, h, a) => (h > w * 0.62 ? hanging : lying)(g, w, h, a);
