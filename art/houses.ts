// The buildings of the home city. Each is drawn from the middle of its foot, about 220 units wide and 190 high.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, fade, fill, line, mix, paint, pick, plate, write } from './brush.ts';
import { emblem } from './emblems.ts';
import type { Recipe } from './recipe.ts';

const INK = '#3a2c27';
const STONE = '#cfc0a0';
const PILLAR = '#a8402f';
const WOOD = '#8a5c34';
const DOOR = '#5a2a20';
/**
 * A house without a drawing of its own picks its roof from these values, so adding or reordering
 * colours can repaint such houses.
 */
const TILES = { teal: '#3f6f7c', brown: '#7a4a3c', green: '#4a7358', red: '#94483c', blue: '#4e5f86', gold: '#d9a238', night: '#4a3d66' };

const shape = (g: Brush, path: string, colour: string) => paint(g, path, colour, INK, 2.5);
/** From its foot upwards; `lean` is by how much it narrows on each side. */
const block = (g: Brush, y: number, half: number, high: number, colour: string, lean = 0) =>
  shape(g, `M${-half} ${y} L${lean - half} ${y - high} L${half - lean} ${y - high} L${half} ${y}Z`, colour);
/**
 * Gives a piece its own origin at x, y, scaled by k, and restores the old frame afterwards. Most
 * pieces below are drawn from the middle of their foot and rely on this to be placed; line widths
 * shrink and grow with k as well.
 */
function at(g: Brush, x: number, y: number, k: number, draw: () => void) {
  g.save();
  g.translate(x, y);
  g.scale(k, k);
  draw();
  g.restore();
}
/** The same on both sides of the middle. */
const pair = (g: Brush, x: number, y: number, k: number, draw: () => void) => {
  // The picture is repeated, not mirrored: both flags of a pair fly to the right.
  for (const side of [-x, x]) at(g, side, y, k, draw);
};
function oval(g: Brush, y: number, wide: number, high: number, colour: string, edge?: string) {
  g.beginPath();
  g.ellipse(0, y, wide, high, 0, 0, 7);
  fill(g, colour);
  if (edge) line(g, edge, 2.5);
}

/** A roof with its tiles, from `half` wide eaves up to its ridge. */
function roof(g: Brush, y: number, half: number, colour: string, top = true) {
  // The eaves reach 26 beyond the wall and the ridge ends 12 inside it: a half of 66 gives 92 and
  // 54.
  const [eave, ridge] = [half + 26, half - 12];
  shape(
    g,
    `M${-eave} ${y - 3} Q${-half - 4} ${y - 2} ${-ridge} ${y - 26} L${ridge} ${y - 26} Q${half + 4} ${y - 2} ${eave} ${y - 3} Q${half} ${y + 10} 0 ${y + 4} Q${-half} ${y + 10} ${-eave} ${y - 3}Z`,
    colour,
  );
  for (let x = 6 - half; x < half; x += (2 * half - 12) / Math.round(half / 7))
    paint(g, `M${x * 0.82} ${y - 23} Q${x * 0.95} ${y - 8} ${x * 1.12} ${y + 2}`, null, mix(colour, '#1f1a18', 0.3), 2);
  if (top)
    paint(
      g,
      `M${-ridge - 8} ${y - 35} Q${-ridge - 4} ${y - 26} ${6 - ridge} ${y - 27} L${ridge - 6} ${y - 27} Q${ridge + 4} ${y - 26} ${ridge + 8} ${y - 35}`,
      null,
      C.gold,
      5,
    );
}
/**
 * Unlike the standing pieces, this one hangs down from its origin.
 */
function lantern(g: Brush) {
  paint(g, 'M0 0 L0 26', null, C.gold, 2.5);
  paint(g, 'O0 13 7', '#e0482f', '#7a1f14', 1.5);
}
interface Hall {
  /**
   * Half the width of the ground floor's walls; the eaves add another 26 on each side.
   */
  half: number;
  /** Height of a floor. */
  high: number;
  tiles: string;
  floors?: number;
  /** Only pillars carry the roof. */
  open?: boolean;
}
/**
 * Builds from the ground up, each floor 17% of the full width narrower than the one below. Later
 * floors are painted over the roof beneath them, so the loop must not run the other way.
 */
