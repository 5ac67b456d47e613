// In which order the line-ups of both teams fight; the player may change that of his own team until it begins.
import type { CmdIn, TeamRaceMemberInfo, TeamRaceOrderEntry } from '#gen/net';
import { zudui6UI } from '#gen/ui';
import {
  Cmd,
  cell,
  Drag,
  type EntityCard,
  type FightSide,
  LT,
  MgrCmn,
  momentIn,
  once,
  ShowPower,
  sendOnce,
  set,
  TimerMode,
  TimerOfSvr,
  ToLev,
} from '#kit';
import { LayGroupRaceMatch } from './LayGroupRaceMatch.ts';
import { ask, lineUpOf, memberOf, showFace, TeamMatchQT, teamRobot } from './team.ts';

/**
 * A line-up with extras that may all be left out: without `place` the position label is hidden,
 * without `arena` no arena rank is written, and without `secret` heroes and power are shown.
 */
interface Ordered extends FightSide {
  /** When he fights, from 0. */
  readonly place?: number;
  /** Nobody is to know who fights. */
  readonly secret?: boolean;
  /** His place in the arena of his server, 0 for none. */
  readonly arena?: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaOrderBox: Ordered;
    TeamArenaFighter: EntityCard;
    TeamArenaCaptain: { member: TeamRaceMemberInfo; side: string };
  }
}
const ABOVE = 1;
/**
 * The entry's own `robot` flag decides whether `mixonlyid` names a robot, and without it the minus
 * sign does. If no robot is found, the undefined argument makes `lineUpOf` use its default, which
 * looks at the `onlyid` of the info instead.
 */
const shown = ({ info, robot, mixonlyid, hide }: TeamRaceOrderEntry, place: number): Ordered => ({
  ...lineUpOf(info, teamRobot(mixonlyid, robot)),
  place,
  secret: hide,
});

/**
 * An order opens the window and starts one countdown. The end of the countdown and the button both
 * lead to `#fight`, which asks the server to begin. Dragging a row only sends a wish: the rows are
 * drawn from `#order`, which nothing but `OpenLay` fills.
 */
