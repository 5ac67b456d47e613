// What a finger taps.
import type { Brush } from '../src/engine/picture.ts';
import { C, down, fade, fill, line, paint, plate, quality, round, SERIF, show, within, write } from './brush.ts';
import { emblem, medal, medallion } from './emblems.ts';
import type { Recipe, Recipes, Subject } from './recipe.ts';
import * as things from './things.ts';

/**
 * Top and foot are the two ends of the gradient that fills the plate, edge is its outer line,
 * inside the thin line drawn within it, and words the colour of the text.
 */
interface Face {
  top: string;
  foot: string;
  edge: string;
  inside: string;
  words: string;
}
/**
 * The check by satisfies keeps the literal keys, so a misspelt face fails to compile and a lookup
 * here needs no fallback.
 */
const FACES = {
  main: { top: '#c4493b', foot: '#9c3025', edge: '#6d1f17', inside: fade('#ffd9a8', 0.55), words: C.light },
  plain: { top: '#fffaf0', foot: '#efe2c8', edge: '#8a7256', inside: fade(C.edge, 0.7), words: C.ink },
  soft: { top: '#fff9ee', foot: '#f8e9d6', edge: C.accent, inside: fade(C.accent, 0.25), words: C.accent },
  /** Something to be had for nothing. */
  prize: { top: '#f7cf73', foot: '#dd9a35', edge: '#8a5a1c', inside: fade('#fff6d8', 0.7), words: '#4a2413' },
  /** Of several, the chosen one. */
  chosen: { top: '#4a3b34', foot: C.night, edge: '#8a7256', inside: fade(C.edge, 0.7), words: C.light },
  resting: { top: '#d5ccbd', foot: '#d5ccbd', edge: '#a99f90', inside: fade(C.edge, 0.7), words: '#8d8378' },
} satisfies Record<string, Face>;
/**
 * Matches words that contain 领取 unless they begin with 已: 免费领取 counts as a prize, 已领取 does not,
 * because there the thing has been taken already.
 */
const CLAIMS = /^(?!已).*领取/;
/**
 * Matches only at the start of the words, and faceOf asks for it only when the look is soft.
 */
const LEADS = /^(前往|去)/;
/** What a button says tells its face: prizes are gold wherever they are claimed, and in a row what only leads elsewhere is plain. */
function faceOf(look: 'main' | 'plain' | 'soft', { text = '', state }: Subject): Face {
  // The state goes before the words: a grey button that says 领取 must look resting, not golden.
  if (state === 'grey') return FACES.resting;
  if (look === 'plain' && state === 'on') return FACES.chosen;
  if (CLAIMS.test(text)) return FACES.prize;
  // A soft button that says 前往 turns plain, while a main one with the same words stays main.
  return FACES[look === 'soft' && LEADS.test(text) ? 'plain' : look];
}
/** What words leave free at both sides together. */
const EDGE = 20;
/**
 * Returns a recipe bound to one look. The face is chosen at each drawing, since it depends on the
 * words and state of the subject.
 */
const press =
  (look: 'main' | 'plain' | 'soft'): Recipe =>
  (g, w, h, a) => {
    const { top, foot, edge, inside, words } = faceOf(look, a);
    // The plate lays the path that the next two calls fill and line. Its inset of 1 keeps the
    // outer half of the 2 wide line inside the picture.
    plate(g, 1, 1, w - 2, h - 2, 7);
    fill(g, down(g, h, top, foot));
    line(g, edge, 2);
    plate(g, 5, 5, w - 10, h - 10, 6);
    line(g, inside, 1);
    const { text, at = w / 2, size = 26 } = a;
    // The nearer side limits the words, as they spread evenly from their middle: with w 200 and at
    // 120, the room is 2 * 80 - 20 = 140.
    if (text) write(g, text, at, h / 2 + 1, size, words, { bold: true, room: 2 * Math.min(at, w - at) - EDGE });
  };
/**
 * The path is given in a square of 48 units with its middle at 24 24, so one sign fits a disc of
 * whatever size. An arc up to 7 exceeds a full turn and closes the circle.
 */
function disc(g: Brush, w: number, h: number, ground: string, edge: string, path: string, colour: string, width = 4) {
  g.beginPath();
  g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 2, 0, 7);
  fill(g, ground);
  line(g, edge, 2);
  within(g, 0, 0, w, h, 48, () => paint(g, path, null, colour, width));
}

