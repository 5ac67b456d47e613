// What the player gains and pays while nobody tells him.
import { TplCoin } from '#gen/tables';
import { once } from '../../frame/once.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { type IdCount, rows } from '../../tables/rows.ts';
import { cardItem } from '../icons/heroItem.ts';
import { owned } from './CostHtml.ts';

const others = once(() => new Set<() => readonly IdCount[]>());
/** What does not lie in the bag counts, too: whoever keeps it tells how much there is. */
export const countHeld = (kept: () => readonly IdCount[]) => void others().add(kept);
const standings = once(() => new Set<() => string>());
/** What is done without a price or a gain shows elsewhere: whoever knows how that stands writes it down. */
export const countStanding = (stands: () => string) => void standings().add(stands);

/** How much he has of each thing, each currency and each hero, by items. */
function holdings() {
  const held = new Map<number, number>();
  const add = (id: number, cnt: number) => held.set(id, cnt + (held.get(id) ?? 0));
  for (const { dwBaseId, dwCount } of GlobalData.GetBag.items.values()) add(dwBaseId, dwCount);
  for (const { id: coinType, item } of rows(TplCoin)) add(item, owned({ coinType, cost: 0 }));
  for (const { CardID } of EntityCardMgr.getMe().Cards) add(cardItem(CardID), 1);
  for (const kept of others()) for (const { id, cnt } of kept()) add(id, cnt);
  return held;
}
export interface Changes {
  readonly won: readonly IdCount[];
  /** Or something that is no possession stands otherwise. */
  readonly paid: boolean;
}
/** Tells later what has changed since. */
export function watchHoldings(): () => Changes {
  const before = holdings();
  const stood = [...standings()].map((stands) => [stands, stands()] as const);
  return () => {
    const now = holdings();
    const change = (id: number) => (now.get(id) ?? 0) - (before.get(id) ?? 0);
    return {
      won: [...now.keys()].map((id) => ({ id, cnt: change(id) })).filter(({ cnt }) => cnt > 0),
      paid: [...before.keys()].some((id) => change(id) < 0) || stood.some(([stands, was]) => stands() !== was),
    };
  };
}
