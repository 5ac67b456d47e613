// Offers that the server makes when something happens in play: each is there for some hours, and shows itself once.
import { provide } from '#kit';
import { EncounterWindow } from './EncounterWindow.ts';

provide('s_QiYu', EncounterWindow.getMe);
provide('s_QiYuLimit', EncounterWindow.lastChances);
