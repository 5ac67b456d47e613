// The home city: its ground, and the houses on it.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, down, fade, fill, line, mix, paint, pick, plate, write } from './brush.ts';
import { cloud, ridge } from './land.ts';
import type { Subject } from './recipe.ts';

const INK = '#3a2c27';
type Chance = () => number;

function tree(g: Brush, x: number, y: number, k: number, r: Chance) {
  const leaves = pick(['#86a06c', '#76946a', '#9aa868', '#d08f86', '#c9a25c'], r),
    dark = mix(leaves, '#3c4a34', 0.45);
  g.fillStyle = 'rgba(58,44,39,.16)';
  g.beginPath();
  g.ellipse(x + 5 * k, y, 25 * k, 7 * k, 0, 0, 7);
  g.fill();
  paint(g, `M${x} ${y} Q${x - 3 * k} ${y - 14 * k} ${x} ${y - 28 * k}`, null, '#6f513a', 5 * k);
  for (const [dx, dy, size] of [
    [-12, -30, 13],
    [12, -32, 13],
    [0, -42, 17],
  ] as const)
    paint(g, `O${x + dx * k} ${y + dy * k} ${size * k}`, leaves, dark, 2);
  for (const [dx, dy, size] of [
    [-11, -32, 9],
    [2, -45, 11],
  ] as const)
    paint(g, `O${x + dx * k} ${y + dy * k} ${size * k}`, mix(leaves, '#fff4cf', 0.28));
}
/** A wall with its gate towers, from one end to the other. */
function wall(g: Brush, w: number, y: number) {
  g.fillStyle = '#b9a988';
  g.fillRect(0, y, w, 54);
  for (let x = -20; x < w; x += 40)
    paint(g, `M${x} ${y + 4} L${x} ${y - 14} L${x + 24} ${y - 14} L${x + 24} ${y + 4}Z`, '#b9a988', '#8f7f62', 1.5);
  for (let row = 0; row < 3; row++)
    for (let x = (row % 2) * 20 - 10; x < w; x += 40)
      paint(g, `M${x} ${y + 8 + row * 16} L${x + 26} ${y + 8 + row * 16}`, null, '#9c8c6d66', 2);
  g.fillStyle = down(g, y + 54, '#00000000', '#5a483622');
  g.fillRect(0, y, w, 54);
}
function river(g: Brush, far: number, r: Chance) {
  const bed = (drop: number) =>
    `M-80 ${1206 + drop} Q${far * 0.25} ${1106 + drop} ${far * 0.5} ${1186 + drop} Q${far * 0.75} ${1266 + drop} ${far + 80} ${1146 + drop}`;
  for (const [water, width] of [
    ['#a39c72', 156],
    ['#7fa3a8', 140],
    ['#95b8b8', 104],
    ['#a9c8c4', 60],
  ] as const)
    paint(g, bed(0), null, water, width);
  for (let n = 0; n < far / 60; n++) {
    const x = r() * far,
      y = 1150 + r() * 80;
    paint(g, `M${x} ${y} Q${x + 14} ${y - 5} ${x + 28} ${y}`, null, '#e9f2ea88', 2.5);
  }
}

/** Hills and the wall at the far end, streets and trees between the houses, a river before them. */
export function city(g: Brush, w: number, h: number, { id = 'city' }: Subject = {}) {
  const r = chance(`city ${id}`),
    k = h / 1334,
    far = w / k;
  g.save();
  g.beginPath();
  g.rect(0, 0, w, h);
  g.clip();
  g.scale(k, k);
  const sky = g.createLinearGradient(0, 0, 0, 340);
  sky.addColorStop(0, '#a9c3c6');
  sky.addColorStop(0.6, '#e4e2c6');
  sky.addColorStop(1, '#f3e2b8');
  g.fillStyle = sky;
  g.fillRect(0, 0, far, 340);
  for (let x = 90; x < far; x += 420) cloud(g, x + r() * 120, 190 + r() * 50, 0.9 + r() * 0.4, '#fff8e6bb');
  ridge(g, far, 70, 170, 130, '#7f9c9c99', r);
  ridge(g, far, 150, 130, 110, '#6f8f78bb', r);
  g.fillStyle = down(g, 1334, '#b9c283', '#a3b274');
  g.fillRect(0, 330, far, 1004);
  for (let n = 0; n < far / 9; n++) {
    const x = r() * far,
      y = 390 + r() * 940;
    paint(g, `M${x} ${y} L${x - 4} ${y - 8} M${x} ${y} L${x + 3} ${y - 10} M${x} ${y} L${x + 8} ${y - 6}`, null, '#8d9f5e88', 2);
  }
  wall(g, far, 318);
  for (const [edge, width] of [
    ['#a89a6f', 64],
    ['#e5d6ae', 54],
    ['#efe3c2', 38],
  ] as const) {
    for (const y of [600, 800, 1010])
      paint(g, `M-20 ${y} Q${far * 0.3} ${y - 50} ${far * 0.5} ${y} Q${far * 0.8} ${y + 50} ${far + 20} ${y - 20}`, null, edge, width);
    for (const x of [0.25, 0.5, 0.78]) paint(g, `M${far * x} 372 Q${far * x - 60} 700 ${far * x + 20} 1120`, null, edge, width);
  }
  river(g, far, r);
  const trees = Array.from({ length: Math.floor(far / 15) }, (_, n) => ({
    x: r() * far,
    y: 400 + ((r() * 97 + n * 61) % 700),
    k: 0.7 + r() * 0.5,
  }));
  for (const t of trees.sort((a, b) => a.y - b.y)) tree(g, t.x, t.y, t.k, r);
  g.restore();
}

