// Rounds of seven days: each day that the player comes brings something for free, and something for sale.
import { TplAddLogin, TplReCharge } from '#gen/tables';
import { fulileijidengluUI } from '#gen/ui';
import {
  BitUtils,
  ClockStr,
  Cmd,
  cell,
  claimedLast,
  dayFlag,
  EconomySrv,
  GameArguments,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  playerFlag,
  row,
  rows,
  type SignDay,
  sendOnce,
  showSignDay,
  stageMgr,
} from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    LogonBox: LoginDay;
  }
}
/** With the head of whoever comes that day, and the picture behind it all. */
interface LoginDay extends SignDay {
  readonly hero: string;
  readonly ground: string;
}
cell('LogonBox', (k, day) => {
  showSignDay(k, day);
  if (day.price !== undefined) k.tip.visible = false; // its tab calls until he has looked
  k.imgBG.skin = day.ground;
  k.imgHero.skin = day.hero;
  k.imgHero.visible = day.hero !== '';
});
const ICON = 5;
const FREE_LEVEL = 304;
const PAID_LEVEL = 589;
/** The window shows itself to who is beyond this task. */
const TASK = 289;
const FREE = 1;
const PAID_TAB = 1;
/** So many seconds before midnight the time left today is told. */
const LATE = 590;
const DAYS = 7;
const DONE = 1;
/** It has shown itself today. */
const today = dayFlag('7LogonBit');
/** It has shown itself when the player came to its level. */
const first = playerFlag('7LogonLvBit');
export class MgrTotLogonPrize extends MgrCmn<fulileijidengluUI> {
  static getMe = once(() => new MgrTotLogonPrize(fulileijidengluUI));
  override cfg = { free: true };
  /** As the server told it last: claimed days by their bits, days that the player came, and on which day that was. */
  #told = { log: 0, days: 0, round: 0, on: 0, rests: false };
  #left = this.clock('labTime', { ...ClockStr, before: '今日剩余 ' }, (left) => {
    if (this.view) this.ui.labTime.visible = left > 0 && left <= GlobalID.getVal(LATE) * 1000;
  });
  #bought = new Map<number, number>();
  #task = 0;
  /** The day whose offer was looked at. */
  #seen = '';
  #tell(log: number, days: number, round: number, claimed: number) {
    const on = GlobalData.dayNumber;
    const rests = !log && GlobalData.dayNumberOf(claimed) === on && rows(TplAddLogin, { round: round - 1 }).length > 0;
    this.#told = { log, days: rests ? 0 : days, round, on, rests };
    this.#changed();
  }
  /** What was claimed to its end stays until midnight; then the next round begins. */
  get #state() {
    const { log, days, round, on, rests } = this.#told;
    const since = GlobalData.dayNumber - on;
    return rests && !since ? { log: -1, days: DAYS, round: round - 1 } : { log, days: Math.min(DAYS, days + since), round };
  }
  #changed = () => {
    const free = this.#list(false);
    const paid = this.#list(true);
    const waits = (days: readonly SignDay[]) => days.some(({ got, can }) => can && !got);
    const { days, round } = this.#state;
    const offers = waits(paid) && this.#seen !== `${round}/${days}`;
    const all = rows(TplAddLogin, { round });
    const icon = all[Math.max(0, days - 1)] ?? all.at(-1);
    this.dot(waits(free), 'RedEm_RKLogin_T1');
    this.dot(offers, 'RedEm_RKLogin_T2');
    this.homeBtn(ICON, this.#reaches(FREE_LEVEL) && [...free, ...paid].some(({ got }) => !got));
    if (icon) GlobalRef.s_HDEntry.SetLogonIcon(icon);
    this.Redraw();
  };
  override endsWithDay = true;
  override on = this.msgs({
    UIE_MainPlayerAttChange: (b) => this.#tell(b.sevenpresentlog, b.logindays, b.sevenpresentround, b.getprizetime),
    '13.36': ({ infos }) => {
      this.#bought = new Map(infos.flatMap(({ nrechargeid, ntimes, ntype }) => (ntype ? [] : [[nrechargeid, ntimes] as const])));
      this.#changed();
    },
    '2.6:13.37': ({ dwRet, nParam1, nParam2, nParam3, nParam4 }) => {
      if (dwRet !== DONE || !row(TplAddLogin, { rechargeid: nParam3 })) return;
      const { days, round } = this.#state;
      this.#tell(nParam4 === round ? nParam1 : 0, days, nParam4, nParam2);
    },
    '9.1': ({ infos }) => {
      this.#task = infos[0]?.taskid ?? 0;
      if (!today.val) this.later(this.#appear);
    },
    UIE_MainPLev: () => {
      this.#changed();
      if (!first.val) this.later(this.#appear);
    },
    HomeReady: () => {
      if (!first.val) this.later(this.#appear);
    },
    '2.47': this.#changed,
    '28.29': () => this.#changed(),
  });
  /** During a fight, and while a new level is told of, it waits until the player comes home once more; over nothing else does it open either. */
  #appear = () => {
    if (GlobalRef.s_HandleFight.CurFightLay || GlobalRef.s_LevUpMgr.isOpen) return;
    const open = this.#reaches(FREE_LEVEL) && this.#list(false).some(({ got }) => !got);
    if (!open || this.#task <= GlobalID.getVal(TASK) || !PlatformInterface.getMe().canPay()) return;
    if (stageMgr.isCovered) return this.whenFree(this.#appear);
    this.#appeared();
    if (GameArguments.args.versiontype !== '1') this.TurnOn();
  };
  #appeared() {
    today.val = true;
    first.val = 1;
  }
  #reaches(value: number) {
    return GlobalData.MyLev() >= GlobalID.getVal(value);
  }
  #list(paid: boolean): LoginDay[] {
    const { log, days, round } = this.#state;
    return rows(TplAddLogin, { round }).map(({ day, rwd1, rwd2, text1, text2, type, rechargeid, price, card, card1, res1, res2 }) => {
      const goods = row(TplReCharge, rechargeid);
      const can = days >= day && this.#reaches(paid ? PAID_LEVEL : FREE_LEVEL);
      if (paid)
        return {
          day,
          text: text2,
          rwds: rwd2,
          hero: card1,
          ground: res2,
          can: can && goods !== undefined,
          got: (this.#bought.get(rechargeid) ?? 0) > 0,
          price: PlatformInterface.getMe().RmbDesc(goods?.needMoney ?? 0),
          take: () => goods && EconomySrv.gotoPrepay(goods),
        };
      return {
        day,
        text: text1,
        rwds: rwd1,
        hero: card,
        ground: res1,
        can,
        got: BitUtils.isIndexSet(log, day),
        ...(type !== FREE && { price: price + LT('元宝') }),
        take: () => sendOnce(Cmd.takeFreeGoods, { nrechargeid: rechargeid }),
      };
    });
  }
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  override InitLay() {
    this.ui.tabAddLogin.selectHandler = () => this.#look();
  }
  override Opened() {
    this.#appeared();
    this.#left.runToMidnight();
    const waits = this.#list(false).some(({ got, can }) => can && !got);
    this.ui.tabAddLogin.selectedIndex = waits ? 0 : PAID_TAB;
  }
  /** Offers that were looked at want no more attention. */
  #look() {
    const { days, round } = this.#state;
    if (this.ui.tabAddLogin.selectedIndex === PAID_TAB) this.#seen = `${round}/${days}`;
    this.#changed();
  }
  override DrawUI() {
    const { ui } = this;
    const paid = ui.tabAddLogin.selectedIndex === PAID_TAB;
    const level = paid ? PAID_LEVEL : FREE_LEVEL;
    ui.labNeed.visible = !this.#reaches(level);
    ui.labNeed.text = GlobalID.getVal(level) + LT(paid ? '级后可购买' : '级后可领取');
    ui.listDays.array = claimedLast(this.#list(paid), (day) => day);
  }
}
