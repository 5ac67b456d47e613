/*
 * Holds frames and commands against bytes written out by hand, in both directions. Incoming frames
 * are built here without toFrame, so the reader is checked independently of the writer. The
 * streams are then cut at different places or spoilt, to see which payloads still come out and
 * what is logged or thrown.
 */
import { deflateSync } from 'node:zlib';
import { afterEach, expect, test } from 'vitest';
import { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';
import { fromPayload, toPayload } from './command.ts';
import { FrameReader, toFrame } from './frame.ts';

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
/** A frame as the server's side writes it, byte by byte. */
function served(payload: string, { packed = false, says = payload.length, zip = deflateSync(payload) } = {}) {
  const data = packed ? zip : Buffer.from(payload);
  const head = Buffer.alloc(packed ? 10 : 6);
  // The length counts the data as it travels, so the zlib size when packed; the size after
  // inflating stands apart, at offset 6.
  head.writeUInt32LE(data.length);
  head[4] = 77; // nobody reads it
  head[5] = packed ? 9 : 0;
  if (packed) head.writeUInt32LE(says, 6);
  const whole = head.length + data.length;
  return Buffer.concat([head, data, Buffer.alloc(Math.ceil(whole / 8) * 8 - whole)]);
}
/**
 * The reader is a generator: nothing is taken in until it is iterated, and Array.from runs it to
 * its end.
 */
const read = (reader: FrameReader, bytes: Uint8Array) => Array.from(reader.read(new Uint8Array(bytes)), (p) => p.readUTFBytes(p.length));
const { write } = logger;
afterEach(() => void (logger.write = write));

// Head and payload together are filled up to a multiple of eight: 6 + 8 takes 2 zeros, 6 + 3 takes
// 7, while 6 + 2 and 6 + 10 take none.
test.each([
  ['fe00020500000000', '080000000000fe0002050000000000 00'],
  ['fffe', '020000000000fffe'],
  ['010203', '030000000000010203 00000000000000'],
  ['00112233445566778899', '0a000000000000112233445566778899'],
])('payload %s travels as %s', (payload, frame) => {
  expect(hex(toFrame(Buffer.from(payload, 'hex')))).toBe(frame.replaceAll(' ', ''));
});

test('a command keeps its number and body; a link check is none; a body shorter than it claims is refused', () => {
  const carried = (text: string) => fromPayload(new ArrayByte(new Uint8Array(Buffer.from(text, 'hex'))));
  expect(hex(toPayload('2.139', Uint8Array.of(1, 2)))).toBe('fe00028b020000000102');
  // Other first bytes than 254 and 0 do no harm: once the link check is ruled out, reading goes on
  // at position 2.
  expect(carried('0707028b020000000102')).toEqual({ cmd: '2.139', body: Uint8Array.of(1, 2) });
  expect(carried('fffe')).toBeUndefined();
  // The length bytes ffff0000 are little-endian for 65535, and two bytes follow.
  expect(() => carried('fe00028bffff00000102')).toThrow(RangeError);
});

test('payloads come out whole and in order, wherever the stream is cut', () => {
  const all = ['abc', 'x'.repeat(500), '', '0123456789', 'last'];
  const stream = Buffer.concat(all.map((text, n) => served(text, { packed: n % 2 === 1 })));
  // Both ends of the range count, too: there one of the two reads gets no bytes at all.
  for (let cut = 0; cut <= stream.length; cut++) {
    const reader = new FrameReader();
    expect([...read(reader, stream.subarray(0, cut)), ...read(reader, stream.subarray(cut))]).toEqual(all);
  }
  // Here one reader lives through the whole stream and must keep each unfinished head or payload
  // between calls.
  const drops = new FrameReader();
  expect([...stream].flatMap((byte) => read(drops, Buffer.of(byte)))).toEqual(all);
});

test.each([
  ['a zlib stream that is none', served('gone', { packed: true, zip: Buffer.from('no zlib') })],
  ['one cut short', served('gone', { packed: true, zip: deflateSync('gone for good').subarray(0, 9) })],
  ['more than it says', served('gone', { packed: true, says: 3 })],
  ['less than it says', served('gone', { packed: true, says: 5 })],
  ['an endless size', served('gone', { packed: true, says: 0xffffffff })],
])('%s costs its own frame and one line', (_, bad) => {
  // Collects the last argument of each log call. The outer length of a spoilt frame is still
  // right, so the reader finds the start of the next one.
  const lines: unknown[] = [];
  logger.write = (...line) => lines.push(line.at(-1));
  expect(read(new FrameReader(), Buffer.concat([served('before'), bad, served('after')]))).toEqual(['before', 'after']);
  expect(lines).toEqual([expect.stringContaining('ziped msg uncompress err contentlen != cmd.length')]);
});

test('a length that no frame has is refused, not waited for', () => {
  // ffffff7f reads as 2147483647, above the 2 ** 24 limit. Only a head has come, so a reader that
  // waited for the rest would not throw.
  expect(() => read(new FrameReader(), Buffer.from('ffffff7f0000', 'hex'))).toThrow(RangeError);
});
