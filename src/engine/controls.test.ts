/*
 * Puts controls on a stage without a screen and checks what they show, how they are placed and
 * what they tell. A test builds a control with `add`, touches it through `tap` or sets its
 * properties, and compares the control or the calls collected in `told`. Lists and some other
 * controls settle in the next frame, so many tests call `clock.step()` before they look. The stage
 * and `told` are new for each test, and the clock is reset.
 */
import { beforeEach, expect, test } from 'vitest';
import { clock, scriptTimer } from './clock.ts';
import {
  Anim,
  Box,
  Button,
  Check,
  GridBox,
  HBox,
  Html,
  Image,
  Input,
  Label,
  List,
  Panel,
  RadioGroup,
  Slider,
  Tab,
  VBox,
} from './controls.ts';
import { Finger } from './finger.ts';
import { Node, Stage } from './node.ts';
import { Script } from './script.ts';
import { hint } from './scroll.ts';
import { set } from './set.ts';
import { Touch } from './touch.ts';

let stage: Stage;
let told: unknown[];
beforeEach(() => {
  clock.reset();
  stage = new Stage(750, 1000);
  told = [];
});
const say = (what: unknown) => void told.push(what);
/**
 * Presses and lifts a new finger at one point: `part` of the way across the node, halfway down. A
 * missing node throws here, so that a cell that was never made can't pass for a tap without
 * effect.
 */
const tap = (node: Node | undefined, part = 0.5) => {
  const finger = new Finger(stage);
  if (!node) throw new Error('nothing there to tap');
  finger.down(...node.toStage(node.width * part, node.height / 2));
  finger.up();
};
const add = <T extends Node>(node: T, properties: Partial<T>) => stage.add(Object.assign(node, { width: 300, height: 60 }, properties));

test('a record binds to the controls that it names, and to little else', () => {
  const box = set(new Box(), { name: 'cell', width: 10 });
  const label = box.add(set(new Label(), { name: 'labName' }));
  const other = box.add(set(new Label(), { name: 'labCost' }));
  const card = box.add(set(new Box(), { name: 'card' }));
  // Names of children lead to those children, and other keys to the box itself. A plain value
  // becomes the text of a label, while a record sets several properties. The place in the tree,
  // the name, handlers and values of the wrong type, such as a width of `wide`, must stay
  // untouched.
  box.dataSource = {
    labName: 5,
    labCost: { text: '80', color: '#fff', parent: 'x', tap: 'x' },
    card: { name: 'somebody', children: [], alpha: 0.5 },
    gray: true,
    width: 'wide',
    stage: 'x',
    missing: null,
  };
  expect([label.text, other.text, other.color, other.parent, card.name, card.alpha]).toEqual(['5', '80', '#fff', box, 'card', 0.5]);
  expect([box.gray, box.width, box.stage]).toEqual([true, 10, undefined]);
});

class Cell extends Box<number> {
  readonly box = this.add(set(new Node(), { name: 'selectBox' }));
  override solid = true;
}
const list = (properties: Partial<List<number, Cell>> = {}) =>
  add(new List<number, Cell>(), { width: 200, height: 300, across: 2, make: () => new Cell(), ...properties });
const records = (count: number) => Array.from({ length: count }, (_, n) => n);
const shown = (of: List<number, Cell>) => of.cells.map((c) => [c.dataSource, c.x, c.y]);

test('a list has cells for what is in sight, and hands on those that scroll out', () => {
  const it = list({ array: records(100), spaceY: 10 });
  clock.step();
  const cells = new Set(it.cells);
  // Record 7 is in row 3 with record 6, so that row comes to the top and the first cell holds 6,
  // not 7.
  it.scrollTo(7);
  expect(shown(it).slice(0, 3)).toEqual([
    [6, 0, 0],
    [7, 100, 0],
    [8, 0, 110],
  ]);
  // Rows are 100 high with gaps of 10, so row 3 starts at 330 and lies at -20 now. The set taken
  // before scrolling proves that no cell was made anew.
  it.scrollBar.value = 350;
  expect([it.startIndex, it.cells.length, it.cell(6)?.y, it.cells.every((c) => cells.has(c))]).toEqual([6, 8, -20, true]);
  it.array = records(3);
  clock.step();
  expect([it.scrollBar.value, shown(it).map(([record]) => record)]).toEqual([0, [0, 1, 2, undefined]]);
  expect(it.filled).toBe(210); // so far its ground reaches
  expect(it.cells.map((cell) => cell.visible)).toEqual([true, true, true, false]);
});

