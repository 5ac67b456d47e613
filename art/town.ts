// The land of the home city, in layers from the sky to the streets: the far ones move less when the player looks around.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, down, mix, paint, pick } from './brush.ts';
import { ridge } from './land.ts';
import type { Recipe, Recipes } from './recipe.ts';

/**
 * Gives the next number; the callers below use it as a share from 0 to 1.
 */
type Chance = () => number;
/** The ground is drawn on this plan, and stretched to its picture. */
const WIDE = 1500;
const HIGH = 1334;
/**
 * The land begins at this height; what lies above is left free for sky and hills.
 */
const WALL = 340;
const AVENUE = 750;
/**
 * From far to near. The order counts: the avenue starts at the first, and the round place lies on
 * the second.
 */
const STREETS = [572, 782, 984];
const RIVER = 1150;

/**
 * x and y are the foot of the trunk and k is the size. The trunk comes before the leaves, which
 * hide its upper end.
 */
function tree(g: Brush, x: number, y: number, k: number, r: Chance) {
  const leaves = pick(['#86a06c', '#76946a', '#9aa868', '#d08f86', '#c9a25c'], r);
  const dark = mix(leaves, '#3c4a34', 0.45);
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
  // Smaller spots without an outline, set a little higher than the crowns, read as light from
  // above.
  for (const [dx, dy, size] of [
    [-11, -32, 9],
    [2, -45, 11],
  ] as const)
    paint(g, `O${x + dx * k} ${y + dy * k} ${size * k}`, mix(leaves, '#fff4cf', 0.28));
}
function wall(g: Brush) {
  // The teeth reach 4 below the top of the wall, and the wall, painted next, covers their feet.
  for (let x = -20; x < WIDE; x += 36)
    paint(g, `M${x} ${WALL + 4} L${x} ${WALL - 13} L${x + 22} ${WALL - 13} L${x + 22} ${WALL + 4}Z`, '#c4b594', '#8f7f62', 1.5);
  // Goes 9 past both sides, so that the outline of its ends falls outside the picture.
  paint(g, `M-9 ${WALL} L${WIDE + 9} ${WALL} L${WIDE + 9} ${WALL + 56} L-9 ${WALL + 56}Z`, '#bcac8a', '#8f7f62', 2);
  // Every second row is shifted by 20, half of the step of 40, as bricks are laid.
  for (let row = 0; row < 3; row++)
    for (let x = (row % 2) * 20 - 10; x < WIDE; x += 40)
      paint(g, `M${x} ${WALL + 12 + row * 16} L${x + 26} ${WALL + 12 + row * 16}`, null, '#9c8c6d88', 2);
  // With this start and step the banners at 604 and 896 both hang 146 from the avenue, which stays
  // clear between them.
  for (let x = 20; x < WIDE; x += 292)
    paint(
      g,
      `M${x - 12} ${WALL - 2} L${x + 12} ${WALL - 2} L${x + 12} ${WALL + 42} L${x} ${WALL + 34} L${x - 12} ${WALL + 42}Z`,
      C.accent,
      C.gold,
      2,
    );
}
/** Three streets cross the avenue that leads from the bridge to the palace. */
function paving(g: Brush) {
  // The zeros only satisfy the type, since STREETS has three entries.
  const [top = 0, middle = 0] = STREETS;
  // All the dark edges are laid before any pale stone. If each street were finished by itself, its
  // edge would cut across the crossings. The extra 8 shows as 4 on each side.
  for (const [stone, more] of [
    ['#a89a6f', 8],
    ['#eadfbf', 0],
  ] as const) {
    for (const y of STREETS) paint(g, `M-20 ${y} L${WIDE + 20} ${y}`, null, stone, 44 + more);
    // Starts 20 below the middle of the first street, still within its half width of 22, so no gap
    // opens.
    paint(g, `M${AVENUE} ${top + 20} L${AVENUE} ${HIGH}`, null, stone, 96 + more);
    paint(g, `O${AVENUE} ${middle} ${74 + more / 2}`, stone);
  }
  for (const y of STREETS) for (let x = 0; x < WIDE; x += 46) paint(g, `M${x + 6} ${y - 14} L${x} ${y + 14}`, null, '#d8c9a0', 2);
  for (let y = top + 44; y < HIGH; y += 30) paint(g, `M${AVENUE - 38} ${y} L${AVENUE + 38} ${y}`, null, '#d8c9a0', 2);
  // The pool comes after the joints, which would otherwise run across it.
  paint(g, `O${AVENUE} ${middle} 54`, '#e2d3ab', '#c4b183', 3);
  paint(g, `O${AVENUE} ${middle} 36`, '#95c2c2', '#8f7f62', 5);
  paint(g, `O${AVENUE - 12} ${middle + 8} 10 O${AVENUE + 14} ${middle - 10} 8`, '#6f9a66');
  paint(g, `O${AVENUE - 10} ${middle + 5} 5`, '#f2aaa8');
}
function lamp(g: Brush, x: number, y: number) {
  paint(g, `M${x} ${y} L${x} ${y - 44}`, null, '#6f513a', 4);
  paint(g, `O${x} ${y - 44} 15`, '#ffd98855');
  paint(g, `O${x} ${y - 44} 8`, '#e0482f', '#7a1f14', 1.5);
}
function river(g: Brush, r: Chance) {
  // Both halves meet at the avenue with the same slope, 40 down for 375 across, so the river has
  // no kink under the bridge.
  const bed = `M-80 ${RIVER + 20} Q375 ${RIVER - 40} ${AVENUE} ${RIVER} Q1125 ${RIVER + 40} ${WIDE + 80} ${RIVER - 20}`;
  // The same bed again and again, ever narrower: 7 of bank stay visible on each side, then paler
  // water towards the middle.
  for (const [water, width] of [
    ['#a39c72', 136],
    ['#7fa8b0', 122],
    ['#95bcc0', 92],
    ['#a9ccca', 52],
  ] as const)
    paint(g, bed, null, water, width);
  for (let n = 0; n < 28; n++) {
    const [x, y] = [r() * WIDE, RIVER - 30 + r() * 60];
    paint(g, `M${x} ${y} Q${x + 14} ${y - 5} ${x + 28} ${y}`, null, '#e9f2ea88', 2.5);
  }
  // Planks 14 thick at steps of 16 leave narrow gaps. They reach 71 to each side of the middle,
  // past the river's 68, and so join the avenue that the water has covered.
  for (let y = RIVER - 72; y < RIVER + 72; y += 16) paint(g, `M${AVENUE - 46} ${y + 8} L${AVENUE + 46} ${y + 8}`, null, '#b98f5c', 14);
  for (const x of [AVENUE - 50, AVENUE + 50]) paint(g, `M${x} ${RIVER - 74} L${x} ${RIVER + 74}`, null, '#a8402f', 7);
}
/** All from the wall to the river. */
const streets: Recipe = (g, w, h) => {
  // Grass, river and trees draw from this one source in turn, so one more call early on changes
  // everything placed after it.
  const r = chance('streets');
  g.save();
  // From here on all sizes are those of the plan; lines are stretched with it.
  g.scale(w / WIDE, h / HIGH);
  g.fillStyle = down(g, HIGH, '#c3cc8c', '#9fb470');
  g.fillRect(0, WALL, WIDE, HIGH - WALL);
  for (let n = 0; n < 170; n++) {
    const [x, y] = [r() * WIDE, WALL + 70 + r() * 920];
    paint(g, `M${x} ${y} L${x - 4} ${y - 8} M${x} ${y} L${x + 3} ${y - 10} M${x} ${y} L${x + 8} ${y - 6}`, null, '#8d9f5e88', 2);
    if (n % 4 === 0) paint(g, `O${x + 3} ${y - 11} 3`, pick(['#fff6e3', '#f2aaa8', '#f3d06a'], r));
  }
  // The order is that of depth: paving covers grass, the river covers the avenue, and trees and
  // lamps stand on top.
  wall(g);
  paving(g);
  river(g, r);
  // Rows go from far to near, so nearer trees overlap those behind. Steps vary from 46 to 136, and
  // nothing grows within 100 of the avenue's middle.
  for (const y of [WALL + 84, ...STREETS.map((street) => street + 104)])
    for (let x = 10; x < WIDE; x += 46 + r() * 90) if (Math.abs(x - AVENUE) > 100) tree(g, x, y + r() * 26 - 13, 0.7 + r() * 0.4, r);
  for (const y of [680, 900]) for (const x of [AVENUE - 62, AVENUE + 62]) lamp(g, x, y);
  g.restore();
};
const sky: Recipe = (g, w, h) => {
  g.fillStyle = down(g, h, '#8fb8c8', '#fbe8b8');
  g.fillRect(0, 0, w, h);
  // The wide, half clear disc is the glow and has to lie under the sun. The place follows the
  // picture's size, but the radii are fixed.
  paint(g, `O${w * 0.74} ${h * 0.54} 58`, '#fff3cf66');
  paint(g, `O${w * 0.74} ${h * 0.54} 38`, '#fff6dc');
};
/** The narrower the picture, the further away and the paler they are. */
const hills: Recipe = (g, w, h, { id = 'hills' }) =>
  ridge(g, w, h * 0.1, h * 0.4, h * 0.9, mix('#8fa9b4', '#5f8a6c', Math.min(1, Math.max(0, (w - 900) / 300))), chance(id));

export const town: Recipes = {
  sky,
  hills,
  streets,
  /** All of it in one picture. */
  city: (g, w, h, about) => {
    // Sky and hills take the upper 0.3, about 400 on the plan. The land begins at 340 and is
    // painted last, so it covers their lower edge and leaves no gap.
    sky(g, w, h * 0.3, about);
    hills(g, w, h * 0.3, about);
    streets(g, w, h, about);
  },
  cloud: (g, w, h) => {
    g.scale(w / 160, h / 50);
    paint(g, 'M14 48 Q-6 34 22 28 Q24 8 50 16 Q68 -8 94 14 Q122 6 126 28 Q168 28 148 48Z', '#fffaf0cc');
  },
  birds: (g, w, h) => {
    g.scale(w / 90, h / 40);
    for (const [x, y] of [
      [14, 22],
      [46, 10],
      [72, 32],
    ] as const)
      paint(g, `M${x - 11} ${y - 4} Q${x - 4} ${y - 8} ${x} ${y} Q${x + 4} ${y - 8} ${x + 11} ${y - 4}`, null, '#4a3d36', 2.5);
  },
};
