// The ground of maps to walk on, and what grows and stands there.
import type { Brush } from '../src/engine/picture.ts';
import { C, fade, mix, paint } from './brush.ts';

/**
 * The outline of what stands on the ground, and the tone that darkens the marks on land.
 */
const INK = '#3a2c27';
/** Grounds by their place in the common picture: meadow in two greens, road, water, sand. */
export const GROUNDS = ['#a9bf7c', '#a0b873', '#dcc798', '#7fb0c2', '#d9cba0'];
/**
 * Twice as wide as high. The overlap in ground() keeps this proportion, so change both together.
 */
export const TILE = { width: 128, height: 64 };

/** One tile, a little over its edges, so that no seam shows. */
export function ground(g: Brush, n: number) {
  const { width: w, height: h } = TILE;
  // An unknown number gets the colour of the first meadow. Only the colour falls back; the marks
  // below still go by n.
  const colour = GROUNDS[n] ?? GROUNDS[0]!;
  // The corners lie 2 further out at the sides and 1 at top and bottom, so the edges stay parallel
  // to those of the true tile.
  paint(g, `M${w / 2} -1 L${w + 2} ${h / 2} L${w / 2} ${h + 1} L-2 ${h / 2}Z`, colour);
  // The numbers here are places in GROUNDS: 3 is water, with pale waves, and 0 and 1 are meadows,
  // with blades of grass at different spots. Reordering that list would put the marks on the wrong
  // ground.
  const stroke = mix(colour, n === 3 ? '#ffffff' : INK, n === 3 ? 0.35 : 0.16);
  if (n === 3) paint(g, 'M40 26 Q52 20 64 26 Q76 32 88 26 M34 38 Q46 32 58 38', null, stroke, 2);
  else if (n < 2)
    paint(
      g,
      `M${44 + n * 18} 36 L${46 + n * 18} 30 M${50 + n * 18} 37 L${53 + n * 18} 31 M${78 - n * 22} 24 L${80 - n * 22} 18`,
      null,
      stroke,
      2,
    );
  else paint(g, 'O48 30 1.6 O70 38 1.8 O84 28 1.4', stroke);
}

/** Wood on a stone tower, to be lit. */
function beacon(g: Brush) {
  // The shadow goes first, under the stone. Its lower edge is at 102 + 30 * 0.26 = 109.8, just
  // within the picture's 110.
  shade(g, 40, 102, 30);
  paint(g, 'M22 58 L58 58 L64 102 L16 102Z', '#a89c88', INK, 3);
  paint(g, 'M20 74 L60 74 M18 88 L62 88 M40 58 L40 74 M30 74 L30 88 M50 88 L50 102', null, fade(INK, 0.5), 2);
  paint(g, 'M20 48 L60 42 L62 50 L22 58Z M22 40 L58 52 L56 60 L18 48Z', '#8a5d35', INK, 2.5);
}
/** Each stands on the lower edge of its picture. */
export const STANDING: Record<string, readonly [width: number, height: number, draw: (g: Brush) => void]> = {
  pine: [
    90,
    130,
    (g) => {
      shade(g, 45, 122, 30);
      paint(g, 'M40 96 L50 96 L52 122 L38 122Z', '#7a4e2c', INK, 2.5);
      paint(g, 'M45 6 L70 50 L58 48 L80 84 L62 82 L86 106 L4 106 L28 82 L10 84 L32 48 L20 50Z', '#5f8a5a', INK, 3);
      // Thin white over the finished green lights two edges without a colour of its own.
      paint(g, 'M45 6 L58 32 L45 30Z M58 48 L70 70 L52 66Z', fade('#ffffff', 0.18));
    },
  ],
  willow: [
    130,
    130,
    (g) => {
      shade(g, 65, 122, 34);
      paint(g, 'M58 70 L70 70 L74 122 L54 122Z', '#7a5a3c', INK, 2.5);
      paint(
        g,
        'M65 8 Q112 10 118 52 Q122 84 106 90 Q98 70 92 88 Q78 98 66 82 Q52 98 38 88 Q32 70 24 90 Q8 84 12 52 Q18 10 65 8Z',
        '#8fae62',
        INK,
        3,
      );
    },
  ],
  rock: [
    80,
    56,
    (g) => {
      shade(g, 40, 48, 34);
      paint(g, 'M8 48 L16 22 L34 10 L58 16 L72 48Z', '#a9a497', INK, 3);
      // Lines without a fill split the one shape into faces.
      paint(g, 'M34 10 L40 26 L58 16 M40 26 L30 48', null, mix('#a9a497', INK, 0.4), 2);
    },
  ],
  tent: [
    140,
    110,
    (g) => {
      shade(g, 70, 100, 58);
      paint(g, 'M70 12 L128 98 L12 98Z', '#efe2c4', INK, 3);
      paint(g, 'M70 12 L88 98 L52 98Z', C.accent, INK, 2.5);
      paint(g, 'M70 12 L70 -4 L92 2 L70 8', C.gold, INK, 2);
    },
  ],
  beacon: [80, 110, (g) => beacon(g)],
  beacon_lit: [
    80,
    110,
    (g) => {
      // The unlit tower is drawn whole, in a picture of the same size, so lighting it shifts
      // nothing. The fire then covers the upper part of the wood.
      beacon(g);
      paint(g, 'M40 2 Q58 22 52 40 Q48 50 40 50 Q30 50 27 38 Q24 24 34 18 Q38 12 40 2Z', '#e0662e', INK, 2.5);
      paint(g, 'M40 20 Q49 32 45 42 Q41 47 36 42 Q32 34 40 20Z', '#f7d27a');
    },
  ],
  tower: [
    110,
    170,
    (g) => {
      shade(g, 55, 160, 44);
      paint(g, 'M22 160 L28 70 L82 70 L88 160Z', '#cbb48a', INK, 3);
      paint(g, 'M44 160 L44 124 Q55 110 66 124 L66 160Z', '#5a4636', INK, 2.5);
      paint(g, 'M10 74 Q55 44 100 74 L86 78 L24 78Z M26 46 Q55 20 84 46 L76 52 L34 52Z', '#7a4e48', INK, 3);
      // Drawn last, because it stands in front of the lower roof: that roof's crown reaches y 59
      // and this storey goes down to 62.
      paint(g, 'M34 52 L76 52 L76 62 L34 62Z', '#efe2c4', INK, 2);
    },
  ],
};
function shade(g: Brush, x: number, y: number, radius: number) {
  // Without a new path the fill would also take in whatever path was left on the brush.
  g.beginPath();
  // An end angle of 7 is more than a full turn of about 6.28, so the ellipse closes.
  g.ellipse(x, y, radius, radius * 0.26, 0, 0, 7);
  g.fillStyle = 'rgba(58,44,39,.2)';
  g.fill();
}
