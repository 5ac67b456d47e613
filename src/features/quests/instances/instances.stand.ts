// Daily instances on the stand-in server.
import { TblOperTip, TblVIP, TplDailyIns } from '#gen/tables';
import { InsMapType, row, set, WealthDefine as W } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { lineUps } from '#stand/lineups';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * The columns come out as text, hence the plus signs wherever a number is needed.
 */
const KINDS = lines(
  'type name boss item count enterLev',
  `
    1 铜钱 董卓 701001 20000 10
    2 英雄经验 袁绍 701013 5000 12
    3 碎片 华雄 206058 1 20
    5 技能 司马懿 400105 3 30
    4 主公 吕布 701016 200 24`,
);
const DIFFICULTIES = ['简单', '普通', '困难', '噩梦', '地狱', '炼狱'];
const FIRST_INS = 60_000;
const FREE = 2;
const PRICE = 30;
sample(
  TplDailyIns,
  ...KINDS.flatMap(({ type, name, boss, item, count, enterLev }) =>
    DIFFICULTIES.map((diffName, i) => {
      const level = 10 + 12 * i;
      // Each type has ten numbers to itself: type 1 takes 60010 to 60015, type 2 starts at 60020.
      // More than ten difficulties would run into the next type.
      const { insID, cp } = wait(FIRST_INS + 10 * +type + i, InsMapType.IMT_DayFuben, { as: boss, name: boss, level });
      return {
        id: 0,
        insID,
        insName: `${name}副本`,
        type,
        diff: i + 1,
        diffName,
        chlgCP: cp,
        freeTime: FREE,
        price: PRICE * (i + 1),
        rwd: `${item}_${+count * (i + 1)}|400101_${5 * (i + 1)}`,
        res: `横幅${name}副本.jpg`,
        tabName: name,
        tabIcon: name,
        diffBg: '',
        enterLev,
      };
    }),
  ).map((tpl, i) => ({ ...tpl, id: i + 1 })),
);
/**
 * Each code is the last part of a tip's id below, so `none` (3) reads 7.18.3. The order of the
 * texts must keep to it.
 */
const Refused = { closed: 1, step: 2, none: 3, currency: 4, level: 6, power: 7 };
sample(
  TblOperTip,
  ...['功能未开启', '副本不存在', '今日次数已用完', '元宝不足', '正在战斗中', '等级不足', '战力不足'].map((desc, n) => ({
    id: `7.18.${n + 1}`,
    desc,
  })),
);
const VIP_BOUGHT = 5;

class Instances {
  readonly #kinds = new Map(KINDS.map(({ type }) => [+type, { nType: +type, nLevel: 0, nFree: 0, nBuy: 0 }]));
  constructor(readonly me: Me) {}
  get told() {
    return [...this.#kinds.values()];
  }
  /**
   * A new day gives back the attempts; the levels won stay.
   */
  begin() {
    for (const kind of this.#kinds.values()) set(kind, { nFree: 0, nBuy: 0 });
  }
  /**
   * Every refusal comes before anything is booked, and the payment is the last of them, so a
   * refused call costs neither money nor attempts.
   */
  enter(nType: number, nLevel: number, num: number) {
    const { me } = this;
    const owner = me.of(player);
    const kind = this.#kinds.get(nType);
    const tpl = row(TplDailyIns, { type: nType, diff: nLevel });
    // A step already won or the very next one is allowed: with 2 won, 3 passes and 4 is refused.
    if (!kind || !tpl || nLevel > kind.nLevel + 1) return Refused.step;
    if (owner.amount(W.WT_DENGJI) < tpl.enterLev) return Refused.level;
    const won = nLevel <= kind.nLevel;
    // Free attempts go first. Asked for 5 with 1 of the 2 used, 1 is free and 4 are bought.
    const free = Math.min(num, FREE - kind.nFree);
    const bought = num - free;
    // Power matters only for a step not yet won; a sweep skips the check.
    if (!won && me.of(lineUps).power() < tpl.chlgCP) return Refused.power;
    if (bought > (row(TblVIP, { level: owner.vip })?.privDic[VIP_BOUGHT] ?? 0) - kind.nBuy) return Refused.none;
    if (owner.spend({ wealth: W.WT_YB, cnt: bought * tpl.price })) return Refused.currency;
    kind.nFree += free;
    kind.nBuy += bought;
    me.of(deeds).did(Deed.Instance, num);
    // A sweep pays the goods at once, times the number of attempts. A new step goes through a
    // fight instead, and the level rises only if that call reports success.
    if (won) owner.win(...tpl.rwd.map(({ id, cnt }) => ({ id, cnt: cnt * num })));
    else if (me.of(fights).begin(tpl.insID, { goods: tpl.rwd })) kind.nLevel = nLevel;
    // On 0 the window closes itself, while any other number keeps it open.
    return won ? 0 : undefined;
  }
}
export const instances = stand<Instances>((me) => ({
  state: new Instances(me),
  // Run for a new day, so that the counts start over.
  day: (s) => s.begin(),
  sync: { '7.17': (s) => ({ datas: s.told }) },
  on: { '7.18': ({ nType, nLevel, num }, s) => s.enter(nType, nLevel, num || 1) },
}));
