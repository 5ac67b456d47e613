// A hero whom the game lends for a while: his tab among the events, and the popup that tells of him.
import { provide, RegAct } from '#kit';
import { LayFreeCardTip } from './LayFreeCardTip.ts';
import { MgrFreeCard } from './MgrFreeCard.ts';

RegAct(154, MgrFreeCard.getMe);
provide('LayFreeCardTip', LayFreeCardTip.getMe);
