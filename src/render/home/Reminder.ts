// When the challenge book reminds of itself, and with which picture.
import type { CmdIn } from '#gen/net';
import { TplBtnPos, TplChlgBook } from '#gen/tables';
import { GlobalData, row, rows } from '#kit';

/** Row of the challenge book among the icons; its level is that of the book. */
export const CHALLENGE_BOOK = 13;

/** Reminds once a stage of the rounds that new players go through. */
export class Reminder {
  /** Picture and prizes of the stage that is due. */
  picture = '';
  rewards = '';
  /** Off for the rest of the login, when the player wants that. */
  wanted = true;
  #due = false;
  #round = 0;
  /** How often the stages that are told of once more were seen. */
  #seen = { first: 0, last: 0, again: 0 };

  get flag() {
    return this.#due && this.wanted;
  }
  update({ info }: CmdIn['9.36']) {
    if (!info) return;
    const { itemid: round, itemcount: chapter } = info,
      all = rows(TplChlgBook, { round }),
      stage = all[round === 1 ? 2 : round === 7 && chapter === 3 ? 3 : 0],
      seen = this.#seen,
      before = this.#round,
      isLast = round === 7 && chapter === 3;
    if (round <= 7 && stage) [this.picture, this.rewards] = [stage.gkimg, stage.rewards];

    const news =
      round !== before ||
      (before === 1 && !seen.first) ||
      (before === 7 && ((chapter === 3 && !seen.last) || (chapter === 0 && !seen.again)));
    if (!news) return;
    if (before === 1 && chapter === 2) seen.first++;
    if (before === 7 && chapter === 3) seen.last++;
    if (round === 7 && chapter === 0) seen.again++;
    this.#round = round;
    const open = GlobalData.MyLev() >= (row(TplBtnPos, CHALLENGE_BOOK)?.level ?? 0);
    if (open && (chapter === 0 || isLast) && round <= 7) this.#due = round !== 1 || chapter >= 3;
    if (isLast || (round === 1 && chapter === 2)) this.#due = true;
  }
}
