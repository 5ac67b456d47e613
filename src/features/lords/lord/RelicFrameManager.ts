// The window around all pages of the lords.
import { shenqizhuUI } from '#gen/ui';
import { once, TabFrame } from '#kit';
import { Shown } from '../lords.ts';

export class RelicFrameManager extends TabFrame<shenqizhuUI> {
  static getMe = once(() => new RelicFrameManager(shenqizhuUI, 'tabRelicSys'));
  /** Tabs come with the first lord who acts. */
  refreshBtnState() {
    this.nav?.refresh();
  }
  override Closed() {
    Shown.getMe().lord = 0;
  }
}
