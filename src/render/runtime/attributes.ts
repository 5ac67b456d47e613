// Rows that tell attributes: what somebody or something has, and what comes with the next step.
import { LSxilianTpl } from '#gen/tables';
import type { Cell, CellKids } from '#gen/ui';
import { clock } from '../../engine/clock.ts';
import { Box, Image, Label, type Node } from '../../engine/controls.ts';
import { placed } from '../../engine/scene.ts';
import { type AttrPair, rows } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { LT } from '../../utils/StrUtils.ts';
import { BlingForYY } from '../logic/bling.ts';
import { cell } from '../logic/cell.ts';
import { showPicture } from './pictures.ts';

/** An attribute with what a screen wants told about it. */
export interface AttrRow extends AttrPair {
  /** After the next step; 0 for none. */
  nextValue?: number;
  /** What strengthening adds. */
  QHval?: number;
  /** 1 and 2 lift it out of the others. */
  flag?: number;
  /** An empty row. */
  noAttr?: boolean;
  /** Refining stage and kind: they limit the value. */
  order?: number;
  nor?: number;
  /** The value alone. */
  noName?: boolean;
  /** Perfect (-1) or at its limit (1). */
  isMax?: number;
  isSpe?: boolean;
  bling?: boolean;
  nextBling?: boolean;
  /** Stands before the name. */
  prefix?: string;
  /** Stands between name and value. */
  deli?: string;
  /** Another player's: nothing to gain. */
  isObserve?: boolean;
  color?: string;
  showArrow?: boolean;
}
interface MarkedAttr extends AttrPair {
  /** Only the first two characters of the name. */
  twoWord?: boolean;
  markAttr?: { text: number; color: string };
  /** -1 for none. */
  soulvalue?: number;
}
interface Training extends AttrPair {
  max: number;
  /** The name in place of the picture. */
  useLabName?: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTAbiCell: AttrRow;
    RTAbiCell4: AttrRow;
    AbiC1: AttrPair;
    AbiC1NoDel: AttrPair;
    AbiC3: MarkedAttr;
    AbiC4: AttrPair & { empty?: boolean };
    AbiC5: AttrPair;
    RTAbiCell2: AttrPair;
    RTDragAbi: Training;
    ScoreBox2: { cp: number; addCP?: number };
  }
}
/** Gains, special ones and others, on paper. */
const GAIN = { special: '#376693', usual: '#2d8858' } as const;
const { GetAttrName, GetAttrShowStr } = AttrKind;
const told = ({ type, value }: AttrPair) => GetAttrShowStr(type, value);
const blink = (node: Node, on: boolean) => (on ? BlingForYY.register(node) : BlingForYY.unregister(node));
const GAP = 8;
/** Has a value begin where the words of its name end, and gives it the rest of the row. */
function after(name: Label, value: Label, room: number) {
  name.width = room - name.x; // so that it is measured whole
  value.x = name.x + (name.text ? name.textWidth + GAP : 0);
  value.width = room - value.x;
  value.font = { ...value.font, align: 'left' };
}
type Part = readonly [node: Node, meant: boolean];
/** Puts controls behind the words of a label, one after the other; those that are not meant, or do not fit, hide. */
function follow(label: Label, room: number, parts: readonly Part[], gap = GAP) {
  let x = label.x + label.textWidth + gap;
  for (const [node, meant] of parts) {
    const width = node instanceof Label ? node.textWidth : node.width;
    node.visible = meant && x + width <= room;
    if (!node.visible) continue;
    [node.x, node.y] = [x, label.y + (label.height - node.height) / 2];
    x += width + gap;
  }
  return parts.every(([node, meant]) => node.visible === meant);
}
/** Sizes of letters. Rows that tell two values in a narrow column begin with smaller ones, so that all of a list are alike. */
const SIZES = [24, 22, 20, 18, 16],
  SMALL = 20,
  NARROW = 400;
