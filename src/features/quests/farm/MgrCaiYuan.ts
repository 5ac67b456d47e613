// The farm: six fields that are sown, raised and harvested.
import { globals } from '#gen/globals';
import { TblFarmOpen, TplMonthCard } from '#gen/tables';
import { farmUI } from '#gen/ui';
import {
  askCost,
  Cmd,
  countStanding,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  isUnlocked,
  LT,
  lengthText,
  MgrCmn,
  mayEnter,
  once,
  PlatformInterface,
  row,
  sendOnce,
  set,
  showIcon,
} from '#kit';
import { ENDLESS, FARM_CARD, Farm, isFree, isMax, isResting, landAt, CaiYuanOpDef as Op, operate, type Plot, seedAt } from './farm.ts';
import { LayLandGrade } from './LayLandGrade.ts';
import { LayOneKeyPlant } from './LayOneKeyPlant.ts';
import { LaySetSeed } from './LaySetSeed.ts';
import { isOldHand, PanelFarmCard } from './PanelFarmCard.ts';
import { celebrate, Mode, showTime } from './plots.ts';

const TICK = 490;
const AFTER_LEVEL = 1000;
/** So much of a rest costs one unit of the price. */
const UNIT = 600_000;
const HINTS = { [Mode.Work]: '点击土地种植或收获', [Mode.Raise]: '选择要升级的土地', [Mode.Plan]: '选择要预种植的土地' };

/**
 * The hub of the farm. Messages change the shared Farm, and the panels then redraw from it: '2.77'
 * brings the fields, '2.79' the outcome of an operation, '13.21' the card. DrawUI gives each field
 * its plot, the mode and a tap, and #tapped turns that tap into a request or another panel.
 */
