// Bosses whom all players fight, on the stand-in server: others fight them by day and night, and each comes back some time after his end.
import { TblBossWorld, TblMultiBossRank, TblOperTip, TblQuanju } from '#gen/tables';
import { Attempts, type CmdIn, type Draft, EntityBoss, GlobalID, InsMapType, row, rows, set, sorted, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { wait } from '#stand/ground';
import { mails } from '#stand/mails';
import { sample } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { ATTEMPTS, REST } from './records.ts';

const { EB_WORLD, EB_MPLAYER, OP_DATA, OP_FIGHT, OP_RANK, OP_BUY } = EntityBoss;
// The ids are those that the client reads: 161 in ATTEMPTS for the price of an attempt, REST for
// the pause between fights.
sample(TblQuanju, { id: 161, value: 50, desc: '多人首领购买次数价格' }, { id: REST, value: 60, desc: '多人首领挑战冷却（秒）' });
const RWDS = { fightAwards: '701001_20000|207015_1', killAwards: '701002_100|400101_20' };
sample(
  TblBossWorld,
  ...[
    ['张角', '', ''],
    ['董卓', '5_3', '获得3名五星英雄后可挑战'],
    ['吕布', '8_2', '获得2名八星英雄后可挑战'],
    ['司马懿', '15_6', '获得6名十五星英雄后可挑战'],
  ].map(([as = '', condi = '', desc = ''], n) => {
    const level = 40 + 20 * n;
    // The second boss has level 60 and thus 2,400,000 health.
    const hpMax = 40_000 * level;
    const { modelId, insID } = wait(44_001 + n, InsMapType.IMT_ShiJieBoss, { as, name: `魔·${as}`, level, hp: hpMax });
    return {
      ...RWDS,
      id: n + 1,
      type: EB_WORLD,
      index: n + 1,
      name: `魔·${as}`,
      modelId,
      headId: as,
      condi,
      desc,
      hpMax,
      insID,
      bossRefreshTime: 1800,
    };
  }),
  ...['华雄', '颜良', '文丑', '贾诩'].map((as, n) => {
    // The third one, with n = 2, needs level 60 and has 1,200,000 health. The index starts at 1
    // again for this kind, so a boss is found by type and index together, while the row ids start
    // at 101 to keep clear of the world bosses.
    const needLevel = 44 + 8 * n;
    const hpMax = 20_000 * needLevel;
    const { modelId, insID } = wait(45_001 + n, InsMapType.IMT_DuoRenBoss, { as, name: `悍将·${as}`, level: needLevel, hp: hpMax });
    const desc = `${needLevel}级可挑战`;
    return {
      ...RWDS,
      id: 101 + n,
      type: EB_MPLAYER,
      index: n + 1,
      name: `悍将·${as}`,
      modelId,
      headId: as,
      needLevel,
      desc,
      hpMax,
      insID,
      bossRefreshTime: 600,
    };
  }),
);
// The same five bands for each of the four bosses. Places 4 to 10, with n = 3, win 200 - 120 = 80
// of the first item and 50,000 - 27,000 = 23,000 of the second.
sample(
  TblMultiBossRank,
  ...[1, 2, 3, 4].flatMap((index) =>
    ['1_1', '2_2', '3_3', '4_10', '11_50'].map((rank, n) => ({
      index,
      rank,
      awards: `701002_${200 - 40 * n}|701001_${50_000 - 9_000 * n}`,
    })),
  ),
);
/**
 * Each number is the place of its text in the list below: TEXTS fills 0 to 9, and the three texts
 * added in the sample are 10 to 12. Inserting a text in between would shift the codes.
 */
const Refused = { dead: 2, type: 3, attempts: 4, level: 5, rests: 8, money: 9, noSale: 10, bought: 11, heroes: 12 } as const;
const TEXTS = [
  '',
  '功能未开启',
  '首领已被击败',
  '首领类型错误',
  '挑战次数不足',
  '等级不足',
  '上一场战斗尚未结束',
  '挑战失败',
  '挑战过于频繁',
  '元宝不足',
];
// The empty text at place 0 makes no row but still counts, so the others keep their numbers.
sample(
  TblOperTip,
  ...[...TEXTS, '今日购买次数已用完', '购买成功', '符合条件的英雄不足'].flatMap((desc, n) => (desc ? { id: `28.30.${n}`, desc } : [])),
);

/** Seconds after which somebody else fights a boss. */
const EVERY = 30;
/** After so many such fights he has fallen. */
const FALLS_AFTER = 360;
const FIGHTERS = 40;
/**
 * One boss whose health is worked out from the time and not by a timer. Reading hp can change the
 * state: it settles each death and return that has passed since the last reading.
 */
class Shared {
  mine = 0;
  /** When he came back last, and when he will after his death. */
  born: number;
  /**
   * 0 while he lives.
   */
  back = 0;
  constructor(
    readonly tpl: TblBossWorld,
    readonly me: Me,
  ) {
    // Starts in the middle of a life: the boss with index 2 has already taken 80 of the blows.
    this.born = me.now - EVERY * 40 * tpl.index;
  }
  /** What one fight of somebody else takes. */
  get #blow() {
    // Rounded up, so that FALLS_AFTER blows are enough: 2,400,000 / 360 gives 6667.
    return Math.ceil(this.tpl.hpMax / FALLS_AFTER);
  }
  get #others() {
    // Whole intervals count: 95 seconds make 3 blows. This goes on growing after his death, so
    // users of it must cap it.
    return Math.floor((this.me.now - this.born) / EVERY) * this.#blow;
  }
  /** He falls and comes back in his own time, also while nobody looks. */
  get hp() {
    const { now } = this.me;
    const { hpMax, bossRefreshTime } = this.tpl;
    // Runs once for each life that has ended by now. With 0 in `back` it starts with the present
    // life; with a later time he is still dead and the result is 0.
    while (this.back <= now) {
      // The new life begins when he was due back and not at the time of reading, and the player's
      // damage belongs to the old one.
      if (this.back) set<Shared>(this, { born: this.back, mine: 0, back: 0 });
      // Without damage by the player, 2,400,000 / 6667 needs 360 blows, so he falls 10,800 seconds
      // after his return. With 1800 seconds of waiting he is back after 12,600. The player's
      // damage brings the fall forward.
      const falls = this.born + EVERY * Math.ceil((hpMax - this.mine) / this.#blow);
      if (falls > now) return hpMax - this.#others - this.mine;
      this.back = falls + bossRefreshTime;
      // Comes before the next turn clears `mine`, on which the place depends. It must not read hp,
      // or it would enter this loop again.
      this.#honour();
    }
    return 0;
  }
  hurt(damage: number) {
    const { hp, me, tpl } = this;
    // Capped by what is left: 800 damage against 500 health adds 500, so the shares cannot exceed
    // the full health.
    this.mine += Math.min(damage, hp);
    // The first hp was read before the damage, the second is worked out anew. The reward for the
    // kill thus goes out if this very damage felled him, and not if he was dead before.
    if (hp && !this.hp) me.of(mails).send('首领击杀奖励', `您击败了${tpl.name}，这是您的击杀奖励。`, tpl.killAwards);
  }
  /** He has fallen: where the places win something, it comes by mail. */
  #honour() {
    const { me, mine, ranked, tpl } = this;
    // Stays 0 when the player has done no damage, and then no band is looked for.
    const place = mine && 1 + ranked.findIndex(({ person }) => person.onlyId === me.who.onlyId);
    const bands = tpl.type === EB_MPLAYER ? [...(row(TblMultiBossRank, tpl.index) ?? [])] : [];
    const won = place && bands.find((band) => band && place >= band.rankPre && place <= band.rank);
    if (won) me.of(mails).send('首领排名奖励', `${tpl.name}已被击败，您的伤害排名第${place}，这是您的排名奖励。`, won.awards);
  }
  kill() {
    // Counts the rest as the player's own damage, so the mails for the kill and the place follow
    // as after a fight. For a dead boss it adds 0.
    this.hurt(this.hp);
  }
  /** The others have done their part according to their strength. */
  get ranked() {
    const { tpl, mine } = this;
    const fighters = this.me.of(people).neighbours.slice(0, FIGHTERS);
    // Shares fall evenly with the place and add up to 1: three fighters get 1/2, 1/3 and 1/6.
    const share = (n: number) => (2 * (fighters.length - n)) / (fighters.length * (fighters.length + 1));
    // The cap keeps the total at his full health, since #others grows on after his death.
    const done = Math.min(this.#others, tpl.hpMax - mine);
    const all = fighters.map((person, n) => ({ person, damage: Math.floor(done * share(n)) }));
    return sorted(
      [...all, { person: this.me.of(people).self, damage: mine }].filter(({ damage }) => damage),
      ({ damage }) => -damage,
    );
  }
  get told(): Draft<CmdIn['28.31']['bossInfos'][number]> {
    // Reading hp comes first, because it brings `back` and `mine` up to date for the lines below.
    const { tpl, hp: nowHP } = this;
    const toprank = this.ranked.slice(0, 3).map(({ person, damage: damageval }) => ({ playername: person.name, damageval }));
    return { bosstype: tpl.type, bossindex: tpl.index, relievetick: this.back, nowHP, toprank };
  }
}
/**
 * The type must be a key of ATTEMPTS, as both kinds passed below are. A last fight of 0 means that
 * no rest is running.
 */
