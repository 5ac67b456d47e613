// Heroes whom others lend: a few of about the player's strength, and some who are too strong for him.
import { type Me, stand } from '#stand/feature';
import { people } from '#stand/people';
import { player, powerOf } from '#stand/player';

const OFFERS = 12;
/** So many of them are too strong for the player. */
const TOO_STRONG = 3;

export const support = stand((me: Me) => {
  const offers = () =>
    me
      .of(people)
      .near(OFFERS)
      .flatMap((owner) => (owner.heroes[0] ? { owner, hero: owner.heroes[0], power: powerOf(owner.heroes[0]) } : []));
  const tell = (s: { lent: number; hired: number }, fromType: number) =>
    me.push('10.35', {
      fromType,
      lent: s.lent ? [{ cardonlyId: s.lent }] : [],
      offers: offers().map(({ owner, hero, power }, n) => ({
        onlyId: owner.onlyId,
        szName: owner.name,
        cardid: hero.cardid,
        cardLev: hero.lev ?? 1,
        cardonlyid: hero.cardonlyid,
        scoreVal: power,
        canHire: n >= TOO_STRONG,
        hired: s.hired === hero.cardonlyid,
      })),
    });
  return {
    state: { lent: 0, hired: 0 },
    day: (s) => {
      s.lent = s.hired = 0;
    },
    on: {
      '10.35': ({ fromType }, s) => tell(s, fromType),
      '13.11'({ cardonlyId, fromType }, s) {
        if (s.lent || !me.of(player).heroes.some((hero) => hero.cardonlyid === cardonlyId)) return 1;
        s.lent = cardonlyId;
        tell(s, fromType);
        return 0;
      },
      '13.12'({ cardonlyId, fromType }, s) {
        if (s.hired || !offers().some(({ hero }) => hero.cardonlyid === cardonlyId)) return 1;
        s.hired = cardonlyId;
        tell(s, fromType);
        return 0;
      },
    },
  };
});
