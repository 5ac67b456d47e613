// The manual, and the bubble that points at it.
import { homeEntries, provide } from '#kit';
import { BubbleShouce } from './BubbleShouce.ts';
import './cells.ts';
import type { Target } from './entries.ts';
import { MgrSysGuideMain } from './MgrSysGuideMain.ts';

declare module '#refs' {
  interface Slots {
    sys_guide: sys_guide;
    BubbleShouce: { Vis(visible: boolean): void };
    s_taskMap: s_taskMap;
  }
  interface sys_guide extends Panel {
    /** Opens at a function. */
    open(fun: number): void;
    opSysBubble(): void;
  }
  // needed of others
  interface s_taskMap {
    /** Counts what the client knows itself: heroes, seals and the like. */
    compArr2(targets: readonly Target[]): void;
  }
}
provide('sys_guide', MgrSysGuideMain.getMe);
provide('BubbleShouce', BubbleShouce.getMe);
homeEntries({ btnSysGuide: () => MgrSysGuideMain.getMe().TurnOn() });
