// What lies above the idle battle: the stage's name, the next prizes, and ways to what the player does meanwhile.
import { TblItem } from '#gen/tables';
import { shijietipUI, zhandou5UI } from '#gen/ui';
import {
  ClockStr,
  Cmd,
  type CmdIn,
  CommonColor,
  CRedDot,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  InsMapType,
  isUnlocked,
  MapSwitchUtils,
  MgrCmn,
  once,
  PlatformInterface,
  type RedType,
  ResUtils,
  row,
  ShowCoinStr,
  send,
  sendOnce,
  set,
  showPicture,
  TipsCmn,
  type Words,
} from '#kit';
import { Hunt } from './Hunt.ts';
import { MgrZZReward } from './MgrZZReward.ts';
import { drawPrize, flyToBag, offeredPrize, showPrize } from './NoobPrize.ts';
import { Ask } from './rules.ts';

/** Functions that open as the player rises. */
const FARM = 77;
const TASK_MAP = 124;
const BELIEF = 127;
const EVENTS = 147;
/** Setting: beyond this stage the free hero waits. */
const FREE_STAGE = 837;
/** Setting: who he is. */
const FREE_HERO = 838;
const FREE_EFFECT = '11215';
const SHOP = 7;
const ALL_GOODS = -1;
/** The widest that the words of what strengthens the player get. */
const MOST = 280;
/** The ring of energy begins at its foot. */
const RING_FROM = 90;
/** The prize claims the dot of the battle button apart from all others. */
const PRIZE_DOT = {};

