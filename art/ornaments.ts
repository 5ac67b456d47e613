// What a scene puts up beside its controls: paths, podiums, trees, water. Each has its name as a look.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, down, fade, fill, line, mix, paint, round, SERIF, within, write } from './brush.ts';
import { emblem } from './emblems.ts';
import type { Recipe, Recipes } from './recipe.ts';

const INK = '#3a2c27';
const WOOD = '#8a5c34';
const STONE = '#dccfae';
const LEAF = '#7f9d62';
const SOIL = '#a8804e';
const WATER = '#8fb9c2';
type Point = readonly [x: number, y: number];

/** Round stones along a way: one at each end, and the same distance between all. */
function stones(g: Brush, way: (part: number) => Point, size: number) {
  // Measures the way first: 601 samples, and in `gone` the length covered up to each. Equal steps
  // of `part` are not equal lengths on a bent way, so the stones are placed by length.
  const points = Array.from({ length: 601 }, (_, n) => way(n / 600));
  const gone = points.map(() => 0);
  for (const [n, [x, y]] of points.entries()) {
    const [x0, y0] = points[n - 1] ?? [x, y];
    gone[n] = (gone[n - 1] ?? 0) + Math.hypot(x - x0, y - y0);
  }
  const long = gone.at(-1) ?? 0;
  // The number of gaps, not of stones, each about 2.4 sizes long: a way of 384 px with size 16
  // gives 10 gaps and 11 stones. At least 1, so that the division by `steps` below holds and both
  // ends get their stone.
  const steps = Math.max(1, Math.round(long / size / 2.4));
  for (let step = 0; step <= steps; step++) {
    // Takes the first sample that has come as far as this stone. The 0.01 px of slack is for
    // rounding, which could put the last target a hair above the whole length; should no sample
    // match, the end of the way serves.
    const [x, y] = points[gone.findIndex((v) => v >= (long * step) / steps - 0.01)] ?? way(1);
    paint(g, `O${x} ${y + size * 0.16} ${size / 2}`, fade(INK, 0.25));
    paint(g, `O${x} ${y} ${size / 2}`, '#f3dfb0', '#a07a44', 2);
  }
}
/** From one corner to the other; low or narrow ones are straight. */
const trail =
  (rises: boolean): Recipe =>
  (g, w, h) => {
    const flat = h < 40;
    const upright = w < 40;
    const bow = flat || upright ? 0 : 0.12;
    stones(
      g,
      (t) => {
        // The sine is 0 at both ends, so the bow leaves the corners alone and is strongest
        // halfway. Between the margins, a rising trail passes there at 0.38 of the width and 0.38
        // of the height, a falling one at 0.62 and 0.38.
        const bend = Math.sin(t * Math.PI) * bow;
        const y = rises ? 1 - t : t;
        return [upright ? w / 2 : 8 + (w - 16) * (t + bend * (rises ? -1 : 1)), flat ? h / 2 : 8 + (h - 16) * (y - bend)];
      },
      13,
    );
  };

/** One step of a podium, with its place on it. */
function step(g: Brush, x: number, y: number, w: number, foot: number, [place, colour]: readonly [string, string]) {
  const deep = Math.min(20, w * 0.14);
  paint(
    g,
    `M${x} ${y + deep} L${x + w} ${y + deep} L${x + w} ${foot} L${x} ${foot}Z`,
    down(g, foot, mix(colour, C.light, 0.35), colour),
    INK,
    2.5,
  );
  paint(g, `M${x} ${y + deep} L${x + deep} ${y} L${x + w - deep} ${y} L${x + w} ${y + deep}Z`, mix(colour, C.light, 0.7), INK, 2.5);
  const size = Math.min(w * 0.42, (foot - y - deep) * 0.7);
  write(g, place, x + w / 2, (y + deep + foot) / 2 + 2, size, '#fff6e0', { bold: true, font: SERIF, outline: mix(colour, INK, 0.55) });
}
function tuft(g: Brush, x: number, y: number, k: number, ripe: boolean) {
  paint(
    g,
    `M${x} ${y} Q${x - 2 * k} ${y - 14 * k} ${x - 11 * k} ${y - 20 * k} M${x} ${y} L${x} ${y - 27 * k} M${x} ${y} Q${x + 2 * k} ${y - 14 * k} ${x + 11 * k} ${y - 20 * k}`,
    null,
    ripe ? '#8f8a3a' : '#5f8a48',
    3.5 * k,
  );
  if (ripe)
    paint(
      g,
      `O${x - 11 * k} ${y - 22 * k} ${4.5 * k} O${x} ${y - 30 * k} ${5 * k} O${x + 11 * k} ${y - 22 * k} ${4.5 * k}`,
      '#e9b94a',
      '#9a6a20',
      1.5,
    );
}
const blob = (g: Brush, x: number, y: number, w: number, h: number, colour: string, edge?: string) => {
  g.beginPath();
  // w and h are half axes, so callers pass half the width they want. The end angle of 7 is past a
  // full turn (about 6.28), which canvas draws as a whole ellipse.
  g.ellipse(x, y, w, h, 0, 0, 7);
  fill(g, colour);
  if (edge) line(g, edge, 2);
};

