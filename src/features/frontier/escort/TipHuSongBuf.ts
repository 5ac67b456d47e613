// What is in force on the road, and for how long.
import type { pbEscortBuff } from '#gen/net';
import type { TplEscortBuff } from '#gen/tables';
import { junxu3UI } from '#gen/ui';
import { cell, GlobalData, lengthText, MgrCmn, once } from '#kit';
import { Buff, escort } from './Escort.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTYBListBuf: { tpl: TplEscortBuff; data: pbEscortBuff };
  }
}
const SECOND = 1000;

export class TipHuSongBuf extends MgrCmn<junxu3UI> {
  static getMe = once(() => new TipHuSongBuf(junxu3UI));
  override Opened() {
    // The rows keep no countdown of their own; drawing the list again once a second works out the
    // time left afresh.
    this.untilClosed.loop(SECOND, () => this.DrawUI());
  }
  override DrawUI() {
    this.ui.listBuffs.array = escort().shownBuffs;
  }
}
cell('RTYBListBuf', (k, { tpl, data }) => {
  k.imgIcon.skin = tpl.buffRes;
  k.labName.text = `[${tpl.buffName}]`;
  k.labDesc.html = tpl.buffDesc;
  // With an endtick of 0 there is nothing to count down to, so the clock is hidden, as it is for
  // protection.
  k.labtime.visible = data.buffid !== Buff.protection && data.endtick > 0;
  // endtick and SvrSecs are in seconds and the format takes milliseconds, hence the factor: 90
  // seconds left become 90,000.
  k.labtime.text = lengthText('[hh]:[mm]:[ss]', (data.endtick - GlobalData.SvrSecs) * SECOND);
});
