// Kinds of resources: where they lie in the resource tree, and how they load.
import type { Loaded, LoadHow } from '../../engine/device.ts';

interface Kind extends LoadHow {
  /** `{0}` is the id, `{1}` the file. */
  at: string;
  /** Kinds without it are fetched by others, who only ask for the address. */
  as?: keyof Loaded;
}
const kept = { keep: true } as const;

export const ResKind = {
  uiClip: { at: 'ui/{0}/{1}', as: 'picture', priority: 3, ...kept },
  uiAtlasClip: { at: 'ui/{0}/{1}', as: 'picture', priority: 3, ...kept },
  uiACBase: { at: 'ui/baseUI/{0}', as: 'picture', priority: 3, ...kept },
  uiCommon: { at: 'ui/common/{0}', as: 'picture', priority: 3, ...kept },
  uiAtlas: { at: 'res/atlas/ui/{0}/{1}', as: 'atlas', priority: 0, ...kept },
  uiCfg: { at: 'uiCfg/{0}', as: 'json', priority: 0 },
  icon: { at: 'icon/{0}', as: 'picture', priority: 0, ...kept },
  sound: { at: 'sound/{0}', as: 'sound', priority: 0 },
  skill: { at: 'skill/{0}/{1}', as: 'atlas' },
  effect: { at: 'effect/{0}/{1}', as: 'atlas' },
  avatar: { at: 'avatar/{0}/{1}', as: 'atlas', priority: 1 },
  map: { at: 'map/{0}/{1}', as: 'picture', priority: 0 },
  mapCfg: { at: 'mapCfg/{0}', as: 'binary' },
  template: { at: 'template/{0}', as: 'binary' },
  resCfg: { at: 'resCfg/{0}', as: 'binary', ...kept },
  protobuf: { at: 'protobuf/{0}', as: 'text', priority: 0 }, // the login waits for them
  font: { at: 'font/{0}', as: 'font' },
  js: { at: 'js/{0}' },
  bitmapFont: { at: 'bitmapFont/{0}.fnt' },
  util: { at: 'util/{0}' },
  prefab: { at: 'prefab/{0}' },
  tile: { at: 'tile/{0}' },
  video: { at: 'video/{0}' },
} as const satisfies Record<string, Kind>;
export type ResKind = keyof typeof ResKind;
/** Kinds that can be loaded, and what each brings. */
export type LoadKind = { [K in ResKind]: (typeof ResKind)[K] extends { as: string } ? K : never }[ResKind];
export type Content<K extends LoadKind> = Loaded[(typeof ResKind)[K]['as']];

/** Address of a resource below the root of the tree; without a file, that of its folder. */
export function GResPath(kind: ResKind, id: string | number, file?: string) {
  const { at } = ResKind[kind];
  return (file === undefined ? at.replace('/{1}', '') : at.replace('{1}', () => file)).replace('{0}', () => String(id));
}

/** File of a picture that a row names, if it does: with its ending or without, as an address or by its name alone. */
export const png = (name: string | undefined) => (!name || name === '0' ? '' : /\.(png|jpg)$|\//.test(name) ? name : `${name}.png`);
/** Where a picture lies: among the icons or in a folder of the interface, unless its name says that itself. */
export function pictureIn(folder: string, name: string) {
  if (!name || name.includes('/')) return name;
  return folder === 'icon' ? GResPath('icon', name) : GResPath('uiClip', folder, name);
}
