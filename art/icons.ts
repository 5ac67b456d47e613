// The pictures that an icon is put together from, by their file names: frames, marks, and what lies in them.
import type { Brush } from '../src/engine/picture.ts';
import { C, campOf, down, fade, fill, line, mix, paint, quality, round, SERIF, show, within, write } from './brush.ts';
import { emblem, medallion } from './emblems.ts';
import { die, egg } from './luck.ts';
import { portrait } from './people.ts';
import { nameOf, type Recipe, type Subject } from './recipe.ts';
import { draw, drawFile, frame, toneOf } from './things.ts';

/**
 * Serves as the dark end of the mixes below: rims and shaded edges are the main colour pulled
 * towards it, so one change here shifts them together.
 */
const NIGHT = '#2a211d';
const PAPER = '#fff6e3';
/** Frames of heads count their qualities in another order. */
const HEADS = [3, 4, 2, 1, 0, 5];

/**
 * Makes a recipe from an emblem's name. Only the width is handed on, so the emblem starts at the
 * upper left corner and the height of the place plays no part.
 */
const of =
  (name: string): Recipe =>
  (g, w) =>
    emblem(g, 0, 0, w, name);
/**
 * A round frame in the two colours of a quality. NUMBERED uses it for `yicon` and `xicon`, with
 * the number in the name less one.
 */
function circle(g: Brush, w: number, h: number, q: number) {
  const [bright, dark] = quality(q);
  // The margin of 3 holds the outer half of the rim, which is 5 wide. In a place of 114 by 114 the
  // radius is 54, and the rim ends at 56.5 of 57.
  const r = Math.min(w, h) / 2 - 3;
  g.beginPath();
  // An end angle of 7 is more than a full turn of about 6.28, and the canvas then draws the whole
  // circle. The other round marks rely on this too.
  g.arc(w / 2, h / 2, r, 0, 7);
  fill(g, down(g, h, mix(dark, NIGHT, 0.45), mix(bright, dark, 0.6)));
  line(g, mix(dark, NIGHT, 0.5), 5);
  g.beginPath();
  g.arc(w / 2, h / 2, r - 2, 0, 7);
  // Comes after the dark rim and 2 further in, so it covers the rim's inner part and leaves a dark
  // edge outside.
  line(g, bright, 3);
}
const star =
  (inner: string, edge: string): Recipe =>
  (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => {
      // The path is written for a space of 40 by 40, which `within` lays over the place. The
      // numbers in it are therefore no pixels.
      paint(g, 'M20 2 L25 14 L38 15 L28 24 L31 37 L20 30 L9 37 L12 24 L2 15 L15 14Z', inner, edge, 3);
      paint(g, 'M20 9 L22 17 L14 22Z', fade('#ffffff', 0.55));
    });
const rising =
  (colour: string): Recipe =>
  (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => paint(g, 'M20 4 L35 21 L26 21 L26 36 L14 36 L14 21 L5 21Z', colour, mix(colour, NIGHT, 0.5), 2));
const falling =
  (colour: string): Recipe =>
  (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => paint(g, 'M20 36 L5 19 L14 19 L14 4 L26 4 L26 19 L35 19Z', colour, mix(colour, NIGHT, 0.5), 2));
/** A band that fades at both ends, below the stars. */
const ground =
  (colour: string): Recipe =>
  (g, w, h) => {
    const soft = g.createLinearGradient(0, 0, w, 0);
    // The ends are the same colour at strength 0, not plain `transparent`. A canvas mixes colour
    // and strength separately, so transparent black would make the band murky towards its ends.
    soft.addColorStop(0, fade(colour, 0));
    soft.addColorStop(0.5, fade(colour, 0.8));
    soft.addColorStop(1, fade(colour, 0));
    g.fillStyle = soft;
    g.fillRect(0, 0, w, h);
  };