export class LayGroupRaceOrder extends MgrCmn<zudui6UI> {
  static getMe = once(() => new LayGroupRaceOrder(zudui6UI));
  override cfg = { free: true };
  #order: CmdIn['31.148'] | undefined;
  /** It goes on while the window is closed: then they fight all the same. */
  readonly #timer = new TimerOfSvr(TimerMode.Down, true, '[s]秒');
  override tap = this.taps({ btnChlg2: () => this.#fight() });

  override MgrInit() {
    this.#timer.ListenFun = (left, text) => {
      if (this.isOpen) this.ui.labGot.text = text;
      if (left <= 0) this.#fight();
    };
  }
  /** Whether a fight is about to begin. */
  get waits() {
    return this.#order !== undefined;
  }
  /** `see`: the player is there to look at it. */
  OpenLay(order: CmdIn['31.148'] | undefined, see: boolean) {
    // This must be read before `#order` is replaced. Only the first order starts the countdown;
    // one that comes after a swap changes the line-ups but gives no extra time. Without an order,
    // the call merely shows the one that waits.
    const begins = order !== undefined && !this.#order;
    if (order) this.#order = order;
    if (see) this.TurnOn();
    if (begins) this.#timer.runTo(momentIn(order.secval));
  }
  /**
   * `waits` is read first because `end` clears the order. If the button and the timer both come
   * here, the second finds nothing waiting and asks for nothing.
   */
  #fight() {
    const waits = this.waits;
    this.end();
    if (waits) ask(TeamMatchQT.TeamMatchQT_Zhandou);
  }
  /** It has begun, maybe by the mate, or there is no team any more. */
  end() {
    this.#timer.EndRun();
    this.#order = undefined;
    this.TurnOff();
  }
  get #rows() {
    const { box1, box2, box3 } = this.ui;
    return [box1, box2, box3];
  }
  override InitLay() {
    for (const [from, box] of this.#rows.entries()) {
      const { x, y, height } = box;
      // The width of 0 keeps a row in its column, and the height lets it go from the first row to
      // the last: with rows at 100, 200 and 300 it moves between 100 and 300.
      box.drags = new Drag(box, [x, this.#rows[0]!.y, 0, this.#rows.at(-1)!.y - this.#rows[0]!.y]);
      // The dragged row is measured against its own starting `y`, since its present one would
      // always match itself. With rows at 100, 200 and 300, each 80 high, the first one dragged to
      // 170 is over index 1 (30 < 40), while at 150 it is over none and gives -1.
      const under = () => this.#rows.findIndex((other) => Math.abs(box.y - (other === box ? y : other.y)) < height / 2);
      box.on('drag', () => {
        box.zOrder = ABOVE;
        for (const [n, other] of this.#rows.entries()) other.ui.dragSelect.visible = n === under() && n !== from;
      });
      box.on('dragEnd', () => {
        // The target has to be found before the row is put back, or it would be the starting row
        // each time. The boxes themselves never change places; only what they show does.
        const to = under();
        set(box, { x, y, zOrder: 0 });
        for (const other of this.#rows) other.ui.dragSelect.visible = false;
        this.#swap(from, to);
      });
    }
  }
  #swap(from: number, to: number) {
    // -1 means that the row was let go between two others, and the same index that it was not
    // moved; neither is worth a request.
    if (!this.#order || to < 0 || to === from) return;
    const { onlyId, teamId, leftInfos } = this.#order;
    const places = leftInfos.map((_, n) => n);
    // The new order is sent as a list of old indexes. With three line-ups, moving 0 to 2 turns [0,
    // 1, 2] into [2, 1, 2] and then [2, 1, 0]. A row without a line-up is no target.
    if (to < places.length) sendOnce(Cmd.orderTeam, { onlyId, teamId, leftInfos: places.with(from, to).with(to, from) });
  }
  override DrawUI() {
    const { ui } = this;
    if (!this.#order) return;
    const { leftInfos, rightInfos } = this.#order;
    // The captains come from the offer, not from the order. `teams` outlives the end of the offer,
    // so it can still be read here.
    const { leftInfos: own, rightInfos: foes } = LayGroupRaceMatch.getMe().teams;
    const captain = (member: TeamRaceMemberInfo | undefined, side: string) => member && { member, side };
    ui.boxCaptain1.dataSource = captain(own.find(({ power }) => power) ?? own[0], '我方队长');
    ui.boxCaptain2.dataSource = captain(foes[0], '对手队长');
    // The player's own line-ups are shown even if the entry says `hide`; those of the foes below
    // keep their flag. A row without an entry gets undefined.
    for (const [n, box] of this.#rows.entries()) box.dataSource = leftInfos[n] && shown({ ...leftInfos[n], hide: false }, n);
    ui.listTeam2.array = rightInfos.map(shown);
  }
}
cell('TeamArenaCaptain', (k, { member, side }) => {
  const who = memberOf(member);
  showFace(k.imgHead, k.imgBorder, who);
  k.labLev.text = ToLev(who.lev);
  k.labName.text = who.name;
  k.labRank.text = `${side} ${who.points}${LT('分')}`;
});
cell('TeamArenaOrderBox', (k, { name, cp = 0, heroes, place = -1, secret = false, arena = 0 }) => {
  k.boxPos.visible = place >= 0;
  k.labPos.text = String(place + 1);
  k.name.text = name;
  k.cp.text = `战力：${secret ? '？？？？' : ShowPower(cp)}${arena ? ` 竞技场第${arena}名` : ''}`;
  // `heroes` is indexed by fighting position and may have gaps. Heroes at 0 and 2 leave a hole at
  // 1, which is dropped here, so that two cards are listed.
  k.cards.array = secret ? [] : heroes.flatMap((hero) => hero ?? []);
  k.labSecret.visible = secret;
});
cell('TeamArenaFighter', (k, hero) => {
  k.head.dataSource = hero.LB;
  k.level.text = String(hero.Lev);
});
