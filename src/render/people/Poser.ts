// Somebody who stands in a window, and shows what he can when he is touched.
import type { Node } from '../../engine/node.ts';
import { MotionConfig } from '../figures/MotionConfig.ts';
import { FeatureUtils, showFigure } from './FeatureUtils.ts';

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
