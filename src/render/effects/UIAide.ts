// Pictures that fly to where the thing they show has gone.
import { clock } from '../../engine/clock.ts';
import { Image } from '../../engine/controls.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import type { Numbers } from '../../engine/tween.ts';
import { MathUtils } from '../../utils/MathUtils.ts';
import { layers } from '../windows/MgrStage.ts';
import type { Spot } from './TweenForYY.ts';

interface Flight {
  layer?: Node;
  /** On the layer; where it is seen now, unless told. */
  from?: Spot;
  delay?: number;
  /** What else changes on the way. */
  also?: Numbers<Node>;
}
/** The middle of a node, in the measure of a layer. */
export function middleOf(node: Node, layer: Node): Spot {
  const [x, y] = layer.fromStage(...node.toStage(node.width / 2, node.height / 2));
  return { x, y };
}
const strongOut = (t: number) => 1 - (1 - t) ** 5;

export const UIAide = {
  /** Sends an icon in a bow from one node to the middle of another, where it shrinks away. */
  flyIcon2Target(skin: string, from: Node, to: Node, done?: (icon: Image, target: Node) => void, layer: Node = layers.main) {
    const icon = layer.add(set(new Image(), { skin, look: 'picture', width: 80, height: 80, anchorX: 0.5, anchorY: 0.5 }));
    const { x, y } = middleOf(to, layer);
    const bend = MathUtils.GetRand(-12, 12) / 10;
    [icon.x, icon.y] = layer.fromStage(...from.toStage());
    clock.tween<Image>(icon, { y }, 500, { done: () => (done ? done(icon, to) : icon.destroy()) });
    clock.tween<Image>(icon, { x }, 500, {
      beside: true,
      ease: (t) => t + bend * strongOut(0.5 - Math.abs(0.5 - t)),
      done: () => clock.tween<Image>(icon, { scaleX: 0.2, scaleY: 0.2 }, 200, { done: () => icon.destroy() }),
    });
  },
  /** Sends a node straight to the middle of another, and takes it off there. */
  fly2(picture: Node, to: Node, { layer = layers.main, from, delay = 0, also }: Flight = {}) {
    picture.changeLayer(layer);
    if (from) [picture.x, picture.y] = [from.x, from.y];
    clock.tween<Node>(picture, { ...middleOf(to, layer), ...also }, 800, { delay, done: () => picture.remove() });
  },
};
