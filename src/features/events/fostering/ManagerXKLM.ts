// A soldier is trained for seven days. On the last one the player makes a hero of him, no better than his training was.
import type { CmdIn } from '#gen/net';
import { TblCard, TblItem, TplReCharge } from '#gen/tables';
import { xiaokalami1UI, xiaokalamiUI } from '#gen/ui';
import {
  type ActEntry,
  buy,
  Cmd,
  CommonColor,
  cardItem,
  cell,
  coinPacks,
  cStr,
  DAY_MS,
  EconomySrv,
  EntityCard,
  entryOf,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  type Goal,
  greyWhileAsked,
  HeroPicker,
  html,
  LayGotItm,
  LT,
  lacks,
  MgrActBase,
  MgrCmn,
  once,
  owned,
  PanelRMBGift,
  PlatformInterface,
  packsIn,
  ResTypeEm,
  richText,
  row,
  rows,
  sendOnce,
  set,
  TipBox,
  take,
} from '#kit';

/** One of the three is on its way. */
const TRAINING = 'training';
/**
 * Days count from 0, so the seventh is 6.
 */
const LAST = 6;
/** Offers of a day; one of them may be taken. */
const OFFERS = 3;
const FOOD = 430_011;
/** A global value; its fourth part counts. */
const LIMITS = 401;
/**
 * Below least no hero can be chosen at all; from least up to just under good the player is asked
 * to confirm first.
 */
const Aptitude = { least: 90, good: 100 } as const;
const Ask = { train: 0, choose: 1 } as const;
/**
 * The answers that get words of their own in #answered.
 */
const Result = { full: 2, noRoom: 7 } as const;
const STARS = 5;
/**
 * Camps whose heroes are held back until aptitude has reached its limit.
 */
const YIN_YANG: readonly number[] = [4, 5];

const aptitudeOf = ({ CardID }: EntityCard) => row(TblCard, CardID)?.zizhi ?? 0;

/**
 * The panel draws from two sources: the last 28.157 message, with aptitude and chosen card, and
 * the event's goals for the day. A request changes nothing here by itself; the numbers move when
 * the next message comes. Until the first one has come, aptitude and card both count as 0.
 */
