// Web and iOS builds of the firm whose page brings its own SDK object.
import { submitChat } from './firstFirm.ts';
import type { Order } from './orders.ts';
import { PlatformInterface, type RoleEvent } from './PlatformInterface.ts';
import type { RoleFacts } from './roleFacts.ts';

export interface PageSdk extends Record<'createRole' | 'enterGame' | 'changeLevel', (role: object) => void> {
  pay(order: Order, _: '', then: () => void): void;
  logout(): void;
}
/**
 * tell uses these values as method names on the SDK object, so each must be one of the role
 * methods of PageSdk; `as const` lets the type checker see that.
 */
const REPORTS = { create: 'createRole', enter: 'enterGame', level: 'changeLevel' } as const;

export class PlatformZVH5 extends PlatformInterface {
  protected override hasReserves = true;
  override submitChat = submitChat;

  constructor(private readonly sdk: PageSdk) {
    super();
  }
  override PlatLoginOut() {
    // The SDK's logout comes before the reload. PlatSwitchAccount takes the same path, so changing
    // the account is a logout followed by a fresh start.
    this.sdk.logout();
    this.ReloadGame();
  }
  override PlatSwitchAccount() {
    this.PlatLoginOut();
  }
  protected override pay(order: Order) {
    // The SDK's signature asks for a callback, but nothing is granted or shown when it runs.
    this.sdk.pay(order, '', () => {});
  }
  protected override tell(event: RoleEvent, { id, name, sid, server, vip, level, born }: RoleFacts) {
    this.sdk[REPORTS[event]]({
      role_id: id,
      role_name: name,
      server_id: sid,
      server_name: server,
      vip,
      role_level: level,
      rebirth_times: '0',
      role_ctime: born,
    });
  }
}
