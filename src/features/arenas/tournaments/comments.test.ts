import { expect, test, vi } from 'vitest';
import { type Label, stage } from '#kit';
import { stand } from '#stand/feature';
import { start } from '#test/play';
import { MgrBarrage } from './MgrBarrage.ts';

test('comments run from right to left, a new one now and then, while anybody wants to see them', () => {
  // Fixed so that whatever is drawn by chance comes out the same on each run.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const p = start(stand(() => ({ state: {} }))),
    comments = MgrBarrage.getMe(),
    layer = () => stage.children.find(({ name }) => name === 'comments')!,
    texts = () => layer().children.map((label) => (label as Label).text),
    [one, two] = [{}, {}];
  comments.ShowByOrder(one, true);
  comments.ShowByOrder(two, true);
  comments.ShowByOrder(two, false);
  // Taking the same one away twice must not count against the other, who still wants the comments.
  comments.ShowByOrder(two, false);
  expect(layer().visible).toBe(true);
  comments.AddBarr({ desc: '好' });
  comments.AddBarr({ desc: '看过', show: true });
  comments.AddBarr({ desc: '强' });
  expect(texts()).toEqual([]);
  p.step(1600);
  expect(texts()).toEqual(['好']);
  const [first] = layer().children,
    { x } = first!;
  expect((first as Label).textWidth).toBeGreaterThan(0);
  p.step(1000);
  expect(first!.x).toBeLessThan(x);
  for (let n = 0; n < 40; n++) p.step(100);
  // The comment with show set has been passed over, though it was added between these two.
  expect(texts()).toEqual(['好', '强']);
  comments.ShowByOrder(one, false);
  expect(layer().visible).toBe(false);
});
