// Who has hurt a boss most: the ranking, with the first three as figures, and what the places win.
import type { Id } from '#gen/net';
import { GlobalData } from '../../logic/GlobalData.ts';
import { LT } from '../../utils/StrUtils.ts';
import { RankWindow, type Tier } from './RankWindow.ts';

interface Fighter {
  id: Id;
  name: string;
  head: number;
  frame?: number;
  body: number;
  title?: number;
  damage: number;
}
const TYPE = 0;
/** `fighters`: the best first; `prizes`: begins with what the places win. */
export function showDamage(fighters: readonly Fighter[], mine: number, tiers?: readonly Tier[], prizes = false, again?: () => void) {
  const entries = fighters.map(
    ({ id: guid, name: szName, head: headId, frame: headframeid = 0, body: bodyId, title: titleId = 0, damage }, n) => ({
      type: TYPE,
      rank: n + 1,
      guid,
      szName,
      headId,
      headframeid,
      bodyId,
      titleId,
      text: String(damage),
    }),
  );
  const rank = 1 + fighters.findIndex(({ id }) => id === GlobalData.Only64ID);
  return RankWindow.getMe().open(
    {
      title: '伤害排行',
      caption: LT('总伤害：'),
      entries,
      tops: entries.slice(0, 3),
      own: { rank, val: String(fighters[rank - 1]?.damage ?? mine) },
      ...(tiers && { tiers }),
      ...(again && { again }),
    },
    prizes,
  );
}
