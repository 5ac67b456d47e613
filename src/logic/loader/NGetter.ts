// The module of the resources: where they lie, and what of them comes first.
import { clock } from '../../engine/clock.ts';
import { notify, raise } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { logger } from '../../utils/log/Logger.ts';
import { DOORS, STEPS, type Step } from './steps.ts';
import { TaskLoader } from './TaskLoader.ts';

export class NGetter extends CmnModuleLeader {
  static getMe = once(() => new NGetter());
  override InitLeader() {
    clock.loop(1000, this, TaskLoader.RunCleanNoneRef);
  }
  /** Whether all has been loaded, once that is known: nobody enters the game before. */
  loading = Promise.resolve(true);
  StartUp() {
    this.loading = load();
  }
}

/** The versions come first: the addresses of all the rest follow from them. */
async function load() {
  const steps = STEPS.filter(({ when }) => when?.() ?? true);
  const done = (await inTurn(steps.slice(0, 1))) && (await inTurn(steps.slice(1)));
  if (done) notify('LoadingStage1Comp');
  return done;
}
/** What the steps need comes side by side; each is shown and finished in its turn. Stops where the player must act. */
async function inTurn(steps: readonly Step[]) {
  for (const { desc, fault, finish } of steps.map((step) => ({ ...step, finish: begin(step) })))
    try {
      await finish();
    } catch (e) {
      logger.error(`${fault ?? desc} ${e}`);
      if (!fault) continue;
      raise('LoadingFailed', fault);
      return false;
    }
  return true;
}
function begin({ door, desc, run }: Step) {
  let last = { desc, progress: 0 };
  let shown = false;
  const show = () => notify('BCShowProGress', { ...last, curDoor: door, maxDoor: DOORS });
  const report = (progress: number, text = desc) => {
    last = { desc: text, progress };
    if (shown) show();
  };
  const there = run(report);
  there.catch(() => {}); // heard in its turn
  return async () => {
    shown = true;
    show();
    await (await there)?.();
    report(1);
  };
}
