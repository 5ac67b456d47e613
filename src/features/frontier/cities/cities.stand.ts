// Both fights over the two cities on the stand-in server: the boss whom all guilds hurt, and the war of four of them over nine towns.
import { globals } from '#gen/globals';
import type { Id, pbTCEvent } from '#gen/net';
import { Tbl2CityIntro, Tbl2CityTown, TblIns, TblOperTip, TblQuanju, TplOnlineAct } from '#gen/tables';
import { type CmdIn, DAY, type Draft, GlobalID, HOUR, InsMapType, midnight, Parse2Itm, row, set, sorted, timeOfDay, weekdayOf } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { wait } from '#stand/ground';
import { guilds } from '#stand/guilds';
import { lines, sample } from '#stand/pack';
import { type Guild, type Person, people, sideOf } from '#stand/people';
import { type Player, player } from '#stand/player';
import { payBand } from '../bands.stand.ts';
import { Ranked } from '../bands.ts';
import { Invasion, isInvaded, townWar } from './schedule.ts';
import { MAIN_TOWN, MOST_MOVES } from './TownWar.ts';

/**
 * One number for the ground made by wait(), for the fight recorded in 31.175 and for the value
 * under Invasion.boss.
 */
const INVADER = 48_001;
/**
 * First of the siege grounds: ten numbers are set apart for each town, and the boss's place in its
 * list is added.
 */
const SIEGE = 49_000;
const CLASH = 50_001;
const FIRST_TOWN = 1001;
/**
 * Both the number of homes and the most guilds that can contend: the guild at index n owns the
 * town at index n. The scene also sends it as belongcamp, which TownWar reads as no camp, looking
 * the colour up by guild instead.
 */
const HOMES = 4;
/**
 * What a warrior starts with. Battle never refills it.
 */
const MOVES = 20;

sample(
  TblQuanju,
  { id: Invasion.challenges, value: 3, desc: '首领入侵挑战次数' },
  { id: Invasion.boss, value: INVADER, desc: '入侵的首领' },
  { id: Invasion.membership, value: HOUR, desc: '入会多久后提醒首领入侵（秒）' },
  { id: Invasion.weekday, value: 0, desc: '首领入侵的日子' },
  { id: Invasion.prize, strValue: '701001_60000|400101_8|207015_1|701021_50', desc: '首领入侵挑战奖励' },
  { id: MOST_MOVES, value: MOVES, desc: '城池争夺行动力上限' },
  { id: globals.strongerFoe, value: 12_000, desc: '城池争夺战力差距（万分比）' },
);
sample(TplOnlineAct, { id: 4, name: '城池争夺', reqLev: 58, openTime: '6_20_0_21_30' });
wait(INVADER, InsMapType.IMT_BossInvade, { as: '董卓', name: '乱世·董卓', level: 90, hp: 90_000_000 });
sample(TblIns, {
  id: CLASH,
  name: '城池争夺',
  typeName: '城池争夺',
  mapActType: InsMapType.IMT_2CityBattle2,
  mapRes: 6,
  maxRound: 20,
  showLoad: 1,
});

/** Name, neighbours, and who guards it at first, and after a week. */
const TOWNS = [
  ['许昌', '1005|1006'],
  ['成都', '1005|1007'],
  ['建业', '1006|1008'],
  ['邺城', '1007|1008'],
  ['洛阳', '1001|1002|1009', '华雄', '吕布'],
  ['襄阳', '1001|1003|1009', '张角', '貂蝉'],
  ['长安', '1002|1004|1009', '袁绍', '董卓'],
  ['江陵', '1003|1004|1009', '贾诩', '司马懿'],
  ['虎牢关', '1005|1006|1007|1008', '吕布', '司马懿'],
] as const;
/** Once the bosses have left, the towns between the homes lie next to each other. */
const ROUND = ['1006|1007', '1005|1008', '1005|1008', '1006|1007'];
/**
 * Of each boss. The other guilds take a quarter with one blow, so four of those fell an untouched
 * one.
 */
