/*
 * Provides the notice manager as s_NoticeMgr through its lazy getter.
 */
import { provide } from '#kit';
import { MgrSvrChatNotice } from './MgrSvrChatNotice.ts';

provide('s_NoticeMgr', MgrSvrChatNotice.getMe);
