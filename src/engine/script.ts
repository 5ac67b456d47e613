// Behaviour that hangs on nodes: a scene names it, or code attaches it.
import { scriptTimer } from './clock.ts';
import type { Node } from './node.ts';
import type { Touch } from './touch.ts';

/** Gives the node that it hangs on a behaviour; subclasses fill the hooks that they need. */
export class Script {
  #owner: Node | undefined;
  #awake = false;
  #enabled = true;
  #ends: (() => void)[] = [];

  /** The first time that its node is on the stage. */
  onAwake?(): void;
  /** Each time that it starts to act: on the stage, and switched on. */
  onEnable?(): void;
  onDisable?(): void;
  /** Once a frame while it acts, before the timers. */
  onUpdate?(): void;
  onClick?(touch: Touch): void;
  /** Something else came to touch its node, as whoever looks for contacts tells. */
  onTriggerEnter?(other: Script, own: Script): void;
  onDestroy?(): void;

  get owner(): Node {
    if (!this.#owner) throw new Error(`${this.constructor.name} hangs on no node`);
    return this.#owner;
  }
  get enabled() {
    return this.#enabled;
  }
  set enabled(on: boolean) {
    if (on === this.#enabled) return;
    this.#enabled = on;
    if (this.#owner?.stage) this.#act(on);
  }
  attach(node: Node) {
    this.#owner = node;
    node.scripts.push(this);
    this.#ends = [
      node.on('display', () => this.#enabled && this.#act(true)),
      node.on('undisplay', () => this.#enabled && this.#act(false)),
    ];
    if (this.onClick) this.#ends.push(node.on('tap', (touch) => this.#enabled && this.onClick?.(touch)));
    if (node.stage && this.#enabled) this.#act(true);
    return this;
  }
  destroy() {
    const { scripts, stage } = this.owner;
    if (stage && this.#enabled) this.#act(false);
    for (const end of this.#ends) end();
    this.onDestroy?.();
    scripts.splice(scripts.indexOf(this), 1);
  }

  #act(on: boolean) {
    if (!on) {
      scriptTimer.clear(this);
      return this.onDisable?.();
    }
    if (!this.#awake) this.onAwake?.();
    this.#awake = true;
    this.onEnable?.();
    if (this.onUpdate) scriptTimer.loopFrames(1, this, () => this.onUpdate?.());
  }
}
