// Instances that can be entered a few times a day: a ladder of difficulties for each kind.
import type { stDailyInsData } from '#gen/net';
import type { TblIns } from '#gen/tables';
import { TplDailyIns } from '#gen/tables';
import { fuben1UI } from '#gen/ui';
import {
  Cmd,
  cell,
  type FightResult,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalRef,
  hintDots,
  InsMapType,
  LT,
  MgrCmn,
  once,
  paying,
  row,
  rows,
  ShowCoinStr,
  sendOnce,
  TipBox,
} from '#kit';

/**
 * One kind as it stands at the moment of reading. `kinds` builds these anew each time, so one that
 * was kept may be out of date.
 */
interface Kind {
  type: number;
  first: TplDailyIns;
  /** The highest difficulty that was won. */
  won: number;
  /**
   * Free attempts still left today, not those used.
   */
  free: number;
  /**
   * Attempts that can still be bought today.
   */
  buyable: number;
  open: boolean;
  dot: boolean;
}
/**
 * One difficulty in the list, with its kind as it was when the list was drawn.
 */
interface Step {
  tpl: TplDailyIns;
  kind: Kind;
  commend: boolean;
}
/** As their tabs stand. */
const KINDS = [1, 2, 3, 5, 4, 6, 7, 8, 9];
/** What good meals lengthen is counted from here on, by type. */
const MEAL = 5;
/** The last type that they lengthen. */
const MEALS = 5;
/** What his VIP level lets him buy besides, among its counts. */
const BOUGHT = 5;

