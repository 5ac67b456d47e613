// The escort: the player sends one cart at a time along a road on which others rob it, and he theirs.
import { globals } from '#gen/globals';
import type { Id, pbEscortBuff, pbEscortRecInfo, pbEscortSimpleInfo } from '#gen/net';
import { TblEscort, TplEscortBuff } from '#gen/tables';
import { junxuUI } from '#gen/ui';
import {
  atSecond,
  BlingForYY,
  type Box,
  type CmdIn,
  CommonColor,
  cell,
  clock,
  countStanding,
  DAY,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  HOUR,
  html,
  InsMapType,
  LT,
  lacks,
  MgrCmn,
  type Node,
  once,
  paying,
  ResTypeEm,
  ResUtils,
  row,
  rows,
  set,
  showPicture,
  sorted,
  stage,
  TipBox,
  type Touch,
  unSrvName,
} from '#kit';
import { OWN_NAME } from '../land.ts';
import { goods, type Happened, Report, who } from '../Report.ts';
import { Ask, Buff, escort, limitedTime, OWN_CART, qualityMark, TOP } from './Escort.ts';
import { ManagerEscortClanHelp } from './ManagerEscortClanHelp.ts';
import { ManagerEscortDetai } from './ManagerEscortDetai.ts';
import { ManagerEscortMenu } from './ManagerEscortMenu.ts';
import { TipHuSongBuf } from './TipHuSongBuf.ts';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
/** Seconds before its arrival, a cart leaves the road. */
const ARRIVES = 60;
/** Seconds until other carts are seen; fewer while anything is in force. */
const LOOK = 180;
const LOOK_OFTEN = 60;
/** The limited time is announced so many seconds before. */
const AHEAD = 600;
const FOLD = 300;
const PULSE = 1500;
const BLINKS = 60;
/** Milliseconds until the player has seen that other carts have come. */
const SEEN = 400;
const EDGE = 8;
const { CC_Lv: ON, CC_Huang: OFF } = CommonColor;
/** The effect of a cart of the lowest quality; the others follow. */
const CART = 11134;
/** The mark of one that was robbed once; twice is the next. */
const ROBBED = 11159;

/**
 * What the server tells is stored in escort(), and the screen is then drawn from there. A list of
 * carts is also dealt to the seven places of the road before the drawing. Taps send requests whose
 * answers come back as 31.119, and after a start, a hurry or a claim the carts are asked for once
 * more.
 */
