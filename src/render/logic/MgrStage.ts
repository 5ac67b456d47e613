// The layers of the stage, and which of them each phase of the game shows.
import type { GameState } from '#refs';
import { Node, Stage } from '../../engine/node.ts';

/** As large as the stage. While it is locked, taps pass it by. */
class Layer extends Node {
  locked = false;
  constructor(name: string) {
    super();
    Object.assign(this, { name, width: stage.width, height: stage.height });
  }
  override hit(x: number, y: number) {
    return this.locked ? undefined : super.hit(x, y);
  }
}
export const stage = new Stage();
const layer = (name: string) => stage.add(new Layer(name));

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
stage.resized = () => {
  for (const each of Object.values(layers)) {
    each.height = stage.height;
    each.flow?.();
  }
};

/** What a phase shows of the layers that take turns. The login screen stays until a phase says otherwise. */
const SHOWN: Partial<Record<GameState, readonly LayerName[]>> = {
  login: ['boot'],
  preloading: ['preloader'],
  maploading: ['maploader'],
  normal: ['map', 'module', 'main', 'float', 'tips'],
  enterMicroGame: ['map', 'microGame'],
};
const TURNS = ['map', 'module', 'main', 'float', 'tips', 'maploader', 'preloader', 'microGame'] as const,
  LOCKED = ['map', 'module', 'main', 'float', 'tips', 'boot', 'maploader', 'alert', 'microGame'] as const;
let current: GameState | undefined;

export function setState(state: GameState) {
  if (state === current) return;
  current = state;
  const shown = SHOWN[state];
  if (shown) for (const name of TURNS) layers[name].visible = shown.includes(name);
  if (state === 'login' || state === 'preloading') layers.boot.visible = state === 'login';
  for (const name of LOCKED) layers[name].locked = state === 'lock' || state === 'lockalert';
}