const HEALTH = 3_000_000;
sample(
  Tbl2CityTown,
  ...TOWNS.map(([name, adjoinTown1, ...bosses], n) => ({
    id: FIRST_TOWN + n,
    name,
    type: n < HOMES ? 1 : 2,
    camp: Math.min(n, HOMES),
    adjoinTown1,
    adjoinTown2: n < HOMES || n === TOWNS.length - 1 ? adjoinTown1 : `${adjoinTown1}|${ROUND[n - HOMES]}`,
    Boss: bosses
      .map((as, week) => {
        // The second boss of the fifth town has n 4 and week 1, which makes 49,041.
        const { insID } = wait(SIEGE + 10 * n + week, InsMapType.IMT_2CityBattle, {
          as,
          name: `守将·${as}`,
          level: 70 + 10 * week,
          hp: HEALTH,
        });
        // Ground, health and the first day on which he guards: 1 for the first boss, 8 for the
        // second. The readers take the last entry whose day has come, so the entries must stay in
        // rising order of days.
        return `${insID}_${HEALTH}_${1 + 7 * week}`;
      })
      .join('|'),
  })),
);
sample(
  Tbl2CityIntro,
  ...[
    '每周日强敌入侵，各公会成员均可挑战，按总伤害为公会排名。',
    '周六晚四大公会争夺九座城池，先击败守城首领，占领城池。',
    '首领撤离后群雄争霸，击败相邻城池的敌人，守得越久排名越高。战败的英雄需要休整，{c:b93434 连续出战}会使士气下降；城池易主时，原守军退回公会营地。活动结束时按占领时间结算，前三名公会的成员另有重赏，奖励以邮件发放。请在活动开始前布置好阵容，活动中无法更换公会。',
  ].map((desc, n) => ({ index: n + 1, desc, showpic: n ? `双城${n + 1}.jpg` : '' })),
);
// The last number of an id is the code the handlers below send: a 31.182 with code 17 finds its
// text under 31.182.17.
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `31.177.3 今日没有首领入侵
    31.177.4 挑战次数已用完
    31.182.2 您还没有加入公会，请先加入公会
    31.182.3 您的公会未获得争夺资格
    31.182.13 城池争夺尚未开启
    31.182.16 行动力不足
    31.182.17 目标不在相邻的城池中
    31.182.18 对方已经离开
    31.182.31 主城处于保护中，剩余[1]秒`,
  ),
);

// the invasion

const Refused = { guild: 2, closed: 3, count: 4 };
class Invader {
  used = 0;
  damage = 0;
  /** The day is today, by a tester's word. */
  until = 0;
  constructor(readonly me: Me) {}
  get open() {
    return this.me.now < this.until || isInvaded(this.me.now);
  }
  get comes() {
    const { now } = this.me;
    // Counts forward to the wanted weekday: with 0 wanted and 3 today, (0 - 3 + 7) % 7 is 4 days.
    // Adding 7 keeps the remainder from going negative.
    return this.open ? 0 : midnight(now, (GlobalID.getVal(Invasion.weekday) - weekdayOf(now) + 7) % 7) - now;
  }
  get ranks() {
    const all = this.me.of(people);
    // While the invasion is open the others' damage grows with the hour: at noon half of it
    // counts, and once closed the whole.
    const share = this.open ? timeOfDay(this.me.now) / DAY : 1;
    return sorted(
      all.guilds.map((guild) => {
        const others = this.me
          .of(guilds)
          .members(guild)
          .reduce((sum, p) => sum + p.some(INVADER, 9_000_000), 0);
        // The player's own damage is added after the scaling, so it counts in full at once.
        return { clanname: guild.name, totdmg: Math.round(others * share) + (guild === all.guild ? this.damage : 0) };
      }),
      ({ totdmg }) => -totdmg,
    );
  }
}
export const invasion = stand<Invader>((me) => ({
  state: new Invader(me),
  week(s) {
    // Must be worked out before the reset below, because the ranks include this week's damage of
    // the player.
    const place = 1 + s.ranks.findIndex(({ clanname }) => clanname === me.of(people).guild?.name);
    if (s.damage) payBand(me, Ranked.invasion, place, '首领入侵', '您的公会');
    set(s, { used: 0, damage: 0 });
  },
  sync: { '31.174': (s) => ({ season: 1, stat: Number(s.open), fightcnt: s.used }) },
  on: {
    '31.175'({ querytype }, s, push) {
      if (!querytype) return push('31.176', { ranks: s.ranks, deltasecs: s.comes });
      // The first reason that applies wins: no guild, then closed, then no tries left. None of
      // them uses up a try.
      const thecode = !me.of(people).guild
        ? Refused.guild
        : !s.open
          ? Refused.closed
          : s.used >= GlobalID.getVal(Invasion.challenges)
            ? Refused.count
            : 0;
      if (thecode) return push('31.177', { thecode });
      // Filled by the `after` callback while record() runs; the lines below count on it being done
      // when record() returns.
      let dmg = 0;
      const record = me.of(fights).record(INVADER, {
        anyway: true,
        after: ({ damage }) => {
          dmg = damage;
        },
      });
      s.used++;
      s.damage += dmg;
      me.of(player).give(...Parse2Itm(GlobalID.getStrVal(Invasion.prize)));
      // The result goes out before the record of the fight.
      push('31.177', { dmg });
      return push('7.11', record);
    },
  },
}));

