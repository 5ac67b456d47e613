// Where team mates are found: players who look for one, those who have invited the player, and friends.
import type { CmdIn, TeamRaceMemberInfo } from '#gen/net';
import { zudui4UI } from '#gen/ui';
import { Cmd, cell, FlowTextUtils, GlobalRef, type Image, type Label, LT, leadTo, MgrCmn, once, ShowPower, sendOnce, ToLev } from '#kit';
import { ask, memberOf, showFace, TeamMatchQT } from './team.ts';

declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaHallTeamBox: TeamRaceMemberInfo;
    TeamArenaHallInviteBox: TeamRaceMemberInfo;
  }
}
const FRIENDS = 0;

/**
 * Shows the recommended players or a search result on one tab and the invitations on the other.
 * The hall message opens it, later messages replace parts of what it holds, and each decision is
 * sent off and closes the window.
 */
export class LayGroupRaceInfo extends MgrCmn<zudui4UI> {
  static getMe = once(() => new LayGroupRaceInfo(zudui4UI));
  #hall: CmdIn['31.146'] | undefined;
  /** What a search has found stands in place of who is recommended. */
  #found: readonly TeamRaceMemberInfo[] | undefined;
  override tap = this.taps({
    btnAdd: () => {
      // An empty name is not sent; the player is asked to enter one instead.
      const szName = this.ui.inputName.text;
      if (szName) sendOnce(Cmd.findTeam, { szName });
      else FlowTextUtils.messageLocal('请输入玩家名字');
    },
    btnRefresh: () => ask(TeamMatchQT.TeamMatchQT_Shuaxin),
    btnRefuseAll: () => this.#answer(TeamMatchQT.TeamMatchQT_Quanju),
    btnSeeFriend: () => leadTo(() => GlobalRef.s_FriendMgr.OpenTab(FRIENDS, true)),
  });

  OpenLay(hall: CmdIn['31.146']) {
    // A new hall message also drops an earlier search, so that its recommendations are what shows.
    this.#hall = hall;
    this.#found = undefined;
    this.TurnOn();
  }
  /** Somebody invites the player, or does not any more. */
  invited(invites: readonly TeamRaceMemberInfo[]) {
    // Before the first hall message there is nothing to update, and only the dot tells of the
    // invitation.
    if (this.#hall) this.#hall = { ...this.#hall, invites: [...invites] };
    this.dot(invites.length > 0, 'RedEm_GroupRace3');
    this.Redraw();
  }
  find(found: readonly TeamRaceMemberInfo[]) {
    // Returns before `#found` is touched, so a search without result leaves the present list
    // standing.
    if (!found.length) return FlowTextUtils.message('找不到该玩家');
    this.#found = found;
    this.Redraw();
  }
  /** Whatever the player decides, the main screen shows what becomes of it. */
  #answer(type: number, who?: TeamRaceMemberInfo) {
    // Refusing all passes nobody, so both ids are undefined and only the type says what is meant.
    ask(type, who?.onlyId, who?.svrPlantId);
    this.TurnOff();
  }
  override InitLay() {
    const { tabType, boxTeam, boxInvite } = this.ui;
    // Exactly one of the two boxes shows for tabs 0 and 1; both lists are filled on each draw,
    // whichever is open.
    tabType.selectHandler = (tab) => {
      boxTeam.visible = tab === 0;
      boxInvite.visible = tab === 1;
    };
  }
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
  }
  override Closed() {
    this.ui.inputName.text = '';
    // Without this a later `TurnOn` that does not go through `OpenLay` would still show the old
    // search.
    this.#found = undefined;
  }
  override DrawUI() {
    const { ui } = this;
    const { recommends = [], invites = [] } = this.#hall ?? {};
    // A search result hides the recommendations entirely and is not merged with them. As `find`
    // stores no empty list, undefined is the one sign that there was no search.
    ui.listTeam.array = this.#found ?? recommends;
    ui.listInvite.array = invites;
    ui.imgNothing.visible = !invites.length;
    ui.btnRefuseAll.visible = invites.length > 0;
    this.dot(invites.length > 0, 'RedEm_GroupRace3');
  }
  invite = (who: TeamRaceMemberInfo) => {
    // The window closes first and the message follows at once, without waiting for the server's
    // answer.
    this.#answer(TeamMatchQT.TeamMatchQT_Yaoqing, who);
    FlowTextUtils.message('邀请已发出');
  };
  agree = (who: TeamRaceMemberInfo) => this.#answer(TeamMatchQT.TeamMatchQT_Tongyi, who);
  refuse = (who: TeamRaceMemberInfo) => this.#answer(TeamMatchQT.TeamMatchQT_Jujue, who);
}
/**
 * The parts that both kinds of cell have in common, so that `show` can fill either; the buttons
 * differ and are set by each cell.
 */
interface Parts {
  imgHead: Image;
  imgBorder: Image;
  labLev: Label;
  labName: Label;
  labPoint: Label;
  labRank: Label;
  labCP: Label;
}
function show(k: Parts, member: TeamRaceMemberInfo) {
  const who = memberOf(member);
  showFace(k.imgHead, k.imgBorder, who);
  k.labLev.text = ToLev(who.lev);
  k.labName.text = who.name;
  // A rank of 0 or less means that the player is not ranked.
  k.labRank.text = member.rank > 0 ? LT('排名：') + member.rank : LT('未上榜#100010');
  k.labPoint.text = LT('积分：#100859') + who.points;
  k.labCP.text = LT('战力：#100303') + ShowPower(who.cp);
}
cell('TeamArenaHallTeamBox', (k, member) => {
  show(k, member);
  // Set again with each member, so that a cell that is filled anew invites the one it now shows.
  k.btnInvite.tap = () => LayGroupRaceInfo.getMe().invite(member);
});
cell('TeamArenaHallInviteBox', (k, member) => {
  show(k, member);
  k.btnArgee.tap = () => LayGroupRaceInfo.getMe().agree(member);
  k.btnRefuse.tap = () => LayGroupRaceInfo.getMe().refuse(member);
});
