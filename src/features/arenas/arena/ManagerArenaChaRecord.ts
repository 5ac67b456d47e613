// The player's fights in the arena, whoever began them.
import type { CmdIn, pbRaceFightRecord } from '#gen/net';
import { PK1UI } from '#gen/ui';
import {
  arenaRobot,
  by,
  CommonColor,
  cell,
  fitSnugly,
  GlobalRef,
  MgrCmn,
  momentText,
  once,
  robotHead,
  showPerson,
  TypeOfFight,
} from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTJJCRecItm: pbRaceFightRecord;
  }
}
export class ManagerArenaChaRecord extends MgrCmn<PK1UI> {
  static getMe = once(() => new ManagerArenaChaRecord(PK1UI));
  override cfg = { free: true, hideSheildTip: true };
  #records: readonly pbRaceFightRecord[] = [];

  /**
   * The records are stored before the window is turned on, because drawing reads them from the
   * field. Negated times put the latest fight first, and the message's own list keeps its order.
   */
  OpenLay({ infos }: CmdIn['16.18']) {
    this.#records = infos.toSorted(by((record) => -record.thetime));
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listRecord.array = this.#records;
    this.ui.imgNull.visible = !this.#records.length;
    fitSnugly(this);
  }
}
cell('RTJJCRecItm', (k, r) => {
  // Only gains need their sign put in: 12 becomes "+12", while -5 brings its own and 0 stays bare.
  const points = `${r.changepoint > 0 ? '+' : ''}${r.changepoint}`;
  k.imgResult.text = r.iswin ? '胜' : '败';
  const bot = arenaRobot(r.botid);
  // A robot lends only its head; frame, level and name come from the record either way.
  showPerson(k, { head: bot ? robotHead(bot) : r.headId, frame: r.headframe, lev: r.lev, name: r.name });
  k.labKind.text = r.isattack ? '我方挑战' : '对方来袭';
  k.labTime.text = momentText('[momo]-[dd] [hh]:[mm]', r.thetime);
  k.labChange.text = `积分 ${points}`;
  // No change at all takes the colour of a gain.
  k.labChange.color = r.changepoint < 0 ? CommonColor.CC_Lianghong : CommonColor.CC_Lianglv;
  k.btnLook.tap = () => GlobalRef.s_Video.replay(TypeOfFight.TF_JJC, r.fightid);
});
