// Things, people, and the marks that sit on their pictures.
import type { Brush } from '../src/engine/picture.ts';
import { C, campOf, down, fade, fill, line, paint, plate, quality, round, SERIF, show, within, write } from './brush.ts';
import { tab } from './emblems.ts';
import { isFunction, medal, pictured } from './icons.ts';
import { figure, limb } from './limbs.ts';
import { portrait } from './people.ts';
import { nameOf, type Recipes } from './recipe.ts';
import * as things from './things.ts';

/**
 * A row of equal stars in the middle of the place. Each is as large as the height or its share of
 * the width allows: five in 100 by 40 are 20 wide. With none, the loop does not run.
 */
function stars(g: Brush, w: number, h: number, n: number) {
  const s = Math.min(h, w / n);
  for (let i = 0; i < n; i++)
    within(g, (w - s * n) / 2 + i * s, (h - s) / 2, s, s, 40, () =>
      paint(g, 'M20 3 L25 15 L38 16 L28 24 L31 37 L20 30 L9 37 L12 24 L2 16 L15 15Z', '#f0b93a', '#7a4a18', 2.5),
    );
}

/** What a stamp says by its name, unless its scene writes it. */
const STAMPS: readonly (readonly [RegExp, string])[] = [
  [/^un(act|goal)/i, '未达成'],
  [/nil$|null$/i, '已售罄'],
  [/sold|sell/i, '已售罄'],
  [/lock/i, '未解锁'],
  [/pass/i, '已通关'],
  [/kill|dead/i, '已击败'],
  [/act(ive|ived|ed)/i, '已激活'],
  [/comp|finish|done|goal/i, '已完成'],
  [/equip/i, '已穿戴'],
  [/placed/i, '已上阵'],
  [/buy|bought/i, '已购买'],
  [/onway/i, '进行中'],
  [/win/i, '胜'],
  [/lose|fail/i, '败'],
];
/** What is told of an empty place does not call. */
const FADED = '#7d6a55';
/** Who has lost is told from who has won before the word is read. */
const BEATEN = '#5d6f80';
const TILT = 0.14;
/**
 * The first pattern that matches wins, so their order matters: `unactive` must meet the one for
 * `un` before the one for `act`. A name that matches none, or no name, reads 已领取.
 */
const stamped = (name = '') => STAMPS.find(([words]) => words.test(name))?.[1] ?? '已领取';

/** An outline of what belongs in an empty place, or a plus, and its word. */
function awaits(g: Brush, w: number, h: number, text: string) {
  // A plus in the text asks for the plus sign instead of an outline. Whether the word still equals
  // the text tells the two apart below.
  const word = text.replace('+', '');
  const side = Math.min(w, h);
  // Room for the word is kept only in places larger than 60; in smaller ones the picture takes it
  // all and the word is left out.
  const low = word && side > 60 ? side * 0.24 : 0;
  // With a word in a place of 100, 24 are kept for it, and the picture is 46 wide and begins at
  // 27, so it stays in the middle. Without one it is 70 wide and begins at 15.
  const [x, y, own] = [(w - side) / 2 + (side * 0.3 + low) / 2, (h - side) / 2 + side * 0.12, side * 0.7 - low];
  if (word !== text) within(g, x, y, own, own, 48, () => paint(g, 'M24 10 L24 38 M10 24 L38 24', null, FADED, 5));
  else {
    g.save();
    g.globalAlpha = 0.32;
    things.draw(g, word, x, y, own, own, FADED);
    g.restore();
  }
  // A long word shrinks until it fits with a margin of 7 on both sides: in a place of 100, two
  // characters are 20 high, five are 17.2.
  const size = Math.min(side * 0.2, (side - 14) / word.length);
  if (low) write(g, word, w / 2, (h + side) / 2 - low * 0.72, size, FADED, { bold: true });
}

