// Meals at their hours, which also grant more attempts elsewhere.
import { BaoziEXE } from '#gen/tables';
import { BaoZiPuUI } from '#gen/ui';
import {
  askCost,
  atSecond,
  Cmd,
  cell,
  claim,
  clock,
  FlowTextUtils,
  GlobalData,
  isUnlocked,
  LT,
  lacks,
  MgrCmn,
  once,
  ResTypeEm,
  rows,
  sendOnce,
} from '#kit';

interface Meal {
  tpl: BaoziEXE;
  got: boolean;
}
const FUNCTION = 111;
/** Toasts for more attempts, by the kind of play. */
const MORE = [
  0,
  '快速战斗免费次数+&0&',
  '试炼塔次数+&0&',
  '竞技场挑战次数+&0&',
  '跨服天梯挑战次数+&0&',
  '世界首领挑战次数+&0&',
  '铜钱副本次数+&0&',
  '经验副本次数+&0&',
  '碎片副本次数+&0&',
  '主公副本次数+&0&',
  '技能副本次数+&0&',
  '段位赛挑战次数+&0&',
] as const;
/**
 * Seconds since midnight: [12, 30] gives 45000.
 */
const seconds = ([hours = 0, minutes = 0]: readonly number[]) => hours * 3600 + minutes * 60;
/**
 * Both ends are left out. At the very second of `endTime` a meal already counts as late.
 */
const isNow = ({ tpl }: Meal) => GlobalData.dayPassSec > seconds(tpl.begainTime) && GlobalData.dayPassSec < seconds(tpl.endTime);
export class MgrBaozi extends MgrCmn<BaoZiPuUI> {
  static getMe = once(() => new MgrBaozi(BaoZiPuUI));
  #got: readonly number[] = [];
  readonly #more = new Map<number, number>();
  #look = () => {
    const meals = this.#meals;
    const { SvrSecs, dayPassSec } = GlobalData;
    const changes = meals.flatMap(({ tpl }) => [seconds(tpl.begainTime), seconds(tpl.endTime)]).filter((at) => at >= dayPassSec);
    // `SvrSecs - dayPassSec` is the start of the day. The next look comes one second after the
    // nearest beginning or end, because `isNow` excludes that second itself: at 43000, with a
    // change at 43200, it is 201 seconds away. After the day's last change none is planned.
    if (changes.length) atSecond(SvrSecs - dayPassSec + Math.min(...changes) + 1, this, this.#look, 'meal');
    this.dot(this.offered && meals.some((meal) => !meal.got && isNow(meal)), 'RedEm_FuliBaozi');
    this.Redraw();
  };
  override on = this.msgs({
    '28.153': ({ gotaward, freetimeinfos }) => {
      this.#got = gotaward;
      for (const { addtype, addnum } of freetimeinfos) {
        const words = MORE[addtype];
        // Has to come before `set` below, which would make every kind look known. The toast
        // appears only while the window is open and nothing above 0 is stored for the kind.
        if (words && this.isOpen && !this.#more.get(addtype)) FlowTextUtils.message(LT(words, addnum));
        this.#more.set(addtype, addnum); // the others stay as they are
      }
      this.#look();
    },
    '2.47': () => clock.loop(60_000, this, this.#look, { key: 'meals' }),
    '28.29': () => {
      this.#more.clear();
      this.#look();
    },
  });
  get offered() {
    return isUnlocked(FUNCTION);
  }
  /** More attempts that meals have given today, by the kind of play. */
  getGamePlayTime(kind: number) {
    return this.#more.get(kind) ?? 0;
  }
  get #meals(): Meal[] {
    // The highest tier that the server's age has reached, or 0 if there is none: with tiers 1, 8
    // and 15, day 10 uses the rows of 8.
    const tier = Math.max(...rows(BaoziEXE).flatMap(({ server }) => (server <= GlobalData.SvrOpenDay ? server : [])), 0);
    return rows(BaoziEXE, { server: tier }).map((tpl) => ({ tpl, got: this.#got.includes(tpl.index) }));
  }
  override DrawUI() {
    this.ui.listMeal.array = this.#meals;
  }
}
const NAMES = ['早餐', '午餐', '晚餐'];
const two = (n = 0) => String(n).padStart(2, '0');
const hour = ([hours, minutes]: readonly number[]) => `${two(hours)}:${two(minutes)}`;
declare module '#gen/ui' {
  interface CellRecords {
    MealBox: Meal;
  }
}
cell('MealBox', (k, meal) => {
  const { tpl, got } = meal;
  const begins = seconds(tpl.begainTime);
  const now = isNow(meal);
  const late = GlobalData.dayPassSec >= seconds(tpl.endTime);
  const price = { coinType: ResTypeEm.RTE_YB, cost: tpl.GetAgainCost };
  const take = () => sendOnce(Cmd.claimMeal, { awardbegintime: begins });
  // The first bound above the beginning picks the name: before 10:00 breakfast, before 16:00
  // lunch, then supper. A meal at 12:00 is 43200, so lunch.
  k.name.text = NAMES.find((_, n) => begins < [36000, 57600, 86400][n]!) ?? '';
  k.hours.text = `${hour(tpl.begainTime)} - ${hour(tpl.endTime)}`;
  k.rwds.array = tpl.rwd.map((item) => ({ ...item, got }));
  claim(
    k.btnGet,
    { got, can: now || late },
    () => {
      // The clock is read again at the tap, as the meal may have ended since the cell was drawn.
      // From then on it costs something, so the price is checked and the player is asked first.
      if (GlobalData.dayPassSec < seconds(tpl.endTime)) take();
      else if (!lacks(price)) askCost({ desc: '错过了时辰，是否补领？', cost: price }, take);
    },
    k.tip,
  );
  k.tip.visible = now && !got;
  // Set after `claim`, which works on the same button; for a meal already eaten the label is left
  // alone.
  if (!got) k.btnGet.label = now ? LT('免费领取') : late ? `补领 ${tpl.GetAgainCost}${LT('元宝')}` : LT('未到时间');
});