test('a list that goes sideways does the same along the other side', () => {
  const it = list({ horizontal: true, across: 1, array: records(20), spaceX: 20 });
  clock.step();
  // The way is 20 cells of 100 and 19 gaps of 20, less the 200 in sight: 2180.
  it.tweenTo(5, 100, () => say('there'));
  for (let n = 0; n < 10; n++) clock.step();
  expect([shown(it)[0], it.scrollBar.max, told]).toEqual([[5, 0, 0], 2180, ['there']]);
});

test('a strip has in sight what code chooses, also when it comes back; its arrows lead on by whole cells', () => {
  const it = list({ horizontal: true, across: 1, array: records(20) });
  const [next, last] = [new Node(), new Node()];
  // The arrows are not on the stage, where a finger could find them, so they are given a touch
  // directly.
  const press = (arrow: Node) => arrow.answer(new Touch(arrow, 0, 0));
  const inSight = () => [it.startIndex, it.startIndex + 1];
  clock.step();
  hint(it.scrollBar, next, last);
  // Two cells fit, so choosing 9 scrolls only until it is the last in sight, with 8 before it.
  it.selectedIndex = 9;
  expect(inSight()).toEqual([8, 9]);
  press(next);
  expect(it.scrollBar.value / it.pitch).toBe(9);
  press(last);
  press(last);
  expect(it.scrollBar.value / it.pitch).toBe(7);
  const { parent } = it;
  // The arrows have left the strip at 7. Coming back to the stage brings the chosen cell into
  // sight again.
  it.remove();
  parent?.add(it);
  expect(inSight()).toEqual([8, 9]);
});

test('a selection is told on a change only, marks its cell, and keeps to the records', () => {
  const it = list({ array: records(10), selectHandler: say });
  const marked = () => it.cells.filter((c) => c.box.visible).map((c) => c.dataSource);
  clock.step();
  tap(it.cell(2));
  tap(it.cell(2));
  expect([told, marked(), it.selectedItem]).toEqual([[2], [2], 2]);
  // Ten records make five rows, so the bar stops at 200, where the row of record 2 is just out of
  // sight. Its old cell may serve another record by now and must not keep the mark.
  it.scrollBar.value = 250;
  expect(marked()).toEqual([]);
  // Index 2 no longer exists, so the selection falls back to 1, the last record. This is told
  // before the -1 that follows, without a frame between them.
  it.array = records(2);
  it.selectedIndex = -1;
  it.selects = false;
  clock.step();
  tap(it.cell(0));
  expect(told).toEqual([2, 1, -1]);
});
test('what is chosen has a frame, also where its cell has none', () => {
  const it = add(new List<number, Box<number>>(), { width: 200, height: 300, array: records(3), make: () => new Box() });
  clock.step();
  const framed = () => it.cells.map((cell) => cell.children.some(({ look, visible }) => look === 'select' && visible));
  // Choosing twice shows that the frame leaves the cell that had it before.
  for (const index of [1, 2]) it.selectedIndex = index;
  expect(framed()).toEqual([false, false, true]);
});

test('rows that differ in height follow each other, also when one grows', () => {
  const records = [40, 200, 60, 90, 120, 30].map((height) => ({ height }));
  const it = add(new List<{ height: number }, Box<{ height: number }>>(), { height: 250, uneven: true, spaceY: 10, make: () => new Box() });
  // The height of a row is known only once its cell has been rendered, so the list has to measure
  // rows here before it can place those behind them.
  it.renderHandler = (cell, index) => {
    cell.height = records[index]?.height ?? 0;
  };
  const rows = () => it.cells.flatMap((c) => (c.y < 250 && c.dataSource ? [[c.y, c.height]] : []));
  it.array = records;
  // Six rows with five gaps take 590, and 250 are in sight, so the bar ends at 340. Row 5 starts
  // at 560 and can't reach the top; it comes to rest at 220.
  it.scrollTo(5);
  clock.step();
  expect([it.scrollBar.value, rows()]).toEqual([
    340,
    [
      [-10, 90],
      [90, 120],
      [220, 30],
    ],
  ]);
  records[4]!.height = 150;
  // The list can't notice a change inside a record, so it has to be told. With 30 more in row 4
  // the end moves from 340 to 370, and row 5 follows at 150 + 10.
  it.refresh(4);
  clock.step();
  expect([it.scrollBar.max, it.cell(5)!.y - it.cell(4)!.y]).toEqual([370, 160]);
});

