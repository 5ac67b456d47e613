// What controls stand on: the ground of screens, sheets, panels and cards.
import type { Brush } from '../src/engine/picture.ts';
import { C, down, fade, fill, line, mix, paint, plate, round, SERIF, show, write } from './brush.ts';
import { dawn, glory } from './dawn.ts';
import { house } from './houses.ts';
import { cloud, field, ground, scenery } from './land.ts';
import type { Recipe, Recipes } from './recipe.ts';
import { scroll } from './scroll.ts';
import { town } from './town.ts';

const shade = (g: Brush, x: number, y: number, w: number, h: number, r: number, soft = 8) => {
  g.save();
  g.shadowColor = 'rgba(60,40,25,.28)';
  g.shadowBlur = soft;
  g.shadowOffsetY = 2;
  round(g, x, y, w, h, r);
  fill(g, C.sheet);
  g.restore();
};
/** Dark lacquer with a gold edge, hollow at its corners. */
function lacquer(g: Brush, x: number, y: number, w: number, h: number, r: number) {
  plate(g, x, y, w, h, r);
  const s = g.createLinearGradient(0, y, 0, y + h);
  s.addColorStop(0, '#4b3a32');
  s.addColorStop(0.5, '#352a26');
  s.addColorStop(1, C.night);
  fill(g, s);
  line(g, C.gold, 2);
  plate(g, x + 5, y + 5, w - 10, h - 10, r - 1);
  line(g, fade(C.gold, 0.35), 1);
}
/** A title on its name board, which hangs from the bar above. */
function board(g: Brush, w: number, h: number, text: string | undefined, size: number) {
  if (text === undefined) return;
  const wide = Math.max(190, [...text].length * size + 96);
  const x = (w - wide) / 2;
  g.save();
  g.shadowColor = 'rgba(40,26,18,.35)';
  g.shadowBlur = 8;
  g.shadowOffsetY = 3;
  plate(g, x, 5, wide, h, 11);
  fill(g, C.night);
  g.restore();
  lacquer(g, x, 5, wide, h, 11);
  for (const side of [x + 24, x + wide - 24])
    paint(g, `M${side} ${h / 2 - 2} L${side + 7} ${h / 2 + 5} L${side} ${h / 2 + 12} L${side - 7} ${h / 2 + 5}Z`, C.accent, C.gold, 1.5);
  if (text) write(g, text, w / 2, h / 2 + 6, size, '#fbeed2', { bold: true, font: SERIF });
}
/** A dark bar along the head, with a pattern of steps. */
function bar(g: Brush, w: number, h: number) {
  g.fillStyle = down(g, h, '#4a3931', '#332825');
  g.fillRect(0, 0, w, h);
  g.strokeStyle = fade(C.gold, 0.16);
  g.lineWidth = 2;
  g.beginPath();
  for (let x = 8; x < w; x += 34) {
    g.moveTo(x, h - 14);
    g.lineTo(x, 14);
    g.lineTo(x + 22, 14);
    g.lineTo(x + 22, h - 22);
    g.lineTo(x + 9, h - 22);
    g.lineTo(x + 9, 24);
  }
  g.stroke();
  g.fillStyle = C.accent;
  g.fillRect(0, h - 5, w, 3);
  g.fillStyle = C.gold;
  g.fillRect(0, h - 2, w, 2);
}
/** Titles of what a player has waited for, and of what went wrong. */
const WON = /^恭喜|胜利$|等级提升/;
const LOST = /失败$/;
/** Such a title stands on a ribbon, which reaches over the edge of its sheet. */
function ribbon(g: Brush, w: number, text: string) {
  const [top, foot, words] = WON.test(text) ? ['#cf4c3c', '#8a2419', '#ffe9a8'] : ['#7d8791', '#454d56', '#eef2f4'];
  const dark = mix(foot, C.night, 0.35);
  const half = Math.max(190, [...text].length * 25 + 60);
  for (const side of [-1, 1]) {
    const x = (out: number) => w / 2 + side * (half + out);
    paint(g, `M${x(-34)} -2 L${x(52)} -2 L${x(32)} 38 L${x(52)} 78 L${x(-34)} 78Z`, mix(top, dark, 0.6), dark, 2.5);
    paint(g, `M${x(0)} 64 L${x(-34)} 78 L${x(-34)} 64Z`, dark);
  }
  const face = g.createLinearGradient(0, -22, 0, 66);
  face.addColorStop(0, top);
  face.addColorStop(1, foot);
  paint(g, `M${w / 2 - half} -20 L${w / 2 + half} -20 L${w / 2 + half} 64 L${w / 2 - half} 64Z`, face, dark, 2.5);
  paint(g, `M${w / 2 - half + 4} -13 L${w / 2 + half - 4} -13 M${w / 2 - half + 4} 57 L${w / 2 + half - 4} 57`, null, fade(words, 0.6), 2);
  write(g, text, w / 2, 24, 50, words, { bold: true, font: SERIF, outline: dark });
}
function sheet(g: Brush, w: number, h: number) {
  shade(g, 0, 0, w, h, 10, 24);
  round(g, 0, 0, w, h, 10);
  fill(g, down(g, h, C.paper, '#f1e5cc'));
  line(g, C.night, 3);
  round(g, 7, 7, w - 14, h - 14, 6);
  line(g, C.edge, 1.5);
  for (const [x, y, sx, sy] of [
    [7, 7, 1, 1],
    [w - 7, 7, -1, 1],
    [7, h - 7, 1, -1],
    [w - 7, h - 7, -1, -1],
  ] as const)
    paint(
      g,
      `M${x + 34 * sx} ${y} L${x} ${y} L${x} ${y + 34 * sy} M${x + 24 * sx} ${y + 8 * sy} L${x + 8 * sx} ${y + 8 * sy} L${x + 8 * sx} ${y + 24 * sy}`,
      null,
      C.earth,
      2.5,
    );
}

