// What a panel runs while it is open.
import { clock } from '../../engine/clock.ts';
import type { Node } from '../../engine/node.ts';
import type { Numbers, Tween, Tweening } from '../../engine/tween.ts';
import { BlingForYY } from '../effects/bling.ts';
import { ResUtils } from '../effects/ResUtils.ts';

/** The motions of one effect, the second below whoever has grown. */
const GROWN = [
  ['texiao1', 'texiao1_di'],
  ['texiao2', 'texiao2_di'],
] as const;
/** Timers, tweens, effects and blinking that end when their panel closes. */
export class UntilClosed {
  #ends = new Set<() => void>();
  /** The latest of each target, and what it found. */
  readonly #tweens = new WeakMap<object, { tween: Tween; before: object }>();

  /** A second call with the same function or key replaces the first. */
  once(ms: number, run: () => void, key?: string) {
    clock.once(ms, this, run, key ? { key } : {});
  }
  loop(ms: number, run: () => void, key?: string) {
    clock.loop(ms, this, run, key ? { key } : {});
  }
  clear(what: string | (() => void)) {
    clock.clear(this, what);
  }
  /** A tween that is cut short leaves its target as it found it, also where others have cut each other short before. */
  tween<T extends object>(target: T, to: Numbers<T>, ms: number, how?: Tweening) {
    const last = this.#tweens.get(target);
    const cut = last && !last.tween.over && !how?.beside ? last.before : undefined;
    if (!how?.beside) clock.stop(target);
    const before = { ...Object.fromEntries(Object.keys(to).map((key) => [key, Reflect.get(target, key)])), ...cut };
    const tween = clock.tween(target, to, ms, how);
    this.#tweens.set(target, { tween, before });
    this.add(() => {
      if (tween.over) return;
      tween.stop();
      Object.assign(target, before);
    });
    return tween;
  }
  effect(...what: Parameters<typeof ResUtils.playSkEffect>) {
    const effect = ResUtils.playSkEffect(...what);
    if (effect) this.add(() => effect.destroy());
    return effect;
  }
  /** Whoever stands there has risen by a level, or by a large step. */
  grown(box: Node, far = false) {
    for (const motion of GROWN[far ? 1 : 0]) this.effect(box, '11099', motion);
  }
  blink(node: Node) {
    BlingForYY.register(node);
    this.add(() => BlingForYY.unregister(node));
  }
  /** Anything else that is to be undone. */
  add(end: () => void) {
    this.#ends.add(end);
  }
  end() {
    const ends = this.#ends;
    this.#ends = new Set();
    clock.clear(this);
    for (const end of ends) end();
  }
}
