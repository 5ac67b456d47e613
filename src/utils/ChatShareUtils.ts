// What a shared fight or an invitation looks like in the chat.
import { ActionID } from '../define/ActionID.ts';
import { CommonColor as C } from '../define/CommonColor.ts';
import { html, type Markup } from '../engine/markup.ts';
import { cStr, linkStr } from './HttpTagUtils.ts';
import { LT } from './StrUtils.ts';

/**
 * What a chat message brings along; each kind uses only some of the fields, and those left out get
 * defaults or count as unset.
 */
export interface Shared {
  /** Its kind, where it is a number. */
  szChatMsg?: string;
  chatspecialtype?: number;
  i64parm1?: number | bigint;
  i32parm1?: number;
  szName?: string;
  szTargetName?: string;
  dwSrcOnlyId?: number | bigint;
  /**
   * Left out, it counts as lost: the target is then named as the winner.
   */
  win?: boolean;
}
/**
 * Builders by kind. A link leads to an action id with one parameter behind the question mark, such
 * as the fight to watch or the one who invites.
 */
const kinds: Record<number, (m: Shared) => Markup> = {
  /** A fight to watch. */
  1: ({ i64parm1 = '', i32parm1 = 0, szName = '' }) =>
    linkStr(
      [
        cStr(LT('战报分享：'), C.CC_Brown_L),
        cStr(szName, C.CC_P_LLv),
        cStr('vs', C.CC_P_LLan),
        cStr([LT('第#101226'), i32parm1, LT('关#100467')], C.CC_P_LLv),
        cStr(LT('【点击查看】#101224'), C.CC_P_LLan),
      ],
      `${ActionID.SharedFight}?${i64parm1}`,
    ),
  /** A friendly fight, and who won it. */
  2: ({ szName = '', szTargetName = '', win }) =>
    linkStr(
      [
        cStr(szName, C.CC_P_LLan),
        cStr(LT('向'), C.CC_Brown_L),
        cStr(szTargetName, C.CC_P_LLan),
        cStr('发起切磋战斗,由', C.CC_Brown_L),
        cStr(win ? szName : szTargetName, C.CC_P_LLan),
        cStr([LT('获得胜利'), LT('【点击查看】#101224')], C.CC_Brown_L),
      ],
      `${ActionID.FriendlyFight}?0`,
    ),
  /** An invitation. */
  3: ({ dwSrcOnlyId = '' }) =>
    html`${LT('邀请你一起并肩作战，')}${linkStr(cStr(LT('【点击加入】'), C.CC_P_LLan), `${ActionID.Invitation}?${dwSrcOnlyId}`)}`,
};
export const ChatShareUtils = {
  // A number in the text goes first: "3" gives an invitation whatever `chatspecialtype` says. Text
  // that begins with no number, or gives 0, leaves the choice to `chatspecialtype`; a kind without
  // a builder yields undefined.
  getMsg: (message: Shared): Markup | undefined =>
    kinds[Number.parseInt(message.szChatMsg ?? '', 10) || (message.chatspecialtype ?? 0)]?.(message),
};
