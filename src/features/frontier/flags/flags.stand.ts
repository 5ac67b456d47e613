// Battles for the flag on the stand-in server: invited players join, matches are found at once, and all vehicles know what they want.
import type { Id, pbFWTeamMember, pbPlayerSimpleShowInfo } from '#gen/net';
import { TblOperTip, TblQuanju, TplFightFlag } from '#gen/tables';
import { type CmdIn, type Draft, GlobalID, getHour, ResTypeEm, row, rows, set, sorted, weekdayOf } from '#kit';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { sample } from '#stand/pack';
import { displayOf, type Person, people } from '#stand/people';
import { player } from '#stand/player';
import { distance, placesOf, type Spot } from './grid.ts';
import { Ask, BOARD, DEPLOYS, FLAG, HOURS, News, Notice, ORES, Order, Period, VEHICLES } from './rules.ts';

// Gives seven entries, '0_0_23' to '6_0_23', so a match can be looked for at every hour of every
// day. change() splits them again.
sample(TblQuanju, {
  id: HOURS,
  strValue: [0, 1, 2, 3, 4, 5, 6].map((day) => `${day}_0_23`).join('|'),
  desc: '夺旗匹配时段（星期_开始_结束）',
});
/**
 * Camps count from 1, while the sides of a Room count from 0, hence the camp - 1 when a side is
 * looked up.
 */
const [LEFT, RIGHT] = [1, 2];
/** Points for the shops of war. */
const SCORE = 701025;
/**
 * Places are given for the left camp; the right one is its mirror image.
 */
const CARS = [
  { name: '先锋车', type: 1, pos: [2, 5], maxDistance: 3, armor: 80 },
  { name: '冲车', type: 2, pos: [1, 3], maxDistance: 2, armor: 120 },
  { name: '弩车', type: 3, pos: [1, 7], maxDistance: 2, armor: 90 },
  { name: '采矿车', type: 4, pos: [1, 1], maxDistance: 2, armor: 100 },
  { name: '投石车', type: 3, pos: [1, 9], maxDistance: 2, armor: 70 },
  { name: '帅车', type: 1, pos: [0, 5], maxDistance: 1, armor: 200 },
] as const;
// Indexes run on through both camps: with six vehicles each, the left has 1 to 6 and the right 7
// to 12, while order starts again at 1. On the right, x is counted from the far edge, so 2 becomes
// BOARD.width - 3. Only the left camp, the player's, needs heroes.
sample(
  TplFightFlag,
  ...[LEFT, RIGHT].flatMap((camp, side) =>
    CARS.map(({ pos: [x, y], ...car }, n) => ({
      ...car,
      index: side * VEHICLES + n + 1,
      order: n + 1,
      camp,
      needDeploy: Number(camp === LEFT),
      cover: '1_1',
      needCard: 1,
      pos: `${camp === LEFT ? x : BOARD.width - 1 - x}_${y}`,
      winScore: 50,
      smashScore: 15,
      rebornTime: 20,
    })),
  ),
);
/**
 * What the '31.49' handler returns for a refusal. Each code needs its words in the table below,
 * under the same number.
 */
const Refused = {
  noHero: 2,
  matches: 7,
  fights: 8,
  invited: 11,
  noTeam: 18,
  full: 16,
  vehicle: 20,
  crews: 21,
  idle: 23,
  notCommander: 28,
  hours: 30,
} as const;
// The key becomes the end of the id, so code 11 is found as '31.49.11'.
sample(
  TblOperTip,
  ...Object.entries({
    2: '未找到该英雄',
    7: '正在匹配中',
    8: '正在战斗中',
    11: '已邀请过该玩家',
    16: '队伍已满',
    18: '您不在队伍中',
    20: '战车错误',
    21: '请先为战车派出英雄',
    23: '当前没有匹配',
    28: '您不是该战车的指挥',
    30: '当前不是匹配时间',
  }).map(([code, desc]) => ({ id: `31.49.${code}`, desc })),
);

/**
 * Besides the player, so a full side has three people; fight() takes MATES + 1 foes to match.
 */