function sides(g: Brush, w: number, h: number) {
  // The border leans this far to each side of the middle. The height caps it, or it would lie too
  // flat in a low picture: 800 by 100 gives 30 rather than 64, so it runs from 430 at the top to
  // 370 at the foot.
  const lean = Math.min(w * 0.08, h * 0.3);
  const border = `M${w / 2 + lean} 0 L${w / 2 - lean} ${h}`;
  g.save();
  round(g, 0, 0, w, h, 10);
  g.clip();
  paint(g, `M0 0 L${w / 2 + lean} 0 L${w / 2 - lean} ${h} L0 ${h}Z`, '#c9d6dc');
  paint(g, `M${w / 2 + lean} 0 L${w} 0 L${w} ${h} L${w / 2 - lean} ${h}Z`, '#ecc9b8');
  paint(g, border, null, C.light, 8);
  paint(g, border, null, C.accent, 3);
  g.restore();
  round(g, 1, 1, w - 2, h - 2, 10);
  line(g, C.edge, 2);
}
/** A ploughed field, with what grows along its furrows. */
function field(g: Brush, w: number, h: number, grow?: (y: number, row: number) => void) {
  const rows = Math.max(2, Math.round(h / 46));
  round(g, 2, 8, w - 4, h - 10, 16);
  fill(g, mix(SOIL, INK, 0.35));
  round(g, 2, 2, w - 4, h - 12, 16);
  fill(g, down(g, h, mix(SOIL, C.light, 0.2), SOIL));
  line(g, INK, 2.5);
  // From top to bottom, so that the plants of a lower row cover what stands behind them. A height
  // of 230 gives 5 rows, the first at about y 35 and the last at about 206.
  for (let row = 0; row < rows; row++) {
    const y = ((row + 0.82) * (h - 16)) / rows;
    paint(g, `M16 ${y} Q${w / 2} ${y + 5} ${w - 16} ${y}`, null, mix(SOIL, INK, 0.3), 6);
    grow?.(y, row);
  }
}

