// What the first payments bring: today's, in steps, and those of a new player, over some days.
import type { CmdIn } from '#gen/net';
import { TplDayCharge, TplLuxuryCharge } from '#gen/tables';
import { shouchong1UI, shouchong2UI } from '#gen/ui';
import {
  BitUtils,
  type Claim,
  claim,
  FeatureUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  rows,
  sendOnce,
  set,
  showFigure,
  weekdayOf,
} from '#kit';

/**
 * The dwRet of a claim that went through; other replies change nothing.
 */
const DONE = 1;
const DAILY_ICON = 12;
const SUPER_ICON = 11;
/** Who shows the rewards, by the tab. */
const GUESTS = [100151, 102451] as const;
/** After so many days of the server, steps go by the weekday. */
const YOUNG = 14;
/**
 * YB to one unit of the money shown: a step of 60 YB is labelled as 6.
 */
const YB_RATE = 10;
/** Global value: the task before this one has the window show itself. */
const TASK = 600;
/**
 * Does nothing while no such window is provided.
 */
const toPay = () => GlobalRef.s_DayJingXuan?.TurnOn();

export class MgrDayFirstCZ extends MgrCmn<shouchong1UI> {
  static getMe = once(() => new MgrDayFirstCZ(shouchong1UI));
  /**
   * One bit for each step, at the index of its gear; a reply brings the whole log anew.
   */
  #log = 0;
  /**
   * Has to stand above `on`, which hands this very function over as a handler while the fields are
   * being set up. As an arrow function it keeps its `this` there.
   */
  #changed = () => {
    this.dot(
      this.#steps.some(({ got, can }) => can && !got),
      'RedEm_Richong',
    );
    // The icon goes only when every step is taken and the window is shut.
    this.homeBtn(DAILY_ICON, this.isOpen || this.#steps.some(({ got }) => !got));
    this.Redraw();
  };
  override on = this.msgs({
    UIE_MainPlayerAttChange: ({ dailychargelog }) => {
      this.#log = dailychargelog;
      this.#changed();
    },
    '2.6:13.44': ({ dwRet, nParam1 }) => {
      if (dwRet !== DONE) return;
      this.#log = nParam1;
      this.#changed();
    },
    Spe_ChongZhiGengxin: this.#changed,
    '2.47': this.#changed,
    '28.29': () => this.TurnOff(),
  });
  get #steps(): (Claim & { tpl: TplDayCharge })[] {
    const day = GlobalData.SvrOpenDay;
    const weekday = weekdayOf(GlobalData.SvrSecs);
    // On day 1 the rows with time 0 apply and on day 14 those with time 13; from day 15 on the
    // weekday picks them.
    const today = day > YOUNG ? { type: 2, time: weekday } : { type: 1, time: day - 1 };
    return rows(TplDayCharge, today).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(this.#log, tpl.gear),
      can: GlobalData.ReChargeData.Today >= tpl.yb,
    }));
  }
  override InitLay() {
    this.ui.tabFCType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    const steps = this.#steps;
    // A step ready to be claimed comes first, then the first not taken. If all are taken the
    // search ends at -1, which becomes tab 0.
    const next = steps.findIndex(({ got, can }) => can && !got);
    this.ui.tabFCType.selectedIndex =
      next >= 0
        ? next
        : Math.max(
            0,
            steps.findIndex(({ got }) => !got),
          );
  }
  /** Its icon stays as long as the window does. */
  override Closed() {
    // Put off because #changed asks isOpen, which should tell of the window once closed.
    this.later(this.#changed);
  }
  override DrawUI() {
    const { ui } = this;
    const steps = this.#steps;
    const step = steps[ui.tabFCType.selectedIndex];
    // A step that does not exist gives undefined, which the comparison turns into a hidden tip.
    for (const [n, tip] of [ui.tip0, ui.tip1, ui.tip2].entries()) tip.visible = steps[n]?.can === true && !steps[n]?.got;
    for (const [n, tab] of ui.tabFCType.items.entries()) {
      // The tabs are fixed parts of the window, so those beyond today's steps are hidden.
      tab.visible = steps[n] !== undefined;
      tab.label = PlatformInterface.getMe().RmbDesc((steps[n]?.tpl.yb ?? 0) / YB_RATE);
    }
    if (!step) return;
    // With a step at 300 YB and 120 paid today, 180 are lacking, shown as 18. Paying more than
    // needed gives 0.
    const lacking = Math.max(0, step.tpl.yb - GlobalData.ReChargeData.Today) / YB_RATE;
    ui.htmlDesc.html = lacking ? `今日再充值${lacking}${LT('元')}即可领取` : '今日充值已达成';
    ui.listRwds.array = step.tpl.rwds.map(({ id, cnt }) => ({ id, cnt, got: step.got }));
    claim(ui.btnGet, step, () => sendOnce('13.44', { index: step.tpl.gear }), ui.imgTip);
    // Comes after claim so as to replace what it put on the button: until the step is reached, a
    // tap opens the payments.
    if (lacking) set(ui.btnGet, { label: '去充值', disabled: false, tap: toPay });
  }
}

