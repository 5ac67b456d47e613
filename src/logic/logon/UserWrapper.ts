// The test account that signed in last on this device.
import { device } from '../../engine/device.ts';

export interface UserRecord {
  account: string;
  openid: string;
  guest: 'true' | 'false';
  rememberPwd?: boolean;
  /** Only while the game runs. */
  pwd?: string;
}
const KEPT = 'login.cur';

export class UserWrapper {
  constructor(readonly record: UserRecord) {}
  static makeNewGuest() {
    const now = device.now();
    return new UserWrapper({ account: `YKZH${now}`, openid: `g${now}`, guest: 'true' });
  }
  static makeNewUser(account: string, pwd: string, openid: string) {
    return new UserWrapper({ account, pwd, openid, guest: 'false' });
  }
  static getLastLoginUser(): UserWrapper | undefined {
    const kept = device.storage.get(KEPT);
    return typeof kept === 'object' && kept !== null && 'account' in kept ? new UserWrapper(kept as UserRecord) : undefined;
  }
  get account() {
    return this.record.account;
  }
  get openID() {
    return this.record.openid;
  }
  get guest() {
    return this.record.guest === 'true';
  }
  /** Without the password: that is never kept. */
  save2CurUser() {
    const { pwd: _, ...kept } = this.record;
    device.storage.set(KEPT, kept);
  }
}
