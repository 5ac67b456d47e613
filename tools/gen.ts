// Writes gen/ from the sources: layouts with typed views, messages, rows, texts.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { messages } from './gen/messages.ts';
import { reddots } from './gen/reddots.ts';
import { tables } from './gen/tables.ts';
import { texts } from './gen/texts.ts';
import { views } from './gen/views.ts';

const HEAD = '// Generated: change the sources, not this file.\n';
const read = (...path: string[]) => readFileSync(join(...path), 'utf8');
const inside = (folder: string, ending: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((f) => f.endsWith(ending))
    .sort()
    .map((f) => read(folder, f));

mkdirSync('gen', { recursive: true });
const write = (name: string, content: string) => writeFileSync(join('gen', name), name.endsWith('.json') ? content : HEAD + content);

const started = performance.now();
const ui = views([...inside('sample/scenes', '.ui'), ...inside('src', '.ui')]); // what a feature says of its scenes counts
write('ui.json', JSON.stringify(ui.layouts));
write('ui.ts', ui.types);
write('first.ts', `export const LoadingView = ${JSON.stringify(ui.layouts.scenes.denglu4)} as const;\n`); // shown before the layout file is there
const files = inside('sample/messages', '.proto'),
  net = messages(files, read('sample/commands.tsv'));
write('messages.json', JSON.stringify(files));
write('net.ts', net.types);
write('tables.ts', tables(read('sample/tables.tsv')));
write('reddots.ts', reddots(read('sample/reddots.tsv')));
write('texts.ts', texts(read('sample/texts.tsv')));
console.log(`generated ${ui.count} scenes and cells, ${net.count} messages in ${Math.round(performance.now() - started)} ms`);
for (const fault of [...ui.faults, ...net.faults]) console.error(fault);
if (ui.faults.length + net.faults.length) process.exitCode = 1;
