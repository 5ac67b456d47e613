// The player's gems: those in their bag, and where a gem sits.
import type { GemRecord, Id } from '#gen/net';
import { TblSkill } from '#gen/tables';
import {
  AttrKind,
  type AttrPair,
  Cmd,
  cell,
  countHeld,
  type EntityItem,
  GlobalData,
  GlobalRef,
  ItemEm,
  ItemUtils,
  MgrCmn,
  once,
  raise,
  row,
  sendOnce,
} from '#kit';

export type Gem = ReturnType<typeof ItemUtils.GetGemLB> & GemRecord;
export const gemOf = (record: GemRecord): Gem => ItemUtils.GetGemLB(record);
/** A carved value up to this is none: the gem's row has it then. */
const UNSET = 0.01;
export function carvedOf({ randomattrtype: type, randomattrval, tpl }: Gem): AttrPair | undefined {
  if (!type) return undefined;
  return { type, value: randomattrval > UNSET ? randomattrval : (AttrKind.AttrArrayToDic(tpl?.markAttr ?? [])[type]?.value ?? 0) };
}
export const skillsOf = ({ tpl }: Gem) => (tpl?.skill ?? []).flatMap(({ id, cnt }) => row(TblSkill, id)?.[cnt] ?? []);
declare module '#gen/ui' {
  interface CellRecords {
    GemSkillCell: TblSkill;
  }
}
/** Its name; a tap tells what it does. */
cell('GemSkillCell', (k, baseInfo) => {
  k.name.text = `[${baseInfo.name}]`;
  k.name.tap = () => GlobalRef.SkillTips.open({ baseInfo, act: true });
});

export class MgrGemOp extends MgrCmn {
  static getMe = once(() => new MgrGemOp());
  #gems = new Map<Id, Gem>();
  override on = this.msgs({
    '3.90': ({ infos }) => {
      this.#gems = new Map(infos.map((gem) => [gem.gemonlyid, gemOf(gem)]));
      this.#changed();
    },
    '3.76': ({ geminfo }) => {
      if (geminfo) this.#gems.set(geminfo.gemonlyid, gemOf(geminfo));
      this.#changed();
    },
    '3.126': ({ gems }) => {
      for (const id of gems) this.#gems.delete(id);
      this.#changed();
    },
  });
  override MgrInit() {
    countHeld(() => this.GetGemBag().map(({ gemitemid: id }) => ({ id, cnt: 1 })));
  }
  #changed() {
    GlobalRef.MgrHeroLay.refresh();
    raise('gemsChanged');
  }
  GetGemBag(): Gem[] {
    return [...this.#gems.values()];
  }
  /** A gem as it is now, in the bag or in a piece of equipment. */
  now({ gemonlyid }: Gem): Gem | undefined {
    const [held] = this.holder(gemonlyid)?.gems ?? [];
    return this.#gems.get(gemonlyid) ?? (held && gemOf(held));
  }
  /** A piece of equipment as it is now, worn or not. */
  piece(id: Id): EntityItem | undefined {
    return GlobalRef.s_CEquipMgr.GetEquipByOID(id) ?? GlobalData.GetBag.items.get(id);
  }
  /** The piece that holds a gem. */
  holder(gem: Id): EntityItem | undefined {
    const worn = GlobalRef.s_CEquipMgr.GetEquipGemOid(gem);
    const lying = () => GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).find(({ gems }) => gems[0]?.gemonlyid === gem);
    return worn ? this.piece(worn) : lying();
  }
  /** As requests name its place: nothing for a gem in the bag. */
  GetAttachGem({ gemonlyid }: Gem): { cardonlyid: number; itemOnlyId: Id } | undefined {
    const itemOnlyId = gemonlyid && this.holder(gemonlyid)?.i64Id;
    const owner = itemOnlyId ? GlobalRef.s_CEquipMgr.GetOidByEquip(itemOnlyId) : -1;
    return itemOnlyId ? { cardonlyid: owner === -1 ? 0 : Number(owner), itemOnlyId } : undefined;
  }
  inlay(stoneonlyid: Id, itemOnlyId: Id) {
    const owner = GlobalRef.s_CEquipMgr.GetOidByEquip(itemOnlyId);
    sendOnce(Cmd.insertGem, { stoneonlyid, itemOnlyId, cardonlyid: owner === -1 ? 0 : owner });
  }
  takeOut(gem: Gem) {
    const seat = this.GetAttachGem(gem);
    if (seat) sendOnce(Cmd.removeGem, seat);
  }
}
declare module '#refs' {
  interface UiEvents {
    /** A gem came, went or changed. */
    gemsChanged: undefined;
  }
}
