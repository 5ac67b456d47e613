/*
 * Writes one field per case, compares its bytes in hex and the value read back, then reads again
 * where no bytes are left.
 */
import { expect, test } from 'vitest';
import { ArrayByte } from '../utils/ArrayByte.ts';
import { BytesUtils } from './bytes.ts';

// In the last case a width of 3 leaves room for two letters and a closing zero.
test.each([
  ['short', -2, 0, 'feff', -2],
  ['uint', 2 ** 32 - 1, 0, 'ffffffff', 2 ** 32 - 1],
  ['int64', '_1_0_255', 3, '0100ff', '_1_0_255'],
  ['int64_number', 2n ** 60n, 0, '0000000000000010', 2n ** 60n],
  ['char', '关a', 6, 'b9d861000000', '关a'],
  ['char', 'abcd', 3, '616200', 'ab'],
] as const)('a field of %s that holds %s', (type, value, length, hex, read) => {
  const bytes = new ArrayByte();
  BytesUtils.write(bytes, type, value, length);
  bytes.position = 0;
  expect([Buffer.from(bytes.bytes).toString('hex'), BytesUtils.read(bytes, type, length)]).toEqual([hex, read]);
  expect(BytesUtils.read(bytes, type, length)).toBeUndefined();
});
