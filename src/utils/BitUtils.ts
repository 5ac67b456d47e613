// Sets of flags as whole numbers of up to 53 bits, bit 0 the lowest.
const at = (index: number) => 2 ** index;

export const BitUtils = {
  getBit: (mask: number, index: number): 0 | 1 => (Math.floor(mask / at(index)) % 2 ? 1 : 0),
  setBit: (mask: number, index: number, bit: 0 | 1) => mask + (bit - BitUtils.getBit(mask, index)) * at(index),
  /** How many bits are set. */
  getOneNum: (mask: number) => mask.toString(2).replaceAll('0', '').length,
  /** Whether any of the flags, of the lower 32, is set. */
  isSet: (mask: number, flags: number) => (mask & flags) !== 0,
  isIndexSet: (mask: number, index: number) => BitUtils.getBit(mask, index) === 1,
  getMaxBit: (mask: number) => (mask ? mask.toString(2).length : 0),
};
