// The workshop: what makes things out of others, or takes them apart. Its pages bring themselves.
import { combineUI } from '#gen/ui';
import { FunctionID, GlobalRef, once, TabFrame, type TabPage } from '#kit';
import { breakable, canInten, feedable, ordinary } from './forge.ts';

export class BookCombine extends TabFrame<combineUI> {
  static getMe = once(() => new BookCombine(combineUI, 'tabOper'));
  override fun = FunctionID.FID_Com;
  override cfg = { free: true, beside: ['s_Bag'] as const };
  override on = this.msgs({
    '3.16': () => this.Combine5RD(),
    '3.19': () => this.Combine5RD(),
    '3.180': () => this.Combine5RD(),
    '2.6:3.140': () => this.Combine5RD(),
    UIE_ConInited: () => this.Combine5RD(),
  });
  /** Whoever is led here from one of its pages comes to the first. */
  override TurnOn() {
    if (this.isOpen) this.ui.tabOper.selectedIndex = 0;
    return super.TurnOn();
  }
  openMan(page: TabPage) {
    return page.TurnOn();
  }
  override Opened() {
    this.Combine5RD();
  }
  /** Whether something that the main line-up wears can be made better. */
  Combine5RD() {
    const worn = fighters().flatMap(({ OnlyID }) => ordinary(OnlyID));
    this.dot(worn.some(canInten), 'RedEm_QIANGHUA');
    this.dot(
      worn.some((piece) => feedable(piece) || breakable(piece)),
      'RedEm_ZHULING',
    );
  }
}
/** Those of the main line-up. */
export const fighters = () => GlobalRef.s_FormationMgr.GetHerosInType(0);
