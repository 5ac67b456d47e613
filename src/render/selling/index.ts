// What sells, and for whom.
import type { Id } from '#gen/net';
import { type EntityItem, provide } from '#kit';
import { LordEquipSellTip, ManagerItemSell } from './ManagerItemSell.ts';
import { MgrEquipAutoSell } from './MgrEquipAutoSell.ts';

/**
 * Only types: this tells the compiler what the slots hold and adds nothing at run time. The
 * provide calls below supply three of them; s_RoleCfgMgr is declared but not provided here.
 */
declare module '#refs' {
  interface Slots {
    ManagerItemSell: ManagerItemSell;
    LordEquipSellTip: LordEquipSellTip;
    MgrEquipAutoSell: Panel;
    s_RoleCfgMgr: s_RoleCfgMgr;
  }
  interface ManagerItemSell {
    open4Sell(items: readonly EntityItem[]): void;
    sellItems(ids: readonly Id[], counts?: readonly number[]): void;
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
provide('ManagerItemSell', () => ManagerItemSell);
provide('LordEquipSellTip', () => LordEquipSellTip);
// getMe is itself the factory, and `once` makes it return the same panel each time.
provide('MgrEquipAutoSell', MgrEquipAutoSell.getMe);
