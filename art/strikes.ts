// Effects of fights: blows, shots, spells and what statuses show.
import { set } from '../src/engine/set.ts';
import { down, fade, paint, SERIF, write } from './brush.ts';
import { burst, type Effect, effect, light, type Painted, type Part, ring, spark, together } from './effects.ts';

/** From the feet. */
const CHEST = -72;
/** The way of a blade. */
const crescent = (size: number, colour: string): Painted => ({
  width: size * 2,
  height: size * 2,
  draw(g) {
    // The colour runs from nothing at one tip to white at the other, so the blade seems to trail
    // behind its bright end.
    const soft = g.createLinearGradient(-size, 0, size, 0);
    soft.addColorStop(0, fade(colour, 0));
    soft.addColorStop(0.6, colour);
    soft.addColorStop(1, '#ffffff');
    g.shadowColor = colour;
    g.shadowBlur = size / 6;
    // Both edges share their tips at 0.9 of size and bend by different amounts. With size 74 the
    // outer edge peaks near y -28 and the inner one near -11, which leaves a blade about 17 thick
    // in the middle.
    paint(
      g,
      `M${-size * 0.9} ${size * 0.2} Q0 ${-size * 0.95} ${size * 0.9} ${size * 0.2} Q0 ${-size * 0.5} ${-size * 0.9} ${size * 0.2}Z`,
      soft,
    );
  },
});
/**
 * Drawn about its middle with the tip up, so scale and turn work from the centre of the flame.
 */
const flame = (size: number, core: string, edge: string): Painted => ({
  width: size,
  height: size * 1.4,
  draw(g) {
    // Slightly less than half the height, which is 0.7 of size: for size 30 the tip lies at -19.8
    // in a picture that begins at -21.
    const h = size * 0.66;
    g.shadowColor = edge;
    g.shadowBlur = 10;
    paint(
      g,
      `M0 ${-h} Q${size * 0.5} ${-h * 0.1} ${size * 0.3} ${h * 0.7} Q0 ${h} ${-size * 0.3} ${h * 0.7} Q${-size * 0.5} 0 0 ${-h}Z`,
      edge,
    );
    // The core comes second because it lies within the edge; its tip starts at 0.4 of h instead of
    // the full h.
    paint(
      g,
      `M0 ${-h * 0.4} Q${size * 0.26} ${h * 0.2} ${size * 0.14} ${h * 0.7} Q0 ${h * 0.85} ${-size * 0.14} ${h * 0.7} Q${-size * 0.26} ${h * 0.2} 0 ${-h * 0.4}Z`,
      core,
    );
  },
});
/**
 * The zigzag reaches from -200 to 200, so whoever places it must lift it by about half its height
 * to let it strike the ground.
 */
const bolt: Painted = {
  width: 110,
  height: 420,
  draw(g) {
    g.shadowColor = '#8fc6ff';
    g.shadowBlur = 22;
    paint(g, 'M10 -200 L-22 -40 L8 -50 L-26 90 L6 76 L-8 200 L34 40 L4 54 L40 -80 L10 -66 L34 -200Z', '#f4fbff');
  },
};
const dome = (colour: string): Painted => ({
  width: 170,
  height: 190,
  draw(g) {
    // The centre lies 10 below that of the circle, so the shell is denser overhead: the top is 94
    // away, past the last stop at 90, while the bottom is only 74 away.
    const soft = g.createRadialGradient(0, 10, 30, 0, 10, 90);
    soft.addColorStop(0, fade(colour, 0));
    soft.addColorStop(0.75, fade(colour, 0.25));
    soft.addColorStop(1, fade(colour, 0.85));
    // Narrows circle and gradient together, to a half width of 75.6 beside a half height of 84. It
    // has to come before the paint.
    g.scale(0.9, 1);
    paint(g, 'O0 0 84', soft, fade('#ffffff', 0.7), 3);
  },
});

const slash = (colour: string, turns: readonly number[], size = 74) =>
  effect('texiao', 10 + 3 * turns.length, 1, [
    ...turns.map((turn, n): Part => {
      // Blades follow each other by 3 frames. Equal keys at 0 and from + 1 hold a later blade at
      // its first angle until its turn comes. With three turns the last one starts to swing at 7
      // and is gone at 15, within the 19 frames of the effect.
      const from = 3 * n;
      return {
        paint: crescent(size, colour),
        turn: { 0: turn - 50, [from + 1]: turn - 50, [from + 7]: turn + 35 },
        scale: { 0: 0.6, [from + 1]: 0.6, [from + 5]: 1.1 },
        alpha: { 0: 0, [from + 1]: 100, [from + 5]: 100, [from + 9]: 0 },
      };
    }),
    { paint: spark(60, '#ffe9b0'), scale: { 0: 0.2, 5: 1.1, 10: 0.3 }, alpha: { 0: 0, 3: 100, 10: 0 } },
  ]);