export const ornaments: Recipes = {
  /** Winds from the foot to the head, with a bend to each side for every 220 px. */
  path: (g, w, h) => {
    // Each bend is half a wave, so the sides take turns, and a whole number of halves brings the
    // way back to the middle at its head. 660 px give 3 bends: right, left, right.
    const bends = Math.max(1, Math.round(h / 220));
    stones(g, (t) => [w / 2 + (w / 2 - 12) * Math.sin(t * bends * Math.PI), 10 + (h - 20) * (1 - t)], 16);
  },
  /** Half of a closed door: lattice above planks. */
  shutter: (g, w, h) => {
    const [pad, high] = [12, h * 0.42];
    round(g, 0, 0, w, h, 3);
    fill(g, down(g, h, '#e6d2a6', '#d2b988'));
    line(g, '#a98753', 3);
    g.beginPath();
    // The 1 px of slack keeps the last bar even if the added-up steps land a hair past the edge.
    for (let x = pad; x <= w - pad + 1; x += (w - 2 * pad) / 10) {
      g.moveTo(x, pad);
      g.lineTo(x, high);
    }
    for (let y = pad; y <= high + 1; y += (high - pad) / 3) {
      g.moveTo(pad, y);
      g.lineTo(w - pad, y);
    }
    // One stroke for the whole lattice: done bar by bar, a see-through colour would grow darker at
    // the crossings.
    line(g, fade('#8a6a3f', 0.45), 3);
    round(g, pad, high + pad, w - 2 * pad, h - high - 2 * pad, 4);
    line(g, fade('#8a6a3f', 0.45), 3);
  },
  rise: trail(true),
  fall: trail(false),
  /** The first stands on its top in the middle, the second left at 30 %, the third right at 48 % of the height. */
  podium: (g, w, h) => {
    const each = w / 3;
    blob(g, w / 2, h - 7, w / 2, 7, fade(INK, 0.18));
    step(g, 6, h * 0.3, each, h - 8, ['2', '#9db0b8']);
    step(g, w - each - 6, h * 0.48, each, h - 8, ['3', '#c08a5c']);
    // Painted last: it is 4 px wider than a third and overlaps each neighbour by 8 px, so it has
    // to cover their inner edges.
    step(g, each - 2, 2, each + 4, h - 8, ['1', '#dba648']);
  },
  /** The ground for two line-ups: the player's on the left, in cool colours, and his foes' on the right. */
  sides,
  /** Two sides and what is between them. */
  duel: (g, w, h) => {
    sides(g, w, h);
    write(g, 'VS', w / 2, h / 2, Math.min(64, h * 0.5), C.accent, { bold: true, font: SERIF, outline: '#fff3dc' });
  },
  /** An old map: hills, a river, and the way to the cross. */
  chart: (g, w, h, { id = 'chart' }) => {
    const r = chance(`chart ${id}`);
    const edge: string[] = [];
    const rough = (n: number, at: (t: number, off: number) => Point) => {
      for (let i = 0; i < n; i++) edge.push(at(i / n, r() * 7).join(' '));
    };
    // The four runs go round the sheet: along the top, down the right side, back along the foot,
    // up the left side. They are joined in this order into one outline, which would cross itself
    // in another. t stops short of 1, since the next run brings the corner.
    rough(9, (t, off) => [6 + (w - 12) * t, 4 + off]);
    rough(9, (t, off) => [w - 4 - off, 6 + (h - 12) * t]);
    rough(9, (t, off) => [w - 6 - (w - 12) * t, h - 4 - off]);
    rough(9, (t, off) => [4 + off, h - 6 - (h - 12) * t]);
    const sheet = `M${edge.join(' L')}Z`;
    const k = Math.min(w, h) / 300;
    paint(g, sheet, down(g, h, '#f1dcae', '#dfc08a'), '#8a6236', 3);
    paint(
      g,
      `M${w * 0.02} ${h * 0.34} Q${w * 0.3} ${h * 0.24} ${w * 0.46} ${h * 0.46} Q${w * 0.62} ${h * 0.7} ${w * 0.97} ${h * 0.58}`,
      null,
      fade('#6f9fa8', 0.6),
      14 * k,
    );
    for (const [x, y] of [
      [0.2, 0.62],
      [0.31, 0.68],
      [0.66, 0.26],
      [0.56, 0.2],
      [0.86, 0.82],
    ] as const)
      paint(
        g,
        `M${w * x - 26 * k} ${h * y + 16 * k} L${w * x - 4 * k} ${h * y - 20 * k} L${w * x + 24 * k} ${h * y + 16 * k} M${w * x - 4 * k} ${h * y - 20 * k} L${w * x + 2 * k} ${h * y + 4 * k}`,
        null,
        fade('#7a5630', 0.75),
        3 * k,
      );
    // The stones end at 0.78 of the width and 0.38 of the height, just short of the cross at 0.82
    // and 0.34, after nearly one full sine wave.
    stones(g, (t) => [w * (0.14 + 0.64 * t), h * (0.86 - 0.48 * t - 0.13 * Math.sin(t * 6.28))], 8 * k + 3);
    const [x, y] = [w * 0.82, h * 0.34];
    paint(
      g,
      `M${x - 17 * k} ${y - 17 * k} L${x + 17 * k} ${y + 17 * k} M${x + 17 * k} ${y - 17 * k} L${x - 17 * k} ${y + 17 * k}`,
      null,
      C.accent,
      9 * k,
    );
  },
  tree: (g, w, h, { id = 'tree' }) =>
    within(g, 0, 0, w, h, 200, () => {
      const r = chance(`tree ${id}`);
      blob(g, 100, 190, 66, 8, fade(INK, 0.18));
      paint(
        g,
        'M84 190 Q96 150 88 112 L64 84 L72 80 L94 100 L98 66 L106 66 L108 98 L134 76 L140 82 L114 114 Q106 152 120 190 Q102 182 84 190Z',
        '#8a6242',
        INK,
        2.5,
      );
      const crown: readonly (readonly [number, number, number])[] = [
        [46, 84, 34],
        [154, 82, 34],
        [72, 50, 36],
        [130, 50, 36],
        [100, 34, 32],
        [100, 76, 30],
      ];
      // Three passes over the whole crown: dark discs 2.5 larger, leaves over all of them, then
      // the lights. So the dark rim shows only around the outside; painted disc by disc, it would
      // also run through the inside.
      for (const [x, y, size] of crown) paint(g, `O${x} ${y} ${size + 2.5}`, mix(LEAF, INK, 0.5));
      for (const [x, y, size] of crown) paint(g, `O${x} ${y} ${size}`, LEAF);
      for (const [x, y, size] of crown) paint(g, `O${x - 5} ${y - 7} ${size * 0.62}`, mix(LEAF, '#fff4cf', 0.26));
      for (let n = 0; n < 16; n++) paint(g, `O${26 + r() * 148} ${20 + r() * 84} 4.5`, '#f2a79a', '#b4584c', 1);
    }),
  /** A loaded cart, on its way to the right. */
  cart: (g, w, h) =>
    within(g, 0, 0, w, h, 200, () => {
      blob(g, 96, 178, 88, 8, fade(INK, 0.18));
      paint(g, 'M52 90 L52 6', null, WOOD, 5);
      paint(g, 'M54 8 Q74 0 96 12 Q86 22 94 36 Q72 28 54 38Z', C.accent, INK, 2.5);
      paint(g, 'M38 104 Q30 52 76 56 Q92 34 116 56 Q156 54 148 104Z', '#d9bd86', INK, 2.5);
      paint(g, 'M76 56 L82 104 M116 56 L110 104', null, '#8a6236', 4);
      paint(g, 'M20 100 L164 100 L154 140 L30 140Z', WOOD, INK, 2.5);
      paint(g, 'M24 113 L160 113 M28 127 L156 127', null, mix(WOOD, INK, 0.45), 2);
      paint(g, 'M154 122 L196 112', null, mix(WOOD, INK, 0.25), 7);
      for (const x of [54, 130]) {
        paint(g, `O${x} 150 28`, '#b98a50', INK, 3);
        paint(g, `O${x} 150 20`, '#f0dfb8', INK, 2);
        paint(
          g,
          `M${x - 20} 150 L${x + 20} 150 M${x} 130 L${x} 170 M${x - 14} 136 L${x + 14} 164 M${x + 14} 136 L${x - 14} 164`,
          null,
          WOOD,
          4,
        );
        paint(g, `O${x} 150 6`, C.gold, INK, 2);
      }
    }),
  /** On its nest. */
  egg: (g, w, h) =>
    within(g, 0, 0, w, h, 200, () => {
      blob(g, 100, 184, 74, 9, fade(INK, 0.18));
      const s = g.createRadialGradient(80, 66, 8, 100, 100, 92);
      s.addColorStop(0, '#fff3c4');
      s.addColorStop(0.5, '#f0c860');
      s.addColorStop(1, '#c88a30');
      paint(g, 'M100 12 Q146 22 156 104 Q158 168 100 170 Q42 168 44 104 Q54 22 100 12Z', s, '#7a4a18', 3.5);
      paint(g, 'M48 88 Q74 104 100 88 Q126 72 152 88 M46 118 Q74 134 100 118 Q126 102 154 118', null, C.accent, 5);
      paint(g, 'O100 56 9', C.accent, '#fff0c0', 2.5);
      paint(g, 'M72 48 Q60 62 58 80', null, '#fffbe8', 6);
      paint(g, 'M28 148 Q100 182 172 148 Q166 190 100 190 Q34 190 28 148Z', '#b98f52', INK, 2.5);
      paint(g, 'M38 160 L70 178 M62 164 L100 184 M96 168 L60 184 M104 184 L142 164 M128 180 L164 158', null, '#7a5630', 3);
    }),
  /** The window of a turning drum: what it shows stands on it. */
  reel: (g, w, h) => {
    round(g, 1, 1, w - 2, h - 2, 10);
    fill(g, down(g, h, '#7a2a20', '#5a1c16'));
    line(g, C.gold, 3);
    const s = g.createLinearGradient(0, 8, 0, h - 8);
    for (const [at, colour] of [
      [0, '#a88d5c'],
      [0.22, '#f0dfb8'],
      [0.5, '#fffaf0'],
      [0.78, '#f0dfb8'],
      [1, '#a88d5c'],
    ] as const)
      s.addColorStop(at, colour);
    round(g, 8, 8, w - 16, h - 16, 5);
    fill(g, s);
    line(g, '#3a1c14', 2);
    for (const [x, side] of [
      [3, 1],
      [w - 3, -1],
    ] as const)
      paint(g, `M${x} ${h / 2 - 11} L${x + 15 * side} ${h / 2} L${x} ${h / 2 + 11}Z`, C.gold, '#7a4a18', 1.5);
  },
  /** Ploughed earth with what grows on it. */
  soil: (g, w, h) => field(g, w, h),
  crops: (g, w, h, { id = 'crops' }) => {
    const r = chance(`crops ${id}`);
    const cols = Math.max(2, Math.round(w / 52));
    field(g, w, h, (y, row) => {
      // One plant for each column, shifted by up to 4 px to either side. Every third is ripe, one
      // column further left with each row: columns 0, 3 and 6 in row 0, then 2 and 5, then 1 and
      // 4.
      for (let n = 0; n < cols; n++) tuft(g, 8 + ((n + 0.5) * (w - 16)) / cols + (r() - 0.5) * 8, y, 0.72, (n + row) % 3 === 0);
    });
  },
  /** Open country with grass and stones; beside itself it goes on without a seam. */
  steppe: (g, w, h) => {
    const r = chance('steppe');
    // Keeps every middle and foot 40 px off the edges, more than the 16 of the largest stone or
    // the 27 of the tallest tuft, so nothing is cut off where two pieces meet.
    const inside = (side: number) => 40 + r() * (side - 80);
    round(g, -2, -2, w + 4, h + 4, 0);
    fill(g, '#cdb383');
    for (let n = 0; n < (w * h) / 60_000; n++) paint(g, `O${inside(w)} ${inside(h)} ${6 + 10 * r()}`, fade('#a98f5f', 0.35));
    for (let n = 0; n < (w * h) / 40_000; n++) tuft(g, inside(w), inside(h), 0.6 + 0.4 * r(), false);
  },
  /** A flag on its pole, with its one character. */
  ensign: (g, w, h, { text }) =>
    within(g, 0, 0, w, h, 200, () => {
      blob(g, 44, 194, 26, 5, fade(INK, 0.2));
      paint(g, 'M44 194 L44 10', null, '#5c4030', 7);
      paint(g, 'M37 12 L44 -4 L51 12Z', C.gold, '#7a4a18', 2);
      paint(g, 'M47 16 Q92 2 128 18 Q160 30 188 18 Q174 62 186 104 Q156 116 126 102 Q88 86 47 104Z', C.accent, '#5c1c14', 3);
      paint(g, 'O114 60 29', '#f6e7c4', C.gold, 3);
      // Missing and empty text both give undefined here, and so the character 将.
      write(g, text?.[0] ?? '将', 114, 62, 38, C.deep, { bold: true, font: SERIF });
    }),
  /** Cloth that hangs from a rod, with its words from top to bottom. */
  cloth: (g, w, h, { text = '' }) => {
    const cut = Math.min(h * 0.12, w * 0.3);
    paint(g, `M8 8 L${w - 8} 8 L${w - 8} ${h} L${w / 2} ${h - cut} L8 ${h}Z`, down(g, h, '#c4483a', C.deep), '#5c1c14', 2.5);
    paint(g, `M15 14 L15 ${h - 14} L${w / 2} ${h - cut - 10} L${w - 15} ${h - 14} L${w - 15} 14`, null, fade(C.gold, 0.7), 2);
    round(g, 0, 2, w, 11, 5);
    fill(g, C.gold);
    line(g, '#7a4a18', 1.5);
    const letters = [...text];
    // Height for each letter: on a cloth of 50 by 200, 4 letters take 30 each, held by the width,
    // and 10 take 15.5, held by the height. The least divisor of 1 keeps empty text from dividing
    // by 0.
    const each = Math.min(w * 0.6, (h - cut - 30) / Math.max(1, letters.length));
    for (const [n, c] of letters.entries())
      write(g, c, w / 2, (h - cut + 14) / 2 + (n - (letters.length - 1) / 2) * each, each * 0.86, '#fbeed2', { bold: true, font: SERIF });
  },
  /** Flows along its longer side. */
  river: (g, w, h) => {
    g.save();
    if (h > w) {
      // Turns the drawing by a quarter, so that the rest can run along x in both cases: x then
      // goes down the picture, and y from right to left.
      g.translate(w, 0);
      g.rotate(Math.PI / 2);
    }
    const [long, wide] = h > w ? [h, w] : [w, h];
    // Begins with a bare y, because bed() puts the "M0 " before it.
    const bank = (y: number, drop: number) =>
      `${y} Q${long * 0.25} ${y - drop} ${long * 0.5} ${y} Q${long * 0.75} ${y + drop} ${long} ${y}`;
    const sway = wide * 0.1;
    // The upper bank from left to right, then the lower one back. Both bend up in the first half
    // and down in the second, which keeps the width even: with `wide` 100 the bed starts from 10
    // to 90, and the water, whose edge is 7, from 17 to 83.
    const bed = (edge: number) =>
      `M0 ${bank(sway + edge, sway)} L${long} ${wide - sway - edge} Q${long * 0.75} ${wide - edge} ${long * 0.5} ${wide - sway - edge} Q${long * 0.25} ${wide - 2 * sway - edge} 0 ${wide - sway - edge}Z`;
    paint(g, bed(0), '#b3a878');
    paint(g, bed(wide * 0.05 + 2), WATER);
    for (let n = 0; n * 90 < long; n++) {
      const [x, y] = [20 + n * 90, wide * (0.32 + 0.18 * (n % 3))];
      paint(g, `M${x} ${y} Q${x + 12} ${y - 7} ${x + 24} ${y} Q${x + 36} ${y + 7} ${x + 48} ${y}`, null, '#e4f2f2', 3);
    }
    g.restore();
  },
  /** A round stone for somebody or something to stand on; the upper face takes two thirds of it. */
  plinth: (g, w, h) => {
    const high = h * 0.34;
    blob(g, w / 2, h - high - 1, w / 2 - 2, high, '#b9a57c', INK);
    // Hides the upper half of the lower ellipse together with its outline. The two sides get their
    // lines separately, since an outline round this piece would run straight across the stone.
    paint(g, `M2 ${high + 1} L2 ${h - high - 1} L${w - 2} ${h - high - 1} L${w - 2} ${high + 1}Z`, '#b9a57c');
    paint(g, `M2 ${high + 1} L2 ${h - high - 1} M${w - 2} ${h - high - 1} L${w - 2} ${high + 1}`, null, INK, 2);
    blob(g, w / 2, high + 1, w / 2 - 2, high, STONE, INK);
    blob(g, w / 2, high + 1, (w / 2) * 0.84, high * 0.8, mix(STONE, C.light, 0.55), C.gold);
  },
  /** An altar with its flame, named by the emblem of its words. */
  altar: (g, w, h, { text, id = '' }) =>
    within(g, 0, 0, w, h, 200, () => {
      blob(g, 100, 190, 84, 8, fade(INK, 0.18));
      paint(g, 'M20 190 L30 168 L170 168 L180 190Z', '#b8ab90', INK, 2.5);
      paint(g, 'M46 168 L54 112 L146 112 L154 168Z', STONE, INK, 2.5);
      paint(g, 'M32 112 L40 94 L160 94 L168 112Z', '#efe4c8', INK, 2.5);
      paint(g, 'O100 140 20', C.accent, C.gold, 3);
      // A square of 32 with its middle at 100, 140, like the disc below it. With || rather than
      // ??, empty text falls back to the id too.
      emblem(g, 84, 124, 32, text || id);
      paint(g, 'M66 94 Q44 56 76 26 Q80 46 90 48 Q88 16 112 0 Q114 34 130 46 Q152 68 134 94Z', '#f2883a', '#9a3c1a', 2.5);
      paint(g, 'M84 94 Q72 70 98 44 Q122 70 116 94Z', '#ffe7a0');
    }),
};