export class MgrCaiYuan extends MgrCmn<farmUI> {
  static getMe = once(() => new MgrCaiYuan(farmUI));
  override fun = FunctionID.FID_Nongchang;
  readonly farm = Farm.getMe();
  #mode = Mode.Work;
  override on = this.msgs({
    '2.77': (told) => {
      // Must be read before told is replaced, or #tellNews would have nothing to compare with.
      const before = this.farm.plots;
      this.farm.told = told;
      this.ChkRD();
      if (this.isOpen) this.#tellNews(before);
    },
    '2.79': (done) => {
      const { thecode, querytype } = done;
      // After a failure the panels stay open with his choice.
      if (thecode) return;
      if ([Op.COP_SowSeeds, Op.COP_DoPreSeed, Op.COP_CancelPreSeed].includes(querytype)) LaySetSeed.getMe().TurnOff();
      if (querytype === Op.COP_GradeLands) LayLandGrade.getMe().TurnOff();
      if (![Op.COP_UpSeeds, Op.COP_GradePreSeeds].includes(querytype)) return;
      // The new quality has to be in Farm before the redraws, since both panels read it from
      // there.
      this.farm.raise(done);
      this.Redraw();
      LaySetSeed.getMe().Redraw();
    },
    '13.21': ({ info }) => {
      const card = info.find(({ monthcardtype }) => monthcardtype === FARM_CARD);
      // A message about other cards leaves the known farm card as it is.
      if (!card) return;
      this.farm.card = card;
      PanelFarmCard.getMe().TurnOff();
      this.ChkRD();
      this.Redraw();
    },
    '2.47': () => this.ChkRD(),
    UIE_PLevChanged: () => this.#later(),
  });
  override tap = this.taps({
    btnUp: () => this.#switch(Mode.Raise),
    btnPre: () => (this.farm.isAct ? this.#switch(Mode.Plan) : FlowTextUtils.messageLocal('激活农场卡后可使用预种植')),
    btnAllPre: () => this.#all(true),
    btnAllSow: () => this.#all(false),
    btnAll: () => this.QueryOneKey(),
    btnMonCard: () => PanelFarmCard.getMe().TurnOn(),
  });
  override MgrInit() {
    countStanding(() => this.farm.plots.map(({ growupseed, prepireseed }) => `${growupseed} ${prepireseed}`).join());
  }
  override InitLay() {
    const { boxSeed, btnMonCard } = this.ui;
    btnMonCard.visible = PlatformInterface.getMe().canPay();
    this.view?.on('press', ({ target }) => {
      // A press outside the seed box closes it; one inside must leave it for the seed's own tap.
      if (!boxSeed.holds(target)) boxSeed.visible = false;
    });
  }
  override BeforeTurnOn() {
    this.#mode = Mode.Work;
    this.ui.boxSeed.visible = false;
  }
  override Opened() {
    this.untilClosed.loop(TICK, () => this.#tick());
  }

  get #fields() {
    const { box0, box1, box2, box3, box4, box5 } = this.ui;
    // The order must match plots: box0 shows plots[0], whose fieldindex is 1.
    return [box0, box1, box2, box3, box4, box5];
  }
  /** The server tells when a crop is ripe; land that has only rested is free by itself. */
  #tick() {
    // A bar still visible from the last draw on land that no longer rests means its rest has just
    // ended, so everything is drawn again. Otherwise it is enough to renew the times.
    const isUp = this.farm.plots.some((plot, n) => this.#fields[n]?.ui.pro.visible && !isResting(plot));
    if (isUp) this.DrawUI();
    else for (const field of this.#fields) showTime(field);
  }
  #tellNews(before: readonly Plot[]) {
    this.DrawUI();
    for (const [n, plot] of this.farm.plots.entries()) {
      const was = before[n];
      const field = this.#fields[n];
      // Without an earlier state, as on the first message, nothing counts as news.
      if (!was || !field) continue;
      // Land 2 becoming 3 is a raise, but only if the field was open before; unlocking one is not
      // celebrated as such.
      const raised = !was.lock && plot.fieldlandindex > was.fieldlandindex;
      if (raised || (isFree(was) && !isFree(plot))) celebrate(field, raised);
    }
  }
  #later() {
    this.untilClosed.once(AFTER_LEVEL, () => this.ChkRD());
  }
  override ChkRD() {
    const { plots, isAct, card } = this.farm;
    this.dot(
      plots.some((plot) => !plot.lock && !isResting(plot)),
      'RedEm_NC1',
    );
    // Without the card isAct keeps the dot off, though a missing todayget alone would light it.
    this.dot(isAct && !card?.todayget, 'RedEm_NCPrize');
  }
  #switch(mode: Mode) {
    // Pressing the button of the present mode leads back to Work.
    this.#mode = this.#mode === mode ? Mode.Work : mode;
    this.DrawUI();
  }

  override DrawUI() {
    const { ui, farm } = this;
    const { plots } = farm;
    const all = isUnlocked(FunctionID.FID_Nongchangquanshou);
    const ripe = plots.some(({ growupseed }) => growupseed > 0);
    const raisable = plots.some(({ lock, fieldlandindex }) => !lock && !isMax(fieldlandindex));
    // The mode is put right before it is read for the fields, so none is drawn in a mode that has
    // ended: Raise ends with no land left to raise, Plan ends with the card.
    if (this.#mode === Mode.Raise && !raisable) this.#mode = Mode.Work;
    if (this.#mode === Mode.Plan && !farm.isAct) this.#endPlans();
    const mode = this.#mode;
    // Each tap keeps the plot of this draw, so fields must be drawn again when plots change. There
    // may be no more plots than boxes.
    for (const [n, plot] of plots.entries()) set(this.#fields[n]!, { dataSource: { plot, mode, tap: () => this.#tapped(plot) } });
    ui.btnUp.visible = raisable && mode !== Mode.Plan;
    ui.btnUp.selected = mode === Mode.Raise;
    ui.btnPre.selected = mode === Mode.Plan;
    ui.btnAllPre.visible = mode === Mode.Plan;
    // Of this button and the next at most one shows: harvesting while anything is ripe, sowing
    // otherwise.
    ui.btnAll.visible = mode !== Mode.Plan && all && ripe;
    ui.btnAllSow.visible = mode !== Mode.Plan && all && !ripe;
    ui.labHint.text = HINTS[mode];
    this.#drawCard();
  }
  /** The card has run out. */
  #endPlans() {
    // No redraw here, as DrawUI is already under way and reads the mode afterwards.
    this.#mode = Mode.Work;
    this.ui.boxSeed.visible = false;
    LaySetSeed.getMe().TurnOff();
    LayOneKeyPlant.getMe().TurnOff();
  }
  #drawCard() {
    const { ui, farm } = this;
    const { isAct, card } = farm;
    const { left = 0, todayget = false } = card ?? {};
    const tpl = row(TplMonthCard, { type: FARM_CARD });
    ui.imgTip.visible = isOldHand();
    // The last day counts as 0: a left of 5 shows 4 days, and 1 shows 0.
    ui.labLeft.text = isAct ? `${LT('(有效期')} ${left > ENDLESS ? LT('永久#100460') : Math.max(0, left - 1) + LT('天#100327')})` : '';
    ui.btnMonCard.label = isAct ? '查看' : '开通';
    ui.boxCardRwd.visible = isAct;
    ui.got.visible = isAct && todayget;
    showIcon(ui.ctn, tpl?.ybShow[0]);
    ui.ctn.gray = todayget;
    // Counts the present day: of 30 days, 30 left gives 1/30 and 28 left gives 3/30.
    ui.labGot.text = !tpl || left > ENDLESS ? '' : `${tpl.days - left + 1}/${tpl.days}`;
    ui.ctn.tap = () => (todayget ? FlowTextUtils.messageLocal('今日奖励已领取') : sendOnce(Cmd.claimMonthCard, { type: FARM_CARD }));
  }

  #tapped(plot: Plot) {
    const { fieldindex: parm1, lock, growupseed, fieldlandindex } = plot;
    if (lock) return FlowTextUtils.message(row(TblFarmOpen, parm1)?.tip ?? '');
    // Comes before the harvest check, because a plan can be made while a crop stands on the field.
    if (this.#mode === Mode.Plan) return this.DrawSeeds(plot);
    // A ripe crop is harvested in Raise mode too, before its land can be raised.
    if (growupseed) return operate(Op.COP_ReqRwd, { parm1 });
    if (this.#mode === Mode.Raise) return isMax(fieldlandindex) ? undefined : LayLandGrade.getMe().open(parm1);
    return isResting(plot) ? this.#hurry(plot) : this.DrawSeeds(plot);
  }
  /** Each ten minutes that are left cost the same, begun ones, too. */
  #hurry({ timeend, fieldindex: parm1 }: Plot) {
    // Both times are in seconds; the rest of the sum works in milliseconds.
    const left = (timeend - GlobalData.SvrSecs) * 1000;
    const rest = LT('剩余时间：#101407') + lengthText('[hh]:[mm]:[ss]', left);
    const price = GlobalID.given(globals.harvest);
    // Without a configured price he is only told how long the rest lasts.
    if (price === undefined) return FlowTextUtils.message(rest);
    // 25 minutes are 1,500,000 ms: floor(2.5) + 1 = 3 units.
    const cost = price * (Math.floor(left / UNIT) + 1);
    askCost(
      {
        desc: LT('是否花费#101405') + cost + LT('元宝') + LT('立即恢复地力？'),
        cost: { coinType: 2, cost },
        desc1: rest,
      },
      () => operate(Op.COP_ResetCD, { parm1 }),
    );
  }
  /** The seeds that this land takes, beside the field. */
  DrawSeeds({ fieldindex, fieldlandindex }: Plot) {
    const { boxSeed, boxLand, listSeed } = this.ui;
    const field = this.#fields[fieldindex - 1];
    const plans = this.#mode === Mode.Plan;
    // When planning, each seed appears in the quality this field has for it. Seeds without a row
    // are dropped.
    const seeds = (landAt(fieldlandindex)?.type ?? []).flatMap((id) => seedAt(+id, this.farm.quality(+id, plans ? fieldindex : 0)) ?? []);
    if (!field) return;
    listSeed.array = seeds.map((seed) => ({
      seed,
      gray: seed.reqQua > fieldlandindex || (seed.pre > 0 && !this.farm.isAct),
      // Grey seeds can be tapped as well; LaySetSeed then tells why they cannot be used.
      tap: () => {
        boxSeed.visible = false;
        LaySetSeed.getMe().open({ plot: fieldindex, seed: seed.id, plans });
      },
    }));
    // Centred on the field but kept within the land. With field x 500 and width 200, a box of 400
    // on land of 700 would start at 400 and is held at 300.
    boxSeed.x = Math.min(Math.max(0, field.x + (field.width - boxSeed.width) / 2), boxLand.width - boxSeed.width);
    boxSeed.y = field.y + 40;
    boxSeed.visible = true;
  }

  QueryOneKey() {
    // Field numbers are sent, not places in the array. An empty list is never sent; he gets a
    // message instead.
    const parm4 = this.farm.plots.filter(({ lock, growupseed }) => !lock && growupseed).map(({ fieldindex }) => fieldindex);
    if (parm4.length) operate(Op.COP_ReqGetAll, { parm4 });
    else FlowTextUtils.messageLocal('没有可收获的作物');
  }
  #all(plans: boolean) {
    if (!mayEnter(FunctionID.FID_Nongchangquanzhong)) return;
    // The button shows in Plan mode only, but the card may have run out since the last draw.
    if (plans && !this.farm.isAct) FlowTextUtils.messageLocal('激活农场卡后可使用一键预种');
    else LayOneKeyPlant.getMe().open({ plans });
  }
}
