// The player's line-ups on the stand-in server: who fights for him, and where they stand.
import type { Id, pbFormationTeam, pbSingleFullDataFormationInfo } from '#gen/net';
import { TblCard, TblOperTip, TplFmtShape } from '#gen/tables';
import type { Draft } from '../src/net/net.ts';
import { row } from '../src/tables/rows.ts';
import { sorted } from '../src/utils/by.ts';
import { type Hero, type Me, stand } from './feature.ts';
import { healthOf } from './fight/army.ts';
import { sample } from './pack.ts';
import { player, powerOf, scoreOf } from './player.ts';

/** The line-up that fights for him. */
const MAIN = 0;
/** Places from here on lie beside the field. */
const BESIDE = 10;
/** How many types have a place in what is told of their powers. */
const TYPES = 11;
const MOST = 6;
/** Of this camp are those who only assist. */
const CHAOS = 6;
interface Placed {
  hero: number;
  pos: number;
  /** Another player who lends him. */
  owner?: Id;
}
const beside = (one: Placed) => ({ ...one, pos: BESIDE + one.pos });
/** A hero who has a health of his own in a mode, or is lent there. */
export interface Crew {
  hero: Hero;
  /** Another player who lends him. */
  owner?: Id;
  hp: number;
  max: number;
}
interface LineUp {
  heroes: readonly Placed[];
  assists: readonly Placed[];
  lord: number;
  art: number;
  shape: number;
}
/** Somebody who fights for the player, as strong as all that he has makes him. */
interface Fighting {
  hero: Hero;
  pos: number;
  score: number;
  /** What health he comes with, where that is kept. */
  hp?: number;
}
/** From here on types keep the health of their heroes, and can have some who are lent. */
export const FULL = 10_000;
/** Their numbers where heroes and their health are told. */
const MODES: Readonly<Record<number, number>> = { 0: 1, 1: 0, 3: 2 };
const Refused = { type: 1, count: 2, twice: 4, nobody: 5, sameHero: 7, place: 8, lord: 9, shape: 17 };
/** The same reasons in the answer for a full line-up, and that somebody has fallen. */
const IN_FULL: Readonly<Record<number, number>> = { 2: 17, 4: 6, 5: 4, 7: 7, 8: 2, 9: 3, 17: 16 };
const FALLEN = 9;
const COPIED = 19;
/** Where the lord stands in a full line-up. */
const LORD = -1;
/** Of a hero who is to leave all line-ups. */
const LAST = 1;
const NOWHERE = 3;

sample(
  TplFmtShape,
  { id: 1, name: '锥形阵', fmts: '0|3|4|7|8|9' },
  { id: 2, name: '鹤翼阵', fmts: '1|2|3|4|7|0' },
  { id: 3, name: '方圆阵', fmts: '0|1|2|5|6|7' },
  { id: 4, name: '雁行阵', fmts: '1|2|5|6|8|9' },
);
const results = (cmd: string, texts: Record<number, string>) =>
  sample(TblOperTip, ...Object.entries(texts).map(([code, desc]) => ({ id: `${cmd}.${code}`, desc })));
results('7.3', {
  0: '布阵已保存',
  1: '阵容类型错误',
  2: '上阵人数错误',
  4: '同一英雄不能重复上阵',
  5: '英雄不存在',
  7: '同名英雄只能上阵一个',
  8: '该位置无法上阵',
  9: '主公尚未激活',
  17: '阵型不存在',
  19: '布阵已保存，并应用到所有阵容',
});
results('7.4', {
  2: '该位置无法上阵',
  3: '主公尚未激活',
  4: '英雄不存在',
  6: '同一英雄不能重复上阵',
  7: '同名英雄只能上阵一个',
  9: '阵亡的英雄不能上阵',
  16: '阵型不存在',
  17: '上阵人数错误',
  18: '阵容不符合故事战斗的要求',
  19: '该英雄无法助战',
});
results('7.8', { 0: '英雄已下阵', 1: '阵容中至少需要一名英雄', 3: '英雄未上阵' });

