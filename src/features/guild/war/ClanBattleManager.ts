// The war of the guilds: how the player's stands in its season, and whom it meets next.
import type { CmdIn } from '#gen/net';
import type { TblGuildDuanwei } from '#gen/tables';
import { baomingmingdanUI, guildwar4UI, guildwarUI } from '#gen/ui';
import {
  ChatDefine,
  Cmd,
  CommonColor,
  clock,
  countStanding,
  FunctionID,
  fitSnugly,
  GlobalData,
  GlobalRef,
  html,
  isUnlocked,
  LHelp,
  LT,
  lengthText,
  MgrCmn,
  mayEnter,
  momentText,
  once,
  PlatformInterface,
  raise,
  send,
  sendOnce,
  set,
} from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { ClanBattleDetail } from './ClanBattleDetail.ts';
import { MgrCBRank } from './MgrCBRank.ts';
import { nextDate, Phase, warAt } from './schedule.ts';
import { Ask, pointsOf, tierOf, tiers } from './season.ts';

/** A streak, and the end of one. */
const NOTICES = ['&0&在公会战中击败了&1&，已取得&2&连胜！', '&0&在公会战中击败了&1&，终结了&2&连胜！'] as const;
/** What the server says of the war. */
const State = { signUp: 3, matched: 8, last: 10 };
const LOOK = 2000;
/** The last seconds of a season belong to the next day. */
const COUNTING = 11;
const STREAK = CommonColor.CC_Lianglv;
const NONE = '#6a5442';

/**
 * The standing in the season comes from the server's summary in `told`, the phase of the day from
 * `warAt`. A loop keeps the notice on the home screen up to date even while the panel is closed;
 * the open panel asks for a new summary at each change of phase.
 */
export class ClanBattleManager extends GuildPanel<guildwarUI> {
  static getMe = once(() => new ClanBattleManager(guildwarUI));
  override cfg = { free: true };
  /**
   * The latest summary without an error, undefined before the first. The ranking and the list of
   * fighters read it too.
   */
  told: CmdIn['31.159'] | undefined;
  /** What the home screen was told of the war. */
  #announced = '';
  /**
   * The effect now on show, so that a redraw does not start the same one again.
   */
  #effect = 0;

