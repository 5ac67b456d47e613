// What a scene can put up with `[look=…]`: each ornament with its name, then all emblems.
import { DRAWN } from '../../art/emblems.ts';
import { ornaments } from '../../art/ornaments.ts';
import { Image, Label } from '../../src/engine/controls.ts';
import { Stage } from '../../src/engine/node.ts';
import { set } from '../../src/engine/set.ts';
import { loadFonts, loadLayouts, openScreen } from '../start.ts';

/**
 * Lays pictures out like words in a text: `show` puts one at the cursor and moves it right,
 * starting a new row when the width runs out. `x`, `y` and `low`, the tallest height in the row so
 * far, carry over from the ornaments to the emblems, which therefore follow on directly.
 */
const stage = new Stage();
let [x, y, low] = [12, 12, 0];
function show(look: string, width: number, height: number) {
  // A picture 120 wide still fits at x = 620, not beyond. The 28 leaves room for the caption,
  // which ends 26 below its picture.
  if (x + width > 740) [x, y, low] = [12, y + low + 28, 0];
  stage.add(set(new Image(), { look, x, y, width, height, text: look === 'cloth' ? '天下无双' : '' }));
  const font = { size: 18, style: 'caption', align: 'center', lines: 1 } as const;
  stage.add(set(new Label(), { text: look, font, x: x - 6, y: y + height + 2, width: width + 12, height: 24 }));
  x += width + 14;
  low = Math.max(low, height);
}
const SIZES: Record<string, [number, number]> = {
  path: [110, 250],
  podium: [250, 150],
  duel: [220, 110],
  chart: [220, 150],
  reel: [80, 130],
  crops: [150, 120],
  cloth: [60, 150],
  river: [220, 70],
  plinth: [150, 70],
};

export default async function showOrnaments() {
  await loadLayouts();
  stage.add(set(new Image(), { look: 'sheet', width: 750, height: 1334 }));
  for (const look of Object.keys(ornaments)) show(look, ...(SIZES[look] ?? [120, 120]));
  // Names that are also ornaments were shown above.
  for (const look of Object.keys(DRAWN)) if (!(look in ornaments)) show(look, 50, 50);
  await loadFonts('天下无双将');
  return openScreen(stage);
}
