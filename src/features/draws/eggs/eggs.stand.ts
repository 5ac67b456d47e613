// Golden and coloured eggs on the stand-in server: the higher the floor, the dearer a smash and the better what it finds.
import { ColorEggEXE, GoldEggEXE, TblOperTip, TblQuanju } from '#gen/tables';
import { type IdCount, rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { Luck, won, wonByOthers } from '#stand/luck';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';

const EVENT = 5301;
const HAMMER = 400_119;
const POINTS = 70;
const YB = 2;
/**
 * These codes go out in message 2.6 for both boards and pick the text 28.162.code from TblOperTip.
 * Code 3, a smash that worked, has no text there.
 */
const Code = { wrongFloor: 1, smashed: 2, done: 3, none: 4, short: 5, empty: 6, taken: 7 };
/** From the fifth floor down, as the board shows them: what is in the eggs, with its chance in hundredths of a percent. */
const FLOORS = [
  [5, 3, '207012_20_3000|701002_1000_4000|400107_300_3000'],
  [4, 4, '207012_8_2500|701002_400_4000|400106_30_3500'],
  [3, 4, '207012_3_2500|701002_150_3500|400103_5_4000'],
  [2, 5, '207015_3_3000|701002_60_3000|400102_8_4000'],
  [1, 5, '701001_50000_4000|400101_10_3500|400107_20_2500'],
] as const;
/**
 * A golden smash costs as many hammers as its floor number, so all five take 1 + 2 + 3 + 4 + 5 =
 * 15.
 */
const stage = FLOORS.map(([floor, eggNum, probability], n) => ({ index: n + 1, stage: 1, floor, costNum: floor, eggNum, probability }));
const PACKS = [9641, 9642];
sample(GoldEggEXE, ...stage);
// Each coloured floor costs one hammer more than the golden one, 20 for the whole board.
sample(ColorEggEXE, ...stage.map((row) => ({ ...row, costNum: row.costNum + 1 })));
// The board looks up under this id which item is its hammer, so the row must name the same item
// that smash spends.
sample(TblQuanju, { id: 787, value: HAMMER });
sample(
  TblOperTip,
  ...Object.entries({
    1: '请从下往上逐层砸蛋',
    2: '本层已砸开一枚',
    4: '没有这枚蛋',
    5: '金锤不足',
    6: '还没有砸开任何蛋',
    7: '奖励已取走',
  }).map(([code, desc]) => ({ id: `28.162.${code}`, desc })),
);
// The two packs cost 30 and 98 and bring 15 and 30 hammers.
sellPacks(...PACKS.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, rwd: `${HAMMER}_${15 * (n + 1)}|701002_${300 * (n + 1)}` })));
const event = { type: 53, name: '砸金蛋' };
hold({ ...event, mainID: EVENT, subType: 1 }, [{ param3: 1 }], { reached: () => false, days: 5 });
// In the shop param1 is the price and param3 the resource it is paid in, here the points that
// smashing earns.
hold(
  { ...event, mainID: EVENT + 1, subType: 2, name: '砸蛋积分商店' },
  [
    { param1: 300, param3: POINTS, limitCnt: 2, rwd0: '207012:10' },
    { param1: 50, param3: POINTS, limitCnt: 10, rwd0: '400107:50' },
    { param1: 20, param3: POINTS, limitCnt: 20, rwd0: '701001:50000' },
  ],
  { price: ({ param1: cnt, param3: res }) => ({ res, cnt }), days: 5, told: 'closed' },
);
// Three lines of different use: one hammer for 80, the ids of the packs, and a last one with 0.
// Only the first has a param2, so it alone has a price and counts as reached.
hold(
  { ...event, mainID: EVENT + 2, subType: 3, name: '砸蛋礼包' },
  [{ type: 1, param1: YB, param2: 80, limitCnt: 10, rwd0: `${HAMMER}:1` }, { desc: PACKS.join('|') }, { desc: '0' }],
  { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ param2 }) => param2 > 0, days: 5 },
);
hold({ ...event, mainID: EVENT + 3, subType: 4, name: '彩蛋' }, [{ param3: 1 }], { reached: () => false, days: 5 });

