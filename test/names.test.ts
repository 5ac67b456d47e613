/*
 * Gives everybody a name of the greatest length, opens all windows with their tabs, and collects
 * each place where such a name is read and each where it ends in an ellipsis. The names must be
 * changed before the login, since the screens show what is told from then on.
 */
import { expect, test } from 'vitest';
import type { Node } from '#kit';
import { crowd } from '#stand/crowd';
import { people } from '#stand/people';
import { Html, Label, Tab } from '../src/engine/controls.ts';
import { fit, widthsOf } from '../src/engine/text.ts';
import { comer, letIn, windows } from './game.ts';
import { enrich } from './rich.ts';
import { sceneOf, seen } from './views.ts';

/**
 * Two of these end each even name, 42 giving 四二; from 100 on the first would be undefined.
 */
const DIGITS = '零一二三四五六七八九';
/** As long as the game allows, every other one in the widest letters; only their ends tell them apart. */
const nameOf = (n: number) => (n % 2 ? `${'W'.repeat(17)}${n + 100}` : `轻舟已过万重山水${DIGITS[Math.floor(n / 10)]}${DIGITS[n % 10]}`);
const isName = (words: string) => /轻舟|WW/.test(words);

/** What a player reads there. */
function read(node: Node) {
  // Rich text is read whole; a label is read as it fits into its width, with the ellipsis that
  // this may bring.
  if (node instanceof Html) return node.content.runs.map(({ text }) => text).join('');
  return node instanceof Label ? fit(node.text, node.width, node.font, widthsOf(node.font)).rows.join('') : '';
}

test('whoever is on a screen can be told from the next, however long their names are', () => {
  for (const [n, one] of crowd().entries()) Object.assign(one, { name: nameOf(n) });
  enrich();
  const client = comer();
  client.player.me.who.name = nameOf(99);
  // The number of the server takes room too: s3. becomes s1234., while s1. stays.
  for (const one of client.player.me.of(people).others) Object.assign(one, { name: one.name.replace(/^s[2-9]\./, 's1234.') });
  letIn(client);
  const named = new Set<string>();
  const cut = new Set<string>();
  for (const [, { view }] of windows(client)) {
    const look = () => {
      for (const node of view ? seen(view) : []) {
        const words = read(node);
        const at = `${sceneOf(node)}.${node.name}`;
        if (isName(words)) named.add(at);
        if (isName(words) && words.endsWith('…')) cut.add(`${at} reads ${words}`);
      }
    };
    look();
    for (const tabs of view ? seen(view).filter((node) => node instanceof Tab) : [])
      for (const n of tabs.items.keys()) {
        tabs.selectedIndex = n;
        client.settle();
        look();
      }
  }
  // Without the count the test would also pass if no name were shown at all.
  expect([[...cut], named.size > 15]).toEqual([[], true]);
});
