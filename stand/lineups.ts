// The player's line-ups on the stand-in server: who fights for him, and where they stand.
import type { pbFormationTeam } from '#gen/net';
import { TblCard, TblOperTip, TplFmtShape } from '#gen/tables';
import type { Draft } from '../src/net/net.ts';
import { row } from '../src/tables/rows.ts';
import { sorted } from '../src/utils/by.ts';
import { type Hero, type Me, stand } from './feature.ts';
import { sample } from './pack.ts';
import { player, scoreOf } from './player.ts';

/** The line-up that fights for him, and how many types have a place in what is told of their powers. */
const MAIN = 0,
  TYPES = 11,
  MOST = 6,
  /** Of this camp are those who only assist. */
  CHAOS = 6;
interface Placed {
  hero: number;
  pos: number;
}
interface LineUp {
  heroes: readonly Placed[];
  assists: readonly Placed[];
  lord: number;
  art: number;
  shape: number;
}
/** Somebody who fights for the player, as strong as all that he has makes him. */
export interface Fighting {
  hero: Hero;
  pos: number;
  score: number;
}
const Refused = { type: 1, count: 2, twice: 4, nobody: 5, sameHero: 7, place: 8, lord: 9, shape: 17 },
  COPIED = 19,
  /** Of a hero who is to leave all line-ups. */
  LAST = 1,
  NOWHERE = 3;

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
  ...{ 0: '布阵已保存', 1: '阵容类型错误', 2: '上阵人数错误', 4: '同一英雄不能重复上阵', 5: '英雄不存在', 7: '同名英雄只能上阵一个' },
  ...{ 8: '该位置无法上阵', 9: '主公尚未激活', 17: '阵型不存在', 19: '布阵已保存，并应用到所有阵容' },
});
results('7.8', { 0: '英雄已下阵', 1: '阵容中至少需要一名英雄', 3: '英雄未上阵' });

/** Where a line-up stands, from front to back. */
const PLACES = [0, 3, 4, 7, 8, 9];
/** Shields stand in front. */
export const inPlace = <T extends object>(heroes: readonly T[], card: (hero: T) => number) =>
  sorted(heroes, (hero) => row(TblCard, card(hero))?.job ?? 0).map((hero, n) => ({ ...hero, pos: PLACES[n] ?? 0 }));

export class LineUps {
  readonly saved = new Map<number, LineUp>();
  constructor(readonly me: Me) {}

  #heroOf(id: number) {
    return this.me.of(player).heroes.find((hero) => hero.cardonlyid === id);
  }
  #fighting({ hero: id, pos }: Placed): Fighting[] {
    const hero = this.#heroOf(id);
    return hero ? [{ hero, pos, score: scoreOf(hero, this.me.adds(hero)) }] : [];
  }
  /** Whoever has arranged nothing fights with his strongest. */
  fighting(type = MAIN): Fighting[] {
    const placed = (this.saved.get(type) ?? this.saved.get(MAIN))?.heroes.flatMap((one) => this.#fighting(one));
    return placed?.length ? placed : this.strongest();
  }
  strongest(): Fighting[] {
    const all = this.me.of(player).heroes.flatMap(({ cardonlyid }) => this.#fighting({ hero: cardonlyid, pos: 0 })),
      signs = new Set<number | undefined>(),
      first = sorted(all, ({ score }) => -score).filter(({ hero }) => {
        const { sign, camp } = row(TblCard, hero.cardid) ?? {};
        return camp !== CHAOS && !signs.has(sign) && signs.add(sign);
      });
    return inPlace(first.slice(0, MOST), ({ hero }) => hero.cardid);
  }
  power(type = MAIN) {
    return this.fighting(type).reduce((sum, { score }) => sum + score, 0);
  }
  /** Has his strongest stand in the main line-up. */
  arrange() {
    const heroes = this.strongest().map(({ hero, pos }) => ({ hero: hero.cardonlyid, pos }));
    this.saved.set(MAIN, { heroes, assists: [], lord: this.me.of(player).lords[0]?.index ?? 0, art: 0, shape: 1 });
  }

  /** Why it cannot be, 0 for no reason. */
  refuses({ heroes, assists, lord, shape }: LineUp): number {
    const all = [...heroes, ...assists].map(({ hero }) => hero),
      open = row(TplFmtShape, shape)?.fmts,
      signs = all.flatMap((id) => row(TblCard, this.#heroOf(id)?.cardid ?? 0)?.sign ?? []);
    if (!heroes.length || heroes.length > MOST) return Refused.count;
    if (new Set(all).size < all.length) return Refused.twice;
    if (signs.length < all.length) return Refused.nobody;
    if (new Set(signs).size < signs.length) return Refused.sameHero;
    if (!open) return Refused.shape;
    if (heroes.some(({ pos }) => !open.includes(pos))) return Refused.place;
    return lord && !this.me.of(player).lords.some(({ index }) => index === lord) ? Refused.lord : 0;
  }
  /** Takes a hero out of all of them; the last one of any stays. */
  leave(hero: number): number {
    const holding = [...this.saved].filter(([, { heroes, assists }]) => [...heroes, ...assists].some((one) => one.hero === hero)),
      others = (all: readonly Placed[]) => all.filter((one) => one.hero !== hero);
    if (!holding.length) return NOWHERE;
    if (holding.some(([, { heroes }]) => !others(heroes).length)) return LAST;
    for (const [type, lineUp] of holding)
      this.saved.set(type, { ...lineUp, heroes: others(lineUp.heroes), assists: others(lineUp.assists) });
    return 0;
  }
  team(type: number, { heroes, assists, lord, art, shape }: LineUp): Draft<pbFormationTeam> {
    const here = ({ hero }: Placed) => this.#heroOf(hero) !== undefined;
    return {
      ...{ formationtype: type, fightscore: this.power(type), godweapon: lord, zhenfatype: art, zhenxingindex: shape },
      infos: heroes.filter(here).map(({ hero, pos }) => ({ cardonlyid: hero, belongtype: type, postype: pos })),
      afinfos: assists.filter(here).map(({ hero, pos }) => ({ cardonlyid: hero, afpostype: pos })),
    };
  }
}

export const lineUps = stand<LineUps>((me) => ({
  state: new LineUps(me),
  sync: {
    '2.10': (s) => ({ FightScore: s.power() }),
    '7.1': (s) => (s.saved.size ? { teams: [...s.saved].map(([type, lineUp]) => s.team(type, lineUp)) } : undefined),
    '2.60': (s) => {
      const scores = Array.from({ length: TYPES }, (_, type) => (s.saved.has(type) ? s.power(type) : 0));
      return s.saved.size ? { scores, topscores: scores } : undefined;
    },
  },
  on: {
    '7.2'({ ftype, cardids, afinfos, godweaponindex: lord, zhenfatype: art, zhenxingindex: shape, syncother }, s) {
      const heroes = cardids.map(({ cardonlyid: hero, postype: pos }) => ({ hero, pos })),
        assists = afinfos.map(({ cardonlyid: hero, afpostype: pos }) => ({ hero, pos })),
        lineUp = { heroes, assists, lord, art, shape },
        code = ftype < TYPES ? s.refuses(lineUp) : Refused.type;
      if (!code) for (const type of syncother ? [ftype, ...s.saved.keys()] : [ftype]) s.saved.set(type, lineUp);
      return { code: code || (syncother ? COPIED : 0), parm1: ftype };
    },
    '7.8': ({ cardonlyid }, s) => s.leave(cardonlyid),
  },
}));
