// Who is in the guild, and what its leaders do about it.
import type { CmdIn, simpleClanMember } from '#gen/net';
import { guild3UI, guildoperUI } from '#gen/ui';
import {
  ActionTip,
  cStr,
  FmtDateMs,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  LT,
  once,
  PlatformInterface,
  send,
  sendOnce,
  sorted,
  TipBox,
} from '#kit';
import { ClanJobKind } from '../ClanDataMgr.ts';
import { GuildPanel } from '../GuildPanel.ts';
import { PanelClanApplyList } from './PanelClanApplyList.ts';

const COOLDOWN = 175;
const MOST_DEPUTIES = 174;
const WARNING = '#b93434';
const NAME = '#aa6c47';
const WAIT = 5;
const { CJ_Normal, CJ_FuTongLing, CJ_TongLing } = ClanJobKind;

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
  override tap = this.taps({
    btnApp: () => PanelClanApplyList.getMe().TurnOn(),
    btnRecruit: () => GlobalRef.PanelClanJoinReq?.TurnOn(),
    btnLeave: () => this.#askToLeave(),
  });
  /** The player's own post, by the list that is shown. */
  get post(): number {
    return this.memInfo?.msg.find(({ onlyId }) => onlyId === GlobalData.Only64ID)?.power ?? CJ_Normal;
  }
  override Opened() {
    send('6.26');
  }
  override Closed() {
    send('6.28');
  }
  override DrawUI() {
    const { ui, post } = this;
    const { msg = [], secondMasterNum = 0 } = this.memInfo ?? {};
    const leads = post >= CJ_FuTongLing;
    ui.btnLeave.label = LT(post === CJ_TongLing ? 100516 : 100344);
    ui.listMass.array = sorted(
      msg,
      ({ online }) => -Number(online),
      ({ power }) => -power,
    );
    ui.labMemNum.text = `${LT(100517)}${msg.length}/${this.guild.maxNum}`;
    ui.labViceNum.text = `${LT(100518)}${secondMasterNum}/${GlobalID.getVal(MOST_DEPUTIES)}`;
    ui.btnApp.visible = ui.btnRecruit.visible = leads;
  }
  #askToLeave() {
    if (!this.memInfo) return;
    const dissolves = this.guild.ClanPower === CJ_TongLing;
    const name = cStr(PlatformInterface.getMe().unSrvName(this.guild.ClanName), NAME);
    const cooldown = FmtDateMs(LT(101268), GlobalID.getVal(COOLDOWN) * 1000, true);
    const words = dissolves
      ? html`${LT(101265)}【${name}】?<br/>${LT(101266)}${cStr(LT(101252), WARNING)}，${LT(101267)}!`
      : html`${LT(101269)}${name}】？<br/>${this.memInfo.msgOutClanNum ? LT(101270) + cooldown + LT(100519) : LT(101271) + cooldown + LT(100520)}`;
    const leave = () => {
      sendOnce(dissolves ? '6.53' : '6.19', {}, '2.6:6.1', '6.1');
      this.TurnOff();
    };
    TipBox.STip(words, leave, { title: LT(100261), ok: LT(100366), no: LT(100262), wait: WAIT });
  }
}

/** What the leaders can do about a member. */
export class MemberTip extends ActionTip<guildoperUI, simpleClanMember> {
  static getMe = once(() => new MemberTip(guildoperUI));
  override tap = this.taps({
    btnjob1: this.lastAction((member) =>
      TipBox.STip(LT(200422, member.cretName), () => {
        this.#appoint(member, CJ_TongLing);
        PanelClanMember.getMe().TurnOff();
      }),
    ),
    btnjob2: this.lastAction((member) => this.#appoint(member, CJ_FuTongLing)),
    btnjob3: this.lastAction((member) => this.#appoint(member, CJ_Normal)),
    btnfire: this.lastAction(({ onlyId }) => {
      const remove = () => {
        sendOnce('6.18', { onlyId }, '2.6:6.1');
        send('6.26');
      };
      TipBox.STip(html`${LT(101272)}${cStr(LT(101252), WARNING)},是否继续?`, remove, { title: LT(100505) });
    }),
  });
  override Draw({ cretName }: simpleClanMember) {
    this.ui.labName.text = PlatformInterface.getMe().unSrvName(cretName);
  }
  #appoint({ onlyId }: simpleClanMember, btClanPower: number) {
    sendOnce('6.16', { onlyId, btClanPower }, '2.6:6.1');
    send('6.26');
  }
}
