// Who is in the guild, and what its leaders do about it.
import type { CmdIn, simpleClanMember } from '#gen/net';
import { guild3UI, guildoperUI } from '#gen/ui';
import {
  ActionTip,
  Cmd,
  CommonColor,
  cStr,
  GlobalID,
  GlobalRef,
  html,
  LT,
  lengthText,
  once,
  PlatformInterface,
  richText,
  send,
  sendOnce,
  sorted,
  TipBox,
} from '#kit';
import { ClanJobKind } from '../ClanDataMgr.ts';
import { GuildPanel } from '../GuildPanel.ts';
import { PanelClanApplyList } from './PanelClanApplyList.ts';

/**
 * This and the next number are keys for `GlobalID.getVal`, not the cooldown or the limit
 * themselves.
 */
const COOLDOWN = 175;
const MOST_DEPUTIES = 174;
const { CC_Lianghong: WARNING, CC_Lianghuang: NAME } = CommonColor;
/**
 * Seconds before leaving can be confirmed.
 */
const WAIT = 5;
const { CJ_Normal, CJ_FuTongLing, CJ_TongLing } = ClanJobKind;

/**
 * Shows the member list and opens the way to applicants, recruiting and leaving. The list is not
 * kept up to date by itself: each change is followed by a new request for the members, whose
 * answer '6.27' replaces `memInfo` and redraws.
 */
export class PanelClanMember extends GuildPanel<guild3UI> {
  static getMe = once(() => new PanelClanMember(guild3UI));
  override cfg = { free: true, hideSheildTip: true };
  /** As it was told last. */
  memInfo: CmdIn['6.27'] | undefined;

  override on = this.msgs({
    '6.27': (members) => {
      this.memInfo = members;
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({ '6.36': () => send(Cmd.guildMembers) }); // he has another post, or is in another guild
  override tap = this.taps({
    btnApp: () => PanelClanApplyList.getMe().TurnOn(),
    btnRecruit: () => GlobalRef.PanelClanJoinReq.TurnOn(),
    btnLeave: () => this.#askToLeave(),
  });
  override Opened() {
    send(Cmd.guildMembers);
  }
  /**
   * Members may have come or gone while the panel was open, so the guild's own data is fetched
   * again.
   */
  override Closed() {
    send(Cmd.guild);
  }
  override DrawUI() {
    const { ui } = this;
    const { ClanPower: post } = this.guild;
    // Until the first answer has come the list is empty, and the number of members below is taken
    // from the guild's data.
    const { msg = [], secondMasterNum = 0 } = this.memInfo ?? {};
    // Posts are ordered numbers, a higher one standing above a lower one, so this holds for the
    // deputy and the leader.
    const leads = post >= CJ_FuTongLing;
    ui.btnLeave.label = LT(post === CJ_TongLing ? '解散公会' : '退出公会');
    // Smaller keys come first: online gives -1 and offline 0, so whoever is online leads the list,
    // and within both groups the higher post goes first.
    ui.listMass.array = sorted(
      msg,
      ({ online }) => -Number(online),
      ({ power }) => -power,
    );
    ui.labMemNum.text = `${LT('成员：')}${this.memInfo ? msg.length : this.guild.MemNum}/${this.guild.maxNum}`;
    ui.labViceNum.visible = this.memInfo !== undefined;
    ui.labViceNum.text = `${LT('副会长：')}${secondMasterNum}/${GlobalID.getVal(MOST_DEPUTIES)}`;
    ui.btnApp.visible = ui.btnRecruit.visible = leads;
  }
  /**
   * Needs the answer about the members, because `msgOutClanNum` decides the wording: at 0 the
   * player reads that this first leaving is free, otherwise that he has to wait. Before that
   * answer the button does nothing.
   */
  #askToLeave() {
    if (!this.memInfo) return;
    const dissolves = this.guild.ClanPower === CJ_TongLing;
    const name = cStr(PlatformInterface.getMe().unSrvName(this.guild.ClanName), NAME);
    // The setting is in seconds and `lengthText` wants milliseconds: 86400 becomes 86,400,000.
    const cooldown = lengthText(LT('[hour]小时'), GlobalID.getVal(COOLDOWN) * 1000);
    const words = dissolves
      ? html`${LT('确定解散公会')}【${name}】?<br/>${LT('解散后公会的所有数据')}${cStr(LT('无法恢复'), WARNING)}，${LT('请谨慎操作')}!`
      : html`${LT('确定退出公会【')}${name}】？<br/>${this.memInfo.msgOutClanNum ? LT('退出后需等待') + cooldown + LT('才能再次加入公会') : LT('首次退出可立即加入其他公会，再次退出需等待') + cooldown + LT('才能加入公会')}`;
    // Whether the guild is dissolved or just left was settled when the question was put, so what
    // happens matches what was asked.
    const leave = () => {
      this.guild.leave(dissolves);
      this.TurnOff();
    };
    TipBox.STip(words, leave, { title: LT('提示#100261'), ok: LT('确定#100366'), no: LT('取消#100262'), wait: WAIT });
  }
}

/** What the leaders can do about a member. */
export class MemberTip extends ActionTip<guildoperUI, simpleClanMember> {
  static getMe = once(() => new MemberTip(guildoperUI));
  /**
   * Handing over the guild and removing a member ask first; naming or dismissing a deputy happens
   * at once.
   */
  override tap = this.taps({
    btnjob1: this.lastAction((member) =>
      TipBox.STip(richText('确定将会长职位转让给&0&吗？', PlatformInterface.getMe().unSrvName(member.cretName)), () => {
        this.#appoint(member, CJ_TongLing);
        // The player gives up his own post with this, so the panel with the leader's buttons is
        // closed.
        PanelClanMember.getMe().TurnOff();
      }),
    ),
    btnjob2: this.lastAction((member) => this.#appoint(member, CJ_FuTongLing)),
    btnjob3: this.lastAction((member) => this.#appoint(member, CJ_Normal)),
    btnfire: this.lastAction(({ onlyId }) => {
      const remove = () => {
        sendOnce(Cmd.removeFromGuild, { onlyId });
        send(Cmd.guildMembers);
      };
      TipBox.STip(html`${LT('移出后该成员的公会贡献')}${cStr(LT('无法恢复'), WARNING)},是否继续?`, remove, { title: LT('移出公会') });
    }),
  });
  /**
   * The post that the member already has cannot be chosen again.
   */
  override Draw({ cretName, power }: simpleClanMember) {
    const { ui } = this;
    ui.labName.text = PlatformInterface.getMe().unSrvName(cretName);
    ui.btnjob2.disabled = power === CJ_FuTongLing;
    ui.btnjob3.disabled = power === CJ_Normal;
  }
  /**
   * The change goes out first and the request for the members second, so the list that comes back
   * shows the new post.
   */
  #appoint({ onlyId }: simpleClanMember, btClanPower: number) {
    sendOnce(Cmd.changeGuildPost, { onlyId, btClanPower });
    send(Cmd.guildMembers);
  }
}