test('a tap that something in a cell answers selects nothing, but is told', () => {
  const it = list({ array: records(2), selectHandler: say });
  clock.step();
  it.cell(0)?.add(set(new Node(), { width: 100, height: 100, tap: () => say('icon') }));
  it.on('tap', () => say('tap'));
  tap(it.cell(0));
  tap(it.cell(1));
  // The icon keeps the list from selecting 0 but not from telling its own tap. For the second cell
  // the selection comes before the tap.
  expect(told).toEqual(['icon', 'tap', 1, 'tap']);
});

test('a handler may set new records or remove its own cell while it runs', () => {
  const it = list({ array: records(6) });
  it.renderHandler = (cell, index) => {
    if (cell.dataSource === 1) cell.remove();
    // The length is checked so that records are replaced once only; the new ones also have an
    // index 3. That is record 1, whose cell removes itself, which leaves three.
    if (index === 3 && it.array.length === 6) it.array = [7, 8, 9, 1];
  };
  clock.step();
  expect(shown(it).map(([record]) => record)).toEqual([7, 8, 9]);
  it.refresh();
  expect(it.cells).toHaveLength(3);
});

test('a tap selects what was seen under the finger, wherever a list that is told anew has it by then', () => {
  const people = (...names: string[]) => names.map((name) => ({ name }));
  const it = stage.add(set(new List<{ name: string }, Box<{ name: string }>>(), { width: 300, height: 200, selectHandler: () => {} }));
  it.make = () => new Box();
  it.array = people('a', 'b', 'c');
  clock.step();
  const finger = new Finger(stage);
  finger.down(...it.cell(1)!.toStage(50, 50));
  // The records are new objects, so the list can't find `b` by identity, and index 1 belongs to
  // `a` when the finger lifts.
  it.array = people('new', 'a', 'b', 'c');
  clock.step();
  finger.up();
  expect(it.selectedItem?.name).toBe('b');
});

test('marks tell whether there is more before and behind', () => {
  const [next, last] = [new Node(), new Node()];
  const it = list({ array: records(10) });
  const seen = () => [last.visible, next.visible];
  hint(it.scrollBar, next, last);
  expect(seen()).toEqual([false, true]);
  it.scrollBar.value = 100;
  expect(seen()).toEqual([true, true]);
  it.scrollBar.value = 1000;
  expect(seen()).toEqual([true, false]);
  it.scrollBar.value = it.scrollBar.max - 8; // but for the edge of a cell, the last one is seen
  expect(seen()).toEqual([true, false]);
  it.array = [];
  clock.step();
  expect(seen()).toEqual([false, false]);
});

test('code may widen the range of a scroll bar; new records end that', () => {
  const it = list({ array: records(10) });
  const { scrollBar } = it;
  clock.step();
  // The list is laid out before this, since laying out new records sets the range again, as the
  // end of the test shows. Without the lower `min` the bar would stop at 0.
  set(scrollBar, { min: -50, max: 400 });
  scrollBar.value = -80;
  expect([scrollBar.value, it.cell(0)?.y]).toEqual([-50, 50]);
  it.array = records(10);
  clock.step();
  expect([scrollBar.value, scrollBar.max]).toEqual([0, 200]);
});

test('a slider follows the finger in steps, and its handler may set it back', () => {
  const slider = add(new Slider(), { max: 20, tick: 5 });
  slider.changeHandler = (v) => {
    say(v);
    // Setting the value calls the handler again, so 10 is told right after 20. The condition no
    // longer holds for 10, which ends the recursion.
    if (v > 10) slider.value = 10;
  };
  // A tap at 0.3 of the width means 6, which goes to the step at 5; one at 0.95 means 19 and goes
  // to 20.
  tap(slider, 0.3);
  tap(slider, 0.95);
  slider.value = -3;
  expect([told, slider.value]).toEqual([[5, 20, 10, 0], 0]);
});

