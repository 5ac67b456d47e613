// The bounty boss on the stand-in server: up on two evenings of the week, fought by everybody; behind him stands the next one.
import { TblOperTip, TblQuanju, TblRewardBossRank, TblVIP, TplLimitFunc, TplRewardBoss } from '#gen/tables';
import {
  ActionID,
  Attempts,
  type CmdIn,
  DAY,
  type Draft,
  FunctionID,
  getHour,
  HOUR,
  InsMapType,
  midnight,
  row,
  rows,
  set,
  sorted,
  WealthDefine,
  weekdayOf,
} from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { wait } from '#stand/ground';
import { mails } from '#stand/mails';
import { sample } from '#stand/pack';
import { people, simpleDisplay } from '#stand/people';
import { player } from '#stand/player';
import { Ask, attempts, DAYS, HOURS, numbers, State } from './rules.ts';

const GROUND = 46_000;
const GROUP = 1;
const HEALTH = 4_000_000;
sample(
  TblQuanju,
  { id: DAYS, strValue: '2|5' },
  { id: HOURS, strValue: '20_21' },
  { id: 712, value: 5, desc: '悬赏首领挑战次数上限' },
  { id: 714, value: 50, desc: '悬赏首领购买次数价格' },
);
sample(TplLimitFunc, {
  index: FunctionID.FID_RewardBoss,
  id: FunctionID.FID_RewardBoss,
  name: '悬赏首领',
  action: ActionID.FID_RewardBoss,
});
// The subgroup runs from 1 and equals the place in Bounty, and the ground is GROUND plus that
// place; fight depends on both agreeing. All four have the same HEALTH, from which hp is reckoned.
sample(
  TplRewardBoss,
  ...['吕布', '董卓', '张角', '司马懿'].map((as, n) => {
    const {
      name,
      icon: head,
      modelId: model,
    } = wait(GROUND + n + 1, InsMapType.IMT_XuanShangBoss, { as, name: `通缉·${as}`, level: 60 + 10 * n, hp: HEALTH });
    return {
      id: n + 1,
      groupid: GROUP,
      subgroupid: n + 1,
      maxhp: HEALTH,
      name,
      head,
      model,
      fightprize: '701001_50000|207015_1',
      killprize: '701002_200',
    };
  }),
);
// A rank is the last place of its tier. The prizes fall from 500 and 10 for the first to 140 and 2
// for the places 11 to 50.
sample(
  TblRewardBossRank,
  ...[1, 2, 3, 10, 50].map((rank, n) => ({ id: n + 1, rank, prize: `701002_${500 - 90 * n}|207015_${10 - 2 * n}` })),
);
/**
 * A number has its meaning within one message: 2 is a lack of challenges in 31.11 but a used-up
 * sale in 31.13. The table below holds the matching texts under message and number.
 */
const Refused = { closed: 3, fightClosed: 1, attempts: 2, dead: 7, noSale: 2, money: 3, needless: 4, saleClosed: 5 } as const;
sample(
  TblOperTip,
  ...[
    ['31.7.3', '悬赏首领尚未开启'],
    ['31.11.1', '悬赏首领已结束'],
    ['31.11.2', '挑战次数不足'],
    ['31.11.7', '首领已被击败'],
    ['31.13.2', '今日购买次数已用完'],
    ['31.13.3', '元宝不足'],
    ['31.13.4', '无需购买次数'],
    ['31.13.5', '悬赏首领已结束'],
  ].map(([id = '', desc = '']) => ({ id, desc })),
);

/** Of his health, the others take so much in an hour together. */
const PACE = 1.5;
const FIGHTERS = 30;
/**
 * No timer runs here. Health is worked out on reading, from the open time gone by and the player's
 * own damage, and reading it may bring up the next boss.
 */
