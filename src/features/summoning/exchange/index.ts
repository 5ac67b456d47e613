// Two ways to change a hero into another: at the altar, and in an event for heroes of yin and yang.
import { provide, RegAct } from '#kit';
import { MgrLongShenTrans } from './MgrLongShenTrans.ts';
import { MgrYYChange } from './MgrYYChange.ts';

const YIN_YANG_CHANGE = 130; // ~ `nActivityType` 130 changes heroes of yin and yang
provide('s_LongShen', MgrLongShenTrans.getMe);
provide('MgrYYChange', MgrYYChange.getMe);
RegAct(YIN_YANG_CHANGE, MgrYYChange.getMe);
