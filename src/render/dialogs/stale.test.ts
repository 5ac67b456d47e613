/*
 * Plays taps against a server whose answers come late, to check what a yes does when the same
 * request is still open or has just been answered. The tests tap a button on the main layer that
 * buys or opens a question, push the server's messages by hand and then count requests. The count
 * comes from `p.sent()`, which hands over only what was sent since the call before, so every
 * reading starts again from zero.
 */
import { expect, test, vi } from 'vitest';
import { Attempts, askCost, askReturns, Button, layers, sendOnce, set, TipBox, WealthDefine } from '#kit';
import { player } from '#stand/player';
import '#stand/rows/index';
import { item, Shop, Use } from '#test/dialogs';
import { play } from '#test/play';
import { LayReturns } from './LayReturns.ts';
import { LayTipCost } from './LayTipCost.ts';

const buy = () => void sendOnce('4.19', { dwGoodsID: 1, nCount: 1 });

test('a question that was opened before an answer does not do the same once more after it', () => {
  const p = play(Use.getMe, player);
  // The button calls through this variable, so that one button can first buy and then ask.
  let ask = () => {};
  const go = set(layers.main.add(new Button()), { width: 200, height: 80, tap: () => ask() });
  const went = () => p.sent().filter(([cmd]) => cmd === '4.19').length;
  let box: TipBox | undefined;
  // The yes button is looked up only when it is tapped, as the box is not there before. The third
  // row hides a second question behind the first, so `buy` is reached only with the second tap.
  for (const [open, yes, questions = 1] of [
    [() => void (box = TipBox.STip('购买？', buy)), () => box!.ui.btnConfirm],
    [() => askCost({ desc: '购买？' }, buy), () => LayTipCost.getMe().ui.btnConfirm],
    [() => askCost({ desc: '购买？' }, () => askCost({ desc: '确定？' }, buy)), () => LayTipCost.getMe().ui.btnConfirm, 2],
    [() => askReturns({ words: '重置？', items: [] }, buy), () => LayReturns.getMe().ui.btnDone],
    [() => Use.getMe().open({ title: '', caption: '', ok: '', item, max: 1, done: buy }), () => Use.getMe().ui.btnDone],
    [() => Shop.getMe().open({ item, price: { cost: 0 }, max: 1, buy }), () => Shop.getMe().ui.btnBuy],
  ] as const) {
    ask = buy;
    p.slowly(() => {
      p.tap(go);
      p.step(100);
      // The question must open while the first request is still unanswered, since only then is its
      // yes out of date once the answer comes.
      ask = () => void open();
      p.tap(go);
    });
    expect(went()).toBe(1);
    p.push('2.6', { maincmd: 4, subcmd: 18 });
    p.step(400);
    // Drops earlier messages, so that the one expected below can only come from the yes.
    p.lines.length = 0;
    for (let n = 0; n < questions; n++) {
      p.tap(yes());
      p.step(400);
    }
    expect([went(), p.lines]).toEqual([0, [expect.stringContaining('已有结果')]]);
  }
});

test('whoever has waited until a grey yes was live again gets what he asks for', () => {
  const p = play(Shop.getMe, player);
  const about = 'goods 1';
  // The last argument is the same text that the shop is opened with as `about`. That ties the
  // shop's button to this request.
  const buy = () => void sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }, about);
  const ask = () => void p.mgr.open({ item, price: { cost: 0 }, max: 1, about, buy });
  const go = set(layers.main.add(new Button()), { width: 200, height: 80, tap: ask });
  const went = () => p.sent().filter(([cmd]) => cmd === '4.19').length;
  p.slowly(() => {
    for (const [button, pause] of [
      [() => go, 400],
      [() => p.ui.btnBuy, 300],
      [() => go, 100],
    ] as const) {
      p.tap(button());
      p.step(pause);
    }
  });
  expect([went(), p.ui.btnBuy.disabled]).toEqual([1, true]);
  p.push('2.6', { maincmd: 4, subcmd: 18 });
  p.tap(p.ui.btnBuy);
  expect([went(), p.lines]).toEqual([1, []]);
});

test('whoever has seen the result before he is asked again need not wait for the end of the news', () => {
  const p = play(Shop.getMe, player);
  let box: TipBox | undefined;
  const buy = () => void sendOnce('6.85', {});
  const go = set(layers.main.add(new Button()), { width: 200, height: 80, tap: () => void (box = TipBox.STip('购买？', buy)) });
  const went = () => p.sent().filter(([cmd]) => cmd === '6.85').length;
  /** News that may tell the result come before he is asked again, or only then. */
  const again = (...news: readonly boolean[]) => {
    p.slowly(() => {
      p.tap(go);
      p.step(400);
      p.tap(box!.ui.btnConfirm);
      p.step(300);
      // The first round pushes early news and then asks again; the second pushes late news, with
      // the new question already open.
      for (const early of [true, false]) {
        if (news.includes(early)) p.push('6.45', {});
        if (early) p.tap(go);
        p.step(120);
      }
    });
    p.push('8.2');
    // By now `box` is the second question, as the second tap on `go` has replaced it.
    p.tap(box!.ui.btnConfirm);
    p.step(1100);
    p.push('8.2'); // all is done
    p.step(300);
    return went();
  };
  // Early news alone lets the second yes through, which makes two requests. News after the
  // question has opened stops it, even where early news came too.
  expect([again(true), again(false), again(true, false)]).toEqual([2, 1, 1]);
});

test('who is asked anew, as the price has risen since, gets what he then says yes to', () => {
  const p = play(Shop.getMe, player);
  const attempts = new Attempts(() => ({ free: 1, forSale: 5, dearer: 10 }));
  const asked = vi.spyOn(TipBox, 'STip');
  const go = set(layers.main.add(new Button()), { width: 200, height: 80, tap: () => attempts.offer(buy) });
  const tap = (what: 'ask' | 'yes') => {
    p.tap(what === 'ask' ? go : asked.mock.results.at(-1)!.value.ui.btnConfirm);
    p.step(200);
  };
  tap('ask');
  p.slowly(() => {
    tap('yes');
    tap('ask');
  });
  // The price rises while the second question is open, so its yes leads to a third question and
  // not to a purchase.
  attempts.buy();
  p.player.set(WealthDefine.WT_YB, 100);
  p.push('2.6', { maincmd: 4, subcmd: 18 });
  p.settle();
  tap('yes');
  tap('yes');
  expect([asked.mock.calls.length, p.sent().filter(([cmd]) => cmd === '4.19').length, p.lines]).toEqual([3, 2, []]);
});
