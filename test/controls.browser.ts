// Controls under a real finger and keyboard.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse } from './browser.ts';

/**
 * One page serves all tests of this file, so what one test does to the controls is still there in
 * the next.
 */
let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse();
  await seen.open('gallery/?controls');
});
// If the browser could not be reached, there is nothing to close.
afterAll(() => seen?.close());

/** Several frames, however long they take. */
const frames = () =>
  seen.page.evaluate(
    () =>
      new Promise((done) => {
        // Counts down to zero, so six frames pass before the promise is kept.
        let left = 6;
        const next = () => (left-- ? requestAnimationFrame(next) : done(0));
        next();
      }),
  );
/** What the page's controls have become. */
async function state() {
  await frames();
  // A page without the attribute gives an empty text, which fails to parse and so fails the test.
  return JSON.parse((await seen.page.locator('body').getAttribute('data-values')) ?? '');
}
async function drag(...[from, ...way]: [x: number, y: number][]) {
  const { mouse } = seen.page;
  // The first point is where the finger goes down, and only the later ones are drawn to.
  if (from) await mouse.move(...from);
  await mouse.down();
  for (const to of way) await mouse.move(...to, { steps: 4 });
  await frames(); // a finger that rests gives no speed
  await mouse.up();
}

test('Chinese is spelled, chosen and cut to what the field takes', async () => {
  const { page } = seen;
  await page.mouse.click(130, 408);
  const keys = await page.context().newCDPSession(page);
  await keys.send('Input.imeSetComposition', { text: 'zhaoyun', selectionStart: 7, selectionEnd: 7 });
  // What is still being spelled must not reach the value.
  expect((await state()).name).toBe('');
  await keys.send('Input.insertText', { text: '赵云' });
  await page.keyboard.insertText(' <常山>子龙将军');
  await page.mouse.click(375, 20);
  // The blank and the angle brackets are dropped, and of the eight characters left the first six
  // stay. The click elsewhere has also taken the input away.
  expect([(await state()).name, await page.locator('input').count()]).toEqual(['赵云常山子龙', 0]);
});

test('keys that take room from the page leave the game as large as it was, and the field in sight', async () => {
  const { page } = seen;
  const full = page.viewportSize()!;
  const width = async () => (await page.locator('canvas').boundingBox())?.width;
  const before = await width();
  await page.mouse.click(130, 408);
  await page.setViewportSize({ ...full, height: 300 });
  await frames();
  // A missing input gives zeros, which fail the check that it lies below the upper edge.
  const { y = 0, height = 0 } = (await page.locator('input').boundingBox()) ?? {};
  expect([await width(), y > 0 && y + height < 300]).toEqual([before, true]);
  await page.setViewportSize(full);
  await frames();
  await page.mouse.click(375, 20); // where that was before
  expect([await width(), await page.locator('input').count()]).toEqual([before, 0]);
});

test('sliders, lists in lists and things that are drawn about follow the finger', async () => {
  const before = await state();
  await drag([150, 476], [300, 476]);
  await drag([600, 705], [500, 710], [400, 705]);
  await drag([300, 1100], [300, 1000]);
  await drag([685, 165], [600, 150], [500, 100]);
  const { slider, rows, inner, chip } = await state();
  expect([before.slider, before.rows, before.inner]).toEqual([8, 0, 0]);
  // The sideways way of 200 goes to the inner list alone, and the upright way of 100 to the rows.
  // The chip ends 35 left of and 35 above the finger's last point at 500, 100.
  expect([slider, rows, inner, chip]).toEqual([17, 100, 200, [465, 65]]);
  expect(seen.faults).toEqual([]);
});
