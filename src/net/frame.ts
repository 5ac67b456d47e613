// The wire's outer frame: a length, two flags, the payload, zeros up to a multiple of eight.
import { zlibSync } from 'fflate';
import { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';

/** No payload gets longer: who claims more does not speak this language. */
const LONGEST = 1 << 24;
const HEAD = 6;
const padding = (length: number) => -length & 7;

/** A payload as it travels. Only the server packs. */
export function toFrame(payload: Uint8Array, packed = false) {
  const out = new ArrayByte();
  const data = packed ? zlibSync(payload) : payload;
  out.writeInt(data.length);
  out.writeByte(0);
  out.writeBoolean(packed);
  if (packed) out.writeInt(payload.length);
  out.writeBytes(data);
  out.writeBytes(new Uint8Array(padding(out.length)));
  return out.bytes;
}

/** Finds the payloads in what a peer sends, wherever that is cut. */
export class FrameReader {
  #in = new ArrayByte();

  /** Keeps these bytes, and gives the payloads that are whole by now. Throws when nothing sound can follow: the link is to be closed. */
  *read(bytes: Uint8Array<ArrayBuffer>) {
    if (this.#in.bytesAvailable) this.#in.append(bytes);
    else this.#in = new ArrayByte(bytes);
    const from = this.#in;
    while (from.bytesAvailable >= HEAD) {
      const start = from.position;
      const length = from.readUInt();
      from.readByte();
      const packed = from.readBoolean();
      const whole = HEAD + (packed ? 4 : 0) + length;
      if (length > LONGEST) throw new RangeError(`a frame claims ${length} bytes`);
      if (start + whole + padding(whole) > from.length) {
        from.position = start;
        break;
      }
      const inflated = packed ? from.readUInt() : 0;
      const payload = new ArrayByte(from.readBytes(length));
      from.position += padding(whole);
      if (!packed || unpacked(payload, inflated)) yield payload;
    }
    if (from.position) this.#in = new ArrayByte(from.readBytes()); // lets go of what was read
  }
}
function unpacked(payload: ArrayByte, length: number) {
  try {
    if (length > LONGEST) throw new RangeError(`claims ${length} bytes`);
    payload.inflate(length);
    return true;
  } catch (e) {
    logger.error(`ziped msg uncompress err contentlen != cmd.length: ${e instanceof Error ? e.message : e}`);
    return false;
  }
}
