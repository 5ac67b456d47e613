// Ranks: what each brings, the pack that each may buy once, and what it is given every day.
import { TblVIP, TplVipGift } from '#gen/tables';
import { chongzhizi2UI, VIPtequanUI, viplibaoUI } from '#gen/ui';
import {
  BitUtils,
  buy,
  type Claim,
  cell,
  claim,
  GetShopVip,
  GlobalData,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  raise,
  row,
  rows,
  sendOnce,
  sorted,
} from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';
import { vipProgress } from './topups.ts';

/**
 * A reply whose dwRet is anything else leaves the stored state as it is.
 */
const DONE = 1;
/**
 * The last rank whose packs are shown to everybody; what lies above it appears only as the player
 * comes near.
 */
const BEFORE_SVIP = 10;
interface Gift extends Claim {
  tpl: TplVipGift;
}
/** What was bought and taken, whether a window is open or not. */
class VipState extends MgrCmn {
  static getMe = once(() => new VipState());
  /**
   * One bit for each pack, at the index of its row's id. A message brings the whole log, so it
   * replaces this value and is not merged into it.
   */
  #bought = 0;
  /** Today's gift is taken. */
  taken = false;
  override on = this.msgs({
    '13.31': ({ vipgiftlog }) => this.#keep(vipgiftlog),
    '2.6:13.30': ({ dwRet, nParam1 }) => dwRet === DONE && this.#keep(nParam1),
    '2.6:13.34': ({ dwRet }) => dwRet === DONE && this.#take(true),
    UIE_MainPlayerAttChange: ({ vipdaily }) => this.#take(vipdaily > 0),
    '28.29': () => this.#take(false),
    UIE_VipLevChange: () => this.#changed(),
    '2.22': () => this.#changed(),
    UIE_URes: () => this.later(() => this.#changed()),
  });
  #keep(log: number) {
    this.#bought = log;
    this.#changed();
  }
  #take(taken: boolean) {
    this.taken = taken;
    this.#changed();
  }
  /**
   * Each change of state has to end here. The state must be written first, because those who hear
   * vipChanged get no value with it and read VipState again.
   */
  #changed() {
    this.dot(
      this.gifts.some(({ got, can }) => can && !got),
      'RedEm_Vip_6',
    );
    raise('vipChanged');
  }
  /**
   * Worked out anew at each reading, so it follows the rank and the YB without being told. At rank
   * 3 with 100 YB, a pack for rank 3 that costs 120 has `can` false until 20 more come in.
   */
  get gifts(): Gift[] {
    return rows(TplVipGift).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(this.#bought, tpl.id),
      can: GlobalData.VipLev >= tpl.vip && GlobalData.CoinRes.YB >= tpl.money,
    }));
  }
}
/** The gift of the day makes itself known apart from the packs. */
class DailyDot extends MgrCmn {
  static getMe = once(() => new DailyDot());
  override on = this.msgs({
    // The packs raise this event too; setting the same dot again then changes nothing.
    vipChanged: () => this.dot(!VipState.getMe().taken, 'RedEm_CZFree'),
  });
}
/**
 * Shared by the privilege window and the list of packs. Sending marks nothing as bought: the
 * button changes when the reply to 13.30 brings the new log and vipChanged redraws.
 */
