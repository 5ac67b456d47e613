import { beforeEach, expect, test, vi } from 'vitest';
import { set } from '../../engine/set.ts';
import '#stand/rows/index';
import { TblItem } from '#gen/tables';
import { sample } from '#stand/pack';
import { TestDevice } from '#test/device';
import { fake } from '#test/play';
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { Finger } from '../../engine/finger.ts';
import { layouts } from '../../engine/layout.ts';
import { Node, Stage } from '../../engine/node.ts';
import { CellBox, View } from '../../engine/scene.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { SkyBook } from '../../logic/entity/hero/SkyBook.ts';
import { row } from '../../tables/rows.ts';
import { AniSK } from '../effects/AniSK.ts';
import { layers } from '../windows/MgrStage.ts';
import { SpiriteUtils } from '../windows/SpiriteUtils.ts';
import { type Marks, showIcon } from './cells.ts';
import { IconGrid } from './IconGrid.ts';
import { ImgApeIcon, RTImgs } from './ImgApeIcon.ts';
import { type IconRecord, type IconStyle, looksOf } from './icon.ts';

let machine: TestDevice;
let stage: Stage;
beforeEach(() => {
  clock.reset();
  machine = new TestDevice({ 'icon/a.png': { width: 80, height: 60 }, 'icon/b.png': { width: 20, height: 30 } });
  Object.assign(device, machine);
  stage = new Stage();
});
const item = (id: number, more: Partial<EntityItem> = {}) => Object.assign(new EntityItem(id), more);
const pill = row(TblItem, 206001)!;
const SWORD = 110041; // of heroes, red
const LORD_SWORD = 151001;
const GEM = 230005;
const BOOK = 800008;
const CARVED = 990001;
sample(TblItem, { id: CARVED, type: 23, gemID: GEM });

test.each<[what: string, record: Parameters<typeof looksOf>[0], style: IconStyle, shown: object]>([
  ['one of a thing', item(206001), {}, { count: '', face: { quality: 'icon1.png', picture: 'icon/小还丹.png', camp: '' } }],
  ['many', item(206001, { dwCount: 125_000_000 }), {}, { count: '1.2亿' }],
  ['many, untold', item(206001, { dwCount: 5 }), { spe: true }, { count: '' }],
  ['a round one', item(206001), { circleBg: true }, { face: { quality: 'xicon1.png' } }],
  ['a thing of any quality', item(206001), { blockQBg: true }, { face: { quality: 'icon.png' } }],
  [
    'gear',
    item(SWORD, { swhislev: 8, gemstoneID: GEM }),
    {},
    { level: '+8', effect: 12004, face: { quality: 'icon5.png', gem: 'icon/红宝石.png' } },
  ],
  ['gear of a lord', item(LORD_SWORD), {}, { face: { lord: 'img_liu.png' } }],
  ['a gem', item(GEM), {}, { level: '+5' }],
  ['a gem that counts as another', item(CARVED), {}, { level: '+5' }],
  ['an ornament', { baseInfo: { ...pill, type: 28 }, param1: 4 }, {}, { level: '+4' }],
  ['a book that was fed', new SkyBook({ baseid: BOOK, onlyid: 1, lev: 4, exp: 0, pos: 0, tryuse: false, dattrs: [] }), {}, { level: '+4' }],
  ['a book', item(BOOK), {}, { stars: { count: 2, picture: 'img_star1.png' }, face: { starGround: 'stardi.png' } }],
  [
    'a soul of seven stars',
    { baseInfo: { ...pill, type: 22 }, fragTpl: { starNum: 7 } as EntityItem['fragTpl'] },
    {},
    {
      hero: true,
      stars: { count: 2, picture: 'img_star3.png' },
      face: { quality: 'headicon5.png', starGround: 'herostarheidi.png' },
    },
  ],
  ['what ran out', { baseInfo: { ...pill, expireTime: 60 }, expired: true }, {}, { gray: true, face: { expires: 'tx_xian.png' } }],
  ['what nobody has', { baseInfo: { ...pill, quality: 999 } }, {}, { gray: true }],
  ['a fate stone with an effect', { ...item(206001), baseInfo: pill, fateTpl: { eff: 31 } }, {}, { fate: 31, face: { picture: '' } }],
])('an icon of %s', (_, record, style, shown) => expect(looksOf(record, style)).toMatchObject(shown));

/** What of an icon is seen. */
const seen = (icon: IconGrid | undefined) =>
  icon?.children.filter((c) => c.visible).flatMap((c) => ('text' in c && c.text) || (c instanceof ImgApeIcon ? c.resID : [])) ?? [];