/**
 * Shrinks the words until they fit the width, taking a letter to be as wide as it is high: five
 * letters on a width of 80 get size 16, two get the most, 20. Their middle lies 0.55 of the size
 * above the foot, so they end close to it.
 */
function caption(g: Brush, w: number, h: number, { text, size: most = 20 }: Subject) {
  if (!text) return;
  const size = Math.min(most, w / [...text].length);
  write(g, text, w / 2, h - size * 0.55, size, '#fff6e3', { bold: true, outline: '#33231c' });
}
/** Signs on the controls of a battle, by their words. */
const KNOBS: Record<string, string> = {
  返回: 'M27 12 L15 24 L27 36 M16 24 L37 24',
  放弃: 'M15 38 L15 11 L35 14 L30 20 L35 27 L15 25',
  状态: 'M24 10 L36 15 Q36 32 24 38 Q12 32 12 15Z M24 18 L24 29',
  暂停: 'M18 13 L18 35 M30 13 L30 35',
  继续: 'M18 13 L35 24 L18 35Z',
  跳过: 'M11 14 L21 24 L11 34 M22 14 L32 24 L22 34 M38 14 L38 34',
};

/**
 * The keys are the names of looks. art.ts puts them into one map with the recipes of other modules
 * and throws if a name occurs twice, so a new key must be unique there too.
 */
