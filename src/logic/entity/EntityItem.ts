// An item: a stack the player owns, a cost, a reward, or a picture of one on a screen.
import type { GemRecord, Id } from '#gen/net';
import { TblEquip, TblEquipQiangHua, TblFate, TblFragment, TblGemAttr, TblItem } from '#gen/tables';
import { ItemEm } from '../../define/ItemEm.ts';
import { row } from '../../tables/rows.ts';
import { serverTime } from '../serverTime.ts';

interface EntityItemLocation {
  btLocation: number;
  btTableID: number;
  /** Slot of worn equipment. */
  btIndex: number;
}
/** What the server tells of an item, with the rows that describe it. Items made for display know no more than what and how many. */
export class EntityItem {
  /** Where an owned one lies. */
  Location: EntityItemLocation | undefined;
  /** Other than 0 while it is bound to the player. */
  btBinding = 0;
  /** Server second at which it expires, 0 for never. */
  endtime = 0;
  /** Means something else for each kind of item. */
  nparm = 0;
  /** Level of a relic, or of an item made for display; of other equipment the inlaid gem. */
  param1 = 0;
  swlev = 0;
  /** Highest level ever reached. */
  swhislev = 0;
  /** Skill id × 100 + level. */
  swskillinfo = 0;
  swrefinepreview = 0;
  gemstoneID = 0;
  gems: readonly GemRecord[] = [];
  /** Kinds of its additional attributes, and their values. */
  arAffix: readonly number[] = [];
  arAffixAttr: readonly number[] = [];
  /** All numbers of the text that it was read from, where there are more than two. */
  tplArgs: readonly number[] | undefined;
  /** Not looked at yet. */
  isNew = false;
  /** 1 on what the vault's window lists as stored: its tips take it out in place of storing it. */
  vaultType = 0;

  constructor(
    public dwBaseId = 0,
    public dwCount = 1,
    public i64Id: Id = 0,
  ) {}

  get canExpire() {
    return (this.baseInfo?.expireTime ?? 0) > 0;
  }
  get expired() {
    return this.endtime > 0 && this.canExpire && serverTime.now >= this.endtime;
  }
  /** It travels in the field of the soul-casting progress, counted from 100 on. */
  get mark() {
    return this.nparm - 100;
  }
  get baseInfo() {
    return row(TblItem, this.dwBaseId);
  }
  get equipInfo() {
    return this.#is(ItemEm.ItemEm_Wuqi) ? row(TblEquip, this.dwBaseId) : undefined;
  }
  /** What a fragment makes. */
  get fragTpl() {
    return this.#is(ItemEm.ItemEm_KapaiSuipian) ? row(TblFragment, this.dwBaseId) : undefined;
  }
  /** What the highest level reached has brought. */
  get szTpl() {
    return (this.equipInfo?.qianghuaLimit ?? 0) > 0 ? row(TblEquipQiangHua, this.dwBaseId)?.[this.swhislev] : undefined;
  }
  get fateTpl() {
    const fateID = this.baseInfo?.fateID || (this.#is(ItemEm.ItemEm_MingGe) && this.dwBaseId);
    return fateID ? row(TblFate, fateID)?.[1] : undefined;
  }
  /** The gem itself, or the one as which it counts; of other things the one that is inlaid. */
  get gemTpl() {
    if (this.#is(ItemEm.ItemEm_Baoshi)) return row(TblGemAttr, { id: this.dwBaseId }) ?? row(TblGemAttr, this.baseInfo?.gemID ?? 0);
    const gem = this.gemstoneID || this.gems[0]?.gemitemid;
    return gem ? row(TblGemAttr, { id: gem }) : undefined; // of treasures and artifacts it is their level
  }
  #is(type: number) {
    return this.baseInfo?.type === type;
  }
}
