// What happens to a page on a phone leaves a working, sharp screen.
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse } from './browser.ts';

/** Half as large as a real one: fewer pixels are drawn sooner. */
const PHONE = { width: 195, height: 422 };
/**
 * One browser serves both tests; the second opens the page again, so it does not depend on the
 * state the first leaves.
 */
let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse(PHONE, 2);
  await seen.open('gallery/?play=bag');
});
// It is still undefined if the browser did not start.
afterAll(() => seen?.close());

test('the graphics card forgets everything, the page sleeps, goes to another display and back', async () => {
  const { page, still, faults } = seen;
  const devtools = await page.context().newCDPSession(page);
  const display = (deviceScaleFactor: number) =>
    devtools.send('Emulation.setDeviceMetricsOverride', { ...PHONE, deviceScaleFactor, mobile: true });
  const opened = await still('life');

  await page.evaluate(async () => {
    // The extension has to be fetched before the loss, since a lost context hands out none.
    const lost = document.querySelector('canvas')?.getContext('webgl2')?.getExtension('WEBGL_lose_context');
    const wait = () => new Promise((done) => setTimeout(done, 50));
    lost?.loseContext();
    // The page hears of the loss by an event that comes later, and only after it was handled can
    // the context be restored.
    await wait();
    lost?.restoreContext();
    await wait();
  });
  expect(await still('life-restored')).toBe(opened);

  await devtools.send('Page.setWebLifecycleState', { state: 'frozen' });
  await devtools.send('Page.setWebLifecycleState', { state: 'active' });
  await display(3);
  // The canvas follows the display with a delay: 195 × 3 = 585, and 195 × 2 = 390 on the way back.
  // Without this wait the page might not notice the other display at all.
  await page.waitForFunction(() => document.querySelector('canvas')?.width === 585);
  await display(2);
  await page.waitForFunction(() => document.querySelector('canvas')?.width === 390);
  expect(await still('life-back')).toBe(opened);

  await seen.tap('碎片');
  // A picture that changes on a tap shows that the equal ones before did not come from a screen
  // that had stopped.
  expect(await still('life-tapped')).not.toBe(opened);
  expect(faults).toEqual([]);
});

/** A compressed picture of four by four equal pixels. */
function compressed(red: number, green: number, blue: number) {
  const file = Buffer.alloc(84);
  file.set([0xab, 0x4b, 0x54, 0x58, 0x20, 0x31, 0x31, 0xbb]);
  for (const [at, word] of Object.entries({ 28: 0x93b0, 36: 4, 40: 4, 64: 16 })) file.writeUInt32LE(word, Number(at));
  file.writeUInt32LE(0xfffffdfc, 68);
  file.writeUInt32LE(0xffffffff, 72);
  // Times 257 spreads a byte over 16 bits exactly: 0 stays 0 and 255 becomes 65535. The fourth
  // part is written at 82 and so fills the last two of the 84 bytes.
  [red, green, blue, 255].forEach((part, i) => file.writeUInt16LE(part * 257, 76 + 2 * i));
  return file;
}
function plain(colour: string) {
  const canvas = createCanvas(8, 8);
  const brush = canvas.getContext('2d');
  brush.fillStyle = colour;
  brush.fillRect(0, 0, 8, 8);
  return canvas.toBuffer('image/png');
}

test("the resource host's pictures take the place of drawn ones; a missing one leaves it there, and one line", async () => {
  const { page, open } = seen;
  const lines: string[] = [];
  const asked: string[] = [];
  page.on('console', (line) => line.type() === 'warning' && lines.push(line.text()));
  // Set before the page opens, or its first requests would go past it.
  await page.route('**/res/icon/*', (route) => {
    const url = decodeURI(new URL(route.request().url()).pathname);
    if (!asked.includes(url)) asked.push(url);
    const answers = [{ status: 404 }, { body: plain('#00ff00') }, { body: compressed(0, 0, 255) }];
    // The answer depends on the order in which paths were first asked for, and a path asked for
    // again gets the same one. The first gets 404, the second green, the third blue, and the
    // fourth 404 again, as 3 % 3 is 0.
    return route.fulfill(answers[asked.indexOf(url) % answers.length]);
  });
  await open('gallery/?play=bag');
  /** The colours in the middle of the first cells. */
  const colours = async () => {
    const picture = await loadImage(await page.screenshot());
    const look = createCanvas(picture.width, picture.height).getContext('2d');
    const dot = picture.width / 750;
    look.drawImage(picture, 0, 0);
    return Array.from({ length: 15 }, (_, i) => {
      // The layout is 750 wide. Cell 7 is in column 2 of row 1, at 103 + 272 = 375 and 329 + 148 =
      // 477; `dot` takes that to pixels of the screenshot.
      const [x, y] = [103 + 136 * (i % 5), 329 + 148 * Math.floor(i / 5)];
      return look.getImageData(x * dot, y * dot, 1, 1).data.join();
    });
  };
  // Pictures arrive in their own time, so the screen is looked at until it has a green cell, a
  // blue one, and one with some red in it, which neither answer could have painted.
  await expect
    .poll(colours, { timeout: 20_000 })
    .toEqual(expect.arrayContaining(['0,255,0,255', '0,0,255,255', expect.not.stringMatching(/^0,/)]));
  expect(lines.filter((line) => line.includes(asked[0] ?? ''))).toHaveLength(1);
});
