// Flowers are sent to players of all servers: who gives most, and who gets most, wins.
import type { CmdIn, Id } from '#gen/net';
import { TplCrossAct, TplCrossActRwd } from '#gen/tables';
import { huodongzi10UI, huodongzi102UI } from '#gen/ui';
import {
  Cmd,
  type Counting,
  CountTip,
  cell,
  clock,
  EndsIn,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  getOffTStr,
  idOf,
  isAsked,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  RankEm,
  Ranking,
  richText,
  row,
  rows,
  SexKind,
  ShowCoinStr,
  ShowPower,
  send,
  sendOnce,
  showPerson,
  TipBox,
  tellSlow,
  tiersOf,
} from '#kit';

/** Whom they are for; who is known by his id alone has no name. */
type Friend = Pick<CmdIn['10.2']['friendlist'][number], 'dwOnlyId' | 'szName'>;
/**
 * A key of the global table, not an item id; flower() looks up the item behind it.
 */
const FLOWER = 403;
const MOST_FRIENDS = 22;
/**
 * One number in three places: the oatype in 28.91, the id in TplCrossAct and the actType of the
 * rewards.
 */
const EVENT = 1;
const FRIENDS = 0;
/** A gift that is on its way. */
const GIFT = 'flowers';
/** Whoever has not been found in this time, in milliseconds, is given up. */
const SEARCH = 20_000;
const flower = () => GlobalID.getVal(FLOWER);
const owned = () => GlobalData.GetBag.GetItemCnt(flower());