/** The same at the foot of a round frame. */
const segment: Recipe = (g, w, h, about) => {
  // A clip can only be narrowed, never widened again, so it has to be undone by the restore after
  // the band is drawn.
  g.save();
  g.beginPath();
  // The centre lies 1.1 heights above the place and the radius is 2.1 heights, so the arc touches
  // the lower edge exactly in the middle. At 104 by 24 the centre is at y = -26.4 with radius
  // 50.4, and at the top the band is cut about 43 to each side of the middle.
  g.arc(w / 2, -1.1 * h, 2.1 * h, 0, 2 * Math.PI);
  g.clip();
  ground('#120c0a')(g, w, h, about);
  g.restore();
};
/** One character on a seal. */
const seal =
  (text: string, colour: string): Recipe =>
  (g, w, h) => {
    round(g, 1.5, 1.5, w - 3, h - 3, w * 0.2);
    fill(g, down(g, h, mix(colour, PAPER, 0.18), colour));
    line(g, PAPER, 2);
    // The size of the writing follows the height alone, which suits one character. A longer text
    // needs `plaque` or `best`.
    write(g, text, w / 2, h / 2 + 0.5, h * 0.62, PAPER, { bold: true, font: SERIF });
  };
/**
 * Takes the pair of character and colour as `campOf` returns it, so the numbered families can pass
 * that result straight in. OWN writes the same pair by hand where a name has no number that fits.
 */
const camp =
  ([text, colour]: readonly [string, string]): Recipe =>
  (g, w, h) => {
    g.beginPath();
    g.arc(w / 2, h / 2, Math.min(w, h) / 2 - 2, 0, 7);
    fill(g, down(g, h, mix(colour, PAPER, 0.2), colour));
    line(g, '#fbeed2', 2.5);
    write(g, text, w / 2, h / 2 + 0.5, h * 0.56, PAPER, { bold: true, font: SERIF });
  };
/** A torn piece: two parts of a jade ring. */
const piece: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 40, () => {
    paint(g, 'M6 8 L24 4 L20 16 L27 22 L19 36 L5 30Z', '#f3d48a', '#4a3318', 3);
    paint(g, 'M29 7 L36 12 L35 29 L25 35 L32 22 L25 16Z', '#d9a23f', '#4a3318', 3);
  });
const ribbon: Recipe = (g, w, h) => {
  // This path is built from the real width and height, not in a space of 40, so that the triangle
  // fills the upper left corner of a place of any shape.
  paint(g, `M0 0 L${w} 0 L0 ${h}Z`, '#4a6f98', '#dfeaf2', 2);
  // About a third of the way in and down is the middle of the triangle's surface, where a
  // character has the most room.
  write(g, '限', w * 0.31, h * 0.33, h * 0.4, PAPER, { bold: true });
};
const lock: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 40, () => {
    paint(g, 'M12 20 L12 12 Q12 4 20 4 Q28 4 28 12 L28 20', null, '#3a2f2a', 6);
    // The same bow again, thinner: 2.5 of light over 6 of dark leaves a dark edge of 1.75 on both
    // sides.
    paint(g, 'M12 20 L12 12 Q12 4 20 4 Q28 4 28 12 L28 20', null, '#e8dcc0', 2.5);
    // The body comes last because the bow runs down to 20 and the body begins at 18, which hides
    // the open ends of the bow.
    paint(g, 'M7 18 L33 18 L33 37 L7 37Z', '#d9b56a', '#3a2f2a', 3);
  });
const socket: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 44, () => paint(g, 'M3 3 L41 3 L41 24 L24 41 L3 41Z', fade(NIGHT, 0.75), C.gold, 2));
const back: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 40, () => {
    // For `paint`, an O stands for a circle: its middle, x and y, and then its radius.
    paint(g, 'O20 20 17', '#3f6b5c', PAPER, 2.5);
    paint(g, 'M28 26 Q30 14 19 13 L19 8 L9 16 L19 24 L19 19 Q24 19 22 27Z', PAPER);
  });

/** A title that players bear: its words on a plaque between clouds. */
const plaque =
  (text: string): Recipe =>
  (g, w) => {
    // Drawn for a width of 200 and about 64 high, and scaled by the width only. The sizes 138 by
    // 44 and 75 by 24 in `sizeOf` keep this shape; a flatter place would cut the plaque off below.
    g.scale(w / 200, w / 200);
    // Both clouds are one path and come before the board, which covers their inner ends from x =
    // 24 to 176.
    paint(g, 'M4 32 Q14 6 34 12 L34 52 Q14 58 4 32Z M196 32 Q186 6 166 12 L166 52 Q186 58 196 32Z', C.accent, C.gold, 3);
    round(g, 24, 4, 152, 56, 12);
    fill(g, down(g, 64, mix(C.deep, C.accent, 0.6), C.deep));
    line(g, C.gold, 4);
    write(g, text, 100, 33, 34, '#ffe7a8', { bold: true, font: SERIF });
  };
