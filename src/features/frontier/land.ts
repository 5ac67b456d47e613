// A map that many walk over.
import type { xsdsceneUI } from '#gen/ui';
import { GlobalData, Walker } from '#kit';

/** Of the player's own name, among many. */
export const OWN_NAME = '#8fe0b0';

/** The player lands on it, and goes wherever he taps. */
export function land({ boxMap: map, boxPlayer }: Pick<xsdsceneUI, 'boxMap' | 'boxPlayer'>, titles: readonly number[] = []) {
  boxPlayer.dataSource = { name: GlobalData.name, bodyid: GlobalData.role.feature?.BodyId ?? 0, titles };
  boxPlayer.ui.name.color = OWN_NAME;
  const me = new Walker(map, boxPlayer, true);
  me.standAt('start');
  map.itemLayer.tap = ({ x, y }) => me.gotoPos(...map.itemLayer.fromStage(x, y));
  return me;
}
