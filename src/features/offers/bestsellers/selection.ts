import { TplChoiceness } from '#gen/tables';
import { row, rows } from '#kit';

interface Sold {
  count: number;
  can: boolean;
}
/**
 * What the daily selection says of goods that it sells as well, by their ids: how often they were bought, and whether they still
 * can be. A bundle cannot once one of its parts was bought.
 */
export function selectionOf(bought: Readonly<Record<number, { count: number }>>, today: readonly number[]) {
  const noted = new Map<number, Sold>();
  const partsOf = ({ contain }: TplChoiceness) => contain.filter(Boolean);
  const isSold = (index: number) => {
    const goods = row(TplChoiceness, index)?.rechargeid ?? 0;
    return (bought[index]?.count ?? 0) > 0 || (today.includes(goods) && noted.has(goods));
  };
  for (const tpl of rows(TplChoiceness)) {
    const { count } = bought[tpl.index] ?? {};
    if (count !== undefined) noted.set(tpl.rechargeid, { count, can: true });
  }
  for (const tpl of rows(TplChoiceness)) {
    if (partsOf(tpl).some(isSold)) noted.set(tpl.rechargeid, { count: noted.get(tpl.rechargeid)?.count ?? 0, can: false });
  }
  return noted;
}
