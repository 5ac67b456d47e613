// Icons of all kinds of things, the cells that show rewards, and effects, with usual and odd records.
import { set } from '../../src/engine/set.ts';
import '#stand/rows/index';
import { TblItem, TplGetItem } from '#gen/tables';
import { Button, Image, Label, type List, type Node } from '../../src/engine/controls.ts';
import { layouts } from '../../src/engine/layout.ts';
import { Stage } from '../../src/engine/node.ts';
import { View } from '../../src/engine/scene.ts';
import { EntityItem } from '../../src/logic/entity/EntityItem.ts';
import { ResUtils } from '../../src/render/effects/ResUtils.ts';
import '../../src/render/icons/cells.ts';
import type { Marks } from '../../src/render/icons/cells.ts';
import { IconGrid } from '../../src/render/icons/IconGrid.ts';
import type { IconRecord, IconStyle } from '../../src/render/icons/icon.ts';
import { row, rows } from '../../src/tables/rows.ts';
import { loadFonts, loadLayouts, openScreen } from '../start.ts';

/**
 * Shows icons, then reward cells, then effects, down one stage. `like` and `item` turn a kind and
 * quality into a record from the item table; `icons` and `cells` each draw a block at the shared
 * cursor `y` and move it below. `effects` leaves the cursor where it is, so it has to come last.
 * Layouts are loaded before anything else, since `cells` reads sizes from them.
 */
const stage = new Stage();
let y = 14;
const put = <T extends Node>(node: T, x: number, width: number, height: number, more: Partial<T> = {}) =>
  stage.add(Object.assign(node, { x, y, width, height }, more));
/**
 * Only a caption at exactly 16 is set to the left, which suits the titles. Captions under icons
 * start at x - 4, so even the first, at 12, is centred.
 */
const caption = (text: string, x = 16, width = 718) =>
  put(new Label(), x, width, 24, { text, font: { size: 18, style: 'caption', align: x === 16 ? 'left' : 'center', lines: 1 } });

/** The first item of a kind and quality. */
const like = (type: number, quality = 3, subType?: number) =>
  rows(TblItem).find((item) => item.type === type && item.quality === quality && (subType === undefined || item.subType === subType));
/**
 * Leaving out the quality means 3, the default of `like`. The fields in `more` are laid over the
 * new entity, not over the table's record.
 */
const item = (type: number, more: Partial<EntityItem> = {}, quality?: number, subType?: number) =>
  Object.assign(new EntityItem(like(type, quality, subType)?.id, 1), more);
type Shown = readonly [words: string, record: IconRecord, style?: IconStyle];

function icons(title: string, all: readonly Shown[]) {
  caption(title);
  y += 30;
  for (const [n, [words, record, style]] of all.entries()) {
    const x = 16 + n * 90;
    stage.add(set(new IconGrid(record, 82, 82, style), { x, y }));
    y += 86;
    caption(words, x - 4, 90);
    y -= 86;
  }
  // 86 to the captions, 24 for them and a gap of 6. With the 30 for the title a block takes 146.
  y += 116;
}
/** Cells side by side, each kind with some records. */
function cells(kinds: Record<string, readonly ((IconRecord & Marks) | TplGetItem)[]>, width: number) {
  let [x, low] = [16, 0];
  for (const [name, array] of Object.entries(kinds)) {
    // A cell's layout is filed under one of two spellings: for `ItemCell` at 114 that is
    // `ItemCell/tile114` or `ItemCell/114`. The height comes from the entry found, and is 0 when
    // there is none.
    const key = Object.keys(layouts.cells).find((k) => k === `${name}/tile${width}` || k === `${name}/${width}`) ?? '';
    const [, , , height] = layouts.cells[key]?.at ?? [0, 0, 0, 0];
    // Wide cells go below each other, narrow ones in a single row. Three records at 114 make a
    // list 354 wide and one cell high; two at 614 make one 618 wide and two cells high.
    const cols = width > 300 ? 1 : array.length;
    const at = [0, 0, cols * (width + 4), (height + 4) * (array.length / cols)] as const;
    // Written like an entry of a loaded layout, so that the view can build the list by itself. It
    // shares `at` with the view, which it fills.
    const list = { name: 'list', kind: 'List', look: 'list', item: key, cols, gap: 4, at } as const;
    const view = stage.add(new View<{ list: List<unknown> }>({ name, at, kids: [list] }));
    caption(name, x, at[2]);
    set(view, { x, y: y + 26 });
    view.ui.list.array = array;
    x += at[2] + 10;
    low = Math.max(low, at[3]);
  }
  // The tallest list decides where the next block starts: 26 that the lists sit below their
  // captions, and a gap of 6.
  y += low + 32;
}
function effects(all: readonly (readonly [id: string, motion: string])[]) {
  for (const [n, [id, motion]] of all.entries()) {
    const box = put(new Button(), 16 + n * 122, 114, 62, { look: n ? 'badge' : 'main', label: id, size: 20 });
    // The motion `start` goes through `playEffect`, the others through `playSkEffect`. There the
    // last argument is false for `tanchu` and for 11002, and true for the rest.
    const play = () =>
      motion === 'start'
        ? ResUtils.playEffect(box, id, motion, true)
        : ResUtils.playSkEffect(box, id, motion, motion !== 'tanchu' && id !== '11002');
    box.tap = () => void play();
    // Plays once on opening; a tap plays it again.
    play();
  }
}

