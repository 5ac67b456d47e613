/*
 * Runs the exchange for heroes of yin and yang as a screen of an event. HeroExchange does the
 * choosing, asking and drawing, while this class adapts the server's answer to it and leads to
 * gift packs when items are short.
 */
import { Cmd } from '#gen/net';
import { TplYYTrans } from '#gen/tables';
import { longshenjitan2UI } from '#gen/ui';
import { CardCampType, GlobalRef, LT, MgrActBase, once, row, showDesc } from '#kit';
import { HeroExchange } from './HeroExchange.ts';

const { CardCampType_YINYANGARRAY: YIN_YANG } = CardCampType;

export class MgrYYChange extends MgrActBase<longshenjitan2UI> {
  static getMe = once(() => new MgrYYChange(longshenjitan2UI));
  readonly #exchange = new HeroExchange(this, {
    ask: Cmd.exchangeYinYang,
    answer: '28.82',
    tie: 4,
    camps: YIN_YANG,
    words: '一名五星阴阳英雄会变为另一名五星阴阳英雄',
    price: ({ Camp: camp, Star: star }) => row(TplYYTrans, { camp, star })?.cost,
    short: () => this.#gifts(),
  });
  /**
   * HeroExchange reads a cardonlyiddel other than 0 as the end of an offer, so an answer with a
   * new card has it set to 0 first.
   */
  override on = this.msgs({
    // a new hero is an offer here, whoever is gone
    '28.82': (b) => this.#exchange.answered(b.newcard?.cardid ? { ...b, cardonlyiddel: 0 } : b),
    '28.83': (b) => this.#exchange.told(b),
    '2.47': () => this.#exchange.back(),
  });
  override onOpen = this.whileOpen({ cardrefresh: () => this.Redraw() });
  override tap = this.taps({
    ...this.#exchange.taps,
    btnTip: () => showDesc('1、选择一名五星的阴或阳阵营英雄，消耗道具可随机转换为另一名…'),
    btnGift: () => this.#gifts(),
  });
  /**
   * Nobody chosen is held as 0, so without the first test isAdded(0) would be true.
   */
  isAdded(hero: number) {
    return hero > 0 && this.#exchange.held === hero;
  }
  /** Packs with what it costs; without any, the ways to it. */
  #gifts(item = row(TplYYTrans, 1)?.cost?.id ?? 0) {
    // '101|x|102' gives [101, 102]: what is no number, or 0, becomes an empty list, which flatMap
    // drops.
    const packs = String(this.act.lines[0]?.desc ?? '')
      .split('|')
      .flatMap((id) => Number(id) || []);
    if (packs.length) GlobalRef.s_ActMainMgr.OpenRmbGift(packs, LT('转换礼包'));
    else GlobalRef.GetWayTip.openID(item);
  }
  override DrawUI() {
    this.#exchange.draw();
  }
  override Closed() {
    this.#exchange.closed();
  }
}
