// What heroes and lords wear, as the server tells it: the pieces, and whose they are. Screens ask here and keep no copy.
import type { CmdIn, Id, stItem } from '#gen/net';
import { LingShiTpl } from '#gen/tables';
import {
  AttrUtils,
  Cmd,
  type EntityCard,
  type EntityItem,
  EquipDefine,
  GetEquipScore,
  GlobalData,
  GlobalID,
  GlobalRef,
  gearAttrs,
  ItemCopy,
  ItemEm,
  MgrCmn,
  once,
  row,
  send,
  sendOnce,
  sorted,
} from '#kit';

/** Global value: what each additional attribute of an ornament adds to its score, in ten-thousandths. */
const PER_ATTR = 758;
/** Global value: what each level adds. */
const PER_LEVEL = 759;
const ORDINARY = [EquipDefine.EquipPos_WuQi, EquipDefine.EquipPos_YiFu, EquipDefine.EquipPos_Xie, EquipDefine.EquipPos_TouKui];
/** Other kinds of equipment have higher sub-types. */
const OF_HEROES = 2;

declare module '#refs' {
  interface ShownHero {
    /** As messages tell them, or already made. */
    equips?: readonly (stItem | EntityItem)[];
  }
}
interface Ornament {
  info: { baseid: number; intenlv?: number; attrs?: Rolled | null; attr?: Rolled | null };
}
interface Rolled {
  exattrs: readonly { attrtype: number }[];
}

