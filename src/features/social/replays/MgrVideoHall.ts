// The hall of fights worth watching, and those that the player keeps.
import { globals } from '#gen/globals';
import type { CmdIn, Id, ReplayBrief } from '#gen/net';
import { TblVideo } from '#gen/tables';
import { sendtoUI as sendto, type sendtoUI, vedio1UI, vedioUI } from '#gen/ui';
import {
  by,
  ChatDefine,
  Cmd,
  cell,
  FlowTextUtils,
  FunctionID,
  GetNumArr,
  GlobalData,
  GlobalID,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  rows,
  send,
  TipsCmn,
  TypeOfFight,
  VideoOperType,
  WealthDefine,
} from '#kit';
import { ReplayService } from './ReplayService.ts';

/** Milliseconds between two shares. */
const SHARES = 5000;
/** An answer of this type is no list. */
const NO_LIST = -2;
const { TF_ONLYHOT, TF_JJC, TF_GUANJUN, TF_LAD, TF_FIGHT } = TypeOfFight;
const TABS: readonly number[] = [TF_ONLYHOT, TF_JJC, TF_GUANJUN, TF_LAD, TF_FIGHT];

/** Whether a record passes "10_20", or "10", which means something else for each kind of fight. */
export function ChkShow({ resulttype, leftPlayer, rightPlayer, championleagueperiod }: ReplayBrief, condition: string) {
  // A missing bound counts as 0, so "50" gives from 50 and to 0; below, a `to` of 0 is the sign of
  // the one-number form.
  const [from = 0, to = 0] = GetNumArr(condition);
  const sides = [leftPlayer, rightPlayer];
  const within = (n = 0) => n >= from && n <= to;
  if (condition === '0') return true;
  // Here the number must equal the period: "2" lets only period 2 pass.
  if (resulttype === TF_GUANJUN) return championleagueperiod === from;
  // One side that fits is enough. "1_10" takes ranks 1 to 10, both ends included, and a missing
  // rank counts as 0 and fails. "50" takes the rest: no rank at all, or 51 and beyond.
  if (resulttype === TF_JJC) return sides.some((side) => (to ? within(side?.racerank) : !side?.racerank || side.racerank > from));
  // A lone number turns the other way here: "100" lets level 99 pass but not 100, and a missing
  // level counts as 0 and passes.
  if (resulttype === TF_FIGHT) return sides.some((side) => (to ? within(side?.level) : (side?.level ?? 0) < from));
  return true;
}

/** Asks into which channel a record goes. */
class SendTo extends TipsCmn<sendtoUI, ReplayBrief> {
  static getMe = once(() => new SendTo(sendto));
  /**
   * Server time of the last share that went out. It belongs to the window and not to a record, so
   * the pause holds across records and channels.
   */
  #last = 0;
  override tap = this.taps({
    btnjob1: () => this.#share(ChatDefine.ChatDefine_GameSvr),
    btnjob2: () => (GlobalData.MyClanName ? this.#share(ChatDefine.ChatDefine_Guild) : FlowTextUtils.messageLocal('您还没有加入公会')),
    btnjob3: () => this.#share(ChatDefine.ChatDefine_KuaFu),
  });
  override Draw({ resulttype }: ReplayBrief) {
    // Set both ways, since the same window is drawn for one record after another.
    this.ui.btnjob3.visible = resulttype === TF_LAD;
  }
  #share(chattype: number) {
    const brief = this.m_Data;
    const now = GlobalData.SvrRunedTime;
    if (!brief) return;
    // After a share at 20000, one at 24999 is refused and one at 25000 passes. A refusal leaves
    // #last alone, so trying again does not lengthen the wait, and the window stays open.
    if (now - this.#last < SHARES) return FlowTextUtils.messageLocal('分享过于频繁，请稍后再试');
    this.#last = now;
    const { leftPlayer, rightPlayer, resulttype: fightresulttype, fightindex: recordindex } = brief;
    const nameOf = (side: ReplayBrief['leftPlayer']) =>
      chattype === ChatDefine.ChatDefine_KuaFu ? side?.name : PlatformInterface.getMe().nearName(side?.name ?? '');
    const strvsinfo = `${LT('分享战斗录像：')}${nameOf(leftPlayer)} vs ${nameOf(rightPlayer)}`;
    send(Cmd.replay, { opttype: VideoOperType.REQ_SHARE, strvsinfo, fightresulttype, recordindex, chattype });
    this.TurnOff();
  }
}

/**
 * Choosing a tab runs #choose, which empties the list and asks; the 2.71 answer fills m_VideoArr,
 * and DrawUI filters it without asking again. Likes and favourites change only when the server has
 * answered, and PanelMyCollect draws from the same state.
 */
export class MgrVideoHall extends ReplayService<vedioUI> {
  static getMe = once(() => new MgrVideoHall(vedioUI));
  override fun = FunctionID.FID_Records;
  /** What the open tab lists, by its kind. */
  m_VideoArr: readonly ReplayBrief[] = [];
  /** The server has told of that tab. */
  #told = false;
  /**
   * The favourites, replaced as a whole by 2.74 and adjusted in between by RecPlayRet.
   * PanelMyCollect keeps no list of its own.
   */
  m_ShouCang: readonly ReplayBrief[] = [];
  /**
   * Records whose like the server has confirmed; 28.29 empties it.
   */
  readonly #liked = new Set<Id>();
  #conditions: readonly string[] = [];

