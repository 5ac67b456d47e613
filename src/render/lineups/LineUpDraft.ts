// A line-up while the player arranges it: who may stand where.
import { TplFmtShape } from '#gen/tables';
import type { TextName } from '#gen/texts';
import { GlobalRef } from '#refs';
import { CardCampType } from '../../define/CardCampType.ts';
import { FunctionID } from '../../define/FunctionID.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { isUnlocked } from '../../logic/unlocked.ts';
import { row } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { AttrUtils } from '../../utils/AttrUtils.ts';
import { sorted } from '../../utils/by.ts';
import { CardUtils } from '../heroes/CardUtils.ts';
import { FULL, type LineUp, type Placed } from './LineUps.ts';
import { monsterPower } from './sides.ts';

/** How many stand at most. */
const MOST = 6;
/** On how many places. */
const PLACES = 10;
/** How many assist them. */
const ASSISTS = 1;
/** Open until a shape says otherwise. */
const USUAL = [0, 3, 4, 7, 8, 9];

/** What a line-up may hold. */
export interface Rules {
  /** The server keeps it under this; those whose heroes keep their health begin at `FULL`. */
  readonly type: number;
  /** How many may stand; six, unless told. */
  readonly most?: number;
  /** Why somebody has to stay, if he has. */
  stays?(hero: EntityCard): TextName | undefined;
  /** Heroes of chaos assist, unless this is false. */
  readonly assists?: boolean;
  /** The automatic set-up goes by power in place of level, or also keeps whoever stands there already. */
  readonly auto?: 'power' | 'adds';
}
type Places = (EntityCard | undefined)[];
/** Heroes of others may have the same id as one of the player's. */
export const sameHero = (a: EntityCard, b: EntityCard | undefined) => a.OnlyID === b?.OnlyID && a.playerOnlyID === b.playerOnlyID;
const isChaos = (hero: EntityCard) => hero.Camp === CardCampType.CardCampType_HUNDUN;

export class LineUpDraft {
  /** By place, from 0. */
  readonly heroes: Places = Array(PLACES).fill(undefined);
  readonly assists: Places = Array(ASSISTS).fill(undefined);
  /** 0 for none. */
  lord = 0;
  #shape = 1;
  #open: readonly number[] = USUAL;

  constructor(
    readonly rules: Rules,
    saved?: LineUp,
    find: (placed: Placed) => EntityCard | undefined = () => undefined,
  ) {
    this.lord = saved?.lord ?? 0;
    for (const one of saved?.heroes ?? []) if (one.pos < PLACES) this.heroes[one.pos] = find(one);
    for (const one of saved?.assists ?? []) if (one.pos < ASSISTS) this.assists[one.pos] = find(one);
    this.shape = saved?.shape || 1;
  }
  /** Whoever stands where the new shape has no place goes to one that is free. */
  get shape() {
    return this.#shape;
  }
  set shape(id: number) {
    this.#shape = id;
    this.#open = row(TplFmtShape, id)?.fmts ?? USUAL;
    const free = this.#open.filter((pos) => !this.heroes[pos]);
    for (const pos of this.heroes.keys()) if (this.heroes[pos] && !this.isOpen(pos)) this.swap(pos, free.shift() ?? pos);
  }
  /** The formation art of its lord. */
  get art() {
    return GlobalRef.EntityLeadroleMgr?.findEntity(this.lord)?.m_ZhenFa ?? 0;
  }
  isOpen(pos: number) {
    return this.#open.includes(pos);
  }
  get placed() {
    return this.heroes.flatMap((hero, pos) => (hero ? { hero, pos } : []));
  }
  get all() {
    return [...this.heroes, ...this.assists].flatMap((hero) => hero ?? []);
  }
  has(hero: EntityCard) {
    return this.all.some((one) => sameHero(one, hero));
  }
  /** Once all heroes are told anew, those who stand here are others than before. */
  renew(from: readonly EntityCard[]) {
    for (const places of [this.heroes, this.assists])
      for (const [pos, there] of places.entries()) if (there) places[pos] = from.find((hero) => sameHero(hero, there)) ?? there;
  }
  /** How many may stand. */
  get most() {
    return this.rules.most ?? MOST;
  }
  get isFull() {
    return this.placed.length >= this.most;
  }
  /** Whether places stay empty even then. */
  get leavesPlaces() {
    return this.most < this.#open.length;
  }
  get mayAssist() {
    return this.rules.assists !== false && isUnlocked(FunctionID.FID_ZhuZhan);
  }

