import { expect, test, vi } from 'vitest';
import { HeroPicker, LayGotItm, PanelRMBGift, TipBox } from '#kit';
import { events } from '#stand/events';
import '#stand/rows/index';
import { play } from '#test/play';
import { festival } from '../hubs/index.ts';
import { fostering } from './fostering.stand.ts';
import { ManagerTrainXKLM, ManagerXKLM } from './ManagerXKLM.ts';
import './index.ts';

const BOOK = 430_012;
test('one training a day; on the last day the player makes a hero of the soldier', () => {
  const p = play(festival, fostering);
  const panel = ManagerXKLM.getMe();
  const train = ManagerTrainXKLM.getMe();
  const open = () => {
    p.open(() => p.mgr.OpenType(11, 138));
    p.step(600);
  };
  const calls = () => p.player.me.of(events).find(({ tpl }) => tpl.subType === 138)?.hasdot;
  const before = calls();
  open();
  expect([panel.ui.btnTrain.label, panel.ui.Traintip.visible, panel.ui.ChooseBox.visible]).toEqual(['训练', true, false]);
  p.tap(panel.ui.btnTrain);
  p.step(600);
  const buttons = [0, 1, 2].map((n) => train.ui.ListRwd.cell(n)?.ui.btnCharge);
  // The answer is held back here, so the buttons are seen grey while the request is still on its
  // way.
  p.slowly(() => {
    p.tap(buttons[0]);
    p.step(600);
    expect(buttons.map((button) => button?.disabled)).toEqual([true, true, true]); // also the one that is paid in money
  });
  p.step(600);
  expect([train.isOpen, panel.ui.btnTrain.label, panel.ui.btnTrain.disabled, panel.ui.labCurLev.text]).toEqual([
    false,
    '已训练',
    true,
    '56',
  ]);
  expect([before, calls()]).toEqual([true, false]);
  // Stands for the days skipped: 56 and six times 6 make 92, and the training of the last day
  // brings it to 98.
  p.player.give({ id: BOOK, cnt: 6 });
  p.nextDay(6);
  expect(calls()).toBe(true);
  open();
  p.tap(panel.ui.btnTrain);
  p.step(600);
  p.tap(train.ui.ListRwd.cell(0)?.ui.btnCharge);
  p.step(600);
  expect([panel.ui.labCurLev.text, panel.ui.btnTrain.visible, panel.ui.btnTen.visible]).toEqual(['98', false, true]);
  // At 98 the choice has to be confirmed, being under 100; the box is made to say yes at once.
  vi.spyOn(TipBox, 'STip').mockImplementationOnce((_, yes) => yes?.() as never);
  p.tap(panel.ui.btnTen);
  p.step(600);
  p.tap(HeroPicker.getMe().ui.listCard.cell(2));
  p.tap(HeroPicker.getMe().ui.btnSure);
  p.step(600);
  expect([p.player.heroes.at(-1)?.cardid, panel.ui.btnTen.disabled]).toEqual([p.state.hero, true]);
  LayGotItm.getMe().TurnOff();
  p.step(600);
  p.tap(panel.ui.btnItemOutput);
  // Aptitude stopped at 98 of 120, so it is the chosen hero that makes the items needless.
  expect(PanelRMBGift.getMe().ui.labDesc.text).toBe('士兵不再需要培养丹');
});