interface Found extends IdCount {
  level: number;
  pos: number;
}
export const eggs = stand((me) => {
  const p = me.of(player);
  const luck = new Luck();
  // Boards and logs are both indexed by board, 0 golden and 1 coloured. Taking the prizes empties
  // the board but leaves the log.
  const s = { smashed: 0, boards: [[], []] as Found[][], logs: [[], []] as ReturnType<typeof won>[][] };
  const told = (board: number) => (s.boards[board] ?? []).map(({ level, pos, id, cnt }) => ({ level, pos, itemid: id, itemcount: cnt }));
  me.of(events);
  const answer = (code: number) => me.push('2.6', { maincmd: 28, subcmd: 162, code });
  function smash(board: number, level: number, pos: number) {
    const found = s.boards[board]!;
    const floor = rows<GoldEggEXE, unknown>(board ? ColorEggEXE : GoldEggEXE, { floor: level })[0];
    // An opened floor would also fail the order check below, so it must be tested first for the
    // player to read the right reason.
    if (found.some((one) => one.level === level)) return Code.smashed;
    // Only the floor right above the last one passes, so the length of found is also the highest
    // opened floor.
    if (!floor || level !== found.length + 1) return Code.wrongFloor;
    if (pos < 0 || pos >= floor.eggNum) return Code.none;
    // Hammers are spent after the other checks, so a refused smash costs nothing.
    if (p.spend({ id: HAMMER, cnt: floor.costNum })) return Code.short;
    // The third number of each prize serves as its weight: 4000 is drawn twice as often as 2000.
    const { id, cnt } = luck.pick(floor.probability.map((prize) => ({ ...prize, weight: prize.tplArgs?.[2] ?? 0 })));
    found.push({ level, pos, id, cnt });
    s.logs[board]!.push(won(me, { id, cnt }));
    // Coloured eggs are not counted in the total that is told to the player.
    if (!board) s.smashed++;
    p.give({ res: POINTS, cnt: 10 * level });
    return Code.done;
  }
  /** Takes what was found, or of it what lay on one floor; the board begins anew. */
  function take(board: number, level?: number) {
    // Without a level the whole board is paid. With one, only that floor is, and the finds on the
    // others are lost when the board is emptied.
    const found = s.boards[board]!.filter((one) => level === undefined || one.level === level);
    if (!found.length) return Code.empty;
    s.boards[board] = [];
    p.win(...found.map(({ id, cnt }) => ({ id, cnt })));
    return Code.taken;
  }
  const log = (board: number) => {
    // The wins of others are made up from the prizes of the top three floors. A text such as
    // 207012_20_3000 gives id 207012 and count 20, and the chance is dropped.
    const prizes = FLOORS.slice(0, 3).flatMap(([, , text]) => text.split('|').map((one) => one.split('_').map(Number)));
    me.push('28.163', {
      mylogs: s.logs[board]!,
      svrlogs: [
        ...s.logs[board]!,
        ...wonByOthers(
          me,
          prizes.map(([id = 0, cnt = 0]) => ({ id, cnt })),
        ),
      ],
    });
  };
  return {
    state: s,
    sync: { '28.161': () => ({ items: told(0), ntotalsmash: s.smashed }) },
    on: {
      '28.160': ({ code, level, pos }) => answer(code ? take(0) : smash(0, level, pos)),
      '28.163': () => log(0),
      '28.179': ({ opt, level, pos }) => {
        if (opt === 2) return log(1);
        // Option 1 only asks how the board stands, 0 smashes and any other takes the chosen floor.
        // The board is pushed after a refusal too.
        if (opt !== 1) answer(opt ? take(1, level) : smash(1, level, pos));
        me.push('28.180', { items: told(1) });
      },
    },
  };
});
export const sampleHammers = (p: { give(item: IdCount): void }) => p.give({ id: HAMMER, cnt: 60 });
