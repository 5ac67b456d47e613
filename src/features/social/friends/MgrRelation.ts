// The player's friends, who wants to be one, what they have sent him, and whom he does not want to hear of.
import { globals } from '#gen/globals';
import type { CmdIn, Id, RelationInfo } from '#gen/net';
import { haoyouUI } from '#gen/ui';
import {
  Cmd,
  CRedDot,
  countStanding,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  send,
  sendOnce,
  sorted,
  TipBox,
  WealthDefine,
} from '#kit';
import { LayAddFriend } from './LayAddFriend.ts';

/** Kinds of lists, as the server numbers them. */
export const Relation = { friend: 0, blocked: 1, applicant: 2, gift: 3 } as const;
/** In the order of the tabs. */
const TABS = [Relation.friend, Relation.applicant, Relation.gift, Relation.blocked] as const;
/** Global value. */
const MOST_FRIENDS = 22;
/**
 * Only these two states touch the lists; state 5 is announced to the player but changes no row.
 */
const HERE = 3;
const GONE = 4;
const STATES: Readonly<Record<number, (name: string) => string>> = {
  [HERE]: (name) => name + LT('上线了'),
  [GONE]: (name) => name + LT('下线了'),
  5: (name) => LT('新增好友：') + name,
};

/**
 * Keeps the lists by kind and redraws when the server's messages change them. Requests such as
 * give, take or QueryDelR alter nothing here: a row comes or goes when 10.2, 10.8 or 10.9 arrives.
 */
export class MgrRelation extends MgrCmn<haoyouUI> {
  static getMe = once(() => new MgrRelation(haoyouUI));
  override fun = FunctionID.FID_HaoYou;
  /**
   * Lists are replaced, not edited in place. A kind that has not been told yet reads as empty
   * through list().
   */
  readonly m_Dic = new Map<number, readonly RelationInfo[]>();
  /** To whom the player has sent something today, and how much he has taken. */
  m_GiftLogs: CmdIn['10.7'] | undefined;
  DelMode = false;
  /** Each friend can be invited to the player's team. */
  m_bTeamRace = false;

