// The guilds of the server, the strongest first.
import type { stClanSynopsis } from '#gen/net';
import { guild4UI } from '#gen/ui';
import { Cmd, cell, LT, once, PlatformInterface, ShowPower, send, showRank } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';

/**
 * The server sends no rank; it is added here from the place in the list.
 */
type Ranked = stClanSynopsis & { rank: number };

export class PanelClanRank extends GuildPanel<guild4UI> {
  static getMe = once(() => new PanelClanRank(guild4UI));
  override cfg = { beside: ['s_ClanMgr'], hideSheildTip: true } as const;
  /**
   * Empty until the first answer. Later openings can show the former list until a new one comes.
   */
  #guilds: readonly Ranked[] = [];
  override onOpen = this.whileOpen({
    '6.4': ({ infos }) => {
      // The order of the answer is kept and nothing is sorted here, so the ranks are right only if
      // the server sends the strongest first. The guild at index 0 gets rank 1.
      this.#guilds = infos.map((guild, n) => ({ ...guild, rank: n + 1 }));
      this.DrawUI();
    },
  });
  override Opened() {
    send(Cmd.listGuilds);
  }
  override DrawUI() {
    this.ui.listClan.array = this.#guilds;
    // A guild that is not in the list, or no guild at all, leaves the box without data.
    this.ui.boxMyInfo.dataSource = this.#guilds.find(({ clanID }) => clanID === this.guild.CalnId);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBClan2: Ranked;
  }
}
cell('RTBClan2', (k, guild) => {
  const { unSrvName } = PlatformInterface.getMe();
  showRank(k.imgRank, k.labRank, guild.rank);
  k.htmlName.text = unSrvName(guild.strClanName);
  k.htmlLev.text = `${guild.clanLevel}${LT('级#101841')}`;
  k.htmlMaster.text = LT('会长：') + unSrvName(guild.strClanMasterName);
  k.labCP.text = ShowPower(guild.scoreVal);
  k.htmlNum.text = `${guild.clanMember}/${guild.clanMemberMax}`;
});
