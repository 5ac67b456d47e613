// What all browser tests share: the built pages under a strict content policy, and one browser.
import { chromium } from 'playwright-core';
import type { TestProject } from 'vitest/node';
import { serveBuilt } from '../tools/built.ts';
import { findChromium } from '../tools/chromium.mjs';

/** Scripts and styles come from files only, and none makes others. */
const policy = (servers: string) => `default-src 'self' ${servers} data: blob: ws:; script-src 'self'; style-src 'self' 'unsafe-inline'`;
const ARGS = [
  '--enable-unsafe-swiftshader',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
];
declare module 'vitest' {
  interface ProvidedContext {
    address: string;
    browser: string;
  }
}

export default async function serve({ provide }: TestProject) {
  const [served, browser] = await Promise.all([
    serveBuilt(policy),
    chromium.launchServer({ executablePath: findChromium() ?? '', args: ARGS }),
  ]);
  provide('address', served.address);
  provide('browser', browser.wsEndpoint());
  return async () => {
    await browser.close();
    await served.close();
  };
}
