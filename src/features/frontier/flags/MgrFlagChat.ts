// What is said during a battle, and what happens in it.
import type { CmdIn } from '#gen/net';
import { DuoQiliaotianUI } from '#gen/ui';
import {
  Cmd,
  cell,
  cStr,
  cutName,
  Drafts,
  FlowTextUtils,
  GetTrumStr,
  GlobalData,
  html,
  type Markup,
  MgrCmn,
  ModifyEscape,
  once,
  PlatformInterface,
  send,
  TextKind,
  translateEscapeCode,
} from '#kit';
import { Battle, isRed, vehicleRow } from './Battle.ts';
import { Notice } from './rules.ts';

/** The tabs; lines of players carry the number of theirs. */
const Tab = { events: 0, orders: 1, team: 2, field: 3 } as const;
/** Bytes of a line. */
const MOST = 50;
/**
 * For each tab by itself; the line after the hundredth pushes out the oldest.
 */
const KEPT = 100;
const DOTS = ['tip0', 'tip1', 'tip2', 'tip3'] as const;
const Colour = { name: '#b93434', red: '#b93434', blue: '#3a6ea5' };

const called = (vehicle: number) =>
  cStr(`${isRed(vehicle) ? '红' : '蓝'}方${vehicleRow(vehicle)?.name ?? ''}`, isRed(vehicle) ? Colour.red : Colour.blue);
/**
 * Whatever is none of the kinds tested falls through to the last line, the order to attack. Cells
 * count from 0 but are told from 1, so a `posx` of 0 and a `posy` of 4 read as （1，5）.
 */
function wordsOf({ noticetype, occurname, occurvehmapindex, tarvehmapindex, posx, posy }: NonNullable<CmdIn['31.69']['noticeinfo']>) {
  const who = html`${cStr(PlatformInterface.getMe().unSrvName(occurname), Colour.name)}的${called(occurvehmapindex)}`;
  const place = `（${posx + 1}，${posy + 1}）`;
  if (noticetype === Notice.flag) return html`${who}夺得战旗`;
  if (noticetype === Notice.mine) return html`${who}占领了矿区`;
  if (noticetype === Notice.destroyed) return html`${who}击毁了${called(tarvehmapindex)}`;
  if (noticetype === Notice.move) return html`请${who}前往${place}待命`;
  return html`请${who}前往${place}，进攻${called(tarvehmapindex)}`;
}

export class MgrFlagChat extends MgrCmn<DuoQiliaotianUI> {
  static getMe = once(() => new MgrFlagChat(DuoQiliaotianUI));
  override cfg = { free: true, hideSheildTip: true };
  m_ShowType: number = Tab.events;
  /** By their tabs. */
  MsgArr: readonly (readonly Markup[])[] = [[], [], [], []];
  /** By their tabs. */
  readonly #drafts = new Drafts<number>(() => this.ui.inputWords, Tab.events);
  /**
   * Tabs that have got lines since they were last drawn; DrawUI takes a tab out when it shows it.
   */
  #unread = new Set<number>();

