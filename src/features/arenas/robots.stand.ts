// Robots fill the ladders where players lack.
import type { IdCount } from '#kit';
import type { Side } from '#stand/fight/Fight';
import { upTo } from '#stand/pack';
import { HEROES, heroId } from '#stand/rows/heroes';

const CORPS = ['黄巾', '乌桓', '山越', '西凉', '丹阳', '青州', '白波', '南蛮'];
const RANKS = ['步卒', '弓手', '骑兵', '什长', '校尉'];
const PLACES = [0, 3, 4, 7, 8];
/** What a recruit of their kind has, and gains with each level. */
const POWER = { first: 640, more: 24 };

/** So many, the strongest first, whose level is the given one. */
export const robots = (count: number, best = 40) =>
  upTo(count).map((n) => {
    const lev = Math.max(5, best - Math.floor((best * n) / count));
    const heroes = PLACES.map((pos, i) => ({ hero: HEROES[(5 * n + 7 * i) % HEROES.length]!, pos }));
    const [first] = heroes;
    return {
      n,
      lev,
      sex: 1,
      name: CORPS[n % CORPS.length]! + RANKS[Math.floor(n / CORPS.length) % RANKS.length]!,
      power: PLACES.length * (POWER.first + POWER.more * lev),
      head: first!.hero.name,
      card: heroes.map(({ hero, pos }) => `${heroId(hero.sign, hero.born)}_${pos}`).join('|'),
    };
  });
/** The look of a robot's first hero, whose head his row has, too. */
const lookOf = ([first]: readonly IdCount[]) => 10_000 + Math.floor((first?.id ?? 0) / 100);
/** One of them as a side of a fight; his row says who stands where. */
export const robotSide = ({ name, lev, card }: { name: string; lev: number; card: readonly IdCount[] }, fightscore: number): Side => ({
  places: card.map(({ id, cnt: pos }) => ({ card: id, level: lev, pos })),
  info: { playername: name, level: lev, fightscore, headid: lookOf(card) },
});