/**
 * A track that keeps one value from the first frame to the last; it serves for scale as well as
 * for y. Frames should be the length of the effect.
 */
const at = (y: number, frames: number) => ({ 0: y, [frames]: y });
/**
 * Three flames spread as they rise. For size 100 the outer ones go from 25 to 50 beside the middle
 * and up to -70, the middle one up to -90. They reach full size at frames 6, 7 and 8, so they
 * don't move as one.
 */
const blaze = (size: number) =>
  effect('texiao', 20, 1, [
    { paint: light(size, '#ff9a3c'), scale: { 0: 0.2, 6: 1, 20: 1.1 }, alpha: { 0: 100, 8: 90, 20: 0 } },
    ...[-0.5, 0, 0.5].map(
      (side, n): Part => ({
        paint: flame(size * 0.7, '#fff0a8', '#f0641e'),
        x: { 0: side * size * 0.5, 20: side * size },
        y: { 0: 10, 20: -size * (0.9 - Math.abs(side) * 0.4) },
        scale: { 0: 0.3, [6 + n]: 1, 20: 0.4 },
        alpha: { 0: 100, 12: 90, 20: 0 },
      }),
    ),
  ]);
/** Light that rises from the ground around somebody. */
const blessing = (colour: string, y = 0) =>
  effect('texiao start', 26, 1, [
    { paint: light(80, colour), y: at(y, 26), scale: { 0: 0.4, 8: 1, 26: 1.1 }, alpha: { 0: 0, 8: 70, 26: 0 } },
    ...Array.from({ length: 6 }, (_, n): Part => {
      // Six columns from -50 to 50. Each spark waits at the ground until frame 2 + n, then climbs
      // 120, 128 or 136 by n % 3, so that they don't arrive in one row.
      const x = -50 + 20 * n;
      return {
        paint: spark(30, colour),
        x: { 0: x, [2 + n]: x, 26: x },
        y: { 0: y + 50, [2 + n]: y + 50, 26: y - 70 - 8 * (n % 3) },
        alpha: { 0: 0, [2 + n]: 100, 20: 90, 26: 0 },
        scale: { 0: 0.5, 14: 1, 26: 0.3 },
      };
    }),
  ]);
/**
 * Parts only pulse or sway in place and nothing here carries them over the field. Give each track
 * the same value at 0 and 12, so that the end meets the beginning.
 */
const shot = (parts: readonly Part[]) => effect('texiao', 12, 0, parts);

