// Effects on any node, in a line.
import type { Node } from '../../engine/node.ts';
import { type AniEff, EffFactory } from './AniEff.ts';
import { AniSK } from './AniSK.ts';

const named = (id: string | number | undefined) => (id && id !== '0' ? String(id) : '');
/** Of whoever stands in a box, where his middle is and how many times his usual size he has. */
export const standing = new WeakMap<Node, { y: number; size: number }>();
/** On top of what the node holds, in its middle unless told; on somebody it is as large as he is. */
function put<E extends Node>(box: Node, effect: E, centre: boolean): E {
  const { y = box.height / 2, size = 1 } = (centre && standing.get(box)) || {};
  if (centre) [effect.x, effect.y] = [Math.floor(box.width / 2), Math.floor(y)];
  effect.scaleX = effect.scaleY = size;
  return box.add(effect);
}
/** Plays a skeleton effect; one that plays once takes itself away. No id, no effect. */
function playSkEffect(box: Node, id: string | number | undefined, motion = 'texiao', loop = false, cycleMs = 0, centre = true) {
  const resID = named(id);
  if (!resID) return undefined;
  const effect = new AniSK();
  effect.resID = resID;
  effect.Change(motion, loop, true);
  if (cycleMs) effect.circleT = cycleMs;
  return put(box, effect, centre);
}
export const ResUtils = {
  playSkEffect,
  /** The same: no two skeletons share what they compute. */
  playSkRtEff: playSkEffect,
  /** Instead of the effects that run on the node. */
  playBtnEff(node: Node, id: string | number, motion?: string, loop?: boolean) {
    for (const old of node.children.filter((c) => c instanceof AniSK)) old.destroy();
    return playSkEffect(node, id, motion, loop);
  },
  /** Plays an effect of single pictures. */
  playEffect(box: Node, id: string | number | undefined, motion = 'start', loop = false, cycleMs = 0, centre = true): AniEff | undefined {
    const mainId = named(id);
    return mainId ? put(box, EffFactory.getEffect(mainId, motion, loop, cycleMs), centre) : undefined;
  },
  /** Marks what is to be tapped next, or no longer does. */
  showTipOperEff(box: Node, show = true, id: string | number = 40038) {
    const old = box.children.find((c) => c instanceof AniSK && c.resID === String(id));
    if (show && !old) playSkEffect(box, id, 'texiao', true);
    else if (!show) old?.destroy();
  },
  addCPBgEff: (box: Node) => ResUtils.showTipOperEff(box),
};
