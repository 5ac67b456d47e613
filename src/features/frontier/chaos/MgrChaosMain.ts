import { ChaosMainUI } from '#gen/ui';
import { MgrCmn, once } from '#kit';

/** What is to come. */
export class MgrChaosMain extends MgrCmn<ChaosMainUI> {
  static getMe = once(() => new MgrChaosMain(ChaosMainUI));
}
