// The modules in the order in which they start, and in which they hear of what concerns several.
import type { CmnModuleLeader } from './frame/modules.ts';
import { LogicMgr } from './logic/LogicMgr.ts';
import { DisplayMgr } from './render/logic/DisplayMgr.ts';
import { RenderMgr } from './render/logic/RenderMgr.ts';

/** Stage, resources, link, record and figures come before the screens; login and loading screen after them; the launcher last. */
export const MODULES: readonly (() => CmnModuleLeader)[] = [DisplayMgr.getMe, LogicMgr.getMe, RenderMgr.getMe];
