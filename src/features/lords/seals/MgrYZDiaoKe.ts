// Seals are carved in two places: one for everybody, and one for those who hold a privilege.
import type { DKSlot } from '#gen/net';
import { TblShop, TblYZDiaoKe, TplChoiceness, TplReCharge } from '#gen/tables';
import { yzdiaokesceneUI } from '#gen/ui';
import {
  affords,
  ClockStr,
  Cmd,
  CommonColor,
  cell,
  EconomySrv,
  EntityItem,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  lacks,
  MgrCmn,
  once,
  owned,
  PlatformInterface,
  paying,
  richText,
  row,
  rows,
  sendOnce,
  showIcon,
  TipBox,
} from '#kit';
import { oddsOf } from './seals.ts';

/** Global values: the goods with the privilege, the privilege, and what ten minutes less cost. */
const Val = { Goods: 630, Privilege: 811, Price: 813 };
const Ask = { Carve: 0, Hurry: 1 };
/** Only the last way has a sure success after so many carvings. */
const SURE = 2;
const TEN_MINUTES = 600;
const QUALITIES = ['紫色', '橙色', '红色'];

declare module '#gen/ui' {
  interface CellRecords {
    DiaoKeListCell: { tpl: TblYZDiaoKe; chosen: boolean; choose(): void };
  }
}
/** The goods that bring a knife for the plain way. */
const knives = () => row(TblShop, 10121);
const offer = () => row(TplChoiceness, GlobalID.getVal(Val.Goods));
const priceOf = ({ xhdaoju }: TblYZDiaoKe) => ({ itemID: xhdaoju?.id ?? 0, cost: xhdaoju?.cnt ?? 0 });

/**
 * Keeps a chosen way for each of two places and the state the server last sent, and draws both
 * places from them. A way is the position of its row in TblYZDiaoKe and goes to the server as
 * dktype, so the order of the rows matters. A tap on a carve button changes no slot by itself; the
 * slots change when '13.24' brings new ones.
 */
