// The tier ladder: points of a season lead from tier to tier.
import type { CmdIn } from '#gen/net';
import { TplKRLev } from '#gen/tables';
import { chaofanduanweiUI } from '#gen/ui';
import {
  ActionID,
  CommonColor as C,
  claim,
  cStr,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  html,
  LT,
  leadTo,
  Markup,
  MgrCmn,
  momentText,
  once,
  raise,
  richText,
  rows,
  showFigure,
} from '#kit';
import { LayChaoFanMatch } from './LayChaoFanMatch.ts';
import { LayChaoFanSeasonInfo } from './LayChaoFanSeasonInfo.ts';
import { lightTier, progressIn, showProgress, showTier, tierOf } from './levels.ts';
import { PanelKRChlgRcd } from './PanelKRChlgRcd.ts';
import { PanelKRChlgRcdDetail } from './PanelKRChlgRcdDetail.ts';
import { PanelKRLevRwd } from './PanelKRLevRwd.ts';
import { PanelKRTopPlayer } from './PanelKRTopPlayer.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';

/**
 * Runs the main screen of the tier ladder: the player's tier, points, matches left and the next
 * reward, with buttons to the other panels. Opening it asks for the season info; '31.72' stores
 * the answer in the shared Season object, which DrawUI and ChkRD read and which other panels use
 * too. Later messages change single fields of it and then refresh both the screen and the red dot.
 * It also turns a season shared by a player into a chat line.
 */
const BOUGHT = 9;
const PASS = 3;
const LINE_UP = 1;

export class MgrChaoFan extends MgrCmn<chaofanduanweiUI> {
  static getMe = once(() => new MgrChaoFan(chaofanduanweiUI));
  override fun = FunctionID.FID_Chaofan;
  readonly #season = Season.getMe();

