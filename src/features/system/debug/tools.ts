// The tools of developers.
import { provide } from '#kit';
import { DebugManager } from './DebugManager.ts';
import { shortcut } from './keys.ts';
import { ManagerSkEditor } from './ManagerSkEditor.ts';
import { MgrKB } from './MgrKB.ts';
import { MgrXiaoFeiGun } from './MgrXiaoFeiGun.ts';
import { TestRechargeManager } from './TestRechargeManager.ts';

provide('MgrXiaoFeiGun', MgrXiaoFeiGun.getMe);
provide('s_SKEditor', ManagerSkEditor.getMe);
provide('DebugManager', DebugManager.getMe);
provide('TestRechargeManager', TestRechargeManager.getMe);
MgrKB.shortcut = shortcut;
