// The escort on the stand-in server: everybody sends carts, and now and then somebody robs the player's.

import { globals } from '#gen/globals';
import type { Id, pbEscortSimpleInfo } from '#gen/net';
import { TblEscort, TblIns, TblOperTip, TblQuanju, TplEscortBuff } from '#gen/tables';
import { type CmdIn, type CmdOut, DAY, type Draft, GlobalID, HOUR, InsMapType, row, set, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { guilds } from '#stand/guilds';
import { sample, upTo } from '#stand/pack';
import { type Person, people, sideOf } from '#stand/people';
import { player } from '#stand/player';
import { Ask, Buff, ESCORTS, limitedTime, TOP } from './Escort.ts';

const GROUND = 38_001;
sample(
  TblQuanju,
  { id: globals.escortMinute, value: 5, desc: '立即完成护送，每分钟的价格' },
  { id: globals.escortBest, value: 200, desc: '一键最高品质的价格' },
  { id: globals.escortRefresh, value: 20, desc: '刷新粮草品质的价格' },
  { id: globals.cartRobberies, value: 2, desc: '每辆粮车可被掠夺的次数' },
  { id: globals.robberies, value: 5, desc: '每日可掠夺的次数' },
);
sample(TblIns, {
  id: GROUND,
  name: '粮道',
  typeName: '护送粮草',
  mapActType: InsMapType.IMT_JunXuHuSong,
  mapRes: 3,
  maxRound: 20,
  showLoad: 1,
});
// Loot is a share of the full prize, so it grows with quality too. For quality 2 the first item is
// 40,000 as prize, 8,000 as loot and 4,000 as the halved loot, and the way takes 600 + 600 = 1200
// seconds.
sample(
  TblEscort,
  ...upTo(TOP).map((quality) => {
    const goods = (share: number) => `701001_${20_000 * quality * share}|701013_${5000 * quality * share}|400101_${10 * quality * share}`;
    return { quality, taskItem: goods(1), lootItem: goods(0.2), lootItem2: goods(0.1), picRes: '粮草', taskTime: 600 + 300 * quality };
  }),
);
// A row's id is its place in the list, from 1 to 5, so a row put in between renumbers those after
// it. The first row alone has hours at which it begins.
sample(
  TplEscortBuff,
  ...[
    ['限时护送', '0', '限时期间护送奖励翻倍'],
    ['神行', '马蹄', '粮车行进时间缩短三成'],
    ['严加看管', '铁锁', '掠夺所得减半'],
    ['鼓舞', '战鼓', '护送者士气高昂'],
    ['免战保护', '盾牌', '粮车暂时不会被掠夺'],
  ].map(([buffName = '', buffRes = '', buffDesc = ''], n) => ({
    id: n + 1,
    buffName,
    buffRes,
    buffDesc,
    dureTime: 2 * HOUR,
    ...(n ? {} : { beginTime: '11_0|19_0|23_0' }),
  })),
);
/** Why something is refused: the code, and what the player reads. */
const REFUSED = {
  escorting: [1, '已有粮车正在护送'],
  poor: [2, '元宝不足'],
  unknown: [3, '操作失败'],
  count: [5, '今日护送次数已用完'],
  helper: [7, '找不到协助者'],
  busy: [8, '协助者正在护送其他粮车'],
  guild: [9, '协助者不在同一公会'],
  gone: [10, '该粮车已离开'],
  robbed: [11, '该粮车已达到被掠夺次数上限'],
  arrived: [15, '该粮车已到达'],
  none: [16, '尚未开始护送'],
  same: [18, '不能掠夺同公会成员的粮车'],
  robberies: [19, '今日掠夺次数已用完'],
  highest: [20, '已是最高品质'],
  unfinished: [21, '护送尚未完成'],
  protected: [22, '该粮车处于保护中'],
} as const;
type Refusal = keyof typeof REFUSED | undefined;
/**
 * No refusal gives 0, which tells the client that the deed was done; so no entry of REFUSED may
 * use 0.
 */
const codeOf = (why: Refusal) => (why ? REFUSED[why][0] : 0);
sample(TblOperTip, ...Object.values(REFUSED).map(([code, desc]) => ({ id: `31.119.${code}`, desc })));

/** How many others send carts. */
const CARTERS = 24;
/** Seconds that horses rest. */
const REST = 900;
/**
 * Seconds after leaving during which a cart cannot be robbed.
 */
const GUARDED = 120;
/** Shares of the way after which somebody tries to rob the player. */
const AMBUSHES = [0.35, 0.7];
/**
 * owner and helper are whole persons for use on this side; told takes them off before a cart is
 * sent.
 */
type Cart = pbEscortSimpleInfo & { owner: Person; helper: Person | undefined };
type Records = Draft<NonNullable<CmdIn['31.126']>['recinfos'][number]>[];

class Road {
  offered = 1;
  sent = 0;
  robberies = 0;
  /** The player's own cart, until its prize is claimed. */
  own:
    | { quality: number; left: number; arrives: number; mul: number; robbed: number; ambushes: number; helper?: Person | undefined }
    | undefined;
  /**
   * Newest first, since tell puts them in front; the cut to 20 at the change of day relies on
   * that.
   */
  records: Records = [];
  /** The limited time goes on until then, by a tester's word. */
  until = 0;
  /** How often the player has robbed a cart, by its owner and the time it arrives. */
  readonly robbed = new Map<string, number>();
  constructor(readonly me: Me) {}

  get #now() {
    return this.me.now;
  }
  get bringsMore() {
    return this.#now < this.until || limitedTime(this.#now).open;
  }
  get buffs() {
    // Buffs last to the next full hour: at 2.5 hours endtick is 3 hours. Speed is in force in the
    // odd hours, so not in this example, but from 3 to 4.
    const endtick = Math.ceil(this.#now / HOUR) * HOUR;
    return [...(this.bringsMore ? [Buff.window, Buff.halfLoot] : []), ...(Math.floor(this.#now / HOUR) % 2 ? [Buff.speed] : [])].map(
      (buffid) => ({
        buffid,
        endtick,
      }),
    );
  }
  /** Everybody sends a cart, rests, and sends another. */
  get carts(): Cart[] {
    // These carts are not stored but worked out from the clock. With a way of 1200 seconds and 900
    // of rest, a round is 2100: at 500 into it the cart arrives in 700 seconds, at 1300 its owner
    // rests and has none.
    const all = this.me.of(people);
    return all.others.slice(0, CARTERS).flatMap((owner, n) => {
      const quality = 1 + owner.some(38, TOP - 1);
      const takes = row(TblEscort, { quality })?.taskTime ?? HOUR;
      const on = (this.#now + owner.some(39, DAY)) % (takes + REST);
      // now - on is the moment of leaving, so arrives stays the same through one journey. That
      // lets it tell journeys apart in the key of robbed.
      const arrives = this.#now - on + takes;
      if (on >= takes) return [];
      // Every third owner looks for a helper in his own guild; one without a guild, or alone in
      // it, gets none.
      const helper = n % 3 ? undefined : all.others.find((other) => other !== owner && other.guild && other.guild === owner.guild);
      return cartOf(
        owner,
        helper,
        quality,
        arrives,
        this.robbed.get(`${owner.onlyId} ${arrives}`) ?? (on > takes / 2 ? n % 2 : 0),
        arrives - takes + GUARDED,
      );
    });
  }
  get all(): Cart[] {
    // Ambushes that have fallen due must be settled first, or the player's own cart would be
    // listed with an old count of robberies.
    this.ambush();
    const { own, me } = this;
    const { self } = me.of(people);
    if (!own) return this.carts;
    return [cartOf(self, own.helper, own.quality, own.arrives, own.robbed, own.left + GUARDED), ...this.carts];
  }
  /** Who lies in wait for the player is as strong as he is, more or less. */
  ambush() {
    const { own, me } = this;
    const all = me.of(people);
    if (!own) return;
    // Nothing runs on a timer: whoever reads the road catches up on what is due. For a way of 1000
    // seconds that is one ambush from 350 on and two from 700. own.ambushes remembers those dealt
    // with, so calling again at the same moment adds nothing.
    const due = AMBUSHES.filter((share) => this.#now >= own.left + share * (own.arrives - own.left)).length;
    for (; own.ambushes < due; own.ambushes++) {
      const near = all.near(8).filter(({ guild }) => !guild || guild !== all.guild);
      // The remainder picks neighbours in turn: with 8 of them and left at 1000, the first and
      // then the second. If there is nobody, the index is NaN and robber undefined; the ambush is
      // skipped but still counted, so the loop ends.
      const robber = near[(own.left + own.ambushes) % near.length];
      // The stronger of owner and helper defends; their powers are not added up, and a tie goes to
      // the defence.
      const held = Math.max(all.self.power, own.helper?.power ?? 0);
      if (!robber) continue;
      // 0 is a robbery suffered and 1 one beaten off; rob writes 2 and 3 for the player's own
      // attempts.
      const rectype = robber.power > held ? 0 : 1;
      if (!rectype) own.robbed++;
      this.tell(rectype, robber, own.quality);
      me.push('31.125', { playeronlyid: me.who.onlyId });
    }
  }
  tell(rectype: number, { name: targetname }: Person, quality: number) {
    this.records.unshift({ rectype, rectime: this.#now, quality, mulnum: Number(this.bringsMore), targetname });
  }
}
const cartOf = (
  owner: Person,
  helper: Person | undefined,
  quality: number,
  escortendtick: number,
  robbedcount: number,
  protectendtick: number,
): Cart => ({
  owner,
  helper,
  quality,
  escortendtick,
  robbedcount,
  protectendtick,
  mulnum: 0,
  playeronlyid: owner.onlyId,
  playername: owner.name,
  clanname: owner.guild?.name ?? '',
  fightscore: owner.power,
  assistname: helper?.name ?? '',
  assistfightscore: helper?.power ?? 0,
  headid: owner.head,
  headframeid: owner.frame,
  playerlev: owner.level,
  playerviplev: owner.vip,
});
/**
 * The names with underscores are there to leave owner and helper out of the rest.
 */
const told = ({ owner: _, helper: __, ...cart }: Cart): pbEscortSimpleInfo => cart;

export const escortRoad = stand<Road>((me) => ({
  state: new Road(me),
  // own and offered are not reset, so a cart on its way at the change of day goes on and can still
  // be claimed.
  day: (s) => set(s, { sent: 0, robberies: 0, records: s.records.slice(0, 20) }),
  sync: {
    '31.122': (s) => {
      s.ambush();
      const { own } = s;
      return {
        playeronlydid: me.who.onlyId,
        currefreshqua: s.offered,
        dailyescortcount: s.sent,
        dailyescortrobcount: s.robberies,
        curescortqua: own?.quality ?? 0,
        curescortendtick: own?.arrives ?? 0,
        curescortmul: own?.mul ?? 0,
      };
    },
    '31.127': (s) => ({ buffinfos: s.buffs }),
  },
  on: {
    '31.119'(ask, s, push) {
      const { opttype, targetonlyid } = ask;
      // The answer repeats the kind of request and its target, so that the client can tell what it
      // belongs to.
      const answer: Answer = (why, more) => push('31.119', { opttype, targetonlyid, errcode: codeOf(why), ...more });
      if (opttype === Ask.carts) return push('31.120', { infos: s.all.map(told) });
      if (opttype === Ask.records) return push('31.126', { recinfos: s.records });
      if (opttype === Ask.detail) return push('31.121', { detailInfo: detailOf(s, targetonlyid) });
      if (opttype === Ask.rob) return rob(s, targetonlyid, answer);
      const deed = DEEDS[opttype];
      // The deed runs before param1 is read, since arguments are evaluated from left to right;
      // after a refresh the client thus gets the new quality.
      return answer(deed ? deed(s, ask) : 'unknown', { param1: s.offered });
    },
  },
}));
type Answer = (why: Refusal, more?: Draft<CmdIn['31.119']>) => void;
/**
 * Each deed returns the reason for its refusal, or undefined when done, and checks its conditions
 * before it changes the road.
 */
const DEEDS: Readonly<Record<number, (s: Road, ask: CmdOut['31.119']) => Refusal>> = {
  [Ask.refresh](s, { param2: top }) {
    if (s.offered === TOP) return 'highest';
    // spend gives something truthy when the price cannot be paid, and then the quality stays as it
    // was.
    if (s.me.of(player).spend({ wealth: WealthDefine.WT_YB, cnt: GlobalID.getVal(top ? globals.escortBest : globals.escortRefresh) }))
      return 'poor';
    // With five qualities this moves on by 2 to 4 places and wraps round: from 1 it gives 3, 4 or
    // 5, from 4 it gives 1, 2 or 3. A paid refresh can thus lower the quality but cannot repeat
    // it.
    s.offered = top ? TOP : 1 + ((s.offered + 1 + (s.me.now % 3)) % TOP);
    return undefined;
  },
  [Ask.start](s, { targetonlyid }) {
    const { me, offered: quality } = s;
    const all = me.of(people);
    const helper = targetonlyid ? all.find(targetonlyid) : undefined;
    // Speed takes three tenths off: 1200 seconds become 840.
    const takes = (row(TblEscort, { quality })?.taskTime ?? HOUR) * (s.buffs.some(({ buffid }) => buffid === Buff.speed) ? 0.7 : 1);
    if (s.own) return 'escorting';
    if (s.sent >= GlobalID.getVal(ESCORTS)) return 'count';
    if (targetonlyid && !helper) return 'helper';
    if (helper && helper.guild !== all.guild) return 'guild';
    if (helper && me.of(guilds).busy.has(helper.onlyId)) return 'busy';
    // The helper is marked only after the last check, for a refusal later on would leave him busy
    // with no cart to free him. Claiming the prize frees him.
    if (helper) me.of(guilds).busy.add(helper.onlyId);
    s.sent++;
    // mul is 0 outside the limited time, and the claim counts that as 1. It is fixed on leaving,
    // so a window that opens or closes on the way changes nothing.
    s.own = { quality, left: me.now, arrives: me.now + Math.round(takes), mul: s.bringsMore ? 2 : 0, robbed: 0, ambushes: 0, helper };
    return undefined;
  },
  [Ask.hurry](s) {
    const { own, me } = s;
    if (!own) return 'none';
    if (own.arrives <= me.now) return 'arrived';
    // A minute begun is paid in full: 61 seconds left cost 2 times 5, which is 10.
    if (
      me
        .of(player)
        .spend({ wealth: WealthDefine.WT_YB, cnt: GlobalID.getVal(globals.escortMinute) * Math.ceil((own.arrives - me.now) / 60) })
    )
      return 'poor';
    // Moving the arrival to now shortens the way, so all ambushes would fall due at once; setting
    // their number to the full count prevents that.
    set(own, { arrives: me.now, ambushes: AMBUSHES.length });
    return undefined;
  },
  [Ask.claim](s) {
    const { own, me } = s;
    // Without a cart quality 0 is looked up, and the defaults keep the lists empty until the check
    // below refuses.
    const { taskItem = [], lootItem = [] } = row(TblEscort, { quality: own?.quality ?? 0 }) ?? {};
    if (!own) return 'none';
    if (own.arrives > me.now) return 'unfinished';
    if (own.helper) me.of(guilds).busy.delete(own.helper.onlyId);
    // Each robbery takes the full loot off the prize, which does not go below 0. For quality 2,
    // doubled and robbed once, the first item gives 40,000 * 2 - 8,000 = 72,000.
    me.of(player).win(
      ...taskItem.map(({ id, cnt }) => ({
        id,
        cnt: Math.max(0, cnt * (own.mul || 1) - own.robbed * (lootItem.find((loot) => loot.id === id)?.cnt ?? 0)),
      })),
    );
    // The next cart starts from quality 1 again, whatever was paid for this one.
    set(s, { own: undefined, offered: 1 });
    return undefined;
  },
};
function detailOf(s: Road, id: Id): Draft<NonNullable<CmdIn['31.121']['detailInfo']>> {
  const cart = s.carts.find(({ playeronlyid }) => playeronlyid === id);
  if (!cart) return { playeronlyid: id };
  const { owner, helper, playerviplev: viplev, robbedcount: robcount, ...more } = cart;
  // Ten places are sent in order of pos, with zeros for the empty ones, so that a hero's index
  // remains his place.
  const places = upTo(10).map((n) => owner.heroes.find(({ pos }) => pos === n - 1));
  return {
    ...more,
    viplev,
    robcount,
    assistonlyid: helper?.onlyId ?? 0,
    cardinfos: places.map((hero) => ({ cardid: hero?.cardid ?? 0, cardlev: hero?.lev ?? 0 })),
  };
}
function rob(s: Road, id: Id, answer: Answer) {
  const { me } = s;
  // The carts are worked out anew, so one that has arrived since the client's list was sent is not
  // found and counts as gone.
  const cart = s.carts.find(({ playeronlyid }) => playeronlyid === id);
  if (!cart) return answer('gone');
  const { owner, quality, escortendtick, robbedcount } = cart;
  if (owner.guild && owner.guild === me.of(people).guild) return answer('same');
  if (robbedcount >= GlobalID.getVal(globals.cartRobberies)) return answer('robbed');
  if (s.robberies >= GlobalID.getVal(globals.robberies)) return answer('robberies');
  if (cart.protectendtick > me.now) return answer('protected');
  // The fight comes after all refusals, so a refused robbery leaves neither a fight nor a record.
  const fightresult = me.of(fights).record(GROUND, { foes: sideOf(owner) });
  if (fightresult.win) {
    const { lootItem = [], lootItem2 = [] } = row(TblEscort, { quality }) ?? {};
    s.robberies++;
    // robbedcount may already include a robbery by others, so the sum is stored, and carts then
    // takes it in place of its own estimate.
    s.robbed.set(`${owner.onlyId} ${escortendtick}`, robbedcount + 1);
    // While the limited time is on, the loot is the halved one.
    me.of(player).give(...(s.bringsMore ? lootItem2 : lootItem));
  }
  s.tell(fightresult.win ? 3 : 2, owner, quality);
  return answer(undefined, { fightresult });
}

testing('外域', {
  name: '护送',
  notice: '限时护送开启一小时，粮车立即到达',
  run(_, me) {
    const road = me.of(escortRoad);
    road.until = me.now + HOUR;
    // Only the arrival moves; the prize is still to be claimed.
    if (road.own) road.own.arrives = me.now;
  },
});
