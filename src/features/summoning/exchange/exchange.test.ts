import { expect, test } from 'vitest';
import { EntityCardMgr, HeroPicker } from '#kit';
import { events } from '#stand/events';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import { limitedEvents } from '../../events/hubs/index.ts';
import '../altar/index.ts';
import { transform, yinYang } from './exchange.stand.ts';
import { MgrLongShenTrans } from './MgrLongShenTrans.ts';
import './index.ts';
import { MgrYYChange } from './MgrYYChange.ts';

const LAMP = 207014;
function altar() {
  const p = play(MgrLongShenTrans.getMe, transform);
  const { Cards } = EntityCardMgr.getMe();
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
    p.step(1000);
  };
  // One hero of four stars and one of five, so the picker has somebody to leave out. Level 30 and
  // insqua 2 are there to be found again on the new hero.
  for (const star of [4, 5]) p.player.recruit(heroId(star === 5 ? 2001 : 2004, star), { lev: 30, insqua: 2 });
  p.player.give({ id: LAMP, cnt: 3 });
  p.open();
  return { ...p, Cards, tap, signs: () => EntityCardMgr.getMe().Cards.map(({ Sign }) => Sign) };
}
type Screen = Pick<ReturnType<typeof altar>, 'ui' | 'tap'>;
function choose(p: Screen) {
  const picker = HeroPicker.getMe();
  p.tap(p.ui.btnCards);
  expect(picker.ui.listCard.array.length).toBe(1); // only five stars
  p.tap(picker.ui.listCard.cell(0));
  p.tap(picker.ui.btnSure);
}
function change(p: Screen) {
  choose(p);
  p.tap(p.ui.btnDone);
}

test('the new hero waits beside the old one, also after a lost link, and takes his place when he is kept', () => {
  const p = altar();
  change(p);
  const old = EntityCardMgr.getMe().Cards.find(({ Sign }) => Sign === 2001)!;
  // The three items are spent as soon as the offer is made, and the old hero cannot be dismissed
  // while it waits.
  expect([p.ui.labName1.text !== '', p.player.count(LAMP), old.DisMiss()]).toEqual([true, 0, -3]);
  p.mgr.TurnOff();
  // Nothing is done while the link is down; the offer has to come back through the '3.104' that
  // the server sends on entering.
  p.cut(() => {});
  expect([p.mgr.TransID, old.DisMiss()]).toEqual([old.OnlyID, -3]);
  p.open();
  p.tap(p.ui.btnConfirm);
  // Still two heroes: the old one is gone and the new one has joined the one of four stars.
  expect([p.signs().includes(2001), p.signs().length, p.mgr.TransID, p.ui.boxAct.visible]).toEqual([false, 2, 0, false]);
  expect(EntityCardMgr.getMe().Cards.at(-1)).toMatchObject({ Lev: 30, GLev: 2 });
});

test('a hero of yin or yang is changed on a screen of his own', () => {
  const p = play(limitedEvents, events);
  p.player.me.of(yinYang);
  const { Cards } = EntityCardMgr.getMe();
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
    p.step(1000);
  };
  p.player.recruit(heroId(5001, 5));
  // Exactly the price for yin and yang, so that 0 is left below.
  p.player.give({ id: LAMP, cnt: 5 });
  p.open(() => p.mgr.OpenType(2, 130));
  const { ui } = MgrYYChange.getMe();
  change({ ui, tap });
  expect([ui.labName1.text !== '', p.player.count(LAMP), Cards.map(({ Sign }) => Sign)]).toEqual([true, 0, [5001]]);
  tap(ui.btnConfirm);
  // The first ask takes the first other hero of the same star and camp, here 5002.
  expect(Cards.map(({ Sign }) => Sign)).toEqual([5002]);
});

test('whoever closes the window before the answer finds both heroes there, and can keep the new one', () => {
  const p = altar();
  const old = p.Cards.find(({ Sign }) => Sign === 2001)!;
  choose(p);
  const { btnDone } = p.ui;
  // Pressed by hand, since tap would let a second pass and the answer could arrive before the
  // window closes.
  p.finger.down(...btnDone.toStage(btnDone.width / 2, btnDone.height / 2));
  p.finger.up();
  p.mgr.TurnOff();
  p.settle();
  // Closing had set the choice to 0; the late answer restores it from the hero who was asked for.
  expect([p.mgr.TransID, old.DisMiss()]).toEqual([old.OnlyID, -3]);
  p.open();
  p.tap(p.ui.btnConfirm);
  expect([p.signs().includes(2001), p.ui.boxAct.visible]).toEqual([false, false]);
});

test.each(['btnConfirm', 'btnCancel'] as const)('after a lost answer to %s nothing waits any more', (decides) => {
  const p = altar();
  change(p);
  // The server has decided but its answer is lost. On return it has no offer to tell of, so back()
  // clears the one the screen still shows.
  p.cut(() => p.tap(p.ui[decides]));
  p.settle();
  expect([p.mgr.TransID, p.ui.boxAct.visible, p.ui.btnCards.visible]).toEqual([0, false, true]);
});

test('a discarded hero leaves the old one free; a choice ends with the window', () => {
  const p = altar();
  change(p);
  p.tap(p.ui.btnCancel);
  expect([p.signs(), p.mgr.TransID]).toEqual([[2004, 2001], 0]);
  p.player.give({ id: LAMP, cnt: 3 });
  choose(p);
  expect(p.mgr.TransID).not.toBe(0);
  p.mgr.TurnOff();
  // Nothing was asked this time, so closing forgets the hero.
  expect(p.mgr.TransID).toBe(0);
});
