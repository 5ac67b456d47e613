// The rules of the two cities, page by page.
import { Tbl2CityIntro } from '#gen/tables';
import { shuangchengTipUI } from '#gen/ui';
import { cell, MgrCmn, once, rows, set } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    CityIntroBox: Tbl2CityIntro;
  }
}
export class Mgr2CityTip extends MgrCmn<shuangchengTipUI> {
  static getMe = once(() => new Mgr2CityTip(shuangchengTipUI));
  override cfg = { free: true, hideSheildTip: true };
  override tap = this.taps({
    btnNext: () => this.#turnTo(this.ui.tabCircle.selectedIndex + 1),
    btnOff: () => this.TurnOff(),
  });

  override InitLay() {
    const { listIntro, tabCircle } = this.ui;
    const { scrollBar } = listIntro;
    tabCircle.selectHandler = (page) => this.#turnTo(page);
    set(scrollBar, { rollRatio: 0 });
    // After a drag the nearest page wins: a scroll of 1.6 pitches rounds to page 2.
    scrollBar.on('end', () => this.#turnTo(Math.round(scrollBar.value / listIntro.pitch)));
  }
  override Opened() {
    const { listIntro, tabCircle } = this.ui;
    listIntro.array = rows(Tbl2CityIntro);
    listIntro.scrollTo(0);
    tabCircle.selectedIndex = 0;
    // Called outright, so the buttons are right for the first page even if the tab already stood
    // at 0.
    this.#turnTo(0);
  }
  /**
   * The button, the circles, the end of a drag and the opening all come through here, which keeps
   * the circles, the list and the buttons on the same page.
   */
  #turnTo(page: number) {
    const { listIntro, tabCircle, btnNext, btnOff } = this.ui;
    // With three pages, page 2 is the last: there the button to go on gives way to the one that
    // closes.
    const last = page >= listIntro.array.length - 1;
    tabCircle.selectedIndex = page;
    listIntro.tweenTo(page);
    btnNext.visible = !last;
    btnOff.visible = last;
  }
}
/** What each page is about: the boss, the towns, the war. */
const MARKS = ['demon', 'gate', 'swords'];
cell('CityIntroBox', (k, { index, showpic, desc }) => {
  // The rows count from 1 and the marks from 0; a page beyond the third gets the scroll.
  k.imgMark.look = MARKS[index - 1] ?? 'scroll';
  k.imgShow.skin = showpic;
  k.htmlIntro.html = desc;
});
