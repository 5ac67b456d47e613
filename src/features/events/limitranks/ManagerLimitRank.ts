// A limited-time race: who leads, what the places win, its packs, and what comes back of what was spent.
import { TplActivityMain, type TplActivitySub } from '#gen/tables';
import { xianshipaihang1UI } from '#gen/ui';
import {
  ActEntry,
  cell,
  coinPacks,
  FeatureUtils,
  FlowTextUtils,
  FmtHtm,
  GlobalData,
  LT,
  MgrCmn,
  once,
  type Pack,
  PanelIntro,
  PlatformInterface,
  packsIn,
  Ranking,
  type RankRecord,
  rows,
  SexKind,
  ShowCoinStr,
  showRank,
  showRankRow,
  soldLast,
  stageMgr,
} from '#kit';
import { ManagerReceRank } from './ManagerReceRank.ts';
import { type Prize, prizeAt, prizesOf } from './prizes.ts';
import { REBATE, RepayRwdAct } from './RepayRwdAct.ts';
import { boardOf, getRankName, RaceCounts } from './races.ts';

/**
 * Places that are drawn even if nobody holds them.
 */
const TOP = 3;
/**
 * This and REBATES are positions in tabRank1, counted from 0. They must match the order of the
 * boxes in InitLay and the keys of offered in DrawUI.
 */
