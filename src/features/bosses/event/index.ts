/*
 * Registers the event boss screen and the field manager of its fights under their global names.
 */
import { FProcMgr, InsMapType, once, provide } from '#kit';
import { MgrWorldBoss } from './MgrWorldBoss.ts';

provide('s_WBossMgr', MgrWorldBoss.getMe);
provide(
  's_WBossFieldMgr',
  once(() => new FProcMgr(InsMapType.IMT_WordBoss, { back: MgrWorldBoss.getMe, bossDmg: true })),
);
