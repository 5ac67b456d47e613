// The app shell around the game, as far as the game may call it.

export interface AppShell {
  call(method: string, argument?: unknown): void;
  callWithBack(then: (answer: unknown) => void, method: string, argument?: unknown): void;
  /** The device's own button for going back. */
  onBack?(run: () => void): void;
  ShareAppMessage?(title: string): void;
}
/** Calls a method of the shell, which answers to `then`. */
export function nativeMethod(shell: AppShell, method: string, then?: (answer: unknown) => void, argument?: unknown) {
  const more = argument === undefined ? [] : [argument];
  if (then) shell.callWithBack(then, method, ...more);
  else shell.call(method, ...more);
}