/** Those that the player arranges side by side: for himself, to attack and to defend. */
const SHOWN = [MAIN, 1, 2];
/** Where a line-up stands, from front to back. */
const PLACES = [0, 3, 4, 7, 8, 9];
/** Shields stand in front. */
export const inPlace = <T extends object>(heroes: readonly T[], card: (hero: T) => number) =>
  sorted(heroes, (hero) => row(TblCard, card(hero))?.job ?? 0).map((hero, n) => ({ ...hero, pos: PLACES[n] ?? 0 }));

/** What a lord is worth; his own share tells. */
export const leading = { power: (_me: Me, _lord: number): number => 0 };

export class LineUps {
  readonly saved = new Map<number, LineUp>();
  readonly #crews = new Map<number, readonly Crew[]>();
  /** By type, what else a mode asks of a line-up: the code that refuses it, or 0. */
  readonly terms = new Map<number, (heroes: readonly Placed[], param1: number, param2: number) => number>();
  /** By type, whom the game lends to the player for it. */
  readonly lent = new Map<number, () => readonly Hero[]>();
  constructor(readonly me: Me) {}

  /** Says who has a health of his own in a mode, or is lent there. */
  setCrew(type: number, crew: readonly Crew[]) {
    this.#crews.set(type, crew);
    this.#tell(type, crew);
  }
  crew(type: number) {
    return this.#crews.get(type) ?? [];
  }
  /** Somebody who joins such a crew, with all his health. */
  rested(hero: Hero, owner?: Id): Crew {
    const { cardid: card, lev: level = 1 } = hero;
    const max = healthOf({ card, level, strength: (owner ? powerOf(hero) : scoreOf(hero, this.me.adds(hero))) / scoreOf(hero) });
    return { hero, ...(owner && { owner }), hp: max, max };
  }
  /** What a fight has left of the health of those who keep it. */
  wound(type: number, left: readonly { pos: number; hp: number }[]) {
    const { heroes = [], assists = [] } = this.saved.get(type) ?? this.saved.get(MAIN) ?? {};
    const placed = [...heroes, ...assists.map(beside)];
    const hpOf = (one: Crew) => left.find(({ pos }) => placed.some((p) => p.pos === pos && this.#crew(p, type) === one))?.hp ?? one.hp;
    const crew = this.#crews.get(type)?.map((one) => ({ ...one, hp: hpOf(one) }));
    if (crew) this.setCrew(type, crew);
  }
  tellCrews() {
    for (const [type, crew] of this.#crews) this.#tell(type, crew);
  }
  #tell(type: number, crew: readonly Crew[]) {
    const told = crew.map(({ hero, owner = 0, hp: hpnow, max: hpMax }) => ({
      hero,
      hpnow,
      hpMax,
      hireOnlyId: owner,
      hireScoreVal: owner ? powerOf(hero) : 0,
    }));
    const lent = told.filter(({ hireOnlyId }) => hireOnlyId);
    this.me.push('2.33', { funcType: MODES[type - FULL] ?? 0, myHeros: told.filter((one) => !lent.includes(one)), hireHrros: lent });
  }
  #crew({ hero: id, owner = 0 }: Placed, type: number) {
    return this.#crews.get(type)?.find(({ hero, owner: whose = 0 }) => hero.cardonlyid === id && whose === owner);
  }
  /** Below 0 stand those whom the game lends, by their card. */
  #heroOf(placed: Placed, type = MAIN): Hero | undefined {
    const { hero: id, owner } = placed;
    const lent = this.lent
      .get(type)?.()
      .find(({ cardonlyid }) => cardonlyid === id);
    const own = owner ? undefined : (this.me.of(player).hero(id) ?? lent);
    return id < 0 ? { cardid: -id, cardonlyid: id } : (own ?? this.#crew(placed, type)?.hero);
  }
  #fighting(placed: Placed, type = MAIN): Fighting[] {
    const hero = this.#heroOf(placed, type);
    const hp = this.#crew(placed, type)?.hp;
    if (!hero) return [];
    const lord = this.lord(type);
    const own = () => this.me.once(`${hero.cardid} ${hero.cardonlyid} under ${lord}`, () => scoreOf(hero, this.me.adds(hero, lord)));
    const score = placed.owner ? powerOf(hero) : own();
    return [{ hero, pos: placed.pos, score, ...(hp !== undefined && { hp }) }];
  }
  /** Whoever has arranged nothing fights with his strongest. */
  fighting(type = MAIN, lineUp = this.saved.get(type) ?? this.saved.get(MAIN)): Fighting[] {
    const placed = lineUp?.heroes.flatMap((one) => this.#fighting(one, type));
    return placed?.length ? placed : this.strongest();
  }
  /** Who leads them, 0 for nobody. */
  lord(type = MAIN) {
    return (this.saved.get(type) ?? this.saved.get(MAIN))?.lord ?? 0;
  }
  strongest(): Fighting[] {
    const all = this.me.of(player).heroes.flatMap(({ cardonlyid: hero }) => this.#fighting({ hero, pos: 0 }));
    const signs = new Set<number | undefined>();
    const first = sorted(all, ({ score }) => -score).filter(({ hero }) => {
      const { sign, camp } = row(TblCard, hero.cardid) ?? {};
      return camp !== CHAOS && !signs.has(sign) && signs.add(sign);
    });
    return inPlace(first.slice(0, MOST), ({ hero }) => hero.cardid);
  }
  /** Who comes in when one of them falls. */
  assisting(type = MAIN): Fighting[] {
    const { assists = [] } = this.saved.get(type) ?? this.saved.get(MAIN) ?? {};
    return assists.flatMap((one) => this.#fighting(beside(one), type));
  }
  /** Of those who fight, of who assist them, and of who leads them. */
  power(type = MAIN) {
    const all = [...this.fighting(type), ...(type < FULL ? this.assisting(type) : [])];
    const lord = this.lord(type);
    return all.reduce(
      (sum, { score }) => sum + score,
      this.me.once(`lord ${lord}`, () => leading.power(this.me, lord)),
    );
  }
  /** Has his strongest stand in the main line-up. */
  arrange() {
    const heroes = this.strongest().map(({ hero, pos }) => ({ hero: hero.cardonlyid, pos }));
    this.saved.set(MAIN, { heroes, assists: [], lord: this.me.of(player).lords[0]?.index ?? 0, art: 0, shape: 1 });
  }

  /** Why it cannot be, 0 for no reason. */
  refuses({ heroes, assists, lord, shape }: LineUp, type: number): number {
    const all = [...heroes, ...assists];
    const open = row(TplFmtShape, shape)?.fmts;
    const cards = all.flatMap((one) => this.#heroOf(one, type)?.cardid ?? []);
    const signs = cards.map((card) => row(TblCard, card)?.sign ?? card);
    if (!heroes.length || heroes.length > MOST) return Refused.count;
    if (new Set(all.map(({ hero, owner = 0 }) => `${owner} ${hero}`)).size < all.length) return Refused.twice;
    if (cards.length < all.length) return Refused.nobody;
    if (new Set(signs).size < signs.length) return Refused.sameHero;
    if (!open) return Refused.shape;
    if (heroes.some(({ pos }) => !open.includes(pos))) return Refused.place;
    return lord && !this.me.of(player).lords.some(({ index }) => index === lord) ? Refused.lord : 0;
  }
  /** Takes a hero out of all of them; the last one of any stays. */
  leave(hero: number): number {
    const holding = this.kept(false).filter(([, { heroes, assists }]) => [...heroes, ...assists].some((one) => one.hero === hero));
    const others = (all: readonly Placed[]) => all.filter((one) => one.hero !== hero);
    if (!holding.length) return NOWHERE;
    if (holding.some(([, { heroes }]) => !others(heroes).length)) return LAST;
    for (const [type, lineUp] of holding)
      this.saved.set(type, { ...lineUp, heroes: others(lineUp.heroes), assists: others(lineUp.assists) });
    return 0;
  }
  team(type: number, { heroes, assists, lord, art, shape }: LineUp): Draft<pbFormationTeam> {
    const here = (one: Placed) => this.#heroOf(one, type) !== undefined;
    return {
      formationtype: type,
      fightscore: this.power(type),
      godweapon: lord,
      zhenfatype: art,
      zhenxingindex: shape,
      infos: heroes.filter(here).map(({ hero, pos }) => ({ cardonlyid: hero, belongtype: type, postype: pos })),
      afinfos: assists.filter(here).map(({ hero, pos }) => ({ cardonlyid: hero, afpostype: pos })),
    };
  }
  fullTeam(type: number, { heroes, assists, lord, art, shape }: LineUp): Draft<pbSingleFullDataFormationInfo> {
    const card = (isafcard: boolean) => (placed: Placed) => {
      const hero = this.#heroOf(placed, type);
      const cardinfo = { cardid: hero?.cardid ?? 0, cardonlyid: placed.hero, cardlev: hero?.lev ?? 1 };
      return {
        playeronlyid: placed.owner ?? this.me.who.onlyId,
        curhp: this.#crew(placed, type)?.hp ?? 0,
        cardpos: placed.pos,
        cardinfo,
        isafcard,
      };
    };
    return {
      formationType: type - FULL,
      publicinfo: { zhenfatype: art, zhenxingindex: shape },
      leadcard: { godweaponindex: lord },
      cardinfos: [...heroes.map(card(false)), ...assists.map(card(true))],
    };
  }
  /** Gives one to all types that the player sees side by side, and to the trial where that follows the main one. */
  copy(lineUp: LineUp) {
    const [main, trial] = [MAIN, FULL].map((type) => this.saved.get(type)?.heroes.map(({ hero, pos }) => `${hero} at ${pos}`));
    if (trial && String(trial.sort()) === String(main?.sort())) this.saved.set(FULL, { ...lineUp, assists: [] });
    for (const type of [...SHOWN, ...this.kept(false).map(([type]) => type)]) this.saved.set(type, lineUp);
  }
  /** The ordinary line-ups, or the full ones. */
  kept(full: boolean) {
    return [...this.saved].filter(([type]) => type >= FULL === full);
  }
}

export const lineUps = stand<LineUps>((me) => ({
  state: new LineUps(me),
  enter: (s) => s.tellCrews(),
  sync: {
    '2.10': (s) => ({ FightScore: s.power() }),
    '7.1': (s) => (s.saved.size ? { teams: s.kept(false).map((one) => s.team(...one)) } : undefined),
    '7.5': (s) => (s.kept(true).length ? { allformation: s.kept(true).map((one) => s.fullTeam(...one)) } : undefined),
    '2.60': (s) => {
      const scores = Array.from({ length: TYPES }, (_, type) => (s.saved.has(type) ? s.power(type) : 0));
      return s.saved.size ? { scores, topscores: scores } : undefined;
    },
  },
  on: {
    '7.2'({ ftype, cardids, afinfos, godweaponindex: lord, zhenfatype: art, zhenxingindex: shape, syncother }, s) {
      const heroes = cardids.map(({ cardonlyid: hero, postype: pos }) => ({ hero, pos }));
      const assists = afinfos.map(({ cardonlyid: hero, afpostype: pos }) => ({ hero, pos }));
      const lineUp = { heroes, assists, lord, art, shape };
      const code = ftype < TYPES ? s.refuses(lineUp, ftype) : Refused.type;
      if (!code && syncother) s.copy(lineUp);
      if (!code) s.saved.set(ftype, lineUp);
      return { code: code || (syncother ? COPIED : 0), parm1: ftype };
    },
    '7.4'({ formationtype, setinfos, zhenfatype: art, zhenxingindex: shape, param1, param2 }, s) {
      const type = FULL + formationtype;
      const of = (assist: boolean) =>
        setinfos
          .filter(({ isafcard, cardpos }) => cardpos !== LORD && isafcard === assist)
          .map(({ playeronlyid: owner, cardonlyid: hero, cardpos: pos }) => ({
            hero,
            pos,
            ...(owner !== me.who.onlyId && owner && { owner }),
          }));
      const lineUp = {
        heroes: of(false),
        assists: of(true),
        lord: setinfos.find(({ cardpos }) => cardpos === LORD)?.cardonlyid ?? 0,
        art,
        shape,
      };
      const fallen = s.fighting(type, lineUp).some(({ hp }) => hp === 0) ? FALLEN : 0;
      const code = IN_FULL[s.refuses(lineUp, type)] || fallen || (s.terms.get(type)?.(lineUp.heroes, param1, param2) ?? 0);
      if (!code) s.saved.set(type, lineUp);
      return { code, parm1: formationtype };
    },
    '7.8': ({ cardonlyid }, s) => s.leave(cardonlyid),
  },
}));
