/*
 * Offers the mail window as s_MainMgr and opens it from btnMail.
 */
import { homeEntries, provide } from '#kit';
import { MgrMail } from './MgrMail.ts';

provide('s_MainMgr', MgrMail.getMe);
homeEntries({ btnMail: () => MgrMail.getMe().TurnOn() });