/** The same behind a name and its value, in letters as large as all of it fits. */
function fitted(name: Label, value: Label, room: number, parts: readonly Part[], largest = SIZES[0]!) {
  const letters = [value, ...parts.flatMap(([node]) => [node, ...node.children])].filter((node) => node instanceof Label);
  for (const size of SIZES.filter((s) => s <= largest)) {
    name.font = { ...name.font, size: size === SIZES[0] ? size + 2 : size };
    for (const label of letters) Object.assign(label, { font: { ...label.font, size }, width: room });
    for (const [node] of parts) if (node instanceof Image) shrink(node, size / SIZES[0]!);
    for (const [node] of parts)
      if (node instanceof Box) node.width = Math.max(...node.children.map((c) => (c instanceof Label ? c.textWidth : c.width)));
    after(name, value, room);
    if (follow(value, room - 4, parts, size / 3)) return;
  }
}
/** From the size that its scene gives it. */
function shrink(node: Node, part: number) {
  const [, , width = node.width, height = node.height] = placed.get(node)?.at ?? [];
  Object.assign(node, { width: width * part, height: height * part });
}

/** How far refining can raise it, if it can: the last entry of `value_weight|…`. */
function limitOf({ type, order, nor = 0 }: AttrRow) {
  const dice = order && rows(LSxilianTpl, { order, xltype: nor, attrtype: type })[0];
  return dice ? Number.parseFloat(dice.prob.split('|').at(-1) ?? '') : undefined;
}
/** What strengthening adds, and what refining can make of it; '' where there is nothing to say. */
function notes(r: AttrRow) {
  const { type, value, QHval = 0 } = r,
    limit = limitOf(r);
  return {
    intenAttr: QHval > 0 ? `${LT(101148)}${GetAttrShowStr(type, QHval)}]` : '',
    maxval: limit === undefined ? '' : value >= limit ? LT(200372) : `${LT(102043)} ${GetAttrShowStr(type, limit)}]`,
  };
}
/** Writes an attribute; gives back the marks that may follow its value. */
function nameAndValue(k: Pick<CellKids['RTAbiCell'], 'labName' | 'labAttr' | 'imgMax' | 'imgArrow'>, r: AttrRow, self: Node, deli = '') {
  const { type, value, noAttr, noName = false, isMax = 0 } = r,
    stamped = noName && isMax !== 0;
  k.labName.text = noName || noAttr ? '' : `${r.prefix ?? ''}${GetAttrName(type)}${deli}`;
  k.labAttr.text = noAttr || stamped || (noName && !value) ? '' : told(r);
  k.labAttr.color = r.color ?? (noName ? GAIN[r.isSpe ? 'special' : 'usual'] : '');
  showPicture(k.imgMax, isMax < 0 ? 'tx_wanmei.png' : 'tx_jizhi.png');
  showPicture(k.imgArrow, r.isSpe ? 'jt_up2.png' : 'upjiantou1.png');
  after(k.labName, k.labAttr, self.width);
  blink(self, noName && Boolean(r.bling));
  return [
    [k.imgMax, stamped],
    [k.imgArrow, r.showArrow ?? (noName && !stamped && value !== 0)],
  ] as const;
}
export const RTAbiCell = cell('RTAbiCell', (k, r, self) => {
  const { type, value, noAttr, noName } = r,
    next = noAttr ? 0 : (r.nextValue ?? 0),
    gain = next - value,
    narrow = next !== 0 && self.width < NARROW,
    { intenAttr, maxval } = notes(r),
    marks = nameAndValue(k, r, self, r.deli);
  Object.assign(k.imgBG, { visible: Boolean(r.flag), x: 0, y: 0, width: self.width, height: self.height });
  showPicture(k.imgIcon, noName || noAttr || narrow ? undefined : AttrKind.GetAttrLabelIcon(type));
  k.labName.x = narrow ? k.imgIcon.x : (placed.get(k.labName)?.at[0] ?? k.labName.x); // the name takes its picture's place
  k.labNextAttr.text = GetAttrShowStr(type, next);
  k.labAddAttr.text = `+${GetAttrShowStr(type, gain)}`;
  k.intenAttr.text = intenAttr;
  k.maxval.text = maxval;
  const parts: Part[] = [
    ...marks,
    [k.intenAttr, intenAttr !== '' && !noAttr],
    [k.maxval, maxval !== '' && !noAttr],
    [k.imgNextArrow, next !== 0],
    [k.labNextAttr, next !== 0],
    [k.boxAddAttr, next !== 0 && gain !== 0 && !r.isObserve],
  ];
  fitted(k.labName, k.labAttr, self.width, parts, narrow ? SMALL : undefined);
  blink(k.labNextAttr, next !== 0 && Boolean(r.nextBling));
  blink(k.imgNextArrow, next !== 0);
  blink(k.boxAddAttr, k.boxAddAttr.visible);
});

