// Fights on the ladder: the player's own, and those of the best.
import type { pbSimpleRecPlayerInfo, pbTiantiRecords } from '#gen/net';
import { kuafujingji2UI } from '#gen/ui';
import {
  by,
  cell,
  fitSnugly,
  GlobalData,
  GlobalRef,
  LT,
  ladderRobot,
  MgrCmn,
  momentText,
  once,
  PlatformInterface,
  robotHead,
  showPerson,
  TypeOfFight,
} from '#kit';

/**
 * One fighter of a record, with the result seen from his side.
 */
interface Side extends pbSimpleRecPlayerInfo {
  readonly won: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTKFJJReport: pbTiantiRecords;
    RTKFJJRoleData: Side;
  }
}
export class LayKFJJRecs extends MgrCmn<kuafujingji2UI> {
  static getMe = once(() => new LayKFJJRecs(kuafujingji2UI));
  #own: readonly pbTiantiRecords[] = [];
  #best: readonly pbTiantiRecords[] = [];

  /**
   * Sorts copies of both lists, latest fight first, and draws again, whichever of the two is
   * shown.
   */
  update(own: readonly pbTiantiRecords[], best: readonly pbTiantiRecords[]) {
    const latest = by((record: pbTiantiRecords) => -record.thetime);
    [this.#own, this.#best] = [own.toSorted(latest), best.toSorted(latest)];
    this.Redraw();
  }
  override InitLay() {
    // Chosen before the handler is set, so this first choice does not draw through it.
    this.ui.tabReport.selectedIndex = 0;
    this.ui.tabReport.selectHandler = () => this.DrawUI();
  }
  override DrawUI() {
    const { ui } = this;
    // The second tab shows the best; any other choice falls back to the player's own fights.
    const records = ui.tabReport.selectedIndex === 1 ? this.#best : this.#own;
    ui.listReport.array = records;
    ui.imgNothing.visible = !records.length;
    fitSnugly(this);
  }
}
/** The player stands on the left; among others, the winner. */
cell('RTKFJJReport', (k, { attacker, target, attackerwin, thetime, recordid }) => {
  if (!attacker || !target) return;
  const sides = [
    { ...attacker, won: attackerwin },
    { ...target, won: !attackerwin },
  ];
  // Gives 0 if the player attacked, 1 if he was the target and -1 if he took no part.
  const mine = sides.findIndex(({ onlyid }) => onlyid === GlobalData.Only64ID);
  // Among others, a win of the attacker gives 0 and puts him left; a defeat gives 1 and puts the
  // target there. `1 - left` is then the other side.
  const left = mine < 0 ? Number(!attackerwin) : mine;
  [k.boxLeft.dataSource, k.boxRight.dataSource] = [sides[left], sides[1 - left]];
  k.labTime.text = momentText('[momo]-[dd] [hh]:[mm]', thetime);
  k.btnLook.tap = () => GlobalRef.s_Video.replay(TypeOfFight.TF_LAD, recordid);
});
cell('RTKFJJRoleData', (k, side) => {
  // A robot's head, level and name come from its row in the ladder's table; the frame is the
  // record's in any case. If no row is found, the record's own values stand in.
  const bot = side.botid ? ladderRobot(side.botid) : undefined;
  showPerson(
    { imgHead: k.imgHead, imgBorder: k.border, labLev: k.lev },
    { head: bot ? robotHead(bot) : side.headid, frame: side.headframeid, lev: bot?.lev ?? side.level },
  );
  k.labName.text = PlatformInterface.getMe().fakeSrvName(bot?.name ?? side.name);
  // Ranks count from 0, so 0 is shown as 1; a negative one means that he is not on the list.
  k.labRank.text = side.rank < 0 ? LT('未上榜#101512') : LT('排名：') + (side.rank + 1);
  k.imgState.text = side.won ? '胜' : '败';
});
