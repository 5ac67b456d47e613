// What the tips of equipment offer and need.
import type { Id } from '#gen/net';
import { type EntityItem, provide } from '#kit';
import './cells.ts';
import { EquipTipLeadrole, EquipTipTuPo, TipEquips } from './TipEquips.ts';

declare module '#refs' {
  interface Slots {
    TipEquips: TipEquips;
    EquipTipLeadrole: TipEquips;
    EquipTipTuPo: TipEquips;
    s_CEquipMgr: s_CEquipMgr;
    s_EquipMerage: s_EquipMerage;
    s_EquipTrans: s_EquipTrans;
    s_Lord: s_Lord;
    LayEquipChange: EquipChangeList;
    EquiplistPanelLeadrole: EquipChangeList;
    RuneSkillPanelLeadrole: Panel;
    MgrGem: MgrGem;
    MgrGemChange: MgrGemChange;
    MgrCardInfo: MgrCardInfo;
  }
  interface TipEquips {
    /** `worn` and `hero`, a card id, tell on whom the piece is shown. */
    Open(item: EntityItem, showButtons?: boolean, fromBag?: boolean, worn?: boolean, hero?: number): void;
    TurnOff(): void;
  }
  // needed of others
  interface s_CEquipMgr {
    GetEquipScore(item: EntityItem): number;
    getEquip(owner: Id, slot: number): EntityItem | null | undefined;
  }
  interface s_EquipMerage {
    CanMerage(item: number): boolean;
    openItem(item: EntityItem): void;
  }
  interface s_EquipTrans {
    open(item: EntityItem): void;
  }
  interface s_Lord {
    /** The lord who is shown. */
    readonly curOnlyid: Id;
    /** A piece that is better than the one given. */
    getMaxEquip(slot: number, worn?: EntityItem): EntityItem | undefined;
  }
  interface EquipSlot {
    index: number;
    equip: EntityItem | null;
    cardid: number;
  }
  interface EquipChangeList {
    open(slot: EquipSlot): void;
  }
  interface MgrGem {
    /** Whether the player holds a first or a better gem for the piece. */
    ChkEquipGem(item: EntityItem): boolean;
  }
  interface MgrGemChange {
    Open(item: EntityItem): void;
  }
  interface MgrHeroLay {
    /** The page of gems is shown. */
    readonly isGem: boolean;
  }
  interface LayObserv {
    readonly isOpen: boolean;
  }
  interface MgrCardInfo {
    /** What another player's hero wears. */
    FindEquip(slot: number): EntityItem | null;
  }
}
provide('TipEquips', TipEquips.getMe);
provide('EquipTipLeadrole', EquipTipLeadrole.getMe);
provide('EquipTipTuPo', EquipTipTuPo.getMe);
