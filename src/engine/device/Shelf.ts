// Files of one kind: each comes once however many want it, and stays when somebody asked for that.
import type { LoadHow } from '../device.ts';
import type { Job, Queue } from './Queue.ts';

export type Answer<C> = (content: C | Error) => void;
export type Progress = (part: number) => void;
/** Gets a file and answers once; the function returned gives it up. */
export type Get<C> = (path: string, answer: Answer<C>, progress: Progress) => () => void;

interface Wait<C> {
  done: (content: C | undefined) => void;
  progress: Progress | undefined;
}
interface Wanted<C> extends Job {
  keep: boolean;
  waits: Set<Wait<C>>;
  stop?: () => void;
}

/**
 * A path stands in #wanted from its first load until it arrives or is dropped, and its job stays
 * in the queue just as long. It goes to #kept if anyone asked for that.
 */
export class Shelf<C> {
  #kept = new Map<string, C>();
  #wanted = new Map<string, Wanted<C>>();
  /** `soon` runs something a moment later; a fault in it is nobody else's. */
  constructor(
    readonly queue: Queue,
    readonly soon: (run: () => void) => void,
    readonly get: Get<C>,
    readonly failed: (path: string, why: Error) => void,
  ) {}

  load(path: string, done: Wait<C>['done'], { priority = 1, keep = false, progress }: LoadHow) {
    const wait = { done, progress };
    const kept = this.#kept.get(path);
    if (kept !== undefined) {
      // What is kept is answered by way of `soon` as well, so callers meet the same order of
      // events either way. Clearing the set cancels an answer that has not run yet.
      const waits = new Set([wait]);
      this.#answer(waits, kept);
      return () => waits.clear();
    }
    const old = this.#wanted.get(path);
    const file = old ?? this.#want(path);
    file.waits.add(wait);
    // Wishes add up and are not taken back: a file stays to be kept even when the one who asked
    // for that has cancelled, and its priority can only become more urgent.
    file.keep ||= keep;
    file.priority = Math.min(file.priority, priority);
    // Comes after the wait and the priority are set, because the queue may begin the job within
    // this call.
    if (!old) this.queue.add(file);
    return () => {
      file.waits.delete(wait);
      if (!file.waits.size) this.#drop(path, file);
    };
  }
  cancel(path: string) {
    const file = this.#wanted.get(path);
    if (!file) return;
    this.#drop(path, file);
    // Unlike those who cancel for themselves, everyone still waiting hears of it, with undefined;
    // `failed` is not called.
    this.#answer(file.waits, undefined);
  }
  cached(path: string) {
    return this.#kept.get(path);
  }
  release(path: string) {
    this.#kept.delete(path);
  }

  #want(path: string) {
    const file: Wanted<C> = {
      priority: 4,
      keep: false,
      waits: new Set(),
      // The comparison with `file` shuts out a late answer: after a drop the path is gone from the
      // map, or belongs to a newer request.
      begin: () => {
        file.stop = this.get(
          path,
          (content) => this.#wanted.get(path) === file && this.#arrived(path, file, content),
          (part) => {
            for (const wait of file.waits) wait.progress?.(part);
          },
        );
      },
    };
    this.#wanted.set(path, file);
    return file;
  }
  #arrived(path: string, file: Wanted<C>, content: C | Error) {
    // Taken out before anyone is answered, so that a `done` which loads the same path again finds
    // the kept content or starts a new request.
    this.#wanted.delete(path);
    if (content instanceof Error) this.failed(path, content);
    else if (file.keep) this.#kept.set(path, content);
    this.#answer(file.waits, content instanceof Error ? undefined : content);
    this.queue.end(file);
  }
  #drop(path: string, file: Wanted<C>) {
    // Cancelling after the file has arrived, or after the path was asked for anew, must not touch
    // the newer request.
    if (this.#wanted.get(path) !== file) return;
    this.#wanted.delete(path);
    // There is no `stop` yet while the job still waits for its turn; then leaving the queue is
    // enough.
    file.stop?.();
    this.queue.end(file);
  }
  #answer(waits: Set<Wait<C>>, content: C | undefined) {
    // Deleting succeeds once, and fails for a wait that was cancelled in the meantime, so each
    // `done` runs at most once and not after its cancellation.
    for (const wait of waits) this.soon(() => waits.delete(wait) && wait.done(content));
  }
}
