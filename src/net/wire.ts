// Bytes as Protocol Buffers have them: numbers of as many bytes as they need, blocks behind their length.
const fromUtf8 = new TextDecoder();
const toUtf8 = new TextEncoder();

export class Reader {
  pos = 0;
  /** The upper half of the last number, where it had one. */
  high = 0;
  readonly view: DataView;
  constructor(readonly bytes: Uint8Array) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  }
  /** A number's lower 32 bits. */
  varint() {
    const { bytes } = this;
    let byte = bytes[this.pos++] ?? 0;
    let low = byte & 127;
    this.high = 0;
    for (let shift = 7; byte > 127; shift += 7) {
      if (shift > 63) throw new RangeError('a number without end');
      byte = bytes[this.pos++] ?? 0;
      const bits = byte & 127;
      if (shift < 32) low |= bits << shift;
      if (shift > 27) this.high |= shift < 32 ? bits >>> 4 : bits << (shift - 32);
    }
    this.high >>>= 0;
    return low >>> 0;
  }
  fixed32() {
    return this.view.getUint32((this.pos += 4) - 4, true);
  }
  /** A fraction of so many bytes. */
  float(size: 4 | 8) {
    const at = (this.pos += size) - size;
    return size === 4 ? this.view.getFloat32(at, true) : this.view.getFloat64(at, true);
  }
  /** Where the block that follows ends. */
  end() {
    const end = this.varint() + this.pos;
    if (end > this.bytes.length) throw new RangeError('a block is longer than what holds it');
    return end;
  }
  block() {
    const end = this.end();
    const block = this.bytes.subarray(this.pos, end);
    this.pos = end;
    return block;
  }
  text() {
    return fromUtf8.decode(this.block());
  }
  /** Passes over something, by the form in which it comes. */
  skip(form: number) {
    if (form === 0) this.varint();
    else if (form === 1) this.pos += 8;
    else if (form === 2) this.pos = this.end();
    else if (form === 5) this.pos += 4;
    else throw new RangeError(`nothing comes in form ${form}`);
  }
}

export class Writer {
  pos = 0;
  #bytes = new Uint8Array(256);
  #view = new DataView(this.#bytes.buffer);

  /** A number by its lower and upper half. */
  varint(low: number, high = 0) {
    const bytes = this.#room(10);
    low >>>= 0;
    for (high >>>= 0; high || low > 127; high >>>= 7) {
      bytes[this.pos++] = (low & 127) | 128;
      low = ((low >>> 7) | (high << 25)) >>> 0;
    }
    bytes[this.pos++] = low;
  }
  fixed32(value: number) {
    this.#room(4);
    this.#view.setUint32((this.pos += 4) - 4, value, true);
  }
  fixed64(low: number, high: number) {
    this.fixed32(low);
    this.fixed32(high);
  }
  float(size: 4 | 8, value: number) {
    this.#room(size);
    const at = (this.pos += size) - size;
    if (size === 4) this.#view.setFloat32(at, value, true);
    else this.#view.setFloat64(at, value, true);
  }
  /** Begins a block; `close` gets what this returns, and puts the length before what was written since. */
  open() {
    this.#room(1);
    return ++this.pos;
  }
  close(from: number) {
    const length = this.pos - from;
    let more = 0;
    for (let left = length >>> 7; left; left >>>= 7) more++; // a byte is there
    if (more) this.#room(more).copyWithin(from + more, from, this.pos);
    this.pos = from - 1;
    this.varint(length);
    this.pos += length;
  }
  block(content: Uint8Array) {
    this.varint(content.length);
    this.#room(content.length).set(content, this.pos);
    this.pos += content.length;
  }
  text(text: string) {
    const from = this.open();
    const room = this.#room(3 * text.length);
    this.pos += toUtf8.encodeInto(text, room.subarray(from)).written;
    this.close(from);
  }
  finish() {
    return this.#bytes.slice(0, this.pos);
  }
  #room(size: number) {
    if (this.pos + size > this.#bytes.length) {
      const grown = new Uint8Array(2 * (this.pos + size));
      grown.set(this.#bytes);
      this.#bytes = grown;
      this.#view = new DataView(grown.buffer);
    }
    return this.#bytes;
  }
}
