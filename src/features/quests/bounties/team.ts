// Who goes out on an order: what it asks for, and who fits best.
import type { Id } from '#gen/net';
import type { TplOrder } from '#gen/tables';
import { type EntityCard, EntityCardMgr, sorted } from '#kit';

type Needs = Pick<TplOrder, 'reqType' | 'reqQua' | 'maxNum'>;
type Member = Pick<EntityCard, 'OnlyID' | 'Camp' | 'Star'>;

/** What nobody in the team covers yet: camps, and the stars that one of them must have. */
export function lacking({ reqType, reqQua }: Needs, team: readonly Member[]) {
  return {
    camps: reqType.filter((camp) => !team.some(({ Camp }) => Camp === camp)),
    star: team.some(({ Star }) => Star >= reqQua) ? 0 : reqQua,
  };
}
export const isReady = (needs: Needs, team: readonly Member[]) => {
  const { camps, star } = lacking(needs, team);
  return !camps.length && !star;
};
/** For each need that is open, the weakest hero who meets it. */
export function choose<H extends Member>(needs: Needs, team: readonly H[], free: readonly H[]): H[] {
  const weakest = sorted(free, ({ Star }) => Star);
  const picks: H[] = [];
  let { camps, star } = lacking(needs, team);
  for (const camp of camps) {
    const able = weakest.filter(({ Camp }) => Camp === camp);
    const strong = star ? able.find(({ Star }) => Star >= star) : undefined;
    if (strong) star = 0;
    const pick = strong ?? able[0];
    if (pick) picks.push(pick);
  }
  const strong = star ? weakest.find(({ Star }) => Star >= star) : undefined;
  return strong ? [...picks, strong] : picks;
}
/** A whole team by itself; nobody when it cannot be had. */
export function wholeTeam(needs: Needs, away: readonly Id[]) {
  const free = EntityCardMgr.getMe().Cards.filter(({ OnlyID }) => !away.includes(OnlyID));
  const team = choose(needs, [], free).slice(0, needs.maxNum);
  return isReady(needs, team) ? team : undefined;
}
