// The pictures that an icon is put together from, by their file names: frames, marks, and what lies in them.
import type { Brush } from '../src/engine/picture.ts';
import { C, campOf, down, fade, fill, line, mix, paint, quality, round, SERIF, show, within, write } from './brush.ts';
import { portrait } from './people.ts';
import type { Recipe, Subject } from './recipe.ts';
import { draw, frame, TONES } from './things.ts';

const NIGHT = '#2a211d',
  PAPER = '#fff6e3';
/** Frames of heads count their qualities in another order. */
const HEADS = [3, 4, 2, 1, 0, 5];

function circle(g: Brush, w: number, h: number, q: number) {
  const [bright, dark] = quality(q),
    r = Math.min(w, h) / 2 - 3;
  g.beginPath();
  g.arc(w / 2, h / 2, r, 0, 7);
  fill(g, down(g, h, mix(dark, NIGHT, 0.45), mix(bright, dark, 0.6)));
  line(g, mix(dark, NIGHT, 0.5), 5);
  g.beginPath();
  g.arc(w / 2, h / 2, r - 2, 0, 7);
  line(g, bright, 3);
}
const star =
  (inner: string, edge: string): Recipe =>
  (g, w, h) =>
    within(g, 0, 0, w, h, 40, () => {
      paint(g, 'M20 2 L25 14 L38 15 L28 24 L31 37 L20 30 L9 37 L12 24 L2 15 L15 14Z', inner, edge, 3);
      paint(g, 'M20 9 L22 17 L14 22Z', fade('#ffffff', 0.55));
    });
/** A band that fades at both ends, below the stars. */
const ground =
  (colour: string): Recipe =>
  (g, w, h) => {
    const soft = g.createLinearGradient(0, 0, w, 0);
    soft.addColorStop(0, fade(colour, 0));
    soft.addColorStop(0.5, fade(colour, 0.8));
    soft.addColorStop(1, fade(colour, 0));
    g.fillStyle = soft;
    g.fillRect(0, 0, w, h);
  };
/** One character on a seal. */
const seal =
  (text: string, colour: string): Recipe =>
  (g, w, h) => {
    round(g, 1.5, 1.5, w - 3, h - 3, w * 0.2);
    fill(g, down(g, h, mix(colour, PAPER, 0.18), colour));
    line(g, PAPER, 2);
    write(g, text, w / 2, h / 2 + 0.5, h * 0.62, PAPER, { bold: true, font: SERIF });
  };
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
  paint(g, `M0 0 L${w} 0 L0 ${h}Z`, '#4a6f98', '#dfeaf2', 2);
  write(g, '限', w * 0.31, h * 0.33, h * 0.4, PAPER, { bold: true });
};
const lock: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 40, () => {
    paint(g, 'M12 20 L12 12 Q12 4 20 4 Q28 4 28 12 L28 20', null, '#3a2f2a', 6);
    paint(g, 'M12 20 L12 12 Q12 4 20 4 Q28 4 28 12 L28 20', null, '#e8dcc0', 2.5);
    paint(g, 'M7 18 L33 18 L33 37 L7 37Z', '#d9b56a', '#3a2f2a', 3);
  });
const socket: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 44, () => paint(g, 'M3 3 L41 3 L41 24 L24 41 L3 41Z', fade(NIGHT, 0.75), C.gold, 2));
const back: Recipe = (g, w, h) =>
  within(g, 0, 0, w, h, 40, () => {
    paint(g, 'O20 20 17', '#3f6b5c', PAPER, 2.5);
    paint(g, 'M28 26 Q30 14 19 13 L19 8 L9 16 L19 24 L19 19 Q24 19 22 27Z', PAPER);
  });

/** A title that players bear: its words on a plaque between clouds. */
const plaque =
  (text: string): Recipe =>
  (g, w) => {
    g.scale(w / 200, w / 200);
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

const OWN: Record<string, Recipe> = {
  touying: shadow,
  img_star1: star('#ffd24a', '#7a4a18'),
  img_star3: star('#ff7a5c', '#6d1f17'),
  img_star4: star('#d59bff', '#452a68'),
  herostarheidi: ground('#120c0a'),
  stardi: ground('#120c0a'),
  img_stardi: ground('#120c0a'),
  tx_xian: ribbon,
  art_lock: lock,
  suipian: piece,
  img_gemtips: socket,
  tx_shen: seal('神', '#b8722a'),
  tx_ling: seal('灵', '#5b4a9a'),
  tx_shenmo: camp(['魔', '#6a3a72']),
  head_job7: camp(['四', '#8a6a3f']),
  CardRet: back,
  img_zhu: seal('主', '#7a5d42'),
  img_liu: seal('刘', '#4f8a5c'),
  img_cao: seal('曹', '#4a6f98'),
  img_sun: seal('孙', '#b4483a'),
};
/** Families whose number tells a quality or camp. */
const NUMBERED: Record<string, (n: number) => Recipe> = {
  icon: (n) => (g, w, h) => frame(g, w, h, n - 1),
  headicon: (n) => (g, w, h) => frame(g, w, h, HEADS[n - 1]),
  yicon: (n) => (g, w, h) => circle(g, w, h, n - 1),
  xicon: (n) => (g, w, h) => circle(g, w, h, n - 1),
  head_job: (n) => camp(campOf(n)),
};
/** Sizes at which they are drawn: frames, the ground of the stars, all marks. */
export function sizeOf(path: string): [width: number, height: number] | undefined {
  if (!named(path)) return undefined;
  if (isTitle(path)) return [75, 24];
  if (path.endsWith('touying.png')) return [55, 13];
  if (/star\w*di\./.test(path)) return [104, 24];
  return /[a-z]icon\d?\.|\/icon\d?\./.test(path) ? [114, 114] : [40, 40];
}
const nameOf = (path: string) => path.replace(/.*\/|\.\w+$/g, '');
const isTitle = (path: string) => nameOf(path).startsWith('title_');

/** The drawing of a part of icons. */
export function named(path: string): Recipe | undefined {
  const name = nameOf(path),
    [, family = '', number] = /^(\D+)(\d?)$/.exec(name) ?? [];
  if (isTitle(path)) return plaque(name.slice(6));
  return OWN[name] ?? (path.includes('ui/') ? NUMBERED[family]?.(Number(number)) : undefined);
}
/** What a file's name says: a part of icons, a thing, or somebody. */
export function pictured(g: Brush, w: number, h: number, about: Subject, isPerson = false) {
  const { id = '', file, quality: q = -1 } = about,
    recipe = named(id),
    name = nameOf(id);
  if (file) show(g, file, 0, 0, w, h);
  else if (recipe) recipe(g, w, h, about);
  else if (isPerson) portrait(g, w, h, { ...about, id: name });
  else draw(g, name, 0, 0, w, h, TONES[q]);
}