export class MgrYZDiaoKe extends MgrCmn<yzdiaokesceneUI> {
  static getMe = once(() => new MgrYZDiaoKe(yzdiaokesceneUI));
  override fun = FunctionID.FID_YZ;
  override cfg = { free: true };
  #slots: readonly DKSlot[] = [];
  /** The way that is chosen in each place. */
  readonly #ways = [0, 0];
  /** The hint ends with the first look. */
  #seen = false;
  /**
   * Ordered like the slots, since DrawUI picks a clock by the number of the slot.
   */
  readonly #clocks = [
    this.clock('labtime', ClockStr, (left) => this.#ended(left)),
    this.clock('labtime2', ClockStr, (left) => this.#ended(left)),
  ];

  override on = this.msgs({
    '13.24': ({ slots }) => {
      this.#slots = slots;
      this.#changed();
    },
    spchange: () => this.#changed(),
    itemCmdUpdateBagItem: () => this.#changed(),
    shopChanged: () => this.ChkRD(),
  });
  override tap = this.taps({
    btndk1: () => this.#carve(0),
    btndk2: () => this.#carve(1),
    btnCharge: () => EconomySrv.rechargeGoods(offer()?.rechargeid ?? 0),
  });
  override Opened() {
    this.#seen = true;
    this.ChkRD();
  }
  override ChkRD() {
    const ways = rows(TblYZDiaoKe).map(priceOf);
    const can = ways.some((price) => affords(price)) || GlobalRef.TipBuyItm.sells(knives());
    // Only the first place counts for the hint. It needs no running carving there, and either the
    // goods for some way or a shop that sells the knife.
    this.dot(!this.#seen && this.#left(0) <= 0 && can, 'RedEm_YZDKTAP');
  }
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  #ended(left: number) {
    // The redraw turns 加速 back into 雕刻. It is put off with later, as it also stops the clock that
    // is calling.
    if (left <= 0) this.later(() => this.Redraw());
  }
  /** Seconds until the place can be used again. */
  #left(slot: number) {
    const { leftsecs = 0, cdtime = 0 } = this.#slots[slot] ?? {};
    // cdtime is the server second at which the carving ends: 5000 at server second 4100 leaves
    // 900. Once it has passed, the result can be negative until new slots arrive, so callers
    // compare with 0 instead of testing for truth.
    return leftsecs ? cdtime - GlobalData.SvrSecs : 0;
  }
  get #privileged() {
    return GlobalRef.s_SpeRightShop.checkJiHuo(GlobalID.getVal(Val.Privilege));
  }
  #carve(slotid: number) {
    const way = this.#ways[slotid] ?? 0;
    const tpl = rows(TblYZDiaoKe)[way];
    const left = this.#left(slotid);
    // A visible time label means that the button says 加速. If the time ran out before the redraw,
    // the tap only redraws, so it does not start a new carving unasked.
    if ((slotid ? this.ui.labtime2 : this.ui.labtime).visible) return left > 0 ? this.#hurry(slotid, left) : this.Redraw(); // what says so only hurries
    if (slotid && !this.#privileged) return FlowTextUtils.messageLocal('激活特权后可使用该栏位');
    if (!tpl) return;
    const price = priceOf(tpl);
    // Short of goods, the plain way (0) leads to the shop if that sells the knife; otherwise lacks
    // deals with the missing price.
    if (affords(price)) sendOnce(Cmd.carveSeal, { slotid, dktype: way, theop: Ask.Carve });
    else if (!way && GlobalRef.TipBuyItm.sells(knives())) GlobalRef.TipBuyItm.open(knives());
    else lacks(price);
  }
  #hurry(slotid: number, left: number) {
    const price = GlobalID.getVal(Val.Price);
    // Each ten minutes begun counts in full: 900 seconds are 2 units and show as 15 minutes, 1201
    // seconds are 3 units and 21 minutes.
    const cost = price * Math.ceil(left / TEN_MINUTES);
    TipBox.STip(
      richText('加速每10分钟需要&0&元宝，剩余&1&分钟，是否花费&2&元宝立即完成？', price, Math.ceil(left / 60), cost),
      paying(cost, () => sendOnce(Cmd.carveSeal, { slotid, theop: Ask.Hurry })),
    );
  }
  override DrawUI() {
    const { ui } = this;
    const privileged = this.#privileged;
    for (const [slot, list, words, odds, time, button] of [
      [0, ui.jclistItem, ui.htmOpp1, ui.labOdds1, ui.labtime, ui.btndk1],
      [1, ui.tqlistItem, ui.htmOpp2, ui.labOdds2, ui.labtime2, ui.btndk2],
    ] as const) {
      const way = this.#ways[slot] ?? 0;
      const left = this.#left(slot);
      const choose = (nth: number) => () => {
        this.#ways[slot] = nth;
        this.Redraw();
      };
      list.array = rows(TblYZDiaoKe).map((tpl, nth) => ({ tpl, chosen: nth === way, choose: choose(nth) }));
      words.html = this.#words(slot, way);
      // The odds are matched to QUALITIES by position and zeros are left out, so 80, 20, 0 names
      // only 紫色 80% and 橙色 20%.
      const chances = oddsOf(way).flatMap((odd, n) => (odd ? `${QUALITIES[n]} ${odd}%` : []));
      odds.text = chances.length ? `概率  ${chances.join('  ')}` : '';
      time.visible = left > 0;
      odds.visible = !time.visible;
      if (left > 0) this.#clocks[slot]?.runTo(this.#slots[slot]?.cdtime ?? 0);
      else this.#clocks[slot]?.stop();
      button.label = left > 0 ? '加速' : LT('雕刻');
    }
    // Comes after the loop, because it overrides the visibility and words that the loop gave the
    // second place. A carving still running there stays on show even without the privilege, so it
    // can be hurried.
    this.#drawOffer(!privileged && this.#left(1) <= 0);
  }
  /** Who lacks the privilege sees what it costs, and what else comes with it. */
  #drawOffer(offered: boolean) {
    const { ui } = this;
    const { rwd = [], rechargeid = 0 } = offer() ?? {};
    ui.btnCharge.visible = ui.listPrivRwd.visible = offered;
    ui.btndk2.visible = ui.tqlistItem.visible = !offered;
    if (!offered) return;
    ui.labOdds2.visible = false;
    const forTime = GlobalRef.s_SpeRightShop.checkForever(GlobalID.getVal(Val.Privilege));
    ui.listPrivRwd.array = rwd;
    ui.htmOpp2.html = richText(forTime ? '购买后可限时使用特权雕刻栏位' : '再次购买可永久激活特权雕刻栏位');
    ui.btnCharge.label = `${PlatformInterface.getMe().RmbDesc(row(TplReCharge, rechargeid)?.needMoney ?? 0)}激活`;
  }
  #words(slot: number, way: number) {
    // In dkdetail, itemid is the number of a way and itemcount the carvings done with it in this
    // place. With a bdcishu of 10 and 3 done, the words say 7.
    const carved = this.#slots[slot]?.dkdetail.find(({ itemid }) => itemid === SURE)?.itemcount ?? 0;
    if (way === SURE) return LT('大师雕刻：再雕刻&0&次必得高品质印章', (rows(TblYZDiaoKe)[way]?.bdcishu ?? 0) - carved);
    return LT(way ? '精细雕刻：更高概率获得高品质印章' : '普通雕刻：随机获得印章');
  }
}
cell('DiaoKeListCell', (k, { tpl, chosen, choose }) => {
  const price = priceOf(tpl);
  const stone = new EntityItem(price.itemID);
  showIcon(k.ctn, stone);
  k.name.text = stone.baseInfo?.name ?? '';
  k.ctn.tap = choose;
  k.selectbox.visible = chosen;
  k.labcount.text = `${owned(price)}/${price.cost}`;
  k.labcount.color = affords(price) ? '' : CommonColor.CC_CNum4_NOK;
});
