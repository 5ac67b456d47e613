// Two line-ups that fight all at once.
import { set } from '../../src/engine/set.ts';
import '#stand/rows/index';
import { TblCard } from '#gen/tables';
import { clock } from '../../src/engine/clock.ts';
import { MotionConfig } from '../../src/render/figures/MotionConfig.ts';
import { RoleProxy } from '../../src/render/figures/RoleProxy.ts';
import { rows } from '../../src/tables/rows.ts';
import type { Bench, Rows } from '../bench.ts';

const { ATTACK, CAST, SKILL, RUN } = MotionConfig;
const DOES = [ATTACK, CAST, SKILL, RUN];
const COUNT = 12;
const WAIT = 10_000;

export default async function* (bench: Bench): Rows {
  const { stage } = bench;
  // Many cards may share a model, so each model is kept once. The twelve figures take every third
  // one, up to index 33; where the list is shorter, the model is 0.
  const models = [...new Set(rows(TblCard).map((card) => card.sceneModel))];
  stage.removeAll();
  const all = Array.from({ length: COUNT }, (_, n) => {
    const figure = RoleProxy.GetPlayerUIRole({ szModel: models[n * 3] ?? 0 });
    // Two rows of six: x runs from 80 to 655, and the seventh figure starts the second row at y
    // 900.
    return stage.add(set(figure, { x: 80 + (n % 6) * 115, y: n < 6 ? 500 : 900 }));
  });
  const ready = () => all.every((figure) => figure.m_RoleAni.children[0]?.children.length);
  // Waits until each figure's animation has parts to draw, but ten seconds at most, so that a
  // model that never comes cannot hang the run.
  for (const from = performance.now(); !ready() && performance.now() - from < WAIT; clock.step()) await new Promise(requestAnimationFrame);
  const act = (n: number) => {
    // Every 15 frames all figures are forced into a new action. Neighbours differ, because the
    // index is added: at n = 15 figure 0 takes place 3, RUN, and figure 1 takes place 0, ATTACK.
    if (n % 15 === 0) for (const [i, figure] of all.entries()) figure.force(DOES[(i + n) % DOES.length] ?? ATTACK, true);
    clock.step();
  };
  yield ['12 figures acting, a frame', await bench.frame(act), ready() ? 4 : 0];
  stage.removeAll();
}
