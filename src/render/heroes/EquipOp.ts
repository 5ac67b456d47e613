// A piece of equipment with what can be done with it: tapped it tells of itself, its buttons put it on or take it off.

import type { Id } from '#gen/net';
import { Cmd } from '#gen/net';
import { GlobalRef } from '#refs';
import { ItemEm } from '../../define/ItemEm.ts';
import type { Button, Label, Node } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { LT } from '../../utils/StrUtils.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import { showIcon } from '../icons/cells.ts';
import { GetEquipScore } from './gear.ts';

export interface EquipOp {
  readonly equip: EntityItem;
  /** Who wears it, or is to. */
  readonly owner: Id;
  readonly worn: boolean;
}
interface Parts {
  ctn: Node;
  name?: Label;
  intenLev?: Label;
  /** Its score. */
  rank?: Label;
  btnuse?: Button;
  btndrop?: Button;
}
const scoreOf = (item: EntityItem) =>
  item.baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao ? ` ${GlobalRef.s_LingBaoInten?.GetLingBaoScore(item) ?? 0}` : GetEquipScore(item);

export const wear = ({ equip, owner: cardonlyid }: EquipOp) => sendOnce(Cmd.wearPiece, { i64WearId: equip.i64Id, cardonlyid });
export const takeOff = ({ equip, owner: cardonlyid }: EquipOp) => sendOnce(Cmd.takeOffPiece, { itemid: equip.i64Id, cardonlyid });

/** Draws it in any cell; one that wants something else of its buttons sets them afterwards. */
export function showEquipOp(k: Parts, op: EquipOp) {
  const { equip, worn } = op;
  const icon = showIcon(k.ctn, equip);
  if (icon) icon.tap = () => GlobalRef.EquipTipTuPo?.Open(equip);
  if (k.name) k.name.text = equip.baseInfo?.name ?? '';
  if (k.intenLev) k.intenLev.text = equip.swhislev ? `+${equip.swhislev}` : '';
  if (k.rank) k.rank.text = LT('评分：#102040') + scoreOf(equip);
  if (k.btnuse) set(k.btnuse, { visible: !worn, tap: () => wear(op) });
  if (k.btndrop) set(k.btndrop, { visible: worn, tap: () => takeOff(op) });
}
