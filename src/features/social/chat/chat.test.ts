/*
 * Plays the chat window as a player would: neighbours speak, the server pushes lines, the player
 * types and taps, and each test compares what was sent, what the list holds, what a row draws or
 * what the red dot counts. Apart from the table of markup cases, the tests start from talking(),
 * which sets up a player with two neighbours and a few helpers. Time moves only as a test asks,
 * through step, settle and the like. sent() hands out what has gone since it was last called, so
 * many tests call it once just to drop earlier traffic before the action they judge.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ChatDefine, CRedDot, html, leadTo, PlatformInterface, RankWindow } from '#kit';
import { chat } from '#stand/chat';
import { people } from '#stand/people';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { said } from '../said.ts';
import './index.ts';
import { MgrChat } from './MgrChat.ts';

const { ChatDefine_SiLiao: PRIVATE, ChatDefine_GameSvr: WORLD, ChatDefine_Guild: GUILD, ChatDefine_Box: SYSTEM } = ChatDefine;
// Some tests put their own spy in place of s_SomeMgr; setting it anew here keeps that spy from
// reaching the next test.
beforeEach(() => fake('s_SomeMgr', {}));
function talking() {
  const p = play(MgrChat.getMe, chat);
  const [friend, other] = p.state.me.of(people).neighbours;
  p.player.set(6, 60);
  p.settle();
  return {
    p,
    friend: friend!,
    other: other!,
    // Reads the data of the list, not its drawn rows, so a line counts even where it is scrolled
    // out of view. Tests of how a line looks go through cell(n) instead.
    shown: () => p.ui.listMsg.array.map(({ szChatMsg }) => String(szChatMsg)),
    // Sets the text directly and so gets past the limit that the field puts on typing; a test can
    // thereby hand ChkSend more than a player could type.
    write(text: string) {
      p.ui.inputWords.text = text;
      p.tap(p.ui.btnSend);
    },
    dot: () => CRedDot.getTypeDesc('RedEm_Chat'),
    whisper: (who: typeof friend, text: string) => p.state.say(who!, PRIVATE, text, { dwDestOnlyId: p.state.me.who.onlyId }),
  };
}

test('a line goes once and where it was written, however late it is judged, and shows as it was typed', () => {
  const { p, write, shown } = talking();
  const { open, sent, settle, step, mgr, tap } = p;
  const late: (() => void)[] = [];
  // Judging is held back: each check only queues its callback, and nothing can go out until the
  // loop below runs them, after the double tap and the change of tab.
  vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr').mockImplementation((text, then) => void late.push(() => then(false, text)));
  open();
  sent();
  write('<b>&"好"');
  mgr.ChkSend(); // a double tap
  tap(p.ui.tabType.items[2]);
  for (const judge of late) judge();
  // One message for two attempts, still bound for the world although another tab is in front by
  // now, and with its markup characters escaped.
  expect(sent()).toMatchObject([['2.9', { btChatType: WORLD, szChatMsg: '&lt;b&gt;&amp;&quot;好&quot;' }]]);
  settle();
  expect(shown()).toEqual([]);
  mgr.SetShowTYpe = WORLD;
  step();
  expect(p.ui.listMsg.cell(0)?.ui.msg.html.toString()).toBe('<b>&"好"');
});

test('words that were lost with the link stand in their field again, those that were heard do not', () => {
  const { p, write, shown } = talking();
  p.open();
  write('集合');
  p.settle();
  p.cut(() => {});
  p.settle();
  expect([shown(), p.ui.inputWords.text]).toEqual([['集合'], '']);
  p.step(6000);
  // Serves as a pattern for the pushed history, so that those lines carry the same sender and
  // differ only in words or channel.
  const [line] = p.state.lines;
  const lose = (words: string) => {
    vi.spyOn(p.state, 'say').mockReturnValueOnce(undefined); // the link breaks before anybody hears them
    p.cut(() => write(words));
  };
  lose('出发');
  // The history that comes with the link contains the words, which proves that they were heard:
  // they join the list and the field stays empty.
  p.push('2.76', {
    lines: [
      { ...line, szChatMsg: '出发' },
      { ...line, btChatType: 3, szChatMsg: '旧闻' },
    ],
  }); // or only their answer was lost
  p.step(2000);
  expect([shown(), p.ui.inputWords.text, p.lines.includes('旧闻')]).toEqual([['集合', '出发'], '', false]);
  p.step(6000);
  // This time no history brings the words back, so they have to return to the field.
  lose('在吗');
  p.step(2000);
  expect(p.ui.inputWords.text).toBe('在吗');
  p.step(6000);
  p.cut(() => {});
  // The link is back and the answer merely slow. Words still under way must not be put into the
  // field, or the player would send them twice.
  p.slowly(() => {
    write('来了'); // this one is on its way
    p.step(2000);
  });
  expect(p.ui.inputWords.text).toBe('');
});

test('a line that comes while a finger is on somebody does not put another one there', () => {
  const { p, friend, other } = talking();
  const QueryTarDetail = vi.fn();
  fake('s_SomeMgr', { QueryTarDetail });
  p.open();
  // The friend speaks first and the other twenty times after him, so only the top row is the
  // friend's and any shift under the finger would show the wrong id.
  for (let n = 0; n < 21; n++) p.state.say(n ? other : friend, WORLD, `第${n}句`);
  p.settle();
  p.ui.listMsg.scrollTo(0); // he reads what was said before
  p.step(500);
  const first = p.ui.listMsg.cell(0);
  p.finger.down(...first!.ui.head.toStage(20, 20));
  // Arrives between press and release. The row under the finger has to stay the friend's, while
  // the new line is already in the data.
  p.state.say(other, WORLD, '再说一句');
  p.step(100);
  p.finger.up();
  p.step(100);
  expect([QueryTarDetail.mock.lastCall?.[0], String(p.ui.listMsg.array.at(-1)?.szChatMsg)]).toEqual([friend.onlyId, '再说一句']);
});

test('the player types no more than goes out; what is longer all the same is cut in whole letters before it is escaped, and nobody speaks too fast in one place', () => {
  const { p, write, friend } = talking();
  const { open, sent, lines } = p;
  open();
  p.ui.inputWords.type('龙'.repeat(30));
  expect(p.ui.inputWords.text).toBe('龙'.repeat(20));
  sent();
  // A Chinese character weighs two and '<' one, with 40 allowed: 39 + 2 = 41, so the last
  // character is dropped whole. Escaping comes afterwards and makes 156 characters of the 39,
  // which are no longer cut.
  write(`${'<'.repeat(39)}龙`);
  write('再来');
  expect(sent()).toMatchObject([['2.9', { szChatMsg: '&lt;'.repeat(39) }]]);
  expect(lines.at(-1)).toBe('发言过于频繁，请稍后再试');
  // The pause is kept for each place by itself: the world has just refused a line, yet a private
  // one goes out at once.
  p.mgr.ChkAddPMTar({ dwOnlyId: friend.onlyId, szName: friend.name, dwLevel: friend.level, headId: 0 });
  p.mgr.OpenPm(friend.onlyId);
  write('在吗');
  expect(sent()).toMatchObject([['2.9', { btChatType: PRIVATE, szChatMsg: '在吗' }]]);
});

test('a line that was begun waits for those to whom it is written, and nobody else is ever sent it', () => {
  const { p, friend, other } = talking();
  const { open, mgr, sent, tap, step } = p;
  open();
  const { ui } = p;
  for (const { onlyId, name, level } of [friend, other]) mgr.ChkAddPMTar({ dwOnlyId: onlyId, szName: name, dwLevel: level, headId: 0 });
  const type = (text: string) => {
    ui.inputWords.focus();
    ui.inputWords.type(text);
  };
  // Returns only what this tap sent, as earlier traffic was taken by the previous sent().
  const send = () => {
    tap(ui.btnSend);
    step(5000);
    return sent();
  };
  mgr.OpenPm(friend.onlyId);
  type('我的地址是');
  mgr.TurnOff();
  open();
  sent();
  // The draft belongs to the friend. The window opens on the world tab, where tapping Send must
  // find nothing to send.
  expect([ui.tabType.selectedIndex, send()]).toEqual([1, []]);
  mgr.OpenPm(other.onlyId);
  expect(send()).toEqual([]);
  type('明天见');
  // Letting the other go drops his draft and brings the friend's conversation back, with the words
  // that were begun for him.
  mgr.ChkDelPMTar(other.onlyId);
  expect(send()).toMatchObject([['2.9', { btChatType: PRIVATE, dwDestOnlyId: friend.onlyId, szChatMsg: '我的地址是' }]]);
  fake('ClanDataMgr', { ClanName: '蜀汉' });
  mgr.SetShowTYpe = GUILD;
  type('会长是');
  // Losing the guild closes its tab while the player is typing: he lands on the world tab, without
  // focus and without the guild's draft.
  mgr.ClanDispose();
  expect([ui.tabType.selectedIndex, ui.inputWords.focused, send()]).toEqual([1, false, []]);
  mgr.OpenPm(friend.onlyId);
  expect(send()).toEqual([]);
});

test('whoever has come from the chat to a friend finds it in front when he speaks with him', () => {
  const { p, friend, write } = talking();
  p.open();
  // Lays another window over the open chat, so OpenPm has to bring the chat forward again and not
  // merely change its tab.
  leadTo(() => RankWindow.getMe().open({ entries: [], own: { rank: 0, val: 0 } }));
  p.step(1000);
  p.mgr.ChkAddPMTar({ dwOnlyId: friend.onlyId, szName: friend.name, dwLevel: friend.level, headId: 0 });
  p.mgr.OpenPm(friend.onlyId);
  p.step(1000);
  p.sent();
  write('在吗');
  expect(p.sent()).toMatchObject([['2.9', { btChatType: PRIVATE, dwDestOnlyId: friend.onlyId }]]);
});

test('what somebody whispers counts until his conversation is shown, or until he is let go', () => {
  const { p, friend, other, whisper, dot, shown } = talking();
  const { open, mgr, step } = p;
  whisper(friend, '在吗');
  whisper(friend, '？');
  whisper(other, '你好');
  expect(dot()).toBe('3');
  open();
  // Opening shows the conversation of the friend, who whispered first. His two lines are read, 3 -
  // 2 = 1, and the one left is the other's.
  expect([p.ui.tabType.selectedIndex, shown(), dot()]).toEqual([3, ['在吗', '？'], '1']);
  mgr.ChkDelPMTar(other.onlyId);
  expect([dot(), mgr.m_PMTarArr.length]).toEqual(['', 1]);
  whisper(friend, '再见');
  step();
  expect([shown().length, dot()]).toEqual([3, '']);
});

test('whoever is the first to whisper is heard at once, and answered', () => {
  const { p, friend, whisper, write, shown } = talking();
  p.open();
  p.mgr.SetShowTYpe = PRIVATE;
  p.step();
  // With nobody to write to, the field is locked and its prompt says why. The first whisper
  // chooses its sender as partner.
  expect([p.ui.inputWords.editable, p.ui.inputWords.prompt]).toEqual([false, '请先选择私聊对象']);
  whisper(friend, '在吗');
  p.step();
  expect(shown()).toEqual(['在吗']);
  p.sent();
  write('在');
  expect(p.sent()).toMatchObject([['2.9', { btChatType: PRIVATE, dwDestOnlyId: friend.onlyId }]]);
});

test('whoever whispers out of sight of the others is found by the dot at their end', () => {
  const { p, whisper } = talking();
  p.open();
  const { imgTipNext, listPMTargets, tabType } = p.ui;
  const marked = () => imgTipNext.shown();
  // Four targets are more than the row shows at once, so the last is out of sight. The mark
  // appears only on the private tab and goes once he is selected.
  for (const who of p.state.me.of(people).neighbours.slice(0, 4)) whisper(who, '在吗');
  p.settle();
  expect(marked()).toBe(false);
  p.tap(tabType.items[3]);
  expect(marked()).toBe(true);
  listPMTargets.selectedIndex = 3;
  p.settle();
  expect(marked()).toBe(false);
});
test('whoever whispers is heard before all others; what the player says himself is no news, what is done to him is', () => {
  const { p, friend, other, whisper, dot } = talking();
  const { me } = p.state;
  p.state.say(me.of(people).self, WORLD, '看我的英雄');
  p.push('2.9', { btChatType: SYSTEM, szChatMsg: '恭喜' });
  expect(dot()).toBe('');
  // A line that concerns the player counts even though it is a notice; the plain notice before it
  // did not. With the world line and the whisper that makes three.
  p.mgr.sendMsg({ btChatType: 991, szChatMsg: '向您发起切磋', concerns: true });
  p.state.say(friend, WORLD, '集合');
  whisper(other, '在吗');
  expect(dot()).toBe('3');
  const opensOn = () => {
    p.open();
    const tab = p.ui.tabType.selectedIndex;
    p.step(2000);
    p.mgr.TurnOff();
    return tab;
  };
  // Each opening reads one channel, and the next goes to what is still unread: the whisper on tab
  // 3, the challenge on tab 0, the world on tab 1. Then nothing is left to count.
  expect([opensOn(), opensOn(), opensOn(), dot()]).toEqual([3, 0, 1, '']);
});

test('who opens a conversation does not miss what is new elsewhere', () => {
  const { p, friend, other } = talking();
  p.state.say(other, WORLD, '集合');
  p.mgr.ChkAddPMTar({ dwOnlyId: friend.onlyId, szName: friend.name, dwLevel: friend.level, headId: 0 });
  p.mgr.OpenPm(friend.onlyId);
  // Opening a conversation directly leaves the world line unread, so its tab keeps a mark until
  // the next opening leads there.
  expect([p.ui.tabType.selectedIndex, p.ui.tip1.visible]).toEqual([3, true]);
  p.mgr.TurnOff();
  p.open();
  expect([p.ui.tabType.selectedIndex, p.ui.tip1.visible]).toEqual([1, false]);
});

test('the guild is heard by its members alone, marks count in lines of the server, and one player can be silenced', () => {
  const { p, friend, shown, dot } = talking();
  const { open, push, mgr, state, step } = p;
  state.say(friend, GUILD, '集合');
  // The player has no guild at this point, so the line is not even kept.
  expect(mgr.log.of(GUILD)).toEqual([]);
  push('2.9', { btChatType: SYSTEM, szChatMsg: "<span color='#ff0000'>恭喜</span>\n" });
  push('2.9', { btChatType: 991, szChatMsg: '切磋' });
  open();
  mgr.SetShowTYpe = SYSTEM;
  step();
  // The closing line break is gone, kind 991 is listed among the notices, which makes two rows,
  // and there is nothing to write with on this tab.
  expect([p.ui.listMsg.cell(0)?.ui.sys.html.toString(), p.ui.boxSend.visible, shown().length]).toEqual(['恭喜', false, 2]);
  mgr.TurnOff();
  push('2.9', { btChatType: SYSTEM, szChatMsg: '恭喜', dwSendTime: 2e9 });
  expect(dot()).toBe(''); // notices are no news
  for (const said of ['广告', '好礼', '广告', '低价']) {
    state.say(friend, WORLD, said);
    step(2000);
  }
  // Newest first and without repeats. The words said twice keep the place of their first time,
  // which is why they come last.
  expect(mgr.getPlayerMsg(friend.onlyId).map(({ szChatMsg }) => szChatMsg)).toEqual(['低价', '好礼', '广告']);
  push('2.86', { onlyid: friend.onlyId });
  expect(mgr.getPlayerMsg(friend.onlyId)).toEqual([]);
});

test('names that the server writes into a line stay whole with their link, and so does a comment of as many characters as its author may write', () => {
  const { p } = talking();
  const AddBarr = vi.fn();
  fake('MgrBarrage', { AddBarr });
  p.open();
  // Weighs 54 where a player may write 40, so a cut at the player's limit would break both the
  // names and the link.
  const words = '分享战斗录像：s12.一二三四五六七 vs s12.七六五四三二一';
  p.push('2.9', { btChatType: WORLD, dwSrcOnlyId: 7, szChatMsg: `<span color='#376693' href='90?77_16'>${words}</span>` });
  p.mgr.SetShowTYpe = WORLD;
  p.step();
  const shown = p.ui.listMsg.cell(0)?.ui.msg.html;
  expect([String(shown), shown?.source]).toEqual([words, expect.stringContaining("href='90?77_16'")]);
  const comment = '一二三四五六七八九十甲乙丙丁戊己庚辛壬癸';
  p.push('2.9', { btChatType: ChatDefine.ChatDefine_KuaFuDanMu, dwSrcOnlyId: 7, szChatMsg: comment });
  expect(AddBarr.mock.lastCall).toEqual([{ desc: comment }]);
});

test('a title shows again in a row that had a notice', () => {
  const { p, friend } = talking();
  p.state.say(friend, WORLD, '集合', { titleid: 2 });
  p.push('2.9', { btChatType: SYSTEM, szChatMsg: '恭喜' });
  p.open();
  // Both channels draw into row 0. The notice hides the title there, and the world line must show
  // it again.
  const hasTitle = [SYSTEM, WORLD].map((channel) => {
    p.mgr.SetShowTYpe = channel;
    p.step();
    return p.ui.listMsg.cell(0)?.ui.imgTitle.visible;
  });
  expect(hasTitle).toEqual([false, true]);
});

test('of the thousands who speak in an evening, the heads of the latest are kept', () => {
  const { p } = talking();
  for (let n = 1; n <= 2000; n++) p.mgr.sendMsg({ btChatType: WORLD, dwSrcOnlyId: n, szName: '', szChatMsg: '', headId: n });
  // The store stays bounded by forgetting the oldest: player 2000 still has his head, player 1
  // falls back to 0.
  expect([p.mgr.m_Heads.size < 1000, p.mgr.getHead({ dwOnlyId: 2000 }), p.mgr.getHead({ dwOnlyId: 1 })]).toEqual([true, 2000, 0]);
});

test('what is told again when the link comes back is there once, and counts once', () => {
  const { p, friend, whisper, dot } = talking();
  whisper(friend, '在吗');
  p.enter();
  expect([p.mgr.log.with(friend.onlyId).length, dot()]).toEqual([1, '1']);
  p.open();
  p.step(2000);
  p.mgr.TurnOff();
  // Only the lines are forgotten, not how far they were read, so the whisper told again fills the
  // log but counts for nothing.
  p.mgr.log.clear(PRIVATE); // as after a new start of the page
  p.enter();
  expect([p.mgr.log.with(friend.onlyId).length, dot()]).toEqual([1, '']);
});

// Columns are the line as it arrives, the words shown, and the link kept. Markup that is not
// accepted, such as a script address, a picture or an unclosed tag, stays as plain text.
test.each([
  ["<span style='color:#5c3b38'>看</span><span color='#376693' href='1?7_18'>【查看】</span>", '看【查看】', '1?7_18'],
  ["<span color='#376693' href='81?5'><span style='color:#fff000'>他</span></span>", '他', '81?5'],
  ['&lt;b&gt; > <_< </span>', '<b> > <_< </span>', undefined],
  ["<span href='javascript:x'>a</span>", "<span href='javascript:x'>a</span>", undefined],
  ["<img src='x'/><span href='5", "<img src='x'/><span href='5", undefined],
])('in the line of a player %s is read as %s', (line, words, link) => {
  const shown = said(line);
  expect([String(shown), shown.source.match(/<span[^>]* href='(.*?)'/)?.[1]]).toEqual([words, link]);
});

test('whatever a client sends, nobody speaks with pictures, longer than his channel allows, or under an endless name', () => {
  const { p } = talking();
  p.open();
  p.mgr.SetShowTYpe = WORLD;
  const marked = "<img src='充值'>";
  p.push('2.9', { btChatType: WORLD, szChatMsg: marked, szName: '系统' });
  // Cut after unescaping: 9999 escaped signs leave 40 '<', not 40 characters of '&lt;'. The name
  // loses its server prefix and is shortened too.
  p.push('2.9', { btChatType: WORLD, szChatMsg: '&lt;'.repeat(9999), szName: `s12.${'龙'.repeat(9999)}`, dwSrcOnlyId: 7 });
  // Empty tags must not use up the limit; the one real character behind 99 of them still shows.
  p.push('2.9', { btChatType: WORLD, szChatMsg: `${"<span color='#fff'></span>".repeat(99)}好`, dwSrcOnlyId: 7 });
  p.step();
  const [first, second, third] = [0, 1, 2].map((n) => p.ui.listMsg.cell(n)?.ui);
  expect([first?.msg.html.toString(), second?.msg.html.toString()]).toEqual([marked, '<'.repeat(40)]);
  expect(third?.msg.html).toEqual(html`好`);
  expect(second?.name.text).toMatch(/^龙{10,14}$/);
  // 38 wide characters weigh 76, over the limit of 40. chatspecialtype marks the line as the
  // server's wording, so it is kept whole.
  const shared = `我分享了一名英雄${'长'.repeat(30)}`; // which the server writes
  p.push('2.9', { btChatType: WORLD, szChatMsg: shared, dwSrcOnlyId: 7, chatspecialtype: 1 });
  p.step();
  expect(p.mgr.log.of(WORLD).at(-1)?.szChatMsg).toBe(shared);
});
