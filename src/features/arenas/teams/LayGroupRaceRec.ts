// Matches of the player's team.
import type { CmdIn, TeamRaceRecordInfo, TeamRaceRecordSide } from '#gen/net';
import { zudui2UI } from '#gen/ui';
import { by, CommonColor, cell, fitSnugly, LT, MgrCmn, momentText, once, PlatformInterface, ShowPower, ToLev } from '#kit';
import { ask, showFace, TeamMatchQT, teamRobot, teamTier } from './team.ts';

declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaRecordBox: TeamRaceRecordInfo;
    /**
     * `fought` is the same for both players of a pairing, so their results are shown or hidden
     * together.
     */
    TeamArenaRecordPlayerBox: TeamRaceRecordSide & { fought: boolean };
  }
}
/** Who leads them, and how strong they are together. */
function teamOf(side: readonly TeamRaceRecordSide[]) {
  const leader = side.find(({ initiator }) => initiator) ?? side[0];
  // A robot counts with the power in its table row, everybody else with the recorded score. A
  // robot of 3000 beside a player of 5000 makes 8000, whatever score was recorded for the robot.
  const power = side.reduce((sum, { onlyId, scoreVal }) => sum + (teamRobot(onlyId)?.cp ?? scoreVal), 0);
  return leader ? `${nameOf(leader)} ${LT('战力：#100303')}${ShowPower(power)}` : '';
}
const nameOf = ({ onlyId, szname }: TeamRaceRecordSide) => PlatformInterface.getMe().unSrvName(teamRobot(onlyId)?.name ?? szname);

export class LayGroupRaceRec extends MgrCmn<zudui2UI> {
  static getMe = once(() => new LayGroupRaceRec(zudui2UI));
  #records: readonly TeamRaceRecordInfo[] = [];
  OpenLay({ infos }: CmdIn['31.144']) {
    // The newest match comes first, as the time is negated for sorting. `toSorted` makes a new
    // list and leaves that of the message as it was.
    this.#records = infos.toSorted(by(({ doTime }) => -doTime));
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listRecs.array = this.#records;
    this.ui.imgNil.visible = !this.#records.length;
    fitSnugly(this);
  }
}
cell('TeamArenaRecordBox', (k, { doTime, bWin, pVal, playVal, teamId, nIndex, leftInfos, rightInfos }) => {
  // The points after the match less those before: 1200 and then 1185 give "-15", while a gain gets
  // its plus by hand. The colour follows `bWin` and not the sign, so a lost match that costs
  // nothing is still red.
  const change = playVal - pVal;
  k.labTime.text = doTime ? momentText('[momo]-[dd] [hh]:[mm]', doTime) : '';
  k.labPoint.text = `${LT('积分：#100859')}${playVal} ${teamTier(playVal)?.name ?? ''}`;
  k.labLeft.text = teamOf(leftInfos);
  k.labRight.text = teamOf(rightInfos);
  k.labAddPoint.text = `${change > 0 ? '+' : ''}${change}`;
  k.labAddPoint.color = bWin ? CommonColor.CC_Lianglv : CommonColor.CC_Lianghong;
  // A pairing counts as fought when either side has won it. If the left team wins pairings 0 and
  // 1, nobody has `bWin` at 2, and both players there show no result.
  const fought = (n: number) => [leftInfos[n], rightInfos[n]].some((side) => side?.bWin); // the last ones do not where two have decided it
  // Where a team has fewer players than boxes, undefined is handed on instead of an object that
  // holds nothing but `fought`.
  const told = (sides: readonly TeamRaceRecordSide[], n: number) => sides[n] && { ...sides[n], fought: fought(n) };
  for (const [n, box] of [k.box1, k.box2, k.box3].entries()) box.dataSource = told(leftInfos, n);
  for (const [n, box] of [k.box4, k.box5, k.box6].entries()) box.dataSource = told(rightInfos, n);
  k.btnStatistics.tap = () => ask(TeamMatchQT.TeamMatchQT_Xiangqing, teamId, nIndex);
});
cell('TeamArenaRecordPlayerBox', (k, side) => {
  const bot = teamRobot(side.onlyId);
  // A robot takes face and level from its table row and has frame 0; the values in the record are
  // used only for real players.
  showFace(k.head1, k.border1, { head: bot?.head ?? side.headId, frame: bot ? 0 : side.headFrameId });
  k.lev1.text = ToLev(bot?.level ?? side.lev);
  k.name1.text = nameOf(side);
  k.res1.visible = side.fought;
  k.res1.text = side.bWin ? '胜' : '败';
});
