// Blind boxes: the player looks into each once for nothing, and may buy what he has found. Some give back for what he has paid.
import type { CmdIn, LuckyBoxInfo } from '#gen/net';
import { TplBeautyCheat, TplReCharge } from '#gen/tables';
import { meirencifuUI } from '#gen/ui';
import {
  ButtonIdDefine,
  Cmd,
  cell,
  claim,
  clock,
  EconomySrv,
  EndsIn,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type IdCount,
  LT,
  MgrCmn,
  once,
  Parse2Itm,
  row,
  ShowLeftStrBySec,
  sendOnce,
  showIcon,
  TimerMode,
  TimerOfSvr,
} from '#kit';

const SLOTS = 6;
const CLOSED = '待抽取';
/** Below which icon of the home screen the time left stands. */
const HOME_TIME = 9;
const Ask = { draw: 0, claim: 1 };
/** The strip of what may be in a box: so many times the same, and milliseconds for each thing that passes by. */
const ROUNDS = 4;
const PACE = 140;
/** The strip stops with the drawn thing in its middle. */
const BEFORE = 2;

interface BoxTab {
  tpl: TplBeautyCheat;
  dot: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    BlindBoxTab: BoxTab;
    /** What is in a place; a word where there is nothing. */
    RTIconGridName3: IdCount | string;
  }
}
/** What may be in a box; two characters stand before it. */
const mayBeIn = ({ rwds2 }: TplBeautyCheat) => Parse2Itm(rwds2.slice(2));

/**
 * The server's 2.84 brings the event and its boxes, and the answer to 2.85 what one look has
 * found; both end in Redraw, which draws from #told, #boxes and #chosen. A box with yb is feedback
 * for payments, one without it is a blind box.
 */
