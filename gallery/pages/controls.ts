// Every control, and what a node can do to its picture, on one page.
import {
  Box,
  Button,
  Check,
  Html,
  Image,
  Input,
  Label,
  List,
  type Node,
  Progress,
  RadioGroup,
  Slider,
  Tab,
} from '../../src/engine/controls.ts';
import { Drag } from '../../src/engine/drag.ts';
import { brightness, tone } from '../../src/engine/filters.ts';
import { Stage } from '../../src/engine/node.ts';
import { set } from '../../src/engine/set.ts';
import type { Font } from '../../src/engine/text.ts';
import { loadFonts, openScreen } from '../start.ts';
import * as say from '../vocabulary.ts';

/**
 * Builds the whole page on one stage, from the top down. A shared cursor `y` holds the top of the
 * next row; `put` places nodes at it, and the helpers move it on below what they drew, so the
 * order of calls in `showControls` is the order on the page. `lists` comes last because its list
 * takes whatever height is left. Controls whose state matters outside leave a reader in `values`,
 * and the screen's frame hook writes the results as JSON on the body.
 */
const TEXT =
  "<span color='#b03a2e' size='30'>赤壁</span>之战：<span style='strokeColor:#3a2c27;stroke:2px;color:#ffe59e'>东风</span>起时，" +
  "<img src='gold' style='width:26px;height:26px'/>火船顺流而下。<p align='center'><span href='open' color='#2d8858'>查看战报</span></p>" +
  '&lt;&#160;右对齐的落款&#160;&gt;';

const stage = new Stage();
/** What the player has set, for checks that look at the page from outside. */
const values: Record<string, () => unknown> = {};
let y = 20;
/**
 * `more` is spread last, so it can replace even the position or size given before it. `y` is read
 * at the moment of the call: moving the cursor later doesn't move a node already put.
 */
const put = <T extends Node>(node: T, x: number, width: number, height: number, more: Partial<T> = {}) =>
  stage.add(Object.assign(node, { x, y, width, height }, more));
const font = (more: Partial<Font>): Font => ({ size: 22, style: 'body', align: 'left', lines: 1, ...more });