test('a cell shows nothing of the record before', () => {
  const key = Object.keys(layouts.cells).find((k) => k.startsWith('RTIconGridWithName1/tile'))!;
  const kids = [{ name: 'cell', kind: 'Box', look: 'cell', item: key, at: [0, 0, 114, 143] }] as const;
  const { cell } = stage.add(
    new View<{ cell: import('#gen/ui').Cell<'RTIconGridWithName1'> }>({ name: 'test', at: [0, 0, 750, 1334], kids }),
  ).ui;
  const icon = () => cell.ui.ctn.children.find((c) => c instanceof IconGrid);
  const show = (record: (IconRecord & Marks) | undefined) => {
    cell.dataSource = record;
    return [cell.ui.name.text, seen(icon()), cell.ui.got.visible, cell.ui.dot.visible, cell.gray];
  };
  const plain = ['小还丹', ['icon1.png', 'icon/小还丹.png'], false, false, false];
  expect(show({ id: 206001, cnt: 1 })).toEqual(plain);
  const first = icon();
  show({ ...item(SWORD, { swhislev: 3, gemstoneID: GEM }), id: SWORD, cnt: 9, got: true, dot: true, setGray: true, canOperate: true });
  expect([icon() === first, icon()?.canOperate, seen(icon()).length > 3]).toEqual([true, false, true]);
  expect(show({ id: 206001, cnt: 1 })).toEqual(plain);
  expect(icon()?.canOperate).toBe(true);
  expect([show(undefined), icon()]).toEqual([['', [], false, false, false], undefined]);
});

test('an id and a count are enough for an icon; another count stays until the next record', () => {
  const icon = new IconGrid({ dwBaseId: 206001, dwCount: 3 });
  expect(seen(icon)).toEqual(['icon1.png', 'icon/小还丹.png', '3']);
  icon.updateCount(7);
  icon.infoUpdate();
  expect(seen(icon).at(-1)).toBe('7');
  icon.info = { id: SWORD, cnt: 2 };
  expect([seen(icon).includes('2'), icon.children.some((c) => c instanceof AniSK)]).toEqual([true, true]);
});

test('a tap tells what a thing is, unless its box or its cell answers taps', () => {
  const showTips = vi.fn();
  const showYZTips = vi.fn();
  const below = vi.fn();
  const view = stage.add(new View({ name: 'test', at: [0, 0, 750, 1334] }));
  const cell = view.add(set(new CellBox(), { width: 106, height: 106 }));
  const box = cell.add(set(new Node(), { width: 106, height: 106 }));
  const seal = { ...pill, type: 30 };
  fake('SItemTips', { showTips, showYZTips });
  const tap = (record: IconRecord) => {
    showIcon(box, record);
    const finger = new Finger(stage);
    finger.down(50, 50);
    finger.up();
  };
  const thing = item(206001);
  tap(thing);
  tap({ baseInfo: seal });
  view.tap = vi.fn();
  tap(thing);
  for (const node of [box, cell]) {
    node.tap = below;
    tap(thing);
    node.tap = undefined;
  }
  expect([showTips.mock.calls, showYZTips.mock.calls, below.mock.calls.length]).toEqual([
    [
      [thing, false],
      [thing, false],
    ],
    [[{ yzwupinInfo: seal, yzinfo: { intenlev: 0 } }]],
    2,
  ]);
});

test('an icon flies to another box and leaves its own where it is', () => {
  const [from, to] = [0, 300].map((x) => layers.main.add(set(new Node(), { x, width: 100, height: 100 }))) as [Node, Node];
  showIcon(from, item(206001));
  SpiriteUtils.flyIconFromApe2Ape(from, to);
  const icon = layers.alert.children.at(-1)!;
  clock.step(999);
  expect([icon.x > 340, from.children.length]).toEqual([true, 1]);
  clock.step(10);
  expect([icon.destroyed, to.children]).toEqual([true, []]);
  for (const box of [from, to]) box.destroy();
});

test('a picture loads on the stage only, takes its size, and forgets the one before', () => {
  const image = new ImgApeIcon('a.png');
  clock.step();
  expect(machine.loaded).toEqual([]);
  stage.add(image);
  image.resID = 'b.png';
  for (let n = 0; n < 3; n++) clock.step();
  expect([image.width, image.height]).toEqual([20, 30]);
  image.resID = '0';
  expect(image.skin).toBe('');
  expect(new RTImgs('head_7.png').resID).toBe('head1_7.png');
  expect(new RTImgs('myhead_7.png').resID).toBe('myhead_7.png');
});
