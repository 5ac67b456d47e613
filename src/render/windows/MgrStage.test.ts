/*
 * Runs phases through setState on the one shared stage and checks which layers are visible, then
 * that locking stops taps without hiding anything. State carries over between steps, so their
 * order matters.
 */
import { expect, test } from 'vitest';
import type { GameState } from '#refs';
import { type LayerName, layers, setState, stage } from './MgrStage.ts';
import { stageMgr } from './UIStage.ts';

/**
 * The filter below keeps this order, so each expected list must follow it.
 */
const turns = ['map', 'main', 'boot', 'maploader', 'preloader', 'microGame'] as const;
/**
 * Only login, preloading and failed touch the boot layer, so it is still listed under
 * enterMicroGame.
 */
const phases: [GameState, LayerName[]][] = [
  ['preloading', ['preloader']],
  ['login', ['boot']],
  ['normal', ['map', 'main', 'boot']], // the login screen leaves by itself
  ['enterMicroGame', ['map', 'boot', 'microGame']],
  ['preloading', ['preloader']],
  ['maploading', ['maploader']],
  ['failed', ['preloader']],
  ['login', ['preloader']], // nothing goes on
];
test('each phase shows its layers', () => {
  for (const [state, shown] of phases) {
    setState(state);
    expect(turns.filter((name) => layers[name].visible)).toEqual(shown);
  }
  // The last phases leave the state at 'failed', where setState ignores whatever follows.
  stageMgr.reset();
});
test('a locked stage takes no taps and looks the same', () => {
  stageMgr.reset();
  setState('normal');
  for (const layer of Object.values(layers)) layer.removeAll(); // panels of other tests
  layers.float.tap = () => {};
  const hit = (state: GameState) => {
    setState(state);
    const found = stage.hit(5, 5);
    return [found === stage ? undefined : found?.name, layers.float.visible]; // others may listen to the stage itself
  };
  // Neither state has an entry in SHOWN, so only mouseEnabled changes.
  expect([hit('alert'), hit('lock'), hit('alert')]).toEqual([
    ['float', true],
    [undefined, true],
    ['float', true],
  ]);
  layers.float.tap = undefined;
});
