// The altar of the war gods: a totem for each class, which grows by what is bought for it.
import type { CmdIn, pbGodFightJiSiInfo } from '#gen/net';
import { TblItem, TplChoiceness, TplReCharge, TplWorship, TplWorshipAttr } from '#gen/tables';
import { wushenjtUI } from '#gen/ui';
import {
  AttrUtils,
  CardJobDefine,
  Cmd,
  cell,
  countStanding,
  EconomySrv,
  EntityCardMgr,
  FlowTextUtils,
  fitSnugly,
  GlobalData,
  GlobalID,
  GlobalRef,
  type IdCount,
  LT,
  lacks,
  leadTo,
  MgrCmn,
  once,
  PlatformInterface,
  ResTypeEm,
  richText,
  row,
  rows,
  ShowCoinStr,
  ShowPrice,
  sendOnce,
  showIcon,
  showPicture,
  TipBox,
  ToLev,
  type Turn,
} from '#kit';

/** Classes in the order of the tabs. */
const JOBS = [1, 2, 0, 3];
/**
 * Query types of the one altar command. `buy` names the offer in `parm1`; `preview` asks what
 * everything would cost, and `all` is sent once the player confirms that answer.
 */
const ASK = { buy: 0, refresh: 1, preview: 4, all: 5 };
/** Global values: refreshes a day, free and bought, and the price of those; the pack that makes all cheaper, and from which level it shows. */
const FREE = 433;
const BOUGHT = 434;
const PRICE = 435;
const PACK = 834;
const FROM = 608;
/** What privileges add to the refreshes. */
const MORE_FREE = 9;
const MORE_BOUGHT = 8;
/** Where the pack is sold. */
const OFFER = 302;
interface Offer {
  item: IdCount;
  coin: number;
  /** Now, and what it costs others. */
  price: number;
  full: number;
  /** With the privilege. */
  reduced: number;
  /** 0 where the totem grows no more. */
  progress: number;
  got: boolean;
  buy(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    WorshipCell: Offer;
  }
}
const privilege = (kind: number) => GlobalRef.s_SpeRightShop.GetValueBySPType(kind);

/**
 * Holds the totems as message 2.100 tells them and draws the one whose tab is selected. Buying and
 * refreshing change nothing here: they send a request, and what came of it shows when the next
 * 2.100 arrives.
 */
