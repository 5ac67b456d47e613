// The challenge book on the stand-in server.
import { TblOperTip, TplChlgBook } from '#gen/tables';
import { DAY, InsMapType, row, rows, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fight } from '#stand/fight/Fight';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { lines, sample } from '#stand/pack';
import { type Person, people, sideOf } from '#stand/people';
import { replays } from '#stand/replays';

/**
 * The position of a line gives the round and the position of a name the chapter, so reordering
 * them changes every id derived below.
 */
const ROUNDS = lines(
  'roundName bosses',
  `
    黄巾之乱 张角|华雄|董卓|吕布|贾诩
    群雄并起 袁绍|公孙瓒|颜良|文丑|夏侯惇
    官渡之战 张辽|许褚|典韦|郭嘉|荀彧
    江东基业 孙策|周瑜|甘宁|太史慈|周泰
    三顾茅庐 诸葛亮|魏延|黄月英|关平|司马徽
    赤壁鏖兵 陆逊|小乔|大乔|孙尚香|曹仁
    五虎上将 黄忠|马超|张飞|赵云|关羽`,
);
const DAYS = 3;
const FIRST_INS = 61_000;
const KIND = 20;
/** Who clears this chapter within so many seconds meets somebody else. */
const QUICK = { chapter: 4, secs: DAY };
sample(
  TplChlgBook,
  ...ROUNDS.flatMap(({ roundName, bosses }, r) =>
    bosses.split('|').map((name, c) => {
      // Counted from zero, the third round's second boss has r 2 and c 1: level 34, insID 61021
      // and index 22.
      const level = 8 + 12 * r + 2 * c;
      const insID = FIRST_INS + 10 * r + c;
      // From the third round on the fifth boss is a hidden one, who needs chapter 4 cleared within
      // a day of the round's begin.
      const hides = r > 1 && c === 4;
      // The same insID goes to wait and into mapID, by which the fights and the records later name
      // the battle.
      const { cp } = wait(insID, InsMapType.IMT_TiaoZhanShu, { as: name, name, level });
      return {
        index: 10 * r + c + 1,
        round: r + 1,
        roundName,
        chapter: c + 1,
        bossID: 1_000_000 + insID,
        nameBoss: name,
        mapID: insID,
        gkimg: `${name}.png`,
        startTime: 0,
        cp,
        rwds: `701002_${20 * (c + 1)}|207015_${r + 1}|701001_${10_000 * (r + 1)}`,
        rewards: `701002_${20 * (c + 1)}|207015_${r + 1}`,
        ...(hides && { hideBossChapter: QUICK.chapter, hideBossEndTime: QUICK.secs }),
      };
    }),
  ),
);
sample(TblOperTip, { id: '9.37.1', desc: '本轮关卡已全部通关' });

/**
 * One player's round: how far he is, when it began, and when each chapter was cleared. The log
 * belongs to the current round only.
 */
class Book {
  round = 1;
  done = 0;
  began: number;
  log: { itemid: number; itemcount: number }[] = [];
  constructor(readonly me: Me) {
    this.began = me.now;
  }
  get #ends() {
    return this.began + DAYS * DAY;
  }
  /**
   * secVal is the time that remains, while beginSec and the times in the log are moments; the
   * client subtracts these two from each other.
   */
  get told() {
    const { round, done, log } = this;
    return { info: { itemid: round, itemcount: done }, secVal: this.#ends - this.me.now, beginSec: this.began, logs: log };
  }
  /** The next round follows when all is cleared, or its time is over. */
  turn() {
    const all = rows(TplChlgBook, { round: this.round });
    if (this.me.now < this.#ends && this.done < all.length) return;
    // All four change together, so no clearing from the old round is measured against the new
    // begin. After the seventh round the seventh starts over.
    set<Book>(this, { round: Math.min(ROUNDS.length, this.round + 1), done: 0, began: this.me.now, log: [] });
  }
  fight() {
    const { me, round } = this;
    const tpl = row(TplChlgBook, { round, chapter: this.done + 1 });
    // Nothing is left to fight in this round; the code leads to the tip '9.37.1'.
    if (!tpl) return 1;
    // Runs when the fight is over and keeps the chapter chosen at its start. A defeat leaves the
    // book as it was.
    const ended = (_: Me, won: boolean) => {
      if (!won) return;
      this.done = tpl.chapter;
      this.log.push({ itemid: tpl.chapter, itemcount: me.now });
    };
    me.of(fights).begin(tpl.mapID, { goods: tpl.rwds, ended });
    return undefined;
  }
}
/** How somebody else has done it. */
const won = (who: Person, ins: number) =>
  fight(sideOf(who), { places: guards(ins) }, { ins, won: true, seed: ins + who.power, rounds: 20 });
export const challengeBook = stand<Book>((me) => ({
  state: new Book(me),
  sync: {
    '9.36'(s) {
      // The round is turned before it is told; otherwise the client would get one that is already
      // cleared or expired.
      s.turn();
      return s.told;
    },
  },
  on: {
    '9.37': (_, s) => s.fight(),
    '9.38'({ roundVal, indexVal }, __, push) {
      const tpl = row(TplChlgBook, { round: roundVal, chapter: indexVal });
      // Two people close to the boss's power serve as record holders. They are numbered 1 and 2,
      // the order from which the client takes its marks.
      const near = me.of(people).near(2, tpl?.cp ?? 0);
      const logs = near.map((who, round) => ({
        round: round + 1,
        fightId: me.of(replays).keep(KIND, won(who, tpl?.mapID ?? 0)),
        szName: who.name,
        scoreVal: who.power,
        lev: who.level,
        headId: who.head,
      }));
      push('9.38', { roundVal, indexVal, logs });
    },
  },
}));
