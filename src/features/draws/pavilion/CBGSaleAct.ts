/*
 * Sells a selection of packs singly, and a bundle of them at one price. Each redraw reads the
 * packs from the act's first line and the purchases from GlobalRef.s_DayJingXuan, so the tab keeps
 * no state of its own and redraws on mrjxchange.
 */
import { TplChoiceness, TplReCharge } from '#gen/tables';
import { cangbaogezi7UI } from '#gen/ui';
import { buy, EconomySrv, GlobalRef, idsOf, LT, MgrActBase, once, PlatformInterface, row, rows } from '#kit';
import { ruled } from './PavilionGoals.ts';

export class CBGSaleAct extends MgrActBase<cangbaogezi7UI> {
  static getMe = once(() => new CBGSaleAct(cangbaogezi7UI));
  override tap = this.taps({ btnIntro: ruled(this) });
  override onOpen = this.whileOpen({ mrjxchange: () => this.Redraw() });
  override RedDot() {}
  /** The one that holds others is the bundle. */
  get #packs() {
    // An id that has no row in TplChoiceness is left out.
    return idsOf(this.act.lines[0]?.plain).flatMap((rechargeid) => rows(TplChoiceness, { rechargeid })[0] ?? []);
  }
  override DrawUI() {
    const { ui } = this;
    const packs = this.#packs;
    const bundle = packs.find(({ contain }) => contain.length > 0);
    const singles = packs.filter((tpl) => tpl !== bundle);
    const sold = ({ index }: TplChoiceness) => (GlobalRef.s_DayJingXuan.jxInfo[index]?.count ?? 0) > 0;
    const price = (money: number) => PlatformInterface.getMe().RmbDesc(money);
    const goods = bundle && row(TplReCharge, bundle.rechargeid);
    ui.listSale.array = singles.map((tpl) => ({ tpl, left: Number(!sold(tpl)) }));
    ui.btnGetAll.visible = ui.labOrig.visible = bundle !== undefined;
    if (!bundle) return;
    // The bundle is offered only while neither it nor a pack it contains was bought: with packs at
    // 6, 30 and 68, buying the one at 30 ends the offer.
    const free = !sold(bundle) && !singles.some((tpl) => bundle.contain.includes(tpl.index) && sold(tpl));
    ui.labOrig.text = LT('原价：') + price(singles.reduce((sum, { nowPrice }) => sum + nowPrice, 0));
    ui.buyAll.visible = free;
    buy(ui.btnGetAll, { price: LT('一键购买') + price(bundle.nowPrice), left: Number(free) }, () => goods && EconomySrv.gotoPrepay(goods));
  }
}
