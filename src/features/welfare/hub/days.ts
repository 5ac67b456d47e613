// What the days bring: rewards for as many days with a payment, meals at their hours, and what was missed yesterday.
import type { CmdIn } from '#gen/net';
import * as tables from '#gen/tables';
import { BaoziEXE, TplResRecovery, TplWealLeap } from '#gen/tables';
import { BaoZiPuUI, jitianhaoliUI, ziyuanzhaohuiUI } from '#gen/ui';
import {
  askCost,
  BitUtils,
  buy,
  type Claim,
  cell,
  claim,
  claimedLast,
  clock,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type IdCount,
  isUnlocked,
  LT,
  lacks,
  MgrCmn,
  once,
  ResTypeEm,
  row,
  rows,
  sendOnce,
  set,
  sorted,
} from '#kit';
import { Tabs, tabOffered } from './tabs.ts';

interface Leap extends Claim {
  tpl: TplWealLeap;
  days: number;
}
/** Two tracks: so many days on which enough was paid. */
export class MgrJiTianLeiChong extends MgrCmn<jitianhaoliUI> {
  static getMe = once(() => new MgrJiTianLeiChong(jitianhaoliUI));
  #tracks: CmdIn['13.22']['infos'] = [];
  override on = this.msgs({
    '13.22': ({ infos }) => {
      this.#tracks = infos;
      // Must come after the tracks are stored, since #waits reads them.
      this.dot(this.#waits(0) || this.#waits(1), 'RedEm_R49');
      this.Redraw();
    },
    Spe_ChongZhiGengxin: () => this.Redraw(),
  });
  #lines(track: number): Leap[] {
    const { ntimes = 0, nawardlog = 0, nround = 1 } = this.#tracks[track] ?? {};
    return rows(TplWealLeap, { type: track + 1, round: nround }).map((tpl) => ({
      tpl,
      days: ntimes,
      got: BitUtils.isIndexSet(nawardlog, tpl.days),
      can: ntimes >= tpl.days,
    }));
  }
  /**
   * Any reached and unclaimed line is enough here, wherever it stands, so the order of the rows
   * does not matter.
   */
  #waits(track: number) {
    return this.#lines(track).some(({ got, can }) => can && !got);
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = Math.max(0, this.ui.tabType.selectedIndex);
  }
  override DrawUI() {
    const { ui } = this;
    ui.labYB.text = GlobalData.ReChargeData.Today / 10 + LT('元');
    ui.imgTip0.visible = this.#waits(0);
    ui.imgTip1.visible = this.#waits(1);
    ui.listRwds.array = claimedLast(this.#lines(Math.max(0, ui.tabType.selectedIndex)), (line) => line);
  }
}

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
  '英雄副本次数+&0&',
  '主公副本次数+&0&',
  '神石副本次数+&0&',
  '排位赛挑战次数+&0&',
] as const;
/**
 * Missing parts count as 0: 7 and 30 give 27000, and 7 alone gives 25200.
 */
const seconds = ([hours = 0, minutes = 0]: readonly number[]) => hours * 3600 + minutes * 60;
/**
 * Both ends are excluded: a meal from 7 to 10 is on from second 25201 to 35999.
 */
