// Taking heroes back on the stand-in server, by the rules of the event.
import { TblCard, TblItem, TblQuanju } from '#gen/tables';
import { row, rows, set } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { cardOf, player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { sellPacks } from '#stand/sales';
import { returnsOf, ruleOf } from './returned.ts';

const TOKEN = 206_039;
const PACK = 9950;
const EVENT = 1;
/** What the answer calls a hero who was given back here, and not in the palace: that one counts its own. */
const ELSEWHERE = 1;
const STAR = 5;
const FREE = 3;
sample(TblItem, thing({ id: TOKEN, name: '回退令', quality: 3, type: 21, useFor: '在英雄回退活动中使用' }));
// With these values a hero falls to level 1 and gets back the whole cost of his levels, 10,000 of
// 10,000. The free count stands in `strValue`, where the panel reads it.
sample(TblQuanju, { id: 313, value: 1 }, { id: 314, value: STAR }, { id: 315, value: 10_000 }, { id: 576, value: 0, strValue: FREE });
sellPacks({ id: PACK, money: 30, limitCnt: 3, rwd: `${TOKEN}_3` });
// A line with a type is a pack for currency, 100 of item 2. The line of type 0 only names the pack
// for money, so it has neither price nor claim.
hold(
  { mainID: 420, type: 4, subType: 29, name: '英雄回退', btnRes: '将星.png', rankID: 6 },
  [
    { type: 1, param1: 2, param2: 100, limitCnt: 3, rwd0: `${TOKEN}:1`, desc: '400108:1|701013:1|701001:1' },
    { type: 0, bgRes: PACK },
  ],
  { price: ({ type, param1: res, param2: cnt }) => (type ? { res, cnt } : undefined), reached: ({ type }) => type > 0, daily: true },
);
export const refunds = stand<{ free: number }>((me) => {
  const state = { free: 0 };
  me.of(events);
  // A function, so that the count is read when the facts are told and not when the feature is set
  // up.
  me.of(player).facts.push(() => ({ rollbackfreecountxs: state.free }));
  return {
    state,
    on: {
      '3.130': ({ cardonlyid, rollbacktype }, s, push) => {
        const p = me.of(player);
        const hero = p.hero(cardonlyid);
        const { sign = 0, isFreeRecovery = 0 } = row(TblCard, hero?.cardid ?? 0) ?? {};
        const card = hero && cardOf(hero);
        const rule = card && ruleOf(card);
        // Other kinds of rollback are left unanswered before anything is checked or paid.
        if (rollbacktype !== EVENT) return undefined;
        // Refused before any payment: an unknown hero, one whose star has no rule, or one who is
        // held.
        if (!card || !rule || me.holds(cardonlyid)) return 1;
        const free = isFreeRecovery > 0 && s.free < FREE;
        // What `spend` reports as lacking becomes the answer. This comes before the free count,
        // the hero and the bag are touched, so a refusal changes nothing.
        const lacking = free ? 0 : p.spend(...rule.needItem);
        if (lacking) return lacking;
        if (free) s.free++;
        // Reckoned before the hero is changed, from the star and level he still has.
        const returned = returnsOf(card);
        // He becomes the card of the same `sign` at star 5; if there is none, he keeps his card
        // and loses only his levels.
        set(hero, { cardid: rows(TblCard, { sign, star: STAR })[0]?.id ?? hero.cardid, lev: 1 });
        push('3.46', { cardinfo: hero });
        p.give(...returned);
        // Two lists side by side: the count at an index belongs to the id at the same index.
        const [deleteitems, erritems] = [returned.map(({ id }) => id), returned.map(({ cnt }) => cnt)];
        // The panel takes its new free count from the fifth parameter.
        return { parm1: hero.cardid, parm2: 1, parm3: ELSEWHERE, parm5: s.free, deleteitems, erritems };
      },
    },
  };
});
