// Lucky bags: a tower of floors, on each of which the player opens one bag.
import type { CmdIn } from '#gen/net';
import { type TplActivityMain, TplLuckyWelfareBag } from '#gen/tables';
import { fudaiUI } from '#gen/ui';
import {
  askReturns,
  Cmd,
  CommonColor,
  cell,
  claim,
  cStr,
  DrawLog,
  FlowTextUtils,
  GlobalData,
  greyWhileAsked,
  html,
  type IdCount,
  LT,
  MgrSingleActBase,
  moneyPacks,
  OddsWindow,
  once,
  owned,
  PanelRMBGift,
  rows,
  ScoreShop,
  ShowCoinStr,
  sendOnce,
  showIcon,
} from '#kit';
import { MgrFDPoints } from './MgrFDPoints.ts';

const BIG = 17;
const KIND = 1;
const SHOP = 94;
const ICON = 27;
/** What opening and claiming name: after either, the floors stand otherwise. */
const BAGS = 'lucky bags';
/**
 * One bag as the grid draws it. All bags of a floor share the same state, and at most one of them
 * has found set.
 */
interface Bag {
  /** From 1. */
  place: number;
  /** What was found there; other bags of an open floor stay shut. */
  found: IdCount | undefined;
  state: 'open' | 'next' | 'later';
}
interface Floor {
  tpl: TplLuckyWelfareBag;
  drawn: boolean;
  /** Its prize has been claimed. */
  taken: boolean;
  bags: readonly Bag[];
}
export class MgrFDBag extends MgrSingleActBase<fudaiUI> {
  static getMe = once(() => new MgrFDBag(fudaiUI, { big: [BIG], dot: 'RedEm_xingyunwelf1', icon: ICON, fresh: true }));
  /**
   * The last full report of the server, undefined until the first one comes; the floors are
   * derived from it on every use.
   */
  #told: CmdIn['28.61'] | undefined;
  /**
   * How many floors were open at the last draw. No count equals -1, so the first draw after
   * opening scrolls the list.
   */
  #shown = -1;
  points = 0;
  paid = 0;
  override on = this.msgs({
    '28.61': (b) => {
      // Stored before #earn, which redraws at once and would otherwise show the floors of the
      // previous report.
      this.#told = b;
      this.#earn(b);
    },
    '28.46': (b) => this.#earn(b),
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnLookRwd: () => this.#preview(),
    btnLookLog: () => this.#log(),
    btnSvrPoint: () => MgrFDPoints.getMe().TurnOn(),
    btnShop: () => this.#shop(),
    btnAddItem: () => {
      // The pack numbers stand in the first line of the event, joined by bars: "481|482" becomes
      // [481, 482]. An empty text becomes [0], as Number('') is 0.
      const ids = String(this.act?.lines[0]?.bgRes ?? '')
        .split('|')
        .map(Number);
      PanelRMBGift.getMe().open({ title: LT('福袋礼包'), packs: () => moneyPacks(ids) });
    },
  });
  protected override choose(open: readonly TplActivityMain[]) {
    return open.find(({ subType }) => subType === KIND);
  }
  /** With more money or points, goals for all players may be reached. */
  #earn({ nYb, nVal }: { nYb: number; nVal: number }) {
    // The goals are asked for again only in an open window and when a value has changed. The
    // comparison must come before the next line, which overwrites the old values.
    if (this.isOpen && (nYb !== this.paid || nVal !== this.points)) this.act?.ask();
    [this.paid, this.points] = [nYb, nVal];
    this.Redraw();
    // The window of points keeps no copy of these two numbers, so it has to be redrawn from here.
    MgrFDPoints.getMe().Redraw();
  }
  /**
   * Joins the table's floors with the server's records by position, so both must run in the same
   * order. With two records the floors at 0 and 1 are open, the one at 2 is next and the rest are
   * later. Without an event the type falls to 0.
   */
  get #floors(): Floor[] {
    const drawn = this.#told?.datas ?? [];
    return rows(TplLuckyWelfareBag, { type: this.act?.lines[0]?.param3 ?? 0 }).map((tpl, n) => {
      const found = drawn[n];
      return {
        tpl,
        drawn: found !== undefined,
        taken: found !== undefined && !Number(found.item?.itemcount),
        bags: Array.from({ length: tpl.wefbagNum }, (_, at) => ({
          ...({ place: at + 1, state: found ? 'open' : n === drawn.length ? 'next' : 'later' } as const),
          found: found?.item && found.nIndex === at + 1 ? { id: Number(found.item.itemid), cnt: Number(found.item.itemcount) } : undefined,
        })),
      };
    });
  }
  #preview() {
    OddsWindow.getMe().open(
      this.#floors.map(({ tpl }) => {
        // Each line reads id_count_rate, the rate in hundredths of a percent: "701002_50_2000" is
        // 50 of item 701002 at 20 percent. A missing count is taken as 1, a missing rate as 0.
        const prizes = tpl.rwdPriview.map((line) => {
          const [id = 0, cnt = 1, rate = 0] = line.split('_').map(Number);
          return { id, cnt, chance: rate / 100 };
        });
        return { name: `${tpl.floor}层`, shelves: [{ prizes }] };
      }),
    );
  }
  #log() {
    const own = (this.#told?.logs ?? []).map(({ dwtime: logtime, item }) => ({
      logtime,
      playername: GlobalData.name,
      itemid: Number(item?.itemid ?? 0),
      itemnum: Number(item?.itemcount ?? 0),
    }));
    DrawLog.getMe().openByme(own);
  }
  #shop() {
    const shop = this.events.find(({ tpl }) => tpl.subType === SHOP);
    if (shop) ScoreShop.getMe().openType(BIG, shop.tpl.mainID, '福袋商店', { marks: false });
    else FlowTextUtils.messageLocal('活动未开启');
  }
  override DrawUI() {
    const { ui } = this;
    const floors = this.#floors;
    const cost = floors[0]?.tpl.costItem;
    const next = this.#told?.datas.length ?? 0;
    ui.listItems.array = floors;
    // Scrolls only when the number of open floors has changed, so that other redraws leave the
    // player's own scrolling alone. With 3 of 5 floors open it goes to 2, the floor opened last;
    // with all 5 open it stops at 3, and with none at 0.
    if (next !== this.#shown) ui.listItems.scrollTo(Math.max(0, Math.min(next - 1, floors.length - 2)));
    this.#shown = next;
    ui.imgCost.itemID = cost?.id ?? 0;
    ui.htmlCost.text = String(GlobalData.GetBag.GetItemCnt(cost?.id ?? 0));
    // A text that is not a number gives NaN, which || turns into 0, and the coin box is hidden.
    const coinType = Number(this.act?.lines[0]?.plain) || 0;
    ui.boxCoin.visible = coinType > 0;
    ui.imgItemIcon.coinType = coinType;
    ui.labNum.text = ShowCoinStr(owned({ coinType, cost: 0 }));
    ui.labPoint.text = String(this.points);
    ui.labRecharge.text = ShowCoinStr(this.paid) + LT('元');
    ui.imgTip.visible = this.act?.goals().some(({ got, can }) => can && !got) ?? false;
  }
  override Closed() {
    // Without this, a window opened again with the same number of open floors would not be
    // scrolled.
    this.#shown = -1;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFDBagCell: Floor;
    RTFDBagGrid: Bag;
  }
}
cell('RTFDBagCell', (k, { tpl, drawn, taken, bags }) => {
  k.labFloor.text = LT('第#100267') + tpl.floor + LT('层#100268');
  k.imgCost.itemID = tpl.costItem?.id ?? 0;
  k.labNum.text = String(tpl.costItem?.cnt ?? 0);
  k.listGoods.array = bags;
  // Shares its key with the two requests below, so the button is grey while either opening or
  // claiming is under way.
  greyWhileAsked(BAGS, k.btnGetPrize);
  claim(k.btnGetPrize, { got: taken, can: drawn }, () => {
    const words = html`${LT('确认领取本层福袋的')}${cStr(1, CommonColor.CC_Lianglv)}${LT('份奖励？')}`;
    // The request goes out only from the confirmation. flatMap drops the shut bags, because an
    // undefined found becomes an empty list.
    askReturns({ title: '领取奖励', words, items: bags.flatMap(({ found }) => found ?? []) }, () =>
      sendOnce(Cmd.claimLuckyBag, { nIndex: tpl.floor }, BAGS),
    );
  });
});
cell('RTFDBagGrid', (k, { place, found, state }, self) => {
  k.ctn.visible = found !== undefined;
  k.ctn.gray = found?.cnt === 0;
  if (found) showIcon(k.ctn, found);
  k.imgBack.visible = !found;
  // Bright are the bag that was opened and all bags of the next floor; the shut bags of an open
  // floor and those of later floors are grey. Once the prize is claimed its count is 0, which
  // greys the icon alone.
  self.gray = !found && state !== 'next';
  self.tap =
    state === 'open'
      ? undefined
      : () => (state === 'next' ? sendOnce(Cmd.openLuckyBag, { nPos: place }, BAGS) : FlowTextUtils.messageLocal('请先开启上一层福袋'));
});
