// The field of a battle for the flag: vehicles on a board, which the player sends about.
import { type Cell, DuoQiMapUI } from '#gen/ui';
import {
  Cmd,
  cell,
  clock,
  Drag,
  GlobalData,
  GlobalRef,
  html,
  MgrCmn,
  type Node,
  once,
  PlatformInterface,
  send,
  sendOnce,
  set,
  TipBox,
} from '#kit';
import { Report, who } from '../Report.ts';
import { areaOf, Battle, isOwn, isRed, type Vehicle, vehicleRow } from './Battle.ts';
import { nameOf } from './cells.ts';
import { FlagTeam } from './FlagTeam.ts';
import { covers, getAllCoordinates, getValidMoves, placeAt, type Spot } from './grid.ts';
import { BOARD, FLAG, Notice, ORES, Order, Period } from './rules.ts';

interface BoardCell {
  /** The chosen vehicle stands here, or could after one move. */
  isSelf: boolean;
  /**
   * Within reach of the chosen vehicle, and only if that is the player's own; a mate's shows no
   * reach.
   */
  canMove: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    FlagMapCell: BoardCell;
    FlagScoreCell: { playername: string; curscore: number };
    FlagCar: { vehicle: Vehicle; carrier: boolean; chosen: boolean; tap(): void };
  }
}
/**
 * A cell's side in the board's own units, before `fit` scales the board; positions of vehicles,
 * flag and ores are all reckoned in it.
 */
const SIDE = 68;
/** Of the ground below a vehicle, on a single cell. */
const GROUND = 64;
const MOVES = 400;
const SECOND = 1000;
const LOG = '夺旗战报';
const OWN = '#ffe08a';
/** Where it says which side is the player's: below its name. */
const [LEFT, RIGHT] = [20, 658];

export class MgrFlagMap extends MgrCmn<DuoQiMapUI> {
  static getMe = once(() => new MgrFlagMap(DuoQiMapUI));
  override cfg = { free: true, hideSheildTip: true };
  readonly #battle = Battle.getMe();
  readonly #team = FlagTeam.getMe();
  /**
   * The boxes on the board, under the same numbers as Battle's vehicles. Keeping them lets a
   * vehicle glide from its old cell to the new one; `#drawCars` makes and destroys them.
   */
  readonly #cars = new Map<number, Cell<'FlagCar'>>();
  /** The chosen vehicle, by its number on the board; 0 for none. */
  FlagMapIndex = 0;
  /** The board has been brought to the player's vehicles. */
  #found = false;
  readonly #ends = this.clock('labTime', { steps: [[0, '[mm]分[ss]秒#100933']] });

