// What a hero has cost, and gives back when he begins anew or goes. Only a preview: the server decides.
import { globals } from '#gen/globals';
import { TplCardLev, TplCardQua, TplCardSkill } from '#gen/tables';
import { GlobalRef } from '#refs';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { tasksDone } from '../../logic/entity/hero/growth.ts';
import { soulsFor } from '../../logic/entity/hero/needs.ts';
import { GlobalID } from '../../logic/GlobalData.ts';
import { type AttrPair, type IdCount, row, rows, summed } from '../../tables/rows.ts';
import { cardItem } from '../icons/heroItem.ts';

const EQUIPMENT = [0, 1, 2, 3];
const TREASURE = 4;
const amounts = (list: readonly AttrPair[] = []): IdCount[] =>
  list.map(({ type, value }) => ({ id: ResTypeEm.GetResItemID(type), cnt: value }));
const one = (id: number): IdCount => ({ id, cnt: 1 });
const worn = (hero: EntityCard, slots: readonly number[]) =>
  slots.flatMap((slot) => GlobalRef.s_CEquipMgr?.getEquip(hero.OnlyID, slot) ?? []).map(({ dwBaseId }) => one(dwBaseId));

/** What it takes to come from a level to another: each row tells the price of reaching its level. */
export const spentOnLevels = (from: number, to: number): IdCount[] =>
  summed(
    rows(TplCardLev)
      .filter(({ id }) => id > from && id <= to)
      .flatMap(({ cost2 }) => amounts(cost2)),
  );
export function eaten({ Pellet }: EntityCard): IdCount[] {
  const id = GlobalID.given(globals.heroPellet);
  return id ? Pellet.map(({ cnt }) => ({ id, cnt })) : [];
}

/** By what it was spent on. */
const SPENT = {
  grade({ GLev }: EntityCard): IdCount[] {
    const { totalCostWealth, totalCostItem = [] } = (GLev && row(TplCardQua, { id: GLev })) || {};
    return [...amounts(totalCostWealth), ...totalCostItem];
  },
  level: ({ Lev }: EntityCard) => amounts(Lev > 1 ? row(TplCardLev, { id: Lev })?.totalCost : []),
  /** Copies come back as the items that stand for them, other heroes as those that take their place. */
  tasks: ({ CardID, Task }: EntityCard) =>
    tasksDone({ id: CardID }, Task).flatMap(({ cardCost1, cardCost2, itemCost1, itemCost2 }) => [
      ...cardCost1.map(({ id, cnt }) => ({ id: cardItem(id), cnt })),
      ...soulsFor(cardCost2),
      ...itemCost1,
      ...itemCost2,
    ]),
  gear: (hero: EntityCard) => worn(hero, [...EQUIPMENT, TREASURE]),
  fates: ({ Fates }: EntityCard) => Fates.map(({ baseId }) => one(baseId)),
  runes: ({ rune }: EntityCard) => rune.map(({ baseid }) => one(baseid)),
  talents: ({ JueXue }: EntityCard) => JueXue.flatMap(({ skillid: id, lev }) => row(TplCardSkill, { id, lev })?.itemRecovery ?? []),
  pellets: eaten,
};
type Part = keyof typeof SPENT;

/** Each item once; of all that was spent on him, or of these parts alone. */
export function getBackItems(hero: EntityCard, parts: readonly Part[] = Object.keys(SPENT) as Part[]): IdCount[] {
  return summed(parts.flatMap((part) => SPENT[part](hero))).filter(({ id, cnt }) => id && cnt);
}
const CALLED = { grade: '升阶材料', tasks: '升星任务的材料', talents: '武学', pellets: '丹药' } satisfies Partial<Record<Part, string>>;
/** What goes with them, however much it has cost: `more`, and what was spent on these parts; nothing if there is none. */
export function lostWith(heroes: readonly EntityCard[], parts: readonly (keyof typeof CALLED)[] = [], ...more: string[]) {
  const spent = parts.filter((part) => heroes.some((hero) => getBackItems(hero, [part]).length)).map((part) => CALLED[part]);
  const beasts = heroes.some(({ gmlv }) => gmlv > 1) ? ['神兽的培养'] : [];
  const odds = heroes.some(({ assistodds }) => assistodds) ? ['混沌降临的培养'] : [];
  const lost = [...more, ...spent, ...beasts, ...odds];
  return lost.length ? `${lost.join('、')}不会返还` : '';
}