function drawGift(button: Parameters<typeof buy>[0], { tpl, got }: Gift) {
  buy(button, { price: tpl.money + LT('元宝'), left: Number(!got) }, () => sendOnce('13.30', { index: tpl.id }));
}
declare module '#refs' {
  interface UiEvents {
    /** Packs or gifts of ranks may be had, or are taken. */
    vipChanged: undefined;
  }
}
export class MgrVipPrivilege extends RechargePage<VIPtequanUI> {
  static getMe = once(() => new MgrVipPrivilege(VIPtequanUI, 'btnVip'));
  override onOpen = this.whileOpen({ vipChanged: () => this.Redraw(), Spe_ChongZhiGengxin: () => this.Redraw() });
  override tap = this.taps({
    btnGifts: () => ManagerVipGift.getMe().TurnOn(),
    btnDaily: () => LayTequanFuli.getMe().TurnOn(),
    btnFuli: () => GlobalRef.s_BossList?.TurnOn(),
  });
  /**
   * Both are fetched here and not on opening, so that the log and the dots do not depend on a
   * window.
   */
  override MgrInit() {
    VipState.getMe();
    DailyDot.getMe();
  }
  override InitLay() {
    this.ui.listVip.selectHandler = () => this.Redraw();
  }
  override Opened() {
    const { gifts } = VipState.getMe();
    // The price is not asked: a pack that the player has the rank for but cannot pay yet is chosen
    // too. At rank 3, with the packs of ranks 0 and 1 bought, this gives index 2; with all four
    // bought, the last one reached is chosen, index 3.
    const waits = gifts.findIndex(({ tpl, got }) => !got && tpl.vip <= GlobalData.VipLev);
    // Fills the list before a row of it is selected. The index comes from the full list, while
    // DrawUI shows a filtered one; they agree as long as the rows stand in order of rank, so that
    // only the end is cut off.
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
    // At rank 9 the packs up to rank 10 are listed, from rank 10 on all of them.
    const gifts = VipState.getMe().gifts.filter(({ tpl }) => tpl.vip <= BEFORE_SVIP || GlobalData.VipLev >= BEFORE_SVIP);
    const chosen = gifts[ui.listVip.selectedIndex];
    ui.labCurLev.text = GetShopVip(GlobalData.VipLev);
    ui.labProExp.text = text;
    ui.proVipExp.value = value;
    ui.htmlDesc.html = desc;
    ui.btnFuli.visible = GlobalData.VipLev > 0;
    ui.listVip.array = gifts.map((gift, n) => ({ ...gift, chosen: n === ui.listVip.selectedIndex }));
    ui.boxRwd.visible = chosen !== undefined;
    // Without a chosen pack this looks up level 0, and a level without a row leaves both lists
    // empty.
    const rank = row(TblVIP, { level: chosen?.tpl.vip ?? 0 });
    ui.listDesc.array = (rank?.privilege ?? []).map((line) => ({ line }));
    ui.listDaily.array = rank?.dailyRwd ?? [];
    if (!chosen) return;
    ui.labVip.text = GetShopVip(chosen.tpl.vip) + LT('专属礼包');
    ui.listChargeRwd.array = chosen.tpl.rwds;
    ui.orig.text = String(chosen.tpl.orig);
    ui.buyTip.visible = chosen.can && !chosen.got;
    drawGift(ui.btnBuy, chosen);
  }
}
export class ManagerVipGift extends MgrCmn<viplibaoUI> {
  static getMe = once(() => new ManagerVipGift(viplibaoUI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ vipChanged: () => this.Redraw() });
  override DrawUI() {
    // Rank 4 sees packs up to 10, rank 12 sees them up to 13: one step ahead once the common ranks
    // are behind.
    const seen = VipState.getMe().gifts.filter(({ tpl }) => tpl.vip <= Math.max(BEFORE_SVIP, GlobalData.VipLev + 1));
    // Packs already bought go to the end.
    this.ui.listRwds.array = sorted(seen, ({ got }) => got);
  }
}
export class LayTequanFuli extends MgrCmn<chongzhizi2UI> {
  static getMe = once(() => new LayTequanFuli(chongzhizi2UI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ vipChanged: () => this.Redraw() });
  override DrawUI() {
    // Lower ranks are left out. Only the row of the present rank can be claimed or count as taken;
    // those above it are a preview.
    this.ui.listVip.array = rows(TblVIP)
      .filter(({ level }) => level >= GlobalData.VipLev)
      .map((tpl) => ({ tpl, got: VipState.getMe().taken && tpl.level === GlobalData.VipLev, can: tpl.level === GlobalData.VipLev }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    VipNewItem: Gift & { chosen: boolean };
    VipDescBox: { line: string };
    VipGiftCell: Gift;
    VipDayCell: Claim & { tpl: TblVIP };
  }
}
cell('VipNewItem', (k, { tpl, got, can, chosen }) => {
  k.labVip.text = k.labLev.text = GetShopVip(tpl.vip);
  k.selectBox.visible = chosen;
  k.imgTip.visible = can && !got;
});
cell('VipDescBox', (k, { line }) => {
  // The word "new" within a line is a mark, not text: it lights the badge and its first occurrence
  // is cut out before the line is shown.
  k.desc.html = line.replace('new', '');
  k.imgNew.visible = line.includes('new');
});
cell('VipGiftCell', (k, gift) => {
  const { tpl, got, can } = gift;
  k.desc.text = tpl.name;
  k.orig.text = String(tpl.orig);
  k.rwds.array = tpl.rwds;
  k.tip.visible = can && !got;
  drawGift(k.done, gift);
});
cell('VipDayCell', (k, day) => {
  k.labVip.text = GetShopVip(day.tpl.level);
  k.listRwd.array = day.tpl.dailyRwd;
  // The request names no rank, and the row turns to taken only when a successful reply sets the
  // flag in VipState.
  claim(k.btnGet, day, () => sendOnce('13.34', {}), k.tip);
});
