/*
 * Registers the lucky bags as s_FudaiMgr, through which MgrFDPoints reads them.
 */
import { provide } from '#kit';
import { MgrFDBag } from './MgrFDBag.ts';

provide('s_FudaiMgr', MgrFDBag.getMe);
