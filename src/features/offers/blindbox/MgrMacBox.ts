// A box of hidden prizes: the player opens it, has it filled anew, and buys it when he likes what is in it.
import type { CmdIn } from '#gen/net';
import { TplMacBox, TplReCharge } from '#gen/tables';
import { mangheUI } from '#gen/ui';
import {
  atSecond,
  ButtonIdDefine,
  Cmd,
  cell,
  clock,
  EconomySrv,
  EndsIn,
  FlowTextUtils,
  GlobalData,
  greyWhileAsked,
  html,
  type IdCount,
  infoOf,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  ResUtils,
  row,
  rows,
  sendOnce,
  showIcon,
} from '#kit';

const PLACES = 9;
const BOX = 'blind box';
const Ask = { open: 0, refresh: 1 };
/** Results: there is no such event, the box was opened, cannot be filled anew any more, was filled anew, is not there yet, or is only told. */
const CLOSED = 0;
const OPENED = 3;
const USED_UP = 4;
const REFRESHED = 5;
const NOTHING = 8;
const TOLD = 10;
const GLEAM = 11177;
const TURN = 100;
interface Place {
  item: IdCount | undefined;
  /** The best thing of the box. */
  core: boolean;
}
export class MgrMacBox extends MgrCmn<mangheUI> {
  static getMe = once(() => new MgrMacBox(mangheUI));
  #ends = 0;
  #box: CmdIn['28.159']['dataMB'] | undefined;
  #usedUp = false;
  readonly #time = this.clock('labTime', EndsIn);
  override on = this.msgs({
    '28.159': ({ code, dataMB, endTime }) => {
      const asked = this.isOpen;
      if (endTime || dataMB || code === CLOSED) this.#ends = endTime;
      if (dataMB || code === NOTHING) this.#box = dataMB;
      this.#usedUp = code === USED_UP;
      this.#check();
      this.Redraw();
      if (code !== TOLD && code !== NOTHING && (asked || code !== CLOSED)) FlowTextUtils.StrErr('28.159', code);
      if (this.isOpen && (code === OPENED || code === REFRESHED)) this.later(() => this.#reveal()); // the list draws its places first
    },
  });
  override tap = this.taps({
    btnDone: () => sendOnce(Cmd.blindBox, { code: Ask.open }, BOX),
    btnFresh: () => PlatformInterface.getMe().isOrdering() || sendOnce(Cmd.blindBox, { code: Ask.refresh }, BOX), // he gets the box that he pays for
    btnPack: () => {
      if (this.#goods) EconomySrv.gotoPrepay(this.#goods);
    },
  });
  get #goods() {
    return row(TplReCharge, { id: rows(TplMacBox)[0]?.chargeID ?? 0 });
  }
  get #runs() {
    return this.#ends > GlobalData.SvrSecs;
  }
  #check = () => {
    this.homeBtn(ButtonIdDefine.BID_MacBox, this.#runs);
    if (this.#runs) atSecond(this.#ends, this, this.#check);
    else this.TurnOff();
  };
  override InitLay() {
    const { btnFresh, btnPack } = this.ui;
    greyWhileAsked(BOX, btnFresh, btnPack);
  }
  override CanOpen() {
    return this.#runs;
  }
  override DrawUI() {
    const { ui } = this;
    const { isopen = false, isbuy = false, items = [], numyb = 0, totalrefreshtimes = 0 } = this.#box ?? {};
    ui.listItm.array = Array.from({ length: Math.max(PLACES, items.length) }, (_, n) => ({
      item: isopen ? items[n] : undefined,
      core: n === 0,
    }));
    ui.htmlDesc.html = html`已累积${numyb}${LT('元宝')}，购买后与盒中奖励一并获得${totalrefreshtimes ? `（已刷新${totalrefreshtimes}次）` : ''}`;
    ui.btnDone.visible = !isopen;
    ui.btnFresh.visible = ui.btnPack.visible = isopen;
    ui.btnFresh.disabled = isbuy || this.#usedUp;
    ui.btnPack.disabled = isbuy || !this.#goods;
    ui.btnPack.label = isbuy ? LT('已购买') : PlatformInterface.getMe().RmbDesc(this.#goods?.needMoney ?? 0);
    this.#time.runTo(this.#ends);
  }
  /** Each place turns over; the best thing gleams. */
  #reveal() {
    for (const place of this.ui.listItm.cells) {
      const { sign, ctn } = place.ui;
      place.scaleX = 0;
      clock.tween(place, { scaleX: 1 }, TURN);
      if (sign.visible) ResUtils.playSkEffect(ctn, GLEAM);
    }
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    MacBoxCell: Place;
  }
}
cell('MacBoxCell', (k, { item, core }) => {
  showIcon(k.ctn, item);
  k.bg.visible = !item;
  k.ctn.visible = item !== undefined;
  k.sign.visible = item !== undefined && core;
  k.sign.text = '大奖';
  k.labName.text = (item && infoOf(item).baseInfo?.name) ?? '';
});
