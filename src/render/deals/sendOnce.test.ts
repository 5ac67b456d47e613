/*
 * Plays requests against a joined client and checks which of them go out, which answer ends which
 * deed and what the player reads meanwhile. Most tests use shop(), whose server keeps silent until
 * the test pushes a message. Steps fall just before or after limits such as SLOW, LOST and ALONE,
 * so a changed limit may need other steps. Looking at what was sent also empties it, so the order
 * of calls inside an array matters.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Cmd } from '#gen/net';
import { join } from '#test/join';
import { fake } from '#test/play';
import { Button } from '../../engine/controls.ts';
import { listen } from '../../frame/hub.ts';
import { askAgain, net, send } from '../../net/net.ts';
import { greyWhileAsked, isAsked } from './deeds.ts';
import { askOnce, sendNext, sendOnce } from './sendOnce.ts';

const GOODS = 400101;
/** Nobody answers "4.19" here until a test does. */
function shop() {
  // 8.1, the question how far the server is, stays without its 8.2 here, so askAfter() settles
  // nothing unless a test pushes one.
  const p = join(() => ({ state: {}, on: { '8.1': () => undefined } }));
  const buy = (id: number, later = 0) => {
    p.step(later);
    sendOnce('4.19', { dwGoodsID: id, nCount: 1 });
    return p.sent().filter(([cmd]) => cmd === '4.19').length;
  };
  // The result for 4.18 answers 4.19 as well, since hear() listens for results under each of a
  // command's answers.
  return { ...p, buy, answer: () => p.push('2.6', { maincmd: 4, subcmd: 18 }) };
}

test('nothing is asked for twice before its own answer, whatever else the server says', () => {
  const p = shop();
  expect([p.buy(1), p.buy(1), p.buy(2), p.buy(2, 400)]).toEqual([1, 0, 1, 0]);
  p.push('2.48');
  expect([p.buy(1, 5000), p.buy(2)]).toEqual([0, 0]);
  p.answer(); // the first was answered, the second was not
  p.push('4.20', { info: [] }); // as all that came with it
  expect([p.buy(1, 16), p.buy(2)]).toEqual([1, 0]);
  // Twice the same result in one frame is two answers: the first frees 2, by now the older, the
  // second the new 1.
  p.answer();
  p.answer();
  expect([p.buy(1), p.buy(1, 300)]).toEqual([0, 1]); // the second half of a double tap
});

test('what is asked about a thing bars all else that names it, and greys its buttons, until its own answer is there', () => {
  const p = shop();
  const [refresh, buy, other] = [new Button(), new Button(), new Button()];
  const look = () => [refresh, buy, other].map(({ disabled }) => disabled);
  greyWhileAsked('shelf', refresh, buy);
  greyWhileAsked('rune 1', other);
  expect(sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }, 'shelf')).toBe(true);
  buy.disabled = false; // whatever its window draws meanwhile
  p.player.give({ id: GOODS, cnt: 1 });
  p.sync();
  p.step(400);
  // The name alone bars the second call, and being another request it is told of at once, not only
  // after SLOW; the third names nothing but itself and goes out.
  expect([look(), sendOnce('3.32', { heroOnlyId: 1 }, 'shelf'), sendOnce('3.32', { heroOnlyId: 1 })]).toEqual([
    [true, true, false],
    false,
    true,
  ]);
  expect(p.lines).toEqual(['网络不稳定，请稍候']); // his second wish is not lost on him
  refresh.disabled = true; // there is nothing left
  p.answer();
  expect(look()).toEqual([true, false, false]);
});

test('whoever waits is told so, but not for ever', () => {
  const p = shop();
  const slow = '网络不稳定，请稍候';
  p.buy(1);
  p.step(1900);
  expect(p.lines).toEqual([]);
  p.buy(1, 200);
  // One line comes from the slow timer, the other from the tap at 2100 ms, itself past SLOW.
  expect(p.lines).toEqual([slow, slow]);
  // At 9900 ms the deed still waits; at 10100 LOST has freed it without an answer.
  expect([p.buy(1, 7800), p.buy(1, 200)]).toEqual([0, 1]);
  p.answer();
  p.lines.length = 0;
  sendOnce('3.187', { cardonlyid: 1 });
  p.step(1500);
  p.push('3.21', {}); // he sees what he has asked for, before the server says that it is done
  p.step(1500);
  expect(p.lines).toEqual([]);
});

