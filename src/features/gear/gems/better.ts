// A gem is carved, for one more attribute by chance, or becomes the next of its line.
import { baoshidiaozhuoUI, baoshitupoUI } from '#gen/ui';
import { Cmd, type Cost, FlowTextUtils, FunctionID, GlobalRef, lacks, mayEnter, once, Rest, sendOnce, TipsCmn } from '#kit';
import { carvedOf, type Gem, gemOf, MgrGemOp } from './MgrGemOp.ts';

/**
 * Both windows use this as their `CanOpen`, so they open under the same condition.
 */
const opened = () => mayEnter(FunctionID.FID_SysGem);
/** After a carving, in milliseconds: the next one takes its place, and he has to see it. */
const REST = 1000;
export class TipGemDiaoKe extends TipsCmn<baoshidiaozhuoUI, Gem> {
  static getMe = once(() => new TipGemDiaoKe(baoshidiaozhuoUI));
  readonly #rest = new Rest(this, REST);
  override onOpen = this.whileOpen({
    '3.94': ({ thecode }) => {
      // Only a successful carving starts the rest, and it must start before the redraw, which
      // disables the button by it.
      if (!thecode) this.#rest.begin();
      this.Redraw();
    },
    gemsChanged: () => this.Redraw(),
    '3.28': () => this.Redraw(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnDone: this.action((gem) => this.#carve(gem)) });
  override CanOpen = opened;
  protected override now(gem: Gem) {
    return MgrGemOp.getMe().now(gem);
  }
  /**
   * The request takes one of three forms. For a gem in a worn piece it names hero and piece, for
   * one in an unworn piece the piece and the gem, and for one in the bag the gem alone.
   * `cardonlyid` is 0 when nobody wears the piece, which leads to the second form.
   */
  #carve(gem: Gem) {
    const [itemID = 0, cost = 0] = gem.tpl?.markCost ?? [];
    if (lacks({ itemID, cost })) return;
    const { gemonlyid } = gem;
    const seat = MgrGemOp.getMe().GetAttachGem(gem);
    const equiponlyid = seat?.itemOnlyId ?? 0;
    if (seat?.cardonlyid) sendOnce(Cmd.breakGemThrough, { cardonlyid: seat.cardonlyid, equiponlyid });
    else sendOnce(Cmd.breakGemThrough, seat ? { equiponlyid, gemonlyid } : { gemonlyid });
  }
  override Draw(gem: Gem) {
    const { ui } = this;
    const carved = carvedOf(gem);
    const [itemID = 0, cost = 0] = gem.tpl?.markCost ?? [];
    ui.boxItem.dataSource = gem.data;
    ui.listAttr1.array = gem.tpl?.attr ?? [];
    // A gem that was not carved yet shows the note instead of the attribute box.
    ui.boxNewAttr.visible = carved !== undefined;
    if (carved) ui.boxNewAttr.dataSource = carved;
    ui.labNil.visible = !carved;
    ui.boxCost.dataSource = { itemID, cost };
    ui.btnDone.disabled = this.#rest.on;
  }
}

export class TipGemTuPo extends TipsCmn<baoshitupoUI, Gem> {
  static getMe = once(() => new TipGemTuPo(baoshitupoUI));
  /** The gem that the player has asked to raise, as it was. */
  #asked: Gem | undefined;
  /**
   * These handlers are apart from those in `onOpen` because `#rise` closes the window before the
   * answer comes, and success still has to be told.
   */
  override on = this.msgs({
    '2.6:3.91': ({ code }) => {
      // A refusal ends the waiting, so that a later change of the gem is not announced as this
      // one's success.
      if (code) this.#asked = undefined;
    },
    '3.28': () => this.#risen(),
    gemsChanged: () => this.#risen(),
  });
  override onOpen = this.whileOpen({
    ownedChanged: () => this.Redraw(),
    gemsChanged: () => this.Redraw(),
    '3.28': () => this.Redraw(),
  });
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnUp: this.action((gem) => this.#rise(gem)) });
  override CanOpen = opened;
  /**
   * Gives nothing for a gem that is gone or has reached the end of its line.
   */
  protected override now(gem: Gem) {
    const now = MgrGemOp.getMe().now(gem);
    return now?.tpl?.canUp ? now : undefined;
  }
  /** Nothing but the gem itself tells that it has become another. */
  #risen() {
    // Gem events come for other reasons, too. While the gem still has the `gemitemid` it had when
    // asked, the waiting goes on.
    if (!this.#asked || MgrGemOp.getMe().now(this.#asked)?.gemitemid === this.#asked.gemitemid) return;
    this.#asked = undefined;
    FlowTextUtils.messageLocal('宝石突破成功');
  }
  /**
   * Coins and items, each only if there is something to pay. A missing entry has the cost 0 and is
   * filtered out, so its type, which is no number then, is not used.
   */
  #price({ tpl }: Gem): Cost[] {
    const [coinType, coins = 0] = tpl?.upSrcCost ?? [];
    const [itemID, items = 0] = tpl?.upItemCost ?? [];
    return [
      { coinType: Number(coinType), cost: Number(coins) },
      { itemID: Number(itemID), cost: Number(items) },
    ].filter(({ cost }) => cost);
  }
  #rise(gem: Gem) {
    if (lacks(...this.#price(gem))) return;
    const { gemonlyid } = gem;
    const seat = MgrGemOp.getMe().GetAttachGem(gem);
    const itemOnlyId = seat?.itemOnlyId ?? 0;
    // Remembered before anything is sent, since `#risen` compares the answer with this earlier
    // state.
    this.#asked = gem;
    this.TurnOff();
    if (seat?.cardonlyid) sendOnce(Cmd.raiseGem, { cardonlyId: seat.cardonlyid, itemOnlyId });
    else sendOnce(Cmd.raiseGem, seat ? { itemOnlyId, gemonlyid } : { gemonlyid });
  }
  override Draw(gem: Gem) {
    const { ui } = this;
    for (const [box, one] of [
      [ui.box1, gem],
      [ui.box2, gemOf({ ...gem, gemitemid: gem.tpl?.upId ?? 0 })], // it keeps what was carved
    ] as const) {
      box.dataSource = one.data;
      // The preview has the same `gemonlyid` as the real gem. Hiding the buttons also keeps the
      // tip from replacing it with the gem as it is now.
      box.tap = () => GlobalRef.LayGemTip.open(one, null, false, false, true);
    }
    ui.boxCost.dataSource = this.#price(gem);
  }
}