/** One picture a column, each changed in another way. */
function pictures(changes: Record<string, Partial<Image>>) {
  // The key is both caption and order: column n starts at 20 + 90n, so the eighth picture runs
  // from 650 to 720. Names that look like whole numbers would come first, whatever their place in
  // the literal.
  for (const [n, [name, change]] of Object.entries(changes).entries()) {
    const x = 20 + n * 90;
    put(new Image(), x, 70, 70, { look: 'item', skin: say.ITEMS[n] ?? '', about: { quality: n % 5 }, ...change });
    y += 76;
    put(new Label(), x - 10, 90, 24, { text: name, font: font({ size: 18, align: 'center' }) });
    // Back to the top of the row, or the next column would start 76 lower.
    y -= 76;
  }
  // 76 down to the caption, 24 for it and a gap of 10.
  y += 110;
}
function fields() {
  const name = put(new Input(), 20, 230, 56, { look: 'input', prompt: '名字', maxChars: 6, restrict: 'a-zA-Z0-9一-龥' });
  put(new Input(), 270, 200, 56, { look: 'input', prompt: '密码', password: true });
  put(new Input(), 490, 240, 56, { look: 'input', prompt: '数量', number: true, maxChars: 3 });
  y += 76;
  const bar = put(new Progress(), 490, 240, 30, { look: 'bar', value: 0.4 });
  const slider = put(new Slider(), 20, 330, 40, { look: 'slider', max: 20, value: 8 });
  const count = put(new Label(), 370, 100, 40, { text: '8/20' });
  values.name = () => name.text;
  values.slider = () => slider.value;
  // The slider counts to 20 and the bar takes a fraction: 8 gives `8/20` and 0.4. Those same
  // values are written by hand where the three controls are made, so change them together.
  slider.changeHandler = (value) => {
    count.text = `${value}/20`;
    bar.value = value / 20;
  };
  y += 56;
  put(new Check(), 20, 150, 44, { look: 'check', label: '自动出战', selected: true });
  const group = put(new RadioGroup(), 200, 520, 44);
  group.items = ['魏', '蜀', '吴'].map((label, n) =>
    group.add(set(new Button(), { look: 'plain', label, x: n * 130, width: 120, height: 44, size: 22 })),
  );
  y += 60;
  put(new Tab(), 20, 710, 60, { look: 'tabs', labels: ['道具', '装备', '碎片'], selectedIndex: 0 });
  y += 76;
}
/** Rows that scroll down, with pictures in them that go sideways. */
function lists() {
  const cell = () => Object.assign(new Image(), { look: 'item', solid: true, dataSource: undefined as string | undefined });
  const row = () => {
    const box = new Box<number>();
    const inner = box.add(new List<string, ReturnType<typeof cell>>());
    set(box, { look: 'card', solid: true });
    set(inner, {
      horizontal: true,
      x: 160,
      y: 12,
      width: 530,
      height: 90,
      cellWidth: 90,
      cellHeight: 90,
      spaceX: 10,
      make: cell,
    });
    // Set before `array`, so that it is in place when the first cells are filled.
    inner.renderHandler = (it, n) => set(it, { skin: it.dataSource ?? '', about: { quality: n % 5 } });
    inner.array = Array.from({ length: 12 }, (_, n) => say.ITEMS[n % say.ITEMS.length] ?? '');
    box.add(set(new Label(), { name: 'name', x: 20, width: 130, height: 114, text: '', font: font({ size: 26 }) }));
    return box;
  };
  // The rows above leave `y` at 648, so the height is 1334 - 648 - 20 = 666. Thirty rows at 124
  // each are far taller, which gives the list something to scroll.
  const list = put(new List<number, Box<number>>(), 20, 710, 1334 - y - 20, {
    cellWidth: 710,
    cellHeight: 114,
    spaceY: 10,
    make: row,
  });
  list.scrollBar.elasticDistance = 100;
  list.renderHandler = (box, n) => set(box.child('name') ?? {}, { text: `第${n + 1}队` });
  list.array = Array.from({ length: 30 }, (_, n) => n);
  values.rows = () => list.scrollBar.value;
  // Takes the first child of the first cell, which is the inner list only because `row` adds it
  // before the label. With no cell the result is undefined, and JSON leaves `inner` out.
  values.inner = () => list.cells[0]?.children.map((c) => (c instanceof List ? c.scrollBar.value : 0))[0];
}

export default async function showControls() {
  await loadFonts(JSON.stringify([say, TEXT]));
  put(new Image(), 0, 750, 1334, { look: 'sheet' });
  pictures({
    平放: {},
    转动: { rotation: 30 },
    倾斜: { skewY: 25 },
    镜像: { scaleX: -1 },
    缩小: { scaleX: 0.6, scaleY: 0.6 },
    染色: { tint: 0xff8866 },
    置灰: { gray: true },
    半透: { alpha: 0.4 },
  });
  pictures({
    褪色: { filters: [tone(-60, -5)] },
    变亮: { filters: [brightness(25)] },
    发光: { filters: [{ glow: { color: 0xffaa00, blur: 14 } }] },
    叠加: { blend: 'add' },
    裁切: { mask: { shapes: [{ rect: [0, 0, 70, 40] }] } },
    扇形: { mask: { shapes: [{ pie: { x: 35, y: 35, radius: 35, from: -90, to: 130 } }] } },
    挖洞: { mask: { inverse: true, shapes: [{ pie: { x: 35, y: 35, radius: 20 } }, { pie: { x: 60, y: 10, radius: 12 } }] } },
    拖动: { name: 'chip' },
  });
  // Found by the name that the last picture above was given. Without that name nothing could be
  // dragged, and `values.chip` would hold two undefined entries.
  const chip = stage.child('chip');
  if (chip) chip.drags = new Drag(chip, [20, 20, 650, 260], 0.9);
  values.chip = () => [chip?.x, chip?.y];
  put(new Html(), 20, 710, 130, { source: TEXT, font: font({ size: 24, lines: 4, leading: 4 }) });
  y += 140;
  fields();
  lists();
  const screen = await openScreen(stage);
  screen.frame = () => {
    document.body.dataset.values = JSON.stringify(Object.fromEntries(Object.entries(values).map(([name, value]) => [name, value()])));
  };
  return screen;
}
