// The ladder of all servers on the stand-in: everybody strong has a place, robots have those below.
import type { Id, pbSimpleRankInfo, pbSimpleRankInfoEx, pbSimpleRecPlayerInfo, pbTiantiRecords } from '#gen/net';
import { TblIns, TblOperTip, TblQuanju, TblTitle, TplLadderRot, TplLadderRwd, TplLadderTitle } from '#gen/tables';
import { Attempts, type Draft, InsMapType, nextWeek, rows, TypeOfFight, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fight, type Side } from '#stand/fight/Fight';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { lines, sample, upTo } from '#stand/pack';
import { type Person, people, sideOf, simpleDisplay } from '#stand/people';
import { player } from '#stand/player';
import { replays } from '#stand/replays';
import '#stand/rows/statuses';
import { robotSide, robots } from '../robots.stand.ts';

/**
 * Ties the sample row of the map to the fights that are reckoned on it.
 */
const GROUND = 19001;
const PLACES = 100;
const OFFERED = 5;
/**
 * How many of the player's own records are held; older ones fall off the end.
 */
const KEPT = 20;
const FREE = 5;
const FOR_SALE = 10;
const VOTES = 3;
/**
 * Points for a won fight. A lost or an automatic one brings half, that is 5.
 */
const POINTS = 10;
/** The last place in the arena that lets a player take part. */
const WORST = 5000;
/**
 * Codes count per message, so numbers repeat: changed, gone and noTries go with 31.23, noSale and
 * poor with 31.30, voted and self with 31.31. The texts stand in the TblOperTip rows below under
 * keys such as 31.23.2.
 */
const Refused = { changed: 2, gone: 3, noTries: 4, noSale: 1, poor: 2, voted: 1, self: 4 };

