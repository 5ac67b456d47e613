// The cells in which nearly every screen shows rewards, costs and goods.
import type { TplGetItem } from '#gen/tables';
import { TplFuncOpen } from '#gen/tables';
import { clock } from '../../engine/clock.ts';
import type { Label, Node } from '../../engine/controls.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { row } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { cell } from '../logic/cell.ts';
import { GameAction } from '../logic/entries.ts';
import { layers } from '../logic/MgrStage.ts';
import { BagGrid, IconGrid } from './IconGrid.ts';
import { countOf, type IconRecord, type IconStyle } from './icon.ts';

/** What a screen may add to a record; whatever is absent does not hold. */
export interface Marks {
  got?: boolean;
  setGray?: boolean;
  dot?: boolean;
  /** A preview: a tap does nothing. */
  canOperate?: boolean;
  /** What the icon lies on gets the tap. */
  clan?: boolean;
  noQua?: boolean;
  circle?: boolean;
  /** The numbers of the text that the record was read from; the second is the count. */
  tplArgs?: readonly (string | number)[] | undefined;
  /** `false` locks it. */
  can?: boolean;
  small?: boolean;
  /** Given for the first time only. */
  first?: boolean;
  lock?: boolean;
  hasGet?: boolean;
}
type Reward<M extends keyof Marks = never> = IconRecord & Pick<Marks, M>;
declare module '#gen/ui' {
  interface CellRecords {
    RTIconGridWithName1: Reward<'got' | 'setGray' | 'dot' | 'canOperate' | 'clan' | 'noQua' | 'circle' | 'tplArgs'>;
    RTIconGridWithName2: Reward<'got' | 'setGray' | 'can' | 'small'>;
    RTItmBox: Reward;
    RTRewardItm: Reward<'first' | 'lock' | 'hasGet'>;
    RTNorRwdItm: Reward;
    ItemCell: Reward<'got'>;
    RTGotItemCell: TplGetItem;
  }
}

const iconIn = (box: Node) => box.children.find((c) => c instanceof IconGrid);
/** Puts the icon of a record into a box, as large as fits; without a record, the box shows an empty place. */
export function showIcon(box: Node, record: IconRecord | undefined, style?: IconStyle, Grid = IconGrid) {
  const old = iconIn(box);
  box.look = record ? 'none' : 'slot';
  if (!record) return void old?.destroy();
  const side = Math.min(box.width, box.height),
    icon = old ?? box.add(Object.assign(new Grid(undefined, side), { x: (box.width - side) / 2, y: (box.height - side) / 2 }), 0);
  icon.show(record, style);
  return icon;
}

/** The same for a cell that answers taps itself. */
export const showBagGrid = (box: Node, record: IconRecord | undefined, style?: IconStyle) => showIcon(box, record, style, BagGrid);

/** Sends a copy of the icon in one box to another. */
export function flyIconFromApe2Ape(from: Node, to: Node) {
  const own = iconIn(from);
  if (!own?.info) return;
  const { alert } = layers,
    icon = alert.add(new IconGrid(own.info, own.width, own.height)),
    place = (box: Node) => {
      const [x, y] = alert.fromStage(...box.toStage(box.width / 2, box.height / 2));
      return { x: x - icon.width / 2, y: y - icon.height / 2 };
    };
  Object.assign(icon, place(own), { mouseEnabled: false });
  clock.tween<Node>(icon, place(to), 1000, { done: () => icon.destroy() });
}

/** The parts that a cell has of those that all have in common. */
interface Parts {
  icon: Node;
  name?: Label;
  /** Shows the count in place of the icon. */
  count?: Label;
  marks?: readonly (readonly [mark: Node, on: boolean | undefined])[];
}
function reward({ icon: box, name, count, marks = [] }: Parts, record: IconRecord, style: IconStyle = {}) {
  const icon = showIcon(box, record, count ? { ...style, spe: true } : style),
    { baseInfo, dwCount = 1 } = icon?.info ?? {},
    words = baseInfo?.name ?? '';
  if (name) name.text = words.length > 4 ? `${words.slice(0, 4)}...` : words;
  if (count) count.text = countOf(dwCount);
  for (const [mark, on] of marks) mark.visible = Boolean(on);
  return icon;
}

export const RTIconGridWithName1 = cell('RTIconGridWithName1', {
  draw(k, r, self) {
    const { got, dot, noQua = false, circle = false, tplArgs } = r,
      marks = [
        [k.got, got],
        [k.dot, dot],
      ] as const,
      icon = reward({ icon: k.ctn, name: k.name, marks }, r, { blockQBg: noQua, circleBg: circle, spe: tplArgs !== undefined });
    k.BmpNum.text = String(tplArgs?.[1] ?? '');
    self.gray = Boolean(r.setGray);
    if (icon) [icon.clickEnable, icon.canOperate] = [!r.clan, !r.canOperate];
  },
  empty(k, self) {
    showIcon(k.ctn, undefined);
    k.name.text = k.BmpNum.text = '';
    k.got.visible = k.dot.visible = self.gray = false;
  },
});
export const RTIconGridWithName2 = cell('RTIconGridWithName2', (k, r, self) => {
  const marks = [
      [k.got, r.got],
      [k.lock, r.can === false],
    ] as const,
    icon = reward({ icon: k.ctn, name: k.name, marks }, r);
  self.gray = Boolean(r.setGray);
  if (icon) icon.scaleX = icon.scaleY = r.small ? 52 / 74 : 1;
});
export const RTItmBox = cell('RTItmBox', (k, r) => void reward({ icon: k.ctn, name: k.name }, r));
export const RTRewardItm = cell('RTRewardItm', (k, r) => {
  const marks = [
    [k.imgState, r.first],
    [k.lock, r.lock],
    [k.act, r.hasGet],
  ] as const;
  reward({ icon: k.imgIcon, name: k.labName, marks }, r);
  k.imgIcon.gray = Boolean(r.hasGet);
});
export const RTNorRwdItm = cell('RTNorRwdItm', (k, r) => void reward({ icon: k.imgIcon, count: k.labCnt }, r));
export const ItemCell = cell('ItemCell', (k, r) => void reward({ icon: k.imgIcon, count: k.labCnt, marks: [[k.imgGot, r.got]] }, r));

/** A way to get an item, with the level that it opens at. */
export const RTGotItemCell = cell('RTGotItemCell', (k, { id, desc, funid }, self) => {
  const level = (funid && row(TplFuncOpen, funid)?.dwOpenLevel) || 0,
    open = GlobalData.MyLev() >= level,
    can = open && PlatformInterface.getMe().canPay();
  k.textWay.text = desc;
  k.openDesc.text = open ? '' : LT(100756) + level + LT(100446);
  k.go.visible = k.btnGoto.visible = can;
  self.tap = k.btnGoto.tap = can ? () => GameAction.doAction(id) : undefined;
});
