// What sells, and for whom.
import type { Id } from '#gen/net';
import { type EntityItem, provide } from '#kit';
import { LordEquipSellTip, ManagerItemSell } from './ManagerItemSell.ts';
import { MgrEquipAutoSell } from './MgrEquipAutoSell.ts';
import { TipSellCardSoul } from './TipSellCardSoul.ts';

declare module '#refs' {
  interface Slots {
    ManagerItemSell: ManagerItemSell;
    LordEquipSellTip: LordEquipSellTip;
    MgrEquipAutoSell: Panel;
    s_RoleCfgMgr: s_RoleCfgMgr;
  }
  interface ManagerItemSell {
    open4Sell(items: readonly EntityItem[]): void;
    sellItems(ids: Id[], counts?: number[]): void;
  }
  interface LordEquipSellTip {
    open(): void;
  }
  /** Keeps the player's settings on the server. */
  interface s_RoleCfgMgr {
    getSetting(key: string): number;
    changeSetting(key: string, value: number): void;
  }
}
provide('ManagerItemSell', ManagerItemSell.getMe);
provide('LordEquipSellTip', LordEquipSellTip.getMe);
provide('TipSellCardSoul', TipSellCardSoul.getMe);
provide('MgrEquipAutoSell', MgrEquipAutoSell.getMe);
