// Many panels, opened and closed the way a player does it: nothing of them may stay behind.
import { clock } from '../../src/engine/clock.ts';
import { layouts } from '../../src/engine/layout.ts';
import { scene } from '../../src/engine/scene.ts';
import { MgrCmn } from '../../src/render/windows/MgrCmn.ts';
import { layers } from '../../src/render/windows/MgrStage.ts';
import type { Bench, Rows } from '../bench.ts';

class Panel extends MgrCmn {
  override single = false;
  override cfg = { passing: true };
}
const COUNT = 500;
/** Pictures that nobody has shown for so long are given back. */
const LONG = 130_000;

export default async function* ({ stage, screen, heap }: Bench): Rows {
  stage.removeAll();
  stage.add(layers.float);
  const names = Object.keys(layouts.scenes);
  /** What is kept after a round. */
  const round = async () => {
    for (let n = 0; n < COUNT; n++) {
      const panel = new Panel(scene(names[n % names.length] ?? ''));
      panel.TurnOn();
      clock.step(500);
      screen.draw();
      panel.TurnOff();
      clock.step(500);
    }
    screen.draw();
    clock.step(LONG);
    return { heap: await heap(), textures: screen.textures.size };
  };
  await round(); // what is drawn once stays for a while
  const before = await round();
  const after = await round();
  yield [`% of heap that ${COUNT} panels leave behind`, (100 * (after.heap - before.heap)) / before.heap, 1];
  yield ['textures that they leave behind', after.textures, 0];
}
