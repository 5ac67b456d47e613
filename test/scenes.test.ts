// What the rules for scenes promise: nothing is dropped in silence, and free height goes where the scene says.
import { expect, test } from 'vitest';
import type { Html, Panel } from '../src/engine/controls.ts';
import { layouts as known } from '../src/engine/layout.ts';
import type { Node } from '../src/engine/node.ts';
import { Stage } from '../src/engine/node.ts';
import { View } from '../src/engine/scene.ts';
import { views } from '../tools/gen/views.ts';
import { type Block, column, picture } from '../tools/scenes/block.ts';

/** The scene on a stage, with its controls by name. */
function show(source: string, height = 1334) {
  const { layouts, faults } = views([source]);
  const [layout] = Object.values(layouts.scenes);
  // The View gets the scene's layout alone, so the cells go into the shared table before it is
  // made. They stay there after the call, and a later cell of the same name, such as Line,
  // replaces the earlier one.
  Object.assign(known.cells, layouts.cells);
  const view = new View<Record<string, Node>>(layout!);
  new Stage(750, height).add(view);
  view.flow?.();
  return { ui: view.ui, faults };
}

test('what more height a stage has goes to what is marked, and moves what stands below', () => {
  // Of 200 more height boxMid and the pMsg inside it take everything. btnSend and boxLow stand
  // below and move by 200, while boxField, placed by its centre, moves by half.
  const exact = `one full "一"
  boxTop@24,120,702,200
  boxMid[look=panel grow]@24,340,702,300{pMsg[grow]@10,10,300,100 btnSend"发"@10,200,200,60}
  boxLow@24,660,702,100
  boxField[centerY=400]@24,860,702,100`;
  // The growing box and the three dots both take free height, so each gets 100 of the 200; btnGo
  // stands below both and moves by the whole.
  const rows = `two full "二"
  labHead
  boxMid[grow]{labA labB}
  ...
  btnGo"去"`;
  // share=0.5 gives boxWho 100 of the 200, and boxPage gets the rest. btnSide, beside the model,
  // moves by half of boxWho's gain, 50; btnLow begins at 320, below the model's foot at 300, and
  // moves by all 100.
  const shared = `three full "三"
  boxWho[share=0.5]
    boxModel[grow]@200,60,300,240 btnSide"侧"@20,150,100,60 btnLow"下"@200,320,300,60
  labMid
  ~boxPage`;
  // Gives for each name how far it moves and how much it grows when the stage goes from 1334 to
  // 1534.
  const place = (source: string, ...names: string[]) => {
    const [low, tall] = [show(source).ui, show(source, 1534).ui];
    return names.map((name) => [tall[name]!.y - low[name]!.y, tall[name]!.height - low[name]!.height]);
  };
  expect(place(exact, 'boxTop', 'boxMid', 'pMsg', 'btnSend', 'boxLow', 'boxField')).toEqual([
    [0, 0],
    [0, 200],
    [0, 200],
    [200, 0],
    [200, 0],
    [100, 0],
  ]);
  expect(place(rows, 'labHead', 'boxMid', 'btnGo')).toEqual([
    [0, 0],
    [0, 100],
    [200, 0],
  ]);
  expect(place(shared, 'boxWho', 'boxModel', 'btnSide', 'btnLow', 'labMid', 'boxPage')).toEqual([
    [0, 100],
    [0, 100],
    [50, 0],
    [100, 0],
    [100, 0],
    [100, 100],
  ]);
});

test('a map grows as one picture, as far as it may, and a card with the place where somebody stands on it', () => {
  const map = `six full "六"
  boxMap[grow=1.2]@24,120,702,400{btnTown"城"@10,10,100,60}
  boxLow@24,560,702,100`;
  const cards = `seven full "七"
  boxCard*Card[grow]
  btnGo"去"
Card cell
  imgCard[look=card grow]@0,0,224,340
  boxWho[look=figure grow]@20,20,184,200
  labName@20,240,184,40`;
  const heights = [1334, 1374, 1534] as const;
  // With 40 more, the 400 of the map become 440, a scale of 1.1. With 200 more it would be 1.5,
  // but grow=1.2 is the limit. Its y moves by half of the gain, 20 and 100, and boxLow by the
  // whole.
  expect(heights.map((height) => show(map, height).ui).map(({ boxMap, boxLow }) => [boxMap!.scaleX, boxMap!.y, boxLow!.y])).toEqual([
    [1, 120, 560],
    [1.1, 140, 600],
    [1.2, 220, 760],
  ]);
  // The card comes first, then its children in the order of the source, which the expected list
  // relies on.
  const parts = (height: number) => {
    const { boxCard } = show(cards, height).ui;
    return [boxCard!, ...boxCard!.children];
  };
  const low = parts(1334);
  expect(parts(1534).map(({ name, y, height }, n) => [name, y - low[n]!.y, height - low[n]!.height])).toEqual([
    ['boxCard', 0, 200],
    ['imgCard', 0, 200],
    ['boxWho', 0, 200],
    ['labName', 200, 0],
  ]);
});

