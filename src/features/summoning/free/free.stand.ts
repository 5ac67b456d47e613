// Five rounds of four sets on the stand-in server.
import { FreeSummontpl, TblOperTip } from '#gen/tables';
import { row } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES, heroId, heroItem } from '#stand/rows/heroes';

const OPTIONS = 4;
const ROUNDS = 5;
const REFUSED = 1;
sample(
  FreeSummontpl,
  ...upTo(ROUNDS * OPTIONS).map((index) => {
    // Indexes 1 to 4 belong to round 1, 5 to 8 to round 2; the level rises from 40 in round 2 to
    // 70 in round 5.
    const round = Math.ceil(index / OPTIONS);
    const [stage, level] = round === 1 ? [10, 10] : [40, 20 + 10 * round]; // a later set never comes before this stage
    return {
      index,
      showType: round,
      stage,
      level,
      name: `通关第${stage}关且达到${level}级后可领取`,
      desc: `通关第#${stage}#关且达到#${level}#级后可领取一组`,
    };
  }),
);
for (const cmd of ['3.134', '3.136']) sample(TblOperTip, { id: `${cmd}.${REFUSED}`, desc: '现在无法招募' });

/** A great one, three good ones, and six who carry the flags. */
const SET = [5, 4, 4, 4, 3, 3, 3, 3, 3, 3];
const found = (star: number) => HEROES.filter(({ born, camp }) => born === star && camp < 4);
/**
 * taken counts finished rounds, and the screen adds 1 to get the current one; sets holds what was
 * drawn in this round.
 */
export const freeSummon = stand<{ taken: number; sets: Map<number, number[]> }>(() => ({
  state: { taken: 0, sets: new Map() },
  sync: { '3.132': ({ taken, sets }) => ({ ngotround: taken, cards: [...sets].map(([nindex, cards]) => ({ nindex, cards })) }) },
  on: {
    '3.133': ({ nindex }, s, push) => {
      // With taken 0 just indexes 1 to 4 pass. After the fifth round no row has showType 6, so
      // each draw is refused.
      if (row(FreeSummontpl, nindex)?.showType !== s.taken + 1) return push('3.134', { thecode: REFUSED });
      const set = SET.map((star, n) => {
        // Drawing an index again gives the same ten. Set 2 with seven heroes of a star starts at 6
        // and wraps to 0 for the next place.
        const all = found(star);
        return heroItem(heroId(all[(nindex * 3 + n) % all.length]!.sign, star));
      });
      s.sets.set(nindex, set);
      return push('3.134', { gotcards: set });
    },
    '3.135': ({ nindex }, s, push, me) => {
      const gotcards = s.sets.get(nindex);
      if (!gotcards) return push('3.136', { thecode: REFUSED });
      me.of(player).give(...gotcards.map((id) => ({ id, cnt: 1 })));
      // Taking one set ends the round: the others are lost, and a repeated ask finds no set and is
      // refused.
      s.taken++;
      s.sets.clear();
      return push('3.136', { gotcards, nindex });
    },
  },
}));
