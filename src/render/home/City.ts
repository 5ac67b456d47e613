// The home city: wider than the screen, and drawn along by a finger.
import type { zhujiemian1UI } from '#gen/ui';
import { clock, Drag, type Node } from '#kit';

/** What is left of its speed after each 16 ms. */
const INERTIA = 0.93,
  CENTRING = 1000;

/** Lets the player look around. What lies further away moves less. */
export class City {
  readonly map: Node;
  readonly #view: Node;
  readonly #layers: readonly (readonly [width: number, ...moved: Node[]])[];

  constructor(ui: zhujiemian1UI) {
    this.map = ui.imgSysMap;
    this.#view = ui.boxSysMap;
    this.#layers = [
      [ui.imgScrollBg1.width, ui.imgScrollBg1, ui.boxScrollBg1],
      [ui.imgScrollBg2.width, ui.imgScrollBg2, ui.boxScroll2],
      [ui.imgScrollBg3.width, ui.imgScrollBg3, ui.boxScroll3],
      [ui.imgScrollBg4.width, ui.imgScrollBg4, ui.boxScrollBg4],
    ];
    this.map.x = -this.#hidden / 2;
    this.map.drags = new Drag(this.map, [-this.#hidden, this.map.y, this.#hidden, 0], INERTIA);
    this.map.on('drag', this.#moved);
    this.#moved();
  }
  /** How much of the city is out of sight. */
  get #hidden() {
    return this.map.width - this.#view.width;
  }
  #moved = () => {
    for (const [width, ...nodes] of this.#layers) for (const node of nodes) node.x = (this.map.x * (width - this.map.width)) / this.#hidden;
  };
  /** Brings a part of the city to the middle, as far as the city goes. */
  lookAt(target: Node) {
    const [x] = this.map.fromStage(...target.toStage(target.width / 2, 0)),
      to = Math.min(0, Math.max(-this.#hidden, this.#view.width / 2 - x));
    clock.tween<Node>(this.map, { x: to }, CENTRING, { update: this.#moved });
  }
}
