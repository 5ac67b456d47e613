// Seven days of a new player: each brings something for free, and something for sale.
import { TplAddLogin, TplReCharge } from '#gen/tables';
import { fulileijidengluUI } from '#gen/ui';
import {
  BitUtils,
  claimedLast,
  EconomySrv,
  GlobalData,
  GlobalID,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  provide,
  row,
  rows,
  type SignDay,
  sendOnce,
} from '#kit';

const ICON = 5,
  FREE_LEVEL = 304,
  PAID_LEVEL = 589,
  FREE = 1,
  DONE = 1;
export class MgrTotLogonPrize extends MgrCmn<fulileijidengluUI> {
  static getMe = once(() => new MgrTotLogonPrize(fulileijidengluUI));
  override cfg = { free: true };
  #log = 0;
  #days = 0;
  #round = 1;
  #bought = new Map<number, number>();
  #changed = () => {
    const free = this.#list(false),
      paid = this.#list(true),
      waits = (days: readonly SignDay[]) => days.some(({ got, can }) => can && !got);
    this.dot(waits(free), 'RedEm_RKLogin_T1', 'RedEm_RK1');
    this.homeBtn(ICON, this.#reaches(FREE_LEVEL) && [...free, ...paid].some(({ got }) => !got));
    this.Redraw();
  };
  override on = this.msgs({
    UIE_MainPlayerAttChange: ({ sevenpresentlog, logindays, sevenpresentround }) => {
      [this.#log, this.#days, this.#round] = [sevenpresentlog, logindays, sevenpresentround || 1];
      this.#changed();
    },
    '13.36': ({ infos }) => {
      this.#bought = new Map(infos.flatMap(({ nrechargeid, ntimes, ntype }) => (ntype ? [] : [[nrechargeid, ntimes] as const])));
      this.#changed();
    },
    '2.6:13.37': ({ dwRet, nParam1, nParam3 }) => {
      if (dwRet !== DONE || !row(TplAddLogin, { rechargeid: nParam3 })) return;
      this.#log = nParam1;
      this.#changed();
    },
    UIE_MainPLev: this.#changed,
    '2.47': this.#changed,
    '28.29': () => this.TurnOff(),
  });
  #reaches(value: number) {
    return GlobalData.MyLev() >= GlobalID.getVal(value);
  }
  #list(paid: boolean): SignDay[] {
    return rows(TplAddLogin, { round: this.#round }).map(({ day, rwd1, rwd2, type, rechargeid, price }) => {
      const goods = row(TplReCharge, rechargeid),
        can = this.#days >= day && this.#reaches(paid ? PAID_LEVEL : FREE_LEVEL);
      if (paid)
        return {
          ...{ day, rwds: rwd2, can: can && goods !== undefined, got: (this.#bought.get(rechargeid) ?? 0) > 0 },
          ...{ price: PlatformInterface.getMe().RmbDesc(goods?.needMoney ?? 0), take: () => goods && EconomySrv.gotoPrepay(goods) },
        };
      return {
        ...{ day, rwds: rwd1, can, got: BitUtils.isIndexSet(this.#log, day), ...(type !== FREE && { price: price + LT(100307) }) },
        take: () => sendOnce('13.37', { nrechargeid: rechargeid }, '2.6:13.37'),
      };
    });
  }
  override InitLay() {
    this.ui.tabAddLogin.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabAddLogin.selectedIndex = 0;
  }
  override DrawUI() {
    this.ui.listDays.array = claimedLast(this.#list(this.ui.tabAddLogin.selectedIndex === 1), (day) => day);
  }
}
provide('MgrTotLogonPrize', MgrTotLogonPrize.getMe);