export class MgrGuaJiAbove extends MgrCmn<zhandou5UI> {
  static getMe = once(() => new MgrGuaJiAbove(zhandou5UI));
  override cfg = { fixUI: true };
  /** Number of the world's events that are announced. */
  showNoticeEvntBtn = 0;
  /** The free hero was claimed. */
  _freeCard = false;
  /** How much energy there is for orders, from 0 to 1. */
  m_Eng = 0;
  /** The reward for time online that a tap claims; -1 while the player waits for it. */
  ReqIndex = -1;
  readonly Onlinetimer = this.clock('LabTime', ClockStr, (left) => this.time4Reset(left));
  readonly #hunt = Hunt.getMe();
  #buff: { icon: string; words: Words; ends: number } | undefined;
  readonly #buffTimer = this.clock('labBuffTime', { steps: [[0, '[hh]:[mm]:[ss]#102050', CommonColor.CC_Lv]] }, (left) => {
    this.ui.boxBuff.visible = left > 0;
  });

  override on = this.msgs({
    '7.16': () => {
      this.#call();
      this.Redraw();
    },
    UChengJiuInfo: () => this.later(this.#call), // once its pages have heard it
    '7.15': (ret) => this.#prizeClaimed(ret),
    '2.161': ({ prizegift }) => {
      this._freeCard = prizegift;
      this.Redraw();
    },
    '2.6:2.162': ({ dwRet }) => dwRet || this.#heroClaimed(),
    '31.193': ({ base }) => {
      this.showNoticeEvntBtn = base.length;
      this.Redraw();
    },
    UIE_PLevChanged: () => this.later(this.#redraw), // when the functions of the new level are open
  });
  override tap = this.taps({
    btnStageRwd: () => MgrZZReward.getMe().TurnOn(),
    btnNoobRwdGet: () => sendOnce(Cmd.campaign, { opttype: Ask.AOT_NEWPLAYERPRIZE, param: offeredPrize()?.tpl.id ?? 0 }),
    btnFarm: () => GlobalRef.s_Garden.TurnOn(),
    BtnEvent: () => GlobalRef.p_NoticeEvent.TurnOn(),
    btnOrder: () => GlobalRef.s_RandYuanZheng.TurnOn(),
    btnDailyTask: () => GlobalRef.s_DayTask.TurnOn(),
    btnTaskMap: () => GlobalRef.s_taskMap.TurnOn(),
    BtnBelief: () => GlobalRef.f_Belief.TurnOn(),
    btnLevWorld: () => WLevTip.getMe().open({ lev: GlobalData.WorldLevel }),
    btnXGShop: () => {
      this.dot(false, 'RedEm_XGSHOP_YZ');
      GlobalRef.s_XGShop.openType(SHOP, ALL_GOODS, this.#hunt.info);
    },
    btnGiftAst: () => sendOnce(Cmd.claimFreeHero, { querygot: true }),
    BtnOnlineRwd: () => (this.ReqIndex < 0 ? GlobalRef.p_OnlineRwd.TurnOn() : sendOnce(Cmd.claimOnlineTime, { prizeindex: this.ReqIndex })),
  });

  get Lay() {
    return this.view?.ui;
  }
  /** Whether the task map has taken the place of the prizes. */
  get tmOk() {
    return !offeredPrize() && isUnlocked(TASK_MAP) && PlatformInterface.getMe().canPay();
  }
  SetFunVis(type: RedType, on: boolean) {
    this.dot(on, type);
  }
  set OrderEnergy(part: number) {
    this.m_Eng = part;
    if (!this.view) return;
    const ring = this.ui.imgOrderTime;
    const radius = ring.width / 2;
    ring.visible = part > 0;
    ring.mask = { shapes: [{ pie: { x: radius, y: ring.height / 2, radius, from: RING_FROM, to: RING_FROM + 360 * part } }] };
  }

  /** Something strengthens the player for a while. */
  ShowBuff(icon: string, words: Words, ends: number) {
    this.#buff = { icon, words, ends };
    if (this.isOpen) this.#drawBuff();
  }
  #drawBuff() {
    const { icon = '', words = '', ends = 0 } = this.#buff ?? {};
    const { boxBuff, imgBuff, htmlBuff, labBuffTime } = this.ui;
    imgBuff.skin = icon;
    set(htmlBuff, { html: html`${words}`, width: MOST }); // to be measured
    htmlBuff.width = htmlBuff.textWidth + 4;
    labBuffTime.x = htmlBuff.x + htmlBuff.width + 8;
    boxBuff.width = labBuffTime.x + labBuffTime.width;
    this.#buffTimer.runTo(ends);
  }

  override InitLay() {
    const { ui } = this;
    for (const shown of [ui.labCount, ui.labNum, ui.labEnergy, ui.btnNoobRwdGet]) shown.visible = true;
    CRedDot.DBind(ui.btnStageRwd, 'RedEm_CJ1');
    CRedDot.DBind(ui.imgTipOrder, 'RedEm_Dingdan2', ui.labEnergy);
    ResUtils.playSkEffect(ui.btnGiftAst, FREE_EFFECT, 'animation', true);
    this.OrderEnergy = this.m_Eng;
  }
  override Opened() {
    this.ui.boxStageNoob.visible = MapSwitchUtils.isInAct(InsMapType.IMT_GuaJi);
    send(Cmd.globalEvents);
    this.DrawOnlineRwd();
    this.#drawBuff();
  }
  #redraw = () => this.Redraw();
  /** The prize calls from home, and so does the task map once it has taken its place. */
  #call = () => {
    const waits = this.tmOk ? CRedDot.tipType('RedEm_TaskMapMain') : offeredPrize()?.can === true;
    CRedDot.STip(PRIZE_DOT, 'RedEm_CJ3', waits);
  };
  override DrawUI() {
    const { ui } = this;
    const { stage, stageTpl, passed } = this.#hunt;
    ui.labStageIndex.text = stageTpl?.chapterName ?? '';
    ui.labStageName.text = stageTpl?.insName ?? '';
    drawPrize(ui);
    ui.btnTaskMap.visible = this.tmOk;
    ui.btnGiftAst.visible = !this._freeCard;
    ui.imgTipAst.visible = stage > GlobalID.getVal(FREE_STAGE);
    this.CheckIfOpen();
    this.dot(GlobalRef.s_XGShop.chkGoods(SHOP, passed), 'RedEm_XGSHOP_YZ');
  }
  /** Buttons that hide leave no gap. */
  CheckIfOpen() {
    const { btnFarm, BtnEvent, BtnBelief } = this.ui;
    btnFarm.visible = isUnlocked(FARM);
    BtnEvent.visible = isUnlocked(EVENTS) && this.showNoticeEvntBtn > 0;
    BtnBelief.visible = isUnlocked(BELIEF);
  }

  /** The first reward for time online that is not taken: to claim, or with the time until then. */
  DrawOnlineRwd() {
    if (!this.isOpen) return;
    const { ui } = this;
    const online = GlobalRef.p_OnlineRwd;
    const next = online.nextReward;
    const reward = next?.rwd[0];
    this.Onlinetimer.stop();
    ui.BtnOnlineRwd.visible = next !== undefined;
    if (!next) return;
    const left = next.time * 1000 - online.OnlineTimeMS();
    this.ReqIndex = left > 0 ? -1 : next.index;
    ui.LabTime.visible = left > 0;
    ui.TipOnline.visible = ui.imgklq.visible = left <= 0;
    showPicture(ui.ImgIcon, reward && row(TblItem, reward.id)?.icon);
    ui.labNum.text = reward && reward.cnt > 1 ? ShowCoinStr(reward.cnt) : '';
    if (left > 0) this.Onlinetimer.run(left);
  }
  time4Reset(left: number) {
    if (left <= 0) this.later(this.#drawOnline);
  }
  #drawOnline = () => this.DrawOnlineRwd();

  #prizeClaimed({ thecode, opttype, items }: CmdIn['7.15']) {
    if (thecode || opttype !== Ask.AOT_NEWPLAYERPRIZE) return;
    if (this.view && this.isOpen) this.ending(flyToBag(items, this.ui.imgIcon, this.view));
    showPrize(items);
  }
  #heroClaimed() {
    const card = row(TblItem, { cardID: GlobalID.getVal(FREE_HERO) });
    this._freeCard = true;
    this.Redraw();
    if (card) showPrize([{ id: card.id, cnt: 1 }]);
  }
}

/** Tells how far the players of this server have come. */
export class WLevTip extends TipsCmn<shijietipUI, { lev: number }> {
  static getMe = once(() => new WLevTip(shijietipUI));
  override Draw({ lev }: { lev: number }) {
    this.ui.labWorldLev.text = String(lev);
  }
}
