// Pictures of the sample resource tree: drawn as the client would draw them itself, by the name in their address.
import { createCanvas, GlobalFonts } from '@napi-rs/canvas';
import * as declared from '#gen/tables';
import { draw } from '../art/art.ts';
import { line, quality, round, SERIF, write } from '../art/brush.ts';
import { named, pictured, sizeOf } from '../art/icons.ts';
import { field, ground, scenery } from '../art/land.ts';
import type { Brush } from '../src/engine/picture.ts';
import { type RowClass, rows } from '../src/tables/rows.ts';
import { tables } from '../src/tables/TableParser.ts';
import { HEROES } from './rows/heroes.ts';
import { LOOKS, LORDS } from './rows/lords.ts';

for (const face of ['sans-sc/files/noto-sans-sc', 'serif-sc/files/noto-serif-sc'])
  for (const weight of [400, 700])
    GlobalFonts.registerFromPath(`node_modules/@fontsource/noto-${face}-chinese-simplified-${weight}-normal.woff2`);

type Painted = [paint: (g: Brush, width: number, height: number, about: { id: string }) => void, width: number, height: number];
/** They have portraits, and so has every name that begins with "head". */
const PEOPLE = new Set([...[...HEROES, ...LORDS].map(({ name }) => name), ...LOOKS].map((name) => `${name}.png`));
const isPerson = (name: string) => name.startsWith('head') || PEOPLE.has(name);
/** All pictures that rows name, each in the folder of its column. */
function* listed(): Iterable<string> {
  for (const table of Object.values<RowClass<object, unknown>>(declared)) {
    const fields = Object.entries(table.fields).flatMap(([field, kind]) => ('folder' in kind ? field : []));
    for (const row of fields.length && tables.has(table.table) ? rows(table) : [])
      for (const field of fields) yield* [Reflect.get(row, field) as string | string[]].flat();
  }
}
let lying: { paths: Set<string>; names: Set<string> } | undefined;
/** What the client asks for by names of its own: grounds, words on the way into the game, and how fast a fight goes. */
const OWN = /^ui\/(baseUI\/di_|denglu\/|newloading|zhandou\/\dtimes|common\/(bg_(yxzm|bag|kapai|zhaohuan)|img_shangcen|jr_|storychap))/;
/** A picture lies in its own folder alone. Of the interface there are those that rows name, the parts of icons, and the client's own. */
function isThere(path: string) {
  if (!lying) {
    const paths = new Set(listed());
    lying = { paths, names: new Set([...paths].map(nameOf)) };
  }
  if (lying.paths.has(path) || OWN.test(path)) return true;
  if (lying.names.has(nameOf(path))) return false;
  return !path.startsWith('ui/') || named(path) !== undefined;
}
function shown(path: string): Painted | undefined {
  const [folder = ''] = path.split(/_low|_hx|\//);
  if (path.startsWith(ATLASES)) return [() => {}, 1, 1];
  if (folder === 'map') return [field, 750, 1334];
  if (!['ui', 'icon'].includes(folder) || !isThere(path.replace(/_(low|hx)\//, '/'))) return undefined;
  const [, painted] = BY_NAME.find(([begin]) => nameOf(path).startsWith(begin)) ?? [];
  if (painted) return painted;
  if (path.endsWith('.jpg')) return [scenery, 750, 1334];
  return path.endsWith('.png') ? icon(path) : undefined;
}
/** Twice as fine as icons are usually seen. */
function icon(path: string): Painted {
  const [width, height] = sizeOf(path) ?? [100, 100];
  const paint = (g: Brush) => {
    g.scale(2, 2);
    pictured(g, width, height, { id: path }, isPerson(nameOf(path)));
  };
  return [paint, 2 * width, 2 * height];
}
/** A wide picture that says what it announces: "横幅神将降临.jpg". */
const BANNER = '横幅';
const banner: Painted[0] = (g, width, height, { id }) => {
  g.save();
  scenery(g, width, height, { id });
  g.restore();
  write(g, id.slice(BANNER.length).replace('.jpg', ''), width * 0.3, height / 2, 44, '#3a2c27', {
    font: SERIF,
    bold: true,
    outline: '#f7f0e1',
  });
};
/** A corner label that says what it thinks of the goods: "角标热卖.png". */
const CORNER = '角标';
const corner: Painted[0] = (g, width, height, { id }) =>
  draw(g, 'tag', width, height, { text: id.slice(CORNER.length).replace('.png', '') });
/** What lies around a head: "headkuang3.png". */
const FRAME = 'headkuang';
const frame: Painted[0] = (g, width, height, about) => {
  g.scale(2, 2);
  draw(g, 'ring', width / 2, height / 2, about);
};
/** A tier of an arena: "段位青铜.png". */
const TIER = '段位';
const tier: Painted[0] = (g, width, height, { id }) => {
  draw(g, 'cup', width, 0.74 * height);
  write(g, id.slice(TIER.length, TIER.length + 2), width / 2, height * 0.84, 0.2 * height, '#3a2c27', { bold: true, outline: '#f7f0e1' });
};
/** A field of the farm, edged in the colour of its grade: "土地2.png". */
const LAND = '土地';
const land: Painted[0] = (g, width, height, { id }) => {
  draw(g, 'soil', width, height);
  round(g, 5, 5, width - 10, height - 10, 12);
  line(g, quality(Number.parseInt(id.slice(LAND.length), 10) - 1)[0], 7);
};
/** The state of a server: "art_fu1.png". */
const STATE = 'art_fu';
const state: Painted[0] = (g, width, height, { id }) =>
  draw(g, 'tag', width, height, { text: ['推荐', '流畅', '维护', '关闭'][Number.parseInt(id.slice(STATE.length), 10) - 1] ?? '' });
const rights: Painted[0] = (g, width, height) => {
  g.scale(2, 2);
  draw(g, 'words', width / 2, height / 2, { text: '版权所有 侵权必究' });
};
/** What a name's beginning tells of its picture. */
const BY_NAME: [begin: string, painted: Painted][] = [
  [BANNER, [banner, 690, 176]],
  [CORNER, [corner, 112, 64]],
  [FRAME, [frame, 200, 200]],
  [TIER, [tier, 200, 200]],
  [LAND, [land, 216, 190]],
  [STATE, [state, 112, 64]],
  ['tx_tishi', [rights, 600, 80]],
  ['storychap', [scenery, 560, 316]],
  ['时装', [ground, 750, 1334]], // words stand on it
];
const nameOf = (path: string) => path.replace(/.*\//, '');
/** Views ask for an atlas each. These are empty, since the client draws its own look. */
const ATLASES = 'res/atlas/';
const atlas = (path: string) => JSON.stringify({ frames: {}, meta: { image: nameOf(path).replace('.json', '.png') } });

const made = new Map<string, Promise<Uint8Array>>();
/** A picture or atlas by its path in the tree; nothing when it is none. */
export async function pictureFile(path: string): Promise<Uint8Array | undefined> {
  if (path.startsWith(ATLASES) && path.endsWith('.json')) return new TextEncoder().encode(atlas(path));
  const picture = shown(path);
  if (!picture) return undefined;
  let file = made.get(path);
  if (!file) made.set(path, (file = paint(path, ...picture)));
  return file;
}
function paint(path: string, ...[draws, width, height]: Painted) {
  const canvas = createCanvas(width, height);
  draws(canvas.getContext('2d') as unknown as Brush, width, height, { id: nameOf(path) });
  return path.endsWith('.jpg') ? canvas.encode('jpeg') : canvas.encode('png');
}