const MATES = 2;
/** Seconds: to find a match, to join, from one move to the next, until the player's own vehicles act by themselves again. */
const FINDS = 5;
/** The mates take longer than the player to get ready. */
const READIES = 3;
/**
 * go() adds this even when the vehicle found no better place, so it also sets the pace of mining
 * and of blows.
 */
const RESTS = 6;
/**
 * Holds for the player's own move and for a request to a mate alike.
 */
const OBEYS = 30;
const LASTS = 240;
/**
 * Armour lost by one strike: 80 goes to 50, 20 and 0, so the third destroys, while 200 takes
 * seven.
 */
const BLOW = 30;
/**
 * Points for picking up the flag, and for each move that ends on ore.
 */
const [TAKES, MINES] = [10, 2];
/** Whoever was there has earned so much, and all that he has scored. */
const PAYS = 10;
const showOf = (p: Person): Draft<pbPlayerSimpleShowInfo> => ({
  onlyid: p.onlyId,
  strname: p.name,
  headid: p.head,
  headframe: p.frame,
  level: p.level,
  viplev: p.vip,
  fightscore: p.power,
});
/**
 * The fields next, back and obeys are moments on the clock of me.now, not durations. A back of 0
 * means that the vehicle is on the board; with any other value it neither moves, blocks a place
 * nor can be struck.
 */
interface Car {
  tpl: TplFightFlag;
  x: number;
  y: number;
  armor: number;
  ore: number;
  next: number;
  back: number;
  who: Person;
  plan: number;
  /** Until then it does only what its commander says. */
  obeys: number;
  /** Where a mate has asked it to go, and until when it heeds that. */
  asked?: Spot & { until: number };
}
/**
 * Reads '2_5' as x 2, y 5; a missing part counts as 0.
 */
const spotOf = (text: string): Spot => {
  const [x = 0, y = 0] = text.split('_').map(Number);
  return { x, y };
};

