// The chat: six channels, one of them for private conversations.
import type { CmdIn, Id } from '#gen/net';
import { TblChatCfg, TblItem } from '#gen/tables';
import { talkUI } from '#gen/ui';
import {
  ChatDefine,
  type ChatEntry,
  Cmd,
  CRedDot,
  clock,
  cutName,
  Drafts,
  FlowTextUtils,
  GetTrumStr,
  GlobalData,
  GlobalRef,
  getCharLength,
  hintDots,
  isPressed,
  LT,
  MgrCmn,
  ModifyEscape,
  once,
  PlatformInterface,
  playerValue,
  ResTypeEm,
  raise,
  richText,
  row,
  send,
  TextKind,
  TipBox,
  WealthDefine,
} from '#kit';
import { said } from '../said.ts';
import { ChatLog, latest } from './ChatLog.ts';

const {
  ChatDefine_SiLiao: PRIVATE,
  ChatDefine_Sys_Player: TOLD,
  ChatDefine_Guild: GUILD,
  ChatDefine_GameSvr: WORLD,
  ChatDefine_Sys: NOTICE,
  ChatDefine_Fly: FLIES,
  ChatDefine_Box: SYSTEM,
  ChatDefine_TongCheng: CITY,
  ChatDefine_KuaFu: SERVERS,
  ChatDefine_KuaFuDanMu: BARRAGE,
  ChatDefine_SingleWorldDanMu: OWN_BARRAGE,
  ChatDefine_ClientUse_Box: CLIENT,
} = ChatDefine;
/** In the order of the tabs. */
const CHANNELS: readonly number[] = [SYSTEM, WORLD, SERVERS, PRIVATE, GUILD, CITY];
/** They count what the player has not seen. */
const s_TipLists: readonly number[] = [SERVERS, GUILD, WORLD, CITY];
const TOASTS: readonly number[] = [TOLD, NOTICE, FLIES];
const MOST = 99;
/** As many as there can be lines in all channels. */
const HEADS = 600;
const HERO = 1;

/** Somebody with whom the player speaks alone. */
export interface Partner {
  readonly dwOnlyId: Id;
  readonly szName: string;
  readonly dwLevel: number;
  readonly nSex?: number;
  readonly headId: number;
  readonly headframeid?: number;
  unread: number;
}
/** When a channel was looked at last, or the conversation with a player. */
const seen = (channel: Id) => playerValue<number>(`chatTipTime${channel}`, 0);
const look = (channel: Id) => {
  seen(channel).val = Math.floor(GlobalData.SvrSecs);
};
const isNew = ({ dwSendTime = Number.POSITIVE_INFINITY }: ChatEntry, where: Id) => dwSendTime >= seen(where).val;
const isMe = (id: Id | undefined) => id === GlobalData.Only64ID;

/** Whether a player speaks, and not the server or a feature. In a guild the name alone tells. */
export const bySomebody = ({ btChatType, dwSrcOnlyId, szName }: ChatEntry) => Boolean(szName || (btChatType !== GUILD && dwSrcOnlyId));
/** Signs of a line with its marks, for each that its channel allows: more are no colours and links, but a burden to all who read it. */
const MARKED = 20;
/** Comments on tournaments may have so many characters, all other lines so many bytes. */
const COMMENTS: readonly number[] = [BARRAGE, OWN_BARRAGE];
/** What the server writes into a player's line, such as both names of a fight that he shares, is no part of what he says. */
const LINK = /<span[^>]* href=/;
const LINKED = 100;
/** A line as it is kept. Nobody says more than his channel allows, whatever his client has sent. */
function kept(told: ChatEntry): ChatEntry {
  const btChatType = told.btChatType === CLIENT ? SYSTEM : told.btChatType;
  if (typeof told.szChatMsg !== 'string') return { ...told, btChatType };
  const { limit = 0 } = row(TblChatCfg, { id: btChatType }) ?? {};
  const szChatMsg = [...told.szChatMsg].filter((sign) => sign >= ' ').join('');
  if (!bySomebody(told)) return { ...told, btChatType, szChatMsg };
  const words = said(szChatMsg);
  const typed = String(words);
  const written = LINK.test(words.source) || told.chatspecialtype === HERO;
  const room = (COMMENTS.includes(btChatType) ? 2 * limit : limit) + (written ? LINKED : 0);
  const isLong = limit && (getCharLength(typed) > room || szChatMsg.length > limit * MARKED);
  return {
    ...told,
    btChatType,
    szChatMsg: isLong ? ModifyEscape(GetTrumStr(typed, room)) : szChatMsg,
    ...(told.szName && { szName: cutName(told.szName) }),
  };
}

