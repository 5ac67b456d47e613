// Requests from buttons that stay on the screen until the server has answered.
import { clock } from '../../engine/clock.ts';
import { DOUBLE_TAP } from '../../engine/finger.ts';
import { listen, listenAll } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { type CmdIn, type CmdOut, type Draft, net, send } from '../../net/net.ts';

/** A request that gets no answer may be repeated after this. */
const PATIENCE = 5000;

interface Request {
  body: string;
  sent: number;
  answered: boolean;
  stop: () => void;
}
/** The last request of each command. What a lost link has dropped is forgotten when the player is back in the game. */
const latest = once(() => {
  const all = new Map<string, Request>();
  listen('2.47', () => {
    for (const { stop } of all.values()) stop();
    all.clear();
  });
  return all;
});
/** Sends a request, unless the very same one went out a double tap ago or waits for any of its answers. */
export function sendOnce<C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, ...answers: (keyof CmdIn | `2.6:${string}`)[]) {
  if (!net.isUp()) return send(cmd, draft); // which tells the player
  const body = JSON.stringify(draft, (_, value) => (typeof value === 'bigint' ? String(value) : value));
  const last = latest().get(cmd);
  if (last?.body === body && clock.now - last.sent < (last.answered ? DOUBLE_TAP : PATIENCE)) return;
  last?.stop();
  const answered = () => {
    request.answered = true;
  };
  const request = {
    body,
    sent: clock.now,
    answered: false,
    stop: listenAll(Object.fromEntries(answers.map((answer) => [answer, answered]))),
  };
  latest().set(cmd, request);
  send(cmd, draft);
}
