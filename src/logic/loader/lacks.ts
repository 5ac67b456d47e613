// What the host knows under another name than the client, or not at all.
import { globals } from '#gen/globals';
import { type Guess, guessedTables, guesses } from '#gen/guesses';
import { commands, optional, promised, names as secondNames } from '#gen/net';
import * as rowClasses from '#gen/tables';
import { texts } from '#gen/texts';
import type { FieldOf, ProtoFiles } from '../../net/proto.ts';
import type { Kind } from '../../tables/kinds.ts';
import { tables } from '../../tables/TableParser.ts';
import { by } from '../../utils/by.ts';
import { logger } from '../../utils/log/Logger.ts';

/** Finds messages and fields whose names are guesses, where what is known of them leaves no doubt. */
export function findNames(files: ProtoFiles) {
  const found: string[] = [];
  for (const [message, guess] of Object.entries(guesses)) {
    const name = placeOf(message, guess, files) ?? byFields(guess, files);
    if (!name) continue;
    files.copy(name, message); // whoever else reads the same message finds its own names
    if (guess.within) files.changeField(...guess.within, { type: message });
    found.push(...findFields(message, guess, files));
    if (name !== message) found.push(`${name} is ${message}`);
  }
  if (found.length) logger.info(`Known by what they bring: ${found.join(', ')}`);
}
const knownIn = (name: string, { known }: Guess, files: ProtoFiles) =>
  files.fields(name).filter((field) => isOf(known[field.name], field, files));
const fits = (name: string, guess: Guess, files: ProtoFiles) => knownIn(name, guess, files).length === Object.keys(guess.known).length;

/** Its own name holds unless that was a guess and what is known of it is not there; a part of another message is where that has it. */
function placeOf(message: string, guess: Guess, files: ProtoFiles) {
  const [holder, place] = guess.within ?? [];
  if (holder) return files.has(holder) ? files.fields(holder).find(({ name, type }) => name === place && files.has(type))?.type : undefined;
  return files.has(message) && (!guess.nameless || fits(message, guess, files)) ? message : undefined;
}
/** The message with all that is known, if all that have it write it alike; else if those do that are no part of others. */
function byFields(guess: Guess, files: ProtoFiles) {
  if (!guess.nameless || (!Object.keys(guess.known).length && Object.keys(guess.guessed).length)) return undefined;
  const fitting = [...files.names()].filter((name) => fits(name, guess, files));
  const alike = (names: readonly string[]) =>
    new Set(names.map((name) => String(knownIn(name, guess, files).map(({ name: field, id, type }) => [field, id, type])))).size === 1;
  const some = alike(fitting) ? fitting : fitting.filter((name) => !files.isPart(name));
  return alike(some) ? some.sort(by((name) => files.fields(name).length))[0] : undefined; // what else it brings nobody reads
}
/** A field is found where only one of its sort is left, and nothing else that could be it. */
function findFields(message: string, { known, guessed }: Guess, files: ProtoFiles) {
  const fields = files.fields(message);
  const lost = Object.entries(guessed).filter(([field]) => !fields.some(({ name }) => name === field));
  const free = fields.filter(({ name }) => !(name in known) && !(name in guessed));
  return lost.flatMap(([name, sort]) => {
    const [only, ...others] = free.filter((field) => isOf(sort, field, files));
    if (!only || others.length || lost.filter(([, its]) => its === sort).length > 1) return [];
    files.changeField(message, only.name, { name });
    return [`${message}.${only.name} is ${name}`];
  });
}
/** Whether a field brings what the guesses tell of one. */
function isOf(told: string | undefined, { repeated, type }: FieldOf, files: ProtoFiles) {
  if (typeof told !== 'string') return false; // a field may be called as what every object has
  const [sort, ...parts] = told.split(' ');
  const its = files.has(type) ? 'message' : type.replace(/^u?int\d+$|^bool$/, 'number');
  return sort === (repeated ? `${its}s` : its) && parts.every((part) => files.fields(type).some(({ name }) => name === part));
}

/** Finds tables whose names are guesses: each is the only one that nobody else reads and that has all its columns. */
export function findTables() {
  const found: string[] = [];
  const read = new Set(classes.map(({ table }) => table));
  for (const { table, fields } of classes) {
    if (tables.has(table) || !guessedTables.includes(table)) continue;
    const needed = columnsOf(fields);
    const [theirs, ...others] = [...tables].filter(
      ([name, { columns }]) => !read.has(name) && needed.every((one) => columns.includes(one)),
    );
    if (!theirs || others.length) continue;
    tables.set(table, theirs[1]);
    found.push(`${theirs[0]} is ${table}`);
  }
  if (found.length) logger.info(`Known by their columns: ${found.join(', ')}`);
}
const classes = Object.values(rowClasses);
const columnsOf = (fields: Record<string, Kind<unknown>>) => [...new Set(Object.values(fields).map(({ column }) => column))];

/** What of each message is read, or asked for by a name that is a guess; where the message itself is there. */
function fieldsLacking(files: ProtoFiles) {
  const needed = [...Object.entries(promised), ...Object.entries(guesses).map(([message, { guessed }]) => [message, guessed] as const)];
  const lacking = needed.flatMap(([message, fields]) => {
    if (!files.has(message)) return [];
    const there = new Set(files.fields(message).map(({ name }) => name));
    for (const [second, first] of Object.entries(secondNames[message] ?? {})) if (there.has(second)) there.add(first);
    return Object.keys(fields).flatMap((field) => (there.has(field) ? [] : [`${message}.${field}`]));
  });
  return [...new Set(lacking)].filter((field) => !optional.includes(field));
}
/** Says in one line for each kind what the client needs and the host lacks. */
export function tellLacks(files: ProtoFiles) {
  const messages = new Set([...Object.values(commands.in), ...Object.values(commands.out)].filter(Boolean));
  const missingIn = (table: string, numbers: readonly number[]) => {
    const known = new Set(tables.get(table)?.keys());
    return known.size ? numbers.filter((id) => !known.has(String(id))) : [];
  };
  const lacks = {
    messages: [...messages].filter((message) => !files.has(message)),
    fields: fieldsLacking(files),
    tables: classes.map(({ table }) => table).filter((table) => !tables.has(table)),
    columns: classes.flatMap(({ table, fields }) => {
      const there = tables.get(table)?.columns;
      const [, ...read] = columnsOf(fields); // the key is found by its place
      return there ? read.flatMap((column) => (there.includes(column) ? [] : [`${table}.${column}`])) : [];
    }),
    texts: missingIn(rowClasses.TblString.table, Object.values(texts)),
    'global values': missingIn(rowClasses.TblQuanju.table, Object.values(globals)),
  };
  for (const [kind, names] of Object.entries(lacks)) if (names.length) logger.error(`The host lacks these ${kind}: ${names.join(', ')}`);
}
