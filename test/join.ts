// A client in Node, linked to a share of the stand-in server; it keeps the player's record and shows nothing.
import { readFileSync } from 'node:fs';
import type { Share } from '#stand/feature';
import { link } from '#stand/link';
import '#stand/rows/texts';
import { clock } from '../src/engine/clock.ts';
import { KeptJson } from '../src/engine/device/storage.ts';
import { device } from '../src/engine/device.ts';
import { deliver as hear, hub, post } from '../src/frame/hub.ts';
import { FlowTextUtils } from '../src/logic/FlowText.ts';
import { LogicMgr } from '../src/logic/LogicMgr.ts';
import { Codec } from '../src/net/codec.ts';
import { GetDecodeData } from '../src/net/MsgDecoder.ts';
import { net, tell } from '../src/net/net.ts';
import { TestDevice } from './device.ts';
import { resetAll } from './reset.ts';

export const json = (name: string): unknown => JSON.parse(readFileSync(new URL(`../gen/${name}.json`, import.meta.url), 'utf8'));
net.codec = new Codec(json('messages') as string[]);
hub.failed = (name, e) => {
  throw new Error(`a listener of ${name} failed`, { cause: e });
};
/** When every test begins, in milliseconds since 1970. */
const START = 1_700_000_000_000;

/**
 * Starts afresh. The player comes in with `enter`, when all who are to hear of it are there.
 * `player` is what he has on the server: tests give and take there, and the client hears of it.
 */
export function join<S>(share: Share<S>) {
  resetAll();
  let gone = 0;
  device.now = () => START + clock.now + gone;
  device.storage = new KeptJson(() => {
    throw new Error('kept in memory');
  });
  const { loader, sounds } = new TestDevice(); // without files, where a test brings none
  device.loader ??= loader;
  device.sounds ??= sounds;
  LogicMgr.getMe();
  const lines: string[] = [];
  const { deliver, ...server } = link(share);
  FlowTextUtils.show = (line) => void lines.push(String(line));
  /** A frame: what the server answered since the last one arrives, then time goes on. */
  const step = (ms = 16) => {
    const more = deliver();
    clock.step(ms);
    return more;
  };
  return {
    ...server,
    /** The page lies in the background for so long: no frame comes, and what the server says at its beginning waits. */
    away(ms: number, meanwhile = () => {}) {
      const { receive } = net;
      net.receive = (cmd, bytes) => tell(post, cmd, GetDecodeData(net.codec, cmd, bytes));
      meanwhile();
      net.receive = receive;
      gone += ms;
      hear();
      step();
    },
    /** Notices that the player has seen. */
    lines,
    step,
    /** Frames until the server has no more to say. */
    settle() {
      step();
      while (step());
    },
  };
}
