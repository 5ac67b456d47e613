// A map to walk on: a tap sends the player there. `?map=99_2`: any name makes a land of its own.
import '#stand/rows/index';
import type { Cell } from '#gen/ui';
import { clock } from '../../src/engine/clock.ts';
import { Box } from '../../src/engine/controls.ts';
import type { Point } from '../../src/engine/matrix.ts';
import { Stage } from '../../src/engine/node.ts';
import { View } from '../../src/engine/scene.ts';
import { RoleBase } from '../../src/render/figures/RoleBase.ts';
import { FeatureUtils, MotionConfig, RTLayerMap } from '../../src/render/kit.ts';
import { loadFonts, loadLayouts, openScreen } from '../start.ts';

/** Milliseconds for each pixel of the way. */
const PACE = 3;

export default async function (res: string) {
  await loadLayouts();
  const stage = new Stage(),
    place = stage.add(Object.assign(new Box(), { width: 750, height: 1334 })),
    map = place.add(new RTLayerMap()),
    at = [0, 0, 180, 320] as const,
    view = new View<{ me: Cell<'DisplayModel'> }>({
      name: 'me',
      at,
      kids: [{ name: 'me', kind: 'Box', look: 'cell', item: 'DisplayModel/tile180', at }],
    }),
    { me } = view.ui;
  view.solid = false;
  me.dataSource = { name: '关平', bodyid: 1002, titles: [3, 0, 5] };
  const figure = () => me.ui.model.children.find((c) => c instanceof RoleBase),
    stand = () => {
      const { x, y } = map.getXYByTilePos(view.x, view.y);
      view.zOrder = map.getZOrder(x, y);
    };
  const walk = ([next, ...rest]: Point[]) => {
    figure()?.MoveAPlay(true, next ? MotionConfig.RUN : MotionConfig.IDLE);
    if (!next) return;
    const [x, y] = next;
    figure()?.changeDir(Number(x < view.x));
    clock.tween<View>(view, { x, y }, PACE * Math.hypot(x - view.x, y - view.y), { ease: 'linear', update: stand, done: () => walk(rest) });
  };
  map.itemLayer.tap = (touch) => walk(map.getPath([view.x, view.y], map.itemLayer.fromStage(touch.x, touch.y)));
  const people = () => {
    const start = map.objLayer.getObjectDataByName('start'),
      boss = map.objLayer.getObjectDataByName('boss3');
    if (start) map.addItemByObjLayer(view, start.x, start.y);
    if (boss) map.addItemByObjLayer(FeatureUtils.getMonsterModel(4001), boss.x, boss.y);
    [map.x, map.y] = [Math.min(0, 375 - view.x), Math.min(0, 667 - view.y)];
  };
  map.dataSource = { res: res || '99_2', comp: people };
  await loadFonts('关平');
  return openScreen(stage);
}
