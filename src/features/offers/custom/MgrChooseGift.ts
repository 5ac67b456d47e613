// Packs of an event; of some the player chooses a part.
import { TplReCharge, TplRmb } from '#gen/tables';
import { zixuanlibaoUI } from '#gen/ui';
import {
  CommonColor,
  cell,
  cStr,
  html,
  type IdCount,
  infoOf,
  LT,
  leftOf,
  MgrActBase,
  type MoneyPack,
  moneyPack,
  once,
  richText,
  row,
  rows,
  showIcon,
  showPack,
  soldLast,
  sorted,
} from '#kit';

/** From this number on packs cost nothing. */
const FREE = 10_000_000;
/**
 * The type of packs whose title is made from their price; the others get a general title.
 */
const PRICED = 1;
const { CC_Brown_L: INK, CC_Lianglv: SOME } = CommonColor;
interface Offer extends MoneyPack {
  tpl: TplRmb;
}
/**
 * An undefined item is a place still to be filled. An undefined choose is a fixed reward, or any
 * place of a sold-out pack.
 */
interface Part {
  item: IdCount | undefined;
  /** It can be chosen, or chosen anew. */
  choose: (() => void) | undefined;
}
export class MgrChooseGift extends MgrActBase<zixuanlibaoUI> {
  static getMe = once(() => new MgrChooseGift(zixuanlibaoUI));
  override onOpen = this.whileOpen({
    '28.15': ({ packinfo }) => {
      // After a purchase the choice is dropped so that the next one is made anew. A pack with
      // nothing left returns early and keeps its choice.
      const offer = this.#offers.find(({ tpl }) => tpl.id === packinfo?.rechargeindex);
      if (!offer || !leftOf(offer)) return;
      offer.choice.forget();
      this.Redraw();
    },
    lecgiftchange: () => {
      this.Redraw();
      this.RedDot();
    },
  });
  /** What was bought in another version of the event does not count for free ones. */
  get #offers(): Offer[] {
    const { mainID, verNo } = this.act.tpl;
    return rows(TplRmb).flatMap((tpl) => {
      // A pack needs both this event among its mainIDs and a result from moneyPack; otherwise it
      // is left out of the list.
      const pack = tpl.mainIDs.includes(mainID) && moneyPack(tpl.id, tpl.id >= FREE ? verNo : undefined, mainID);
      return pack ? { ...pack, tpl } : [];
    });
  }
  override RedDot() {
    // Paid packs never light the dot, however many are left.
    this.tabDot(this.#offers.some((offer) => offer.tpl.id >= FREE && leftOf(offer) > 0));
  }
  override DrawUI() {
    // Free packs have the highest ids, so they get the key 0 to come before the paid ones, which
    // go by id. soldLast is applied after that and has the last word.
    this.ui.listItem.array = soldLast(sorted(this.#offers, ({ tpl: { id } }) => (id >= FREE ? 0 : id)));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTChooseBox: Offer;
    ChosenItem: Part;
  }
}
cell('RTChooseBox', (k, offer) => {
  const { tpl, choice } = offer;
  const left = leftOf(offer);
  const { slots } = choice;
  // missing is negative once no slot waits for a choice.
  const open = choice.missing >= 0;
  const fixed: Part[] = tpl.rwd.map((item) => ({ item, choose: undefined }));
  const chosen = slots.map(({ pool, pick }, n) => ({
    item: pool[pick - 1],
    choose: left ? () => choice.ask(n) : undefined,
  }));
  // The rewards go to a throwaway list, because this cell draws fixed and chosen things together
  // in k.rwds below.
  showPack({ rewards: { array: [] }, button: k.buy, left: k.desc }, offer);
  if (left) k.desc.html = html`${cStr(LT(offer.reset ? '每日限购' : '限购'), INK)}${cStr(left, SOME)}${cStr(LT('次#100354'), INK)}`;
  k.name.html = tpl.type === PRICED ? richText('&0&元礼包', row(TplReCharge, tpl.id)?.needMoney ?? 0) : richText('自选礼包');
  k.rwds.array = [...fixed, ...chosen];
  k.rwds.gray = !left;
  // Just one of the two buttons shows. A sold-out pack shows buy even when its choice is
  // incomplete; done asks for the choice as long as something can still be bought.
  k.buy.visible = !left || !open;
  k.done.visible = left > 0 && open;
  k.done.tap = () => choice.ask();
});
cell('ChosenItem', (k, { item, choose }, self) => {
  showIcon(k.ctn, item);
  k.name.text = (item && infoOf(item).baseInfo?.name) ?? (choose ? '任选一件' : '');
  k.add.visible = !item;
  k.change.visible = item !== undefined && choose !== undefined;
  k.change.text = '更换';
  self.tap = choose;
});