  override on = this.msgs({
    '31.159': (told) => {
      if (told.thecode) return;
      this.told = told;
      this.#announce();
      this.Redraw();
    },
    '31.160': ({ thecode }) => {
      if (thecode || !this.told) return;
      // This answer carries no summary, so the sign-up is entered into the one at hand.
      this.told = { ...this.told, signed: true };
      this.Redraw();
    },
    '31.173': ({ noticetype, name1, name2, wincount }) => {
      const { unSrvName } = PlatformInterface.getMe();
      // Type 0 is a streak and 1 the end of one; any other has no text and is dropped.
      const text = NOTICES[noticetype];
      if (!text) return;
      const szChatMsg = html`${LT(text, unSrvName(name1), unSrvName(name2), wincount)}`; // names are no marks
      raise('putNInChat', { notice: { btChatType: ChatDefine.ChatDefine_Guild, szChatMsg } });
    },
    UIE_ConInited: () => clock.loop(LOOK, this, () => this.#announce(), { key: 'war' }),
  });
  /**
   * `standing` depends on what ClanBattleDetail makes of this same message. Drawing later lets it
   * take the message in first, whoever is called first.
   */
  override onOpen = this.whileOpen({ '31.167': () => this.later(() => this.Redraw()) });
  override tap = this.taps({
    btnSignup: () => sendOnce(Cmd.guildWar, { querytype: Ask.signUp }),
    btnEnterBF: () => ClanBattleDetail.getMe().ask(),
    btnRankList: () => MgrCBRank.getMe().TurnOn(),
    btnTopRwd: () => PanelCBTopRwd.getMe().TurnOn(),
    BtnApply: () => TeamApplyLog.getMe().TurnOn(),
  });
  override MgrInit() {
    countStanding(() => String(this.told?.signed));
  }
  /**
   * A player without a guild is led to the guild screen instead.
   */
  override CanOpen() {
    if (this.guild.ClanName) return mayEnter(FunctionID.FID__CBattle);
    GlobalRef.s_ClanMgr.TurnOn();
    return false;
  }
  override Opened() {
    // The effect runs through `untilClosed`, so a panel opened again must not take the former one
    // for still running.
    this.#effect = 0;
    this.follow(this, () => send(Cmd.guildWar, { querytype: Ask.summary }));
  }
  /**
   * The day goes on while the player looks: a panel hears of each of its phases, the present one first. The battle may be decided before its time
   * is over, as only the server can tell.
   */
  follow({ untilClosed }: MgrCmn, told: () => void) {
    // No phase equals undefined, so the first look tells at once and later ones only on a change.
    let phase: number | undefined;
    const look = () => {
      const before = phase;
      phase = warAt().phase;
      if (phase === before) return;
      told();
      // This question bypasses `ClanBattleDetail.ask`, so its answer updates `decided` there
      // without opening that panel.
      if (isUnlocked(FunctionID.FID__CBattle) && phase === Phase.fights) send(Cmd.guildWar, { querytype: Ask.battle });
    };
    look();
    untilClosed.loop(LOOK, look);
  }
  /** What a member should know before he looks closer. */
  get standing() {
    return nextDate(GlobalData.SvrSecs, ClanBattleDetail.getMe().decided);
  }
  /**
   * Without a summary both times are 0 and no season runs; the second of the end no longer belongs
   * to it.
   */
  get #inSeason() {
    const { seasonbegintime = 0, seasonendtime = 0 } = this.told ?? {};
    const now = GlobalData.SvrSecs;
    return seasonbegintime <= now && now < seasonendtime;
  }
  /** The war stands beside the city from its sign-up to its end. */
  #announce() {
    const { phase, begins } = warAt();
    // Until a summary has come the season is taken to run, and the schedule alone decides.
    const seen = (!this.told || this.#inSeason) && phase !== Phase.none && phase !== Phase.over;
    const time = phase === Phase.waits ? begins : 0;
    const extra = phase === Phase.signUp ? { strID: '报名中#101982' as const } : undefined;
    // The loop comes here again and again, so phase and time form a key and `SetVis` is called
    // only when it changes: `1 0` during sign-up, `2` with the start time while waiting, empty
    // when hidden.
    const said = seen ? `${phase} ${time}` : '';
    if (said === this.#announced) return;
    this.#announced = said;
    GlobalRef.LayACPreview.SetVis(seen, this, FunctionID.FID__CBattle, time, extra);
  }

  override DrawUI() {
    const { ui, told } = this;
    const now = GlobalData.SvrSecs;
    ui.labClanName.text = PlatformInterface.getMe().unSrvName(this.guild.ClanName);
    ui.labNext.text = this.standing;
    // Name and next date need no summary; all below does.
    if (!told) return;
    const points = pointsOf(told.clanpoint);
    const tier = tierOf(points);
    // For the highest of six tiers this reads index 6, finds nothing, and `next` is undefined.
    const next = tiers()[tiers().findIndex(({ id }) => id === tier?.id) + 1];
    const { state, signed, seasontotalcount: battles, seasonwincount: wins, cwincount: streak, seasonendtime: ends } = told;
    const left = ends - now;
    const date = (secs: number) => momentText(LT('[momo]月[dd]日#101920'), secs);
    this.#drawTier(tier);
    ui.labScore.text = String(points);
    ui.labRank.text = told.clanrank ? String(told.clanrank) : LT('未上榜#100010');
    ui.labBattleCnt.text = battles + LT('场');
    // Without battles this would divide by zero; 2 wins of 3 give 66.7%.
    ui.labSucRate.text = battles ? `${((100 * wins) / battles).toFixed(1)}%` : LT('无#100398');
    set(ui.labCurSucState, streak > 1 ? { text: streak + LT('连胜'), color: STREAK } : { text: LT('无#100485'), color: NONE });

    ui.boxNextStageInfo.visible = next !== undefined;
    ui.labMaxStageTip.text = next ? LT('下一段位：') + next.name : LT('已达最高公会段位');
    if (next) {
      const [least = 1] = next.scoreSec;
      ui.labNextScore.text = `${points}/${least}`;
      // 950 points of 1000 fill the bar to 0.95. Points beyond all tiers count as the first one
      // and can exceed `least`, so the cap is needed.
      ui.prgNextStage.value = Math.min(1, points / least);
      ui.listNextStageRwd.array = next.seasonRwd;
    }
    // Two units are shown: days and hours from a day on, hours and minutes from 3600 seconds on,
    // then minutes and seconds.
    ui.labRestT.text = this.#inSeason
      ? LT('赛季剩余时间：') +
        lengthText(
          LT(left >= LHelp.s_DaySecs ? '[day]天[hh]小时#101232' : left >= 3600 ? '[hour]小时[mm]分' : '[mm]分[ss]秒#101234'),
          left * 1000,
        )
      : LT('赛季已结束');
    ui.labCurSeason.text = this.#inSeason ? LT('第#100297') + told.seasonindex + LT('赛季') : LT('休赛期#100482');
    // Once guilds are matched, an empty name means a bye; outside those states nobody has been
    // matched.
    ui.labCurFoe.text =
      this.#inSeason && state >= State.matched && state <= State.last
        ? PlatformInterface.getMe().unSrvName(told.targetname) || LT('轮空')
        : LT('暂未匹配');
    ui.labSeasonT.text = `${date(told.seasonbegintime)}-${date(ends - COUNTING)}`;
    const runs = state >= State.signUp && state <= State.last;
    ui.btnSignup.gray = !runs; // a tap tells why
    ui.btnEnterBF.gray = state < State.signUp; // what was decided can still be read
    if (!runs) return;
    ui.btnSignup.label = LT(signed ? '已报名' : '报名');
    ui.btnSignup.disabled = signed || state !== State.signUp;
    // The step that is open gets the main look: signing up while it is possible, otherwise the
    // battle.
    [ui.btnSignup.look, ui.btnEnterBF.look] = ui.btnSignup.disabled ? ['plain', 'main'] : ['main', 'plain'];
  }
  #drawTier(tier: TblGuildDuanwei | undefined) {
    const { imgTier, boxStageEff, nowStageTip } = this.ui;
    nowStageTip.text = tier?.name ?? LT('暂无段位');
    imgTier.skin = tier?.icon ?? '';
    if (this.#effect === tier?.fgEff) return;
    this.#effect = tier?.fgEff ?? 0;
    // All tiers share this box, so the former effect has to leave before the next one starts.
    boxStageEff.destroyAll();
    this.untilClosed.effect(boxStageEff, this.#effect, 'texiao', true);
  }
}

/** Who of the guild will fight. */
class TeamApplyLog extends GuildPanel<baomingmingdanUI> {
  static getMe = once(() => new TeamApplyLog(baomingmingdanUI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({
    '6.27': ({ msg }) => {
      // The summary has only the ids of those signed up; their names come from the member list in
      // this message.
      const signed = ClanBattleManager.getMe().told?.signedonlyids ?? [];
      const names = msg
        .filter(({ onlyId }) => signed.includes(onlyId))
        .map(({ cretName }) => PlatformInterface.getMe().unSrvName(cretName));
      this.ui.listLog.array = names.map((name) => ({ desc: LT('&0&已报名参战', name) }));
      this.ui.labNobody.visible = !names.length;
      fitSnugly(this);
    },
  });
  override Opened() {
    this.ui.listLog.array = [];
    this.ui.labNobody.visible = false;
    // Asked before the members, since the handler of their list reads the ids from the summary and
    // does not wait for it.
    send(Cmd.guildWar, { querytype: Ask.summary });
    send(Cmd.guildMembers);
  }
}
/** What the strongest guild and the strongest player of a season win. */
class PanelCBTopRwd extends MgrCmn<guildwar4UI> {
  static getMe = once(() => new PanelCBTopRwd(guildwar4UI));
  override cfg = { free: true };
  override DrawUI() {
    // Both lists are read from the first tier alone; an empty table leaves them empty.
    const { topClanRwd = [], topPlayerRwd = [] } = tiers()[0] ?? {};
    this.ui.listClanRwd.array = topClanRwd;
    this.ui.listPlayerRwd.array = topPlayerRwd;
  }
}
