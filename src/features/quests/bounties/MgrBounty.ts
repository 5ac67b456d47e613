// The board of orders that heroes are sent out on.
import type { BountyOrder, CmdIn, Id } from '#gen/net';
import { TplOrder } from '#gen/tables';
import { TakeawayfoodUI } from '#gen/ui';
import {
  atSecond,
  Cmd,
  cell,
  countStanding,
  FunctionID,
  GlobalData,
  GlobalRef,
  greyWhileAsked,
  html,
  isUnlocked,
  LT,
  lacks,
  leadTo,
  lengthText,
  MgrCmn,
  once,
  paying,
  playerFlag,
  png,
  richText,
  row,
  sendOnce,
  showIcon,
  sorted,
  TipBox,
} from '#kit';
import { LayXSSendOut } from './LayXSSendOut.ts';
import { quickPrice } from './rules.ts';
import { wholeTeam } from './team.ts';

/** The resource that orders take. */
const ENERGY = 17;
/**
 * The numbers are also the sort key in `orders`: done comes before open, and open before running.
 */
const State = { Running: 0, Open: 1, Done: 2 };
export interface Order {
  tpl: TplOrder;
  data: BountyOrder;
  state: number;
  /** Seconds until it is done. */
  left: number;
  /** Energy that it takes. */
  cost: number;
}
/** From this quality on nobody gives an order away by mistake. */
const GOOD = 3;
/**
 * With the quick mode on and at least this much energy, new orders are asked for without a
 * warning.
 */
const PLENTY = 2000;
const Refresh = {
  Free: 0,
  Currency: 1, // ~ `rType` of "9.15" for new orders that premium currency pays
  Item: 2,
};
const BOARD = 'bounties';
const HURRY_MS = 500;
const SENT_EFFECT = 11186;
const quick = playerFlag('xsTaskQuick');

