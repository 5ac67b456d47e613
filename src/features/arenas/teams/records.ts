// Matches of the player's team, and the fights of one of them.
import type { CmdIn, TeamRaceFightDetail, TeamRaceRecordInfo, TeamRaceRecordSide } from '#gen/net';
import { zudui2UI, zudui5UI } from '#gen/ui';
import { by, CommonColor, cell, FmtDateMs, GlobalRef, LT, MgrCmn, once, PlatformInterface, ToLev, TypeOfFight, VedioOperKind } from '#kit';
import { ask, lineUpOf, showFace, TeamMatchQT, teamRobot } from './team.ts';

declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaRecordBox: TeamRaceRecordInfo;
    TeamArenaRecordPlayerBox: TeamRaceRecordSide;
    TeamArenaRecordDetailBox: TeamRaceFightDetail;
  }
}
/**
 * Takes seconds, as the records have them, and turns them into the milliseconds the formatter
 * needs.
 */
const timeText = (secs: number) => FmtDateMs('[momo]-[dd] [hh]:[mm]', secs * 1000, true);
const stamp = (won: boolean) => (won ? '胜' : '败');

export class LayGroupRaceRec extends MgrCmn<zudui2UI> {
  static getMe = once(() => new LayGroupRaceRec(zudui2UI));
  #records: readonly TeamRaceRecordInfo[] = [];
  OpenLay({ infos }: CmdIn['31.144']) {
    // Negating the time puts the latest match on top; the sorted list is a copy, and the message
    // keeps its own order.
    this.#records = infos.toSorted(by(({ doTime }) => -doTime));
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listRecs.array = this.#records;
    this.ui.imgNil.visible = !this.#records.length;
  }
}
cell('TeamArenaRecordBox', (k, { doTime, bWin, pVal, playVal, teamId, nIndex, leftInfos, rightInfos }) => {
  // The difference the match has made: from 800 to 820 points is written "+20", from 820 to 805
  // "-15", and no change as a plain "0".
  const change = playVal - pVal;
  k.labTime.text = doTime ? timeText(doTime) : '';
  k.labPoint.text = LT('积分：#100859') + playVal;
  k.labAddPoint.text = `${change > 0 ? '+' : ''}${change}`;
  k.labAddPoint.color = bWin ? CommonColor.CC_Lv : CommonColor.CC_Lianghong;
  // Boxes 1 to 3 belong to the left team and 4 to 6 to the right. A team with fewer players gives
  // undefined for the rest.
  for (const [n, box] of [k.box1, k.box2, k.box3].entries()) box.dataSource = leftInfos[n];
  for (const [n, box] of [k.box4, k.box5, k.box6].entries()) box.dataSource = rightInfos[n];
  // `teamId` and `nIndex` together name the match whose fights are wanted; the answer opens
  // `LayGroupRaceDetail`.
  k.btnStatistics.tap = () => ask(TeamMatchQT.TeamMatchQT_Xiangqing, teamId, nIndex);
});
cell('TeamArenaRecordPlayerBox', (k, side) => {
  const bot = teamRobot(side.onlyId);
  // What the robot's row says goes before what was recorded, for face, level and name alike. Its
  // frame is 0 and not the recorded one.
  showFace(k.head1, k.border1, { head: bot?.head ?? side.headId, frame: bot ? 0 : side.headFrameId });
  k.lev1.text = ToLev(bot?.level ?? side.lev);
  k.name1.text = PlatformInterface.getMe().unSrvName(bot?.name ?? side.szname);
  k.res1.text = stamp(side.bWin);
});

/**
 * Shows the fights of one match in the order in which the server sends them; unlike the matches,
 * they are not sorted here.
 */
export class LayGroupRaceDetail extends MgrCmn<zudui5UI> {
  static getMe = once(() => new LayGroupRaceDetail(zudui5UI));
  #fights: readonly TeamRaceFightDetail[] = [];
  OpenLay({ infos }: CmdIn['31.145']) {
    this.#fights = infos;
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listVideo.array = this.#fights;
  }
}
cell('TeamArenaRecordDetailBox', (k, { doTime, roundVal, winSide, fightId, leftInfo, rightInfo }) => {
  // Makes the handler for a button. Both buttons replay the same fight and differ only in `then`.
  // Where no `s_Video` is provided, a tap does nothing.
  const watch = (then: number) => () => GlobalRef.s_Video?.replay(TypeOfFight.TF_GROUPJJ, fightId, then);
  k.time.text = timeText(doTime);
  k.round.text = `第${roundVal}场`;
  // No robot is passed, so `lineUpOf` looks for one by the sign of the id. A side without info
  // becomes an empty name, power 0 and no heroes.
  k.boxLeft.dataSource = lineUpOf(leftInfo);
  k.boxRight.dataSource = lineUpOf(rightInfo);
  // Told from the left side: a `winSide` of 1 is stamped as lost, and any other value as won.
  k.imgState.text = stamp(winSide !== 1);
  k.btnLook.tap = watch(VedioOperKind.VO_JJC);
  k.btnData.tap = watch(VedioOperKind.VO_Status);
});
