/*
 * Shows daily rewards on two pages, free ones and ones for sale, picked by tabType. ChkRD and
 * DrawUI share the set of seen days: drawing the sale page fills it, and ChkRD leaves those days
 * out of the dot.
 */
import { hefuzi2UI } from '#gen/ui';
import { once, type SignLine, signPage, signWaits } from '#kit';
import { claimLine, HuiGui, ReturnPanel } from './ReturnPanel.ts';

/** A reward for each day that he comes; further ones are for sale. */
export class ManagerPlayerRegressionLogin extends ReturnPanel<hefuzi2UI> {
  static getMe = once(() => new ManagerPlayerRegressionLogin(hefuzi2UI, HuiGui.Login));
  /** Days for sale want attention until he has looked at them. */
  readonly #seen = new Set<number>();
  override InitLay() {
    this.ui.tabType.selectHandler = () => {
      // Drawing comes first because it marks the days for sale as seen; the other way round the
      // dot would stay until the next check.
      this.Redraw();
      this.ChkRD();
    };
  }
  override Opened() {
    super.Opened();
    this.ui.tabType.selectedIndex = 0;
  }
  getClicked(day: number) {
    return this.#seen.has(day);
  }
  get #days(): SignLine[] {
    return this.lines().map(({ tpl, got, can }) => ({
      place: tpl.subID,
      rwds: tpl.rwd,
      goods: Number(tpl.recId),
      got,
      can,
      take: () => claimLine(tpl),
    }));
  }
  override ChkRD() {
    const days = this.#days;
    const free = signWaits(days, false);
    const paid = signWaits(
      days.filter(({ place }) => !this.getClicked(place)),
      true,
    );
    this.tell(free || paid);
    // The window's tab is told even without a view; the two marks below belong to the view.
    if (!this.view) return;
    this.ui.imgTip0.visible = free;
    this.ui.imgTip1.visible = paid;
  }
  override DrawUI() {
    const selling = this.ui.tabType.selectedIndex === 1;
    const days = this.#days;
    this.showPicture(this.ui.imgAD);
    // A day that cannot be had yet is not marked, so it still raises the dot when its turn comes.
    if (selling) for (const { can, place } of days) if (can) this.#seen.add(place);
    this.ui.listDays.array = signPage(days, selling);
  }
}