  override on = this.msgs({
    '2.71': (list) => this.UpdateBrife(list),
    '2.73': (outcome) => this.RecPlayRet(outcome),
    '2.74': ({ infos }) => {
      this.m_ShouCang = infos;
      this.#drawAll();
    },
    '2.47': () => this.ChkRD(),
    UIE_RecThum: () => this.#drawAll(),
    '28.29': () => {
      this.#liked.clear();
      this.#drawAll();
    },
  });
  override tap = this.taps({ btnCollect: () => PanelMyCollect.getMe().TurnOn() });

  get #likesLeft() {
    return GlobalID.limit(globals.likes) - GlobalData.CoinRes.GetValue(WealthDefine.WT_LIKES);
  }
  /** Whether some of the day's likes wait to be given. */
  HasLikeCnt() {
    // With a limit of 10 and 1 given, 9 are left and this is true. An infinite remainder gives no
    // hint here, though CanLike still lets the like through.
    return this.#likesLeft > 0 && Number.isFinite(this.#likesLeft);
  }
  hasLike(index: Id) {
    return this.#liked.has(index);
  }
  hasCollect(index: Id) {
    return this.m_ShouCang.some(({ fightindex }) => fightindex === index);
  }
  CanAddFav() {
    // With room for 20, the 19th kept record still leaves a place and the 20th does not. A refusal
    // shows its own message, so callers need none.
    if (this.m_ShouCang.length < GlobalID.limit(globals.keptReplays)) return true;
    FlowTextUtils.message('收藏已满');
    return false;
  }
  CanLike(index: Id) {
    if (!this.hasLike(index) && this.#likesLeft > 0) return true;
    // A record already liked is named first, even when the day's likes are used up as well.
    FlowTextUtils.message(this.hasLike(index) ? '已经点过赞了' : '今日点赞次数已用完');
    return false;
  }
  showShare(brief: object) {
    SendTo.getMe().open(brief as ReplayBrief);
  }
  override ChkRD() {
    this.dot(this.HasLikeCnt(), 'RedEm_Recs');
  }

  get #kind() {
    return TABS[this.ui.tabVideo.selectedIndex] ?? TF_ONLYHOT;
  }
  override InitLay() {
    const { tabVideo, listCon } = this.ui;
    tabVideo.selectHandler = () => this.#choose();
    listCon.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // On the first opening no tab is chosen, and setting one leads through the handler to #choose,
    // which asks. Later openings keep tab and filter, so they have to ask here.
    if (this.ui.tabVideo.selectedIndex < 0) this.ui.tabVideo.selectedIndex = 0;
    else this.#ask();
  }
  #choose() {
    const { listCon } = this.ui;
    const [tpl] = rows(TblVideo, { type: this.#kind });
    // '0|1_10|11_50|50' becomes four filters. A tab without a row gets the single '0', which lets
    // all pass, and then the filter list is hidden.
    this.#conditions = (tpl?.con || '0').split('|');
    listCon.array = this.#conditions.map((condition) => ({ name: VideoOperType.getDesc(this.#kind, condition, true) }));
    listCon.visible = this.#conditions.length > 1;
    listCon.selectedIndex = 0;
    listCon.scrollTo(0);
    // The old tab's records must not stand under the new filters, and until #told is true again
    // the picture for an empty list stays hidden.
    this.m_VideoArr = [];
    this.#told = false;
    this.#ask();
    this.Redraw();
  }
  #ask() {
    send(Cmd.replay, { opttype: VideoOperType.REQ_INFO, fightresulttype: this.#kind });
  }
  UpdateBrife({ fightresulttype, infos }: CmdIn['2.71']) {
    // The player may have changed tabs while the answer was on its way; a list of another kind
    // would land under the wrong filters.
    if (fightresulttype === NO_LIST || !this.isOpen || fightresulttype !== this.#kind) return;
    this.#told = true;
    this.m_VideoArr = infos.toSorted(by(({ timetick }) => -timetick));
    this.DrawUI();
  }
  RecPlayRet({ errcode, opttype, recordindex }: CmdIn['2.73']) {
    if (errcode) return;
    if (opttype === VideoOperType.REQ_LIKE) this.#liked.add(recordindex);
    if (opttype === VideoOperType.REQ_CANCEL) this.m_ShouCang = this.m_ShouCang.filter(({ fightindex }) => fightindex !== recordindex);
    // The check keeps a repeated answer from adding the record twice. What is added is a copy,
    // because the loop below counts in both lists: a shared object would go from 5 likes to 7
    // instead of 6. A record that is not in the open tab adds nothing.
    if (opttype === VideoOperType.REQ_COLLECT && !this.hasCollect(recordindex))
      this.m_ShouCang = [...this.m_ShouCang, ...this.m_VideoArr.flatMap((brief) => (brief.fightindex === recordindex ? { ...brief } : []))];
    for (const brief of [...this.m_VideoArr, ...this.m_ShouCang]) {
      if (brief.fightindex !== recordindex) continue;
      if (opttype === VideoOperType.REQ_LIKE) brief.thumbupcount++;
      if (opttype === VideoOperType.REQ_SHARE) brief.sharecount++;
    }
    this.#drawAll();
  }
  /**
   * For changes of likes or favourites, which show in the hall, in the collection and in the dot
   * alike.
   */
  #drawAll() {
    this.Redraw();
    PanelMyCollect.getMe().Redraw();
    this.ChkRD();
  }
  override DrawUI() {
    const { ui } = this;
    const condition = this.#conditions[ui.listCon.selectedIndex] ?? '0';
    // More likes given than the limit allows would make this negative, so it stops at 0. Infinity
    // passes through and leaves the label blank.
    const left = Math.max(0, this.#likesLeft);
    ui.listVideo.array = this.m_VideoArr.filter((brief) => ChkShow(brief, condition)).map((brief) => this.shown(brief));
    ui.imgNothing.visible = this.#told && !ui.listVideo.array.length;
    ui.labLikes.text = Number.isFinite(left) ? `今日还可点赞${left}次` : '';
  }
  shown(brief: ReplayBrief, collect = false) {
    const { resulttype, leftPlayer, rightPlayer, fightindex } = brief;
    const hasLike = this.hasLike(fightindex);
    // Name and level have defaults, so a missing fighter still gives the cell an object to draw.
    const side = (player: ReplayBrief['leftPlayer']) => ({ name: '', level: 0, ...player, arena: resulttype === TF_JJC });
    return {
      ...brief,
      leftPlayer: side(leftPlayer),
      rightPlayer: side(rightPlayer),
      hasLike,
      collect,
      chapion: resulttype === TF_GUANJUN,
      tip: !collect && this.#kind === TF_ONLYHOT && !hasLike && this.HasLikeCnt(),
    };
  }
}

export class PanelMyCollect extends MgrCmn<vedio1UI> {
  static getMe = once(() => new PanelMyCollect(vedio1UI));
  showShare(brief: object) {
    SendTo.getMe().open(brief as ReplayBrief);
  }
  override Opened() {
    this.ui.listVideo.scrollTo(0);
  }
  override DrawUI() {
    const { labCount, listVideo, imgNothing } = this.ui;
    const hall = MgrVideoHall.getMe();
    labCount.text = GlobalID.ofLimit(hall.m_ShouCang.length, globals.keptReplays);
    // Sorts a copy, newest first. The `true` marks the records as kept, which also turns off the
    // hint to give a like.
    listVideo.array = hall.m_ShouCang.toSorted(by(({ timetick }) => -timetick)).map((brief) => hall.shown(brief, true));
    imgNothing.visible = !hall.m_ShouCang.length;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    VideoConBox: { name: string };
  }
}
cell('VideoConBox', (k, { name }) => {
  k.name.text = name;
});
