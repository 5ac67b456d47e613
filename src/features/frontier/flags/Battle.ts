// What the server tells of the battle that the player is in.
import type { CmdIn, Id, pbFWVehicleSimpleInfo } from '#gen/net';
import { TplFightFlag } from '#gen/tables';
import { Cmd, GlobalData, MgrCmn, once, raise, row, send } from '#kit';
import type { Area } from './grid.ts';
import { Order, Period } from './rules.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player is in a battle, also where he comes anew into the game; a link that was lost begins none. */
    flagBattleBegins: undefined;
    /** However the player learns of it. */
    flagBattleOver: undefined;
  }
}
export type Vehicle = Readonly<pbFWVehicleSimpleInfo>;
type Side = NonNullable<CmdIn['31.54']['scoreboard']>['leftscore'];
const LEFT = 1; // ~ 所属阵营 1 and `winside` 1 are the left side of the flag battle, the red one

export class Battle extends MgrCmn {
  static getMe = once(() => new Battle());
  /** By their numbers on the board. */
  readonly vehicles = new Map<number, Vehicle>();
  /** Which of them has the flag, 0 for none. */
  carrier = 0;
  endsAt = 0;
  LeftScore: Side = [];
  RightScore: Side = [];
  log: readonly CmdIn['31.57'][] = [];
  /** It has begun, and is not over yet. */
  runs = false;

  override on = this.msgs({
    '31.54': (b) => {
      const ran = this.runs;
      if (b.isenterroom) this.#begin();
      [this.carrier, this.endsAt] = [b.flagownervehicle, b.combatendtick];
      this.#score(b.scoreboard);
      if (this.runs && !ran) raise('flagBattleBegins');
    },
    '31.55': (b) => {
      for (const vehicle of b.vehicleinfo) this.vehicles.set(vehicle.vehiclemapindex, vehicle);
      this.carrier = b.flagownervehicle;
      this.#score(b.scoreboard);
    },
    '31.56': () => this.#end(),
    /** Whoever comes back into the game goes on where he was, unless all is over by now. */
    '31.52': ({ curCombatInfo }) => {
      if (curCombatInfo?.matchPeriod !== Period.fights) this.#end();
      else if (!this.runs) this.#comeBack();
    },
    '2.47': () => this.runs && this.#comeBack(),
    '31.57': (entry) => {
      const before = this.log.filter((one) => one.fightrecord !== entry.fightrecord || one.combattime !== entry.combattime);
      this.log = [entry, ...before].sort((a, b) => b.combattime - a.combattime);
    },
  });
  #comeBack() {
    send(Cmd.flagBattle, { opttype: Order.back });
  }
  #end() {
    const ran = this.runs;
    this.runs = false;
    this.carrier = this.endsAt = 0;
    this.LeftScore = this.RightScore = [];
    this.vehicles.clear();
    if (ran) raise('flagBattleOver');
  }
  #begin() {
    this.vehicles.clear();
    this.log = [];
    this.runs = true;
  }
  #score(board: CmdIn['31.54']['scoreboard']) {
    if (board) [this.LeftScore, this.RightScore] = [board.leftscore, board.rightscore];
  }
}
export const vehicleRow = (index: number) => row(TplFightFlag, index);
/** The left side is the red one. */
export const isRed = (index: number) => vehicleRow(index)?.camp === LEFT;
export const isOwn = ({ commanderonlyid }: { commanderonlyid: Id }) => commanderonlyid === GlobalData.Only64ID;
/** The cells that it stands on. */
export function areaOf({ vehiclemapindex, curposx: x, curposy: y }: Vehicle): Area {
  const [width = 1, height = 1] = (vehicleRow(vehiclemapindex)?.cover ?? '1_1').split('_').map(Number);
  return { x, y, width, height };
}
