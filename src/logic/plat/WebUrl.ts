// Scripts of the platform host that serve one channel each.
import { GameArguments } from '../../frame/GameArguments.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';

const script = (path: string) => `${LoginDefine.getPfApiHost}/${path}${BootStartorDefine.s_ClientVerStr}.php`;

export const WebUrl = {
  get rechargeUrl() {
    return script('rechargeapi/is_recharge');
  },
  get loginCheckUrl() {
    return script('verification/is_');
  },
  /** Takes payments from the channel's credit. */
  get testPayUrl() {
    return script('testCharge/payCallBack_');
  },
  get reportUrl() {
    return `${LoginDefine.getPfApiHost}/report.php`;
  },
  /** Some channels have a service of their own that watches over the chat; without its address nothing is sent. */
  get ZVChatSubMitUrl() {
    return GameArguments.args.chatReportURL ?? '';
  },
};
