// A full bag under a finger.
import { set } from '../../src/engine/set.ts';
import '#stand/rows/index';
import { TblItem } from '#gen/tables';
import { clock } from '../../src/engine/clock.ts';
import { Box, List } from '../../src/engine/controls.ts';
import { EntityItem } from '../../src/logic/entity/EntityItem.ts';
import { showIcon } from '../../src/render/icons/cells.ts';
import type { IconRecord } from '../../src/render/icons/icon.ts';
import { rows } from '../../src/tables/rows.ts';
import { type Bench, FRAMES, type Rows } from '../bench.ts';

export default async function* (bench: Bench): Rows {
  const { stage } = bench;
  stage.removeAll();
  const things = rows(TblItem);
  const list = stage.add(new List<IconRecord, Box<IconRecord>>());
  // Six cells of 114 with five gaps of 8 take 724 of the 750 in width.
  set(list, {
    width: 750,
    height: 1334,
    across: 6,
    cellWidth: 114,
    cellHeight: 114,
    spaceX: 8,
    spaceY: 8,
    make: () => new Box(),
  });
  list.renderHandler = (cell) => void showIcon(cell, cell.dataSource);
  // Steps of seven through the item table put unlike items next to each other, and the remainder
  // starts over when the table is shorter than 3500 rows. The place in the list serves as the
  // count, so the first item has a count of 0.
  list.array = Array.from({ length: 500 }, (_, n) => new EntityItem(things[(n * 7) % things.length]?.id, n));
  clock.flush();
  const scroll = (n: number) => {
    clock.step();
    // Scrolls down in the first half of the frames and back up in the second, so cells are filled
    // anew in both directions.
    list.scrollBar.value += n < FRAMES / 2 ? 60 : -60;
  };
  yield ['500 icons, a frame of scrolling', await bench.frame(scroll), 8];
  stage.removeAll();
}