  override on = this.msgs({
    '31.54': () => this.Redraw(),
    '31.56': ({ winneronlyids, loseronlyids }) => {
      // The list of losers is asked first: an empty one means a draw, whoever is among the
      // winners.
      const won = winneronlyids.includes(GlobalData.Only64ID);
      TipBox.STip(loseronlyids.length ? (won ? '您的队伍获得胜利！' : '您的队伍落败了。') : '双方战成平局。', undefined, { only: true });
    },
    flagBattleBegins: () => this.#enter(),
    flagBattleOver: () => {
      // Numbers on the board come again in the next battle, so a choice kept would mark a vehicle
      // there that nobody tapped.
      this.FlagMapIndex = 0;
      this.TurnOff();
    },
  });
  override onOpen = this.whileOpen({
    '31.52': () => this.Redraw(),
    '31.55': () => this.Redraw(),
    '31.57': () => Report.getMe().update(LOG, this.#log),
  });
  override tap = this.taps({
    btnLog: () => {
      this.asks(LOG, () => send(Cmd.flagBattle, { opttype: Order.log }));
      Report.getMe().open(LOG, this.#log);
    },
    btnChat: () => GlobalRef.s_duoqichat.TurnOn(),
    btnAuto: () => {
      // With nothing chosen `param1` is undefined and nothing is sent. `param2` is the state
      // wanted, the reverse of the present one: 1 for a vehicle that is steered by hand.
      const { vehiclemapindex: param1, isentrustwork } = this.#chosen ?? {};
      if (param1) sendOnce(Cmd.flagBattle, { opttype: Order.auto, param1, param2: Number(!isentrustwork) });
    },
  });

  override InitLay() {
    const { imgScrollBg4: board, boxBoard, listBoard, imgFlag, imgOre1, imgOre2 } = this.ui;
    /** The higher the stage, the larger the board; the player drags it sideways. */
    const fit = () => {
      // Scaled to fill the box in height, and in width by the same factor. What is then wider than
      // the box is `hidden`, and the board's x may go from -hidden to 0: 1000 wide in a box of 600
      // leaves 400 to drag.
      const height = SIDE * BOARD.height;
      const scale = boxBoard.height / height;
      const hidden = scale * board.width - boxBoard.width;
      set(board, { height, anchorX: 0, anchorY: 0, scaleX: scale, scaleY: scale });
      board.drags = new Drag(board, [-hidden, 0, hidden, 0]);
    };
    fit();
    boxBoard.on('resize', fit);
    set(listBoard, { across: BOARD.width, horizontal: false, spaceX: 0, spaceY: 0, cellWidth: SIDE, cellHeight: SIDE });
    board.tap = ({ x, y }) => {
      // Turns the place on the stage into the board's own units, so scale and drag need no further
      // thought: 150 across lies in column floor(150 / 68) = 2.
      const [px, py] = board.fromStage(x, y);
      this.#head({ x: Math.floor(px / SIDE), y: Math.floor(py / SIDE) });
    };
    for (const [n, thing] of [imgFlag, imgOre1, imgOre2].entries()) {
      const { x, y } = [FLAG, ...ORES][n] ?? FLAG;
      // Adds to where the layout has put the thing, which stands for cell 0, 0. Doing it twice
      // would shift it twice, so it belongs here and not in DrawUI.
      set(thing, { x: thing.x + SIDE * x, y: thing.y + SIDE * y });
    }
  }
  /**
   * Another fight goes on without the player, and its end does not lead him away from here. Below the board lies the screen to which he comes back:
   * opened afterwards, it would cover what was won.
   */
  #enter() {
    const { BattleSwitch, s_duoqi } = GlobalRef;
    if (!BattleSwitch.HomeMode) BattleSwitch.Change2Home(true);
    if (!s_duoqi.isOpen) s_duoqi.TurnOn();
    this.TurnOn();
  }
  override Opened() {
    // Each opening looks for the player's vehicles anew.
    this.#found = false;
    // The seconds left run down without any message, so the line about the chosen vehicle is drawn
    // each second; the board and the vehicles wait for Redraw.
    this.untilClosed.loop(SECOND, () => this.#drawChosen());
  }
  /** The board is first seen where the player's vehicles stand, which are told after it has opened; until then, where the flag is. */
  #showOwn() {
    const { imgScrollBg4: board, boxBoard, labMine } = this.ui;
    const own = [...this.#battle.vehicles.values()].filter(isOwn);
    const [first] = own;
    labMine.visible = first !== undefined;
    // Once they are found, later redraws leave the board where the player has dragged it.
    if (this.#found) return;
    this.#found = first !== undefined;
    // The mean column of the player's vehicles, each taken at the middle of its first cell:
    // columns 2 and 4 give (2.5 + 4.5) / 2 = 3.5.
    const middle = first ? own.reduce((sum, { curposx }) => sum + curposx + 0.5, 0) / own.length : FLAG.x + 0.5;
    const hidden = board.scaleX * board.width - boxBoard.width;
    // Puts that column in the middle of the box but keeps within the board's edges. At scale 1,
    // with a box of 600 and 400 hidden, column 10 gives 680 - 300 = 380 and so x = -380, while
    // column 12 gives 516 and is held at 400.
    board.x = -Math.min(hidden, Math.max(0, board.scaleX * SIDE * middle - boxBoard.width / 2));
    if (first) labMine.x = isRed(first.vehiclemapindex) ? LEFT : RIGHT;
  }
  get #log() {
    return this.#battle.log.map(({ combattime, winside, leftscorechange, rightscorechange, leftleader, rightleader }) => ({
      time: combattime,
      words: html`${who(leftleader ? nameOf(leftleader) : '')}与${who(rightleader ? nameOf(rightleader) : '')}交战，${
        winside === 1 ? '红方' : '蓝方'
      }获胜，红方${leftscorechange}分，蓝方${rightscorechange}分`,
    }));
  }

  // moves

  get #chosen() {
    // Looked up anew each time, because every 31.55 puts new objects into the map and a kept one
    // would show old positions. A number that is gone, or a vehicle that no longer obeys the
    // player, counts as no choice.
    const vehicle = this.#battle.vehicles.get(this.FlagMapIndex);
    return vehicle && this.#obeys(vehicle) ? vehicle : undefined;
  }
  /** One's own do, and those of the mates if the player leads them. */
  #obeys(vehicle: Vehicle) {
    const team = this.#team;
    return isOwn(vehicle) || (team.leads(team.own) && team.mateOf(vehicle) !== undefined);
  }
  #choose(vehicle: Vehicle) {
    // A tap on the vehicle already chosen lets go of it.
    this.FlagMapIndex = vehicle.vehiclemapindex === this.FlagMapIndex ? 0 : vehicle.vehiclemapindex;
    this.Redraw();
  }
  #head(to: Spot, foe?: Vehicle) {
    // The player's own vehicle is moved, a mate's is only asked to go. With nothing chosen the
    // call goes to ChariotMove, which then does nothing.
    const vehicle = this.#chosen;
    if (!vehicle || isOwn(vehicle)) this.ChariotMove(to);
    else this.GiveOrder(vehicle, to, foe);
  }
  /** Asks a mate to bring his vehicle to a cell, or to attack who stands there. */
  GiveOrder(vehicle: Vehicle, { x: posx, y: posy }: Spot, foe?: Vehicle) {
    // `vehicle` has to be the chosen one: `#choose` at the end works as a switch and would choose
    // any other instead of letting go. With a foe the order is an attack and names its side and
    // number; without one those two fields are left out.
    const { vehiclemapindex: occurvehmapindex } = vehicle;
    const camp = (index: number) => vehicleRow(index)?.camp ?? 0;
    const orderinfo = {
      noticetype: foe ? Notice.attack : Notice.move,
      occurside: camp(occurvehmapindex),
      occurname: this.#team.mateOf(vehicle)?.showinfo?.strname ?? '',
      occurvehmapindex,
      ...(foe && { tarside: camp(foe.vehiclemapindex), tarvehmapindex: foe.vehiclemapindex }),
      posx,
      posy,
    };
    sendOnce(Cmd.flagBattle, { opttype: Order.tell, orderinfo });
    this.#choose(vehicle); // the next tap is for another one
  }
  /** Sends the chosen vehicle to a cell, as far as it can come there at once. */
  ChariotMove(to: Spot) {
    const vehicle = this.#chosen;
    // The server is sent the place that `placeAt` finds, not the cell that was tapped. Without a
    // row in the table the distance is 0.
    const place = vehicle && placeAt(areaOf(vehicle), vehicleRow(vehicle.vehiclemapindex)?.maxDistance ?? 0, BOARD, to);
    // No place found, or a tap on ground that the vehicle already covers, sends nothing.
    if (!vehicle || !place || covers(areaOf(vehicle), to)) return;
    sendOnce(Cmd.flagBattle, { opttype: Order.move, param1: vehicle.vehiclemapindex, param2: place.x, param3: place.y });
  }

  // what is seen

  override DrawUI() {
    const { ui } = this;
    const { LeftScore, RightScore, endsAt } = this.#battle;
    // Each side's score is the sum over its players; an empty list gives 0.
    const sum = (scores: typeof LeftScore) => String(scores.reduce((all, { curscore }) => all + curscore, 0));
    ui.redScore.text = sum(LeftScore);
    ui.blueScore.text = sum(RightScore);
    ui.ListRed.array = LeftScore;
    ui.ListBlue.array = RightScore;
    this.#ends.runTo(endsAt);
    this.#showOwn();
    this.#drawBoard();
    this.#drawCars();
    this.#drawChosen();
  }
  #drawBoard() {
    const chosen = this.#chosen;
    const area = chosen && areaOf(chosen);
    const reach = area && isOwn(chosen) ? getValidMoves(area, vehicleRow(chosen.vehiclemapindex)?.maxDistance ?? 0, BOARD) : [];
    // Keys made of text, since a Set compares objects by identity and the two lists hold different
    // ones for the same cell.
    const near = new Set(reach.map(({ x, y }) => `${x}_${y}`));
    // The records carry no position: their order alone decides which cell of the list each one
    // fills.
    this.ui.listBoard.array = getAllCoordinates(BOARD).map((spot) => ({
      isSelf: area !== undefined && covers(area, spot),
      canMove: near.has(`${spot.x}_${spot.y}`),
    }));
  }
  #drawCars() {
    const { imgScrollBg4: board, listCar, imgFlag } = this.ui;
    const { vehicles, carrier } = this.#battle;
    // The flag lies on its cell only while nobody carries it; after that the carrier's box shows
    // it.
    imgFlag.visible = !carrier;
    // Boxes whose vehicles are gone are taken away first; when Battle clears its map, that is all
    // of them. Deleting from a Map while going through it is allowed.
    for (const [index, box] of this.#cars) {
      if (vehicles.has(index)) continue;
      box.destroy();
      this.#cars.delete(index);
    }
    for (const [index, vehicle] of vehicles) {
      const { x, y, width, height } = areaOf(vehicle);
      // The picture grows with the shorter side and the rest is added as width or height: 3 by 2
      // cells give scale 2 and a size of 102 by 68, which covers 204 by 136 on the board.
      const scale = Math.min(width, height);
      const known = this.#cars.get(index);
      const box = known ?? board.add(listCar.make());
      const to = { x: x * SIDE, y: y * SIDE };
      const size = { width: (SIDE * width) / scale, height: (SIDE * height) / scale };
      // A known vehicle glides to its cell, a new one is set there at once. Size and scale are
      // given only here at the start.
      if (known) clock.tween<Node>(box, to, MOVES);
      else set(box, { ...to, ...size, anchorX: 0, anchorY: 0, scaleX: scale, scaleY: scale });
      // Set after the size, which the FlagCar cell reads to stretch its ground. The tap is made
      // anew each time, so that it holds the vehicle as it is now.
      box.dataSource = { vehicle, carrier: index === carrier, chosen: index === this.FlagMapIndex, tap: () => this.#tapCar(vehicle) };
      this.#cars.set(index, box);
    }
  }
  /** All others are somebody to go to. */
  #tapCar(vehicle: Vehicle) {
    // A foe is handed on with its cell: the player's own vehicle heads there, a mate's gets the
    // order to attack.
    if (this.#obeys(vehicle)) this.#choose(vehicle);
    else this.#head({ x: vehicle.curposx, y: vehicle.curposy }, vehicle);
  }
  #drawChosen() {
    const vehicle = this.#chosen;
    const mate = vehicle && this.#team.mateOf(vehicle);
    const { btnAuto, labCar } = this.ui;
    const { name = '', armor = 0 } = (vehicle && vehicleRow(vehicle.vehiclemapindex)) ?? {};
    // Rounded up, so 0.2 seconds still read as 1; zero or less means that the moment has passed.
    const left = (until: number) => Math.ceil(until - GlobalData.SvrSecs);
    const waits = vehicle ? left(vehicle.nextmovetick) : 0;
    const dead = vehicle ? left(vehicle.relivetick) : 0;
    // Coming back to life goes before waiting to move, as both may be running.
    const state = dead > 0 ? `${dead}秒后复活` : waits > 0 ? `${waits}秒后可移动` : '点击金框中的格子移动';
    // A chosen vehicle is the player's own or a mate's, so no mate means his own.
    btnAuto.visible = vehicle !== undefined && !mate;
    btnAuto.label = vehicle?.isentrustwork ? '改为手动' : '改为自动';
    // From the nearest case to the farthest: a mate's vehicle, the player's own, a battle with
    // nothing chosen, a match about to begin, and no battle at all.
    labCar.text = mate?.showinfo
      ? `${nameOf(mate.showinfo)}的${name}　点击格子或敌方战车，请他前往`
      : vehicle
        ? `${name}　护甲${vehicle.curarmor}/${armor}　矿石${vehicle.curminenum}　${state}`
        : this.#battle.runs
          ? '点击标有“我”的战车，再点击它要去的格子；左右拖动可看全场'
          : this.#team.period === Period.deploys
            ? `匹配成功，${this.#team.isReady ? '等待其他队员准备' : '请返回并点击“准备”'}`
            : '眼下没有战斗，匹配成功后自动进入战场';
  }
}
cell('FlagMapCell', (k, { isSelf, canMove }) => {
  k.red.visible = isSelf;
  k.green.visible = canMove;
  k.white.visible = !isSelf && !canMove;
});
cell('FlagScoreCell', (k, { playername, curscore }) => {
  k.name.text = PlatformInterface.getMe().unSrvName(playername);
  k.val.text = String(curscore);
});
cell('FlagCar', (k, { vehicle, carrier, chosen, tap }, self) => {
  // What the box has beyond a single cell, before its scale: at 102 by 68 that is 34 and 0, so the
  // ground becomes 98 by 64 and the body moves 17 to the right.
  const [wider, higher] = [self.width - SIDE, self.height - SIDE];
  for (const ground of [k.red, k.blue]) set(ground, { width: GROUND + wider, height: GROUND + higher });
  set(k.body, { x: wider / 2, y: higher / 2 });
  const { vehiclemapindex: index, curarmor, relivetick, fightendtick } = vehicle;
  // Without a row the armour counts as 1, which keeps the division for the bar from giving NaN.
  const { name = '', armor = 1 } = vehicleRow(index) ?? {};
  const red = isRed(index);
  k.red.visible = red;
  k.blue.visible = !red;
  k.name.text = name;
  k.name.color = isOwn(vehicle) ? OWN : '';
  k.proHP.value = curarmor / armor;
  k.own.visible = isOwn(vehicle);
  k.auto.visible = isOwn(vehicle) && vehicle.isentrustwork;
  k.flag.visible = carrier;
  set(k.chosen, { visible: chosen, width: self.width, height: self.height });
  // Judged by the server's time at the moment of drawing, as is the fading of a vehicle that waits
  // to come back to life.
  k.fight.visible = fightendtick > GlobalData.SvrSecs;
  self.alpha = relivetick > GlobalData.SvrSecs ? 0.35 : 1;
  self.tap = tap;
});
