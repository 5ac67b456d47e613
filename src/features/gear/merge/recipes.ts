// Several pieces of equipment become a better one: the recipes, and what all that the player has would come to.
import { TblEquip, TblItem } from '#gen/tables';
import { EntityItem, GlobalData, growthOf, type IdCount, ItemEm, once, ResTypeEm, row, rows } from '#kit';

export interface Recipe {
  source: number;
  /** What it becomes. */
  item: EntityItem;
  /** So many of the source make one, for so much gold. */
  needs: number;
  gold: number;
  /** 1 for lords' equipment. */
  kind: number;
  slot: number;
}
export const recipes = once((): readonly Recipe[] =>
  rows(TblEquip, { type: 1 }).flatMap(({ id: source, com: [target, needs, gold = '0'] }) => {
    if (!target || !needs) return [];
    const kind = Number(row(TblItem, +target)?.subType === ItemEm.ItemEm_Sub_LordEquip);
    const slot = row(TblEquip, +target)?.index ?? 0;
    return [{ source, item: new EntityItem(+target), needs: +needs, gold: +gold, kind, slot }];
  }),
);
export const recipesOf = (kind: number, slot: number) => recipes().filter((r) => r.kind === kind && r.slot === slot);

export const pieces = (source: number) => GlobalData.GetBag.getItemsByBaseId(source);
const count = (items: readonly EntityItem[]) => items.reduce((sum, { dwCount }) => sum + dwCount, 0);
export const ownedOf = ({ source }: Recipe) => count(pieces(source));
export const possible = (r: Recipe) => ownedOf(r) >= r.needs && ResTypeEm.GetOwnResNum(ResTypeEm.RTE_JINBI) >= r.gold;

/** What becomes of everything plain, where the gains of one step feed the next. */
export function mergeAll(chain: readonly Recipe[], plain = (source: number) => count(pieces(source).filter((item) => !growthOf(item)))) {
  const results: IdCount[] = [];
  let carry = 0;
  let gold = 0;
  for (const [n, { source, needs, gold: price }] of chain.entries()) {
    const made = Math.floor((plain(source) + carry) / needs);
    const before = chain[n - 1];
    if (!made && carry && before) results.push({ id: before.item.dwBaseId, cnt: carry });
    carry = made;
    gold += made * price;
  }
  const last = chain.at(-1);
  if (carry && last) results.push({ id: last.item.dwBaseId, cnt: carry });
  return { results, gold };
}