export default async function showIcons() {
  await loadLayouts();
  stage.add(set(new Image(), { look: 'sheet', width: 750, height: 1334 }));
  const cost = (id: number, cnt: number) => ({ id, cnt });
  const gear = item(1, { swhislev: 12, gemstoneID: 230005 }, 4);
  // A copy, so that the expiry stays out of the table's own row, which other icons may read.
  const band = { ...row(TblItem, 206001), expireTime: 60 };
  // Quality 5 is looked up under type 20, the lower ones under type 21. The counts grow from 1 to
  // 1,250,000 to show how short and long numbers fit.
  icons(
    '品质',
    [0, 1, 2, 3, 4, 5].map((q) => [String(q), new EntityItem(like(q < 5 ? 21 : 20, q)?.id, [1, 20, 300, 12_000, 1_250_000, 1][q])]),
  );
  icons('种类', [
    ['英雄', item(7, {}, 4)],
    ['碎片', item(19, { dwCount: 30 }, 3)],
    ['将魂', item(22, {}, 4)],
    ['符文', item(20, {}, 4)],
    ['宝石', item(23, {}, 4)],
    ['装备', gear],
    ['主公装备', item(1, { swhislev: 3 }, 4, 5)],
    ['灵饰', item(28, {}, 4)],
  ]);
  icons('状态', [
    ['限时', { baseInfo: band }],
    ['过期', { baseInfo: band, expired: true }],
    ['绑定', { baseInfo: band, btBinding: 1 }],
    ['未拥有', { baseInfo: { ...band, quality: 999 } }],
    ['天书框', item(21, {}, 2), { circleBg: true }],
    ['素框', item(21), { blockQBg: true }],
    ['查无此物', { id: 1, cnt: 3 }],
  ]);
  const [gold, jade, book, ticket, chest] = [cost(701001, 50_000), cost(701002, 888), cost(206006, 10), cost(207012, 1), cost(500006, 2)];
  cells(
    {
      RTIconGridWithName1: [{ ...gold, got: true, setGray: true }, { ...jade, dot: true }, chest],
      RTIconGridWithName2: [{ ...book, can: false }, { ...chest, small: true }, ticket],
    },
    114,
  );
  cells(
    {
      RTRewardItm: [
        { ...gold, hasGet: true },
        { ...jade, lock: true },
        { ...book, first: true },
      ],
      RTItmBox: [jade, book, chest],
    },
    114,
  );
  cells({ ItemCell: [{ type: 701002, value: 1280 }, { ...gold, got: true }, ticket], RTNorRwdItm: [gold, ticket, chest] }, 114);
  // Needs at least one row in the table. The first of the two cells gets a copy with `funid` 0,
  // the second the row itself.
  const way = rows(TplGetItem)[0]!;
  cells({ RTGotItemCell: [{ ...way, funid: 0 }, way] }, 614);
  effects([
    ['11034', 'texiao'],
    ['11002', 'texiao'],
    ['11120', 'texiao'],
    ['11114', 'tanchu'],
    ['40038', 'start'],
    ['11009', 'xunhuan'],
  ]);
  await loadFonts(JSON.stringify(rows(TblItem).map((i) => i.name)));
  return openScreen(stage);
}