/** A roof with its tiles, from `half` wide eaves up to its ridge. */
function roof(g: Brush, y: number, half: number, colour: string, top: boolean) {
  const eaves = `M${-half - 28} ${y + 3} Q${-half - 4} ${y - 1} ${-half + 12} ${y - 24} L${half - 12} ${y - 24} Q${half + 4} ${y - 1} ${half + 28} ${y + 3} Q${half} ${y + 9} 0 ${y + 3} Q${-half} ${y + 9} ${-half - 28} ${y + 3}Z`;
  paint(g, eaves, colour, INK, 2.5);
  for (let n = -4; n <= 4; n++) {
    const x = (n / 4.6) * half;
    paint(g, `M${x * 0.82} ${y - 21} Q${x * 0.95} ${y - 8} ${x * 1.12} ${y + 2}`, null, mix(colour, '#1f1a18', 0.3), 2);
  }
  paint(g, `M${-half + 12} ${y - 23} L${half - 12} ${y - 23}`, null, mix(colour, '#fff1d0', 0.35), 4);
  if (top)
    paint(
      g,
      `M${-half + 4} ${y - 33} Q${-half + 8} ${y - 24} ${-half + 18} ${y - 25} L${half - 18} ${y - 25} Q${half - 8} ${y - 24} ${half - 4} ${y - 33}`,
      null,
      C.gold,
      5,
    );
}
/** A building of the home city: storeys, roof and size follow its name; `text` hangs over the door. */
export function house(g: Brush, w: number, h: number, { id = 'house', text }: Subject = {}) {
  const r = chance(`house ${id}`),
    floors = 1 + Math.floor(r() * 3),
    tiles = pick(['#3f6f7c', '#7a4a3c', '#4a7358', '#94483c', '#4e5f86'], r),
    high = [0, 56, 38, 32][floors] ?? 32,
    k = Math.min(w / 205, (h - 16) / (floors * (high + 24) + 30));
  g.save();
  g.translate(w / 2, h - 16);
  g.scale(k, k);
  g.fillStyle = 'rgba(40,30,22,.24)';
  g.beginPath();
  g.ellipse(6, 2, 100, 14, 0, 0, 7);
  g.fill();
  paint(g, 'M-90 0 L-83 -14 L83 -14 L90 0Z', '#cfc0a0', INK, 2.5);
  paint(g, 'M-20 0 L-15 -14 L15 -14 L20 0Z M-18 -7 L18 -7', '#e6dabd', INK, 1.5);
  for (let f = 0, y = -14, half = 66; f < floors; f++, half -= 15) {
    g.save();
    g.translate(0, y - high);
    paint(g, `M${-half} ${high} L${-half} 0 L${half} 0 L${half} ${high}Z`, down(g, high, '#c9b184', '#f4e6c6'), INK, 2.5);
    g.restore();
    for (let x = -half + 6; x <= half - 5; x += (2 * half - 12) / 4) paint(g, `M${x} ${y - 1} L${x} ${y - high}`, null, '#a8402f', 7);
    if (!f) paint(g, `M-14 ${y} L-14 ${y - high + 9} L14 ${y - high + 9} L14 ${y}Z M0 ${y} L0 ${y - high + 9}`, '#6a2f24', INK, 2);
    y -= high;
    roof(g, y, half, tiles, f === floors - 1);
    if (!f)
      for (const x of [-half - 12, half + 12]) {
        paint(g, `M${x} ${y + 4} L${x} ${y + 10}`, null, INK, 2);
        paint(g, `O${x} ${y + 17} 7`, '#d8402c', '#7a1f14', 1.5);
        paint(g, `M${x} ${y + 24} L${x} ${y + 31}`, null, C.gold, 2.5);
      }
    y -= 24;
  }
  g.restore();
  if (text) sign(g, w / 2, h - 17, text);
}
function sign(g: Brush, x: number, y: number, text: string) {
  const w = text.length * 23 + 30;
  plate(g, x - w / 2, y - 16, w, 32, 6);
  fill(g, '#8f2d22');
  line(g, C.gold, 2);
  plate(g, x - w / 2 + 4, y - 12, w - 8, 24, 5);
  line(g, fade(C.gold, 0.4), 1);
  write(g, text, x, y + 1, 21, '#fff1cf', { bold: true });
}