const shadow: Recipe = (g, w, h) => {
  g.beginPath();
  g.ellipse(w / 2, h / 2, w / 2 - 2, h / 2 - 2, 0, 0, 7);
  fill(g, 'rgba(58,44,39,.3)');
};
/** Points to the upper left. */
const hand: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 100, () => {
    // These three steps work on a point from the last to the first: (50, 50) becomes the origin,
    // the hand is turned by 0.61, about 35 degrees against the clock, and then set down at (32,
    // 38). The fingertip at (47, 5) so lands near (4, 3), in the corner it points to. In another
    // order it would swing out of the place.
    g.translate(32, 38);
    g.rotate(-0.61);
    g.translate(-50, -50);
    // The sleeve goes first, so that the wrist, which reaches down to 92, lies over its upper edge
    // at 88.
    paint(g, 'M42 88 L88 88 L90 118 L40 118Z', C.accent, NIGHT, 4);
    paint(
      g,
      'M40 54 L40 14 Q40 5 47 5 Q54 5 54 14 L54 42 Q57 37 62 38 Q67 39 68 45 Q71 40 76 42 Q80 44 80 50 Q84 47 88 50 Q91 53 90 60 L87 80 Q86 88 82 92 L48 92 Q44 84 34 76 L20 62 Q16 55 22 52 Q27 50 32 55Z',
      '#fbe3c6',
      NIGHT,
      4,
    );
    paint(g, 'M54 42 L54 58 M68 45 L68 58 M80 50 L80 60', null, fade(NIGHT, 0.55), 3);
  });
/** A circle of light that spreads from a finger's tip. */
const ripple: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 100, () => {
    paint(g, 'O50 50 44', fade('#ffe9a8', 0.18), fade('#ffd35a', 0.5), 9);
    paint(g, 'O50 50 44', null, '#fff6d8', 3);
  });

/** For the first three of a board. */
export const medal: Recipe = (g, w, h, a) => {
  // Without a rank it is the first. OWN calls this with a fixed rank for `1st`, `2nd` and `3rd`.
  const n = a.rank ?? 1;
  const c = ['#dba648', '#aab2b8', '#c08250'][n - 1];
  // Ranks other than 1 to 3 find no colour, and nothing is drawn at all, not even the ribbons.
  if (!c) return;
  within(g, 0, 0, w, h, 60, () => {
    // The ribbons are painted before the disc, which hides their upper ends.
    paint(g, 'M16 34 L8 56 L20 52 L28 60 L32 40Z M44 34 L52 56 L40 52 L32 60 L28 40Z', C.accent, '#6d1f17', 1.5);
    paint(g, 'O30 25 21', c, mix(c, '#3a2417', 0.5), 2.5);
    paint(g, 'O30 25 15', null, fade('#fff8e8', 0.8), 1.5);
    write(g, String(n), 30, 26, 24, '#fff8e8', { bold: true, font: SERIF, outline: mix(c, '#3a2417', 0.6) });
  });
};
/** What belongs into an empty place, faintly. */
const GEAR = ['剑', '铠甲', '战靴', '头盔', '玉佩', '戒指'];
const outline =
  (thing: string): Recipe =>
  (g, w, h) => {
    // The strength is set on the brush itself, so it holds for whatever `draw` paints, however
    // many strokes that takes.
    g.globalAlpha = 0.35;
    draw(g, thing, w * 0.15, h * 0.15, w * 0.7, h * 0.7);
  };
