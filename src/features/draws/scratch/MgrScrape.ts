// Scratch cards: each gives a prize at once, and a number that takes part in the draw of the day.
import { Cmd, type CmdIn } from '#gen/net';
import { Tblguaguale } from '#gen/tables';
import { guagualeUI } from '#gen/ui';
import {
  askOnce,
  ButtonIdDefine,
  cell,
  DAY_MS,
  html,
  type LeftRule,
  LT,
  lacks,
  MgrCmn,
  moneyPacks,
  once,
  type Pack,
  ResTypeEm,
  rows,
  showPack,
} from '#kit';
import { MgrCardresult } from './MgrCardresult.ts';
import { MyNumbers } from './MyNumbers.ts';
import { PrizeLog } from './PrizeLog.ts';
import { Ask, bracketed, NumTo8, State } from './tickets.ts';

const TICKET = ResTypeEm.RTE_GUAGUAcard;
/**
 * Long spans are told in days and hours, those under a day to the second.
 */
const EventEnds: LeftRule = {
  steps: [
    [DAY_MS - 1, '[day]天[hh]小时'],
    [0, '[hh]小时[mm]分[ss]秒'],
  ],
  before: '活动剩余 ',
  end: '已结束',
};
const DrawIn: LeftRule = { steps: [[0, '[hh]小时[mm]分[ss]秒']], before: '距离开奖 ' };

interface PrizeOfDay {
  tpl: Tblguaguale;
  today: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    GuaGiftcell: PrizeOfDay;
    ScrapeCell: Pack;
  }
}
export class MgrScrape extends MgrCmn<guagualeUI> {
  static getMe = once(() => new MgrScrape(guagualeUI));
  override cfg = { free: true, hideSheildTip: true };
  /**
   * The last news of a running event. News of a closed one does not replace it, so it stays
   * undefined only until the event is first told as open or drawn.
   */
  #told: CmdIn['28.170'] | undefined;
  readonly #ends = this.clock('labTime', EventEnds);
  readonly #drawn = this.clock('labTime1', DrawIn);
  override endsWithDay = true;
  override on = this.msgs({
    '28.170': (b) => {
      // The evening's draw does not end the event, so both states keep the home button. In other
      // states the button goes.
      const open = b.state === State.open || b.state === State.drawn;
      if (open) this.#told = b;
      this.homeBtn(ButtonIdDefine.BID_Scrape, open);
      this.Redraw();
    },
    // These two keep the dot right even while the panel is closed; the redraw in onOpen runs only
    // while it is open.
    ownedChanged: () => this.ChkRD(),
    UIE_ConInited: () => this.ChkRD(),
  });
  override onOpen = this.whileOpen({
    ownedChanged: () => this.Redraw(),
    lecgiftchange: () => this.Redraw(),
    '28.169': ({ alltickets }) => MyNumbers.getMe().whichDays(alltickets, this.#told?.oaday ?? 1),
    '28.171': ({ prizelist }) => this.#told && PrizeLog.getMe().whichArrays(prizelist, this.#told),
  });
  override tap = this.taps({
    btnGo: () => {
      // The card opens only if at least one is owned. It is not spent here: that is asked for when
      // the cover is first pressed.
      if (!lacks({ coinType: TICKET, cost: 1 })) MgrCardresult.getMe().cardNumbers();
    },
    // The answer comes as a message of its own, 28.171 here and 28.169 for the player's numbers.
    // Both are heard only while this panel is open.
    btnRecord: () => askOnce(Cmd.scratchCards, { type: Ask.prizes }),
    myNumber: () => askOnce(Cmd.scratchCards, { type: Ask.mine }),
  });
  NumTo8 = NumTo8;
  get tickets() {
    return ResTypeEm.GetOwnResNum(TICKET) ?? 0;
  }
  override ChkRD() {
    this.dot(this.tickets > 0, 'RedEm_GuaguaTip');
  }
  /** The prizes begin with those of today. */
  override Opened() {
    // Days count from 1 and places in the list from 0, so day 3 scrolls to place 2.
    this.later(() => this.ui.listItems.scrollTo((this.#told?.oaday ?? 1) - 1));
  }
  override DrawUI() {
    const { ui } = this;
    // The defaults let the panel draw before any news has come: day 1, no winners and a state that
    // is not the drawn one.
    const { state = 0, oaday = 1, endtime = 0, nextprizetime = 0, prizenumber = [] } = this.#told ?? {};
    const days = rows(Tblguaguale);
    ui.imgIcon.coinType = TICKET;
    ui.labNum.text = String(this.tickets);
    ui.labGua.text = LT('刮刮卡：');
    ui.boxRwd.visible = state === State.drawn;
    // Either the prize numbers or the countdown is seen, never both.
    ui.boxTime.visible = !ui.boxRwd.visible;
    ui.haveNumbox.visible = prizenumber.length > 0;
    // The notice replaces the list when it is empty. Both lie apart from the choice between boxRwd
    // and boxTime, which goes by the state.
    ui.nooneRwd.visible = !prizenumber.length;
    ui.nooneRwd.text = LT('今日暂无中奖号码');
    ui.numList.array = prizenumber.map((number) => ({ rwdNumber: bracketed(number) }));
    this.#ends.runTo(endtime);
    this.#drawn.runTo(nextprizetime);
    // A cell sees only its own record, so today travels with each row.
    ui.listItems.array = days.map((tpl) => ({ tpl, today: oaday }));
    // The packs are read from the first day's row alone and stay the same on later days.
    ui.listspend.array = moneyPacks(days[0]?.listgift ?? []);
  }
}
cell('GuaGiftcell', (k, { tpl, today }) => {
  k.desc.html = html`${LT('第#100297')}${tpl.days}${LT('天#100327')}`;
  k.todayRwd.visible = tpl.days === today;
  // Prizes of past days turn gray: with today at 3, days 1 and 2 do, day 3 does not.
  k.listItem.array = tpl.rwd.map((item) => ({ ...item, setGray: tpl.days < today }));
});
cell('ScrapeCell', (k, pack) => showPack({ rewards: k.listitems, button: k.btnCharge }, pack));
