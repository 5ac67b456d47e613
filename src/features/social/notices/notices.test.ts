/*
 * Plays the notice manager against the stand, pushes server messages at it, and checks the texts
 * made of them and the band that shows them. The stand sends a welcome on entry, so texts of its
 * own are in play before a test pushes anything. Game time moves on through p.step, which makes
 * the band's timing exact, and the band is found by its name among the children of layers.tips.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { stChatNotice } from '#gen/net';
import { TblNotice } from '#gen/tables';
import { bagUI } from '#gen/ui';
import { Html, LayGotItm, LoginDefine, layers, MgrCmn, Node, PanelIntro, set } from '#kit';
import { sample } from '#stand/pack';
import '#stand/rows/index';
import { play } from '#test/play';
import { emit, listen } from '../../../frame/hub.ts';
import { getShowMsg } from './ChatNoticeDefine.ts';
import { MgrSvrChatNotice } from './MgrSvrChatNotice.ts';
import './index.ts';
import { notices } from './notices.stand.ts';

const TICKET = 206004;
beforeAll(() =>
  sample(
    TblNotice,
    { id: 1, type: 3, content: '[1|0]成为SVIP[5|0]' },
    { id: 2, type: 1, content: '[1|0]得到[8|1]和[9|0]' },
    { id: 3, type: 3, content: '[13|0]发起了{挑战[13|0]|17}' },
    { id: 22, type: 2, content: '[1|0]' },
  ),
);
/**
 * The name in it looks like a placeholder itself, so the cases also show that text put in is not
 * replaced a second time.
 */
const notice = (nID: number, more: Partial<stChatNotice> = {}): stChatNotice => ({
  nID,
  nParam: [13],
  onlyids: [7],
  szSrcName: ['s1.[5|0]'],
  BoardItems: [],
  ...more,
});

// The parameter 13 turns row 0's VIP into SVIP3 and 7 into VIP7, while row 1 keeps its plain 13.
test.each([
  [notice(0), '恭喜[5|0]成为尊贵的SVIP3', "href='81?7'"],
  [notice(0, { nParam: [7], onlyids: [] }), '恭喜[5|0]成为尊贵的VIP7', ''],
  [notice(1), '[5|0]成为SVIP13', ''],
  [
    notice(2, { BoardItems: [0, 1, 2].map((itemcount) => ({ itemid: TICKET, itemcount }) as never) }),
    /^\[5\|0\]得到\[.+\] \[.+\]x2 和战阵13$/,
    '',
  ],
  [notice(2, { BoardItems: [0, 1].map(() => ({ itemid: 1, itemcount: 1 }) as never) }), undefined, ''],
  [notice(3), '[5|0]发起了挑战[5|0]', "href='17?13'"],
  [notice(22), '[5|0]', "href='82?7'"],
])('a notice puts names and things into its text, each once', (told, words, mark) => {
  play(MgrSvrChatNotice.getMe, notices);
  const made = getShowMsg(told);
  if (words instanceof RegExp) expect(String(made)).toMatch(words);
  else expect(made && String(made)).toBe(words);
  expect(made?.source ?? '').toContain(mark);
});

// Welcome and operators' texts are urgent and keep their order among themselves; of the 300 others
// the backlog keeps only a few.
test('after many notices without a frame between them, what operators say is read first and soon, and few others', () => {
  const p = play(MgrSvrChatNotice.getMe, notices);
  for (let n = 0; n < 300; n++) p.push('2.28', notice(0));
  for (const szBuf of ['十分钟后停机维护', '五分钟后停机维护']) p.push('26.5', { byNtTypeByLink: 1, szBuf });
  const seen = new Set<string>();
  const read = (ms: number) => {
    // Small steps, so that no text slips through between two looks.
    for (let n = 0; n < ms; n += 16) {
      p.step(16);
      for (const line of (layers.tips.child('marquee') as Node | undefined)?.children ?? [])
        if (line instanceof Html && line.x + line.textWidth <= 750) seen.add(String(line.html));
    }
    return [...seen];
  };
  // The set keeps the order in which texts were first wholly inside the band.
  expect(read(10_000).slice(0, 3)).toEqual(['欢迎主公，愿您早日平定四方！', '十分钟后停机维护', '五分钟后停机维护']);
  read(20_000);
  expect(layers.tips.child('marquee')).toBeUndefined(); // the others are no news any more
});

test('the band passes above a popup, and comes back when that has closed', () => {
  const p = play(MgrSvrChatNotice.getMe, notices);
  // 400 ms is longer than the band's 300 ms between two looks, so it has moved by then.
  const foot = () => {
    p.step(400);
    const { y = 0, height = 0 } = (layers.tips.child('marquee') as Node | undefined) ?? {};
    return y + height;
  };
  p.push('26.5', { szBuf: '维护' });
  const alone = foot();
  const popup = PanelIntro.getMe();
  // A long text makes it tall enough to cover the middle of the stage, where the band looks for
  // popups.
  popup.showDescStr('规则'.repeat(2000));
  // With its top at 150 the band belongs at 150 - 34 = 116, and its foot at 144.
  popup.standAt(0, 150);
  expect(foot()).toBeLessThan(150);
  const small = LayGotItm.getMe();
  small.OpenLay([{ id: 701002, cnt: 1 }]);
  expect(foot()).toBeLessThan(150); // it lies over the popup
  small.TurnOff();
  popup.TurnOff();
  expect([alone > 150, foot()]).toEqual([true, alone]);
  const mask = layers.tips.add(set(new Node(), { left: 0, right: 0, top: 0, bottom: 0, solid: true })); // of a lesson
  new (class extends MgrCmn<bagUI> {})(bagUI).TurnOn();
  p.push('26.5', { szBuf: '维护' });
  foot();
  // This screen has no free place of its own, so the band stands at 91, and 91 + 28 = 119.
  expect(foot()).toBe(119); // below the title of the new screen
  mask.destroy();
});

test('texts pass one after another and never meet; the chat has them at once', () => {
  const p = play(MgrSvrChatNotice.getMe, notices);
  const band = () => layers.tips.child('marquee') as Node | undefined;
  const said = vi.fn();
  const end = listen('putNInChat', said);
  p.push('26.5', { szBuf: '维护' });
  p.push('2.28', notice(0));
  expect(said).toHaveBeenCalledTimes(2);
  p.step(600);
  for (let n = 0; n < 2000 && band(); n++) {
    p.step(16);
    // The first child is the band's background.
    const [, one, two] = band()?.children ?? [];
    // The gap is 40; one pixel is left for rounding.
    if (one && two) expect(two.x - one.x - one.width).toBeGreaterThanOrEqual(39);
  }
  expect(band()).toBeUndefined();
  end();
});

test('what a player is told on his way into the game passes once he is there', () => {
  // Must be set before play, because the stand's welcome arrives on entry.
  LoginDefine.road = 'entering';
  const p = play(MgrSvrChatNotice.getMe, notices); // which welcomes him
  const seen = () => {
    p.step(600);
    return layers.tips.child('marquee') !== undefined;
  };
  const before = seen();
  LoginDefine.road = 'playing';
  emit('ChangeState', 'normal');
  expect([before, seen()]).toEqual([false, true]);
});
