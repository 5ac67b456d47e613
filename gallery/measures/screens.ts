// Screens, opened for the first time and again, and lists under a finger.
import { clock } from '../../src/engine/clock.ts';
import { Box, Label, List } from '../../src/engine/controls.ts';
import { layouts } from '../../src/engine/layout.ts';
import { set } from '../../src/engine/set.ts';
import { type Bench, FRAMES, type Rows } from '../bench.ts';

export default async function* (bench: Bench): Rows {
  for (const name of ['zhujiemian1', 'bag', 'shop']) {
    // This has to be the first time that the scene is opened here; the nine openings in the next
    // line measure the same scene once it is known.
    yield [`${name}, first opening`, bench.timed(() => bench.open(name)), 150];
    yield [`${name}, opened again`, bench.usual(9, () => bench.open(name)), 20];
    // Takes the first list that can really be scrolled. A screen without one gives no scrolling
    // row.
    const list = Object.values(bench.open(name).ui).find((n) => n instanceof List && n.scrollBar.movable);
    if (list instanceof List) yield [`${name}, a frame of scrolling`, await bench.frame((n) => scroll(list, n < FRAMES / 2 ? 12 : -12)), 3];
  }
  // `records` builds the list once, before the measuring starts, and returns the step that is run
  // in each frame.
  yield ['1,000 records, a frame of scrolling', await bench.frame(records(bench)), 3];
  const names = Object.keys(layouts.scenes);
  // The remainder starts the scene names over when there are fewer than 100.
  for (let n = 0; n < 100; n++) bench.open(names[n % names.length]!);
  // The stage is emptied and drawn once more before counting, so that nodes of the last screen
  // have had a drawing in which to go.
  bench.stage.removeAll();
  bench.screen.draw();
  yield ['nodes still drawn after 100 screens', bench.screen.mirror.size, 1];
}
const scroll = ({ scrollBar }: Pick<List, 'scrollBar'>, by: number) => {
  scrollBar.value += by;
};
/** A long list of eight words a row. */
function records({ stage }: Bench) {
  stage.removeAll();
  const list = stage.add(new List<number>());
  const make = () => {
    const box = new Box<number>();
    for (let n = 0; n < 8; n++) box.add(set(new Label(), { x: n * 90, width: 90, height: 40 }));
    return box;
  };
  set(list, { width: 750, height: 1334, cellWidth: 750, cellHeight: 60, make });
  // The text depends on the row, so each cell that comes into sight has new words to show: row 30
  // reads 30, 60, 90, 20, 50, 80, 10, 40.
  list.renderHandler = ({ children }, index) => {
    for (const [n, label] of children.entries()) if (label instanceof Label) label.text = String((index * (n + 1)) % 100);
  };
  list.array = Array.from({ length: 1000 }, (_, n) => n);
  clock.flush();
  return (n: number) => scroll(list, n < FRAMES / 2 ? 90 : -90);
}
