// Small programs of the firm whose purchases and roles go through two SDKs.
import { GameArguments } from '../../frame/GameArguments.ts';
import { asCode } from '../../utils/answer.ts';
import { logger } from '../../utils/log/Logger.ts';
import type { BootPicture, MiniShell } from './miniShell.ts';
import type { Order } from './orders.ts';
import type { RoleEvent } from './PlatformInterface.ts';
import { MiniProgram } from './PlatformWX.ts';
import type { RoleFacts } from './roleFacts.ts';

export interface SySdk {
  init(options: object): void;
  syLogin(): Promise<{ openid: string; uid: string | number }>;
  syPay(order: Order): Promise<unknown>;
  syMsgSecCheck(what: { content: string; scene: 1 }): Promise<{ status: number | string }>;
  goShareData(what: object): void;
  syReportRoleInfo(role: object): void;
}
export type CountingSdk = Record<'setGameRole' | 'setGameLogin' | 'setGamePay', (what: object) => void>;
const CLEAN = 1001;
const REPORTS = { create: 'createrole', enter: 'entergame', level: 'roleupgrade' } as const;

export class PlatformWXVZ extends MiniProgram {
  /** Neither SDK has a service that a player could turn to. */
  override m_Kefu = false;
  constructor(
    shell: MiniShell,
    private readonly sdk: SySdk,
    private readonly counts: CountingSdk,
    boot?: BootPicture,
  ) {
    // The super constructor must finish first, since `this` and the fields set from the parameters
    // do not exist before it. It parses the launch query on its own; init then gets the whole
    // launch options, read from the shell once more.
    super(shell, boot);
    sdk.init(shell.getLaunchOptionsSync());
  }
  protected override async signIn() {
    const { openid, uid } = await this.sdk.syLogin();
    // The uid becomes the account that SdkLogin stores, while the platform host is given openid
    // alone to confirm.
    return { account: String(uid), proof: { openid } };
  }
  protected override async isClean(content: string) {
    // The status may come as a number or as text, so it passes through asCode first: '1001' counts
    // as clean. A check that rejects is caught in CheckForbidStr and refuses the text.
    return asCode((await this.sdk.syMsgSecCheck({ content, scene: 1 })).status) === CLEAN;
  }
  protected override pay(order: Order) {
    const paid = { ...order, ext: order.extstr };
    // The counting SDK hears of the purchase before syPay has settled, so a payment that is broken
    // off later is reported to it as well.
    this.counts.setGamePay(paid);
    // One handler serves both outcomes, so a rejected payment is logged and leaves no unhandled
    // rejection.
    const note = () => logger.info('支付回调');
    this.sdk.syPay(paid).then(note, note);
  }
  /** Its small game takes the start picture away itself. */
  protected override closeBoot() {
    if (!GameArguments.args.minigame) super.closeBoot();
  }
  protected override share() {
    this.sdk.goShareData(this.ShareParms);
  }
  protected override tell(event: RoleEvent, { id, name, level, sid, server, vip, power }: RoleFacts) {
    const role = { role_id: id, role_name: name, role_level: level, server_id: sid, server_name: server, role_vip: vip, role_power: power };
    const report = { ...role, report_type: REPORTS[event] };
    this.sdk.syReportRoleInfo(report);
    // 'enter' travels with report_type 'entergame' and goes to setGameLogin; 'create' and 'level'
    // go to setGameRole. Both SDKs get the same object.
    this.counts[event === 'enter' ? 'setGameLogin' : 'setGameRole'](report);
  }
}
