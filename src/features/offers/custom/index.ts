// Packs that players put together themselves, and those for a hero of their choice.
import { provide, RegAct } from '#kit';
import { CusDevAct } from './CusDevAct.ts';
import { MgrChooseGift } from './MgrChooseGift.ts';
import { MgrDingzhi } from './MgrDingzhi.ts';

provide('s_CusGrow', CusDevAct.getMe);
provide('MgrDingzhi', MgrDingzhi.getMe);
RegAct(19, MgrChooseGift.getMe);
RegAct(110, CusDevAct.getMe);
