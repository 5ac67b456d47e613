// The fights of a match of two teams.
import type { CmdIn, TeamRaceFightDetail } from '#gen/net';
import { zudui5UI } from '#gen/ui';
import { cell, GlobalRef, LT, MgrCmn, momentText, once, TypeOfFight } from '#kit';
import { lineUpOf } from './team.ts';

declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaRecordDetailBox: TeamRaceFightDetail & { number: number };
  }
}
/**
 * The fights come with the message that opens the window; they are stored before `TurnOn`, so that
 * drawing finds the new match and not the previous one.
 */
export class LayGroupRaceDetail extends MgrCmn<zudui5UI> {
  static getMe = once(() => new LayGroupRaceDetail(zudui5UI));
  #fights: readonly TeamRaceFightDetail[] = [];
  OpenLay({ infos }: CmdIn['31.145']) {
    this.#fights = infos;
    this.TurnOn();
  }
  override DrawUI() {
    // Copies each fight to add its number, counted from 1, and leaves the message's own records as
    // they are.
    this.ui.listVideo.array = this.#fights.map((fight, n) => ({ ...fight, number: n + 1 }));
  }
}
cell('TeamArenaRecordDetailBox', (k, { number, doTime, roundVal, winSide, fightId, leftInfo, rightInfo }) => {
  k.time.text = momentText('[momo]-[dd] [hh]:[mm]', doTime);
  k.round.text = `第${number}场 ${roundVal}${LT('回合#101705')}`;
  // A side without info gets arena rank 0.
  k.boxLeft.dataSource = { ...lineUpOf(leftInfo), arena: leftInfo?.racerank ?? 0 };
  k.boxRight.dataSource = { ...lineUpOf(rightInfo), arena: rightInfo?.racerank ?? 0 };
  // A `winSide` of 1 reads as a loss, and any other value as a win.
  k.imgState.text = winSide === 1 ? '败' : '胜';
  k.btnLook.tap = () => GlobalRef.s_Video.replay(TypeOfFight.TF_GROUPJJ, fightId);
  k.btnData.tap = () => GlobalRef.s_Video.statistics(TypeOfFight.TF_GROUPJJ, fightId);
});