const counts = (type: number) => ({ type, tries: new Attempts(ATTEMPTS[type]!), last: 0 });
const begin = (me: Me) => ({ bosses: rows(TblBossWorld).map((tpl) => new Shared(tpl, me)), counts: [EB_WORLD, EB_MPLAYER].map(counts) });

export const sharedBosses = stand<ReturnType<typeof begin>>((me) => ({
  state: begin(me),
  day: (s) => {
    // A new day renews the attempts; the bosses and the time of the last fight stay as they are.
    for (const { tries } of s.counts) tries.renew();
  },
  sync: {
    '28.31': ({ bosses }) => ({ bossInfos: bosses.map((boss) => boss.told) }),
    '28.33': (s) => ({
      infos: s.counts.map(({ type: bosstype, tries, last: dwlastfighttick }) => ({
        bosstype,
        dailychallengecount: tries.used,
        dailybuycount: tries.bought,
        dwlastfighttick,
      })),
    }),
  },
  on: {
    '28.30'({ opttype, bosstype, bossindex }, s, push) {
      // Index 0 picks all bosses of the kind, which suits OP_DATA. The other requests take the
      // first one found.
      const some = s.bosses.filter(({ tpl }) => tpl.type === bosstype && (!bossindex || tpl.index === bossindex));
      const count = s.counts.find(({ type }) => type === bosstype);
      const [boss] = some;
      if (!boss || !count) return Refused.type;
      if (opttype === OP_DATA) return push('28.31', { bossInfos: some.map((one) => one.told) });
      if (opttype === OP_RANK) {
        const cellinfos = boss.ranked.map(({ person: p, damage: damageval }) => ({
          playeronlyid: p.onlyId,
          playername: p.name,
          headid: p.head,
          frameid: p.frame,
          bodyid: p.body,
          damageval,
        }));
        return push('28.32', { bosstype, bossindex, mydamage: boss.mine, cellinfos });
      }
      if (opttype === OP_BUY) return buy(count.tries, me);
      return opttype === OP_FIGHT ? fight(boss, count, me) : Refused.type;
    },
  },
}));
function buy(tries: Attempts, me: Me) {
  if (!tries.canBuy) return Refused.noSale;
  // A truthy result of spend means that the money was lacking, so the attempt is added after it.
  if (me.of(player).spend({ wealth: WealthDefine.WT_YB, cnt: tries.price })) return Refused.money;
  tries.buy();
  return Refused.bought;
}
function fight(boss: Shared, count: ReturnType<typeof counts>, me: Me) {
  const { tpl, hp } = boss;
  const { condi } = tpl;
  const owner = me.of(player);
  const [place] = guards(tpl.insID);
  // Compares the last two digits of the card id with the stars asked for: an id ending in 06 meets
  // a condition of 5. Without a condition each hero fits.
  const fits = ({ cardid }: { cardid: number }) => cardid % 100 >= (condi?.id ?? 0);
  if (!hp || !place) return Refused.dead;
  if (owner.amount(WealthDefine.WT_DENGJI) < tpl.needLevel) return Refused.level;
  if (condi && owner.heroes.filter(fits).length < condi.cnt) return Refused.heroes;
  if (tpl.type === EB_MPLAYER && me.now < count.last + GlobalID.getVal(REST)) return Refused.rests;
  // Stands last among the checks because use() takes an attempt; any refusal after it would cost
  // the player one.
  if (!count.tries.use()) return Refused.attempts;
  count.last = me.now;
  // The guard enters with the health that the boss has left and not with his full one. What the
  // player deals comes back through hurt(), which caps it by what is left at that time.
  me.of(fights).begin(
    tpl.insID,
    { goods: tpl.fightAwards, anyway: true, after: ({ damage }) => boss.hurt(damage) },
    { places: [{ ...place, hp }] },
  );
  return undefined;
}

testing('首领', {
  name: '击败',
  notice: '击败所有共享血量的首领',
  run: (_, me) => {
    // Goes through kill(), so the player gets the mails as well.
    for (const boss of me.of(sharedBosses).bosses) boss.kill();
  },
});
testing('首领', {
  name: '复活',
  notice: '复活所有共享血量的首领，并结束冷却',
  run: (_, me) => {
    const { bosses, counts } = me.of(sharedBosses);
    // A new `born` is needed for full health: with the old one, the blows since then would still
    // count. Clearing `last` ends the rest between fights.
    for (const boss of bosses) set(boss, { born: me.now, mine: 0, back: 0 });
    for (const count of counts) count.last = 0;
  },
});
