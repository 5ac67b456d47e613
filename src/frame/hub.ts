// Who hears what: commands of the server, notices between modules, events of the client.
import type { CmdIn, stNoticeCode } from '#gen/net';
import type { Notices, UiEvents } from '#refs';
import { device } from '../engine/device.ts';
import { logger } from '../utils/log/Logger.ts';

type Heard = CmdIn & Notices & UiEvents;
/** What a module or a manager hears. Results of commands come one by one as well: `2.6:3.43`. */
export type Msgs = { [N in keyof Heard]?: (body: Heard[N]) => void } & { [R: `2.6:${string}`]: (result: stNoticeCode) => void };
type Body<T> = undefined extends T ? [body?: T] : [body: T];
type Listener = (body: never) => void;

/** Milliseconds that a frame gives to waiting notices. */
const FRAME = 16.7;
/** Milliseconds that it gives to the listeners of one of them. */
const SLICE = 33;
const listeners = new Map<string, Set<Listener>>();
/** Who has something to tell, and may be gone before its turn comes. */
export interface Source {
  gone: boolean;
}
interface CmnTotemNotice {
  name: string;
  body: unknown;
  from: Source | undefined;
  /** When it came, by the device's time. */
  at: number;
  /** Once it is in work: the listeners that it has yet to reach. */
  left?: Listener[];
}
/** The oldest first. */
const waiting: CmnTotemNotice[] = [];
/** The one that is in work. */
let told: CmnTotemNotice | undefined;

export const hub = {
  /** Told of a listener that fails; the others still run. */
  failed: (name: string, e: unknown) => logger.error(`a listener of ${name} failed: ${e instanceof Error ? e.stack : e}`),
  reset() {
    listeners.clear();
    waiting.length = 0;
    told = undefined;
  },
};
export function listen(name: string, run: Listener) {
  let all = listeners.get(name);
  if (!all) listeners.set(name, (all = new Set()));
  all.add(run);
  return () => void all.delete(run);
}
export function listenAll(msgs: Msgs) {
  const ends = Object.entries(msgs).map(([name, run]) => listen(name, run as Listener));
  return () => {
    for (const end of ends) end();
  };
}

/** Calls every listener at once, in the order in which they came. */
export function emit(name: string, body?: unknown) {
  for (const run of [...(listeners.get(name) ?? [])]) call(name, run, body);
}
/** Has every listener called in a later frame, after all that waits already; none when its source is gone by then. */
export function post(name: string, body?: unknown, from?: Source) {
  waiting.push({ name, body, from, at: device.now() });
}
/** When that came which is being heard, by the device's time: it has waited for as long as the page lay in the background, where no frames come. */
export const toldAt = () => told?.at ?? device.now();
/** An event of the client: heard before this returns. */
export const raise = <E extends keyof UiEvents>(event: E, ...[body]: Body<UiEvents[E]>) => emit(event, body);
/** A notice to other modules: heard in its turn. */
export const notify = <N extends keyof Notices>(notice: N, ...[body]: Body<Notices[N]>) => post(notice, body);

/** One frame's share of what waits. The next frame goes on at the very listener where this one stopped. */
export function deliver() {
  const started = device.now();
  while (waiting[0] && device.now() - started < FRAME && SyncExec(waiting[0])) waiting.shift();
}
/** Calls the listeners of a notice until the slice is used up; tells whether all have heard. */
function SyncExec(notice: CmnTotemNotice) {
  if (notice.from?.gone && !notice.left) return true;
  const started = device.now();
  const left = (notice.left ??= [...(listeners.get(notice.name) ?? [])]);
  told = notice;
  for (let run = left.shift(); run; run = left.shift()) {
    call(notice.name, run, notice.body);
    if (device.now() - started > SLICE) break;
  }
  told = undefined;
  return !left.length;
}
function call(name: string, run: Listener, body: unknown) {
  if (!listeners.get(name)?.has(run)) return; // taken away by an earlier one
  try {
    run(body as never);
  } catch (e) {
    hub.failed(name, e);
  }
}
