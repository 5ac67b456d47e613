// Delivery of commands and events to whoever listens.
import { logger } from '../utils/log/Logger.ts';

type Listener = (body: never) => void;
const listeners = new Map<string, Set<Listener>>();

export const hub = {
  /** Told of a listener that fails; the others still run. */
  failed: (name: string, e: unknown) => logger.error(`a listener of ${name} failed: ${e instanceof Error ? e.stack : e}`),
  reset: () => listeners.clear(),
};
/** Calls every listener, in the order in which they came. */
export function emit(name: string, body: unknown) {
  for (const run of [...(listeners.get(name) ?? [])])
    try {
      run(body as never);
    } catch (e) {
      hub.failed(name, e);
    }
}
export function listen(name: string, run: Listener) {
  let all = listeners.get(name);
  if (!all) listeners.set(name, (all = new Set()));
  all.add(run);
  return () => void all.delete(run);
}