export class MgrJunXu extends MgrCmn<junxuUI> {
  static getMe = once(() => new MgrJunXu(junxuUI));
  override fun = FunctionID.FID_Junxu;
  /** Whose cart is where on the road. */
  #road: readonly (Id | undefined)[] = [];
  /**
   * With this start value the time since the last deal is infinite, so look() swallows no tap
   * before there has been one.
   */
  #dealt = Number.NEGATIVE_INFINITY;
  #folded = false;
  readonly #field = once(
    () =>
      new FProcMgr(InsMapType.IMT_JunXuHuSong, {
        back: () => this,
        over: ({ win, ins }) => {
          // The spoils are those of the cart whose details were opened last, since robbing starts
          // from there.
          if (win) GlobalRef.LayJieSuan2.OpenLay({ rwds: escort().lootOf(escort().tpl) }, InsMapType.IMT_JunXuHuSong, false, ins.id);
          else GlobalRef.LayFightFail.OpenLay(InsMapType.IMT_JunXuHuSong, ins.id);
        },
      }),
  );
  /**
   * At zero the carts are asked for and the screen is drawn at once; DrawUI then finds the journey
   * over and turns the button into the one that claims.
   */
  readonly #arrival = this.clock('LabBuffTime', { steps: [[0, '[hh]:[mm]:[ss]#101881']] }, (left) => {
    if (left > 0) return;
    escort().ask(Ask.carts); // somebody may have robbed it on its last stretch
    this.Redraw();
  });
  override endsWithDay = true;
  override on = this.msgs({
    '31.119': (told) => this.#answered(told),
    '31.120': ({ infos }) => this.#syncCars(infos),
    '31.121': ({ detailInfo }) => this.#syncDetail(detailInfo),
    '31.122': (info) => {
      escort().info = info;
      this.#changed();
    },
    '31.125': () => this.dot(true, 'RedEm_EscortLog'),
    '31.126': ({ recinfos }) => void (this.isOpen && Report.getMe().open('护送战报', recinfos.map(lineOf))),
    '31.127': ({ buffinfos }) => this.#syncBuffs(buffinfos),
    '2.47': () => this.#announce(),
  });
  override tap = this.taps({
    btnRefresh: () => this.#refresh(globals.escortRefresh),
    btnLuck: () => {
      const price = GlobalID.getVal(globals.escortBest);
      TipBox.STip(html`${LT('是否花费#100853')}${price}${LT('元宝')}${LT('直接刷新到最高品质？')}`, () =>
        this.#refresh(globals.escortBest, 1),
      );
    },
    btnQuicken: () => this.#hurry(),
    // One button for two things. While a cart travels DrawUI disables it, so a cart that is still
    // known here has arrived and can be claimed; without one the choice of a guard opens.
    btnEscort: () => (escort().info?.curescortqua ? escort().ask(Ask.claim) : ManagerEscortClanHelp.getMe().TurnOn()),
    btnRefreshEscort: () => escort().ask(Ask.carts),
    btnEscortMenu: () => ManagerEscortMenu.getMe().TurnOn(),
    btnReport: () => {
      this.dot(false, 'RedEm_EscortLog');
      escort().ask(Ask.records);
    },
    btnTween: () => this.#fold(!this.#folded),
  });

  override MgrInit() {
    this.#field(); // it is there before the first record
    countStanding(() => String(escort().info?.curescortqua));
  }
  override detour = () => this.#field().OpenByFighting();
  override ChkRD() {
    this.dot(escort().left > 0, 'CS_ESCORT');
  }

  // what the server tells

  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  #syncCars(infos: readonly pbEscortSimpleInfo[]) {
    // The order matters: #deal() reads the carts that see() stores, and the drawing reads the
    // places that #deal() gives out.
    escort().see(infos);
    this.#deal();
    this.Redraw();
    ManagerEscortMenu.getMe().Redraw();
  }
  #syncDetail(detail: CmdIn['31.121']['detailInfo']) {
    // An answer that comes after the window was closed must not open the details over something
    // else.
    if (!detail || !this.isOpen) return;
    if (detail.quality) return ManagerEscortDetai.getMe().open(detail);
    // A quality of 0 means that the cart is gone. Once it is out of the map its place on the road
    // is drawn empty, and the menu loses its line.
    escort().cars.delete(detail.playeronlyid);
    FlowTextUtils.messageLocal('该粮车已离开');
    this.Redraw();
    ManagerEscortMenu.getMe().Redraw();
  }
  #syncBuffs(buffs: readonly pbEscortBuff[]) {
    // Stored first, because #announce() looks for the limited time among them.
    escort().buffs = buffs;
    this.#announce();
    this.Redraw();
    TipHuSongBuf.getMe().Redraw();
  }
  #answered({ opttype, errcode, fightresult, targetonlyid, param1 }: CmdIn['31.119']) {
    const { info } = escort();
    // A refused request changes nothing here.
    if (errcode) return;
    if (opttype === Ask.refresh && info) {
      info.currefreshqua = param1;
      return this.Redraw();
    }
    if (opttype === Ask.rob && fightresult) {
      this.#field().fight(fightresult);
      // The win is counted at once, so the number of robberies left is right before the server
      // sends its own.
      if (fightresult.win) escort().countRobbery(targetonlyid);
      return this.Redraw();
    }
    if (opttype === Ask.start) {
      // The cart must be noted before the list is asked for: see() adds it as long as the server's
      // list lacks it.
      escort().setOut();
      ManagerEscortClanHelp.getMe().TurnOff();
    }
    // The noted cart is forgotten, or see() would put it back on the road after it has arrived.
    if (opttype === Ask.hurry || opttype === Ask.claim) escort().arrive();
    if (opttype === Ask.start || opttype === Ask.hurry || opttype === Ask.claim) escort().ask(Ask.carts);
  }

  // the road

  /** The player's own cart is always seen, and some others, each time in other places. */
  #deal() {
    const { cars, own } = escort();
    // A cart in its last minute gets no place any more, though the menu still lists it.
    const onRoad = [...cars.values()].filter(({ escortendtick }) => escortendtick > GlobalData.SvrSecs + ARRIVES);
    // The player's own cart sorts to the front, the others follow by chance. Index 0 is therefore
    // his whenever his cart is on the road.
    const shown = sorted(
      onRoad,
      (car) => car !== own,
      () => Math.random(),
    );
    // The seven numbers are shuffled and used as indexes into the shown carts. With three carts
    // and places beginning 2, 0, 5, the first box gets the third cart, the second box the player's
    // own and the third none. Carts from the eighth on have no place this time.
    const places = sorted([0, 1, 2, 3, 4, 5, 6], () => Math.random());
    this.#road = places.map((place) => shown[place]?.playeronlyid);
    this.#dealt = clock.now;
    // The answer to the next look deals again and sets the next wait, so this goes on while the
    // window is open: after 180 seconds, or after 60 while a buff is shown.
    if (this.isOpen) this.untilClosed.once((escort().shownBuffs.length ? LOOK_OFTEN : LOOK) * SECOND, this.#lookAgain);
  }
  #lookAgain = () => escort().ask(Ask.carts);

  // what the player does

  /** Whoever was about to tap a cart as the places were dealt anew meant the one before. */
  look(cart: pbEscortSimpleInfo) {
    if (clock.now - this.#dealt < SEEN) return;
    // A refusal of 0 is kept by ?? and ends in silence, as neither branch below takes it.
    // Protection is looked at only when nothing else forbids the robbery.
    const refusal = escort().refusal(cart) ?? (cart.protectendtick > GlobalData.SvrSecs ? '该粮车处于保护中，无法掠夺' : undefined);
    if (refusal) FlowTextUtils.messageLocal(refusal);
    else if (refusal === undefined) escort().ask(Ask.detail, { targetonlyid: cart.playeronlyid });
  }
  /**
   * The price is the id of a global value, not an amount. The extra parameter goes along only when
   * it isn't 0, and the jump to the best quality sends 1.
   */
  #refresh(price: number, param2 = 0) {
    if (!lacks({ coinType: ResTypeEm.RTE_YB, cost: GlobalID.getVal(price) })) escort().ask(Ask.refresh, param2 ? { param2 } : {});
  }
  #hurry() {
    const price = GlobalID.getVal(globals.escortMinute);
    // A minute that has begun is paid in full: 61 seconds left make 2 minutes. The cost is fixed
    // as the question opens and doesn't fall while the player thinks about it.
    const minutes = Math.ceil(this.#arrival.left / MINUTE);
    const cost = price * minutes;
    TipBox.STip(
      html`${LT('立即完成护送，每分钟需')}${price}${LT('元宝')}${LT('。是否花费')}${cost}${LT('元宝')}，${minutes}${LT('分钟')}${LT('的路程立即走完？')}`,
      paying(cost, () => escort().ask(Ask.hurry)),
    );
  }
  #fold(folded: boolean) {
    const { boxEscort, btnTween, imgPreview } = this.ui;
    this.#folded = folded;
    imgPreview.visible = false;
    btnTween.label = folded ? '展开' : '收起';
    // Fading only makes the box transparent; without this it would still catch taps meant for the
    // road behind it.
    boxEscort.mouseEnabled = !folded;
    clock.tween<Box>(boxEscort, { alpha: folded ? 0 : 1 }, FOLD);
  }

  // the screen

  override InitLay() {
    const { btnRefresh, btnLuck, btnEscort } = this.ui;
    // Refreshing and starting are asked under this same name, so all three buttons are grey while
    // either is under way.
    greyWhileAsked(OWN_CART, btnRefresh, btnLuck, btnEscort);
    this.view?.on('tap', ({ target }: Touch) => {
      const { imgPreview, ListQuality } = this.ui;
      // A tap outside hides the preview. The list of qualities is excepted because its buttons
      // open the preview, and the same tap would close it again.
      if (target && !imgPreview.holds(target) && !ListQuality.holds(target)) imgPreview.visible = false;
    });
  }
  override Opened() {
    if (this.#folded) this.#fold(false);
    this.ui.imgPreview.visible = false;
    this.untilClosed.tween<Node>(this.ui.btnLuck, { scaleX: 0.9, scaleY: 0.9 }, PULSE, { endless: 'sway' });
    // Buffs run out without a message, so they are drawn again every second as long as any is
    // shown; this also lets the blinking start in time.
    this.untilClosed.loop(SECOND, () => this.ui.ListBuffs.array.length && this.#drawBuffs());
    escort().ask(Ask.carts);
  }
  /** A new day closes it while the player may be looking at a cart. */
  override Closed() {
    for (const side of [ManagerEscortMenu, ManagerEscortDetai, ManagerEscortClanHelp, TipHuSongBuf]) side.getMe().TurnOff();
  }
  get #carts() {
    const { boxCar0, boxCar1, boxCar2, boxCar3, boxCar4, boxCar5, boxCar6 } = this.ui;
    // The order counts: the position in this array is the index into #road.
    return [boxCar0, boxCar1, boxCar2, boxCar3, boxCar4, boxCar5, boxCar6];
  }
  #drawBuffs() {
    this.ui.ListBuffs.array = escort().shownBuffs;
  }
  override DrawUI() {
    const { ui } = this;
    const { info, quality, prize, left, cars } = escort();
    const { curescortqua = 0, curescortendtick = 0 } = info ?? {};
    // Less than a second left counts as arrived, so the claim is not held up by a fraction.
    const travels = curescortqua > 0 && curescortendtick - GlobalData.SvrSecs >= 1;
    for (const [n, box] of this.#carts.entries()) box.dataSource = cars.get(this.#road[n] ?? 0);
    this.#drawBuffs();
    this.#drawWindow();
    ui.ListQuality.array = rows(TblEscort).map((tpl) => ({ tpl, chosen: tpl.quality === quality }));
    ui.ListItem.array = prize;
    ui.BoxCost1.dataSource = { coinType: ResTypeEm.RTE_YB, cost: GlobalID.getVal(globals.escortRefresh) };
    ui.LabelCost.text = String(GlobalID.getVal(globals.escortBest));
    // An option whose price is not given is hidden altogether.
    const offered = (price: number) => GlobalID.given(price) !== undefined;
    ui.boxRefresh.visible = ui.btnRefresh.visible = offered(globals.escortRefresh);
    ui.boxLuck.visible = ui.btnLuck.visible = offered(globals.escortBest);
    ui.btnQuicken.visible = offered(globals.escortMinute);
    // The quality is fixed as soon as a cart is out, even one that has arrived and waits to be
    // claimed. At the top quality, or with no escort left today, refreshing would bring nothing.
    ui.btnRefresh.disabled = ui.btnLuck.disabled = curescortqua > 0 || quality === TOP || !left;
    ui.boxBuff.visible = travels;
    ui.boxLeft.visible = !travels;
    ui.LabSurPlus.text = String(left);
    // With no escort left today the button rests, unless an arrived cart still has its prize to
    // hand over: left 0 and curescortqua 3 keep it usable, and its label asks to claim.
    const rests = travels || (!left && !curescortqua);
    ui.btnEscort.disabled = rests;
    ui.btnEscort.label = LT(curescortqua ? '领取#100313' : left ? '护送' : '今日已结束');
    ui.imgTip.visible = !rests;
    if (travels) this.#arrival.runTo(curescortendtick);
    else this.#arrival.stop();
  }
  #drawWindow() {
    const { labTime1, labTime2, labTime3 } = this.ui;
    const { weekend, open } = limitedTime(GlobalData.SvrSecs);
    // At weekends the whole day counts, so the hours are shown as off then and the third label is
    // lit instead.
    labTime1.color = labTime2.color = open && !weekend ? ON : OFF;
    labTime3.color = weekend ? ON : OFF;
  }
  /** What a cart of some quality brings, above its button. */
  preview({ taskItem }: TblEscort, button: Node) {
    const { imgPreview, listShowItem: list } = this.ui;
    // There is one gap less than there are items: three cells of 80 with gaps of 10 take 3 * 90 -
    // 10 = 260.
    const all = taskItem.length * (list.cellWidth + list.spaceX) - list.spaceX;
    // More items than the stage can hold are left to scrolling, with the edge and the list's own
    // margin kept free on both sides.
    const width = Math.min(all, stage.width - 2 * EDGE - 2 * list.x);
    const [middle] = button.toStage(button.width / 2, 0);
    list.array = taskItem;
    list.width = width;
    list.scrollTo(0);
    imgPreview.width = width + 2 * list.x;
    // Centred above the button, but kept 8 from either side. On a stage 720 wide, a preview of 300
    // over a middle of 100 would begin at -50 and is moved to 8; its last possible start is 412.
    imgPreview.x = Math.min(Math.max(EDGE, middle - imgPreview.width / 2), stage.width - EDGE - imgPreview.width);
    imgPreview.visible = true;
  }

  /** The home screen tells of the limited time while it is on, and some minutes before. */
  #announce = () => {
    const { SvrSecs: now, dayPassSec } = GlobalData;
    const hours = row(TplEscortBuff, { id: Buff.window })?.beginTime ?? [];
    // Seconds until the next beginning, today or tomorrow: for hour 12, asked at 13:00, it is
    // 43200 - 46800 + 86400 = 82800, which is 23 hours.
    const next = Math.min(...hours.map(([hour = 0]) => (hour * HOUR - dayPassSec + DAY) % DAY));
    const on = escort().buff(Buff.window);
    // When this has to be looked at again: 900 seconds ahead of the beginning it is in 300, as the
    // notice is due then; from 600 on it is one second after the beginning.
    const turns = now + (next > AHEAD ? next - AHEAD : next + 1);
    GlobalRef.LayACPreview.SetVis(on !== undefined || next <= AHEAD, this, FunctionID.FID_Junxu, on ? 0 : Math.round(now + next));
    // The end of the running buff counts if it comes sooner; one without an end leaves the other
    // moment. Each run sets the next, so the notice keeps itself up to date.
    atSecond(Math.min(on?.endtick || turns, turns), this, this.#announce);
  };
}

