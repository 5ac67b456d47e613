// Rows that tell attributes: what somebody or something has, and what comes with the next step.

import { LSxilianTpl } from '#gen/tables';
import type { Cell } from '#gen/ui';
import { CommonColor } from '../../define/CommonColor.ts';
import { clock } from '../../engine/clock.ts';
import { Box, Image, Label, type Node } from '../../engine/controls.ts';
import { placed } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import { type AttrPair, row } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { LT } from '../../utils/StrUtils.ts';
import { BlingForYY } from '../effects/bling.ts';
import { cell } from '../windows/cell.ts';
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
  /** Stand there in place of an attribute. */
  words?: string;
  /** Refining stage and kind: they limit the value. */
  order?: number;
  nor?: number;
  /** The value alone. */
  noName?: boolean;
  /** Perfect (-1) or at its limit (1). */
  isMax?: number;
  /** Stands before the name. */
  prefix?: string;
  /** Stands between name and value. */
  deli?: string;
  color?: string;
  showArrow?: boolean;
  /** What the level of equipment adds, and what its soul does; -1 for none. */
  markAttr?: { text: number; color: string };
  soulvalue?: number;
}
/** What rows show of an attribute; each has those of the parts that its scene gives it. */
interface AttrParts {
  /** Without it the name stands before the value. */
  labName?: Label;
  labAttr: Label;
  imgIcon?: Image;
  imgBG?: Image;
  imgMax?: Image;
  imgArrow?: Image;
  imgNextArrow?: Image;
  labNextAttr?: Label;
  boxAddAttr?: Box;
  labAddAttr?: Label;
  intenAttr?: Label;
  maxval?: Label;
  soulAttr?: Label;
  markAttr?: Label;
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
    AbiC3: AttrRow;
    AbiC4: AttrPair & { empty?: boolean };
    AbiC5: AttrPair;
    RTAbiCell2: AttrPair;
    RTDragAbi: Training;
    ScoreBox2: { cp: number; addCP?: number };
  }
}
/** A gain, on paper. */
const GAIN = CommonColor.VIVID;
const { GetAttrName, GetAttrShowStr } = AttrKind;
const blink = (node: Node | undefined, on: boolean) => node && (on ? BlingForYY.register(node) : BlingForYY.unregister(node));
const GAP = 8;
const widthOf = (node: Node): number => (node instanceof Label ? node.textWidth : node.width);
/** Puts controls behind the words of a label, one after the other, and gives back where they end; what hides takes no room. */
function follow(label: Label, parts: readonly Node[], gap = GAP) {
  let x = label.x + label.textWidth;
  for (const node of parts) {
    if (!node.visible) continue;
    [node.x, node.y] = [x + gap, label.y + (label.height - node.height) / 2];
    x = node.x + widthOf(node);
  }
  return x;
}
/** Has a value begin where the words of its name end, if they share a line, and gives it the rest of the row. */
function after(name: Label, value: Label, room: number) {
  if (Math.abs(name.y - value.y) > GAP) return;
  name.width = room - name.x; // so that it is measured whole
  value.x = name.x + (name.text ? name.textWidth + GAP : 0);
  value.width = room - value.x;
  value.font = { ...value.font, align: 'left' };
}
const sizeIn = (label: Label) => placed.get(label)?.font?.size ?? label.font.size ?? 0;
/** Rows that tell two values in a narrow column begin with letters of this size, so that all of a list are alike. */
const SMALL = 20;
/** They shrink down to this size. */
const SMALLEST = 12;
/** A column is narrow up to this width. */
const NARROW = 400;
/** Below this there is no room for the picture of an attribute beside two values. */
const CRAMPED = 300;
/** A name, its value and what follows, in letters as large as all of it fits. */
function fit(name: Label | undefined, value: Label, room: number, parts: readonly Node[], largest: number, cramped: boolean) {
  const usual = sizeIn(value);
  const letters = [value, ...parts.flatMap((node) => [node, ...node.children])].filter((node) => node instanceof Label);
  for (let size = Math.min(usual, largest); size >= SMALLEST; size -= 2) {
    if (name) name.font = { ...name.font, size: cramped ? size : sizeIn(name) };
    for (const label of letters) set(label, { font: { ...label.font, size }, width: room });
    for (const node of parts) {
      if (node instanceof Image) shrink(node, size / usual);
      if (node instanceof Box) node.width = Math.max(...node.children.map((c) => c.x + widthOf(c)));
    }
    if (name) after(name, value, room);
    if (follow(value, parts, size / 3) <= room) return;
  }
}
/** From the size that its scene gives it. */
function shrink(node: Node, part: number) {
  const [, , width = node.width, height = node.height] = placed.get(node)?.at ?? [];
  set(node, { width: width * part, height: height * part });
}

