// The koi: a draw each day among all players, with the more winners the more packs everybody buys.
import { TplActivityMain, TplReCharge, TplRmb } from '#gen/tables';
import { xianshizi6UI } from '#gen/ui';
import {
  ActivityDefine,
  askReturns,
  ButtonIdDefine,
  buy,
  CommonColor,
  cell,
  cStr,
  DAY,
  FlowTextUtils,
  html,
  LT,
  leftOf,
  MgrSingleActBase,
  moneyPack,
  once,
  type Pack,
  row,
  rows,
} from '#kit';
import { ManagerKoiLotteryNames } from './ManagerKoiLotteryNames.ts';
import { ManagerKoiWatchRewards } from './ManagerKoiWatchRewards.ts';
import { askRound } from './service.ts';

/** The label below its icon that tells when the event ends. */
const HOME_TIME = 7;
/** The winners are drawn so many seconds after a round has begun. */
const DRAWN = 79_200;
const A_SEAT = 100;
const MOST = 500;
/** The service may count a purchase late: it is asked twice. */
const AGAIN = 3000;
const { CC_Brown_L: INK, CC_Lianglv: SOME } = CommonColor;

interface KoiPack extends Pack {
  label: string;
  buy(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJLCell: KoiPack;
  }
}
export class ManagerKoi extends MgrSingleActBase<xianshizi6UI> {
  static getMe = once(
    () =>
      new ManagerKoi(xianshizi6UI, {
        big: [ActivityDefine.AD_KOIAC],
        dot: 'RedEm_R6',
        icon: ButtonIdDefine.BID_KOI,
        time: HOME_TIME,
      }),
  );
  /** Counts from 0. */
  m_NowRound = 0;
  m_IsEnd = false;
  m_TotalBuy = 0;
  m_MyBuy = 0;
  readonly #draw = this.clock('txtRewardTime', {
    steps: [
      [DAY * 1000, '[day]天[hh]小时#100931'],
      [3600_000, '[hh]小时[mm]分#100941'],
      [0, '[mm]分[ss]秒#100933'],
    ],
    before: '距离开奖 ',
    end: '开奖',
  });
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override tap = this.taps({
    lotteryNames: () => ManagerKoiLotteryNames.getMe().open(this.m_TotalBuy, this.m_NowRound, this.#rounds),
    imgWatchReward: () => ManagerKoiWatchRewards.getMe().open(this.act?.lines ?? []),
  });
  /** One for each day that the event lasts. */
  get #rounds() {
    return row(TplActivityMain, { type: ActivityDefine.AD_KOIAC })?.stayTime ?? 0;
  }
  override Opened() {
    super.Opened();
    this.light(false);
    this.QueryBuyTimes();
    this.untilClosed.once(AGAIN, () => this.QueryBuyTimes(), 'round');
  }
  QueryBuyTimes() {
    askRound().then(
      ({ layer, sumval, val }) => {
        if (!this.isOpen) return;
        this.m_IsEnd = layer > this.#rounds;
        this.m_NowRound = Math.max(1, Math.min(this.#rounds, layer)) - 1;
        [this.m_TotalBuy, this.m_MyBuy] = [sumval, val];
        this.Redraw();
      },
      () => FlowTextUtils.messageLocal('获取锦鲤活动数据失败，请稍后再试'),
    );
  }
  override DrawUI() {
    const { ui, act } = this;
    const packs = rows(TplRmb, { mainID: act?.tpl.mainID ?? 0 });
    this.#draw.runTo((act?.detail?.begintime ?? 0) + this.m_NowRound * DAY + DRAWN);
    ui.listRwd.array = act?.lines[this.m_NowRound]?.rwd0 ?? [];
    ui.lotteryDesc.html = this.#seats;
    ui.selfDesc.html = html`${cStr(LT('我已购买'), INK, 24)}${cStr(this.m_MyBuy, SOME, 24)}${cStr(LT('次#101010'), INK, 24)}`;
    ui.listGift.array = packs.flatMap(({ id }) => this.#packOf(id) ?? []);
  }
  /** How far the next seat is. */
  get #seats() {
    const bought = Math.min(this.m_TotalBuy, MOST);
    const more = (MOST - bought) % A_SEAT || A_SEAT;
    if (bought >= MOST) return LT('本轮锦鲤名额已全部解锁');
    return this.m_IsEnd
      ? LT('锦鲤活动已结束')
      : html`${cStr(LT('全服再购买'), INK, 24)}${cStr(more, SOME, 24)}${cStr(LT('次，可解锁一个锦鲤名额'), INK, 24)}`;
  }
  #packOf(id: number): KoiPack | undefined {
    const pack = moneyPack(id);
    return (
      pack && {
        ...pack,
        label: row(TplReCharge, id)?.name ?? '',
        buy: () => {
          pack.buy();
          this.TurnOff();
        },
      }
    );
  }
}
cell('RTJLCell', (k, pack) => {
  const left = leftOf(pack);
  k.desc.html = Number.isFinite(left) ? html`${cStr(LT('限购'), INK, 20)}${cStr(left, SOME, 20)}${cStr(LT('次#100354'), INK, 20)}` : '';
  k.imgGift.tap = () => askReturns({ title: '礼包预览', words: pack.label, items: pack.rwds });
  buy(k.btnBuy, { price: pack.label, left }, () => pack.buy());
});
