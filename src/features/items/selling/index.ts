/*
 * Registers the selling windows by name; `getMe` is handed over uncalled, so that no window is
 * built on import.
 */
import { provide } from '#kit';
import { LordEquipSellTip, ManagerItemSell } from './ManagerItemSell.ts';
import { MgrEquipAutoSell } from './MgrEquipAutoSell.ts';
import { TipSellCardSoul } from './TipSellCardSoul.ts';

provide('ManagerItemSell', ManagerItemSell.getMe);
provide('LordEquipSellTip', LordEquipSellTip.getMe);
provide('TipSellCardSoul', TipSellCardSoul.getMe);
provide('MgrEquipAutoSell', MgrEquipAutoSell.getMe);