/** One battle. */
class Room {
  readonly cars: readonly Car[];
  /**
   * Undefined while the flag lies at FLAG. It has no place of its own otherwise: it is wherever
   * its carrier is.
   */
  carrier: Car | undefined;
  readonly #scores = new Map<Id, number>();
  readonly log: Draft<CmdIn['31.57']>[] = [];
  /**
   * The state last sent for each vehicle, as text, by which tell() finds out what is new.
   */
  readonly #said = new Map<Car, string>();
  constructor(
    readonly me: Me,
    readonly sides: readonly (readonly Person[])[],
    plans: readonly number[],
    /** Of the player's side, by their vehicles. */
    commanders: readonly Person[],
    readonly until: number,
  ) {
    // First moves are spread over three seconds by n % 3. On the left the commander named for the
    // vehicle owns it; otherwise the people of the side take turns, so of three the first has
    // orders 1 and 4. Plans go by order too, so both camps follow the same ones.
    this.cars = rows(TplFightFlag).map((tpl, n) => {
      const side = sides[tpl.camp - 1] ?? [];
      return {
        tpl,
        ...spotOf(tpl.pos),
        armor: tpl.armor,
        ore: 0,
        next: me.now + (n % 3),
        back: 0,
        obeys: 0,
        who: (tpl.camp === LEFT && commanders[tpl.order - 1]) || side[(tpl.order - 1) % side.length]!,
        plan: plans[tpl.order - 1] ?? 0,
      };
    });
  }
  score({ onlyId }: Person) {
    return this.#scores.get(onlyId) ?? 0;
  }
  /**
   * Scores belong to people, not vehicles: whoever commands several gathers the points of all of
   * them.
   */
  #win({ who }: Car, score: number) {
    this.#scores.set(who.onlyId, this.score(who) + score);
  }
  #tell(noticetype: number, { who, tpl }: Car, foe?: Car) {
    this.me.push('31.69', {
      noticeinfo: {
        noticetype,
        occurname: who.name,
        occurside: tpl.camp,
        occurvehmapindex: tpl.index,
        ...(foe && { tarside: foe.tpl.camp, tarvehmapindex: foe.tpl.index }),
      },
    });
  }
  /** Every vehicle that may move does what it is for. */
  step() {
    // Runs over the vehicles in table order, so a later one already sees where the earlier ones
    // went. One tell() at the end covers all the moves.
    const { now } = this.me;
    for (const car of this.cars) {
      // Comes before the move, so a vehicle that returns can act in the same step, from its
      // starting place and with full armour. Its ore count stays.
      if (car.back && now >= car.back) set(car, { ...spotOf(car.tpl.pos), armor: car.tpl.armor, back: 0 });
      // An obeys in the future keeps the vehicle still until its commander moves it; infinity does
      // so until the player turns the automatic mode on.
      if (!car.back && now >= car.next && now >= car.obeys) this.go(car, this.#goal(car));
    }
    this.tell();
  }
  /**
   * The first rule that fits wins. A request outranks even carrying the flag home.
   */
  #goal(car: Car): Spot {
    const foes = this.cars.filter(({ tpl, back }) => tpl.camp !== car.tpl.camp && !back);
    // With nothing to choose from, such as when all foes are destroyed, the vehicle itself is the
    // goal.
    const nearest = (all: readonly Spot[]) => sorted(all, (spot) => distance(spot, car))[0] ?? car;
    if (car.asked && this.me.now < car.asked.until) return car.asked;
    // Home is the edge column of its own camp in the present row: a left carrier in row 4 heads
    // for 0_4.
    if (car === this.carrier) return spotOf(`${car.tpl.camp === LEFT ? 0 : BOARD.width - 1}_${car.y}`);
    // Plan 1 goes for ore, 2 for the nearest foe and 3 holds the place. Any other plan follows the
    // carrier, of whichever camp, or heads for the flag while nobody has it.
    if (car.plan === 1) return nearest(ORES);
    if (car.plan === 2) return nearest(foes);
    if (car.plan === 3) return car;
    return this.carrier ?? FLAG;
  }
  /** As near as it can come. */
  go(car: Car, goal: Spot) {
    const { now } = this.me;
    // A destroyed vehicle leaves its place free for others.
    const taken = (spot: Spot) => this.cars.some((one) => one !== car && !one.back && one.x === spot.x && one.y === spot.y);
    // Reach is measured from the present place, so a far goal is approached over several moves,
    // each at most maxDistance long. If no place is free, best falls back to the vehicle itself.
    const free = placesOf({ x: car.x, y: car.y, width: 1, height: 1 }, car.tpl.maxDistance, BOARD).filter((spot) => !taken(spot));
    const [best = car] = sorted(free, (spot) => distance(spot, goal));
    set(car, { x: best.x, y: best.y, next: now + RESTS });
    // All that follows depends on where the vehicle now stands, so the move must be done first.
    // Nobody can take the flag while it is carried.
    if (!this.carrier && distance(car, FLAG) === 0) {
      this.carrier = car;
      this.#win(car, TAKES);
      this.#tell(Notice.flag, car);
    }
    // Home counts by column alone, in any row. Clearing the carrier puts the flag back at FLAG for
    // the next one.
    if (this.carrier === car && car.x === (car.tpl.camp === LEFT ? 0 : BOARD.width - 1)) {
      this.carrier = undefined;
      this.#win(car, car.tpl.winScore);
    }
    if (ORES.some((ore) => distance(ore, car) === 0)) {
      // Tests the count before raising it, so only the first digging is announced; points come
      // each time.
      if (!car.ore++) this.#tell(Notice.mine, car);
      this.#win(car, MINES);
    }
    // The first foe in table order at distance 1 is struck, and no more than one per move.
    const foe = this.cars.find((one) => one.tpl.camp !== car.tpl.camp && !one.back && distance(one, car) === 1);
    if (foe) this.#strike(car, foe);
  }
  #strike(car: Car, foe: Car) {
    const { now } = this.me;
    // Kept from falling below 0: 20 less 30 gives 0, which is what marks the vehicle as destroyed.
    foe.armor = Math.max(0, foe.armor - BLOW);
    if (foe.armor) return;
    foe.back = now + foe.tpl.rebornTime;
    // The flag does not stay where the carrier fell; it is at FLAG again at once.
    if (this.carrier === foe) this.carrier = undefined;
    this.#win(car, car.tpl.smashScore);
    this.#tell(Notice.destroyed, car, foe);
    const left = car.tpl.camp === LEFT;
    // The pair is put in order of camp, not of who struck, because the record has fixed left and
    // right places.
    const [leftleader, rightleader] = (left ? [car, foe] : [foe, car]).map(({ who }) => showOf(who));
    // The number is taken before the entry is added, so the first one is 1.
    const entry = {
      combattime: now,
      fightrecord: this.log.length + 1,
      winside: car.tpl.camp,
      leftleader: leftleader!,
      rightleader: rightleader!,
      leftscorechange: left ? car.tpl.smashScore : 0,
      rightscorechange: left ? 0 : car.tpl.smashScore,
    };
    this.log.push(entry);
    this.me.push('31.57', entry);
  }
  /**
   * Built anew from the scores for each message; whoever has none yet is listed with 0.
   */
  get board() {
    const [leftscore = [], rightscore = []] = this.sides.map((side) =>
      side.map((one) => ({ playername: one.name, curscore: this.score(one) })),
    );
    return { leftscore, rightscore };
  }
  sum(side: number) {
    return (this.sides[side] ?? []).reduce((all, one) => all + this.score(one), 0);
  }
  /**
   * Forgetting what was said makes the tell() below send every vehicle in full, which a player who
   * comes back needs as much as one who starts. The room is announced before its vehicles.
   */
  enter() {
    this.#said.clear();
    this.me.push('31.54', {
      isenterroom: true,
      roomid: 1,
      combatendtick: this.until,
      scoreboard: this.board,
      flagownervehicle: this.carrier?.tpl.index ?? 0,
    });
    this.tell();
  }
  /** What has changed. */
  tell() {
    // Unchanged vehicles give an empty list, which flatMap drops, so the message carries just the
    // others.
    const vehicleinfo = this.cars.flatMap((car) => {
      const isentrustwork = car.obeys < this.me.now;
      // Plan and commander are left out because they stay the same for the whole battle. Whatever
      // else becomes able to change must be added here, or its change is not sent. Each go() sets
      // next anew, so new scores travel along.
      const known = [car.x, car.y, car.armor, car.ore, car.next, car.back, isentrustwork].join();
      if (this.#said.get(car) === known) return [];
      this.#said.set(car, known);
      return {
        vehiclemapindex: car.tpl.index,
        curposx: car.x,
        curposy: car.y,
        curarmor: car.armor,
        curminenum: car.ore,
        curstategy: car.plan,
        nextmovetick: car.next,
        relivetick: car.back,
        commanderonlyid: car.who.onlyId,
        isentrustwork,
      };
    });
    if (vehicleinfo.length) this.me.push('31.55', { vehicleinfo, scoreboard: this.board, flagownervehicle: this.carrier?.tpl.index ?? 0 });
  }
}

