/*
 * Puts the altar's exchange of five-star heroes on a tab page. Taps, server answers and drawing
 * all go on to one HeroExchange, which holds the chosen hero and the offer that waits. The page
 * supplies the message numbers and the price table, and redraws when cards or possessions change.
 */
import { TplFellowTrans } from '#gen/tables';
import { longshenjitan2UI } from '#gen/ui';
import { CardCampType, Cmd, GlobalRef, LHelp, once, row, showDesc, TabPage } from '#kit';
import { HeroExchange } from './HeroExchange.ts';

export class MgrLongShenTrans extends TabPage<longshenjitan2UI> {
  static getMe = once(() => new MgrLongShenTrans(longshenjitan2UI, { father: 's_XuYuan', box: 'boxContent', index: 1 }));
  readonly #exchange = new HeroExchange(this, {
    ask: Cmd.exchangeAtAltar,
    answer: '3.103',
    tie: 3,
    camps: CardCampType.CardCampType_CAMPARRAY,
    words: '一名五星英雄会变为另一名五星英雄',
    // Without a row for this camp and star the price is undefined: HeroExchange then hides btnDone
    // and asks nothing.
    price: ({ Camp: camp, Star: star }) => row(TplFellowTrans, { camp, star })?.cost,
    short: (item) => GlobalRef.GetWayTip.openID(item),
  });
  override on = this.msgs({
    '3.103': (b) => this.#exchange.answered(b),
    '3.104': (b) => this.#exchange.told(b),
    '2.47': () => this.#exchange.back(),
  });
  override onOpen = this.whileOpen({ cardrefresh: () => this.Redraw(), ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    ...this.#exchange.taps,
    btnTip: () => showDesc('选择一名五星英雄，消耗道具即可转换为另一名英雄。转换后可以保…'),
  });
  /** Whom it holds. */
  get TransID() {
    // 0 when nobody is held; a hero whose exchange still waits stays here after the page is
    // closed.
    return this.#exchange.held;
  }
  override InitLay() {
    this.ui.btnGift.visible = this.ui.labTickAct.visible = false;
    this.ui.boxOwned.visible = true;
  }
  override DrawUI() {
    const { boxCost0, boxCost1, boxCost2 } = this.ui;
    boxCost0.dataSource = LHelp.s_XYCost1;
    boxCost1.dataSource = LHelp.s_XYCost2;
    boxCost2.dataSource = LHelp.s_XYCost3;
    this.#exchange.draw();
  }
  override Closed() {
    this.#exchange.closed();
  }
}
