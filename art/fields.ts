// Bars, and what a player sets.
import type { Brush } from '../src/engine/picture.ts';
import { C, down, fill, line, mix, paint, round, write } from './brush.ts';
import type { Recipes, Subject } from './recipe.ts';

/** Upright bars stand beside long lists. */
const upright = (w: number, h: number) => h > w * 2;
function trough(g: Brush, w: number, h: number) {
  // A lying bar is at most 24 high and centred in its place, however tall that is.
  const high = upright(w, h) ? h : Math.min(h, 24);
  round(g, 0, (h - high) / 2, w, high, Math.min(w, high) / 2);
  fill(g, '#d6c5a2');
  line(g, '#a8916a', 1.5);
}
/** A filling as long as itself. */
function gauge(g: Brush, w: number, h: number) {
  // Four less than the trough, which leaves 2 free above and below: with h of 40 the trough runs
  // from 8 to 32 and the gauge from 10 to 30.
  const high = upright(w, h) ? h : Math.min(h, 24) - 4;
  const y = (h - high) / 2;
  if (w < 3) return;
  round(g, 0, y, w, high, Math.min(w, high) / 2);
  fill(g, down(g, h, '#e9bf6a', '#b77f33'));
  if (upright(w, h) || w < 24) return;
  g.fillStyle = 'rgba(255,255,255,.35)';
  g.fillRect(8, y + 3, w - 16, 3);
}
/** As much of its place as its value says. */
function filling(g: Brush, w: number, h: number, { value = 0 }: Subject) {
  g.save();
  // An upright bar fills from its foot, so the empty share is skipped first: h of 200 at 0.25
  // starts at 150.
  if (upright(w, h)) g.translate(2, h * (1 - value));
  else g.translate(2, 0);
  if (upright(w, h)) gauge(g, w - 4, h * value);
  else gauge(g, (w - 4) * value, h);
  g.restore();
}

export const fields: Recipes = {
  trough,
  gauge,
  filling,
  bar(g, w, h, a) {
    trough(g, w, h);
    filling(g, w, h, a);
  },
  /** What is left of somebody's life. */
  life: (g, w, h, { value = 1 }) => {
    round(g, 0, 0, w, h, 3);
    fill(g, '#2a1f1acc');
    const colour = value > 0.5 ? '#7cc25a' : value > 0.25 ? '#e0b040' : '#d8503c';
    // At least 2 units remain, even at zero.
    round(g, 1.5, 1.5, Math.max(2, (w - 3) * value), h - 3, 2);
    fill(g, down(g, h, mix(colour, '#ffffff', 0.35), colour));
  },
  slider: (g, w, h, a) => {
    // The knob has radius 18, so its middle keeps that far from both ends.
    const at = Math.min(w - 18, Math.max(18, w * (a.value ?? 0.4)));
    trough(g, w, h);
    // Uses the clamped place, not the raw value, so the filling ends beneath the knob.
    filling(g, w, h, { value: at / w });
    g.beginPath();
    g.arc(at, h / 2, 18, 0, 7);
    fill(g, '#fffaf0');
    line(g, C.accent, 4);
  },
  check: (g, _, h, a) => {
    round(g, 2, h / 2 - 15, 30, 30, 5);
    fill(g, '#fffaf0');
    line(g, '#8a7256', 2);
    if (a.state === 'on') paint(g, `M9 ${h / 2} L16 ${h / 2 + 8} L27 ${h / 2 - 8}`, null, C.accent, 4);
    if (a.text) write(g, a.text, 42, h / 2, 22, C.ink, { align: 'left' });
  },
  input: (g, w, h) => {
    round(g, 1, 1, w - 2, h - 2, 6);
    fill(g, '#fffcf4');
    line(g, '#b39c74', 1.5);
  },
};
