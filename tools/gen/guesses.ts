// What nobody has told us: names and numbers with the mark `~`, as a page for whoever knows better, and as what the client makes of them.
type Row = readonly string[];
interface Message {
  name: string;
  guessed: boolean;
  commands: { id: string; guessed: boolean }[];
  fields: { name: string; type: string; guessed: boolean; words: string }[];
}
const HEAD = `# To be confirmed

The client has to call these by some name or number, and nobody has told which. Whoever knows corrects them in \`sample/\` or where the list says, takes the mark \`~\` away there, and runs \`npm run gen\`.

`;
/**
 * Takes the comment lines directly above a message, its name, the mark after the brace, and the
 * body up to the first `}` at the start of a line. An indented brace doesn't end it.
 */
const MESSAGE = /((?:^\/\/.*\n)*)^message (\w+) \{(?: \/\/ (~))?.*\n([\s\S]*?)^\}/gm;
/**
 * In the comment above a message, `~1.13 out` is a guessed number and `1.13 out` a known one.
 */
const COMMAND = /(~?)(\d+\.\d+ (?:in|out))/g;
/**
 * `repeated int32 ids = 3; // ~ what they name` gives the type `repeated int32`, the name `ids`,
 * the mark, and the words after it. Without the mark, the whole comment becomes the words.
 */
const FIELD = /^ *(\S.*?) (\w+) = \d+[^;]*;(?: \/\/ (~)? ?(.*))?$/gm;

const read = (file: string): Message[] =>
  [...file.matchAll(MESSAGE)].map(([, above = '', name = '', mark, body = '']) => ({
    name,
    guessed: Boolean(mark),
    commands: [...above.matchAll(COMMAND)].map(([, own, id = '']) => ({ id, guessed: Boolean(own) })),
    fields: [...body.matchAll(FIELD)].map(([, type = '', field = '', own, words = '']) => ({
      name: field,
      type,
      guessed: Boolean(own),
      words,
    })),
  }));
/**
 * A line break at the end of a file leaves a last row with one empty cell, hence the defaults
 * wherever rows are taken apart.
 */
const lines = (source: string) => source.split('\n').map((line) => line.split('\t'));
const bare = (name: string) => name.replace('~', '');

