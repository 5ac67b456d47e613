// The turntable on the stand-in server: three wheels with their prizes, prices and rewards for luck.
import { TblOperTip, TplTurnTable, TplTurnTableRwd } from '#gen/tables';
import { type IdCount, Parse2Itm, row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';
import { OpType } from './MgrTanBao.ts';

/** The first two prizes of a pool are rare: they come once between two refreshes, and are logged. */
const POOLS = lines(
  'token turns tokens vip cost items',
  `
  206033 15 12 0 30 207012_1|110031_1|701001_20000|400107_20|701013_8000|400101_10|207015_1|400102_5|206004_2|230003_1
  206034 10 9 2 100 500011_1|110041_1|701002_200|400108_30|207012_2|400103_10|500012_1|400105_20|500007_2|230105_1
  206116 10 10 3 200 500006_1|400111_5|400103_20|400105_30|400102_50|400101_100|701001_80000|400106_5|500005_2|400109_20`,
);
/**
 * Must match the eight holders of Dial, which puts slot n at n * 45 degrees.
 */
const SLOTS = 8;
const RARE = 2;
const LUCK_A_TURN = 10;
const FREE_AFTER = 3 * 3600;
const LOGGED = 20;
const YB = 2;
/**
 * The codes start at 1, as the panel takes a thecode of 0 for success. Each also ends the id of
 * its tip below, such as 2.45.2.
 */
const REFUSED = { unknown: 1, luckless: 2, claimed: 3 };

// One band for each wheel is enough: m_ItmData picks it for levels up to 999 and falls back on it,
// as the last, for higher ones.
sample(
  TplTurnTable,
  ...POOLS.map(({ token, tokens, vip, cost, items }, type) => ({
    index: type + 1,
    type,
    daycount: 999,
    vip,
    cost,
    items,
    src1: `${token}_1`,
    src10: `${token}_${tokens}`,
  })),
);
// parm names a reward across the wheels, such as 12 for type 1 and index 1, while index is its bit
// in luckboxstate. At 10 luck a draw the first reward, at 100, takes ten draws.
sample(
  TplTurnTableRwd,
  ...POOLS.flatMap((_, type) =>
    ['400107_50', '207012_2', '500012_1', '500011_1'].map((rwd, index) => ({
      parm: 10 * type + index + 1,
      index,
      type,
      rwd,
      luck: 100 * 2 ** index,
    })),
  ),
);
sample(
  TblOperTip,
  { id: `2.45.${REFUSED.unknown}`, desc: '转盘暂未开放' },
  { id: `2.45.${REFUSED.luckless}`, desc: '幸运值不足' },
  { id: `2.45.${REFUSED.claimed}`, desc: '奖励已领取' },
);

/**
 * The state of one wheel for one player. refresh, turn and claim give a list of items when done; a
 * number in its place is a refusal, and the handler below tells them apart by that.
 */
class ServerWheel {
  luckpoint = 0;
  luckboxstate = 0;
  addfreetime = 0;
  items: { itemid: number; intemcount: number; limit: boolean }[] = [];
  logs: { name: string; itemid: number; timelog: number }[];
  #deals = 0;
  #turns = 0;

  constructor(
    readonly zhanpantype: number,
    readonly pool: (typeof POOLS)[number],
    readonly me: Me,
  ) {
    // Must come before the logs, which read the rare prizes from slots 0 and 4.
    this.#deal();
    this.logs = ['常山赵子龙', '江东小霸王'].map((name, n) => ({
      name,
      itemid: this.items[4 * n]!.itemid,
      timelog: me.now - 1900 * (n + 1),
    }));
  }
  /**
   * addfreetime starts at 0, so the first refresh is free. A paid one leaves the time of the next
   * free one as it was.
   */
  refresh() {
    const { me } = this;
    const free = this.addfreetime <= me.now;
    const lacking = free ? 0 : me.of(player).spend({ res: YB, cnt: +this.pool.cost });
    if (lacking) return lacking;
    if (free) this.addfreetime = me.now + FREE_AFTER;
    this.#deal();
    return [];
  }
  turn(single: boolean) {
    const { token, tokens, turns } = this.pool;
    // On the first wheel 12 tokens buy 15 draws. Nothing is drawn when the tokens cannot be spent.
    const lacking = this.me.of(player).spend({ id: +token, cnt: single ? 1 : +tokens });
    return lacking || Array.from({ length: single ? 1 : +turns }, () => this.#draw());
  }
  claim(parm: number) {
    const reward = row(TplTurnTableRwd, parm);
    if (reward?.type !== this.zhanpantype) return REFUSED.unknown;
    if (this.luckboxstate & (1 << reward.index)) return REFUSED.claimed;
    if (this.luckpoint < reward.luck) return REFUSED.luckless;
    this.luckboxstate |= 1 << reward.index;
    return reward.rwd;
  }
  /** The rare prizes face each other; the common ones move on with each deal. */
  #deal() {
    const prizes = Parse2Itm(this.pool.items);
    const common = prizes.slice(RARE);
    // The second deal starts at 3, so it takes the common prizes 3 to 7 and then 0. The slots are
    // new objects, which clears every limit.
    const first = 3 * this.#deals++;
    const dealt = Array.from({ length: SLOTS - RARE }, (_, n) => common[(first + n) % common.length]!);
    this.items = [prizes[0]!, ...dealt.slice(0, 3), prizes[1]!, ...dealt.slice(3)].map(({ id, cnt }) => ({
      itemid: id,
      intemcount: cnt,
      limit: false,
    }));
  }
  /** Goes round in strides, so that every prize has its turn. */
  #draw(): IdCount {
    const left = this.items.filter(({ limit }) => !limit);
    // Six slots or more are left, as limit is set in slots 0 and 4 alone, and 11 shares no factor
    // with 8, 7 or 6. After a first deal the draws hit slots 3, 6, 1 and then 4, a rare one, which
    // leaves seven.
    const slot = left[(11 * ++this.#turns) % left.length]!;
    this.luckpoint += LUCK_A_TURN;
    slot.limit = this.items.indexOf(slot) % (SLOTS / RARE) === 0;
    if (slot.limit) this.logs = [...this.logs, { name: this.me.who.name, itemid: slot.itemid, timelog: this.me.now }].slice(-LOGGED);
    return { id: slot.itemid, cnt: slot.intemcount };
  }
}

export const turntableServer = stand<{ point: number; wheels: ServerWheel[] }>((me) => ({
  state: { point: 0, wheels: POOLS.map((pool, type) => new ServerWheel(type, pool, me)) },
  enter: ({ point, wheels }) => me.push('2.42', { point, zhuanpans: wheels }),
  sync: { '2.46': ({ point }) => ({ thepoint: point }) },
  on: {
    '2.44': ({ querytype, zhuanpantype, issingle, parm1 }, s, push) => {
      // A request for the logs names no wheel, so it is answered before one is looked up.
      if (querytype === OpType.Logs)
        return push('2.50', { alllogs: s.wheels.map(({ zhanpantype, logs }) => ({ zhuanpantype: zhanpantype, logs })) });
      const wheel = s.wheels[zhuanpantype];
      if (!wheel) return push('2.45', { thecode: REFUSED.unknown });
      const turns = querytype === OpType.QueryDo;
      const won = turns ? wheel.turn(issingle) : querytype === OpType.Claim ? wheel.claim(parm1) : wheel.refresh();
      if (typeof won === 'number') return push('2.45', { thecode: won });
      me.of(player).give(...won);
      // Ten draws on the third wheel bring 30 points.
      if (turns) s.point += won.length * (zhuanpantype + 1);
      const { luckpoint, luckboxstate, addfreetime, items } = wheel;
      // Goes out before the result, so that OnZPRet looks for the prize among the new slots. The
      // result's thetype is 1 for turns; without it the pointer does not spin.
      push('2.43', { zhuanpantype, zhuanpans: { luckpoint, luckboxstate, addfreetime, items } });
      push('2.45', { gotitems: won, thetype: Number(turns) });
    },
  },
}));