/**
 * One player's team and its way through a match: none, matches, deploys, fights and back to none.
 * No timer drives it; time passes when turn() is called, which whole() and the '31.52' sync do.
 */
class Team {
  mates: Person[] = [];
  /** Who asks the player to join. */
  inviters: Person[];
  /**
   * The value is the moment at which the invited person joins, not the one of the invitation.
   */
  readonly asked = new Map<Person, number>();
  /** By vehicles: the player's hero, and what it does. */
  readonly heroes = new Map<number, number>();
  readonly plans = new Map<number, number>();
  /**
   * Holds only vehicles that were handed over; commander() works out the rest.
   */
  readonly commanders = new Map<number, Id>();
  period: number = Period.none;
  since = 0;
  /** When the player got ready, 0 for not yet. */
  ready = 0;
  score = 0;
  /**
   * Goes out as synctype, telling the client why the state was sent.
   */
  news: number = News.update;
  /** Those who were with him before the match. */
  before: Person[] = [];
  room: Room | undefined;
  constructor(readonly me: Me) {
    this.inviters = me.of(people).near(6).slice(0, 2);
  }
  enterPeriod(period: number, news: number = News.update) {
    // All four change together. Were ready kept, the next time to get ready would be cut short by
    // the old answer.
    set<Team>(this, { period, news, since: this.me.now, ready: 0 });
  }
  /** Goes on with what only takes time. */
  turn() {
    // The period and the room are read once, so a call moves on by one period at most: a match
    // found now cannot start its battle before the next call, and a new room is first stepped
    // then.
    const { me, room, period, since } = this;
    const { now } = me;
    // Whoever is due but finds the team full, or a match under way, stays in the list and may join
    // later. Deleting from a Map during its loop is allowed.
    for (const [one, at] of this.asked)
      if (now >= at && this.mates.length < MATES && period === Period.none) {
        this.asked.delete(one);
        this.mates.push(one);
      }
    // The team is copied before strangers fill it up, since push changes the same array. With one
    // mate, one stranger is added.
    if (period === Period.matches && now >= since + FINDS) {
      const near = me.of(people).near(12);
      this.before = [...this.mates];
      this.mates.push(...near.filter((one) => !this.mates.includes(one)).slice(0, MATES - this.mates.length));
      this.enterPeriod(Period.deploys);
    }
    // Either the time to deploy is over, or the player has been ready for three seconds.
    if (period === Period.deploys && (now >= since + DEPLOYS || (this.ready && now >= this.ready + READIES))) this.fight();
    if (!room) return;
    if (now < room.until) room.step();
    else this.end(room);
  }
  fight() {
    const { me } = this;
    const crowd = me.of(people);
    const foes = crowd.near(20).filter((one) => !this.mates.includes(one));
    // Vehicles without a plan of the player's get a default: 1 goes for the flag, 2 and 3 attack,
    // 4 and 5 dig, 6 stays.
    const plans = Array.from({ length: VEHICLES }, (_, n) => this.plans.get(n + 1) ?? [0, 2, 2, 1, 1, 3][n]!);
    this.enterPeriod(Period.fights);
    this.room = new Room(
      me,
      [[crowd.self, ...this.mates], foes.slice(0, MATES + 1)],
      plans,
      plans.map((_, n) => this.commander(n + 1)),
      me.now + LASTS,
    );
    this.room.enter();
  }
  end(room: Room) {
    const [left, right] = [room.sum(0), room.sum(1)];
    const ids = (side: number) => (room.sides[side] ?? []).map(({ onlyId }) => onlyId);
    // The player is the first of side 0, since fight() puts him there.
    const [own] = room.sides[0] ?? [];
    const won = own ? room.score(own) : 0;
    this.score += won;
    // Scoring 60, for a flag taken and brought home, pays 70, while the season score above grows
    // by 60 alone.
    this.me.of(player).win({ res: ResTypeEm.RTE_WARSCORE, cnt: PAYS + won }, { id: SCORE, cnt: PAYS + won });
    this.room = undefined;
    // Strangers who filled the team up leave it again.
    this.mates = this.before;
    this.enterPeriod(Period.none, News.over);
    // A draw goes to the left side, with nobody listed as a loser.
    this.me.push('31.56', {
      winside: left >= right ? LEFT : RIGHT,
      winneronlyids: ids(left >= right ? 0 : 1),
      loseronlyids: left === right ? [] : ids(left > right ? 1 : 0),
    });
  }
  /**
   * The player comes first, on which the dealing out in commander() relies.
   */
  get members(): readonly Person[] {
    return [this.me.of(people).self, ...this.mates];
  }
  /** Vehicles are dealt out, until somebody hands his over; who has left the team commands none. */
  commander(vehicle: number): Person {
    // Of three members, vehicles 1 to 5 go to the first, second, third, first and second, and 6 to
    // the player. A choice stays stored when its member leaves but has no effect, since he is no
    // longer found.
    const { members } = this;
    const chosen = this.commanders.get(vehicle);
    return members.find(({ onlyId }) => onlyId === chosen) ?? members[(vehicle === VEHICLES ? 0 : vehicle - 1) % members.length]!;
  }
  whole(): Draft<CmdIn['31.50']> {
    // Time is caught up first, so the answer does not show a team that is already out of date.
    this.turn();
    return {
      iscombatteam: this.period >= Period.deploys,
      teaminfo: {
        teamid: 1,
        leaderonlyid: this.me.who.onlyId,
        members: this.members.map((one) => this.told(one)),
        commanderinfos: Array.from({ length: VEHICLES }, (_, n) => ({
          vehicleindex: n + 1,
          commanderonlyid: this.commander(n + 1).onlyId,
        })),
      },
    };
  }
  told(one: Person): Draft<pbFWTeamMember> {
    // The player's crews are those he deployed; a hero he no longer owns is skipped. For the
    // others, their heroes take the vehicles in order.
    const owned = this.me.of(player).heroes;
    const crew = one.isMe
      ? [...this.heroes].flatMap(([vehicle, id]) => {
          const hero = owned.find(({ cardonlyid }) => cardonlyid === id);
          return hero ? { vehicle, hero } : [];
        })
      : one.heroes.map((hero, n) => ({ vehicle: n + 1, hero }));
    // For mates the strategy is made up from the vehicle's number: 1, 2, 3, then 0.
    const deployinfos = crew.map(({ vehicle, hero: { cardonlyid, cardid: cardbaseid, lev: cardlevel = 1 } }) => ({
      vehicleindex: vehicle,
      cardonlyid,
      cardbaseid,
      cardlevel,
      strategyid: (one.isMe ? this.plans.get(vehicle) : vehicle % 4) ?? 0,
    }));
    return { playeronlyid: one.onlyId, showinfo: showOf(one), deployinfos };
  }
}

