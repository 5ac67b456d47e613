// Turns the body of a received command into the message that its listeners get.
import { commands } from '#gen/net';
import { logger } from '../utils/log/Logger.ts';
import type { Codec } from './codec.ts';
import './fight.ts';
import './protoexDecode.ts';

/** The last command that was understood: a fault often begins there. */
let last: string | null = null;

/** Nothing for a command that nobody knows; throws on a body that is not its message. */
export function GetDecodeData(codec: Codec, cmd: string, bytes: Uint8Array) {
  const message = commands.in[cmd];
  if (!message) return logger.error(`CSMsg is not registered, cmd:${cmd}`);
  if (!codec.has(message)) return logger.error(`CSMsg def is not found, cmd:${cmd} cmdPath:netData.${message}`);
  try {
    const body = codec.decode(message, bytes);
    last = cmd;
    return body;
  } catch (e) {
    throw new Error(`CSMsg解析错误 上个Msg:${last} 目前 :${cmd}`, { cause: e });
  }
}
