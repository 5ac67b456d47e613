// Head and frame of a player, as lists show them.
import type { Image } from '../../engine/controls.ts';
import { FeatureUtils } from './FeatureUtils.ts';

interface Looks {
  headId: number;
  headframeid?: number;
  headframeendtime?: number;
}
export function portrait(head: Image, border: Image, looks: Looks) {
  FeatureUtils.setHeadIcon(head, looks.headId);
  FeatureUtils.setPortBorderByDis(border, looks);
}
