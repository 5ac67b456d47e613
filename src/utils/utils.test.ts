/*
 * Covers the helpers for texts, numbers, bits, times and device storage, and the messages that
 * tell a player about results and goods. Pure functions run through one table of arguments and
 * results. The others first set what they read, such as the server's time, table rows or the role,
 * and then compare what is shown, heard or kept.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { TblItem, TblOperTip, TblString, TplCoin } from '#gen/tables';
import { sample } from '#stand/pack';
import { join } from '#test/join';
import { Html } from '../engine/controls.ts';
import { device } from '../engine/device.ts';
import { html, type Markup } from '../engine/markup.ts';
import { hub } from '../frame/hub.ts';
import { FlowTextUtils } from '../logic/FlowText.ts';
import { ResSeri } from '../logic/loader/ResSeri.ts';
import { LoginDefine } from '../logic/logon/LoginDefine.ts';
import { serverTime } from '../logic/serverTime.ts';
import { tables } from '../tables/TableParser.ts';
import { BitUtils } from './BitUtils.ts';
import { ReplaceBannedWords } from './bannedWords.ts';
import { ChatShareUtils } from './ChatShareUtils.ts';
import { getHour } from './calendar.ts';
import { translateEscapeCode } from './HttpTagUtils.ts';
import { LHelp } from './LHelp.ts';
import { MathUtils } from './MathUtils.ts';
import {
  GetFullShortNumStr,
  GetShopVip,
  GetTrumStr,
  LT,
  leaveChangeName,
  ModifyEscape,
  png,
  ShowCoinStr,
  ShowOf,
  ShowPrice,
  StrReplaceByParm,
  TextLimit,
  ToChinaNum,
} from './StrUtils.ts';
import { CalLeftSecs, FmtDateMs, GetCountDownCol, ShowLeftStrBySec } from './TimerOfSvr.ts';

test.each([
  ['将星', '将星.png'],
  ['title_1.png', 'title_1.png'],
  ['0', ''],
])('the picture %s of a row is the file %s', (name, file) => expect(png(name)).toBe(file));

/**
 * Holds both kinds of markup, a tag with a link and a mark in braces, so that either being
 * interpreted would show.
 */
const NAME = '<span href="1?x">{c:ff0000 刘备}</span>';
test('what a player typed shows as it stands, wherever it gets into a text', () => {
  // Lists the text and link of each run after the control has read the words; one run without a
  // link means that nothing was taken for markup.
  const shown = (words: Markup | string) => Object.assign(new Html(), { html: words }).content.runs.map((r) => [r.text, r.ink.link]);
  for (const words of [NAME, html`${NAME}`, StrReplaceByParm('{&0&}', NAME), StrReplaceByParm('&0&', NAME)])
    expect(shown(words)).toEqual([[NAME, undefined]]);
  // The id is one above 2^60, which a plain number would round down, so the link proves that it
  // stays exact.
  const shared = shown(ChatShareUtils.getMsg({ szChatMsg: '1', i64parm1: 2n ** 60n + 1n, szName: NAME }) ?? '');
  expect(shared).toContainEqual([NAME, '1?1152921504606846977']);
  for (const sent of [ModifyEscape(NAME), NAME]) expect(String(translateEscapeCode(sent))).toBe(NAME); // by a client that escapes, and one that does not
  // What is put in is not searched again, and `$&` keeps no special meaning as a replacement.
  expect(StrReplaceByParm('&0&对&1&，&0&胜', '甲', '&0&$&')).toBe('甲对&0&$&，甲胜');
});

// Coins are cut down, prices rounded up: 109999999 is 1亿, but 190000001 is 2亿. `ShowOf` cuts the
// first number and raises the second; 105000 of 101855 would then read 10万/11万, as if too little,
// so it is written in full. Chinese characters count as two in length limits. Times left are in
// milliseconds, `getHour` takes seconds. Bits 31 and 40 lie where 32-bit operators would turn
// negative or wrap. Directions go in steps of 45 degrees, and the border between 7 and 0 lies
// between -105 and -104.
test.each([
  [ShowCoinStr, [99999], '99999'],
  [ShowCoinStr, [123456], '12万'],
  [ShowCoinStr, [150000000], '1.5亿'],
  [ShowCoinStr, [109999999], '1亿'],
  [ShowCoinStr, [123456, 2], '12.35万'],
  [ShowPrice, [99999], '99999'],
  [ShowPrice, [120001], '13万'],
  [ShowPrice, [99995001], '1亿'],
  [ShowPrice, [190000001], '2亿'],
  [ShowOf, [105000, 101855], '105000/101855'],
  [ShowOf, [105000, 109000], '10万/11万'],
  [GetFullShortNumStr, [1234], '一千二百三十四'],
  [GetFullShortNumStr, [13], '十三'],
  [GetFullShortNumStr, [20], '二十'],
  [GetFullShortNumStr, [0], '零'],
  [TextLimit, ['ab中', 3, '…'], 'ab…'],
  [TextLimit, ['abc', 3, '…'], 'abc'],
  [GetTrumStr, ['a关羽b', 4], 'a关'],
  [leaveChangeName, ['s12 关平'], '关平'],
  [GetShopVip, [12], 'SVIP2'],
  [ShowLeftStrBySec, [60000], '01分钟00秒'],
  [ShowLeftStrBySec, [90000000], '1天01小时'],
  [FmtDateMs, ['[hour]:[mm]:[ss]', 90000000, true], '25:00:00'],
  [GetCountDownCol, [59999], '#c45050'],
  [getHour, [57600], 0],
  [BitUtils.setBit, [0, 31, 1], 2147483648],
  [BitUtils.setBit, [2 ** 40 + 8, 40, 0], 8],
  [BitUtils.getOneNum, [4294967295], 32],
  [MathUtils.GetDir, [-90], 0],
  [MathUtils.GetDir, [180], 6],
  [MathUtils.GetDir, [-105], 7],
  [MathUtils.GetDir, [-104], 0],
  [MathUtils.GetDir, [0], 2],
])('%o of %j is %j', (f, args, result) => {
  expect((f as (...a: unknown[]) => unknown)(...args)).toBe(result);
});

