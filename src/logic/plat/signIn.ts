// Has the platform host confirm what a channel says of its player.
import { device } from '../../engine/device.ts';
import { logger } from '../../utils/log/Logger.ts';
import { tellEnd } from '../logon/tell.ts';
import { WebUrl } from './WebUrl.ts';

interface Refusal {
  /** What the answer means, for the log. */
  why?: ((answer: string) => string) | undefined;
  /** Tells the player; unless told otherwise, he then begins anew. */
  say?: (text: string) => void;
}
/** Whether the host's answer is one that `accepted` takes. */
export async function confirmLogin(data: object, accepted: (answer: string) => boolean, { why, say = tellEnd }: Refusal = {}) {
  const answer = await device.request(WebUrl.loginCheckUrl, { data: JSON.stringify(data), post: true }).catch(() => '');
  const yes = accepted(answer);
  logger.debug(yes ? '验证签名成功' : (why?.(answer) ?? '签名验证失败'));
  if (!yes) say('登录验证失败，请重新登录');
  return yes;
}
