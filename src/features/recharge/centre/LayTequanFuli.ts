// What each rank is given every day.
import { TblVIP } from '#gen/tables';
import { chongzhizi2UI } from '#gen/ui';
import { type Claim, cell, claim, GetShopVip, GlobalData, MgrCmn, once, rows } from '#kit';
import { takeDaily, VipState } from './VipState.ts';

/**
 * Lists the player's own rank and those above it as a preview, and claims through VipState. It
 * redraws on vipChanged while open.
 */
export class LayTequanFuli extends MgrCmn<chongzhizi2UI> {
  static getMe = once(() => new LayTequanFuli(chongzhizi2UI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ vipChanged: () => this.Redraw() });
  override DrawUI() {
    // Both flags can be true for his own rank only: at rank 3 the list starts with 3, and 4 and
    // higher can be seen but not claimed.
    this.ui.listVip.array = rows(TblVIP)
      .filter(({ level }) => level >= GlobalData.VipLev)
      .map((tpl) => ({ tpl, got: VipState.getMe().taken && tpl.level === GlobalData.VipLev, can: tpl.level === GlobalData.VipLev }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    VipDayCell: Claim & { tpl: TblVIP };
  }
}
cell('VipDayCell', (k, day) => {
  k.labVip.text = GetShopVip(day.tpl.level);
  k.listRwd.array = day.tpl.dailyRwd;
  claim(k.btnGet, day, takeDaily, k.tip);
});
