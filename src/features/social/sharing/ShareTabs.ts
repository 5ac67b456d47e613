// What sharing brings, a tab a kind: rewards for shares and friends, red packets, rebates, and the help of friends.
import { TplWechatShare, TplWechatShareAttr } from '#gen/tables';
import { fenxiangzhuUI, fenxiangzi1UI, fenxiangzi2UI, fenxiangzi4UI, fenxiangzi5UI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  cell,
  claim,
  claimedLast,
  GlobalID,
  GlobalRef,
  html,
  LT,
  once,
  row,
  rows,
  set,
  TabFrame,
  TabPage,
  ToLev,
} from '#kit';
import { MgrHDShare, offered, type ShareGoal, shareGame } from './MgrHDShare.ts';

/** Kinds of rewards as this window reads them. */
const Kind = { Day: 1, Joined: 2, Risen: 3, RisenHigh: 4, Packets: 5, Rebate: 6 };
/**
 * The operation that onChick sends to take a reward; it has to agree with Take in MgrHDShare.ts.
 */
const Take = 1;
/** The row that opening a packet claims. */
const PACKET = 16;
/** Global value: the day's limit. */
const PACKETS_A_DAY = 490;
const HOME_ICON = 55;
const SHOP = [1, 13] as const;

declare module '#gen/ui' {
  interface CellRecords {
    WechatShareListCell: ShareGoal;
    WechatHBListCell: TplWechatShare;
  }
}
cell('WechatShareListCell', (k, goal) => {
  const { tpl, count, got, can } = goal;
  k.desc.html = html`${tpl.desc}（${count}/${tpl.shareNum}）`;
  k.listItem.array = tpl.items;
  claim(k.btnGet, goal, () => MgrHDShare.getMe().onChick(tpl, Take), k.imgTips);
  // A goal not yet reached, say 2 of 3, turns its button into one that shares. This comes after
  // `claim` so that its label and tap are the ones that stand.
  if (!got && !can) set(k.btnGet, { label: LT('去分享'), disabled: false, tap: () => shareGame() });
});
cell('WechatHBListCell', (_, tpl, self) => {
  self.tap = () => MgrHDShare.getMe().onChick(tpl, Take);
});
/**
 * Read anew at each use: MgrHDShare puts a new object in place when counts arrive, so one that is
 * held on to would go stale.
 */
const counts = () => MgrHDShare.getMe().counts;

export class ShareTabs extends TabFrame<fenxiangzhuUI> {
  static getMe = once(() => new ShareTabs(fenxiangzhuUI, 'tabShare'));
  override on = this.msgs({
    '2.47': () => this.homeBtn(HOME_ICON, offered()),
    '2.115': () => this.Redraw(),
    '28.117': () => this.Redraw(),
  });
  override DrawUI() {
    const { ui } = this;
    const due = (goals: readonly ShareGoal[]) => goals.some(({ can, got }) => can && !got);
    // Matched to the tips by position: the three lists first, then the packets not yet opened. A
    // change in the order of LISTS moves the dots too.
    const dots = [...LISTS.map(({ goals }) => due(goals())), Boolean(counts().unusedhongbaocount)];
    for (const [n, dot] of [ui.tip0, ui.tip1, ui.tip2, ui.tip3].entries()) dot.visible = dots[n] ?? false;
  }
}
/** Draws anew whenever the counts or the claims have changed. */
abstract class SharePage<U extends object> extends TabPage<U> {
  override onOpen = this.whileOpen({ '2.115': () => this.Redraw(), '28.117': () => this.Redraw() });
}
/**
 * The index is the page's place among the tabs of the frame, and `father` names that frame.
 */
const place = (index: number) => ({ father: 's_WXMIN_Share', box: 'boxContent', index }) as const;

/** One after the other, so that the next friend always brings the next reward. */
const byFriends = (type: number, friends = 0) =>
  rows(TplWechatShare, { type }).map((tpl, n) => ({
    tpl: { ...tpl, shareNum: n + 1 },
    count: friends,
    got: MgrHDShare.getMe().getPrizeState(tpl.id),
    can: friends > n,
  }));
/**
 * These are functions and not values, so that each drawing reads the counts of that moment.
 * ListPage takes them off the object before calling them, so they must not use `this`.
 */
interface Listing {
  caption(): string;
  count(): number;
  goals(): readonly ShareGoal[];
}
/**
 * The order is shared by the dots in ShareTabs and by the pages below, which pick their entry by
 * number.
 */
const LISTS: readonly Listing[] = [
  {
    caption: () => LT('今日已邀请好友'),
    count: () => MgrHDShare.getMe().today,
    goals: () => MgrHDShare.getMe().goals(Kind.Day, MgrHDShare.getMe().today),
  },
  {
    caption: () => LT('累计加入好友'),
    count: () => counts().newusercount ?? 0,
    goals: () => MgrHDShare.getMe().goals(Kind.Joined, counts().newusercount),
  },
  {
    caption: () => '升级的好友',
    count: () => counts().total30count ?? 0,
    // Each kind goes by its own count of friends, and byFriends puts the row's place where the
    // table has its number: with 2 friends the first two rows of a kind can be taken and the third
    // shows 2/3.
    goals: () => [...byFriends(Kind.Risen, counts().total30count), ...byFriends(Kind.RisenHigh, counts().total60count)],
  },
];

