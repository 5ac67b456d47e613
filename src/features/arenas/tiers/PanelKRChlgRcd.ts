// Fights on the tier ladder.
import type { stDwrBattleLogDetail, stDwrBattleSideDetail } from '#gen/net';
import { TplKRRobot } from '#gen/tables';
import { chaofanduanwei7UI } from '#gen/ui';
import { by, cell, FeatureUtils, LT, MgrCmn, momentText, once, PlatformInterface, row, ToLev } from '#kit';
import { tierByPoints, tierOf } from './levels.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';

/**
 * Lists fights of the tier ladder, the player's own on one tab and the masters' on the other.
 * Opening the panel or changing the tab sends a request; '31.78' answers both, replaces #records
 * and redraws. Each record is drawn by one cell that hands its two sides to another, and its
 * detail button asks for the summary that PanelKRChlgRcdDetail waits for.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTCFRec: stDwrBattleLogDetail;
    RTCFRoleRec: stDwrBattleSideDetail;
  }
}
const stamp = (won: boolean) => (won ? '胜' : '败');

export class PanelKRChlgRcd extends MgrCmn<chaofanduanwei7UI> {
  static getMe = once(() => new PanelKRChlgRcd(chaofanduanwei7UI));
  #records: readonly stDwrBattleLogDetail[] = [];
  override on = this.msgs({
    '31.78': ({ info }) => {
      // Entries without a fight id are dropped and the rest put newest first by negating the time.
      // The filter makes a new array, so the sort leaves the message untouched.
      this.#records = info.filter(({ fightId }) => fightId > 0).sort(by(({ dwTime }) => -dwTime));
      this.Redraw();
    },
  });
  override InitLay() {
    this.ui.tabRcdType.selectHandler = () => this.#ask();
  }
  override Opened() {
    const { tabRcdType: tab } = this.ui;
    // Going back to the first tab sets off the handler, which asks. If that tab is already
    // selected nothing changes, so the request has to be made here.
    if (tab.selectedIndex) tab.selectedIndex = 0;
    else this.#ask();
  }
  #ask() {
    const { KFChaoFanOp_MyRec, KFChaoFanOp_MasterFightRec } = KFChaoFanOp;
    ask(this.ui.tabRcdType.selectedIndex === 1 ? KFChaoFanOp_MasterFightRec : KFChaoFanOp_MyRec);
  }
  override DrawUI() {
    const { ui } = this;
    ui.labMyLev.text = LT('当前段位：') + (Season.getMe().tier?.name ?? '');
    ui.listRcd.array = this.#records;
    ui.labNone.visible = !this.#records.length;
  }
}
/** A robot is on the tier of its own points. */
cell('RTCFRec', (k, { dwTime, left, right, robotId, fightId }) => {
  const bot = robotId ? row(TplKRRobot, { id: robotId }) : undefined;
  k.labChlgT.text = momentText(LT('[momo]-[dd] [hh]:[mm]'), dwTime);
  k.boxLeft.dataSource = left ?? undefined;
  // For a robot the copied side gets the tier that belongs to its points, or 0 if none does; a
  // real player keeps the dwId from the record.
  k.boxRight.dataSource = right ? { ...right, ...(bot && { dwId: tierByPoints(bot.points)?.id ?? 0 }) } : undefined;
  k.btnDetail.tap = () => ask(KFChaoFanOp.KFChaoFanOp_FSumInfo, fightId);
});
cell('RTCFRoleRec', (k, side) => {
  FeatureUtils.setHeadIcon(k.imgPort, side.headId);
  FeatureUtils.setCosPortBorder(k.imgBorder, side.nHeadFarmeId);
  k.labLev.text = ToLev(side.lev);
  k.imgRst.text = stamp(side.win);
  k.labName.text = PlatformInterface.getMe().fakeSrvName(side.szName);
  k.labKRLev.text = tierOf(side.dwId)?.name ?? '';
  // A rank of 0 means no place to show, so the label is left blank.
  k.labRank.text = side.rank > 0 ? LT('排名：') + side.rank : '';
});
