// The page with a lord's mount.

import { TblRide } from '#gen/tables';
import { zuoqiUI } from '#gen/ui';
import {
  affords,
  Cmd,
  type EntityLeadrole,
  type EntityRide,
  FlowTextUtils,
  FunctionID,
  GlobalRef,
  GResPath,
  isFile,
  isUnlocked,
  LT,
  lacks,
  mayEnter,
  once,
  Poser,
  RideType,
  row,
  sendOnce,
  set,
  showWays,
  ToGrade,
  ToXing,
} from '#kit';
import { LordPage, LordTab } from '../LordPage.ts';
import { activeLords, isActive, LORDS, lordOf } from '../lords.ts';
import { MgrZQDrag } from './feeding.ts';
import { bindMounts, canFeed, canGrade, quickPrice, rideStep, total } from './mounts.ts';

/**
 * Shows the mount of the chosen lord, with its attributes and the price of the next step, and
 * sends the request to raise it. Messages about lords, goods or mounts lead to #changed, which
 * renews the red dot and redraws; Draw rebuilds the page from the lord alone. The one thing
 * carried from one drawing to the next is #stage, which tells an ordinary step from a large one.
 */
export class MgrZuoQi extends LordPage<zuoqiUI> {
  static getMe = once(() => new MgrZuoQi(zuoqiUI, { father: 's_LordFrame', box: 'boxContent', index: LordTab.Ride }));
  protected override readonly lords = 'tabRelic';
  protected override readonly active = false;
  #poser: Poser | undefined;
  /** The large step that the mount on the screen had reached. */
  #stage = 0;

