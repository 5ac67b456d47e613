// Ranks: what each brings, the pack that each may buy once, and what it is given every day.
import { TblVIP } from '#gen/tables';
import { VIPtequanUI } from '#gen/ui';
import { CRedDot, cell, claim, GetShopVip, GlobalData, GlobalRef, LT, Markup, once, row, sourceOf } from '#kit';
import { ManagerVipGift } from './ManagerVipGift.ts';
import { RechargePage } from './MgrRechargeMain.ts';
import { DailyDot, drawGift, type Gift, takeDaily, VipState } from './VipState.ts';
import { vipProgress } from './vipProgress.ts';

/**
 * Shows the player's rank and progress, the list of ranks, and for the chosen rank its privileges,
 * its pack and the daily gift. What was bought or taken is held in VipState, which raises
 * vipChanged; the page then redraws from it and itself keeps no more than the list's selection.
 * Choosing a rank redraws the whole page, because the details depend on the selected index. Ranks
 * above this constant are listed only once the player has reached it.
 */
export const BEFORE_SVIP = 10;
export class MgrVipPrivilege extends RechargePage<VIPtequanUI> {
  static getMe = once(() => new MgrVipPrivilege(VIPtequanUI, 'btnVip'));
  override onOpen = this.whileOpen({ vipChanged: () => this.Redraw(), Spe_ChongZhiGengxin: () => this.Redraw() });
  override tap = this.taps({
    btnGifts: () => ManagerVipGift.getMe().TurnOn(),
    btnFuli: () => GlobalRef.s_BossList.TurnOn(),
  });
  override MgrInit() {
    // The first call creates each of them, so their messages are handled from here on and not just
    // from the first drawing.
    VipState.getMe();
    DailyDot.getMe();
  }
  override InitLay() {
    this.ui.listVip.selectHandler = () => this.Redraw();
  }
  override Opened() {
    const { gifts } = VipState.getMe();
    // An index into the unfiltered gifts also fits the shorter list of DrawUI: below rank 10 the
    // gifts found here have ranks of at most 9, provided the table runs in order of rank.
    const waits = gifts.findIndex(({ tpl, got }) => !got && tpl.vip <= GlobalData.VipLev);
    // Fills the list first, so that the index set next finds its entry.
    this.DrawUI();
    this.ui.listVip.selectedIndex =
      waits >= 0
        ? waits
        : Math.max(
            0,
            gifts.findLastIndex(({ tpl }) => tpl.vip <= GlobalData.VipLev),
          );
    this.ui.listVip.scrollTo(this.ui.listVip.selectedIndex);
  }
  override DrawUI() {
    const { ui } = this;
    const { text, value, desc } = vipProgress();
    const gifts = VipState.getMe().gifts.filter(({ tpl }) => tpl.vip <= BEFORE_SVIP || GlobalData.VipLev >= BEFORE_SVIP);
    const chosen = gifts[ui.listVip.selectedIndex];
    ui.labCurLev.text = GetShopVip(GlobalData.VipLev);
    ui.labProExp.text = text;
    ui.proVipExp.value = value;
    ui.htmlDesc.html = desc;
    ui.btnFuli.visible = GlobalData.VipLev > 0;
    ui.listVip.array = gifts.map((gift, n) => ({ ...gift, chosen: n === ui.listVip.selectedIndex }));
    ui.boxRwd.visible = chosen !== undefined;
    const vip = chosen?.tpl.vip ?? 0;
    ui.listDesc.array = (row(TblVIP, { level: vip })?.privilege ?? []).map((line) => ({ line }));
    // At rank 5, choosing 3 draws the gift of 5 with its button, while choosing 8 draws that of 8
    // without one.
    this.#drawDaily(Math.max(vip, GlobalData.VipLev));
    if (!chosen) return;
    ui.labVip.text = GetShopVip(chosen.tpl.vip) + LT('专属礼包');
    ui.listChargeRwd.array = chosen.tpl.rwds;
    ui.orig.text = String(chosen.tpl.orig);
    ui.buyTip.visible = chosen.can && !chosen.got;
    drawGift(ui.btnBuy, chosen);
  }
  /** Each day brings what belongs to his own rank; of higher ones he sees what it would be. */
  #drawDaily(vip: number) {
    const { labDaily, listDaily, btnDaily, imgTipFree } = this.ui;
    labDaily.text = `${GetShopVip(vip)}每日福利`;
    listDaily.array = row(TblVIP, { level: vip })?.dailyRwd ?? [];
    btnDaily.visible = vip === GlobalData.VipLev;
    CRedDot.DBind(imgTipFree, btnDaily.visible ? 'RedEm_CZFree' : 'NONE');
    claim(btnDaily, { got: VipState.getMe().taken, can: true }, takeDaily);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    VipNewItem: Gift & { chosen: boolean };
    VipDescBox: { line: string | Markup };
  }
}
cell('VipNewItem', (k, { tpl, got, can, chosen }) => {
  k.labVip.text = k.labLev.text = GetShopVip(tpl.vip);
  k.labVip.visible = !chosen;
  k.imgTip.visible = can && !got;
});
cell('VipDescBox', (k, { line }) => {
  // The word new in a line is a marker: its first occurrence is cut from the text and imgNew shows
  // in its place.
  k.desc.html = new Markup(sourceOf(line).replace('new', ''));
  k.imgNew.visible = String(line).includes('new');
});
