// Loads resources by their kind, and keeps them while somebody needs them.

import { device, type LoadHow } from '../../engine/device.ts';
import { onForget } from '../../frame/once.ts';
import { type Content, GResPath, type LoadKind, ResKind } from './ResKind.ts';

interface How {
  progress?: LoadHow['progress'] | undefined;
  /** Needs the resource from now on. */
  owner?: object;
}
/** Gets nothing when the resource does not load. */
type Done<K extends LoadKind> = (content: Content<K> | undefined) => void;
/** Who needs what, by address; nobody any more, until the next sweep. */
const owners = new Map<string, Set<object>>();

/** Loads the resources of one kind, with its priority and as what they are. */
export class TaskLoader<K extends LoadKind> {
  constructor(readonly kind: K) {}

  /** The function returned gives the load up. */
  run(id: string | number, done: Done<K>, { file, ...how }: How & { file?: string | undefined } = {}) {
    return this.RunWithUrl(GResPath(this.kind, id, file), done, how);
  }
  RunWithUrl(path: string, done: Done<K>, { progress, owner }: How = {}) {
    const { as, ...how }: { as: (typeof ResKind)[K]['as'] } & LoadHow = ResKind[this.kind];
    if (owner) TaskLoader.AddTaskRefOnce_Url(owner, path);
    return device.loader.load(path, as, done, { ...how, ...(progress && { progress }) });
  }
  static AddTaskRefOnce_Url(owner: object, path: string) {
    owners.set(path, (owners.get(path) ?? new Set()).add(owner));
  }
  static DelTaskRefOnce_Url(owner: object, path: string) {
    owners.get(path)?.delete(owner);
  }
  /** Lets go of what nobody needs any more. */
  static RunCleanNoneRef() {
    for (const [path, all] of owners) {
      if (all.size) continue;
      owners.delete(path);
      device.loader.release(path);
    }
  }
}

const tasks: { [K in LoadKind]?: TaskLoader<K> } = {};
export const LoaderTaskFactory = {
  /** The one task of a kind. */
  GetLoader: <K extends LoadKind>(kind: K) => ((tasks[kind] as TaskLoader<K> | undefined) ??= new TaskLoader(kind)),
};
onForget(() => owners.clear());