function hall(g: Brush, foot: number, { half: widest, high, tiles, floors = 1, open = false }: Hall) {
  for (let f = 0; f < floors; f++) {
    // A roof rises 26 above its wall, but the next floor starts just 22 above it, so it overlaps
    // the ridge by 4 and no gap shows.
    const [y, half] = [foot - f * (high + 22), widest * (1 - 0.17 * f)];
    // An odd number, so that one bay lies in the middle for the door. Narrow floors get fewer: the
    // tower's halves of 50, 41.5, 33 and 24.5 give 5, 5, 3 and 3.
    const bays = open ? 1 : half > 40 ? 5 : 3;
    if (!open) block(g, y, half, high, '#f0e0bc');
    // Exactly one bay wide. On the ground it is a door, 0.8 of the wall high; further up it is a
    // lit window half as high as the wall, lifted by a quarter to sit in its middle.
    if (!open) block(g, y - (f ? high / 4 : 0), half / bays, high * (f ? 0.5 : 0.8), f ? '#f3c768' : DOOR);
    // One pillar more than there are bays. The 3 is half a pillar's width and keeps the outer ones
    // flush with the wall: a half of 66 puts them at 63, 37.8 and 12.6 on both sides.
    for (let n = 0; n <= bays; n++) at(g, (half - 3) * ((2 * n) / bays - 1), y, 1, () => paint(g, `M0 -2 L0 ${-high}`, null, PILLAR, 6));
    // Comes after the pillars to cover their heads; just the topmost roof gets the golden ridge.
    roof(g, y - high, half, tiles, f === floors - 1);
    // Halfway out under the overhang of 26, and on the ground floor alone.
    if (!f) pair(g, half + 13, y - high + 5, 1, () => lantern(g));
  }
}
/** A terrace with steps up to it. */
function terrace(g: Brush, y: number, half: number, high: number, colour = STONE) {
  // The top lies at y - high, and whatever stands on the terrace must use that as its foot. The
  // palace shows the chain: 16 high from 0, then 14 high from -16, then the hall at -30.
  block(g, y, half, high, colour, 6);
  block(g, y, 22, high, mix(colour, C.light, 0.5), 5);
  // A step every 7 units, stopping short of the top: a height of 16 gets two, at 7 and 14.
  for (let step = y - 7; step > y - high; step -= 7) paint(g, `M-17 ${step} L17 ${step}`, null, fade(INK, 0.5), 1.5);
}
function flag(g: Brush, high: number, colour: string) {
  paint(g, `M0 0 L0 ${-high}`, null, DOOR, 4);
  paint(
    g,
    `M1 ${2 - high} Q16 ${-2 - high} 34 ${8 - high} Q22 ${12 - high} 28 ${24 - high} Q14 ${20 - high} 1 ${28 - high}Z`,
    colour,
    INK,
    2,
  );
}
function fire(g: Brush, colour = '#f2782e') {
  paint(g, 'M-11 0 Q-18 -14 -6 -26 Q-4 -18 0 -18 Q0 -30 6 -36 Q8 -22 14 -14 Q16 -4 11 0Z', colour, mix(colour, INK, 0.5), 1.5);
  paint(g, 'M-5 0 Q-8 -8 1 -15 Q9 -6 5 0Z', '#ffe9a0');
}
function brazier(g: Brush, colour?: string) {
  // The flame comes first so that the bowl hides its foot. Without a colour, fire uses its own
  // default.
  at(g, 0, -24, 0.8, () => fire(g, colour));
  shape(g, 'M-7 0 L-3 -14 L-13 -25 L13 -25 L3 -14 L7 0Z', '#6b5a48');
}
function tent(g: Brush, colour: string) {
  shape(g, 'M-46 0 L-42 -38 L42 -38 L46 0Z', '#f3e7c9');
  shape(g, 'M-14 0 L0 -38 L14 0Z', DOOR);
  shape(g, 'M-52 -34 Q-14 -50 0 -78 Q14 -50 52 -34Z', colour);
}

