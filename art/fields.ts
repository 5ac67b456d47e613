// Bars, and what a player sets.
import type { Brush } from '../src/engine/picture.ts';
import { C, down, fill, line, paint, round, write } from './brush.ts';
import type { Recipes, Subject } from './recipe.ts';

function trough(g: Brush, w: number, h: number) {
  if (h > w * 2) {
    round(g, 0, 0, w, h, w / 2);
    fill(g, '#d6c5a2');
    line(g, '#a8916a', 1.5);
    return;
  }
  round(g, 0, h / 2 - Math.min(h, 24) / 2, w, Math.min(h, 24), 12);
  fill(g, '#d6c5a2');
  line(g, '#a8916a', 1.5);
}
function bar(g: Brush, w: number, h: number, a: Subject) {
  if (h > w * 2) {
    round(g, 2, 0, w - 4, h, w / 2);
    fill(g, '#d1994a');
    return;
  }
  const t = Math.min(h, 24),
    y = (h - t) / 2,
    v = a.value ?? 0.6;
  trough(g, w, h);
  round(g, 2, y + 2, Math.max(t, (w - 4) * v), t - 4, 10);
  fill(g, down(g, h, '#dfae58', '#b77f33'));
  g.fillStyle = 'rgba(255,255,255,.35)';
  g.fillRect(10, y + 5, Math.max(0, (w - 4) * v - 16), 3);
}

export const fields: Recipes = {
  trough,
  bar,
  slider: (g, w, h, a) => {
    const at = Math.min(w - 18, Math.max(18, w * (a.value ?? 0.4)));
    bar(g, w, h, { value: at / w });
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
