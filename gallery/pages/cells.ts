// Cells that many screens share, with usual and odd records: `?cells=heroes`, `things`, `attributes`, `ranks`, `prizes`, `videos`.
import { set } from '../../src/engine/set.ts';
import '#stand/rows/index';
import { TblCard, TblItem, TblSkill, TplCardLibra, TplFmtShape, TplWechatShare } from '#gen/tables';
import type { CellKids, Rec } from '#gen/ui';
import { sample } from '#stand/pack';
import { Image, Label, type List } from '../../src/engine/controls.ts';
import { layouts } from '../../src/engine/layout.ts';
import { Stage } from '../../src/engine/node.ts';
import { View } from '../../src/engine/scene.ts';
import { EntityCard } from '../../src/logic/entity/EntityCard.ts';
import { EntityItem } from '../../src/logic/entity/EntityItem.ts';
import { GlobalData } from '../../src/logic/GlobalData.ts';
import { LoginDefine } from '../../src/logic/logon/LoginDefine.ts';
import type { HeroRecord } from '../../src/render/kit.ts';
import { row, rows } from '../../src/tables/rows.ts';
import { loadFonts, loadLayouts, openScreen } from '../start.ts';

const stage = new Stage();
const WIDE = 718;
// These rows are put into the tables before a page is built, as the pages below read them.
sample(TplWechatShare, ...['宝箱', '金元宝', '令牌'].map((name, id) => ({ id: id + 1, btnRes: `${name}.png` })));
sample(TplCardLibra, { id: 1, lev: 100 });
/**
 * The top of the next list. Each call of `cells` moves it down, so the order of the calls is the
 * order on the screen.
 */
let y = 30;

/** All records in a list of such cells, in the layout that fits best. */
function cells<N extends keyof CellKids>(name: N, array: readonly (Rec<N> | undefined)[], most = WIDE) {
  // A cell may have several layouts, each under a key that starts with the cell's name and a
  // slash.
  const own = Object.keys(layouts.cells).filter((key) => key.startsWith(`${name}/`));
  const wide = (key: string) => layouts.cells[key]?.at[2] ?? 0;
  // Those that are not wider than `most`, the widest first.
  const fits = own.filter((key) => wide(key) <= most).sort((a, b) => wide(b) - wide(a));
  // A fitting layout that ends in `tile114` goes first, then the widest that fits, then any of the
  // cell's own, even if it is too wide.
  const key = fits.find((k) => k.endsWith('tile114')) ?? fits[0] ?? own[0] ?? '';
  const { at: [, , width, height] = [0, 0, 1, 1], fills } = layouts.cells[key] ?? {};
  // A cell that fills its place gets columns of at least `most`: with 350 there are two in 718,
  // with the default one. Others stand side by side with a gap of 6, so a width of 114 gives five.
  const cols = fills ? Math.max(1, Math.floor(WIDE / Math.max(width, most))) : Math.floor(WIDE / (width + 6));
  // High enough for all rows, so nothing has to be scrolled: seven records in five columns of
  // height 114 make two rows, 240.
  const high = Math.ceil(array.length / cols) * (height + 6);
  const list = { name: 'list', kind: 'List', look: 'list', item: key, cols, gap: 6, at: [0, 0, WIDE, high] } as const;
  // The scene is made up on the spot, with the list as its only child and the same size as the
  // list.
  const view = stage.add(new View<{ list: List<unknown> }>({ name, at: [0, 0, WIDE, high], kids: [list] }));
  const font = { size: 18, style: 'caption', align: 'left', lines: 1 } as const;
  stage.add(set(new Label(), { text: name, font, x: 16, y, width: WIDE, height: 24 }));
  set(view, { x: 16, y: y + 26 });
  view.ui.list.horizontal = false;
  // The columns are set before the records, so the list knows its grid when it gets them.
  view.ui.list.across = cols;
  view.ui.list.array = array;
  // 26 for the caption above the list and 8 of space: a list 240 high moves the next one down by
  // 274.
  y += high + 34;
}
/**
 * Looks for name and star together, then for the name alone, so a star that the table lacks still
 * gives the hero. With no match at all the card id is 0. `more` is laid over the finished card and
 * wins over what the constructor set.
 */
