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
  HOUR,
  Image,
  isUnlocked,
  LT,
  logger,
  type Node,
  once,
  openEntry,
  PlatformInterface,
  raise,
  rows,
  set,
} from '#kit';
import { bindBuildings, drawBuildings } from './buildings.ts';
import { bookLevel } from './ChallengeReminder.ts';
import { City } from './City.ts';
import { columns, Drawer, PER_ROW, SPACE } from './Drawer.ts';
import { Floating } from './Floating.ts';
import { Fold } from './Fold.ts';
import { HomeHints } from './HomeHints.ts';
import { Icons, type Sender } from './Icons.ts';
import { News } from './News.ts';

const ROWS = columns(PER_ROW, 99, 0);
const BELOW_ALL = -1000;
/** The cross on the fold button becomes a plus. */
const FOLDED_ANGLE = 45;
const TURN_MS = 200;

/** The city that the player comes home to; around it, the entries of all that goes on. */
export class MgrActEntry extends HomeHints {
  static getMe = once(() => new MgrActEntry(zhujiemian1UI));
  override cfg = { fixUI: true };
  m_bGameEntered = false;
  readonly #icons = new Icons();
  #city: City | undefined;
  /** It would lie on the fighters. */
  #gift: Floating | undefined;
  #corner: Fold | undefined;
  #drawer: Drawer | undefined;
  readonly #news = new News(() => this.m_bGameEntered);
  /** Since when the heroes had fought by themselves when he was last told of what they bring in. */
  #toldOf = 0;

  override on = this.msgs({
    LoadingStage1Comp: () => this.TurnOn(),
    '2.47': () => {
      if (!this.m_bGameEntered) GlobalRef.s_Sound.ChkPlayVoic();
      this.m_bGameEntered = true;
      if (this.view) this.#showPlayer();
      this.#news.add('chest', this.#tellChest);
    },
    '28.29': () => {
      this.m_TAdCnt = 0;
      this.#gateChanged();
    },
    UIE_ConInited: () => this.#gateChanged(),
    UIE_MainPLev: () => this.#gateChanged(),
    UIE_VipLevChange: () => this.#gateChanged(),
    canPayChange: () => this.CanPay(),
    UIE_MapChanged: () => this.#gift?.hide(GlobalRef.s_HandleFight.CurFightLay !== undefined),
  });

  override InitLay() {
    super.InitLay();
    const { ui } = this;
    const { m_Kefu, m_CanFenXiang } = PlatformInterface.getMe();
    for (const control of Object.values(ui)) if (control instanceof Button) control.tap = () => this.MClick(control);
    this.#city = new City(ui);
    bindBuildings(ui);
    this.SetBaseStyle();
    for (const row of rows(TplBtnPos)) this.#register(row);
    this.#foldMenus();
    this.#gift = new Floating(ui.btnQQHongbao, () => this.MClick(ui.btnQQHongbao));
    CRedDot.DBind(ui.btnQQHongbao, 'RedEm_R17');
    ui.imgAdChlgbook.tap = () => openEntry('imgAdChlgbook');
    ui.btnService.visible = m_Kefu;
    this.#showPlayer();
    this.SetButtonStateMainLay(ButtonIdDefine.BID_FenXiang, m_CanFenXiang, {}); // a tap on it is not to open the home screen
    this.CanPay();
    this.#gateChanged();
    if (GlobalRef.s_MainTask.TaskDone === false) GlobalRef.s_MainTask.TurnOn();
    GlobalRef.LayACPreview.speOpen();
  }
  /** Before the game server has told all of him there is nobody to show, nor what he may open. */
  #showPlayer() {
    const { head, boxTask, boxLT1, boxRT1, imgActs } = this.ui;
    for (const part of [head, boxTask, boxLT1, boxRT1]) part.visible = this.m_bGameEntered;
    imgActs.alpha = Number(this.m_bGameEntered); // whether it is seen tells how many icons there are
  }
  SetBaseStyle() {
    set(this.ui.boxRT1, { ...SPACE, Cols: ROWS });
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
    this.ui.btnSysGuide.visible = isUnlocked(FunctionID.FID_ShouCe);
    this.ui.imgAdChlgbook.visible = GlobalRef.s_FightBook.next !== undefined && GlobalData.MyLev() >= bookLevel();
    this.SyncTreaVis();
  }
  /** The treasure box is there while the channel has a video that opens it, or a stage has brought what lies beside it. */
  SyncTreaVis() {
    const { MgrLayADPrize } = GlobalRef;
    this.ui.btnTreaAD.visible = PlatformInterface.getMe().CanShowAD && MgrLayADPrize !== undefined && (this.ADCntOK || MgrLayADPrize.open);
  }
  get drawerOpen() {
    return this.#drawer?.open === true;
  }
  get skyTaken() {
    return this.#drawer?.skyTaken ?? 0;
  }
  /** Whoever comes back is told once what waits for him in the field, when that is worth the way. */
  #tellChest = () => {
    const { Hunt: hunt, s_FunEntry: bar, SysTipBubble } = GlobalRef;
    const since = hunt.info?.starttick ?? 0;
    if (!this.view || !bar.view || since === this.#toldOf || hunt.elapsed < hunt.maxHuntT / 2) return;
    this.#toldOf = since;
    const full = hunt.elapsed >= hunt.maxHuntT;
    const words = full ? '挂机收益已满' : `已挂机${Math.floor(hunt.elapsed / 1000 / HOUR)}小时`;
    SysTipBubble.tip(this.view, bar.ui.btnAutoHuting, words); // it goes with the city
  };

  /** A table may call a control otherwise: its number tells which it is. What this screen does not have is passed over. */
  #register(row: TplBtnPos) {
    const { ui } = this;
    const part = Reflect.get(ui, row.name) ?? Object.values(ui).find((control) => Reflect.get(control, 'icon') === row.id);
    const box = { 1: ui.boxLT1, 2: ui.boxRT1 }[row.type];
    if (!part) return logger.warn(`notfind uicomp : ${row.name}${LT('不存在，请检查主界面图标表')}`);
    if (box && part instanceof Button) this.#icons.InitSprites(row, part, box);
  }
  #foldMenus() {
    const { ui } = this;
    const { btnExpend, boxLDH, boxLDV } = ui;
    const corner = new Fold(
      [
        { node: boxLDH, x: btnExpend.x - boxLDH.x },
        { node: boxLDV, y: boxLDV.height / 2 },
      ],
      ui.boxTip,
    );
    const drawer = new Drawer(this.view!, ui, this.#news);
    this.#corner = corner;
    this.#drawer = drawer;
    btnExpend.tap = () => {
      corner.toggle();
      clock.tween<Node>(btnExpend, { rotation: this.m_BoxVis ? 0 : FOLDED_ANGLE, scaleX: 1, scaleY: 1 }, TURN_MS);
      GlobalRef.BubbleShouce.Vis(this.m_BoxVis);
    };
    for (const dot of Object.values(ui))
      if (dot instanceof Image)
        dot.on('visible', () => {
          corner.sum();
          drawer.sum();
        });
  }
  /** The player's level, his rank or the day has changed. */
  #gateChanged() {
    this.UpdateBox();
    this.ChkBtnVis();
    if (this.view) drawBuildings(this.ui);
  }
}
