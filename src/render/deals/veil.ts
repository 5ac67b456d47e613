// On a slow link no tap reaches the game before it has told what came of the last one: the player would act on what that has changed.
import { clock } from '../../engine/clock.ts';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import type { Touch } from '../../engine/touch.ts';
import { once } from '../../frame/once.ts';
import { turningGears } from '../windows/ImgApe.ts';
import { layers } from '../windows/MgrStage.ts';

/** On an ordinary link the answer is there by then. */
const PATIENCE = 500;
/** Who waits longer sees that the game does, too. */
const UNSEEN = 300;
/** He sees what has come of it before his next tap counts. */
const LOOK = 300;
/** Whatever has become of the answer, nobody is kept out for longer than three seconds. */
const MOST = 3000 - LOOK;

const veil = once(() => ({
  awaited: new Set<object>(),
  node: set(new Node(), { name: 'veil', left: 0, right: 0, top: 0, bottom: 0, tap: (touch: Touch) => touch.stop() }),
}));
/** Veils the game, but not what is told above it, unless this is answered soon; `late` runs then. Asked once more, it has the whole time again. */
export function veilFor(deed: object, late: () => void) {
  const { awaited, node } = veil();
  const fall = () => {
    if (!awaited.size) {
      clock.once(UNSEEN, node, showGears);
      clock.once(MOST, node, giveWay);
    }
    awaited.add(deed);
    clock.clear(node, lift);
    layers.mainMask.add(node);
    late();
  };
  if (!awaited.has(deed)) clock.once(PATIENCE, deed, fall, { key: 'veil' });
}
/** There is nothing more to wait for. */
export function unveil(deed: object) {
  const { awaited, node } = veil();
  if (!awaited.delete(deed) || awaited.size) return;
  clock.clear(node);
  node.destroyAll();
  clock.once(LOOK, node, lift);
}
const giveWay = () => veil().awaited.forEach(unveil);
const lift = () => veil().node.remove();
function showGears() {
  const gears = veil().node.add(turningGears());
  gears.ui.boxLoading.visible = false; // nothing loads
}
