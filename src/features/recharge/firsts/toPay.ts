import { GlobalRef } from '#kit';

/** Premium currency for each unit of money. */
export const YB_RATE = 10;
/** Leads to something that one can pay for. */
export const toPay = () => GlobalRef.s_DayJingXuan?.TurnOn();