class Bounty {
  readonly tries: Attempts;
  place = 1;
  mine = 0;
  /** Done by the player to the one who is up; since when that is. */
  hurt = 0;
  since: number;
  /** Opened by hand until then. */
  until = 0;
  constructor(readonly me: Me) {
    const owner = me.of(player);
    this.tries = new Attempts(() => ({ ...attempts(row(TblVIP, { level: owner.vip })?.privDic[10] ?? 0), returns: HOUR / 2 }));
    this.since = me.now;
  }
  get open() {
    const { now } = this.me;
    const [opens = 0, closes = 0] = numbers(HOURS);
    const hour = getHour(now);
    // A weekday of 0 counts as 7, since the table numbers the days from 1. With hours 20 and 21 he
    // is open at 20:59 and closed at 21:00.
    return now < this.until || (numbers(DAYS).includes(weekdayOf(now) || 7) && hour >= opens && hour < closes);
  }
  get tpl() {
    return rows(TplRewardBoss, { groupid: GROUP }).find(({ subgroupid }) => subgroupid === this.place);
  }
  /** Done by the others, on the evenings since he came up. */
  get #others() {
    const { me, since, until } = this;
    const [opens = 0, closes = 0] = numbers(HOURS);
    // The overlap of an open span with the time from since to now, or 0 if they do not meet. Up
    // since 20:00 on a regular evening and read at 20:30, he has lost 0.5 × 1.5 × 4,000,000 =
    // 3,000,000 to the others.
    const within = (from: number, to: number) => Math.max(0, Math.min(me.now, to) - Math.max(since, from));
    let secs = within(until - HOUR, until);
    for (let day = midnight(since); day < me.now; day += DAY)
      if (numbers(DAYS).includes(weekdayOf(day) || 7)) secs += within(day + opens * HOUR, day + closes * HOUR);
    return Math.floor((secs / HOUR) * PACE * HEALTH);
  }
  /** Whoever falls makes room for the next one, but the last. */
  get hp(): number {
    const left = Math.max(0, HEALTH - this.#others - this.hurt);
    if (left || this.place === rows(TplRewardBoss, { groupid: GROUP }).length) return left;
    // Damage beyond his health is dropped, and the next one starts whole. The player's total in
    // mine stays, since the weekly ranking counts it across bosses.
    set<Bounty>(this, { place: this.place + 1, hurt: 0, since: this.me.now });
    return HEALTH;
  }
  get state(): Draft<CmdIn['31.4']> {
    // hp is read before place: the reading may move place on, and the message must name the boss
    // whose health it gives.
    const { hp: currenthp, open, place: bosssubgroupindex } = this;
    return {
      season: 1,
      state: open ? (currenthp ? State.open : State.fallen) : State.waits,
      bossgroupindex: GROUP,
      bosssubgroupindex,
      currenthp,
    };
  }
  get ranked() {
    const some = this.me.of(people);
    const others = some.others.slice(0, FIGHTERS).map((person) => ({ person, damage: person.some(GROUND, 900_000) }));
    return sorted(
      [...others, { person: some.self, damage: this.mine }].filter(({ damage }) => damage),
      ({ damage }) => -damage,
    );
  }
  tellCounts() {
    const { tries, me } = this;
    tries.wait(me.now);
    me.push('31.3', { joinseason: 1, buytimes: tries.bought, jointimes: tries.used, deltanext: tries.backAt && tries.backAt - me.now });
  }
}
export const bounty = stand<Bounty>((me) => ({
  state: new Bounty(me),
  week(s) {
    const place = s.mine && 1 + s.ranked.findIndex(({ person }) => person.onlyId === me.who.onlyId);
    // Rows go by rising rank, so the first that reaches the place is the player's tier: place 4
    // gets the row of rank 10. Without damage place is 0 and no mail goes out. The ranking has to
    // be read before mine is cleared below.
    const won = place && rows(TblRewardBossRank).find(({ rank }) => place <= rank);
    if (won) me.of(mails).send('悬赏首领排名奖励', `您的伤害排名第${place}，这是您的排名奖励。`, won.prize);
    set(s, { place: 1, hurt: 0, mine: 0, since: me.now });
  },
  day: (s) => {
    s.tries.renew();
    s.tellCounts();
  },
  enter: (s) => s.tellCounts(),
  sync: {
    '31.4': (s) => {
      if (s.tries.backAt && me.now >= s.tries.backAt) s.tellCounts(); // one has come back
      return s.state;
    },
  },
  on: {
    '31.6'({ querytype }, s, push) {
      s.tellCounts();
      if (querytype === Ask.fight) return fight(s, me);
      if (querytype === Ask.buy) {
        push('31.13', { thecode: buy(s, me) });
        return s.tellCounts();
      }
      if (!s.open) return push('31.7', { thecode: Refused.closed });
      const players = s.ranked.map(({ person, damage }) => ({ simpleinfo: simpleDisplay(person), damage }));
      return push('31.7', { svrinfo: s.state, damage: s.mine, rankdata: { players } });
    },
  },
}));
function buy({ tries, open, hp }: Bounty, me: Me) {
  if (!open || !hp) return Refused.saleClosed;
  if (!tries.used) return Refused.needless;
  if (!tries.canBuy) return Refused.noSale;
  // The payment comes after the other checks, as it takes the money; a truthy result means that it
  // was refused.
  if (me.of(player).spend({ wealth: WealthDefine.WT_YB, cnt: tries.price })) return Refused.money;
  tries.buy();
  return 0;
}
function fight(s: Bounty, me: Me) {
  const { hp, tpl } = s;
  const ins = GROUND + s.place;
  const [place] = guards(ins);
  // tries.use comes last in the chain, so a refusal for another reason costs no challenge. hp was
  // read first, because that may change place and tpl.
  const code = !s.open ? Refused.fightClosed : !hp || !tpl || !place ? Refused.dead : s.tries.use(me.now) ? 0 : Refused.attempts;
  if (code || !tpl || !place) return me.push('31.11', { thecode: code });
  let damageval = 0;
  const rec = me.of(fights).record(ins, {
    foes: { places: [{ ...place, hp }] },
    anyway: true,
    after: ({ damage }) => {
      damageval = damage;
    },
  });
  s.hurt += damageval;
  s.mine += damageval;
  // hp is still the health from before the fight, so this holds when the damage was enough to fell
  // him.
  if (damageval >= hp) me.of(mails).send('首领击杀奖励', `您击败了${tpl.name}，这是您的击杀奖励。`, tpl.killprize);
  me.of(player).give(...tpl.fightprize);
  me.push('31.11', { rec, damageval, infos: tpl.fightprize.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount })) });
  return s.tellCounts();
}

testing('首领', {
  name: '悬赏',
  notice: '开启悬赏首领一小时',
  // since is set together with until, so that the others' damage is counted from this moment and
  // not from an earlier evening.
  run: (_, me) => set(me.of(bounty), { until: me.now + HOUR, since: me.now }),
});
