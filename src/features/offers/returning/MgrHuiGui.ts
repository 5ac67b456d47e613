// The window for players who have come back. The server tells which of its tabs are open.
import { TplPlayerRegression } from '#gen/tables';
import { huiguizhuUI } from '#gen/ui';
import { type ActPage, ManagerActFrame, type MgrCmn, once, row } from '#kit';
import { ManagerPlayerRegreHY } from './ManagerPlayerRegreHY.ts';
import { ManagerPlayerRegressionGift } from './ManagerPlayerRegressionGift.ts';
import { ManagerPlayerRegressionLogin } from './ManagerPlayerRegressionLogin.ts';
import { ManagerPlayerRegressionShop } from './ManagerPlayerRegressionShop.ts';
import { ManagerPlayerRegressionZL } from './ManagerPlayerRegressionZL.ts';
import { HuiGui } from './ReturnPanel.ts';

const HOME_ICON = 58;

/**
 * Everything shown here comes from one map of open tabs: which pages are offered, their dots, the
 * dot of the window and its icon on the home screen. "28.129" fills the map, and the tabs correct
 * their own entries through setSubActTip.
 */
export class MgrHuiGui extends ManagerActFrame<huiguizhuUI> {
  static getMe = once(() => new MgrHuiGui(huiguizhuUI, { big: [], dot: 'RedEm_R36' }));
  /** The tabs that are open, and whether something waits there. */
  readonly #tabs = new Map<number, boolean>();
  override on = this.msgs({
    '28.129': ({ reddot }) => {
      // An empty list closes every tab. A list with entries changes just the tabs that it names;
      // the others keep their state.
      if (!reddot.length) this.#tabs.clear();
      for (const { subid, isopen, hasdot } of reddot) {
        // The pass reckons for itself whether something waits, so the server's hasdot is not used
        // for it.
        if (isopen) this.#tabs.set(subid, subid === HuiGui.ZhanLing ? this.PlayerRegreZL.waits : hasdot);
        else this.#tabs.delete(subid);
      }
      this.changed();
    },
  });
  override MgrInit() {
    super.MgrInit();
    this.addPages(
      this.#page(HuiGui.Login, '登录奖励', ManagerPlayerRegressionLogin.getMe),
      this.#page(HuiGui.Gift, '回归礼包', ManagerPlayerRegressionGift.getMe),
      this.#page(HuiGui.HuoYue, '活跃宝箱', ManagerPlayerRegreHY.getMe),
      this.#page(HuiGui.Mall, '回归商店', ManagerPlayerRegressionShop.getMe),
      this.#page(HuiGui.ZhanLing, '回归战令', ManagerPlayerRegressionZL.getMe),
    );
  }
  #page(type: number, name: string, panel: () => MgrCmn): ActPage {
    // Looked up when asked, so a missing row gives no picture and the tab's number as its rank.
    const first = () => row(TplPlayerRegression, { type });
    panel(); // it hears how it stands before it is opened
    return {
      name,
      panel,
      // A key in the map means open, even where its value is false; waits below asks for the
      // value.
      offered: () => this.#tabs.has(type),
      waits: () => this.#tabs.get(type) === true,
      get btnRes() {
        return first()?.btnRes ?? '';
      },
      get rankID() {
        return first()?.index ?? type;
      },
    };
  }
  get PlayerRegressionHy() {
    return ManagerPlayerRegreHY.getMe();
  }
  get PlayerRegreZL() {
    return ManagerPlayerRegressionZL.getMe();
  }
  /** A tab tells whether something waits there. */
  setSubActTip(type: number, on: boolean) {
    // The panels live from the start and may report while their tab is closed; without the first
    // check such a report would open it. The second ends a report that brings nothing new.
    if (!this.#tabs.has(type) || this.#tabs.get(type) === on) return;
    this.#tabs.set(type, on);
    this.changed();
  }
  override Opened() {
    this.changed();
  }
  override ChkRD() {
    this.dot([...this.#tabs.values()].includes(true), this.hub.dot);
    // The icon stays as long as one tab is open, whether or not something waits there.
    this.homeBtn(HOME_ICON, this.#tabs.size > 0);
  }
}
