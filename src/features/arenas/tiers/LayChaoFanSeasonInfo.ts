// What a season has been for a player.
import type { CmdIn, Id } from '#gen/net';
import { chaofanduanwei1UI } from '#gen/ui';
import {
  ChatDefine,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  ShowCoinStr,
  ToLev,
} from '#kit';
import { tierOf } from './levels.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';
import { Seasons } from './Seasons.ts';

/**
 * Shows what a player has achieved on the tier ladder, in one season or over all of them, and lets
 * him share his own results in chat. ShowRstTar notes whose record is wanted and opens the screen;
 * Opened then chooses the latest season, and each choice makes Seasons call back into #ask. The
 * answer '31.77' fills #record, from which DrawUI draws. If the season is not known yet, Opened
 * asks for it first and the choice waits for '31.72'.
 */
const CHANNELS = [ChatDefine.ChatDefine_KuaFu, ChatDefine.ChatDefine_GameSvr, ChatDefine.ChatDefine_Guild] as const;
const ALL = 0;
const SEASON = 1;
export class LayChaoFanSeasonInfo extends MgrCmn<chaofanduanwei1UI> {
  static getMe = once(() => new LayChaoFanSeasonInfo(chaofanduanwei1UI));
  override fun = FunctionID.FID_Chaofan;
  #seasons: Seasons | undefined;
  /** Whose record it is. */
  #who: Id = 0;
  #record: CmdIn['31.77']['info'] = null;
  /** Until then, in seconds of server time, nothing more can be shared. */
  #rests = 0;
  /** Which season it is has not been told yet. */
  #unknown = false;
  override on = this.msgs({
    '31.77': ({ info }) => {
      this.#record = info;
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({
    '31.72': () => {
      // Only the first answer after such an opening chooses a season. Later '31.72' messages leave
      // the player on the one he has turned to.
      if (this.#unknown) this.#seasons?.choose(Season.getMe().number);
      this.#unknown = false;
    },
  });
  override tap = this.taps({
    btnShare: () => {
      const { boxShare, btnShare1, btnShare2, btnShare3 } = this.ui;
      boxShare.visible = !boxShare.visible;
      // The buttons must stand in the order of CHANNELS: the third has n = 2 here and calls
      // #share(2), and both mean the guild channel.
      for (const [n, button] of [btnShare1, btnShare2, btnShare3].entries())
        button.gray = GlobalRef.s_ChatMgr.ChkChannel(CHANNELS[n]!) === false; // a tap tells why
    },
    btnShare1: () => this.#share(0),
    btnShare2: () => this.#share(1),
    btnShare3: () => this.#share(2),
  });

  /** The player's own, or somebody else's. */
  ShowRstTar(who: Id = GlobalData.Only64ID) {
    this.#who = who;
    // Without this the former player's results would be drawn under the new title until the answer
    // comes.
    this.#record = null;
    this.TurnOn();
  }
  override InitLay() {
    const { ui } = this;
    this.#seasons = new Seasons(ui, () => this.#ask());
    // Set before the handler is in place, so it sends nothing by itself; the first request comes
    // from choosing a season.
    ui.tabRstType.selectedIndex = SEASON;
    ui.tabRstType.selectHandler = (tab) => {
      ui.boxSeason.visible = tab === SEASON;
      this.#ask();
    };
  }
  override Opened() {
    const { ui } = this;
    ui.boxShare.visible = false;
    const own = this.#who === GlobalData.Only64ID;
    ui.labTitle.text = own ? '赛季战绩' : '该玩家的战绩'; // nobody tells his name
    ui.btnShare.visible = own;
    this.#unknown = !Season.getMe().info;
    if (this.#unknown) ask(KFChaoFanOp.KFChaoFanOp_SInfo);
    else this.#seasons?.choose(Season.getMe().number);
  }
  #ask() {
    const own = this.#who === GlobalData.Only64ID;
    // Seasons count from 1, which leaves 0 free for the whole record: with season 4 chosen this
    // sends 4 on the season tab and 0 on the other.
    const season = this.ui.tabRstType.selectedIndex === SEASON ? (this.#seasons?.chosen ?? 1) : ALL;
    this.asks('record', () => ask(own ? KFChaoFanOp.KFChaoFanOp_ReqRst : KFChaoFanOp.KFChaoFanOp_ShareRst, season, this.#who));
  }
  override DrawUI() {
    const { ui } = this;
    const r = this.#record;
    const { PlayCount = 0, winCount = 0, dstName = '' } = r ?? {};
    ui.labLev.text = tierOf(r?.DwId ?? 0)?.name ?? LT('无#100485');
    ui.labPoints.text = String(r?.dwVal ?? 0);
    ui.labRank.text = r?.nRank ? String(r.nRank) : LT('未上榜#100430');
    ui.labTopLev.text = tierOf(r?.maxDwId ?? 0)?.name ?? LT('无#100485');
    ui.labTopPoints.text = String(r?.maxDwVal ?? 0);
    ui.labTopDmg.text = ShowCoinStr(Number(r?.maxDamage ?? 0));
    ui.labWinT.text = String(winCount);
    ui.labComboWin.text = String(r?.maxWins ?? 0);
    // Rounded down, so 2 wins in 3 fights give 66%; without fights it is 0% and nothing is divided
    // by zero.
    ui.labWinRate.text = `${PlayCount ? Math.floor((winCount * 100) / PlayCount) : 0}%`;
    ui.boxBestFoe.visible = dstName !== '';
    ui.labNoFoeTip.visible = !dstName;
    if (!r || !dstName) return;
    FeatureUtils.setHeadIcon(ui.imgFoePort, r.dstHeadId);
    FeatureUtils.setCosPortBorder(ui.imgFoePortBorder, r.dstHeadFrame);
    ui.labFoeName.text = PlatformInterface.getMe().fakeSrvName(dstName);
    ui.labFoeLev.text = ToLev(r.dstLev);
    ui.labFoeCP.text = String(r.dstScoreVal);
  }
  #share(n: 0 | 1 | 2) {
    const rest = GlobalID.getVal(279);
    this.ui.boxShare.visible = false;
    if (GlobalData.SvrSecs < this.#rests) return FlowTextUtils.message(LT('分享过于频繁，请等待') + rest + LT('秒'));
    if (GlobalRef.s_ChatMgr.ChkChannel(CHANNELS[n], true) === false) return undefined;
    // Set only once both checks have passed, so a refused try costs no waiting. With a rest of 30,
    // a share at second 1000 blocks the next ones until 1030.
    this.#rests = GlobalData.SvrSecs + rest;
    return ask(KFChaoFanOp.KFChaoFanOp_ShareSeasonRst, CHANNELS[n]);
  }
}
