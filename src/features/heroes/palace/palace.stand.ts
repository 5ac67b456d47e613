// Sacrifice on the stand-in server.
import { TblCard, TblOperTip, TplCardTran } from '#gen/tables';
import { GlobalID, priceOf, row } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { cardOf, player } from '#stand/player';
import { copiesFor, targetsOf } from './ManagerCardTrans.ts';
import { returnsOf } from './returns.ts';

/**
 * Must match the last part of the id 3.79.2 below, which holds the words for this result.
 */
const REFUSED = 2;
sample(TblOperTip, { id: '3.79.0', desc: '献祭成功' }, { id: '3.79.2', desc: '该英雄无法献祭' });

/** Copies and stones for a replacement, by star. */
sample(TplCardTran, ...[4, 5, 6, 7, 8].map((star) => ({ index: star, star, cardCnt: star < 6 ? 1 : 2, item: 20 * (star - 3) })));
sample(TblOperTip, { id: '2.128.0', desc: '置换成功' }, { id: '2.128.1', desc: '该英雄无法置换' });
/**
 * Number of a global value; the id of the stone item is read from there.
 */
const STONE = 511;

/**
 * Keeps no state of its own: heroes and items belong to the player, whom both handlers change.
 */
export const palaceServer = stand(() => ({
  state: {},
  on: {
    '3.79'({ cardonlyid }, _, __, me) {
      const p = me.of(player);
      const heroes = p.heroes.filter((hero) => cardonlyid.includes(hero.cardonlyid));
      // An unknown id, or one given twice, finds fewer heroes than were asked for. One hero who
      // may not go refuses the whole request, before anything is changed.
      if (heroes.length < cardonlyid.length || heroes.some((h) => me.holds(h.cardonlyid) || !row(TblCard, h.cardid)?.canBack))
        return REFUSED;
      p.dismiss(cardonlyid);
      // Uses the same reckoning as the preview, on the heroes gathered before they were dismissed.
      p.win(...returnsOf(heroes.map(cardOf)));
      return 0;
    },
    '2.127'({ srconlyid, itemcards }, _, __, me) {
      const p = me.of(player);
      const hero = p.hero(srconlyid);
      const given = p.heroes.filter(({ cardonlyid }) => itemcards.includes(cardonlyid));
      const card = hero && cardOf(hero);
      // The request does not name the target: the sign of the first copy given tells who the hero
      // is to become.
      const target = card && targetsOf(card).find(({ Sign }) => Sign === row(TblCard, { id: given[0]?.cardid ?? 0 })?.sign);
      const rule = card && row(TplCardTran, { star: card.Star });
      if (!hero || !card || !target || !rule || me.holds(srconlyid)) return 1;
      const copy = row(TblCard, { sign: target.Sign })?.id ?? 0;
      const refused = p.useUp(
        priceOf([{ id: copy, cnt: copiesFor(card) }], []),
        { Parm1OnlyId: itemcards, Parm2OnlyId: [], Parm2Item: [] },
        srconlyid,
        { id: GlobalID.getVal(STONE), cnt: rule.item },
      );
      // Must return before grow, so that a price not paid leaves the hero as he was.
      if (refused) return refused;
      // Just the card changes, which is why he keeps his level.
      p.grow(hero, { cardid: target.CardID });
      // The old hero comes back as an item, one for each copy given.
      p.give({ id: Number(row(TblCard, { sign: card.Sign })?.actID), cnt: itemcards.length });
      return 0;
    },
  },
}));
