/*
 * Provides the chat manager as s_ChatMgr and lets btnChat toggle it.
 */
import { homeEntries, provide } from '#kit';
import './cells.ts';
import { MgrChat } from './MgrChat.ts';

provide('s_ChatMgr', MgrChat.getMe);
homeEntries({ btnChat: () => MgrChat.getMe().SwitchOnOff() });
