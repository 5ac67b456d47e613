// The box with texts that the law asks for: whom the game suits, and what the player agrees to.
import type { denglu2UI } from '#gen/ui';
import { CommonColor, cStr, html, Markup, queryAgreement, TryProcJson, translateEscapeCode } from '#kit';
import { Drawer } from './Drawer.ts';

const INK = CommonColor.CC_Brown_L;
const AGES = [
  '1、本游戏是一款以历史战争为题材的角色养成策略游戏，画面写意，适用于年满16周岁及以上的用户，建议未成年人在家长监护下使用。',
  '2、本游戏的故事取材于历史，部分背景与人物经过艺术加工，请勿与真实历史混淆。',
  '3、游戏中有以概率获得内容的玩法，并按规定进行实名认证。未成年用户的游戏时长、登录时段受防沉迷系统限制，充值时会收到提醒。',
  '4、游戏内有文字聊天功能，聊天内容经过敏感词过滤，并可随时举报不当言论。',
  '5、综合以上内容，本游戏的适龄等级为16+。',
];
const BREAK = new Markup('<br/>');
/**
 * Breaks go between lines, none before the first: two lines a and b become a, BREAK, b.
 */
const lines = (words: readonly string[]) => words.flatMap((line, n) => (n ? [BREAK, line] : [line]));

/** What a browser shows of a page; any other text as it is. */
function readable(page: string) {
  if (!/<\w+[^>]*>/.test(page)) return page;
  // The order matters. Head, style and script go with their contents while their tags can still be
  // found, and white space is collapsed before line ends are put in, or it would swallow them.
  // `<p>a</p> <p>b</p>` ends as a and b on two lines.
  return page
    .replace(/<!--.*?-->|<(head|style|script)\b.*?<\/\1>/gis, '')
    .replace(/\s+/g, ' ')
    .replace(/ ?(<br\b[^>]*>|<\/(p|div|h\d|li|tr)>) ?/gi, '\n')
    .replace(/<[/!a-z][^>]*>/gi, '')
    .trim();
}

export class Reader {
  readonly drawer: Drawer;

  constructor(readonly ui: denglu2UI) {
    this.drawer = new Drawer(ui.boxAgeTip, ui.imgAgeTipsBg, { in: 200, out: 200 });
    ui.btnCloseAgeTip.tap = () => this.drawer.close();
    ui.imgAgeTips.tap = () => this.#show('适龄提示', html`${cStr('【提示说明】', INK, 24)}${BREAK}${cStr(lines(AGES), INK, 22)}`);
    ui.labAgeTitle.font = { ...ui.labAgeTitle.font, style: 'title', size: 30, align: 'center' };
    ui.labAgeTip.font = { ...ui.labAgeTip.font, size: 22, lineHeight: 32 };
  }
  async agreement(type: '用户协议' | '隐私政策') {
    // Opens empty at once; the title set here is what the late answer is checked against.
    this.#show(type, html``);
    const page = await queryAgreement(type).catch(() => '');
    // A failed request gives an empty text, a refusal gives false, and both end in the same
    // apology.
    const words = TryProcJson(page) === undefined && readable(page); // a refusal comes as JSON
    // Drops the answer if the player has closed the box or turned to another text meanwhile.
    if (this.drawer.isOpen && this.ui.labAgeTitle.text === type)
      this.#show(type, cStr(translateEscapeCode(words || '暂时无法显示，请稍后再试'), INK, 22));
  }
  /**
   * Scrolls back to the top, since all texts share one panel.
   */
  #show(title: string, words: Markup) {
    const { labAgeTitle, labAgeTip, pAge } = this.ui;
    labAgeTitle.text = title;
    labAgeTip.html = words;
    pAge.scrollBar.value = 0;
    this.drawer.open();
  }
}
