// A page of the project in a real browser.
import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { inject } from 'vitest';

/** Files that the tests do without: they would come at any time, and never stand still. */
export const MISSING = /\/res\/(icon|ui|effect)\//;
export const PICTURES = new URL('./pictures/', import.meta.url).pathname;

export async function browse(viewport = { width: 750, height: 1334 }, deviceScaleFactor = 0.5) {
  mkdirSync(PICTURES, { recursive: true });
  const browser = await chromium.connect(inject('browser')),
    page = await browser.newPage({ viewport, deviceScaleFactor }),
    faults: string[] = [];
  page.on('pageerror', (e) => faults.push(String(e.stack)));
  await page.route(MISSING, (route) => route.fulfill({ status: 404 }));
  return {
    page,
    /** What went wrong in the page. */
    faults,
    async open(path: string) {
      await page.goto(inject('address') + path);
      await page.waitForFunction(() => document.body.classList.contains('ready'));
    },
    /** A mark of the picture, once it stands still. */
    async still(name: string) {
      for (let last = ''; ; await page.waitForTimeout(100)) {
        const picture = await page.screenshot({ path: `${PICTURES}${name}.png` }),
          now = createHash('sha1').update(picture).digest('hex');
        if (now === last) return now;
        last = now;
      }
    },
    close: () => browser.close(),
  };
}