/** By the name of their picture. */
const HOUSES: Record<string, (g: Brush) => void> = {
  palace(g) {
    // Painted from back to front: the terraces that follow cover the feet of the side halls.
    pair(g, 84, -14, 0.55, () => hall(g, 0, { half: 34, high: 52, tiles: TILES.gold }));
    terrace(g, 0, 116, 16, '#e4dcc8');
    terrace(g, -16, 84, 14, '#e4dcc8');
    hall(g, -30, { half: 66, high: 40, tiles: TILES.gold, floors: 2 });
  },
  /** An inn, where heroes are met. */
  summon(g) {
    paint(g, 'M98 0 L98 -158 L70 -158', null, DOOR, 4);
    shape(g, 'M66 -156 L94 -156 L94 -104 L80 -112 L66 -104Z', '#fff3d6');
    write(g, '招', 80, -134, 22, C.accent, { bold: true });
    at(g, -14, 0, 1, () => {
      terrace(g, 0, 80, 10);
      hall(g, -10, { half: 62, high: 46, tiles: TILES.green, floors: 2 });
    });
    for (const x of [78, 62]) at(g, x, 2, 1, () => shape(g, 'M-6 0 Q-15 -14 -6 -23 L6 -23 Q15 -14 6 0Z', '#9a6434'));
  },
  /** A ring before a stand. */
  arena(g) {
    at(g, 0, -62, 0.9, () => hall(g, 0, { half: 52, high: 54, tiles: TILES.red }));
    at(g, -96, -36, 1, () => flag(g, 92, '#4a7fb8'));
    at(g, 84, -36, 1, () => flag(g, 92, '#d8402c'));
    // Two ovals of one size, 18 apart, make the ring look thick; the lower, darker one must come
    // first.
    oval(g, -22, 104, 28, '#a89878', INK);
    oval(g, -40, 104, 28, STONE, INK);
    oval(g, -40, 82, 20, '#c4493b', C.gold);
    // An emblem is placed by its top left corner, so x is minus half its side. The word picks the
    // drawing: 竞技 leads to the crossed swords.
    emblem(g, -30, -90, 60, '竞技');
  },
  tower(g) {
    terrace(g, 0, 70, 12);
    // Starts below the ridge, at about -217, and the hall then covers its lower part, leaving
    // roughly 20 units to stand out.
    paint(g, 'M0 -200 L0 -236', null, C.gold, 5);
    hall(g, -12, { half: 50, high: 28, tiles: TILES.teal, floors: 4 });
  },
  /** A cauldron before the forge. */
  melt(g) {
    at(g, 44, -8, 1, () => block(g, 0, 15, 140, '#9c8f7c', 3));
    for (const puff of ['O48 -160 10', 'O62 -172 13']) paint(g, puff, '#fff8e8cc');
    at(g, -14, -8, 1, () => hall(g, 0, { half: 62, high: 66, tiles: TILES.brown }));
    at(g, 56, -46, 1.2, () => fire(g));
    shape(g, 'M36 2 L42 -20 L70 -20 L76 2 L68 2 L62 -12 L50 -12 L44 2Z', '#4f6f62');
    shape(g, 'M24 -50 L88 -50 Q88 -14 56 -14 Q24 -14 24 -50Z', '#5f8a78');
  },
  /** A pavilion below a tree full of ribbons. */
  wish(g) {
    paint(g, 'M56 -6 Q64 -50 50 -100', null, '#6f513a', 12);
    // All three circles are outlined first and filled afterwards, so the lines where they overlap
    // vanish and they read as one crown.
    paint(g, 'O18 -128 34 O76 -116 32 O50 -146 32', null, '#a8605c', 5);
    paint(g, 'O18 -128 34 O76 -116 32 O50 -146 32', '#eeaaa4');
    paint(g, 'M76 -98 L78 -70 M94 -104 L97 -78 M58 -140 L59 -118 M30 -146 L31 -126', null, '#d8402c', 4);
    at(g, -28, 0, 1, () => {
      terrace(g, 0, 66, 16);
      hall(g, -16, { half: 42, high: 60, tiles: TILES.blue, open: true });
      emblem(g, -22, -64, 44, '许愿');
    });
  },
  /** The gate to other realms. */
  cs(g) {
    pair(g, 84, -66, 1, () => flag(g, 66, C.gold));
    block(g, 0, 104, 70, '#b4ab98', 10);
    for (let x = -84; x <= 84; x += 24) at(g, x, -70, 1, () => block(g, 0, 7, 9, '#b4ab98'));
    shape(g, 'M-28 0 L-28 -32 Q0 -76 28 -32 L28 0Z', '#5aa6cc');
    paint(g, 'M-17 -2 L-17 -30 Q0 -56 17 -30 L17 -2Z', '#c9ecf6');
    hall(g, -78, { half: 48, high: 40, tiles: TILES.blue });
  },
  shop(g) {
    terrace(g, 0, 96, 8);
    hall(g, -8, { half: 74, high: 84, tiles: TILES.teal });
    // Seven strips, each 24 wide, from -84 to 84. A negative odd n leaves -1, which also counts as
    // true, so the colours alternate on both sides of the middle.
    for (let n = -3; n <= 3; n++)
      at(g, n * 24, -50, 1, () => paint(g, 'M-12 -22 L12 -22 L12 0 Q0 12 -12 0Z', n % 2 ? '#fff3d6' : '#d8503c', INK, 2));
    for (const [x, ware] of [
      [-50, '元宝'],
      [50, '增益'],
    ] as const)
      at(g, x, 0, 1, () => {
        // Painted before the counter, which hides the lowest 6 units, so the wares seem to stand
        // behind it.
        emblem(g, -18, -50, 36, ware);
        block(g, 0, 26, 20, WOOD);
      });
  },
  /** The high terrace of the bronze sparrow. */
  dev(g) {
    terrace(g, 0, 96, 30);
    terrace(g, -30, 72, 28);
    hall(g, -58, { half: 46, high: 42, tiles: TILES.red });
    shape(
      g,
      'M-6 -130 Q-34 -138 -36 -166 Q-18 -160 -6 -148 Q-12 -168 -2 -176 Q8 -162 8 -150 Q12 -168 22 -162 L30 -158 L22 -154 Q22 -132 -6 -130Z',
      C.gold,
    );
  },
  /** A den in the rocks. */
  boss(g) {
    shape(g, 'M-108 0 L-92 -62 L-66 -80 L-48 -138 L-10 -162 L26 -132 L52 -144 L78 -78 L98 -56 L108 0Z', '#8c8578');
    paint(g, 'M-48 -138 L-40 -96 L-62 -52 M52 -144 L44 -100 L66 -60', null, '#665f55', 3);
    shape(g, 'M-38 0 Q-44 -70 0 -72 Q44 -70 38 0Z', '#3c1c18');
    paint(g, 'M-24 -2 Q-24 -46 0 -48 Q24 -46 24 -2Z', '#a8321f');
    emblem(g, -32, -132, 64, '首领');
    pair(g, 62, 2, 1.1, () => brazier(g));
  },
  /** The temple of gods and demons. */
  smtx(g) {
    terrace(g, 0, 96, 20, '#a39cae');
    hall(g, -20, { half: 54, high: 40, tiles: TILES.night, floors: 2 });
    pair(g, 80, -18, 1.1, () => brazier(g, '#a070e8'));
  },
  /** The camp of those who strive for the realm. */
  qxzl(g) {
    at(g, -62, -26, 0.8, () => tent(g, '#4a7fb8'));
    at(g, 62, -26, 0.8, () => tent(g, '#4f9a5c'));
    // The pole's foot at -94 disappears behind the large tent, which is about 101 high and painted
    // next.
    at(g, 0, -94, 1, () => flag(g, 56, C.gold));
    at(g, 0, 0, 1.3, () => tent(g, '#c4493b'));
  },
  /** A blade between the posts of an arch of honour. */
  wszb(g) {
    terrace(g, 0, 100, 14);
    pair(g, 62, -14, 0.62, () => hall(g, 0, { half: 34, high: 100, tiles: TILES.gold, open: true }));
    hall(g, -14, { half: 42, high: 108, tiles: TILES.gold, open: true });
    // By its word 冠军 the emblem here is the cup.
    emblem(g, -32, -92, 64, '冠军');
  },
};

