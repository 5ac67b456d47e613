// Heroes that are changed into others, on the stand-in server: the new one waits until the player has decided.
import { TblCard, TblOperTip, TplActivityMain, TplActivitySub, TplFellowTrans, TplYYTrans } from '#gen/tables';
import { CardCampType, type IdCount, row, rows } from '#kit';
import { openEvents } from '#stand/events';
import { type Hero, type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const { CardCampType_CAMPARRAY, CardCampType_YINYANGARRAY: YIN_YANG } = CardCampType;
const STAR = 5;
/**
 * tooFew has to stay equal to TOO_FEW in HeroExchange, which opens the ways to more items on that
 * code.
 */
const REFUSED = { gone: 1, tooFew: 3, busy: 5 };
// Camp 2 gets id 3 and the cost '207014_3', three of item 207014; from camp 4 on it takes five.
sample(TplFellowTrans, ...CardCampType_CAMPARRAY.map((camp) => ({ id: camp + 1, camp, star: STAR, cost: `207014_${camp < 4 ? 3 : 5}` })));
sample(TplYYTrans, ...YIN_YANG.map((camp, n) => ({ id: n + 1, camp, star: STAR, cost: '207014_5' })));
for (const cmd of ['3.103', '28.82'])
  sample(
    TblOperTip,
    { id: `${cmd}.${REFUSED.gone}`, desc: '该英雄已不存在' },
    { id: `${cmd}.${REFUSED.tooFew}`, desc: '转换道具不足' },
    { id: `${cmd}.${REFUSED.busy}`, desc: '该英雄正在使用中，无法转换' },
  );

interface Ask {
  cardonlyid: number;
  issave: boolean;
  iscancel: boolean;
}
/**
 * Keeps at most one offer. The price is spent when the offer is made, but the old hero stays with
 * the player until he keeps the new one; a discarded offer gives nothing back.
 */
class Exchange {
  pending: { srccardonlyid: number; newcard: Partial<Omit<Hero, 'cardid'>> & Pick<Hero, 'cardid'> } | undefined;
  #turn = 0;
  constructor(
    readonly me: Me,
    readonly priceOf: (hero: { camp: number; star: number }) => IdCount | undefined,
  ) {}
  /**
   * A decision is handled before any new ask and clears the offer at once, so a second save finds
   * nothing pending, answers 0 and neither dismisses nor recruits again.
   */
  answer({ cardonlyid, issave, iscancel }: Ask) {
    const p = this.me.of(player);
    const { pending } = this;
    if (issave || iscancel) {
      this.pending = undefined;
      if (!issave || !pending) return { thecode: 0 };
      p.dismiss([pending.srccardonlyid]);
      p.recruit(pending.newcard.cardid, pending.newcard);
      return { thecode: 0, cardonlyiddel: pending.srccardonlyid, newcard: pending.newcard };
    }
    const hero = p.hero(cardonlyid);
    const tpl = row(TblCard, hero?.cardid ?? 0);
    const price = tpl && this.priceOf(tpl);
    // An offer that still waits refuses the next ask; otherwise it would be overwritten although
    // it was paid for.
    if (!hero || !tpl || !price || pending) return { thecode: REFUSED.gone };
    if (this.me.holds(cardonlyid)) return { thecode: REFUSED.busy };
    // Paying comes after the other refusals, so a refused ask costs nothing.
    if (p.spend(price)) return { thecode: REFUSED.tooFew };
    const others = rows(TblCard, { star: tpl.star, inBook: 1 }).filter((one) => one.camp === tpl.camp && one.sign !== tpl.sign);
    // Goes round in order: with three others, asks 0, 1, 2, 3 pick 0, 1, 2, 0. With none, the
    // index is NaN and the hero's own card is offered.
    const next = others[this.#turn++ % others.length] ?? tpl;
    // all that was made of the other
    const { lev = 1, insqua = 0, danyao = [], juexue = [], selgm = 0, gmgradelev = 0, gmlv = 0 } = hero;
    this.pending = { srccardonlyid: cardonlyid, newcard: { cardid: next.id, lev, insqua, danyao, juexue, selgm, gmgradelev, gmlv } };
    return { thecode: 0, newcard: this.pending.newcard };
  }
  holds(hero: number) {
    return this.pending?.srccardonlyid === hero;
  }
}
export const transform = stand<Exchange>((me) => ({
  state: new Exchange(me, ({ camp, star }) => row(TplFellowTrans, { camp, star })?.cost),
  holds: (hero, s) => s.holds(hero),
  // Tells a returning player of his offer again. Without this, back() in HeroExchange would drop
  // it on '2.47'.
  enter: (s) => s.pending && me.push('3.104', s.pending),
  on: { '3.102': (ask, s, push) => push('3.103', s.answer(ask)) },
}));
/**
 * Works like transform with its own prices and message numbers, but a save is answered with
 * newcard null: MgrYYChange would take a card there for a fresh offer and go on waiting.
 */
export const yinYang = stand<Exchange>((me) => ({
  state: new Exchange(me, ({ camp, star }) => row(TplYYTrans, { camp, star })?.cost),
  holds: (hero, s) => s.holds(hero),
  enter: (s) => s.pending && me.push('28.83', s.pending),
  on: { '28.81': (ask, s, push) => push('28.82', { ...s.answer(ask), ...(ask.issave && { newcard: null }) }) },
}));

// Type 2 and subType 130 are what the test opens, and 130 is the number under which MgrYYChange is
// registered.
sample(TplActivityMain, { mainID: 210, type: 2, subType: 130, name: '阴阳转换', btnRes: 'fun_阴阳.png', rankID: 5 });
sample(TplActivitySub, { id: 21001, mainID: 210, subID: 1, desc: '' });
openEvents({ 210: {} });
