// What happens to a page on a phone leaves a working, sharp screen.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse } from './browser.ts';

const PHONE = { width: 390, height: 844 };
let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse(PHONE, 2);
  await seen.open('gallery/?play=bag');
});
afterAll(() => seen?.close());

test('the graphics card forgets everything, the page sleeps, goes to another display and back', async () => {
  const { page, still, faults } = seen,
    devtools = await page.context().newCDPSession(page),
    display = (deviceScaleFactor: number) =>
      devtools.send('Emulation.setDeviceMetricsOverride', { ...PHONE, deviceScaleFactor, mobile: true });
  const opened = await still('life');

  await page.evaluate(async () => {
    const lost = document.querySelector('canvas')?.getContext('webgl2')?.getExtension('WEBGL_lose_context');
    const wait = () => new Promise((done) => setTimeout(done, 50));
    lost?.loseContext();
    await wait();
    lost?.restoreContext();
    await wait();
  });
  expect(await still('life-restored')).toBe(opened);

  await devtools.send('Page.setWebLifecycleState', { state: 'frozen' });
  await devtools.send('Page.setWebLifecycleState', { state: 'active' });
  await display(3);
  await page.waitForFunction(() => document.querySelector('canvas')?.width === 1170);
  await display(2);
  await page.waitForFunction(() => document.querySelector('canvas')?.width === 780);
  expect(await still('life-back')).toBe(opened);

  await page.mouse.click(195, 72);
  expect(await still('life-tapped')).not.toBe(opened);
  expect(faults).toEqual([]);
});
