// Where the things are that guides speak of: controls by name, and what lists hold.
import type { TblGuide } from '#gen/tables';
import { CellBox, List, layers, Node, stage, type View } from '#kit';

/** What a list should have chosen is chosen already. */
export const CHOSEN = 'chosen';
type Found = Node | typeof CHOSEN | undefined;

export function named({ ui }: { ui: object }, name: string): Node | undefined {
  const control: unknown = Reflect.get(ui, name);
  return control instanceof Node ? control : undefined;
}
/** Whether a finger on the middle of a control gets through to its panel. */
export function inReach(control: Node, panel: View) {
  if (!control.stage || !control.shown()) return false;
  const { tips } = layers,
    { mouseEnabled } = tips;
  tips.mouseEnabled = tips.holds(control); // the guide's own marks do not count
  const under = stage.hit(...control.toStage(control.width / 2, control.height / 2));
  tips.mouseEnabled = mouseEnabled;
  return !under || panel.holds(under);
}

type Wanted = (record: unknown, index: number) => boolean;
const has =
  (value: number, ...fields: string[]): Wanted =>
  (record) =>
    typeof record === 'object' && record !== null && fields.some((field) => Reflect.get(record, field) === value);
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
  const cell = list.cell(index),
    outside = !cell || (list.horizontal ? cell.x + cell.width > list.width + 1 : cell.y + cell.height > list.height + 1);
  if (outside) list.scrollTo(index);
  return list.cell(index);
}
const control = ({ compName }: TblGuide, view: View) => named(view, compName),
  item = ({ compName, itemID }: TblGuide, view: View) => cellOf(view, compName, has(itemID, 'dwBaseId', 'id'));

/** By the kind of a step: what the player is to tap. */
export const targets: Readonly<Record<number, (step: TblGuide, view: View) => Found>> = {
  2: control,
  3: item,
  4: item,
  5: ({ compName, selectIndex }, view) => cellOf(view, compName, isAt(selectIndex), true),
  6({ compName, selectIndex, cellItem }, view) {
    const cell = cellOf(view, compName, isAt(selectIndex));
    return cell instanceof CellBox ? named(cell, cellItem) : undefined;
  },
  8: control,
  9: ({ compName, selectIndex }, view) => cellOf(view, compName, has(selectIndex, 'id'), true),
};
