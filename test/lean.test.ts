// A host's own message files need not have all that the client reads: what is not there was never sent.
import { expect, onTestFinished, test } from 'vitest';
import { Codec } from '../src/net/codec.ts';
import { net } from '../src/net/net.ts';
import { campaign } from './campaign.ts';
import { comer, letIn, windows } from './game.ts';
import { json } from './join.ts';

const files = json('messages') as string[];
/** The client reads by message files without such fields; the server, which is there already, keeps its own. */
function without(fields: RegExp) {
  const { codec } = net;
  onTestFinished(() => void (net.codec = codec));
  net.codec = new Codec(files.map((file) => file.replace(fields, '')));
}

test('with message files that know no lists the player comes in, and all windows open', () => {
  const client = comer();
  without(/^ *repeated .*$/gm);
  letIn(client);
  expect([...windows(client)].length).toBeGreaterThan(200);
}, 300_000);

test('a fight is shown to its end where the messages have none of its optional fields', () => {
  const b = campaign();
  without(/^.*\/\/ optional: .*$/gm);
  b.tap(b.hud.ui.btnChlg);
  b.run(1000);
  expect([b.field.isOpen, b.field.m_Fighting]).toEqual([true, true]);
  b.run(300_000, 100);
  expect(b.field.m_Fighting).toBe(false);
});