test('a box to tick flips itself, a radio button leaves that to its group', () => {
  const check = add(new Check(), {});
  check.on('change', () => say(check.selected));
  tap(check);
  tap(check);
  check.toggles = false;
  tap(check);
  expect([told, check.selected]).toEqual([[true, false], false]);

  const group = add(new RadioGroup(), { y: 100, selectHandler: say });
  group.items = [0, 1, 2].map((n) => group.add(set(new Button(), { x: n * 100, width: 100, height: 60 })));
  tap(group.items[1]);
  group.items[2]!.disabled = true;
  // At 0.9 of the group's width the finger is over the third button, which is disabled, so the
  // choice stays.
  tap(group, 0.9);
  expect([told.slice(2), group.items.map((b) => b instanceof Button && b.selected)]).toEqual([[1], [false, true, false]]);
});

test('the buttons of a tab share its width with those that are seen', () => {
  const tab = add(new Tab(), { labels: ['a', 'b', 'c'], selectHandler: say });
  const places = () => tab.items.filter((b) => b.visible).map((b) => [b.label, b.x, b.width]);
  tab.items[0]!.visible = false;
  tab.addItem('d');
  // The index counts hidden buttons too: `c` is the second one seen but is told as 2.
  tap(tab.items[2]);
  expect([places(), told]).toEqual([
    [
      ['b', 0, 100],
      ['c', 100, 100],
      ['d', 200, 100],
    ],
    [2],
  ]);
  tab.delItem(tab.items[1]!);
  expect(places()).toEqual([
    ['c', 0, 150],
    ['d', 150, 150],
  ]);
});

test('boxes place what they hold anew when it hides, grows, comes or goes', () => {
  const row = add(new HBox(), { space: -10, align: 0.5 });
  const column = add(new VBox(), { space: 5 });
  const parts = [20, 30, 40].map((size) => set(new Node(), { width: size, height: size }));
  for (const part of parts) row.add(part);
  parts[1]!.visible = false;
  // The hidden part takes neither width nor gap, so the third starts at 20 - 10 and the row is 50
  // wide. The parts stand in the middle of the row's height of 60.
  expect([parts.map((p) => [p.x, p.y]), row.width]).toEqual([
    [
      [0, 20],
      [10, 15],
      [10, 10],
    ],
    50,
  ]);
  // A node has one parent, so adding the parts here takes them out of the row, which shrinks to 0.
  for (const part of parts) column.add(part);
  parts[0]!.height = 100;
  expect([parts[2]!.y, column.height, row.width]).toEqual([105, 145, 0]);
});

// With 1 each column is filled from top to bottom before the next; with 0 the icons go row by row.
test.each([
  [1, [0, 10, 0, 10]],
  [0, [0, 0, 10, 10]],
] as const)('a grid fills its columns in direction %i', (dir, rows) => {
  const grid = add(new GridBox(), {
    Cols: [
      { num: 2, dir },
      { num: 2, dir },
    ],
  });
  const icons = rows.map(() => set(new Node(), { width: 10, height: 10 }));
  for (const icon of icons) grid.add(icon);
  expect(icons.map((i) => i.y)).toEqual(rows);
});

test('a panel scrolls as far as what it holds, and cuts it off only then', () => {
  const panel = add(new Panel(), { height: 100 });
  const text = panel.add(set(new Html(), { width: 300, font: { size: 20, style: 'body', align: 'left', lines: 1 }, source: '一<br/>二' }));
  expect([text.height, panel.clips, panel.scrollBar.max]).toEqual([56, false, 0]);
  text.source += '<br/>三<br/>四';
  // Four lines of 28 make 112, which is 12 more than the panel's height, so 500 is cut to 12.
  panel.scrollBar.value = 500;
  expect([panel.clips, panel.scrollBar.value, panel.scrollY]).toEqual([true, 12, 12]);
  text.source = '';
  clock.step();
  expect([panel.clips, panel.scrollY]).toEqual([false, 0]);
});