/** Who got most, and who gave most. */
export class MgrFlower extends MgrCmn<huodongzi10UI> {
  static getMe = once(() => new MgrFlower(huodongzi10UI));
  /**
   * Charm first, flowers given second. The tabs, #values and the choice of texts in DrawUI rely on
   * this order.
   */
  readonly #boards = [new Ranking(RankEm.RankEm_Meili), new Ranking(RankEm.RankEm_XianHua)] as const;
  /**
   * The player's own values by board, for when he has no entry on it.
   */
  readonly #values = [0, 0];
  readonly #time = this.clock('labTickAct', EndsIn);
  /**
   * 0 while the event is not on: the tab is offered and the dot lit just above that.
   */
  version = 0;
  override on = this.msgs({
    '28.91': ({ infos }) => {
      // An event missing from the list falls back to 0, which takes the tab away again.
      this.version = infos.find(({ oatype }) => oatype === EVENT)?.ver ?? 0;
      this.ChkRD();
    },
    '16.72': ({ sender, num, whosend }) =>
      TipBox.STip(
        richText('{0}送给您{1}朵鲜花，您的魅力值增加{2}点', PlatformInterface.getMe().unSrvName(sender), num, num),
        () => (owned() ? FlowerTip.getMe().open({ dwOnlyId: whosend, szName: sender }) : FlowTextUtils.messageLocal('鲜花不足')),
        {
          ok: '回赠',
        },
      ),
    ownedChanged: () => this.ChkRD(),
  });
  override onOpen = this.whileOpen({
    '16.2': (b) => {
      // Each board is offered the answer until one accepts it; an answer that neither accepts
      // belongs to some other ranking.
      const at = this.#boards.findIndex((board) => board.take(b));
      if (at < 0) return;
      this.#values[at] = at ? b.myflowervalue : b.mymeilivalue;
      this.Redraw();
    },
    '16.68': ({ thecode }) => thecode || this.#ask(),
  });
  override tap = this.taps({
    btnSend: () => PanelRosePal.getMe().TurnOn(),
    btnRwd: () => {
      const { board, value } = this.#shown;
      board.show({ title: '赠花榜', val: value, tiers: tiersOf(rows(TplCrossActRwd, { actType: EVENT, type: board.type })) }, true);
    },
  });
  /** Its tab stands last among those of each festival. */
  override MgrInit() {
    const picture = () => row(TplCrossAct, { id: EVENT, version: this.version })?.btnRes || '花.png';
    for (const festival of [GlobalRef.s_HD_Fest, GlobalRef.s_HD_Fest2])
      festival.addPages({
        name: '赠花榜',
        rankID: 999,
        panel: MgrFlower.getMe,
        dot: 'FEST_FLOWER',
        offered: () => this.version > 0,
        // A getter, because the version is still 0 when the page is added. A plain value would
        // keep the picture of that moment.
        get btnRes() {
          return picture();
        },
      });
  }
  override ChkRD() {
    this.dot(this.version > 0 && owned() > 0, 'FEST_FLOWER');
  }
  get #shown() {
    // Anything but the second tab counts as the first, also when none is selected.
    const at = this.ui.tabType.selectedIndex === 1 ? 1 : 0;
    const board = this.#boards[at];
    // The entry on the board goes first, then the value that came with the answer, then 0.
    return { at, board, value: board.own?.dwValue ?? this.#values[at] ?? 0 };
  }
  /**
   * Asks for both boards at once, so a change of tab needs no request. Runs at opening and after a
   * gift that went through, which is 16.68 with code 0.
   */
  #ask() {
    for (const board of this.#boards) board.ask();
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
    this.#ask();
    this.#time.runTo(row(TplCrossAct, { id: EVENT, version: this.version })?.end ?? 0);
  }
  override DrawUI() {
    const { ui } = this;
    const { at, board, value } = this.#shown;
    const what = at ? '鲜花' : '魅力';
    ui.listRank.array = board.entries.map((entry) => ({ ...entry, text: `${what} ${ShowCoinStr(entry.dwValue ?? 0)}` }));
    // Waits for an answer: a board that is still being loaded must not look empty.
    ui.imgNull.visible = board.told && !board.entries.length;
    SexKind.SetIconByHead(ui.imgMyicon);
    FeatureUtils.setMyPortBorder(ui.imgBorder);
    ui.myClanName.text = PlatformInterface.getMe().unSrvName(GlobalData.name);
    // A place if he has one, "not ranked" once the board has answered, and nothing before that.
    ui.myClanRank.text = board.place ? String(board.place) : board.told ? LT('未上榜#100010') : '';
    ui.labOwn.text = `我的${what}`;
    ui.labMyVal.text = ShowCoinStr(value);
  }
}
/** Whom they are for: a friend, or anybody whose id the player knows. */
export class PanelRosePal extends MgrCmn<huodongzi102UI> {
  static getMe = once(() => new PanelRosePal(huodongzi102UI));
  override onOpen = this.whileOpen({
    '10.2': ({ btType, friendlist }) => {
      // The same message serves other kinds of relations, which would overwrite the list.
      if (btType !== FRIENDS) return;
      this.ui.listFriend.array = friendlist;
      this.ui.imgNul.visible = !friendlist.length;
      this.ui.labNum.text = `${LT('好友数量：#100301')}${friendlist.length}/${GlobalID.getVal(MOST_FRIENDS)}`;
    },
  });
  /**
   * A typed id comes without a name, so the next window shows the id in its place.
   */
  override tap = this.taps({ btnDone: () => this.choose({ dwOnlyId: idOf(this.ui.inputWords.text), szName: '' }) });
  override Opened() {
    this.ui.inputWords.text = '';
    // Hidden until the answer tells whether there are friends.
    this.ui.imgNul.visible = false;
    send(Cmd.relations, { btType: FRIENDS });
  }
  /**
   * Shared by the typed id and the button of each friend. An empty or unreadable id has to stop
   * here, before a search is made for it.
   */
  choose(friend: Friend) {
    if (!friend.dwOnlyId) return FlowTextUtils.messageLocal('请输入玩家编号');
    if (!owned()) return FlowTextUtils.messageLocal('鲜花不足');
    FlowerTip.getMe().open(friend);
  }
}
/** Asks how many, and whether there is such a player. */
export class FlowerTip extends CountTip<Friend> {
  static getMe = once(() => new FlowerTip());
  /**
   * The gift between the player's yes and the answer whether the receiver exists. The flowers are
   * sent after that answer, so the number has to be kept here.
   */
  #pending: { player: Id; num: number; at: number } | undefined;
  override on = this.msgs({
    '16.70': ({ rargetonlyid, hasplayer }) => {
      const { player, num = 0 } = this.#pending ?? {};
      // Drops an answer when nothing is pending or when it is about somebody else, such as a
      // search that was given up and replaced.
      if (player === undefined || rargetonlyid !== player) return;
      // Cleared before sending, so a second answer about the same player can't send the gift
      // twice.
      this.#pending = undefined;
      if (hasplayer) sendOnce(Cmd.sendFlowers, { targetonlyid: player, num }, GIFT);
      else FlowTextUtils.messageLocal('该玩家不存在');
    },
    '2.47': () => this.#ask(), // the answer may have gone with the link
  });
  #ask() {
    // Also called by 2.47, to repeat a search that is still open; with none pending it does
    // nothing.
    if (this.#pending) send(Cmd.findAcrossServers, { targetonlyid: this.#pending.player });
  }
  /** The next gift waits until this one is done. */
  #isGiving() {
    // With nothing pending the difference is infinite and so not below the limit. A search begun
    // at 5,000 blocks until 24,999 and is given up at 25,000.
    const isSearching = clock.now - (this.#pending?.at ?? Number.NEGATIVE_INFINITY) < SEARCH;
    // Two stretches are covered: the search by #pending, the sending by GIFT.
    if (!isSearching && !isAsked(GIFT)) return false;
    tellSlow();
    return true;
  }
  protected override now(friend: Friend) {
    return owned() ? friend : undefined;
  }
  protected override counting({ dwOnlyId: player, szName }: Friend): Counting {
    // Taken when the window is filled: no more can be chosen than he owns then.
    const max = owned();
    return {
      title: '赠送鲜花',
      item: { id: flower(), cnt: max },
      words: `送给 ${PlatformInterface.getMe().unSrvName(szName) || player}`,
      caption: LT('数量：#100302'),
      max,
      start: 1,
      ok: '赠送',
      refuse: () => this.#isGiving(),
      done: (num) => {
        // Stored before asking, because #ask reads the player from it. It replaces a search that
        // ran out of time.
        this.#pending = { player, num, at: clock.now };
        this.#ask();
      },
    };
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RoseFriendCell: CmdIn['10.2']['friendlist'][number];
  }
}
cell('RoseFriendCell', (k, friend) => {
  const { headId: head, headFrameId: frame, headFrameEndTime: frameEnds, dwLevel: lev, szName: name } = friend;
  // The portrait has another name in this cell than showPerson looks for, hence the extra key.
  showPerson({ ...k, imgHead: k.imgPort }, { head, frame, frameEnds, lev, name });
  k.labCP.text = LT('战力：#100303') + ShowPower(friend.dwFightScore);
  k.labOffT.text = friend.btState ? '在线' : getOffTStr(friend.dwLastOnlineTime);
  k.btnAdd.tap = () => PanelRosePal.getMe().choose(friend);
});