/** A building by its name, with `text` on a board at its foot. Other names get a hall of their own. */
export const house: Recipe = (g, w, h, { id = 'house', text }) => {
  const r = chance(`house ${id}`);
  // 'imgPalace' becomes 'palace'; since the name is lowered, keys in HOUSES have to be lower case
  // to be found.
  const own = HOUSES[id.replace(/^img/, '').toLowerCase()];
  // The smaller ratio wins, so neither width nor height decides alone. The lowest 26 units are
  // kept out of the scale for the board: at 236 by 208 the factor is 1.
  at(g, w / 2, h - 26, Math.min(w / 236, (h - 26) / 182), () => {
    oval(g, 0, 112, 14, 'rgba(40,30,22,.2)');
    // Leaves just this callback, so the frame is still restored and the board still painted.
    if (own) return own(g);
    terrace(g, 0, 90, 14);
    // Both picks use the same r, so roof colour and number of floors are tied together by the
    // name.
    hall(g, -14, { half: 66, high: 40, tiles: pick(Object.values(TILES), r), floors: pick([1, 2], r) });
  });
  // Outside the scaled frame, so the letters keep their size however small the house is.
  if (text) sign(g, w / 2, h - 17, text);
};
function sign(g: Brush, x: number, y: number, text: string) {
  // 23 units for each character of size 21, and 15 spare at both ends: four characters make a
  // board 122 wide. Nothing limits it to the picture's width.
  const w = text.length * 23 + 30;
  plate(g, x - w / 2, y - 16, w, 32, 6);
  fill(g, '#8f2d22');
  line(g, C.gold, 2);
  plate(g, x - w / 2 + 4, y - 12, w - 8, 24, 5);
  line(g, fade(C.gold, 0.4), 1);
  write(g, text, x, y + 1, 21, '#fff1cf', { bold: true });
}
