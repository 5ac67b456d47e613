// Work that is done a few at a time, what matters most first.
const AT_ONCE = 5;

export interface Job {
  /** Lower ones begin first; equal ones in their order. */
  priority: number;
  begin(): void;
}
export class Queue {
  #waiting = new Set<Job>();
  #running = new Set<Job>();
  add(job: Job) {
    this.#waiting.add(job);
    this.#next();
  }
  /** It is done, or not wanted any more. */
  end(job: Job) {
    this.#waiting.delete(job);
    if (this.#running.delete(job)) this.#next();
  }
  #next() {
    while (this.#waiting.size && this.#running.size < AT_ONCE) {
      const job = [...this.#waiting].reduce((first, other) => (other.priority < first.priority ? other : first));
      this.#waiting.delete(job);
      this.#running.add(job);
      job.begin();
    }
  }
}
