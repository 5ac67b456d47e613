// Somebody who stands in a window, and shows what he can when he is touched.
import type { Node } from '../../engine/node.ts';
import { MotionConfig } from '../figures/MotionConfig.ts';
import { FeatureUtils, showFigure } from './FeatureUtils.ts';

export class Poser {
  #shown = '';
  #figure: ReturnType<typeof FeatureUtils.getUIModel> | undefined;
  constructor(readonly box: Node) {}
  show(model: string, weapon = 0) {
    const shown = model && `${model}/${weapon}`;
    if (shown === this.#shown) return;
    this.#shown = shown;
    this.#figure = FeatureUtils.getUIModel(model, true, weapon);
    showFigure(this.box, this.#figure);
  }
  /** False while he is at it already. */
  pose(motion: string = MotionConfig.SHOW) {
    return this.#figure?.MoveAPlay(false, motion) ?? false;
  }
}