test('what stands in the middle of a row where the scene was drawn stands there on the screen', () => {
  const { ui } = show(`ten full "十"
  boxPair:box[like=top look=none]{box1[look=panel]@140,0,100,100 box2[look=panel]@462,0,100,100}`);
  // As drawn, the pair runs from 140 to 462 + 100 = 562, which leaves 140 free on either side of
  // 702. On a stage 750 wide both margins must be equal again, and the pair still 422 wide.
  const [left, right] = [ui.box1!.toStage()[0], ui.box2!.toStage(100)[0]];
  expect([left, right - left]).toEqual([750 - right, 422]);
});

test('a picture stays a banner, gives way where there is little room, and leaves the deeds at the foot', () => {
  const page = `four page
  boxTop:box[look=none grow]{imgAD[look=banner grow]@0,0,702,200}
  labMore
  btnGo"去"`;
  const place = (height: number) => {
    const { boxTop, imgAD, labMore, btnGo } = show(page, height).ui as Record<'boxTop' | 'imgAD' | 'labMore' | 'btnGo', Node>;
    const apart = boxTop.y + imgAD.height <= labMore.y && labMore.y + labMore.height <= btnGo.y;
    // The banner may be 400 high on stages of 450 and 1000, and 0.8 * 1500 - 400 = 800 on the
    // tallest. foot is what stays free below btnGo.
    return {
      banner: imgAD.height >= 200 && imgAD.height <= Math.max(400, height * 0.8 - 400),
      apart,
      foot: height - btnGo.y - btnGo.height,
    };
  };
  for (const height of [450, 1000, 1500]) expect(place(height)).toEqual({ banner: true, apart: true, foot: 16 });
});

test('pages at exact places take turns, as the states of one place do; a picture holds what stands on it; what finds no place is named', () => {
  // Of the pages marked ~ one shows at a time, and so do the states parted by |; the first is up
  // at the start. boxLast has no mark and stays. imgThing and imgC are there to be named among the
  // faults.
  const { ui, faults } = show(`three full "三"
  boxAll@0,100,750,900
    ~boxOne@24,0,702,300
    ~boxTwo@24,0,702,300{imgGood[look=item]{labMore@4,4,60,30}}
    boxLast@24,400,702,100{labNow+imgTip@4,4,60,30|labThen@4,4,60,30|labNever@4,4,60,30}
  imgThing
  progA{btnB"去"{imgC}}`);
  const seen = () => ['boxOne', 'boxTwo', 'boxLast'].filter((name) => ui[name]!.visible);
  expect(seen()).toEqual(['boxOne', 'boxLast']);
  ui.boxTwo!.turnTo();
  expect(seen()).toEqual(['boxTwo', 'boxLast']);
  ui.labThen!.turnTo();
  expect(['labNow', 'labThen', 'labNever'].filter((name) => ui[name]!.visible)).toEqual(['labThen']);
  // What stands on a picture becomes its child, so the 4 counts from the corner of imgGood and not
  // from the page.
  expect([ui.labMore!.x, ui.labMore!.parent]).toEqual([4, ui.imgGood]);
  expect(faults.join()).toContain('has no place for imgC');
  expect(faults.join()).toContain('imgThing shows nothing');
});

test('a full screen that a taller stage tears apart is named, unless it wants the gap', () => {
  // boxTop ends at 420 and boxLow begins at 1100. With nothing marked to take more height this is
  // a fault; grow on boxTop, or three dots as in the last scene, settles it.
  const apart = (set = '') => `ten full "十"
  boxTop[look=panel${set}]@24,120,702,300
  boxLow[look=panel]@24,1100,702,100`;
  const wanted = `ten full "十"
  labTop
  ...
  btnGo"去"`;
  expect([apart(), apart(' grow'), wanted].map((source) => show(source).faults.join())).toEqual([
    expect.stringContaining('a taller stage'),
    '',
    '',
  ]);
});

test('what grows as one picture keeps its shape, in the middle of its room', () => {
  for (const height of [1000, 1300, 1624]) {
    const { boxRoom, boxRing } = show(
      `thirteen page
  boxRoom:box[look=none grow]{boxRing:box[look=none grow=1.5]@101,0,500,300}
  btnGo"去"`,
      height,
    ).ui as Record<'boxRoom' | 'boxRing', Node>;
    const [top, foot] = [boxRing.toStage(0, 0)[1], boxRing.toStage(0, boxRing.height)[1]];
    // The ring is scaled and not resized: its own height stays 300, while toStage gives the edges
    // as scaled. Top and foot add up to twice the middle, so a sum less than 3 off means middles
    // less than 1.5 apart.
    expect([boxRing.height, Math.abs(top + foot - 2 * boxRoom.toStage(0, boxRoom.height / 2)[1]) < 3]).toEqual([300, true]);
  }
});