export class MgrChat extends MgrCmn<talkUI> {
  static getMe = once(() => new MgrChat(talkUI));
  readonly log = new ChatLog();
  m_PMTarArr: readonly Partner[] = [];
  /** The channel that is shown, -1 before there was one. */
  m_ShowTYpe = -1;
  #partner: Id | undefined;
  /** Lines of the guild that came before the guild. */
  #early: ChatEntry[] = [];
  /** It opens on a conversation; what is new elsewhere stays new. */
  #whispers = false;
  readonly m_TipDic = new Map([SYSTEM, ...s_TipLists].map((channel) => [channel, 0]));
  /** The latest head of each player who has spoken lately. */
  readonly m_Heads = new Map<Id, number>();
  /** From when on the player may speak again, by channel. */
  readonly #silentUntil = new Map<number, number>();
  /** By channel or partner. */
  readonly #drafts = new Drafts<Id>(() => this.ui.inputWords, WORLD);

  override on = this.msgs({
    '2.9': (line) => GlobalRef.s_duoqichat.takes(line) || this.#hear(line),
    '2.76': ({ lines }) => this.#remember(lines),
    gradedClan: () => this.#remember(this.#early.splice(0)),
    '2.86': ({ onlyid }) => {
      this.log.silence(onlyid);
      this.Redraw();
    },
    '2.250': ({ currentvalue, nextbacktime }) => {
      const when = new Date(1000 * nextbacktime).toLocaleString();
      this.sendMsg({ btChatType: CLIENT, szName: '', szChatMsg: `当前体力值: ${currentvalue}, 下次回复时间: ${nextbacktime}, ${when}` });
    },
    putNInChat: ({ notice }) => this.PushMsg2Type(notice),
    UIE_MainPLev: () => this.view && this.UpdateInput(),
  });
  override tap = this.taps({ btnSend: () => this.ChkSend() });

  // what is heard

