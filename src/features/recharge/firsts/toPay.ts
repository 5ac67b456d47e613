import { GlobalRef, leadTo } from '#kit';

/** Premium currency for each unit of money. */
export const YB_RATE = 10;
/** Leads to something that one can pay for, and back. */
export const toPay = () => leadTo(() => GlobalRef.s_DayJingXuan.TurnOn());
