// The tutorial: what asks for a guide, and what a guide needs to lead the player there.
import type { TplStory } from '#gen/tables';
import { type Node, provide, type View } from '#kit';
import { LayJuQingSpeak } from './LayJuQingSpeak.ts';
import { MgrGuide } from './MgrGuide.ts';

declare module '#refs' {
  interface Slots {
    s_YuanZhengMgr: s_YuanZhengMgr;
    LayJuQingSpeak: LayJuQingSpeak;
  }
  interface s_YinDao {
    /** Tells whether the player gets to see it. */
    AddGuide(guide: number): boolean;
    DelGuide(guide: number): void;
    EndNowGuide(): void;
    /** The player has tapped what was said to him. */
    ChkSkip(): void;
    pause(): void;
    resume(): void;
    readonly isPause: boolean;
    readonly NowGuide: RunningGuide | undefined;
  }
  interface RunningGuide {
    readonly guideID: number;
    terminate(): void;
  }
  interface LayJuQingSpeak {
    /** `done` is called once, when the line ends. */
    speak(line: TplStory, done?: () => void): void;
    disposeMe(): void;
  }
  // needed of others
  interface s_HDEntry {
    /** Brings a part of the city to the middle. */
    ChkTween2(target: Node): void;
  }
  interface s_YuanZhengMgr {
    readonly view: View | undefined;
  }
}
provide('s_YinDao', MgrGuide.getMe);
provide('LayJuQingSpeak', LayJuQingSpeak.getMe);
