// Packs of which all players of the server share one stock; what they buy together opens chests for everybody.
import { provide, RegAct } from '#kit';
import { AllSvrStock } from './AllSvrStock.ts';
import { BIG, MgrAllSvrLimitBuy } from './MgrAllSvrLimitBuy.ts';

provide('s_LimitBuy', MgrAllSvrLimitBuy.getMe);
RegAct(20, AllSvrStock.getMe, BIG);
