// The home of the player's guild: how it does, what it is told, and the ways to all that members do together.
import { TplClanLevel } from '#gen/tables';
import { guild1UI } from '#gen/ui';
import { Cmd, FunctionID, GlobalRef, LT, lockText, mayEnter, once, PlatformInterface, row, send, ToLev, translateEscapeCode } from '#kit';
import { ClanJobKind } from '../ClanDataMgr.ts';
import { GuildPanel } from '../GuildPanel.ts';
import { ClanResult as R } from '../results.ts';
import { LayClanGongGao } from './LayClanGongGao.ts';

const GUILD_POINTS = 4;
/** After these the guild is another. */
const CHANGES: readonly number[] = [R.EC_CREATE_SUCC, R.EC_CHANGE_POWER_SUCC, R.EC_CLANBOSS_OP];

export class ClanManager extends GuildPanel<guild1UI> {
  static getMe = once(() => new ClanManager(guild1UI));

  /**
   * These are not bound to the open panel: the red dots and the guild's record must be right while
   * it is closed too. A result listed in CHANGES makes the client ask for the whole guild again
   * instead of patching what it holds.
   */
  override on = this.msgs({
    '2.6:6.1': ({ dwRet }) => CHANGES.includes(dwRet) && send(Cmd.guild),
    UIE_ConInited: () => this.ChkRD(),
    UIE_MainPLev: () => this.ChkRD(),
    UIE_VipLevChange: () => this.ChkRD(),
  });
  /** What its doors say follows what happens behind them. */
  override onOpen = this.whileOpen({
    '6.45': () => this.later(() => this.Redraw()),
    '6.84': () => this.later(() => this.Redraw()),
    '6.70': () => this.later(() => this.Redraw()),
    '31.167': () => this.later(() => this.Redraw()),
  });
  override tap = this.taps({
    btnClanBattle: () => GlobalRef.s_ClanBattleMgr.TurnOn(),
    btnBoss: () => GlobalRef.s_ClanBoss.TurnOn(),
    btnMember: () => GlobalRef.PanelClanMember.TurnOn(),
    btnNotice: () => LayClanGongGao.getMe().TurnOn(),
    btnList: () => GlobalRef.PanelClanRank.TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, GUILD_POINTS),
    // Turns about what is shown now, so no separate flag is kept.
    btnExpend: () => this.#expand(!this.ui.pNotice.visible),
    btnSkill: () => GlobalRef.s_ClanSkill.TurnOn(),
    btnDonate: () => GlobalRef.PanelClanDonate.TurnOn(),
    btnQuest: () => GlobalRef.s_ClanTask.TurnOn(),
    btnFm: () => GlobalRef.s_fm.TurnOn(),
  });

  /** Who has no guild yet is led to the list of all. */
  override CanOpen() {
    // The gate of the feature comes first, so a player who may not enter yet is not led to the
    // list either.
    if (!mayEnter(FunctionID.FID_Clan)) return false;
    // Asking whether the panel can open has an effect here: without a guild, the list of guilds
    // opens and this panel is refused.
    if (!this.guild.CalnId) GlobalRef.LayClanLists.TurnOn();
    return this.guild.CalnId !== 0;
  }
  override Opened() {
    // The record is asked for at each opening, as other members may have changed it meanwhile.
    send(Cmd.guild);
    GlobalRef.s_ClanBattleMgr.follow(this, () => this.later(() => this.Redraw()));
  }
  override BeforeTurnOn() {
    // The notice is unfolded again before each opening, however it was left.
    this.#expand(true);
  }
  /**
   * The large notice and the small one are never visible together. They carry the same text, which
   * DrawUI sets on both.
   */
  #expand(open: boolean) {
    const { btnExpend, pNotice, imgNotice } = this.ui;
    btnExpend.rotation = open ? 180 : 0;
    pNotice.visible = open;
    imgNotice.visible = !open;
  }

  override DrawUI() {
    const { ui, guild } = this;
    const { unSrvName } = PlatformInterface.getMe();
    const { ClanDB, ClanData, GetClanLev: level } = guild;
    const funds = ClanDB?.i64CurrentExp ?? 0;
    // Undefined at the highest level, which has no row above it. The bar is then full and the
    // funds are shown without a goal.
    const needed = row(TplClanLevel, { id: level + 1 })?.money4up;
    // Capped at 1, since funds may exceed what is needed: 250 of 1000 gives 0.25, and 1200 of 1000
    // gives 1.
    const share = needed ? Math.min(1, funds / needed) : 1;
    ui.labName.text = unSrvName(guild.ClanName);
    ui.labMaster.text = unSrvName(ClanData?.masterName ?? '');
    ui.labLev.text = ToLev(level);
    ui.labNum.text = `${guild.MemNum}/${guild.maxNum}`;
    ui.labFund.text = needed ? `${funds}/${needed}` : String(funds);
    ui.progExp.value = share;
    ui.labWeekContr.text = LT('公会总活跃：') + (ClanData?.totalGuildtaskVal ?? 0);
    const { width, height } = ui.imgProg;
    // The mask is a slice that grows with the share. At 0 it runs from 260 to 260 and hides
    // everything; at 0.5 from 87.5 to 280; at 1 from -85 to 280, which is more than a full turn
    // and shows the whole ring.
    ui.imgProg.mask = {
      shapes: [{ pie: { x: width / 2, y: height / 2, radius: width / 2, from: 260 - 345 * share, to: share ? 280 : 260 } }],
    };
    ui.htmlNotice.html = ui.htmlNotice2.html = translateEscapeCode(ClanDB?.szNotice ?? '');
    // An empty lock text means that the feature is open, and then its own standing is shown; the
    // two lines below work alike.
    ui.labBoss.text = lockText(FunctionID.FID_CBoss) || GlobalRef.s_ClanBoss.standing;
    ui.labFm.text = lockText(FunctionID.FID_FM) || GlobalRef.s_fm.standing;
    ui.labWar.text = lockText(FunctionID.FID__CBattle) || GlobalRef.s_ClanBattleMgr.standing;
    // Ordinary members, and players whose power is lower still, do not get the button to write the
    // notice.
    ui.btnNotice.visible = guild.ClanPower > ClanJobKind.CJ_Normal;
  }
  /**
   * Both dots also need belongs, so they go out when the player is without a guild, whatever
   * applicants or gifts are still on record.
   */
  override ChkRD() {
    this.dot(this.belongs && this.guild.applicants.length > 0, 'RedEm_Clan5');
    this.dot(this.belongs && this.guild.donationsLeft > 0, 'RedEm_Clan7');
  }
}
