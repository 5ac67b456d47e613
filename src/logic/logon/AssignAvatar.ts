// The roles of the account, and what lets one of them into the game server.
import type { stSelectPlayerInfo } from '#gen/net';
import type { CmdOut, Draft } from '../../net/net.ts';
import { LoginDefine } from './LoginDefine.ts';

/** Filled by the answers of the login server, one after the other. */
type MainRoleLogin = Draft<CmdOut['1.4']>;

export class AssignAvatar {
  /** Some may be from other servers. */
  roles: readonly stSelectPlayerInfo[] = [];
  readonly avatarLogon: MainRoleLogin = {};

  /** The newest role that was made on the chosen server. */
  get here() {
    return this.roles.findLast(({ nOrigSvrID }) => nOrigSvrID === LoginDefine.sid);
  }
}
