// The cells in which nearly every screen shows rewards, costs and goods.
import { TplFuncOpen, type TplGetItem } from '#gen/tables';
import type { CellRecords } from '#gen/ui';
import type { Label, Node } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { row } from '../../tables/rows.ts';
import { LT, ShowCoinStr } from '../../utils/StrUtils.ts';
import { cell } from '../windows/cell.ts';
import { GameAction } from '../windows/entries.ts';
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
  /** What it is given for, in two characters. */
  deed?: string;
}
type Reward<M extends keyof Marks = never> = IconRecord & Pick<Marks, M>;
declare module '#gen/ui' {
  interface CellRecords {
    RTIconGridWithName1: Reward<'got' | 'setGray' | 'dot' | 'canOperate' | 'clan' | 'noQua' | 'circle' | 'tplArgs'>;
    RTIconGridWithName2: Reward<'got' | 'setGray' | 'can' | 'small'>;
    RTItmBox: Reward;
    RTRewardItm: Reward<'first' | 'lock' | 'hasGet'>;
    RTNorRwdItm: Reward;
    RTBOSSRwd: Reward<'deed'>;
    ItemCell: Reward<'got'>;
    /** With the item that the player wants. */
    RTGotItemCell: TplGetItem & { wanted?: number | undefined };
  }
}

/** The icon that stands in a box. */
export const iconIn = (box: Node) => box.children.find((c) => c instanceof IconGrid);
/** Puts the icon of a record into a box, as large as fits; without a record, the box shows an empty place. */
export function showIcon(box: Node, record: IconRecord | undefined, style?: IconStyle, Grid = IconGrid) {
  const old = iconIn(box);
  box.look = record ? 'none' : 'slot';
  if (!record) return void old?.destroy();
  const side = Math.min(box.width, box.height);
  const icon = old ?? box.add(set(new Grid(undefined, side), { x: (box.width - side) / 2, y: (box.height - side) / 2 }), 0);
  icon.show(record, style);
  return icon;
}

/** The same for a cell that answers taps itself. */
export const showBagGrid = (box: Node, record: IconRecord | undefined, style?: IconStyle) => showIcon(box, record, style, BagGrid);

/** The parts that a cell has of those that all have in common. */
interface Parts {
  icon: Node;
  name?: Label;
  /** Shows the count in place of the icon. */
  count?: Label;
  marks?: readonly (readonly [mark: Node, on: boolean | undefined])[];
}
function reward({ icon: box, name, count, marks = [] }: Parts, record: IconRecord) {
  const icon = showIcon(box, record, { spe: count !== undefined });
  const { baseInfo, dwCount = 1 } = icon?.info ?? {};
  if (name) name.text = baseInfo?.name ?? '';
  if (count) count.text = countOf(dwCount);
  for (const [mark, on] of marks) mark.visible = Boolean(on);
  return icon;
}

/** The parts of the usual reward; a cell of a feature has those that it needs. */
interface RewardParts {
  ctn: Node;
  name?: Label;
  got?: Node;
  dot?: Node;
  /** Shows the count that its table has, be it 1. */
  BmpNum?: Label;
}
/** Draws the usual reward, for every cell that is one and more. */
export function showReward(k: RewardParts, r: CellRecords['RTIconGridWithName1'], self: Node) {
  const { noQua = false, circle = false, tplArgs } = r;
  const icon = showIcon(k.ctn, r, { blockQBg: noQua, circleBg: circle, spe: Boolean(k.BmpNum && tplArgs) });
  if (k.name) k.name.text = icon?.info?.baseInfo?.name ?? '';
  if (k.got) k.got.visible = Boolean(r.got);
  if (k.dot) k.dot.visible = Boolean(r.dot);
  if (k.BmpNum) k.BmpNum.text = tplArgs ? ShowCoinStr(Number(tplArgs[1])) : '';
  self.gray = Boolean(r.setGray);
  if (icon) [icon.clickEnable, icon.canOperate] = [r.clan ? false : undefined, !r.canOperate];
  return icon;
}
cell('RTIconGridWithName1', {
  draw: showReward,
  empty(k, self) {
    showIcon(k.ctn, undefined);
    k.name.text = k.BmpNum.text = '';
    k.got.visible = k.dot.visible = self.gray = false;
  },
});
cell('RTIconGridWithName2', (k, r, self) => {
  const marks = [
    [k.got, r.got],
    [k.lock, r.can === false],
  ] as const;
  const icon = reward({ icon: k.ctn, name: k.name, marks }, r);
  self.gray = Boolean(r.setGray);
  if (icon) icon.scaleX = icon.scaleY = r.small ? 52 / 74 : 1;
});
cell('RTItmBox', (k, r) => void reward({ icon: k.ctn, name: k.name }, r));
cell('RTBOSSRwd', (k, r) => {
  reward({ icon: k.ctn, name: k.name, marks: [[k.type, r.deed !== undefined]] }, r);
  k.type.text = r.deed ?? '';
});
cell('RTRewardItm', (k, r) => {
  const marks = [
    [k.imgState, r.first],
    [k.lock, r.lock],
    [k.act, r.hasGet],
  ] as const;
  reward({ icon: k.imgIcon, name: k.labName, marks }, r);
  k.imgIcon.gray = Boolean(r.hasGet);
});
cell('RTNorRwdItm', (k, r) => void reward({ icon: k.imgIcon, count: k.labCnt }, r));
cell('ItemCell', (k, r) => void reward({ icon: k.imgIcon, count: k.labCnt, marks: [[k.imgGot, r.got]] }, r));

/** A way to get an item, with the level that it opens at. */
cell('RTGotItemCell', (k, { id, desc, funid, wanted }, self) => {
  const level = (funid && row(TplFuncOpen, funid)?.dwOpenLevel) || 0;
  const open = GlobalData.MyLev() >= level;
  k.textWay.text = desc;
  k.openDesc.text = open ? '' : LT('达到#100756') + level + LT('级开启');
  GameAction.lead(k.btnGoto, open && PlatformInterface.getMe().canPay() ? id : 0, { wanted });
  self.tap = k.btnGoto.tap;
});
