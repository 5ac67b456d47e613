// Rewards for the time that a player is online in a day.
import { TabkeOnlineRwd, TblOnline } from '#gen/tables';
import { zaixianjiangliUI } from '#gen/ui';
import { BitUtils, CommonColor, cStr, device, GlobalRef, MgrCmn, once, richText, rows, toldAt } from '#kit';

export interface Step {
  tpl: Pick<TabkeOnlineRwd, 'index' | 'time' | 'rwd'>;
  got: boolean;
  /** Milliseconds until it can be claimed, 0 from then on. */
  left: number;
  /** The one that the player waits for. */
  showTime: boolean;
}

/** Counts on between what the server tells, and lists the steps of the period; a server without periods has one list for every day. */
export class MgrOnlineRwd extends MgrCmn<zaixianjiangliUI> {
  static getMe = once(() => new MgrOnlineRwd(zaixianjiangliUI));
  period = 0;
  GotArr: readonly number[] = [];
  /** Of the list for every day: a bit for each step, from the second on. */
  #gotBits = 0;
  SvrOnlinetime = 0;
  /** When the server last told the time, by the device, which also counts while the game is slow or asleep. */
  _loginTick = 0;

  override endsWithDay = true;
  override on = this.msgs({
    '28.44': ({ onlinesec, awardgot, prizegotdata, period }) => {
      [this.SvrOnlinetime, this.GotArr, this.period, this._loginTick] = [onlinesec, awardgot, period, toldAt()];
      this.#gotBits = prizegotdata;
      GlobalRef.s_Fight5.DrawOnlineRwd();
      this.Redraw();
    },
    '2.6:28.45': ({ dwRet }) => dwRet || GlobalRef.s_Fight5.DrawOnlineRwd(),
    '28.29': () => {
      this._loginTick = toldAt();
      GlobalRef.s_Fight5.DrawOnlineRwd();
    },
  });

  OnlineTimeMS() {
    return device.now() - this._loginTick + this.SvrOnlinetime * 1000;
  }
  getrwdList() {
    const tpl = rows(TabkeOnlineRwd, { stage: this.period });
    if (this.period || tpl.length) return { tpl, gotArr: this.GotArr };
    const daily = rows(TblOnline).map(({ id: index, time, rwd }) => ({ index, time, rwd }));
    return { tpl: daily, gotArr: daily.flatMap(({ index }, n) => (BitUtils.isIndexSet(this.#gotBits, n + 1) ? index : [])) };
  }
  /** The first reward of the period that is left. */
  get nextReward() {
    const { tpl, gotArr } = this.getrwdList();
    return tpl.find(({ index }) => !gotArr.includes(index));
  }
  canShow() {
    return this.nextReward !== undefined;
  }

  override Opened() {
    this.untilClosed.loop(1000, () => this.Redraw(), 'tick');
  }
  override DrawUI() {
    const online = this.OnlineTimeMS();
    const { tpl: steps, gotArr } = this.getrwdList();
    let next = true;
    this.ui.DescHtml.html = richText('今日已在线&0&分钟', cStr(Math.floor(online / 60_000), CommonColor.CC_Lianglv));
    this.ui.listRwd.array = steps.map((tpl): Step => {
      const left = Math.max(0, tpl.time * 1000 - online);
      const step = { tpl, left, got: gotArr.includes(tpl.index), showTime: next && left > 0 };
      next &&= !left;
      return step;
    });
  }
}
