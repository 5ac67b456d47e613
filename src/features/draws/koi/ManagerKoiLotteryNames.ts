import { jinlizi1UI } from '#gen/ui';
import { cell, FlowTextUtils, LT, MgrCmn, once, PlatformInterface, showDesc, showPerson } from '#kit';
import { askWinners, type Winner } from './service.ts';

const SEATS = 6;
const A_SEAT = 100;
/** So many win a round in which everybody has bought so many packs. */
export const seatsFor = (bought: number) => Math.min(SEATS, Math.floor(bought / A_SEAT) + 1);

export type Seat = Winner | 'open' | 'locked';
interface RoundSeats {
  round: number;
  seats: readonly Seat[];
}
/** The winners that are known, seats that are still to be drawn, and those that nobody has unlocked. */
export function seatsOf(winners: readonly Winner[] | undefined, unlocked: number): Seat[] {
  const known = (winners ?? []).map((one): Seat => (one.head ? one : 'open'));
  const open = Math.max(0, unlocked - known.length);
  const locked = Math.max(0, SEATS - Math.max(unlocked, known.length));
  return [...known, ...Array<Seat>(open).fill('open'), ...Array<Seat>(locked).fill('locked')];
}

export class ManagerKoiLotteryNames extends MgrCmn<jinlizi1UI> {
  static getMe = once(() => new ManagerKoiLotteryNames(jinlizi1UI));
  #winners: ReadonlyMap<number, readonly Winner[]> = new Map();
  #bought = 0;
  #now = 0;
  #rounds = 0;
  /** `now` counts from 0. */
  open(bought: number, now: number, rounds: number) {
    [this.#bought, this.#now, this.#rounds] = [bought, now, rounds];
    this.TurnOn();
  }
  override Opened() {
    askWinners().then(
      (winners) => {
        if (winners.size) this.#winners = winners;
        this.Redraw();
      },
      () => FlowTextUtils.messageLocal('获取中奖名单失败，请稍后再试'),
    );
  }
  override DrawUI() {
    this.ui.listRound.array = Array.from({ length: this.#rounds }, (_, at) => {
      const round = at + 1;
      const winners = this.#winners.get(round);
      const unlocked = at === this.#now ? seatsFor(this.#bought) : (winners?.length ?? 1);
      return { round, seats: seatsOf(winners, unlocked) };
    });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJLNameArr: RoundSeats;
    RTJLName: Seat;
  }
}
cell('RTJLNameArr', (k, { round, seats }) => {
  k.txtDay.text = `第${round}${LT('轮#100319')}`;
  k.listNames.array = seats;
});
cell('RTJLName', (k, seat) => {
  const winner = typeof seat === 'object' ? seat : undefined;
  k.headbg.visible = k.imgHead.visible = k.imgHeadBox.visible = winner !== undefined;
  k.imgLock.visible = seat === 'locked';
  k.imgAsk.visible = seat === 'open';
  k.name.text = winner ? PlatformInterface.getMe().unSrvName(winner.name) : seat === 'open' ? LT('虚位以待#100318') : '';
  k.imgLock.tap = () => showDesc('1、活动期间购买锦鲤礼包即可参与当轮抽奖，每日22点开奖。2…');
  if (!winner) return;
  showPerson({ imgHead: k.imgHead, imgBorder: k.imgHeadBox }, { head: winner.head, frame: winner.headFrame });
});
