// Requests from buttons that stay on the screen until the server has answered.
import { answers } from '#gen/net';
import { clock } from '../../engine/clock.ts';
import { DOUBLE_TAP } from '../../engine/finger.ts';
import { listen, listenAll } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { type CmdOut, type Draft, net, send } from '../../net/net.ts';

/** A request that gets no answer may be repeated after this. */
const PATIENCE = 5000;

/** What was asked under one command until an answer came. */
interface Asked {
  readonly bodies: Set<string>;
  /** When the last of them went out. */
  last: number;
  answered: boolean;
  stop: () => void;
  /** Runs when the player is back after the link was lost with the answer. */
  lost: (() => void) | undefined;
}
/** For each command. What a lost link has dropped is forgotten when the player is back in the game. */
const latest = once(() => {
  const all = new Map<string, Asked>();
  listen('2.47', () => {
    const asked = [...all.values()];
    all.clear();
    for (const { stop } of asked) stop();
    for (const { answered, lost } of asked) if (!answered) lost?.();
  });
  return all;
});
/** The server has answered, be it by a message or only by a result. */
const heard = (cmd: keyof CmdOut, run: () => void) =>
  listenAll(Object.fromEntries([cmd, ...(answers[cmd] ?? [])].flatMap((id) => [id, `2.6:${id}`].map((name) => [name, run]))));

/** Sends what a finger asks for, unless the very same went out a double tap ago or waits for its answer. Where the answer changes what
 *  the button would send next, `same` is what the two taps have in common. `lost` runs when the answer was lost with the link. */
export function sendOnce<C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, same: unknown = draft, lost?: () => void) {
  if (!net.isUp()) return send(cmd, draft); // which tells the player
  const body = JSON.stringify(same, (_, value) => (typeof value === 'bigint' ? String(value) : value));
  const before = latest().get(cmd);
  const counts = before && clock.now - before.last < (before.answered ? DOUBLE_TAP : PATIENCE);
  if (counts && before.bodies.has(body)) return;
  if (counts && !before.answered) {
    before.bodies.add(body);
    before.last = clock.now;
  } else {
    before?.stop();
    const asked = {
      bodies: new Set([body]),
      last: clock.now,
      answered: false,
      lost,
      stop: heard(cmd, () => {
        asked.answered = true;
      }),
    };
    latest().set(cmd, asked);
  }
  send(cmd, draft);
}
