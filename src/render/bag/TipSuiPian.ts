// The tip of a hero's fragments, and how they become heroes.
import { TblOperTip } from '#gen/tables';
import { daojutips3UI } from '#gen/ui';
import {
  askCount,
  type CountTip,
  type EntityItem,
  FlowTextUtils,
  FmtHtm,
  GlobalRef,
  ItemTool,
  LT,
  once,
  PlatformInterface,
  row,
  send,
  TipsCmn,
} from '#kit';

/** Tells whose fragments these are, and makes heroes of them. */
export class TipSuiPian extends TipsCmn<daojutips3UI, EntityItem> {
  /**
   * The one instance is made on first use and kept, so `#asking` outlives a single opening of the
   * tip.
   */
  static getMe = once(() => new TipSuiPian(daojutips3UI));
  #asking: CountTip | undefined;

  override tap = this.taps({
    btnMelt: () => {
      this.TurnOff();
      if (this.m_Data) GlobalRef.TipSellCardSoul?.open(this.m_Data);
    },
    btnWay: () => GlobalRef.GetWayTip?.openID(this.m_Data?.dwBaseId ?? 0),
    btnComp: () => this.m_Data && this.#compose(this.m_Data),
    btnDetail: () => {
      this.TurnOff();
      GlobalRef.s_CardTujianMgr?.OpenTJ(this.m_Data?.fragTpl?.products[0]?.id ?? 0);
    },
    btnPR: () => GlobalRef.CardProbSummon?.OpenType(this.m_Data?.baseInfo?.itmshow ?? 0),
  });
  override Draw(item: EntityItem) {
    const { ui } = this,
      { typeName = '', useFor = '', desc = '', canMelt } = item.baseInfo ?? {},
      { products = [], job = -1 } = item.fragTpl ?? {},
      own = Boolean(item.i64Id);
    ui.boxItem.dataSource = item;
    ui.labType.text = typeName;
    ui.htmlUse.html = FmtHtm(useFor);
    ui.htmlDesc.html = FmtHtm(desc);
    // Detail needs at most one product and a `job` other than -1. An item without `fragTpl` falls
    // back to -1 and so gets no detail button; line order matters here, because `btnPR` is the
    // alternative and reads this result.
    ui.btnDetail.visible = products.length <= 1 && job !== -1;
    ui.btnPR.visible = !ui.btnDetail.visible && PlatformInterface.getMe().showPR;
    ui.btnMelt.visible = own && Boolean(canMelt);
    ui.btnWay.visible = ItemTool.getAccessList(item).length > 0;
    // `own` is false for an item whose `i64Id` is empty or zero, so one that is merely shown can
    // be neither melted nor composed.
    ui.btnComp.visible = own && this.m_CanOp;
  }
  /**
   * Whole heroes only: 25 fragments at 10 each give 2, and 5 stay over. A `reqNum` of 0 or none
   * counts as no heroes instead of dividing by zero, and ends in the message below.
   */
  #compose(item: EntityItem) {
    const { reqNum = 0 } = item.fragTpl ?? {},
      heroes = reqNum > 0 ? Math.floor(item.dwCount / reqNum) : 0,
      make = (itemcount: number) => send('3.43', { useinfos: [{ itemid: item.dwBaseId, itemcount }] });
    // The dialog is kept so that `composed()` can close it later. A single hero needs no question
    // and is requested at once.
    if (heroes > 1) this.#asking = askCount({ item, max: heroes, title: '批量合成', ok: LT(100696), stays: true }, make);
    else if (heroes) make(1);
    else {
      FlowTextUtils.message(row(TblOperTip, '3.44.1')?.desc ?? '');
      this.TurnOff();
    }
  }
  /** The heroes are there; until then a refusal leaves everything open. */
  composed() {
    this.#asking?.TurnOff();
    this.TurnOff();
  }
}
