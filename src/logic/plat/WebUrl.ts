// Scripts of the platform host that serve one channel each.
import { GameArguments } from '../../frame/GameArguments.ts';
import { at } from '../../utils/address.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';

export const WebUrl = {
  get rechargeUrl() {
    return at`${LoginDefine.getPfApiHost}/rechargeapi/is_recharge${BootStartorDefine.s_ClientVerStr}.php`;
  },
  get loginCheckUrl() {
    return at`${LoginDefine.getPfApiHost}/verification/is_${BootStartorDefine.s_ClientVerStr}.php`;
  },
  /** Takes payments from the channel's credit. */
  get testPayUrl() {
    return at`${LoginDefine.getPfApiHost}/testCharge/payCallBack_${BootStartorDefine.s_ClientVerStr}.php`;
  },
  get reportUrl() {
    return `${LoginDefine.getPfApiHost}/report.php`;
  },
  /** Some channels have a service of their own that watches over the chat; without its address nothing is sent. */
  get ZVChatSubMitUrl() {
    return GameArguments.args.chatReportURL ?? '';
  },
};