/** Small flames around the legs, for as long as a status lasts. */
const licking = (core: string, edge: string) => {
  // One picture serves all three flames; only their tracks differ.
  const paint = flame(30, core, edge);
  return effect(
    'texiao',
    30,
    0,
    [-26, 4, 28].map((x, n): Part => {
      // The flames are brightest at 8, 13 and 18 and dimmed at 18, 23 and 28. All are invisible at
      // 0 and 30, which hides the jump from the top of their way back to the legs. A fourth flame
      // would put its second key past the end.
      const [up, gone] = [8 + 5 * n, 18 + 5 * n];
      return { paint, x: { 0: x, 30: x }, y: { 0: -14 - 9 * n, 30: -58 - 9 * n }, alpha: { 0: 0, [up]: 95, [gone]: 60, 30: 0 } };
    }),
  );
};
/** Stars that circle around a head. */
function dizzy() {
  // Shared by the three stars, which differ only in where they start on the circle.
  const paint = spark(30, '#ffb400');
  // Nine keys, 4 frames apart, go once around, so key 32 repeats key 0 and the circle closes. The
  // turn shifts a star by a third of the way. Star 0 starts at x 32, y -128 and stands at x 0, y
  // -119 in frame 8.
  const round = (turn: number, value: (angle: number) => number) =>
    Object.fromEntries(Array.from({ length: 9 }, (_, n) => [4 * n, value((n / 8 + turn / 3) * 2 * Math.PI)]));
  return effect(
    'texiao',
    32,
    0,
    [0, 1, 2].map((n) => ({ paint, x: round(n, (a) => 32 * Math.cos(a)), y: round(n, (a) => 9 * Math.sin(a) - 128) })),
  );
}
/** Large words that fall onto the field and stay for a second. */
function proclaim(text: string) {
  // Up to four characters keep the full 130; longer words shrink to a row of about 600, so five
  // get 120.
  const size = Math.min(130, 600 / text.length);
  const height = size * 1.4;
  const words: Painted = {
    width: size * (text.length + 0.4),
    height,
    draw(g) {
      // Moves the origin from the middle to the upper edge, so that the gradient can be given from
      // 0 to height; the words then go to height / 2, the old middle.
      g.translate(0, -height / 2);
      set(g, { font: `bold ${size}px ${SERIF}`, textAlign: 'center', textBaseline: 'middle', lineJoin: 'round' });
      set(g, { lineWidth: size / 7, strokeStyle: '#5c140c', fillStyle: down(g, height, '#fffbe6', '#ffb43c') });
      // The outline goes first: half of its width falls inside the letters, and the fill covers
      // that half again.
      g.strokeText(text, 0, height / 2);
      g.fillText(text, 0, height / 2);
    },
  };
  return effect('texiao', 40, 1, [
    { paint: light(130, '#ff9a3c'), scale: { 0: 0.3, 8: 2, 40: 2.2 }, alpha: { 0: 0, 6: 80, 30: 50, 40: 0 } },
    { paint: words, scale: { 0: 2.2, 6: 1, 32: 1.04, 40: 1.3 }, alpha: { 0: 0, 4: 100, 32: 100, 40: 0 } },
  ]);
}
/** Light in a lord's colour that crosses the field behind his word. */
const sweep = (colour: string) =>
  effect('texiao', 40, 1, [
    { paint: light(130, colour), x: { 0: -375, 12: 0, 40: 40 }, scale: { 0: 1, 12: 2.4, 40: 2.6 }, alpha: { 0: 0, 8: 85, 30: 60, 40: 0 } },
    { paint: ring(110, colour, 8), scale: { 0: 0.3, 8: 0.3, 34: 3 }, alpha: { 0: 0, 8: 0, 10: 100, 34: 0 } },
  ]);
/** Sparks that rise all over the screen. */
function embers() {
  const paint = light(9, '#ff9a3c');
  return effect(
    'texiao',
    150,
    0,
    Array.from({ length: 16 }, (_, n): Part => {
      // Multiplying and taking the rest scatters the sparks without chance, so they lie the same
      // each time. Spark 3 gets x 109 - 370 = -261 and y 71 - 520 = -449.
      const [x, y] = [((n * 283) % 740) - 370, ((n * 457) % 1300) - 520];
      // The sparks light up one after another, from frame 20 to frame 125, so the highest n still
      // peaks before the end at 150. At both ends they are invisible, which hides the way back.
      return { paint, x: { 0: x, 150: x + 30 }, y: { 0: y, 150: y - 260 }, alpha: { 0: 0, [20 + 7 * n]: 90, 150: 0 } };
    }),
  );
}
/** A man of straw, who takes a blow for somebody. */
const straw: Painted = {
  width: 96,
  height: 132,
  draw(g) {
    // From back to front: the poles first, then the coat over their crossing, the head, and the
    // hat over the head.
    paint(g, 'M-4 20 L4 20 L4 62 L-4 62Z M-44 -18 L44 -18 L44 -8 L-44 -8Z', '#8a6238', '#3a2a24', 2);
    paint(g, 'M-16 -24 L16 -24 L26 36 L10 28 L0 38 L-10 28 L-26 36Z', '#e3c06a', '#3a2a24', 2.5);
    paint(g, 'O0 -38 15', '#efd68f', '#3a2a24', 2.5);
    paint(g, 'M-26 -44 L0 -64 L26 -44Z', '#b98a45', '#3a2a24', 2.5);
    write(g, '替', 0, 2, 22, '#b03a2e', { bold: true, font: SERIF });
  },
};

/**
 * Entries are functions, so an effect is made when its entry is called and not while the table is
 * built.
 */
