// Where the things are that guides speak of: controls by name, and what lists hold.
import type { TblGuide } from '#gen/tables';
import { CellBox, Image, List, layers, Node, stage, type View } from '#kit';

/** Kinds of steps. */
export const Kind = {
  speech: 1,
  control: 2,
  item: 3,
  equipment: 4,
  entry: 5,
  inCell: 6,
  story: 7,
  building: 8,
  hero: 9,
  show: 10,
  expedition: 11,
} as const;
/** What a list should have chosen is chosen already. */
export const CHOSEN = 'chosen';
type Found = Node | typeof CHOSEN | undefined;

export function named({ ui }: { ui: object }, name: string): Node | undefined {
  const control: unknown = Reflect.get(ui, name);
  return control instanceof Node ? control : undefined;
}
/** A cell can keep room for what it does not show now: where only the picture of a thing is seen, that is what is meant. */
export function seenOf(target: Node): Node {
  const parts =
    target instanceof CellBox ? target.children.filter((part) => part.visible && !(part instanceof Image && part.look === 'dot')) : [];
  return parts.length === 1 ? parts[0]! : target;
}
/** Reaches for a control as if the guide's own marks did not lie over it. */
export function pastMarks<T>(control: Node, reach: () => T): T {
  const { tips } = layers;
  const { mouseEnabled } = tips;
  tips.mouseEnabled = tips.holds(control);
  const found = reach();
  tips.mouseEnabled = mouseEnabled;
  return found;
}
/** Whether a finger on the middle of a control gets through to its panel. */
export function inReach(control: Node, panel: View) {
  if (!control.stage || !control.shown()) return false;
  const under = pastMarks(control, () => stage.hit(...control.toStage(control.width / 2, control.height / 2)));
  return !under || panel.holds(under);
}

type Wanted = (record: unknown, index: number) => boolean;
/** A record is the thing itself, or tells more about it and has it in a field. */
const has =
  (within: string, value: number, ...fields: string[]): Wanted =>
  (record) =>
    [record, Reflect.get(Object(record), within)].some((thing) => fields.some((field) => Reflect.get(Object(thing), field) === value));
const isAt =
  (wanted: number): Wanted =>
  (_, index) =>
    index === wanted;

/** The cell of the first record that is wanted; the list brings it to sight. */
function cellOf(view: View, name: string, wanted: Wanted, choose = false): Found {
  const list = named(view, name);
  if (!(list instanceof List)) return undefined;
  const index = list.array.findIndex(wanted);
  if (index < 0) return undefined;
  if (choose && list.selectedIndex === index) return CHOSEN;
  const cell = list.cell(index);
  const outside = !cell || (list.horizontal ? cell.x + cell.width > list.width + 1 : cell.y + cell.height > list.height + 1);
  if (outside) list.scrollTo(index);
  return list.cell(index);
}
type Finder = (step: TblGuide, view: View) => Found;
const control: Finder = ({ compName }, view) => named(view, compName);
const _Ex_UseBItem: Finder = ({ compName, itemID }, view) => cellOf(view, compName, has('equip', itemID, 'dwBaseId', 'id'));
const _EX_SelLItem: Finder = ({ compName, selectIndex }, view) => cellOf(view, compName, isAt(selectIndex), true);
const _Ex_Fellow: Finder = ({ compName, selectIndex }, view) => cellOf(view, compName, has('hero', selectIndex, 'id', 'CardID'), true);
const _EX_ClickLItem: Finder = ({ compName, selectIndex, cellItem }, view) => {
  const cell = cellOf(view, compName, isAt(selectIndex));
  return cell instanceof CellBox ? named(cell, cellItem) : undefined;
};

/** By the kind of a step: what the player is to tap. */
export const targets: Readonly<Record<number, Finder>> = {
  [Kind.control]: control,
  [Kind.building]: control,
  [Kind.item]: _Ex_UseBItem,
  [Kind.equipment]: _Ex_UseBItem,
  [Kind.entry]: _EX_SelLItem,
  [Kind.inCell]: _EX_ClickLItem,
  [Kind.hero]: _Ex_Fellow,
};
