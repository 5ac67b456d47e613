// Targets on the stand-in server: it counts what the player has done today, and this week.
import { TblDailyTask, TblQuanju, TblTaskRwd } from '#gen/tables';
import { row, rows, set, summed } from '#kit';
import { deeds } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

/** How often a film brings a target's prize once more, each day. */
const FILMS = 3;
sample(TblQuanju, { id: 466, value: FILMS, desc: '每日目标广告领取次数' });
const REFUSED = 1;
/** Groups of targets: of the day, of the week, and of the day's streams. */
const TODAY = 0;
const WEEK = 1;
const LIVE = 3;

/**
 * One group of targets for one player, told apart by its type. What was done is not kept here but
 * read from deeds on each use, so the group holds just what has been claimed and opened.
 */
class Targets {
  log: number[] = [];
  /** Claimed once more, for a film. */
  again: number[] = [];
  /**
   * One bit for each opened chest, by its index: chests 0 and 2 together make 5. A shift counts
   * modulo 32, so the indexes must lie between 0 and 31.
   */
  chests = 0;
  constructor(
    readonly type: number,
    readonly me: Me,
  ) {}
  begin() {
    set<Targets>(this, { log: [], again: [], chests: 0 });
  }
  #count(kind: number) {
    const done = this.me.of(deeds);
    return this.type === WEEK ? done.thisWeek(kind) : done.today(kind);
  }
  get told() {
    return {
      tasktype: this.type,
      point: this.#points,
      prize: this.chests,
      log: this.log,
      gglog: this.again,
      infos: rows(TblDailyTask, { panelType: this.type }).map(({ type }) => ({ nIndex: type, nVal: this.#count(type) })),
    };
  }
  /**
   * Summed anew from log on each use, so begin brings them back to 0. A claim for a film goes into
   * again and adds no points.
   */
  get #points() {
    return this.log.reduce((sum, index) => sum + (row(TblDailyTask, { index })?.liveless ?? 0), 0);
  }
  claim(tpl: TblDailyTask, forFilm: boolean) {
    const { log, again } = this;
    // A film needs a target of the day that was claimed before, and FILMS holds for all targets
    // together: with three in again, 3 < 3 fails and a fourth is refused.
    const due = forFilm ? this.type === TODAY && log.includes(tpl.index) && again.length < FILMS : this.#count(tpl.type) >= tpl.cnt4Cpl;
    const claimed = forFilm ? again : log;
    if (!due || claimed.includes(tpl.index)) return REFUSED;
    claimed.push(tpl.index);
    this.me.of(player).win(...tpl.rwd);
    return 0;
  }
  /**
   * Opens every chest within reach at one call and hands out the prizes together. The filter has
   * finished before the loop sets the bits, so marking one chest does not change the choice.
   */
  open() {
    const due = rows(TblTaskRwd, { type: this.type }).filter(
      ({ index, liveless }) => !(this.chests & (1 << index)) && this.#points >= liveless,
    );
    for (const { index } of due) this.chests |= 1 << index;
    if (due.length) this.me.of(player).win(...summed(due.flatMap(({ rwd }) => rwd)));
    return due.length ? 0 : REFUSED;
  }
}
export const targets = stand((me) => {
  const [day, week, live] = [new Targets(TODAY, me), new Targets(WEEK, me), new Targets(LIVE, me)] as const;
  return {
    state: {},
    day() {
      day.begin();
      live.begin();
    },
    week: () => week.begin(),
    sync: { '9.12': () => ({ ggtimeused: day.again.length, infos: [day.told, week.told, live.told] }) },
    on: {
      '9.11': ({ theindex, useggtime }) => {
        const tpl = row(TblDailyTask, { index: theindex });
        // For an unknown index tpl is undefined, no type matches and claim is not reached. Success
        // is 0, which ?? keeps and || would turn into a refusal.
        return [day, week, live].find(({ type }) => type === tpl?.panelType)?.claim(tpl!, useggtime) ?? REFUSED;
      },
      '9.13': ({ tasktype }) => (tasktype ? week : day).open(),
    },
  };
});
