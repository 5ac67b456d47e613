// Rankings of everybody who plays, by whatever a board measures.
import { TblCard } from '#gen/tables';
import { RankEm } from '../src/define/RankEm.ts';
import { type IdCount, row } from '../src/tables/rows.ts';
import { by } from '../src/utils/by.ts';
import { type Me, stand } from './feature.ts';
import { mails } from './mails.ts';
import { type Person, people } from './people.ts';
import { powerOf } from './player.ts';

/** What somebody has of it; who has nothing is not listed. */
type Measure = (person: Person, me: Me) => number;
/** By the type of their board. A feature adds its own: `boards.set(29, (p, me) => (p.isMe ? me.of(draws).count : p.some(29, 300)))`. */
export const boards = new Map<number, Measure>([
  [RankEm.RankEm_ZhanLi, ({ power }) => power],
  [RankEm.RankEm_Lev, ({ level }) => level],
]);
/** Boards of heroes, in the order of their camps. */
const { RankEm_Wei: FIRST_CAMP, RankEm_Mo: LAST_CAMP } = RankEm;
/** No board is longer. */
const LONGEST = 100;
for (let type = FIRST_CAMP; type <= LAST_CAMP; type++) boards.set(type, (person) => Math.max(0, ...ofCamp(type, person).map(powerOf)));
/** The best one first. */
export const ofCamp = (type: number, { heroes }: Person) =>
  heroes.filter(({ cardid }) => row(TblCard, cardid)?.camp === type - FIRST_CAMP).sort(by((hero) => -powerOf(hero)));

/** Everybody by a board's measure; whoever plays by what he really has. */
export const standings = (me: Me, type: number) => {
  const measure = boards.get(type) ?? (() => 0);
  return me.of(people).ranked((person) => (person.role ? measure(person.role.of(people).self, person.role) : measure(person, me)));
};
/** What the player's place on a board has won comes by mail. */
export function payPlace(me: Me, type: number, mode: string, won: (place: number, value: number) => readonly IdCount[] | undefined) {
  const own = standings(me, type).find(({ person }) => person.isMe);
  if (own) me.of(mails).prize(mode, own.place, won(own.place, own.value));
}

export const rankings = stand(() => ({
  state: {},
  on: {
    '16.1'({ _type }, _, push, me) {
      if (!boards.has(_type)) return;
      const list = standings(me, _type).slice(0, LONGEST);
      push('16.2', {
        _type,
        retmsgValid: true,
        info: list.map(({ place, value, person: p }) => ({
          rank: place,
          guid: p.onlyId,
          szName: p.name,
          dwLevel: p.level,
          dwValue: value,
          dwValue2: p.power,
          headId: p.head,
          headframeid: p.frame,
        })),
        // how the first three look is told of the boards that are always there, not of those of events
        tops: list
          .slice(0, _type <= LAST_CAMP ? 3 : 0)
          .map(({ person: p }) => ({ onlyId: p.onlyId, myname: p.name, bodyId: p.body, titleid: p.title })),
        cardInfo: list.flatMap(({ person }) =>
          ofCamp(_type, person)
            .slice(0, 1)
            .map(({ cardid, lev = 1 }) => ({ itemid: cardid, itemcount: lev })),
        ),
      });
    },
  },
}));
