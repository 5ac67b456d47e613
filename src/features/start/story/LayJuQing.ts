/*
 * Tells the picture story with fades instead of slides, over an effect in the background; came
 * still reports each picture, so the base class keeps the order and timing.
 */
import { clock, type Node, ResUtils, stageMgr } from '#kit';
import { COMES, StorySumPanel } from './StorySumPanel.ts';

const GROUND = '1009';
/** The pictures come out of the dark. */
export class LayJuQing extends StorySumPanel {
  override CanOpen() {
    stageMgr.AddShieldInFloats();
    return true;
  }
  override InitLay() {
    super.InitLay();
    ResUtils.playSkEffect(this.ui.boxBgEff, GROUND, 'texiao', true);
  }
  protected override easeInImg(image: Node, n: number) {
    return clock.tween<Node>(image, { alpha: 0 }, COMES, { from: true, done: () => this.came(n) });
  }
}