  /** What was said while the player was away; what only floats past is over. Lines of the guild wait until it is known that he has one. */
  #remember(lines: readonly ChatEntry[]) {
    for (const line of latest(lines))
      if (line.btChatType === GUILD && !GlobalData.MyClanName) this.#early.push(line);
      else if (CHANNELS.includes(line.btChatType) && !this.log.has(kept(line))) this.PushMsg2Type(line);
  }
  #hear(line: CmdIn['2.9']) {
    if (line.chatspecialtype === HERO && isMe(line.dwSrcOnlyId)) FlowTextUtils.messageLocal('分享成功');
    this.PushMsg2Type(line);
  }
  PushMsg2Type(told: ChatEntry) {
    const line = kept(told);
    const { btChatType: channel, szChatMsg: words } = line;
    if (TOASTS.includes(channel)) return FlowTextUtils.message(String(words));
    if (channel === BARRAGE) return GlobalRef.MgrBarrage.AddBarr({ desc: String(words) });
    if (channel === OWN_BARRAGE) return GlobalRef.ManagerBarrageChild.AddBarr({ desc: String(words) });
    if (!CHANNELS.includes(channel) || (channel === GUILD && !GlobalData.MyClanName)) return;
    if (isMe(line.dwSrcOnlyId)) this.#drafts.heard((channel === PRIVATE && line.dwDestOnlyId) || channel);
    if (line.dwSrcOnlyId && line.headId !== undefined) this.#noteHead(line.dwSrcOnlyId, line.headId);
    this.log.add(line);
    if (channel === PRIVATE) this.#whisper(line);
    else if ((line.concerns || s_TipLists.includes(channel)) && !isMe(line.dwSrcOnlyId) && !this.#shows(channel) && isNew(line, channel))
      this.m_TipDic.set(channel, (this.m_TipDic.get(channel) ?? 0) + 1);
    if (this.#shows(channel)) this.#drawLines();
    this.ChkRD();
  }
  #noteHead(player: Id, head: number) {
    const { m_Heads } = this;
    m_Heads.delete(player); // he is the last again
    m_Heads.set(player, head);
    const [oldest] = m_Heads.keys();
    if (m_Heads.size > HEADS && oldest !== undefined) m_Heads.delete(oldest);
  }
  /** Whoever is spoken with is a partner from then on. What the player has not seen counts until he opens the conversation. */
  #whisper({ dwSrcOnlyId = 0, szName = '', nLev = 0, cretSex = 0, headId = 0, headframeid = 0, ...line }: ChatEntry) {
    const mine = isMe(dwSrcOnlyId);
    const id = mine ? (line.dwDestOnlyId ?? 0) : dwSrcOnlyId;
    const known = this.m_PMTarArr.find(({ dwOnlyId }) => dwOnlyId === id);
    const unread = (known?.unread ?? 0) + Number(!mine && !(this.#shows(PRIVATE) && this.#partner === id) && isNew(line, id));
    const none = { dwLevel: 0, headId: 0 };
    const partner = mine
      ? { ...none, ...known, dwOnlyId: id, szName: line.szTargetName || (known?.szName ?? ''), unread }
      : { dwOnlyId: id, szName, dwLevel: nLev, nSex: cretSex, headId, headframeid, unread };
    this.m_PMTarArr = known ? this.m_PMTarArr.map((one) => (one === known ? partner : one)) : [...this.m_PMTarArr, partner];
    if (this.#shows(PRIVATE)) this.DrawUI();
  }
  #shows(channel: number) {
    return this.isOpen && this.m_ShowTYpe === channel;
  }
  /** The line of another feature, as if the server had sent it. */
  sendMsg(line: ChatEntry) {
    raise('putNInChat', { notice: line });
  }
  getHead({ dwOnlyId, dwSrcOnlyId, headId = 0 }: { dwOnlyId?: Id; dwSrcOnlyId?: Id; headId?: number }) {
    const id = dwSrcOnlyId || dwOnlyId || 0;
    return isMe(id) ? GlobalRef.s_RoleCfgMgr.getSetting('headId') : (this.m_Heads.get(id) ?? headId);
  }
  getPlayerMsg(player: Id, count = 0) {
    return this.log.saidBy(player, count).map(({ szChatMsg, btChatType }) => ({ szChatMsg: String(szChatMsg), btChatType }));
  }
  ClanDispose() {
    this.#early = [];
    this.log.clear(GUILD);
    this.m_TipDic.set(GUILD, 0);
    if (this.#shows(GUILD)) this.SetShowTYpe = WORLD;
    this.ChkRD();
  }

  // who is spoken with alone

  ChkAddPMTar(partner: Omit<Partner, 'unread'>) {
    if (this.m_PMTarArr.some(({ dwOnlyId }) => dwOnlyId === partner.dwOnlyId)) return;
    this.m_PMTarArr = [...this.m_PMTarArr, { ...partner, unread: 0 }];
    if (this.#shows(PRIVATE)) this.DrawUI();
  }
  ChkDelPMTar(player: Id) {
    this.m_PMTarArr = this.m_PMTarArr.filter(({ dwOnlyId }) => dwOnlyId !== player);
    if (this.#partner === player) this.#partner = this.m_PMTarArr[0]?.dwOnlyId;
    if (this.#shows(PRIVATE)) this.DrawUI();
    this.ChkRD();
  }
  OpenPm(player: Id) {
    this.#partner = player;
    this.#whispers = true;
    this.TurnOn();
  }

  // what is said

  /** Whether the player may speak in a channel. */
  ChkChannel(channel: number, tip = false) {
    const { reqLev = 0, reqVip = 0, reqProop = 0, reqGold = 0 } = row(TblChatCfg, { id: channel }) ?? {};
    const why =
      channel === GUILD && !GlobalData.MyClanName
        ? LT('您还没有加入公会，请先加入公会')
        : GlobalData.MyLev() < reqLev
          ? `${LT('等级达到#100444')}${reqLev}${LT('级可发言')}`
          : GlobalData.VipLev < reqVip
            ? `VIP${reqVip}可发言`
            : (reqProop && !GlobalData.GetBag.GetItemCnt(reqProop)) || GlobalData.CoinRes.GetValue(WealthDefine.WT_JINBI) < reqGold
              ? '发言所需的道具或铜钱不足'
              : '';
    if (tip) FlowTextUtils.message(why);
    return !why;
  }
  /** A line goes where it was written, however late the channel's service has judged it. */
  ChkSend() {
    const { inputWords } = this.ui;
    const channel = this.m_ShowTYpe;
    const partner = channel === PRIVATE ? this.m_PMTarArr.find(({ dwOnlyId }) => dwOnlyId === this.#partner) : undefined;
    const typed = inputWords.text;
    const { place } = this.#drafts;
    inputWords.blur();
    if (!typed.trim()) return;
    const tooSoon = () => clock.now < (this.#silentUntil.get(channel) ?? 0);
    if (tooSoon()) return FlowTextUtils.messageLocal('发言过于频繁，请稍后再试');
    if (channel === PRIVATE && !partner) return FlowTextUtils.messageLocal('请先选择私聊对象');
    if (!this.ChkChannel(channel, true)) return;
    const { reqTime = 0 } = row(TblChatCfg, { id: channel }) ?? {};
    const about = { msgtype: channel, popenid: '', prolename: partner?.szName ?? '' };
    PlatformInterface.getMe().CheckForbidStr(
      typed,
      (banned, text, forceself = false) => {
        if (banned) return FlowTextUtils.messageLocal('内容包含敏感词，请重新输入');
        if (tooSoon()) return FlowTextUtils.messageLocal('发言过于频繁，请稍后再试'); // another one went out meanwhile
        this.#silentUntil.set(channel, clock.now + reqTime * 1000);
        this.#drafts.said(place, typed);
        this.SendChat2Svr(channel, text, forceself, partner);
      },
      TextKind.chat,
      about,
    );
  }
  SendChat2Svr(btChatType: number, text: string, forceself: boolean, partner: Partner | undefined) {
    const { limit = 0 } = row(TblChatCfg, { id: btChatType }) ?? {};
    const line = {
      btChatType,
      dwSrcOnlyId: GlobalData.Only64ID,
      forceself: Number(forceself),
      szChatMsg: ModifyEscape(limit && getCharLength(text) > limit ? GetTrumStr(text, limit) : text),
      ...(partner && { szTargetName: partner.szName, dwDestOnlyId: partner.dwOnlyId }),
      ...(btChatType === SERVERS && { szName: GlobalData.name }),
    };
    send(Cmd.chat, line);
    PlatformInterface.getMe().submitChat(line);
  }

  // the view

  override MgrInit() {
    this.#drafts.begin();
  }
  override InitLay() {
    const { tabType, listPMTargets, inputWords, btnCsItem, imgTipNext, imgTipLast } = this.ui;
    btnCsItem.skin = row(TblItem, ResTypeEm.GetResItemID(ResTypeEm.RTE_JINBI))?.icon ?? '';
    tabType.selectHandler = (tab) => this.OnSel(tab);
    inputWords.on('enter', () => this.ChkSend());
    hintDots(listPMTargets, ({ unread }) => unread > 0, imgTipNext, imgTipLast);
    listPMTargets.selectHandler = (n) => {
      const partner = this.m_PMTarArr[n];
      if (!partner || partner.dwOnlyId === this.#partner) return;
      this.#partner = partner.dwOnlyId;
      this.DrawUI();
    };
  }
  /** Begins where there is something new, unless somebody is to be spoken with. Whoever whispers is heard first: what is answered elsewhere all can read. */
  override Opened() {
    const whisperer = this.#whispers ? undefined : this.m_PMTarArr.find(({ unread }) => unread);
    if (whisperer) this.#partner = whisperer.dwOnlyId;
    const news = CHANNELS.find((channel) => this.m_TipDic.get(channel));
    this.SetShowTYpe = this.#whispers || whisperer ? PRIVATE : (news ?? WORLD);
    this.#whispers = false;
  }
  override Closed() {
    look(this.m_ShowTYpe);
    if (this.m_ShowTYpe === PRIVATE && this.#partner) look(this.#partner);
  }
  OnSel(tab: number) {
    const channel = CHANNELS[tab] ?? WORLD;
    if (channel !== GUILD || GlobalData.MyClanName) {
      this.SetShowTYpe = channel;
      return;
    }
    this.ui.tabType.selectedIndex = CHANNELS.indexOf(WORLD);
    TipBox.STip(richText('您还没有加入公会，请先加入公会'), () => GlobalRef.s_ClanMgr.TurnOn());
  }
  set SetShowTYpe(channel: number) {
    if (!this.view) return;
    for (const shown of [this.m_ShowTYpe, channel]) look(shown);
    this.m_ShowTYpe = channel;
    this.ui.tabType.selectedIndex = CHANNELS.indexOf(channel);
    this.DrawUI();
  }
  override DrawUI() {
    if (this.m_ShowTYpe < 0) return;
    if (this.m_TipDic.has(this.m_ShowTYpe)) this.m_TipDic.set(this.m_ShowTYpe, 0);
    if (this.m_ShowTYpe === PRIVATE && !this.m_PMTarArr.some(({ dwOnlyId }) => dwOnlyId === this.#partner))
      this.#partner = this.m_PMTarArr[0]?.dwOnlyId;
    this.#drafts.turnTo((this.m_ShowTYpe === PRIVATE && this.#partner) || this.m_ShowTYpe);
    this.#drawPartners();
    this.UpdateInput();
    this.#drawLines();
    this.ChkRD();
  }
  #drawPartners() {
    const { boxPartners, listPMTargets } = this.ui;
    const shown = this.m_ShowTYpe === PRIVATE;
    for (const partner of this.m_PMTarArr) {
      if (!shown || partner.dwOnlyId !== this.#partner) continue;
      partner.unread = 0;
      look(partner.dwOnlyId);
    }
    boxPartners.visible = shown && this.m_PMTarArr.length > 0;
    listPMTargets.array = this.m_PMTarArr;
    listPMTargets.selectedIndex = this.m_PMTarArr.findIndex(({ dwOnlyId }) => dwOnlyId === this.#partner);
  }
  /** Not under a finger: it would tap somebody else. */
  #drawLines = () => {
    const { listMsg, imgContent } = this.ui;
    if (isPressed(listMsg)) return clock.onceInFrames(1, this, this.#drawLines);
    const { scrollBar } = listMsg;
    const alone = this.m_ShowTYpe === PRIVATE && !this.#partner;
    listMsg.array = this.m_ShowTYpe !== PRIVATE ? this.log.of(this.m_ShowTYpe) : this.#partner ? this.log.with(this.#partner) : [];
    imgContent.visible = !listMsg.array.length;
    imgContent.text = alone ? '还没有私聊对象，可以从好友列表中选择' : '这里还没有消息';
    this.later(() => {
      scrollBar.stopScroll();
      scrollBar.value = scrollBar.max;
    });
  };
  UpdateInput() {
    const { inputWords, btnSend, boxSend, boxCost, labCsNum, imgBan } = this.ui;
    const reads = this.m_ShowTYpe === SYSTEM;
    const { reqLev = 0, reqGold = 0, limit = 0 } = row(TblChatCfg, { id: this.m_ShowTYpe }) ?? {};
    const grown = GlobalData.MyLev() >= reqLev;
    const may = grown && (this.m_ShowTYpe !== PRIVATE || this.#partner !== undefined);
    boxSend.visible = !reads;
    imgBan.visible = reads;
    boxCost.visible = !reads && reqGold > 0;
    labCsNum.text = String(reqGold);
    inputWords.prompt = may ? '说点什么吧' : grown ? '请先选择私聊对象' : `${LT('等级达到#100444')}${reqLev}${LT('级可发言')}`;
    inputWords.changeHandler = (typed) => {
      if (limit) inputWords.text = GetTrumStr(typed, limit);
    };
    inputWords.editable = may;
    btnSend.disabled = !may;
  }
  override ChkRD() {
    const whispers = this.m_PMTarArr.reduce((sum, { unread }) => sum + unread, 0);
    const count = [...this.m_TipDic.values()].reduce((sum, n) => sum + n, whispers);
    if (count) CRedDot.STip(this, 'RedEm_Chat', true, String(Math.min(MOST, count)));
    else CRedDot.clearTip('RedEm_Chat'); // with its number, which stands beside the button
    if (!this.view) return;
    const { tip0, tip1, tip2, tip3, tip4, tip5 } = this.ui;
    for (const [n, tip] of [tip0, tip1, tip2, tip3, tip4, tip5].entries())
      tip.visible = CHANNELS[n] === PRIVATE ? whispers > 0 : Boolean(this.m_TipDic.get(CHANNELS[n] ?? 0));
  }
}