export class MgrSuperShouChong extends MgrCmn<shouchong2UI> {
  static getMe = once(() => new MgrSuperShouChong(shouchong2UI));
  #packs: CmdIn['13.43']['infos'] = [];
  #guest = 0;
  #changed = () => {
    // `can` stays true for a day already taken, so `got` has to be asked as well.
    const waits = (n: number) => this.#days(n).some(({ got, can }) => can && !got);
    this.dot(
      this.#packs.some((_, n) => waits(n)),
      'RedEm_CZ7',
    );
    this.homeBtn(
      SUPER_ICON,
      this.#packs.some((_, n) => this.#days(n).some(({ got }) => !got)),
    );
    this.Redraw();
  };
  override on = this.msgs({
    '13.43': ({ infos }) => {
      this.#packs = infos;
      this.#changed();
    },
    '2.6:13.42': ({ dwRet, nParam1, nParam2 }) => {
      if (dwRet !== DONE) return;
      // Finds the pack by its needyb and gives it the new log; an unknown needyb changes nothing.
      this.#packs = this.#packs.map((pack) => (pack.needyb === nParam2 ? { ...pack, bitlog: nParam1 } : pack));
      this.#changed();
    },
    '28.29': () => this.TurnOff(),
    '9.1': ({ infos }) => infos[0]?.taskid === GlobalID.getVal(TASK) - 1 && this.later(() => this.TurnOn()),
  });
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  override tap = this.taps({ btnCharge: toPay });
  #days(n: number) {
    const { realyb = 0, needyb = 0, logindays = 0, bitlog = 0 } = this.#packs[n] ?? {};
    // Types count from 1 and tabs from 0. Each day is judged by itself: with enough paid and three
    // days logged in, days 1 to 3 are open at once, in whatever order they are taken.
    return rows(TplLuxuryCharge, { type: n + 1 }).map(({ days: day, rwds }) => ({
      day,
      rwds,
      got: BitUtils.isIndexSet(bitlog, day),
      can: realyb >= needyb && logindays >= day,
      take: () => sendOnce('13.42', { needyb, logindays: day }),
    }));
  }
  #greet(guest: number) {
    // A redraw with the same guest leaves the figure alone.
    if (guest !== this.#guest) showFigure(this.ui.boxModel, FeatureUtils.getUIModel(guest));
    this.#guest = guest;
  }
  override InitLay() {
    this.ui.listTab.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // Takes the first pack with a day not taken, whether or not that day can be claimed yet.
    const open = this.#packs.findIndex((_, n) => this.#days(n).some(({ got }) => !got));
    this.ui.listTab.selectedIndex = Math.max(0, open);
  }
  override DrawUI() {
    const { ui } = this;
    // Without a selection the first pack is drawn.
    const n = Math.max(0, ui.listTab.selectedIndex);
    const { realyb = 0, needyb = 0 } = this.#packs[n] ?? {};
    const first = rows(TplLuxuryCharge, { type: n + 1 })[0];
    for (const [at, tab] of ui.listTab.items.entries()) {
      tab.visible = this.#packs[at] !== undefined;
      tab.label = PlatformInterface.getMe().RmbDesc((this.#packs[at]?.needyb ?? 0) / YB_RATE);
    }
    // A missing pack has 0 login days, so its tip stays dark for days from 1 on.
    for (const [at, tip] of [ui.tip0, ui.tip1].entries()) tip.visible = this.#days(at).some(({ got, can }) => can && !got);
    ui.imgRes.skin = first?.pic ?? '';
    this.#greet(GUESTS[n] ?? GUESTS[1]);
    // What was paid is capped at the goal: 980 YB towards 60 reads 6/6, not 98/6.
    ui.htmlDesc.html = `${first?.desc3 ?? ''} ${Math.min(realyb, needyb) / YB_RATE}/${needyb / YB_RATE}${LT('元')}`;
    ui.listDays.array = this.#days(n);
    // The way to the payments goes once the goal of this pack is met, though days may still be
    // left to claim.
    ui.btnCharge.visible = realyb < needyb;
  }
}
