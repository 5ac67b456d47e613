// Robots fill the ladders where players lack.
import type { IdCount } from '#kit';
import type { Side } from '#stand/fight/Fight';
import { model } from '#stand/models';
import { upTo } from '#stand/pack';
import { HEROES } from '#stand/rows/heroes';
import { monsterId } from '#stand/rows/world';

const CORPS = ['黄巾', '乌桓', '山越', '西凉', '丹阳', '青州', '白波', '南蛮'];
const RANKS = ['步卒', '弓手', '骑兵', '什长', '校尉'];
const PLACES = [0, 3, 4, 7, 8];
/** What a soldier of their kind has, and gains with each level. */
const POWER = { first: 450, more: 19 };
/** The soldiers of each chapter are so many levels above those before. */
const CHAPTER = 8;

/** So many, the strongest first, whose level is the given one. */
export const robots = (count: number, best = 40) =>
  upTo(count).map((n) => {
    const lev = Math.max(5, best - Math.floor((best * n) / count));
    const hero = HEROES[(5 * n) % HEROES.length]!;
    return {
      n,
      lev,
      sex: 1,
      name: CORPS[n % CORPS.length]! + RANKS[Math.floor(n / CORPS.length) % RANKS.length]!,
      power: PLACES.length * (POWER.first + POWER.more * lev),
      head: hero.name,
      body: model(hero.sign, hero).uiModel,
      card: PLACES.map((pos, i) => `${monsterId(Math.floor(lev / CHAPTER), (n + i) % 4)}_${pos}`).join('|'),
    };
  });
interface Robot {
  name: string;
  lev: number;
  card: readonly IdCount[];
  /** The picture of a hero, whose look he has. */
  head?: string;
}
/** One of them as a side of a fight; his row says who stands where. */
export const robotSide = ({ name, lev, card, head }: Robot, fightscore: number): Side => ({
  places: card.map(({ id, cnt: pos }) => ({ card: id, level: lev, pos })),
  info: { playername: name, level: lev, fightscore, headid: 10_000 + (HEROES.find((hero) => head?.includes(hero.name))?.sign ?? 0) },
});
