import { provide, RegAct } from '#kit';
import { CBGSumAct } from './CBGSumAct.ts';
import { ManagerCangBaoGeMain } from './ManagerCangBaoGeMain.ts';
import { CBGGoalAct, CBGSaleAct, CBGShopAct, CBGTaskAct } from './tabs.ts';

provide('s_CangBaoge', ManagerCangBaoGeMain.getMe);
RegAct(121, CBGSumAct.getMe);
RegAct(122, CBGGoalAct.getMe);
RegAct(123, CBGSaleAct.getMe);
RegAct(124, CBGShopAct.getMe);
RegAct(125, CBGTaskAct.getMe);
