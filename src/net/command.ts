// What a payload carries: a command's number and body, or a question whether the link still stands.
import { ArrayByte } from '../utils/ArrayByte.ts';
import { BytesUtils } from './bytes.ts';

/** Asked by the server, and given back as the answer. */
export const LINK_CHECK = Uint8Array.of(255, 254);

export function toPayload(cmd: string, body: Uint8Array) {
  const out = new ArrayByte();
  out.writeByte(254);
  out.writeByte(0);
  for (const part of cmd.split('.')) out.writeByte(Number(part));
  BytesUtils.write(out, 'int', body.length);
  BytesUtils.write(out, 'bytes', body);
  return out.bytes;
}
/** The command in a payload; none in a link check. */
export function fromPayload(payload: ArrayByte) {
  if (payload.readUByte() === LINK_CHECK[0] && payload.readUByte() === LINK_CHECK[1]) return undefined;
  payload.position = 2;
  const cmd = `${payload.readUByte()}.${payload.readUByte()}`;
  const length = BytesUtils.read(payload, 'int');
  const body = length === undefined ? undefined : BytesUtils.read(payload, 'bytes', Math.max(0, length));
  if (!body) throw new RangeError(`${cmd} is shorter than it claims`);
  return { cmd, body };
}