export class Mgrwsjisi extends MgrCmn<wushenjtUI> {
  static getMe = once(() => new Mgrwsjisi(wushenjtUI));
  override cfg = { free: true, hideSheildTip: true };
  #totems = new Map<number, pbGodFightJiSiInfo>();
  override on = this.msgs({
    '2.100': ({ infos }) => {
      // The whole map is replaced, so a class that the message leaves out falls back to the level
      // 0 totem of `#totem`.
      this.#totems = new Map(infos.map((totem) => [totem.job, totem]));
      this.Redraw();
    },
    spchange: () => this.Redraw(),
  });
  override onOpen = this.whileOpen({ '2.113': (preview) => this.#confirm(preview) });
  override tap = this.taps({
    btnRefresh: () => this.#ask(ASK.refresh),
    btnAll: () => (this.#left.free + this.#left.bought > 0 ? this.#ask(ASK.preview) : FlowTextUtils.messageLocal('今日刷新次数已用完')),
    btnCharge: () => void EconomySrv.rechargeGoods(row(TplChoiceness, OFFER)?.rechargeid ?? 0),
    btnSP: () => leadTo(() => GlobalRef.s_SpeRightShop.TurnOn()),
  });

  override MgrInit() {
    // Joined into one string, such as 1,0,0,2, so that a change in a single totem changes the
    // value.
    countStanding(() => [...this.#totems.values()].map(({ usedfreetime }) => usedfreetime).join());
    // A hero gets the attributes of the totem of its class, at that totem's level. A class whose
    // totem is not known yet counts as level 0, and a hero that is not found has class -1; without
    // a matching row the list is empty.
    AttrUtils.bindFuncExt('hero', (id) => {
      const { job = -1 } = EntityCardMgr.getMe().FindByOnlyID(id) ?? {};
      return rows(TplWorshipAttr, { job, lev: this.#totems.get(job)?.lev ?? 0 })[0]?.attr ?? [];
    });
  }

  get #job() {
    // The tab index is not the class: the first tab gives class 1, the third class 0. Without a
    // valid selection it is class 1.
    return JOBS[this.ui.tabJob.selectedIndex] ?? 1;
  }
  get #totem() {
    // Stands in until the server has told of this class; the empty `buyedtime` makes both offers
    // count as not bought.
    const none = { job: this.#job, lev: 0, step: 0, usedfreetime: 0, dayusedtotal: 0, buyedtime: [] };
    return this.#totems.get(this.#job) ?? none;
  }
  get #left() {
    // `dayusedtotal` counts free and paid refreshes together, so the paid ones are the difference:
    // with 3 in total and 1 free, 2 come off the paid allowance.
    const { usedfreetime, dayusedtotal } = this.#totem;
    return {
      free: privilege(MORE_FREE) + GlobalID.getVal(FREE) - usedfreetime,
      bought: privilege(MORE_BOUGHT) + GlobalID.getVal(BOUGHT) - (dayusedtotal - usedfreetime),
    };
  }
  get #cheap() {
    return GlobalRef.s_SpeRightShop.chkPrivilege(GlobalID.getVal(PACK));
  }
  #ask(querytype: number, parm1 = 0, job = this.#job) {
    sendOnce(Cmd.warGodAltar, { querytype, job, parm1 }); // also what all would cost: until that is told, he turns to no other totem
  }
  /**
   * The class comes from the answer and not from the open tab, so that confirming buys for the
   * totem whose costs were shown.
   */
  #confirm({ job, costfreetime, costpaytime, costyb, costgold, gotitemcount, gotitemid }: CmdIn['2.113']) {
    const got = `${ShowCoinStr(gotitemcount)}${row(TblItem, gotitemid)?.name ?? ''}`;
    TipBox.STip(
      richText('本次将消耗&0&次免费刷新、&1&次付费刷新、&2&元宝和&…', ...[costfreetime, costpaytime, costyb, costgold].map(ShowPrice), got),
      () => this.#ask(ASK.all, 0, job),
    );
  }

  override InitLay() {
    this.ui.tabJob.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabJob.selectedIndex = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const job = this.#job;
    const { lev, step } = this.#totem;
    const now = rows(TplWorshipAttr, { job, lev })[0];
    // No row for the next level means that the totem is fully grown: the bar is full, the progress
    // text empty and the sign for the maximum visible.
    const next = rows(TplWorshipAttr, { job, lev: lev + 1 })[0];
    showPicture(ui.imgJob, CardJobDefine.getIcon(job));
    ui.jobname.text = now?.name ?? '';
    ui.labLev.text = ToLev(lev);
    // The `|| 1` keeps a missing or zero `prog` from dividing by zero. A step of 25 out of 50
    // fills half the bar.
    ui.prgStep.value = next ? step / (now?.prog || 1) : 1;
    ui.labProg.text = next ? `${step}/${now?.prog ?? 0}` : '';
    ui.imgMax.visible = !next;
    ui.listUplevAttr.array = (now?.attr ?? []).map((attr): Turn => {
      // Matched by type and not by position, as the rows of two levels need not list their
      // attributes in the same order. A value that does not rise gets no `next`.
      const grown = next?.attr.find(({ type }) => type === attr.type);
      return { now: attr, next: grown && grown.value > attr.value ? grown : undefined };
    });
    ui.listWorship.array = this.#offers;
    this.#drawRefresh();
    this.#drawPrivilege();
    fitSnugly(this);
  }
  get #offers(): Offer[] {
    const tpl = rows(TplWorship, { job: this.#job })[0];
    const { buyedtime, lev } = this.#totem;
    const grows = rows(TplWorshipAttr, { job: this.#job, lev: lev + 1 }).length > 0;
    const cheap = this.#cheap;
    // `n` is the offer's fixed number, 0 for gold and 1 for the other coin; it indexes `buyedtime`
    // and goes to the server, so it must not shift when one item is missing. Prices are the full
    // one, then the reduced one: 200 and 160 cost a holder of the pack 160. A lone price serves as
    // both.
    const offer = (n: number, coin: number, item: IdCount | undefined, prices: readonly number[], progress: number): Offer[] => {
      const [full = 0, reduced = full] = prices;
      const price = cheap ? reduced : full;
      const buy = () => {
        // Nothing is sent while the player lacks the price, which is the one worked out when this
        // list was built.
        if (!lacks({ coinType: coin, cost: price })) this.#ask(ASK.buy, n);
      };
      return item ? [{ item, coin, full, reduced, price, progress: grows ? progress : 0, got: buyedtime[n] === 1, buy }] : [];
    };
    return tpl
      ? [
          ...offer(0, ResTypeEm.RTE_JINBI, tpl.goldGood, tpl.goldPrice, tpl.goldPro),
          ...offer(1, ResTypeEm.RTE_YB, tpl.ybGood, tpl.ybPrice, tpl.ybPro),
        ]
      : [];
  }
  #drawRefresh() {
    const { ui } = this;
    const { free, bought } = this.#left;
    // The counts can fall below zero, for instance when more was used than is now allowed, hence
    // the floor of 0.
    ui.labTimes.text = `${LT('剩余免费刷新')}${Math.max(0, free)}${LT('次，付费刷新')}${Math.max(0, bought)}${LT('次#102136')}`;
    const price = free > 0 ? '免费刷新' : `${GlobalID.getVal(PRICE)}${LT('元宝')}${LT('刷新')}`;
    const sold = this.#totem.buyedtime.includes(1); // it only brings back what has been bought
    const left = free > 0 || bought > 0;
    // Three cases: something bought and refreshes left shows the price and can be tapped; nothing
    // bought shows that no refresh is needed; none left shows the price, but disabled.
    ui.btnRefresh.label = sold || !left ? price : '无需刷新';
    ui.btnRefresh.disabled = !sold || !left;
  }
  #drawPrivilege() {
    const { ui } = this;
    const offered = GlobalData.MyLev() >= GlobalID.getVal(FROM);
    const pack = row(TplChoiceness, OFFER);
    const goods = row(TplReCharge, pack?.rechargeid ?? 0);
    // From the given level on, holders of the pack see the button that buys all, and others see
    // the pack itself, provided its goods row exists.
    ui.btnAll.visible = offered && this.#cheap;
    ui.boxPriv.visible = offered && !this.#cheap && goods !== undefined;
    ui.listPrivRwd.array = pack?.rwd ?? [];
    // Only offers that the pack makes cheaper count. 160 instead of 200 gives 0.8, told as 8折;
    // with no such offer the discount is left out, since the minimum of an empty list would be
    // Infinity.
    const parts = this.#offers.flatMap(({ full, reduced }) => (reduced < full ? reduced / full : []));
    ui.labPriv.text = `献祭特权：${parts.length ? `祭品低至${inTenths(Math.min(...parts))}折，` : ''}每日可多刷新`;
    ui.btnCharge.label = PlatformInterface.getMe().RmbDesc(goods?.needMoney ?? 0);
  }
}
/** As discounts are told. */
const inTenths = (part: number) => Math.round(100 * part) / 10;
// A progress of 0, as for a fully grown totem, leaves its label empty, and a discount shows only
// below the full price. Once bought, the cost disappears and the button is disabled.
cell('WorshipCell', (k, { item, coin, price, full, progress, got, buy }) => {
  showIcon(k.boxIcon, item);
  k.name.text = row(TblItem, item.id)?.name ?? '';
  k.prog.text = progress ? LT('进度+') + progress : '';
  k.discount.text = price < full ? `${inTenths(price / full)}折` : '';
  k.boxCost.dataSource = got ? undefined : { coinType: coin, cost: price, bare: true };
  k.btnBuy.label = got ? '已购买' : '';
  k.btnBuy.disabled = got;
  k.btnBuy.tap = buy;
});
