// What became of deeds whose answer went with the link: it shows by what the player owns then.
import { TplCoin } from '#gen/tables';
import { GlobalRef } from '#refs';
import { clock } from '../../engine/clock.ts';
import { once } from '../../frame/once.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { type IdCount, rows } from '../../tables/rows.ts';
import { dayOf } from '../../utils/calendar.ts';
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

/** What tells later what became of a deed. */
export interface Lost {
  /** Of the server's calendar. */
  readonly day: number;
  readonly changes: () => Changes;
  /** Shows what it has won. */
  readonly show: ((won: readonly IdCount[]) => void) | undefined;
}
const today = () => dayOf(GlobalData.SvrSecs);
/** From now on. */
export const watchFor = (show: Lost['show']): Lost => ({ day: today(), changes: watchHoldings(), show });
/** After a return, what a fight has won may still be told. */
const SETTLED = 1500;
const DONE = '断线前的操作已经完成';
const UNSURE = '断线前的操作结果未知，请查看';
/** The player is back. What he had asked for was done or not, but nobody could tell him. */
export function tellLost(lost: readonly Lost[]) {
  const [first] = lost;
  if (!first) return;
  if (first.day !== today()) return FlowTextUtils.message(UNSURE); // a new day takes and gives, too
  const { won, paid } = first.changes();
  const show = lost.findLast((deed) => deed.show)?.show ?? ((all) => GlobalRef.LayGotEasy?.OpenLay(all, { desc: DONE }));
  if (won.length) return show(won);
  if (paid) return FlowTextUtils.message(DONE);
  clock.once(SETTLED, tellLost, () => {
    const later = first.changes();
    if (!later.won.length && !later.paid) FlowTextUtils.message(UNSURE);
  });
}
