// Movements without an end, and shaking.
import { type Clock, clock } from '../../engine/clock.ts';
import type { Ease } from '../../engine/ease.ts';
import type { Node } from '../../engine/node.ts';
import type { Numbers } from '../../engine/tween.ts';

export interface Spot {
  readonly x: number;
  readonly y: number;
}
interface Looping {
  /** Curves of the way there, and of the way back. */
  easeOut?: Ease;
  easeIn?: Ease;
  /** Whether it replaces the target's other tweens; it does unless told. */
  cover?: boolean;
  delay?: number;
  /** Jumps back to the start, as a wheel does. */
  noBack?: boolean;
}
const shaking = new WeakMap<Node, { home: Spot; pace: Clock }>();

export const TweenForYY = {
  /** Goes there and back until the target's tweens are stopped. */
  to<T extends object>(target: T, to: Numbers<T>, ms: number, how: Looping = {}) {
    const { easeOut = 'linear', easeIn = 'linear', cover = true, delay = 0, noBack } = how;
    return clock.tween(target, to, ms, { ease: easeOut, back: easeIn, beside: !cover, delay, endless: noBack ? 'anew' : 'sway' });
  },
  /** Jerks a node aside and lets it swing back; in a battle `pace` is the battle's clock. */
  shake(node: Node, by: Spot, ms: number, pace: Clock = clock) {
    TweenForYY.stopShake(node);
    const { x, y } = node;
    shaking.set(node, { home: { x, y }, pace });
    pace.tween<Node>(node, { x: x + by.x, y: y + by.y }, ms * 0.1, {
      ease: 'expoOut',
      done: () => pace.tween<Node>(node, { x, y }, ms * 0.9, { ease: 'elasticOut', done: () => shaking.delete(node) }),
    });
  },
  stopShake(node: Node) {
    const { home, pace } = shaking.get(node) ?? {};
    pace?.stop(node);
    if (home) Object.assign(node, home);
    shaking.delete(node);
  },
};
