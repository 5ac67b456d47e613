/*
 * Checks which sounds reach the device and which are held back, and that a tap draws a spark only
 * after the tables have loaded. A recording device stands in for the real one, and its list of
 * started files and its current track are what the tests read.
 */
import { beforeEach, expect, test } from 'vitest';
import { device, layers, raise, set } from '#kit';
import { player } from '#stand/player';
import { TestDevice } from '#test/device';
import { play } from '#test/play';
import './index.ts';
import { MgrVoice } from './MgrVoice.ts';

let { sounds, facts } = new TestDevice();
beforeEach(() => {
  // A new device for each test, so that started begins empty.
  ({ sounds, facts } = new TestDevice());
  set(device, { sounds, facts });
});

test('an effect that is asked for twice at once is heard once; a voice takes the place of the one before', () => {
  const p = play(MgrVoice.getMe, player);
  const { mgr } = p;
  for (const [name, cover] of [['a.mp3'], ['a.mp3'], ['0'], [''], ['v.mp3', true], ['v.mp3', true]] as [string, boolean?][])
    mgr.PlayEffVoice(name, cover);
  expect(sounds.started).toEqual(['sound/a.mp3', 'sound/v.mp3', 'sound/v.mp3']);
  // Exactly 500 ms is no longer "too soon", so the same effect plays again, now as the unpacked
  // file.
  p.step(500);
  facts.native = true;
  mgr.PlayEffVoice('a.mp3');
  expect(sounds.started.slice(3)).toEqual(['sound/a.wav']);
});

test('the music goes on where it was when the player turns it on again', () => {
  const { mgr } = play(MgrVoice.getMe, player);
  mgr.ChkPlayVoic({ bgm: 'war.mp3' });
  expect(sounds.track).toEqual({ path: 'sound/war.mp3', on: true });
  const { track } = sounds;
  // 3 is both bits, 1 and 2: music and effects go off together.
  raise('Spe_SoundSeting', { nSetting: 3 });
  expect([sounds.track.on, mgr.PlayEffVoice('b.mp3')]).toEqual([false, undefined]);
  raise('Spe_SoundSeting', { nSetting: 0 });
  // The map's music is still the remembered one, so this call returns early and the same track
  // continues.
  mgr.ChkPlayVoic({ bgm: 'war.mp3' });
  expect([sounds.track === track, track.on]).toEqual([true, true]);
  mgr.ChkPlayVoic();
  expect(sounds.track.path).toBe('sound/vqbg_zhucheng.mp3');
});

test('taps give off sparks once the tables are there', () => {
  const p = play(MgrVoice.getMe, player);
  const sparks = () => {
    const { length } = layers.alert.children;
    p.finger.down(9, 9);
    p.finger.up();
    return layers.alert.children.length - length;
  };
  expect(sparks()).toBe(0);
  // The handler is called directly, as if the first tables had just arrived; it is what attaches
  // the spark to taps.
  p.mgr.on.LoadingStage1Comp?.(undefined);
  expect(sparks()).toBe(1);
});
