import type { CmdIn } from '#gen/net';
import { TplCardFeature, TplFashionShop } from '#gen/tables';
import { shop1UI } from '#gen/ui';
import { claimedLast, GlobalData, GlobalRef, MgrCmn, once, row, rows } from '#kit';

export interface Offer {
  tpl: TplFashionShop;
  /** What the server knows of it for the player; nothing while it is not for sale. */
  ins: CmdIn['4.200']['infos'][number] | undefined;
  fashion: TplCardFeature;
}

export class FashionShop extends MgrCmn<shop1UI> {
  static getMe = once(() => new FashionShop(shop1UI));
  override cfg = { free: true };
  #told: CmdIn['4.200']['infos'] = [];
  override endsWithDay = true;
  override on = this.msgs({
    '4.200': ({ infos }) => {
      this.#told = infos;
      this.Redraw();
    },
  });
  override tap = this.taps({ btnCollect: () => GlobalRef.s_CardDisTip.OpenStore() });

  /** Milliseconds until an offer ends, and until its discount does. */
  GetResetTime({ ins }: Offer) {
    return ((ins?.endtime ?? 0) - GlobalData.SvrSecs) * 1000;
  }
  GetDiscRestTime({ ins }: Offer) {
    return ((ins?.disctime ?? 0) - GlobalData.SvrSecs) * 1000;
  }
  override InitLay() {
    this.ui.tabCamp.selectHandler = () => this.Redraw();
  }
  /** It opens where something is for sale; prices change while the player looks. */
  override Opened() {
    const { tabCamp } = this.ui;
    const stocked = tabCamp.items.findIndex((_, tab) => this.#offers(tab).some((offer) => !soldOut(offer)));
    tabCamp.selectedIndex = Math.max(0, stocked);
    this.untilClosed.loop(1000, () => this.Redraw());
  }
  #offers(tab: number): Offer[] {
    const here = rows(TplFashionShop).filter(({ belong }) => belong.includes(tab)); // ~ `区分页签` of the shop of skins counts from 0, as camps do
    return here.flatMap((tpl) => {
      const fashion = row(TplCardFeature, tpl.fashionID);
      return fashion ? [{ tpl, fashion, ins: this.#told.find(({ id }) => id === tpl.id) }] : [];
    });
  }
  override DrawUI() {
    const { tabCamp, listItem, labFashionNum, labNone } = this.ui;
    labFashionNum.text = String(rows(TplCardFeature).filter(({ id }) => GlobalRef.s_CardDisTip.IsActOnce(id)).length);
    listItem.array = claimedLast(this.#offers(tabCamp.selectedIndex), (offer) => ({ got: soldOut(offer), can: false }));
    labNone.visible = !listItem.array.length;
  }
}
export const soldOut = ({ tpl, ins }: Offer) => ins !== undefined && ins.buys >= tpl.limitT;