  /** Puts him on the first free place; the player is told why not. */
  add(hero: EntityCard): boolean {
    if (!CardUtils.getMe().checkCanFmt(hero)) return false;
    const assists = isChaos(hero);
    if (assists && !this.mayAssist) return false;
    const places = assists ? this.assists : this.heroes;
    const room = assists || !this.isFull;
    const pos = places.findIndex((there, n) => !there && (assists || this.isOpen(n)));
    if (room && pos >= 0) places[pos] = hero;
    else FlowTextUtils.messageLocal(assists ? '助战位已满' : '上阵英雄已满');
    return room && pos >= 0;
  }
  remove(hero: EntityCard): boolean {
    const why = this.rules.stays?.(hero);
    if (why) FlowTextUtils.messageLocal(why);
    else
      for (const places of [this.heroes, this.assists])
        for (const [pos, there] of places.entries()) if (sameHero(hero, there)) places[pos] = undefined;
    return !why;
  }
  swap(from: number, to: number) {
    [this.heroes[from], this.heroes[to]] = [this.heroes[to], this.heroes[from]];
  }

  /** Chooses among these: for each hero his best card, the shields in front. */
  fill(from: readonly EntityCard[]) {
    const { auto, stays } = this.rules;
    if (auto !== 'adds') for (const hero of this.all) if (!stays?.(hero)) this.remove(hero);
    const signs = new Set(this.all.map(({ Sign }) => Sign));
    const newcomer = ({ Sign }: EntityCard) => !signs.has(Sign) && Boolean(signs.add(Sign));
    const able = from.filter((hero) => hero.ext.hpnow !== 0 && CardUtils.getMe().checkCanFmt(hero, false));
    const fighters = able.filter((hero) => !isChaos(hero));
    const isKept = ({ OnlyID, isTryUse }: EntityCard) => !isTryUse && OnlyID >= 0; // heroes whom the game lends are there to be tried
    const best = auto
      ? sorted(fighters, isKept, ({ Cp }) => -Cp)
      : sorted(
          fighters,
          isKept,
          ({ Lev }) => -Lev,
          ({ Star }) => -Star,
        );
    const helpers = sorted(
      able.filter(isChaos),
      ({ Star }) => -Star,
      ({ Lev }) => -Lev,
      ({ Sign }) => -Sign,
    );
    const free = Math.max(0, this.most - this.placed.length);
    for (const hero of sorted(best.filter(newcomer).slice(0, free), ({ job }) => job)) this.add(hero);
    if (this.mayAssist) for (const hero of helpers.slice(0, this.assists.filter((there) => !there).length)) this.add(hero);
  }

  /** Of the heroes as they stand here, and of their lord. */
  get power() {
    const fighters = this.rules.type < FULL ? this.all : this.heroes.flatMap((hero) => hero ?? []);
    return lordScore(this.lord) + fighters.reduce((sum, hero) => sum + scoreIn(hero, this.rules.type, this.lord), 0);
  }
}
export const lordScore = (lord: number) => (lord ? AttrKind.GetFightScoreByAttrArray(AttrUtils.getFinalAttr('lord', lord)) : 0);
/** What somebody is worth in a line-up, under its lord. */
export function scoreIn(hero: EntityCard, fmt: number, lord: number): number {
  const { hireScoreVal } = hero.ext;
  if (hireScoreVal) return hireScoreVal;
  if (!hero.countsAsOwn) return monsterPower([hero.CardID]) || hero.Cp;
  return AttrKind.GetFightScoreByAttrArray(AttrUtils.getFinalAttr('hero', hero.OnlyID, true, { fmt, lordID: lord || -1, pre: true }));
}