  override on = this.msgs({
    '2.47': () => {
      // Blocked players are left out, as no dot depends on them; they are asked for when their tab
      // is chosen.
      for (const btType of [Relation.friend, Relation.applicant, Relation.gift]) send(Cmd.relations, { btType });
    },
    '10.2': ({ btType, friendlist }) => this.#set(btType, friendlist),
    '10.7': (log) => {
      this.m_GiftLogs = log;
      this.#changed();
    },
    '10.8': ({ btType, friendinfo }) => friendinfo && this.UpdateRelation(btType, friendinfo),
    '10.9': ({ btType, dwOnlyId }) =>
      this.#set(
        btType,
        this.list(btType).filter((one) => one.dwOnlyId !== dwOnlyId),
      ),
    '10.27': ({ onlineState, szName }) => {
      FlowTextUtils.message(STATES[onlineState]?.(PlatformInterface.getMe().unSrvName(szName)));
      if (onlineState === HERE || onlineState === GONE) this.#comesOrGoes(szName, onlineState === HERE);
    },
  });
  override tap = this.taps({
    btnDelFriend: () => {
      this.DelMode = !this.DelMode;
      this.Redraw();
    },
    btnAddFriend: () => LayAddFriend.getMe().TurnOn(),
    btnSendAllGift: () => this.QuerySendGiftAll(),
    btnGetAllGift: () => this.GetAllGifts(),
    // Answers all applicants at once. Only agreeing needs room among the friends, so refusing is
    // not checked.
    btnAgree: () => this.#hasRoom() && sendOnce(Cmd.answerFriendRequests, { nType: 1 }),
    btnRefuse: () => sendOnce(Cmd.answerFriendRequests, { nType: 2 }),
  });

  override MgrInit() {
    // Yields a text that changes when a gift is sent or a friend is won or lost: two gifts and
    // friends 101 and 102 give "2,101,102". Before the gift log arrives the first part is empty.
    countStanding(() => [this.m_GiftLogs?.names.length, ...this.list(Relation.friend).map(({ dwOnlyId }) => dwOnlyId)].join());
  }

  list(type: number) {
    return this.m_Dic.get(type) ?? [];
  }
  #set(type: number, list: readonly RelationInfo[]) {
    this.m_Dic.set(type, list);
    this.#changed();
  }
  #comesOrGoes(name: string, here: boolean) {
    const seen = { btState: Number(here), dwLastOnlineTime: Math.floor(GlobalData.SvrSecs) };
    // Goes by name, as that is what the message is read for, and through every kind, since one
    // person may stand in several lists. The counts stay the same, so the dots need no update.
    for (const [type, list] of this.m_Dic)
      this.m_Dic.set(
        type,
        list.map((one) => (one.szName === name ? { ...one, ...seen } : one)),
      );
    this.Redraw();
  }
  /** Whoever is called otherwise now is still the same. */
  UpdateRelation(type: number, entry: RelationInfo) {
    const known = this.list(type);
    const place = known.findIndex(({ dwOnlyId }) => dwOnlyId === entry.dwOnlyId);
    // findIndex gives -1 for a newcomer, who goes to the end; a known person keeps his place, and
    // with() puts the new entry into a copy.
    this.#set(type, place < 0 ? [...known, entry] : known.with(place, entry));
  }
  /**
   * The window for adding friends is redrawn as well, because it shows the number of friends and
   * which of those found are friends already.
   */
  #changed() {
    this.Redraw();
    LayAddFriend.getMe().Redraw();
    this.ChkRDOper();
  }
  ChkRDOper() {
    // Gifts count only while some may still be taken: with three waiting and the day's limit used
    // up the count is 0 and the dot goes out. The same holds until the gift log is known.
    const gifts = this.m_GiftLogs && this.#mayTake > 0 ? this.list(Relation.gift).length : 0;
    for (const [dot, count] of [['RedEm_Haoyou1', this.list(Relation.applicant).length] as const, ['RedEm_Haoyou2', gifts] as const])
      if (count) CRedDot.STip(this, dot, true, String(count));
      else CRedDot.clearTip(dot); // with its number, which stands beside the tab
  }

  /** How many friends there are, of how many. */
  get friendCount() {
    return GlobalID.ofLimit(this.list(Relation.friend).length, MOST_FRIENDS);
  }

  // what others ask

  IsRelationType(name: string) {
    return this.list(Relation.friend).some(({ szName }) => szName === name);
  }
  /** Whether somebody more can be a friend; where not, the player is told. */
  #hasRoom() {
    const room = this.list(Relation.friend).length < GlobalID.limit(MOST_FRIENDS);
    if (!room) FlowTextUtils.message('好友数量已达上限');
    return room;
  }
  /** Asks somebody to be a friend, or says yes to who has asked. */
  QueryAddF(btType: number, szName: string, dwOnlyId: Id) {
    if (this.#hasRoom()) sendOnce(Cmd.addRelation, { btType, szName, dwOnlyId });
  }
  /**
   * The kind decides what this means: parting from a friend, turning down an applicant or
   * unblocking somebody.
   */
  QueryDelR(btType: number, szName: string, dwOnlyId: Id) {
    sendOnce(Cmd.endRelation, { btType, szName, dwOnlyId });
  }
  ConfirmDel({ szName, dwOnlyId }: RelationInfo) {
    TipBox.STip(`确定要与${PlatformInterface.getMe().unSrvName(szName)}解除好友关系吗？`, () =>
      this.QueryDelR(Relation.friend, szName, dwOnlyId),
    );
  }
  /** Asks these, or everybody, of those whom the server has proposed. */
  AddFromRecomm(...names: readonly string[]) {
    // Emptiness is tested first, so that nobody is told of a full list when there was no one to
    // ask.
    if (names.length && this.#hasRoom()) sendOnce(Cmd.addRecommendedFriends, { names: [...names] });
  }
  OpenTab(tab: number, invite = false) {
    // Opened() resets m_bTeamRace, so the flag is set only after TurnOn. The tab is a place in
    // TABS, not a Relation number: 1 means applicants, 2 gifts.
    if (!this.TurnOn()) return;
    this.m_bTeamRace = invite;
    this.ui.tabFriendFunc.selectedIndex = tab;
    this.Redraw();
  }

  // gifts: one to each friend a day

  get #maySend() {
    // Until the log arrives nothing counts as sent, so the whole limit is assumed.
    return GlobalID.limit(globals.giftsSent) - (this.m_GiftLogs?.names.length ?? 0);
  }
  get #mayTake() {
    return GlobalID.limit(globals.giftsTaken) - (this.m_GiftLogs?.Recieve ?? 0);
  }
  /** Whether somebody has got his today. */
  SendGifts(name: string) {
    return this.m_GiftLogs?.names.includes(name) ?? false;
  }
  give(...friends: readonly string[]) {
    // With two gifts left and friends A, B, C, D of whom A has his, B and C are chosen. Math.max
    // matters because slice with a negative end would count from the back and still let names
    // through.
    const sznames = friends.filter((name) => !this.SendGifts(name)).slice(0, Math.max(0, this.#maySend));
    if (this.#maySend <= 0) FlowTextUtils.messageLocal('今日赠送次数已达上限');
    else if (!sznames.length) FlowTextUtils.messageLocal('没有可赠送的好友');
    else sendOnce(Cmd.giveToFriends, { sznames });
  }
  take(...from: readonly string[]) {
    const sznames = from.slice(0, Math.max(0, this.#mayTake));
    // Nothing to take has two causes, and what is left of the limit tells which message fits.
    if (sznames.length) sendOnce(Cmd.takeFriendsGifts, { sznames });
    else FlowTextUtils.messageLocal(this.#mayTake > 0 ? '暂无可领取的礼物' : '今日领取次数已达上限');
  }
  GetAllGifts() {
    this.take(...this.list(Relation.gift).map(({ szName }) => szName));
  }
  QuerySendGiftAll() {
    // Goes in the order of the view, so when gifts are short those who are online and of higher
    // level get them first.
    this.give(...this.#inOrder(Relation.friend).map(({ szName }) => szName));
  }

  // the view

  override InitLay() {
    const { tabFriendFunc, labFriendPoint, labFriendPoint1, imgTipApp, imgTipGift, labAppNum1, labGiftNum1 } = this.ui;
    CRedDot.DBind(imgTipApp, 'RedEm_Haoyou1', labAppNum1);
    CRedDot.DBind(imgTipGift, 'RedEm_Haoyou2', labGiftNum1);
    // Deleting ends with a change of tab, so that it is not still on when the player returns. What
    // is already known is drawn at once, and the answer redraws it.
    tabFriendFunc.selectHandler = (tab) => {
      this.DelMode = false;
      send(Cmd.relations, { btType: TABS[tab] ?? Relation.friend });
      this.DrawUI();
    };
    for (const label of [labFriendPoint, labFriendPoint1]) GlobalRef.s_SomeMgr.AddWealth(WealthDefine.WT_FEXP, label);
  }
  override Opened() {
    const { tabFriendFunc } = this.ui;
    this.m_bTeamRace = this.DelMode = false;
    // On the first opening no tab is selected, and selecting one makes selectHandler ask for the
    // list. Later the tab stays as it was, so the list is asked for here.
    if (tabFriendFunc.selectedIndex < 0) tabFriendFunc.selectedIndex = 0;
    else send(Cmd.relations, { btType: TABS[tabFriendFunc.selectedIndex] ?? Relation.friend });
    this.untilClosed.loop(30_000, () => this.Redraw()); // how long ago somebody was here
  }
  /** Who is here comes first. */
  #inOrder(type: number) {
    // Keys rank one after the other: online level 10, offline 90 and online 50 come out as online
    // 50, online 10, offline 90.
    return sorted(
      this.list(type),
      ({ btState }) => Number(!btState),
      ({ dwLevel }) => -dwLevel,
    );
  }
  override DrawUI() {
    const { ui, DelMode: deletes, m_bTeamRace: invites } = this;
    const type = TABS[ui.tabFriendFunc.selectedIndex] ?? Relation.friend;
    const people = this.#inOrder(type);
    // The boxes must stand in the same order as TABS, since they are matched by position.
    for (const [n, box] of [ui.boxFriends, ui.boxApplicants, ui.boxGiftList, ui.boxBlocked].entries()) box.visible = TABS[n] === type;
    if (type === Relation.friend) {
      // A row sees only its own record, so both modes travel with each friend.
      ui.listFriends.array = people.map((who) => ({ who, deletes, invites }));
      ui.labFriendNum.text = LT('好友数量：#100657') + this.friendCount;
      ui.btnDelFriend.label = deletes ? '完成' : '删除好友';
    } else if (type === Relation.applicant) {
      ui.listApp.array = people;
      ui.labAppNum.text = `申请：${GlobalID.ofLimit(people.length, globals.applicants)}`;
    } else if (type === Relation.gift) {
      ui.listGifts.array = people;
      ui.labGiftNum.text = `今日已领取：${GlobalID.ofLimit(this.m_GiftLogs?.Recieve ?? 0, globals.giftsTaken)}`;
    } else {
      ui.listBlocked.array = people;
      ui.labBlockNum.text = `黑名单：${GlobalID.ofLimit(people.length, globals.blocked)}`;
    }
    for (const none of [ui.labNoFriendTip, ui.labNoAppTip, ui.labNoGiftTips, ui.labNoBlockTip]) none.visible = !people.length;
  }
}
