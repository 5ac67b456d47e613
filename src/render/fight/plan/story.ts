// The steps of a scripted story fight that are no skills.
import type { TplStory } from '#gen/tables';
import { made } from './made.ts';
import type { Scene } from './scene.ts';

declare module '#gen/net' {
  interface pbSingleCardAction {
    /** The line of a story that it comes from. */
    tpl?: TplStory;
  }
}
/** `type` of a line. */
export const StoryStep = { speaks: 1, stands: 2, enters: 3, casts: 4, effect: 5, bubble: 6 } as const;
/** A speech has no time in the plan: it holds the replay until it is over. */
const TAKES_TIME: readonly number[] = [StoryStep.enters, StoryStep.effect, StoryStep.bubble];

/** The unit of a line, as a record would list it. */
export const CreateObj = ({ fellowID, fellowLev, fellowPos, actorID, actorMaxHP, isFoe }: TplStory) =>
  made.unit({ tmpid: actorID, cardid: fellowID, cardlev: fellowLev, cardpos: fellowPos, isplayerteam: !isFoe, maxhp: actorMaxHP });

/** Returns how long the line takes. */
export function RunDetail({ troops, cues }: Scene, line: TplStory) {
  if (line.type === StoryStep.enters) troops.enter(troops.join(CreateObj(line)), line.fellowPos);
  cues.push({ at: 0, do: 'RunDetail', line });
  return TAKES_TIME.includes(line.type) ? line.lastTime : 0;
}
