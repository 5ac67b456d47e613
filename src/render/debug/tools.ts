// The tools of developers.
import { provide } from '#kit';
import { DebugManager } from './DebugManager.ts';
import './keys.ts';
import { MgrXiaoFeiGun } from './MgrXiaoFeiGun.ts';
import { TestRechargeManager } from './TestRechargeManager.ts';

declare module '#refs' {
  interface Slots {
    MgrXiaoFeiGun: object;
    DebugManager: object;
  }
}
// The getter is handed over uncalled, so providing the panel does not make it yet; the first call
// of getMe does.
provide('MgrXiaoFeiGun', MgrXiaoFeiGun.getMe);
provide('DebugManager', DebugManager.getMe);
provide('TestRechargeManager', TestRechargeManager.getMe);
