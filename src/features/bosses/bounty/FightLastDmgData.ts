import { type CmdIn, InsMapType, MgrCmn, once } from '#kit';

/** What the player has done to a boss in his last fight, by the kind of battle, where the server counts it. */
export class FightLastDmgData extends MgrCmn {
  static getMe = once(() => new FightLastDmgData());
  readonly DmgData: Record<number, number> = {};
  override on = this.msgs({
    '31.11': ({ damageval }: CmdIn['31.11']) => void (this.DmgData[InsMapType.IMT_XuanShangBoss] = damageval),
    '31.177': ({ dmg }: CmdIn['31.177']) => void (this.DmgData[InsMapType.IMT_BossInvade] = dmg),
  });
}
