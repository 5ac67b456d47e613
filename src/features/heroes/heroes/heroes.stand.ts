// Heroes on the stand-in server: locks, and room for more of them.
import { TblCard, TblOperTip, TplCardBag, TplCardStar } from '#gen/tables';
import { EntityCard, GlobalID, getBackItems, nextGrade, nextLevels, priceOf, ResTypeEm, row, WealthDefine } from '#kit';
import { chat } from '#stand/chat';
import { type Hero, stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { sample, upTo } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { crystal, standsIn } from '../../summoning/crystal/crystal.stand.ts';

/**
 * Raising a star answers with this code on success instead of 0 or undefined, which is why the row
 * 3.56.11 exists below.
 */
const RISEN = 11;
const SHARE = 2;
sample(
  TblOperTip,
  { id: '3.56.1', desc: '材料不足' },
  { id: '3.56.11', desc: '升星成功' },
  { id: '3.32.0', desc: '0' },
  { id: '3.129.1', desc: '该英雄暂时无法重生' },
  { id: '3.187.1', desc: '该英雄无法分解' },
);
sample(TplCardBag, ...upTo(20).map((id) => ({ id, grid: 10, cost: 100 * id })));
/**
 * A hero without lev or insqua counts as level 1 and grade 0. The result depends on the values he
 * has at the time of the call.
 */
const grownOf = ({ cardid, lev = 1, insqua = 0 }: Hero) => getBackItems(new EntityCard({ cardid, lev, insqua }), ['grade', 'level']);

export const heroServer = stand(() => ({
  state: { locked: [] as number[], reborn: 0 },
  // The count is kept twice, here for the check and in the player's wealth for the client, so both
  // go back to 0 together.
  day(s, me) {
    s.reborn = 0;
    me.of(player).set(WealthDefine.WT_CARDREBONE, 0);
  },
  holds: (hero, { locked }) => locked.includes(hero),
  sync: { '3.123': ({ locked }) => ({ alllockedcards: locked }) },
  on: {
    '3.36'(_, __, push, me) {
      const p = me.of(player);
      const next = row(TplCardBag, { id: p.placesBought + 1 });
      // A spend that succeeds gives 0. With no further row the code is 1 and nothing is paid. The
      // first purchase costs 100 and the second 200.
      const thecode = next ? p.spend({ res: ResTypeEm.RTE_YB, cnt: next.cost }) : 1;
      if (next && !thecode) p.placesBought++;
      push('3.37', { thecode, finalbuytime: p.placesBought, finalherobagsize: p.heroPlaces });
    },
    '3.32'({ heroOnlyId }, _, __, me) {
      const p = me.of(player);
      const hero = p.hero(heroOnlyId);
      if (!hero) return 1;
      const { cardid, lev: Lev = 1, insqua: GLev = 0, task: Task = 0 } = hero;
      const rising = { CardID: cardid, Star: row(TblCard, { id: cardid })?.star ?? 0, Lev, GLev, Task };
      const grade = nextGrade(rising);
      const { costWealth, costItem } = grade ?? {};
      // A grade that is due goes before levels: he gets either the grade or levels from one
      // request, not both.
      if (grade) {
        const lacking = p.spend(
          { wealth: costWealth?.type ?? 0, cnt: costWealth?.value ?? 0 },
          { id: costItem?.id ?? 0, cnt: costItem?.cnt ?? 0 },
        );
        if (!lacking) p.grow(hero, { insqua: grade.id });
        return lacking;
      }
      // The test in the callback stops at the highest sum that can be paid, so the spend below
      // needs no check of its own.
      const { count, price } = nextLevels(rising, (sum) => !p.lacks(...resources(sum)));
      if (!count) return 1;
      p.spend(...resources(price));
      p.grow(hero, { lev: Lev + count });
      return 0;
    },
    '3.56'({ HeroOnlyId, ...given }, _, __, me) {
      const p = me.of(player);
      const hero = p.hero(HeroOnlyId);
      const next = row(TplCardStar, hero?.cardid ?? 0);
      if (!hero || !next?.newID) return 1;
      const refused = p.useUp(priceOf(next.cost1, next.cost2), given, HeroOnlyId, ...next.srcCost);
      // Only the card changes, and only once the price has been taken. He stays the same hero
      // under the same id.
      if (!refused) p.grow(hero, { cardid: next.newID });
      return { code: refused || RISEN, parm1: next.id };
    },
    '3.129'({ cardonlyid }, s, _, me) {
      const p = me.of(player);
      const hero = p.hero(cardonlyid);
      const lev = hero?.lev ?? 1;
      const cost = lev < GlobalID.getVal(291) ? 0 : GlobalID.getVal(292);
      if (!hero || lev <= 1 || s.reborn >= GlobalID.getVal(290) || standsIn(me.of(crystal), cardonlyid)) return 1;
      // Worked out before grow puts him back to level 1, since the returns come from his level and
      // grade.
      const returned = grownOf(hero);
      const lacking = p.spend({ res: ResTypeEm.RTE_YB, cnt: cost });
      // Leaving here keeps the day's count, his level and the bag as they were.
      if (lacking) return lacking;
      p.set(WealthDefine.WT_CARDREBONE, ++s.reborn);
      p.grow(hero, { lev: 1, insqua: 0 });
      for (const take of p.rebirths) take(hero);
      p.win(...returned);
      return undefined;
    },
    '3.187'({ cardonlyid }, _, __, me) {
      const p = me.of(player);
      const hero = p.hero(cardonlyid);
      const { resolveItem } = row(TblCard, { id: hero?.cardid ?? 0 }) ?? {};
      if (!hero || !resolveItem || me.holds(cardonlyid)) return 1;
      // The hero was looked up beforehand, so his returns can still be worked out after he has
      // left.
      p.dismiss([cardonlyid]);
      p.win(resolveItem, ...grownOf(hero));
      return undefined;
    },
    '3.122'({ opttype, param1, param2 }, s, _, me) {
      const shared = opttype === SHARE && me.of(player).hero(param1);
      const words = shared && `分享英雄：${row(TblCard, shared.cardid)?.name}`;
      if (words) me.of(chat).say(me.of(people).self, param2, words, { chatspecialtype: 1, i64parm1: me.who.onlyId, i32parm1: param1 });
      // Taking the id out first means that locking twice leaves it in the list once: with [5]
      // locked, locking 5 gives [5] and unlocking gives []. Sharing leaves the list alone.
      const others = s.locked.filter((id) => id !== param1);
      if (opttype < 2) s.locked = opttype ? others : [...others, param1];
      return { parm1: opttype, parm2: param1 };
    },
  },
}));
