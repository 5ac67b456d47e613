// What is delivered, and what is not.
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const assets = readdirSync('dist/assets').map((name) => readFileSync(`dist/assets/${name}`, 'utf8'));

test('no page for players has the tools of testers: free purchases, sign-in without a password', () => {
  const named = assets.flatMap((text) => text.match(/PayCallback|getBalance|loginParam|getParam\.php|register\.php/g) ?? []);
  expect([named, assets.some((text) => text.includes('serverlist.php'))]).toEqual([[], true]);
});