  override endsWithDay = true;
  override on = this.msgs({
    '31.72': (b) => {
      this.#season.info = b;
      // Both counts live in the shared Attempts object, so what is left, and the price of the next
      // match, follow from them without being stored here.
      [this.#season.matches.used, this.#season.matches.bought] = [b.nMatchVal, b.nBuyVal];
      this.Redraw();
      this.ChkRD();
    },
    '31.76': ({ firstPrize }) => {
      // This message brings only the prize mark, so it is written into the info already held.
      // Before the first '31.72' there is nothing to write it to.
      if (this.#season.info) this.#season.info.firstPrize = firstPrize;
      this.Redraw();
      this.ChkRD();
    },
    '2.6:31.72': ({ dwRet, nParam1 }) => {
      // Only this result code carries a new count of bought matches in nParam1; for other codes
      // the count stays and the screen is merely redrawn.
      if (dwRet === BOUGHT) this.#season.matches.bought = nParam1;
      this.Redraw();
      this.ChkRD();
    },
    '2.75': (b) => this.#shared(b),
    '28.153': () => this.later(() => this.ChkRD()), // whoever counts the meals hears it first
    // The number of matches for sale depends on the VIP level, see Season.matches.
    UIE_VipLevChange: () => this.Redraw(),
    UIE_MainPLev: () => this.ChkRD(),
  });
  override tap = this.taps({
    btnFindTarget: () => LayChaoFanMatch.getMe().TurnOn(),
    btnSeasonRst: () => LayChaoFanSeasonInfo.getMe().ShowRstTar(),
    btnChlgRcd: () => PanelKRChlgRcd.getMe().TurnOn(),
    btnRwdInfo: () => PanelKRLevRwd.getMe().TurnOn(),
    btnSeasonTop: () => PanelKRTopPlayer.getMe().TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 8),
    btnBuyChlgT: () => this.#season.offerMatch(),
    btnGetLevRwd: () => ask(KFChaoFanOp.KFChaoFanOp_LVRwd),
    btnFmt: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
    boxKingReward: () => leadTo(() => GlobalRef.s_ZLMgr.TurnOnByIdx(PASS)),
  });

  /** These hear answers before they are opened. */
  override MgrInit() {
    for (const panel of [LayChaoFanMatch, PanelKRChlgRcdDetail]) panel.getMe();
  }
  override detour = () => GlobalRef.s_KingRoadField.OpenByFighting();
  override InitLay() {
    showFigure(this.ui.Model, FeatureUtils.getMyUIModel(true, true));
  }
  override Opened() {
    ask(KFChaoFanOp.KFChaoFanOp_SInfo);
  }
  override DrawUI() {
    const { ui } = this;
    const { info: d, tier, matches, series } = this.#season;
    // Nothing is drawn until the info is there and its dwIndex matches a tier.
    if (!d || !tier) return;
    const next = tierOf(tier.id + 1);
    const progress = progressIn(tier.id, d.dwVal, d.dwTmpVal);
    const above = d.dwVal - tier.totalPoints;
    // There must be no next tier and points beyond the last one's total: with a total of 1000,
    // 1150 points show 150 above it, while exactly 1000 still show the progress bars.
    const atTop = !next && above > 0;
    ui.labSeasonT.text = `S${d.seasonIndex}${LT('赛季：')}${momentText(LT('[momo]-[dd] [hh]:[mm]至'), d.seasonBeginTime)}${momentText(LT('[momo]-[dd] [hh]:[mm]'), d.seasonEndTime)}`;
    ui.RankName.text = tier.name;
    ui.labMyRank.text = d.nMyRank > 0 ? String(d.nMyRank) : LT('未上榜#100430');
    showTier(ui.imgLev, tier);
    lightTier(ui.boxLevEff, tier?.fgEff);
    showProgress({ up: ui.prgUpLev, upText: ui.labPoints, down: ui.prgDowLev, downText: ui.labBuffer }, progress);
    ui.boxAimLevInfo.visible = !atTop;
    ui.boxMaxLevInfo.visible = atTop;
    ui.labMaxLevPoints.text = String(above);
    // While the deciding fights last, series holds their text, and it takes the place of the next
    // tier's box.
    ui.boxNextLev.visible = !series;
    ui.LabText.visible = next !== undefined;
    ui.labNextLev.text = next?.name ?? LT('已达最高段位');
    ui.labUpLevDesc.visible = series !== undefined;
    ui.labUpLevDesc.html = series ?? '';
    // Matches left out of all there have been: 3 left and 7 used read 3/10.
    ui.labChlgT.text = `${matches.left}/${matches.left + matches.used}`;
    ui.imgTipMatch.visible = matches.left > 0;
    ui.labChlgTByYB.text = String(matches.salesLeft);
    this.#drawReward(d);
  }
  /** The next reward for reaching a tier for the first time. */
  #drawReward({ firstPrize, dwIndex }: CmdIn['31.72']) {
    const { ui } = this;
    // Finds the first rewarding tier past the last one claimed, so the table must run upwards by
    // id. With rewards on tiers 3 and 5 and firstPrize 3, this is tier 5. Once nothing is left it
    // falls back to the last claimed tier, which then counts as got.
    const tier = rows(TplKRLev).find(({ id, levRwd }) => id > firstPrize && levRwd.length > 0) ?? tierOf(firstPrize);
    const got = firstPrize >= (tier?.id ?? 0);
    // In that example a player on tier 4 has neither got the reward nor can claim it, since 4 is
    // below 5.
    const can = dwIndex >= (tier?.id ?? 0);
    ui.listLevRwd.array = tier?.levRwd ?? [];
    ui.labLevRwdDesc.html = html`${[LT('首次达到'), cStr(tier?.name ?? '', C.CC_Lianghuang), LT('可领取#100586')]}`;
    claim(ui.btnGetLevRwd, { got, can }, () => ask(KFChaoFanOp.KFChaoFanOp_LVRwd), ui.imgTipLevRwd);
    if (!got && !can) ui.btnGetLevRwd.label = LT('未达成');
  }

  /** Somebody shows his season to others. */
  #shared({ shareType: btChatType, headId, lev: nLev, szName, tarUllonlyId, headframeid, viplv: btVipLv }: CmdIn['2.75']) {
    const { source } = html`${richText('我的跨服段位赛战绩出炉了！【查看玩家】')}`;
    // The pattern takes digits followed by ?[1] and puts the action and the sharer's id in their
    // place. The source text must keep that form, or the line appears without a way to the player.
    const szChatMsg = new Markup(source.replace(/\d+\?\[1\]/, `${ActionID.SharedSeason}?${tarUllonlyId}`)); // its words lead to the player
    raise('putNInChat', { notice: { btChatType, szChatMsg, headId, nLev, szName, dwSrcOnlyId: tarUllonlyId, headframeid, btVipLv } });
    // The player's own share comes back by the same message, and only then is he told that it
    // worked.
    if (tarUllonlyId === GlobalData.Only64ID) FlowTextUtils.messageLocal('分享成功');
  }
  override ChkRD() {
    const { info: d, matches } = this.#season;
    // A dot is due for a match left to play, or for a rewarding tier that is reached but not
    // claimed: with firstPrize 3 and dwIndex 5, a reward on 4 or 5 is enough.
    const due =
      d !== undefined &&
      (matches.left > 0 || rows(TplKRLev).some(({ id, levRwd }) => levRwd.length > 0 && id > d.firstPrize && id <= d.dwIndex));
    // Without info the dot stays as it was, instead of being cleared on a guess.
    if (!d) return;
    this.dot(due, 'RedEm_12');
  }
}
