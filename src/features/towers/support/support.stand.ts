// Heroes whom others lend: a few of about the player's strength, and some who are too strong for him.
import { type Me, stand } from '#stand/feature';
import { FULL, lineUps } from '#stand/lineups';
import { people } from '#stand/people';
import { player, powerOf } from '#stand/player';

const OFFERS = 12;
/** So many of them are too strong for the player. */
const TOO_STRONG = 3;
/** Where he is hired for, as the client names it, and the line-up that he can join. */
const [TRIAL, TRIAL_LINE_UP] = [0, FULL];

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
  const crews = me.of(lineUps);
  return {
    state: { lent: 0, hired: 0 },
    day(s) {
      if (s.hired)
        crews.setCrew(
          TRIAL_LINE_UP,
          crews.crew(TRIAL_LINE_UP).filter(({ owner }) => !owner),
        ); // he goes home
      s.lent = s.hired = 0;
    },
    on: {
      '10.35': ({ fromType }, s) => tell(s, fromType),
      '13.11'({ cardonlyId }, s) {
        if (s.lent || !me.of(player).heroes.some((hero) => hero.cardonlyid === cardonlyId)) return 1;
        s.lent = cardonlyId;
        return 0;
      },
      '13.12'({ cardonlyId, fromType }, s) {
        const offer = offers().find(({ hero }) => hero.cardonlyid === cardonlyId);
        if (s.hired || !offer) return 1;
        s.hired = cardonlyId;
        if (fromType === TRIAL) crews.setCrew(TRIAL_LINE_UP, [...crews.crew(TRIAL_LINE_UP), crews.rested(offer.hero, offer.owner.onlyId)]);
        return 0;
      },
    },
  };
});
