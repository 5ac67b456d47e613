// The home screen.
import { TplBtnPos } from '#gen/tables';
import { zhujiemian1UI } from '#gen/ui';
import {
  Button,
  ButtonIdDefine,
  CRedDot,
  clock,
  GlobalRef,
  GResPath,
  LT,
  MgrCmn,
  type Node,
  once,
  openEntry,
  PlatformInterface,
  raise,
  row,
  rows,
} from '#kit';
import { bindBuildings, showBuildings } from './buildings.ts';
import { City } from './City.ts';
import { Fold } from './Fold.ts';
import { Icons, timeBelow } from './Icons.ts';
import { CHALLENGE_BOOK, Reminder } from './Reminder.ts';

/** Labels that tell how long events last, by the number under which their features know them. */
const END_TIMES = [
  'labZhuwangTime',
  'labFateTime',
  'labGodStoneTime',
  'labWishTime',
  'labYBTime',
  'labMoJinTime',
  'labQiankunTime',
  'labKOITime',
  'labHefuTime',
] as const;
/** What the button of the events stands for while they are folded away. */
const EVENT_DOTS = [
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
/** Rewarded films that a player may watch in a day. */
const FILMS = 5;

/** The city that the player comes home to; around it, the entries of all that goes on. */
export class MgrActEntry extends MgrCmn<zhujiemian1UI> {
  static getMe = once(() => new MgrActEntry(zhujiemian1UI));
  override cfg = { fixUI: true };
  readonly icons = new Icons();
  readonly reminder = new Reminder();
  #city: City | undefined;
  #entered = false;
  /** What features told before there was a screen. */
  #times = new Map<number, string>();
  #loginDay: { icon: string; index: number } | undefined;
  #films = 0;

  override on = this.msgs({
    LoadingStage1Comp: () => this.TurnOn(),
    '2.47': () => {
      if (!this.#entered) GlobalRef.s_Sound?.ChkPlayVoic();
      this.#entered = true;
      if (this.view) this.ui.boxTask.visible = true;
    },
    '9.36': (b) => this.reminder.update(b),
    UIE_PLevChanged: ({ curLv }) => {
      if (curLv === row(TplBtnPos, CHALLENGE_BOOK)?.level) this.later(() => GlobalRef.HdRemindTips?.open(true));
    },
    '28.115': ({ nVal }) => {
      this.#films = nVal;
    },
    '28.29': () => this.#buildings(),
    UIE_ConInited: () => this.#buildings(),
    UIE_MainPLev: () => {
      this.icons.update();
      this.#buildings();
    },
    UIE_VipLevChange: () => this.icons.update(),
  });

  override InitLay() {
    const { ui } = this,
      { m_Kefu, m_CanFenXiang } = PlatformInterface.getMe();
    this.#city = new City(ui);
    bindBuildings(ui);
    for (const control of Object.values(ui)) if (control instanceof Button) control.tap = () => openEntry(control.name, control.label);
    ui.imgAdChlgbook.tap = () => openEntry('imgAdChlgbook');
    for (const row of rows(TplBtnPos)) this.#icon(row);
    for (const label of [...END_TIMES.map((name) => ui[name]), ui.labTimeChlgBook, ui.labTimeChlgBook2, ui.labTLuckBox]) timeBelow(label);
    for (const [index, text] of this.#times) this.SetTimeEnd(index, text);

    const corner = new Fold(
      [
        { node: ui.boxLDH, x: ui.btnExpend.x - ui.boxLDH.x },
        { node: ui.boxLDV, y: ui.btnExpend.y - ui.boxLDV.y },
      ],
      ui.boxTip,
      [ui.imgTipMail, ui.imgTipFriend, ui.imgTipRank, ui.imgTipVideo, ui.imgTipDailyTask],
      (folded) => void clock.tween<Node>(ui.btnExpend, { rotation: folded ? 180 : 0 }, 200),
    );
    ui.btnExpend.tap = () => corner.toggle();
    const events = new Fold(
      [
        { node: ui.boxRT1, x: -200 },
        { node: ui.boxLT1, y: -200 },
      ],
      ui.boxTipAct,
      EVENT_DOTS.map((name) => ui[name]),
    );
    ui.btnActPanel.tap = () => events.toggle();
    CRedDot.DBind(ui.imgTipMail, 'RedEm_Youjian5', ui.labMail);

    Object.assign(ui.boxRT1, { SpaceX: 6, Cols: Array.from({ length: 7 }, () => ({ num: 1, dir: 0 })) });
    Object.assign(ui.boxLT1, { SpaceX: 10, SpaceY: 22, Cols: Array.from({ length: 5 }, () => ({ num: 6, dir: 1 })) });
    ui.boxTask.visible = this.#entered;
    ui.btnService.visible = m_Kefu;
    this.homeBtn(ButtonIdDefine.BID_FenXiang, m_CanFenXiang);
    this.icons.update();
    this.#buildings();
    this.#wearLoginDay();
  }
  override Opened() {
    if (this.view) this.view.zOrder = -1000;
  }
  override TweenOverOp() {
    raise('HomeReady');
  }
  #icon(row: TplBtnPos) {
    const { ui } = this,
      button = ui[row.name as keyof zhujiemian1UI],
      box = { 1: ui.boxLT1, 2: ui.boxRT1 }[row.type];
    if (!(button instanceof Button)) throw new Error(`notfind uicomp : ${row.name}${LT(101451)}`);
    if (box) this.icons.register(row, button, box);
  }
  #buildings() {
    if (this.view) showBuildings(this.ui);
  }

  /** Shows an icon while anybody wants it. */
  SetButtonStateMainLay(id: number, show: boolean, caller: object) {
    this.icons.ask(id, show, caller);
  }
  /** Brings a part of the city to the middle. */
  ChkTween2(target: Node) {
    this.#city?.lookAt(target);
  }
  /** Writes how long an event lasts below its icon. */
  SetTimeEnd(index: number, text: string) {
    const name = END_TIMES[index];
    this.#times.set(index, text);
    if (name && this.view) Object.assign(this.ui[name], { text, visible: text !== '' });
  }
  /** The button of the login rewards wears the picture of the day. */
  SetLogonIcon(day: { icon: string; index: number }) {
    if (this.#loginDay?.index === day.index) return;
    this.#loginDay = day;
    this.#wearLoginDay();
  }
  #wearLoginDay() {
    const icon = this.#loginDay?.icon;
    if (icon && icon !== '0' && this.view) this.ui.btnAddLog.skin = GResPath('uiAtlasClip', 'zhujieperson', icon);
  }
  UpdateTipMail(count: number, show: boolean) {
    CRedDot.STip(this, 'RedEm_Youjian5', show, String(count));
  }
  /** Whether another rewarded film may be watched today. */
  get ADCntOK() {
    return this.#films < FILMS;
  }

  /** Whether the challenge book may remind of itself, and with which picture. */
  Flag() {
    return this.reminder.flag;
  }
  checkFlag(on: boolean) {
    this.reminder.wanted = on;
  }
  checkFg(on: boolean) {
    this.reminder.wanted = on;
  }
  getimg() {
    return this.reminder.picture;
  }
}
