// The player's mail: what found no room in his bag, what others have him told, and what comes with it.
import type { stMailDetail } from '#gen/net';
import { TblOperTip } from '#gen/tables';
import { set } from '../src/engine/set.ts';
import type { Draft } from '../src/net/net.ts';
import type { IdCount } from '../src/tables/rows.ts';
import { DAY } from '../src/utils/calendar.ts';
import { type Me, stand } from './feature.ts';
import { sample } from './pack.ts';
import { player } from './player.ts';
import { seasonings } from './seasoned.ts';

/**
 * Holds a player's mails in memory and answers the client's requests to list, read, empty and
 * delete them. Mails come in through send, directly or by way of prize and gather, and handlers
 * look them up through list, which first drops what has expired. Taking the items empties a mail
 * and marks it read, which is what makes it ready for the clean-up in 8.22.
 */
interface Mail {
  readonly id: number;
  readonly title: string;
  readonly words: string;
  readonly sent: number;
  readonly days: number;
  items: readonly IdCount[];
  read: boolean;
}
const DAYS = 7;
const Result = { gone: 1, full: 2, nothing: 3, done: 12, cleaned: 18 };
sample(
  TblOperTip,
  { id: '8.24.1', desc: '邮件已过期' },
  { id: '8.24.2', desc: '背包空间不足，请先整理背包' },
  { id: '8.24.3', desc: '没有可领取的附件' },
);

export class Mails {
  #all: Mail[] = [];
  /**
   * Only ever counts up, so the number of a deleted mail is not given out again.
   */
  #last = 0;
  constructor(readonly me: Me) {}
  /** `age`: seconds since it was sent. */
  send(title: string, words: string, items: readonly IdCount[] = [], { days = DAYS, age = 0 } = {}) {
    // A positive age moves the sending time back, and the expiry with it.
    this.#all.push({ id: ++this.#last, title, words, items, days, sent: this.me.now - age, read: false });
    this.me.push('8.4', { newmails: 1 });
  }
  /** What a place has won; `who` took it: the player, or his guild. */
  prize(mode: string, place: number, items: readonly IdCount[] = [], who = '您') {
    if (items.length) this.send(`${mode}奖励`, `${who}在${mode}中名列第${place}名，这是您的奖励。`, items);
  }
  /** What the bag had no room for. */
  gather() {
    // splice(0) empties the bag's own array while handing over its contents, so the next call
    // doesn't mail the same items again.
    const items = this.me.of(player).bag.mailed.splice(0);
    if (items.length) this.send('背包已满', '您的背包已满，以下物品已通过邮件发放，请及时领取。', items);
  }
  get list() {
    // Expiry happens on reading, without a timer. The comparison is strict: a mail kept 7 days is
    // gone at exactly sent + 7 * DAY.
    return (this.#all = this.#all.filter(({ sent, days }) => sent + days * DAY > this.me.now));
  }
  find(id: number) {
    return this.list.find((mail) => mail.id === id);
  }
  delete(...mails: readonly Mail[]) {
    // Compares by identity, so it needs the very objects that list or find returned, not copies.
    this.#all = this.#all.filter((mail) => !mails.includes(mail));
  }
  /** Takes what came with it, all or nothing. */
  take(mail: Mail) {
    const refused = this.me.of(player).trade([], mail.items);
    if (refused) return false;
    // Only after the trade went through: a refused one leaves the mail as it was, to be tried
    // again, and an emptied one has nothing to give twice.
    set(mail, { items: [], read: true });
    return true;
  }
}
const detailOf = ({ id, title, words, sent, days, items, read }: Mail): Draft<stMailDetail> => ({
  dwMailID: id,
  szTitle: title,
  szNotice: words,
  tSendTime: sent,
  keepDay: days,
  boRead: read,
  stItems: items.map((item) => ({ dwItemId: item.id, dwItemNum: item.cnt })),
});

export const mails = stand<Mails>((me) => ({
  state: new Mails(me),
  sync: { '8.4': (s) => void s.gather() },
  on: {
    '8.1': (_, s, push) => push('8.2', { mails: s.list.map((mail) => ({ ...detailOf(mail), boAccessory: mail.items.length > 0 })) }),
    '8.3'({ dwMailID }, s, push) {
      const mail = s.find(dwMailID);
      if (!mail) return Result.gone;
      mail.read = true;
      return push('8.7', { MailDetail: detailOf(mail) });
    },
    '8.5'({ dwMailID }, s) {
      const mail = s.find(dwMailID);
      if (!mail) return Result.gone;
      return s.take(mail) ? Result.done : Result.full;
    },
    '8.6'({ dwMailID }, s) {
      const mail = s.find(dwMailID);
      // A mail that still holds items is not deleted, and gets the same answer as one that doesn't
      // exist.
      if (!mail || mail.items.length) return Result.gone;
      s.delete(mail);
      return Result.done;
    },
    '8.10'(_, s) {
      const full = s.list.filter(({ items }) => items.length);
      if (!full.length) return Result.nothing;
      // filter tries every mail even after one was refused. If the second of three doesn't fit,
      // the first and third can still be taken, and 2 against 3 gives Result.full.
      return full.filter((mail) => s.take(mail)).length === full.length ? undefined : Result.full;
    },
    '8.22'(_, s) {
      s.delete(...s.list.filter(({ read, items }) => read && !items.length));
      return Result.cleaned;
    },
  },
}));
seasonings.push(({ me }) => {
  const all = me.of(mails);
  all.send('欢迎主公', '主公，天下大乱，群雄并起。愿您广纳贤才，早日平定四方！', [{ id: 701002, cnt: 100 }]);
  all.send('维护公告', '{c:5c3b38 s:24 服务器将于今晚}{c:b93434 s:24 24:00}{c:5c3b38 s:24 进行例行维护，预计持续两小时。}', [], {
    age: DAY,
  });
  // Sent three minutes short of the default seven days ago, so it drops out of the list 180
  // seconds later.
  all.send(
    '竞技场每日奖励',
    '昨日您在竞技场中表现出色，特此奖励。',
    [
      { id: 206004, cnt: 2 },
      { id: 701001, cnt: 50000 },
    ],
    { age: 7 * DAY - 3 * 60 },
  );
});
