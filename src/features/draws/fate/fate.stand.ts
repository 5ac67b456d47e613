// The fate treasure on the stand-in server: each draw fills the jackpot, which some prizes pay a part of.
import { FateTreaTpl } from '#gen/tables';
import { Parse2Itm, rows } from '#kit';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { Luck, won, wonByOthers } from '#stand/luck';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';

const EVENT = 4701;
const PHASE = 1;
const KEY = 430_000;
const YB = 2;
const [GOLD, SILVER] = [42, 44];
const ITEM = 1;
const SHARE = 2;
const FILLS = 20;
const PRIZES = lines(
  'type rwd probability',
  `
  1 701001_30000 900
  1 400101_5 900
  2 100_0 300
  1 207015_1 800
  1 400107_20 800
  1 701013_8000 800
  2 500_0 60
  1 400102_3 700
  1 701002_50 500
  1 207012_1 300
  2 100_0 300
  1 400106_2 700
  1 400108_2 500
  1 701001_80000 600
  2 1000_0 20
  1 207012_5 20`,
);
// Rows keep the order above and are numbered from 1; the index goes back in erritems, so moving a
// row changes what its number means. The probabilities add up to 8200, not 10,000: they serve as
// relative weights, so 900 is about 11 in 100.
sample(FateTreaTpl, ...PRIZES.map((prize, n) => ({ ...prize, index: n + 1, phase: PHASE })));
const PACKS = [9631, 9632];
sellPacks(...PACKS.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, rwd: `${KEY}_${10 * (n + 1)}|701002_${300 * (n + 1)}` })));
/**
 * Parts take the ids after the event's own, 4702 to 4704, and point back to it through ownerType.
 */
const part = (n: number, subType: number, name: string) => ({ mainID: EVENT + n, type: 47, subType, ownerType: EVENT, name });
hold({ mainID: EVENT, type: 47, subType: 1, name: '命运宝藏' }, [{ param3: PHASE }], { reached: () => false });
hold(
  part(1, 115, '累计奖励'),
  [10, 30, 50, 100].map((param1) => ({ param1, limitCnt: 1, rwd0: `701002:${5 * param1}|207012:${param1 / 10}` })),
  { count: (me: Me) => me.of(fate).draws },
);
hold(
  part(2, 116, '钥匙商店'),
  [
    { param1: 5, param3: GOLD, limitCnt: 2, rwd0: '207012:10' },
    { param1: 2, param3: GOLD, limitCnt: 5, rwd0: '400107:50' },
    { param1: 10, param3: SILVER, limitCnt: 10, rwd0: '400101:10' },
    { param1: 5, param3: SILVER, limitCnt: 20, rwd0: '701001:20000' },
  ],
  { price: ({ param1: cnt, param3: res }) => ({ res, cnt }), told: 'never' },
);
// The first line merely names the packs: it has no param2, so it gets no price and is not reached,
// while the other two sell keys.
hold(
  part(3, 117, '宝藏礼包'),
  [
    { desc: PACKS.join('|') },
    { type: 1, param1: YB, param2: 100, limitCnt: 10, rwd0: `${KEY}:1` },
    { type: 1, param1: YB, param2: 900, limitCnt: 2, rwd0: `${KEY}:10` },
  ],
  { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ param2 }) => param2 > 0, told: 'never' },
);

interface State {
  free: boolean;
  draws: number;
  pool: number;
  log: ReturnType<typeof won>[];
}
export const fate = stand<State>((me) => {
  const p = me.of(player);
  const luck = new Luck();
  me.of(events);
  return {
    state: { free: true, draws: 0, pool: 8800, log: [] },
    day(s) {
      s.free = true;
    },
    sync: { '28.36': (s) => ({ dailyfreeuse: Number(!s.free), totaldrawnum: s.draws, ybawardpool: s.pool }) },
    on: {
      '28.35': ({ drawcount }, s) => {
        // Ten at once are paid in full even while the free draw is unused, and leave it unused.
        const free = drawcount === 1 && s.free;
        const lacking = free ? 0 : p.spend({ id: KEY, cnt: drawcount });
        // A refusal goes back before the free draw, the jackpot or the log has changed.
        if (lacking) return lacking;
        if (free) s.free = false;
        const cells = rows(FateTreaTpl, { phase: PHASE }).map((cell) => ({ ...cell, weight: cell.probability }));
        const drawn = Array.from({ length: drawcount }, () => luck.pick(cells));
        const items = drawn.flatMap(({ type, rwd }) => {
          s.pool += FILLS;
          if (type !== SHARE) return Parse2Itm(rwd);
          // The fill comes first, so a draw also shares in its own 20. parseInt stops at the
          // underscore: 100_0 gives 100 ten-thousandths, and from 8800 that is 8820 * 100 /
          // 10,000, rounded down to 88, leaving 8732 for the next draw of the same batch.
          const cnt = Math.floor((s.pool * Number.parseInt(rwd, 10)) / 10_000);
          s.pool -= cnt;
          return { id: 701_002, cnt };
        });
        s.draws += drawcount;
        s.log.push(...items.map((item) => won(me, item)));
        // Silver comes with each draw, gold for every full ten: a single draw gives 0 gold, ten
        // give 1.
        p.give(...items, { res: SILVER, cnt: drawcount }, { res: GOLD, cnt: Math.floor(drawcount / 10) });
        return { items, erritems: drawn.map(({ index }) => index) };
      },
      '28.37': (_, s, push) => {
        // Items with a weight of 500 or less: four rows of the board, the last being 207012_5.
        // Jackpot shares are left out by their type.
        const rare = rows(FateTreaTpl, { phase: PHASE, type: ITEM }).filter(({ probability }) => probability <= 500);
        push('28.37', {
          mylogs: s.log,
          svrlogs: [
            ...s.log,
            ...wonByOthers(
              me,
              rare.flatMap(({ rwd }) => Parse2Itm(rwd)),
            ),
          ],
        });
      },
    },
  };
});
export const sampleFate = (p: { give(item: { id: number; cnt: number }): void }) => p.give({ id: KEY, cnt: 25 });
