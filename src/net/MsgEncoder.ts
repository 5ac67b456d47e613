// Turns what a caller sends into the body of its command.
import { commands } from '#gen/net';
import { logger } from '../utils/log/Logger.ts';
import type { Codec } from './codec.ts';

/** Nothing for a command that cannot be written; throws on a body that does not fit its message. */
export function GetEncodeData(codec: Codec, cmd: string, body: object): Uint8Array | void {
  const message = commands.out[cmd];
  if (message === undefined) return logger.error(`CSMsg is not reged, msg:${cmd}`);
  if (!message) return new Uint8Array();
  if (!codec.has(message)) return logger.error(`CSMsg hasn't been def msg:${cmd} Name:netData.${message}`);
  try {
    return codec.encode(message, body);
  } catch (e) {
    throw new Error(`CSMsg verify error, 消息:${cmd} Name:netData.${message} retmsg:${e instanceof Error ? e.message : e}`);
  }
}
