// The purgatory tower: each floor is fought under handicaps.
import type { CmdIn } from '#gen/net';
import { TblLianYuTa, TblLianYuTar } from '#gen/tables';
import { lianyuzhitaUI } from '#gen/ui';
import {
  Attempts,
  Cmd,
  cell,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  MAIN,
  once,
  playerValue,
  row,
  rows,
  ShopKindDef,
  send,
  sendOnce,
} from '#kit';
import { type Floor, isNext, showFloor } from '../floors.ts';
import { LayShiLianTaRewards, type Target } from '../LayShiLianTaRewards.ts';
import { Ask, Tower } from '../Tower.ts';
import { handicaps } from './handicaps.ts';
import { arrangeUnseen } from './lineup.ts';
import { LYbuffTip, MgrLYChooseBuff, MgrLYRepeat } from './MgrLYChooseBuff.ts';

declare module '#gen/ui' {
  interface CellRecords {
    LianyuCell: Floor;
  }
}
const SHOP = ShopKindDef.SK_LianYu;
/**
 * Keys under which `GlobalID` holds the numbers for free and bought attempts.
 */
const Setting = { forSale: 800, dearer: 801, price: 802, free: 803 };
/**
 * The one refusal of a sweep that is answered with an offer to buy instead of an error text.
 */
const NO_ATTEMPTS = 3;
/**
 * Places of the two handicaps, as `ask` sends them.
 */
const BOTH = [0, 1];
/** How high the player was when he saw the shop last. */
const seenAt = playerValue<number>('NowIndex', 0);

/**
 * Built on the first call, not when the module loads: the factory refers to `MgrLianYuTaMain`,
 * which is declared further down and cannot be read before then.
 */
export const purgatoryField = once(
  () => new FProcMgr(InsMapType.IMT_ZouQuan, { back: MgrLianYuTaMain.getMe, next: () => MgrLianYuTaMain.getMe().next }),
);

/**
 * Every request goes out through `ask` as one command that `querytype` tells apart. A state comes
 * back as `16.64`, the answer to a sweep as `16.76`. The list of floors passed with one handicap
 * is kept here, beside the state that goes to `sync`.
 */
export class MgrLianYuTaMain extends Tower<lianyuzhitaUI> {
  static getMe = once(() => new MgrLianYuTaMain(lianyuzhitaUI, { father: 'm_TowerNav', box: 'boxContent', index: 1 }));
  /** Floors that were passed with one handicap only. */
  passnolord: readonly number[] = [];
  override fun = FunctionID.FID_LianYu;
  protected override readonly lineUp = MAIN; // each line-up begins with that one
  protected override readonly dots = { tries: 'RedEm_LianYu', target: 'RedEm_ly_rwd' } as const;
  protected override readonly attempts = new Attempts(() => ({
    free: GlobalID.getVal(Setting.free),
    forSale: GlobalID.getVal(Setting.forSale),
    price: GlobalID.getVal(Setting.price),
    dearer: GlobalID.getVal(Setting.dearer),
  }));
  override on = this.msgs({
    '16.64': ({ passnolord, ...state }) => {
      this.passnolord = passnolord;
      this.sync(state);
      // Comes after `sync`, since it reads the top floor from `myInfo`.
      this.#lookAtShop();
    },
    '16.76': (result) => this.#swept(result),
    '2.6:16.66': (result) => this.answered(result),
  });
  override tap = this.taps({
    btnBuy: () => this.buy(),
    btnRwd: () => LayShiLianTaRewards.getMe().OpenLay(this),
    // Floors from this list are opened with `again` set, which fixes both handicaps.
    BtnFilter: () => MgrLYRepeat.getMe().open({ floors: this.passnolord, again: (floor) => this.choose(floor, true) }),
    btnShop: () => {
      GlobalRef.s_XGShop.openType(SHOP, -1, this.myInfo);
      // Stored before the dot is checked: both counts then refer to the same floor and the dot
      // goes out.
      seenAt.val = this.myInfo.topfloor;
      this.#lookAtShop();
    },
  });

