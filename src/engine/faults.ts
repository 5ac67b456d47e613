// One call that fails must not keep the others of its frame from running.

export const faults = {
  /** Told of each; the page logs them, a test lets them through. */
  tell(e: unknown): void {
    throw e;
  },
};
export function attempt(run: () => void) {
  try {
    run();
  } catch (e) {
    faults.tell(e);
  }
}
