// What the features of this bundle tell those of the first.
import type { CmdIn, Id } from '#gen/net';
import { CardCommand } from '../define/CardCommand.ts';
import { raise } from '../frame/hub.ts';

type ChatEntry = Pick<CmdIn['2.9'], 'btChatType' | 'szName' | 'szChatMsg'> & Partial<CmdIn['2.9']>;
declare module '#refs' {
  interface UiEvents {
    /** A line for the chat that no server has sent. */
    putNInChat: { notice: ChatEntry };
    /** A hero has changed. */
    cardrefresh: { onlyid: Id };
  }
}
export const noticeChat = (notice: ChatEntry) => raise('putNInChat', { notice });
export const noticeCardRefresh = (onlyid: Id) => raise(CardCommand.CARD_REFRESH, { onlyid });
