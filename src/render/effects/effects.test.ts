/*
 * Plays skeleton and picture effects on a test device with time moved by hand, and looks at what
 * their box then holds. Before each test the clock and the held files are cleared and a stage with
 * one box is set up, so that load counts start anew. The tests put effects in that box through
 * `ResUtils` or `EffBox`, let time pass, and read places, events or loads.
 */
import { beforeEach, expect, test } from 'vitest';
import { TblEffectConfig } from '#gen/tables';
import { sample } from '#stand/pack';
import { TestDevice } from '#test/device';
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { Node, Stage } from '../../engine/node.ts';
import type { Armature } from '../../engine/pose.ts';
import { set } from '../../engine/set.ts';
import { ResHolder } from '../../logic/loader/ResHolder.ts';
import { type AnimateUnit, facing } from './AniPacked.ts';
import type { AniSK } from './AniSK.ts';
import { EffBox } from './EffBox.ts';
import { ResUtils } from './ResUtils.ts';

/**
 * The root slides from 0 to `duration` over as many frames. At 100 frames a second `texiao` takes
 * 1000 ms, and stands at x 50 after 500 ms.
 */
const motion = (name: string, duration: number) => ({
  name,
  duration,
  bone: [{ name: 'root', translateFrame: [{ duration, tweenEasing: 0 }, { x: duration }] }],
});
const armature: Armature = {
  frameRate: 100,
  bone: [{ name: 'root' }],
  slot: [{ name: 'light', parent: 'root' }],
  skin: [{ slot: [{ name: 'light', display: [{ name: 'p0' }] }] }],
  animation: [motion('texiao', 100), motion('second', 50)],
};
const frame = { frame: { x: 0, y: 0, w: 40, h: 20 } };
const atlas = (...names: string[]) => ({ frames: Object.fromEntries(names.map((name) => [name, frame])), meta: { image: 'a.png' } });
// A round of 2000 ms for a motion of 1000 makes the skeleton run at half its rate.
sample(TblEffectConfig, { id: 8, motion: 'texiao', pivotX: 5, pivotY: 6, cycleTime: 2000, addBlend: 1 });

let machine: TestDevice;
let stage: Stage;
let box: Node;
beforeEach(() => {
  clock.reset();
  ResHolder.clearCheckingRes();
  const files = ['7', '8'].flatMap((id) => [
    [`effect/${id}/${id}.sk`, { armature: [armature] }],
    [`effect/${id}/${id}.json`, atlas('p0')],
    [`effect/${id}/a.png`, {}],
  ]);
  machine = new TestDevice({
    ...Object.fromEntries(files),
    'effect/9/start/A0.json': atlas('1', '2', '3', '4'),
    'effect/9/start/a.png': {},
  });
  // Fills the shared object instead of replacing it, as the loaders read `device.loader` from
  // there.
  Object.assign(device, machine);
  stage = new Stage();
  box = stage.add(set(new Node(), { width: 131, height: 75 }));
});
const pass = (ms: number) => {
  for (let at = 0; at < ms; at += 10) clock.step(10);
};
/** How far the motion has moved its light: as many pixels as hundredths of a second. */
const at = (effect: AniSK | undefined) => Math.round(effect?.children[0]?.children[0]?.turn?.[4] ?? -1);
const loads = (path: string) => machine.loaded.filter((p) => p === path).length;

