// The two sides of a fight that is still to come, as they will stand on the field.
import { TblIns, TblInsMon, TblMonster } from '#gen/tables';
import { CretKind } from '../../define/CretKind.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { row } from '../../tables/rows.ts';
import { LT, ShowPower } from '../../utils/StrUtils.ts';
import { cell } from '../windows/cell.ts';

/** By place, with holes. */
export interface Troop {
  readonly heroes: readonly (EntityCard | undefined)[];
  /** They look to the left. */
  readonly foes?: boolean;
  /** The player cannot arrange them. */
  readonly fixed?: boolean;
}
export interface FightSide extends Troop {
  readonly name: string;
  /** Power, where the screen tells it. */
  readonly cp?: number | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    LayPvEBox: FightSide;
    YZFmtBox: Troop;
  }
}
/** A hero or monster whom nobody has, as his row tells him. */
export function genCard(cardid: number, cardonlyid = 0) {
  const tpl = CretKind.GetCardOrMonLoaderBase(cardid);
  return tpl && new EntityCard({ cardid, cardonlyid, lev: 'level' in tpl ? tpl.level : 1 });
}
/** Those who guard an instance. */
export function guardsOf(ins: number): FightSide {
  const heroes: (EntityCard | undefined)[] = [];
  for (const { id, cnt: pos } of row(TblInsMon, ins)?.monInfo ?? []) heroes[pos] = genCard(id);
  return { name: row(TblIns, ins)?.name ?? '', heroes, foes: true };
}

/** The power of monsters together, as their rows tell it. */
export const monsterPower = (ids: readonly number[]) => ids.reduce((sum, id) => sum + (row(TblMonster, id)?.cp ?? 0), 0);
export const guardPower = (ins: number) => monsterPower((row(TblInsMon, ins)?.monInfo ?? []).map(({ id }) => id));

cell('YZFmtBox', (k, { heroes, foes = false, fixed = foes }, self) => {
  const boxes = [k.item0, k.item1, k.item2, k.item3, k.item4, k.item5, k.item6, k.item7, k.item8, k.item9];
  const turned = k.item0.x < k.item7.x;
  k.labNone.visible = !fixed && !heroes.some(Boolean);
  for (const [pos, box] of boxes.entries()) {
    if (turned !== foes) box.x = self.width - box.width - box.x;
    box.dataSource = heroes[pos];
    for (const part of [box.ui.labName, box.ui.team, box.ui.tip]) part.visible = false; // there is no room, and nothing to do here
  }
});
cell('LayPvEBox', (k, side) => {
  k.name.text = PlatformInterface.getMe().unSrvName(side.name);
  k.imgCpDi.visible = side.cp !== undefined;
  k.cp.text = LT('战力：#101091') + ShowPower(side.cp ?? 0);
  k.ListBox.dataSource = side;
});