sample(TblIns, {
  id: GROUND,
  name: '跨服天梯',
  mapActType: InsMapType.IMT_TianTi,
  combatType: 19,
  mapRes: 5,
  maxRound: 20,
  bgm: 'zhandou',
});
sample(
  TblQuanju,
  ...lines(
    'id value desc',
    `
    164 3 天梯提醒开始的星期
    178 ${WORST} 天梯参与名次
    180 ${FREE} 天梯每日免费次数
    181 ${FOR_SALE} 天梯每日购买次数
    182 20 天梯首次购买价格
    183 10 天梯购买价格递增
    184 100 天梯购买价格上限
    185 ${VOTES} 天梯每日膜拜次数`,
  ),
);
// Robot n has place n - 1 in its row and id 8000 + n, so the third is 8003. The list of places
// stores that id negated.
sample(
  TplLadderRot,
  ...robots(PLACES).map(({ n, power: cp, head, ...bot }) => ({
    rank: n - 1,
    id: 8000 + n,
    ...bot,
    head: n % 5 === 1 ? '0' : head, // some have only that of their sex
    cp,
    zhenfatype: 1,
  })),
);
// Ranks count from 0, so 99 is the hundredth place. The first row gives 900, 18 and 90000 of its
// three items, and the eighth, with n = 7, gives 200, 4 and 20000.
sample(
  TplLadderRwd,
  ...[0, 1, 2, 4, 9, 19, 49, 99].map((rank, n) => ({
    rank,
    weekRwd: `701002_${900 - 100 * n}|207015_${18 - 2 * n}|701001_${90_000 - 10_000 * n}`,
  })),
);
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    31.21.1 功能尚未开启
    31.21.2 本服竞技场进入前${WORST}名后可参与
    31.23.1 对手正在被挑战，请稍后再试
    31.23.2 名次已变化，请刷新
    31.23.3 对手不存在
    31.23.4 挑战次数不足
    31.23.6 本服竞技场进入前${WORST}名后可参与
    31.30.1 今日购买次数已用完
    31.30.2 元宝不足
    31.31.1 今日膜拜次数已用完
    31.31.2 对方已不在三甲之列
    31.31.4 不能膜拜自己`,
  ),
);

/**
 * Exactly one of the two is set. The never fields let code take both apart and still have
 * TypeScript know the other after testing one.
 */
type Holder = { person: Person; bot?: never } | { bot: TplLadderRot; person?: never };
/**
 * The state behind one player's ladder: one list of ids is the whole standing, and places, rivals
 * and holders are worked out from it. swap is what changes the order; records are added by keep,
 * after the swap.
 */
export class Ladder {
  /** Who stands where, from the first place: ids of players, those of robots negative. */
  places: Id[] | undefined;
  /**
   * Begins again at 0 each day, unlike the votes that the heroes have gathered.
   */
  votesUsed = 0;
  readonly votes = new Map<Id, number>();
  /**
   * Newest first.
   */
  own: Draft<pbTiantiRecords>[] = [];
  /**
   * Goes up with each look and shifts the offered places by 0, 1 or 2, so that asking again shows
   * others.
   */
  #look = 0;
  readonly tries = new Attempts(() => ({ free: FREE, forSale: FOR_SALE, price: 20, dearer: 10, dearest: 100 }));
  constructor(readonly me: Me) {}

  get all(): Id[] {
    const players = this.me.of(people).others.values();
    // Built at the first read and then kept. Every third place from the twelfth on is a robot's,
    // such as -8012 at index 11; that makes 30 robots, so others must hold at least 70 people, or
    // next() runs dry and reading onlyId throws.
    return (this.places ??= upTo(PLACES).map((n) => (n % 3 || n < 10 ? players.next().value!.onlyId : -(8000 + n))));
  }
  /** From 0; -1 for none. */
  rankOf(id: Id) {
    return this.all.indexOf(id);
  }
  get rank() {
    return this.rankOf(this.me.who.onlyId);
  }
  holder(rank: number): Holder | undefined {
    // A rank outside the list gives id 0, which is not negative and so is not sought among the
    // robots.
    const id = this.all[rank] ?? 0;
    const bot = id < 0 ? rows(TplLadderRot).find((one) => one.id === -Number(id)) : undefined;
    const person = bot ? undefined : this.me.of(people).find(id);
    return bot ? { bot } : person && { person };
  }
  /** Places above the player, the nearer the more of them. */
  get targets() {
    // Without a place the player counts as standing just below the last one. At #look 1 he is
    // offered 98, 97, 95, 92 and 88.
    const at = this.rank < 0 ? PLACES : this.rank;
    const ranks = new Set([1, 2, 4, 7, 11].map((step) => at - step - (this.#look % 3)));
    // Near the top steps fall below 0 and are dropped: from place 3 at #look 0 just 2 and 1
    // remain.
    return [...ranks].filter((rank) => rank >= 0).slice(0, OFFERED);
  }
  look() {
    this.#look++;
  }
  /** The winner takes the higher place. */
  swap(winner: Id, loser: Id) {
    const [up, down] = [this.rankOf(winner), this.rankOf(loser)];
    // Nothing moves when the loser has no place or the winner already stands above him.
    if (down < 0 || (up >= 0 && up < down)) return;
    // Both have a place and change it with each other; everybody between them stays put.
    if (up >= 0) [this.all[down], this.all[up]] = [winner, loser];
    else {
      this.all.splice(down, 0, winner); // who comes from outside pushes the last one out
      this.all.pop();
    }
  }
  get left() {
    return nextWeek(this.me.now) - this.me.now;
  }
  attack() {
    const { me } = this;
    // The nearest player below attacks. Robots are skipped, as their ids are negative.
    const below = this.all.slice(this.rank + 1).find((id) => id > 0);
    const rival = below && me.of(people).find(below);
    // The player can be attacked only while he has a place himself and somebody stands below him.
    if (this.rank < 0 || !rival) return;
    // The places are noted before swap moves them, because the record tells both old and new ones.
    const before = [this.rankOf(rival.onlyId), this.rank] as const;
    const record = fight(sideOf(rival), sideOf(me.of(people).with(2)), { ins: GROUND, seed: me.now, rounds: 20 });
    if (record.win) this.swap(rival.onlyId, me.who.onlyId);
    // After the swap, since keep looks up the new places itself.
    this.keep({ person: rival }, { person: me.of(people).self }, before, record);
    me.push('31.29', { newrank: this.rank });
  }
  /**
   * first and second are the places before the fight; the ones after it come from rankOf, so swap
   * must have run already.
   */
  keep(attacker: Holder, target: Holder, [first, second]: readonly [number, number], record: ReturnType<typeof fight>) {
    const told = ({ person: p, bot }: Holder, rankbefore: number): Draft<pbSimpleRecPlayerInfo> =>
      p
        ? { name: p.name, headid: p.head, rank: this.rankOf(p.onlyId), rankbefore, onlyid: p.onlyId, headframeid: p.frame, level: p.level }
        : { name: bot.name, rank: this.rankOf(-bot.id), rankbefore, botid: bot.id, level: bot.lev };
    // The new record goes in front, and the replay is stored in the same step to give it its
    // recordid.
    this.own = [
      {
        attacker: told(attacker, first),
        target: told(target, second),
        attackerwin: record.win === true,
        thetime: this.me.now,
        recordid: this.me.of(replays).keep(TypeOfFight.TF_LAD, record),
      },
      ...this.own,
    ].slice(0, KEPT);
  }
  /** The best have fought each other. */
  get best(): Draft<pbTiantiRecords>[] {
    // Replays of ladder fights that are not among the player's own records; without that filter
    // his fights would show in both lists.
    return this.me
      .of(replays)
      .list(TypeOfFight.TF_LAD)
      .filter(({ fightindex }) => !this.own.some(({ recordid }) => recordid === fightindex))
      .map(({ leftPlayer, rightPlayer, winside, timetick, fightindex }, n) => {
        // The places are not known from a replay and are made up from its index: the first one has
        // place 1 attacking place 0, the next 3 attacking 2.
        const side = (one: typeof leftPlayer, rank: number) => ({
          name: one?.name ?? '',
          level: one?.level ?? 1,
          headid: this.me.of(people).named(one?.name ?? '')?.head ?? 0,
          rank,
        });
        return {
          attacker: side(leftPlayer, 2 * n + 1),
          target: side(rightPlayer, 2 * n),
          attackerwin: winside === 0,
          thetime: timetick,
          recordid: fightindex,
        };
      });
  }
}
/**
 * Turns a holder back into the id used in places, with a robot's id negated.
 */
const idOf = ({ person, bot }: Holder): Id => (person ? person.onlyId : -bot.id);
const sideFor = ({ person, bot }: Holder): Side => (person ? sideOf(person) : robotSide(bot, bot.cp));

export const ladderServer = stand<Ladder>((me) => {
  const p = () => me.of(player);
  const entry = (one: Holder, rank: number): Draft<pbSimpleRankInfo> => {
    const { person, bot } = one;
    // A robot's entry is left this bare because complete() in MgrKFJJ fills in the rest from the
    // robot's row.
    if (bot) return { botid: bot.id, name: bot.name, rank };
    return {
      onlyid: person.onlyId,
      name: person.name,
      clanname: person.guild?.name ?? '',
      headid: person.head,
      sex: person.sex,
      rank,
      lev: person.level,
      fightscore: person.power,
      bodyid: person.body,
      headframeid: person.frame,
      viplevel: person.vip,
    };
  };
  const targets = (s: Ladder) =>
    s.targets.flatMap((rank): Draft<pbSimpleRankInfoEx> | [] => {
      const one = s.holder(rank);
      if (!one) return [];
      const heroes = one.person?.heroes ?? [];
      // Ten entries by position, with zeros where no hero stands. The place in the array is the
      // place in the line-up, so gaps must not be closed.
      const cards = Array.from({ length: 10 }, (_, pos) => heroes.find((hero) => hero.pos === pos)).map((hero) => ({
        itemid: hero?.cardid ?? 0,
        itemcount: hero?.lev ?? 0,
      }));
      // A robot gets neither cards nor lord: the window of the rival builds its heroes from the
      // row and hides the lord's box.
      return { basemsg: entry(one, rank), ...(one.person && { cards, zhenfatype: 1, lordinfo: one.person.lord }) };
    });
  const counts = (s: Ladder) => ({
    votetime: s.votesUsed,
    votemaxtime: VOTES,
    fighttime: s.tries.used,
    fightmaxtime: FREE,
    fightbuytime: s.tries.bought,
    fightbuymaxtime: FOR_SALE,
    point: p().amount(WealthDefine.WT_LSCORE),
  });
  const heros = (s: Ladder) =>
    [0, 1, 2].flatMap((therank) => {
      // A robot among the first three is left out, as it has no person to display.
      const one = s.holder(therank)?.person;
      return one ? { therank, display: simpleDisplay(one), votes: (s.votes.get(one.onlyId) ?? 0) + one.some(7, 300) } : [];
    });
  // Returns a code when the challenge is refused and undefined when it was fought; in that case
  // the answer has already been pushed here.
  const challenge = (s: Ladder, rank: number, botid: number, onlyid: Id) => {
    const target = s.holder(rank);
    if (!target) return Refused.gone;
    // The caller names whom he saw at that place. If somebody else stands there by now the
    // challenge is refused.
    if (idOf(target) !== (botid ? -botid : onlyid)) return Refused.changed;
    // Tried after the other two refusals, so a rival who is gone or has moved costs no attempt.
    if (!s.tries.use()) return Refused.noTries;
    const fightresult = me.of(fights).record(GROUND, { foes: sideFor(target) });
    const self = { person: me.of(people).self };
    const before = [s.rank, rank] as const;
    const items = [{ id: 701001, cnt: fightresult.win ? 10_000 : 4000 }];
    // Places move first, then the record is kept, and 31.23 below reads the new ranks from the
    // same list.
    if (fightresult.win) s.swap(me.who.onlyId, idOf(target));
    s.keep(self, target, before, fightresult);
    p().give(...items);
    p().set(WealthDefine.WT_LSCORE, p().amount(WealthDefine.WT_LSCORE) + (fightresult.win ? POINTS : POINTS / 2));
    me.push('31.23', {
      fightresult,
      targetbotid: botid,
      targetonlyid: onlyid,
      targetrank: rank,
      myoldrank: before[0],
      mynewrank: s.rank,
      targetoldrank: rank,
      targetnewrank: s.rankOf(idOf(target)),
      prizeitem: items,
      targetLevel: target.person?.level ?? 0,
    });
    // Rivals are reckoned from the player's new place, without look(), so the shift stays the
    // same.
    me.push('31.26', { targets: targets(s) });
    me.push('31.25', { records: s.own, rmbrecords: s.best });
    return undefined;
  };
  return {
    state: new Ladder(me),
    day(s) {
      s.tries.renew();
      s.votesUsed = 0;
    },
    sync: { '31.22': counts },
    on: {
      '31.20'({ querytype, parm1, parm2, parm3 }, s, push) {
        switch (querytype) {
          case 0:
            // Comes before targets() is read, so each opening of the ladder offers a new set.
            s.look();
            push('31.25', { records: s.own, rmbrecords: s.best });
            return push('31.21', {
              timeupdate: counts(s),
              myrank: s.rank,
              heros: heros(s),
              leftsecs: s.left,
              targets: targets(s),
              topracerank: 1,
              simpleranks: upTo(50).flatMap((n) => {
                const one = s.holder(n - 1);
                return one ? entry(one, n - 1) : [];
              }),
            });
          case 1: {
            const thecode = challenge(s, parm1, parm2, parm3);
            return thecode === undefined ? undefined : push('31.23', { thecode });
          }
          case 2:
            s.look();
            return push('31.26', { targets: targets(s) });
          case 3:
            if (!s.tries.canBuy) return push('31.30', { thecode: Refused.noSale });
            // spend gives something truthy when the player can't pay. The price is taken here,
            // before buy() makes the next one dearer.
            if (p().spend({ wealth: WealthDefine.WT_YB, cnt: s.tries.price })) return push('31.30', { thecode: Refused.poor });
            s.tries.buy();
            // The new counts go out ahead of 31.30, the answer on which MgrKFJJ sends a waiting
            // challenge.
            push('31.22', counts(s));
            return push('31.30', {});
          case 4: {
            // Reckoned ahead, but stored after both refusals are past, so a refused vote leaves
            // the hero's number as it was.
            const votes = 1 + (s.votes.get(parm3) ?? 0);
            if (parm3 === me.who.onlyId) return push('31.31', { thecode: Refused.self });
            if (s.votesUsed >= VOTES) return push('31.31', { thecode: Refused.voted });
            s.votesUsed++;
            s.votes.set(parm3, votes);
            // The same some(7, 300) is added as in heros(), so the number told after a vote
            // continues the one shown before.
            return push('31.31', { targetonlyid: parm3, votetime: votes + (me.of(people).find(parm3)?.some(7, 300) ?? 0) });
          }
          default: {
            // The automatic way uses one attempt, reckons no fight and moves no place. It pays a
            // fixed prize and half the points, and its code 11 is the client's AUTO_DONE.
            if (!s.tries.use()) return push('31.23', { thecode: Refused.noTries });
            p().give({ id: 701001, cnt: 8000 });
            p().set(WealthDefine.WT_LSCORE, p().amount(WealthDefine.WT_LSCORE) + POINTS / 2);
            return push('31.23', { thecode: 11, prizeitem: [{ itemid: 701001, itemcount: 8000 }] });
          }
        }
      },
    },
  };
});
// Gives the places 0 to 2 the first three titles; the hall looks its titles up by these ranks.
sample(
  TplLadderTitle,
  ...rows(TblTitle)
    .slice(0, 3)
    .map(({ id }, rank) => ({ rank, id })),
);
// A test command, which lets the next player below attack at will.
testing('竞技', { name: '天梯被挑战', notice: '名次在后的对手向你发起挑战', run: (_, me) => me.of(ladderServer).attack() });
