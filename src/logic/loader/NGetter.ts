// The module of the resources: where they lie, and what of them comes first.
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { notify, raise } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { logger } from '../../utils/log/Logger.ts';
import { DOORS, STEPS } from './steps.ts';
import { TaskLoader } from './TaskLoader.ts';
import { addressOf } from './versions.ts';

export class NGetter extends CmnModuleLeader {
  static getMe = once(() => new NGetter());
  override InitLeader() {
    device.loader.address = addressOf;
    clock.loop(1000, this, TaskLoader.RunCleanNoneRef);
  }
  /** Goes through all steps, and stops where the player must act. */
  async StartUp() {
    for (const { door, desc, fault, run } of STEPS.filter(({ when }) => when?.() ?? true)) {
      const report = (progress: number, text = desc) => notify('BCShowProGress', { desc: text, progress, curDoor: door, maxDoor: DOORS });
      report(0);
      try {
        await run(report);
        report(1);
      } catch (e) {
        logger.error(`${fault ?? desc} ${e}`);
        if (fault) return raise('LoadingFailed', fault);
      }
    }
    notify('LoadingStage1Comp');
  }
}
