// How screens show what was won.
import { clock } from '../../engine/clock.ts';
import type { ListCell } from '../../engine/controls/list.ts';
import type { List, Node } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { ResUtils } from '../effects/ResUtils.ts';

/** Rays break out behind the screen's banner and keep turning, until the function returned is called. */
export function shine(box: Node, effect: string, delay: number) {
  const stop = () => {
    clock.clear(box);
    box.destroyAll();
  };
  stop();
  box.visible = true;
  box.parent?.add(box, 0);
  clock.once(delay, box, () =>
    ResUtils.playSkEffect(box, effect, 'tanchu')?.on('MComp', () => ResUtils.playSkEffect(box, effect, 'xunhuan', true)),
  );
  return stop;
}

/** Shows rewards from their beginning, `perRow` to a row; fewer stand in the middle. */
export function showSpoils<R, C extends ListCell<R>>(list: List<R, C>, rewards: readonly R[], perRow: number) {
  const across = Math.min(perRow, rewards.length || 1);
  const width = across * (list.cellWidth + list.spaceX) - list.spaceX;
  set(list, { horizontal: false, across, width, centerX: 0, visible: rewards.length > 0, array: rewards });
  list.scrollTo(0);
}
