// What the host knows under another name than the client, or not at all.
import { guessedFields, nameless } from '#gen/guesses';
import { commands } from '#gen/net';
import * as rowClasses from '#gen/tables';
import { texts } from '#gen/texts';
import type { ProtoFiles } from '../../net/proto.ts';
import { tables } from '../../tables/TableParser.ts';
import { logger } from '../../utils/log/Logger.ts';

/** A message whose name is a guess is told by its fields, if the host's messages that have them all write them alike. */
export function findMessages(files: ProtoFiles) {
  const lost = Object.entries(nameless).filter(([message]) => !files.has(message));
  if (!lost.length) return;
  const known = [...files.names()]
    .map((name) => ({ name, fields: new Map(files.fields(name).map((f) => [f.name, f])) }))
    .sort((a, b) => a.fields.size - b.fields.size); // what else it brings nobody reads
  for (const [message, needed] of lost) {
    const found = known.filter(({ fields }) => needed.every((field) => fields.has(field)));
    const ways = new Set(found.map(({ fields }) => JSON.stringify(needed.map((field) => fields.get(field)))));
    const [first] = found;
    if (first && ways.size === 1) files.rename(first.name, message);
  }
}

/** Says in one line for each kind what the client needs and the host lacks. */
export function tellLacks(files: ProtoFiles) {
  const messages = new Set([...Object.values(commands.in), ...Object.values(commands.out)].filter(Boolean));
  const classes = Object.values(rowClasses);
  const known = new Set(tables.get(rowClasses.TblString.table)?.keys());
  const lacks = {
    messages: [...messages].filter((message) => !files.has(message)),
    fields: Object.entries(guessedFields).flatMap(([message, own]) => {
      const there = files.has(message) ? files.fields(message).map(({ name }) => name) : own;
      return own.filter((field) => !there.includes(field)).map((field) => `${message}.${field}`);
    }),
    tables: classes.map(({ table }) => table).filter((table) => !tables.has(table)),
    columns: classes.flatMap(({ table, fields }) => {
      const there = tables.get(table)?.columns;
      const needed = new Set(Object.values(fields).map(({ column }) => column));
      return there ? [...needed].filter((column) => !there.includes(column)).map((column) => `${table}.${column}`) : [];
    }),
    texts: known.size ? Object.values(texts).filter((id) => !known.has(String(id))) : [],
  };
  for (const [kind, names] of Object.entries(lacks)) if (names.length) logger.error(`The host lacks these ${kind}: ${names.join(', ')}`);
}
