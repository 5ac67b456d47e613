// Notices to everybody: in the chat, and on the band at the top of the screen.
import type { CmdIn, stChatNotice } from '#gen/net';
import { TblNotice } from '#gen/tables';
import { ChatDefine, Markup, MgrCmn, once, raise, row } from '#kit';
import { getShowMsg } from './ChatNoticeDefine.ts';
import { Marquee } from './Marquee.ts';

/** Kinds of rows whose notices go into the chat. */
const IN_CHAT: readonly number[] = [1, 3, 4];
/** Kinds of those that pass by on the band. */
const PASSING: readonly number[] = [1, 2];
/** An operator's, on the band alone. */
const BAND = 1;
/** An operator's, in the chat alone. */
const CHAT = 2;

export class MgrSvrChatNotice extends MgrCmn {
  static getMe = once(() => new MgrSvrChatNotice());
  readonly #band = new Marquee();
  override on = this.msgs({
    '2.28': (notice) => this.SyncNotice(notice),
    '26.5': (notice) => this.GMNotice(notice),
    ChangeState: (state) => state === 'normal' && this.#band.begin(),
  });

  SyncNotice(notice: stChatNotice) {
    const { type = 0 } = row(TblNotice, { id: notice.nID }) ?? {};
    const szChatMsg = getShowMsg(notice);
    if (!szChatMsg) return;
    if (IN_CHAT.includes(type)) raise('putNInChat', { notice: { btChatType: ChatDefine.ChatDefine_Box, szChatMsg } });
    if (PASSING.includes(type)) this.DrawPaoMaDeng(szChatMsg);
  }
  GMNotice({ byNtTypeByLink: where, szBuf }: CmdIn['26.5']) {
    const szChatMsg = new Markup(szBuf);
    if (where !== BAND) raise('putNInChat', { notice: { btChatType: ChatDefine.ChatDefine_Box, szChatMsg } });
    if (where !== CHAT) this.DrawPaoMaDeng(szChatMsg, true);
  }
  DrawPaoMaDeng(words: Markup, urgent = false) {
    this.#band.show(words, urgent);
  }
}
