/*
 * Fills two kinds of entries that unfold, an item with the ways to get it and a question with its
 * answer, and sets up the page of questions on top of Answers. Both cells take the same record,
 * whose toggle is hung on the button and whose open decides label, visibility and height.
 */
import type { HelperTbl } from '#gen/tables';
import { bianqiang3UI } from '#gen/ui';
import { cell, ItemTool, ItemUtils, once, showIcon } from '#kit';
import { Answers } from './Answers.ts';

const QUESTIONS = 2;
interface Entry {
  tpl: HelperTbl;
  open: boolean;
  toggle(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    HResBox: Entry;
    HQustBox: Entry;
  }
}
export class MgrQuestion extends Answers<bianqiang3UI> {
  static getMe = once(() => new MgrQuestion(bianqiang3UI, { father: 's_helper', box: 'boxSub', index: 3 }));
  protected override readonly type = QUESTIONS;
}
const EDGE = 14;
cell('HResBox', (k, { tpl, open, toggle }, self) => {
  const item = ItemUtils.GetItemData({ id: tpl.itemid });
  const ways = open ? ItemTool.getAccessList(item) : [];
  showIcon(k.ctn, item);
  k.name.text = item.baseInfo?.name ?? '';
  k.desc.text = tpl.desc;
  k.exp.label = open ? '收起' : '查看途径';
  k.exp.tap = toggle;
  k.wayList.array = ways;
  k.wayList.visible = open;
  k.wayList.height = ways.length * k.wayList.pitch;
  // Folded, the cell ends where the list would begin. With 3 ways and a pitch of 40 it grows by
  // 120 + 14.
  self.height = k.wayList.y + (open ? k.wayList.height + EDGE : 0);
});
cell('HQustBox', (k, { tpl, open, toggle }, self) => {
  k.desc.text = tpl.desc;
  k.detail.label = open ? '收起' : '查看详情';
  k.detail.tap = toggle;
  k.ans.visible = open;
  // Font and text come before textHeight is read, as the heights below follow from it.
  k.ans.font = { ...k.ans.font, lines: Number.POSITIVE_INFINITY, lineHeight: 30 };
  k.ans.html = tpl.ans;
  k.ans.height = k.ans.textHeight;
  self.height = k.ans.y + (open ? k.ans.height + EDGE : 0);
});
