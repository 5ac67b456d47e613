// The chat: what the player says comes back to him and reaches whom it concerns. The crowd talks now and then, and answers when spoken to.
import type { Cmd2_9, Id } from '#gen/net';
import { TblChatCfg } from '#gen/tables';
import { ChatDefine as C } from '../src/define/ChatDefine.ts';
import type { Draft } from '../src/net/net.ts';
import { type Me, stand } from './feature.ts';
import { sample } from './pack.ts';
import { type Person, people } from './people.ts';
import { seasonings } from './seasoned.ts';

/** Seconds between two lines of others. */
const PAUSE = 45;
/** How many lines somebody finds who comes in. */
const KEPT = 30;
const TALK = [
  '有人一起打世界首领吗？',
  '今天的试炼塔好难啊',
  '求一个活跃的公会，每天都在线',
  '刚抽到了吕布！！！',
  '新人报到，请多关照',
  '竞技场谁把我打下来了 >_<',
  '收友情点，每日互送',
];
const ANSWERS = ['好的，稍等一下', '哈哈，没问题', '你现在战力多少了？', '我先去打副本，回头聊', '收到！'];
/**
 * Chatter takes these in turn, so their order is the order in which the channels speak. The
 * private channel is left out: there the crowd only answers.
 */
const PUBLIC: readonly number[] = [C.ChatDefine_GameSvr, C.ChatDefine_KuaFu, C.ChatDefine_Guild, C.ChatDefine_TongCheng];
sample(
  TblChatCfg,
  { id: C.ChatDefine_SiLiao, type: C.ChatDefine_SiLiao, reqLev: 1, reqTime: 1, limit: 40, typeName: '私聊' },
  { id: C.ChatDefine_Guild, type: C.ChatDefine_Guild, reqLev: 1, reqTime: 1, limit: 40, typeName: '公会' },
  { id: C.ChatDefine_GameSvr, type: C.ChatDefine_GameSvr, reqLev: 10, reqTime: 5, limit: 40, typeName: '世界' },
  { id: C.ChatDefine_TongCheng, type: C.ChatDefine_TongCheng, reqLev: 10, reqTime: 5, limit: 40, typeName: '同城' },
  { id: C.ChatDefine_KuaFu, type: C.ChatDefine_KuaFu, reqLev: 30, reqTime: 10, reqGold: 1000, limit: 40, typeName: '跨服' },
  { id: C.ChatDefine_KuaFuDanMu, type: C.ChatDefine_KuaFuDanMu, limit: 20, typeName: '弹幕' },
);

/**
 * One player's view of the chat. Each role keeps its own lines and its own list of the silenced,
 * so a line said to several is stored once for each.
 */
export class Chat {
  lines: Draft<Cmd2_9>[] = [];
  /** Whom the player does not want to hear. */
  readonly silent = new Set<Id>();
  #last: number;
  /**
   * Shared by answers and chatter: an answer also moves the next chatter on to another channel,
   * speaker and line.
   */
  #count = 0;
  constructor(readonly me: Me) {
    this.#last = me.now;
  }
  /** Somebody says something that the player hears; the player himself is heard by others, too. */
  say(who: Person, btChatType: number, szChatMsg: string, more: Draft<Cmd2_9> = {}) {
    // Each listener looks the speaker up among his own people and stores the line himself. This
    // comes before the check below, so whom this player silences makes no difference to what
    // others hear.
    if (who.isMe)
      for (const role of this.#listeners(btChatType, more))
        role.of(chat).say(role.of(people).find(who.onlyId)!, btChatType, szChatMsg, more);
    if (this.silent.has(who.onlyId)) return;
    // What is given in `more` is spread last and wins over the fields above it.
    const line: Draft<Cmd2_9> = {
      btChatType,
      szChatMsg,
      dwSrcOnlyId: who.onlyId,
      szName: who.name,
      nLev: who.level,
      cretSex: who.sex,
      headId: who.head,
      headframeid: who.frame,
      btVipLv: who.vip,
      titleid: who.title,
      dwSendTime: this.me.now,
      ...more,
    };
    this.lines = [...this.lines, line].slice(-KEPT);
    this.me.push('2.9', line);
  }
  #listeners(channel: number, { dwDestOnlyId = 0 }: Draft<Cmd2_9>): Me[] {
    const { guild, players } = this.me.of(people);
    // A private line reaches only the one addressed, a cross-server line everybody. The rest stay
    // with those who are not foreign, and the guild channel also compares guild names.
    const hears = ({ onlyId, foreign, guild: his }: Person) =>
      channel === C.ChatDefine_SiLiao
        ? onlyId === dwDestOnlyId
        : channel === C.ChatDefine_KuaFu || (!foreign && (channel !== C.ChatDefine_Guild || his?.name === guild?.name));
    // People without a role are made up and drop out here.
    return players.filter(hears).flatMap(({ role }) => role ?? []);
  }
  answer(who: Person) {
    const { onlyId, name } = this.me.who;
    this.say(who, C.ChatDefine_SiLiao, ANSWERS[this.#count++ % ANSWERS.length]!, { dwDestOnlyId: onlyId, szTargetName: name });
  }
  /** Somebody says something, when it was quiet for a while. */
  chatter() {
    if (this.me.now - this.#last < PAUSE) return;
    // Set before a speaker is sought, so a channel where nobody can speak costs a full pause too.
    this.#last = this.me.now;
    const crowd = this.me.of(people);
    const channel = PUBLIC[this.#count % PUBLIC.length]!;
    const speakers =
      channel === C.ChatDefine_Guild
        ? crowd.others.filter(({ guild }) => guild && guild === crowd.guild)
        : channel === C.ChatDefine_KuaFu
          ? crowd.others
          : crowd.neighbours;
    // With count 9 and 100 speakers, the channel is PUBLIC[1], the speaker 63 % 100 = 63 and the
    // line TALK[2]. Without speakers the index is 0 and finds nobody.
    const who = speakers[(7 * this.#count) % Math.max(1, speakers.length)];
    if (who) this.say(who, channel, TALK[this.#count % TALK.length]!);
    this.#count++;
  }
}

export const chat = stand<Chat>((me) => ({
  state: new Chat(me),
  // Lines kept from before somebody was silenced are still in the list, so they are filtered again
  // here.
  enter: (s) => me.push('2.76', { lines: s.lines.filter(({ dwSrcOnlyId = 0 }) => !s.silent.has(dwSrcOnlyId)) }),
  sync: { '2.9': (s) => void s.chatter() },
  on: {
    '2.9'({ btChatType, szChatMsg, dwDestOnlyId, szTargetName }, s) {
      const crowd = me.of(people);
      const partner = btChatType === C.ChatDefine_SiLiao ? crowd.find(dwDestOnlyId) : undefined;
      s.say(crowd.self, btChatType, szChatMsg, { dwDestOnlyId, szTargetName });
      // Comes after the player's own line, so that the client shows the question first. A partner
      // with a role has a player to answer for him.
      if (partner && !partner.role) s.answer(partner);
    },
  },
}));
seasonings.push(({ me }) => {
  const talk = me.of(chat);
  const crowd = me.of(people);
  // The seven lines come from neighbours 1, 6, 11 and so on up to 31, so at least 32 of them must
  // exist.
  for (const [n, words] of TALK.entries()) talk.say(crowd.neighbours[5 * n + 1]!, C.ChatDefine_GameSvr, words);
  const [odd] = crowd.others.filter(({ name }) => name.includes('<'));
  if (odd) talk.say(odd, C.ChatDefine_GameSvr, '大家好 &amp; 多关照 &gt;_&lt; &quot;新人&quot;');
});
