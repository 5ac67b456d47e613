// A player opens the page: everything loads, and nothing is missing.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse, MISSING, PICTURES } from './browser.ts';

let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse();
});
afterAll(() => seen?.close());

/** Closes the notice, agrees to the terms, starts, makes a role. */
const WAY_IN = [
  [375, 982],
  [121, 1125],
  [375, 1048],
  [375, 1172],
] as const;
/** What the client says when it is in the game: "2.5". */
const IN_GAME = '080000000000fe000205';

test('the client starts from its page, loads to the end and enters the game', async () => {
  const { page, open, faults } = seen,
    entered = new Promise<void>((done) => {
      page.on('websocket', (link) =>
        link.on('framesent', ({ payload }) => Buffer.from(payload).toString('hex').startsWith(IN_GAME) && done()),
      );
    });
  page.on('response', (r) => r.status() >= 400 && !MISSING.test(r.url()) && faults.push(`${r.status()} ${r.url()}`));
  await open('?username=tester');
  await page.waitForLoadState('networkidle'); // the notice has come
  await page.screenshot({ path: `${PICTURES}start.png` });
  for (const [x, y] of WAY_IN) {
    await page.mouse.click(x, y);
    await page.waitForLoadState('networkidle');
    await page.waitForTimeout(1000);
  }
  await entered;
  expect(faults).toEqual([]);
});
