// The home screen.
import { TplBtnPos } from '#gen/tables';
import { zhujiemian1UI } from '#gen/ui';
import {
  Button,
  ButtonIdDefine,
  CRedDot,
  clock,
  FunctionID,
  GameArguments,
  GlobalData,
  GlobalRef,
  LT,
  type Node,
  once,
  openEntry,
  PlatformInterface,
  raise,
  rows,
} from '#kit';
import { BindSomeFunc, ChkCanPlayFunVis } from './buildings.ts';
import { bookLevel } from './ChallengeReminder.ts';
import { City } from './City.ts';
import { Floating } from './Floating.ts';
import { Fold } from './Fold.ts';
import { HomeHints } from './HomeHints.ts';
import { Icons, type Sender } from './Icons.ts';

/** What the button of the events stands for while they are folded away. */
const m_RedDotPool = [
  'imgTipWeafare',
  'imgTipAllGift',
  'imgTipFund',
  'imgTipLimit',
  'imgTipHitRwd',
  'imgTipMerge',
  'imgTipSuperReturn',
  'imgTipGrowUp',
  'imgTipLogin',
  'imgTipOffer',
  'imgTipSeven',
  'imgTipNewRank',
] as const;
/** The same for the menus in the corner. */
const m_BoxTip = ['imgTipMail', 'imgTipFriend', 'imgTipRank', 'imgTipVideo', 'imgTipDailyTask'] as const;
const BELOW_ALL = -1000;
/** How far the icon boxes slide when they fold. */
const SLIDE = 200;
/** The cross on the fold button becomes a plus. */
const FOLDED_ANGLE = 45,
  TURN_MS = 200,
  FLIP_MS = 100;

/** The city that the player comes home to; around it, the entries of all that goes on. */
export class MgrActEntry extends HomeHints {
  static getMe = once(() => new MgrActEntry(zhujiemian1UI));
  override cfg = { fixUI: true };
  m_bGameEntered = false;
  readonly #icons = new Icons();
  #city: City | undefined;
  #corner: Fold | undefined;

  override on = this.msgs({
    LoadingStage1Comp: () => this.TurnOn(),
    '2.47': () => {
      if (!this.m_bGameEntered) GlobalRef.s_Sound?.ChkPlayVoic();
      this.m_bGameEntered = true;
      if (this.view) this.ui.boxTask.visible = true;
    },
    '28.29': () => this.#gateChanged(),
    UIE_ConInited: () => this.#gateChanged(),
    UIE_MainPLev: () => this.#gateChanged(),
    UIE_VipLevChange: () => this.#gateChanged(),
    canPayChange: () => this.CanPay(),
  });

  override InitLay() {
    super.InitLay();
    const { ui } = this,
      { m_Kefu, m_CanFenXiang } = PlatformInterface.getMe();
    for (const control of Object.values(ui)) if (control instanceof Button) control.tap = () => this.MClick(control);
    this.#city = new City(ui);
    BindSomeFunc(ui);
    this.SetBaseStyle();
    for (const row of rows(TplBtnPos)) this.#register(row);
    this.#foldMenus();
    new Floating(ui.btnQQHongbao, () => this.MClick(ui.btnQQHongbao));
    CRedDot.DBind(ui.btnQQHongbao, 'RedEm_R17');
    ui.imgAdChlgbook.tap = () => openEntry('imgAdChlgbook');
    ui.btnService.visible = m_Kefu;
    ui.boxTask.visible = this.m_bGameEntered;
    this.SetButtonStateMainLay(ButtonIdDefine.BID_FenXiang, m_CanFenXiang, {}); // a tap on it is not to open the home screen
    this.CanPay();
    this.#gateChanged();
    if (GlobalRef.s_MainTask?.TaskDone === false) GlobalRef.s_MainTask.TurnOn();
    GlobalRef.LayACPreview?.speOpen();
  }
  SetBaseStyle() {
    const { boxLT1, boxRT1 } = this.ui,
      columns = (length: number, num: number, dir: 0 | 1) => Array.from({ length }, () => ({ num, dir }));
    Object.assign(boxRT1, { SpaceX: 9, Cols: columns(7, 1, 0), changeHandler: this.OnActChanged });
    Object.assign(boxLT1, { SpaceX: 6, SpaceY: 18, Cols: columns(7, 6, 1), changeHandler: this.OnActChanged });
  }
  override Opened() {
    if (this.view) this.view.zOrder = BELOW_ALL;
  }
  override TweenOverOp() {
    raise('HomeReady');
  }
  MClick({ name, label }: Button) {
    openEntry(name, label);
  }

