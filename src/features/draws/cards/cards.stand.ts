// The board of cards on the stand-in server.
import { TblItem, TblOperTip, TplOptionFanPai } from '#gen/tables';
import { type IdCount, row, rows, set } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { sellPacks } from '#stand/sales';

const EVENT = 3701;
const MAGIC = 430_121;
const TURNS = 5;
const CARDS = 35;
const PACKS = [9785, 9786];
const COMMON = [701001, 400101, 400102, 400103, 400106, 400107, 206001];
const GRAND = [207012, 400108, 206003, 701002];
/**
 * Any other optype is taken as the turning of a card.
 */
const Ask = { choose: 0, next: 2 };
const Code = { short: 1, none: 3, gone: 4, closed: 6, turned: 7 };
sample(TblItem, thing({ id: MAGIC, name: '翻牌令/令', type: 21, quality: 4, useFor: '在自选翻牌中翻开一张牌' }));
// In round 2 the grand prizes are 4 each of the first three and 1000 of the last; their third
// numbers, 2 to 5, say how often each can be won.
sample(
  TplOptionFanPai,
  ...upTo(TURNS).map((loop) => ({
    index: loop,
    loop,
    costItem: `${MAGIC}_1`,
    bigRwds: GRAND.map((id, n) => `${id}_${loop * (n === 3 ? 500 : 2)}_${2 + n}`).join('|'),
    normalRwds: upTo(CARDS - 1)
      .map((n) => {
        // As 3 and 7 share no divisor, seven n in a row bring all seven kinds; with n 1 in round 1
        // it is COMMON[4], three times.
        const id = COMMON[(n * 3 + loop) % COMMON.length]!;
        return `${id}_${id === 701001 ? 5000 * loop : 1 + ((n + loop) % 4)}`;
      })
      .join('|'),
  })),
);
const SAID = {
  [Code.short]: '翻牌令不足',
  [Code.none]: '没有该大奖',
  [Code.gone]: '该大奖已选完',
  [Code.closed]: '活动未开启',
  [Code.turned]: '这张牌已翻开',
};
sample(TblOperTip, ...Object.entries(SAID).map(([code, desc]) => ({ id: `28.120.${code}`, desc })));
sellPacks(...PACKS.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, rwd: `${MAGIC}_${15 * (n + 1)}|701002_${300 * (n + 1)}` })));
hold({ type: 37, mainID: EVENT, subType: 1, name: '自选翻牌' }, [{ type: 1, desc: PACKS.join('|') }], { reached: () => false, days: 5 });

interface Turned {
  index: number;
  prize: IdCount;
  /** Which of the common rewards it was. */
  from: number;
}
/**
 * taken counts wins by item id and lives on from round to round, while turned and grand belong to
 * one round.
 */
interface State {
  round: number;
  grand?: IdCount | undefined;
  turned: Turned[];
  taken: Map<number, number>;
}
export const cards = stand<State>((me) => {
  me.of(events);
  return {
    state: { round: 1, turned: [], taken: new Map() },
    sync: {
      '28.121': ({ round, grand, turned, taken }) => ({
        round,
        ...(grand && { bigprize: grand }),
        prizepool: turned.map(({ index, prize }) => ({ index, prize, round })),
        existprize: rows(TplOptionFanPai, { loop: round }).flatMap(({ bigRwds }) =>
          bigRwds.map((prize) => ({ prize, index: Number(prize.tplArgs?.[2] ?? 1) - (taken.get(prize.id) ?? 0), round })),
        ),
      }),
    },
    on: {
      '28.120'({ optype, bigprize, index }, s, push) {
        const p = me.of(player);
        const tpl = row(TplOptionFanPai, { loop: s.round });
        // Compared by id and count, as the stored prizes are copies without tplArgs.
        const found = s.turned.some(({ prize }) => prize.id === s.grand?.id && prize.cnt === s.grand.cnt);
        const answer = (errcode: number, lotteryret?: IdCount) =>
          push('28.120', {
            optype,
            errcode,
            index,
            ...(bigprize && { bigprize }),
            ...(lotteryret && { lotteryret: lotteryret }),
          });
        if (!tpl) return answer(Code.closed);
        if (optype === Ask.choose) {
          // Prizes of earlier rounds stay on offer, those of later ones do not.
          const grand = rows(TplOptionFanPai)
            .filter(({ loop }) => loop <= s.round)
            .flatMap(({ bigRwds }) => bigRwds)
            .find(({ id, cnt }) => id === bigprize?.itemid && cnt === bigprize.itemcount);
          if (!grand || found) return answer(Code.none);
          // What was won counts, not what was chosen, so changing one's mind uses nothing up.
          if ((s.taken.get(grand.id) ?? 0) >= Number(grand.tplArgs?.[2] ?? 1)) return answer(Code.gone);
          s.grand = { id: grand.id, cnt: grand.cnt };
          return answer(0);
        }
        if (optype === Ask.next) {
          if (!found) return answer(Code.none);
          // After round 5 the same round is dealt again, with an empty board and no grand prize
          // chosen.
          set(s, { round: Math.min(TURNS, s.round + 1), grand: undefined, turned: [] });
          return answer(0);
        }
        if (!s.grand || found) return answer(Code.none);
        // Checked before the spending below, so a place already open costs nothing.
        if (s.turned.some((one) => one.index === index)) return answer(Code.turned);
        if (tpl.costItem && p.spend(tpl.costItem)) return answer(Code.short);
        // the sooner, the luckier; the last card has it for certain
        const wins = Math.random() * (CARDS - s.turned.length) < 1;
        // Told apart by position, since the same item stands among the common rewards several
        // times. There are 34 of them: with 34 cards turned and no grand prize, the 35th is sure
        // to win, so an empty left is not drawn from.
        const left = tpl.normalRwds.filter((_, n) => !s.turned.some((one) => one.from === n));
        const prize = wins ? s.grand : left[Math.floor(Math.random() * left.length)]!;
        // indexOf works by identity, as left holds the objects of normalRwds. The grand prize gets
        // -1, which is no position and so takes no common reward away.
        s.turned.push({ index, prize: { id: prize.id, cnt: prize.cnt }, from: wins ? -1 : tpl.normalRwds.indexOf(prize) });
        if (wins) s.taken.set(prize.id, (s.taken.get(prize.id) ?? 0) + 1);
        p.give(prize);
        return answer(0, prize);
      },
    },
  };
});
