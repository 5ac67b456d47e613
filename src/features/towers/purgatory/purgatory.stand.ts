// The purgatory tower on the stand-in server: twenty floors, each with two handicaps.
import { TblLianYuTa, TblLianYuTar, TblOperTip } from '#gen/tables';
import { Attempts, GlobalID, InsMapType, row, rows, ShopKindDef } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { guard, sells } from '../guards.stand.ts';

const FLOORS = 20;
/**
 * Guards and tower rows both use this plus the floor number as the instance id, so they must
 * change together.
 */
const BASE = 251_000;
const LINE_UP = 8;
/**
 * So many entries in `buffindex` mean that every handicap was accepted.
 */
const BOTH = 2;
/**
 * These match the order of the texts in `errors`, whose ids count from 1.
 */
const Refused = { floor: 1, target: 2, attempts: 3, count: 4 };
/** Kind, and what it takes: a skill of the foes, so many heroes at most, no lord, weaker heroes. */
const HANDICAPS = ['2_0_5', '5_-1000', '4', '1_20011', '2_0_4', '5_-2000'];

/**
 * One power per floor in the order given, so floor n is found at n - 1. Odd floors have 6 guards,
 * even ones 5, and every fifth a boss.
 */
const powers = guard(
  InsMapType.IMT_ZouQuan,
  upTo(FLOORS).map((n) => ({ id: BASE + n, name: `炼狱塔第${n}层`, chapter: 3 + n / 2, count: 5 + (n % 2), boss: n % 5 === 0 })),
);
// The second handicap lies 2 places after the first on odd floors and 1 on even ones, so they
// never coincide: floor 1 takes entries 1 and 3, floor 2 takes 2 and 3.
sample(
  TblLianYuTa,
  ...upTo(FLOORS).map((n) => ({
    index: n,
    floor: n,
    advisePower: powers[n - 1]!,
    challengeID: BASE + n,
    Buff1: HANDICAPS[n % 6]!,
    Buff2: HANDICAPS[(n + 1 + (n % 2)) % 6]!,
    lowRwd: `701001_${10_000 * n}|400101_${10 + n}`,
    highRwd: `701002_${20 + 10 * n}|207015_1`,
    repeatRwd: `701001_${3000 * n}`,
  })),
);
sample(
  TblLianYuTar,
  ...[2, 5, 8, 12, 16, 20].map((recommandFloor, n) => ({
    index: n + 1,
    recommandFloor,
    desc: `通关炼狱塔第${recommandFloor}层`,
    rwd: `701002_${100 * (n + 1)}|207012_${n + 1}`,
  })),
);
sells(ShopKindDef.SK_LianYu, '炼狱塔', [1, 4, 8, 12, 16, 20]);
/**
 * Gives one text per refusal code: the first for `16.66` becomes `16.66.1`.
 */
const errors = (cmd: string) =>
  ['请先通关前一层', '尚未达成', '挑战次数已用完', '购买次数已用完'].map((desc, n) => ({ id: `${cmd}.${n + 1}`, desc }));
sample(TblOperTip, ...errors('16.66'), ...errors('16.76'));

/**
 * `topfloor` and `passnolord` together tell how each floor was passed: a floor up to the top that
 * is not in the list was passed under both handicaps.
 */
export const purgatoryTower = stand((me: Me) => ({
  state: {
    topfloor: 0,
    passnolord: [] as number[],
    targetindex: 0,
    tries: new Attempts(() => ({
      free: GlobalID.getVal(803),
      forSale: GlobalID.getVal(800),
      price: GlobalID.getVal(802),
      dearer: GlobalID.getVal(801),
    })),
  },
  day: (s) => s.tries.renew(),
  on: {
    '16.63'({ querytype, parm1, buffindex }, s, push) {
      // These are the values from before the request. `tell` spreads `s` only when it is called,
      // so after a fight it reports the new ones.
      const { tries, topfloor, targetindex, passnolord } = s;
      const floor = row(TblLianYuTa, { index: parm1 });
      const tell = () => push('16.64', { ...s, donetime: tries.used, buyedtime: tries.bought });
      const sweep = (code: number) => push('16.76', { code, daywipetime: tries.used });
      if (querytype === 0) return tell();
      if (querytype === 1) {
        const both = buffindex.length === BOTH;
        // A repeat counts only with both handicaps; with one there would be nothing left to win.
        const again = passnolord.includes(parm1) && both;
        // With 5 floors passed and floor 3 in the list, floor 6 may be fought with one handicap or
        // both, floor 3 only with both, and floor 7 not at all.
        if (!floor || !buffindex.length || (parm1 !== topfloor + 1 && !again)) return Refused.floor;
        // A first pass gives the low rewards, and the high ones too if both handicaps were
        // accepted. A repeat gives only the high ones.
        const goods = [...(again ? [] : floor.lowRwd), ...(both ? floor.highRwd : [])];
        const won = me.of(fights).begin(floor.challengeID, { lineUp: LINE_UP, goods, ended: tell });
        // A repeat that is won takes the floor off the list and leaves the top floor alone;
        // otherwise a win raises the top floor by one.
        if (won && again) s.passnolord = passnolord.filter((one) => one !== parm1);
        else if (won) s.topfloor++;
        if (won && !both) s.passnolord = [...passnolord, parm1];
        return undefined;
      }
      if (querytype === 3) {
        // The price is taken before `buy` counts the purchase, and a payment that fails leaves the
        // attempts as they were.
        const code = tries.canBuy ? me.of(player).spend({ res: 2, cnt: tries.price }) : Refused.count;
        if (!code) tries.buy();
        return { code, parm1: tries.bought };
      }
      if (querytype === 4) {
        if (!floor || parm1 > topfloor) return sweep(Refused.floor);
        // Comes after the check of the floor, so a sweep of a floor that was not passed uses up no
        // attempt.
        if (!tries.use()) return sweep(Refused.attempts);
        me.of(player).win(...floor.repeatRwd);
        return sweep(0);
      }
      // What remains is the claim of a target. They are claimed in table order, one per request;
      // past the last one there is no row, which is refused like a target not yet reached.
      const target = rows(TblLianYuTar)[targetindex];
      if (!target || target.recommandFloor > topfloor) return Refused.target;
      s.targetindex++;
      me.of(player).win(...target.rwd);
      return tell();
    },
  },
}));
