// Heroes of a mode that keeps their health from fight to fight, or has other players lend theirs.
import type { CmdIn, HireHero } from '#gen/net';
import { set } from '../../engine/set.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { GetDisPlay } from '../../logic/entity/hero/display.ts';

const HEALTH = 1;
const made = ({ hero, hpnow, hpMax, hireOnlyId, hireScoreVal }: HireHero) =>
  set(new EntityCard(hero ?? {}), { playerOnlyID: hireOnlyId, ext: { hpnow, hpMax, hireScoreVal } });
/** He wears what is usual for his job and star, and counts by that. */
export const inUsualGear = (hero: EntityCard) =>
  set(hero, {
    disInfo: GetDisPlay(hero.CardID, hero.Lev, hero.Star, hero.job, hero.OnlyID, hero.Task),
    ext: { ...hero.ext, hireScoreVal: 0 },
  });

/** Each is a copy that knows what he has left: the player's own first, then those who are lent to him. */
export function hiredHeroes({ myHeros = [], hireHrros = [] }: Partial<CmdIn['2.33']> = {}): EntityCard[] {
  const used = new Map(myHeros.map((one) => [one.hireOnlyId ? undefined : one.hero?.cardonlyid, one]));
  const own = EntityCardMgr.getMe().Cards.map((hero) => {
    const { hpnow, hpMax } = used.get(hero.OnlyID) ?? {};
    const full = hero.AttrFull.find(({ type }) => type === HEALTH)?.value ?? 0;
    return set(new EntityCard(hero.Data), { isCopy: true, ext: { hpnow: hpnow ?? full, hpMax: hpMax ?? full } });
  });
  const strangers = myHeros.filter((one) => one.hireOnlyId || !EntityCardMgr.getMe().FindByOnlyID(one.hero?.cardonlyid ?? 0));
  return [...own, ...strangers.map(made), ...hireHrros.map(made)];
}
