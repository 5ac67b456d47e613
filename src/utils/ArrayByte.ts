// A growable run of bytes with one position, as the wire and the packed files use it.
import { unzlibSync } from 'fflate';
import { fromGBK } from './gbk.ts';

/** Byte order of every number on the wire and in packed files. */
const LITTLE_ENDIAN = true; // ~ numbers in the table pack, in the list of versions and on the wire begin with their lowest byte
const utf8 = new TextDecoder();
const toUtf8 = new TextEncoder();

const scratch = new Uint8Array(1 << 17);
/** What unpacks to more is no file of this game: half a megabyte could fill all memory. */
const LONGEST = 1 << 24;
/** Finding room for a stream of unknown length takes longer than unpacking a short one: those go through a buffer that stays. */
function unzipped(packed: Uint8Array) {
  try {
    const out = unzlibSync(packed, { out: scratch });
    if (out.length < scratch.length) return out.slice();
  } catch {
    // too long for it, or broken: the second try tells which
  }
  const out = unzlibSync(packed, { out: new Uint8Array(LONGEST) });
  if (out.length === LONGEST) throw new RangeError(`unpacks to ${LONGEST} bytes or more`);
  return out.slice();
}

export class ArrayByte {
  position = 0;
  #bytes = new Uint8Array(64);
  #view = new DataView(this.#bytes.buffer);
  #length = 0;

  /** Holds these bytes, which become its own. */
  constructor(bytes?: Uint8Array<ArrayBuffer>) {
    if (bytes) this.#take(bytes);
  }
  get length() {
    return this.#length;
  }
  get bytesAvailable() {
    return this.#length - this.position;
  }
  /** What it holds; valid until the next write. */
  get bytes() {
    return this.#bytes.subarray(0, this.#length);
  }
  clear() {
    this.position = this.#length = 0;
  }
  /** Unpacks its whole content in place. When told how long that must get, it takes no more room and throws on any other length. */
  inflate(length?: number) {
    const out = length === undefined ? unzipped(this.bytes) : unzlibSync(this.bytes, { out: new Uint8Array(length + 1) });
    if (out.length !== (length ?? out.length)) throw new RangeError(`does not unpack to ${length} bytes`);
    this.#take(out as Uint8Array<ArrayBuffer>);
  }
  /** Adds bytes behind its end; the position stays. */
  append(bytes: Uint8Array) {
    const { position } = this;
    this.position = this.#length;
    this.writeBytes(bytes);
    this.position = position;
  }

  writeByte(value: number) {
    const at = this.#room(1);
    this.#view.setUint8(at, value);
  }
  writeBoolean(value: boolean) {
    this.writeByte(value ? 1 : 0);
  }
  writeShort(value: number) {
    const at = this.#room(2);
    this.#view.setUint16(at, value, LITTLE_ENDIAN);
  }
  writeInt(value: number) {
    const at = this.#room(4);
    this.#view.setInt32(at, value, LITTLE_ENDIAN);
  }
  writeInt64(value: number | bigint) {
    const at = this.#room(8);
    this.#view.setBigInt64(at, BigInt(value), LITTLE_ENDIAN);
  }
  writeBytes(bytes: Uint8Array) {
    const at = this.#room(bytes.length);
    this.#bytes.set(bytes, at);
  }
  /** A text behind the count of its bytes. */
  writeUTF(text: string) {
    const bytes = toUtf8.encode(text);
    this.writeShort(bytes.length);
    this.writeBytes(bytes);
  }

  /** Passes over the next bytes. */
  skip(length: number) {
    this.#next(length);
  }
  readByte() {
    return this.#view.getInt8(this.#next(1));
  }
  readUByte() {
    return this.#view.getUint8(this.#next(1));
  }
  readBoolean() {
    return this.readByte() !== 0;
  }
  readShort() {
    return this.#view.getInt16(this.#next(2), LITTLE_ENDIAN);
  }
  readUShort() {
    return this.#view.getUint16(this.#next(2), LITTLE_ENDIAN);
  }
  readInt() {
    return this.#view.getInt32(this.#next(4), LITTLE_ENDIAN);
  }
  readUInt() {
    return this.#view.getUint32(this.#next(4), LITTLE_ENDIAN);
  }
  readInt64() {
    return this.#view.getBigInt64(this.#next(8), LITTLE_ENDIAN);
  }
  /** A copy of the next bytes. */
  readBytes(length = this.bytesAvailable) {
    const at = this.#next(length);
    return this.#bytes.slice(at, at + length);
  }
  readUTF() {
    return this.readUTFBytes(this.readUShort());
  }
  readUTFBytes(length: number) {
    const at = this.#next(length);
    const end = at + length;
    if (length < 12) {
      let text = ''; // numbers and short keys are read before the decoder would have started
      for (let i = at; i < end && this.#bytes[i]! < 0x80; i++) text += String.fromCharCode(this.#bytes[i]!);
      if (text.length === length) return text;
    }
    return utf8.decode(this.#bytes.subarray(at, end));
  }
  readGBK(length: number) {
    const at = this.#next(length);
    return fromGBK(this.#bytes.subarray(at, at + length));
  }

  #next(length: number) {
    if (length < 0 || length > this.bytesAvailable) throw new RangeError(`${length} bytes wanted, ${this.bytesAvailable} left`);
    this.position += length;
    return this.position - length;
  }
  #room(length: number) {
    const at = this.position;
    const end = at + length;
    if (end > this.#bytes.length) {
      const more = new Uint8Array(Math.max(end, 2 * this.#bytes.length));
      more.set(this.bytes);
      this.#take(more, this.#length);
    }
    this.position = end;
    this.#length = Math.max(this.#length, end);
    return at;
  }
  #take(bytes: Uint8Array<ArrayBuffer>, length = bytes.length) {
    const { position } = this;
    this.#bytes = bytes;
    this.#view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
    this.#length = length;
    this.position = Math.min(position, length);
  }
}