const hero = (name: string, star: number, more: Partial<HeroRecord> = {}): HeroRecord => {
  const tpl = rows(TblCard).find((card) => card.name === name && card.star === star) ?? rows(TblCard).find((card) => card.name === name);
  return Object.assign(new EntityCard({ cardid: tpl?.id ?? 0, cardonlyid: 1, cardlev: 60 }), more);
};

/**
 * Each page is a function, so only the one asked for builds its records and changes shared data.
 */
const PAGES: Record<string, () => void> = {
  heroes() {
    const all = [hero('关羽', 5), hero('貂蝉', 8), hero('周瑜', 13), hero('华雄', 4, { Lev: 0 }), hero('关平', 3, { tyGray: true })];
    cells('CardGrid', all);
    // Health at a quarter, health not given, and health at zero.
    cells('CardGridFormat', [
      hero('吕布', 9, { ext: { hpnow: 150, hpMax: 600 } }),
      hero('曹仁', 3),
      hero('司马懿', 15, { ext: { hpnow: 0, hpMax: 9 } }),
    ]);
    // Cards without an `LB` are dropped, so the list may be shorter than four.
    cells(
      'HeadBox',
      all.slice(0, 4).flatMap(({ LB }) => (LB ? [LB] : [])),
    );
    // Takes the entry under 1 of each skill; ids that the table lacks fall out. The third one that
    // remains is shown with `act` off.
    const skills = [20011, 20012, 20013, 30011].flatMap((id) => row(TblSkill, id)?.[1] ?? []);
    cells(
      'RTGridSkill',
      skills.map((baseInfo, n) => ({ baseInfo, act: n !== 2 })),
    );
    // Each card is paired with the first row of the table. If there were none, the inner list
    // would be empty and so would the outer.
    cells(
      'RTTjHero',
      all.slice(0, 3).flatMap((card) =>
        rows(TplCardLibra)
          .slice(0, 1)
          .map((tpl) => ({ card, tpl })),
      ),
    );
  },
  things() {
    // Set before the `RoleHeadBox` below, whose own record is empty.
    LoginDefine.s_LoginRoleStr = '独孤子墨';
    cells('RoleHeadBox', [{}]);
    const gear = new EntityItem(rows(TblItem).find((i) => i.type === 1)?.id ?? 0, 1);
    // Three places, of which only the middle one holds gear.
    cells('CardEquipGridLeadrole', [{ index: 0 }, { index: 1, equip: gear }, { index: 2 }]);
    cells(
      'WechatTabCell',
      rows(TplWechatShare)
        .slice(0, 3)
        .map((tpl, n) => ({ tpl, dot: n === 1 })),
    );
    // The second record changes a copy of the item's row; the table itself stays as it is. The
    // limit of 355 leaves room for two columns.
    cells(
      'RTBItmData',
      [{ baseInfo: row(TblItem, 206001) }, { dwBaseId: 206006, baseInfo: { ...row(TblItem, 206006), reqLev: 90, subType: 1 } }],
      355,
    );
  },
  attributes() {
    // Each record stands for one case: a value alone, a next value that is higher or equal, an
    // addition in `QHval`, a name left out, a type of 999999, and numbers of seven digits that
    // need the most room. The limit of 280 picks a narrow layout.
    cells(
      'RTAbiCell',
      [
        { type: 1, value: 1200 },
        { type: 2, value: 320, nextValue: 380 },
        { type: 3, value: 90, nextValue: 90 },
        { type: 5, value: 1500, QHval: 200 },
        { type: 1, value: 500, flag: 1 },
        { type: 2, value: 77, noName: true },
        { type: 2, value: 77, noName: true, isMax: 1 },
        { type: 999999, value: 5 },
        { type: 4, value: 1_234_567, nextValue: 2_345_678 },
        { type: 4, value: 1_234_567, QHval: 234_567 },
      ],
      280,
    );
    cells('RTAbiCell4', [
      { type: 1, value: 1_234_567, QHval: 1_234_567 },
      { type: 5, value: 1500, QHval: 200 },
    ]);
    // The same two records go through several kinds of cells, so that their looks can be compared.
    const pairs = [
      { type: 1, value: 1200 },
      { type: 2, value: 88 },
    ];
    cells('AbiC1', pairs, 350);
    cells('AbiC1NoDel', pairs, 350);
    cells('RTAbiCell2', pairs, 350);
    cells('AbiC4', [pairs[0]!, { type: 1, value: 0, empty: true }], 350);
    cells('AbiC5', pairs, 350);
    cells('AbiC3', [
      { type: 1, value: 900, markAttr: { text: 40, color: '#b93434' }, soulvalue: 25 },
      { type: 2, value: 80, soulvalue: -1 },
    ]);
    cells('RTDragAbi', [
      { type: 1, value: 400, max: 1000 },
      { type: 2, value: 300, max: 300, useLabName: true },
    ]);
    cells('ScoreBox2', [{ cp: 123_456.7 }, { cp: 8800, addCP: 320 }]);
  },
  videos() {
    // The shape's row has to exist before the videos are shown.
    sample(TplFmtShape, { id: 1, name: '鹤翼阵', fmts: '0|2|4|6|7|8' });
    // Makes a side from short hero numbers: 2001 becomes card 200105. The `!` relies on the table
    // having each of these cards.
    const side = (name: string, signs: readonly number[]) => ({
      name,
      level: 60,
      fightscore: 88_000,
      card: signs.map((sign) => ({ tpl: row(TblCard, sign * 100 + 5)!, lev: 60 })),
    });
    const fight = {
      fightindex: 1,
      resulttype: 2,
      timetick: 1_790_000_000,
      rounds: 8,
      roundsmax: 20,
      winside: 1,
      thumbupcount: 12,
      replaycount: 40,
      sharecount: 3,
      leftPlayer: side('关平', [2001, 2002, 2003, 3001, 4001, 1001]),
      rightPlayer: { ...side('小乔', [1002, 3002]), arena: true, racerank: 7 },
    };
    // The second video is a copy with another result, a like, and an opponent with an empty name
    // and a single hero.
    cells('VideoBox', [fight, { ...fight, resulttype: 29, hasLike: true, rightPlayer: side('', [5001]) }]);
  },
  ranks() {
    // The second rank record below has this same guid, 5, so one row belongs to the player
    // himself.
    GlobalData.Only64ID = 5;
    // Records of type 126 carry `name` and `headid` where the others have `szName` and `headId`.
    // The last one has nothing but its rank.
    cells('RankCell', [
      { type: 1, rank: 1, guid: 7, szName: '关平', headId: 1003, headframeid: 2, dwValue: 1_234_567 },
      { type: 2, rank: 4, guid: 5, szName: '我', headId: 1001, dwValue: 60 },
      { type: 126, rank: 12, name: '江东小霸王', headid: 1002, clanname: '' },
      { type: 126, rank: 13 },
    ]);
    // `undefined` stands for a place that nobody holds.
    cells('RankRoleBox', [{ szName: '关平', guid: 7, bodyId: 1002 }, { szName: '曹操', guid: 8, bodyId: 12003, titleId: 3 }, undefined]);
    cells('RTCBPCell', [{ rank: 2, szName: '小乔', headId: 1005, headframeid: 1, scoreVal: 88_000, dwVal: 120_000, time: 125 }, undefined]);
    cells('RTWJRank', [{ rankIndex: 3, guid: 9, headId: 1004, dwLevel: 44, szName: '夏侯', dwValue: 120, dwValue2: 77_000 }]);
  },
  prizes() {
    // Three prizes; the slices below make rows with two and with one.
    const rwd = [701001, 206006, 207012].map((id) => ({ id, cnt: 20 }));
    cells('RTJJCRwdItm', [
      { id: 1, rwd },
      { id: 20, lastid: 10, rwd: rwd.slice(1) },
    ]);
    cells('RankRwdsCell', [
      { rank: 3, rwds: rwd },
      { rank: 0, rwds: rwd.slice(2) },
    ]);
  },
};
/**
 * The layouts come first, because `cells` reads them at once. The sheet is added before the lists
 * and so lies behind them. An unknown page name falls back to the heroes. The screen opens only
 * when the fonts for the names and skills are loaded.
 */
export default async function showCells(page: string) {
  await loadLayouts();
  await import('../../src/render/kit.ts');
  stage.add(set(new Image(), { look: 'sheet', width: 750, height: 1334 }));
  (PAGES[page] ?? PAGES.heroes)?.();
  await loadFonts(JSON.stringify([rows(TblCard).map((c) => c.name), rows(TblItem).map((i) => i.name), rows(TblSkill)]));
  return openScreen(stage);
}
