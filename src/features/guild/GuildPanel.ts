// The base of the windows for members of a guild.
import { FlowTextUtils, FunctionID, isUnlocked, MgrCmn, mayEnter } from '#kit';
import { ClanDataMgr } from './ClanDataMgr.ts';

/** Only members open it; it follows what is told of their guild, and closes when the player is out of it. */
export abstract class GuildPanel<U extends object> extends MgrCmn<U> {
  override on = this.msgs({
    gradedClan: () => {
      if (this.guild.ClanName) this.Redraw();
      else this.TurnOff();
      this.ChkRD();
    },
  });
  get guild() {
    return ClanDataMgr.getMe();
  }
  override CanOpen() {
    if (!mayEnter(FunctionID.FID_Clan)) return false;
    if (!this.guild.ClanName) FlowTextUtils.messageLocal('请先加入公会#101260');
    return this.guild.ClanName !== '';
  }
  /** Whether dots of the guild may be lit. */
  get belongs() {
    return this.guild.ClanName !== '' && isUnlocked(FunctionID.FID_Clan);
  }
}