/** A band with a word for the quality. */
const grade =
  (q: number): Recipe =>
  (g, w, h) => {
    const [bright, dark] = quality(q);
    // No wider than 2.6 heights, so the band keeps its shape in a long place and stands at its
    // left. The 104 by 40 from `sizeOf` is exactly this shape.
    const wide = Math.min(w, h * 2.6);
    round(g, 1, h * 0.15, wide - 2, h * 0.7, h * 0.35);
    fill(g, down(g, h, mix(bright, dark, 0.4), dark));
    line(g, PAPER, 1.5);
    // Counts from 0, so `img_tipspz1` reads 良品. A number outside the seven words, such as the -1
    // of a name without digits, reads 凡品.
    write(g, ['良品', '精品', '珍品', '绝品', '神品', '圣品', '仙品'][q] ?? '凡品', wide / 2, h / 2 + 1, h * 0.42, PAPER, {
      bold: true,
      font: SERIF,
    });
  };

/** Health, attack, defence, speed; all others have a knot. */
const SIGNS = [
  ['M20 35 L5 19 Q1 9 11 6 Q18 5 20 12 Q22 5 29 6 Q39 9 35 19Z', '#c9493d'],
  ['M7 33 L11 25 L29 5 L35 5 L35 11 L16 29 Z M5 25 L15 35 M4 36 L9 31', '#aab6bd'],
  ['M20 4 L34 9 Q35 28 20 37 Q5 28 6 9Z', '#5d87ad'],
  ['M13 4 L24 4 L24 22 Q36 24 36 34 L11 34Z', '#b98a45'],
] as const;
const sign =
  (n: number): Recipe =>
  (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => {
      // Signs count from 1. With 5 or more, or with 0 from a name that has no digits, the lookup
      // finds nothing and the knot is taken.
      const [path, colour] = SIGNS[n - 1] ?? ['M20 4 L36 20 L20 36 L4 20Z M20 12 L28 20 L20 28 L12 20Z', '#8a9a6a'];
      paint(g, path, colour, '#3a2c27', 2.4);
    });
/** Two swords that cross. */
const swords: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 40, () =>
    paint(g, 'M4 5 L9 5 L33 31 L30 34Z M36 5 L31 5 L7 31 L10 34Z M25 34 L35 24 M5 24 L15 34', '#d5dcdf', '#3a2c27', 2.2),
  );

/** Stands before a line that is in force, or is not. */
const bullet =
  (colour: string): Recipe =>
  (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => paint(g, 'M20 3 L37 20 L20 37 L3 20Z', colour));
/** For who did most in a fight. */
const best =
  (text: string, colour: string): Recipe =>
  (g, w, h) => {
    // The height of the band follows the width and stays in the middle: at 54 by 34 it is about 26
    // high, with 4 free above and below.
    round(g, 1, h / 2 - w * 0.24, w - 2, w * 0.48, 4);
    fill(g, colour);
    write(g, text, w / 2, h / 2 + 1, w * 0.36, PAPER, { bold: true });
  };
const times =
  (n: number): Recipe =>
  (g, w, h) =>
    write(g, `×${n}`, w / 2, h / 2, h * 0.7, '#ffe9b8', { bold: true });

/**
 * Drawings for a whole name. They go before the families in NUMBERED, which is how `head_job7` and
 * `head_job9` get a character of their own although `head_job` is a family there.
 */
