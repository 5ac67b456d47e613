// The boss of the guild on the stand-in server: the other members fight him as well, and the next one comes when he has fallen.
import { TblQuanju, TblStatus, TplClanBoss, TplClanBossRwd } from '#gen/tables';
import { Attempts, type CmdIn, type Draft, GlobalID, HOUR, InsMapType, row, rows, set, sorted } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { guilds } from '#stand/guilds';
import { mails } from '#stand/mails';
import { sample, upTo } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { ClanResult as R } from '../results.ts';
import { GuildTask, guildTasks } from '../tasks.stand.ts';

const YB = 2;
const STATUS = 70;
const LEVELS = 5;
/**
 * The six chapters take consecutive numbers from here, 11,001 to 11,006.
 */
const FIRST_INS = 11_001;
/** How long the others need for a boss, in seconds for each chapter. */
const NEEDED = 4 * HOUR;
// The client reads this global value to find the buff, so it has to equal the id of the status
// rows below.
sample(TblQuanju, { id: 45, value: STATUS, desc: '公会首领增益' });
sample(
  TblStatus,
  ...upTo(LEVELS).map((level) => ({
    id: STATUS,
    level,
    name: '战意',
    icon: 'buff_励',
    desc: `{c:ffe59e s:18 对公会首领的伤害提升}{c:ffffff s:18 ${20 * level}%}`,
  })),
);
/**
 * Each chapter is 20 levels above the one before, with 60,000 health per level: the first has
 * level 40 and 2,400,000, the sixth level 140 and 8,400,000.
 */
const CHAPTERS = ['华雄', '颜良', '文丑', '张角', '董卓', '吕布'].map((as, n) => {
  const level = 40 + 20 * n;
  const hp = 60_000 * level;
  const name = `魔将·${as}`;
  const { insID } = wait(FIRST_INS + n, InsMapType.IMT_ClanBoss, { as, name, level, hp });
  const id = n + 1;
  return { insID, row: { id, bossID: 1_000_000 + insID, bossName: name, desc: `第${id}章`, order: id, maxhp: hp } };
});
sample(
  TplClanBoss,
  ...CHAPTERS.map(({ row: r }) => ({ ...r, chlgRwds: `701005_${20 + 5 * r.id}|701001_20000`, killRwds: `701002_${100 * r.id}|400101_10` })),
);
// Here bossID holds the chapter's number, as the window looks prizes up by it. Chapter 2 gets the
// ids 20 to 24, and five ranks fit below the next ten.
sample(
  TplClanBossRwd,
  ...CHAPTERS.flatMap(({ row: { id: bossID } }) =>
    [1, 2, 3, 5, 10].map((rank, n) => ({ id: 10 * bossID + n, bossID, rank, rwds: `701005_${200 - 30 * n}|701002_${100 - 20 * n}` })),
  ),
);

/**
 * Progress lives in index, and the health of a boss is not stored but worked out from the player's
 * damage and the time gone by. Therefore follow has to be called for a fall to be noticed.
 */
class ClanBoss {
  index = 1;
  buffLev = 0;
  buffSec = 0;
  readonly tries = new Attempts(() => ({
    free: GlobalID.getVal(11),
    forSale: GlobalID.getVal(42),
    price: GlobalID.getVal(43),
    dearer: GlobalID.getVal(44),
  }));
  /** What the player has done to each, in all and at once; and when the others began. */
  readonly #mine = new Map<number, { sum: number; best: number; since: number; fallen: boolean }>();
  constructor(readonly me: Me) {}

