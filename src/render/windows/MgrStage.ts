// The layers of the stage, and which of them each phase of the game shows.
import type { GameState } from '#refs';
import { Node, Stage } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';

export const stage = new Stage();
/** As large as the stage. */
const layer = (name: string) => stage.add(set(new Node(), { name, left: 0, right: 0, top: 0, bottom: 0 }));

/** From bottom to top. */
export const layers = {
  map: layer('map'),
  module: layer('module'),
  sky: layer('sky'),
  /** The home screen, and panels that stay. */
  main: layer('main'),
  /** Panels of features. */
  float: layer('float'),
  /** Boxes, banners, marks of the tutorial. */
  tips: layer('tip'),
  mainMask: layer('mainMask'),
  /** The login screen. */
  boot: layer('boot'),
  maploader: layer('maploader'),
  preloader: layer('perloader'),
  /** Short notices, and what must be seen whatever the phase. */
  alert: layer('alert'),
  debug: layer('debug'),
  microGame: layer('microGame'),
};
export type LayerName = keyof typeof layers;

/** What is to be read and tapped keeps clear of the notch; what lies behind it does not. */
const CLEAR = ['main', 'float', 'tips', 'boot', 'alert', 'microGame'] as const;
export const LayerOfUI = {
  /** The notch, where a shell tells of it and the page cannot. */
  safeAreaTop: 0,
  keepClear() {
    stage.safeTop = Math.max(stage.safeTop, LayerOfUI.safeAreaTop);
    for (const name of CLEAR) layers[name].top = stage.safeTop;
  },
};
stage.on('resize', LayerOfUI.keepClear);

/** What a phase shows of the layers that take turns. The login screen stays until a phase says otherwise. */
const SHOWN: Partial<Record<GameState, readonly LayerName[]>> = {
  login: ['boot'],
  preloading: ['preloader'],
  failed: ['preloader'],
  maploading: ['maploader'],
  normal: ['map', 'module', 'main', 'float', 'tips'],
  enterMicroGame: ['map', 'microGame'],
};
const TURNS = ['map', 'module', 'main', 'float', 'tips', 'maploader', 'preloader', 'microGame'] as const;
const LOCKED = ['map', 'module', 'main', 'float', 'tips', 'boot', 'maploader', 'alert', 'microGame'] as const;
let current: GameState | undefined;

/** Empties the stage, as it was before the first phase. */
export function clearStage() {
  current = undefined;
  for (const layer of stage.children) {
    layer.removeAll();
    layer.visible = layer.mouseEnabled = true;
  }
}
export function setState(state: GameState) {
  if (state === current || current === 'failed') return;
  current = state;
  const shown = SHOWN[state];
  if (shown) for (const name of TURNS) layers[name].visible = shown.includes(name);
  if (state === 'login' || state === 'preloading' || state === 'failed') layers.boot.visible = state === 'login';
  for (const name of LOCKED) layers[name].mouseEnabled = state !== 'lock' && state !== 'lockalert';
}
