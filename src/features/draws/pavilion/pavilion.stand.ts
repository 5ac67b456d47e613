// The treasure pavilion on the stand-in server: who wins the grand prize of a floor goes on to the next.
import { TplActivitySub, TplCBG, TplChoiceness, TplReCharge } from '#gen/tables';
import { ActionID, type IdCount, rows } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { Luck } from '#stand/luck';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';

/**
 * The five tabs are five activities, from this id up to EVENT + 4.
 */
const EVENT = 4901;
const SPADE = 400_118;
const FLOORS = 5;
const ROUNDS = 3;
const YB = 2;
const Refused = { over: 5 };
const BUNDLE = 9690;
const SALE = 9760;
const PACKS = [9691, 9692];
/**
 * One for each floor, so there must be as many as FLOORS.
 */
const GRAND = ['400107_100', '207015_10', '701002_500', '207012_10', '207012_30'];
const COMMON = ['701001_20000', '400101_5', '400102_3', '701013_8000', '400107_10', '701002_30'];
sample(TplReCharge, ...upTo(FLOORS).map((n) => ({ id: BUNDLE + 100 + n, name: '一键探宝', needMoney: 648 })));
// Floor n costs n spades a draw, and only the top floor is for sale whole, as 9795. The grand
// prize has to come first, since place 0 is what opens the next floor. The other three are
// neighbours in COMMON, so they differ: floor 1 of round 1 takes places 3, 4 and 5.
sample(
  TplCBG,
  ...upTo(ROUNDS).flatMap((turn) =>
    upTo(FLOORS).map((floor) => ({
      index: 10 * turn + floor,
      periods: 1,
      turn,
      floor,
      coin: `${SPADE}_${floor}`,
      bale: floor === FLOORS ? BUNDLE + 100 + floor : 0,
      rwds: [GRAND[floor - 1], ...upTo(3).map((n) => COMMON[(floor + n + turn) % COMMON.length])].join('|'),
    })),
  ),
);
/**
 * The order counts: progress finds the deed of a line by its subID less 1.
 */
const TASKS = [
  { bgRes: ActionID.FID_Chouka, deed: Deed.Recruit, param2: 10, desc: '招募10次' },
  { bgRes: ActionID.FID_JingjiChang, deed: Deed.Arena, param2: 3, desc: '竞技场挑战3次' },
  { deed: Deed.Day, param2: 2, desc: '登录2天' },
];
const event = { type: 49, btnRes: '宝箱.png', desc: '消耗探宝铲逐层探宝，探得极品奖励即可进入下一层。' };
const progress = ({ subID }: TplActivitySub, me: Me) => me.of(deeds).ever(TASKS[subID - 1]?.deed ?? 0);
// param3 is the period by which the hunt finds its floors, and must match periods in TplCBG.
hold({ ...event, mainID: EVENT, subType: 121, name: '探宝', rankID: 1 }, [{ param3: 1 }], { reached: () => false });
hold(
  { ...event, mainID: EVENT + 1, subType: 122, name: '探宝目标', rankID: 2, btnRes: '旗帜.png' },
  // the luckiest has won it all after one draw for each floor
  [5, 8, 12, ROUNDS * FLOORS].map((param1, n) => ({ param1, limitCnt: 1, rwd0: `${SPADE}:${n + 1}|701002:${20 * param1}` })),
  { count: (me) => me.of(pavilion).draws },
);
// The deed is taken out of the line here and found again through progress. The tasks give 2, 4 and
// 6 spades.
hold(
  { ...event, mainID: EVENT + 2, subType: 125, name: '探宝任务', rankID: 3, btnRes: '卷轴.png' },
  TASKS.map(({ deed: _, ...task }, n) => ({ ...task, limitCnt: 1, rwd0: `${SPADE}:${2 * (n + 1)}` })),
  { reached: (line, me) => progress(line, me) >= line.param2 },
);
sellPacks(...PACKS.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, rwd: `${SPADE}_${15 * (n + 1)}|701002_${300 * (n + 1)}` })));
// The first line has no param2, hence no price, and is free; the second costs 80 YB; the third
// only lists the recharge packs and is never reached itself.
hold(
  { ...event, mainID: EVENT + 3, subType: 124, name: '探宝商店', rankID: 4, btnRes: '元宝.png' },
  [
    { type: 1, limitCnt: 1, rwd0: `${SPADE}:1` },
    { type: 1, param1: YB, param2: 80, limitCnt: 10, rwd0: `${SPADE}:1` },
    { type: 2, desc: PACKS.join('|') },
  ],
  { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ type }) => type === 1, asValue: true },
);
/**
 * The packs hold 3, 12 and 27 spades and cost 104 together, against 88 for the bundle.
 */
