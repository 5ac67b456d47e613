// The treasure raid on the stand-in server: everybody has fragments, and now and then somebody takes one of the player's.
import type { pbRTLog, pbRTRobResult } from '#gen/net';
import { TblIns, TblItem, TblOperTip, TblQuanju, TplRaiderMain, TplRaiderRobot, TplRaiderTask } from '#gen/tables';
import { type CmdOut, type Draft, GlobalID, HOUR, InsMapType, row, rows, set, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { lines, sample, upTo } from '#stand/pack';
import { type Person, people, sideOf } from '#stand/people';
import { type Player, player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { seasonings } from '#stand/seasoned';
import { chests } from '#stand/uses';
import { Ask, fragmentsOf, Outcome, Setting, spoilsOf, TOKEN } from './Raid.ts';

const GROUND = 47_001;
const FIRST = 208_000;
const ROBOTS = 12;
const SHIELD = 8 * HOUR;
/** How often somebody looks for what the player has. */
const VISITS = 3 * HOUR;
/** A treasure, what it is drawn as, its quality, its fragments, and what is in it. */
const TREASURES = [
  ['虎符', '虎符', 1, 2, '701001_80000|400101_20'],
  ['玉如意', '玉佩', 2, 3, '400106_5|701002_60'],
  ['青铜鼎', '香炉', 2, 3, '400102_12|701001_120000'],
  ['九龙杯', '美酒', 3, 4, '207015_4|701002_100'],
  ['夜明珠', '宝石', 3, 4, '400108_6|701002_120'],
  ['和氏璧', '璧玉', 4, 4, '207012_2|701002_200'],
  ['传国玉玺', '玉玺', 4, 4, '207012_3|400111_4'],
] as const;
// Treasures lie ten ids apart, with their fragments right behind them: the second is 208010 and
// its three fragments are 208011 to 208013. The tests and sampleRaid count on this layout.
sample(
  TblItem,
  ...TREASURES.flatMap(([name, icon, quality, count, inside], n) => {
    const id = FIRST + 10 * n;
    chests.set(id, inside);
    return [
      thing({ id, name: `${name}/${icon}`, quality, type: 14, useFor: '打开可得珍稀奖励', typeName: '宝物' }),
      ...upTo(count).map((piece) => {
        const sign = `·${'甲乙丙丁'[piece - 1]}`;
        const words = `${name}${sign}/${icon}${sign}`;
        return thing({ id: id + piece, name: words, quality, type: 21, useFor: `集齐可合成${name}`, typeName: '宝物碎片' });
      }),
    ];
  }),
);
sample(
  TplRaiderMain,
  ...TREASURES.map(([, , , count], n) => {
    const item = FIRST + 10 * n;
    // Places without a fragment become 0, which fragmentsOf drops: a treasure of two has pos3 and
    // pos4 at 0.
    const [pos1 = 0, pos2 = 0, pos3 = 0, pos4 = 0] = upTo(count).map((piece) => item + piece);
    return { index: n + 1, item, pos1, pos2, pos3, pos4 };
  }),
);
sample(
  TplRaiderRobot,
  ...upTo(ROBOTS).map((n) => ({
    index: n,
    name: `${'赤黑白黄'[n % 4]}巾盗匪`,
    headid: 1001 + (n % 6),
    headframe: 0,
    lev: 20 + 4 * n,
    cp: 350 * (20 + 4 * n),
    fmts: '',
  })),
);
// The first number is the kind of deed, matching the keys in Task below, and the second how many
// are needed. Prizes grow with the place in the list: the sixth gives 120000 of 701001 and 3
// tokens.
sample(
  TplRaiderTask,
  ...[
    [1, 1, '掠夺1次'],
    [1, 5, '掠夺5次'],
    [1, 20, '掠夺20次'],
    [2, 1, '夺得1块碎片'],
    [2, 6, '夺得6块碎片'],
    [3, 1, '合成1件宝物'],
  ].map(([type = 0, time = 0, desc = ''], n) => ({
    index: n + 1,
    type,
    time,
    desc,
    rwds: `701001_${20_000 * (n + 1)}|${TOKEN}_${1 + Math.floor(n / 2)}`,
  })),
);
// A prize takes two settings, the item and then its count, as spoilsOf reads them: 724 holds
// 701001 and 725 holds 5000.
sample(
  TblQuanju,
  ...[
    [Setting.always, 701001, 5000],
    [Setting.won, 701025, 10],
    [Setting.lost, 701025, 3],
  ].flatMap(([id = 0, item = 0, count = 0]) => [
    { id, value: item, desc: '夺宝奖励' },
    { id: id + 1, value: count, desc: '夺宝奖励数量' },
  ]),
);
sample(TblIns, { id: GROUND, name: '夺宝', typeName: '夺宝', mapActType: InsMapType.IMT_DuoBao, mapRes: 8, maxRound: 20, showLoad: 1 });
/**
 * What a deed returns when it refuses. The texts further down are filed under the same numbers, so
 * a new code needs a line there as well.
 */
const Refused = {
  items: 2,
  held: 5,
  none: 6,
  short: 7,
  shielded: 10,
  energy: 11,
  target: 15,
  money: 17,
  purchases: 18,
  full: 19,
  undone: 20,
  claimed: 22,
};
sample(
  TblOperTip,
  ...lines(
    'code desc',
    `2 道具不足
    5 您已拥有该碎片
    6 您还没有该宝物的碎片
    7 碎片不足
    10 对方正处于免战状态
    11 体力不足
    15 找不到目标
    17 元宝不足
    18 购买次数已用完
    19 体力已满
    20 任务尚未完成
    22 奖励已领取`,
  ).map(({ code, desc }) => ({ id: `31.42.${code}`, desc })),
);

/**
 * Keys of `done` in the den. They must equal `type` in the task table, since the client looks up
 * its progress by that.
 */
const Task = { robberies: 1, fragments: 2, merged: 3 };
/**
 * What the server keeps of one player's raid. Time is not simulated: go() catches up with the
 * clock whenever the state is read for 31.46 or a request comes in.
 */
class Den {
  energy = 20;
  bought = 0;
  /** When the energy has last risen. */
  rose: number;
  shield = 0;
  /**
   * A fragment that is used up stays here with 0, so that 31.43 still tells the client of it.
   * Whoever reads this must look at the count, not at whether the key exists.
   */
  readonly fragments = new Map<number, number>();
  readonly done = new Map<number, number>();
  claimed: number[] = [];
  readonly log: Draft<pbRTLog>[] = [];
  #visited: number;
  constructor(readonly me: Me) {
    // Both clocks start at the present, so a new player is not credited with energy or visits from
    // before.
    this.rose = this.#visited = me.now;
  }
  held(id: number) {
    return this.fragments.get(id) ?? 0;
  }
  did(task: number, count = 1) {
    this.done.set(task, (this.done.get(task) ?? 0) + count);
  }
  /** What time alone has changed: energy comes back, and fragments go. */
  go() {
    const { me } = this;
    const every = GlobalID.getVal(Setting.recovers);
    const most = GlobalID.getVal(Setting.most);
    // Moves on in whole intervals and keeps the rest: with 1800 seconds a point, 4000 seconds give
    // two points and leave 400 towards the next. The outer max protects energy bought beyond the
    // limit, so 30 stays 30 where the limit is 20. The interval must be above 0 for the loop to
    // end.
    for (; me.now - this.rose >= every; this.rose += every) this.energy = Math.max(this.energy, Math.min(most, this.energy + 1));
    // One pass for each visit that was due, however long nobody asked. `continue` still moves the
    // clock, since that happens in the loop's head.
    for (; me.now - this.#visited >= VISITS; this.#visited += VISITS) {
      const [piece] = [...this.fragments].filter(([, cnt]) => cnt).map(([id]) => id);
      const robber = me.of(people).near(6)[piece ? piece % 6 : 0];
      // The shield is held against the time of the visit, not the present: one that has run out
      // since then still kept that visitor away.
      if (!piece || !robber || this.shield > this.#visited) continue;
      this.fragments.set(piece, this.held(piece) - 1);
      this.tell(0, piece, robber.name);
    }
  }
  tell(logtype: number, pieceid: number, targetname: string) {
    // The newest goes first, and `logtype` is 0 for a fragment taken from the player, 1 for one he
    // won.
    this.log.unshift({ logtime: this.me.now, logtype, pieceid, piecenum: 1, targetname });
    // Without the min, a short log would be stretched to 30 with empty places.
    this.log.length = Math.min(this.log.length, 30);
  }
  /** Takes a point of energy, or what stands in for it. */
  pay(tokens = true) {
    // Energy goes first, a token only when none is left. `spend` answers with something truthy
    // when it fails, so the test reads the other way round from what one expects.
    if (this.energy) this.energy--;
    else if (!tokens || this.me.of(player).spend({ id: TOKEN, cnt: 1 })) return false;
    return true;
  }
  /** What one robbery comes to. */
  rob(pieceid: number, won: boolean, lucky: boolean, name: string): Draft<pbRTRobResult> & { resulttype: number; pieceid: number } {
    // A lost fight brings no fragment, however lucky. The robbery below counts for the tasks even
    // then.
    const resulttype = !won ? Outcome.lost : lucky ? Outcome.fragment : Outcome.nothing;
    this.did(Task.robberies);
    if (resulttype === Outcome.fragment) {
      this.fragments.set(pieceid, this.held(pieceid) + 1);
      this.did(Task.fragments);
      this.tell(1, pieceid, name);
    }
    const result = { resulttype, pieceid };
    // Fragments live in the den and were added above, so the fragment is taken out of what goes to
    // the player's own goods.
    this.me.of(player).give(...spoilsOf(result).filter(({ id }) => id !== pieceid));
    return result;
  }
}
export const den = stand<Den>((me) => ({
  state: new Den(me),
  // clear() returns undefined, so the `??` hands back the same map, now empty. Energy, shield,
  // fragments and log outlast the day.
  day: (s) => set(s, { bought: 0, claimed: [], done: s.done.clear() ?? s.done }),
  sync: {
    '31.46': (s) => {
      // Without this the client would get an old energy and an old time of rising, and count on
      // from there.
      s.go();
      return {
        curtili: s.energy,
        dailybuytili: s.bought,
        lastrecovertilitick: s.rose,
        playeronlyid: me.who.onlyId,
        avoidfightendtick: s.shield,
      };
    },
    '31.43': (s) => ({ infos: [...s.fragments].map(([pieceid, finalnum]) => ({ pieceid, finalnum })) }),
    '31.48': (s) => ({ typeval: [...s.done].map(([itemid, itemcount]) => ({ itemid, itemcount })), donetask: s.claimed }),
  },
  on: {
    '31.42'(ask, s, push) {
      s.go();
      // 0 means success and is sent like a refusal, hence the comparison with undefined. An
      // opttype without a deed gets no answer.
      const errorcode = DEEDS[ask.opttype]?.(s, ask);
      if (errorcode !== undefined) push('31.42', { opttype: ask.opttype, errorcode });
    },
  },
}));
/** Undefined where the answer has gone out. */
const DEEDS: Readonly<Record<number, (s: Den, ask: CmdOut['31.42']) => number | undefined>> = {
  // Offers players first and then three robots. The robots change every five seconds, and steps of
  // 5, 10 and 15 modulo 12 keep the three different.
  [Ask.match](s, { param1: pieceid }) {
    const { me } = s;
    const some = me.of(people).near(3);
    if (s.held(pieceid)) return Refused.held;
    me.push('31.47', {
      pieceid,
      targetinfos: [
        ...some.map((p) => ({
          targetonlyid: p.onlyId,
          headid: p.head,
          headframeid: p.frame,
          level: p.level,
          name: p.name,
          fightscore: p.power,
        })),
        ...upTo(3).map((n) => ({ robotid: 1 + ((pieceid + n * 5 + Math.floor(me.now / 5)) % ROBOTS) })),
      ],
    });
    return undefined;
  },
  [Ask.rob](s, { param1: pieceid, param2: count, targetonlyid, targetrobotid }) {
    const { me } = s;
    const who = targetrobotid ? undefined : me.of(people).find(targetonlyid);
    const robot = row(TplRaiderRobot, { index: targetrobotid });
    if (!who && !robot) return Refused.target;
    if (who?.some(47, 9) === 0) return Refused.shielded;
    // Energy and tokens together must cover the whole count: with 2 energy and 2 tokens, five
    // robberies are refused before anything is spent.
    if (s.energy + me.of(player).count(TOKEN) < count) return Refused.energy;
    // The shield falls after the refusals, so a refused robbery does not cost it, and before
    // `answer` is built, so the client hears of it at once.
    if (who) s.shield = 0;
    const answer = { robtype: 1, avoidfightendtick: s.shield };
    // Beating a player is sure to bring the fragment. Against robots one of three attempts in a
    // row does, so a series of five has it by the third.
    const lucky = (n: number) => who !== undefined || (me.now + n) % 3 === 0;
    if (count > 1) {
      const results = [];
      // Stops as soon as the fragment is held, and looks at that before it pays: if the second
      // robbery brings it, two results go out and two points are gone.
      for (let n = 0; n < count && !s.held(pieceid) && s.pay(); n++) results.push(s.rob(pieceid, true, lucky(n), robot?.name ?? ''));
      me.push('31.45', { ...answer, results });
      return undefined;
    }
    s.pay();
    // Only a single robbery is fought out, and its record decides whether it was won; a series
    // counts as won throughout.
    const fightresult = me.of(fights).record(GROUND, { foes: who ? sideOf(who) : robberOf(s, targetrobotid) });
    me.push('31.45', {
      ...answer,
      fightresult,
      results: [s.rob(pieceid, fightresult.win === true, lucky(0), who?.name ?? robot?.name ?? '')],
    });
    return undefined;
  },
  [Ask.quick](s, { param1, param2 }) {
    const tpl = rows(TplRaiderMain).find(({ item }) => item === param1);
    const results = [];
    if (!tpl) return Refused.target;
    if (fragmentsOf(tpl).every((id) => s.held(id))) return Refused.held;
    // Each third robbery brings a fragment, so the four that a treasure can lack take 12 at most,
    // well below this bound.
    for (let n = 0; n < 50; n++) {
      const missing = fragmentsOf(tpl).find((id) => !s.held(id));
      // Asks what is missing before paying, so a complete treasure costs nothing more. Tokens are
      // touched only if the player ticked the box, which arrives as 1.
      if (!missing || !s.pay(param2 === 1)) break;
      results.push(s.rob(missing, true, n % 3 === 2, '盗匪'));
    }
    // Nothing was robbed because not even the first could be paid.
    if (!results.length) return Refused.energy;
    s.me.push('31.45', { robtype: 2, avoidfightendtick: s.shield, results });
    return undefined;
  },
  [Ask.records](s) {
    s.me.push('31.44', { loginfos: s.log });
    return undefined;
  },
  [Ask.avoid](s) {
    if (s.me.of(player).spend({ id: GlobalID.getVal(Setting.shield), cnt: 1 })) return Refused.items;
    // A second shield adds to a running one: with two hours left it becomes ten. After one that
    // has run out, the eight hours count from the present.
    s.shield = Math.max(s.shield, s.me.now) + SHIELD;
    return 0;
  },
  [Ask.merge](s, { param1 }) {
    const tpl = rows(TplRaiderMain).find(({ item }) => item === param1);
    const pieces = tpl ? fragmentsOf(tpl) : [];
    // Every fragment is checked before the first is taken, so a refusal leaves them untouched.
    if (!tpl || !pieces.every((id) => s.held(id))) return Refused.short;
    for (const id of pieces) s.fragments.set(id, s.held(id) - 1);
    s.did(Task.merged);
    s.me.of(player).win({ id: tpl.item, cnt: 1 });
    return 0;
  },
  [Ask.energy](s, { param1: count }) {
    if (s.bought + count > GlobalID.getVal(Setting.purchases)) return Refused.purchases;
    // Paid before anything is credited, so a purchase that fails changes neither the day's count
    // nor the energy.
    if (s.me.of(player).spend({ wealth: WealthDefine.WT_YB, cnt: count * GlobalID.getVal(Setting.price) })) return Refused.money;
    s.bought += count;
    // This may go beyond the limit; go() leaves the surplus alone.
    s.energy += 5 * count;
    return 0;
  },
  [Ask.task](s, { param1: id }) {
    const task = row(TplRaiderTask, { index: id });
    // An unknown task is refused like an unfinished one.
    if (!task || (s.done.get(task.type) ?? 0) < task.time) return Refused.undone;
    if (s.claimed.includes(id)) return Refused.claimed;
    s.claimed.push(id);
    s.me.of(player).win(...task.rwds);
    return 0;
  },
};
/** A robot is as strong as one of the others, but has no name of his own. */
function robberOf({ me }: Den, robot: number) {
  const { others } = me.of(people);
  // Counts from the end: robot 1 fights like the last of the others, so there must be at least as
  // many others as robots.
  const side = sideOf(others[others.length - robot] as Person);
  return { ...side, info: { onlyid: robot, playername: '' } };
}
/** He has begun to collect. */
export const sampleRaid = ({ me }: Player) => {
  const { fragments } = me.of(den);
  // The first treasure is complete, the second lacks 208013, and the fourth has one of its four.
  for (const id of [FIRST + 1, FIRST + 2, FIRST + 11, FIRST + 12, FIRST + 31]) fragments.set(id, 1);
  me.of(player).give({ id: TOKEN, cnt: 5 }, { id: 207044, cnt: 2 });
};
seasonings.push(sampleRaid);