  /**
   * The first question about a chapter starts its clock, an hour back, so the others already have
   * a lead: an hour of four in chapter 1 is a quarter, or 600,000 of 2,400,000.
   */
  of(chapter: number) {
    const known = this.#mine.get(chapter) ?? { sum: 0, best: 0, since: this.me.now - HOUR, fallen: false };
    this.#mine.set(chapter, known);
    return known;
  }
  get #others() {
    const all = this.me.of(guilds);
    const { mine } = all;
    return mine ? all.members(mine).filter(({ isMe }) => !isMe) : [];
  }
  left(chapter: number) {
    const { maxhp } = row(TplClanBoss, chapter)!;
    const { sum, since } = this.of(chapter);
    // The others stop at nine tenths of the current boss, so he does not fall without the player.
    // In chapter 2 they need eight hours for the whole, so three hours after the first question
    // they have done half.
    const share = chapter < this.index ? 1 : Math.min(0.9, (this.me.now - since) / (NEEDED * chapter));
    return chapter < this.index ? 0 : Math.max(0, maxhp - sum - (this.#others.length ? Math.floor(maxhp * share) : 0));
  }
  /** The others have done their part according to their strength. */
  ranking(chapter: number): Draft<CmdIn['6.84']> {
    const { bossID: bossId, maxhp } = row(TplClanBoss, chapter)!;
    const { sum, best } = this.of(chapter);
    const others = this.#others;
    const bosshp = this.left(chapter);
    const power = others.reduce((all, one) => all + one.power, 0);
    // What neither the player did nor the boss still has is split by strength: 600,000 between
    // powers of 1 and 3 gives 150,000 and 450,000. Without other members nothing is divided.
    const done = others.map((person) => ({ person, damage: Math.floor(((maxhp - bosshp - sum) * person.power) / power), best: 0 }));
    const own = { person: this.me.of(people).self, damage: sum, best };
    return {
      bossId,
      bosshp,
      Ing: chapter === this.index,
      infos: sorted(sum ? [...done, own] : done, ({ damage }) => -damage).map(({ person: p, damage, best: highestVal }) => ({
        szname: p.name,
        ownerId: p.onlyId,
        headId: p.head,
        bodyId: p.body,
        titleId: p.title,
        damage,
        highestVal,
      })),
    };
  }
  hurt(chapter: number, damage: number) {
    const known = this.of(chapter);
    // Only what the boss had left counts towards the sum, while the best keeps the full blow:
    // 500,000 against 300,000 adds 300,000 and may set a best of 500,000.
    known.sum += Math.min(damage, this.left(chapter));
    known.best = Math.max(known.best, damage);
    this.follow();
  }
  /** Whoever has brought him down, the next one comes. */
  follow() {
    const chapter = this.index;
    const known = this.of(chapter);
    // The index stays put on the last chapter, so without the fallen mark its reward would be
    // mailed again at each call.
    if (known.fallen || this.left(chapter)) return;
    known.fallen = true;
    const { desc, killRwds } = row(TplClanBoss, chapter)!;
    this.me.of(mails).send('公会首领', `${desc}的首领已被击败，这是您的击杀奖励。`, killRwds);
    this.index = Math.min(rows(TplClanBoss).length, chapter + 1);
  }
  attack(battle: boolean): number | undefined {
    const { index, me, tries } = this;
    const tpl = row(TplClanBoss, index);
    const insID = CHAPTERS[index - 1]?.insID ?? 0;
    const [place] = guards(insID);
    const hp = this.left(index);
    const raised = me.now < this.buffSec ? 1 + 0.2 * this.buffLev : 1;
    // A fallen boss is refused before an attempt is used up. Further down, a sweep is settled at
    // once and returns 0, while a fight returns undefined and does its damage when it is over.
    if (!tpl || !place || !hp) return R.EC_CLANBOSS_DEAD;
    if (!tries.use()) return R.EC_CLANBOSS_OP;
    me.of(guildTasks).did(GuildTask.boss);
    if (!battle) {
      this.hurt(index, this.of(index).best);
      me.of(player).win(...tpl.chlgRwds);
      return 0;
    }
    // The boss enters with the health he has left. The chapter is fixed at the start, so the
    // damage counts there even if the guild has moved on meanwhile.
    me.of(fights).begin(
      insID,
      { goods: tpl.chlgRwds, anyway: true, raised, after: ({ damage }) => this.hurt(index, damage) },
      { places: [{ ...place, hp }] },
    );
    return undefined;
  }
}
export const clanBoss = stand<ClanBoss>((me) => ({
  state: new ClanBoss(me),
  sync: {
    '6.45'(s) {
      if (!me.of(guilds).mine) return;
      // The others' share grows with time alone, so a boss may have fallen since the last look,
      // and the index has to be brought up to date before it is told.
      s.follow();
      const { index, tries, buffLev, buffSec } = s;
      return { index, daily: tries.used, buy: tries.bought, buffLev, buffSec: me.now < buffSec ? buffSec : 0 };
    },
  },
  day: (s) => s.tries.renew(),
  on: {
    '6.46': ({ battle }, s) => s.attack(battle),
    '6.80'({ bossId }, s, push) {
      const [chapter] = rows(TplClanBoss, { bossID: bossId });
      if (chapter) push('6.84', s.ranking(chapter.id));
    },
    '6.85'(_, s) {
      // With none for sale the check ends before anything is spent, and an attempt is added only
      // after the payment has gone through.
      if (!s.tries.forSale || me.of(player).spend({ res: YB, cnt: s.tries.price })) return R.EC_CLANBOSS_YB;
      s.tries.buy();
      return undefined;
    },
    '6.58'(_, s) {
      const active = me.now < s.buffSec;
      const level = active ? s.buffLev : 0;
      if (level >= LEVELS) return;
      if (me.of(player).spend({ res: YB, cnt: GlobalID.getVal(46) + GlobalID.getVal(47) * level })) return R.EC_CLANBOSS_YB;
      // Raising an active buff keeps its end, so it gains strength but no time. One that has run
      // out starts again at level 1 with a full hour.
      set(s, { buffLev: level + 1, buffSec: active ? s.buffSec : me.now + HOUR });
      return undefined;
    },
  },
}));
