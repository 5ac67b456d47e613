// What is new, one tab a notice.
import type { denglu2UI } from '#gen/ui';
import { device, html, LoginDefine, Markup, type Notice, pStr, queryNotices } from '#kit';
import { Drawer } from './Drawer.ts';

/** Where the texts are kept that the account has seen. */
const seenID = () => `login.notices.${LoginDefine.s_Qid}`;
const WORDS = { size: 24, lineHeight: 34 };

/** Opens by itself when there is something new to read. The way into the game stays free below it. */
export class NoticeBoard {
  readonly drawer: Drawer;
  #notices: readonly Notice[] = [];

  constructor(readonly ui: denglu2UI) {
    this.drawer = new Drawer(ui.boxNotice, ui.imgCloseNotice, { in: 200, out: 200 });
    for (const way of [ui.boxServer, ui.btnEnterGame, ui.boxAgreement]) way.parent?.add(way);
    ui.btnNotice.tap = () => this.drawer.open();
    ui.btnCloseNotice.tap = ui.btnConfirmNotice.tap = () => this.drawer.close();
    ui.labNotice.font = { ...ui.labNotice.font, ...WORDS };
    ui.tabNotice.selectHandler = (index) => this.#select(index);
    ui.tabNotice.visible = false;
    ui.labNotice.html = html`${pStr('暂无公告', 'center')}`;
  }
  async load() {
    const notices = await queryNotices();
    const { tabNotice, pNotice } = this.ui;
    if (!notices.length || !tabNotice.stage) return;
    this.#notices = notices;
    tabNotice.labels = notices.map(({ type }) => type);
    tabNotice.visible = notices.length > 1;
    if (notices.length === 1) {
      pNotice.height += pNotice.y - tabNotice.y;
      pNotice.y = tabNotice.y;
    }
    const read = device.storage.get(seenID());
    const news = notices.findIndex(({ content }) => !Array.isArray(read) || !read.includes(content));
    tabNotice.selectedIndex = Math.max(0, news);
    if (news < 0 || this.ui.btnEnterGame.disabled) return; // who is on his way in reads it another time
    this.drawer.open();
    device.storage.set(
      seenID(),
      notices.map(({ content }) => content),
    );
  }
  #select(index: number) {
    const { labNotice, pNotice } = this.ui;
    const notice = this.#notices[index];
    if (!notice) return;
    labNotice.html = new Markup(notice.content);
    pNotice.scrollBar.value = 0;
  }
}
