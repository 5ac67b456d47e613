// Modules: the parts of the client that are there from start to end and talk by notices.
import { clock } from '../engine/clock.ts';
import { deliver, listenAll, type Msgs } from './hub.ts';

/** The base of a module's leader. Each has a `static getMe = once(...)`, and its place in `src/modules.ts`. */
export abstract class CmnModuleLeader {
  /** What it hears; everything it asks for before that waits until all modules have started. */
  on: Msgs = {};
  boot() {
    listenAll(this.on);
    this.InitLeader();
  }
  InitLeader() {}
  /** Every 30 ms. */
  update() {}
}
/** Starts the modules, one after the other, and what drives them: waiting notices in every frame, and updates. */
export function SysBoost(modules: readonly (() => CmnModuleLeader)[]) {
  const leaders = modules.map((start) => start());
  clock.loop(1, leaders, deliver);
  clock.loop(30, leaders, () => {
    for (const leader of leaders) leader.update();
  });
}
