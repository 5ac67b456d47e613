// What something is now, and beside it what it would be: attributes, or a few words where there are none.
import { set } from '../../engine/set.ts';
import { cell } from '../windows/cell.ts';
import type { AttrRow } from './attributes.ts';
import { showPicture } from './pictures.ts';

type Side = AttrRow | string;
export interface Turn {
  now: Side;
  /** Nothing when it would not change. */
  next?: Side | undefined;
  /** A picture in place of the arrow. */
  mark?: string | undefined;
  /** Has the player keep what is there; it takes the place of the arrow. */
  lock?: { on: boolean; tap: () => void } | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    NowAndNew: Turn;
  }
}
const rowOf = (side: Side): AttrRow => (typeof side === 'string' ? { type: 0, value: 0, words: side } : side);

cell('NowAndNew', (k, { now, next, mark, lock }) => {
  k.now.dataSource = rowOf(now);
  k.next.dataSource = next === undefined ? undefined : rowOf(next);
  k.to.visible = next !== undefined && !lock;
  if (mark) showPicture(k.to, mark);
  else set(k.to, { look: 'to', skin: '' });
  k.lock.visible = lock !== undefined;
  if (lock) set(k.lock, { selected: lock.on, tap: lock.tap });
});
