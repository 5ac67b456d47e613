// Events of a new server: packs, a bonus for who has a privilege, and a push for the lord's training.
import { HolidayGiftUI } from '#gen/ui';
import { once, PackTab, RegAct } from '#kit';
import { ManagerTaiChangShouXue } from './ManagerTaiChangShouXue.ts';
import { MgrQFightAct } from './MgrQFightAct.ts';

RegAct(
  5,
  once(() => new PackTab(HolidayGiftUI, ({ plain }) => plain)),
);
RegAct(32, MgrQFightAct.getMe);
RegAct(118, ManagerTaiChangShouXue.getMe);
