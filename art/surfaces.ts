// What controls stand on: the ground of screens, sheets, panels and cards.
import type { Brush } from '../src/engine/picture.ts';
import { C, down, fade, fill, line, paint, round, SERIF, show, write } from './brush.ts';
import { city, field, ground, house, scenery } from './land.ts';
import type { Recipe, Recipes } from './recipe.ts';

const shade = (g: Brush, x: number, y: number, w: number, h: number, r: number, soft = 8) => {
  g.save();
  g.shadowColor = 'rgba(60,40,25,.28)';
  g.shadowBlur = soft;
  g.shadowOffsetY = 2;
  round(g, x, y, w, h, r);
  fill(g, C.sheet);
  g.restore();
};
/** A title between two small ornaments. */
function ornament(g: Brush, w: number, y: number, text: string | undefined, size: number) {
  if (text === undefined) return;
  const half = text ? ([...text].length * size) / 2 + 22 : 0;
  if (text) write(g, text, w / 2, y, size, '#fbeed2', { bold: true, font: SERIF });
  for (const s of [-1, 1]) {
    const x = w / 2 + s * half;
    paint(g, `M${x} ${y - 6} L${x + 6} ${y} L${x} ${y + 6} L${x - 6} ${y}Z`, C.gold);
    paint(g, `M${x + s * 12} ${y} L${x + s * 58} ${y}`, null, fade(C.gold, 0.6), 1.5);
  }
}
function sheet(g: Brush, w: number, h: number) {
  shade(g, 0, 0, w, h, 10, 24);
  round(g, 0, 0, w, h, 10);
  fill(g, C.paper);
  line(g, C.night, 3);
  round(g, 7, 7, w - 14, h - 14, 6);
  line(g, C.edge, 1.5);
}

/** A place in the land: its file, where there is one. */
const land =
  (drawn: Recipe): Recipe =>
  (g, w, h, a) =>
    a.file ? show(g, a.file, 0, 0, w, h, true) : drawn(g, w, h, a);
const view = land(scenery);

export const surfaces: Recipes = {
  ground: land(ground),
  view: (g, w, h, a) => {
    view(g, w, h, a);
    const s = g.createLinearGradient(0, h * 0.55, 0, h);
    s.addColorStop(0, fade(C.paper, 0));
    s.addColorStop(0.5, fade(C.paper, 0.72));
    s.addColorStop(1, fade(C.paper, 0.85));
    g.fillStyle = s;
    g.fillRect(0, h * 0.55, w, h * 0.45);
  },
  banner: (g, w, h, a) => {
    g.save();
    round(g, 0, 0, w, h, 10);
    g.clip();
    view(g, w, h, a);
    g.restore();
    round(g, 1, 1, w - 2, h - 2, 10);
    line(g, C.edge, 2);
  },
  titlebar: (g, w, h, a) => {
    g.fillStyle = down(g, h, '#3b302b', C.night);
    g.fillRect(0, 0, w, h - 6);
    g.fillStyle = C.accent;
    g.fillRect(0, h - 6, w, 3);
    g.fillStyle = fade(C.gold, 0.8);
    g.fillRect(0, h - 2, w, 1.5);
    ornament(g, w, (h - 6) / 2, a.text, 34);
  },
  sheetbar: (g, w, h, a) => {
    sheet(g, w, h);
    g.save();
    round(g, 0, 0, w, 72, 10);
    g.clip();
    g.fillStyle = down(g, 72, '#3b302b', C.night);
    g.fillRect(0, 0, w, 72);
    g.fillStyle = C.accent;
    g.fillRect(0, 68, w, 4);
    g.restore();
    ornament(g, w, 35, a.text, 30);
  },
  sheet,
  panel: (g, w, h) => {
    round(g, 0, 0, w, h, 8);
    fill(g, fade(C.sheet, 0.85));
    line(g, fade(C.edge, 0.7), 1.5);
  },
  card: (g, w, h) => {
    shade(g, 1, 1, w - 2, h - 3, 8, 5);
    round(g, 1, 1, w - 2, h - 2, 8);
    fill(g, C.sheet);
    line(g, fade(C.edge, 0.8), 1.5);
  },
  note: (g, w, h) => {
    round(g, 0, 0, w, h, 6);
    fill(g, fade(C.fold, 0.8));
  },
  strip: (g, w, h) => {
    round(g, 0, 0, w, h, 4);
    fill(g, fade(C.fold, 0.75));
  },
  city: (g, w, h, a) => city(g, w, h, a),
  field: (g, w, h, a) => field(g, w, h, a),
  house: (g, w, h, a) => house(g, w, h, a),
  tabs: (g, w, h) => {
    round(g, 0, 0, w, h, 8);
    fill(g, fade('#e2d3b3', 0.75));
    line(g, fade(C.edge, 0.8), 1.5);
  },
  navbar: (g, w, h) => {
    g.fillStyle = down(g, h, '#3b302b', C.night);
    g.fillRect(0, 0, w, h);
    g.fillStyle = C.accent;
    g.fillRect(0, 0, w, 3);
  },
  line: (g, w, h) => {
    const s = g.createLinearGradient(0, 0, w, 0);
    s.addColorStop(0, fade(C.edge, 0));
    s.addColorStop(0.5, C.edge);
    s.addColorStop(1, fade(C.edge, 0));
    g.fillStyle = s;
    g.fillRect(0, 0, w, h);
  },
};
