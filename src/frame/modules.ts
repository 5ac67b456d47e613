// Modules: the parts of the client that are there from start to end and talk by notices.
import { clock } from '../engine/clock.ts';
import { deliver, listenAll, type Msgs } from './hub.ts';

/** Each has a `static getMe = once(...)`, and its place in `src/modules.ts`. */
export abstract class CmnModuleLeader {
  /** What it hears. No notice is delivered before all modules have started. */
  on: Msgs = {};
  boot() {
    listenAll(this.on);
    this.InitLeader();
  }
  InitLeader() {}
}
export type Modules = readonly (() => CmnModuleLeader)[];

/** Starts them one after the other, in the order in which they hear of what concerns several; then notices flow. */
export function SysBoost(modules: Modules) {
  for (const getMe of modules) getMe();
  clock.loopFrames(1, SysBoost, deliver);
}
