// Keys for everybody, what the server opens for game masters, and the tools of developers, which no delivered build contains.
import { provide } from '#kit';
import { DebugManager } from './DebugManager.ts';
import { MgrKB } from './MgrKB.ts';
import { MgrXiaoFeiGun } from './MgrXiaoFeiGun.ts';

provide('MgrKB', MgrKB.getMe);
provide('MgrXiaoFeiGun', MgrXiaoFeiGun.getMe);
provide('DebugManager', DebugManager.getMe);
if (import.meta.env.DEV) await import('./tools.ts');
