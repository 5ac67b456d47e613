// One scene or cell with sample records.
import { everything, stageOf } from '../stage.ts';
import { loadLayouts, openScreen } from '../start.ts';

export default async function showScene(name: string) {
  await loadLayouts();
  const layout = everything().get(name);
  if (!layout) throw new Error(`no scene "${name}"`);
  return openScreen(await stageOf(layout));
}
