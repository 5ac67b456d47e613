// When the challenge book reminds of itself.
import type { CmdIn } from '#gen/net';
import { TplBtnPos } from '#gen/tables';
import { ButtonIdDefine, GlobalData, row } from '#kit';

/** The level from which the book's icon shows. */
export const bookLevel = () => row(TplBtnPos, ButtonIdDefine.BID_TiaoZhanShu)?.level ?? 0;

const FIRST = 1;
const LAST = 7;

/** Reminds once a stage of the rounds that new players go through. */
export class ChallengeReminder {
  /** A reminder is due. */
  m_flag = false;
  /** Off for the rest of the login, when the player wants that. */
  m_flag1 = true;
  /** The round seen last. */
  count = 0;
  /** How often three stages were seen that count as news within their round: 1-2, 7-3 and 7-0. */
  m_count = 0;
  m_round = 0;
  m_round1 = 0;

  update({ info }: CmdIn['9.36']) {
    if (!info) return;
    const { itemid: round, itemcount: chapter } = info;
    const { count } = this;
    const isEnd = round === LAST && chapter === 3;

    const news =
      round !== count ||
      (count === FIRST && !this.m_count) ||
      (count === LAST && ((chapter === 3 && !this.m_round) || (chapter === 0 && !this.m_round1)));
    if (!news) return;
    if (count === FIRST && chapter === 2) this.m_count++;
    if (count === LAST && chapter === 3) this.m_round++;
    if (round === LAST && chapter === 0) this.m_round1++;
    this.count = round;
    if (GlobalData.MyLev() >= bookLevel() && (chapter === 0 || isEnd) && round <= LAST) this.m_flag = round !== FIRST;
    if (isEnd || (round === FIRST && chapter === 2)) this.m_flag = true;
  }
}