test('an effect stands in the middle of its box, leaves out what it was late for, and is gone after one play', () => {
  const effect = ResUtils.playSkEffect(box, 7);
  const told: string[] = [];
  effect?.on('stopped', () => told.push('stopped'));
  effect?.on('MComp', () => told.push('over'));
  // Half of 131 by 75 is 65.5 by 37.5, and both are rounded down.
  expect([effect?.x, effect?.y]).toEqual([65, 37]);
  pass(500);
  // A precision of -1 allows a difference below 5, which leaves room for loading and whole frames.
  expect(at(effect)).toBeCloseTo(50, -1);
  pass(520);
  expect([told, box.children.length]).toEqual([['stopped', 'over'], 0]);
});
test('no id shows nothing; what has no file or no such motion is over at once when it plays once', () => {
  expect([ResUtils.playSkEffect(box, '0'), ResUtils.playSkEffect(box, '')]).toEqual([undefined, undefined]);
  for (let n = 0; n < 2; n++) ResUtils.playSkEffect(box, 404);
  ResUtils.playSkEffect(box, 404, 'texiao', true);
  ResUtils.playSkEffect(box, 7, 'unknown');
  pass(100);
  // The looping 404 is what stays: without a file, just single plays end. Three effects asked for
  // that file, yet it failed once.
  expect([box.children.length, machine.failures]).toEqual([1, ['effect/404/404.sk']]);
});
test('a row gives an effect its place, pace and light', () => {
  const effect = ResUtils.playSkEffect(box, 8, 'texiao', true);
  pass(1000);
  expect([effect?.pivotX, effect?.pivotY, effect?.blend]).toEqual([5, 6, 'add']);
  expect(at(effect)).toBeCloseTo(50, -1);
});
test('its file is loaded once for all, stays two minutes after the last has gone, and who comes back goes on where he was', () => {
  const [one, two] = [7, 7].map((id) => ResUtils.playSkEffect(box, id, 'texiao', true));
  pass(300);
  box.remove();
  stage.add(box); // within a frame: nothing is given up
  pass(10);
  expect([at(one), loads('effect/7/7.sk')]).toEqual([at(two), 1]);
  const left = at(one);
  box.remove();
  pass(1000);
  expect(one?.children).toEqual([]);
  stage.add(box);
  pass(20);
  expect([Math.abs(at(one) - left) < 5, loads('effect/7/7.sk')]).toEqual([true, 1]);
  box.remove();
  // This step lets the check at the end of the frame give the file up; the next goes just past the
  // two minutes.
  clock.step(10);
  clock.step(120_001);
  stage.add(box);
  pass(50);
  expect([at(one) > 0, loads('effect/7/7.sk')]).toEqual([true, 2]);
});
test('a box shows its second motion for one round, now and then', () => {
  set(new EffBox(), { _effID: '7', _effMotion: 'texiao|second' }).attach(box);
  const seen: string[] = [];
  // The first motion's third round ends at about 3 s, when the delay is over. The second then
  // plays for 500 ms, and its next turn comes at about 6.5 s, so nine seconds hold two of them.
  for (let n = 0; n < 90; n++) {
    pass(100);
    const { motion } = box.children[0] as AniSK;
    if (seen.at(-1) !== motion) seen.push(motion);
  }
  expect(seen).toEqual(['texiao', 'second', 'texiao', 'second', 'texiao']);
});
test('an effect of single pictures goes through them, mirrored where it has no art for a direction', () => {
  const effect = ResUtils.playEffect(box, 9, 'start', false, 1000);
  const unit = effect?.children[0] as AnimateUnit;
  const seen = new Set<string>();
  // Four pictures share 1000 ms, 250 each, so steps of 100 ms meet them all. The last steps go
  // past the end, where the name is empty.
  for (let n = 0; n < 12; n++) {
    pass(100);
    seen.add(unit.skin);
  }
  expect([[...seen].filter(Boolean), box.children]).toEqual([['1', '2', '3', '4'], []]);
  const directions = [0, 1, 2, 3, 4, 5, 6, 7];
  expect(directions.map((d) => facing(d, true).join())).toEqual([
    '1,true',
    '1,false',
    '3,false',
    '3,false',
    '3,false',
    '3,true',
    '1,true',
    '1,true',
  ]);
  // Directions 5 to 7 borrow the art of 3 to 1: 8 - 5 is 3.
  expect(directions.slice(4).map((d) => facing(d, false).join())).toEqual(['4,false', '3,true', '2,true', '1,true']);
});
