/*
 * Walks over the first chaos map with a tap, closes the window and opens it again, to see that the
 * player's place is kept.
 */
import { expect, test } from 'vitest';
import { device } from '#kit';
import { map } from '#stand/land';
import { player } from '#stand/player';
import { TestDevice } from '#test/device';
import { play } from '#test/play';
import { MgrChaosZi1 } from './MgrChaosZi1.ts';
import './index.ts';

test('the player walks over the map, and is found where he stopped', () => {
  const p = play(MgrChaosZi1.getMe, (me) => ({ state: me.of(player) }));
  // Time passes in steps of 50 ms, so that the walk advances bit by bit instead of in one leap.
  const run = (ms: number) => {
    for (let t = 0; t < ms; t += 50) p.step(50);
  };
  // The map has to be there before the window opens and asks for it.
  device.loader = new TestDevice({ 'tile/maps/99_2.json': map('99_2') }).loader;
  p.open();
  run(500);
  const { boxPlayer } = p.ui;
  const at = () => [boxPlayer.x, boxPlayer.y];
  const start = at();
  p.finger.down(500, 600);
  p.finger.up();
  run(3000);
  const there = at();
  expect(there).not.toEqual(start);
  p.mgr.TurnOff();
  run(500);
  p.open();
  run(500);
  expect(at()).toEqual(there);
});