const OWN: Record<string, Recipe> = {
  img_zhanli: swords,
  img_yuanbao: (g, w, h) => draw(g, '元宝', 0, 0, w, h),
  img_yindao_shou: hand,
  img_yindao_guangquan1: ripple,
  touying: shadow,
  img_sheng: seal('胜', C.accent),
  xiangou0: seal('限', '#6a6f76'),
  xiangou1: seal('壹', C.accent),
  xiangou2: seal('贰', C.accent),
  tx_myxg: plaque('每月限购'),
  tx_yjjh: plaque('永久激活'),
  mvp: best('MVP', C.accent),
  svp: best('SVP', '#6a7a8c'),
  img_tongji1: sign(2),
  img_tongji2: sign(1),
  img_tongji3: sign(3),
  '2times': times(2),
  '4times': times(4),
  img_bai: seal('败', '#6a6f76'),
  tx_jjc: seal('竞', '#b8722a'),
  tx_gjs: seal('冠', C.accent),
  tx_qc: seal('友', '#4f8a5c'),
  tx_tt: seal('梯', '#4a6f98'),
  upjiantou1: rising('#3f9a5a'),
  jt_up2: rising('#3b7fc4'),
  img_downjt2: falling(C.accent),
  tipsdian1: bullet('#b9ad99'),
  tipsdian2: bullet('#4bae79'),
  tongjidi1: ground(C.gold),
  tx_wanmei: seal('满', C.accent),
  tx_jizhi: seal('极', '#5b4a9a'),
  '1st': (g, w, h) => medal(g, w, h, { rank: 1 }),
  '2nd': (g, w, h) => medal(g, w, h, { rank: 2 }),
  '3rd': (g, w, h) => medal(g, w, h, { rank: 3 }),
  img_star: star('#ffd24a', '#7a4a18'),
  img_star2: star('#ff7a5c', '#6d1f17'),
  img_star6: star('#cbbfa8', '#8f8470'),
  img_star7: star('#d59bff', '#452a68'),
  img_star1: star('#ffd24a', '#7a4a18'),
  img_star3: star('#ff7a5c', '#6d1f17'),
  img_star4: star('#d59bff', '#452a68'),
  herostarheidi: ground('#120c0a'),
  stardi: ground('#120c0a'),
  img_stardi: segment,
  tx_xian: ribbon,
  art_lock: lock,
  suipian: piece,
  img_gemtips: socket,
  img_fjtips: seal('副', '#4a6f98'),
  img_jbtips: seal('绊', '#b4483a'),
  img_zhuzhantip: seal('助', '#4f8a5c'),
  tongyu_label: seal('统', '#b8722a'),
  tx_shen: seal('神', '#b8722a'),
  tx_ling: seal('灵', '#5b4a9a'),
  tx_shenmo: of('阴阳'),
  head_job7: camp(['四', '#8a6a3f']),
  head_job9: camp(['全', '#7a5d42']),
  img_ta1: camp(['坦', '#3b74b0']),
  img_tan: camp(['坦', '#3b74b0']),
  img_zhan1: camp(['战', '#b0432f']),
  img_zhan: camp(['战', '#b0432f']),
  img_fa1: camp(['法', '#5b4a9a']),
  img_fa: camp(['法', '#5b4a9a']),
  img_fu1: camp(['辅', '#3f8a55']),
  img_fu: camp(['辅', '#3f8a55']),
  CardRet: back,
  img_zhu: seal('主', '#7a5d42'),
  img_liu: seal('青', '#4f8a5c'),
  img_cao: seal('赤', '#b4483a'),
  img_sun: seal('玄', '#4a5168'),
  ly_xianzhirenshu: seal('限', '#8a6a3f'),
  ly_jinyongzhugong: seal('禁', '#b4483a'),
  ly_fushang: seal('伤', '#6a4a9a'),
  img_shangdian: of('stall'),
  img_buji: of('jar'),
  img_jiuguan: of('gourd'),
  icon_xuelian: of('flower'),
};
/** Statuses and commands are one character on a seal, `debuff_灼`: its colour tells what they do. */
const SEALS: Record<string, string> = {
  buff: '#3f8a55',
  debuff: C.accent,
  control: '#6a4a9a',
  ward: '#3b74b0',
  art: '#8a5a2c',
  sart: '#8a5a2c',
};
/** How the game becomes a favourite: the menu, the mark, the list, the reward. */
const FAVOURITE = ['cog', 'star', 'tasks', 'gift'];
/** Families whose number tells a quality, a camp or a step. */
const NUMBERED: Record<string, (n: number) => Recipe> = {
  // Names count from 1 and qualities from 0, so `icon1` has quality 0. The families differ in
  // this: `img_pinzhi` below takes its number as it is.
  icon: (n) => (g, w, h) => frame(g, w, h, n - 1),
  // The number is looked up in HEADS instead of being lowered by one: `headicon1` has quality 3
  // and `headicon5` has quality 0.
  headicon: (n) => (g, w, h) => frame(g, w, h, HEADS[n - 1]),
  img_attr: sign,
  tx_attr: sign,
  // Numbers above 5 are given as -1, outside the qualities that count from 0.
  zxicon: (n) => (g, w, h) => frame(g, w, h, n > 5 ? -1 : n - 1),
  buwei: (n) => outline(GEAR[n - 1] ?? '剑'),
  img_tipspz: (n) => grade(n - 1),
  img_pinzhi: (n) => (g, w, h) => frame(g, w, h, n),
  yicon: (n) => (g, w, h) => circle(g, w, h, n - 1),
  xicon: (n) => (g, w, h) => circle(g, w, h, n - 1),
  head_job: (n) => camp(campOf(n)),
  img_job: (n) => camp(campOf(n)),
  // The emblem is a square as high as the place, set in the middle: at 300 by 240 it begins at x =
  // 30.
  img_bz: (n) => (g, w, h) => emblem(g, (w - h) / 2, 0, h, FAVOURITE[n - 1]),
  touzi: die,
  egg: egg('#fff3c4', '#d99a34', C.accent),
  ColorEgg: egg('#f6e6ff', '#8d6cc0', '#3f9a8a'),
};
/** Sizes at which they are drawn: frames, the ground of the stars, all marks. */
export function sizeOf(path: string): [width: number, height: number] | undefined {
  // A name without a drawing has no size either. This must stay first, since the last line below
  // would give 40 by 40 to any path.
  if (!named(path)) return undefined;
  if (isTitle(path)) return [75, 24];
  if (isFunction(path)) return [100, 100];
  if (/tx_(myxg|yjjh)/.test(path)) return [138, 44];
  if (/[ms]vp\.png$/.test(path)) return [54, 34];
  if (path.endsWith('touying.png')) return [55, 13];
  if (path.includes('img_yindao_')) return [70, 70];
  if (path.includes('img_bz')) return [300, 240];
  if (path.includes('img_tipspz')) return [104, 40];
  // Catches `stardi`, `img_stardi` and `herostarheidi`, the grounds that lie below a row of stars.
  // It looks for the dot of the file's ending, so a bare name would not match.
  if (/star\w*di\./.test(path)) return [104, 24];
  // Frames are large: `yicon3.png` or `ui/icon2.png` gives 114. At most one digit may follow, and
  // `icon_xuelian.png` is a mark of 40 because no dot comes after the word.
  return /[a-z]icon\d?\.|\/icon\d?\./.test(path) ? [114, 114] : [40, 40];
}
const isTitle = (path: string) => nameOf(path).startsWith('title_');
/**
 * Also asked by the marks, which draw such an entry as a tab instead of an item.
 */