const SELECTION = [6, 30, 68].map((nowPrice, n) => ({
  index: SALE + n,
  rechargeid: SALE + n,
  nowPrice,
  limit: 1,
  type: 1,
  day: 1,
  name: `探宝精选${n + 1}`,
  desc: '探宝所需，超值特惠',
  rwd: `${SPADE}_${3 * (n + 1) ** 2}|701002_${10 * nowPrice}`,
}));
const ALL = { index: SALE + 9, rechargeid: SALE + 9, nowPrice: 88, limit: 1, type: 1, day: 1, name: '探宝精选' };
sample(TplChoiceness, ...SELECTION, { ...ALL, contain: SELECTION.map(({ index }) => index).join('|') });
sample(TplReCharge, ...[...SELECTION, ALL].map(({ rechargeid, name, nowPrice }) => ({ id: rechargeid, name, needMoney: nowPrice })));
// The ids of singles and bundle share one desc, which the sale tab splits again.
hold(
  { ...event, mainID: EVENT + 4, subType: 123, name: '探宝特惠', rankID: 5, btnRes: '红包.png' },
  [{ desc: [...SELECTION, ALL].map(({ rechargeid }) => rechargeid).join('|') }],
  { reached: () => false },
);

interface State {
  /**
   * Goes to ROUNDS + 1 when everything is won; no floor is found there, and further draws are
   * refused.
   */
  round: number;
  floor: number;
  /** By places, from 0. */
  won: number[];
  /**
   * Goes on counting through floors and rounds, as rise leaves it alone. A floor that is bought
   * adds nothing.
   */
  draws: number;
}
export const pavilion = stand<State>((me) => {
  const p = me.of(player);
  const luck = new Luck();
  const floorOf = ({ round, floor }: State) => rows(TplCBG, { periods: 1, turn: round, floor })[0];
  // Starts the next floor with nothing won; from floor 5 it leads to floor 1 of the next round.
  const rise = (s: State) => {
    Object.assign(s, s.floor < FLOORS ? { floor: s.floor + 1, won: [] } : { round: s.round + 1, floor: 1, won: [] });
  };
  me.of(events);
  // Places go out as bits counted from 1: won places 1 and 3 make 4 + 16 = 20.
  return {
    state: { round: 1, floor: 1, won: [], draws: 0 },
    sync: {
      '28.50': (s) => ({
        curround: s.round,
        curfloor: s.floor,
        totaldrawcount: s.draws,
        awardgotbit: s.won.reduce((bits, at) => bits | (1 << (at + 1)), 0),
      }),
      '28.51': () => ({
        taskinfos: rows(TplActivitySub, { mainID: EVENT + 2 }).map((line) => ({ hdsubid: line.subID, taskval: progress(line, me) })),
      }),
    },
    // Gives all prizes of the floor and moves on, provided that it is the current floor and
    // nothing was drawn from it yet.
    paid({ id }, _, s) {
      const floor = floorOf(s);
      if (floor?.bale === id && !s.won.length) {
        p.win(...floor.rwds);
        rise(s);
      }
    },
    on: {
      '28.49': (_, s) => {
        const floor = floorOf(s);
        if (!floor) return Refused.over;
        // A shortage is answered before anything is changed, so a refused draw leaves floor and
        // prizes as they were.
        const lacking = floor.coin ? p.spend(floor.coin) : 0;
        if (lacking) return lacking;
        // Only what is left takes part. On a full floor the grand prize weighs 10 of 100; once it
        // is alone it is bound to come.
        const left = floor.rwds.map((item, at) => ({ item, at, weight: at ? 30 : 10 })).filter(({ at }) => !s.won.includes(at));
        const { item, at } = luck.pick(left);
        // Noted before rise, which puts an empty list in its place; the other way round, place 0
        // would count as won on the new floor.
        s.won.push(at);
        s.draws++;
        if (!at) rise(s);
        p.give(item);
        // The place goes out counted from 1, and the client takes 1 off again.
        return { parm1: at + 1, items: [{ itemid: item.id, itemcount: item.cnt }] };
      },
    },
  };
});
/**
 * Sixty cover one round at its worst: four draws on each floor, at 1 to 5 spades, make 4 * 15.
 */
export const sampleSpades = (p: { give(item: IdCount): void }) => p.give({ id: SPADE, cnt: 60 });
