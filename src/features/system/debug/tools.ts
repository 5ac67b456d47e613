// The tools of developers.
import { provide } from '#kit';
import { shortcut } from './keys.ts';
import { ManagerSkEditor } from './ManagerSkEditor.ts';
import { MgrKB } from './MgrKB.ts';
import { TestRechargeManager } from './TestRechargeManager.ts';

provide('s_SKEditor', ManagerSkEditor.getMe);
provide('TestRechargeManager', TestRechargeManager.getMe);
MgrKB.shortcut = shortcut;
