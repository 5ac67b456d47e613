// What the tips of spirit stones offer and need.
import type { CardLingShi, Id } from '#gen/net';
import { type EntityItem, provide } from '#kit';
import './cells.ts';
import { LingshiTips, Lingshitip } from './tips.ts';

declare module '#refs' {
  interface Slots {
    LingshiTips: LingshiTips;
    Lingshitip: Lingshitip;
    s_Lingshichange: s_Lingshichange;
    s_Lingshiop: s_Lingshiop;
  }
  /** A stone as the server tells it, with the item that shows it; a worn one also with its slot and its hero's card id. */
  interface StoneRecord {
    readonly info: CardLingShi;
    readonly infos: EntityItem;
    readonly index?: number;
    readonly cardid?: number;
  }
  interface LingshiTips {
    Open(stone: StoneRecord, showButtons?: boolean, fromBag?: boolean, hero?: number, hideButtons?: boolean): void;
  }
  interface Lingshitip {
    openlay(item: EntityItem, hideButton?: boolean): void;
  }
  // needed of others
  interface s_Lingshichange {
    /** The list shows the worn stone when `equip` has an `info`. */
    open(slot: { index: number; equip: CardLingShi & { info?: CardLingShi }; cardid: number }): void;
  }
  interface s_Lingshiop {
    open(stone: StoneRecord & { cardonlyid: Id }): void;
  }
  interface s_CEquipMgr {
    GetScore(stone: StoneRecord): number;
  }
}
provide('LingshiTips', LingshiTips.getMe);
provide('Lingshitip', Lingshitip.getMe);
