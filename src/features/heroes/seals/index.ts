// Sealed heroes.
import { provide } from '#kit';
import { MgrCardSeal } from './MgrCardSeal.ts';

// The getter is passed uncalled, so this line itself builds no manager.
provide('s_CardSealMgr', MgrCardSeal.getMe);
