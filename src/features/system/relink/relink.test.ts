/*
 * Plays the box of a lost link against a link that the tests switch by hand. `up` stands in for
 * the state of the link and `asked` counts the notices that ask for a new login, so each check
 * reads the box and the count together.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { clock, LoginDefine, net, notify } from '#kit';
import { stand } from '#stand/feature';
import { play } from '#test/play';
import { deliver, listen } from '../../../frame/hub.ts';
import { TipReLink } from './TipReLink.ts';

const nothing = stand(() => ({ state: {} }));
const { isUp } = net;
let p = play(TipReLink.getMe, nothing);
let up = true;
let asked = 0;
beforeEach(() => {
  p = play(TipReLink.getMe, nothing);
  [up, asked] = [true, 0];
  LoginDefine.road = 'playing';
  net.isUp = () => up;
  listen('Spe_ReConn', () => asked++);
});
afterEach(() => {
  net.isUp = isUp;
  LoginDefine.road = 'outside';
});
/** What the player sees, and how often the login was asked to come back. */
const now = () => {
  // Notices must be delivered before the count is read.
  deliver();
  return [p.mgr.isOpen, asked];
};

test('the box shows when the link was missed, stays through every try, and goes once the game is back', () => {
  p.mgr.DoReLink();
  expect(now()).toEqual([false, 0]);
  up = false;
  p.mgr.DoReLink();
  expect(now()).toEqual([true, 0]);
  expect(p.ui.labDCTime.text).toMatch(/ \d\d:\d\d:\d\d$/);
  for (const tries of [1, 2]) {
    p.tap(p.ui.sureBtn);
    expect([now(), p.ui.sureBtn.disabled]).toEqual([[true, tries], true]);
    notify('SpeSOffLine');
    deliver();
    expect(p.ui.sureBtn.disabled).toBe(false);
  }
  p.push('2.47');
  expect(now()).toEqual([false, 2]);
});

test('what is asked at the login screen brings no box that nothing would close', () => {
  up = false;
  // On this road CanOpen refuses, so the box stays shut though DoReLink asks for it.
  LoginDefine.road = 'outside';
  p.mgr.DoReLink();
  expect(now()).toEqual([false, 0]);
});

// In the first case chkRelink asks once and DoReLink again within the limit, which makes 2. The
// limit itself still counts as just back: 5000 mends silently, 5001 opens the box.
test.each([
  ['gone while the game was away', false, 0, [false, 2]], // asked for at once, and as the module of the link tells it
  ['lost just after the player came back', true, 5000, [false, 1]],
  ['lost later', true, 5001, [true, 0]],
])('a link %s', (_, then, after, seen) => {
  up = then;
  p.mgr.chkRelink();
  up = false;
  clock.step(after);
  p.mgr.DoReLink();
  expect(now()).toEqual(seen);
  // The silent try is used up by now, so this call opens the box and the count stays.
  p.mgr.DoReLink();
  expect(now()).toEqual([true, seen[1]]);
});