/** The same in the tips of things, where the notes stand in columns of their own. */
export const RTAbiCell4 = cell('RTAbiCell4', (k, r, self) => {
  const { intenAttr, maxval } = r.noAttr ? { intenAttr: '', maxval: '' } : notes(r);
  showPicture(k.imgBG, r.flag === 1 || r.flag === 2 ? 'tongjidi1.png' : undefined);
  follow(k.labAttr, self.width, nameAndValue(k, r, self, r.deli ?? ':'));
  k.intenAttr.text = intenAttr;
  k.maxval.text = maxval;
});

/** Rows of a name and its value, which differ in what stands between. */
const plain = (between: string) => (k: { labName: Label; labAttr: Label }, r: AttrPair, self: Node) => {
  k.labName.text = GetAttrName(r.type) + between;
  k.labAttr.text = told(r);
  after(k.labName, k.labAttr, self.width);
};
export const AbiC1 = cell('AbiC1', plain(':'));
export const AbiC1NoDel = cell('AbiC1NoDel', plain(''));
export const RTAbiCell2 = cell('RTAbiCell2', plain(''));
export const AbiC5 = cell('AbiC5', plain('：'));
export const AbiC4 = cell('AbiC4', (k, r) => {
  k.labName.text = r.empty ? LT(100031) : GetAttrName(r.type);
  k.labAttr.text = r.empty ? '?' : told(r);
});
/** An attribute of equipment, with what its soul and its mark add. */
export const AbiC3 = cell('AbiC3', (k, r, self) => {
  const { type, markAttr, soulvalue = 0 } = r,
    name = GetAttrName(type),
    bonus = (text: 100825 | 200317, value: number) => `[${LT(text).charAt(0)}+${GetAttrShowStr(type, value)}]`;
  k.labName.text = `${r.twoWord ? name.slice(0, 2) : name}:`;
  k.labAttr.text = told(r);
  k.markAttr.text = bonus(100825, markAttr?.text ?? 0);
  k.markAttr.color = markAttr?.color ?? '';
  k.soulAttr.text = bonus(200317, soulvalue);
  fitted(k.labName, k.labAttr, self.width, [
    [k.soulAttr, soulvalue > 0],
    [k.markAttr, Boolean(markAttr?.text && markAttr.color)],
  ]);
});

const GROWS = 600;
type Bar = Cell<'RTDragAbi'>;
function fill({ ui }: Bar, { type, max }: Training, value: number) {
  ui.labAttr.text = `${GetAttrShowStr(type, value)}/${GetAttrShowStr(type, max)}`;
  ui.prog.value = Math.min(1, value / max);
}
/** A value on its way to the most that training can make of it. */
export const RTDragAbi = cell('RTDragAbi', (k, r, self) => {
  clock.clear(self, 'grows');
  k.imgType.visible = !r.useLabName;
  k.labName.visible = Boolean(r.useLabName);
  showPicture(k.imgType, `tx_attr${r.type}.png`);
  k.labName.text = `${GetAttrName(r.type)}：`;
  showPicture(k.imgMax, r.value >= r.max ? 'tx_wanmei.png' : undefined);
  fill(self, r, r.value);
});
/** The bar grows until its value is another one. */
export function playEff(bar: Bar, target: number) {
  const r = bar.dataSource,
    began = clock.now;
  if (!r) return;
  const step = () => {
    const part = Math.min(1, (clock.now - began) / GROWS);
    fill(bar, r, r.value + Math.floor((target - r.value) * part));
    if (part < 1) return;
    r.value = target;
    bar.dataSource = r;
  };
  clock.loop(30, bar, step, { key: 'grows' });
}

/** A fight score, and what it is about to gain. */
export const ScoreBox2 = cell('ScoreBox2', (k, { cp, addCP = 0 }, self) => {
  k.labCP.text = String(Math.floor(cp));
  k.labAddCP.text = `+${Math.floor(addCP)}`;
  k.CPbox.width = k.labAddCP.textWidth;
  follow(k.labCP, self.width, [[k.CPbox, addCP > 0]]);
});
