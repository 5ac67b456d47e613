// A map to walk on: a tap sends the player there. `?map=99_2`: any name makes a land of its own.
import { set } from '../../src/engine/set.ts';
import '#stand/rows/index';
import type { Cell } from '#gen/ui';
import { Box } from '../../src/engine/controls.ts';
import { Stage } from '../../src/engine/node.ts';
import { View } from '../../src/engine/scene.ts';
import { FeatureUtils, RTLayerMap, Walker } from '../../src/render/kit.ts';
import { loadFonts, loadLayouts, openScreen } from '../start.ts';

/**
 * Puts a map, a walker and a small view for the player into one box, and turns taps into walks.
 * The map is given its name only after the walker and tap handler exist, because its `comp`
 * callback uses the walker.
 */
export default async function (res: string) {
  await loadLayouts();
  const stage = new Stage();
  const place = stage.add(set(new Box(), { width: 750, height: 1334 }));
  const map = place.add(new RTLayerMap());
  const at = [0, 0, 180, 320] as const;
  const view = new View<{ me: Cell<'DisplayModel'> }>({
    name: 'me',
    at,
    kids: [{ name: 'me', kind: 'Box', look: 'cell', item: 'DisplayModel/tile180', at }],
  });
  const { me } = view.ui;
  view.solid = false;
  me.dataSource = { name: '关平', bodyid: 1002, titles: [3, 0, 5] };
  const player = new Walker(map, view, true);
  // A touch is in stage coordinates, while the walker wants those of the item layer.
  map.itemLayer.tap = (touch) => player.gotoPos(...map.itemLayer.fromStage(touch.x, touch.y));
  // Stands the player at the map's `start`; a map without an object `boss3` simply gets no
  // monster.
  const people = () => {
    const boss = map.objLayer.getObjectDataByName('boss3');
    player.standAt('start');
    if (boss) map.addItemByObjLayer(FeatureUtils.getMonsterModel(4001), boss.x, boss.y);
  };
  map.dataSource = { res: res || '99_2', comp: people };
  await loadFonts('关平');
  return openScreen(stage);
}