  protected override readonly auto = true;
  protected override get field() {
    return purgatoryField();
  }
  protected override get floors() {
    return rows(TblLianYuTa).map(({ floor, challengeID: ins, advisePower: power }) => ({ floor, ins, power }));
  }
  override get targets() {
    return rows(TblLianYuTar);
  }
  protected override get labLeft() {
    return this.ui.LabCtn;
  }
  get max_completed_Floor() {
    return this.myInfo.topfloor;
  }
  /** Floors that were passed under both handicaps. */
  Lordint() {
    // With 10 floors passed and 3 of them in the list, this is 7.
    return this.myInfo.topfloor - this.passnolord.length;
  }
  override ask(querytype: Ask, parm1 = 0, buffindex: readonly number[] = []) {
    const body = { querytype, parm1, buffindex: [...buffindex] };
    // Asking for the state uses plain `send`; all other requests go through `sendOnce`, and a
    // fight adds its own key.
    if (querytype === Ask.State) send(Cmd.purgatory, body);
    else sendOnce(Cmd.purgatory, body, querytype === Ask.Fight ? 'fight' : undefined);
  }
  override claim(target: Target) {
    super.claim(target);
    // The claim is followed by a request for the state, so the screen works with what the server
    // now holds.
    this.ask(Ask.State);
  }
  protected override askNext(floor: number) {
    const tpl = row(TblLianYuTa, floor);
    // The line-up has to be saved before the fight is asked for, and under the same two handicaps
    // that the request names.
    if (tpl) arrangeUnseen(tpl);
    this.ask(Ask.Fight, floor, BOTH);
  }
  /**
   * A `daywipetime` of 0 is not taken over. Code 3 leads to buying attempts, any other code except
   * 0 to its error text, and 0 needs no message.
   */
  #swept({ code, daywipetime }: CmdIn['16.76']) {
    if (daywipetime) this.sync({ donetime: daywipetime });
    if (code === NO_ATTEMPTS) this.buy();
    else if (code) FlowTextUtils.StrErr('16.76', code);
  }
  /** Its dot tells of goods that the player has won since he was there. */
  #lookAtShop() {
    // Compares what the shop counts for two heights. Climbing alone does not light the dot; the
    // count must have grown since the last visit.
    const goodsAt = (floor: number) => GlobalRef.s_XGShop.getCnt(SHOP, floor);
    this.dot(goodsAt(this.myInfo.topfloor) > goodsAt(seenAt.val), 'RedEm_ly_shop');
  }
  /**
   * An unknown floor is ignored without a message, and a floor whose `openSvr` day has not come is
   * refused. Otherwise the choosing screen opens, and its choice comes back through `fight`.
   */
  choose(floor: number, again = false) {
    const tpl = row(TblLianYuTa, floor);
    if (!tpl) return;
    if (GlobalData.SvrOpenDay < tpl.openSvr) return FlowTextUtils.messageLocal('活动未开启');
    MgrLYChooseBuff.getMe().open({ floor: tpl, again, fight: (chosen) => this.ask(Ask.Fight, floor, chosen) });
  }
}

cell('LianyuCell', (k, at, self) => {
  const tower = MgrLianYuTaMain.getMe();
  const { floor, passed, ins } = at;
  const tpl = row(TblLianYuTa, { index: floor });
  const done = floor <= passed;
  // Being next is not enough: without an instance there is nothing to fight, so the button, guards
  // and handicaps stay hidden.
  const next = isNext(at) && ins > 0;
  // An empty list for all other floors also clears the icons that an earlier drawing left.
  const both = next && tpl ? handicaps(tpl) : [];
  showFloor(k, at, tower.doors, self);
  k.btnCha.visible = k.labGuards.visible = k.boxBuff.visible = next;
  // Only floors already passed can be swept.
  k.btnSao.visible = k.imgDone.visible = done;
  k.iconArr.array = both;
  k.boxBuff.tap = () => LYbuffTip.getMe().open(both);
  // Opened without `again`, so the player may still drop one of the two handicaps.
  k.btnCha.tap = () => tower.choose(floor);
  k.btnSao.tap = () => tower.ask(Ask.Sweep, floor);
});
