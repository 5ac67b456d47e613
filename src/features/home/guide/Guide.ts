import type { TblGuide } from '#gen/tables';
import { by, GameAction } from '#kit';
import { GuideVQYinDao } from './GuideVQYinDao.ts';
import { LayGuideTalkVer2 } from './LayGuideTalkVer2.ts';

/** Guides to a function of the game: they end when the player goes elsewhere. */
const SYSTEM = 2;

/** A guide that runs, or waits to: it takes the player through its steps. */
export class Guide {
  readonly guideID: number;
  readonly IsSysGuide: boolean;
  finished = false;
  /** A step has looked for its target for a long time. */
  LWaiting = false;
  Cur: GuideVQYinDao | undefined;
  /** What is still to come, the last one first. */
  readonly m_Steps: TblGuide[];

  /** `done` runs when it is over, however it ended. */
  constructor(
    steps: readonly [TblGuide, ...TblGuide[]],
    readonly done?: () => void,
  ) {
    this.guideID = steps[0].guideID;
    this.IsSysGuide = steps[0].guideType === SYSTEM;
    this.m_Steps = [...steps].sort(by((step) => -step.prog));
  }
  /** The panel in which it goes on, if that is open. */
  GetNextUIComp() {
    const next = this.m_Steps.at(-1);
    return next && GuideVQYinDao.panelOf(next);
  }
  Check() {
    if (this.Cur?.finished) this.Cur = undefined;
    else if (this.Cur) this.Cur.CheckProc();
    else {
      const next = this.m_Steps.pop();
      if (next) this.Cur = new GuideVQYinDao(this, next);
      else this.terminate();
    }
  }
  /** Before its last step, the player still gets what that would have done. */
  terminate() {
    if (this.finished) return;
    this.finished = true;
    this.Cur?.EndLSpeak();
    LayGuideTalkVer2.getMe().TurnOff();
    const [last] = this.m_Steps;
    if (last?.gameAct) GameAction.doAction(last.gameAct);
    this.done?.();
  }
}
