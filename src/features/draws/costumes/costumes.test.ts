import { expect, test, vi } from 'vitest';
import { LT, ManagerCardTableRwd, WealthDefine } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { costumes } from './costumes.stand.ts';
import { MgrFashionRecome } from './MgrFashionRecome.ts';
import './index.ts';

const TICKET = 207_014;
const YB = 2;
test('a free draw, tickets, then premium currency, which is asked for first; the ladder is claimed and begins anew', () => {
  const OpenLay = vi.fn();
  const p = play(MgrFashionRecome.getMe, costumes);
  // Takes a button or the function behind the offer to draw again. A cost question is confirmed if
  // one opens, then the show is left to run out. The result is the number of prize windows so far,
  // the tickets left and the label of the ladder.
  const drawn = (draw: typeof p.ui.btn1 | (() => void)) => {
    if (typeof draw === 'function') draw();
    else p.tap(draw);
    if (LayTipCost.getMe().isOpen) {
      p.step(500);
      p.tap(LayTipCost.getMe().ui.btnConfirm);
    }
    p.step(20_000);
    p.step(500);
    return [OpenLay.mock.calls.length, p.player.count(TICKET), p.ui.labPro.text];
  };
  fake('LayGotEasy', { OpenLay });
  p.player.give({ id: TICKET, cnt: 10 });
  p.open();
  p.step(500);
  // The free draw leaves all ten tickets; the draw of ten then uses them up and brings the total
  // to 11.
  expect(drawn(p.ui.btn1)).toEqual([1, 10, '1/5']);
  expect(drawn(p.ui.btn10)).toEqual([2, 0, '11/5']);
  // With no tickets and no currency the draw is confirmed but refused, so the count of prize
  // windows stays at 2.
  p.player.spend({ res: YB, cnt: p.player.amount(WealthDefine.WT_YB) });
  expect([drawn(p.ui.btn1)[0], p.lines.at(-1)]).toEqual([2, '元宝不足']);
  p.player.give({ res: YB, cnt: 20_000 });
  expect(drawn(p.ui.btn10)[0]).toBe(3);
  // Two more draws of ten at 2000 each, the second through the offer in the prize window: 11 + 10
  // + 10 = 31.
  expect(drawn(OpenLay.mock.lastCall?.[1].again.run)).toEqual([4, 0, '31/5']);
  p.tap(p.ui.imgItem);
  p.step(500);
  const ladder = ManagerCardTableRwd.getMe();
  p.tap(ladder.ui.listRwd.cell(0));
  p.step(500);
  expect([ladder.ui.labCountTip.text, ladder.ui.labCount.text, p.ui.labPro.text]).toEqual([
    `${LT('第#100297')}1${LT('轮累计次数：')}`,
    '31',
    '31/20',
  ]);
});

test('when the whole ladder is taken it begins anew, and counts what was drawn beyond it', () => {
  const p = play(MgrFashionRecome.getMe, costumes);
  const ladder = ManagerCardTableRwd.getMe();
  // Beyond the last goal of 100 by 30. Once all four goals are claimed, round 2 starts with these
  // 30, which already reach the goals at 5 and 20.
  p.state.total = 130;
  p.open();
  p.step(500);
  expect(p.ui.labPro.text).toBe('130/5');
  p.tap(p.ui.imgItem);
  for (const n of [0, 1, 2, 3]) {
    p.step(500);
    p.tap(ladder.ui.listRwd.cell(n));
  }
  p.step(500);
  expect([ladder.ui.labCountTip.text, ladder.ui.labCount.text, ladder.ui.listRwd.array.map(({ can }) => can), p.ui.labPro.text]).toEqual([
    `${LT('第#100297')}2${LT('轮累计次数：')}`,
    '30',
    [true, true, false, false],
    '30/5',
  ]);
});

test('on a slow link one draw is paid for, and no question for another lies below its prizes', () => {
  const p = play(MgrFashionRecome.getMe, costumes);
  const box = LayTipCost.getMe();
  // Counts the draws sent since the last call and leaves out mere questions about the state, which
  // use the same command with operate 1.
  const draws = () => p.sent().flatMap(([cmd, body]) => (cmd === '28.109' && !(body as { operate: number }).operate ? [cmd] : []));
  const tapAgain = () => {
    p.step(700);
    // Presses the place on the stage and not the button itself, so the touch meets whatever lies
    // on top there.
    p.finger.down(...p.ui.btn10.toStage(20, 20));
    p.finger.up();
    p.step(700);
  };
  p.player.give({ id: TICKET, cnt: 20 }, { res: YB, cnt: 9000 });
  p.open();
  p.step(500);
  // Called for its effect: it takes what was sent on opening out of the count.
  draws();
  p.slowly(() => {
    p.tap(p.ui.btn10);
    // A late answer about the state redraws the window while the draw is still under way; that
    // must not let a second draw through.
    p.push('28.111', {}); // how he stood when he came
    tapAgain();
  });
  expect(draws()).toHaveLength(1);
  p.step(20_000);
  // Without tickets the next draw has to ask first, which is the second case: tapping again after
  // confirming must neither draw twice nor leave a question open.
  p.player.spend({ id: TICKET, cnt: p.player.count(TICKET) });
  p.settle();
  p.mgr.TurnOff();
  p.open();
  p.step(500);
  p.slowly(() => {
    p.tap(p.ui.btn10);
    p.step(500);
    p.tap(box.ui.btnConfirm);
    tapAgain();
  });
  expect([draws().length, box.isOpen]).toEqual([1, false]);
});