export class MgrBounty extends MgrCmn<TakeawayfoodUI> {
  static getMe = once(() => new MgrBounty(TakeawayfoodUI));
  override fun = FunctionID.FID_XS;
  #board: CmdIn['9.14'] | undefined;
  /** Orders that the quick mode has sent out since the board was told last, with their teams. */
  #sent = new Map<number, readonly Id[]>();
  override on = this.msgs({
    '9.14': (board) => {
      this.#board = board;
      // From here on the new board decides: an order that it still shows as open may be sent out
      // again.
      this.#sent.clear();
      this.#changed();
    },
    UIE_ConInited: () => this.#changed(),
    UIE_MainPLev: () => this.#changed(),
    ownedChanged: () => this.later(this.#changed),
  });
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw(), UIE_VipLevChange: () => this.Redraw() });
  override tap = this.taps({
    btnRefresh: () => this.#refresh(Refresh.Free),
    btnRefreshItem: () => this.#refresh(Refresh.Item),
    btnRefreshYB: () => this.#refresh(Refresh.Currency),
    btnGetAll: () => this.#claimAll(),
    btnAccess: () => this.#board && GlobalRef.TipItm.openId(this.#board.refreshitem),
    btnSP: () => leadTo(() => GlobalRef.s_SpeRightShop.TurnOn()),
    checkQuick: () => this.#switchQuick(),
  });

  override MgrInit() {
    // Makes a text such as `4 1,5 0`, the order id and `nState` of each place, so a change of
    // either alters it.
    countStanding(() => (this.#board?.infos ?? []).map(({ nID, nState }) => `${nID} ${nState}`).join());
  }

  get #energy() {
    return GlobalData.CoinRes.OrderEnergy;
  }
  getCost(secs: number) {
    return quickPrice(secs);
  }
  /** Heroes who are out. */
  get OnWayFellow(): readonly Id[] {
    // Heroes of a finished order count as well, as long as the board still names them there.
    return this.#board?.infos.flatMap(({ cardOnlyId }) => cardOnlyId) ?? [];
  }
  /**
   * Worked out anew at each read from the last board and the server's clock, so an order turns
   * from running to done without a new message. Orders without a table row are left out.
   */
  get orders(): Order[] {
    const now = GlobalData.SvrSecs;
    // The percentage that is still to be paid: with 80 off, an order of 60 energy costs floor(60 *
    // 20 / 100) = 12.
    const part = 100 - GlobalRef.s_LimitLoop_Yuanzheng.GetExCnt();
    const all = (this.#board?.infos ?? []).flatMap((data): Order[] => {
      const tpl = row(TplOrder, { id: data.nID });
      const left = data.nSec - now;
      // The time is looked at first: while seconds are left the order runs, and only after that
      // does `nState` tell a done order from an open one.
      const state = left > 0 ? State.Running : data.nState ? State.Done : State.Open;
      return tpl ? [{ tpl, data, state, left, cost: Math.floor((tpl.energy * part) / 100) }] : [];
    });
    // Done orders lead, then open, then running ones; within a state the better quality comes
    // first, and the id settles ties.
    return sorted(
      all,
      ({ state }) => -state,
      ({ tpl }) => -tpl.quality,
      ({ tpl }) => tpl.id,
    );
  }

  /** Asks who is to go, where an order wants heroes. */
  dispatch(order: Order) {
    // When energy is short, `lacks` itself tells the player and leads him to where it comes from,
    // so nothing more is done here.
    if (lacks({ coinType: ENERGY, cost: order.cost })) return;
    const { nIndex, nID } = order.data;
    // Both place and id must match: the same order may lie in two places, and after a refresh a
    // place may hold another order.
    const isIt = ({ data, state }: Order) => state === State.Open && data.nIndex === nIndex && data.nID === nID;
    // An order with room for nobody goes out at once, with an empty team.
    if (!order.tpl.maxNum) return this.send(order, []);
    return void LayXSSendOut.getMe().open({
      ...order,
      // Read at each call, so that the open window sees the latest board and not the one it was
      // opened with.
      away: () => this.OnWayFellow,
      waits: () => this.orders.some(isIt),
      send: (team) => this.send(order, team),
    });
  }
  send({ data: { nIndex } }: Order, cardOnlyId: Id[]) {
    // The message's `nID` carries the place on the board, not the id of the order in the table.
    sendOnce(Cmd.sendOnBounty, { nID: nIndex, cardOnlyId: cardOnlyId.map(Number) });
  }
  #refresh(rType: number) {
    // Only the refresh for premium currency has a price to check here; free ones and tokens pass
    // as 0.
    const price = rType === Refresh.Currency ? (this.#board?.refreshyb ?? 0) : 0;
    const ask = paying(price, () => {
      this.#hurry(); // nothing good is lost to who is faster than the quick mode
      // Sent under the `BOARD` key, which `InitLay` ties to the list and the buttons. `#hurry` has
      // to come before it, since with the list disabled it would only put itself off.
      sendOnce(Cmd.refreshBounties, { rType }, BOARD);
      this.ui.listOrder.scrollTo(0);
    });
    const good = this.orders.some(({ state, tpl }) => state === State.Open && tpl.quality >= GOOD);
    // The question comes if a good order is still open and the quick mode is off or has less than
    // `PLENTY` to spend.
    if (good && (this.#energy < PLENTY || !quick.val)) TipBox.STip(richText('当前有高品质订单尚未派遣，是否确认刷新？'), ask);
    else ask();
  }
  #claimAll() {
    for (const { data, state } of this.orders) if (state === State.Done) sendOnce(Cmd.finishBounty, { nID: data.nIndex });
  }
  #switchQuick() {
    const turn = (on: number) => {
      quick.val = on;
      this.Redraw();
    };
    // `#quickOnes` does not look at the flag, so it can tell beforehand what turning the mode on
    // would take at most.
    const energy = this.#quickOnes.reduce((sum, { order }) => sum + order.cost, 0);
    const note = energy ? html`现有订单最多消耗${energy}精力` : '';
    if (quick.val) turn(0);
    else TipBox.STip(richText('开启后将自动派遣紫色及以上品质的订单，是否开启？'), () => turn(1), { note });
    // The box follows the flag and not the tap: until the question is answered with yes it stays
    // unticked.
    this.ui.checkQuick.selected = Boolean(quick.val);
  }
  /** The good orders that go out by themselves: the best first, as long as energy and heroes last. */
  get #quickOnes() {
    const { orders } = this;
    // Orders sent since the last board still look open there, so their heroes count as away and
    // their cost as spent. Otherwise a late answer would let the same hero or the same energy be
    // used twice.
    const away = [...this.OnWayFellow, ...[...this.#sent.values()].flat()];
    let energy = orders.reduce((left, { cost, data }) => left - (this.#sent.has(data.nIndex) ? cost : 0), this.#energy);
    return orders.flatMap((order) => {
      const { state, tpl, cost, data } = order;
      // An order that is too dear is passed over, and a cheaper one further down may still go.
      // With 200 energy, orders at 160, 160 and 140 give one dispatch: 40 is left after the first.
      const goes = state === State.Open && tpl.quality >= GOOD && cost <= energy && !this.#sent.has(data.nIndex);
      const team = goes && (tpl.maxNum ? wholeTeam(tpl, away)?.map(({ OnlyID }) => OnlyID) : []);
      // An order that needs nobody has an empty array as its team, which is truthy and passes;
      // what stops here is an order that does not go or finds no complete team.
      if (!team) return [];
      energy -= cost;
      away.push(...team);
      return [{ order, team }];
    });
  }
  #hurry = () => {
    const { listOrder } = this.ui;
    if (!quick.val) return;
    // While new orders are being asked for the list is disabled; this looks again half a second
    // later and sends nothing till then.
    if (listOrder.disabled) return void this.untilClosed.once(HURRY_MS, this.#hurry);
    for (const { order, team } of this.#quickOnes) {
      // The order may have no cell on show at the moment; then only the effect is left out, and
      // the order still goes.
      const shown = listOrder.cell(listOrder.array.findIndex(({ data }) => data.nIndex === order.data.nIndex));
      // Noted before it is sent, so that a redraw which comes ahead of the server's answer does
      // not pick the order again.
      this.#sent.set(order.data.nIndex, team);
      if (shown) this.untilClosed.effect(shown.ui.bg, SENT_EFFECT);
      this.send(order, team);
    }
  };

  /**
   * An arrow function in a field, because it is handed to `later` and `atSecond` and must keep its
   * `this`.
   */
  #changed = () => {
    const { orders } = this;
    // The minimum of no numbers is Infinity, so with nothing running no wake-up is set below.
    const next = Math.min(...orders.flatMap(({ state, data }) => (state === State.Running ? data.nSec : [])));
    const done = orders.some(({ state }) => state === State.Done);
    const most = GlobalRef.s_SomeMgr.MaxEnergy;
    const overlay = GlobalRef.s_Fight5;
    this.dot(done, 'RedEm_Dingdan2');
    overlay.SetFunVis('RedEm_Dingdan1', isUnlocked(FunctionID.FID_XS));
    if (overlay) overlay.OrderEnergy = most && Math.min(1, this.#energy / most);
    // Comes back at the second when the next order ends, so that the red dot lights up even while
    // the window is closed.
    if (Number.isFinite(next)) atSecond(next, this, this.#changed);
    this.Redraw();
  };
  override InitLay() {
    const { listOrder, btnRefresh, btnRefreshItem, btnRefreshYB } = this.ui;
    greyWhileAsked(BOARD, listOrder, btnRefresh, btnRefreshItem, btnRefreshYB);
  }
  override Opened() {
    // Redraws the cells each second for their countdowns; the list itself is only built anew in
    // `DrawUI`.
    this.untilClosed.loop(1000, () => this.ui.listOrder.refresh());
  }
  override DrawUI() {
    const { ui } = this;
    // Before the first board arrives all numbers are 0.
    const { refreshitem = 0, refreshyb = 0, free = 0, freeused = 0 } = this.#board ?? {};
    const { orders } = this;
    const most = GlobalRef.s_SomeMgr.MaxEnergy;
    const tokens = GlobalData.GetBag.GetItemCnt(refreshitem);
    const left = free - freeused;
    const active = [1, 2].every((kind) => GlobalRef.s_SpeRightShop.GetValueBySPType(kind));
    ui.listOrder.array = orders;
    ui.labNull.visible = !orders.length;
    ui.labEnergy.text = `${this.#energy}/${most}`;
    // A maximum of 0 gives 0 and no division by zero; energy above the maximum fills the bar and
    // no more.
    ui.barEnergy.value = most && Math.min(1, this.#energy / most);
    ui.RewardTip.visible = Boolean(GlobalRef.s_LimitLoop_Yuanzheng.GetExCnt());
    ui.imgAct.visible = active;
    ui.btnSP.visible = !active;
    ui.checkQuick.selected = Boolean(quick.val);
    showIcon(ui.imgIconItem1, refreshitem ? { id: refreshitem, cnt: 1 } : undefined);
    ui.labItemNum.text = String(tokens);
    ui.btnGetAll.disabled = !orders.some(({ state }) => state === State.Done);
    // One of the three refresh buttons shows at a time: the free one while any are left, then the
    // token, then currency. With 3 of 3 used and one token in the bag, it is the token's.
    ui.btnRefresh.visible = left > 0;
    ui.btnRefresh.label = `免费刷新（${left}）`;
    ui.btnRefreshItem.visible = left <= 0 && tokens > 0;
    ui.btnRefreshYB.visible = left <= 0 && !tokens;
    ui.btnRefreshYB.label = `${refreshyb}${LT('元宝')}刷新`;
    // Each drawing arms the quick mode, so a new board or a change of energy gives waiting orders
    // another chance.
    if (quick.val) this.untilClosed.once(HURRY_MS, this.#hurry);
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTWMCell: Order;
  }
}
cell('RTWMCell', (k, order) => {
  const board = MgrBounty.getMe();
  const { tpl, data, cost } = order;
  // Counted afresh at each draw, while `order.state` dates from when the list was built.
  const left = data.nSec - GlobalData.SvrSecs;
  const open = order.state === State.Open;
  const running = left > 0;
  const nID = data.nIndex;
  const price = board.getCost(left);
  k.ordername.text = tpl.name;
  k.desc.text = tpl.desc;
  k.imgQuality.skin = png(`tx_baozang${tpl.quality}`);
  k.imgQuality.about = { quality: tpl.quality };
  k.listItem.array = tpl.rwds;
  k.labCost.text = String(cost);
  k.boxPay.visible = k.btnGet.visible = open;
  k.boxTime.visible = !open;
  k.btnOnWay.visible = !open && running && Boolean(price);
  // Goes by the fresh time, so an order whose seconds run out between two builds of the list can
  // be finished at once.
  k.btnFinish.visible = k.imgTip.visible = !open && !running;
  // With 150 of 600 seconds left the bar stands at 1 - 0.25 = 0.75.
  k.barTime.value = running ? 1 - left / tpl.time : 1;
  k.labTime.text = running ? lengthText('[hh]:[mm]:[ss]', 1000 * left) : LT('完成');
  k.btnOnWay.label = `${price}${LT('元宝')}${LT('完成')}`;
  k.btnGet.tap = () => board.dispatch(order);
  k.btnFinish.tap = () => sendOnce(Cmd.finishBounty, { nID });
  k.btnOnWay.tap = () => {
    // Asked again at the tap, because time has passed since the cell was drawn and the price
    // depends on the seconds left.
    const price = board.getCost(data.nSec - GlobalData.SvrSecs) ?? 0;
    TipBox.STip(
      html`${LT('是否花费#100853')}${price}${LT('元宝立即完成该订单？')}`,
      paying(price, () => sendOnce(Cmd.hurryBounty, { nID })),
    );
  };
});
