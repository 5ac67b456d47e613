// The help behind every question mark.
import { type TextName, texts } from '#gen/texts';
import { tishiUI } from '#gen/ui';
import { html, type Words } from '../../engine/markup.ts';
import { marks } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import { once } from '../../frame/once.ts';
import { richText, type TextId } from '../../utils/StrUtils.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { fitSnugly } from './TipsCmn.ts';

/**
 * The text area grows no higher than this: a text of 568 with both edges just reaches 600.
 */
const MOST = 600;
const EDGE = 16;
/** A short help in whose place a longer one is shown. */
const SHORT = texts['将英雄放入羁绊位，可为主公和同阵英雄增加属性。'];
const LONG = '1. 将英雄放入羁绊栏位，可同时提升主公与上阵英雄的属性。2…';

export class PanelIntro extends MgrCmn<tishiUI> {
  static getMe = once(() => new PanelIntro(tishiUI));
  override cfg = { free: true };
  /**
   * Held between `showDescStr` and `Opened`, so it must be set before `TurnOn`.
   */
  #words: Words = '';

  showDesc(text: TextName | TextId) {
    this.showDescStr(richText(text === SHORT ? LONG : text));
  }
  showDescStr(words: Words) {
    this.#words = words;
    this.TurnOn();
  }
  override InitLay() {
    const { htmlCotent, pIntro } = this.ui;
    // The rest of the font is copied, so only alignment and line height change.
    htmlCotent.font = { ...htmlCotent.font, align: 'left', lineHeight: 36 };
    set(htmlCotent, { x: EDGE, y: EDGE, width: pIntro.width - 2 * EDGE });
  }
  override Opened() {
    const { htmlCotent, pIntro } = this.ui;
    htmlCotent.html = html`${this.#words}`;
    // The text is set first, because its height decides that of the area around it.
    pIntro.height = Math.min(MOST, htmlCotent.textHeight + 2 * EDGE);
    // The panel is reused, and would otherwise keep the scroll position of the last text.
    pIntro.scrollBar.value = 0;
    fitSnugly(this);
  }
}
/** Opens a help text. */
export const showDesc = (text: TextName | TextId) => PanelIntro.getMe().showDesc(text);
// Gives a help mark its tap; the text is looked up only when tapped.
marks.help = (button, text) => {
  button.tap = () => showDesc(text as TextId);
};
