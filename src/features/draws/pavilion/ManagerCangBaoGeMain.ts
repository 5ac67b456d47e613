// The treasure pavilion: a hunt from floor to floor, and what belongs to it on further tabs.
import { CangBaoGeMainUI } from '#gen/ui';
import { ActivityDefine, ButtonIdDefine, ManagerActFrame, once } from '#kit';

export class ManagerCangBaoGeMain extends ManagerActFrame<CangBaoGeMainUI> {
  static getMe = once(
    () =>
      new ManagerCangBaoGeMain(CangBaoGeMainUI, {
        big: [ActivityDefine.AD_CANGBAOGE],
        dot: 'RedEm_CANGBAOGE_MAIN',
        icon: ButtonIdDefine.BID_CANGBAOGE,
      }),
  );
  /** What was won in the hunt may have reached goals on other tabs. */
  override onOpen = this.whileOpen({ hunted: () => this.ask() });
}