test('a text is as large as its letters until it is given a size', () => {
  const label = set(new Label(), { text: '四个汉字' });
  expect([label.width, label.textHeight]).toEqual([88, 22 * 1.4]);
  label.text = '六个汉字文本';
  expect(label.width).toBe(132);
  label.width = 100;
  label.font = { ...label.font, lines: 2 };
  label.text = '六个汉字文本';
  // Four letters of 22 fill 88, and a fifth would need 110 of the 100 given, so the text breaks
  // there.
  expect([label.width, label.textWidth, label.height]).toEqual([100, 88, 2 * 22 * 1.4]);
});

test('a picture tells when it is there, also those who listen late', () => {
  const image = set(new Image(), { skin: 'coin.png' });
  image.on('loaded', () => say(image.width));
  clock.step();
  image.skin = 'gem.png';
  clock.step();
  // An empty skin has nothing to load, so it adds no third call.
  image.skin = '';
  clock.step();
  expect(told).toEqual([106, 106]);
});

// The limit counts whole characters, though `𠀀` takes two units of a JavaScript string. Letters
// that aren't allowed go before the text is cut: `1x23` gives `12`, while cutting first would
// leave only `1`.
test.each<[Partial<Input>, string, string]>([
  [{ maxChars: 3 }, '汉𠀀字多了', '汉𠀀字'],
  [{ restrict: 'a-zA-Z0-9一-龥' }, '赵 云<b>7', '赵云b7'],
  [{ restrict: '[一-龥]' }, 'a赵[云]', '赵云'],
  [{ number: true, maxChars: 2 }, '1x23', '12'],
])('an input with %o takes of "%s" only "%s"', (properties, typed, taken) => {
  const input = Object.assign(new Input(), properties);
  input.on('input', () => say(input.text));
  input.type(typed);
  // Typing what is already there changes nothing and must not be told again.
  input.type(taken);
  expect(told).toEqual([taken]);
});

test('an input that leaves the stage is left', () => {
  const input = add(new Input(), {});
  for (const event of ['focus', 'blur'] as const) input.on(event, () => say(event));
  tap(input);
  input.remove();
  expect([told, input.focused]).toEqual([['focus', 'blur'], false]);
});

test('a timeline moves its controls from where the scene has them, once or round after round', () => {
  const light = add(new Node(), { x: 50 });
  const ani = stage.add(set(new Anim(), { controls: { light }, source: 'light.x 0:-40 10:0; light.alpha 0:0 5:1', interval: 16 }));
  ani.on('complete', () => say('complete'));
  ani.play(5, false);
  // Values of x are offsets from the place in the scene: halfway from -40 to 0 is -20, so 50
  // becomes 30. Alpha is taken as it is.
  expect([light.x, light.alpha]).toEqual([30, 1]);
  // The timeline has to add its steps to wherever the light is, so a move from outside lasts: 130
  // and the remaining 20 make 150.
  light.x += 100;
  for (let n = 0; n < 5; n++) clock.step();
  expect([light.x, ani.isPlaying, told]).toEqual([150, false, ['complete']]);
  ani.play();
  // Rounds of ten frames end at 10 and 20, each telling `complete`. Frame 25 is the middle of the
  // third, 20 short of 150.
  for (let n = 0; n < 25; n++) clock.step();
  expect([light.x, ani.isPlaying, told.length]).toEqual([130, true, 3]);
  ani.remove();
  clock.step();
  expect(light.x).toBe(130);
});

test('a script acts while its node is on the stage and it is switched on', () => {
  class Wheel extends Script {
    override onAwake = () => say('awake');
    override onEnable = () => say('on');
    override onDisable = () => say('off');
    override onUpdate = () => say(this.owner.name);
    override onClick = () => say('click');
    override onDestroy = () => say('end');
  }
  const node = set(new Node(), { name: 'node', width: 50, height: 50 });
  const wheel = new Wheel().attach(node);
  // The node is not on the stage yet, so this step must not call `onUpdate`.
  scriptTimer.step();
  stage.add(node);
  clock.step();
  tap(node);
  wheel.enabled = false;
  clock.step();
  tap(node);
  wheel.enabled = true;
  // Destroying an enabled script switches it off before its end, and the step after it finds
  // nothing left to update.
  node.destroy();
  clock.step();
  expect(told.join(' ')).toBe('awake on node click off on off end');
});