test('who reads that the link is lost is not asked to wait', () => {
  const p = shop();
  p.buy(1);
  const isUp = vi.spyOn(net, 'isUp').mockReturnValue(false);
  onTestFinished(() => isUp.mockRestore());
  p.step(5000);
  expect(p.lines).toEqual([]);
});

test('what the server has no message for is not sent, and the player reads that it is still to come', () => {
  const p = shop();
  const has = vi.spyOn(net.codec, 'has').mockReturnValue(false);
  onTestFinished(() => has.mockRestore());
  expect([sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }), p.sent()]).toEqual([false, []]);
  p.step(5000);
  expect(p.lines).toEqual(['敬请期待']);
});

test('who hears only news, or nothing, of what he has asked for is not warned, and can ask again', () => {
  const p = join(() => ({ state: {}, on: { '8.1': (_, __, push) => push('8.2', {}) } }));
  const went = (run: () => void) => {
    run();
    return p.sent().map(([cmd]) => cmd);
  };
  const ask = () => {
    sendOnce('3.187', { cardonlyid: 1 });
    sendOnce('3.129', { cardonlyid: 1 });
    for (const nID of [1, 2, 3]) sendOnce('9.17', { nID });
    sendOnce('31.140', { eType: 5 }); // another server may take longer
  };
  const all = ['3.187', '3.129', '9.17', '9.17', '9.17', '31.140'];
  expect(went(ask)).toEqual(all);
  p.push('9.14', {}); // for all three, or for none of them: he may have asked for the list just before
  expect(went(() => p.step(99))).toEqual([]);
  expect(went(() => p.step(17))).toEqual(['8.1']);
  expect(went(ask)).toEqual([]);
  p.settle();
  p.step(300);
  // 8.2 has settled what the own server does, while served() lets 31.140 wait on until LOST.
  expect(went(ask)).toEqual(all.slice(0, -1));
  for (let seconds = 0; seconds < 60; seconds++) p.step(1000);
  expect(p.lines).toEqual([]);
  expect(went(ask)).toContain('31.140');
  // No message is a mere hint for a command that starts with 31, so 31.100 answers this one
  // outright.
  const pairing = () => sendOnce('31.95', { nType: 8 });
  pairing();
  p.push('31.100', {});
  p.step(300);
  expect(pairing()).toBe(true);
});

test('word of how far the server is counts for what went out before that was asked, and for nothing later', () => {
  const p = shop();
  send(Cmd.mails); // by who reads them
  p.buy(1);
  p.step(1016);
  expect(p.sent()).toEqual([['8.1', {}]]);
  // This 8.2 belongs to the mails asked for before the purchase; the next one answers askAfter()
  // and frees it.
  p.push('8.2', {});
  expect(p.buy(1, 16)).toBe(0);
  p.push('8.2', {});
  expect(p.buy(1, 16)).toBe(1);
});

test('what has shown by news can be asked for again soon, even if the server never tells how far it is', () => {
  const p = shop();
  const ask = () => sendOnce('9.17', { nID: 1 });
  ask();
  // Only the first news starts the SLOW timer, as told is finite after it: the deed waits at 1980
  // ms and is free at 2010. Started anew by the second, at 990, it would still bar the last call.
  for (const _ of [1, 2]) {
    p.push('9.14', {});
    p.step(990);
  }
  expect([ask(), p.step(30), ask()]).toEqual([false, false, true]);
});

test('what repeats itself goes out whatever else does, and takes its own answers alone', () => {
  const p = shop();
  const next = () => sendNext('4.19', { dwGoodsID: 1, nCount: 1 });
  next();
  next();
  expect([p.buy(1), p.buy(1)]).toEqual([3, 0]);
  // Each answer goes to the oldest 4.19 that waits: two for the steps, the third for the purchase.
  for (const bought of [0, 0, 1]) {
    p.answer();
    expect(p.buy(1, 400)).toBe(bought);
  }
});