export const flags = stand<Team>((me) => ({
  state: new Team(me),
  sync: {
    '31.50': (s) => s.whole(),
    '31.52': (s) => {
      // Must come before the fields are read, since it can change the period, the news and the
      // score.
      s.turn();
      return {
        synctype: s.news,
        seasonscore: s.score,
        invitedlistsize: s.inviters.length,
        isablejoin: true,
        deployedcardonlyids: [...s.heroes.values()],
        ...(s.period && { curCombatInfo: { matchPeriod: s.period, matchTick: s.since, isReadyEnterRoom: s.ready > 0 } }),
      };
    },
  },
  on: {
    '31.49': (query, s, push) => {
      // A branch that has pushed its own answer returns undefined; the others return 0 or a code
      // from Refused.
      const { opttype, param1, param3, paramstr } = query;
      const crowd = me.of(people);
      const one = crowd.find(param3);
      if (opttype === Ask.hall) {
        // A part of the name is enough. Either way at most 20 people are sent.
        const found = paramstr ? crowd.others.filter(({ name }) => name.includes(paramstr)) : crowd.near(20);
        push('31.51', { playerinfos: found.slice(0, 20).map(showOf), inviterinfos: s.inviters.map(showOf) });
        return undefined;
      }
      if (opttype === Ask.ranks) {
        const ranked = crowd.ranked((p) => (p.isMe ? s.score : p.some(146, 900))).slice(0, 50);
        push('31.68', { infos: ranked.map(({ person, value }) => ({ playerinfo: showOf(person), seasonscore: value })) });
        return undefined;
      }
      if (opttype === Ask.hero) {
        // An unknown person and a hero outside his formation get the same refusal.
        const deploycard = one && displayOf(one).formations?.find(({ cardonlyid }) => cardonlyid === param1);
        if (!deploycard) return Refused.noHero;
        push('31.49', { ...query, setdeploy: { deploycard } });
        return undefined;
      }
      if (opttype === Ask.team) {
        push('31.50', s.whole());
        return undefined;
      }
      if (opttype === Ask.cancel) {
        if (s.period !== Period.matches) return Refused.idle;
        s.enterPeriod(Period.none, News.stops);
        return 0;
      }
      if (opttype === Ask.ready) {
        // Only the first time counts, so tapping again does not put the start off.
        if (s.period === Period.deploys) s.ready ||= me.now;
        return 0;
      }
      return change(s, query, one, me);
    },
    '31.53': ({ opttype, param1, param2, param3, orderinfo }, s, push) => {
      const find = (index: number) => s.room?.cars.find(({ tpl }) => tpl.index === index);
      const car = find(param1);
      const mate = orderinfo && find(orderinfo.occurvehmapindex);
      if (opttype === Order.tell && mate) {
        // It is kept on the vehicle and heeded by #goal at its next move; after thirty seconds the
        // vehicle returns to its plan.
        mate.asked = { x: orderinfo.posx, y: orderinfo.posy, until: me.now + OBEYS };
        push('31.69', { noticeinfo: orderinfo });
      }
      // Automatic means acting from now on; manual means an end that never comes.
      if (opttype === Order.auto && car) car.obeys = param2 ? 0 : Number.POSITIVE_INFINITY;
      if (opttype === Order.back) s.room?.enter();
      if (opttype === Order.log) for (const entry of s.room?.log ?? []) push('31.57', entry);
      // A move is dropped without an answer if the vehicle is unknown, destroyed, still resting or
      // commanded by somebody else.
      if (opttype !== Order.move || !car || car.back || car.next > me.now || car.who.onlyId !== me.who.onlyId) return;
      if (distance(car, { x: param2, y: param3 }) > car.tpl.maxDistance) return;
      // The larger value is kept, so a move in manual mode leaves infinity in place instead of
      // turning it into thirty seconds.
      car.obeys = Math.max(car.obeys, me.now + OBEYS);
      // go() looks for free places itself: if the goal is taken, the vehicle ends at the nearest
      // free one.
      s.room?.go(car, { x: param2, y: param3 });
    },
  },
}));
/** What can only be done before a match is looked for, or while the team gets ready. */
function change(
  s: Team,
  { opttype, param1, param2, param3 }: { opttype: number; param1: number; param2: number; param3: Id },
  one: Person | undefined,
  me: Me,
) {
  const hours = GlobalID.getStrVal(HOURS)
    .split('|')
    .map((text) => text.split('_').map(Number));
  const day = weekdayOf(me.now);
  const hour = getHour(me.now);
  // Stands before all changes, so that team, heroes and plans stay fixed from the search on, save
  // for the time to get ready.
  if (s.period === Period.matches) return Refused.matches;
  if (s.period === Period.fights) return Refused.fights;
  if (opttype === Ask.invite && one) {
    if (s.mates.length >= MATES) return Refused.full;
    if (s.asked.has(one) || s.mates.includes(one)) return Refused.invited;
    // turn() lets him join two seconds later.
    s.asked.set(one, me.now + 2);
    return 0;
  }
  if (opttype === Ask.join || opttype === Ask.refuse) {
    // The request is gone after either answer.
    s.inviters = s.inviters.filter((other) => other !== one);
    // The newest comes first and the last one drops out: c joining a and b gives c and a.
    if (opttype === Ask.join && one) s.mates = [one, ...s.mates.filter((other) => other !== one)].slice(0, MATES);
    return 0;
  }
  if (opttype === Ask.quit) {
    if (!s.mates.length) return Refused.noTeam;
    s.mates = [];
    // Otherwise somebody invited earlier would still join after the player has left.
    s.asked.clear();
    s.commanders.clear();
    s.news = News.left;
    return 0;
  }
  if (opttype === Ask.match) {
    if (!s.heroes.size) return Refused.crews;
    // Both hours are included, so '3_0_23' covers day 3 up to the last minute of hour 23.
    if (!hours.some(([on, from = 0, to = 0]) => on === day && from <= hour && hour <= to)) return Refused.hours;
    s.enterPeriod(Period.matches, News.matches);
    return 0;
  }
  // From here on param1 must be a vehicle of the left camp; 0, an unknown number and 7 to 12 are
  // refused.
  if (!param1 || !row(TplFightFlag, param1)?.needDeploy) return Refused.vehicle;
  if (opttype === Ask.deploy) {
    if (!me.of(player).heroes.some(({ cardonlyid }) => cardonlyid === param2)) return Refused.noHero;
    s.heroes.set(param1, param2);
  }
  // A param3 names the mate who gets the command; without one, param2 is the new plan. Whoever has
  // given a vehicle away cannot hand it on while its new commander is in the team.
  if (opttype === Ask.strategy && param3) {
    if (s.commander(param1).onlyId !== me.who.onlyId) return Refused.notCommander;
    s.commanders.set(param1, param3);
  } else if (opttype === Ask.strategy) s.plans.set(param1, param2);
  return 0;
}

testing('外域', {
  name: '夺旗',
  notice: '立即开始一场夺旗战，战斗中则立即结束',
  // Goes straight to fight(), past the checks of hours and heroes in change().
  run: (_, me) => {
    const s = me.of(flags);
    if (s.room) s.end(s.room);
    else s.fight();
  },
});