export const buttons: Recipes = {
  main: press('main'),
  plain: press('plain'),
  soft: press('soft'),
  door: (g, w, h, a) => {
    round(g, 1, 1, w - 2, h - 2, 8);
    fill(g, down(g, h, '#fffaf0', '#f1e5cc'));
    line(g, C.edge, 1.5);
    emblem(g, (w - 52) / 2, 6, 52, a.text ?? a.id);
    // Fits the words into the width less 8: five letters on 108 get size 20 instead of 22. The 1
    // in Math.max avoids a division by zero when there is no text.
    write(g, a.text ?? '', w / 2, h - 18, Math.min(a.size ?? 22, (w - 8) / Math.max(1, (a.text ?? '').length)), C.ink, { bold: true });
  },
  /** A door that lies on a landscape: a medal with its name below. */
  badge: (g, w, h, a) => {
    // The medal leaves 12 below it, less than a caption of full size needs, so the name overlaps
    // its lower rim and must be drawn after it.
    const side = Math.min(w, h - 12);
    if (a.file) show(g, a.file, (w - side) / 2, 0, side, side);
    else medallion(g, (w - side) / 2, 0, side, a.text ?? a.id);
    caption(g, w, h, a);
  },
  /** The same medal for what steers a battle. */
  knob: (g, w, h, a) => {
    const side = Math.min(w, h - 12);
    // Words without a sign of their own give an empty medal, still with its caption.
    const sign = KNOBS[a.text ?? ''];
    medal(g, (w - side) / 2, 0, side);
    if (sign) within(g, w / 2 - side * 0.37, side * 0.11, side * 0.74, side * 0.74, 48, () => paint(g, sign, null, '#ffe9b8', 4));
    caption(g, w, h, a);
  },
  /** The name below a medal, or the words on a button, where they are a picture. */
  caption: (g, w, h, { text = '' }) =>
    write(g, text, w / 2, h / 2 + 1, Math.min(30, h * 0.77), '#fff6e3', { bold: true, outline: '#5a1c14' }),
  /** A ring of light around a medal. */
  halo: (g, w, h) => {
    g.beginPath();
    g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 3, 0, 7);
    line(g, '#7be08f', 5);
  },
  /** Words about what stands to its right. */
  callout: (g, w, h) => {
    // The body ends 14 before the right side, and the pointer fills that gap up to w - 1. The
    // height should be at least 48, or the pointer, 10 above and below the middle, runs into the
    // round corners.
    const right = w - 14;
    const middle = h / 2;
    paint(
      g,
      `M14 2 L${right - 12} 2 Q${right} 2 ${right} 14 L${right} ${middle - 10} L${w - 1} ${middle} L${right} ${middle + 10} L${right} ${h - 14} ` +
        `Q${right} ${h - 2} ${right - 12} ${h - 2} L14 ${h - 2} Q2 ${h - 2} 2 ${h - 14} L2 14 Q2 2 14 2Z`,
      down(g, h, '#fffaf0', '#f6e9cd'),
      '#8a7256',
      2,
    );
  },
  help: (g, w, h) => {
    g.beginPath();
    g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 3, 0, 7);
    fill(g, '#fdf4e0');
    line(g, '#8a7256', 2);
    write(g, '?', w / 2, h / 2 + 1, Math.min(w, h) * 0.6, '#7a5d42', { bold: true, font: SERIF });
  },
  /** A cross, which an eighth of a turn makes a plus. */
  fold: (g, w, h) => disc(g, w, h, '#5a3e32', C.gold, 'M17 17 L31 31 M31 17 L17 31', C.light),
  close: (g, w, h) => disc(g, w, h, C.accent, '#f6dfb6', 'M16 16 L32 32 M32 16 L16 32', C.light),
  back: (g, w, h) => disc(g, w, h, '#4a3d36', '#cdb98f', 'M28 14 L18 24 L28 34', C.light),
  prev: (g, w, h) =>
    within(g, 0, 0, w, h, 48, () => {
      // The same path twice: the wide pale stroke must come first, so that 2 units of it stay
      // visible on both sides of the brown one.
      paint(g, 'M31 6 L13 24 L31 42', null, '#fff8e8', 9);
      paint(g, 'M31 6 L13 24 L31 42', null, '#8a5a3c', 5);
    }),
  next: (g, w, h) =>
    within(g, 0, 0, w, h, 48, () => {
      // The arrow of prev mirrored about 24: 31 becomes 17 and 13 becomes 35.
      paint(g, 'M17 6 L35 24 L17 42', null, '#fff8e8', 9);
      paint(g, 'M17 6 L35 24 L17 42', null, '#8a5a3c', 5);
    }),
  // Quality counts from 1 here but the palette from 0, hence q - 1. Zero or a missing quality
  // gives the golden brown.
  chest: (g, w, h, { quality: q }) => things.draw(g, 'chest', 0, 0, w, h, q ? quality(q - 1)[0] : '#d9a85a'),
  less: (g, w, h) => disc(g, w, h, '#fffaf0', '#8a7256', 'M15 24 L33 24', C.ink, 5),
  // A marked or low one, under 30, gets a bare chevron in a square of 24 units, as a plus in a
  // disc would be too small to read.
  more: (g, w, h, a) =>
    a.mark || h < 30
      ? within(g, 0, 0, w, h, 24, () => {
          paint(g, 'M4 8 L12 16 L20 8', null, '#fff8e8', 7);
          paint(g, 'M4 8 L12 16 L20 8', null, C.accent, 4);
        })
      : disc(g, w, h, '#fffaf0', '#8a7256', 'M15 24 L33 24 M24 15 L24 33', C.ink, 5),
  down: (g, w, h) => disc(g, w, h, '#fffaf0', '#8a7256', 'M15 20 L24 30 L33 20', C.ink, 4),
  tab: (g, w, h, a) => {
    // Without the state on, a tab has no ground at all, just its words in the soft colour.
    if (a.state === 'on') {
      plate(g, 2, 2, w - 4, h - 4, 6);
      fill(g, down(g, h, '#4a3b34', C.night));
      g.fillStyle = C.accent;
      g.fillRect(w / 2 - 18, h - 9, 36, 3);
    }
    // Counts whole characters rather than code units: five on a width of 110 get size 20. An empty
    // text counts as one.
    write(
      g,
      a.text ?? '',
      a.at ?? w / 2,
      h / 2,
      Math.min(a.size ?? 25, (w - 10) / Math.max(1, [...(a.text ?? '')].length)),
      a.state === 'on' ? C.light : C.soft,
      { bold: true },
    );
  },
  navtab: (g, w, h, a) => {
    if (a.state === 'on') {
      plate(g, 4, 2, w - 8, h - 4, 7);
      fill(g, down(g, h, '#fdf4e0', '#ead9b8'));
      line(g, C.gold, 2);
    }
    // Unlike in tab, the words stay in the middle even if the subject gives a place for them.
    write(
      g,
      a.text ?? '',
      w / 2,
      h / 2,
      Math.min(a.size ?? 26, (w - 14) / Math.max(1, [...(a.text ?? '')].length)),
      a.state === 'on' ? C.deep : '#d9c7a2',
      { bold: true, font: SERIF },
    );
  },
};
