// What past seasons have left: the player's own record, and those who were the best.
import type { CmdIn, Id, stDwrTopRankDetail } from '#gen/net';
import { chaofanduanwei1UI, chaofanduanwei2UI } from '#gen/ui';
import {
  type Button,
  ChatDefine,
  cell,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  type Label,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  ShowCoinStr,
  showFigure,
  showRank,
  ToChinaNum,
  ToLev,
} from '#kit';
import { tierOf } from './levels.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';

/**
 * Holds two screens about seasons: one player's record, which he can share, and the six best
 * players. Both own a Seasons object, whose choose sets the season, updates the buttons and calls
 * back to send the request. Answers come as messages, are kept in a private field and then drawn.
 * The order matters: InitLay must have built the Seasons object before Opened chooses, since that
 * choice is what sends the first request.
 */
interface SeasonParts {
  btnPreSeason: Button;
  btnNextSeason: Button;
  labSeason: Label;
}
/** Buttons that lead from season to season, up to the present one. */
class Seasons {
  chosen = 1;
  constructor(
    readonly parts: SeasonParts,
    readonly changed: () => void,
  ) {
    parts.btnPreSeason.tap = () => this.choose(this.chosen - 1);
    parts.btnNextSeason.tap = () => this.choose(this.chosen + 1);
  }
  choose(season: number) {
    // Both ends are held here, so the arrows can pass chosen - 1 or chosen + 1 without a check. In
    // season 3 a wish for 4 stays at 3.
    this.chosen = Math.max(1, Math.min(season, Season.getMe().number));
    this.parts.labSeason.text = LT('第#100297') + ToChinaNum(this.chosen) + LT('赛季');
    this.parts.btnPreSeason.disabled = this.chosen <= 1;
    // Before the season info arrives the present season counts as 1, so both arrows are off.
    this.parts.btnNextSeason.disabled = this.chosen >= Season.getMe().number;
    this.changed();
  }
}

