// The trials: whichever feature has one registers it with the hub.
import { homeEntries, provide } from '#kit';
import { ManagerTraining } from './ManagerTraining.ts';

provide('m_InsMgr', ManagerTraining.getMe);
homeEntries({ btnShop: () => ManagerTraining.getMe().SwitchOnOff() });
