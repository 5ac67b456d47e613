// Sealed heroes on the stand-in server.
import { TblOperTip } from '#gen/tables';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Keys join a command with the code its handler returns: 28.181 answering 1 goes with 28.181.1.
 */
const SAID = { '28.181.0': '解封成功', '28.181.1': '没有这么多封印的英雄', '28.182.0': '封印成功', '28.182.1': '该英雄无法封印' };
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

/**
 * Pushes the whole list rather than a change, one entry for each kind.
 */
const tell = (sealed: ReadonlyMap<number, number>, me: Me) =>
  me.push('28.183', { cards: [...sealed].map(([itemid, itemcount]) => ({ itemid, itemcount })) });

export const sealServer = stand(() => ({
  /** How many there are, by the hero's row. */
  state: new Map<number, number>(),
  enter: tell,
  on: {
    '28.181'({ cardonlyid: card, number }, sealed, _, me) {
      const left = (sealed.get(card) ?? 0) - number;
      // Checked before anything changes: with 2 sealed, asking for 3 leaves -1 and is refused.
      if (number < 1 || left < 0) return 1;
      // A kind that falls to zero is deleted, so later lists do not name it.
      if (left) sealed.set(card, left);
      else sealed.delete(card);
      for (let n = 0; n < number; n++) me.of(player).recruit(card);
      return 0;
    },
    '28.182'({ cardonlyid }, sealed, _, me) {
      const p = me.of(player);
      const hero = p.hero(cardonlyid);
      if (!hero || (hero.lev ?? 1) > 1 || hero.insqua || me.holds(cardonlyid)) return 1;
      // The request names one hero, but the count is kept by his kind.
      sealed.set(hero.cardid, 1 + (sealed.get(hero.cardid) ?? 0));
      p.dismiss([cardonlyid]);
      tell(sealed, me);
      return 0;
    },
  },
}));
