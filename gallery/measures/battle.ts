// Full battles at the highest speed: what a frame costs, and what they leave behind.
import { clock, combatTimer } from '../../src/engine/clock.ts';
import { layers } from '../../src/render/windows/MgrStage.ts';
import type { Bench, Rows } from '../bench.ts';
import { battlefield } from '../fights.ts';

const SPEED = 4;
const FRAME = 1000 / 60;
const FRAMES = 300;
const BATTLES = 10;
const nextFrame = () => new Promise(requestAnimationFrame);

export default async function* ({ stage, screen, timed, heap }: Bench): Rows {
  const { field, begin } = await battlefield();
  /** Time passes only here; `steps` frames are drawn as one. */
  const frame = (ms: number, steps = 1) => {
    // The clock runs only inside this function and is paused again before the drawing, so the time
    // that a caller spends waiting for the browser moves nothing in the battle.
    clock.paused = false;
    for (let n = 0; n < steps; n++) clock.step(ms);
    clock.paused = true;
    screen.draw();
  };
  const load = async (seed: number) => {
    // `begin` runs once. After that each turn waits for a browser frame and steps the clock by
    // hand, because with the clock paused nothing else would bring the field to `m_Ready2Play`.
    for (begin(seed); !field.m_Ready2Play; frame(FRAME)) await nextFrame();
  };
  stage.removeAll();
  stage.add(layers.main);
  combatTimer.scale = SPEED;

  await load(2);
  const took: number[] = [];
  // Only the stepping and drawing is timed; the wait for the browser stands outside.
  while (took.length < FRAMES) {
    await nextFrame();
    took.push(timed(() => frame(FRAME)));
  }
  // Sorted upwards, 300 times have their middle at index 150. Index 285 leaves 14 slower ones
  // behind it, about one frame in twenty.
  took.sort((a, b) => a - b);
  yield ['a full battle at top speed, a frame', took[FRAMES / 2] ?? 0, 4];
  yield ['the same, slowest of 20 frames', took[FRAMES * 0.95] ?? 0, 16];

  const after = async () => {
    // Each turn steps four times 400 ms and draws once, which brings a battle to its end in few
    // drawings. The next seed is loaded only when `m_Fighting` has gone out.
    for (let seed = 1; seed <= BATTLES; seed++) for (await load(seed); field.m_Fighting; await nextFrame()) frame(400, 4);
    frame(5000);
    screen.textures.sweep(0);
    return { heap: await heap(), textures: screen.textures.size, nodes: screen.mirror.size };
  };
  // The first round is the base line: it comes after a battle has already run, and all three
  // rounds play the same ten seeds.
  const before = await after();
  const between = await after();
  const now = await after();
  /** What is kept shows in each round; code that was compiled meanwhile shows in one. */
  const grown = Math.min(between.heap / before.heap, now.heap / between.heap) - 1;
  yield [`% of heap that ${BATTLES} battles leave behind`, 100 * grown, 1];
  yield ['textures that they leave behind', now.textures - before.textures, 0];
  yield ['drawn nodes that they leave behind', now.nodes - before.nodes, 0];
  // The clock and the timer are shared with the rest of the gallery, so the speed and the pause
  // are taken back here.
  field.TurnOff();
  stage.removeAll();
  combatTimer.scale = 1;
  clock.paused = false;
}
