/*
 * Encodes edge values of each listed type with both Codec and protobufjs and expects equal bytes,
 * then has Codec decode the protobufjs bytes and expects the same values back.
 */
import protobuf from 'protobufjs';
import { expect, test } from 'vitest';
import { Codec } from './codec.ts';

const short = [0, 1, 127, 128, 2 ** 31 - 1];
const below = [-1, -300, -(2 ** 31)];
/**
 * Up to 2 ** 53 - 1 a plain number must come back, beyond it a bigint: toEqual tells the two
 * apart.
 */
const long = [0, 2 ** 32, 2 ** 53 - 1, 2n ** 63n - 1n];
const farBelow = [-1, -(2 ** 32), -(2n ** 63n)];
/**
 * The repeated strings take 300 and 39996 bytes in UTF-8, so their lengths need two and three
 * bytes. The floats are exact in 32 bits, else they would come back changed.
 */
const VALUES: Record<string, readonly unknown[]> = {
  int32: [...short, ...below],
  sint32: [...short, ...below],
  sfixed32: [...short, ...below],
  uint32: [...short, 2 ** 32 - 1],
  fixed32: [...short, 2 ** 32 - 1],
  int64: [...long, ...farBelow],
  sint64: [...long, ...farBelow],
  sfixed64: [...long, ...farBelow],
  uint64: [...long, 2n ** 64n - 1n],
  fixed64: [...long, 2n ** 64n - 1n],
  float: [0, -0.5, 1e9],
  double: [0.1, -1e300, Number.POSITIVE_INFINITY],
  bool: [true, false],
  string: ['', 'a', '赵云'.repeat(50), '𠮷'.repeat(9999)],
};
test.each(Object.entries(VALUES))('%s: the bytes are those of another encoder, and are read as what they were', (type, all) => {
  const file = `syntax = "proto3"; message M { repeated ${type} all = 1; M next = 2; }`;
  const theirs = protobuf.parse(file).root.lookupType('M');
  // Digits keep a bigint exact, where a number would round 2n ** 63n - 1n.
  const bytes = theirs.encode(theirs.fromObject({ all: all.map((v) => (typeof v === 'bigint' ? String(v) : v)), next: {} })).finish();
  const codec = new Codec([file]);
  expect(Buffer.from(codec.encode('M', { all, next: {} }))).toEqual(Buffer.from(bytes));
  expect(codec.decode('M', bytes)).toEqual({ all, next: { all: [], next: null } });
});