// the war of the towns

const Ask = { state: 0, boss: 2, player: 4 };
/**
 * The window picks its sentence for the report by these numbers, so both sides must change
 * together.
 */
const Event = { first: 0, second: 1, taken: 2, won: 3, lost: 4 };
/** Seconds from one deed of the others to the next, and how long the main town is safe. */
const TURN = 30;
/**
 * Measured from the start of the battle; it holds for the player in attack() and for the others in
 * go().
 */
const SAFE = 600;
/** After this share of the war, or with the last boss, guilds fight each other. */
const TURNS_AT = 0.5;
interface Town {
  id: number;
  owner: Guild | undefined;
  hp: number;
  /**
   * From when the holding time has not been counted yet. It is the moment of taking only until the
   * next #count().
   */
  since: number;
}
interface Warrior {
  who: Person;
  town: Town;
  /**
   * One for each blow at a boss, ten more for felling him, five for beating a warrior.
   */
  points: number;
  /**
   * Only the player's go down, in attack(); the others act by the clock instead.
   */
  moves: number;
}
/**
 * A war without a timer: whoever looks at it calls go() first, which plays the turns of the others
 * that have passed since the last look. Player and others change the towns through the same
 * hurt(), clash() and take(), so points, time held and news come out alike for both.
 */
class Battle {
  readonly towns: Town[];
  readonly warriors: Warrior[] = [];
  readonly damage = new Map<Guild, number>();
  readonly held = new Map<Guild, number>();
  readonly contenders: Guild[];
  news: Draft<pbTCEvent>[] = [];
  second = false;
  /**
   * How many turns have been played; go() resumes here, so none is played twice.
   */
  #turn = 0;
  constructor(
    readonly me: Me,
    readonly began: number,
    readonly ends: number,
  ) {
    const all = me.of(people);
    const own = all.guild;
    // The player's guild takes one of the four places if he has one. It comes first below, which
    // makes the first town its home.
    const strong = all.guilds.filter((guild) => guild !== own).slice(0, own ? HOMES - 1 : HOMES);
    this.contenders = own ? [own, ...strong] : strong;
    // There are at most four contenders, so the towns from the fifth on start without an owner and
    // with a boss.
    this.towns = TOWNS.map((_, n) => ({ id: FIRST_TOWN + n, owner: this.contenders[n], hp: n < HOMES ? 0 : HEALTH, since: began }));
    for (const [n, guild] of this.contenders.entries())
      for (const who of me.of(guilds).members(guild).slice(0, 6))
        this.warriors.push({ who, town: this.towns[n]!, points: 0, moves: MOVES });
    // The player may not be among the first six of his guild. He is then added, in the first town,
    // which is his guild's home.
    if (own && !this.own) this.warriors.push({ who: all.self, town: this.towns[0]!, points: 0, moves: MOVES });
  }
  get own() {
    return this.warriors.find(({ who }) => who.isMe);
  }
  get safeUntil() {
    return this.began + SAFE;
  }
  /**
   * The same town has other neighbours once the second part has begun, so the answer must not be
   * kept across turn().
   */
  near(town: Town) {
    const tpl = row(Tbl2CityTown, { id: town.id });
    const next = (this.second ? tpl?.adjoinTown2 : tpl?.adjoinTown1) ?? [];
    return this.towns.filter(({ id }) => next.includes(id));
  }
  tell(eventtype: number, guild?: Guild, town?: Town, tarname = '') {
    this.news.push({ eventtype, etime: this.me.now, clanid: guild?.id ?? 0, cityid: town?.id ?? 0, tarname });
  }
  /** Somebody has hurt a boss; with his end the town belongs to that guild, and he stands there. */
  hurt(by: Warrior, town: Town, damage: number) {
    const { guild } = by.who;
    if (!guild) return;
    // Looked up before take() gives the town an owner; afterwards it could no longer be true.
    const first = this.towns.every(({ id, owner }) => id < FIRST_TOWN + HOMES || !owner);
    // Only health that was there counts: 1,000,000 against 750,000 left adds 750,000. This has to
    // come before the health goes down.
    this.damage.set(guild, (this.damage.get(guild) ?? 0) + Math.min(damage, town.hp));
    town.hp = Math.max(0, town.hp - damage);
    by.points++;
    if (town.hp) return;
    const name = bossName(town, this.me);
    if (first) this.tell(Event.first, guild, town, name);
    // The very first boss to fall makes two pieces of news, this one and the one above.
    this.tell(Event.taken, guild, town, name);
    this.take(by, town);
    by.points += 10;
  }
  take(by: Warrior, town: Town) {
    // Settles the time so far while the old owner is still entered; after the change it would go
    // to the new one.
    this.#count();
    set(town, { owner: by.who.guild, since: this.me.now });
    by.town = town;
  }
  /** Whoever loses goes home; only when nobody else defends the town the winner moves in. */
  clash(by: Warrior, foe: Warrior, won: boolean) {
    // Told first, while foe.town is still the town they fought over.
    this.tell(won ? Event.won : Event.lost, by.who.guild, foe.town, foe.who.name);
    if (!won) return;
    const { town } = foe;
    by.points += 5;
    // The index of his guild among the contenders is also that of its home. A guild not found
    // there leaves him where he is.
    foe.town = this.towns[this.contenders.findIndex(({ id }) => id === foe.who.guild?.id)] ?? town;
    // Works only because the loser has already left. If others hold on, the winner stays in the
    // town he came from.
    if (!this.warriors.some((w) => w.town === town && w.who.guild !== by.who.guild)) this.take(by, town);
  }
  #count() {
    // Homes bring no time. A town taken at 100 adds 60 when counted at 160 and 30 at 190, since
    // the line after this loop moves `since` along: counting often adds nothing twice.
    for (const { owner, since, id } of this.towns)
      if (owner && id >= FIRST_TOWN + HOMES) this.held.set(owner, (this.held.get(owner) ?? 0) + this.me.now - since);
    for (const town of this.towns) town.since = this.me.now;
  }
  /** From now on guilds fight each other: the bosses leave, and others than the player's guild come first to what they held. */
  turn() {
    // Reached by the clock, by the last boss falling and by a tester, so a second call must do
    // nothing.
    if (this.second) return;
    // Set before the loop, so that near() already goes by the neighbours of the second part. The
    // main town is left out there and stays without an owner.
    this.second = true;
    for (const town of this.towns.filter(({ owner, id }) => !owner && id !== MAIN_TOWN)) {
      // take() moves the warrior he finds, so the next town is judged from his new place.
      const first = this.warriors.findLast(({ who, town: from }) => !who.isMe && this.near(from).includes(town));
      if (first) this.take(first, town);
    }
    for (const town of this.towns) town.hp = 0;
    this.tell(Event.second);
  }
  /** The others do something every half minute: each guild in its turn. */
  go() {
    const { me } = this;
    // 95 seconds after the start three turns are due. Past the end the number stops growing,
    // however late somebody looks.
    for (; this.#turn < Math.floor((Math.min(me.now, this.ends) - this.began) / TURN); this.#turn++) {
      const left = this.towns.filter(({ hp }) => hp);
      // In a war of 3,600 seconds the half is 1,800, so turn 61, at 1,830, is the first beyond it;
      // the fall of the last boss brings it sooner.
      if (!this.second && (!left.length || this.began + TURN * this.#turn > this.began + TURNS_AT * (this.ends - this.began))) {
        this.turn();
      }
      const army = this.warriors.filter(({ who }) => !who.isMe && who.guild === this.contenders[this.#turn % HOMES]);
      // Moves on to the next member after a round of the guilds: turn 9 belongs to guild 1 and to
      // its member 2. The 1 stands in for an empty army, where the remainder would be NaN.
      const one = army[Math.floor(this.#turn / HOMES) % (army.length || 1)];
      // Homes are out of reach, and so is the main town while it is protected.
      const next = one && this.near(one.town).filter(({ id }) => id >= FIRST_TOWN + HOMES && (id !== MAIN_TOWN || me.now > this.safeUntil));
      if (!one || !next?.length) continue;
      const town = next[this.#turn % next.length]!;
      // This can be the player himself, who is then sent home like anybody else if he loses.
      const foe = this.warriors.find((w) => w.town === town && w.who.guild !== one.who.guild);
      if (town.hp) this.hurt(one, town, HEALTH / 4);
      else if (foe) this.clash(one, foe, one.who.power > foe.who.power * (0.7 + 0.1 * (this.#turn % 6)));
      else if (town.owner !== one.who.guild) this.take(one, town);
      else one.town = town;
    }
    // Brings the time held up to now even when no town changed hands.
    this.#count();
  }
  #points(guild: Guild) {
    return this.warriors.reduce((sum, { who, points }) => sum + (who.guild === guild ? points : 0), 0);
  }
  /** After the war, for who has fought in it: what the places of his guild, and of himself among its members, win. */
  pay() {
    // Plays what is left up to the end, so that the places are final before anything is paid.
    this.go();
    const { me, contenders, warriors, own } = this;
    const guild = own?.who.guild;
    if (!guild || !own.points) return;
    const ranked = sorted(
      contenders,
      (one) => -this.#points(one),
      (one) => -(this.held.get(one) ?? 0),
    );
    // Only those with more points are ahead, so equals share a place: with 11, 6 and 6 both of the
    // latter are second.
    const ahead = warriors.filter(({ who, points }) => who.guild === guild && points > own.points);
    payBand(me, Ranked.townGuilds, 1 + ranked.indexOf(guild), '城池争夺', '您的公会');
    payBand(me, Ranked.townPlayers, 1 + ahead.length, '城池争夺成员排行');
  }
  get scene(): Draft<CmdIn['31.183']> {
    this.go();
    const players = (town: Town) =>
      this.warriors
        .filter((w) => w.town === town)
        .map(({ who, points: point, moves: actvalue }) => ({
          onlyid: who.onlyId,
          clanid: who.guild?.id ?? 0,
          pname: who.name,
          fightscore: who.power,
          point,
          actvalue,
        }));
    return {
      onlyid: this.me.who.onlyId,
      fightzone: {
        fightstep: Number(this.second),
        mainprotectendtick: this.safeUntil,
        citys: this.towns.map((town) => ({
          cityid: town.id,
          belongclan: town.owner?.id ?? 0,
          belongcamp: HOMES,
          players: players(town),
          bosshpmax: town.id < FIRST_TOWN + HOMES ? 0 : HEALTH,
          bosshpnow: town.hp,
        })),
        clans: this.contenders.map((guild) => ({
          clanid: guild.id,
          clanname: guild.name,
          totdmg: this.damage.get(guild) ?? 0,
          occupydelta: this.held.get(guild) ?? 0,
          totpoints: this.#points(guild),
        })),
      },
    };
  }
}
/** The last one whose day has come. */
function groundOf(town: Town, me: Me) {
  // Days count from 1: half a day after the opening is day 1, and seven and a half days after it
  // day 8, when the second boss takes over.
  const day = Math.ceil((me.now - me.who.zone.opened) / DAY);
  const [group = 0] =
    row(Tbl2CityTown, { id: town.id })
      ?.Boss.filter(([, , from = 0]) => from <= day)
      .at(-1) ?? [];
  return group;
}
const bossName = (town: Town, me: Me) => row(TblIns, groundOf(town, me))?.name ?? '';

class War {
  battle: Battle | undefined;
  /** There is war until then, by a tester's word. */
  until = 0;
  /**
   * The finished battle stays in `battle` until the day changes, so this keeps it from being paid
   * at each sync.
   */
  #paid: Battle | undefined;
  constructor(readonly me: Me) {}
  settle() {
    const { battle } = this;
    if (!battle || battle === this.#paid || this.me.now < battle.ends) return;
    this.#paid = battle;
    battle.pay();
  }
  /** Why the player does not see it; 0 when he does. */
  get refusal() {
    const { now } = this.me;
    const { open, opens, closes } = townWar(now);
    if (!this.me.of(people).guild) return 2;
    if (!open && now >= this.until) return 13;
    // Asking for the refusal is also what starts a battle. An existing one is kept, and the
    // regular hours come before those of a tester.
    this.battle ??= open ? new Battle(this.me, opens, closes) : new Battle(this.me, now, this.until);
    return 0;
  }
}
export const towns = stand<War>((me) => ({
  state: new War(me),
  day(s) {
    // Has to come before the battle is dropped, or an unpaid one would be lost.
    s.settle();
    s.battle = undefined;
  },
  sync: {
    '31.183'(s) {
      s.settle();
      return s.battle && me.now < s.battle.ends ? s.battle.scene : undefined;
    },
    '31.185': ({ battle }) => {
      // Plays the due turns first, then empties the news, so one event leaves here once.
      battle?.go();
      const events = battle?.news.splice(0) ?? [];
      return events.length ? { events } : undefined;
    },
  },
  on: {
    '31.181'({ querytype, parm1, parm5 }, s, push) {
      // Read before `battle` is taken from the state, because this getter may create it.
      const thecode = s.refusal;
      const { battle } = s;
      if (thecode || !battle) return push('31.182', { thecode });
      // The player must meet the towns as they are now, not as they were at the last look.
      battle.go();
      if (querytype === Ask.state) return push('31.182');
      return attack(battle, parm1, querytype === Ask.player ? parm5 : undefined);
    },
  },
}));
function attack(battle: Battle, id: number, foeId: Id | undefined) {
  const { me, own } = battle;
  const town = battle.towns.find((one) => one.id === id);
  // The foe has to stand in that very town still: he may have been beaten or moved on since the
  // player's list was drawn.
  const foe = foeId === undefined ? undefined : battle.warriors.find(({ who, town: at }) => who.onlyId === foeId && at === town);
  const answer = (thecode: number, parm1 = 0) => me.push('31.182', { thecode, parm1 });
  // These four checks run from the place to the target, and a move is spent only after the last.
  // The main town's refusal carries the seconds left, which fill the gap in its text.
  if (!own || !town || !battle.near(own.town).includes(town)) return answer(17);
  if (!own.moves) return answer(16);
  if (id === MAIN_TOWN && me.now < battle.safeUntil) return answer(31, battle.safeUntil - me.now);
  if (foeId === undefined ? !town.hp : !foe) return answer(18);
  own.moves--;
  if (foe) {
    const fight = me.of(fights).record(CLASH, { foes: sideOf(foe.who) });
    // Only a clear win counts as one; any other outcome leaves the foe in place.
    battle.clash(own, foe, fight.win === true);
    return me.push('31.182', { fight });
  }
  const ground = groundOf(town, me);
  const [place] = guards(ground);
  // The boss enters with the health the town has left, not with his full one, so the blows of
  // several guilds add up.
  const fight = me.of(fights).record(ground, {
    ...(place && { foes: { places: [{ ...place, hp: town.hp }] } }),
    anyway: true,
    // Gives the damage to the battle, which may hand over the town before the answer with the
    // fight goes out.
    after: ({ damage }) => battle.hurt(own, town, damage),
  });
  return me.push('31.182', { fight });
}

testing('外域', { name: '入侵', notice: '首领入侵开启一小时', run: (_, me) => void (me.of(invasion).until = me.now + HOUR) });
testing('外域', {
  name: '争城',
  notice: '城池争夺开启一小时；再次使用进入第二阶段',
  // The first use opens the hour but makes no battle; that comes with the next 31.181. Until then
  // a further use sets the hour anew, and after it the second part begins.
  run(_, me) {
    const war = me.of(towns);
    if (war.battle) war.battle.turn();
    else war.until = me.now + HOUR;
  },
});
/** There is war for an hour. */
export const sampleWar = ({ me }: Player) => void (me.of(towns).until = me.now + HOUR);
