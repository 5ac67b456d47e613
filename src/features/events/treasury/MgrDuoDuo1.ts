// Draws of heroes are counted: they climb a ladder of rewards, and open the levels of a treasury.
import { Cmd, type CmdIn } from '#gen/net';
import { TplMoreAct } from '#gen/tables';
import { huodongzi11UI, huodongzi32UI } from '#gen/ui';
import {
  EndsIn,
  GlobalRef,
  LT,
  MgrActBase,
  MgrCmn,
  once,
  PanelRMBGift,
  Parse2Itm,
  packsIn,
  ResTypeEm,
  rows,
  sendOnce,
  type Trade,
} from '#kit';

const COUPON = ResTypeEm.RTE_YUJITIE;
/** So many coupons are worth a visit. */
const WORTH = 5;

/**
 * Holds the last 28.98 message, from which the count of draws and the purchases are read. The
 * ladder is drawn here, while the treasury panel takes its goods, trades and time left from this
 * class.
 */
export class MgrDuoDuo1 extends MgrActBase<huodongzi11UI> {
  static getMe = once(() => new MgrDuoDuo1(huodongzi11UI));
  #told: CmdIn['28.98'] | undefined;
  override on = this.msgs({
    '28.98': (b) => {
      this.#told = b;
      this.#changed();
    },
  });
  override onOpen = this.whileOpen({ UIE_URes: () => this.#changed() });
  override tap = this.taps({
    btnRwd: () => GlobalRef.PanelFestSmRwd.showRwds(() => this.goals()),
    btnGift: () => PanelRMBGift.getMe().open({ title: LT('限时礼包'), packs: () => packsIn(this.#first?.bgRes) }),
    btnTrea: () => PanelZjyjTrea.getMe().TurnOn(),
  });
  get smNum() {
    return this.#told?.times ?? 0;
  }
  /** Its first line also tells what belongs to the whole event. */
  get #first() {
    return this.act.lines[0];
  }
  /**
   * The treasury reads its numbers from here, so it has to be redrawn along with the ladder.
   */
  #changed() {
    this.Redraw();
    if (this.isOpen) this.RedDot();
    PanelZjyjTrea.getMe().Redraw();
  }
  override goals() {
    return this.act.goals(this.smNum);
  }
  override RedDot() {
    this.tabDot(ResTypeEm.GetOwnResNum(COUPON) >= WORTH || this.goals().some(({ can, got }) => can && !got));
  }
  override DrawUI() {
    const { ui } = this;
    const goals = this.goals();
    // The first step that is unclaimed or out of reach. With 35 draws and nothing claimed this is
    // 10, shown as 35/10; with 10 and 30 claimed it is 60.
    const next = goals.find(({ tpl, got }) => !got || tpl.param1 > this.smNum) ?? goals.at(-1);
    ui.htmlDesc.html = this.act.tpl.desc;
    ui.imgTip.visible = ResTypeEm.GetOwnResNum(COUPON) >= WORTH;
    ui.imgTip2.visible = goals.some(({ can, got }) => can && !got);
    ui.listPrevRwd.array = Parse2Itm(this.#first?.plain ?? '', '|', ':');
    if (!next) return;
    ui.BmpNum.text = `${this.smNum}/${next.tpl.param1}`;
    // An unclaimed step may be long passed, as in 35/10, so the share is capped at a full bar.
    ui.progRwd.value = Math.min(1, this.smNum / next.tpl.param1);
  }
  /**
   * The event's first line names the version of the goods; without a line, version 0 is looked up.
   */
  get goods() {
    return rows(TplMoreAct, { ver: this.#first?.param3 ?? 0 });
  }
  /**
   * Built anew on each reading, from the goods and the last message. Goods without an item are
   * left out, those never bought count 0, and those that need more draws carry a lock.
   */
  get trades(): Trade[] {
    return this.goods.flatMap(({ id, items: item, reqnum, limit, lev, reqUp }) => {
      const about = `coupon goods ${id}`;
      if (!item) return [];
      return {
        item,
        limit,
        price: { coinType: COUPON, cost: reqnum },
        bought: this.#told?.prize.find(({ nindex }) => nindex === id)?.ntimes ?? 0,
        ...(this.smNum < reqUp && { lock: { words: LT('宝库&0&级解锁', lev), why: '宝库等级不足' as const } }),
        // This trade keeps the numbers of the moment it was built, so the current one is looked up
        // by its key.
        now: () => this.trades.find((trade) => trade.about === about),
        about,
        buy: (ntimes) => sendOnce(Cmd.drawTreasury, { nindex: id, ntimes }, about),
      };
    });
  }
  get left() {
    return this.act.left;
  }
}
/** Goods for coupons; the more draws, the better ones. */
export class PanelZjyjTrea extends MgrCmn<huodongzi32UI> {
  static getMe = once(() => new PanelZjyjTrea(huodongzi32UI));
  readonly #time = this.clock('labTickAct', EndsIn);
  override Opened() {
    this.#time.run(MgrDuoDuo1.getMe().left);
  }
  override DrawUI() {
    const { ui } = this;
    const { goods, trades, smNum } = MgrDuoDuo1.getMe();
    // The rows must run from the lowest level to the highest. With 35 draws, level 3 at 50 is
    // next, so level 2 is shown with 35/50 and a bar at 0.7. Past the last level nothing is next,
    // and the bar is full.
    const next = goods.find(({ lev, reqUp }) => lev > 1 && reqUp > smNum);
    const goal = (next ?? goods.at(-1))?.reqUp ?? 0;
    ui.listItem.array = trades;
    ui.boxCoin.dataSource = { coinType: COUPON, cost: 0 };
    ui.labCurLev.text = String(next ? next.lev - 1 : (goods.at(-1)?.lev ?? 0));
    ui.proVal.value = next ? smNum / goal : 1;
    ui.labPoints.text = `${smNum}/${goal}`;
  }
}
