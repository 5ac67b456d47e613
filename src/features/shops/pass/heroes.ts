// The passes of heroes: one after the other, by the age of the server. The server counts their tasks by itself.
import { TplCardReward } from '#gen/tables';
import {
  Cmd,
  DAY,
  GetNextDayTime,
  GlobalData,
  GlobalID,
  MgrCmn,
  once,
  Pass,
  type PassTask,
  raise,
  rows,
  sendOnce,
  WealthDefine as W,
} from '#kit';
import { pointSale } from './pointSale.ts';

/** Type and points; the numbers of the global values that tell its first day, its length, the price of points and what they are. */
const PASSES = [
  [5, W.WT_ZHANLI1, 373, 377, 379, 381],
  [6, W.WT_ZHANLI2, 374, 378, 380, 382],
  [12, W.WT_ZHANLI3, 823, 824, 825, 826],
  [13, W.WT_ZHANLI4, 827, 828, 829, 830],
] as const;
const passes = once(() => new Map(PASSES.map(([type, points]) => [type, new Pass(type, points, { cyclic: false })])));
/** The one that runs now. */
export function heroPass() {
  for (const [type, , first, length, price, item] of PASSES) {
    const from = GlobalID.getVal(first);
    const days = from + GlobalID.getVal(length) - GlobalData.SvrOpenDay;
    const pass = passes().get(type);
    if (pass && from && GlobalData.SvrOpenDay >= from && days > 0)
      return { pass, ends: GetNextDayTime(true) + (days - 1) * DAY, sale: pointSale(type, GlobalID.getVal(price), GlobalID.getVal(item)) };
  }
  return undefined;
}
const OF_DAY = 1;
export class HeroTasks extends MgrCmn {
  static getMe = once(() => new HeroTasks());
  #day = 1;
  #told = new Map<number, { count: number; got: boolean }>();
  #tellings = 0;
  override on = this.msgs({
    '13.63': ({ day, tasks }) => {
      this.#day = day;
      this.#tellings++;
      for (const { val1, val2: count, val3 } of tasks) this.#told.set(val1, { count, got: val3 > 0 });
      raise('passChanged');
    },
  });
  get all() {
    return rows(TplCardReward, { type: heroPass()?.pass.type ?? 0 }).map((tpl) => this.#task(tpl));
  }
  /** 1 for those of the day, 2 for those of the whole pass. */
  list(taskType: number) {
    const day = taskType === OF_DAY ? this.#day : 1;
    return rows(TplCardReward, { type: heroPass()?.pass.type ?? 0, taskType, day }).map((tpl) => this.#task(tpl));
  }
  #task(tpl: TplCardReward): PassTask {
    const { index, con: goal, gameactionId: way } = tpl;
    const { count = 0, got = false } = this.#told.get(index) ?? {};
    const ask = () => sendOnce(Cmd.claimHeroPassTask, { index });
    return { key: `${index}`, tpl, count, goal, way, got, can: !got && count >= goal, told: this.#tellings, ask };
  }
}