test('the time to a weekday and an hour counts in the server’s zone', () => {
  device.now = () => 0;
  const hours = (iso: string, weekday: number, hour: number) => {
    serverTime.now = Date.parse(`${iso}+08:00`) / 1000;
    return Math.round(CalLeftSecs(weekday, hour) / 3600_000);
  };
  const SUNDAY = '2023-11-19T10:00:00';
  const MONDAY = '2023-11-20T00:30:00';
  // On Sunday at 10, 9 o'clock is an hour gone, so a week less one hour remains. Half past
  // midnight on Monday is still Sunday in UTC, which would shift the last two; their 47.5 and
  // 143.5 hours are rounded up. Weekday 7 means the coming Sunday.
  expect([hours(SUNDAY, 0, 12), hours(SUNDAY, 0, 9), hours(MONDAY, 3, 0), hours(MONDAY, 7, 0)]).toEqual([2, 167, 48, 144]);
});

test('a list of numerals counts from nought, also where that has no word', () => {
  const { table } = TblString;
  const before = tables.get(table)!;
  // Registered before the swap, so the shared table comes back even when the expectation fails.
  onTestFinished(() => void tables.set(table, before));
  // Only the word is emptied; its place remains, so the other numerals keep their positions.
  const read = (key: string) => before.read(key).map((cells) => cells.map((text) => text.replace(/^零/, '')));
  tables.set(table, { columns: before.columns, keys: () => before.keys(), read });
  expect([GetFullShortNumStr(13), GetFullShortNumStr(10), ToChinaNum(1)]).toEqual(['十三', '十', '一']);
});

test('listed words are masked in their order, whatever their case', () => {
  // `AB` goes first and leaves no `ABC` to find. The star and the empty word must be skipped: each
  // would be found again after every replacement, without end.
  ResSeri.BWords = ['AB', 'ABC', '*', ''];
  expect(ReplaceBannedWords('xabcyABz')).toBe('x*cy*z');
});

test('a result is heard by those who asked, also when one of them fails, and told to the player', () => {
  const { lines } = join(() => ({ state: {} }));
  // Stubbed so that the listener that throws does not fail the test itself.
  const failed = vi.spyOn(hub, 'failed').mockReturnValue(undefined);
  const heard: number[] = [];
  FlowTextUtils.AddMsgExec('9.9', () => {
    throw new Error('lost');
  });
  sample(TblOperTip, { id: '9.9.5', desc: '还差[1]点' });
  FlowTextUtils.AddMsgExec('9.9', (_, code) => heard.push(code));
  // Code 0 is heard but tells the player nothing. Code 5 has a row, whose `[1]` takes `nParam1`;
  // 1000 and 1999 have none and fall back on general texts.
  for (const code of [0, 5, 1000, 1999]) FlowTextUtils.StrErr('9.9', code, { nParam1: 3 } as never);
  failed.mockRestore();
  expect([heard, lines]).toEqual([
    [0, 5, 1000, 1999],
    ['还差3点', '操作返回：id->9.9 结果->1000', LT('不足')],
  ]);
});

test('the player is told what he lacks, spends and gets', () => {
  const { lines } = join(() => ({ state: {} }));
  sample(TblItem, { id: 2005, name: '令牌', tipGot: 1 }, { id: 2006, name: '铜钱' });
  sample(TplCoin, { id: 5, item: 2006, wealth: 3 });
  // 2005 is the item itself, while 1005 means coin 5, which leads to item 2006 by its row.
  for (const code of [2005, 1005]) FlowTextUtils.StrErr('9.8', code, undefined, true);
  for (const change of [7, 0, -7]) FlowTextUtils.messageWealth(3, change, false);
  // A count of 0 is told as 1. Item 2006 lacks `tipGot` and stays untold.
  for (const dwBaseId of [2005, 2006, 1]) FlowTextUtils.messageItem1({ dwBaseId, dwCount: 0 });
  expect(lines).toEqual([`令牌${LT('不足')}`, `铜钱${LT('不足')}`, '消耗 铜钱7', '获得令牌*1']);
});

test('each role keeps its own values on the device, from the login on', () => {
  join(() => ({ state: {} }));
  const kept = (role: bigint) => {
    LoginDefine.s_LoginOnlyID = role;
    return LHelp.getLocalstorage('asked');
  };
  // Called for its side effect: it makes this the current role, for which the next line stores.
  kept(2n ** 60n);
  LHelp.setLocalstorage('asked', false);
  // The two ids would be equal as plain numbers. A value never set reads as 0, so a stored `false`
  // can be told from it.
  expect([kept(2n ** 60n + 1n), kept(2n ** 60n)]).toEqual([0, false]);
});
