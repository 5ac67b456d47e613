// Fields of a fixed form in a run of bytes, by the name of their type.
import { GameArguments } from '../frame/GameArguments.ts';
import type { ArrayByte } from '../utils/ArrayByte.ts';
import { toGBK } from '../utils/gbk.ts';
import { logger } from '../utils/log/Logger.ts';

/** A 64-bit id that is kept as its bytes has a text for a key: `_1_0_255…`. */
const Int64Utils = {
  getInt64Key: (bytes: Uint8Array) => [...bytes].map((byte) => `_${byte}`).join(''),
  getInt64Byte: (key: string) => Uint8Array.from(key.split('_').slice(1), Number),
};

interface Values {
  bool: boolean;
  byte: number;
  unsignedByte: number;
  short: number;
  uint: number;
  int: number;
  /** By its key. */
  int64: string;
  int64_number: bigint;
  /** GBK, with zeros up to the end of its field. */
  char: string;
  bytes: Uint8Array;
}
type Form<T> = [read: (from: ArrayByte, length: number) => T, write: (to: ArrayByte, value: T, length: number) => void];

const BytesDefine: { [T in keyof Values]: Form<Values[T]> } = {
  bool: [(from) => from.readBoolean(), (to, value) => to.writeBoolean(value)],
  byte: [(from) => from.readByte(), (to, value) => to.writeByte(value)],
  unsignedByte: [(from) => from.readUByte(), (to, value) => to.writeByte(value)],
  short: [(from) => from.readShort(), (to, value) => to.writeShort(value)],
  uint: [(from) => from.readUInt(), (to, value) => to.writeInt(value)],
  int: [(from) => from.readInt(), (to, value) => to.writeInt(value)],
  int64: [(from, length) => Int64Utils.getInt64Key(from.readBytes(length)), (to, key) => to.writeBytes(Int64Utils.getInt64Byte(key))],
  int64_number: [(from) => from.readInt64(), (to, value) => to.writeInt64(value)],
  char: [
    (from, length) => from.readGBK(length).split('\0')[0]!,
    (to, text, length) => {
      const field = new Uint8Array(length);
      field.set(toGBK(text).subarray(0, length - 1));
      to.writeBytes(field);
    },
  ],
  bytes: [(from, length) => from.readBytes(length), (to, bytes) => to.writeBytes(bytes)],
};

/** `length` is the width of those fields that have none by their type. */
export const BytesUtils = {
  write<T extends keyof Values>(to: ArrayByte, type: T, value: Values[T], length = 0) {
    BytesDefine[type][1](to, value, length);
  },
  /** Nothing when the bytes end before the field does. */
  read<T extends keyof Values>(from: ArrayByte, type: T, length = 0): Values[T] | undefined {
    try {
      return BytesDefine[type][0](from, length);
    } catch {
      if (GameArguments.IsDebug) logger.fatal('wrong command length!!!!!!!!!!!!!!!!');
      return undefined;
    }
  },
};