const CHANNELS = [ChatDefine.ChatDefine_KuaFu, ChatDefine.ChatDefine_GameSvr, ChatDefine.ChatDefine_Guild] as const;
const ALL = 0;
const SEASON = 1;
export class LayChaoFanSeasonInfo extends MgrCmn<chaofanduanwei1UI> {
  static getMe = once(() => new LayChaoFanSeasonInfo(chaofanduanwei1UI));
  #seasons: Seasons | undefined;
  /** Whose record it is. */
  #who: Id = 0;
  /**
   * Null until an answer has come, and again whenever another player is asked for; DrawUI then
   * shows zeros and the texts for no tier and no rank.
   */
  #record: CmdIn['31.77']['info'] = null;
  /** Until then, in seconds of server time, nothing more can be shared. */
  #rests = 0;
  override on = this.msgs({
    '31.77': ({ info }) => {
      this.#record = info;
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnShare: () => {
      this.ui.boxShare.visible = !this.ui.boxShare.visible;
    },
    btnShare1: () => this.#share(0),
    btnShare2: () => this.#share(1),
    btnShare3: () => this.#share(2),
  });

  /** The player's own, or somebody else's. */
  ShowRstTar(who: Id = GlobalData.Only64ID) {
    this.#who = who;
    // Dropped before the screen opens, so that no results of the player shown last appear for this
    // one.
    this.#record = null;
    this.TurnOn();
  }
  override CanOpen() {
    // If the object that knows which functions are open does not exist, the screen may open.
    return GlobalRef.s_FOpen?.LayCanOpen(FunctionID.FID_Chaofan) ?? true;
  }
  override InitLay() {
    const { ui } = this;
    this.#seasons = new Seasons(ui, () => this.#ask());
    // The tab is set first and the handler after it, so that building the screen sends no request.
    ui.tabRstType.selectedIndex = SEASON;
    ui.tabRstType.selectHandler = (tab) => {
      ui.boxSeason.visible = tab === SEASON;
      this.#ask();
    };
  }
  override Opened() {
    const { ui } = this;
    ui.boxShare.visible = false;
    ui.btnShare.visible = this.#who === GlobalData.Only64ID;
    // Goes to the latest season and, through the callback, asks for its record.
    this.#seasons?.choose(Season.getMe().number);
  }
  #ask() {
    const own = this.#who === GlobalData.Only64ID;
    // The season tab sends the chosen season, the other tab 0 for all of them, which no single
    // season uses.
    const season = this.ui.tabRstType.selectedIndex === SEASON ? (this.#seasons?.chosen ?? 1) : ALL;
    // The player's own record and somebody else's are asked for by different operations, though
    // '31.77' brings the answer to this screen in either case.
    ask(own ? KFChaoFanOp.KFChaoFanOp_ReqRst : KFChaoFanOp.KFChaoFanOp_ShareRst, season, this.#who);
  }
  override DrawUI() {
    const { ui } = this;
    const r = this.#record;
    // A missing record turns into an empty object here, so the defaults apply and the lines below
    // need no check of their own.
    const { PlayCount = 0, winCount = 0, dstName = '' } = r ?? {};
    ui.labLev.text = tierOf(r?.DwId ?? 0)?.name ?? LT('无#100485');
    ui.labPoints.text = String(r?.dwVal ?? 0);
    ui.labRank.text = r?.nRank ? String(r.nRank) : LT('未上榜#100430');
    ui.labTopLev.text = tierOf(r?.maxDwId ?? 0)?.name ?? LT('无#100485');
    ui.labTopPoints.text = String(r?.maxDwVal ?? 0);
    ui.labTopDmg.text = ShowCoinStr(Number(r?.maxDamage ?? 0));
    ui.labWinT.text = String(winCount);
    ui.labComboWin.text = String(r?.maxWins ?? 0);
    // The guard is for a player without fights, where 0 / 0 would print NaN. Otherwise the share
    // is cut to whole percents: 5 wins in 8 give 62%.
    ui.labWinRate.text = `${PlayCount ? Math.floor((winCount * 100) / PlayCount) : 0}%`;
    ui.boxBestFoe.visible = dstName !== '';
    ui.labNoFoeTip.visible = !dstName;
    // Without a best foe his box is already hidden, so what it held before may stay.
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
    // The wait is checked before the channel, so a player who shares too soon hears only about the
    // wait.
    if (GlobalData.SvrSecs < this.#rests) return FlowTextUtils.message(LT('分享过于频繁，请等待') + rest + LT('秒'));
    // Only a plain false stops the share; without a chat manager the result is undefined and the
    // request goes out.
    if (GlobalRef.s_ChatMgr?.ChkChannel(CHANNELS[n], true) === false) return undefined;
    // Counted in server time from the moment of asking, not from the answer. With a rest of 20, a
    // share at second 500 allows the next one at 520.
    this.#rests = GlobalData.SvrSecs + rest;
    return ask(KFChaoFanOp.KFChaoFanOp_ShareSeasonRst, CHANNELS[n]);
  }
}

/**
 * A player from the server's list together with his place, which DrawUI adds.
 */
type Legend = stDwrTopRankDetail & { readonly rank: number };
declare module '#gen/ui' {
  interface CellRecords {
    RTCFTopCell: Legend;
  }
}
/** The best six of a season. */
export class PanelKRTopPlayer extends MgrCmn<chaofanduanwei2UI> {
  static getMe = once(() => new PanelKRTopPlayer(chaofanduanwei2UI));
  #seasons: Seasons | undefined;
  #best: readonly stDwrTopRankDetail[] = [];
  override on = this.msgs({
    '31.80': ({ infos }) => {
      this.#best = infos;
      this.Redraw();
    },
  });
  override InitLay() {
    // Read when a season is chosen, not while the object is being built, so #seasons is already
    // set.
    this.#seasons = new Seasons(this.ui, () => ask(KFChaoFanOp.KFChaoFanOp_Tops, this.#seasons?.chosen));
  }
  /** The present season is not over yet. */
  override Opened() {
    // The season before the present one is the latest that has ended. In season 1 the result 0 is
    // raised to 1.
    this.#seasons?.choose(Season.getMe().number - 1);
  }
  override DrawUI() {
    const { ui } = this;
    // One title number for each place, split at the bars; places beyond the end of the list get 0.
    const titles = GlobalID.getStrVal(599).split('|').map(Number);
    for (const [n, box] of [ui.boxTop1, ui.boxTop2, ui.boxTop3, ui.boxTop4, ui.boxTop5, ui.boxTop6].entries()) {
      const who = this.#best[n];
      // The index gives the rank, so the first entry gets 1. A title of the player's own goes
      // before the one of the place, and a missing player leaves the box without data.
      box.dataSource = who && { ...who, rank: n + 1, title: who.title || (titles[n] ?? 0) };
    }
  }
}
cell('RTCFTopCell', {
  draw(k, who) {
    showRank(k.imgRank, k.labRank, who.rank);
    showFigure(k.boxModel, FeatureUtils.getCosUIModel(who.nBodyId, false, who.title));
    k.labName.text = PlatformInterface.getMe().fakeSrvName(who.szName);
    k.labCP.text = LT('战力：#100303') + ShowCoinStr(who.scoreVal);
  },
  // Boxes are used again for other seasons, so a place nobody holds has to clear the rank, figure
  // and power of whoever stood there before.
  empty(k) {
    showRank(k.imgRank, k.labRank, 0, '');
    showFigure(k.boxModel, undefined);
    k.labName.text = LT('虚位以待#100318');
    k.labCP.text = '';
  },
});
