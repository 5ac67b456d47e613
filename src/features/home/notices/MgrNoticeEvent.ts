// What players of the server have achieved.
import type { NoticeEventEntry } from '#gen/net';
import { NoticeEventTpl } from '#gen/tables';
import { NoticeEventListUI } from '#gen/ui';
import { Cmd, cell, clock, DAY, GlobalData, GlobalRef, getOffTStr, MgrCmn, once, row, StrReplaceByParm, send, showPerson } from '#kit';

/**
 * In seconds, as it is compared with SvrSecs.
 */
const NEW = DAY;
/**
 * In milliseconds, for the clock.
 */
const SOON = 3000;
interface Deed extends NoticeEventEntry {
  tpl: NoticeEventTpl;
}
declare module '#gen/ui' {
  interface CellRecords {
    NoticeEventCell: Deed;
  }
}
cell('NoticeEventCell', (k, deed) => {
  // showPerson looks for imgBorder and labName, so this cell's border and Name are passed under
  // those names too.
  showPerson({ ...k, imgBorder: k.border, labName: k.Name }, { head: deed.nHeadId, frame: deed.nHeadframeid, name: deed.name });
  k.Lev.text = String(deed.nLevel);
  k.Time.text = getOffTStr(deed.nCompTime);
  k.desc.html = StrReplaceByParm(deed.tpl.ShowText, deed.tpl.Nparm);
  k.item.array = deed.tpl.Rwd;
  k.imgNew.visible = GlobalData.SvrSecs - deed.nCompTime <= NEW;
});

/** The list of great deeds; the player's own ones are told when they happen. */
export class MgrNoticeEvent extends MgrCmn<NoticeEventListUI> {
  static getMe = once(() => new MgrNoticeEvent(NoticeEventListUI));
  override cfg = { free: true, hideSheildTip: true };
  /** Nothing until the server has told it. */
  ShowList: readonly Deed[] | undefined;
  override on = this.msgs({
    '31.193': ({ base }) => {
      // An entry whose nEventId has no row in the table is dropped, so tpl is there for every
      // Deed.
      this.ShowList = base.flatMap((entry) => {
        const tpl = row(NoticeEventTpl, { EventID: entry.nEventId });
        return tpl ? [{ ...entry, tpl }] : [];
      });
      this.Redraw();
    },
    '31.194': ({ nIndex }) => {
      const tpl = row(NoticeEventTpl, { EventID: nIndex });
      // The table's text goes out unfilled, with its parameter beside it.
      if (tpl) clock.once(SOON, {}, () => GlobalRef.s_cjTS.openCarry({ desc: tpl.ShowText, limit: tpl.Nparm, rwd: tpl.Rwd }));
    },
  });
  override Opened() {
    // Asked at each opening; until 31.193 answers, DrawUI shows the list kept from before.
    send(Cmd.globalEvents);
  }
  override DrawUI() {
    this.ui.ShowList.array = this.ShowList ?? [];
    // Before the first answer ShowList is undefined, and undefined === 0 is false: the empty
    // picture shows only for a list that came with nothing to show.
    this.ui.imgNull.visible = this.ShowList?.length === 0;
  }
}