  override on = this.msgs({
    '2.9': (line) => {
      // Lines outside a battle, or from other channels, are left alone here.
      if (!this.takes(line)) return;
      // One's own line is shown when it comes back from the server, not when it is sent; only then
      // does the draft of that tab count as heard.
      if (line.dwSrcOnlyId === GlobalData.Only64ID) this.#drafts.heard(line.btChatType);
      this.PushMsg(
        line.btChatType,
        html`${cStr(`${PlatformInterface.getMe().unSrvName(cutName(line.szName))}：`, Colour.name)}${GetTrumStr(String(translateEscapeCode(line.szChatMsg)), MOST)}`,
      );
    },
    flagBattleOver: () => {
      this.TurnOff();
      // The lines and the dots go together: a dot left behind would point to an empty tab in the
      // next battle.
      this.MsgArr = [[], [], [], []];
      this.#unread.clear();
    },
    '31.69': ({ noticeinfo: notice }) => {
      if (!notice) return;
      // Rests on the order of the numbers in Notice: orders are `move` and above, events lie
      // below.
      const isOrder = notice.noticetype >= Notice.move;
      this.PushMsg(isOrder ? Tab.orders : Tab.events, wordsOf(notice));
      // With the chat closed an order would go unseen, so it also floats over the screen; events
      // do not.
      if (isOrder && !this.isOpen) FlowTextUtils.message(String(wordsOf(notice)));
    },
  });
  override tap = this.taps({ btnSend: () => this.#say() });

  /** During a battle, what somebody says on these channels belongs here and nowhere else. */
  takes({ btChatType: channel, dwSrcOnlyId: speaker }: Pick<CmdIn['2.9'], 'btChatType' | 'dwSrcOnlyId'>) {
    // A line with no speaker's id is not taken, even on these two channels.
    return Battle.getMe().runs && Boolean(speaker) && (channel === Tab.team || channel === Tab.field);
  }
  PushMsg(tab: number, words: Markup) {
    // Makes new arrays instead of pushing into the old ones, which are typed as readonly and may
    // be in the hands of the list.
    this.MsgArr = this.MsgArr.map((lines, n) => (n === tab ? [...lines, words].slice(-KEPT) : lines));
    if (!this.isOpen || this.m_ShowType !== tab) this.#unread.add(tab);
    this.Redraw();
  }
  /** The channel is judging it: another tap does not say it twice. */
  #judged = '';
  /**
   * Sends what is typed in two steps: the platform judges the words first, and its callback builds
   * the line and sends it. `tab` and `text` are fixed before that, so turning to another tab
   * meanwhile does not change where the line goes.
   */
  #say() {
    const { inputWords } = this.ui;
    const { text } = inputWords;
    const tab = this.m_ShowType;
    inputWords.blur();
    // The tab is part of the key, so the same words may be said on the other channel while the
    // first are still being judged.
    const said = `${tab} ${text}`;
    if (!text.trim() || said === this.#judged) return;
    this.#judged = said;
    PlatformInterface.getMe().CheckForbidStr(
      text,
      (banned, allowed, forceself = false) => {
        // Cleared for either verdict, so that the same words can be tried again.
        this.#judged = '';
        if (banned) return FlowTextUtils.messageLocal('内容包含敏感词，请重新输入');
        // Carries `allowed`, the words as the judge returns them, cut again to MOST bytes because
        // they need not be the text that was typed; escaping comes after the cut.
        const line = {
          btChatType: tab,
          dwSrcOnlyId: GlobalData.Only64ID,
          szName: GlobalData.name,
          forceself: Number(forceself),
          szChatMsg: ModifyEscape(GetTrumStr(allowed, MOST)),
        };
        this.#drafts.said(tab, text);
        send(Cmd.chat, line);
        PlatformInterface.getMe().submitChat(line);
      },
      TextKind.chat,
      { msgtype: tab, popenid: '', prolename: '' },
    );
  }
  override MgrInit() {
    this.#drafts.begin();
  }
  override InitLay() {
    const { inputWords } = this.ui;
    inputWords.changeHandler = (typed) => {
      // Cuts at each change, so the field itself never keeps more than can be sent.
      inputWords.text = GetTrumStr(typed, MOST);
    };
    this.ui.tabType.selectHandler = (tab) => {
      this.m_ShowType = tab;
      this.#drafts.turnTo(tab);
      this.Redraw();
    };
  }
  override Opened() {
    // `m_ShowType` outlives closing, so the chat opens again on the tab that was shown last.
    this.ui.tabType.selectedIndex = this.m_ShowType;
  }
  override Closed() {
    this.#drafts.clear();
  }
  override DrawUI() {
    const { ui, m_ShowType: tab } = this;
    const lines = this.MsgArr[tab] ?? [];
    // Must come before the dots are set, or the tab being read would show its own dot.
    this.#unread.delete(tab);
    for (const [n, name] of DOTS.entries()) ui[name].visible = this.#unread.has(n);
    ui.boxSend.visible = tab === Tab.team || tab === Tab.field;
    ui.listMsg.array = lines;
    ui.listMsg.visible = lines.length > 0;
    ui.imgNothing.visible = !lines.length;
    // One past the last index, to bring the newest line into view.
    ui.listMsg.scrollTo(lines.length);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    FlagMsgCell: Markup;
  }
}
cell('FlagMsgCell', (k, words, self) => {
  k.words.font = { ...k.words.font, lines: Number.POSITIVE_INFINITY };
  k.words.html = words;
  // Measured after the font and the words are set, since both decide how many lines the text
  // takes; the cell then grows with it, 16 higher than the text.
  k.words.height = k.words.textHeight;
  self.height = k.words.height + 16;
});
