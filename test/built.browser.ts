// What is delivered, and what is not.
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

test('no page for players has the tools of testers: free purchases, sign-in without a password', () => {
  const assets = readdirSync('dist/assets').map((name) => readFileSync(`dist/assets/${name}`, 'utf8'));
  // A text without a match gives null, which counts here as no names.
  const named = assets.flatMap((text) => text.match(/PayCallback|getBalance|loginParam|getParam\.php|register\.php/g) ?? []);
  // The address of the server list has to be found, which shows that the search did read the
  // game's code.
  expect([named, assets.some((text) => text.includes('serverlist.php'))]).toEqual([[], true]);
});

test('the libraries that travel along bring their licences', () => {
  // The first word of each second-level heading counts as a library, and further ones may be
  // listed.
  const libraries = [...readFileSync('dist/licenses.md', 'utf8').matchAll(/^## (\S+)/gm)].map(([, name]) => name);
  expect(libraries).toEqual(expect.arrayContaining(['fflate', 'pixi.js']));
});
