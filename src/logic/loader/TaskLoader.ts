// Loads resources by their kind, and keeps them while somebody needs them.
import { device, type LoadHow } from '../../engine/device.ts';
import { type Content, GResPath, type LoadKind, ResKind } from './ResKind.ts';

interface How {
  file?: string | undefined;
  progress?: LoadHow['progress'] | undefined;
  /** Needs the resource from now on. */
  owner?: object;
}
/** Who needs what, by address; nobody any more, until the next sweep. */
const owners = new Map<string, Set<object>>();

export const TaskLoader = {
  /** `done` gets nothing when the resource does not load. */
  run<K extends LoadKind>(
    kind: K,
    id: string | number,
    done: (content: Content<K> | undefined) => void,
    { file, progress, owner }: How = {},
  ) {
    const path = GResPath(kind, id, file),
      { as, ...how }: { as: (typeof ResKind)[K]['as'] } & LoadHow = ResKind[kind];
    if (owner) TaskLoader.AddTaskRef_Once(owner, path);
    return device.loader.load(path, as, done, { ...how, ...(progress && { progress }) });
  },
  AddTaskRef_Once(owner: object, path: string) {
    const all = owners.get(path);
    if (all) all.add(owner);
    else owners.set(path, new Set([owner]));
  },
  DelTaskRef_Once: (owner: object, path: string) => void owners.get(path)?.delete(owner),
  /** Lets go of what nobody needs any more. */
  RunCleanNoneRef() {
    for (const [path, all] of owners) {
      if (all.size) continue;
      owners.delete(path);
      device.loader.release(path);
    }
  },
};
