// Full battles at the highest speed: what a frame costs, and what they leave behind.
import { clock, combatTimer } from '../../src/engine/clock.ts';
import { layers } from '../../src/render/logic/MgrStage.ts';
import type { Bench, Rows } from '../bench.ts';
import { battlefield } from '../fights.ts';

const SPEED = 4,
  FRAME = 1000 / 60,
  FRAMES = 300,
  BATTLES = 10;
const nextFrame = () => new Promise(requestAnimationFrame);

export default async function* ({ stage, screen, timed, heap }: Bench): Rows {
  const { field, begin } = await battlefield(),
    /** Time passes only here; `steps` frames are drawn as one. */
    frame = (ms: number, steps = 1) => {
      clock.paused = false;
      for (let n = 0; n < steps; n++) clock.step(ms);
      clock.paused = true;
      screen.draw();
    },
    load = async (seed: number) => {
      for (begin(seed); !field.m_Ready2Play; frame(FRAME)) await nextFrame();
    };
  stage.removeAll();
  stage.add(layers.main);
  combatTimer.scale = SPEED;

  await load(2);
  const took: number[] = [];
  while (took.length < FRAMES) {
    await nextFrame();
    took.push(timed(() => frame(FRAME)));
  }
  took.sort((a, b) => a - b);
  yield ['a full battle at top speed, a frame', took[FRAMES / 2] ?? 0, 4];
  yield ['the same, slowest of 20 frames', took[FRAMES * 0.95] ?? 0, 16];

  const after = async (battles: number) => {
    for (let seed = 1; seed <= battles; seed++) for (await load(seed); field.m_Fighting; await nextFrame()) frame(400, 4);
    frame(5000);
    screen.textures.sweep(0);
    return { heap: await heap(), textures: screen.textures.size, nodes: screen.mirror.size };
  };
  const before = await after(BATTLES), // code that runs often is compiled, rows are read
    now = await after(BATTLES);
  yield [`% of heap that ${BATTLES} battles leave behind`, (100 * (now.heap - before.heap)) / before.heap, 1];
  yield ['textures that they leave behind', now.textures - before.textures, 0];
  yield ['drawn nodes that they leave behind', now.nodes - before.nodes, 0];
  field.TurnOff();
  stage.removeAll();
  combatTimer.scale = 1;
  clock.paused = false;
}
