// Bonds on the stand-in server.
import { TblCard, TblJiban, TblJibanZhu, TblOperTip } from '#gen/tables';
import { row, rows } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES, heroId } from '#stand/rows/heroes';
import { finery } from '#stand/seasoned';
import { crystal } from '../../summoning/crystal/crystal.stand.ts';

const KINDS = [0, 1, 2];
const PLACES = 6;
const FIRST = 10001;
const BORN = 5;
// Kind 1 with n = 2 gives id 12, position 1, level 15 and grade 2. The first four positions ask
// for no stars. In kind 0 the fifth asks for 6_1, one hero of 6 stars, and the sixth for 7_2, two
// heroes of 7.
sample(
  TblJibanZhu,
  ...KINDS.flatMap((type) =>
    upTo(PLACES).map((n) => ({
      id: 10 * type + n,
      type,
      pos: n - 1,
      needLevLeadrole: 5 * (n - 1) + 10 * type,
      needGradeLeadrole: 1 + type,
      cardsSign: -1,
      needStarCnt: n > 4 ? `${4 + type + n - 3}_${n - 4}` : 0,
    })),
  ),
);
/** Each hero has a side in one kind of bond. */
sample(
  TblJiban,
  ...HEROES.flatMap(({ sign, last }, n) =>
    upTo(last)
      .filter((star) => star >= BORN)
      .map((star) => ({
        index: 100 * n + star,
        id: heroId(sign, star),
        type: n % KINDS.length,
        attrLeadrole: `${1 + (n % 3)}_${[600, 60, 30][n % 3]! * star}`,
        attrCard: `${1 + ((n + 1) % 3)}_${[200, 20, 10][(n + 1) % 3]! * star}|5_${20 * star}`,
      })),
  ),
);
const SAID = { '3.250.0': '羁绊已更新', '3.250.1': '该英雄无法放入此羁绊位' };
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

const starOf = (id: number) => row(TblCard, { id })?.star ?? 0;
export const bondServer = stand((me) => {
  const p = me.of(player);
  // Read anew at each call, because the handler below replaces the whole `tieinfo`. A lord without
  // ties counts as having no cells.
  const cells = () => p.lord(FIRST)?.tieinfo?.cellinfos ?? [];
  // Adds up nothing itself but lists the attributes of all bound heroes one after another. The row
  // is looked up by the hero's present card, so a bond grows as soon as his star does; a hero
  // without a row for that kind gives nothing.
  const given = (side: 'attrCard' | 'attrLeadrole') =>
    cells().flatMap(({ ntype: type = 0, cardonlyid: bound }) => {
      const id = p.hero(bound)?.cardid ?? 0;
      return row(TblJiban, { id, type })?.[side] ?? [];
    });
  return {
    state: {},
    // Tells the other features that a bound hero is in use.
    holds: (hero) => cells().some(({ cardonlyid }) => cardonlyid === hero),
    /** They strengthen all who fight under a lord, and the lords. */
    attrs: (_, __, ___, lord) => (lord ? given('attrCard') : []),
    lordAttrs: () => given('attrLeadrole'),
    sync: {
      '3.251': () => ({
        infos: rows(TblJibanZhu).flatMap(({ type, pos, needStarCnt: need }) =>
          need && p.heroes.filter(({ cardid }) => starOf(cardid) >= need.id).length >= need.cnt ? { itemid: type, itemcount: pos } : [],
        ),
      }),
    },
    on: {
      '3.250'(ask, _, push) {
        const { lordtietype: ntype, lordtiepos: npos, cardonlyid, lordindex } = ask;
        const lord = p.lord(lordindex);
        const hero = p.heroes.find((one) => one.cardonlyid === Number(cardonlyid));
        // The cell that is asked for is left out here, so whoever stood there makes room, whether
        // another comes or not.
        const others = cells().filter((one) => one.ntype !== ntype || one.npos !== npos);
        // Without an id the request means leaving and always fits. Otherwise the player must own
        // the hero, nothing but the crystal may hold him, and he needs a row for this kind.
        const fits = !cardonlyid || (hero && !me.holds(hero.cardonlyid, crystal) && row(TblJiban, { id: hero.cardid, type: ntype }));
        if (!lord || !fits) return push('3.250', { ...ask, errcode: 1 });
        lord.tieinfo = { cellinfos: [...others, ...(hero ? [{ ntype, npos, cardonlyid, cardbaseid: hero.cardid }] : [])] };
        // The request is sent back as the answer: the client reads lord, kind, position and hero
        // from it, and a missing `errcode` means success.
        push('3.250', ask);
      },
    },
  };
});
// Fills the first place of kind 0 for the first lord in turn, with a hero who has a row there and
// whom nothing holds yet. No position is given, which stands for 0.
finery.push(({ me, heroes }, _, n) => {
  const hero = heroes.find(({ cardid, cardonlyid }) => row(TblJiban, { id: cardid, type: 0 }) && !me.holds(cardonlyid));
  if (hero && !n) me.ask('3.250', { lordindex: FIRST, lordtietype: 0, cardonlyid: hero.cardonlyid }); // the other places are closed
});
