// How single values travel, by the type that a message file names.
import { Reader, type Writer } from 'protobufjs/minimal.js';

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
function kind(type: string, zero: unknown, fits: (value: unknown) => boolean): Kind {
  const get = Reader.prototype[type as 'int32'];
  return {
    wire: WIRES[type] ?? 0,
    zero,
    read: (r) => get.call(r),
    write(w, value) {
      if (!fits(value)) throw new TypeError(`${type} expected, not ${value}`);
      w[type as 'int32'](value as number);
    },
  };
}

/** 64 bits whole: a number while that is exact, else a bigint. */
function wide(type: string): Kind {
  const { read, write, ...rest } = kind(type, 0, (v) => typeof v === 'object' || Number.isInteger(v)),
    fit = /^u|^fixed/.test(type) ? BigInt.asUintN : BigInt.asIntN;
  return {
    ...rest,
    read(r) {
      const v = read(r) as number | { low: number; high: number };
      if (typeof v === 'number') return v;
      if (v.high === 0) return v.low >>> 0;
      const id = fit(64, (BigInt(v.high) << 32n) | BigInt(v.low >>> 0));
      return Number.isSafeInteger(Number(id)) ? Number(id) : id;
    },
    write(w, v) {
      write(w, typeof v === 'bigint' ? { low: Number(BigInt.asIntN(32, v)), high: Number(BigInt.asIntN(32, v >> 32n)) } : v);
    },
  };
}
const text = kind('string', '', (v) => typeof v === 'string'),
  packed = kind('bytes', new Uint8Array(), (v) => v instanceof Uint8Array),
  kinds = new Map([
    ['string', text],
    ['bool', kind('bool', false, (v) => typeof v === 'boolean')],
    ...['float', 'double'].map((type) => [type, kind(type, 0, (v) => typeof v === 'number' && !Number.isNaN(v))] as const),
    ...['int32', 'uint32', 'sint32', 'fixed32', 'sfixed32'].map((type) => [type, kind(type, 0, Number.isInteger)] as const),
    ...['int64', 'uint64', 'sint64', 'fixed64', 'sfixed64'].map((type) => [type, wide(type)] as const),
  ]);

export function kindOf(type: string, name = '', amount = false): Kind {
  if (type === 'bytes') return name === 'compressdata' ? packed : text; // names and chat may travel as bytes
  const known = kinds.get(type);
  if (!known) throw new Error(`no message file tells what ${type} is`);
  return amount ? { ...known, read: (r) => Number(known.read(r)) } : known;
}
