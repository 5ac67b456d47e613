// Skeleton files: each is loaded once for all that show it.
import type { Source } from '../../engine/cutout.ts';
import { device } from '../../engine/device.ts';
import { type Armature, undrawn } from '../../engine/pose.ts';
import { onForget } from '../../frame/once.ts';
import { type Load, ResHolder } from '../../logic/loader/ResHolder.ts';
import { logger } from '../../utils/log/Logger.ts';

/** Bones and motions, and the common picture of all limbs. */
export interface Template extends Source {
  armature: Armature;
}
const isSkeleton = (file: unknown): file is { armature: readonly Armature[] } =>
  typeof file === 'object' && file !== null && 'armature' in file && Array.isArray(file.armature);

/** Files whose log line is written. */
const told = new Set<string>();
onForget(() => told.clear());
/** Whoever stands in the middle of a screen comes before the icons around him. */
const how = { priority: 0 };
/** The picture stands beside its skeleton, with a list of its parts: `11002.sk`, `11002.json`, `11002.png`. */
const load: Load<Template> = (path, done) => {
  const { loader } = device;
  let stop = loader.load(
    path,
    'json',
    (file) => {
      const armature = isSkeleton(file) ? file.armature[0] : undefined;
      if (!armature) return done(undefined);
      const left = told.has(path) ? [] : undrawn(armature);
      if (left.length) logger.warn(`${path} is drawn without ${left.join(', ')}`);
      told.add(path);
      stop = loader.load(path.replace('.sk', '.json'), 'atlas', (atlas) => done(atlas && { path, atlas, armature }), how);
    },
    how,
  );
  return () => stop();
};
export const TplSkRef = new ResHolder(load);