  /** Shows an icon while anybody wants it. */
  SetButtonStateMainLay(id: number, show: boolean, caller: Sender) {
    this.#icons.request(id, show, caller);
  }
  UpdateBox() {
    this.#icons.update();
  }
  /** Brings a part of the city to the middle. */
  ChkTween2(target: Node) {
    this.#city?.centre(target);
  }
  /** Whether the menus in the corner are unfolded. */
  get m_BoxVis() {
    return !this.#corner?.folded;
  }
  CanPay() {
    this.#icons.canPay = GameArguments.args.recharge === 'true' && PlatformInterface.getMe().m_SupportRecharge;
    this.UpdateBox();
  }
  override ChkBtnVis() {
    if (!this.view) return;
    this.ui.btnSysGuide.visible = GlobalRef.s_FOpen?.FunOK(FunctionID.FID_ShouCe) ?? false;
    this.ui.imgAdChlgbook.visible = this.reminder.rewards.length > 0 && GlobalData.MyLev() >= bookLevel();
    this.SyncTreaVis();
  }
  /** The treasure box is there while a video is left that opens it. */
  SyncTreaVis() {
    this.ui.btnTreaAD.visible = this.ADCntOK && GlobalRef.MgrLayADPrize !== undefined;
  }
  /** Without icons there is nothing to fold away. */
  OnActChanged = () => {
    const { btnActPanel, boxLT1, boxRT1 } = this.ui;
    btnActPanel.visible = boxLT1.children.length + boxRT1.children.length > 0;
  };
  /** The button of the events turns over like a card. */
  OnMouseUpAct() {
    const { btnActPanel } = this.ui,
      back = () => clock.tween<Node>(btnActPanel, { scaleX: 1, scaleY: 1 }, FLIP_MS);
    clock.tween<Node>(btnActPanel, { scaleX: 0 }, FLIP_MS, { done: back });
  }

  #register(row: TplBtnPos) {
    const { ui } = this,
      part: unknown = Reflect.get(ui, row.name),
      box = { 1: ui.boxLT1, 2: ui.boxRT1 }[row.type];
    if (!part) throw new Error(`notfind uicomp : ${row.name}${LT(101451)}`);
    if (box && part instanceof Button) this.#icons.InitSprites(row, part, box);
  }
  #foldMenus() {
    const { ui } = this,
      { btnExpend, boxLDH, boxLDV } = ui,
      corner = new Fold(
        [
          { node: boxLDH, x: btnExpend.x - boxLDH.x },
          { node: boxLDV, y: boxLDV.height / 2 },
        ],
        ui.boxTip,
        m_BoxTip.map((name) => ui[name]),
      ),
      events = new Fold(
        [
          { node: ui.boxRT1, x: -SLIDE },
          { node: ui.boxLT1, y: -SLIDE },
        ],
        ui.boxTipAct,
        m_RedDotPool.map((name) => ui[name]),
      );
    this.#corner = corner;
    btnExpend.tap = () => {
      corner.toggle();
      clock.tween<Node>(btnExpend, { rotation: this.m_BoxVis ? 0 : FOLDED_ANGLE, scaleX: 1, scaleY: 1 }, TURN_MS);
      GlobalRef.BubbleShouce?.Vis(this.m_BoxVis);
    };
    ui.btnActPanel.tap = () => {
      events.toggle();
      this.OnMouseUpAct();
    };
    this.OnActChanged();
  }
  /** The player's level, his rank or the day has changed. */
  #gateChanged() {
    this.UpdateBox();
    this.ChkBtnVis();
    if (this.view) ChkCanPlayFunVis(this.ui);
  }
}
