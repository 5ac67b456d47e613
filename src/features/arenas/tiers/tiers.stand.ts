// The tier ladder on the stand-in: opponents of about the player's points, and a season of four weeks.
import type { stDwrBattleLogDetail, stDwrBattleSideDetail } from '#gen/net';
import { TblIns, TblOperTip, TblQuanju, TplKRBuyChlg, TplKRLev, TplKRRobot } from '#gen/tables';
import { Attempts, DAY, type Draft, InsMapType, row, rows, TypeOfFight, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { mails } from '#stand/mails';
import { lines, sample } from '#stand/pack';
import { displayOf, type Person, people, sideOf } from '#stand/people';
import { player } from '#stand/player';
import { replays } from '#stand/replays';
import { robotSide, robots } from '../robots.stand.ts';
import { progressIn, tierByPoints, tierOf } from './levels.ts';

const GROUND = 24001;
const SEASON = 28 * DAY;
const FREE = 3;
const WON = 25;
const LOST = 15;
const BUFFER = 60;
/**
 * Two victories win a series and two defeats lose it, so it takes three fights at most.
 */
const WINS = 2;
const KEPT = 20;
/**
 * The numbers are the last part of the `TblOperTip` ids below: `poor` is 8 and finds its words
 * under 31.72.8. Change both together.
 */
const Result = { noMatches: 5, noSale: 7, poor: 8, bought: 9, nothing: 11, claimed: 12, nobody: 14, noLineUp: 15 };

/**
 * The position in this list plus one is the tier's id, and the length is the id of the highest
 * tier. Both are relied on throughout, so the order matters.
 */
const TIERS = ['青铜三段', '青铜二段', '青铜一段', '白银三段', '白银二段', '白银一段', '黄金三段', '黄金二段', '黄金一段', '星耀', '王者'];
const STEP = 100;
sample(TblIns, {
  id: GROUND,
  name: '段位赛',
  typeName: '段位赛',
  mapActType: InsMapType.IMT_WuDaoHui,
  combatType: 24,
  mapRes: 7,
  maxRound: 20,
  bgm: 'zhandou',
});
// Tier 3 gets `totalPoints` 300, and `progressIn` subtracts the 200 of tier 2, so a player on tier
// 3 moves between 200 and 300. Prizes for reaching a tier stand at ids 1, 4, 7 and 10, where `n %
// 3` is 0.
sample(
  TplKRLev,
  ...TIERS.map((name, n) => ({
    id: n + 1,
    name,
    totalPoints: STEP * (n + 1),
    reqPoints: STEP,
    downPoints: BUFFER,
    upLevReq: `${WINS}_3`,
    fgEff: 0,
    icon: n % 2 ? `段位${name}` : '0',
    SmallIcon: `段位${name}`,
    levRwdStr: n % 3 ? '0' : `701002_${50 * (n + 1)}`,
    levRwd: n % 3 ? '0' : `701002_${50 * (n + 1)}|207015_${n + 1}`,
    seasonRwd: `701002_${100 * (n + 1)}|701001_${20_000 * (n + 1)}`,
  })),
);
// Purchase 1 costs 20 and purchase 8 costs 160. The first two need no VIP level, and the eighth
// needs level 6.
sample(TplKRBuyChlg, ...[1, 2, 3, 4, 5, 6, 7, 8].map((id) => ({ id, cost: `2_${20 * id}`, reqVIPLev: Math.max(0, id - 2) })));
// Points fall by 40 with each `n`, and `find` counts on that order of the rows. The ids are
// negative, which still tells a robot from the 0 that means none.
sample(
  TplKRRobot,
  ...robots(30).map(({ n, lev, name, power: cp, card: cards }) => ({
    id: -n,
    name,
    lev,
    cp,
    cards,
    portID: 1001 + (n % 5),
    modelID: 1001 + (n % 5),
    points: 40 * (30 - n),
  })),
);

/**
 * The standing of one player. `find` chooses the opponent, `fought` moves points, buffer, series
 * and tier together, and `renew` carries them into a new season. Tier t begins at 100 * (t - 1)
 * points, and `fought` keeps the points from falling below that without losing the tier.
 */
export class TierLadder {
  points = 0;
  tier = 1;
  /** Eaten up by defeats before the tier is lost. */
  buffer = BUFFER;
  /**
   * The id of the last tier whose prize was claimed, 0 before the first.
   */
  firstPrize = 0;
  series = { played: 0, won: 0 };
  foe: { person?: Person; bot?: TplKRRobot } | undefined;
  logs: Draft<stDwrBattleLogDetail>[] = [];
  record = { played: 0, won: 0, streak: 0, best: 0, top: 0, tier: 0, damage: 0 };
  strongest: Person | undefined;
  /**
   * Stays 0 until the first `renew`, which therefore neither sends a reward nor lowers the tier.
   */
  #season = 0;
  #asked = 0;
  /**
   * The id of the last purchase that the VIP level allows is also the number for sale: level 3
   * reaches id 5, so five.
   */
  readonly tries = new Attempts(() => ({
    free: FREE,
    forSale: rows(TplKRBuyChlg).findLast(({ reqVIPLev }) => reqVIPLev <= this.me.of(player).vip)?.id ?? 0,
  }));
  constructor(readonly me: Me) {}

  /**
   * Seasons count from 1: 27 days after the opening it is season 1, and after exactly 28 days
   * season 2.
   */
  get season() {
    return 1 + Math.floor((this.me.now - this.me.who.zone.opened) / SEASON);
  }
  /** A new one begins two tiers lower, and all can be won again. */
  renew() {
    // It runs on entering and at each new day, so within the same season it must change nothing.
    if (this.#season === this.season) return;
    const old = tierOf(this.tier);
    if (this.#season && old) {
      this.me.of(mails).send('段位赛赛季奖励', `上赛季您达到了${old.name}，这是您的奖励。`, old.seasonRwd);
      // The points come first, as `#enter` overwrites the tier they are reckoned from. Tier 5
      // becomes tier 3 with 200 points, just where that tier begins; tiers 1 and 2 end up on tier
      // 1 with 0.
      this.points = STEP * Math.max(0, this.tier - 3);
      this.#enter(Math.max(1, this.tier - 2));
    }
    this.#season = this.season;
    this.firstPrize = 0;
    this.record = { played: 0, won: 0, streak: 0, best: 0, top: 0, tier: 0, damage: 0 };
  }
  get begins() {
    return this.me.who.zone.opened + (this.season - 1) * SEASON;
  }
  /** Points fill a tier; then a series decides about the next. */
  get decides() {
    const { now, need } = progressIn(this.tier, this.points, 0);
    // On the highest tier there is nothing left to decide, so its points go on growing.
    return now >= need && this.tier < TIERS.length;
  }
  /**
   * Also called with the tier unchanged, to refill the buffer and clear the series after a lost
   * one.
   */
  #enter(tier: number) {
    [this.tier, this.buffer, this.series] = [tier, BUFFER, { played: 0, won: 0 }];
  }
  fought(won: boolean) {
    const { series } = this;
    const base = STEP * (this.tier - 1);
    // While a series runs, single fights leave the points alone. A won series keeps them too, as
    // 300 points fill tier 3 and are also where tier 4 begins.
    if (this.decides) {
      series.played++;
      if (won) series.won++;
      if (series.won >= WINS) return this.#enter(this.tier + 1);
      if (series.played - series.won < WINS) return undefined;
      // From 300 the points go down to 270, so the tier has to be filled again before the next
      // series.
      this.points -= 2 * LOST;
      return this.#enter(this.tier);
    }
    // A victory cannot overshoot a tier: 290 becomes 300, not 315. A defeat takes points only
    // while they stay at or above `base`; after that it takes from the buffer, which on tier 1
    // stops at 0 and never costs the tier.
    if (won) this.points = Math.min(this.points + WON, this.tier < TIERS.length ? base + STEP : Number.POSITIVE_INFINITY);
    else if (this.points - LOST >= base) this.points -= LOST;
    else if (this.buffer > LOST || this.tier === 1) this.buffer = Math.max(0, this.buffer - LOST);
    else {
      // On tier 3 with 200 points, three defeats bring the buffer from 60 to 15. The fourth finds
      // no more than 15 there and leads to tier 2 with 185 points and a full buffer.
      this.points = base - LOST;
      this.#enter(this.tier - 1);
    }
    return undefined;
  }
  pointsOf = (p: Person) => p.some(24, STEP * TIERS.length);
  /**
   * The player is ranked by the points won here, the others by what `pointsOf` gives for them.
   */
  get ranked() {
    return this.me.of(people).ranked((p) => (p.isMe ? this.points : this.pointsOf(p)));
  }
  /** Somebody with about as many points, or a robot where nobody has. */
  find() {
    // Whoever is less than 100 points away, the nearest first.
    const near = this.me
      .of(people)
      .others.filter((p) => Math.abs(this.pointsOf(p) - this.points) < STEP)
      .sort((a, b) => Math.abs(this.pointsOf(a) - this.points) - Math.abs(this.pointsOf(b) - this.points));
    // Each third search gives a robot. The others go round among the five nearest at most, so
    // repeated searches bring different people. The inner `Math.max` keeps the divisor from being
    // 0 when nobody is near; the index then finds nobody and a robot steps in.
    const person = ++this.#asked % 3 ? near[this.#asked % Math.max(1, Math.min(5, near.length))] : undefined;
    // As the points fall along the rows, the last robot that has enough is the closest from above.
    // If none has as many, the first row serves.
    const bot = person ? undefined : (rows(TplKRRobot).findLast(({ points }) => points >= this.points) ?? rows(TplKRRobot)[0]);
    this.foe = { ...(person && { person }), ...(bot && { bot }) };
    return this.foe;
  }
}

export const tierServer = stand<TierLadder>((me) => {
  const p = () => me.of(player);
  const state = (s: TierLadder) => ({
    seasonIndex: s.season,
    seasonBeginTime: s.begins,
    seasonEndTime: s.begins + SEASON,
    dwVal: s.points,
    dwTmpVal: s.buffer,
    dwIndex: s.tier,
    nMatchVal: s.tries.used,
    nBuyVal: s.tries.bought,
    nMyRank: s.ranked.find(({ person }) => person.isMe)?.place ?? 0,
    firstPrize: s.firstPrize,
    nGradePlayNum: s.series.played,
    nGradeWins: s.series.won,
  });
  const sideOfLog = (who: Person, dwId: number, win: boolean): Draft<stDwrBattleSideDetail> => ({
    dwId,
    win,
    lev: who.level,
    headId: who.head,
    szName: who.name,
    nHeadFarmeId: who.frame,
  });
  // Gives a code when there is no fight, otherwise undefined after pushing '31.74'. The opponent
  // is checked before `use`, so a challenge without one costs no attempt.
  const challenge = (s: TierLadder) => {
    const { person, bot } = s.foe ?? {};
    if (!person && !bot) return Result.nobody;
    if (!s.tries.use()) return Result.noMatches;
    const foes = person
      ? sideOf(person)
      : robotSide({ name: bot!.name, lev: bot!.lev, card: bot!.cards.map(({ type: id, value: cnt }) => ({ id, cnt })) }, bot!.cp);
    const fightresult = me
      .of(fights)
      .record(GROUND, { foes, lineUp: 1, after: ({ damage }) => (s.record.damage = Math.max(s.record.damage, damage)) });
    const win = fightresult.win === true;
    // Must be read before `fought`, which overwrites all three; the message reports the standing
    // before and after.
    const [oldId, oldVal, oldTmpVal] = [s.tier, s.points, s.buffer];
    const { record: r } = s;
    const prizes = [
      { id: 701001, cnt: win ? 12_000 : 5000 },
      { id: 701014, cnt: win ? 20 : 10 },
    ];
    s.fought(win);
    // One search is good for one fight. A second challenge without a new search gets `nobody`.
    s.foe = undefined;
    r.played++;
    r.won += Number(win);
    r.streak = win ? r.streak + 1 : 0;
    r.best = Math.max(r.best, r.streak);
    // Points and tier are read after `fought`, so the bests include what this fight brought.
    r.top = Math.max(r.top, s.points);
    r.tier = Math.max(r.tier, s.tier);
    // Robots do not count as the strongest opponent beaten.
    if (person && win && person.power > (s.strongest?.power ?? 0)) s.strongest = person;
    p().give(...prizes);
    // The newest goes in front and the oldest beyond twenty falls off. A robot's side carries no
    // `dwId`; the list of records works that out from `robotId`.
    s.logs = [
      {
        dwTime: me.now,
        fightId: me.of(replays).keep(TypeOfFight.TF_XUNXIAN, fightresult),
        robotId: bot?.id ?? 0,
        left: sideOfLog(me.of(people).self, s.tier, win),
        right: person
          ? sideOfLog(person, tierByPoints(s.pointsOf(person))?.id ?? 1, !win)
          : { lev: bot!.lev, szName: bot!.name, headId: bot!.portID, win: !win },
      },
      ...s.logs,
    ].slice(0, KEPT);
    me.push('31.74', {
      fightresult,
      oldId,
      oldVal,
      oldTmpVal,
      newId: s.tier,
      newVal: s.points,
      newTmpVal: s.buffer,
      prizes: prizes.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount })),
      seasonIndex: s.season,
      nMaxWins: r.best,
    });
    return undefined;
  };
  return {
    state: new TierLadder(me),
    enter(s) {
      // Renewed before the push, or the player would be shown the season that has ended.
      s.renew();
      me.push('31.72', state(s));
    },
    day(s) {
      s.tries.renew();
      s.renew();
      me.push('31.72', state(s));
    },
    on: {
      '31.71'({ eType, parm, tarUllonlyId }, s, push) {
        switch (eType) {
          case 0:
            return push('31.72', state(s));
          case 1: {
            // Searching only checks that an attempt is left. The attempt is used up in
            // `challenge`, so searching again is free.
            if (!s.tries.left) return Result.noMatches;
            const { person, bot } = s.find();
            return person
              ? push('31.73', { dstInfo: displayOf(person), dstDwId: tierByPoints(s.pointsOf(person))?.id ?? 1, IsQueryMatch: true })
              : push('31.73', { dstRobotId: bot?.id ?? 0, IsQueryMatch: true });
          }
          case 2: {
            return challenge(s);
          }
          case 3: {
            // The price belongs to the next purchase: with one bought already, row 2 gives 40.
            // `spend` returns something truthy when the price cannot be paid, so `buy` comes only
            // after it.
            const cost = row(TplKRBuyChlg, { id: s.tries.bought + 1 })?.cost[1] ?? 0;
            if (!s.tries.forSale) return Result.noSale;
            if (p().spend({ wealth: WealthDefine.WT_YB, cnt: cost })) return Result.poor;
            s.tries.buy();
            return { code: Result.bought, parm1: s.tries.bought };
          }
          case 4: {
            // The lowest prize not yet claimed. After tier 1 comes tier 4, and until that is
            // reached the answer is `nothing`.
            const tier = rows(TplKRLev).find(({ id, levRwd }) => id > s.firstPrize && id <= s.tier && levRwd.length > 0);
            if (!tier) return Result.nothing;
            s.firstPrize = tier.id;
            p().win(...tier.levRwd);
            push('31.76', { firstPrize: tier.id });
            return Result.claimed;
          }
          case 5:
          case 10: {
            const who = me.of(people).find(tarUllonlyId);
            const { record: r, strongest: foe } = s;
            const points = who?.isMe === false ? s.pointsOf(who) : s.points;
            // An unknown player or a season other than the present one is answered without `info`.
            // A `parm` of 0 stands for the present season.
            if (!who || (parm && parm !== s.season)) return push('31.77', { ullOnlyId: tarUllonlyId, seasonIndex: Number(parm) });
            return push('31.77', {
              ullOnlyId: tarUllonlyId,
              seasonIndex: Number(parm),
              info: {
                PlayCount: r.played,
                winCount: r.won,
                maxWins: r.best,
                maxDamage: r.damage,
                maxDwVal: r.top,
                dwVal: points,
                DwId: who.isMe ? s.tier : (tierByPoints(points)?.id ?? 1),
                maxDwId: Math.max(r.tier, s.tier),
                nRank: s.ranked.find(({ person }) => person === who || (person.isMe && who.isMe))?.place ?? 0,
                ...(foe && { dstName: foe.name, dstLev: foe.level, dstHeadId: foe.head, dstHeadFrame: foe.frame, dstScoreVal: foe.power }),
              },
            });
          }
          case 6:
            return push('31.78', { info: s.logs });
          // Kept fights that are not in the player's own log. Each is shown on the highest tier,
          // and ranks are dealt out in pairs: the first fight gets 1 and 2, the second 3 and 4.
          case 7:
            return push('31.78', {
              bMaster: 1,
              info: me
                .of(replays)
                .list(TypeOfFight.TF_XUNXIAN)
                .filter(({ fightindex }) => !s.logs.some(({ fightId }) => fightId === fightindex))
                .map(({ fightindex: fightId, timetick: dwTime, leftPlayer, rightPlayer, winside }, n) => {
                  const side = (one: typeof leftPlayer, rank: number, win: boolean) => {
                    const { name: szName = '', level: lev = 1 } = one ?? {};
                    return { szName, lev, headId: me.of(people).named(szName)?.head ?? 0, dwId: TIERS.length, rank, win };
                  };
                  return {
                    fightId,
                    dwTime,
                    left: side(leftPlayer, 2 * n + 1, winside === 0),
                    right: side(rightPlayer, 2 * n + 2, winside !== 0),
                  };
                }),
            });
          case 8:
            // An id that is not kept gives null, and the panel for details stays closed.
            return push('31.79', { briefinginfo: me.of(replays).find(parm)?.brief ?? null });
          case 9:
            // The season number goes into the key for `some`, apart from the key of the current
            // points. The player counts with 0, and only the first six are sent.
            return push('31.80', {
              nSeasonIndex: Number(parm),
              infos: me
                .of(people)
                .ranked((one) => (one.isMe ? 0 : one.some(24 + Number(parm), STEP * TIERS.length)))
                .slice(0, 6)
                .map(({ person: one }) => ({
                  szName: one.name,
                  nBodyId: one.body,
                  nDwId: TIERS.length,
                  scoreVal: one.power,
                  headid: one.head,
                  headfreameid: one.frame,
                  lev: one.level,
                })),
            });
          case 12: {
            const { self } = me.of(people);
            return push('2.75', {
              shareType: Number(parm),
              headId: self.head,
              lev: self.level,
              szName: self.name,
              tarUllonlyId: self.onlyId,
              headframeid: self.frame,
              viplv: self.vip,
            });
          }
          default:
            return undefined;
        }
      },
    },
  };
});
sample(TblQuanju, { id: 599, value: 0, desc: '1|2|3|4|5|6' });
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    31.72.5 匹配次数不足
    31.72.7 今日购买次数已用完
    31.72.8 元宝不足
    31.72.9 购买成功
    31.72.11 暂无可领取的奖励
    31.72.12 领取成功
    31.72.14 没有合适的对手`,
  ),
);
testing('竞技', {
  name: '段位积分',
  notice: '把赛季积分设为输入的数值',
  run(input, me) {
    const s = me.of(tierServer);
    s.points = Number(input) || 0;
    // 250 points give tier 3. A full 300 gives tier 4 at its beginning, not tier 3 with a series
    // to fight. Input that is no number counts as 0.
    s.tier = Math.min(TIERS.length, 1 + Math.floor(s.points / STEP));
  },
});
