// How single values travel, by the type that a message file names.
import type { Id } from '#gen/net';
import type { Reader, Writer } from './wire.ts';

export interface Kind {
  /** How the length of a value is told. */
  wire: number;
  /** What a field holds that was not sent. */
  zero: unknown;
  read(r: Reader): unknown;
  write(w: Writer, value: unknown): void;
}
/** The wire form of all that brings its own length. */
export const BYTES = 2;

const exact = (id: bigint): Id => (Number.isSafeInteger(Number(id)) ? Number(id) : id);
/** The id that somebody has typed, whole; 0 for what is none. */
export function idOf(text: string): Id {
  const id = /^\s*\d+\s*$/.test(text) ? BigInt(text) : 0n;
  return id < 2n ** 63n ? exact(id) : 0;
}
/** 64 bits whole, from their halves: a number while that is exact, else a bigint. */
function id(low: number, high: number): Id {
  const near = high * 2 ** 32 + low;
  return Number.isSafeInteger(near) ? near : (BigInt(high) << 32n) | BigInt(low);
}
const low = (v: Id) => (typeof v === 'bigint' ? Number(BigInt.asUintN(32, v)) : v);
const high = (v: Id) => (typeof v === 'bigint' ? Number(BigInt.asUintN(32, v >> 32n)) : Math.floor(v / 2 ** 32));
/** Of numbers that stay short with either sign, the sign comes last. */
const signFirst = (v: number) => (v >>> 1) ^ -(v & 1);
const wideSignFirst = (v: bigint) => exact((v >> 1n) ^ -(v & 1n));
const wideSignLast = (v: bigint) => (v << 1n) ^ (v >> 63n);

const fraction = { zero: 0, fits: (v: unknown) => typeof v === 'number' && !Number.isNaN(v) };
/** Whole numbers of so many bits. */
const whole = (least: number, end: number) => ({
  wire: 0,
  zero: 0,
  fits: (v: unknown) => (Number.isInteger(v) || (end > 2 ** 32 && typeof v === 'bigint')) && (v as number) >= least && (v as number) < end,
});
const signed32 = whole(-(2 ** 31), 2 ** 31);
const unsigned32 = whole(0, 2 ** 32);
const signed64 = whole(-(2 ** 63), 2 ** 63);
const unsigned64 = whole(0, 2 ** 64);

type Form<T> = { wire: number; zero: T; fits(v: unknown): boolean; read(r: Reader): T; write(w: Writer, v: T): void };
const NUMBERS: Record<string, Form<number>> = {
  float: { ...fraction, wire: 5, read: (r) => r.float(4), write: (w, v) => w.float(4, v) },
  double: { ...fraction, wire: 1, read: (r) => r.float(8), write: (w, v) => w.float(8, v) },
  int32: { ...signed32, read: (r) => r.varint() | 0, write: (w, v) => w.varint(v, v >> 31) },
  uint32: { ...unsigned32, read: (r) => r.varint(), write: (w, v) => w.varint(v) },
  sint32: { ...signed32, read: (r) => signFirst(r.varint()), write: (w, v) => w.varint((v << 1) ^ (v >> 31)) },
  fixed32: { ...unsigned32, wire: 5, read: (r) => r.fixed32(), write: (w, v) => w.fixed32(v) },
  sfixed32: { ...signed32, wire: 5, read: (r) => r.fixed32() | 0, write: (w, v) => w.fixed32(v) },
};
const IDS: Record<string, Form<Id>> = {
  int64: { ...signed64, read: (r) => id(r.varint(), r.high | 0), write: (w, v) => w.varint(low(v), high(v)) },
  uint64: { ...unsigned64, read: (r) => id(r.varint(), r.high), write: (w, v) => w.varint(low(v), high(v)) },
  sint64: {
    ...signed64,
    read: (r) => wideSignFirst(BigInt(id(r.varint(), r.high))),
    write: (w, v) => w.varint(low(wideSignLast(BigInt(v))), high(wideSignLast(BigInt(v)))),
  },
  fixed64: { ...unsigned64, wire: 1, read: (r) => id(r.fixed32(), r.fixed32()), write: (w, v) => w.fixed64(low(v), high(v)) },
  sfixed64: { ...signed64, wire: 1, read: (r) => id(r.fixed32(), r.fixed32() | 0), write: (w, v) => w.fixed64(low(v), high(v)) },
};
const BOOL: Form<boolean> = {
  wire: 0,
  zero: false,
  fits: (v) => typeof v === 'boolean',
  read: (r) => r.varint() !== 0,
  write: (w, v) => w.varint(Number(v)),
};
/** Takes numbers, too, by their digits. */
const TEXT: Form<string | Id> = {
  wire: BYTES,
  zero: '',
  fits: (v) => typeof v === 'string' || Number.isFinite(v) || typeof v === 'bigint',
  read: (r) => r.text(),
  write: (w, v) => w.text(String(v)),
};
const BLOCK: Form<Uint8Array> = {
  wire: BYTES,
  zero: new Uint8Array(),
  fits: (v) => v instanceof Uint8Array,
  read: (r) => r.block(),
  write: (w, v) => w.block(v),
};
/** Each writes only what its type can carry: anything else would arrive as another value. */
const strict = <T>(forms: Record<string, Form<T>>) =>
  Object.entries(forms).map(([type, { fits, write, ...rest }]): [string, Kind] => [
    type,
    {
      ...rest,
      write(w, value) {
        if (!fits(value)) throw new TypeError(`${type} expected, not ${value}`);
        write(w, value as T);
      },
    },
  ]);
const kinds = new Map([
  ...strict(NUMBERS),
  ...strict(IDS),
  ...strict({ bool: BOOL }),
  ...strict({ string: TEXT }),
  ...strict({ bytes: BLOCK }),
]);

export function kindOf(type: string, name = '', amount = false): Kind {
  const known = kinds.get(type === 'bytes' && name !== 'compressdata' ? 'string' : type); // names and chat may travel as bytes
  if (!known) throw new Error(`no message file tells what ${type} is`);
  return amount ? { ...known, read: (r) => Number(known.read(r)) } : known;
}
/** What a message file gives a field that is not sent: `[default = 2]`. */
export function defaultOf({ zero }: Kind, options: string): unknown {
  const given = /\bdefault\s*=\s*("[^"]*"|[^,\s]+)/.exec(options)?.[1];
  if (given === undefined) return zero;
  return typeof zero === 'number' ? Number(given) : typeof zero === 'boolean' ? given === 'true' : given.replaceAll('"', '');
}
