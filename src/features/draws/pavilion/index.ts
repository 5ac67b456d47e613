/*
 * Makes the pavilion known on import: its frame as s_CangBaoge, and a getter for each tab under
 * the subType that its activity carries, 121 to 125.
 */
import { provide, RegAct } from '#kit';
import { CBGGoalAct } from './CBGGoalAct.ts';
import { CBGSaleAct } from './CBGSaleAct.ts';
import { CBGShopAct } from './CBGShopAct.ts';
import { CBGSumAct } from './CBGSumAct.ts';
import { CBGTaskAct } from './CBGTaskAct.ts';
import { ManagerCangBaoGeMain } from './ManagerCangBaoGeMain.ts';

provide('s_CangBaoge', ManagerCangBaoGeMain.getMe);
RegAct(121, CBGSumAct.getMe);
RegAct(122, CBGGoalAct.getMe);
RegAct(123, CBGSaleAct.getMe);
RegAct(124, CBGShopAct.getMe);
RegAct(125, CBGTaskAct.getMe);
