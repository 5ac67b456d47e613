// The home city: wider than the screen, and dragged sideways by a finger.
import type { zhujiemian1UI } from '#gen/ui';
import { clock, Drag, type Node } from '#kit';

/** Share of its speed that is left after each 16 ms. */
const INERTIA = 0.93;
const CENTRING_MS = 1000;

/** Lets the player look around. What lies further away moves less. */
export class City {
  readonly #map: Node;
  readonly #viewport: Node;
  readonly #drag: Drag;
  /** The backdrops with their companion boxes, each with the factor by which it lags behind the city. */
  readonly m_OffSetScale: readonly (readonly [layer: Node, factor: number])[];
  /** Where the city's corner may be: it moves only sideways. */
  readonly m_SysDragRect: Drag['area'];

  constructor(ui: zhujiemian1UI) {
    const map = ui.imgSysMap;
    const hidden = map.width - ui.boxSysMap.width;
    const left = ui.boxRect.x - map.x;
    const right = map.width - ui.boxRect.width - left;
    const backdrops = [
      [ui.imgScrollBg1, ui.boxScrollBg1],
      [ui.imgScrollBg2, ui.boxScroll2],
      [ui.imgScrollBg3, ui.boxScroll3],
      [ui.imgScrollBg4, ui.boxScrollBg4],
    ] as const;
    this.#map = map;
    this.#viewport = ui.boxSysMap;
    this.m_OffSetScale = backdrops.flatMap((pair) => pair.map((layer) => [layer, (pair[0].width - map.width) / hidden] as const));
    this.m_SysDragRect = [right - hidden, map.y, hidden - left - right, 0];
    map.x = -hidden / 2;
    map.drags = this.#drag = new Drag(map, this.m_SysDragRect, INERTIA);
    map.on('press', () => clock.stop(map));
    map.on('drag', this.MapMoving);
    this.MapMoving();
  }
  MapMoving = () => {
    for (const [layer, factor] of this.m_OffSetScale) layer.x = this.#map.x * factor;
  };
  /** Brings a part of the city to the middle, as far as the city goes. */
  centre(target: Node) {
    const [x] = this.#map.fromStage(...target.toStage(target.width / 2, 0));
    const to = Math.min(0, Math.max(this.m_SysDragRect[0], this.#viewport.width / 2 - x));
    this.#drag.hold(); // it may still glide from the last drag
    clock.tween<Node>(this.#map, { x: to }, CENTRING_MS, { update: this.MapMoving });
  }
}