/** The kind of refining that limits rolled attributes, unless the server names another. */
export const REFINED = 1;
/** How far refining can raise it, if it can: the best of its values, which is the last. */
export function limitOf({ type, order, nor = 0 }: Pick<AttrRow, 'type' | 'order' | 'nor'>) {
  const dice = order ? row(LSxilianTpl, { order, xltype: nor, attrtype: type }) : undefined;
  return dice?.prob.at(-1)?.id;
}
const bonus = (mark: string, { type }: AttrPair, more = 0) => (more > 0 ? `[${mark}+${GetAttrShowStr(type, more)}]` : '');
function limitWords(r: AttrRow) {
  const limit = limitOf(r);
  if (limit === undefined) return '';
  return r.value >= limit ? LT('[已满]') : `${LT('[上限')} ${GetAttrShowStr(r.type, limit)}]`;
}
/** Writes the name and the value of an attribute, and its pictures. */
function write(k: AttrParts, r: AttrRow, self: Node, cramped: boolean, between: string) {
  const { type, noName = false, isMax = 0, words } = r;
  const noAttr = r.noAttr || words !== undefined;
  const name = noName || noAttr ? (words ?? '') : `${r.prefix ?? ''}${GetAttrName(type)}${r.deli ?? between}`;
  const value = noAttr || (noName && (isMax || !r.value)) ? '' : GetAttrShowStr(type, r.value);
  if (k.imgBG) set(k.imgBG, { visible: Boolean(r.flag), x: 0, y: 0, width: self.width, height: self.height });
  if (k.imgIcon) showPicture(k.imgIcon, noName || noAttr || cramped ? undefined : AttrKind.GetAttrLabelIcon(type));
  if (k.imgMax) showPicture(k.imgMax, isMax < 0 ? 'tx_wanmei.png' : 'tx_jizhi.png');
  if (k.imgArrow) showPicture(k.imgArrow, 'upjiantou1.png');
  if (k.labName) k.labName.text = name;
  if (k.labName && k.imgIcon) k.labName.x = cramped ? k.imgIcon.x : (placed.get(k.labName)?.at[0] ?? 0); // the name takes its picture's place
  k.labAttr.text = k.labName ? value : name + value;
  k.labAttr.color = r.color ?? (noName ? GAIN : '');
}
/**
 * An attribute, what adds to it, and what the next step brings; whatever has no place in the scene follows the value.
 * Rows that show more than this begin with it.
 */
export function showAttr(k: AttrParts, r: AttrRow, self: Node, between = '') {
  const { type, value, noAttr, noName = false, QHval = 0, markAttr } = r;
  const next = noAttr ? 0 : (r.nextValue ?? 0);
  const gain = next && next - value;
  const narrow = next !== 0 && self.width < NARROW;
  const cramped = next !== 0 && self.width < CRAMPED;
  const stamped = noName && Boolean(r.isMax);
  const added = [
    [k.intenAttr, QHval > 0 ? `${LT('[+')}${GetAttrShowStr(type, QHval)}]` : ''],
    [k.maxval, limitWords(r)],
    [k.soulAttr, bonus('铸', r, r.soulvalue)],
    [k.markAttr, markAttr?.color ? bonus('强', r, markAttr.text) : ''],
  ] as const;
  const parts = [
    [k.imgMax, stamped],
    [k.imgArrow, r.showArrow ?? (noName && !stamped && value !== 0)],
    ...(noAttr ? added.map(([label]) => [label, ''] as const) : added),
    [k.imgNextArrow, next !== 0],
    [k.labNextAttr, next ? GetAttrShowStr(type, next) : ''],
    [k.boxAddAttr ?? k.labAddAttr, gain !== 0],
  ] as const;
  const behind: Node[] = [];
  write(k, r, self, cramped, between);
  if (k.markAttr) k.markAttr.color = markAttr?.color ?? '';
  if (k.labAddAttr) k.labAddAttr.text = gain ? `+${GetAttrShowStr(type, gain)}` : '';
  let room = self.width - 4;
  for (const [node, meant] of parts) {
    if (!node) continue;
    if (node instanceof Label && typeof meant === 'string') node.text = meant;
    node.visible = Boolean(meant);
    if (placed.get(node)?.hidden) behind.push(node);
    else room = Math.min(room, node.x - GAP);
  }
  fit(k.labName, k.labAttr, room, behind, narrow ? SMALL : Number.POSITIVE_INFINITY, cramped);
  blink(k.imgNextArrow, next !== 0);
  blink(k.boxAddAttr, gain !== 0);
}
cell('RTAbiCell', (k, r, self) => showAttr(k, r, self));
cell('RTAbiCell2', (k, r, self) => showAttr(k, r, self));
cell('AbiC1NoDel', (k, r, self) => showAttr(k, r, self));
cell('RTAbiCell4', (k, r, self) => showAttr(k, r, self, ':'));
cell('AbiC1', (k, r, self) => showAttr(k, r, self, ':'));
cell('AbiC3', (k, r, self) => showAttr(k, r, self, ':'));
cell('AbiC5', (k, r, self) => showAttr(k, r, self, '：'));
cell('AbiC4', (k, r) => {
  k.labName.text = r.empty ? LT('未知') : GetAttrName(r.type);
  k.labAttr.text = r.empty ? '?' : GetAttrShowStr(r.type, r.value);
});

const GROWS = 600;
type Bar = Cell<'RTDragAbi'>;
function fill({ ui }: Bar, { type, max }: Training, value: number) {
  ui.labAttr.text = `${GetAttrShowStr(type, value)}/${GetAttrShowStr(type, max)}`;
  ui.prog.value = Math.min(1, value / max);
}
/** A value on its way to the most that training can make of it. */
cell('RTDragAbi', (k, r, self) => {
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
  const r = bar.dataSource;
  const began = clock.now;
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
cell('ScoreBox2', (k, { cp, addCP = 0 }) => {
  k.labCP.text = String(Math.floor(cp));
  k.labAddCP.text = `+${Math.floor(addCP)}`;
  k.CPbox.width = k.labAddCP.textWidth;
  k.CPbox.visible = addCP > 0;
  follow(k.labCP, [k.CPbox]);
});