export class MgrInsDay extends MgrCmn<fuben1UI> {
  static getMe = once(() => new MgrInsDay(fuben1UI));
  override fun = FunctionID.FID_RiChangIns;
  override cfg = { beside: ['m_InsMgr'] as const };
  #data: readonly stDailyInsData[] | undefined;
  /** Difficulties that were won before the last fight, by kind. */
  #before: ReadonlyMap<number, number> | undefined;
  override on = this.msgs({
    '7.17': ({ datas }) => {
      this.#data = datas;
      // Only the first data sets the old state. Later data may already hold a fresh victory, and
      // taking it over here would make Throughed call that first victory a repeated one.
      if (!this.#before) this.InitPreInfo();
      this.ChkRD();
    },
    '2.6:7.18': ({ dwRet }) => dwRet || this.TurnOff(),
    UIE_ConInited: () => this.ChkRD(),
    UIE_MainPLev: () => this.ChkRD(),
    UIE_VipLevChange: () => this.ChkRD(),
    UIE_AbiChange: () => this.ChkRD(),
    '28.29': () => this.ChkRD(),
    '28.153': () => this.later(() => this.ChkRD()), // whoever counts the meals hears it first
  });
  override tap = this.taps({ btnFree: () => this.#sweepFree(), btnAuto: () => this.#sweepAll() });

  override MgrInit() {
    // The hub opens this window and binds its red dot through this entry.
    GlobalRef.m_InsMgr.registerSysMan(FunctionID.FID_RiChangIns, this, 'RedEm_Fuben6');
  }
  override detour = () => GlobalRef.m_DayInsFieldMgr.OpenByFighting();
  /**
   * Copies the levels, so that later data does not change what was won before. It runs on the
   * first data and again after each victory.
   */
  InitPreInfo() {
    this.#before = new Map(this.#data?.map(({ nType, nLevel }) => [nType, nLevel]));
  }
  /** Whether it had been won before the last fight. */
  Throughed(insID: number) {
    // An instance without a row gets an endless difficulty, so it never counts as won before.
    const { type = 0, diff = Number.POSITIVE_INFINITY } = row(TplDailyIns, { insID }) ?? {};
    return diff <= (this.#before?.get(type) ?? 0);
  }

  /**
   * Joins table, server data and player into the tabs, skipping types that have no row. The order
   * is that of KINDS, and the selected tab index relies on it.
   */
  get kinds(): Kind[] {
    return KINDS.flatMap((type) => {
      const first = row(TplDailyIns, { type });
      if (!first) return [];
      const { nLevel = 0, nFree = 0, nBuy = 0 } = this.#data?.find(({ nType }) => nType === type) ?? {};
      // Type 3 looks up its extra attempts under 8; types above 5 get none.
      const more = type <= MEALS ? GlobalRef.p_Baozi.getGamePlayTime(type + MEAL) : 0;
      // With 2 free a day, 1 more from meals and 1 used, 2 are left. Before the first data there
      // are none, so no dot lights up too early.
      const free = this.#data ? Math.max(0, first.freeTime + more - nFree) : 0;
      const open = GlobalData.MyLev() >= first.enterLev;
      return {
        type,
        first,
        won: nLevel,
        free,
        open,
        buyable: Math.max(0, GlobalRef.s_SomeMgr.GetVCnt(BOUGHT) - nBuy),
        dot: open && free > 0 && GlobalData.GetFScore() >= first.chlgCP,
      };
    });
  }
  /**
   * Falls back to the first kind when the tab index fits none; undefined only if there are no
   * kinds at all.
   */
  get #kind() {
    const { kinds } = this;
    return kinds[this.ui.tabIns.selectedIndex] ?? kinds[0];
  }
  /**
   * Rounded per attempt, before any multiplying: 35 at a factor of 0.9 costs 32, and four attempts
   * cost 128, not 126.
   */
  priceOf({ price }: TplDailyIns) {
    return Math.round(price * GlobalRef.s_Loop_DayInsMgr.GetExCnt());
  }
  override ChkRD() {
    this.dot(
      this.kinds.some(({ dot }) => dot),
      'RedEm_Fuben6',
    );
    this.Redraw();
  }

  override InitLay() {
    const { tabIns, imgTipNext, imgTipPrev, listIns } = this.ui;
    // The last tab that was accepted. A locked tab is put back to it, and the handler returns
    // early when the index already equals it.
    let shown = 0;
    tabIns.array = this.kinds;
    tabIns.selectedIndex = shown;
    tabIns.selectHandler = (index) => {
      const kind = this.kinds[index];
      if (!kind || index === shown) return;
      if (!kind.open) {
        FlowTextUtils.message(kind.first.enterLev + LT('级开启'));
        tabIns.selectedIndex = shown;
        return;
      }
      shown = index;
      // Drawn first, so the list holds the new kind's steps when it scrolls. The last step won
      // comes into view: with 3 won that is index 2, with none it is 0.
      this.DrawUI();
      listIns.scrollTo(Math.max(0, kind.won - 1));
    };
    hintDots(tabIns, ({ dot }) => dot, imgTipNext, imgTipPrev);
  }
  override Opened() {
    this.ui.listIns.scrollTo(Math.max(0, (this.#kind?.won ?? 0) - 1));
  }
  override DrawUI() {
    const { ui } = this;
    const kind = this.#kind;
    ui.tabIns.array = this.kinds;
    if (!kind) return;
    const { type, first, won, free, buyable } = kind;
    // Bought attempts are counted only once the free ones are gone and he has a VIP level.
    const paid = !free && GlobalData.VipLev > 0;
    const left = paid ? buyable : free;
    const steps = rows(TplDailyIns, { type });
    const power = GlobalData.GetFScore();
    // The highest step within reach. With 2 won it is step 3 if his power suffices and otherwise
    // step 2; with none won and too little power it falls back to the first. It relies on the rows
    // standing in rising difficulty.
    const best = steps.findLast(({ diff, chlgCP }) => diff <= won || (diff === won + 1 && power >= chlgCP)) ?? steps[0];
    ui.htmlTime.html = LT(paid ? '今日剩余次数：#101490' : '今日剩余免费次数：') + left + LT('次#100354');
    ui.imgBg.skin = first.res;
    // A sweep repeats the highest step won, so without a victory there is nothing to sweep.
    ui.btnFree.disabled = !free || !won;
    ui.btnAuto.disabled = !left || !won;
    ui.listIns.array = steps.map((tpl) => ({ tpl, kind, commend: tpl === best }));
  }

  /**
   * Uses one attempt, a free one before a bought one. Only the bought one is asked about first,
   * with its price.
   */
  enter({ tpl, kind }: Step) {
    const ask = () => sendOnce(Cmd.enterDailyInstance, { nType: kind.type, nLevel: tpl.diff }, 'fight');
    const verb = LT(tpl.diff <= kind.won ? '扫荡#100491' : '挑战#100469');
    if (kind.free > 0) ask();
    else if (kind.buyable > 0)
      TipBox.STip(`${LT('是否花费#100853')}${this.priceOf(tpl)}${LT('元宝')}${verb}${LT('一次？')}`, paying(this.priceOf(tpl), ask));
    else FlowTextUtils.messageLocal('今日次数已用完#101488');
  }
  #sweep({ type: nType, won: nLevel }: Kind, num: number) {
    sendOnce(Cmd.enterDailyInstance, { nType, nLevel, num }, 'fight'); // all difficulties share the free attempts
  }
  #sweepFree() {
    const kind = this.#kind;
    if (kind) this.#sweep(kind, kind.free);
  }
  #sweepAll() {
    const kind = this.#kind;
    // With nothing won there is no row for difficulty 0, and the sweep ends here.
    const tpl = kind && row(TplDailyIns, { type: kind.type, diff: kind.won });
    if (!kind || !tpl) return;
    const { free, buyable } = kind;
    const price = this.priceOf(tpl) * buyable;
    // A count of 0 drops its words through the filter. With no free attempts and 3 to buy, only
    // the purchase is named, without the "和".
    const words = [
      LT('是否使用#101491'),
      free && free + LT('次免费次数'),
      free && buyable && LT('和'),
      buyable && `${buyable}${LT('次购买次数')}${LT('，共花费')}${price}${LT('元宝')}`,
      LT('，一键扫荡？'),
    ];
    TipBox.STip(words.filter(Boolean).join(''), () => this.#sweepWhole(kind, tpl, buyable));
  }
  /** What is still there of what was asked about. */
  #sweepWhole(kind: Kind, tpl: TplDailyIns, buyable: number) {
    // Counts can change while the question is open, so they are read again. Asked about 3
    // purchases with 2 still possible, he pays for 2; he never buys more than he agreed to.
    const now = this.kinds.find(({ type }) => type === kind.type) ?? kind;
    const bought = Math.min(buyable, now.buyable);
    const num = now.free + bought;
    if (num) paying(this.priceOf(tpl) * bought, () => this.#sweep(kind, num))();
    else FlowTextUtils.messageLocal('今日次数已用完#101488');
  }
}

/** The first victory is celebrated, later ones bring only their goods. */
export class FLayDayIns extends FProcMgr {
  static getMe = once(() => new FLayDayIns(InsMapType.IMT_DayFuben, { back: () => MgrInsDay.getMe() }));
  override FightRet(result: FightResult, ins: TblIns) {
    const instances = MgrInsDay.getMe();
    // Must be asked before InitPreInfo below, which would already count this victory as an old
    // one.
    const again = !result.thecode && result.win && instances.Throughed(ins.id);
    if (again) {
      this.CloseRelativeLay();
      GlobalRef.LayGotEasy.OpenLay(result.items);
    } else super.FightRet(result, ins);
    // From now on this victory is an old one, so the next one here brings only its goods.
    if (result.win) instances.InitPreInfo();
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTInsKind: Kind;
    RTDayIns: Step;
  }
}
cell('RTInsKind', (k, { first, open, dot }) => {
  k.icon.skin = first.tabIcon[0] ?? '';
  k.icon.gray = !open;
  k.ball.visible = dot;
  k.name.visible = open;
  k.name.text = first.tabName;
  k.reqbg.visible = k.reqlev.visible = !open;
  k.reqlev.text = first.enterLev + LT('级开启');
});
cell('RTDayIns', (k, step) => {
  const { tpl, kind, commend } = step;
  // With 2 won, steps 1 and 2 offer the sweep. Step 3 offers the fight or names the power it
  // lacks, and step 4 stays locked.
  const passed = tpl.diff <= kind.won;
  const next = tpl.diff === kind.won + 1;
  const strong = GlobalData.GetFScore() >= tpl.chlgCP;
  k.imgDiff.skin = tpl.diffBg;
  k.imgDiff.visible = Boolean(tpl.diffBg);
  k.diff.text = tpl.diffName;
  k.commend.visible = commend;
  k.listRwd.array = tpl.rwd;
  k.btnChlg.visible = passed || (next && strong);
  k.btnChlg.label = LT(passed ? '扫荡#100491' : '挑战#100469');
  k.btnChlg.tap = () => MgrInsDay.getMe().enter(step);
  // Button and requirement share one place in meaning: exactly one of them is visible.
  k.reqCP.visible = !k.btnChlg.visible;
  k.reqCP.text = next ? `需战力${ShowCoinStr(tpl.chlgCP)}` : LT('未解锁#100713');
});
