import { expect, test } from 'vitest';
import { CRedDot } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { WeekPassAct } from './WeekPassAct.ts';
import { weekPasses } from './weekpass.stand.ts';

test('a pass brings something each day for a week, and then rests', () => {
  const p = play(WeekPassAct.getMe, weekPasses);
  const days = () => [p.ui.box0, p.ui.box1, p.ui.box2, p.ui.box3, p.ui.box4, p.ui.box5, p.ui.box6];
  const state = () => days().map(({ ui: k }) => (k.imgGot.visible ? 'got' : k.tip.visible ? 'can' : '-'));
  p.open();
  expect([p.ui.btnGet.label, state().join(' ')]).toEqual(['￥30', '- - - - - - -']);
  p.buy(9860);
  expect([p.ui.btnGet.label, state().join(' '), CRedDot.tipType('RedEm_zhouka1')]).toEqual(['已购买', 'can - - - - - -', true]);
  p.tap(p.ui.box0);
  p.nextDay(7);
  p.open();
  expect(state().join(' ')).toBe('got can can can can can can');
  for (const box of days().slice(1)) p.tap(box);
  expect({ waits: state().includes('can'), dot: CRedDot.tipType('RedEm_zhouka1') }).toEqual({ waits: false, dot: false });
});
