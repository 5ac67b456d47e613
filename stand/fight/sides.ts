// Line-ups to look at and to test with.

import { castOrder } from '../lords.ts';
import { HEROES, heroId } from '../rows/heroes.ts';
import type { Side } from './Fight.ts';

/** Two line-ups of heroes, others for each number, with lords, an assist hero and a backup. */
export function sides(seed: number): [Side, Side] {
  const side = (from: number, lord: number, playername: string): Side => {
    const [backup, ...places] = [0, 0, 1, 2, 3, 4, 7, 10].map((pos, n) => {
      const { sign, born } = HEROES[(from + 5 * n) % HEROES.length]!;
      return { card: heroId(sign, born), level: 30, pos };
    });
    return {
      lord,
      ride: from % 3 ? 10 * (from % 5) + 1 : 0,
      order: castOrder(lord, from),
      places,
      backups: backup ? [backup] : [],
      info: { playername, fightscore: 88_000 + 1234 * from },
    };
  };
  return [side(seed, 10001, '桃园盟主'), side(3 * seed + 2, 20001, '乱世枭雄')];
}
