// The window of all passes.
import { TblReward } from '#gen/tables';
import { zhanlingUI } from '#gen/ui';
import { GlobalData, once, row, set, showPicture, TabFrame, tabStrip } from '#kit';
import { MgrChooseZL } from './MgrChooseZL.ts';
import { daily, heroes, ladder, limited, secondLimited, skins, skinType, spirits, war } from './passes.ts';

const HOME_ICON = 6;
const MIN_LEVEL = 10;
/** The words beside a picture. */
const BESIDE = { wordsAt: 77, size: 21 };
/** By the numbers under which others know them. */
const PAGES = { 0: daily, 1: war, 2: heroes, 3: ladder, 4: limited, 5: secondLimited, 6: MgrChooseZL.getMe, 9: spirits };

/**
 * Holds the tabs while the pages do their own drawing; a page and its tab button are matched by
 * name.
 */
export class MgrNowmalZL extends TabFrame<zhanlingUI> {
  static getMe = once(() => new MgrNowmalZL(zhanlingUI, 'tabZL'));
  override endsWithDay = true;
  /**
   * Has to stand above the field that subscribes it, because fields are set from top to bottom.
   */
  #home = () => this.homeBtn(HOME_ICON, GlobalData.MyLev() >= MIN_LEVEL);
  override on = this.msgs({ '2.47': this.#home, UIE_MainPLev: this.#home });
  override onOpen = this.whileOpen({ passChanged: () => this.later(() => this.Redraw()) });
  override MgrInit() {
    // Calling each getter creates its page, skins included, before the window needs them.
    for (const page of [...Object.values(PAGES), ...skins]) page();
  }
  override InitLay() {
    this.nav?.showTabs(this.ui.tabZL.items.map((button) => ({ tag: button.name, button })));
  }
  override Opened() {
    const { pTab, tabZL, imgLeft: last, imgRight: next, imgTipPrev: lastDot, imgTipNext: nextDot } = this.ui;
    this.later(() => this.ending(tabStrip(pTab, tabZL, { next, last, nextDot, lastDot })));
  }
  override DrawUI() {
    for (const page of Object.values(PAGES)) {
      const { tab, record } = page();
      const button = this.ui.tabZL.items.find(({ name }) => name === tab);
      // A page without a name keeps the label that the button already has.
      if (button) button.label = record.name?.() || button.label;
    }
    this.#showSkins();
    this.nav?.refresh();
  }
  /** Each shows which skin it is about. */
  #showSkins() {
    const { item8, item9, item10, skin1, skin2, skin3 } = this.ui;
    for (const [n, [tab, picture]] of (
      [
        [item8, skin1],
        [item9, skin2],
        [item10, skin3],
      ] as const
    ).entries()) {
      // The place of the tab picks the reward type, whose text is the picture. With a picture the
      // words move beside it; without one they return to size 25 and no offset.
      const text = row(TblReward, { type: skinType(n) })?.text;
      showPicture(picture, text);
      set(tab, text ? BESIDE : { wordsAt: undefined, size: 25 });
    }
  }
  /** Opens one of the passes, if that runs. */
  TurnOnByIdx(tab: number) {
    // A number missing from the table, such as 7, finds no page and the result is false. A pass
    // that is not offered gives false too and opens nothing.
    const page = PAGES[tab as keyof typeof PAGES]?.();
    return page?.offered === true && page.TurnOn();
  }
}
