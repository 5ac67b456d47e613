// Achievements: how far the player is with each, and the prizes that he has taken.
import { TblAch } from '../gen/tables.ts';
import { row, rows } from '../src/tables/rows.ts';
import { deeds } from './deeds.ts';
import { type Me, stand } from './feature.ts';
import { player } from './player.ts';

const REFUSED = 1;
const RECENT = 10;
class Achievements {
  readonly got = new Set<number>();
  /** In the order in which they were reached. */
  readonly done = new Set<number>();
  /** How the client knows each: it is told what has changed. */
  readonly known = new Map<number, string>();
  constructor(readonly me: Me) {}
  count({ type }: TblAch) {
    return this.me.of(deeds).ever(type);
  }
  /** The same for many of them: each kind is counted once. */
  counting() {
    const known = new Map<number, number>();
    return (tpl: TblAch) => {
      const count = known.get(tpl.type) ?? this.count(tpl);
      known.set(tpl.type, count);
      return count;
    };
  }
  /** The achievements that the player has reached since this was asked last. */
  news() {
    const count = this.counting();
    const news = rows(TblAch).filter((tpl) => !this.done.has(tpl.index) && count(tpl) >= tpl.cnt4Cpl);
    for (const { index } of news) this.done.add(index);
    return news.map(({ index }) => index);
  }
  /** Points come with the prizes. */
  get points() {
    return rows(TblAch).reduce((sum, { index, achpoint }) => sum + (this.got.has(index) ? achpoint : 0), 0);
  }
  /** Their own window asks for points first; others give the same prizes without. */
  isLocked(index: number) {
    return this.points < (row(TblAch, { index })?.pointlock ?? 0);
  }
  claim(index: number): number {
    const tpl = row(TblAch, { index });
    if (!tpl || this.got.has(index) || this.count(tpl) < tpl.cnt4Cpl) return REFUSED;
    this.got.add(index);
    this.me.of(player).win(...tpl.rwd);
    return 0;
  }
}
export const achievements = stand<Achievements>((me) => ({
  state: new Achievements(me),
  enter(s) {
    s.news(); // what he comes with is none
    s.known.clear();
  },
  sync: {
    '9.41'(s) {
      const doneindex = s.news();
      return doneindex.length ? { doneindex } : undefined;
    },
    '9.45'(s) {
      const count = s.counting();
      const infos = rows(TblAch).map((tpl) => ({
        nIndex: tpl.index,
        nVal: count(tpl),
        nLog: Number(s.got.has(tpl.index)),
        tasktype: tpl.tasktype,
      }));
      const news = infos.filter(({ nIndex, nVal, nLog }) => s.known.get(nIndex) !== `${nVal} ${nLog}`);
      for (const { nIndex, nVal, nLog } of news) s.known.set(nIndex, `${nVal} ${nLog}`);
      return news.length ? { infos: news, recentdone: [...s.done].slice(-RECENT), pointVal: s.points } : undefined;
    },
  },
  on: { '9.44': ({ nIndex }, s) => (s.isLocked(nIndex) ? REFUSED : s.claim(nIndex)) },
}));