  override on = this.msgs({
    '3.27': () => this.#changed(),
    ownedChanged: () => this.#changed(),
    UIE_ConInited: () => this.SendRDTips(),
    'EntityEvent.RIDE_UPGRADE_RES': ({ entityRide }) => entityRide && this.#grown(entityRide),
  });
  override tap = this.taps({
    btnPrev: () => this.choose(this.nth - 1),
    btnNext: () => this.choose(this.nth + 1),
    btnPrac: () => this.#grade(),
    btnAutoPrac: () => this.#grade(true),
    btnDan: () => MgrZQDrag.getMe().openRide(),
    boxModel: () => this.greet(),
  });
  override MgrInit() {
    bindMounts();
  }
  override get offered() {
    return activeLords().length > 0 && isUnlocked(FunctionID.FID_zuoqi);
  }
  override CanOpen() {
    // Only opening by hand explains itself; offered asks the same about lords without a message.
    if (!activeLords().length) FlowTextUtils.messageLocal('请先激活主公');
    return activeLords().length > 0 && mayEnter(FunctionID.FID_zuoqi);
  }
  #grade(quickgrade = false) {
    const { lord } = this;
    const price = rideStep(lord)?.price ?? [];
    // Only costs that are items are looked at here, since these can lead to the ways of getting
    // them; what remains is left to lacks below.
    const short = price.find((cost) => cost.itemID && !affords(cost));
    // An inactive lord passes over both checks on the price, so that he ends at the message that
    // names activation instead of being sent after materials.
    if (isActive(lord) && short) {
      FlowTextUtils.messageLocal('进阶材料不足');
      return showWays(short);
    }
    if (isActive(lord) && lacks(...price)) return;
    if (!canGrade(lord)) return FlowTextUtils.messageLocal('主公未激活或资源不足，无法进阶');
    const body = { querytype: RideType.pbLordRideQuery_QueryType_Grade, lordid: lord.index };
    // The last argument names the lord, so requests for two lords do not share a key. quickgrade
    // is left out of the body unless it was asked for.
    sendOnce(Cmd.mount, quickgrade ? { ...body, quickgrade } : body, `mount of ${lord.index}`);
  }
  #grown(ride: EntityRide) {
    const stage = ride.tblRide?.jieBig ?? 0;
    // This must come before #changed, whose redraw overwrites #stage: going from 1 to 2 is seen as
    // a large step only while the old 1 is kept. Mounts of other lords get no effect.
    if (this.isOpen && ride === this.lord.ride) this.untilClosed.grown(this.ui.boxModel, stage > this.#stage);
    this.#changed();
  }
  #changed() {
    this.SendRDTips();
    this.Redraw();
  }
  protected override isDue(lord: EntityLeadrole) {
    return canGrade(lord);
  }
  SendRDTips() {
    // The dot covers every lord, not just the one in view, and pellets as well.
    this.dot(LORDS.map(lordOf).some(canGrade) || canFeed(), 'RedEm_XQ8');
  }
  /** A pellet was eaten. */
  SetTipVis() {
    this.Redraw();
  }

  protected override greet() {
    const { sound = '' } = this.lord.ride.tblRide ?? {};
    // The voice follows only if the pose was struck, so a refused pose stays silent.
    if (this.#poser?.pose() && sound) GlobalRef.s_Sound.PlayEffVoice(sound, true);
  }
  override InitLay() {
    super.InitLay();
    this.#poser = new Poser(this.ui.boxModel);
  }
  override Opened() {
    this.greet();
  }
  override Draw(lord: EntityLeadrole) {
    const { ui } = this;
    const { ride, index, tblChar } = lord;
    const now = ride.tblRide;
    const next = row(TblRide, { lev: ride.lev + 1, leadroleId: index });
    // A mount without a row of its own yet shows the look of its next level.
    const seen = now ?? next;
    this.#stage = now?.jieBig ?? 0;
    this.drawArrows(ui);
    ui.leadroleName.text = tblChar?.name ?? '';
    const name = seen?.name ?? '';
    const isPicture = isFile(name);
    set(ui.imgMa, { skin: isPicture ? GResPath('icon', name) : '', text: isPicture ? '' : name });
    const { jieBig = 0, jieSmall = 0 } = now ?? {};
    ui.labLevel.text = isActive(lord) ? ToGrade(jieBig) + (jieSmall ? ToXing(jieSmall) : '') : LT('未激活#100800');
    this.#poser?.show(String(seen?.uiRes ?? ''));
    this.#drawAttrs(now, next);
    this.#drawPrice(lord);
    ui.tipDan.visible = canFeed();
  }
  /** All mounts together, and what one more step of this one adds. */
  #drawAttrs(now: TblRide | undefined, next: TblRide | undefined) {
    const all = new Map(total().map(({ type, value }) => [type, value]));
    // Before the first step there are no attributes of its own, so the list takes its types from
    // the next row.
    const own = now?.attrs.length ? now.attrs : [];
    this.ui.listAttrs.array = (own.length ? own : (next?.attrs ?? [])).map(({ type }, n) => {
      const value = all.get(type) ?? 0;
      // Attributes are paired by position, so neighbouring rows must list them in the same order.
      // With 500 in total, 100 now and 130 next, the line shows 500 and then 530.
      const gain = (next?.attrs[n]?.value ?? 0) - (own[n]?.value ?? 0);
      return { type, value, nextValue: next && gain ? value + gain : 0 };
    });
  }
  #drawPrice(lord: EntityLeadrole) {
    const { ui } = this;
    const step = rideStep(lord);
    const { tpl, price = [] } = step ?? {};
    const full = !price.length;
    ui.labMax.visible = full;
    ui.boxPracable.visible = !full;
    ui.boxCost.dataSource = price;
    // Without a next step there is no price, which also makes the page show the mount as full.
    ui.boxCostAll.dataSource = step && quickPrice(lord, step);
    // A missing or zero requirement divides by 1, which keeps the bar from becoming NaN.
    ui.imgProcess.value = full ? 1 : lord.ride.exp / (tpl?.reqExp || 1);
    ui.labProcess.text = full ? LT('已满级#100528') : `${lord.ride.exp}/${tpl?.reqExp ?? 0}`;
    ui.imgTipPrac.visible = canGrade(lord);
  }
}
