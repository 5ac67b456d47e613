// A hero who stands in a window, and shows what he can when he is touched.
import { type EntityCard, FeatureUtils, GlobalRef, MotionConfig, type Node, showFigure } from '#kit';

export class Poser {
  #model = '';
  #figure: ReturnType<typeof FeatureUtils.getUIModel> | undefined;
  constructor(readonly box: Node) {}
  show(model: string) {
    if (model === this.#model) return;
    this.#model = model;
    this.#figure = FeatureUtils.getUIModel(model);
    showFigure(this.box, this.#figure);
  }
  /** False while he is at it already. */
  pose() {
    return this.#figure?.MoveAPlay(false, MotionConfig.SHOW) ?? false;
  }
}
/** One of his lines, in place of the last one; some heroes have none. */
export function speak({ Tpl }: EntityCard) {
  const voices = Tpl?.sound2.filter((name) => name !== '0') ?? [],
    name = voices[Math.floor(Math.random() * voices.length)];
  return name ? GlobalRef.s_Sound?.PlayEffVoice(name, true) : undefined;
}