export class MgrHeroEquip extends MgrCmn {
  static getMe = once(() => new MgrHeroEquip());
  /** All that anybody wears, by its unique id. */
  equipBag = new Map<Id, EntityItem>();
  /** The ids of what each hero or lord wears; a piece itself knows its slot. */
  readonly #owners = new Map<Id, Set<Id>>();
  /** Who is to wear which pieces by the latest request: the answer does not say it. */
  #asked: readonly [owner: Id, pieces: readonly EntityItem[]] | undefined;
  override on = this.msgs({
    '3.25': ({ cardequips }) => {
      this.equipBag = new Map(cardequips.map((piece) => [piece.i64ItemID, ItemCopy.Copy(piece)]));
      this.#asked = undefined;
      this.#changed();
    },
    '3.24': ({ theitems }) => {
      for (const { cardonlyid, itemonlyids } of theitems) this.#owners.set(cardonlyid, new Set(itemonlyids));
      this.#changed();
    },
    '3.28': ({ delitemonlyid, theitem }) => {
      if (delitemonlyid) this.equipBag.delete(delitemonlyid);
      else if (theitem) this.equipBag.set(theitem.i64ItemID, ItemCopy.Copy(theitem));
      this.#changed();
    },
    '3.19': (b) => this.#wore(b),
    '3.18': ({ nErrorCode }) => {
      const [roleIndex = 0, pieces = []] = this.#asked ?? [];
      this.#asked = undefined;
      for (const { i64Id: i64WearId, equipInfo } of pieces) this.#wore({ nErrorCode, roleIndex, btPos: equipInfo?.index ?? 0, i64WearId });
    },
    '3.16': ({ thecode, cardonlyid, itemid }) => {
      if (thecode) return;
      this.#owners.get(cardonlyid)?.delete(itemid);
      this.equipBag.delete(itemid);
      this.#changed();
    },
    '2.6:3.166': ({ code }) => {
      if (code) return;
      GlobalRef.s_Lingshichange.TurnOff();
      this.#changed();
    },
  });
  override MgrInit() {
    AttrUtils.bindFuncExt('hero', (hero) => this.GetAbiByOID(hero));
    AttrUtils.bindFuncExt('shownHero', ({ equips = [], cardid }) =>
      gearAttrs(
        equips.map((piece) => ('i64ItemID' in piece ? ItemCopy.Copy(piece) : piece)),
        cardid,
      ),
    );
  }
  /** Puts on several pieces of the bag at once. Until the answer is there, nobody else can choose: he would take the same. */
  wearAll(owner: Id, pieces: readonly EntityItem[]) {
    const i64EquipId = pieces.map(({ i64Id }) => i64Id);
    if (sendOnce(Cmd.wearPieces, { i64EquipId, cardonlyid: owner }, 'gear')) this.#asked = [owner, pieces];
  }
  /** Takes several pieces off at once: the last request stands for all of them. */
  dropAll(cardonlyid: Id, pieces: readonly EntityItem[]) {
    for (const [n, { i64Id: itemid }] of pieces.entries())
      if (n < pieces.length - 1) send(Cmd.takeOffPiece, { itemid, cardonlyid });
      else sendOnce(Cmd.takeOffPiece, { itemid, cardonlyid }, 'gear');
  }
  #wore({ nErrorCode, roleIndex, btPos, i64WearId }: CmdIn['3.19']) {
    if (nErrorCode) return;
    const before = this.getEquip(roleIndex, btPos);
    const worn = this.#owners.get(roleIndex) ?? new Set<Id>();
    if (before) worn.delete(before.i64Id);
    for (const ids of this.#owners.values()) ids.delete(i64WearId); // whoever had it before
    this.#owners.set(roleIndex, worn.add(i64WearId));
    GlobalRef.LayEquipChange.TurnOff();
    GlobalRef.EquiplistPanelLeadrole.TurnOff();
    this.#changed();
  }
  #changed() {
    GlobalRef.MgrHeroLay.refresh();
  }

  getEquip(owner: Id, slot: number): EntityItem | undefined {
    return this.GetHeroEquips(owner)?.find((item) => item.equipInfo?.index === slot);
  }
  GetEquipByOID(item: Id) {
    return this.equipBag.get(item);
  }
  /** All that somebody wears, by slot; null for one of whom nothing was told. */
  GetHeroEquips(owner: Id): EntityItem[] | null {
    const ids = this.#owners.get(owner);
    return ids
      ? sorted(
          [...ids].flatMap((id) => this.equipBag.get(id) ?? []),
          (item) => item.equipInfo?.index ?? 0,
        )
      : null;
  }
  /** Who wears a piece; -1 for nobody. */
  GetOidByEquip(item: Id): Id {
    return [...this.#owners].find(([, ids]) => ids.has(item))?.[0] ?? -1;
  }
  /** The piece that holds a gem, 0 for none. */
  GetEquipGemOid(gem: Id): Id {
    return [...this.equipBag.values()].find((item) => item.gems[0]?.gemonlyid === gem)?.i64Id ?? 0;
  }
  /** What a screen has learnt of a worn piece. */
  UpdateOneEquip<K extends 'param1' | 'nparm'>(id: Id, field: K, value: EntityItem[K]) {
    const item = this.equipBag.get(id);
    if (!item) return;
    item[field] = value;
    this.#changed();
  }
  DelItemInEquipBag(id: Id) {
    this.equipBag.delete(id);
  }
  GetScore({ info }: Ornament): number {
    const base = row(LingShiTpl, info.baseid)?.score ?? 0;
    const more = (info.attrs ?? info.attr)?.exattrs.filter(({ attrtype }) => attrtype).length ?? 0;
    const raised = (count: number, global: number) => 1 + (count * GlobalID.getVal(global)) / 10000;
    return Math.floor(base * raised(more, PER_ATTR) * raised(info.intenlv ?? 0, PER_LEVEL));
  }
  /** Whether the bag has something better for one of a hero's ordinary places. */
  ChkRDEquip({ OnlyID }: EntityCard): boolean {
    const pieces = GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(
      (item) => !item.expired && (item.baseInfo?.subType ?? 0) < OF_HEROES,
    );
    return ORDINARY.some((slot) => {
      const worn = this.getEquip(OnlyID, slot);
      const score = worn ? GetEquipScore(worn) : 0;
      return pieces.some((item) => item.equipInfo?.index === slot && GetEquipScore(item) > score);
    });
  }
  /** What a hero of the player's gains by all that he wears. */
  GetAbiByOID(hero: Id) {
    return gearAttrs(this.GetHeroEquips(hero) ?? [], GlobalRef.EntityCardMgr.FindByOnlyID(hero)?.CardID ?? 0);
  }
}