export class ManagerXKLM extends MgrActBase<xiaokalamiUI> {
  static getMe = once(() => new ManagerXKLM(xiaokalamiUI));
  #told: CmdIn['28.157'] | undefined;
  #shop: ActEntry | undefined;
  override on = this.msgs({
    '28.157': (b) => {
      this.#told = b;
      this.Redraw();
    },
    '2.6:28.156': ({ dwRet, nParam1 }) => this.#answered(dwRet, nParam1),
  });
  override onOpen = this.whileOpen({
    ownedChanged: () => {
      this.Redraw();
      this.RedDot();
    },
    lecgiftchange: () => this.RedDot(),
  });
  override tap = this.taps({
    btnTrain: () => ManagerTrainXKLM.getMe().TurnOn(),
    // #chosen also tells the player why nothing happens, so the request goes out just when it is
    // false.
    btnOnce: () => this.#chosen || sendOnce(Cmd.fosterSoldier, { opttype: Ask.train, param1: 1 }),
    btnTen: () => this.#choose(),
    ChooseBox: () => this.#choose(),
    btnItemOutput: () => {
      const { curzizhi = 0, choosecard = 0 } = this.#told ?? {};
      const done = choosecard > 0 || curzizhi >= this.#most;
      const desc = done ? '士兵不再需要培养丹' : LT('每日训练士兵可提升资质，最后一天可选择英雄');
      PanelRMBGift.getMe().open({ title: '培养礼包', desc, packs: () => this.#packs });
    },
  });
  /** The event behind it has the packs. */
  protected override beside({ tpl }: ActEntry) {
    // The packs are found by number alone: their event must have the mainID that follows this one.
    // Packs and the dot of the shop both read what is kept here.
    this.#shop = entryOf(tpl.mainID + 1);
    return this.#shop ? [this.#shop] : [];
  }
  get #packs() {
    const lines = this.#shop?.lines ?? [];
    // Lines with a type are bought with currency. Of those without one the last counts, and its
    // plain text lists the packs for money. With no shop event both parts start from nothing.
    const paid = lines.findLast(({ type }) => !type);
    const own = lines.filter(({ type }) => type);
    return [...(this.#shop ? coinPacks(this.#shop, own) : []), ...packsIn(paid?.plain)];
  }
  /** From 0; nothing before the first day and after the last. */
  get #day() {
    // Counted back from the end: with 6.5 days left it is 6 - 6 = 0, with half a day left 6 - 0 =
    // 6. With 7 days or more left the result is negative, which means not yet begun.
    const day = LAST - Math.floor(this.act.left / DAY_MS);
    return this.act.left > 0 && day >= 0 ? day : undefined;
  }
  /** What is offered today, and whether something of it was taken. */
  get today() {
    const day = this.#day;
    // Relies on the goals standing in order of days, three to each: day 2 takes those at 6, 7 and
    // 8. One of them taken closes the day for all three.
    const offers = day === undefined ? [] : this.goals().slice(OFFERS * day, OFFERS * (day + 1));
    return { offers, done: offers.some(({ got }) => got) };
  }
  /** The best that training can do. */
  get #most() {
    // From 0_0_0_120 comes 120. If the fourth part is absent the limit is 0, and any aptitude then
    // counts as full.
    return Number(GlobalID.getStrVal(LIMITS).split('_')[3] ?? 0);
  }
  /** Says that a hero is chosen already, if he is. */
  get #chosen() {
    const chosen = (this.#told?.choosecard ?? 0) > 0;
    if (chosen) FlowTextUtils.message('已选择英雄');
    return chosen;
  }
  #choose() {
    const aptitude = this.#told?.curzizhi ?? 0;
    const most = this.#most;
    // With aptitude 98 of 120 this lets through five-star heroes from 90 to 98 outside the two
    // held-back camps. At 120 the lower bound and the camps no longer matter, and any five-star
    // hero up to 120 fits, save those with the excluded icon.
    const fits = ({ star, zizhi, camp, icon }: TblCard) =>
      star === STARS &&
      zizhi <= aptitude &&
      !icon.endsWith('/head_2000.png') &&
      (aptitude >= most || (zizhi >= Aptitude.least && !YIN_YANG.includes(camp)));
    // Asked before the aptitude, so that a player who has his hero hears that and not that his
    // aptitude is too low.
    if (this.#chosen) return;
    if (aptitude < Aptitude.least) return FlowTextUtils.messageLocal('资质达到90后可选择英雄');
    // Aptitude and limit were read when the button was tapped; the list, the question and the
    // caption all keep to those values while the picker is open.
    HeroPicker.getMe().pickKind(
      () => rows(TblCard).flatMap((tpl) => (fits(tpl) ? tpl.id : [])),
      (hero) => {
        // Made before it is known whether a hero was picked, hence the fallback to 0; without a
        // hero it is not called.
        const ask = () => sendOnce(Cmd.fosterSoldier, { opttype: Ask.choose, param1: hero?.CardID ?? 0 });
        if (!hero) FlowTextUtils.messageLocal('请先选择英雄#100029');
        else if (aptitude < Aptitude.good)
          TipBox.STip(richText('当前资质未达到100，是否现在选择该英雄？'), ask, {
            note: `【${hero.Name}】资质${aptitudeOf(hero)}，选定后不可更换`,
          });
        else ask();
      },
      (hero) => (hero ? `【${hero.Name}】资质${aptitudeOf(hero)}` : `${LT('当前资质：')}${aptitude}，${LT('资质上限：')}${most}`),
    );
  }
  /**
   * Answers both requests. The reward window needs code 0 and a number that leads to a card's
   * item, so an answer without a hero just redraws.
   */
  #answered(code: number, hero: number) {
    const item = cardItem(hero);
    if (code === Result.full) FlowTextUtils.message('加成已满');
    if (code === Result.noRoom) FlowTextUtils.messageLocal('英雄背包已满');
    if (!code && item) LayGotItm.getMe().OpenLay([{ id: item, cnt: 1 }]);
    this.Redraw();
  }
  override RedDot() {
    const { offers, done } = this.today;
    // The first offer stands for the day: if it is free the price is 0 and the dot shows until one
    // of the three is taken.
    const price = offers[0]?.tpl.param1 ?? 0;
    const trains = offers.length > 0 && !done && GlobalData.CoinRes.YB >= price;
    // Calls on the last day alone, and just for a pack that can be had without a price.
    const shops = this.#day === LAST && (this.#shop?.goals() ?? []).some(({ can, tpl }) => can && !tpl.param2);
    this.tabDot(trains || shops);
    // The tab's dot is wanted with the panel closed too, but the marks inside it exist only with a
    // view.
    if (!this.view) return;
    this.ui.Traintip.visible = trains;
    this.ui.Bingfatip.visible = shops;
  }
  override DrawUI() {
    const { ui } = this;
    const { offers, done } = this.today;
    const { curzizhi = 0, choosecard: chosen = 0 } = this.#told ?? {};
    const last = this.#day === LAST;
    const food = owned({ itemID: FOOD, cost: 0 });
    ui.labCurLev.text = String(curzizhi);
    ui.HtmlDesc.html = offers[0]?.tpl.desc ?? richText('每日训练士兵可提升资质，最后一天可选择英雄');
    ui.ChooseBox.visible = ui.btnItemOutput.visible = last;
    ui.cardbox.visible = chosen > 0;
    if (chosen) ui.cardbox.dataSource = new EntityCard({ cardid: chosen });
    ui.boxPlace.look = chosen ? 'none' : 'slot';
    ui.ChooseXKLM.visible = !chosen;
    // On the last day the three offers come first. Once one is taken, the button for them gives
    // way to the buttons for feeding and choosing.
    ui.btnOnce.visible = ui.btnTen.visible = ui.costhtml.visible = last && done;
    ui.btnTen.disabled = chosen > 0;
    ui.costhtml.html = html`${row(TblItem, { id: FOOD })?.name ?? ''}：${cStr(food, food ? CommonColor.CC_CNum2_OK : CommonColor.CC_CNum4_NOK)}/1`;
    ui.btnTrain.visible = offers.length > 0 && !(last && done);
    ui.btnTrain.label = done ? LT('已训练') : '训练';
    ui.btnTrain.disabled = done;
    // Three stages: a hero is chosen; aptitude is short of 90, as in 56/90; or it is enough and
    // names the best hero he could become.
    ui.labAim.text = chosen
      ? '已选择英雄，士兵养成已完成'
      : curzizhi < Aptitude.least
        ? `资质${curzizhi}/${Aptitude.least}，达到后可在第7天选择一名五星英雄`
        : `资质${curzizhi}，第7天可选择资质不超过${curzizhi}的五星英雄`;
    // Aptitude 56 fills 56/90, about 0.62 of the bar; the cap keeps 98 from running past its end.
    ui.proAim.value = Math.min(1, curzizhi / Aptitude.least);
    // The list of offers is drawn from today as well, so it has to follow each change here.
    ManagerTrainXKLM.getMe().Redraw();
  }
}
/** The training of the day: one of three. */
export class ManagerTrainXKLM extends MgrCmn<xiaokalami1UI> {
  static getMe = once(() => new ManagerTrainXKLM(xiaokalami1UI));
  override onOpen = this.whileOpen({ '28.12': () => this.TurnOff() });
  override DrawUI() {
    const { offers, done } = ManagerXKLM.getMe().today;
    // Each offer carries the state of the whole day, since its own got says nothing of the other
    // two.
    this.ui.ListRwd.array = offers.map((goal) => ({ ...goal, done }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    XKLMTrainCell: Goal & { done: boolean };
  }
}
// An offer is of one of three kinds: with param2 it is paid in money through the product named in
// param4Desc, with param1 in premium currency, and with neither it is free.
cell('XKLMTrainCell', (k, { tpl, got, done }) => {
  const goods = tpl.param2 ? row(TplReCharge, Number(tpl.param4Desc)) : undefined;
  k.desc.html = tpl.title;
  k.listItem.array = tpl.rwd0;
  buy(k.btnCharge, { price: goods?.name ?? (tpl.param1 ? '' : LT('免费领取')), left: Number(!got) }, () => {
    if (goods) EconomySrv.gotoPrepay(goods);
    else if (!PlatformInterface.getMe().isOrdering() && !lacks({ coinType: ResTypeEm.RTE_YB, cost: tpl.param1 }))
      take(tpl, tpl.limitCnt, TRAINING); // unless he is paying for another one
  });
  greyWhileAsked(TRAINING, k.btnCharge);
  // Closes the two offers that were not taken, though each still has one left by its own count.
  k.btnCharge.disabled = done;
  k.btnCharge.wordsAt = undefined;
  // The price in currency is shown just where it would be paid: not for money, not for the free
  // offer, and not once this one is taken.
  k.coin.visible = !goods && !got && tpl.param1 > 0;
  set(k.icon, { coinType: ResTypeEm.RTE_YB, _tip: false });
  k.money.text = String(tpl.param1);
});
