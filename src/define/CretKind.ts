// Heroes and monsters by their ids.
import { TblCard, TblItem, TblMonster } from '#gen/tables';
import { row } from '../tables/rows.ts';

const MONSTERS = 1_000_000;
export const IsMonsterCard = (id: number) => id >= MONSTERS;
export const CretKind = {
  CretKind_Player: 1,
  IsMonsterCard,
  GetCardOrMonLoaderBase: (id: number) => (IsMonsterCard(id) ? row(TblMonster, id) : row(TblCard, id)),
  /** A hero's row, by his id or that of the item that stands for him. */
  GetCardLoaderBase: (id: number) => row(TblCard, { id }) ?? row(TblCard, { id: row(TblItem, { id })?.cardID ?? 0 }),
};