class ListPage extends SharePage<fenxiangzi1UI> {
  override tap = this.taps({
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(...SHOP),
    btnDone: () => shareGame(),
  });
  readonly #list: Listing;
  constructor(index: number, list: Listing) {
    super(fenxiangzi1UI, place(index));
    // Set only after the base constructor has returned; a drawing started inside that constructor
    // would fail on reading it.
    this.#list = list;
  }
  override DrawUI() {
    const { ui } = this;
    const { caption, count, goals } = this.#list;
    ui.labStr.text = caption();
    ui.labPro.text = String(count());
    ui.listRwd.array = claimedLast(goals(), (goal) => goal);
  }
}
export class MgrDailyShare extends ListPage {
  static getMe = once(() => new MgrDailyShare(0, LISTS[0]!));
}
export class MgrWCReg extends ListPage {
  static getMe = once(() => new MgrWCReg(1, LISTS[1]!));
}
export class MgrWCLvAc extends ListPage {
  static getMe = once(() => new MgrWCLvAc(2, LISTS[2]!));
}

/** Each friend who joins may bring a red packet; a tap opens it. */
export class MgrWCRedPack extends SharePage<fenxiangzi4UI> {
  static getMe = once(() => new MgrWCRedPack(fenxiangzi4UI, place(3)));
  override tap = this.taps({ btnDone: () => shareGame() });
  override DrawUI() {
    const { ui } = this;
    const { unusedhongbaocount = 0, usedhongbaocount = 0 } = counts();
    const packet = row(TplWechatShare, PACKET);
    ui.labHBStr.text = `${usedhongbaocount}/${GlobalID.getVal(PACKETS_A_DAY)}`;
    // The same row is repeated for each unopened packet: 3 of them give three equal cells, and a
    // tap on any claims that one row. Without the row the list stays empty.
    ui.listHB.array = packet ? Array.from({ length: unusedhongbaocount }, () => packet) : [];
    ui.labNone.visible = !unusedhongbaocount;
  }
}
export class MgrWCRmb extends SharePage<fenxiangzi2UI> {
  static getMe = once(() => new MgrWCRmb(fenxiangzi2UI, place(4)));
  override tap = this.taps({ btnDone: () => shareGame() });
  override DrawUI() {
    this.ui.labTotal.text = LT('元宝') + (counts().totalgotyb ?? 0);
    // Only tells of the rebate, with the words of the first row of its kind; a missing total
    // counts as 0.
    this.ui.htmlIntro.html = rows(TplWechatShare, { type: Kind.Rebate })[0]?.desc ?? '';
  }
}
/** The first row says what each friend gives, every other one what so many of them give together. */
export class MgrWCFriendHelp extends SharePage<fenxiangzi5UI> {
  static getMe = once(() => new MgrWCFriendHelp(fenxiangzi5UI, place(5)));
  override tap = this.taps({ btnDone: () => shareGame() });
  override DrawUI() {
    const { ui } = this;
    const friends = counts().total60count ?? 0;
    const [each, ...levels] = rows(TplWechatShareAttr);
    // The number of levels reached also serves as an index, so the rows must stand by rising
    // playerNum. With levels at 5, 10 and 20 and 12 friends, level is 2, `now` is the row for 10
    // and `next` the row for 20. Below the first level `now` is undefined, and at the last one
    // `next` is.
    const level = levels.filter(({ playerNum }) => playerNum <= friends).length;
    const now = levels[level - 1];
    const next = levels[level];
    const valueIn = (attrs: readonly AttrPair[] | undefined, type: number) => attrs?.find((attr) => attr.type === type)?.value ?? 0;
    ui.labEach.text =
      LT('每位好友提供的加成：') + (each?.JL ?? []).map((attr) => AttrKind.GetAttrShowDesc(attr.type, attr.value, '+')).join('  ');
    ui.labFriends.text = LT('已助力好友：') + friends + LT('人');
    // An attribute worth 3 a friend shows 12 for 4 friends and 15 for one more.
    ui.listEach.array = (each?.JL ?? []).map(({ type, value }) => ({ type, value: value * friends, nextValue: value * (friends + 1) }));
    ui.labLevel.text = `${LT('好友助力等级加成')}  ${ToLev(level)}`;
    // The attributes come from the next level, so one that first appears there shows 0 for now. At
    // the last level they come from the present one, and `next` is left undefined.
    ui.listLevel.array = ((next ?? now)?.JL ?? []).map(({ type }) => ({
      now: { type, value: valueIn(now?.JL, type) },
      next: next && { type, value: valueIn(next.JL, type) },
    }));
    // At the last level there is no next number to reach, so the one already reached stands after
    // the slash.
    ui.labStr.text = `${LT('（距下一级：')}${friends}/${(next ?? now)?.playerNum ?? 0}）`;
  }
}
