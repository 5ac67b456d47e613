// The farm, reached from the idle stage.
import { provide } from '#kit';
import { MgrCaiYuan } from './MgrCaiYuan.ts';

provide('s_Garden', MgrCaiYuan.getMe);
