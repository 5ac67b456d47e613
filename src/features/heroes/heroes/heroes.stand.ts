// Heroes on the stand-in server: locks, and room for more of them.
import { TblCard, TblOperTip, TplCardBag, TplCardStar } from '#gen/tables';
import { nextGrade, nextLevels, priceOf, ResTypeEm, row } from '#kit';
import { stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

const ROOM = 200;
sample(TblOperTip, { id: '3.56.0', desc: '升星成功' }, { id: '3.32.0', desc: '0' });
sample(TplCardBag, ...upTo(20).map((id) => ({ id, grid: 10, cost: 100 * id })));
const roomFor = (bought: number) => ROOM + 10 * bought;

export const heroServer = stand(() => ({
  state: { locked: [] as number[], bought: 0 },
  holds: (hero, { locked }) => locked.includes(hero),
  sync: { '3.123': ({ locked }) => ({ alllockedcards: locked }) },
  on: {
    '3.36'(_, s, push, me) {
      const next = row(TplCardBag, { id: s.bought + 1 }),
        thecode = next ? me.of(player).spend({ res: ResTypeEm.RTE_YB, cnt: next.cost }) : 1;
      if (!thecode) s.bought++;
      push('3.37', { thecode, finalbuytime: s.bought, finalherobagsize: roomFor(s.bought) });
    },
    '3.32'({ heroOnlyId }, _, __, me) {
      const p = me.of(player),
        hero = p.heroes.find((h) => h.cardonlyid === heroOnlyId);
      if (!hero) return 1;
      const { cardid, lev: Lev = 1, insqua: GLev = 0, task: Task = 0 } = hero,
        rising = { CardID: cardid, Star: row(TblCard, { id: cardid })?.star ?? 0, Lev, GLev, Task },
        grade = nextGrade(rising),
        { costWealth, costItem } = grade ?? {};
      if (grade) {
        const lacking = p.spend(
          { wealth: costWealth?.type ?? 0, cnt: costWealth?.value ?? 0 },
          { id: costItem?.id ?? 0, cnt: costItem?.cnt ?? 0 },
        );
        if (!lacking) p.grow(hero, { insqua: grade.id });
        return lacking;
      }
      const { count, price } = nextLevels(rising, (sum) => !p.lacks(...resources(sum)));
      if (!count) return 1;
      p.spend(...resources(price));
      p.grow(hero, { lev: Lev + count });
      return 0;
    },
    '3.56'({ HeroOnlyId, ...given }, _, __, me) {
      const p = me.of(player),
        hero = p.heroes.find((h) => h.cardonlyid === HeroOnlyId),
        next = row(TplCardStar, hero?.cardid ?? 0);
      if (!hero || !next?.newID) return 1;
      const refused = p.useUp(priceOf(next.cost1, next.cost2), given, HeroOnlyId, ...next.srcCost);
      if (!refused) p.grow(hero, { cardid: next.newID });
      return refused;
    },
    '3.122'({ opttype, param1 }, s) {
      const others = s.locked.filter((id) => id !== param1);
      s.locked = opttype ? others : [...others, param1];
      return { parm1: opttype, parm2: param1 };
    },
  },
}));