export const isFunction = (path: string) => nameOf(path).startsWith('fun_');

/** The drawing of a part of icons. */
export function named(path: string): Recipe | undefined {
  const name = nameOf(path);
  // Splits a name such as `yicon3` into `yicon` and `3`. A name with digits anywhere but at its
  // end does not match, and the family stays empty; `2times` is therefore found only in OWN.
  const [, family = '', number] = /^(\D+)(\d*)$/.exec(name) ?? [];
  // The last part must be a single character outside plain ASCII. So `debuff_灼` is a seal, while
  // `buff_a` is not and goes on to the tables.
  const [, kind = '', signed] = /^([a-z]+)_([^ -~])$/.exec(name) ?? [];
  // The prefixes are cut off by their length, 6 for `title_` and 4 for `fun_`. The rest is what is
  // written or drawn, so a changed prefix needs a changed number.
  if (isTitle(path)) return plaque(name.slice(6));
  if (signed && SEALS[kind]) return seal(signed, SEALS[kind]);
  if (isFunction(path)) return (g, w) => medallion(g, 0, 0, w, name.slice(4));
  // Families count only for paths with `ui/` in them, so that a numbered picture from elsewhere is
  // not taken for a frame. A name without digits gives the number 0.
  return OWN[name] ?? (path.includes('ui/') ? NUMBERED[family]?.(Number(number)) : undefined);
}
/** What a file's name says: a part of icons, a thing, or somebody. */
export function pictured(g: Brush, w: number, h: number, about: Subject, isPerson = false) {
  const { id = '', file, quality: q = -1 } = about;
  const recipe = named(id);
  const name = nameOf(id);
  // The first that applies is drawn: a file that was given, a recipe for the name, a portrait if a
  // person is meant, and else the thing of that name. A recipe thus wins even where a person was
  // asked for.
  if (file) show(g, file, 0, 0, w, h);
  else if (recipe) recipe(g, w, h, about);
  else if (isPerson) portrait(g, w, h, { ...about, id: name });
  else drawFile(g, name, 0, 0, w, h, toneOf(name, q));
}
