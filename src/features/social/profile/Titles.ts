// All titles: which the player has and wears, and where he wins the others.
import { TblTitle } from '#gen/tables';
import { changeappearance4UI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  Cmd,
  cell,
  FlowTextUtils,
  GameAction,
  GlobalData,
  GlobalRef,
  HOUR,
  LT,
  lengthText,
  type Markup,
  MgrCmn,
  once,
  rows,
  sendOnce,
  set,
  showPicture,
  sorted,
} from '#kit';

/**
 * One row of the title table, together with what is known of this player.
 */
interface Title {
  id: number;
  /** The player has it, and bears it. */
  act: boolean;
  wear: boolean;
  attr: readonly AttrPair[];
  /** When it ends, seconds since 1970. */
  time: number;
  appendDesc: string | Markup;
  titleRes: string;
  /** Day of the server on which it can be won. */
  openDay: number;
  gameActionID: number;
}

export class Titles extends MgrCmn<changeappearance4UI> {
  static getMe = once(() => new Titles(changeappearance4UI));
  override cfg = { free: true };
  /**
   * A title that the table hides is listed all the same once the player has it. Those he has come
   * first, as Number(!act) is 0 for them, and within both groups the table's order decides.
   */
  override DrawUI() {
    const { GotedTitle, TitleUsed } = GlobalRef.s_TitleMgr;
    const shown = rows(TblTitle).filter(({ id, isShow }) => isShow || GotedTitle[id]);
    this.ui.listTitle.array = sorted(
      shown.map((tpl) => ({ ...tpl, act: GotedTitle[tpl.id] === true, wear: tpl.id === TitleUsed, time: 0 })),
      ({ act }) => Number(!act),
      ({ order }) => order,
    );
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    TitleItem: Title;
  }
}
cell('TitleItem', (k, title) => {
  const { id, act, wear, attr, time, appendDesc, titleRes, openDay, gameActionID } = title;
  const left = time - GlobalData.SvrSecs;
  // With a single pair the rest is empty, more is undefined and the second pair of labels goes
  // blank.
  const [first, more] = [attr[0], attr.slice(1).at(-1)];
  k.htmlAct.html = appendDesc;
  for (const [name, value, pair] of [
    [k.labAttr, k.val1, first],
    [k.labAttr1, k.val2, more],
  ] as const) {
    name.text = pair ? AttrKind.GetAttrName(pair.type) : '';
    value.text = pair ? `+${AttrKind.GetAttrShowStr(pair.type, pair.value)}` : '';
  }
  k.labTime.visible = left > 0;
  // The remaining time is in seconds, while lengthText is given milliseconds.
  k.labTime.text = left > HOUR ? lengthText(LT('[day]天[hh]小时#100931'), left * 1000) : LT('不足1小时');
  showPicture(k.imgTitle, titleRes);
  k.imgWear.visible = wear;
  k.btnWear.label = LT(act ? (wear ? '卸下#100693' : '佩戴') : '获取');
  // A missing title gets a button that leads to where it is won. For one that he has, the same
  // request puts it on and takes it off; the server tells which by what he wears.
  if (!act) GameAction.lead(k.btnWear, gameActionID);
  else set(k.btnWear, { visible: true, tap: () => sendOnce(Cmd.wearTitle, { titleId: id }) });
  // Has to follow the lead above, whose tap it replaces. With openDay 5 on day 3 the button only
  // says that the event is not open; openDay 0 sets no such bound.
  if (!act && openDay && openDay !== GlobalData.SvrOpenDay) k.btnWear.tap = () => FlowTextUtils.messageLocal('活动未开启');
});
