// What is said during a battle, and what happens in it.
import type { CmdIn } from '#gen/net';
import { DuoQiliaotianUI } from '#gen/ui';
import {
  Cmd,
  cell,
  clock,
  cStr,
  cutName,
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
const KEPT = 100;
const HELD = 5000;
const DOTS = ['tip0', 'tip1', 'tip2', 'tip3'] as const;
const Colour = { name: '#b93434', red: '#b93434', blue: '#3a6ea5' };

const called = (vehicle: number) =>
  cStr(`${isRed(vehicle) ? '红' : '蓝'}方${vehicleRow(vehicle)?.name ?? ''}`, isRed(vehicle) ? Colour.red : Colour.blue);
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
  /** What the player has said last, until it has surely arrived. */
  m_TmpChat = '';
  #spokeOn = 0;
  /** What is begun for the player's own side is never told to all. */
  readonly #begun = new Map<number, string>();
  #unread = new Set<number>();

  override on = this.msgs({
    '2.9': (line) => {
      if (this.takes(line))
        this.PushMsg(
          line.btChatType,
          html`${cStr(`${PlatformInterface.getMe().unSrvName(cutName(line.szName))}：`, Colour.name)}${GetTrumStr(String(translateEscapeCode(line.szChatMsg)), MOST)}`,
        );
    },
    '2.6:2.9': ({ dwRet }) => this.#answered(dwRet),
    flagBattleOver: () => {
      this.TurnOff();
      this.MsgArr = [[], [], [], []];
      this.#unread.clear();
    },
    '31.69': ({ noticeinfo: notice }) => {
      if (!notice) return;
      const isOrder = notice.noticetype >= Notice.move;
      this.PushMsg(isOrder ? Tab.orders : Tab.events, wordsOf(notice));
      if (isOrder && !this.isOpen) FlowTextUtils.message(String(wordsOf(notice)));
    },
  });
  override tap = this.taps({ btnSend: () => this.#say() });

  /** During a battle, what somebody says on these channels belongs here and nowhere else. */
  takes({ btChatType: channel, dwSrcOnlyId: speaker }: Pick<CmdIn['2.9'], 'btChatType' | 'dwSrcOnlyId'>) {
    return Battle.getMe().runs && Boolean(speaker) && (channel === Tab.team || channel === Tab.field);
  }
  PushMsg(tab: number, words: Markup) {
    this.MsgArr = this.MsgArr.map((lines, n) => (n === tab ? [...lines, words].slice(-KEPT) : lines));
    if (!this.isOpen || this.m_ShowType !== tab) this.#unread.add(tab);
    this.Redraw();
  }
  /** The channel is judging it: another tap does not say it twice. */
  #judged = '';
  #say() {
    const { inputWords } = this.ui;
    const { text } = inputWords;
    const tab = this.m_ShowType;
    inputWords.blur();
    const said = `${tab} ${text}`;
    if (!text.trim() || said === this.#judged) return;
    this.#judged = said;
    PlatformInterface.getMe().CheckForbidStr(
      text,
      (banned, allowed, forceself = false) => {
        this.#judged = '';
        if (banned) return FlowTextUtils.messageLocal('内容包含敏感词，请重新输入');
        const line = {
          btChatType: tab,
          dwSrcOnlyId: GlobalData.Only64ID,
          szName: GlobalData.name,
          forceself: Number(forceself),
          szChatMsg: ModifyEscape(GetTrumStr(allowed, MOST)),
        };
        if (this.#written(tab) === text) this.#write(tab, '');
        this.m_TmpChat = text;
        this.#spokeOn = tab;
        clock.once(HELD, this, this.#forget);
        send(Cmd.chat, line);
        PlatformInterface.getMe().submitChat(line);
      },
      TextKind.chat,
      { msgtype: tab, popenid: '', prolename: '' },
    );
  }
  #forget = () => {
    this.m_TmpChat = '';
  };
  /** What was refused can be said again. */
  #answered(code: number) {
    if (code && this.m_TmpChat && this.view && !this.#written(this.#spokeOn)) this.#write(this.#spokeOn, this.m_TmpChat);
    this.#forget();
  }
  #written(tab: number) {
    return tab === this.m_ShowType ? this.ui.inputWords.text : this.#begun.get(tab);
  }
  #write(tab: number, words: string) {
    if (tab === this.m_ShowType) this.ui.inputWords.text = words;
    else this.#begun.set(tab, words);
  }
  override InitLay() {
    const { inputWords } = this.ui;
    inputWords.changeHandler = (typed) => {
      inputWords.text = GetTrumStr(typed, MOST);
    };
    this.ui.tabType.selectHandler = (tab) => {
      this.#begun.set(this.m_ShowType, inputWords.text);
      this.m_ShowType = tab;
      inputWords.text = this.#begun.get(tab) ?? '';
      this.Redraw();
    };
  }
  override Opened() {
    this.ui.tabType.selectedIndex = this.m_ShowType;
  }
  override Closed() {
    this.ui.inputWords.text = '';
    this.#begun.clear();
  }
  override DrawUI() {
    const { ui, m_ShowType: tab } = this;
    const lines = this.MsgArr[tab] ?? [];
    this.#unread.delete(tab);
    for (const [n, name] of DOTS.entries()) ui[name].visible = this.#unread.has(n);
    ui.boxSend.visible = tab === Tab.team || tab === Tab.field;
    ui.listMsg.array = lines;
    ui.listMsg.visible = lines.length > 0;
    ui.imgNothing.visible = !lines.length;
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
  k.words.height = k.words.textHeight;
  self.height = k.words.height + 16;
});
