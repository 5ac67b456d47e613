// Deputies: heroes who serve another one.
import { provide } from '#kit';
import { MgrFuJiang } from './MgrFuJiang.ts';
import { MgrFuJiangGrid } from './MgrFuJiangGrid.ts';

provide('s_FJGrid', MgrFuJiangGrid.getMe);
provide('s_FJMgr', MgrFuJiang.getMe);
