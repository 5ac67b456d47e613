/*
 * Compares the code examples in two documents with the sources, line by line, so that an example
 * goes stale visibly.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const FEATURES = 'src/features';
/**
 * Indents and trailing comments do not count, so an example may explain a line in its own words.
 */
const linesOf = (text: string) => text.split('\n').map((line) => line.replace(/ {2,}\/\/.*/, '').trim());

test('what the documents show of a feature stands in its code', () => {
  const folders = new Map<string, Set<string>>();
  for (const file of readdirSync(FEATURES, { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.ts'))) {
    // The first two parts of the path name the feature: home/city/index.ts belongs to home/city.
    const folder = file.split(/[\\/]/, 2).join('/');
    const known = folders.get(folder) ?? new Set();
    for (const line of linesOf(readFileSync(`${FEATURES}/${file}`, 'utf8'))) known.add(line);
    folders.set(folder, known);
  }
  const examples = [`${FEATURES}/README.md`, 'stand/README.md'].flatMap((file) =>
    [...readFileSync(file, 'utf8').matchAll(/```ts\n(.*?)```/gs)].map(([, code = '']) => linesOf(code).filter((line) => line !== '…')),
  );
  const stale = examples.map((lines) => {
    const left = [...folders.values()].map((known) => lines.filter((line) => !known.has(line)));
    // The folder that lacks the fewest lines is taken as the one meant. All lines of an example
    // must stand in one folder, in whatever order.
    return left.sort((a, b) => a.length - b.length)[0];
  });
  expect(stale).toEqual(examples.map(() => []));
});