export class BeautyCheatAct extends MgrCmn<meirencifuUI> {
  static getMe = once(() => new BeautyCheatAct(meirencifuUI));
  #told: CmdIn['2.84'] | undefined;
  /**
   * Kept apart from #told by box index, since the answer to a look adds what was found before the
   * next 2.84 tells of it.
   */
  #boxes = new Map<number, Pick<LuckyBoxInfo, 'isgot'> & { items: readonly IdCount[] }>();
  /**
   * A position in #tpls, not the index of a box.
   */
  #chosen = 0;
  readonly #home = new TimerOfSvr(TimerMode.Down);
  readonly #left = this.clock('labTime', EndsIn);
  override on = this.msgs({
    '2.84': (b) => {
      this.#told = b;
      for (const { nindex, isgot, randitems } of b.boxinfos) this.#boxes.set(nindex, { isgot, items: randitems });
      // Set before the timer starts. At zero the dot and the buttons are worked out once more, as
      // no message need come when the time is up.
      this.#home.ListenFun = (left) => {
        GlobalRef.s_HDEntry.SetTimeEnd(HOME_TIME, ShowLeftStrBySec(left));
        if (left > 0) return;
        this.ChkRD();
        this.Redraw();
      };
      this.#home.runTo(b.endtime);
      this.ChkRD();
      this.Redraw();
    },
    '2.47': () => this.ChkRD(),
    '28.29': () => this.ChkRD(),
    '2.6:2.85': ({ code, parm1, items }) => {
      if (!code) this.#drawn(Number(parm1), items);
    },
  });
  override tap = this.taps({ btnGet: () => this.#get() });
  get #tpls() {
    return (this.#told?.boxinfos ?? []).flatMap(({ nindex }) => row(TplBeautyCheat, nindex) ?? []);
  }
  get #tpl() {
    return this.#tpls[this.#chosen];
  }
  get #open() {
    // Before the first 2.84 both are 0, and no time lies between them, so it counts as closed.
    const { begintime = 0, endtime = 0 } = this.#told ?? {};
    const now = GlobalData.SvrSecs;
    return begintime < now && now < endtime;
  }
  #waits(tpl: TplBeautyCheat) {
    const { isgot = false, items = [] } = this.#boxes.get(tpl.index) ?? {};
    // A feedback box waits once enough is paid, say 600 of 600; a blind box waits only for its
    // free look, not for the purchase.
    return this.#open && !isgot && (tpl.yb ? (this.#told?.rechargedyb ?? 0) >= tpl.yb : !items.length);
  }
  override ChkRD() {
    if (!this.#told?.boxinfos.length) return;
    this.homeBtn(ButtonIdDefine.BID_Tong, this.#open);
    this.dot(
      this.#tpls.some((tpl) => this.#waits(tpl)),
      'RedEm_Manghe',
    );
  }
  override InitLay() {
    this.ui.listTab.selectHandler = (index) => this.#choose(index);
  }
  override Opened() {
    const { listTab } = this.ui;
    if (listTab.selectedIndex === 0) this.#choose(0);
    else listTab.selectedIndex = 0;
  }
  #choose(index: number) {
    this.#chosen = index;
    // A strip still running for the box left behind would otherwise go on, and at its end redraw
    // and pop in this one. It is hidden before Redraw, because #drawLottery reads whether it is
    // seen.
    this.untilClosed.clear('strip');
    this.ui.boxPrev.visible = false;
    this.Redraw();
    this.#popIn();
  }
  override DrawUI() {
    const { ui } = this;
    const tpl = this.#tpl;
    this.#left.runTo(this.#told?.endtime ?? 0);
    ui.listTab.array = this.#tpls.map((one) => ({ tpl: one, dot: this.#waits(one) }));
    ui.boxDesc.visible = tpl !== undefined && !tpl.yb;
    ui.boxBack.visible = tpl !== undefined && tpl.yb > 0;
    if (!tpl) return;
    if (tpl.yb) this.#drawFeedback(tpl);
    else this.#drawLottery(tpl);
  }
  #drawLottery(tpl: TplBeautyCheat) {
    const { listRwd, btnGet, imgTip1, boxPrev } = this.ui;
    const { isgot = false, items = [] } = this.#boxes.get(tpl.index) ?? {};
    // While the strip runs, a redraw still shows closed slots, so nothing is given away early.
    const found = boxPrev.visible ? [] : items;
    const price = row(TplReCharge, tpl.chargeid)?.needMoney ?? 0;
    // Four things found leave two slots marked 空; none found gives six closed ones. Math.max keeps
    // the length from going below zero, which Array would throw on.
    listRwd.array = [...found, ...Array<string>(Math.max(0, SLOTS - found.length)).fill(found.length ? '空' : CLOSED)];
    btnGet.label = isgot ? LT('已购买') : items.length ? LT('&0&元购买', price) : LT('免费抽取');
    btnGet.disabled = isgot || boxPrev.visible || !this.#open;
    imgTip1.visible = this.#open && !isgot && !items.length;
  }
  #drawFeedback(tpl: TplBeautyCheat) {
    const { listRwd, label2, labProExp, proVipExp, btnBack, imgTip2 } = this.ui;
    const paid = this.#told?.rechargedyb ?? 0;
    const got = this.#boxes.get(tpl.index)?.isgot ?? false;
    listRwd.array = tpl.rwds3;
    label2.text = Math.max(0, tpl.yb - paid) + LT('元宝');
    labProExp.text = `${Math.min(paid, tpl.yb)}/${tpl.yb}`;
    proVipExp.value = Math.min(1, paid / tpl.yb);
    claim(btnBack, { got, can: this.#open && paid >= tpl.yb }, () => this.#ask(Ask.claim, tpl), imgTip2);
  }
  #ask(opttype: number, { index: param1 }: TplBeautyCheat) {
    sendOnce(Cmd.luckyBox, { opttype, param1 });
  }
  #get() {
    const tpl = this.#tpl;
    const goods = tpl && row(TplReCharge, tpl.chargeid);
    if (!tpl) return;
    // The same button first looks, then buys: as long as nothing was found it asks for the free
    // draw, after that it goes on to the payment, if the goods have a row.
    if (!this.#boxes.get(tpl.index)?.items.length) this.#ask(Ask.draw, tpl);
    else if (goods) EconomySrv.gotoPrepay(goods, tpl.index);
  }
  /** Feedback has no secret to reveal. */
  #drawn(index: number, items: readonly IdCount[]) {
    const tpl = row(TplBeautyCheat, index);
    const [first] = items;
    if (!tpl || tpl.yb || !first) return;
    this.#boxes.set(index, { isgot: false, ...this.#boxes.get(index), items });
    // Comes before Redraw, which must find the strip visible to keep the slots closed. With the
    // window shut or another box chosen the find is only stored.
    if (this.isOpen && tpl === this.#tpl) this.#reveal(first, mayBeIn(tpl));
    this.ChkRD();
    this.Redraw();
  }
  /** A strip of all that may be in the box runs past, and stops on what is. */
  #reveal(first: IdCount, others: readonly IdCount[]) {
    const { boxPrev, listPrevRwd } = this.ui;
    const round = [first, ...others];
    // With seven others a round has 8 things, so the drawn one opens the last round at place 24
    // and the strip stops at 3 * 8 - 2 = 22, two places ahead of it.
    const stop = (ROUNDS - 1) * round.length - BEFORE;
    boxPrev.visible = true;
    listPrevRwd.array = Array.from({ length: ROUNDS }, () => round).flat();
    listPrevRwd.scrollTo(0);
    const began = clock.now;
    const lasts = stop * PACE;
    this.untilClosed.loop(
      16,
      () => {
        const part = Math.min(1, (clock.now - began) / lasts);
        // Slows down towards the end: after half of the time three quarters of the way are done.
        listPrevRwd.scrollBar.value = listPrevRwd.pitch * stop * (1 - (1 - part) ** 2);
        if (clock.now - began < lasts + 600) return;
        this.untilClosed.clear('strip');
        boxPrev.visible = false;
        this.Redraw();
        this.#popIn();
      },
      'strip',
    );
  }
  #popIn() {
    for (const [n, slot] of this.ui.listRwd.cells.entries())
      this.untilClosed.tween(slot, { alpha: 0, scaleX: 0.5, scaleY: 0.5 }, 200, { from: true, delay: 60 * n });
  }
  override Closed() {
    // Left visible, it would make #drawLottery hide what was found.
    this.ui.boxPrev.visible = false;
  }
}
cell('BlindBoxTab', (k, { tpl, dot }) => {
  k.name.text = tpl.yb ? `累充${tpl.yb}元宝` : `${row(TplReCharge, tpl.chargeid)?.needMoney ?? 0}元盲盒`;
  k.ctn.skin = tpl.pic;
  k.tip.visible = dot;
});
// A slot is a thing, the closed word or the word for empty. Only a closed one has the mask and a
// tap, which tells to draw first; the others get undefined, so a cell used again keeps no old tap.
cell('RTIconGridName3', (k, slot, self) => {
  const found = typeof slot === 'string' ? undefined : slot;
  const icon = found && showIcon(k.ctn, found);
  k.imask.visible = slot === CLOSED;
  k.ctn.visible = found !== undefined;
  k.name.text = typeof slot === 'string' ? slot : (icon?.info?.baseInfo?.name ?? '');
  self.tap = slot !== CLOSED ? undefined : () => FlowTextUtils.messageLocal('请先抽取盲盒');
});
