// Has the platform host confirm what a channel says of its player.
import { device } from '../../engine/device.ts';
import { logger } from '../../utils/log/Logger.ts';
import { tellEnd } from '../logon/tell.ts';
import { WebUrl } from './WebUrl.ts';

/** Runs on only with an answer that `accepted` takes. Else the player reads why, and begins anew. */
export async function confirmLogin(data: object, accepted: (answer: string) => boolean, why = (_answer: string) => '签名验证失败') {
  const answer = await device.request(WebUrl.loginCheckUrl, { data: JSON.stringify(data), post: true }).catch(() => '');
  const yes = accepted(answer);
  logger.debug(yes ? '验证签名成功' : why(answer));
  if (!yes) tellEnd('登录验证失败，请重新登录');
  return yes;
}
