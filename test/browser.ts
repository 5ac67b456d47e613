// A real browser on the pages of the project, under a strict content policy.
import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { findChromium } from '../tools/chromium.mjs';

export const PICTURES = new URL('./pictures/', import.meta.url).pathname;
/** Scripts come from files only, and none makes others. The server for development puts its styles into the page. */
const POLICY = "default-src 'self' data: blob: ws:; script-src 'self'; style-src 'self' 'unsafe-inline'";
const ARGS = [
  '--enable-unsafe-swiftshader',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
];

export async function browse(viewport = { width: 750, height: 1334 }, deviceScaleFactor = 1) {
  mkdirSync(PICTURES, { recursive: true });
  const server = await createServer({
    server: { host: '127.0.0.1', port: 0, headers: { 'content-security-policy': POLICY } },
    logLevel: 'error',
  });
  await server.listen();
  const browser = await chromium.launch({ executablePath: findChromium() ?? '', args: ARGS }),
    page = await browser.newPage({ viewport, deviceScaleFactor }),
    faults: string[] = [];
  page.on('pageerror', (e) => faults.push(String(e.stack)));
  await page.route('**/res/icon/*', (route) => route.fulfill({ status: 404 })); // they would come at any time
  return {
    page,
    /** What went wrong in the page. */
    faults,
    async open(path: string) {
      await page.goto(`${server.resolvedUrls?.local[0]}${path}`);
      await page.waitForFunction(() => document.body.classList.contains('ready'));
    },
    /** The picture once it stands still. */
    async still(name: string) {
      for (let last = ''; ; await page.waitForTimeout(100)) {
        const now = (await page.screenshot({ path: `${PICTURES}${name}.png` })).toString('base64');
        if (now === last) return now;
        last = now;
      }
    },
    async close() {
      await browser.close();
      await server.close();
    },
  };
}
