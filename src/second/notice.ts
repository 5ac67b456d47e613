// What the features of this bundle tell those of the first.
import type { Id } from '#gen/net';
import { CardCommand } from '../define/CardCommand.ts';
import { raise } from '../frame/hub.ts';
import type { ChatEntry } from '../render/windows/events.ts';

declare module '#refs' {
  interface UiEvents {
    /** A hero has changed. */
    cardrefresh: { onlyid: Id };
  }
}
export const noticeChat = (notice: ChatEntry) => raise('putNInChat', { notice });
export const noticeCardRefresh = (onlyid: Id) => raise(CardCommand.CARD_REFRESH, { onlyid });