test('what a window asks once more, as the player comes back, frees no deed by its answer', () => {
  const p = shop();
  // net.asksAgain makes this a deed of its own, older than the purchase and so first in line for
  // an answer.
  askAgain([['4.19', new Uint8Array()]]);
  p.step();
  p.sent();
  expect(p.buy(1)).toBe(1);
  for (const bought of [0, 1]) {
    p.answer();
    expect(p.buy(1, 400)).toBe(bought);
  }
});

test('a fight on another server that keeps silent bars what goes there, but no other fight', () => {
  const p = join(() => ({ state: {}, on: { '8.1': (_, __, push) => push('8.2', {}) } }));
  const [near, afar] = [() => sendOnce('28.47', { bossindex: 1 }, 'fight'), () => sendOnce('31.20', { querytype: 1 }, 'fight')];
  expect([afar(), near()]).toEqual([true, false]);
  p.step(1000);
  p.settle();
  // Now afar, the deed bars only what goes to another server, and near() takes its place under the
  // same name.
  expect([afar(), near()]).toEqual([false, true]);
});

test('what is asked for as the player comes back is not taken for lost', () => {
  const p = shop();
  listen('2.47', () => sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }));
  p.buy(2);
  p.cut(() => {});
  p.sent();
  // 2 went out on the old link and is forgotten at 2.47; 1 went out on the new one and still
  // waits.
  expect([p.buy(2, 400), p.buy(1)]).toEqual([1, 0]);
});

test('what was never answered is not told of a link that breaks long after it', () => {
  const p = shop();
  p.buy(1);
  // LOST frees the deed and SILENCE then forgets it, so the cut finds nothing to tell of.
  for (let seconds = 0; seconds < 60; seconds++) p.step(1000);
  p.lines.length = 0;
  p.cut(() => {});
  p.step(2000);
  expect(p.lines).toEqual([]);
});

test('a mere question that was lost is not missed', () => {
  const p = shop();
  p.cut(() => askOnce('4.19', { dwGoodsID: 1, nCount: 1 }));
  p.step(2000);
  expect(p.lines).toEqual([]);
});

test('what a new day takes or gives is not told as done by what was lost before it', () => {
  const p = shop();
  p.player.give({ id: GOODS, cnt: 10 });
  p.enter();
  p.cut(() => {
    p.buy(1);
    // One day in milliseconds. tellLost() compares days before holdings, or the spent item would
    // read as done.
    p.step(86_400_000);
    p.player.spend({ id: GOODS, cnt: 1 });
  });
  p.step(2000);
  expect(p.lines.at(-1)).toBe('断线前的操作结果未知，请查看');
});

test.each([
  ['won something', 3, [[[{ id: GOODS, cnt: 3 }], { desc: '断线前的操作已经完成' }]], []],
  ['only cost something', -3, [], ['断线前的操作已经完成']],
  ['come to nothing', 0, [], ['断线前的操作结果未知，请查看']],
])('who comes back after a lost link learns that what he asked for has %s', (_, change, popups, lines) => {
  const p = shop();
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  // watchHoldings() starts from these 10 when the purchase goes out: 13 - 10 = 3 is won, 7 - 10 =
  // -3 is paid.
  p.player.give({ id: GOODS, cnt: 10 });
  p.enter();
  p.cut(() => {
    p.buy(1);
    if (change > 0) p.player.give({ id: GOODS, cnt: change });
    else p.player.spend({ id: GOODS, cnt: -change });
  });
  p.step(2000);
  expect([OpenLay.mock.calls, p.lines]).toEqual([popups, lines]);
});

test('a result that several requests share answers the oldest of them, once', () => {
  const p = shop();
  const out = () => ['donate', 'skill', 'again'].map(isAsked);
  sendOnce('6.16', {}, 'donate');
  sendOnce('6.53', {}, 'skill');
  sendOnce('6.16', {}, 'again');
  const seen = [out()];
  for (let n = 0; n < 3; n++) {
    p.step(16);
    // Both commands are heard under this result, and oldest() goes by the order of sending, so the
    // skill comes before the second donation.
    p.push('2.6', { maincmd: 6, subcmd: 1 });
    seen.push(out());
  }
  expect(seen).toEqual([
    [true, true, true],
    [false, true, true],
    [false, false, true],
    [false, false, false],
  ]);
});
