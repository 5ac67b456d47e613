// Channels of the chat.
import { LT } from '../utils/StrUtils.ts';
import { words } from '../utils/words.ts';

const Channels = {
  ChatDefine_AllMsg: 0,
  ChatDefine_SiLiao: 1,
  ChatDefine_Sys_Player: 3,
  ChatDefine_Guild: 5,
  ChatDefine_SysA: 6,
  ChatDefine_GameSvr: 7,
  ChatDefine_Laba: 8,
  ChatDefine_PublicNotice: 9,
  ChatDefine_PaoMaDeng: 10,
  ChatDefine_Sys: 11,
  ChatDefine_Fly: 12,
  ChatDefine_Box: 13,
  ChatDefine_TongCheng: 18,
  ChatDefine_KuaFu: 19,
  ChatDefine_KuaFuDanMu: 20,
  ChatDefine_SingleWorldDanMu: 21,
  ChatDefine_MaxDefine: 99,
  ChatDefine_ClientUse_Box: 991,
  ChatDefine_SpecialNotice: 200,
} as const;
/**
 * Membership goes by this list alone: 9 and 10 count as system channels too, although they have
 * titles of their own below.
 */
const SYSTEM = [3, 6, 9, 10, 13, 200];
const title = words({
  1: '私聊',
  3: '系统',
  5: '公会#100450',
  6: '系统',
  7: '世界',
  8: '喇叭',
  9: '公告',
  10: '跑马灯',
  13: '系统',
  18: '同城',
  19: '跨服',
  200: '系统',
} as const);

export const ChatDefine = {
  ...Channels,
  IsChatType_System: (channel: number) => SYSTEM.includes(channel),
  // A channel without an entry in the table, such as 12 or 20, finds no title, so the general word
  // takes its place.
  getChatTitle: (channel: number) => title(channel) || LT('消息'),
};
