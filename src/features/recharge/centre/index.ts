// The recharge centre: the way in from the home screen, and what others ask of its pages.
import { GameAction, homeEntries, provide } from '#kit';
import { DailySelection } from './DailySelection.ts';
import { Deliveries } from './Deliveries.ts';
import { LayTequanFuli } from './LayTequanFuli.ts';
import { MgrDayChongzhi } from './MgrDayChongzhi.ts';
import { MgrHDWuShuang } from './MgrHDWuShuang.ts';
import { MgrJadeCharge } from './MgrJadeCharge.ts';
import { MgrPrivilegeShop } from './MgrPrivilegeShop.ts';
import { MgrRechargeMain } from './MgrRechargeMain.ts';
import { MgrShopLimited } from './MgrShopLimited.ts';
import { MgrVipPrivilege } from './MgrVipPrivilege.ts';
import { MgrYBShop } from './MgrYBShop.ts';

// The accessors are handed over, not instances. Other code reaches the pages by these names, as
// the shop's VIP button does with s_VipMgr and openByTag's callers with s_LimitShop, so renaming a
// key breaks them.
provide('s_RechargeMgr', MgrRechargeMain.getMe);
provide('s_YBShopMgr', MgrYBShop.getMe);
provide('s_VipMgr', MgrVipPrivilege.getMe);
provide('s_SpeRightShop', MgrPrivilegeShop.getMe);
provide('s_LimitShop', MgrShopLimited.getMe);
provide('s_DayJingXuan', DailySelection.getMe);
provide('LayTequanFuli', LayTequanFuli.getMe);
provide('MgrDayChongzhi', MgrDayChongzhi.getMe);
provide('MgrHDWuShuang', MgrHDWuShuang.getMe);
provide('MgrJadeCharge', MgrJadeCharge.getMe);
provide('Deliveries', Deliveries.getMe);
/**
 * Looks the window up when it is called, not while this module loads.
 */
const open = () => MgrRechargeMain.getMe().TurnOn();
homeEntries({ btnChongzhi: open, vip: () => MgrVipPrivilege.getMe().TurnOn() });
// Action 108 takes the same way in as the button on the home screen.
GameAction.add({ 108: open });
