// The trial tower on the stand-in server: thirty floors, each with a best and a cheapest victory.
import { globals } from '#gen/globals';
import { TblOperTip, TplPracticeTower, TplPracticeTowerRwd } from '#gen/tables';
import { Attempts, CardFormatDefine, GlobalID, InsMapType, RankEm, row, rows, ShopKindDef, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { sample, upTo } from '#stand/pack';
import { people } from '#stand/people';
import { type Player, player } from '#stand/player';
import { boards, standings } from '#stand/rankings';
import { guard, sells } from '../guards.stand.ts';

const FLOORS = 30;
const BASE = 250_000;
const TYPE = CardFormatDefine.CardFormatDefine_ShiLianTa;
/**
 * Each number is the place of its text in `errors`, counted from 1: `attempts: 2` finds the second
 * text, under the id '16.34.2' for a sweep. Keep both in the same order.
 */
const Refused = { floor: 1, attempts: 2, target: 3, count: 4 };

/**
 * Floor 5 gets chapter 4 / 3, 5 guards and a boss. The powers come back in floor order, so floor n
 * is at `n - 1`; the table below and the records both rely on that.
 */
const powers = guard(
  InsMapType.IMT_Ta,
  upTo(FLOORS).map((n) => ({
    id: BASE + n,
    name: `试炼塔第${n}层`,
    chapter: (n - 1) / 3,
    count: 4 + ((n - 1) % 3),
    boss: n % 5 === 0,
  })),
);
sample(
  TplPracticeTower,
  ...upTo(FLOORS).map((n) => ({
    index: n,
    insID: BASE + n,
    recommandCP: powers[n - 1]!,
    first4Com: `701002_${20 + 5 * n}|701001_${5000 * n}|400101_${5 + n}`,
    rwd4Com: `701001_${1000 * n}|701013_${500 * n}`,
  })),
);
sample(
  TplPracticeTowerRwd,
  ...[3, 5, 10, 15, 20, 25, 30].map((recommandFloor, n) => ({
    index: n + 1,
    recommandFloor,
    desc: `通关试炼塔第${recommandFloor}层`,
    rwd: `701002_${50 * (n + 1)}|207015_${n + 1}`,
  })),
);
sells(ShopKindDef.SK_ShiLianTa, '试炼塔', [2, 5, 10, 15, 20, 25]);
const errors = (cmd: string) =>
  ['请先通关前一层', '挑战次数已用完', '尚未达成', '购买次数已用完'].map((desc, n) => ({ id: `${cmd}.${n + 1}`, desc }));
sample(TblOperTip, ...errors('16.24'), ...errors('16.34'), ...errors('16.35'), { id: '16.24.0', desc: '' });

// `trialTower` is declared further down, so it may be read only inside this function, which runs
// later.
boards.set(RankEm.RankEm_Tower, (p, me) => (p.isMe ? me.of(trialTower).topfloor : p.some(16, FLOORS - 2)));
/** It takes others so many rounds for a floor. */
const roundsOf = (floor: number) => 6 + (floor % 9);
/**
 * A returned number refuses the request, and `undefined` means that any answer goes out as a
 * message of its own. Sweeps and claims don't return their refusals but put them into '16.34' and
 * '16.35'.
 */
export const trialTower = stand((me: Me) => ({
  state: {
    topfloor: 0,
    targetindex: 0,
    tries: new Attempts(() => ({
      free: GlobalID.getVal(globals.towerSweeps),
      forSale: GlobalID.getVal(globals.towerSales),
      price: GlobalID.getVal(86),
      dearer: GlobalID.getVal(87),
      dearest: GlobalID.getVal(88),
    })),
  },
  day: (s) => s.tries.renew(),
  on: {
    '16.24'({ querytype, parm1 }, s, push) {
      const { tries } = s;
      const floor = row(TplPracticeTower, { index: parm1 });
      const prize = (items: readonly { id: number; cnt: number }[]) => {
        me.of(player).give(...items);
        return items;
      };
      switch (querytype) {
        case 0: {
          const best = standings(me, RankEm.RankEm_Tower);
          push('16.25', {
            topfloor: s.topfloor,
            targetindex: s.targetindex,
            donetime: tries.used,
            buyedtime: tries.bought,
            rankinfo: {
              infos: best.slice(0, 50).map(({ person: p, value: record, place: rank }) => ({
                rank,
                record,
                round: roundsOf(record),
                triggertime: me.who.born - 60 * rank,
                name: p.name,
                onlyid: p.onlyId,
                headId: p.head,
                headframe: p.frame,
                bodyId: p.body,
                titleId: p.title,
              })),
            },
          });
          const holders = me.of(people).neighbours;
          // Two records for each floor but the last two. They differ only in kind and holder. With
          // no neighbours the remainder is NaN, which finds nobody and leaves the name empty.
          push('16.32', {
            infos: upTo(FLOORS - 2).flatMap((n) =>
              [0, 1].map((rectype) => ({
                floor: n,
                rectype,
                round: roundsOf(n),
                fightscore: powers[n - 1]!,
                name: holders[(3 * n + rectype) % holders.length]?.name ?? '',
              })),
            ),
          });
          return undefined;
        }
        case 1: {
          // Only the floor right above the top one can be fought. After floor 30 there is no row
          // for 31, so that is refused too.
          if (parm1 !== s.topfloor + 1 || !floor) return Refused.floor;
          const won = me.of(fights).begin(floor.insID, {
            lineUp: TYPE,
            goods: floor.first4Com,
            // `s.topfloor` is read when the fight ends, not when it begins, so the message
            // includes the floor added below.
            ended: (_, iswin) =>
              push('16.30', { iswin, topfloor: s.topfloor, donetime: tries.used, prizeitems: iswin ? floor.first4Com : [] }),
          });
          if (won) s.topfloor++;
          return undefined;
        }
        case 3: {
          if (!tries.canBuy) return Refused.count;
          // The price is taken before `buy` raises the count. If the player can't pay, his code is
          // passed on and `bought` stays as it was.
          const code = me.of(player).spend({ res: 2, cnt: tries.price });
          if (!code) tries.buy();
          return { code, parm1: tries.bought };
        }
        case 4:
          // The floor is checked first because `use` spends an attempt, and a refused floor must
          // not cost one.
          if (parm1 > s.topfloor || !floor) return void push('16.34', { thecode: Refused.floor });
          if (!tries.use()) return void push('16.34', { thecode: Refused.attempts });
          return void push('16.34', { daywipetime: tries.used, prizeitems: prize(floor.rwd4Com) });
        default: {
          // `targetindex` counts the claims and so points at the next target. With top floor 6,
          // the targets for 3 and 5 are granted, then 10 is refused. After all seven there is no
          // row left, which is refused as well.
          const target = rows(TplPracticeTowerRwd)[s.targetindex];
          if (!target || target.recommandFloor > s.topfloor) return void push('16.35', { thecode: Refused.target });
          return void push('16.35', { theindex: ++s.targetindex, prizeitems: prize(target.rwd) });
        }
      }
    },
  },
}));
/**
 * Six floors passed leave floors to sweep, a next one to fight and two targets to claim.
 */
export const sampleTower = ({ me }: Player) => void set(me.of(trialTower), { topfloor: 6 });
