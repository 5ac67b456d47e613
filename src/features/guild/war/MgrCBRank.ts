// How the guilds stand in their season, what its members have done for the player's, and what each tier brings.
import type { pbSingleNewClanBattleClanRankData } from '#gen/net';
import type { TblGuildDuanwei } from '#gen/tables';
import { guildwar1UI } from '#gen/ui';
import { Cmd, cell, GlobalData, GlobalRef, LT, once, PlatformInterface, type RankRecord, ShowPower, send, showRank } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { Ask, membersOf, pointsOf, tierOf, tiers } from './season.ts';

type Ranked = pbSingleNewClanBattleClanRankData & { rank: number };
declare module '#gen/ui' {
  interface CellRecords {
    RTCBRCell: Ranked;
    RTCBSCell: TblGuildDuanwei;
  }
}
const GUILDS = 0;
const MEMBERS = 1;

/**
 * Choosing a tab asks for its list, and the answers fill `#guilds` and `#members`. A draw fills
 * all three boxes and shows the one of the chosen tab.
 */
export class MgrCBRank extends GuildPanel<guildwar1UI> {
  static getMe = once(() => new MgrCBRank(guildwar1UI));
  override cfg = { free: true, hideSheildTip: true };
  #guilds: readonly Ranked[] = [];
  #members: readonly RankRecord[] = [];
  /**
   * The player's own points, for when `#members` does not contain him.
   */
  #own = 0;
  override onOpen = this.whileOpen({
    '31.164': ({ ranks }) => {
      // The rank is the place in the message, so the server has to send the best first.
      this.#guilds = ranks.map((guild, n) => ({ ...guild, rank: n + 1 }));
      this.DrawUI();
    },
    '31.166': ({ ranks, selfpoint }) => {
      this.#members = membersOf(ranks);
      this.#own = selfpoint;
      this.DrawUI();
    },
  });
  override InitLay() {
    this.ui.tabRankType.selectHandler = () => this.#ask();
    // The highest tier comes first; `toReversed` makes a copy and leaves the table's order alone.
    this.ui.listStageRwd.array = tiers().toReversed();
  }
  override Opened() {
    const { tabRankType } = this.ui;
    // On the first opening the selection itself asks, through `selectHandler`. Later the tab is
    // already chosen, so `#ask` is called directly.
    if (tabRankType.selectedIndex < 0) tabRankType.selectedIndex = GUILDS;
    else this.#ask();
  }
  #ask() {
    const { selectedIndex: tab } = this.ui.tabRankType;
    // The tiers come from the table, so their tab sends nothing and just redraws.
    if (tab === GUILDS || tab === MEMBERS) send(Cmd.guildWar, { querytype: tab === GUILDS ? Ask.guilds : Ask.members });
    this.Redraw();
  }
  override DrawUI() {
    const { ui, guild } = this;
    // As `BigInt` the ids match even if one is a number and the other a string.
    const own = this.#guilds.find(({ clanid }) => BigInt(clanid) === BigInt(guild.CalnId));
    const point = pointsOf(GlobalRef.s_ClanBattleMgr.told?.clanpoint ?? 0); // only the best are listed
    // Rank 0 makes the cell say that the guild is not ranked.
    const none = { clanid: guild.CalnId, name: guild.ClanName, fightscore: guild.CP, point, rank: 0 };
    const me = this.#members.find(({ guid }) => guid === GlobalData.Only64ID);
    const tier = tierOf(point);
    // The boxes stand in the order of the tabs: guilds, members, tiers.
    for (const [n, box] of [ui.boxClanList, ui.boxPlayerList, ui.boxStageRwd].entries()) box.visible = n === ui.tabRankType.selectedIndex;
    ui.listClan.array = this.#guilds;
    ui.boxMyClanRankInfo.dataSource = own ?? none;
    ui.listPlayer.array = this.#members;
    ui.boxMyRankInfo.dataSource = me ?? { type: 0, rank: 0, guid: GlobalData.Only64ID, szName: GlobalData.name, text: String(this.#own) };
    ui.labMyStage.text = tier?.name ?? '';
    ui.listMyStageRwd.array = tier?.seasonRwd ?? [];
  }
}

cell('RTCBRCell', (k, { rank, name, fightscore, point }) => {
  const tier = tierOf(pointsOf(point));
  showRank(k.imgRank, k.labRank, rank, rank ? String(rank) : LT('未上榜#100010'));
  k.labName.text = PlatformInterface.getMe().unSrvName(name);
  k.labCP.text = ShowPower(fightscore);
  k.imgStage.skin = tier?.icon ?? '';
  k.labLev.text = tier?.name ?? '';
  k.labScore.text = `${pointsOf(point)}`;
});
cell('RTCBSCell', (k, tier) => {
  k.imgStage.skin = tier.icon;
  k.labName.text = tier.name;
  k.listRwd.array = tier.seasonRwd;
});
