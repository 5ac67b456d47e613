// The packs of all ranks.
import { viplibaoUI } from '#gen/ui';
import { cell, GlobalData, MgrCmn, once, sorted } from '#kit';
import { drawGift, type Gift, VipState } from './VipState.ts';

const BEFORE_SVIP = 10;
export class ManagerVipGift extends MgrCmn<viplibaoUI> {
  static getMe = once(() => new ManagerVipGift(viplibaoUI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ vipChanged: () => this.Redraw() });
  override DrawUI() {
    // Ranks up to 10 are shown to everybody, beyond that one rank ahead: at rank 4 the limit is
    // 10, at rank 12 it is 13.
    const seen = VipState.getMe().gifts.filter(({ tpl }) => tpl.vip <= Math.max(BEFORE_SVIP, GlobalData.VipLev + 1));
    this.ui.listRwds.array = sorted(seen, ({ got }) => got);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    VipGiftCell: Gift;
  }
}
cell('VipGiftCell', (k, gift) => {
  const { tpl, got, can } = gift;
  k.desc.text = tpl.name;
  k.orig.text = String(tpl.orig);
  k.rwds.array = tpl.rwds;
  // The tip marks a pack that can be claimed and has not been.
  k.tip.visible = can && !got;
  drawGift(k.done, gift);
});
