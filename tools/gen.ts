// Writes gen/ from the sources: layouts with typed views, messages, rows, texts.
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { globals } from './gen/globals.ts';
import { guesses } from './gen/guesses.ts';
import { messages } from './gen/messages.ts';
import { reddots } from './gen/reddots.ts';
import { slots } from './gen/slots.ts';
import { tables } from './gen/tables.ts';
import { texts } from './gen/texts.ts';
import { views } from './gen/views.ts';

const HEAD = '// Generated: change the sources, not this file.\n';
const read = (...path: string[]) => readFileSync(join(...path), 'utf8');
const files = (folder: string, ending: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((f) => f.endsWith(ending))
    .sort()
    .map((f) => [join(folder, f), read(folder, f)] as const);
const inside = (folder: string, ending: string) => files(folder, ending).map(([, text]) => text);

mkdirSync('gen', { recursive: true });
const write = (name: string, content: string) => writeFileSync(join('gen', name), name.endsWith('.json') ? content : HEAD + content);

const started = performance.now();
/** Layouts take most of the time, and few sources change between two runs. */
const KEPT = 'gen/kept.json';
const digest = (text: string) => createHash('sha1').update(text).digest('hex');
const rules = digest([...inside('tools/scenes', '.ts'), read('tools/gen/views.ts')].join());
/** The layouts of the last run; none where another run, as that of the page's server, has written one of the two files meanwhile. */
function lastRun() {
  if (!existsSync(KEPT)) return undefined;
  const { known, of } = JSON.parse(read(KEPT));
  const layouts = read('gen/ui.json');
  return digest(layouts) === of ? { layouts: JSON.parse(layouts), known } : undefined;
}
const kept = lastRun();
const ui = views(inside('src', '.ui'), kept, rules);
const { layouts, known } = ui;
rmSync(KEPT, { force: true });
/** What is shown before the layout file is there: the loading screen, the login, and the boxes that both open. */
const FIRST = ['src/logic/startor/loading.ui', 'src/features/start/login/login.ui', 'src/render/dialogs/boxes.ui'];
const early = new Set(FIRST.flatMap((file) => read(file).match(/^\w+/gm)));
const pick = <T>(all: Record<string, T>) =>
  Object.fromEntries(Object.entries(all).filter(([key]) => early.has(key.split(/[/~]/, 1)[0] ?? '')));
const first = { scenes: pick(layouts.scenes), cells: pick(layouts.cells) };
const written = JSON.stringify(layouts);
write('ui.json', written);
write('ui.ts', ui.types);
if (!ui.faults.length) write('kept.json', JSON.stringify({ known, of: digest(written) })); // faults are told each time
write(
  'first.ts',
  `import type { layouts } from '../src/engine/layout.ts';\nexport const first: typeof layouts = ${JSON.stringify(first)};\n`,
);
const protos = inside('sample/messages', '.proto');
const own = new Map(files('src', '.ts').filter(([path]) => !/\.(test|stand)\.ts$/.test(path)));
const net = messages(protos, read('sample/commands.tsv'), own.values());
write('messages.json', JSON.stringify(protos));
write('net.ts', net.types);
write('requests.ts', net.requests);
const sources = { tables: read('sample/tables.tsv'), texts: read('sample/texts.tsv'), globals: read('sample/globals.tsv') };
const open = guesses(protos, sources, own);
write('guesses.ts', open.types);
writeFileSync('gen/guesses.md', open.page);
write('tables.ts', tables(sources.tables));
write('reddots.ts', reddots(read('sample/reddots.tsv')));
const { ids, wording } = texts(sources.texts);
write('texts.ts', ids);
write('wording.ts', wording);
write('slots.ts', slots(own));
write('globals.ts', globals(sources.globals));
console.log(`generated ${ui.count} scenes and cells, ${net.count} messages in ${Math.round(performance.now() - started)} ms`);
/** What scenes name, and no line of a list begins with. */
function lacks(list: string, name: RegExp) {
  const known = new Set([...read('sample', list).matchAll(/^~?(\w+)/gm)].map(([, first]) => first));
  const named = new Set([...written.matchAll(name)].map(([, one]) => one));
  return [...named].flatMap((one) => (known.has(one) ? [] : `a scene names ${one}, which sample/${list} lacks`));
}
const faults = [...ui.faults, ...net.faults, ...lacks('reddots.tsv', /"red":"(\w+)"/g), ...lacks('texts.tsv', /"help":(\d+)/g)];
for (const fault of faults) console.error(fault);
if (faults.length) process.exitCode = 1;