export const STRIKES: Record<string, () => Effect> = {
  13001: () => slash('#cfe6ff', [-20]),
  13002: () => blaze(58),
  13003: () => burst('#a6ecd0'),
  13004: () => blaze(100),
  13005: () =>
    effect('texiao', 16, 1, [
      { paint: ring(80, '#d9b27a', 12), scale: { 0: 0.2, 16: 1.5 }, alpha: { 0: 100, 16: 0 } },
      { paint: light(90, '#c08a3c'), scale: { 0: 0.3, 16: 1.2 }, alpha: { 0: 90, 16: 0 } },
    ]),
  13006: () => slash('#ffd08a', [-35, 40, 0], 100),
  // The bolt reaches 200 below its middle, so at -190 its foot ends 10 below the origin. The dip
  // to 40 at frame 3 makes it flicker.
  13007: () =>
    effect('texiao', 16, 1, [
      { paint: bolt, y: { 0: -190, 16: -190 }, alpha: { 0: 100, 3: 40, 5: 100, 16: 0 } },
      { paint: light(90, '#9fd0ff'), scale: { 0: 0.4, 4: 1.1, 16: 1 }, alpha: { 0: 100, 8: 80, 16: 0 } },
    ]),
  // A quarter turn lays the upright flame on its side, and x -14 moves it left of the light as a
  // tail.
  13010: () =>
    shot([
      { paint: light(44, '#ff8a2a'), scale: { 0: 0.9, 6: 1.1, 12: 0.9 } },
      { paint: flame(46, '#fff0a8', '#f0641e'), turn: { 0: -90, 12: -90 }, x: { 0: -14, 12: -14 }, scale: { 0: 1, 6: 1.15, 12: 1 } },
    ]),
  13011: () => shot([{ paint: crescent(38, '#8fe6c4'), turn: { 0: 90, 12: 90 }, scale: { 0: 1, 6: 1.1, 12: 1 } }]),
  13020: () =>
    effect('texiao', 24, 1, [
      { paint: dome('#a9d4ff'), y: at(CHEST, 24), scale: { 0: 0.5, 6: 1.05, 24: 1 }, alpha: { 0: 0, 6: 100, 16: 90, 24: 0 } },
    ]),
  13021: () => blessing('#9af07a'),
  13022: () =>
    effect('texiao', 24, 1, [{ paint: light(300, '#ffe9a0'), scale: { 0: 0.5, 10: 1.5, 24: 1.7 }, alpha: { 0: 0, 8: 60, 24: 0 } }]),
  // The ring shrinks while the light grows, which looks like strength being gathered; the light is
  // brightest at 20, when the ring is nearly closed.
  13023: () =>
    effect('texiao', 30, 1, [
      { paint: ring(70, '#ffd36b', 8), y: at(CHEST, 30), scale: { 0: 2, 22: 0.3 }, alpha: { 0: 0, 6: 100, 22: 80, 26: 0 } },
      { paint: light(110, '#ffb347'), y: at(CHEST, 30), scale: { 0: 0.3, 24: 1.2 }, alpha: { 0: 0, 20: 90, 30: 0 } },
    ]),
  // The same dome as above, but it starts and ends at alpha 45 and keeps its size, so it can be
  // repeated without a jump.
  13031: () =>
    effect('texiao', 48, 0, [{ paint: dome('#a9d4ff'), y: at(CHEST, 48), scale: at(0.85, 48), alpha: { 0: 45, 24: 65, 48: 45 } }]),
  13032: () => licking('#fff0a8', '#f0641e'),
  13033: dizzy,
  13034: () => licking('#e9ffd0', '#8a4ad0'),
  13035: () =>
    effect('texiao', 48, 0, [
      { paint: light(110, '#ffd36b'), y: at(CHEST, 48), scale: { 0: 0.9, 24: 1.1, 48: 0.9 }, alpha: { 0: 50, 24: 80, 48: 50 } },
    ]),
  11034: () => proclaim('开战'),
  1009: embers,
  11035: () => proclaim('三英战吕布'),
  11004: () =>
    effect('texiao', 24, 0, [
      { paint: flame(30, '#fff0a8', '#f0641e'), scale: { 0: 0.9, 12: 1.05, 24: 0.9 }, turn: { 0: -4, 12: 4, 24: -4 } },
    ]),
  11101: () => burst('#ffd36b'),
  11104: () => sweep('#ff7a5c'),
  11105: () => sweep('#8fe08a'),
  11106: () => sweep('#7fb8ff'),
  1170: () => burst('#ffe08a'),
  // The rising light runs once through its 26 frames with its own tracks, beside a ring whose
  // values at 0 and 40 agree.
  1171: () =>
    together(
      blessing('#ffe08a', 90),
      effect('show loop', 40, 0, [
        { paint: ring(212, '#ffd36b', 10), scale: { 0: 0.96, 20: 1.04, 40: 0.96 }, alpha: { 0: 40, 20: 100, 40: 40 } },
      ]),
    ),
  1173: () => proclaim('援军到'),
  1174: () => proclaim('敌援到'),
  900010: () => blessing('#ffe08a', CHEST),
  // The pole of the figure ends 62 below its middle, so y -62 sets it on the ground.
  910059: () => shot([{ paint: straw, y: at(-62, 12), turn: { 0: -3, 6: 3, 12: -3 } }]),
  910060: () => blessing('#e8c66a', -50),
};
