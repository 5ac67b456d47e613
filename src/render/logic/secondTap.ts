// The second half of a double tap, when the first one has removed what lay under the finger.
import { clock } from '../../engine/clock.ts';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { layers } from './MgrStage.ts';
import { DOUBLE_TAP } from './sendOnce.ts';

/** For as long as a double tap takes, no tap reaches what comes to sight now. */
export function catchSecondTap() {
  const cover = layers.alert.add(set(new Node(), { name: 'secondTap', solid: true, left: 0, right: 0, top: 0, bottom: 0 }));
  clock.once(DOUBLE_TAP, cover, () => cover.destroy());
}
