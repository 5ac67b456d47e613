// What all channels of one firm have in common.
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import type { ChatLine } from './PlatformInterface.ts';
import { WebUrl } from './WebUrl.ts';

/** Kinds of talk, as the service counts them, by the game's own. */
const KINDS: Partial<Record<number, number>> = { 1: 1, 5: 6, 7: 2, 18: 5, 19: 4 };
const PRIVATE = 1;

/** Tells the firm's service what the player has written. */
export function submitChat({ btChatType, szChatMsg, dwDestOnlyId, szTargetName }: ChatLine) {
  if (!WebUrl.ZVChatSubMitUrl) return;
  const kind = KINDS[btChatType] ?? 0;
  const record = {
    platform: BootStartorDefine.s_ClientVerStr,
    game: GameArguments.args.chatReportGame,
    player_uid: Number.parseInt(LoginDefine.s_Qid, 10),
    server_id: String(LoginDefine.sid),
    server_name: LoginDefine.SrvName,
    role_id: String(LoginDefine.s_LoginOnlyID),
    role_name: LoginDefine.s_LoginRoleStr,
    time: Math.floor(device.now() / 1000),
    chat_content: szChatMsg,
    ip: LoginDefine.s_MyClientIP,
    chat_type: kind,
    ...(kind === PRIVATE && { to_role_id: String(dwDestOnlyId), to_role_name: szTargetName }),
  };
  device.request(WebUrl.ZVChatSubMitUrl, { data: JSON.stringify({ list: [record] }), post: true, json: true }).catch(() => {});
}
/** Where nothing is for sale, goods are claimed. */
export const priceOrClaim = (price: string) => (GameArguments.args.recharge === 'true' ? price : '领取');