const isNow = ({ tpl }: Meal) => GlobalData.dayPassSec > seconds(tpl.begainTime) && GlobalData.dayPassSec < seconds(tpl.endTime);
export class MgrBaozi extends MgrCmn<BaoZiPuUI> {
  static getMe = once(() => new MgrBaozi(BaoZiPuUI));
  #got: readonly number[] = [];
  #more = new Map<number, number>();
  #look = () => {
    this.dot(this.offered && this.#meals.some((meal) => !meal.got && isNow(meal)), 'RedEm_FuliBaozi');
    this.Redraw();
  };
  override on = this.msgs({
    '28.153': ({ gotaward, freetimeinfos }) => {
      // Kept so that the loop below can tell new kinds from known ones. It speaks up while the
      // panel is open, and just for kinds that were not in the earlier map.
      const before = this.#more;
      this.#got = gotaward;
      this.#more = new Map(freetimeinfos.map(({ addtype, addnum }) => [addtype, addnum]));
      for (const [kind, count] of this.isOpen ? this.#more : []) {
        const words = MORE[kind];
        if (words && !before.has(kind)) FlowTextUtils.message(LT(words, count));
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
    // Picks the highest tier the age of the server has reached. With tiers 1, 8 and 15 on day 10
    // it is 8. The added 0 keeps Math.max from giving -Infinity when no tier fits.
    const tier = Math.max(...rows(BaoziEXE).flatMap(({ server }) => (server <= GlobalData.SvrOpenDay ? server : [])), 0);
    return rows(BaoziEXE, { server: tier }).map((tpl) => ({ tpl, got: this.#got.includes(tpl.index) }));
  }
  override Opened() {
    // Meals begin and end with the clock and without a message, so an open panel has to look by
    // itself.
    this.untilClosed.loop(5000, this.#look);
  }
  override DrawUI() {
    this.ui.listMeal.array = this.#meals;
  }
}

interface Missed {
  tpl: TplResRecovery;
  left: number;
  paid: boolean;
  rwds: readonly IdCount[];
}
const FREE = 0;
/** The table of a mode tells what its attempts would have brought. */
function prizesOf({ recoveryItemTpl: name, recoveryType, recoveryReward }: TplResRecovery, key: number, diff: number): readonly IdCount[] {
  // The row names its table as text, so the class is found among all generated tables by its
  // static table name. An unknown name gives undefined and leads to the fallback at the end.
  const T = Object.values(tables).find(({ table }) => table === name) as typeof TplResRecovery | undefined;
  // Modes up to type 7 are found by type and difficulty together. Fields are read through Reflect
  // because the class is known just at run time.
  const found = T && key ? rows(T).find((one) => Reflect.get(one, 'type') === key && Reflect.get(one, 'diff') === diff) : undefined;
  const byKey = T && key ? row(T, key) : undefined;
  const prizes =
    recoveryType <= 7 ? found && Reflect.get(found, 'rwd') : byKey && Reflect.get(byKey, recoveryType === 8 ? 'rwd4Com' : 'prevPrize');
  // Anything that is not a list, such as a missing row or a key of 0, falls back to the reward in
  // the recovery row itself.
  return Array.isArray(prizes) ? prizes : recoveryReward;
}
export class ManagerResRecovery extends MgrCmn<ziyuanzhaohuiUI> {
  static getMe = once(() => new ManagerResRecovery(ziyuanzhaohuiUI));
  #told: CmdIn['2.124']['infos'] = [];
  #look = () => {
    this.dot(tabOffered(Tabs.recovery) && this.#told.some(({ nTotal, nNum }) => nTotal > nNum), 'RedEm_Ziyuanzhaohui');
    this.Redraw();
  };
  override on = this.msgs({
    '2.124': ({ infos }) => {
      this.#told = infos;
      this.#look();
    },
    UIE_MainPLev: this.#look,
  });
  override InitLay() {
    this.ui.tabRecoveryType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // Every opening starts on the free tab, so the paid one has to be chosen anew each time.
    this.ui.tabRecoveryType.selectedIndex = FREE;
  }
  override DrawUI() {
    const paid = this.ui.tabRecoveryType.selectedIndex > FREE;
    const missed = this.#told.flatMap(({ nType, nTotal, nNum, nParm1, nParm2 }): Missed[] => {
      // Modes with nothing missed get no line, while those fully recovered stay with left at 0.
      // The free tab previews half of each amount rounded down, so 5 shows as 2.
      const tpl = nTotal > 0 ? row(TplResRecovery, { recoveryType: nType }) : undefined;
      const rwds = tpl ? prizesOf(tpl, nParm1, nParm2) : [];
      return tpl
        ? [{ tpl, left: nTotal - nNum, paid, rwds: paid ? rwds : rwds.map(({ id, cnt }) => ({ id, cnt: Math.floor(cnt / 2) })) }]
        : [];
    });
    // The first key sets finished modes apart from open ones, and the table index orders within
    // both groups.
    this.ui.listItem.array = sorted(
      missed,
      ({ left }) => left <= 0,
      ({ tpl }) => tpl.index,
    );
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJTHLBox: Leap;
    MealBox: Meal;
    ResRecoveryBox: Missed;
  }
}
cell('RTJTHLBox', (k, line) => {
  const { tpl, days, got, can } = line;
  const { Today } = GlobalData.ReChargeData;
  /** Paying today makes it due. */
  const next = !got && !can && tpl.days === days + 1 && Today < tpl.yb;
  k.desc.html = tpl.name;
  k.pro.text =
    got || can ? '' : next ? `${Math.min(Today, tpl.yb) / 10}/${tpl.yb / 10}${LT('元')}` : `${days}/${tpl.days}${LT('天#100327')}`;
  k.rwds.array = tpl.rwd;
  claim(k.done, line, () => sendOnce('13.23', { ntype: tpl.type }), k.tip);
  // Overrides the button that claim has just set up, so the two calls cannot change places.
  if (next) set(k.done, { label: '充值', disabled: false, tap: () => GlobalRef.s_YBShopMgr?.TurnOn() });
});
const NAMES = ['早餐', '午餐', '晚餐'];
const two = (n = 0) => String(n).padStart(2, '0');
const hour = ([hours, minutes]: readonly number[]) => `${two(hours)}:${two(minutes)}`;
cell('MealBox', (k, meal) => {
  const { tpl, got } = meal;
  const begins = seconds(tpl.begainTime);
  const now = isNow(meal);
  const late = GlobalData.dayPassSec >= seconds(tpl.endTime);
  const price = { coinType: ResTypeEm.RTE_YB, cost: tpl.GetAgainCost };
  const take = () => sendOnce('28.152', { awardbegintime: begins });
  // Named by the start time against 10:00, 16:00 and 24:00: 7:00 is 25200 and gives the first
  // name, 11:00 is 39600 and gives the second, 17:00 is 61200 and gives the third.
  k.name.text = NAMES.find((_, n) => begins < [36000, 57600, 86400][n]!) ?? '';
  k.hours.text = `${hour(tpl.begainTime)} - ${hour(tpl.endTime)}`;
  claim(
    k.btnGet,
    { got, can: now || late },
    () => {
      // The time is read again on the tap, because the hours may have ended since the cell was
      // drawn. A meal that has become late then asks for the price instead of sending at once.
      if (GlobalData.dayPassSec < seconds(tpl.endTime)) take();
      else if (!lacks(price)) askCost({ desc: '错过了时辰，是否补领？', cost: price }, take);
    },
    k.tip,
  );
  // Narrows what claim set: a late meal can still be claimed, but as it costs something it gets no
  // tip.
  k.tip.visible = now && !got;
  if (!got) k.btnGet.label = now ? LT('免费领取') : late ? `补领 ${tpl.GetAgainCost}${LT('元宝')}` : LT('未到时间');
});
cell('ResRecoveryBox', (k, { tpl, left, paid, rwds }) => {
  k.name.text = tpl.name.replace('_', '·');
  k.num.text = LT('可找回') + Math.max(0, left) + LT('次#100354');
  k.listItem.array = rwds;
  // The same flag that picked full or half rewards for the list goes out as bYb, so what is shown
  // and what is asked for match.
  buy(k.btnGet, { price: paid ? tpl.ybConsume + LT('元宝') : LT('找回'), left }, () =>
    sendOnce('2.125', { nType: tpl.recoveryType, bYb: paid }),
  );
  // Placed after buy, so that this label replaces the price on a finished line.
  if (left <= 0) k.btnGet.label = LT('已找回');
});