const PACKS = 2;
const REBATES = 3;
export class ManagerLimitRank extends MgrCmn<xianshipaihang1UI> {
  static getMe = once(() => new ManagerLimitRank(xianshipaihang1UI));
  override cfg = { free: true, hideSheildTip: true };
  #race: ActEntry | undefined;
  #packs: ActEntry | undefined;
  #rebate: ActEntry | undefined;
  /**
   * Board 0 stands in until open() puts the ranking of the race here.
   */
  #ranking = new Ranking(0);
  /** Whether the server told of the race when it was opened; the list also has races that only the table knows. */
  #listed = false;
  override endsWithDay = true;
  override onOpen = this.whileOpen({
    '16.2': (b) => this.#ranking.take(b) && this.Redraw(),
    '28.20': () => {
      // Closes only if the race was in the server's list on opening and has left it since. Without
      // the first check, a race known from the table alone would close at the next such message.
      if (!this.#listed || this.#isListed) return;
      FlowTextUtils.messageLocal('已结束');
      // Windows above this one go first, so that none of them outlives the race it belongs to.
      stageMgr.closeAbove(this);
      this.TurnOff();
    },
    '28.22': (b) => this.#packs?.take(b) && this.Redraw(),
    lecgiftchange: () => {
      this.#ranking.ask();
      this.Redraw();
    },
  });
  override tap = this.taps({ btnIntro: () => this.#race && PanelIntro.getMe().showDescStr(this.#race.tpl.desc) });

  override MgrInit() {
    RaceCounts.getMe(); // it listens from the start
  }
  /**
   * Everything about the race is set before TurnOn, because Opened asks the server through
   * #ranking and #packs. #listed comes after #race, which #isListed reads.
   */
  open(tpl: TplActivityMain) {
    this.#race = new ActEntry(tpl);
    // An event owned by the race is either what comes back or its packs, so the first that is not
    // REBATE is taken for the packs.
    this.#packs = this.#race.owned.find((event) => event.tpl.subType !== REBATE);
    // Found in the table by its hook, so it can be known before the server has opened it. DrawUI
    // therefore asks checkActOpen before it shows the tab.
    this.#rebate = rows(TplActivityMain, { hook: tpl.mainID, subType: REBATE }).map((row) => new ActEntry(row))[0];
    this.#ranking = new Ranking(boardOf(tpl), { across: Boolean(tpl.kuafuRankType) });
    this.#listed = this.#isListed;
    return this.TurnOn();
  }
  override InitLay() {
    const { tabRank1, boxRank, boxRwd, boxGift, boxRebate } = this.ui;
    // Shows the box of the chosen tab and hides the other three. The rebate panel gets the board
    // and score as they are at this moment.
    tabRank1.selectHandler = (tab) => {
      for (const [n, box] of [boxRank, boxRwd, boxGift, boxRebate].entries()) box.visible = n === tab;
      if (tab === REBATES && this.#rebate) RepayRwdAct.getMe().openAct(this.#rebate.tpl, this, this.ui.boxRebate, this.#board, this.#score);
    };
  }
  override Opened() {
    this.ui.tabRank1.selectedIndex = 0;
    this.#ranking.ask();
    this.#packs?.ask();
  }
  /**
   * The dot belongs to the race in sight, so it must not stay lit for the next one.
   */
  override Closed() {
    this.dot(false, 'RedEM_RACEFREEGIFT');
  }
  get #isListed() {
    return this.#race !== undefined && ManagerReceRank.getMe().checkActOpen(this.#race.tpl.mainID);
  }
  get #board() {
    return this.#ranking.type;
  }
  /**
   * The ranking's own entry comes first, even when its value is 0. Without an entry, the local
   * count for that board is used.
   */
  get #score() {
    return this.#ranking.own?.dwValue ?? RaceCounts.getMe().of(this.#board);
  }
  override DrawUI() {
    const { ui } = this;
    // Packs are drawn only once their detail has arrived. Until then the list stays empty and no
    // free pack is reported.
    const packs = this.#packs?.detail ? this.#packs : undefined;
    const rebate = this.#rebate?.tpl.mainID;
    ui.labTitle1.text = getRankName(this.#board) || (this.#race?.tpl.name ?? '');
    ui.listGift.array = packs ? soldLast(packs.lines.flatMap((line) => sold(packs, line))) : [];
    // A free pack is one that can be claimed, is a pack itself and has no price in param2.
    const free = packs?.goals().some(({ tpl, can }) => can && isPack(tpl) && !tpl.param2) ?? false;
    this.dot(free, 'RedEM_RACEFREEGIFT');
    // Passes the dot on to the list of races, which lights the row of this race. While the detail
    // is missing, the list keeps the dot it has.
    if (packs) ManagerReceRank.getMe().setActTip(packs.tpl.mainID, free);
    // Keyed by tab position. Ranking and prizes are not in here, so the fallback below shows them
    // in any case.
    const offered: Record<number, boolean> = {
      [PACKS]: this.#packs !== undefined,
      [REBATES]: rebate !== undefined && ManagerReceRank.getMe().checkActOpen(rebate),
    };
    for (const [tab, item] of ui.tabRank1.items.entries()) item.visible = offered[tab] ?? true;
    this.#drawRanking();
    this.#drawPrizes();
  }
  /** The first three places are there before anybody has them. */
  #drawRanking() {
    const { ui } = this;
    const { entries, place, type, how } = this.#ranking;
    // Fills up to TOP with bare places: with one entry, ranks 2 and 3 are added; with three or
    // more, none.
    const empty = Array.from({ length: Math.max(0, TOP - entries.length) }, (_, n) => ({ type, rank: entries.length + n + 1 }));
    ui.listRank.array = [...entries, ...empty].map((entry) => ({ ...entry, across: how.across === true }));
    SexKind.SetIconByHead(ui.imgMyHead);
    FeatureUtils.setMyPortBorder(ui.imgMyPort);
    ui.labMyName.text = PlatformInterface.getMe().unSrvName(GlobalData.name);
    ui.myRankNum.text = place ? String(place) : LT('未上榜#100010');
    ui.labMyScore.text = ShowCoinStr(this.#score);
  }
  #drawPrizes() {
    const { ui } = this;
    const { place } = this.#ranking;
    const prizes = this.#race ? prizesOf(this.#race.tpl, this.#race.lines) : [];
    // The prize depends on the score too, since a high place can ask for a least score.
    const own = prizeAt(prizes, place, this.#score);
    ui.listRwd.array = prizes;
    // The label appears as soon as one prize has an extra part.
    ui.Labjj.visible = prizes.some(({ more }) => more?.length);
    ui.listRwdRank.array = own?.rwds ?? [];
    ui.MyRwd.array = own?.more ?? [];
    ui.labRwdRnk.text = place ? String(place) : LT('未上榜#100010');
  }
}
/** Lines are packs themselves, or name some that are paid with money. */
const isPack = ({ plain }: TplActivitySub) => !plain;
/**
 * A pack line is sold as it is. Other lines carry ids in their text, such as 9541|9542, and stand
 * for several packs, hence the flatMap in DrawUI.
 */
const sold = (act: ActEntry, line: TplActivitySub): readonly Pack[] => (isPack(line) ? coinPacks(act, [line]) : packsIn(line.plain));

declare module '#gen/ui' {
  interface CellRecords {
    XianShiRankCell: RankRecord & { across: boolean; info?: string };
    XianShiRwdCell: Prize;
  }
}
/** Between servers a name keeps that of its own. */
cell('XianShiRankCell', (k, entry, self) => {
  const { szName, across, info } = entry;
  showRankRow(
    { imgRank: k.imgRank, labRank: k.labRank, icon: k.imgHead, imgBorder: k.imgPortBorder, name: k.labName, val: k.labScore },
    entry,
    self,
  );
  // Must follow showRankRow, which is given the same label and would otherwise have the last word
  // on the name.
  if (szName && across) k.labName.text = szName;
  k.labScore.visible = Boolean(szName);
  // The name gives way to the text in info only where a place has no holder but says what it asks
  // for.
  k.labName.visible = Boolean(szName) || !info;
  k.htmlDesc.visible = !k.labName.visible;
  k.htmlDesc.html = info ? FmtHtm(info) : '';
});
cell('XianShiRwdCell', (k, { first, last, rwds, more = [], least = 0 }) => {
  // A single place is passed on as a rank, a range as 0 with a text such as 4-10.
  showRank(k.imgRank, k.labRank, first === last ? first : 0, first === last ? `${first}` : `${first}-${last}`);
  k.listRwd.array = rwds;
  k.listRwd1.array = more;
  k.labTipNum.text = least ? `积分超过${least}` : '';
});
