// Fonts whose letters are pictures, such as the numbers of a fight.
import { type Bitmap, device } from './device.ts';
import type { Picture } from './picture.ts';
import type { Align } from './text.ts';

interface Letter {
  x: number;
  y: number;
  width: number;
  height: number;
  xoffset: number;
  yoffset: number;
  xadvance: number;
}
interface BitmapFont {
  lineHeight: number;
  letters: ReadonlyMap<string, Letter>;
  page: Bitmap;
}
const fields = (line: string) =>
  Object.fromEntries([...line.matchAll(/(\w+)\s*=\s*"?(-?\d+)/g)].map(([, key, value]) => [key, Number(value)]));

/** Both forms of the file have a line for each letter, with the same names. */
function readFont(source: string, page: Bitmap): BitmapFont {
  const letters = [...source.matchAll(/\bchar\s((?:"[^"]*"|[^\n">])+)/g)].flatMap(([, line = '']) => {
    const { id = 0, x = 0, y = 0, width = 0, height = 0, xoffset = 0, yoffset = 0, xadvance = width } = fields(line);
    return id < 0 ? [] : [[String.fromCodePoint(id), { x, y, width, height, xoffset, yoffset, xadvance }] as const]; // -1 stands for all that it lacks
  });
  return { lineHeight: fields(/\bcommon\s[^\n>]+/.exec(source)?.[0] ?? '').lineHeight ?? 1, letters: new Map(letters), page };
}

interface Kept {
  font?: BitmapFont;
  /** Those who are told once it is there. */
  waiting: Set<() => void>;
}
const fonts = new Map<string, Kept>();

/** The font, if it is there; else it is asked for, and `loaded` runs once it has come. */
export function bitmapFont(name: string, loaded: () => void): BitmapFont | undefined {
  let kept = fonts.get(name);
  if (!kept) {
    kept = { waiting: new Set() };
    fonts.set(name, kept);
    load(name, kept);
  }
  if (!kept.font) kept.waiting.add(loaded);
  return kept.font;
}
function load(name: string, kept: Kept) {
  const { loader } = device;
  loader.load(`bitmapFont/${name}.fnt`, 'text', (source) => {
    const file = /\bfile\s*=\s*"([^"]+)"/.exec(source ?? '')?.[1];
    if (!source || !file) return;
    loader.load(`bitmapFont/${file}`, 'picture', (page) => {
      if (!page) return;
      kept.font = readFont(source, page);
      for (const tell of kept.waiting) tell();
      kept.waiting.clear();
    });
  });
}

export const widthIn = ({ letters }: BitmapFont, text: string) => [...text].reduce((w, c) => w + (letters.get(c)?.xadvance ?? 0), 0);

/** A text in the middle of its height; letters that the font lacks leave no gap. */
export function written(font: BitmapFont, text: string, width: number, height: number, align: Align): Picture {
  const { letters, lineHeight, page } = font;
  const scale = Math.min(1, height / lineHeight);
  const free = width - widthIn(font, text) * scale;
  return {
    key: `${text} ${width} ${height} ${align} ${lineHeight} ${letters.size}`,
    width,
    height,
    margin: 0,
    draw(g) {
      if (!(page instanceof ImageBitmap)) return;
      g.translate({ left: 0, center: free / 2, right: free }[align], (height - lineHeight * scale) / 2);
      g.scale(scale, scale);
      let x = 0;
      for (const { x: from, y, width: w, height: h, xoffset, yoffset, xadvance } of [...text].flatMap((c) => letters.get(c) ?? [])) {
        if (w && h) g.drawImage(page, from, y, w, h, x + xoffset, yoffset, w, h);
        x += xadvance;
      }
    },
  };
}
