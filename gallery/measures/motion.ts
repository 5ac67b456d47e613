// Frames in which much moves.
import { clock } from '../../src/engine/clock.ts';
import { Image } from '../../src/engine/controls.ts';
import { set } from '../../src/engine/set.ts';
import type { Bench, Rows } from '../bench.ts';

export default async function* (bench: Bench): Rows {
  const { stage } = bench;
  stage.removeAll();
  for (let n = 0; n < 2000; n++) {
    const coin = set(new Image(), { look: 'coin', skin: `coin${n % 20}`, width: 32, height: 32, x: n % 700 });
    // Each coin heads for the mirrored side: one at x = 100 moves to 600, one at 350 only falls.
    // The delay grows by one per coin, so the coins are spread along their ways instead of moving
    // as one block.
    clock.tween(stage.add(coin), { x: 700 - coin.x, y: 1300, rotation: 360 }, 5000, { endless: 'sway', delay: n });
  }
  clock.step(2000); // by now the last of them has set out
  yield ['2,000 moving nodes, a frame', await bench.frame(() => clock.step()), 3];
  stage.removeAll();
  // The coins are taken off before the battlefield opens, so that they don't count in its frames.
  bench.open('zhandou');
  yield ['a battlefield with moving figures, a frame', await bench.frame(() => clock.step()), 3];
}
