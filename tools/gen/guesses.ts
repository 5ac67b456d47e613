// What nobody has told us: names and numbers with the mark `~`, as a page for whoever knows better, and as what the client makes of them.
type Row = readonly string[];
interface Message {
  name: string;
  guessed: boolean;
  commands: { id: string; guessed: boolean }[];
  fields: { name: string; guessed: boolean; words: string }[];
}
const HEAD = `# To be confirmed

The client has to call these by some name or number, and nobody has told which. Whoever knows corrects them in \`sample/\`, takes the mark \`~\` away there, and runs \`npm run gen\`.

`;
const MESSAGE = /((?:^\/\/.*\n)*)^message (\w+) \{(?: \/\/ (~))?.*\n([\s\S]*?)^\}/gm;
const COMMAND = /(~?)(\d+\.\d+ (?:in|out))/g;
const FIELD = /(\w+) = \d+[^;]*;(?: \/\/ (~)? ?(.*))?$/gm;

const read = (file: string): Message[] =>
  [...file.matchAll(MESSAGE)].map(([, above = '', name = '', mark, body = '']) => ({
    name,
    guessed: Boolean(mark),
    commands: [...above.matchAll(COMMAND)].map(([, own, id = '']) => ({ id, guessed: Boolean(own) })),
    fields: [...body.matchAll(FIELD)].map(([, field = '', own, words = '']) => ({ name: field, guessed: Boolean(own), words })),
  }));
const lines = (source: string) => source.split('\n').map((line) => line.split('\t'));
const names = (all: readonly { name: string }[]) => all.map(({ name }) => name);
const bare = (name: string) => name.replace('~', '');

export function guesses(protos: readonly string[], sources: { tables: string; texts: string; globals: string }) {
  const messages = protos.flatMap(read);
  const used = (m: Message) => m.commands.map(({ id }) => id).join(', ');
  const told = (fields: Message['fields']) => fields.map((f) => `\`${f.name}\` ${f.words}`.trim()).join('; ');
  const columns = lines(sources.tables);
  const listed = (source: string) => lines(source).flatMap(([id = '', ...more]) => (id.startsWith('~') ? [[bare(id), ...more]] : []));
  const sections: [title: string, head: Row, rows: Row[]][] = [
    [
      'Messages',
      ['command', 'called here', 'what it brings'],
      messages.flatMap((m) => (m.guessed ? [[used(m), m.name, told(m.fields)]] : [])),
    ],
    [
      'Numbers of commands',
      ['number', 'its message', 'what it brings'],
      messages.flatMap((m) => {
        const own = m.commands.filter(({ guessed }) => guessed);
        return own.length ? [[own.map(({ id }) => id).join(', '), m.name, told(m.fields)]] : [];
      }),
    ],
    [
      'Fields of messages',
      ['message', 'command', 'fields'],
      messages.flatMap((m) => {
        const own = m.fields.filter((f) => f.guessed);
        return own.length ? [[m.name, used(m), told(own)]] : [];
      }),
    ],
    [
      'Tables',
      ['called here', 'its columns'],
      listed(sources.tables).map(([table = '']) => [
        table,
        columns.flatMap(([of = '', , column = '']) => (bare(of) === table ? [bare(column)] : [])).join(', '),
      ]),
    ],
    [
      'Columns of tables',
      ['table', 'column', 'read as'],
      columns.flatMap(([table = '', , column = '', field = '']) => (column.startsWith('~') ? [[bare(table), bare(column), field]] : [])),
    ],
    ['Texts', ['number', 'wording here', 'what for'], listed(sources.texts)],
    ['Global values', ['number', 'value here', 'what for'], listed(sources.globals)],
  ];
  return {
    page: `${HEAD}${sections
      .filter(([, , rows]) => rows.length)
      .map(write)
      .join('\n')}`,
    types: `/** Messages whose names are guesses, each with the fields by which it is known. */
export const nameless: Readonly<Record<string, readonly string[]>> = ${JSON.stringify(
      Object.fromEntries(messages.flatMap((m) => (m.guessed ? [[m.name, names(m.fields.filter((f) => !f.guessed))]] : []))),
    )};
/** Fields whose names are guesses, by their message. */
export const guessedFields: Readonly<Record<string, readonly string[]>> = ${JSON.stringify(
      Object.fromEntries(messages.map((m) => [m.name, names(m.fields.filter((f) => f.guessed))]).filter(([, own]) => own?.length)),
    )};
`,
  };
}
const cells = (row: Row) => `| ${row.map((cell) => cell.replaceAll('|', '\\|')).join(' | ')} |\n`;
const write = ([title, head, rows]: [string, Row, Row[]]) =>
  `## ${title}\n\n${cells(head)}${cells(head.map(() => '---'))}${rows.map((row) => cells(head.map((_, at) => row[at] ?? ''))).join('')}`;