test('a painting takes most of what a taller stage would leave free; one too low to show anything leaves its room to the list', () => {
  const heights = (source: string, ...names: string[]) =>
    [1334, 1624].map((high) => names.map((name) => Math.round(Reflect.get(show(source, high).ui, name).height)));
  const days = `eleven full "十一"
  boxTop:box[look=none grow]{imgAD[look=banner grow]@0,0,702,270}
  boxDays:box[look=panel]@0,0,702,300`;
  const [usual, tall] = heights(days, 'imgAD').flat() as [number, number];
  // The stage gains 1624 - 1334 = 290, of which the painting takes 232, four fifths.
  expect([usual, tall - usual]).toEqual([400, 232]);
  const goods = (painting = '') => `twelve full "十二"
${painting}  listA*Line/1
Line cell
  labValue`;
  const [[whole]] = heights(goods(), 'listA') as [[number]];
  const [low, high] = heights(goods('  boxTop:box[look=none share=0.8]{imgAD[look=banner grow]@0,0,702,20}\n'), 'imgAD', 'listA');
  // On the lower stage the painting gets no height, and the list is as high as in the scene
  // without it. On the taller one there is room for 252.
  expect([low, high?.[0]]).toEqual([[0, whole], 252]);
});

test('free height lies between groups: a title keeps to what it names, also where words stand for a list', () => {
  const block = (title = false): Block => ({ h: 20, grow: 0, title, put: (...at) => [picture('', at)] });
  // Three blocks of 20 and two gaps of 10 use 80 of the 200. The free 120 goes above the title,
  // which lands at 20 + 10 + 120 = 150; the block it names follows at 150 + 20 + 10 = 180.
  const rows = column([block(), block(true), block()], 10, true, true).put(0, 0, 100, 200);
  expect(rows.map(({ at }) => at[1])).toEqual([0, 150, 180]);
  const { ui } = show(`nine dialog "九"
  labHead"标题"[like=title]
  listA*Line/1[lines=3]|labNone"暂无"
Line cell
  labValue`);
  // Parted by |, the words are another state of the list's place and begin where it begins. The
  // next scene has no such mark, so there they stand beside the list.
  expect(ui.labNone!.y).toBe(ui.listA!.y);
  const { listB, labNil } = show(`ten dialog "十"
  labHead"标题"[like=title]
  listB*Line/1 labNil"暂无记录"
Line cell
  labValue`).ui;
  expect(labNil!.y - listB!.y).toBeCloseTo((listB!.height - labNil!.height) / 2, 0); // beside it, they keep to its middle
});

test('a text that is all there is to scroll can be read to its end', () => {
  const { pMsg, htmlMsg } = show(`eight full "八"
  pMsg@24,120,200,100{htmlMsg@0,0,200,32}`).ui as { pMsg: Panel; htmlMsg: Html };
  const heights = ['一', '一二三四五六七八九十'.repeat(10)].map((words) => {
    htmlMsg.html = words;
    return [Math.round(htmlMsg.height), pMsg.scrollBar.movable];
  });
  // The panel is 100 high. One character needs 31 and leaves nothing to scroll; a hundred wrap to
  // 370, and movable has to follow the new text without the scene being built again.
  expect(heights).toEqual([
    [31, false],
    [370, true],
  ]);
});

test('what is compiled anew after a change is what would come out afresh', () => {
  // Scene one reaches Inner only by way of Outer, so a change in Inner has to be traced through
  // two cells; scene two uses neither.
  const list = 'one full "一"\n  listA*Outer/1\ntwo full "二"\n  labB\n';
  const cells = (inner: string) => `Outer cell\n  labName boxIn*Inner\nInner cell\n  ${inner}\n`;
  const before = views([list, cells('imgIcon')]);
  const after = [list, cells('imgIcon labCount btnGo"去"')];
  const [renewed, afresh] = [views(after, before), views(after)];
  expect([renewed.layouts, renewed.types]).toEqual([afresh.layouts, afresh.types]);
  // Had the change left the layouts as they were, the comparison with a fresh result would prove
  // nothing.
  expect(renewed.layouts).not.toEqual(before.layouts);
  // toBe asks for the very same object: the scene that is not touched is taken over, not compiled
  // to an equal one.
  expect(renewed.layouts.scenes.two).toBe(before.layouts.scenes.two);
});
