// How others see the player.
import { provide } from '#kit';
import { ManagerFeature } from './LookPage.ts';
import { MgrChangeHeadIcon } from './MgrChangeHeadIcon.ts';
import { MgrHeadBorder } from './MgrHeadBorder.ts';
import { MgrSetModel } from './MgrSetModel.ts';

// Registers four page getters under string names; it is the getter that is handed over, not the
// result of calling it.
provide('s_FeatureMgr', ManagerFeature.getMe);
provide('s_HeadShowMgr', MgrChangeHeadIcon.getMe);
provide('s_BorderMgr', MgrHeadBorder.getMe);
provide('s_ModelMgr', MgrSetModel.getMe);