/** `code`: the client's own files by their paths. */
export function guesses(
  protos: readonly string[],
  sources: { tables: string; texts: string; globals: string },
  code: ReadonlyMap<string, string>,
) {
  const messages = protos.flatMap(read);
  /** The fields that hold a message of that name. */
  const within = (type: string) =>
    messages.flatMap((m) => m.fields.filter((f) => f.type.split(' ').at(-1) === type).map((f) => [m.name, f.name] as const));
  /** What values of a type have in common: whole numbers of all sizes travel alike, and truth values with them; messages tell the fields that are known. */
  const sortOf = (type: string) => {
    // Reversed, the type's own name comes first and `repeated`, if present, second. `repeated
    // uint32` becomes `numbers`, `bool` becomes `number`, and a repeated message with the known
    // fields `id` and `num` becomes `messages id num`.
    const [one = '', many] = type.split(' ').reverse();
    // Undefined for a plain type, but an empty list for a message whose fields are all guesses,
    // which still counts as a message below.
    const parts = messages.find((m) => m.name === one)?.fields.filter((f) => !f.guessed);
    const sort = parts ? 'message' : one.replace(/^u?int\d+$|^bool$/, 'number');
    return [many ? `${sort}s` : sort, ...(parts ?? []).map((f) => f.name)].join(' ');
  };
  const sorts = (fields: Message['fields']) => Object.fromEntries(fields.map((f) => [f.name, sortOf(f.type)]));
  // A message without a command is described by the fields that hold it, as `within stList.items`;
  // the empty string of the join lets `||` go on to that.
  const used = (m: Message) =>
    m.commands.map(({ id }) => id).join(', ') ||
    `within ${within(m.name)
      .map((place) => place.join('.'))
      .join(', ')}`;
  const told = (fields: Message['fields']) => fields.map((f) => `\`${f.name}\` ${f.words}`.trim()).join('; ');
  // In a row of the tables' source the first cell is the table, the third the column, the fourth
  // what it is read as, and the fifth its kind. The mark can stand before the table, the column or
  // the kind, and each leads to a section of its own.
  const columns = lines(sources.tables);
  // Keeps the rows whose first cell has the mark, and takes it off there; the other cells stay as
  // they are.
  const listed = (source: string) => lines(source).flatMap(([id = '', ...more]) => (id.startsWith('~') ? [[bare(id), ...more]] : []));
  // Rows may have more cells than their head, as `write` cuts them to its length. Sections without
  // rows are left off the page.
  const sections: [title: string, head: Row, rows: Row[]][] = [
    [
      'Messages',
      ['command', 'called here', 'its fields, as far as they are known'],
      messages.flatMap((m) => (m.guessed && m.commands.length ? [[used(m), m.name, told(m.fields.filter((f) => !f.guessed))]] : [])),
    ],
    [
      'Numbers of commands',
      ['number', 'its message', 'what that brings'],
      messages.flatMap((m) => {
        const own = m.commands.filter(({ guessed }) => guessed);
        return own.length ? [[own.map(({ id }) => id).join(', '), m.name, told(m.fields)]] : [];
      }),
    ],
    [
      'Fields of messages',
      ['message', 'command', 'fields, as called here'],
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
        [...new Set(columns.flatMap(([of = '', , column = '']) => (bare(of) === table ? [bare(column)] : [])))].join(', '),
      ]),
    ],
    [
      'Columns of tables',
      ['table', 'column', 'read as'],
      columns.flatMap(([table = '', , column = '', field = '']) => (column.startsWith('~') ? [[bare(table), bare(column), field]] : [])),
    ],
    [
      'Folders of pictures',
      ['table', 'column', 'folder'],
      columns.flatMap(([table = '', , column = '', , kind = '']) =>
        kind.startsWith('~') ? [[bare(table), bare(column), kind.replace(/.*:/, '')]] : [],
      ),
    ],
    ['Texts', ['number', 'wording here', 'what for'], listed(sources.texts)],
    [
      'Requests and files',
      ['where it stands', 'what is taken for granted'],
      [...code].flatMap(([path, text]) => [...text.matchAll(/\/\/ ~ (.*)/g)].map(([, words = '']) => [path, words])),
    ],
    ['Global values', ['number', 'called here', 'what for'], listed(sources.globals)],
  ];
  // Page and types come from the same parsed messages, so a mark taken away in the sources
  // vanishes from both at the next run. JSON.stringify drops an undefined `within`, which is why
  // the property is optional in `Guess`.
  return {
    page: `${HEAD}${sections
      .filter(([, , rows]) => rows.length)
      .map(write)
      .join('\n')}`,
    types: `/** A message with names that are guesses. */
export interface Guess {
  /** Its own name is one. */
  nameless: boolean;
  /** The message and field that hold it, where no command brings it. */
  within?: readonly [message: string, field: string];
  /** Its fields, each with the sort of its value, and for a message with the fields that this has. */
  known: Readonly<Record<string, string>>;
  /** Fields whose names are guesses. */
  guessed: Readonly<Record<string, string>>;
}
export const guesses: Readonly<Record<string, Guess>> = ${JSON.stringify(
      Object.fromEntries(
        messages
          .filter((m) => m.guessed || m.fields.some((f) => f.guessed))
          .sort((a, b) => Number(!a.commands.length) - Number(!b.commands.length)) // what holds others comes first
          .map((m) => [
            m.name,
            {
              nameless: m.guessed,
              within: m.commands.length ? undefined : within(m.name)[0],
              known: sorts(m.fields.filter((f) => !f.guessed)),
              guessed: sorts(m.fields.filter((f) => f.guessed)),
            },
          ]),
      ),
    )};
/** Tables whose names are guesses. */
export const guessedTables: readonly string[] = ${JSON.stringify(listed(sources.tables).map(([table]) => table))};
`,
  };
}
/**
 * A bar within a cell would start a new column in Markdown, so it is escaped.
 */
const cells = (row: Row) => `| ${row.map((cell) => cell.replaceAll('|', '\\|')).join(' | ')} |\n`;
/**
 * Runs over the head and not the row: cells beyond the head are dropped, and missing ones are
 * filled with empty text, so the columns stay in line.
 */
const write = ([title, head, rows]: [string, Row, Row[]]) =>
  `## ${title}\n\n${cells(head)}${cells(head.map(() => '---'))}${rows.map((row) => cells(head.map((_, at) => row[at] ?? ''))).join('')}`;
