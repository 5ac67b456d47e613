// Short notices, and the standard reaction to a result code.

import type { stNoticeCode } from '#gen/net';
import { TblItem, TblOperTip } from '#gen/tables';
import type { TextName } from '#gen/texts';
import { CommonColor } from '../define/CommonColor.ts';
import { QualityDefine } from '../define/QualityDefine.ts';
import { ResTypeEm } from '../define/ResTypeEm.ts';
import { html, type Markup, type Words } from '../engine/markup.ts';
import { hub } from '../frame/hub.ts';
import { onForget } from '../frame/once.ts';
import { type AttrPair, row } from '../tables/rows.ts';
import { AttrKind } from '../utils/AttrKind.ts';
import { cStr } from '../utils/HttpTagUtils.ts';
import { LHelp } from '../utils/LHelp.ts';
import { LT, richText } from '../utils/StrUtils.ts';

type Result = Partial<stNoticeCode>;
type Reaction = (cmd: string, code: number, result?: Result) => void;
const reactions = new Map<string, Set<Reaction>>();
const { CC_Lv: GAIN, CC_Res: LOSS, CC_Bai: WHITE } = CommonColor;

/** An item with its count, as `EntityItem` has them. */
interface Got {
  readonly dwBaseId: number;
  readonly dwCount?: number;
}
/** Tells of an item that the player got, if its row wants that told. */
function got({ dwBaseId, dwCount }: Got, color: string) {
  const item = row(TblItem, dwBaseId);
  if (!item?.tipGot) return;
  FlowTextUtils.messageHtml(html`${cStr('获得', color)}${cStr(`${item.name}*${dwCount || 1}`, QualityDefine.GetColorByQua(item.quality))}`);
}

const unheard = () => {};
export const FlowTextUtils = {
  /** Shows a line on the screen; before there is one, nothing. */
  show: (_line: Markup | string, _color?: string) => {},
  message(line: string | Markup | undefined, color?: string) {
    if (line && String(line)) FlowTextUtils.show(line, color);
  },
  /** Asks something whose answer nobody is waiting for: why not is not told. */
  silently<T>(ask: () => T): T {
    const { show } = FlowTextUtils;
    FlowTextUtils.show = unheard;
    try {
      return ask();
    } finally {
      FlowTextUtils.show = show;
    }
  },
  /** What is asked at present is a mere question. */
  get silent() {
    return FlowTextUtils.show === unheard;
  },
  messageHtml(line: Markup) {
    FlowTextUtils.show(line);
  },
  messageLocal(id: TextName, ...values: Words[]) {
    FlowTextUtils.message(richText(id, ...values));
  },
  messageItem1: (item: Got) => got(item, GAIN),
  messageItem: (item: Got) => got(item, WHITE),
  /** By how much attributes have grown. */
  messageAttrs(gains: readonly AttrPair[]) {
    FlowTextUtils.message(gains.map(({ type, value }) => `${AttrKind.GetAttrShowDesc(type, value, '+')}  `).join(''));
  },
  /** What the player has won or spent of a kind of wealth, or without `convert` of a resource. */
  messageWealth(type: number, change: number, gains = true, convert = true) {
    const resource = convert ? ResTypeEm.GetResType(type) : type;
    if (!resource || !change || (change > 0 && !gains)) return;
    const amount = ResTypeEm.GetResItemName(resource) + Math.abs(change);
    FlowTextUtils.show(html`${cStr(LT(change > 0 ? '获得#100543' : '消耗'), WHITE)} ${cStr(amount, change > 0 ? GAIN : LOSS)}`);
  },

  /** Has `react` hear of every result of a command, good ones included, before its text is shown. */
  AddMsgExec(cmd: string, react: Reaction) {
    const all = reactions.get(cmd);
    if (all) all.add(react);
    else reactions.set(cmd, new Set([react]));
  },
  /** Codes from 1000 on name what is missing: a resource, or an item. */
  StrErr(cmd: string, code: number, result?: Result, silent = false) {
    for (const react of reactions.get(cmd) ?? []) {
      try {
        react(cmd, code, result);
      } catch (e) {
        hub.failed(`2.6:${cmd}`, e);
      }
    }
    if (code > 2000) FlowTextUtils.message(LHelp.TipNeedRes(code) + LT('不足'));
    else if (code === 1000 || code === 2000) FlowTextUtils.message(`操作返回：id->${cmd} 结果->${code}`);
    else if (code > 1000) FlowTextUtils.message(ResTypeEm.GetResItemName(code - 1000) + LT('不足'));
    else if (!silent) FlowTextUtils.message(resultText(row(TblOperTip, { id: `${cmd}.${code}` })?.desc ?? '', result));
  },
};
function resultText(desc: string, result?: Result): string {
  if (!result) return desc;
  const { nParam1, nParam2, nParam3, szParam4, nParam5, nParam6 } = result;
  const values: Record<string, string | number | undefined> = { 1: nParam1, 2: nParam2, 3: nParam3, 4: szParam4, 5: nParam5, 6: nParam6 };
  return desc.replace(/\[(\d+)\]/g, (all, n) => String(n === '101' ? ResTypeEm.GetResItemName(nParam1 ?? 0) : (values[n] ?? all)));
}
onForget(() => reactions.clear());
