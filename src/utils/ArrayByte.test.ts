/*
 * Checks that `ArrayByte` gives back what was written, grows when needed, and unpacks short and
 * long streams without mixing or overfilling its buffers.
 */
import { zlibSync } from 'fflate';
import { expect, test } from 'vitest';
import { ArrayByte } from './ArrayByte.ts';
import { toGBK } from './gbk.ts';

test('what is written comes back, past its first size and through inflation', () => {
  const out = new ArrayByte();
  out.writeInt(-7);
  // This is 2 ** 53 + 1, which a plain number cannot hold exactly.
  out.writeInt64(9007199254740993n);
  out.writeUTF('赵云');
  out.writeBytes(toGBK('吕布a'));
  // The position is 25 here, so the end at 225 passes the first 64 bytes and forces a larger
  // buffer.
  out.writeBytes(new Uint8Array(200).fill(9));
  const packed = new ArrayByte(zlibSync(out.bytes) as Uint8Array<ArrayBuffer>);
  packed.inflate();
  expect([packed.readInt(), packed.readInt64(), packed.readUTF(), packed.readGBK(5)]).toEqual([-7, 9007199254740993n, '赵云', '吕布a']);
  expect([packed.bytesAvailable, packed.readBytes().at(-1)]).toEqual([200, 9]);
  expect(() => packed.readByte()).toThrow(RangeError);
});

// Only the first length fits the shared scratch buffer with room to spare. Its result must be a
// copy, or the second `inflate` would turn its 7s into 8s.
test.each([2 ** 17 - 1, 2 ** 17, 2 ** 20])('%i bytes unpack whole, and stay as they are when more is unpacked', (length) => {
  const [first, second] = [7, 8].map((byte) => new ArrayByte(zlibSync(new Uint8Array(length).fill(byte)) as Uint8Array<ArrayBuffer>));
  first?.inflate();
  second?.inflate();
  expect([first?.length, first?.bytes.every((byte) => byte === 7)]).toEqual([length, true]);
});

test('half a megabyte does not fill all memory', () => {
  const bomb = new ArrayByte(zlibSync(new Uint8Array(2 ** 25)) as Uint8Array<ArrayBuffer>);
  expect(() => bomb.inflate()).toThrow(RangeError);
});