function disc(g: Brush, x: number, y: number, r: number, colour: string) {
  g.beginPath();
  g.arc(x, y, r, 0, 7);
  fill(g, colour);
}
/** A place in the land: its file, where there is one. */
const land =
  (drawn: Recipe): Recipe =>
  (g, w, h, a) =>
    a.file ? show(g, a.file, 0, 0, w, h, true) : drawn(g, w, h, a);
const view = land(scenery);

function side(g: Brush, w: number, h: number, top: string, foot: string) {
  round(g, 1, 1, w - 2, h - 2, 9);
  fill(g, down(g, h, top, foot));
  line(g, fade(C.gold, 0.8), 2);
}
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
  dawn: land(dawn),
  glory: land(glory),
  banner: scroll,
  /** Where somebody stands at full length: a moon behind, a stone below. */
  stage: (g, w, h) => {
    const r = Math.min(w * 0.46, h * 0.4);
    const y = Math.max(h * 0.46, h - 22 - 1.22 * r); // on a taller stage it stays with who stands there
    disc(g, w / 2, y, r, fade('#fffaf0', 0.85));
    disc(g, w / 2, y, r * 0.86, fade(C.fold, 0.55));
    g.beginPath();
    g.arc(w / 2, y, r, 0, 7);
    line(g, fade(C.gold, 0.55), 2.5);
    cloud(g, w / 2 - r * 0.8, y + r * 0.62, r / 190, fade(C.earth, 0.5));
    cloud(g, w / 2 + r * 0.85, y - r * 0.42, r / 230, fade(C.earth, 0.4), -1);
    const stone = Math.min(w * 0.34, h * 0.3);
    for (const [drop, colour] of [
      [12, '#cbb78f'],
      [0, '#e9dcbd'],
    ] as const) {
      g.beginPath();
      g.ellipse(w / 2, h - 22 + drop, stone, stone * 0.17, 0, 0, 7);
      fill(g, colour);
      line(g, fade('#8a7256', 0.6), 2);
    }
  },
  titlebar: (g, w, _, a) => {
    bar(g, w, 84);
    board(g, w, 80, a.text, 34);
  },
  sheetbar: (g, w, h, a) => {
    sheet(g, w, h);
    if (WON.test(a.text ?? '') || LOST.test(a.text ?? '')) return ribbon(g, w, a.text ?? '');
    g.save();
    round(g, 0, 0, w, 72, 10);
    g.clip();
    bar(g, w, 68);
    g.restore();
    board(g, w, 64, a.text, 30);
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
  /** Below the cells of a list, and a little higher. */
  shelf: (g, w, h) => {
    round(g, 0, -7, w, h + 14, 9);
    fill(g, fade(C.fold, 0.85));
    line(g, fade(C.edge, 0.75), 1.5);
  },
  /** The same on dark ground. */
  tray: (g, w, h) => {
    round(g, -7, -7, w + 14, h + 14, 9);
    fill(g, fade(C.paper, 0.94));
    line(g, C.gold, 2);
  },
  /** Below every other line of a list. */
  stripe: (g, w, h) => {
    round(g, 0, 0, w, h, 4);
    fill(g, fade(C.fold, 0.75));
  },
  lifted: (g, w, h) => {
    round(g, 0, 0, w, h, 4);
    fill(g, fade(C.gold, 0.3));
  },
  ...town,
  city: land(town.city!),
  field: land(field),
  house,
  tabs: (g, w, h) => {
    round(g, 0, 0, w, h, 8);
    fill(g, fade('#e2d3b3', 0.75));
    line(g, fade(C.edge, 0.8), 1.5);
  },
  navbar: (g, w, h) => {
    g.save();
    g.translate(0, h);
    g.scale(1, -1);
    bar(g, w, h);
    g.restore();
  },
  plaque: (g, w, h) => lacquer(g, 1, 1, w - 2, h - 2, 9),
  /** The same where a prize waits; it stays dark where the count stands, right of the bar. */
  reward: (g, w, h) => {
    plate(g, 1, 1, w - 2, h - 2, 9);
    fill(g, down(g, h, '#f9d67f', '#dd9a35'));
    line(g, '#8a5a1c', 2);
    plate(g, 6, 6, w - 12, h - 12, 8);
    line(g, fade('#fff6d8', 0.8), 1.5);
    round(g, 0.77 * w, h * 0.64, 0.23 * w - 10, h * 0.28, h * 0.14);
    fill(g, fade(C.night, 0.85));
  },
  /** Two sides of a battle. */
  redside: (g, w, h) => side(g, w, h, '#b5453a', '#7e271e'),
  blueside: (g, w, h) => side(g, w, h, '#4678a8', '#284d74'),
  /** A toothed wheel, which turns while something loads. */
  cog: (g, w, h) => {
    const r = Math.min(w, h) / 2;
    g.beginPath();
    for (let n = 0; n < 16; n++) g.arc(w / 2, h / 2, n % 2 ? r : 0.76 * r, ((n + 0.15) * Math.PI) / 8, ((n + 0.85) * Math.PI) / 8);
    g.closePath();
    g.moveTo(w / 2 + 0.3 * r, h / 2);
    g.arc(w / 2, h / 2, 0.3 * r, 2 * Math.PI, 0, true);
    fill(g, C.gold);
  },
  /** Dark and round, for a number on a plaque, or for icons on a landscape. */
  pill: (g, w, h) => {
    round(g, 1, 1, w - 2, h - 2, Math.min(h / 2, 28));
    fill(g, fade('#1d1613', 0.84));
    line(g, fade(C.gold, 0.6), 1.5);
  },
  /** A dark band that fades at both ends, below short notices. */
  notice: (g, w, h) => {
    const s = g.createLinearGradient(0, 0, w, 0);
    for (const [at, part] of [
      [0, 0],
      [0.2, 0.82],
      [0.8, 0.82],
      [1, 0],
    ] as const)
      s.addColorStop(at, fade('#1d1613', part));
    g.fillStyle = s;
    g.fillRect(0, 0, w, h);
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
