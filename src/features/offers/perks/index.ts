// What the platform gives to its players: presents for staying close, and a service for those who have paid much.
import { homeEntries, provide } from '#kit';
import { MgrHDAddFav } from './MgrHDAddFav.ts';
import { MgrHDAddToDesk } from './MgrHDAddToDesk.ts';
import { MgrHDFellow } from './MgrHDFellow.ts';
import { LayPlatService, MgrHDVipService } from './MgrHDVipService.ts';

provide('s_VipService', MgrHDVipService.getMe);
provide('MgrHDAddFav', MgrHDAddFav.getMe);
provide('MgrHDAddToDesk', MgrHDAddToDesk.getMe);
provide('MgrHDFellow', MgrHDFellow.getMe);
homeEntries({ btnService: () => LayPlatService.getMe().TurnOn() });
