// Nodes that blink, all in the same rhythm.

import { clock } from '../../engine/clock.ts';
import type { Node } from '../../engine/node.ts';
import { onForget } from '../../frame/once.ts';

const blinking = new Set<Node>();
const beat = { alpha: 1 };

export const BlingForYY = {
  /** The first one sets the rhythm: `ms` from bright to faint. */
  register(node: Node, ms = 500) {
    if (!blinking.size) {
      beat.alpha = 1;
      clock.tween(beat, { alpha: 0.5 }, ms, {
        endless: 'sway',
        update: () => {
          for (const each of blinking) {
            if (each.destroyed) blinking.delete(each);
            else if (each.stage && each.visible) each.alpha = beat.alpha;
          }
        },
      });
    }
    blinking.add(node);
  },
  unregister(node: Node | undefined) {
    if (!node || !blinking.delete(node)) return;
    node.alpha = 1;
    if (!blinking.size) clock.stop(beat);
  },
};
onForget(() => blinking.clear());
