// A rune breaks through: two others of its kind go, and it becomes more than it was.
import type { Id } from '#gen/net';
import { TblRuneAttr } from '#gen/tables';
import { baoshitupo1UI, xuanzetianshuUI } from '#gen/ui';
import {
  affords,
  Cmd,
  FlowTextUtils,
  GlobalRef,
  LT,
  once,
  partWith,
  ResTypeEm,
  raisedOf,
  row,
  type SkyBook,
  sendOnce,
  showIcon,
  TipsCmn,
} from '#kit';
import { MgrBook } from './MgrBook.ts';
import { GROWTH_LOST } from './runes.ts';

const TWO = 2;
interface Choosing {
  offer: () => readonly SkyBook[];
  chosen: readonly Id[];
  done: (chosen: readonly Id[]) => void;
}
/** Runes of one kind differ: the player sees what each of them has before he gives it away. */
export class MgrBookChangeList extends TipsCmn<xuanzetianshuUI, Choosing> {
  /**
   * A single window serves every opening, so whatever belongs to one choice is set anew in
   * BeforeTurnOn.
   */
  static getMe = once(() => new MgrBookChangeList(xuanzetianshuUI));
  #chosen: readonly Id[] = [];
  override onOpen = this.whileOpen({ UIE_RUNEUPDATE: () => this.Redraw() });
  override tap = this.taps({
    btnSure: () => {
      this.TurnOff();
      this.m_Data?.done(this.#chosen);
    },
  });
  override BeforeTurnOn() {
    // Starts from what the opener had. The array is replaced and not changed in place, so closing
    // without btnSure leaves the opener's choice as it was.
    this.#chosen = this.m_Data?.chosen ?? [];
  }
  #toggle({ onlyid }: SkyBook) {
    // A shorter list means that the rune was chosen, and the tap takes it out. With 7 and 9
    // chosen, a tap on 7 leaves 9, while a tap on 4 only brings the message.
    const others = this.#chosen.filter((id) => id !== onlyid);
    if (others.length < this.#chosen.length) this.#chosen = others;
    else if (others.length < TWO) this.#chosen = [...others, onlyid];
    else FlowTextUtils.messageLocal('最多选择2个符文');
    this.Redraw();
  }
  override Draw({ offer }: Choosing) {
    const { ui } = this;
    // Asked again at each drawing, so a rune that leaves the bag while the list is open vanishes
    // from it and, below, from the choice.
    const runes = offer();
    this.#chosen = this.#chosen.filter((id) => runes.some(({ onlyid }) => onlyid === id));
    ui.listBag.array = runes.map((rune) => ({ rune, tick: { on: this.#chosen.includes(rune.onlyid), tap: () => this.#toggle(rune) } }));
    ui.imgNothing.visible = !runes.length;
    ui.btnSure.visible = runes.length > 0;
  }
}

/**
 * Keeps only the id of the rune and looks the rune itself up at each use, so an update is never
 * drawn from an old copy.
 */
export class LayBookBreak extends TipsCmn<baoshitupo1UI, Id> {
  static getMe = once(() => new LayBookBreak(baoshitupo1UI));
  #chosen: readonly Id[] = [];
  override onOpen = this.whileOpen({ UIE_RUNEUPDATE: () => this.Redraw(), UIE_URes: () => this.Redraw() });
  override tap = this.taps({
    imgItem1: () => this.#choose(),
    imgItem2: () => this.#choose(),
    imgItem0: () => this.#rune && GlobalRef.RuneTips.open(this.#rune, false),
    imgItemAfter: () => this.#rune && GlobalRef.RuneBreakTip.open(this.#rune, false),
    btnBreak: () => this.#go(),
  });
  OpenLay({ onlyid }: SkyBook) {
    return this.open(onlyid);
  }
  get #rune() {
    return MgrBook.getMe().find(this.m_Data ?? 0);
  }
  /** Others of its kind. */
  #offer = () => MgrBook.getMe().runeBag.filter(({ baseid, onlyid }) => baseid === this.#rune?.baseid && onlyid !== this.m_Data);
  get #price() {
    // The first entry is the coin and the second the amount: 2 and 300 give coinType 2 and cost
    // 300. Without a rune or a cost both are 0.
    const [coinType = 0, cost = 0] = (this.#rune?.tpl?.upSrcCost ?? []).map(Number);
    return { coinType, cost };
  }
  #choose() {
    MgrBookChangeList.getMe().open({
      offer: this.#offer,
      chosen: this.#chosen,
      done: (chosen) => {
        this.#chosen = chosen;
        this.Redraw();
      },
    });
  }
  override BeforeTurnOn() {
    this.#chosen = [];
  }
  override Draw() {
    const { ui } = this;
    const rune = this.#rune;
    const next = row(TblRuneAttr, { id: rune?.tpl?.breakId ?? 0 });
    const offer = this.#offer();
    // Closes when the rune is gone or has nothing to break through to.
    if (!rune || !next) return this.TurnOff();
    this.#chosen = this.#chosen.filter((id) => offer.some(({ onlyid }) => onlyid === id));
    // In the order of choosing; with fewer than two chosen the rest is undefined and its slot gets
    // nothing to show.
    const [first, second] = this.#chosen.map((id) => offer.find(({ onlyid }) => onlyid === id));
    for (const [slot, shown] of [
      [ui.imgItem0, rune],
      [ui.imgItemAfter, { id: next.dwBaseId, cnt: 1 }],
      [ui.imgItem1, first],
      [ui.imgItem2, second],
    ] as const) {
      const icon = showIcon(slot, shown);
      // The picture lets taps through to the slot, which has the handlers.
      if (icon) icon.mouseEnabled = false;
    }
    ui.labMain.text = LT('主符文');
    ui.labEx.text = LT('突破材料');
    ui.labTip.text = LT('放入两个相同的符文，即可突破');
    ui.boxCost.dataSource = this.#price;
  }
  #go() {
    const amuletonlyid = this.m_Data ?? 0;
    // 0 when no hero wears the rune.
    const cardonlyid = MgrBook.getMe().wearer(amuletonlyid)?.OnlyID ?? 0;
    if (!affords(this.#price)) return FlowTextUtils.messageLocal('&0&不足#200260', ResTypeEm.GetResItemName(this.#price.coinType));
    if (this.#chosen.length < TWO) return FlowTextUtils.messageLocal('请放入2个突破材料');
    const given = this.#offer().filter(({ onlyid }) => this.#chosen.includes(onlyid));
    // Nothing is sent until partWith calls back; it is told which of the two have been raised.
    partWith(raisedOf(given), { note: GROWTH_LOST }, () => {
      const request = { cardonlyid, amuletonlyid, resAmuletonlyid: given.map(({ onlyid }) => onlyid) };
      // LayBookChongZhu sends under the same key for the same rune. The window stays open if the
      // request was not sent.
      if (sendOnce(Cmd.breakRuneThrough, request, `rune ${amuletonlyid}`)) this.TurnOff();
    });
  }
}
