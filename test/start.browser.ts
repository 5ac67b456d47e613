// A player opens the page: everything loads, and nothing is missing.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse, PICTURES } from './browser.ts';

let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse();
});
afterAll(() => seen?.close());

test('the client starts from its page and loads to the end', async () => {
  const { page, open, faults } = seen;
  page.on('response', (r) => r.status() >= 400 && faults.push(`${r.status()} ${r.url()}`));
  await open('?username=tester');
  await page.screenshot({ path: `${PICTURES}start.png` });
  expect(faults).toEqual([]);
});
