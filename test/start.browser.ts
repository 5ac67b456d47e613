// A player opens the page: everything loads, and nothing is missing.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse, PICTURES } from './browser.ts';

let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse();
});
afterAll(() => seen?.close());

/** What the client says when it is in the game: "2.5". */
const IN_GAME = '080000000000fe000205';

test('the client starts from its page, loads to the end and enters the game', async () => {
  const { page, open, faults } = seen,
    entered = new Promise<void>((done) => {
      page.on('websocket', (link) =>
        link.on('framesent', ({ payload }) => Buffer.from(payload).toString('hex').startsWith(IN_GAME) && done()),
      );
    });
  page.on('response', (r) => r.status() >= 400 && faults.push(`${r.status()} ${r.url()}`));
  await open('?username=tester');
  await page.screenshot({ path: `${PICTURES}start.png` });
  await entered;
  expect(faults).toEqual([]);
});
