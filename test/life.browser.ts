// What happens to a page on a phone leaves a working, sharp screen.
import { createCanvas, loadImage } from '@napi-rs/canvas';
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

test("the resource host's picture takes the place of the drawn one; a missing one leaves it there, and one line", async () => {
  const { page, open } = seen,
    green = createCanvas(8, 8),
    lines: string[] = [],
    brush = green.getContext('2d');
  brush.fillStyle = '#00ff00';
  brush.fillRect(0, 0, 8, 8);
  page.on('console', (line) => line.type() === 'warning' && lines.push(decodeURIComponent(line.text())));
  await page.route(`**/res/icon/${encodeURIComponent('招募令')}.png`, (route) => route.fulfill({ body: green.toBuffer('image/png') }));
  await open('gallery/?play=bag');
  /** The colours in the middle of the first two cells. */
  const colours = async () => {
    const picture = await loadImage(await page.screenshot()),
      canvas = createCanvas(780, 1688),
      look = canvas.getContext('2d');
    look.drawImage(picture, 0, 0);
    return [107, 249].map((x) => [...look.getImageData(x, 340, 1, 1).data].join());
  };
  await expect.poll(colours, { timeout: 10_000 }).toEqual([expect.not.stringMatching('^0,255,0'), '0,255,0,255']);
  expect(lines.filter((line) => line.includes('回春丹'))).toHaveLength(1);
});