/**
 * The record type is the index into the lines: 0 and 1 tell of the player's cart, robbed or
 * defended, 2 and 3 of his own raids, failed or won. An unknown type gives no words, an unknown
 * quality no loot. A mulnum other than 0 picks the second loot list.
 */
function lineOf({ rectype, rectime: time, quality, mulnum, targetname }: pbEscortRecInfo): Happened {
  const { lootItem = [], lootItem2 = [] } = row(TblEscort, { quality }) ?? {};
  const name = who(unSrvName(targetname));
  const loot = goods(mulnum ? lootItem2 : lootItem);
  const lines = [
    [LT('您的粮车被'), name, LT('掠夺，损失了'), loot, '，', LT('请加强戒备！')],
    [LT('您成功击退了'), name, LT('的掠夺，粮草安然无恙。')],
    [LT('您掠夺'), name, LT('的粮车失败，空手而归。')],
    [LT('您成功掠夺了'), name, LT('的粮车，获得了'), loot, '，', LT('满载而归！')],
  ];
  return { time, words: lines[rectype] ?? [] };
}

declare module '#gen/ui' {
  interface CellRecords {
    RTYBLCell: pbEscortSimpleInfo;
    RTYBQuaBox: { tpl: TblEscort; chosen: boolean };
    RTYBBuf: { tpl: TplEscortBuff; data: pbEscortBuff };
  }
}
cell('RTYBLCell', (k, cart, self) => {
  const { playername, quality, robbedcount } = cart;
  k.labPlayerName.text = unSrvName(playername);
  // Set in both cases, since the same box shows another cart after the next deal.
  k.labPlayerName.color = cart === escort().own ? OWN_NAME : '';
  ResUtils.playBtnEff(k.model, CART + quality, 'texiao', true);
  if (robbedcount === 1 || robbedcount === 2) ResUtils.playSkEffect(k.model, ROBBED, robbedcount === 1 ? 'texiao2' : 'texiao1', true);
  self.tap = () => MgrJunXu.getMe().look(cart);
});
cell('RTYBQuaBox', (k, { tpl, chosen }, self) => {
  showPicture(k.imgQua, qualityMark(tpl.quality));
  k.btnQuality.gray = !chosen;
  // The mark shrinks into place only when the quality was not chosen before. So this must be asked
  // before visible is set below, or every redraw would start the movement again.
  if (chosen && !k.select.visible) {
    set(k.select, { scaleX: 1.5, scaleY: 1.5, alpha: 0 });
    clock.tween<Node>(k.select, { scaleX: 1, scaleY: 1, alpha: 1 }, 2 * FOLD);
  }
  k.select.visible = chosen;
  k.btnQuality.tap = () => MgrJunXu.getMe().preview(tpl, self);
});
cell('RTYBBuf', (k, { tpl, data }, self) => {
  k.imgBuff.skin = tpl.buffRes;
  // The last 60 seconds blink. Buffs without an end have an endtick of 0 and are kept out by the
  // first condition.
  if (data.endtick && data.endtick - GlobalData.SvrSecs <= BLINKS) BlingForYY.register(k.imgBuff);
  else BlingForYY.unregister(k.imgBuff);
  self.tap = () => TipHuSongBuf.getMe().TurnOn();
});
