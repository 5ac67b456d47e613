// How a message's fields travel: one value, a list, a map.
import { BYTES, type Kind } from './kinds.ts';
import type { Reader, Writer } from './wire.ts';

type Body = Record<string, unknown>;
export interface Field {
  name: string;
  wire: number;
  /** What it holds when nothing was sent. */
  zero: unknown;
  /** Makes that anew for each message, where readers may change it. */
  fresh?: () => unknown;
  /** `sent`: the form in which the value comes; other than `wire` for lists and maps only. */
  read(r: Reader, sent: number, body: Body): void;
  write(w: Writer, value: unknown): void;
}

export const single = (name: string, id: number, { wire, zero, read, write }: Kind): Field => ({
  name,
  wire,
  zero,
  read(r, _, body) {
    body[name] = read(r);
  },
  write(w, value) {
    w.varint((id << 3) | wire);
    write(w, value);
  },
});

/** Numbers go one behind the other under one head; both ways are understood. */
export const list = (name: string, id: number, { wire, read, write }: Kind): Field => ({
  name,
  wire,
  zero: undefined,
  fresh: () => [],
  read(r, sent, body) {
    const items = body[name] as unknown[];
    if (sent === wire) items.push(read(r));
    else if (sent !== BYTES) r.skip(sent);
    else for (const end = r.end(); r.pos < end; ) items.push(read(r));
  },
  write(w, value) {
    const items = value as unknown[];
    if (wire === BYTES)
      for (const item of items) {
        w.varint((id << 3) | BYTES);
        write(w, item);
      }
    else if (items.length) {
      w.varint((id << 3) | BYTES);
      const from = w.open();
      for (const item of items) write(w, item);
      w.close(from);
    }
  },
});

export function map(name: string, id: number, keys: Kind, values: Kind): Field {
  const key = single('key', 1, keys);
  const value = single('value', 2, values);
  return {
    name,
    wire: BYTES,
    zero: undefined,
    fresh: () => ({}),
    read(r, sent, body) {
      if (sent !== BYTES) return r.skip(sent);
      const entry: Body = { key: keys.zero, value: values.zero };
      for (const end = r.end(); r.pos < end; ) {
        const tag = r.varint();
        const part = tag >>> 3 === 1 ? key : value;
        if ((tag & 7) === part.wire) part.read(r, tag & 7, entry);
        else r.skip(tag & 7);
      }
      (body[name] as Body)[String(entry.key)] = entry.value;
    },
    write(w, entries) {
      for (const [k, v] of Object.entries(entries as Body)) {
        w.varint((id << 3) | BYTES);
        const from = w.open();
        key.write(w, typeof keys.zero === 'number' ? Number(k) : k);
        value.write(w, v);
        w.close(from);
      }
    },
  };
}
