// Who has won what on a wheel of late.
import type { WheelLog } from '#gen/net';
import { TblItem } from '#gen/tables';
import { zhuanpanjiluUI } from '#gen/ui';
import { CommonColor, cell, cStr, fitSnugly, html, MgrCmn, momentText, once, PlatformInterface, QualityDefine, row } from '#kit';

/**
 * Ties the cell's name to WheelLog, so that the fields a row reads below are checked by type.
 */
declare module '#gen/ui' {
  interface CellRecords {
    WinLogCell: WheelLog;
  }
}
export class WinLog extends MgrCmn<zhuanpanjiluUI> {
  static getMe = once(() => new WinLog(zhuanpanjiluUI));

  /**
   * When the panel does not turn on, its ui is left untouched. With no wins imgNull is shown over
   * an empty list.
   */
  open(wins: readonly WheelLog[]) {
    if (!this.TurnOn()) return;
    this.ui.listRecs.array = wins;
    this.ui.imgNull.visible = !wins.length;
    fitSnugly(this);
  }
}

cell('WinLogCell', (k, { name, itemid, timelog }) => {
  // An item that TblItem lacks gives an empty name and quality -1 instead of an error.
  const { name: prize = '', quality = -1 } = row(TblItem, itemid) ?? {};
  k.htmlWin.html = html`${cStr(PlatformInterface.getMe().unSrvName(name), CommonColor.CC_Lianghuang)} 获得了 ${cStr(prize, QualityDefine.GetColorBigIn(quality))}`;
  k.labTime.text = momentText('[momo]-[dd] [hh]:[mm]', timelog);
});
