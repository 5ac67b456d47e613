// Fights on the tier ladder: all of them, and one with both line-ups.
import type { CmdIn, pbFightBriefingPlayer, stDwrBattleLogDetail, stDwrBattleSideDetail } from '#gen/net';
import { TplKRRobot } from '#gen/tables';
import { chaofanduanwei3UI, chaofanduanwei7UI } from '#gen/ui';
import {
  by,
  cell,
  EntityCard,
  FeatureUtils,
  type FightSide,
  FmtDateMs,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  row,
  ToLev,
  TypeOfFight,
  VedioOperKind,
} from '#kit';
import { tierByPoints, tierOf } from './levels.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTCFRec: stDwrBattleLogDetail;
    RTCFRoleRec: stDwrBattleSideDetail;
  }
}
const timeText = (secs: number) => FmtDateMs('[yy]-[momo]-[dd] [hh]:[mm]', secs * 1000, true);
const stamp = (won: boolean) => (won ? '胜' : '败');

export class PanelKRChlgRcd extends MgrCmn<chaofanduanwei7UI> {
  static getMe = once(() => new PanelKRChlgRcd(chaofanduanwei7UI));
  #records: readonly stDwrBattleLogDetail[] = [];
  override on = this.msgs({
    '31.78': ({ info }) => {
      // `filter` makes a new array, so sorting leaves the message as it came. Entries without a
      // positive `fightId` drop out, and the negated time puts the latest first: times 1, 3, 2
      // become 3, 2, 1.
      this.#records = info.filter(({ fightId }) => fightId > 0).sort(by(({ dwTime }) => -dwTime));
      this.Redraw();
    },
  });
  override InitLay() {
    this.ui.tabRcdType.selectedIndex = 0;
    this.ui.tabRcdType.selectHandler = () => this.#ask();
  }
  override Opened() {
    this.#ask();
  }
  /**
   * Only tab 1 asks for the fights of the masters, any other index for the player's own. Either
   * way the answer comes as '31.78' and replaces `#records` as a whole.
   */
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
  k.labChlgT.text = FmtDateMs(LT('[momo]-[dd] [hh]:[mm]'), dwTime * 1000, true);
  k.boxLeft.dataSource = left ?? undefined;
  // The tier of a robot overrides `dwId` in a copy, so the stored record stays as received.
  // Without a robot nothing is spread in, and the tier sent by the server stands.
  k.boxRight.dataSource = right ? { ...right, ...(bot && { dwId: tierByPoints(bot.points)?.id ?? 0 }) } : undefined;
  // The answer comes as '31.79', and it is that message which opens `PanelKRChlgRcdDetail`, not
  // this tap.
  k.btnDetail.tap = () => ask(KFChaoFanOp.KFChaoFanOp_FSumInfo, fightId);
});
cell('RTCFRoleRec', (k, side) => {
  FeatureUtils.setHeadIcon(k.imgPort, side.headId);
  FeatureUtils.setCosPortBorder(k.imgBorder, side.nHeadFarmeId);
  k.labLev.text = ToLev(side.lev);
  k.imgRst.text = stamp(side.win);
  k.labName.text = PlatformInterface.getMe().fakeSrvName(side.szName);
  // A `dwId` of 0 has no tier, so the label stays empty.
  k.labKRLev.text = tierOf(side.dwId)?.name ?? '';
  k.labRank.text = side.rank > 0 ? LT('排名：') + side.rank : '';
});

export class PanelKRChlgRcdDetail extends MgrCmn<chaofanduanwei3UI> {
  static getMe = once(() => new PanelKRChlgRcdDetail(chaofanduanwei3UI));
  #fight: CmdIn['31.79']['briefinginfo'] = null;
  override on = this.msgs({
    '31.79': ({ briefinginfo }) => {
      // Null is stored too, but does not open the panel: a fight that the server cannot find shows
      // nothing.
      this.#fight = briefinginfo;
      if (briefinginfo) this.TurnOn();
    },
  });
  override tap = this.taps({
    btnFightRcd: () => this.#fight && GlobalRef.s_Video?.replay(TypeOfFight.TF_XUNXIAN, this.#fight.fightindex, VedioOperKind.VO_ChaoFan),
  });
  override DrawUI() {
    const { ui } = this;
    if (!this.#fight) return;
    const { timetick, rounds, roundsmax, leftPlayer, rightPlayer, winside } = this.#fight;
    ui.labChlgT.text = timeText(timetick);
    ui.labRound.text = `${rounds}/${roundsmax}${LT('回合#100549')}`;
    ui.boxLeft.dataSource = leftPlayer ? sideOf(leftPlayer) : undefined;
    ui.boxRight.dataSource = rightPlayer ? { ...sideOf(rightPlayer), foes: true } : undefined;
    // A `winside` of 0 means that the left side won; any other value counts for the right.
    ui.labScore.text = winside === 0 ? '1:0' : '0:1';
  }
}
function sideOf({ name, fightscore: cp, fightobjs }: pbFightBriefingPlayer): FightSide {
  const heroes: EntityCard[] = [];
  // The index is the place on the field, so the array can have gaps: positions 0 and 2 give a
  // length of 3 with nothing at 1. Cards with a negative position are left out.
  for (const { cardid, cardlev: lev, fightpos } of fightobjs) if (fightpos >= 0) heroes[fightpos] = new EntityCard({ cardid, lev });
  return { name, heroes, cp };
}