export const marks: Recipes = {
  picture: (g, w, h, a) => pictured(g, w, h, a),
  // Differs from `picture` only in the last argument: a name without a recipe becomes a portrait
  // and not a thing.
  face: (g, w, h, a) => pictured(g, w, h, a, true),
  slot: (g, w, h, { text = '' }) => {
    things.frame(g, w, h);
    if (text) awaits(g, w, h, text);
  },
  // For a `fun_` entry the prefix of four letters is cut off, and `tab` gets the bare name.
  item: (g, w, h, a) => (a.id && isFunction(a.id) ? tab(g, w, h, nameOf(a.id).slice(4)) : things.item(g, w, h, a)),
  skill: (g, w, h, a) => {
    things.frame(g, w, h, a.quality ?? 2);
    // The book is only a default: what is spread after it replaces it as soon as the subject has
    // an id of its own.
    things.thing(g, { id: 'book', ...a }, w * 0.14, h * 0.14, w * 0.72, h * 0.72, '#ead3a0');
  },
  letter: (g, w, h) => things.draw(g, 'letter', 0, 0, w, h),
  coin: (g, w, h, a) => things.thing(g, { id: 'ingot', ...a }, 0, 0, w, h),
  seal: (g, w, h, a) => things.seal(g, w, h, a.text ?? a.id),
  head: (g, w, h, a) => {
    if (a.id?.includes('旗')) return things.item(g, w, h, a); // a guild's
    if (a.file) {
      // The clip to round corners must end before the ring is drawn, or the outer half of its line
      // would be cut away.
      g.save();
      round(g, 0, 0, w, h, 6);
      g.clip();
      show(g, a.file, 0, 0, w, h, true);
      g.restore();
    } else portrait(g, w, h, a);
    round(g, 1.5, 1.5, w - 3, h - 3, 7);
    // Compares with undefined, because quality 0 is a real one and has its own colour.
    line(g, a.quality === undefined ? '#8a7256' : quality(a.quality)[0], 3);
  },
  figure: (g, w, h, a) => figure(g, w, h, a),
  /** Somebody who is still on his way. */
  shade: (g, w, h) => {
    figure(g, w, h, {});
    // From here on paint lands only where something is already drawn, so the rectangle turns the
    // figure into a flat shape. It would tint a background as well, so the brush must start on an
    // empty picture.
    g.globalCompositeOperation = 'source-atop';
    g.fillStyle = '#d3c3a3';
    g.fillRect(0, 0, w, h);
    // The second figure goes behind the first and is covered by it. What shows is the soft shadow
    // around its outline.
    g.globalCompositeOperation = 'destination-over'; // an edge, by which he is seen on grass, too
    g.shadowColor = fade(C.ink, 0.5);
    g.shadowBlur = 6;
    figure(g, w, h, {});
    g.shadowBlur = 0;
    g.globalCompositeOperation = 'source-over';
  },
  limb: (g, w, h, a) => limb(g, w, h, a),
  /** Frames of heads have their own colours, by the number in their names. */
  ring: (g, w, h, a) => {
    // A quality that was given goes before the number in the name; `kuang3` gives 3, and a name
    // without such a number gives 0.
    const kind = a.quality ?? Number(/kuang(\d)/.exec(a.id ?? '')?.[1] ?? 0);
    round(g, 3, 3, w - 6, h - 6, 8);
    // A 0 can mean two things: given as a quality it has that quality's colour, but as the result
    // of no number it becomes gold.
    line(g, kind || a.quality === 0 ? quality(kind)[0] : C.gold, 4);
    round(g, 6, 6, w - 12, h - 12, 6);
    line(g, fade(C.night, 0.5), 1);
  },
  /** Light between dark, with a tick: it is seen on things of every quality, and on paper. */
  select: (g, w, h) => {
    // The tick grows with the height between radius 11 and 17: at a height of 100 it is 16.
    const r = Math.max(11, Math.min(17, h * 0.16));
    round(g, 4, 4, w - 8, h - 8, 8);
    // Both lines follow the same path, so the lighter one of 4 leaves 2 of the dark one on either
    // side.
    line(g, C.night, 8);
    line(g, '#fff3d6', 4);
    if (w > 2 * h) return; // a row begins with words
    within(g, 1, 1, 2 * r, 2 * r, 40, () => {
      g.beginPath();
      g.arc(20, 20, 18, 0, 7);
      fill(g, C.accent);
      line(g, '#fff3d6', 4);
      paint(g, 'M11 20 L18 27 L29 13', null, '#fff3d6', 5);
    });
  },
  /** Around what waits to be taken. */
  glow: (g, w, h) => {
    // The faint wide line goes first and the strong narrow one over it, which leaves a soft edge
    // of 1.5 on both sides.
    for (const [inset, strength, width] of [
      [4, 0.5, 8],
      [4, 1, 5],
    ] as const) {
      round(g, inset, inset, w - 2 * inset, h - 2 * inset, 8);
      line(g, fade('#fff09a', strength), width);
    }
  },
  knot: (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => {
      paint(g, 'M20 4 L36 20 L20 36 L4 20Z', C.fold, C.edge, 2);
      paint(g, 'M20 11 L29 20 L20 29 L11 20Z', null, C.edge, 2);
    }),
  dot: (g, w, h) => {
    g.beginPath();
    g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 2, 0, 7);
    fill(g, '#e0402f');
    line(g, '#fff3e0', 2.5);
  },
  lock: (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => {
      // The whole outline of the lock in a broad pale line comes first, as a rim that sets it off
      // from the picture below.
      paint(g, 'M12 20 L12 12 Q12 4 20 4 Q28 4 28 12 L28 20 M7 18 L33 18 L33 37 L7 37Z', null, '#fff8e8', 9);
      paint(g, 'M12 20 L12 12 Q12 4 20 4 Q28 4 28 12 L28 20', null, '#4a3d36', 5);
      paint(g, 'M7 18 L33 18 L33 37 L7 37Z', '#d9b56a', '#4a3d36', 2.5);
      paint(g, 'M20 24 L20 31', null, '#4a3d36', 4);
    }),
  plus: (g, w, h) =>
    within(g, 0, 0, w, h, 48, () => {
      paint(g, 'M24 8 L24 40 M8 24 L40 24', null, '#fff8e8', 12);
      paint(g, 'M24 8 L24 40 M8 24 L40 24', null, '#8a7256', 6);
    }),
  stamp: (g, w, h, a) => {
    const text = a.text ?? stamped(a.id);
    // Goes by the word that is shown, whether it was given or found by name. 已击败 contains the
    // character too and gets the same colour.
    const colour = text.includes('败') ? BEATEN : C.accent;
    g.save();
    g.translate(w / 2, h / 2);
    g.rotate(-TILT);
    // Tilting a band lifts its ends by about 0.14 of its width in total, so its height gives way
    // by that much, and by 8 at least. At 100 by 40 the band is 26 high.
    const high = h - Math.max(8, w * TILT);
    round(g, -w / 2 + 4, -high / 2, w - 8, high, 5);
    fill(g, fade('#fff8ea', 0.88));
    line(g, colour, 3);
    // Counts at least two characters, so that a single one does not take the full width.
    write(g, text, 0, 1, Math.min(h * 0.5, (w - 14) / Math.max(2, text.length)), colour, { bold: true, font: SERIF });
    g.restore();
  },
  tag: (g, w, h, a) => {
    paint(g, `M0 0 L${w} 0 L${w - 9} ${h / 2} L${w} ${h} L0 ${h}Z`, C.accent);
    // Moved 3 to the left, since the notch of 9 at the right end takes away room there.
    write(g, a.text ?? '新', w / 2 - 3, h / 2 + 1, h * 0.62, C.light, { bold: true });
  },
  camp: (g, w, h, a) => {
    const [t, c] = campOf(a.camp);
    g.beginPath();
    g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 1.5, 0, 7);
    fill(g, c);
    line(g, '#fbeed2', 2.5);
    write(g, t, w / 2, h / 2 + 0.5, h * 0.56, '#fff6e3', { bold: true, font: SERIF });
  },
  sign: (g, w, h, a) => {
    g.beginPath();
    g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 2, 0, 7);
    fill(g, C.fold);
    line(g, C.edge, 1.5);
    write(g, a.text ?? '属', w / 2, h / 2 + 0.5, h * 0.55, C.deep, { bold: true, font: SERIF });
  },
  flag: (g, w, h, a) => {
    round(g, 1, 1, w - 2, h - 2, 5);
    fill(g, '#3f6b5c');
    line(g, '#fbeed2', 2);
    write(g, a.text ?? '阵', w / 2, h / 2 + 0.5, h * 0.56, '#fff6e3', { bold: true });
  },
  vip: (g, w, h, a) => {
    plate(g, 1, 1, w - 2, h - 2, 5);
    fill(g, down(g, h, '#f0cb78', '#c08a3c'));
    line(g, '#7a4e2c', 1.5);
    write(g, a.text ?? 'VIP', w / 2, h / 2 + 1, h * 0.56, '#5a3418', { bold: true });
  },
  medal,
  star: (g, w, h) => stars(g, w, h, 1),
  stars: (g, w, h, a) => stars(g, w, h, a.stars ?? 5),
  to: (g, w, h) => within(g, 0, 0, w, h, 40, () => paint(g, 'M4 15 L22 15 L22 7 L37 20 L22 33 L22 25 L4 25Z', C.earth, '#7a5220', 2)),
  vs: (g, w, h) => write(g, 'VS', w / 2, h / 2, Math.min(h, w * 0.64), C.accent, { bold: true, font: SERIF, outline: '#fff3dc' }),
  /** A ribbon of silk, for words that are a picture. */
  words: (g, w, h, a) => {
    const high = Math.min(h - 4, 52);
    // Spreading the text counts whole characters, also those that take two units in a string. At
    // least 1 is counted, so an empty text does not divide by zero.
    const size = Math.min(30, high * 0.62, (w - 60) / Math.max(1, [...(a.text ?? '')].length));
    // Half the ribbon's width: half the text and 34 more, but never past 16 from the edge. Four
    // characters of size 30 give 94; without a text the ribbon takes the width it can get.
    const half = a.text ? Math.min(w / 2 - 16, ([...a.text].length * size) / 2 + 34) : w / 2 - 16;
    const [x, y] = [w / 2, h / 2];
    // The sign mirrors the tail for the left and the right end. Both come before the band, which
    // covers the 12 units by which they reach under it.
    for (const s of [-1, 1])
      paint(
        g,
        `M${x + s * (half - 12)} ${y - high / 2 + 6} L${x + s * (half + 14)} ${y - high / 2 + 6} L${x + s * (half + 5)} ${y + 3} L${x + s * (half + 14)} ${y + high / 2} L${x + s * (half - 12)} ${y + high / 2}Z`,
        '#c9564a',
        C.deep,
        1.5,
      );
    round(g, x - half, y - high / 2, half * 2, high - 4, 4);
    fill(g, down(g, h, '#fff6df', '#f3dfb4'));
    line(g, C.earth, 2);
    if (a.text) write(g, a.text, x, y - 1, size, C.deep, { bold: true, font: SERIF });
  },
  nothing: (g, w, h, a) => {
    // The lowest 30 are left free for the line of text, whose middle is 16 above the edge.
    within(g, 0, 0, w, h - 30, 100, () => {
      paint(g, 'M10 84 Q30 60 46 76 Q60 50 90 84Z', fade(C.faint, 0.35));
      paint(g, 'M22 30 L78 30 L78 72 L22 72Z', C.fold, C.faint, 2);
      paint(g, 'M16 25 L84 25 L84 33 L16 33Z M16 69 L84 69 L84 77 L16 77Z', C.edge, C.faint, 2);
    });
    const { text = '暂无内容' } = a;
    // A full-width character is about as wide as its size, so the width divided by their number
    // keeps a long line inside.
    write(g, text, w / 2, h - 16, Math.min(22, w / text.length), C.soft);
  },
  cost: (g, w, h, a) => {
    const s = Math.min(36, h);
    // The picture is at most 36 wide and so ends 12 or more left of the middle. The number begins
    // 6 left of the middle and grows to the right, so the two do not meet.
    things.draw(g, a.id ?? 'ingot', w / 2 - 48, (h - s) / 2, s, s);
    write(g, a.text ?? '1280', w / 2 - 6, h / 2 + 1, 24, C.ink, { align: 'left', bold: true });
  },
};
