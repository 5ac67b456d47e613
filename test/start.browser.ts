// A player opens the built page: the way into the game, to a fight and back, and what those read who are not let in.
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse, MISSING, PICTURES } from './browser.ts';

let seen: Awaited<ReturnType<typeof browse>>;
beforeAll(async () => {
  seen = await browse(undefined, 0.25); // few pixels: there is no graphics card
  await seen.page.addInitScript(() => {
    for (const name of ['toSorted', 'toReversed', 'with']) Reflect.deleteProperty(Array.prototype, name); // as in browsers of some years ago
    Reflect.deleteProperty(AbortSignal, 'timeout');
  });
  seen.page.on('response', (r) => r.status() >= 400 && !MISSING.test(r.url()) && seen.faults.push(`${r.status()} ${r.url()}`));
});
afterAll(() => seen?.close());

async function start(account: string) {
  await seen.open(`?username=${account}&sign=SECRET`);
  await seen.tap('cAgree');
  await seen.tap('btnEnterGame');
}

test('a player names his role and enters the game; coming back takes one tap', async () => {
  const { page, tap, shown, faults } = seen;
  const log: string[] = [];
  const signed = new Set<unknown>();
  page.on('console', (line) => log.push(line.text()));
  page.on('request', (ask) => log.push(ask.headers().referer ?? ''));
  page.on('websocket', (link) => link.on('framesent', ({ payload }) => payload.includes('SECRET') && signed.add(link)));
  await start('newcomer');
  const skip = await shown('btnSkip');
  const skipping = setInterval(() => page.mouse.click(...skip), 500); // pictures, a fight, and pictures again
  await shown('inputName');
  clearInterval(skipping);
  await tap('inputName');
  await page.keyboard.insertText('赵子龙');
  await page.screenshot({ path: `${PICTURES}start.png` });
  await tap('创建角色');
  await shown('btnBag');

  await page.reload();
  await tap('btnEnterGame');
  await shown('赵子龙');
  expect([faults, signed.size]).toEqual([[], 2]);
  expect([...log, page.url(), await page.evaluate(() => JSON.stringify(localStorage))].join()).not.toMatch(/SECRET|LBERROR/);
});

test('his first lesson is a fight, from which he comes home', async () => {
  const { tap, shown } = seen;
  await tap('boxWords');
  await shown('guideFinger'); // who is quicker than the lesson gets it again
  for (const step of ['btnAutoHuting', 'btnChlg', 'btnSkip', '确定']) await tap(step);
  await shown('guideMask');
  await tap('boxHuntTreasure');
  await shown('guideFinger');
  await tap('btnHome');
  await shown('等级提升');
  expect(seen.faults).toEqual([]);
}, 120_000);

test('who finds the server full reads that, and begins anew', async () => {
  await start('full');
  await seen.shown('服务器已满');
  await Promise.all([seen.page.waitForEvent('load'), seen.tap('btnConfirm')]);
  await seen.shown('labSelectOthers');
  expect(seen.faults).toEqual([]);
});
