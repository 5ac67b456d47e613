// The lines of the chat, and who is spoken with alone.
import { TblTitle } from '#gen/tables';
import type { CellKids } from '#gen/ui';
import {
  ActionID,
  ChatDefine,
  type ChatEntry,
  CommonColor,
  cell,
  cStr,
  followLink,
  GlobalData,
  type Html,
  html,
  LT,
  linkStr,
  Markup,
  type Node,
  PlatformInterface,
  row,
  set,
  showPerson,
  showPicture,
  showVip,
} from '#kit';
import { said } from '../said.ts';
import { bySomebody, MgrChat, type Partner } from './MgrChat.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTItmChatMsg: ChatEntry;
    RTCellCPM: Partner;
  }
}
/** A line with a hero to look at. */
const HERO = 1;
const { ChatDefine_Box: SYSTEM, ChatDefine_TongCheng: CITY, ChatDefine_KuaFu: SERVERS } = ChatDefine;
/**
 * Words wrap at this width; a bubble with shorter ones shrinks to fit them.
 */
const WORDS = 430;
const LINE_GAP = 8;
/** Around the words of a bubble. */
const PAD = [20, 12] as const;
/**
 * The least height of a row with a bubble, however short its words are.
 */
const LEAST = 126;
const NAME = 10;

/** All marks count where the server or a feature speaks. */
function wordsOf(line: ChatEntry) {
  // Content that is no string goes through html as it is. Words of a player pass through said()
  // first, while those of the server become markup directly.
  const { szChatMsg, chatspecialtype = 0, i64parm1, i32parm1 } = line;
  if (typeof szChatMsg !== 'string') return html`${szChatMsg}`;
  if (!bySomebody(line)) return new Markup(szChatMsg);
  const words = said(szChatMsg);
  // The link carries both parameters joined by an underscore: 5 and 7 end in "?5_7".
  return chatspecialtype === HERO
    ? html`${words}${linkStr(cStr(LT('【点击查看】#101200'), CommonColor.CC_P_LLan), `${ActionID.SharedHero}?${i64parm1}_${i32parm1}`)}`
    : words;
}
/** As high as its words are. */
function write(text: Html, words: Markup) {
  // The height can only be measured once font and words are set, and the width must be set before
  // the call, as it decides where lines wrap.
  text.font = { ...text.font, lines: Number.POSITIVE_INFINITY, leading: LINE_GAP };
  text.html = words;
  text.height = text.textHeight;
}
/**
 * Narrower than bySomebody: a line with a name in the system channel is drawn without a bubble
 * too.
 */
const spoken = (line: ChatEntry) => bySomebody(line) && line.btChatType !== SYSTEM;

cell('RTItmChatMsg', (k, line, self) => {
  const speaks = spoken(line);
  // A cell is drawn again with other lines, so each part's visibility is set either way and
  // nothing stays from the line before.
  for (const part of [k.head, k.imgBorder, k.lev, k.name, k.bg, k.msg]) part.visible = speaks;
  k.sys.visible = k.imgSys.visible = !speaks;
  if (speaks) drawBubble(k, line, self);
  else {
    k.imgVIP.visible = k.imgTitle.visible = false;
    k.imgSys.text = LT('系统');
    write(k.sys, wordsOf(line));
    self.height = k.sys.height + 2 * PAD[1];
  }
  // Added once for each text; a further listener at every draw would follow a single tap several
  // times.
  for (const text of [k.msg, k.sys]) if (!text.hears('link')) text.on('link', followLink);
});
/** The player's own lines stand on the right. */
function drawBubble(k: CellKids['RTItmChatMsg'], line: ChatEntry, self: Node) {
  const { dwSrcOnlyId = 0, szName = '', btChatType } = line;
  const mine = dwSrcOnlyId === GlobalData.Only64ID;
  const title = line.titleid ? row(TblTitle, line.titleid)?.smallRes : undefined;
  const { unSrvName, fakeSrvName } = PlatformInterface.getMe();
  // Mirrors a position for the player's own lines: in a row 600 wide, a node of width 80 at 4 goes
  // to 516. It reads the node's width, so sizes must be final before.
  const side = (node: Node, x: number) => {
    node.x = mine ? self.width - x - node.width : x;
  };
  showPerson(
    { imgHead: k.head, imgBorder: k.imgBorder, labLev: k.lev },
    { id: dwSrcOnlyId, head: MgrChat.getMe().getHead(line), frame: line.headframeid, lev: line.nLev ?? 0 },
  );
  showVip(k.imgVIP, line.btGuider ? undefined : line.btVipLv);
  k.imgTitle.visible = title !== undefined;
  showPicture(k.imgTitle, title);
  // Depends on showVip having run, since the name moves left when there is no VIP sign.
  const nameAt = k.imgVIP.visible ? 166 : 102;
  k.name.text = btChatType === CITY || btChatType === SERVERS ? fakeSrvName(szName) : unSrvName(szName);
  // First all the room that the title leaves, so that the text can be measured, then just the
  // text's width, as the title is placed right after it.
  k.name.width = self.width - nameAt - (k.imgTitle.visible ? k.imgTitle.width + NAME : 0);
  k.name.width = k.name.textWidth + 1;
  // Wrapped at full width, measured, then narrowed. Words 200 wide and 30 high give a text of 201
  // and a bubble of 241 by 54.
  k.msg.width = WORDS;
  write(k.msg, wordsOf(line));
  k.msg.width = k.msg.textWidth + 1;
  set(k.bg, { width: k.msg.width + 2 * PAD[0], height: k.msg.height + 2 * PAD[1] });
  self.height = Math.max(LEAST, k.bg.y + k.bg.height + NAME);

  side(k.head, 4);
  side(k.imgBorder, 1);
  side(k.lev, 4);
  side(k.imgVIP, 102);
  side(k.name, nameAt);
  side(k.imgTitle, nameAt + k.name.width + NAME);
  side(k.bg, 98);
  side(k.msg, 98 + PAD[0]);
}

cell('RTCellCPM', (k, partner) => {
  showPerson({ ...k, imgHead: k.imgPort }, { head: MgrChat.getMe().getHead(partner), frame: partner.headframeid, lev: partner.dwLevel });
  k.labName.text = PlatformInterface.getMe().unSrvName(partner.szName);
  k.tip.visible = partner.unread > 0;
  // Assigned at each draw, so that it closes the partner now shown in this cell. Only the partner
  // leaves the list; the lines stay in the log.
  k.imgClose.tap = () => MgrChat.getMe().ChkDelPMTar(partner.dwOnlyId);
});
