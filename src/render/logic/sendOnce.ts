// Requests from buttons that stay on the screen until the server has answered.
import { clock } from '../../engine/clock.ts';
import { listenAll } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { type CmdIn, type CmdOut, type Draft, send } from '../../net/net.ts';

/** Two taps within this many milliseconds are meant as one. */
export const DOUBLE_TAP = 300;
/** A request that gets no answer may be repeated after this. */
const PATIENCE = 5000;

/** The last request of each command. */
const latest = once(() => new Map<string, { body: string; sent: number; answered: boolean; stop: () => void }>());

/** Sends a request, unless the very same one is still unanswered, or one of its kind went out a double tap ago. */
export function sendOnce<C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, answer: keyof CmdIn | `2.6:${string}`) {
  const body = JSON.stringify(draft, (_, value) => (typeof value === 'bigint' ? String(value) : value)),
    last = latest().get(cmd);
  if (last && clock.now - last.sent < (last.body === body && !last.answered ? PATIENCE : DOUBLE_TAP)) return;
  last?.stop();
  const answered = () => {
      request.answered = true;
    },
    request = { body, sent: clock.now, answered: false, stop: listenAll({ [answer]: answered }) };
  latest().set(cmd, request);
  send(cmd, draft);
}
