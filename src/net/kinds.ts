// How single values travel, by the type that a message file names.
import { Reader, type Writer } from 'protobufjs/minimal.js';
import type { Id } from '#gen/net';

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
const WIRES: Record<string, number> = {
  ...{ string: BYTES, bytes: BYTES },
  ...{ fixed64: 1, sfixed64: 1, double: 1 },
  ...{ fixed32: 5, sfixed32: 5, float: 5 },
};

/** Writes only what the type can carry: anything else would arrive as another value. */
function kind(type: string, zero: unknown, fits: (value: unknown) => boolean, onWire = (value: unknown) => value): Kind {
  const get = Reader.prototype[type as 'int32'];
  return {
    wire: WIRES[type] ?? 0,
    zero,
    read: (r) => get.call(r),
    write(w, value) {
      if (!fits(value)) throw new TypeError(`${type} expected, not ${value}`);
      w[type as 'int32'](onWire(value) as number);
    },
  };
}
/** Whole numbers of so many bits. */
function whole(type: string, bits: number) {
  const [least, end] = /^u|^fixed/.test(type) ? [0, 2 ** bits] : [-(2 ** (bits - 1)), 2 ** (bits - 1)];
  return (v: unknown) => (Number.isInteger(v) || (bits > 32 && typeof v === 'bigint')) && (v as number) >= least && (v as number) < end;
}

const exact = (id: bigint): Id => (Number.isSafeInteger(Number(id)) ? Number(id) : id);
/** The id that somebody has typed, whole; 0 for what is none. */
export function idOf(text: string): Id {
  const id = /^\s*\d+\s*$/.test(text) ? BigInt(text) : 0n;
  return id < 2n ** 63n ? exact(id) : 0;
}
/** 64 bits whole: a number while that is exact, else a bigint. */
function wide(type: string): Kind {
  const halves = (v: unknown) =>
      typeof v === 'bigint' ? { low: Number(BigInt.asIntN(32, v)), high: Number(BigInt.asIntN(32, v >> 32n)) } : v,
    { read, ...rest } = kind(type, 0, whole(type, 64), halves),
    fit = /^u|^fixed/.test(type) ? BigInt.asUintN : BigInt.asIntN;
  return {
    ...rest,
    read(r) {
      const v = read(r) as number | { low: number; high: number };
      if (typeof v === 'number') return v;
      if (v.high === 0) return v.low >>> 0;
      return exact(fit(64, (BigInt(v.high) << 32n) | BigInt(v.low >>> 0)));
    },
  };
}
const text = kind('string', '', (v) => typeof v === 'string'),
  packed = kind('bytes', new Uint8Array(), (v) => v instanceof Uint8Array),
  kinds = new Map([
    ['string', text],
    ['bool', kind('bool', false, (v) => typeof v === 'boolean')],
    ...['float', 'double'].map((type) => [type, kind(type, 0, (v) => typeof v === 'number' && !Number.isNaN(v))] as const),
    ...['int32', 'uint32', 'sint32', 'fixed32', 'sfixed32'].map((type) => [type, kind(type, 0, whole(type, 32))] as const),
    ...['int64', 'uint64', 'sint64', 'fixed64', 'sfixed64'].map((type) => [type, wide(type)] as const),
  ]);

export function kindOf(type: string, name = '', amount = false): Kind {
  if (type === 'bytes') return name === 'compressdata' ? packed : text; // names and chat may travel as bytes
  const known = kinds.get(type);
  if (!known) throw new Error(`no message file tells what ${type} is`);
  return amount ? { ...known, read: (r) => Number(known.read(r)) } : known;
}
/** What a message file gives a field that is not sent: `[default = 2]`. */
export function defaultOf({ zero }: Kind, options: string): unknown {
  const given = /\bdefault\s*=\s*("[^"]*"|[^,\s]+)/.exec(options)?.[1];
  if (given === undefined) return zero;
  return typeof zero === 'number' ? Number(given) : typeof zero === 'boolean' ? given === 'true' : given.replaceAll('"', '');
}
