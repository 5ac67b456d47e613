// Friends are invited, and the game is shared.
import { provide } from '#kit';
import { MgrHDShare } from './MgrHDShare.ts';
import { MgrDailyShare, MgrWCFriendHelp, MgrWCLvAc, MgrWCRedPack, MgrWCReg, MgrWCRmb, ShareTabs } from './ShareTabs.ts';

// The registered names need not match the classes: s_WX_Share yields MgrHDShare and s_WXMIN_Share
// yields ShareTabs. Each getMe is passed uncalled, so these lines themselves create no manager.
provide('s_WX_Share', MgrHDShare.getMe);
provide('s_WXMIN_Share', ShareTabs.getMe);
provide('MgrDailyShare', MgrDailyShare.getMe);
provide('MgrWCReg', MgrWCReg.getMe);
provide('MgrWCLvAc', MgrWCLvAc.getMe);
provide('MgrWCRedPack', MgrWCRedPack.getMe);
provide('MgrWCRmb', MgrWCRmb.getMe);
provide('MgrWCFriendHelp', MgrWCFriendHelp.getMe);
