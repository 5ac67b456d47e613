// The rankings of all servers together: guilds, power, and the ladder.
import type { stClanSynopsis } from '#gen/net';
import { paihang2UI } from '#gen/ui';
import {
  Cmd,
  cell,
  FeatureUtils,
  GlobalData,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  RankEm,
  type RankRecord,
  SexKind,
  ShowCoinStr,
  send,
  showRank,
  showRankRow,
} from '#kit';

type GuildEntry = stClanSynopsis & { rank: number };
declare module '#gen/ui' {
  interface CellRecords {
    RankClanCell: GuildEntry;
    RankCell1: RankRecord;
  }
}
/** What is asked for on each tab. */
const Kind = { guilds: 2, power: 1, ladder: 3 } as const;
/**
 * Tab index to the kind sent to the server: the first tab is guilds, which is kind 2, not 1.
 */
const TABS = [Kind.guilds, Kind.power, Kind.ladder] as const;
/** Before the values of a row. */
const POWER = '战力 ';
const GUILD = '公会 ';
const { RankEm_KF_Zhanli, RankEm_KF_Tianti } = RankEm;

export class CrossServer extends MgrCmn<paihang2UI> {
  static getMe = once(() => new CrossServer(paihang2UI));
  /** Nothing until the server has told it, as of the players. */
  #guilds: readonly GuildEntry[] | undefined;
  /**
   * Keyed by kind and filled for power and ladder; guilds have their own field, as their entries
   * are of another shape.
   */
  readonly #players = new Map<number, readonly RankRecord[]>();

  override on = this.msgs({
    '31.83': ({ infos }) => {
      // The rank comes from the position before gaps are dropped: if the second of three has no
      // baseInfo, the others keep ranks 1 and 3.
      this.#guilds = infos.flatMap(({ baseInfo }, n) => (baseInfo ? { ...baseInfo, rank: n + 1 } : []));
      this.Redraw();
    },
    '31.85': ({ infos }) =>
      this.#set(
        Kind.power,
        infos.map((entry, n) => ({ ...entry, type: RankEm_KF_Zhanli, rank: n + 1 })),
      ),
    '31.86': ({ simpleranks }) =>
      this.#set(
        Kind.ladder,
        simpleranks.map((entry, n) => ({ ...entry, type: RankEm_KF_Tianti, rank: n + 1 })),
      ),
  });
  #set(kind: number, entries: readonly RankRecord[]) {
    this.#players.set(kind, entries);
    this.Redraw();
  }
  get #kind() {
    // Falls back to guilds when the selected index matches no tab.
    return TABS[this.ui.tabRank2.selectedIndex] ?? Kind.guilds;
  }
  openWithIndex(tab: number) {
    if (!this.TurnOn()) return;
    // When the tab is already selected the question is sent directly; otherwise changing the index
    // leaves it to the selectHandler set in InitLay.
    if (this.ui.tabRank2.selectedIndex === tab) this.#ask();
    else this.ui.tabRank2.selectedIndex = tab;
  }
  override InitLay() {
    this.ui.tabRank2.selectHandler = () => this.#ask();
  }
  #ask() {
    send(Cmd.crossRanking, { rankType: this.#kind });
    for (const list of [this.ui.listRank, this.ui.ListScore]) list.scrollTo(0);
    // Draws at once with what was told earlier for this tab, if anything, and the answer redraws
    // it later.
    this.DrawUI();
  }
  override DrawUI() {
    const { ui } = this;
    const kind = this.#kind;
    const guilds = kind === Kind.guilds;
    const players = this.#players.get(kind);
    const told = guilds ? this.#guilds : players;
    const { ClanDataMgr } = GlobalRef;
    const { fakeSrvName } = PlatformInterface.getMe();
    const { MyClanName, Only64ID } = GlobalData;
    // A guild is found by its name, which gives no rank to a player without one. Players are found
    // by id, spelled onlyId on one board and onlyid on the other, hence the fallback.
    const rank = guilds
      ? MyClanName && this.#guilds?.find(({ strClanName }) => strClanName === MyClanName)?.rank
      : players?.find(({ onlyId, onlyid }) => (onlyId ?? onlyid) === Only64ID)?.rank;
    ui.listRank.visible = guilds;
    ui.ListScore.visible = !guilds;
    ui.listRank.array = this.#guilds ?? [];
    ui.ListScore.array = players ?? [];
    // Shown for a board that was told and is empty. While nothing has been told, told is undefined
    // and the comparison fails.
    ui.NullList.visible = told?.length === 0;
    // A rank if found, "not ranked" if the board is known without the player, and blank before any
    // answer.
    ui.labRank.text = rank ? String(rank) : told ? LT('未上榜#100010') : '';
    ui.imgMyIcon.visible = ui.imgMyBorder.visible = !guilds;
    SexKind.SetIconByHead(ui.imgMyIcon);
    FeatureUtils.setMyPortBorder(ui.imgMyBorder);
    ui.labMyName.text = guilds ? fakeSrvName(MyClanName) || LT('未加入公会') : fakeSrvName(GlobalData.name);
    // Functions keyed by kind, so that only the chosen text is worked out. Without a guild the
    // level and member counts are left out, but the power part stays.
    ui.labVal.text = {
      [Kind.guilds]: () =>
        (MyClanName ? `${ClanDataMgr.GetClanLev}级 ${ClanDataMgr.MemNum}/${ClanDataMgr.maxNum} ` : '') +
        POWER +
        ShowCoinStr(ClanDataMgr.CP),
      [Kind.power]: () => POWER + ShowCoinStr(GlobalData.GetFScore()),
      [Kind.ladder]: () => GUILD + (fakeSrvName(MyClanName) || LT('暂无公会')),
    }[kind]();
  }
}
cell('RankClanCell', (k, guild) => {
  showRank(k.imgRank, k.labRank, guild.rank);
  k.name.text = PlatformInterface.getMe().fakeSrvName(guild.strClanName);
  k.level.text = `${guild.clanLevel}级`;
  k.member.text = `成员 ${guild.clanMember}/${guild.clanMemberMax}`;
  k.val.text = POWER + ShowCoinStr(guild.scoreVal);
});
/** Names keep the tags of their servers here. */
cell('RankCell1', (k, entry, self) => {
  // Must run first: the lines below overwrite the name it sets and put a prefix before the value
  // it has written.
  showRankRow(k, entry, self);
  if (entry.szName) k.name.text = PlatformInterface.getMe().fakeSrvName(entry.szName);
  k.val.text = (entry.type === RankEm_KF_Tianti ? GUILD : POWER) + k.val.text;
});
