// Guilds that a player without one may ask to join.
import type { stClanSynopsisForApply } from '#gen/net';
import { guildUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cell,
  countStanding,
  FlowTextUtils,
  GlobalData,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  ShowPower,
  send,
  sendOnce,
  set,
  ToLev,
} from '#kit';
import { LayCreateClan } from './LayCreateClan.ts';

const CJK = '一-龥';
/**
 * Limits the search field, not the names of the guilds that are listed.
 */
const LONGEST_NAME = 7;
/** One at a time: all guilds, or those that were looked for. */
const LIST = 'list';
const { CC_Lianghong: SHORT, CC_Brown_L: MET } = CommonColor;

export class LayClanLists extends MgrCmn<guildUI> {
  static getMe = once(() => new LayClanLists(guildUI));
  override cfg = { free: true };
  /** Nothing until the server has told it. */
  #guilds: readonly stClanSynopsisForApply[] | undefined;
  /** These were looked for by name. */
  #found = false;

  /**
   * All answers go through #show, so the list and the mark of a search change together. The answer
   * to a request flips apply for that one guild, which serves both asking and taking back, and
   * leaves the mark as it was.
   */
  override onOpen = this.whileOpen({
    '6.5': ({ ClanMsg }) => this.#show(ClanMsg, false),
    '6.22': ({ infos }) => this.#show(infos, true),
    '6.35': ({ ClanId }) =>
      this.#show(
        (this.#guilds ?? []).map((one) => (one.ClanInfo?.clanID === Number(ClanId) ? { ...one, apply: !one.apply } : one)),
        this.#found,
      ),
  });
  override tap = this.taps({
    btnSearch: () => {
      // An empty search is not sent; the player is told to enter a name.
      const { text: keystring } = this.ui.iSearch;
      if (keystring) this.asks(LIST, () => send(Cmd.findGuild, { keystring }));
      else FlowTextUtils.messageLocal('请输入要搜索的公会名称');
    },
    // Leaving the search results asks the server for the full list again, as the former one was
    // replaced by what was found.
    btnReturn: () => this.#ask(),
    btnCreate: () => LayCreateClan.getMe().TurnOn(),
  });
  override MgrInit() {
    countStanding(() => String(this.#guilds?.filter(({ apply }) => apply).length));
  }
  override InitLay() {
    const { iSearch, cNotFullMem } = this.ui;
    set(iSearch, { restrict: CJK, maxChars: LONGEST_NAME });
    // The list is not filtered here: each change of the box asks the server anew.
    cNotFullMem.on('change', () => this.#ask());
  }
  #ask() {
    // Shares its key with the search, as both answers fill the same list.
    this.asks(LIST, () => send(Cmd.listGuilds, { notFull: this.ui.cNotFullMem.selected }));
  }
  override Opened() {
    this.#ask();
  }
  override Closed() {
    // The next opening reads this box for its request, so it starts with full guilds included
    // again.
    this.ui.cNotFullMem.selected = false;
  }
  #show(guilds: readonly stClanSynopsisForApply[], found: boolean) {
    this.#guilds = guilds;
    this.#found = found;
    this.DrawUI();
  }
  override DrawUI() {
    const { ui } = this;
    ui.btnReturn.visible = this.#found;
    // The box is hidden with search results, because a search does not send it.
    ui.cNotFullMem.visible = !this.#found;
    ui.listGuild.array = this.#guilds ?? [];
    // Before the first answer the list is undefined, not empty, so the tip does not claim that
    // there are no guilds.
    ui.labNoGuildTip1.visible = this.#guilds?.length === 0;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTBClan: stClanSynopsisForApply;
  }
}
cell('RTBClan', (k, { ClanInfo: guild, levLimit, combatLimit, apply }) => {
  if (!guild) return;
  const { unSrvName } = PlatformInterface.getMe();
  const { clanMember, clanMemberMax, clanID } = guild;
  k.name.text = `${unSrvName(guild.strClanName)} (${guild.clanLevel}${LT('级)')}`;
  k.master.text = unSrvName(guild.strClanMasterName);
  k.num.text = `${clanMember}/${clanMemberMax}`;
  // A limit of 1 or less shuts nobody out and is not shown.
  k.condi1.text = levLimit > 1 ? LT('等级：') + ToLev(levLimit) : '';
  // Red tones tell which condition is not met: level 29 against a limit of 30 is short, level 30
  // meets it.
  k.condi1.color = GlobalData.MyLev() < levLimit ? SHORT : MET;
  k.condi2.text = combatLimit ? LT('战力：#100495') + ShowPower(combatLimit) : '';
  k.condi2.color = GlobalData.GetFScore() < combatLimit ? SHORT : MET;
  const full = clanMember >= clanMemberMax;
  // Having asked outranks being full: a full guild that he has asked reads 已申请. Unmet conditions
  // change only the colours and do not disable the button.
  set(k.btnApply, { disabled: apply || full, label: apply ? '已申请' : full ? '已满员' : '申请' });
  k.btnApply.tap = () => sendOnce(Cmd.applyToGuild, { clanID });
});
