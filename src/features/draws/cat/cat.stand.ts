// The lucky cat on the stand-in server: it always gives more than it takes.
import { FatCatTpl, TblOperTip } from '#gen/tables';
import { rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { Luck, won, wonByOthers } from '#stand/luck';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Winnings are paid out as resource 2, while the log names them by the item id 701002.
 */
const YB = 2;
const GOLD = 701_002;
const Refused = { none: 2 };
// Second row as an example: once 60 have been bought two pulls are allowed, and the second costs
// 60 and brings between 60 and 188.
sample(
  FatCatTpl,
  ...lines(
    'index term num neednum maxnum',
    `
    1 0 1 10 38
    2 60 2 60 188
    3 300 3 120 388
    4 980 4 300 888
    5 1980 5 600 1688
    6 3280 6 1000 2888
    7 6480 7 2000 5888
    8 10000 8 3000 8888`,
  ),
);
sample(TblOperTip, { id: `28.38.${Refused.none}`, desc: '招财次数不足，充值可获得次数' });
hold({ mainID: 4801, type: 48, subType: 1, name: '招财猫' }, [], { days: 3 });

export const cat = stand((me) => {
  const p = me.of(player);
  // What was paid before this state was set up does not count towards the tiers.
  const before = p.paid;
  const bought = () => p.paid - before;
  const luck = new Luck();
  const s = { pulls: 0, log: [] as ReturnType<typeof won>[] };
  me.of(events);
  return {
    state: s,
    sync: { '28.39': () => ({ playedcount: s.pulls, rechargeyb: bought() }) },
    on: {
      '28.38': () => {
        const tiers = rows(FatCatTpl);
        // The number of pulls made is also the index of the next row; after the eighth pull there
        // is no row, and the request is refused.
        const pull = tiers[s.pulls];
        // With 300 bought, the last row reached is the third, so three pulls are allowed in all
        // and a fourth is refused.
        const allowed = tiers.findLast(({ term }) => bought() >= Number(term))?.num ?? 1;
        if (!pull || s.pulls >= allowed) return Refused.none;
        const lacking = p.spend({ res: YB, cnt: pull.neednum });
        if (lacking) return lacking;
        // Luck runs from the price up to the maximum: in the first row a value of 0.5 gives 10 +
        // 0.5 * 28 = 24.
        const cnt = Math.round(pull.neednum + luck.next() * (pull.maxnum - pull.neednum));
        s.pulls++;
        s.log.push(won(me, { id: GOLD, cnt }));
        p.give({ res: YB, cnt });
        return { parm1: cnt };
      },
      '28.40': (_, __, push) =>
        push('28.40', {
          mylogs: s.log,
          svrlogs: [
            ...s.log,
            ...wonByOthers(
              me,
              [188, 388, 888, 38].map((cnt) => ({ id: GOLD, cnt })),
            ),
          ],
        }),
    },
  };
});
