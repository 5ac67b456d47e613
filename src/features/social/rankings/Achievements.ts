// What the server has reached in a ranking: whoever was first is named, and everybody may claim once.
import type { pbChartAchPlayerInfo } from '#gen/net';
import { TblRankAch } from '#gen/tables';
import { paihangjiangli1UI, paihangjiangliUI } from '#gen/ui';
import {
  Cmd,
  cell,
  claim,
  FeatureUtils,
  GlobalData,
  GlobalRef,
  MgrCmn,
  momentText,
  once,
  PlatformInterface,
  rows,
  send,
  sendOnce,
  sorted,
  TipsCmn,
} from '#kit';

/**
 * Values of opttype in the achievement request. The reply to a claim brings it back as nParam1,
 * which tells a single claim from a claim of many.
 */
const Ask = { claim: 0, summary: 1, detail: 2, claimAll: 3 } as const;
interface Milestone {
  tpl: TblRankAch;
  /** Nobody has reached it; nothing until the server has told. */
  first: pbChartAchPlayerInfo | null | undefined;
  got: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RankRewardCell: Milestone;
    RankDetailBox: pbChartAchPlayerInfo;
  }
}
/**
 * Fails both for null (nobody yet) and for undefined (not told yet), so nothing can be claimed
 * before the summary has arrived.
 */
const claimable = ({ first, got }: Milestone) => Boolean(first) && !got;
function look(id: pbChartAchPlayerInfo['playeronlyid']) {
  if (id !== GlobalData.Only64ID) GlobalRef.s_SomeMgr.QueryTarDetail(id);
}

/**
 * Opening asks for the summary; 28.2 fills who was first, 28.7 replaces the claimed ids, and each
 * redraw joins both with the table rows of m_AchType.
 */
export class MgrRankReward extends MgrCmn<paihangjiangliUI> {
  static getMe = once(() => new MgrRankReward(paihangjiangliUI));
  override cfg = { free: true };
  m_AchType = 0;
  #first: ReadonlyMap<number, pbChartAchPlayerInfo> | undefined;
  #got: ReadonlySet<number> = new Set();

  override on = this.msgs({
    '28.2': ({ infos }) => {
      // Milestones without a player are left out of the map. Once the map exists, a missing id
      // therefore means that nobody has reached it.
      this.#first = new Map(infos.flatMap(({ chartachindex, playerinfo }) => (playerinfo ? [[chartachindex, playerinfo]] : [])));
      this.Redraw();
    },
    '28.7': ({ prizegetlog }) => {
      this.#got = new Set(prizegetlog);
      this.Redraw();
    },
    '2.6:28.1': ({ dwRet, nParam1: asked, nParam2: id }) => {
      // Refused claims change nothing. A claim of many is not marked here either, because its
      // reply names no single id; it shows once 28.7 brings the new log.
      if (dwRet || asked !== Ask.claim) return;
      this.#got = new Set([...this.#got, id]);
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnDone: () => {
      const arrayindex = this.#milestones.filter(claimable).map(({ tpl }) => tpl.id);
      if (arrayindex.length) this.#claim({ opttype: Ask.claimAll, arrayindex });
    },
  });
  openWithType(type: number) {
    // Set before TurnOn, because drawing picks its rows by this type.
    this.m_AchType = type;
    if (this.TurnOn()) this.ui.listRank.scrollTo(0);
  }
  override Opened() {
    send(Cmd.rankingAchievements, { opttype: Ask.summary });
  }
  claim(id: number) {
    this.#claim({ opttype: Ask.claim, chartachindex: id });
  }
  #claim(query: { opttype: number; chartachindex?: number; arrayindex?: number[] }) {
    // The claim goes out before the dots are asked for, so that their answer can already leave out
    // what was just claimed.
    sendOnce(Cmd.rankingAchievements, query);
    send(Cmd.rankingDots, {});
  }
  get #milestones() {
    // Unclaimed milestones come first, then by id: with ids 1 to 4 and 1 claimed, the order is 2,
    // 3, 4, 1.
    return sorted(
      rows(TblRankAch, { type: this.m_AchType }).map(
        (tpl): Milestone => ({ tpl, first: this.#first && (this.#first.get(tpl.id) ?? null), got: this.#got.has(tpl.id) }),
      ),
      ({ got }) => Number(got),
      ({ tpl }) => tpl.id,
    );
  }
  override DrawUI() {
    const { listRank, imgNull, btnDone } = this.ui;
    const all = this.#milestones;
    listRank.array = all;
    imgNull.visible = !all.length;
    btnDone.visible = all.length > 0;
    btnDone.disabled = !all.some(claimable);
  }
}
cell('RankRewardCell', (k, milestone) => {
  const { tpl, first, got } = milestone;
  k.htmlRewTips.html = tpl.desc;
  k.rwds.array = tpl.reward.map((item) => ({ ...item, got }));
  claim(k.btnGet, { got, can: Boolean(first) }, () => MgrRankReward.getMe().claim(tpl.id));
  // A name when somebody was first, the vacancy text for null, and blank while the server has not
  // told.
  k.labName.text = first ? PlatformInterface.getMe().unSrvName(first.playername) : first === null ? '虚位以待' : '';
  k.imgIcon.visible = k.scaBtnLook.visible = Boolean(first);
  // The handlers below need a player; without one, the two controls they belong to have just been
  // hidden.
  if (!first) return;
  FeatureUtils.setHeadIcon(k.imgIcon, first.headid);
  k.imgIcon.tap = () => look(first.playeronlyid);
  k.scaBtnLook.tap = () => TipsRankDetail.getMe().open(tpl.id);
});

/** Everybody who has reached a milestone. */
export class TipsRankDetail extends TipsCmn<paihangjiangli1UI, number> {
  static getMe = once(() => new TipsRankDetail(paihangjiangli1UI));
  #reached: readonly pbChartAchPlayerInfo[] = [];
  override on = this.msgs({
    '28.3': ({ chartachindex, playerinfos }) => {
      // Drops a late answer about a milestone that was opened before this one.
      if (chartachindex !== this.m_Data) return;
      this.#reached = playerinfos;
      this.Redraw();
    },
  });
  override open(id: number) {
    // Emptied before opening, or the players of the previous milestone would show until 28.3
    // arrives.
    this.#reached = [];
    return super.open(id);
  }
  override Opened() {
    send(Cmd.rankingAchievements, { opttype: Ask.detail, chartachindex: this.m_Data ?? 0 });
  }
  override Draw() {
    this.ui.listRank.array = this.#reached;
  }
}
cell('RankDetailBox', (k, who) => {
  k.labName.text = PlatformInterface.getMe().unSrvName(who.playername);
  k.labTime.text = momentText('[yy]-[momo]-[dd] [hh]:[mm]:[ss]', who.timetick);
  FeatureUtils.setHeadIcon(k.imgIcon, who.headid);
  k.imgIcon.tap = () => look(who.playeronlyid);
});
