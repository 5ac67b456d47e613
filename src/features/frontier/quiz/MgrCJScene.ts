// The field of the quiz: two areas, for yes and for no. No question comes yet; the player can walk from one to the other.
import { chijigameSceneUI } from '#gen/ui';
import { clock, FeatureUtils, FunctionID, GlobalData, Label, MgrCmn, MotionConfig, type Node, once, set, unSrvName } from '#kit';
import { OWN_NAME } from '../land.ts';

/** Places of each area. */
const PLACES = 20;
/** How many of them are taken at first. */
const TAKEN = 10;
const OWN = 22;
/** Milliseconds for a pixel. */
const PACE = 3;
/** They stand close together. */
const SIZE = 0.55;
const NAME = { size: 28, style: 'count', align: 'center', lines: 1 } as const;
const areaOf = (place: number) => (place < PLACES ? 0 : PLACES);
/** Places fill columns of three, from the left; heights count from the line between the areas. */
const pointOf = (place: number) => {
  const n = place - areaOf(place);
  return { x: 50 + 80 * Math.floor(n / 3), y: (areaOf(place) ? 103 : -207) + 100 * (n % 3) };
};

export class MgrCJScene extends MgrCmn<chijigameSceneUI> {
  static getMe = once(() => new MgrCJScene(chijigameSceneUI));
  override fun = FunctionID.FID_ChiJi;
  /** Who stands where. */
  readonly #places = new Map<number, Node>();
  #own = OWN;
  override tap = this.taps({ btnyes: () => this.#walkTo(0), btnno: () => this.#walkTo(PLACES) });

  override Opened() {
    this.#clear();
    this.#own = OWN;
    for (const area of [0, PLACES]) for (let n = 0; n < TAKEN; n++) this.#places.set(area + n, this.#stand(area + n));
  }
  override Closed() {
    this.#clear();
  }
  #clear() {
    for (const figure of this.#places.values()) figure.destroy();
    this.#places.clear();
  }
  #stand(place: number): Node {
    const { x, y } = pointOf(place);
    const figure = FeatureUtils.getCosUIModel(GlobalData.role.feature?.BodyId ?? 0);
    const name = new Label();
    set(figure, { x, y, zOrder: y, scaleX: SIZE, scaleY: SIZE });
    figure.MoveAPlay(true, MotionConfig.RUN);
    set(name, { font: NAME, text: unSrvName(GlobalData.name), y: -figure.bodyHeight - 30 });
    if (place === OWN) name.color = OWN_NAME;
    name.x = -name.textWidth / 2;
    figure.add(name);
    return this.ui.boxCrowd.add(figure);
  }
  /** To the first free place of an area, unless the player stands in it. */
  #walkTo(area: number) {
    const from = this.#own;
    const figure = this.#places.get(from);
    const free = Array.from({ length: PLACES }, (_, n) => area + n).find((place) => !this.#places.has(place));
    if (!figure || free === undefined || areaOf(from) === area) return;
    const [here, there] = [pointOf(from), pointOf(free)];
    this.#places.delete(from);
    this.#places.set(free, figure);
    this.#own = free;
    figure.zOrder = there.y;
    clock.tween<Node>(figure, there, PACE * Math.hypot(there.x - here.x, there.y - here.y), { ease: 'linear' });
  }
}
