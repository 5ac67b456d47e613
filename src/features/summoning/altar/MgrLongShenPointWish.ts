// A wish for the points that other wishes have brought.
import { TblSummon } from '#gen/tables';
import { longshenjitan4UI } from '#gen/ui';
import {
  CardCampType,
  cell,
  draw,
  drawCost,
  FunctionID,
  GlobalData,
  GlobalRef,
  isUnlocked,
  LT,
  MgrCmn,
  once,
  ResTypeEm,
  row,
  ShowCoinStr,
  showPicture,
} from '#kit';

/** By camp. */
const POOLS = [18, 19, 20, 21, 22, 23];
/** So many points call the player. */
const CALLS = 2000;
declare module '#gen/ui' {
  interface CellRecords {
    WishPool: { camp: number; pool: TblSummon };
  }
}

/**
 * Lists the wishes by camp and makes the one selected. Nothing is selected on opening, so the
 * player has to choose a camp before the button works.
 */
export class MgrLongShenPointWish extends MgrCmn<longshenjitan4UI> {
  static getMe = once(() => new MgrLongShenPointWish(longshenjitan4UI));
  override on = this.msgs({ UIE_URes: () => this.ChkRD(), UIE_VipLevChange: () => this.ChkRD(), '2.47': () => this.ChkRD() });
  override onOpen = this.whileOpen({ UIE_URes: () => this.Redraw() });
  override tap = this.taps({ btnDone: () => this.#pool && draw(this.#pool.type) });

  get #pool() {
    return this.ui.listItems.selectedItem?.pool;
  }
  /**
   * The level of the first pool speaks for the whole page; without such a row it is 0 and bars
   * nobody.
   */
  get #vip() {
    return row(TblSummon, { type: POOLS[0] ?? 0 })?.vipLev ?? 0;
  }
  override InitLay() {
    // A pool without a row is left out, but the camp stays the place in POOLS: 20 is camp 2 even
    // if 19 is missing.
    this.ui.listItems.array = POOLS.flatMap((type, camp) => {
      const pool = row(TblSummon, { type });
      return pool ? { camp, pool } : [];
    });
    this.ui.listItems.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // Forgets the choice of the last visit, which brings back the hint with the points owned and
    // disables the button.
    this.ui.listItems.selectedIndex = -1;
  }
  override DrawUI() {
    const { ui } = this;
    const pool = this.#pool;
    ui.btnDone.disabled = !pool || GlobalData.VipLev < pool.vipLev;
    ui.btnDone.label = GlobalData.VipLev < this.#vip ? `${LT('VIP')}${this.#vip}${LT('开启')}` : LT('许愿');
    ui.labNeed.text = pool ? '' : `选择许愿的阵营，现有许愿点：${ShowCoinStr(ResTypeEm.GetOwnResNum(ResTypeEm.RTE_XUYUAN))}`;
    ui.boxCost.dataSource = pool && drawCost(pool);
  }
  override ChkRD() {
    const ready =
      isUnlocked(FunctionID.FID_Xuyuan) && GlobalData.VipLev >= this.#vip && ResTypeEm.GetOwnResNum(ResTypeEm.RTE_XUYUAN) >= CALLS;
    this.dot(ready, 'RedEm_XY2');
    // The entrance's dot goes out while the altar is open; the page's own dot above stays as long
    // as the points suffice.
    this.dot(ready && !GlobalRef.s_XuYuan.view, 'RedEm_XY1');
  }
}
cell('WishPool', (k, { camp, pool }) => {
  const cost = drawCost(pool);
  showPicture(k.imgCamp, CardCampType.getCampIconName(camp));
  k.labName.text = CardCampType.getCampStr(camp);
  k.imgCost.coinType = cost?.coinType ?? 0;
  k.labCost.text = String(cost?.cost ?? '');
});
